/*
 * Draws crests from their JSON definitions with the shipped parts and reads single pixels back to
 * see where each part came to lie. A request goes through the EmblemCache to the EmblemGenerator
 * and is answered some frames later through a callback, so a test has to run frames before it
 * looks at the result. The later tests cover that traffic itself: which request is answered, how
 * batches and single crests share the generator, and how a finished crest reaches the user's data
 * and the screen.
 */
#include "engine/base/text.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/layer.h"
#include "game/core/string_util.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_emblem.h"
#include "game/data/save/user_data_info.h"
#include "game/identity/crests/emblem_cache.h"
#include "game/identity/crests/emblem_catalogs.h"
#include "game/identity/crests/emblem_data_definition.h"
#include "game/identity/crests/emblem_generator.h"
#include "game/identity/crests/show_current_emblem.h"
#include "game/identity/register.h"
#include "game/ui/register.h"
#include "tests/engine/render/drawn_test.h"

namespace korvanta {

// With the shipped parts and the shipped stage, really drawn.
class SlowEmblemDrawingTest : public DrawnTest {
protected:
    // The types are registered before the markup that names them is made, and the tables of parts
    // are filled before the first crest is asked for. The dispatcher exists first as well, since a
    // finished crest is announced through it.
    SlowEmblemDrawingTest() {
        UseShippedContent();
        Layer::Register();
        RegisterUI();
        RegisterIdentity();
        for (MasterListBase* table : std::initializer_list<MasterListBase*>{
                 &EmblemShapesMasterList::Instance(), &EmblemPatternsMasterList::Instance(), &EmblemLabelsMasterList::Instance(),
                 &EmblemDecorationsMasterList::Instance(), &EmblemsMasterList::Instance()})
            table->ReadMasterList(nullptr, true, {});
        Object::Create("Bus").Add<GameEventDispatcher>();
        cache = Make(R"(<Object name="Crests"><EmblemCache/><Use template="Emblems/Generator"/></Object>)").Get<EmblemCache>();
        Frames();
    }

    // A white rim round a field that is red above and blue below.
    static EmblemDataDefinition Plain() {
        EmblemDataDefinition crest;
        crest.shapeEntryId = "shape6";   // the square
        crest.shapeColor = 0xFFFFFF;
        crest.patternEntryId = "pattern2";
        crest.patternColor1 = 0xFF0000;
        crest.patternColor2 = 0x0000FF;
        crest.shapeScale = crest.patternScale = 1;
        return crest;
    }
    // Returns null if no answer came within six frames, and ColorAt then reports "none", so a
    // missing crest fails the colour checks instead of crashing them.
    std::shared_ptr<Texture> Draw(const std::string& json) {
        std::shared_ptr<Texture> drawn;
        cache->GenerateCustomEmblem("drawn", json, [&drawn](bool, std::shared_ptr<Texture> crest) { drawn = crest; });
        Frames(6);
        return drawn;
    }
    // By name, from the crest's middle, up and to the right
    static std::string ColorAt(const std::shared_ptr<Texture>& crest, int x, int y) {
        const Color color = crest ? crest->GetPixel(128 + x, 128 + y) : Color{0, 0, 0, 0};
        if (color.a < 0.5f) return "none";
        const std::pair<std::uint32_t, const char*> names[] = {
            {0xFFFFFF, "white"}, {0xFF0000, "red"}, {0x0000FF, "blue"}, {0x00FF00, "green"}};
        for (const auto& [rgb, name] : names)
            if (color.ToHex() == rgb) return name;
        return color.r + color.g + color.b < 0.8f ? "dark" : "other";
    }

