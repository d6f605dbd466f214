#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/date_time.h"
#include "engine/canvas/image.h"
#include "engine/canvas/slider.h"
#include "game/progress/vocabulary.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/widgets/norl_ui_layout.h"

namespace korvanta {

class EventChallenge;
class EventsEntry;
class LoopScaleEffect;
class PooledObject;
class RestsAtFirst;
struct EvnPrizeScreenClose;

// What can be won, with its name or amount. Hidden where there is nothing.
class EventReward final : public Component {
public:
    static void Describe(Fields<EventReward>& f);
    void SetReward(PrizeItemType type, const std::string& rewardId);

    Ref<NorlUIMeshText> rewardText;
    Ref<Image> rewardIcon, rewardShirt;
};

// One kick of a series: to come, scored or missed.
class EventBallUI final : public Component {
public:
    static void Describe(Fields<EventBallUI>& f);
    void Show(bool isScored, bool isMissed);

    Ref<Object> ballImage, checkedImage, missImage;
};

// The event that the player has entered: what it asks for, and the ways to play, to claim and to leave.
class BasicEventItem : public Component {
public:
    static constexpr const char* START = "Start";
    static constexpr const char* PROGRESS = "Progress";
    static constexpr const char* CLAIM = "Claim";
    static void Describe(Fields<BasicEventItem>& f);

    virtual void UpdateView(const std::shared_ptr<EventChallenge>& event);
    void UpdateTime(const DateTime& now);
    virtual void ShowStart() { Load(START); }
    virtual void ShowProgress() { Load(PROGRESS); }
    virtual void ShowClaim() { Load(CLAIM); }

    void OpenEventPopup();
    void PlayNow();
    virtual void ClaimReward();
    void AskToLeave();
    void LeaveEvent();
    void OnPrizeScreenClose(const EvnPrizeScreenClose&);

    Ref<NorlUIMeshText> titleText, subtitleText, timeText;
    Ref<Image> icon;
    Ref<NorlUILayout> norlUILayout;

protected:
    virtual void SetTitle() {}
    virtual void SetRewards() {}
    void Load(const char* state);

    std::shared_ptr<EventChallenge> event;
};

// A single series of penalties, or a single match: won or lost. Whoever has lost pays to try again.
class EventPenaltyView final : public BasicEventItem {
public:
    static void Describe(Fields<EventPenaltyView>& f);

    void ShowStart() override;
    void ShowProgress() override;
    void ShowClaim() override;

    Ref<EventReward> reward1, reward2;
    std::vector<Ref<EventBallUI>> eventBallUI;
    Ref<Object> playObject, retryObject;

protected:
    void SetTitle() override;
    void SetRewards() override;

private:
    void ShowAllBalls();
    void OfferPlay(bool isLost);
};

// A prize on the way through a season.
class EventMilestonePointView final : public Component {
public:
    static constexpr float REWARD_CLAIMED_SCALE = 0.6f;
    static void Describe(Fields<EventMilestonePointView>& f);

    void Initialize(PrizeItemType type, const std::string& rewardId, bool isLastMilestone);
    void ShowCheck();
    void StartScaleAnimation();
    void StopScaleAnimation();

    Ref<Rect> stand;   // all that is seen of it
    Ref<Object> finalMilestoneObj, checkIconObj;
    Ref<Image> rewardImage, rewardShirt;
    Ref<NorlUIMeshText> txtAmount;
    Ref<LoopScaleEffect> scaleEffectReward;
};

// A season: its prizes stand along a bar, and a ball rolls towards them as points come in.
class EventTierView final : public BasicEventItem {
public:
    static constexpr float SECONDS_TO_FILL = 1;
    static void Describe(Fields<EventTierView>& f);
    void OnFrame() override;
    void OnDisable() override;

    void UpdateView(const std::shared_ptr<EventChallenge>& event) override;
    void ClaimReward() override;

    Ref<NorlUIMeshText> txtStepPoints, txtEnergies, txtEnergyRecoverTime;
    Ref<Object> goEnergies, goEnergyTimer, playObject, claimObject;
    Ref<RestsAtFirst> playRest;   // after a round: it stands where the thumb has been shooting
    Ref<Rect> milestoneContainer, ball;
    Ref<ProgressBar> barImage;

protected:
    void SetTitle() override;

private:
    void AddMilestones();
    void UpdateStepView();
    void ShowEnergies();
    void ShowBar(float share);
    bool IsCompleted() const;

    std::vector<Ref<PooledObject>> milestones;
    bool updateBarView = false;
    float currentBarFillAmount = 0, nextBarFillAmount = 0, barFillAccumTime = 0;
};

}   // namespace korvanta
