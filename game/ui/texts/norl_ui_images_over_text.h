#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/canvas/label.h"
#include "game/core/engine.h"

namespace korvanta {

class NorlUIMeshText;

struct NorlUIImagesOverTextInfo {
    Color color;
    Area uv;   // in the images' texture
};

// Small pictures in the text that its parent shows: one over each placeholder, wherever that comes to stand.
class NorlUIImagesOverText final : public Graphic {
public:
    static constexpr char32_t IMAGE_ESCAPE_CHAR = 0x2B1C;   // ⬜

    static void Describe(Fields<NorlUIImagesOverText>& f);
    void OnLateFrame() override;

    const std::vector<NorlUIImagesOverTextInfo>& ImagesInfo() const { return imagesInfo; }
    void SetImagesInfo(std::vector<NorlUIImagesOverTextInfo> list) { imagesInfo = std::move(list); }   // seen when next drawn anew
    Label* GetTextComponent() const;
    std::shared_ptr<Texture> MainTexture() const override { return imagesTexture; }

    std::shared_ptr<Texture> imagesTexture;

protected:
    void Build(GraphicMesh& mesh) override;

private:
    std::string lastText;
    std::vector<NorlUIImagesOverTextInfo> imagesInfo;
};

// Beside a text: keeps an image behind it about as wide as it is long.
class TextCharacterShadow final : public Component {
public:
    static void Describe(Fields<TextCharacterShadow>& f);
    void OnFrame() override { SetShadowWidth(); }
    void SetShadowWidth();

    float widthByChar = 0;
    Ref<Graphic> shadowImage;

private:
    Ref<NorlUIMeshText> textElement;
};

}   // namespace korvanta
