/*
 * Turns an event's stored text into a playable challenge and answers questions about it. Make is
 * the gate: it decodes the definition, rejects what cannot be played and hands the rest to the
 * constructor, which may fill in a shooter. Milestone questions read the definition, while the
 * energies left and their recovery live in the user's profile, so those methods change the profile
 * and not the challenge.
 */
#include "game/career/events/event_challenge.h"

#include <algorithm>

#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/scene/value_types.h"
#include "game/career/events/events_master_list.h"
#include "game/core/string_util.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/net/date_time_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_players.h"
#include "game/squad/cards/player_data_props.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

// --- definitions ---

void EventMilestone::Describe(Fields<EventMilestone>& f) {
    using M = EventMilestone;
    f("rewardType", &M::rewardType), f("rewardAmount", &M::rewardAmount), f("complete", &M::complete), f("locationId", &M::locationId);
    f("playerId", &M::playerId), f("goalkeeperId", &M::goalkeeperId), f("teamA", &M::teamA), f("teamB", &M::teamB);
}

void EventDataDefinition::Describe(Fields<EventDataDefinition>& f) {
    using D = EventDataDefinition;
    f("isMainTier", &D::isMainTier), f("requirement", &D::requirement), f("complete", &D::complete);
    f("playerId", &D::playerId), f("goalkeeperId", &D::goalkeeperId), f("teamUser", &D::teamUser), f("teamRival", &D::teamRival);
    f("energies", &D::energies), f("energyRecoverTime", &D::energyRecoverTime), f("oportunitiesPerEnergy", &D::oportunitiesPerEnergy);
    f("goalkeeperLevelStart", &D::goalkeeperLevelStart), f("goalkeeperLevelEnd", &D::goalkeeperLevelEnd);
    f("difficulty", &D::difficulty), f("minScore", &D::minScore), f("maxScore", &D::maxScore);
    f("startDifficultyLevel", &D::startDifficultyLevel), f("endDifficultyLevel", &D::endDifficultyLevel), f("score", &D::score);
    f("steps", &D::steps);
}

// FromText reverses these steps and reads the bytes as ASCII, so the JSON has to be written in the
// ASCII style.
std::string EventDataDefinition::ToText() const { return StringUtil::EncodeTo64(ToJson(*this).ToText(Json::Style::Ascii)); }

std::optional<EventDataDefinition> EventDataDefinition::FromText(std::string_view text) {
    const auto bytes = FromBase64(text);
    // Bad Base64, bad JSON and JSON that is not an object all end in nullopt.
    const auto json = bytes ? Json::Parse(StringUtil::ASCIIGetString(*bytes)) : std::nullopt;
    if (!json || !json->IsObject()) return std::nullopt;
    EventDataDefinition definition;
    FromJson(definition, *json);
    return definition;
}

// Relies on the order of KrvEventType: this kind and those with a higher value count as seasons.
static bool IsSeason(KrvEventType type) { return type >= KrvEventType::EvnShooterPenaltyMilestonesChallenge; }
static bool IsPlayed(KrvEventType type) {
    return IsSeason(type) || type == KrvEventType::EvnShooterPenaltyChallenge || type == KrvEventType::EvnClassicMatch7vs7;
}

std::shared_ptr<EventChallenge> EventChallenge::Make(std::shared_ptr<EventsEntry> entry) {
    // These cases return null without a log entry; only a definition that is present but unusable
    // is reported as an error.
    if (!entry || !IsPlayed(entry->eventType) || entry->eventData.empty()) return nullptr;
    auto definition = EventDataDefinition::FromText(entry->eventData);
    // A season needs at least one step and a positive complete; for other kinds it is enough that
    // the text can be decoded.
    const bool playable = definition && (!IsSeason(entry->eventType) || (!definition->steps.empty() && definition->complete > 0));
    if (!playable) {
        Log::Error("The event {0} cannot be played: its definition is broken", entry->Id);
        return nullptr;
    }
    // Only seasons keep their steps; for other kinds, steps in the data are dropped.
    if (!IsSeason(entry->eventType)) definition->steps.clear();
    return std::shared_ptr<EventChallenge>(new EventChallenge(std::move(entry), *std::move(definition)));
}

