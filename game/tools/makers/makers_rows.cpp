/*
 * Builds lists by cloning one template row for each id; the list remembers the objects it made, so
 * that it can destroy them together.
 */
#include "game/tools/makers/makers_rows.h"

#include "engine/scene/value_types.h"

namespace korvanta {

void MakersRow::Describe(Fields<MakersRow>& f) {
    f("idText", &MakersRow::idText).Required(), f("button", &MakersRow::button).Required();
    f("picture", &MakersRow::picture);
}

void MakersRow::Init(const std::string& id, Callback<> onClick) {
    Owner().SetName(id);
    // The label gets the id escaped, while the object's name keeps it as it is.
    idText->SetText(EscapeMarkup(id));
    button->SetListener(std::move(onClick));
}

void MakersList::Describe(Fields<MakersList>& f) { f("row", &MakersList::row).Required(), f("content", &MakersList::content).Required(); }

MakersRow& MakersList::Add(const std::string& id, Callback<> onClick) {
    auto& added = *Clone(*row, content.Get()).Get<MakersRow>();
    added.Init(id, std::move(onClick));
    rows.emplace_back(added.Owner());
    return added;
}

// Row references returned by Add must not be used after this.
void MakersList::Clear() {
    for (const auto& one : rows) engine::Destroy(one);
    rows.clear();
}

}   // namespace korvanta
