#include "engine/canvas/button.h"
#include "engine/canvas/dropdown.h"
#include "engine/canvas/ellipse.h"
#include "engine/canvas/gui.h"
#include "engine/canvas/input_field.h"
#include "engine/canvas/late_choice.h"
#include "engine/canvas/layout_group.h"
#include "engine/canvas/look.h"
#include "engine/canvas/mask.h"
#include "engine/canvas/scroll_view.h"
#include "engine/canvas/size_watch.h"
#include "engine/canvas/slider.h"
#include "engine/canvas/toggle.h"
#include "engine/loop/passes.h"

namespace engine {

void AddCanvasCommands();

void RegisterCanvas() {
    ComponentType::Register<Rect>();
    ComponentType::UseForObjectAttributes(ComponentType::Of<Rect>());
    ComponentType::Register<Canvas>();
    ComponentType::Register<CanvasGroup>();

    ComponentType::Register<HorizontalLayout>();
    ComponentType::Register<VerticalLayout>();
    ComponentType::Register<GridLayout>();
    ComponentType::Register<LayoutElement>();
    ComponentType::Register<SizeFitter>();
    ComponentType::Register<AspectFitter>();

    ComponentType::Register<Image>();
    ComponentType::Register<RawImage>();
    ComponentType::Register<Touchable>();
    ComponentType::Register<Bands>();
    ComponentType::Register<Ellipse>();
    ComponentType::Register<Label>();
    ComponentType::Register<MeshText>();
    ComponentType::Register<Shadow>();
    ComponentType::Register<Flipbook>();
    ComponentType::Register<Mask>();
    ComponentType::Register<RectMask>();

    ComponentType::Register<Button>();
    ComponentType::Register<Toggle>();
    ComponentType::Register<ToggleGroup>();
    ComponentType::Register<Slider>();
    ComponentType::Register<ProgressBar>();
    ComponentType::Register<InputField>();
    ComponentType::Register<Dropdown>();
    ComponentType::Register<ScrollView>();
    ComponentType::Register<LateChoice>();

    ReadLook();
    AddCanvasCommands();
    AddPass(Pass::Input, Pointers::Run);
    AddPass(Pass::Layout, Rect::ResolveAll);
    AddPass(Pass::Layout, SizeWatch::Run);
    AddPass(Pass::Gui, Gui::Run);
}

}   // namespace engine
