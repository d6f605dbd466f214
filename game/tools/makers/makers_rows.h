#pragma once
#include <string>
#include <vector>

#include "engine/canvas/button.h"
#include "engine/canvas/image.h"
#include "engine/input/input.h"
#include "engine/scene/template.h"
#include "game/core/singleton.h"
#include "game/ui/texts/norl_ui_mesh_text.h"

namespace korvanta {

// Something of a makers' editor that is shown and hidden as a whole.
template <class T> class MakersScreen : public SceneSingleton<T> {
public:
    void Show() { this->Owner().SetActive(true); }
    void Hide() { this->Owner().SetActive(false); }
};

// Lies over all else there until it is closed.
template <class T> class MakersPopup : public MakersScreen<T> {
public:
    void OnFrame() override {
        if (Input::KeyDown(Key::Escape)) this->Hide();
    }
};

// One of many, by its id: a press chooses it.
class MakersRow final : public Component {
public:
    static void Describe(Fields<MakersRow>& f);
    void Init(const std::string& id, Callback<> onClick);

    Ref<Label> idText;
    Ref<Button> button;
    Ref<RawImage> picture;   // of crests
};

// Rows below each other, all made from one template.
class MakersList final : public Component {
public:
    static void Describe(Fields<MakersList>& f);
    MakersRow& Add(const std::string& id, Callback<> onClick);
    void Clear();

    std::shared_ptr<Template> row;
    Ref<Object> content;

private:
    std::vector<Ref<Object>> rows;
};

}   // namespace korvanta
