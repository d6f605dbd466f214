#pragma once
#include <string>

#include "engine/scene/component.h"
#include "game/core/engine.h"

namespace korvanta {

// Names the table for all texts below its object: its own, that of the root it stands for, or its object's name.
class NorlUITextRoot final : public Component {
public:
    static void Describe(Fields<NorlUITextRoot>& f);
    std::string LocaleXML() const;

    Ref<NorlUITextRoot> proxyTo;
    std::string customXML;
};

}   // namespace korvanta
