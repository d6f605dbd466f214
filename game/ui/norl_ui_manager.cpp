/*
 * Takes screens and popups through their life by name: finds the template, clones it on first
 * demand, lists it in activeGuis, then shows, refreshes, hides or destroys it. Initialize prepares
 * canvases, template names and fonts. The first late frame makes the GUIs wanted in advance,
 * starts the screen flow and then runs the callbacks that waited for it. CreateGUIFromPrefab does
 * not list what it makes, so ActivateGUI and Precreate call Register themselves. A hidden GUI
 * stays listed for its next showing unless it is destroyed on hiding.
 */
#include "game/ui/norl_ui_manager.h"

#include "engine/canvas/font.h"
#include "engine/canvas/pointer.h"
#include "engine/render/graphics.h"
#include "engine/scene/value_types.h"
#include "game/core/string_util.h"
#include "game/ui/flow/norl_ui_transition_manager.h"
#include "game/ui/norl_ui_canvas.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

void NorlUIManager::Describe(Fields<NorlUIManager>& f) {
    f("norlUIMode", &NorlUIManager::norlUIMode);
    f("InitialDepth", &NorlUIManager::InitialDepth);
    f("StartingCameraDepth", &NorlUIManager::StartingCameraDepth);
    f("ReferenceScreenWidth", &NorlUIManager::ReferenceScreenWidth).Range(1, 10000);
    f("ReferenceScreenHeight", &NorlUIManager::ReferenceScreenHeight).Range(1, 10000);
    f("MatchWidthOrHeight", &NorlUIManager::MatchWidthOrHeight).Range(0, 1);
    f("languageFonts", &NorlUIManager::languageFonts);
}

void NorlUIManager::Initialize() {
    transitionManager = Owner().Get<NorlUITransitionManager>();
    if (!transitionManager) Log::Error("Missing NorlUITransitionManager");
    // Stored before the first frame, so that the starting size does not count as a change.
    UpdateCurrentResolutionValues();
    CurrentDepth = InitialDepth;
    SetUpCanvases();
    FillPrefabsDictionary();
    // Pairs that lack a font are left out, so GetLanguageFont need not check what it finds.
    for (const auto& font : languageFonts)
        if (font.fromFont && font.toFont) languageFontsLookup[font.language].push_back(font);
}

void NorlUIManager::OnFrame() {
    if (ResolutionChanged()) {
        // The new size is stored right after this; until then ResolutionChanged stays true, and
        // each frame would adjust everything again.
        AdjustScaleAndPos();
        UpdateCurrentResolutionValues();
    }
    // GUIs and canvases hang under this object and would take over any other scale.
    if (Owner().LocalScale() != Vec3(1)) Owner().SetLocalScale(Vec3(1));
}

void NorlUIManager::OnLateFrame() {
    NorlUILocalization::Instance().FindAwaitedTables();
    if (lateUpdatedInitCalled) return;
    // Set before the call, so that callbacks added while LateUpdateInit runs are called at once.
    // One added from its last loop would otherwise stay in the list for good.
    lateUpdatedInitCalled = true;
    LateUpdateInit();
}

void NorlUIManager::LateUpdateInit() {
    // Comes before the first screen is shown, so that a screen made in advance is found and not
    // made twice.
    PrecreateGUIs();
    if (transitionManager) {
        transitionManager->Init();
        // Without an initial state no screen is opened here.
        if (const std::string first = transitionManager->InitialState; !first.empty())
            ActivateGUI({.name = first, .init = GUIRequest::Init::Always});
    }
    for (const auto& callback : std::exchange(lateUpdateInitCallbacks, {})) callback();
}

// --- templates ---

static std::vector<std::string> NamesIn(std::string_view list) {
    // The list is a text of names parted by semicolons or white space. A missing text gives no
    // names.
    const auto names = Resources::Load<TextAsset>(std::string(NorlUIManager::GUICommonPrefabsDir) + std::string(list));
    return names ? Split(names->text, "; \t\r\n", false) : std::vector<std::string>();
}

