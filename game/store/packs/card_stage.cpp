/*
 * Turns one card at a time in front of the player. Reveal clears the stage and starts Run, which
 * raises the card, lights as many lamps as it is worth and turns it, waiting between the steps.
 * Run ends in Finish, which a tap can also call early, so Finish sets the whole end state itself
 * and then fires shown.
 */
#include "game/store/packs/card_stage.h"

#include <array>

#include "engine/canvas/look.h"
#include "engine/motion/tween.h"
#include "engine/scene/value_types.h"
#include "game/core/audio_manager.h"
#include "game/progress/missions/missions_localization_manager.h"
#include "game/ui/widgets/confetti.h"
#include "game/ui/widgets/floodlights.h"

namespace korvanta {

constexpr CardPlace kLarge{{0, 135}, 1.9f};

void CardStage::Describe(Fields<CardStage>& f) {
    f("lights", &CardStage::lights).Required(), f("confetti", &CardStage::confetti).Required();
    f("cardsParent", &CardStage::cardsParent).Required(), f("qualityText", &CardStage::qualityText).Required();
    f("silence", &CardStage::silence).Range(0, 3), f("anticipation", &CardStage::anticipation).Range(0, 3);
}

void CardStage::OnDisable() {
    revealing = false;
    Tell(&AudioManager::PauseMusic, false);
}

void CardStage::Clear() {
    engine::StopRoutines(*this);
    revealing = false;
    // Run may have been stopped in the silence before the best card, with the music still paused.
    AudioManager::Instance()->PauseMusic(false);
    qualityText->Owner().SetActive(false);
    confetti->FadeAway();
}

void CardStage::Reveal(BoosterPackCard& next, bool isBest) {
    Clear();
    card = next;
    revealing = true;
    StartRoutine(*this, Run(isBest));
}

engine::Routine CardStage::Run(bool isBest) {
    auto* audio = AudioManager::Instance();
    lights->Light(0);
    if (isBest) {
        audio->PauseMusic(true);
        co_await engine::WaitUnscaled(silence);
    }
    card->Owner().ToLast();
    card->FlyTo({kLarge.at, kLarge.scale * 0.9f}, 0.4f);
    if (!audio->IsPlayingSound(SndId::CardReveal)) audio->PlaySound(SndId::CardReveal);
    co_await engine::WaitUnscaled(anticipation);
    card->PlayFoundSound();
    lights->Light(card->Worth());
    // The card grows from 1.71 to its full 1.9 for as long as the lights take: a worth of 3 lasts
    // three times SECONDS_EACH.
    const float lighting = Floodlights::SECONDS_EACH * static_cast<float>(card->Worth());
    card->FlyTo(kLarge, lighting);
    co_await engine::WaitUnscaled(lighting);
    card->RevealCard(false);
    co_await engine::WaitUnscaled(BoosterPackCard::TURNING / 2);
    Finish();
}

void CardStage::Finish() {
    if (!revealing) return;
    revealing = false;
    engine::StopRoutines(*this);
    AudioManager::Instance()->PauseMusic(false);
    // Run plays this sound just before it lights the card's worth, so another number of lights is
    // taken to mean that it has not been heard yet.
    if (lights->lit != card->Worth()) card->PlayFoundSound();
    lights->LightNow(card->Worth());
    card->Owner().ToLast();
    card->ShowSmallPrint(true);
    card->RevealCard(false);
    card->FlyTo(kLarge, 0.15f);
    if (card->IsPlayer()) Cheer();
    shown();
}

void CardStage::Cheer() {
    // Indexed by PlayerQuality, so the order must follow the enum; at() throws for a quality
    // beyond the last colour.
    constexpr std::array kColors = {"COMMON", "RARE", "EPIC", "LEGENDARY", "MYTHICAL2"};
    const PlayerQuality quality = card->Quality();
    qualityText->Owner().SetActive(true);
    qualityText->SetText(MissionsLocalizationManager::GetQualityLocalization(quality));
    qualityText->SetColor(LookColor(kColors.at(static_cast<std::size_t>(quality))));
    StartTween(*this, 0.3f, engine::Ease::OutBack, [this](float share) { qualityText->Owner().SetLocalScale(Vec3(Lerp(0.5f, 1, share))); });
    if (quality >= PlayerQuality::EPIC) confetti->Burst(quality == PlayerQuality::EPIC ? 40 : 110);
    if (quality >= PlayerQuality::LEGENDARY) PlaySound(SndId::Goal);
}

}   // namespace korvanta
