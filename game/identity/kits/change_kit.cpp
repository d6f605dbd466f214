#include "game/identity/kits/change_kit.h"

#include <algorithm>
#include <cmath>
#include <initializer_list>
#include <utility>

#include "engine/canvas/look.h"
#include "game/core/math_utils.h"
#include "game/identity/players/player_assets_loader.h"
#include "game/squad/cards/team_data.h"

namespace korvanta {

namespace {

constexpr float kAlike = 26;   // from black to white it is 100

// Light as a screen gives it off, so that colours can be mixed.
Vec3 LightOf(const Color& color) { return glm::pow(Vec3(color.r, color.g, color.b), Vec3(2.2f)); }

// Lightness, and yellow against blue: what everybody sees, also without red or green. Equal steps look equal. Red counts less
// than usual, since to some it is dark.
Vec2 Seen(Vec3 light) {
    const auto felt = [](float part) { return part > 0.008856f ? std::cbrt(part) : 7.787f * part + 16.0f / 116; };
    const float bright = felt(glm::dot(light, Vec3(0.18f, 0.75f, 0.07f)));
    const float blue = felt(glm::dot(light, Vec3(0.0177f, 0.1095f, 0.8728f)));
    return {116 * bright - 16, 200 * (bright - blue)};
}

// As patterns are tinted: it shows where they are solid.
float ShareOfFirstColor(const Picture& pattern) {
    std::size_t solid = 0;
    for (std::size_t i = 3; i < pattern.pixels.size(); i += 4) solid += pattern.pixels[i] >= 128;
    return 4 * static_cast<float>(solid) / static_cast<float>(pattern.pixels.size());
}

struct SeenShirt {
    Vec2 whole;   // from afar a pattern is one colour
    Vec2 most;    // the colour of nearly all of it, else the whole
};

// In a duel there may be nobody but a keeper.
SeenShirt See(const TeamData& team) {
    constexpr float kMost = 0.66f;
    const bool keeps = team.players.empty();
    const Vec3 first = LightOf(ColorEx::ConvertFromInt(keeps ? team.gkShirtColor1 : team.shirtColor1));
    const Vec3 second = LightOf(ColorEx::ConvertFromInt(keeps ? team.gkShirtColor2 : team.shirtColor2));
    const auto pattern = PlayerAssetsLoader::LoadShirtTexture(keeps ? team.gkShirtPattern : team.shirtPattern, keeps);
    const float share = pattern ? ShareOfFirstColor(std::as_const(*pattern).Pixels()) : 1;
    const Vec3 mixed = glm::mix(second, first, share);
    return {Seen(mixed), Seen(share > kMost ? first : share < 1 - kMost ? second : mixed)};
}

SeenShirt SeePlain(int color) {
    const Vec2 seen = Seen(LightOf(ColorEx::ConvertFromInt(color)));
    return {seen, seen};
}

bool AreAlike(const SeenShirt& one, const SeenShirt& other) {
    return glm::distance(one.whole, other.whole) < kAlike || glm::distance(one.most, other.most) < kAlike;
}

// The first that is like none of these; else the last.
int FirstApart(std::initializer_list<int> colors, std::initializer_list<SeenShirt> from) {
    const auto isApart = [from](int color) {
        return std::ranges::none_of(from, [plain = SeePlain(color)](const SeenShirt& shirt) { return AreAlike(plain, shirt); });
    };
    const auto found = std::ranges::find_if(colors, isApart);
    return found == colors.end() ? *(colors.end() - 1) : *found;
}

}   // namespace

void WearPlain(TeamData& team, std::int32_t shirt, std::int32_t keeperShirt) {
    team.changeKit = kPlainKit;
    team.shirtPattern = team.gkShirtPattern = 0;
    team.shirtColor1 = team.shirtColor2 = team.shortColor = team.socksColor = shirt;
    team.gkShirtColor1 = team.gkShirtColor2 = team.gkShortColor = team.gkSocksColor = keeperShirt;
}

void DressApart(const TeamData& club, TeamData& rivals) {
    const SeenShirt ours = See(club);
    if (!AreAlike(ours, See(rivals))) return;
    const auto look = [](const char* name) { return ColorEx::ConvertFromColor(LookColor(name)); };
    const int shirt = FirstApart({rivals.shirtColor1, rivals.shirtColor2, look(ours.most.x > 50 ? "night" : "paper")}, {ours});
    const int keeperShirt = FirstApart({rivals.gkShirtColor1, rivals.gkShirtColor2, look("sun"), look("sky"), look("paper"), look("night")},
                                       {ours, SeePlain(shirt)});
    WearPlain(rivals, shirt, keeperShirt);
}

}   // namespace korvanta