    Ref<EmblemCache> cache;
};

TEST_F(SlowEmblemDrawingTest, EveryPartStandsWhereItsDefinitionSays) {
    auto moved = Plain(), turned = Plain(), labelled = Plain(), decorated = Plain(), behind = Plain();
    // At full size the rim is met at 98 and the corner at 126 is empty, so half the size reaches
    // at most 63 from the shape's middle. Moved by 40, the shape ends near -23 on the left: -60 is
    // outside and 60 inside.
    moved.shapePosX = 40, moved.shapeScale = 0.5f;
    // Turned anticlockwise, the red upper half comes to lie on the left.
    turned.patternRotation = 90;
    labelled.labels = {
        {.labelEntryId = "labelHorizontalA", .labelColor1 = 0x00FF00, .labelPosY = 60, .labelScale = 0.5f, .labelSiblingIndex = 2}};
    decorated.decos = {{.decoEntryId = "decoration7", .decoScale = 1, .decoSiblingIndex = 2}};
    // Index 0 puts the decoration beneath the field, which hides it, whereas index 2 above puts it
    // on top.
    behind.decos = {{.decoEntryId = "decoration7", .decoScale = 0.5f, .decoSiblingIndex = 0}};
    const struct {
        const char* what;
        EmblemDataDefinition crest;
        int x, y;
        const char* expected;
    } cases[] = {
        {"corner", Plain(), 126, 126, "none"},
        {"rim", Plain(), 98, 0, "white"},
        {"first colour", Plain(), 0, 40, "red"},
        {"second colour", Plain(), 0, -40, "blue"},
        {"the field goes with its shape", moved, -60, 40, "none"},
        {"its pattern stays", moved, 60, 20, "red"},
        {"its pattern stays below", moved, 60, -20, "blue"},
        {"turned to the left", turned, -40, 0, "red"},
        {"turned from the right", turned, 40, 0, "blue"},
        {"plate", labelled, 0, 60, "green"},
        {"beside the plate", labelled, 60, 60, "red"},
        {"under a decoration", behind, 0, 40, "red"},
    };
    for (const auto& [what, crest, x, y, expected] : cases) EXPECT_EQ(ColorAt(Draw(crest.ToJson()), x, y), expected) << what;
    // Sampled one pixel above the middle, where the bare field would be red. The picture's own
    // colour does not matter as long as it covers the field.
    const std::string middle = ColorAt(Draw(decorated.ToJson()), 0, 1);
    EXPECT_TRUE(middle != "red" && middle != "none") << middle;
}

TEST_F(SlowEmblemDrawingTest, WhateverTheTextACrestLooksLikeOne) {
    // Parts with unknown ids and hardly any size, so that the crest has to hold up without them.
    auto unknown = Plain();
    unknown.shapeEntryId = "shape99", unknown.patternEntryId = "", unknown.decos = {{.decoEntryId = "x", .decoScale = 0.1f}};
    unknown.labels = {{.labelEntryId = "?", .labelColor1 = 0xFF, .labelScale = 0.1f}};
    const struct {
        std::string text;
        const char* logged;
    } cases[] = {{"", ""},
                 {"nonsense", "cannot be read"},
                 {"[1]", "cannot be read"},
                 {"{}", ""},
                 {R"({"shapeScale":"large","labels":7})", ""},
                 {unknown.ToJson(), ""}};
    // In each case the corner must be empty and the middle and lower half filled, so something
    // shaped like a crest was drawn. Only text that is no JSON object is logged; wrong types
    // inside an object, such as a word for shapeScale, are passed over silently.
    for (const auto& [text, logged] : cases) {
        const auto crest = Draw(text);
        EXPECT_EQ(ColorAt(crest, 126, -126), "none") << text;
        EXPECT_NE(ColorAt(crest, 0, 0), "none") << text;
        EXPECT_NE(ColorAt(crest, 0, -60), "none") << text;
        if (*logged) ExpectLogged(logged);
    }
    // The last case named shape99, and the generator must not hand the unknown id on in its own
    // definition.
    EXPECT_EQ(EmblemGenerator::Instance()->GetCurrentDefinitionJson().find("shape99"), std::string::npos);
}

TEST_F(SlowEmblemDrawingTest, APartWithoutItsPictureGivesWayToTheUsualOne) {
    // Cuts the tables down to one part that can be drawn and one whose picture does not exist, so
    // it is plain which part has to step in.
    EmblemShapesMasterList::Instance().Init(1, 1, R"([{"Id":"shape3","AssetName":"shape3"},{"Id":"shape6","AssetName":"gone"}])");
    EmblemPatternsMasterList::Instance().Init(1, 1, R"([{"Id":"pattern3"},{"Id":"pattern2x"}])");
    auto crest = Plain();
    crest.patternEntryId = "pattern2x";
    const auto drawn = Draw(crest.ToJson());
    ExpectLogged("no picture or no mask: gone");
    ExpectLogged("no picture: Emblems/Patterns/pattern2x");
    // Red on the left and blue on the right is the split of pattern3. The pattern named in Plain()
    // would have put red above blue, so the substitute was used with the crest's own colours.
    EXPECT_EQ(ColorAt(drawn, -40, 0), "red");
    EXPECT_EQ(ColorAt(drawn, 40, 0), "blue");
    EXPECT_EQ(ColorAt(drawn, 126, -126), "none");
}

TEST_F(SlowEmblemDrawingTest, OnlyTheLatestRequestIsAnswered) {
    auto& generator = *EmblemGenerator::Instance();
    std::string answers;
    // Notes who was answered and adds "+" for a texture or "-" for a failure, so one string holds
    // both the order and the outcome.
    const auto note = [&answers](const char* who) {
        return EmblemGenerator::EmblemGeneratorRes(
            [&answers, who](bool res, std::shared_ptr<Texture> crest) { answers += std::string(who) + (res && crest ? "+" : "-"); });
    };
    generator.GenerateEmblemByJSON(Plain().ToJson(), note("a"));
    generator.GenerateEmblemByJSON(Plain().ToJson(), note("b"));
    Frames();
    // One frame is too early for an answer. After the third b is answered, and a is dropped
    // without a call.
    EXPECT_EQ(answers, "");
    Frames(2);
    EXPECT_EQ(answers, "b+");
    generator.GenerateEmblemByJSON("{", note("c"));
    // Even a text that fails at once is not answered from within the call, so callers can rely on
    // the answer coming later.
    EXPECT_EQ(answers, "b+");
    Frames(3);
    EXPECT_EQ(answers, "b+c-");
    ExpectLogged("cannot be read");
}

TEST_F(SlowEmblemDrawingTest, ABatchDrawsWhatIsMissing) {
    std::string done;
    const auto batch = [&done](std::vector<std::string> ids, const char* who, std::vector<std::string> jsons = {}) {
        return EmblemCache::Batch{
            .emblemIds = std::move(ids), .emblemsJson = std::move(jsons), .generationDone = [&done, who] { done += who; }};
    };
    // "mine" takes the one definition in the list, "default" is known without one, and "nobody"
    // has none at all.
    cache->GenerateEmblemsIfNecessary(batch({"mine", "default", "nobody"}, "a", {Plain().ToJson()}));
    EXPECT_FALSE(cache->EmblemsWereGenerated());
    // A second batch is refused, and hears of the end of the first. A single crest waits for its turn.
    cache->GenerateEmblemsIfNecessary(batch({"sparring"}, "b"));
    ExpectLogged("still working on a previous call");
    cache->GenerateCustomEmblem("other", "", [&done](bool res, std::shared_ptr<Texture>) { done += res ? "+" : "-"; });
    Frames(20);
    // The single crest is answered before the end of the batch is told. That end goes to b, whose
    // callback has taken the place of a's, although the crest b asked for is not drawn.
    EXPECT_EQ(done, "+b");
    ExpectLogged("no base64 definition for emblem id: nobody");
    EXPECT_EQ(ColorAt(cache->GetEmblemTexture("mine"), 0, 40), "red");
    EXPECT_TRUE(cache->GetEmblemTexture("default") && cache->GetEmblemTexture("other"));
    EXPECT_FALSE(cache->GetEmblemTexture("nobody") || cache->GetEmblemTexture("sparring") || cache->GetEmblemTexture(""));
    EXPECT_EQ(cache->GetSmallEmblemTexture("mine")->Width(), 28);

    cache->GenerateEmblemsIfNecessary(batch({"default", "nobody"}, "c"));
    // No frame has run since the call. "nobody" has no texture but counts as dealt with, so it
    // does not start the work again.
    EXPECT_EQ(done, "+bc");   // at once: all of them are known
    EXPECT_TRUE(cache->EmblemsWereGenerated());
    cache->RemoveEmblemFromCache("default");
    // Removing a crest takes its small copy along with it.
    EXPECT_FALSE(cache->GetSmallEmblemTexture("default"));
}

TEST_F(SlowEmblemDrawingTest, ANewClubGetsTheDefaultCrestAndShowsIt) {
    // At this size the values of a double lie 128 apart, so the final 1 would be lost in one. The
    // crest is found below under the id as text, which needs all its digits.
    constexpr std::int64_t kUser = 640'000'000'000'000'001;
    auto& user = UserDataManager::Instance();
    user.SetUserDataInfo(std::make_shared<UserDataInfo>(kUser));
    user.SetUserDataEmblem(std::make_shared<UserDataEmblem>(kUser));
    std::string heard;
    GameEventDispatcher::Instance()->AddListener(EvnPlayerEmblemChanged::NAME, [&heard](Tracked*, const GameEvent&) { heard += "event "; });
    cache->GenerateUserEmblem(true, [&heard](bool, std::shared_ptr<Texture>) { heard += "answer"; });
    Frames(6);
    // The change is announced before the caller gets its answer.
    EXPECT_EQ(heard, "event answer");
    const std::string text = StringUtil::DecodeFrom64(EmblemCache::DefaultEmblem);
    EXPECT_EQ(user.UserDataEmblem()->emblemDataJson, text);
    // Reading and writing the default crest gives the same text again, so saving it unchanged does
    // not alter it.
    EXPECT_EQ(EmblemDataDefinition::FromJson(text)->ToJson(), text);

    const auto crest = cache->GetEmblemTexture(engine::ToText(kUser));
    EXPECT_EQ(ColorAt(crest, 0, 0), "white");
    auto& shown = *Make("<Object><RawImage/><ShowCurrentEmblem/></Object>").Get<RawImage>();
    Frames();
    // Takes the user's crest when it starts and then follows the event, with no frame needed in
    // between.
    EXPECT_EQ(shown.MainTexture(), crest);
    Post(EvtEmblemChange{.texture = Texture::White()});
    EXPECT_EQ(shown.MainTexture(), Texture::White());
}

}   // namespace korvanta
