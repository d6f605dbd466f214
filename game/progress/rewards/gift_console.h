#pragma once
#include <array>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/date_time.h"
#include "engine/canvas/pointer.h"
#include "game/progress/rewards/gift_records.h"
#include "game/ui/popups/norl_ui_msg_box.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/texts/text_id.h"
#include "game/ui/widgets/norl_ui_button.h"

namespace korvanta {

class WaitPopup;

// A wheel with the digits 0 to 9. Where it stands says which digit it shows; it has no end.
class GiftCodeSlot final : public Component, public engine::DragHandler {
public:
    static void Describe(Fields<GiftCodeSlot>& f);
    void OnFrame() override;

    int Code() const;
    void Init();
    void OnNextButtonClick() { TurnBy(1); }
    void OnPrevButtonClick() { TurnBy(-1); }
    bool IsStill() const { return std::abs(position - smoothToPosition) < 1; }

    void OnDrag(engine::PointerEvent& event) override;
    void OnDragEnd(engine::PointerEvent& event) override;

    float iconSize = 128;                            // from one digit to the next
    Ref<Object> iconsContainer;                      // moves up and down
    std::array<Ref<NorlUIMeshText>, 3> icons = {};   // the digit in the window, the one below it and the one above

private:
    void TurnBy(int digits);
    void UpdateIcons();

    float position = 0, smoothToPosition = 0, smoothVelocity = 0;
};

// Where a gift code is entered and redeemed.
class GiftConsoleBox final : public NorlUIMsgBox {
public:
    static constexpr const char* POPUP_NAME = "GiftConsolePopUp";
    static constexpr float MaxCoolDownTime = 10;   // seconds before it is sent, for those who guess
    enum class State { Idle, Cooldown, FakeProcessing };
    static void Describe(Fields<GiftConsoleBox>& f);
    void OnFrame() override;

    void OnClaimButtonClick();
    std::string GetCode() const;

    std::vector<Ref<GiftCodeSlot>> slots;
    std::string developerTeam;   // whose codes may turn the makers' tools on; nobody's without a name

protected:
    void OnMsgBoxInit(const std::shared_ptr<NorlUIMsgBoxParameters>&) override;

private:
    bool WasCodeUsedRecently(const std::string& code) const;
    bool IsHalvecorTeam() const;
    void CloseProcessingPopup();
    void Redeem();
    void OnRedeemGiftRes(bool ok, const std::shared_ptr<PrizePacketDefinition>& packet);
    void OnAnswer(const PrizePacketDefinition& packet);
    void Refuse(TextId reason);

    State state = State::Idle;
    bool waitingServer = false;
    std::string claimedCode;
    float cooldownTime = 1.5f, accumTime = 0;
    DateTime lastClaimTimeStamp;   // of the last refusal
    Ref<WaitPopup> waitPopup;
    int attempts = 0;   // refused since the last gift
};

}   // namespace korvanta