// The one with the most experience in the line-up, the last of several.
static std::string BestPlayer() {
    const auto squad = UserDataManager::Instance().UserDataTeamPlayers();
    std::shared_ptr<PlayerDataProps> best;
    for (const auto& id : squad->teamPlayerIds)
        if (const auto card = squad->GetPlayerData(id); card && (!best || card->GetAbsXP() >= best->GetAbsXP())) best = card;
    // Ids without a card are passed over, so the result is empty if no card was found.
    return best ? best->playerId : "";
}

static EventDataDefinition WithShooter(EventDataDefinition definition, KrvEventType type) {
    // Runs once, during construction, so later changes to the line-up do not change the shooter. A
    // player named in the definition is kept.
    if (type == KrvEventType::EvnShooterPenaltyChallenge && definition.playerId.empty()) definition.playerId = BestPlayer();
    return definition;
}

// The entry is copied, not moved, into its member, because the next initialiser still reads
// eventType through the parameter.
EventChallenge::EventChallenge(std::shared_ptr<EventsEntry> entry, EventDataDefinition definition)
    : entry(entry), definition(WithShooter(std::move(definition), entry->eventType)) {}

// --- words ---

std::string EventChallenge::GetTitle() const { return Text("Events", entry->title, "Event Title"); }

std::string EventChallenge::GetDescription() const {
    const auto text = Text("Events", entry->subTitle, "Event Subtitle");
    if (entry->eventType != KrvEventType::EvnClassicMatch7vs7) return Format(text, definition.complete);
    return Format(text, Text("Teams", definition.teamRival));
}

// --- milestones ---

bool EventChallenge::IsClubsMatch(int milestoneId) const {
    const bool isMatch =
        entry->eventType == KrvEventType::EvnClassicMatch7vs7 || entry->eventType == KrvEventType::EvnMatchMilestonesChallenge;
    // An empty team name stands for the user's own club. Seasons name the team per milestone,
    // single matches in the definition.
    return isMatch && (HasMilestones() ? Milestone(milestoneId).teamA : definition.teamUser).empty();
}

// Adds up the points to the given milestone inclusive. With 3, 5 and 4 points, id 1 gives 8, id 5
// stops at the last milestone with 12, and id -1 gives 0.
int EventChallenge::GetMilestoneAccumPoints(int milestoneId) const {
    int points = 0;
    for (int i = 0; i < std::min(milestoneId + 1, GetNumMilestones()); ++i) points += GetMiletonePoints(i);
    return points;
}

// The milestone's own player comes first, then the captain, then the line-up's most experienced
// card.
std::string EventChallenge::GetMilestonePlayer(int milestoneId) const {
    if (const auto& named = Milestone(milestoneId).playerId; !named.empty()) return named;
    const auto& captain = Squad().captainId;
    return captain.empty() ? BestPlayer() : std::string(captain);
}

// --- energies ---

bool EventChallenge::HasAvailableEnergy() const { return Profile().currentOpenedEventEnergies > 0; }
bool EventChallenge::CanRecoverEnergy() const {
    return !Profile().currentOpenedEventIsRecoveringEnergy && Profile().currentOpenedEventEnergies < definition.energies;
}
// There is no lower limit here, so callers check HasAvailableEnergy first.
void EventChallenge::ConsumeEnergy() { --Profile().currentOpenedEventEnergies; }
void EventChallenge::StartRecoverEnergy() {
    Profile().currentOpenedEventIsRecoveringEnergy = true;
    // Stores when the recovery began, not when it ends.
    Profile().currentOpenedEventEnergyRecoverTime = GameNow().Ticks();
}

void EventChallengeResult::Reset() {
    // The assignment below sets every member back to its default, so the points are carried across
    // it.
    const int kept = points;
    *this = {};
    points = kept;
}

}   // namespace korvanta
