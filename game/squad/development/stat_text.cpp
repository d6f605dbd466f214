/*
 * Shows one skill as a number and a bar, with the gain of a prepared upgrade beside them. Values
 * come in as fractions, so 0.625 reads 62.5, and optional parts may be missing.
 */
#include "game/squad/development/stat_text.h"

#include "engine/base/text.h"
#include "engine/canvas/size_watch.h"
#include "engine/scene/value_types.h"
#include "game/ui/screen_helpers.h"
#include "game/ui/texts/shown_number.h"

namespace korvanta {

void StatText::Describe(Fields<StatText>& f) {
    f("statText", &StatText::statText).Required();
    f("upgradeText", &StatText::upgradeText);
    f("statBar", &StatText::statBar);
    f("statUpgradeBar", &StatText::statUpgradeBar);
    f("barRoom", &StatText::barRoom);
}

void StatText::OnStart() {
    if (barRoom) SizeWatch::Follow(*Owner().Get<Rect>(), {this, &StatText::FitBar});
}

void StatText::FitBar() { SetActive(barRoom, !IsNarrow()); }

void StatText::SetStatValue(float normalizedValue) {
    statText->SetText(ShownDecimals(Format("{0:0.#}", normalizedValue * 100)));
    if (statBar) statBar->SetValue(normalizedValue);
}

void StatText::SetUpgradeValue(float curValue, float newValueNorm) {
    // Without this text the upgrade bar is left untouched too.
    if (!upgradeText) return;
    // From 0.5 to 0.53 it reads +3. A new value of 0 empties the text instead of showing -50.
    upgradeText->SetText(newValueNorm == 0 ? "" : ShownDecimals(Format("+{0:0.#}", (newValueNorm - curValue) * 100)));
    if (statUpgradeBar) statUpgradeBar->SetValue(newValueNorm);
}

}   // namespace korvanta
