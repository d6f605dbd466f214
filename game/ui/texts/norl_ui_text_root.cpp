/*
 * Finds the table name by following proxyTo from root to root until one has its own.
 */
#include "game/ui/texts/norl_ui_text_root.h"

#include "engine/scene/object.h"
#include "engine/scene/value_types.h"

namespace korvanta {

void NorlUITextRoot::Describe(Fields<NorlUITextRoot>& f) {
    f("proxyTo", &NorlUITextRoot::proxyTo);
    f("customXML", &NorlUITextRoot::customXML);
}

std::string NorlUITextRoot::LocaleXML() const {
    const NorlUITextRoot* root = this;
    while (root->customXML.empty() && root->proxyTo) root = root->proxyTo.Get();
    // If none has, the object of the last root reached gives its name.
    return root->customXML.empty() ? root->Owner().Name() : root->customXML;
}

}   // namespace korvanta
