#pragma once
#include <array>
#include <memory>
#include <string>
#include <vector>

#include "engine/canvas/pointer.h"
#include "engine/canvas/toggle.h"
#include "game/squad/cards/player_portrait.h"
#include "game/squad/lineup/substitution_data.h"
#include "game/squad/vocabulary.h"

namespace korvanta {

class NorlUILayout;
class Pool;
class UserDataTeamPlayers;

// The line-up as cards on a pitch: ten of them stand on ten points, and one dragged onto another changes places with him.
// Slots of a team: 0 keeps goal, 1 to 6 are on the field, 7 to 9 on the bench, -1 is none. Points are the places drawn on
// the pitch; which slot stands on which point depends on the formation.
//
// This one works on the substitutions of the running match: Init() when its screen is shown, GetSubstitutions() and the
// others when it is confirmed, UnloadPortraits() when it goes.
class LineUpManager : public Component, public DragHandler {
public:
    static constexpr int POINTS = 10;
    static void Describe(Fields<LineUpManager>& f);

    void OnDisable() override { UnloadPortraits(); }

    virtual void Init();
    void RefreshPortraits();   // as they were at first
    void UnloadPortraits();
    virtual bool StepBack();   // out of what has been begun here; false when nothing has
    void RefreshPlayersCondition();

    void ClearSubstitutions();
    bool AreSubstitutions() const { return gkChanged || !substitutions.empty(); }
    const std::vector<SubstitutionData>& GetSubstitutions() const { return substitutions; }
    AlignmentType GetAligmentType() const { return aligmentType; }
    const std::vector<std::string>& GetPlayersWithSubstitutions() const { return teamPlayersWithSubstitutions; }   // by slot
    std::vector<std::string> GetPlayersWithImmediateChanges() const;   // the six on the field: who changed places there
    const std::vector<Ref<PlayerPortraitElement>>& GetPlayerPortraitList() const { return playerPortraits; }

    // Pointer
    bool TakesDrag(const PointerEvent& event) const override;
    void OnDragBegin(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnDragEnd(PointerEvent& event) override;

    Ref<NorlUILayout> aligmentLayout;   // has an arrangement of the points for each formation
    Ref<Toggle> defensiveToggle, balancedToggle, offensiveToggle;
    std::vector<Ref<Object>> positionPoints;
    Ref<Object> cards;   // above all else; the portraits lie on it
    float portraitsScaleModifier = 1;

protected:
    using Portrait = PlayerPortraitElement;

    virtual AlignmentType GetAlignmentType() const;
    virtual std::vector<std::string> GetTeamPlayers() const;
    virtual bool IsCaptain(const std::string& playerId) const;
    virtual void LoadPortraits();
    virtual void OnLineUpPortraitClick(Portrait& portrait);
    virtual void DragStarted() { ToggleShiver(true); }
    virtual void Dropped();
    virtual bool CheckCaptainPortrait(Portrait& portrait);   // a captain who left the field hands over to the keeper
    virtual void UpdateTeamData();
    virtual const Object* PointOf(const Portrait& portrait) const;   // where he stands; null for who lies in a row
    virtual bool IgnorePortrait(const Portrait& portrait) const { return &portrait == dragged.Get(); }   // nobody changes with him

    // Two who are chosen one after the other change places, as if one had been dragged: so does who plays by keys.
    void Choose(Portrait& portrait);
    void ForgetChosen();
    Portrait& CreatePortrait(Object& parent, const std::string& playerId, PortraitType type, int position);
    void ToggleShiver(bool on);
    void UpdateAligment(bool movePortraits);
    void PutOnPoints();   // at once
    int GetPositionByTeamIndex(int slot) const;
    int GetTeamIndexByPosition(int position) const;
    bool CanSubstituteInjured(const Portrait& one, const Portrait& other) const;   // else the coach says why not
    void PutBack();
    void LetGo();   // of whom the dragged one lay on
    void ChangePlaces(Portrait& one, Portrait& other);
    static void SoundChange();
    Portrait* KeeperPortrait() const;

    std::vector<Ref<Portrait>> playerPortraits;
    Ref<Portrait> dragged, portraitOverlapped;
    Ref<Portrait> chosen;   // waits for the one to change with
    AlignmentType aligmentType = AlignmentType::Balanced;

private:
    static Portrait* PortraitOf(const PointerEvent& event);
    Vec3 PlaceOf(const PointerEvent& event, Vec2 pixels) const;
    Portrait* GetOverlappedPortrait() const;
    void UpdatePortraitOverlapped(Portrait* candidate);
    bool IsValidSubstitution(const Portrait& one, const Portrait& other) const;
    void AddSubstitution(const Portrait& in, Portrait& out);
    void SetAligmentMode(AlignmentType alignment);
    void ListenTo(const Ref<Toggle>& toggle, AlignmentType alignment);

    Ref<Pool> portraitsPool;
    std::vector<std::string> teamPlayersImmediateChanges, teamPlayersWithSubstitutions;
    std::vector<SubstitutionData> substitutions;
    Vec3 dragOffset{0};
    bool gkChanged = false, listensToToggles = false;
};

}   // namespace korvanta
