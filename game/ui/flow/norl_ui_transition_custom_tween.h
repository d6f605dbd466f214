#pragma once
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/base/maths.h"
#include "engine/scene/component.h"
#include "game/core/engine.h"

namespace korvanta {

// An animation written in code, played as part of a NorlUITransitionPro.
class NorlUITransitionCustomTween : public Component {
public:
    static void Describe(Fields<NorlUITransitionCustomTween>& f);

    virtual void OnTransitionStart() = 0;
    virtual void OnTweenStart() = 0;
    virtual void OnUpdate(float normalizedTime) = 0;   // eased: may pass 1 on the way
    virtual void OnTweenEnd() = 0;
    virtual void OnTransitionEnd() = 0;

    enum class PropertyType { Float, Int, String, Vector3 };
    struct CustomPropertiesType {
        static void Describe(Fields<CustomPropertiesType>& f);
        std::string name;
        float fvalue = 0;
        int ivalue = 0;
        std::string svalue;
        Vec3 vvalue{0};
        PropertyType type = PropertyType::Float;
    };
    using PropertyValue = std::variant<std::monostate, float, int, std::string, Vec3>;

    // Values that data gives the animation, by name.
    void SetProperty(std::string_view name, const PropertyValue& value);
    const CustomPropertiesType* GetPropertyByName(std::string_view name) const;
    float GetPropertyAsFloat(std::string_view name) const { return Find(name).fvalue; }
    int GetPropertyAsInt(std::string_view name) const { return Find(name).ivalue; }
    const std::string& GetPropertyAsString(std::string_view name) const { return Find(name).svalue; }
    Vec3 GetPropertyAsVector3(std::string_view name) const { return Find(name).vvalue; }

    // Which ones the class reads, for tools.
    const std::vector<CustomPropertiesType>& GetPropertiesList();
    std::vector<CustomPropertiesType> customProperties;

protected:
    virtual void OnGetPropertiesList() {}
    void AddProperty(std::string name, PropertyType type);

private:
    const CustomPropertiesType& Find(std::string_view name) const;   // an empty one when there is none
    std::vector<CustomPropertiesType> customPropertiesTypes;
};

}   // namespace korvanta
