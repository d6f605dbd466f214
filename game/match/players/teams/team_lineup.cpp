/*
 * Builds a side's players from its TeamData, places them for kick-off or for the intro pictures,
 * and exchanges them during a match. Init creates them through CreatePlayerLogic, and Rebuild
 * takes the same path when somebody changes between a field player's and a keeper's body. The slot
 * in players decides the place in the formation, so the methods that reorder the lists also set
 * the indexes anew. Both ways of substituting hand a new keeper to TakeGoal. Slots can be empty,
 * and the loops over players allow for that.
 */
#include <algorithm>

#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/graph/blackboard.h"
#include "engine/graph/graph_owner.h"
#include "engine/motion/animator.h"
#include "engine/scene/template.h"
#include "game/core/ui_effects.h"
#include "game/identity/players/player_appearance.h"
#include "game/identity/players/player_factory.h"
#include "game/match/flow/match_intro_scene.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/player_look_at.h"
#include "game/match/players/player_props.h"
#include "game/match/players/player_ui.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_action_manager.h"
#include "game/match/players/teams/team_manager.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_level_progress.h"
#include "game/squad/cards/player_properties.h"
#include "game/squad/cards/team_data.h"

// Who plays for a side, and where they line up.
namespace korvanta {

namespace {

// Given as minDistance for the intro pictures; MoveToPositions sets it back to 3 for play.
constexpr float kFar = 1000;

void LookAtNearBall(const PlayerLogic& player, float minDistance) {
    if (auto* head = player.Owner().GetBelow<PlayerLookAt>()) head->minDistance = minDistance;
}

// Of the line-up; rivals of the catalog get theirs here.
std::shared_ptr<PlayerDataProps> CardOf(const TeamData& line, const std::string& playerId) {
    // The catalog may have no row for this id. A card made here then gets an empty appearance id,
    // while a card of the line-up is given the null row as it is.
    const auto row = PlayerPropertiesMasterList::Instance().GetEntryById(playerId);
    const auto card = line.GetPlayerDataProps(playerId);
    if (!card) return std::make_shared<PlayerDataProps>(playerId, row ? row->appearanceId : std::string());
    card->SetPlayerPropertiesDef(row);
    return card;
}

}   // namespace

// The order matters: CreatePlayerLogic reads teamDef and the two shirts, and MoveToPositions needs
// teamSide and the filled lists. teamActionManager stays null in matches without action meters, so
// its users must check for it.
void Team::Init(const Setup& setup) {
    teamDef = setup.teamDef;
    teamSide = setup.side;
    SetControlledBy(setup.controlledBy);
    if (StartMatchInfo::HasActionMeters()) teamActionManager = std::make_shared<TeamActionManager>(*this);
    if (auto* board = Owner().Get<Blackboard>()) board->SetRef("team", this);
    const auto* factory = PlayerFactory::Instance();
    shirtTex = factory->CreateTeamPlayerShirt(*teamDef, false);
    gkShirtTex = factory->CreateTeamPlayerShirt(*teamDef, true);

    const auto enter = [&](const std::string& id, Body body, int index) -> PlayerLogic& {
        PlayerLogic& player = CreatePlayerLogic(CardOf(*teamDef, id), body, index);
        // Only rivals of the computer are raised. The second argument is true just for players
        // outside the goal, and only if the level is not capped.
        if (setup.controlledBy == TeamControlledBy::CPU)
            player.GetPlayerData()->RaiseRival(setup.baseLevel, !setup.capLevel && body != Body::Keeper);
        return player;
    };
    // size() is read before the new entry goes in, so the index equals the slot: the first player
    // gets 0, the next 1.
    for (const auto& id : teamDef->players) players.emplace_back(enter(id, Body::FieldPlayer, static_cast<int>(players.size())));
    for (const auto& id : teamDef->alternatePlayers) {
        alternatePlayers.emplace_back(enter(id, Body::ByCard, static_cast<int>(alternatePlayers.size())));
        alternatePlayers.back()->HidePlayer();
    }
    // The -1 is never stored, as CreatePlayerLogic sets no index on a keeper. Without an id in
    // teamDef the goal stays empty.
    if (!teamDef->goalKeeper.empty()) goalKeeper = enter(teamDef->goalKeeper, Body::Keeper, -1);
    MoveToPositions(FormationStartingPositionType::KickOff, setup.isAttacker, true);
    stunnedEffectTemplate = Resources::Load<Template>("Particles/CFXM2_Expression_Stun");
}

void Team::InitMatch() {
    for (const auto* list : {&players, &alternatePlayers})
        for (const auto& player : *list)
            if (player) player->InitMatch();
    if (goalKeeper) goalKeeper->InitMatch();
}

PlayerLogic& Team::CreatePlayerLogic(const std::shared_ptr<PlayerDataProps>& card, Body body, int index) {
    // ByCard leaves the choice to the card, so a Gk on the bench gets a keeper's body and shirt.
    // With FieldPlayer the card's type is ignored, and the same Gk comes out as a field player.
    const bool keeps = body == Body::Keeper || (body == Body::ByCard && card->playerType == PlayerType::Gk);
    // The colours have to be in the appearance before the factory builds the player from this
    // card.
    if (const auto look = card->AppearanceDefinition()) {
        look->shortsColor = keeps ? teamDef->gkShortColor : teamDef->shortColor;
        look->socksColor = keeps ? teamDef->gkSocksColor : teamDef->socksColor;
    }
    PlayerLogic& player = PlayerFactory::Instance()->CreatePlayerFromPlayerDataForGame(card, keeps, keeps ? gkShirtTex : shirtTex, *this);
    player.Owner().SetParent(&Owner());
    if (!keeps) player.SetPlayerIndex(index);
    if (auto* mind = player.Owner().Get<BehaviourTreeOwner>()) {
        mind->repeats = false;
        mind->Board().SetRef("team", this);
        mind->Board().SetRef("currentPlayer", &player);
    }
    return player;
}

// The ball stays on the pitch, and everybody who knew the old body finds the new one.
PlayerLogic& Team::Rebuild(PlayerLogic& player, Body body) {
    // Card, index, props and position pass from the old body to the new one. The old body is
    // destroyed at the end, so callers must store the returned player in the slot that held the
    // old one.
    PlayerLogic& fresh = CreatePlayerLogic(player.GetPlayerData(), body, player.GetPlayerIndex());
    fresh.SetProps(player.SharedProps());
    fresh.InitMatch();
    fresh.SetPosition(player.Position());
    // Control moves while the old body still exists, because SetControlledPlayer first releases
    // the player who had it.
    if (player.IsTheControlledPlayer()) TeamManager::Instance()->SetControlledPlayer(&fresh, fresh.TeamHasBall());
    player.HidePlayer();
    Destroy(player.Owner());
    return fresh;
}

// --- lining up ---

void Team::PutAt(PlayerLogic& player, Vec3 place) const {
    // Actions are cancelled before the move, and the place is also kept as initialPosition.
    player.CancelAllActions(true);
    player.initialPosition = place;
    player.Owner().SetPosition(place);
}

// Slot i takes place i of the layout, so an empty slot leaves its place free instead of moving the
// others up. Without a formation, or without a layout for pt, nobody moves at all.
void Team::MoveToPositions(FormationStartingPositionType pt, bool hasBall, bool includeGK) {
    const Formation* form = GetFormation();
    const auto* layout = form ? form->GetStartingFormation(pt) : nullptr;
    if (!layout) return;
    for (std::size_t i = 0; i < players.size(); ++i) {
        if (!players[i]) continue;
        PlayerLogic& player = *players[i];
        PutAt(player, layout->GetPlayerPosition(static_cast<int>(i), hasBall).GetWorldPosition(teamSide));
        player.FaceAtBall();
        LookAtNearBall(player, 3);
        player.LookAtBall(true);
        player.ResetAnimator();
    }
    if (!includeGK || !goalKeeper) return;
    PutAt(*goalKeeper, layout->GetGoalkeeperPosition(hasBall).GetWorldPosition(teamSide));
    // Field players turn to the ball, but the keeper's direction comes from the layout.
    goalKeeper->Owner().SetEuler({0, layout->keeperPosition.GetWorldRotation(teamSide), 0});
    LookAtNearBall(*goalKeeper, 3);
    goalKeeper->ResetAnimator();
}

// Side by side in front of the cameras, everybody in a stance of his own; the keeper is the last.
void Team::ResetFormationToIntroScene(bool isAttacker) {
    const auto* stage = MatchIntroScene::Instance();
    const Object* first = stage ? (isAttacker ? stage->TeamAFirstPlayer : stage->TeamBFirstPlayer).Get() : nullptr;
    if (!first) return;
    Vec3 place = first->Position();
    for (const auto& player : players) {
        if (player) LineUpForPicture(*player, place, Random::Range(0, 18));
        // The place moves on for empty slots too. With a distance of 2, the player in slot 3
        // stands 6 from the first whether or not slot 1 is filled, and after seven slots the
        // keeper stands at 14.
        place.z += isAttacker ? stage->playersADistance : stage->playersBDistance;
    }
    if (goalKeeper) LineUpForPicture(*goalKeeper, place, 17);
}

void Team::LineUpForPicture(PlayerLogic& player, Vec3 place, int variation) const {
    PutAt(player, place);
    player.Owner().SetLocalEuler({0, 260, 0});
    LookAtNearBall(player, kFar);
    Animator* model = player.FindAnimator();
    if (!model) return;
    // A keeper may still have these poses set from play, so they are switched off before the
    // attitude starts.
    if (player.IsGoalKeeper())
        for (const char* pose : {"guard", "catch"}) model->SetBool(pose, false);
    model->SetBool("showAttitude", true);
    model->SetInt("variation", variation);
    // The states are counted from 1, the variations from 0: variation 0 plays Attitude1, and the
    // keeper's 17 plays Attitude18.
    model->Play("Attitude" + std::to_string(variation + 1), Random::Value());
}

// The alignment is written into the shared TeamData, so others who hold the same object see it as
// well. Nobody is moved until the next lining up.
void Team::ChangeFormationAlignment(AlignmentType alignmentType) {
    teamDef->defAlignment = alignmentType;
    formation = FormationManager::Instance()->GetFormation(alignmentType);
}

// --- changes ---

void Team::ChangeFieldPlayersIndexes(const std::vector<std::string>& playersLineUp, AlignmentType alignmentType) {
    if (alignmentType != GetAlignmentType()) ChangeFormationAlignment(alignmentType);
    // Two passes keep everybody in the team. With A, B, C on the field and a line-up of C, X, A,
    // the first pass sets C in slot 0 and A in slot 2; X is not found, so the second pass gives
    // slot 1 to B, who was left over.
    std::vector<Ref<PlayerLogic>> order(players.size()), others = players;
    for (std::size_t i = 0; i < order.size() && i < playersLineUp.size(); ++i) {
        const auto isHim = [&id = playersLineUp[i]](const auto& player) { return player && EqualIgnoringCase(player->GetPlayerId(), id); };
        const auto found = std::ranges::find_if(others, isHim);
        if (found == others.end()) continue;   // he has yet to come on
        order[i] = *found;
        // Who has been placed is taken out, so an id listed twice finds nobody the second time.
        others.erase(found);
    }
    auto next = others.begin();
    for (std::size_t i = 0; i < order.size(); ++i) {
        if (!order[i] && next != others.end()) order[i] = *next++;
        if (order[i]) order[i]->SetPlayerIndex(static_cast<int>(i));
    }
    players = std::move(order);
}

void Team::SubstitutePlayers(const std::vector<std::string>& fieldIds, const std::vector<std::string>& benchIds,
                             std::string_view keeperId) {
    if (players.empty() || alternatePlayers.empty()) return;
    // The result has exactly count slots: surplus ids are ignored, and a slot without an id stays
    // empty. All lookups are done while the old lists are still in place.
    const auto find = [this](const std::vector<std::string>& ids, std::size_t count) {
        std::vector<Ref<PlayerLogic>> found(count);
        for (std::size_t i = 0; i < std::min(count, ids.size()); ++i) found[i] = GetPlayerById(ids[i]);
        return found;
    };
    auto field = find(fieldIds, players.size()), bench = find(benchIds, alternatePlayers.size());
    PlayerLogic* keeper = GetPlayerById(keeperId);
    // Until all line up, each who comes on stands in for one who leaves the field.
    auto leaving = players;
    // What remains are the players of the old field who are missing from the new one.
    std::erase_if(leaving, [&field](const auto& player) { return !player || std::ranges::count(field, player) > 0; });
    auto next = leaving.begin();
    // Newcomers from the bench take the positions of the leavers in turn. If A, B, C become A, D,
    // E, then D stands where B was and E where C was. This must come before the lists are
    // replaced, as it asks the old bench who is new.
    for (const auto& player : field)
        if (player && next != leaving.end() && std::ranges::count(alternatePlayers, player) > 0) player->SetPosition((*next++)->Position());
    players = std::move(field);
    alternatePlayers = std::move(bench);
    // Set before TakeGoal, which relies on it for a player who already has a keeper's body. If no
    // keeper was found, the slot is emptied and TakeGoal is not called.
    goalKeeper = keeper;

    for (std::size_t i = 0; i < players.size(); ++i) {
        if (!players[i]) continue;
        // A keeper sent to the field needs another body. The slot must take the result, since the
        // old player is destroyed.
        if (players[i]->IsGoalKeeper()) players[i] = Rebuild(*players[i], Body::FieldPlayer);
        players[i]->SetPlayerIndex(static_cast<int>(i));
        players[i]->Owner().SetActive(players[i]->IsPlayingInField());   // who was sent off stays away
    }
    for (std::size_t i = 0; i < alternatePlayers.size(); ++i) {
        if (!alternatePlayers[i]) continue;
        alternatePlayers[i]->SetPlayerIndex(static_cast<int>(i));
        alternatePlayers[i]->HidePlayer();
    }
    if (keeper) TakeGoal(*keeper);
}

void Team::TakeGoal(PlayerLogic& player) {
    // Read before ShowPlayer below. A keeper already active in goal keeps his position; anybody
    // else is sent to the kick-off place.
    const bool wasThere = player.IsGoalKeeper() && player.Owner().IsActive();
    // With a keeper's body already, the player must be in goalKeeper before the call, as the lines
    // below work on that member and not on the argument. Both callers see to it.
    if (!player.IsGoalKeeper()) goalKeeper = Rebuild(player, Body::Keeper);
    goalKeeper->SetPlayerIndex(0);
    goalKeeper->SetGoalKeeper(true);
    goalKeeper->ShowPlayer();
    if (wasThere) return;
    goalKeeper->MoveToPosition(FormationStartingPositionType::KickOff, HasBall());
    goalKeeper->LookAtBall(true);
}

// Makes one change at most and returns the ids of who comes on and who goes off, or two empty
// strings if nothing was changed. The keeper is looked at only when no field player is unfit.
std::pair<std::string, std::string> Team::AutoSubstitutePlayers() {
    const auto isUnfit = [](const Ref<PlayerLogic>& player) { return player && !player->IsReadyToUse(); };
    const auto starter = std::ranges::find_if(players, isUnfit);
    const bool isKeeper = starter == players.end();
    // A reference to the slot itself, so the swap and the rebuilding below change the team and not
    // a copy.
    Ref<PlayerLogic>& place = isKeeper ? goalKeeper : *starter;
    if (!isUnfit(place)) {
        Log::Info("All the player are fine");
        return {};
    }
    // One of his kind, else no keeper as long as there is another.
    const auto find = [this](auto suits) {
        return std::ranges::find_if(alternatePlayers,
                                    [&](const auto& player) { return player && player->IsReadyToUse() && suits(player->GetPlayerType()); });
    };
    // Three tries, each less strict. If the bench holds a keeper and then a field player of
    // another kind, an unfit field player is replaced by the latter; the keeper comes on only if
    // nobody else is ready.
    auto substitute = find([&](PlayerType type) { return type == place->GetPlayerType(); });
    if (substitute == alternatePlayers.end()) substitute = find([](PlayerType type) { return type != PlayerType::Gk; });
    if (substitute == alternatePlayers.end()) substitute = find([](PlayerType) { return true; });
    if (substitute == alternatePlayers.end()) {
        Log::Warning("Cannot find a player in the bench");
        return {};
    }
    // From here on place holds the newcomer, and substitute points at the bench slot with the one
    // who goes off, whose index is taken from that slot.
    std::swap(place, *substitute);
    PlayerLogic& goes = **substitute;
    goes.SetPlayerIndex(static_cast<int>(substitute - alternatePlayers.begin()));
    goes.HidePlayer();
    if (isKeeper) {
        // place is goalKeeper in this branch, so it also follows when TakeGoal stores a rebuilt
        // body, and the id returned below is read from the living player.
        TakeGoal(*place);
    } else {
        if (place->IsGoalKeeper()) place = Rebuild(*place, Body::FieldPlayer);
        place->SetPlayerIndex(static_cast<int>(starter - players.begin()));
        place->ShowPlayer();
    }
    return {place->GetPlayerId(), goes.GetPlayerId()};
}

// --- all of them ---

void Team::ResetAnimator() {
    // Covers the slots of the field only; the keeper and the bench are left as they are.
    for (const auto& player : players)
        if (player) player->ResetAnimator();
}

void Team::ResetAnimParameters() {
    // Actions are ended first, so that whatever this changes in the animators is reset afterwards.
    ForceCancelAllActions();
    for (const auto& player : players)
        if (Animator* model = player ? player->FindAnimator() : nullptr) AnimatorHelper::ResetParameters(*model);
}

void Team::ShowAllPlayerUI() {
    ForAll([](PlayerLogic& player) {
        if (player.UI()) player.UI()->ShowAll();
    });
}

void Team::HideAllPlayerUI() {
    ForAll([](PlayerLogic& player) {
        if (player.UI()) player.UI()->HideAll();
    });
}

}   // namespace korvanta