std::vector<std::string> NorlUIManager::GetNorlUIPrefabs() const { return NamesIn("/prefabs"); }
std::vector<std::string> NorlUIManager::GetNorlUIPopupPrefabs() const { return NamesIn("/popups"); }

void NorlUIManager::FillPrefabsDictionary() {
    const auto fill = [](Prefabs& prefabs, const std::vector<std::string>& names, std::string_view folder) {
        for (const std::string& name : names) {
            const std::string path = std::string(folder) + "/" + name;
            // A name without a tree is reported and left out. Of a name listed twice the first
            // stays.
            if (!Resources::Exists(path, ".xml")) Log::Error("Prefab: {0} doesn't exist...", name);
            else if (std::ranges::find(prefabs, name, &Prefabs::value_type::first) == prefabs.end()) prefabs.emplace_back(name, path);
        }
    };
    fill(guiPrefabs, GetNorlUIPrefabs(), GUIPrefabsDir);
    fill(popupsPrefabs, GetNorlUIPopupPrefabs(), PopupsPrefabsDir);
}

void NorlUIManager::PrecreateGUIs() {
    Precreate(guiPrefabs, false);
    Precreate(popupsPrefabs, true);
}

// Few are, and only their trees are read for it.
void NorlUIManager::Precreate(const Prefabs& prefabs, bool arePopups) {
    for (const auto& [name, path] : prefabs) {
        // A quick look at the text spares loading most templates. The word alone does not decide:
        // the field of the loaded GUI is checked below.
        if (Resources::ReadText(path, ".xml").find("Precreate") == std::string::npos) continue;
        const auto prefab = Resources::Load<Template>(path);
        const NorlUI* gui = prefab ? prefab->Get<NorlUI>() : nullptr;
        // A popup template may lack a NorlUI and is then passed over without an error.
        if (!gui && !arePopups) Log::Error("GUI not found: {0}", name);
        if (!gui || !gui->Precreate) continue;
        // Made hidden but listed, so ActivateGUI later finds it under its name.
        if (NorlUI* made = CreateGUIFromPrefab(name, true)) Register(name, *made);
    }
}

std::string NorlUIManager::PrefabPath(std::string_view guiName) const {
    // Screens are searched before popups, so a name in both lists means the screen.
    for (const Prefabs* prefabs : {&guiPrefabs, &popupsPrefabs}) {
        const auto found = std::ranges::find(*prefabs, guiName, &Prefabs::value_type::first);
        if (found != prefabs->end()) return found->second;
    }
    return "";
}

NorlUI* NorlUIManager::CreateGUIFromPrefab(const std::string& guiName, bool createHidden) {
    // A failed load leaves an empty entry, so the next call tries again. A loaded template is kept
    // for further clones.
    auto& prefab = shownPrefabs[guiName];
    if (!prefab) prefab = Resources::Load<Template>(PrefabPath(guiName));
    if (!prefab) {
        Log::Error("GUI prefab not found:  {0}", guiName);
        return nullptr;
    }
    if (!prefab->Get<NorlUI>()) {
        Log::Error("GUI not found: {0}", guiName);
        return nullptr;
    }
    // Callbacks that parts of the clone add meanwhile are gathered, and run below once the whole
    // tree stands and has its name.
    delayInitCallbacks = true;
    NorlUI& gui = *Clone(*prefab, &Owner()).Get<NorlUI>();
    delayInitCallbacks = false;
    gui.SetName(guiName);
    InvokeInitCallbacks();
    if (createHidden) gui.SetActive(false);
    return &gui;
}

void NorlUIManager::AddInitCallback(const InitCallback& callback) {
    // Outside of a creation there is nothing to wait for. While they are gathered, equal callbacks
    // are kept once.
    if (!delayInitCallbacks) callback();
    else if (std::ranges::find(initCallbacks, callback) == initCallbacks.end()) initCallbacks.push_back(callback);
}

void NorlUIManager::InvokeInitCallbacks() {
    // The list is emptied before the loop, so a callback that adds another does not change what is
    // being walked through.
    for (const auto& callback : std::exchange(initCallbacks, {})) callback();
}

