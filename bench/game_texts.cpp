#include <benchmark/benchmark.h>

#include "engine/canvas/look.h"
#include "engine/loop/frame.h"
#include "engine/scene/scenes.h"
#include "engine/scene/template.h"
#include "game/ui/flow/norl_ui_transition_pro.h"
#include "game/ui/register.h"
#include "game/ui/texts/norl_ui_mesh_text.h"

namespace korvanta {
namespace {

// A screen full of texts, 200 of them with values.
class TextScreen {
public:
    TextScreen() {
        [[maybe_unused]] static const bool ready = [] {
            RegisterEngine();
            RegisterUI();
            Resources::SetRoot(KORVANTA_SOURCE "/content");
            ReadLook();
            return true;
        }();
        std::string xml = R"(<Object name="MissionsActions" size="750 1334"><NorlUITextRoot/>)";
        for (int i = 0; i < 200; ++i) xml += R"(<Object name="T" size="300 40"><NorlUIMeshText uniqueId="MAKE_PASSES"/></Object>)";
        root = &Clone(*Template::Parse(xml + "</Object>", "bench"));
        texts = root->GetAllBelow<NorlUIMeshText>();
        for (auto* text : texts) text->SetTags({12});
    }
    ~TextScreen() { Scenes::Clear(); }
    Object* root = nullptr;
    std::vector<NorlUIMeshText*> texts;
};

void FindText(benchmark::State& state) {
    TextScreen screen;
    for (auto _ : state) benchmark::DoNotOptimize(NorlUILocalization::Instance().GetText("MissionsActions", "MAKE_PASSES", "BAD TEXT"));
}
BENCHMARK(FindText);

void FillTwoHundredTexts(benchmark::State& state) {
    TextScreen screen;
    int value = 0;
    for (auto _ : state) {
        ++value;
        for (auto* text : screen.texts) text->SetTags({value});
    }
}
BENCHMARK(FillTwoHundredTexts)->Unit(benchmark::kMicrosecond);

void SwitchTheLanguageOfTwoHundredTexts(benchmark::State& state) {
    TextScreen screen;
    for (auto _ : state) {
        NorlUILocalization::Instance().SetCurrentLanguage("es-ES");
        NorlUILocalization::Instance().SetCurrentLanguage("en-US");
    }
}
BENCHMARK(SwitchTheLanguageOfTwoHundredTexts)->Unit(benchmark::kMicrosecond);

void AFrameOfTwentyTweens(benchmark::State& state) {
    TextScreen screen;
    auto& pro = screen.root->Add<NorlUITransitionPro>();
    for (int i = 0; i < 20; ++i) {
        auto& moved = pro.transitions.emplace_back();
        moved.targetObject = screen.texts[i]->Owner();
        moved.introTransition.push_back(
            {.FromToTime = {0, 1}, .EndPos = {100, 0}, .Tween = {.Tween = NorlUITweenEvaluator::TweenType::BackOut}});
    }
    pro.SetIntroTime(1e9f);
    pro.StartIntroTransition(true);
    for (auto _ : state) pro.Update(0.016f);
}
BENCHMARK(AFrameOfTwentyTweens)->Unit(benchmark::kMicrosecond);

}   // namespace
}   // namespace korvanta
