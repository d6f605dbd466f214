/*
 * Changes a displayed player piece by piece while menus and editors show him. SetNewPlayer binds a
 * model's body renderer and neck bone; from then on head parts are hung on that bone as child
 * objects, and textures go into fixed sections of the body's one texture. Hair, beard, attachment
 * and eyebrows are drawn with the body's own material, so they take their colours from that same
 * texture. The shirt steps differ from the other setters: they hand a texture from one to the
 * next, and nothing shows before ApplyTexture. While no player is bound, BodyTexture is null and
 * ApplyTexture does nothing.
 */
#include "game/identity/players/player_parts_factory.h"

#include "engine/base/random.h"
#include "engine/render/renderers.h"
#include "engine/scene/scenes.h"
#include "engine/scene/value_types.h"
#include "game/core/math_utils.h"
#include "game/core/string_util.h"
#include "game/data/catalog/project_config_constants.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/identity/crests/emblem_cache.h"
#include "game/identity/kits/shirt_number_info.h"
#include "game/identity/players/player_assets_loader.h"
#include "game/identity/players/player_factory.h"
#include "game/identity/texture_util.h"
#include "game/squad/cards/team_data.h"

namespace korvanta {

using Config = ProjectConfigConstants;
using TexturePtr = PlayerPartsFactory::TexturePtr;

namespace {

// PlayerPartChoice keeps a reference to its Kind, not a copy, so these constants have to outlive
// the choices built from them.
constexpr PlayerPartChoice::Kind kHair{"Hair", Config::HAIR_MESH_PATH, Config::HAIR_TEXTURES_PATH, Config::HAIR_SECTION_X,
                                       Config::HAIR_SECTION_Y};
constexpr PlayerPartChoice::Kind kBeard{"Beard", Config::BEARD_MESH_PATH, Config::BEARD_TEXTURES_PATH, Config::BEARD_SECTION_X,
                                        Config::BEARD_SECTION_Y};
constexpr PlayerPartChoice::Kind kAttach{"Attach", Config::ATTACH_MESH_PATH, Config::ATTACH_TEXTURES_PATH, Config::ATTACH_SECTION_X,
                                         Config::ATTACH_SECTION_Y};
// The null texture folder is what GetTexture tests to pick the shared eyebrows texture instead of
// a numbered one.
constexpr PlayerPartChoice::Kind kEyebrows{"Eyebrows", Config::EYEBROWS_MESH_PATH, nullptr, Config::EYEBROWS_SECTION_X,
                                           Config::EYEBROWS_SECTION_Y};

}   // namespace

// --- things on heads ---

std::shared_ptr<Mesh> PlayerPartChoice::MeshOf(int option) const {
    // Option 0 means nothing is worn, and asset numbers start at 1, so no load is tried for it.
    return option > 0 ? PlayerAssetsLoader::LoadNumberedAsset<Mesh>(kind.meshes, kind.name, option) : nullptr;
}

// One more than the meshes in the folder: 12 meshes give 13 options, 0 to 12. The count also
// serves as the highest number, so meshes have to be numbered from 1 without gaps. An empty folder
// still gives 1, which keeps the modulo in Next and Prev from dividing by zero.
int PlayerPartChoice::Amount() const { return static_cast<int>(Resources::PathsIn(typeid(Mesh), kind.meshes).size()) + 1; }

// Leaves current as it is, so Next and Prev go on from the option chosen before.
std::shared_ptr<Mesh> PlayerPartChoice::GetRandom() const { return MeshOf(Random::Range(0, Amount())); }

TexturePtr PlayerPartChoice::GetTexture() const {
    if (!kind.textures) return PlayerAssetsLoader::Instance()->EyebrowsTexture;
    // Mesh and texture go by the same number: with current at 3, Hair uses mesh 3 and texture 3.
    return current > 0 ? PlayerAssetsLoader::LoadNumberedAsset<Texture>(kind.textures, kind.name, current) : nullptr;
}

void PlayerPartChoice::SetTexture(const TexturePtr& tex) {
    // Returns before the paste, so the section keeps the pixels it already has.
    if (current == 0) return;
    rig.Paste(tex, kind.x, kind.y);
    // Handed over again after the paste, so that the worn part follows whichever material the body
    // has by then.
    if (worn) worn->Get<MeshRenderer>()->material = rig.PlayerMaterial();
}

void PlayerPartChoice::CreateNew(int option) {
    current = option;
    CreateNew();
}

// Does not take off what is worn already. Next and Prev move only the number, so a change of
// option is Remove, then a step, then CreateNew; without Remove the old object would stay on the
// bone with nothing referring to it.
void PlayerPartChoice::CreateNew() {
    auto mesh = MeshOf(current);
    if (!mesh || !rig.GetAttachProxyBone()) return;
    // The object is named like its asset, with two digits: Hair with option 3 becomes Hair03.
    worn = PlayerPartsFactory::PutOn(*rig.GetAttachProxyBone(), Format("{0}{1:00}", kind.name, current), std::move(mesh),
                                     rig.PlayerMaterial());
}

void PlayerPartChoice::Remove() {
    DestroyNow(worn);
    // SetTexture tests this reference before it hands out the material.
    worn = nullptr;
}

// --- who is shown ---

PlayerPartsFactory::PlayerPartsFactory() : hair(*this, kHair), beard(*this, kBeard), attach(*this, kAttach), eyebrows(*this, kEyebrows) {}

void PlayerPartsFactory::Describe(Fields<PlayerPartsFactory>& f) {
    f("playerMesh", &PlayerPartsFactory::playerMesh);
    f("goalKeeperMesh", &PlayerPartsFactory::goalKeeperMesh);
}

// In the makers' scenes it stands on the player himself.
void PlayerPartsFactory::OnStart() {
    // Without a skinned mesh below the owner nobody is bound here, and the first player comes
    // through SetNewPlayer.
    if (auto* own = Owner().GetBelow<SkinnedMeshRenderer>()) SetNewPlayer(Owner(), *own);
}

// Rebinds the bone and the body and nothing else: the chosen options, the references to worn parts
// and teeth, and currentShirt carry over from the player before.
void PlayerPartsFactory::SetNewPlayer(Object& model, SkinnedMeshRenderer& skinnedMeshRenderer) {
    attachProxyBone = model.Child(Config::BONE_ATTACHMENT);
    body = skinnedMeshRenderer;
    // The result is dropped on purpose. The call makes the body take its own material before
    // PlayerMaterial hands it to parts on the head.
    body->OwnMaterial();
}

std::shared_ptr<Material> PlayerPartsFactory::PlayerMaterial() const { return body ? body->SharedMaterial() : nullptr; }

TexturePtr PlayerPartsFactory::BodyTexture() const { return body ? body->ShownMaterial().texture : nullptr; }

void PlayerPartsFactory::ApplyTexture(const TexturePtr& playerTex) {
    // A null texture is ignored, so a step that yields nothing leaves the player as he was.
    if (body && playerTex) body->OwnMaterial().texture = playerTex;
}

void PlayerPartsFactory::SetMeshGoalKeeper() {
    if (body) body->mesh = goalKeeperMesh;
}

void PlayerPartsFactory::SetMeshPlayer() {
    if (body) body->mesh = playerMesh;
}

// Each call puts on a new object and remembers the latest, so it should be paired with
// DisableTeeth. The teeth get no material here, unlike the parts that share the body's.
void PlayerPartsFactory::EnableTeeth() {
    if (attachProxyBone)
        teeth =
            PutOn(*attachProxyBone, "Teeth01", PlayerAssetsLoader::LoadNumberedAsset<Mesh>(Config::TEETH_MESH_PATH, "Teeth", 1), nullptr);
}

void PlayerPartsFactory::DisableTeeth() {
    DestroyNow(teeth);
    teeth = nullptr;
}

Object& PlayerPartsFactory::PutOn(Object& neck, std::string name, std::shared_ptr<Mesh> mesh, std::shared_ptr<Material> material) {
    Object& part = Object::Create(std::move(name), &neck);
    // A part put on after the model was moved to another layer has to follow it there, or a camera
    // that films that layer would miss it.
    part.layer = neck.layer;
    auto& renderer = part.Add<MeshRenderer>();
    renderer.mesh = std::move(mesh);
    renderer.material = std::move(material);
    return part;
}

// --- painting him ---

void PlayerPartsFactory::Paste(const TexturePtr& tex, int x, int y) { ApplyTexture(TextureUtil::Blit(tex, BodyTexture(), x, y)); }

void PlayerPartsFactory::SetShortsTexture(const TexturePtr& tex) { Paste(tex, Config::SHORTS_SECTION_X, Config::SHORTS_SECTION_Y); }
void PlayerPartsFactory::SetSocksTexture(const TexturePtr& tex) { Paste(tex, Config::SOCKS_SECTION_X, Config::SOCKS_SECTION_Y); }
void PlayerPartsFactory::SetShoesTexture(const TexturePtr& tex) { Paste(tex, Config::SHOES_SECTION_X, Config::SHOES_SECTION_Y); }
void PlayerPartsFactory::SetGlovesTexture(const TexturePtr& tex) { Paste(tex, Config::GLOVES_SECTION_X, Config::GLOVES_SECTION_Y); }
void PlayerPartsFactory::SetEyeTexture(const TexturePtr& tex) {
    // Blended by alpha where the other parts are pasted, so clear pixels around the eye leave what
    // is already painted there.
    ApplyTexture(TextureUtil::BlitAlphaBlend(tex, BodyTexture(), Config::EYES_SECTION_X, Config::EYES_SECTION_Y, false));
}
void PlayerPartsFactory::SetHeadAndArmsTexture(const TexturePtr& head, const TexturePtr& arms) {
    Paste(head, Config::HEAD_SECTION_X, Config::HEAD_SECTION_Y);
    // Paste reads the body's texture afresh, so the arms are added to the result that already has
    // the new head.
    Paste(arms, Config::ARMS_SECTION_X, Config::ARMS_SECTION_Y);
}

int PlayerPartsFactory::ShirtsAmount() const {
    // No extra option for none here, unlike PlayerPartChoice::Amount: a player always has some
    // shirt.
    return static_cast<int>(Resources::PathsIn(typeid(Texture), Config::SHIRTS_TEXTURES_PATH).size());
}

TexturePtr PlayerPartsFactory::GetShirtTexture(int idx, bool isGoalKeeper) const {
    return PlayerAssetsLoader::Instance()->LoadShirtTexture(idx, isGoalKeeper);
}

TexturePtr PlayerPartsFactory::SetShirtTexture(int idx, const TexturePtr& tex) {
    // Remembered at once, although the shirt is not seen until the returned texture is applied.
    currentShirt = idx;
    return TextureUtil::Blit(tex, BodyTexture(), Config::SHIRT_SECTION_X, Config::SHIRT_SECTION_Y);
}

TexturePtr PlayerPartsFactory::SetShirtNumber(std::string_view number, const TexturePtr& shirtNumbersTex,
                                              const TexturePtr& playerTex) const {
    // The texture passes through unchanged when there is nothing to draw with, so the next step
    // can still use it.
    if (!shirtNumbersTex || !playerTex) return playerTex;
    ShirtNumberInfo::Draw(number, std::as_const(*shirtNumbersTex).Pixels(), playerTex->Pixels());
    playerTex->Apply();
    return playerTex;
}

TexturePtr PlayerPartsFactory::SetEmblem(const TexturePtr& emblemTex, const TexturePtr& playerTex, EmblemAlignment alignment) const {
    return PlayerFactory::SetEmblem(emblemTex, playerTex, alignment);
}

TexturePtr PlayerPartsFactory::SetSponsor(const TexturePtr& sponsorTex, const TexturePtr& playerTex) const {
    return TextureUtil::BlitAlphaBlend(sponsorTex, playerTex, 68, 196, true);
}

void PlayerPartsFactory::ApplyFullShirtTexture(const TeamData& teamData, bool editingGoalKeeper, std::string_view playerNumber) {
    if (!BodyTexture()) return;
    const int pattern = editingGoalKeeper ? teamData.gkShirtPattern : teamData.shirtPattern;
    const int color1 = editingGoalKeeper ? teamData.gkShirtColor1 : teamData.shirtColor1;
    const int color2 = editingGoalKeeper ? teamData.gkShirtColor2 : teamData.shirtColor2;
    const auto shirt = GetShirtTexture(pattern, editingGoalKeeper);
    // Checked before SetShirtTexture, so a missing pattern does not change currentShirt.
    if (!shirt) {
        Log::Warning("There is no shirt pattern {0}: the player keeps the one he wears", pattern);
        return;
    }
    TexturePtr painted =
        SetShirtTexture(pattern, TextureUtil::ColorizeMultiply(shirt, ColorEx::ConvertFromInt(color1), ColorEx::ConvertFromInt(color2)));
    // Draws in place, into the texture that the step above has returned and that nobody wears yet.
    painted = SetShirtNumber(playerNumber, PlayerAssetsLoader::Instance()->ShirtNumbersTex, painted);
    // The crest is filed under the user's id, not under the team's data, which gives only its
    // alignment. With no user or no cache the shirt is still applied, without a crest.
    const auto user = UserDataManager::Instance().UserDataInfo();
    if (user && EmblemCache::IsAvailable())
        painted =
            SetEmblem(EmblemCache::Instance()->GetSmallEmblemTexture(std::to_string(user->userId)), painted, teamData.emblemAlignment);
    // Applied once at the end, so the body never shows a shirt that lacks its number or crest
    // midway.
    ApplyTexture(painted);
}

}   // namespace korvanta
