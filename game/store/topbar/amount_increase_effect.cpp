/*
 * Writes the numbers of the top bar and lets them count to a new value. StartEffect sets the range
 * and the pace, OnFrame moves the number on, and StopAt cuts a count short. All three write
 * through UpdateValue, which remembers the value so that it can be written again in another form
 * when the layout changes.
 */
#include "game/store/topbar/amount_increase_effect.h"

#include "engine/base/clock.h"
#include "engine/canvas/size_watch.h"
#include "engine/scene/value_types.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/store/energy_drinks.h"
#include "game/ui/screen_helpers.h"
#include "game/ui/texts/shown_number.h"

namespace korvanta {

static constexpr float kCountingTime = 1;   // seconds; the number may reach its end earlier

std::string ShownAmount(int amount) {
    constexpr int kThousand = 1000, kMillion = 1'000'000;
    // Tenths are cut, not rounded: 1,250,000 gives 1 and 250,000 / 100,000 = 2, so "1.2M".
    if (amount >= kMillion) return ShownDecimals(Format("{0}.{1}M", amount / kMillion, amount % kMillion / (kMillion / 10)));
    return IsNarrow() && amount >= 10 * kThousand ? Format("{0}K", amount / kThousand) : ShownNumber(amount);
}

void AmountIncreaseEffect::Describe(Fields<AmountIncreaseEffect>& f) {
    f("text", &AmountIncreaseEffect::text).Required();
    f("effectTimeMin", &AmountIncreaseEffect::effectTimeMin).Range(0, 10);
    f("effectTimeMax", &AmountIncreaseEffect::effectTimeMax).Range(0, 10);
}

void AmountIncreaseEffect::OnStart() { SizeWatch::Follow(text->GetRect(), {this, &AmountIncreaseEffect::ShowAgain}); }

void AmountIncreaseEffect::StartEffect(int from, int to) {
    fromValue = from, toValue = to;
    // With times of 0 and 0.6 s, a gain of 1 takes no time, a gain of 5 takes 4/11 of 0.6, about
    // 0.22 s, and a gain of 12 takes the full 0.6 s.
    currentEffectTime = Lerp(effectTimeMin, effectTimeMax, static_cast<float>(to - from - 1) / 11);
    currentTime = 0;
    counting = true;
    UpdateValue(from);
}

void AmountIncreaseEffect::OnFrame() {
    if (!counting) return;
    currentTime += Clock::UnscaledDelta();
    // Stays true for the whole kCountingTime, even when the number has already arrived. The frame
    // that ends it uses a share of 1 and so writes toValue exactly. From 100 to 112 in 0.6 s, the
    // number is 106 after 0.3 s.
    counting = currentTime < kCountingTime;
    const float share = counting && currentEffectTime > 0 ? std::min(currentTime / currentEffectTime, 1.0f) : 1;
    UpdateValue(fromValue + static_cast<int>(static_cast<double>(toValue - fromValue) * static_cast<double>(share)));
}

void AmountIncreaseEffect::StopAt(int value) {
    counting = false;
    UpdateValue(value);
}

void AmountIncreaseEffect::UpdateValue(int value) {
    currentValue = value;
    text->SetTags({Written(value)});
}

std::string XPBoostAmountIncreaseEffect::Written(int value) const {
    // The maximum is looked up at each writing, so a change of it shows only when the number is
    // written again.
    const auto profile = UserDataManager::Instance().UserDataInfo();
    return profile && !IsNarrow() ? Format("{0}/{1}", value, GetEnergyMaxForLevelUp(*profile)) : ShownAmount(value);
}

}   // namespace korvanta
