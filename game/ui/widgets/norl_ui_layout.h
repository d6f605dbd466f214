#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/canvas/rect.h"
#include "engine/canvas/text_layout.h"
#include "game/core/engine.h"

namespace korvanta {

struct NorlUILayoutTextInfo {
    static void Describe(Fields<NorlUILayoutTextInfo>& f);
    int textFontSize = 0;
    FontStyle textFontStyle = FontStyle::Normal;
    TextAlign textAlignment = TextAlign::UpperLeft;
    Color textColor;
    float textLineSpacing = 1;
};

// Where one thing stands in an arrangement and how it looks. What data leaves out stays as it is.
struct NorlUILayoutObjectInfo {
    static constexpr float kAsItIs = std::numeric_limits<float>::quiet_NaN();

    static void Describe(Fields<NorlUILayoutObjectInfo>& f);
    Ref<Rect> objectRef;
    Vec2 anchorMin{kAsItIs}, anchorMax{kAsItIs};
    Vec3 anchoredPosition3D{kAsItIs};
    Vec2 pivot{kAsItIs}, sizeDelta{kAsItIs};
    Quat rotation{kAsItIs, 0, 0, 0};
    Vec3 scale{kAsItIs};
    std::shared_ptr<NorlUILayoutTextInfo> textInfo;   // of plain texts only
    bool active = true;
};

struct NorlUILayoutInfo {
    static void Describe(Fields<NorlUILayoutInfo>& f);
    std::string layoutId;
    std::vector<NorlUILayoutObjectInfo> objectsData;
};

// The arrangements of a widget by name, "Locked" or "MissionDone", so that code only names the one it wants:
//   <NorlUILayout>
//     <layouts>
//       <item layoutId="Locked"><objectsData><item objectRef="@price" active="false"/><item objectRef="@lock"/></objectsData></item>
//     </layouts>
//   </NorlUILayout>
class NorlUILayout final : public Component {
public:
    static void Describe(Fields<NorlUILayout>& f);

    void LoadFromLayout(std::string_view id);
    static void LoadFromLayout(const NorlUILayoutInfo& layout);
    bool GetLayout(std::string_view id, NorlUILayoutInfo& layoutInfo) const;   // an empty one when there is none
    const std::string& ActiveLayoutId() const { return activeLayoutId; }

    // For tools.
    void SaveToLayout(NorlUILayoutInfo& layout) const;   // as all of `objects` stand now
    static void LoadObjectLayout(const NorlUILayoutObjectInfo& objectInfo);
    static void SaveObjectLayout(Rect* obj, NorlUILayoutObjectInfo& objectInfo);

    std::vector<Ref<Rect>> objects;
    std::vector<NorlUILayoutInfo> layouts;

private:
    const NorlUILayoutInfo* Find(std::string_view id) const;
    std::string activeLayoutId;
};

}   // namespace korvanta
