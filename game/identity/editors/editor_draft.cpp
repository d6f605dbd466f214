/*
 * Keeps an unfinished crest or kit in local storage as a list of three: the user's id, the saved
 * state it started from, and the drawing. Read returns the drawing when the first two still match.
 */
#include "game/identity/editors/editor_draft.h"

#include "engine/base/json.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/storage/local_storage.h"
#include "game/ui/flow/norl_ui_transition_manager.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

void EditorDraft::Keep(const char* which, const std::string& saved, const std::string& drawn) {
    if (NorlUIManager::Instance()->TransitionManager()->IsExecutingTransition()) return;   // the editor has been left, or is still to come
    LocalStorage::Instance().SetString(which, Json::List({Profile().userId, saved, drawn}).ToText());
    LocalStorage::Instance().Save();
}

std::string EditorDraft::Read(const char* which, const std::string& saved) {
    // Text that cannot be parsed becomes an empty Json, so a damaged draft is no error.
    const Json draft = Json::Parse(LocalStorage::Instance().GetString(which, "")).value_or(Json());
    return draft[0].AsInteger() == Profile().userId && draft[1].AsText() == saved ? draft[2].AsText() : "";
}

void EditorDraft::Drop(const char* which) {
    LocalStorage::Instance().DeleteKey(which);
    LocalStorage::Instance().Save();
}

}   // namespace korvanta