void NorlUIManager::AddLateUpdateInitCallback(const InitCallback& callback) {
    if (lateUpdatedInitCalled) callback();
    else lateUpdateInitCallbacks.push_back(callback);
}

// --- showing and hiding ---

void NorlUIManager::Register(const std::string& guiName, NorlUI& gui) {
    // Each name has one entry. A new GUI of a known name takes over its place, another goes to the
    // end, which keeps the order of the list.
    const auto same = std::ranges::find(activeGuis, guiName, &GuiList::value_type::first);
    if (same != activeGuis.end()) same->second = gui;
    else activeGuis.emplace_back(guiName, gui);
}

NorlUI* NorlUIManager::ActivateGUIWithLastParameters(const std::string& guiName) {
    // The parameters count only if the GUI must be initialized. One that already is gets a refresh
    // without them, even when it was hidden.
    const auto last = lastActiveGuisParameteres.find(guiName);
    return ActivateGUI(
        {.name = guiName, .parameters = last == lastActiveGuisParameteres.end() ? nullptr : last->second, .init = GUIRequest::Init::IfNew});
}

NorlUI* NorlUIManager::ActivateGUI(const GUIRequest& request) {
    using Init = GUIRequest::Init;
    Ref<NorlUI> gui = GetActiveGUI(request.name);
    // Read before SetActive below, as it decides whether this is a repeated showing.
    const bool isShown = gui && gui->Active();
    if (!gui) gui = CreateGUIFromPrefab(request.name, false);
    // For an initialized GUI, IfNewOrShown initializes it again if it is shown and refreshes it if
    // hidden, IfNew refreshes it in both cases, and Always initializes it in both.
    const bool inits = gui && (!gui->Initialized() || request.init == Init::Always || (isShown && request.init == Init::IfNewOrShown));
    // Runs before the null check, so the others are disabled or hidden even when this GUI could
    // not be made.
    DisableOrHideOtherGUIs(gui.Get(), request.disableOthers, request.hideOthers);
    if (!gui) return nullptr;
    // Listed, shown and taking events before it is initialized, so code called from there finds it
    // active.
    Register(request.name, *gui);
    gui->SetActive(true);
    gui->SetCheckEvents(true);
    if (inits) {
        lastActiveGuisParameteres[request.name] = request.parameters;
        gui->DispatchInitNorlUI(request.parameters);
    } else {
        gui->DispatchRefreshNorlUI();
    }
    return gui.Get();
}

void NorlUIManager::DisableOrHideOtherGUIs(NorlUI* gui, bool disableOthers, bool hideOthers) {
    if (!disableOthers && !hideOthers) return;
    const auto stays = [&](const Ref<NorlUI>& other) {
        // Entries without a GUI are passed over, as are the requested one and those the transition
        // manager keeps.
        return !other || other == gui || (transitionManager && transitionManager->Keeps(*other));
    };
    const auto isHidden = [&](const NorlUI& other) { return hideOthers && !other.AlwaysVisible; };
    // Popups that go now give back the input they took, before it is switched off for good.
    if (auto* popups = NorlUIMsgBoxManager::Instance())
        for (const auto& [name, other] : GetActiveGUIs())
            if (!stays(other) && isHidden(*other))
                if (auto* popup = other->Owner().Get<NorlUIMsgBox>()) popups->Leave(*popup);
    // GetActiveGUIs returns a copy, which matters here because Hide may erase from the real list
    // during the loop.
    for (const auto& [name, other] : GetActiveGUIs()) {
        if (stays(other)) continue;
        if (disableOthers && !other->AlwaysCheckEvents) other->SetCheckEvents(false);
        if (!isHidden(*other)) continue;
        // Sent while the GUI still exists, for Hide destroys it next.
        if (other->DestroyOnHide) other->DispatchDestroyNorlUI();
        Hide(name, other);
    }
}

void NorlUIManager::HideOthers(NorlUI* gui) {
    // Spares popups, unlike DisableOrHideOtherGUIs, and leaves the event checks of the others as
    // they are.
    for (const auto& [name, other] : GetActiveGUIs())
        if (other && other != gui && !other->IsPopup() && !other->AlwaysVisible && !(transitionManager && transitionManager->Keeps(*other)))
            Hide(name, other);
}

void NorlUIManager::Hide(const std::string& guiName, const Ref<NorlUI>& gui) {
    if (!gui) return;
    if (!gui->DestroyOnHide) {
        gui->SetActive(false);
        return;
    }
    gui->Destroy();
    // Name and GUI must both match, so an entry that meanwhile holds a newer GUI of that name
    // stays.
    std::erase_if(activeGuis, [&](const auto& one) { return one.first == guiName && one.second == gui; });
}

void NorlUIManager::DeactivateGUI(std::string_view guiName) {
    const std::string name(guiName);   // it may be the GUI's own
    const Ref<NorlUI> gui = GetActiveGUI(name);
    if (!gui) return;
    // Looked up before Hide, after which the GUI may be gone.
    const Ref<NorlUIMsgBox> popup = gui->Owner().Get<NorlUIMsgBox>();
    Hide(name, gui);
    if (auto* popups = popup ? NorlUIMsgBoxManager::Instance() : nullptr) popups->Leave(*popup);
}

// --- questions ---

NorlUI* NorlUIManager::GetActiveGUI(std::string_view guiName) const {
    const auto found = std::ranges::find(activeGuis, guiName, &GuiList::value_type::first);
    return found == activeGuis.end() ? nullptr : found->second.Get();
}

bool NorlUIManager::IsActive(std::string_view guiName) const {
    const NorlUI* gui = GetActiveGUI(guiName);
    return gui && gui->Active();
}

bool NorlUIManager::IsTheOnlyGUIActive(std::string_view guiName) const {
    // Popups count as other GUIs too. Object names are compared, which CreateGUIFromPrefab sets to
    // the name asked for.
    return IsActive(guiName) && std::ranges::none_of(activeGuis, [&](const auto& one) {
               return one.second && one.second->Active() && !SameId(one.second->Owner().Name(), guiName);
           });
}

NorlUITransitionManager* NorlUIManager::TransitionManager() const { return transitionManager.Get(); }

void NorlUIManager::ExecuteTransition(const TransitionRequest& request) {
    // Without a transition manager the request is dropped and its onEnd is not called.
    if (transitionManager) transitionManager->ExecuteTransition(request);
}

std::shared_ptr<Font> NorlUIManager::GetLanguageFont(const std::shared_ptr<Font>& fromFont) const {
    // A language without pairs, or a font without one in that language, gives back the font that
    // was passed in.
    const auto fonts = languageFontsLookup.find(NorlUILocalization::Instance().GetCurrentLanguage());
    if (fonts == languageFontsLookup.end()) return fromFont;
    const auto match = std::ranges::find(fonts->second, fromFont, &NorlUILanguageFontConfiguration::fromFont);
    return match == fonts->second.end() ? fromFont : match->toFont;
}

void NorlUIManager::GetObjectsBelowPointer(Vec2 pointerPosition, std::vector<Object*>& toReturn) const {
    // The caller's list is emptied first, so it can be used again for each question.
    toReturn.clear();
    for (const Graphic* graphic : Pointers::HitsAt(pointerPosition)) toReturn.push_back(&graphic->Owner());
}

void NorlUIManager::GetObjectsBelowPointer(std::vector<Object*>& toReturn) const {
    GetObjectsBelowPointer(Pointers::State().position, toReturn);
}

Object* NorlUIManager::GetObjectBelowPointer(Vec2 pointerPosition) const {
    const auto hits = Pointers::HitsAt(pointerPosition);
    return hits.empty() ? nullptr : &hits.front()->Owner();
}

Object* NorlUIManager::GetObjectBelowPointer() const { return GetObjectBelowPointer(Pointers::State().position); }

}   // namespace korvanta
