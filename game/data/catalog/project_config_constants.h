/*
 * Gathers the settings that differ by product or are tied to the art: resource paths, bone names
 * and the layout of the player's texture. Nearly all are compile-time constants, and the product
 * type is the one value that can be changed at run time. Two functions walk the catalog tables by
 * number, and another adapts a player's looks to the product.
 */
#pragma once
#include <cstdint>

#include "engine/base/event.h"
#include "engine/base/maths.h"
#include "game/core/engine.h"
#include "game/data/catalog/master_list.h"
#include "game/identity/vocabulary.h"

namespace korvanta {

// Declared only, since a reference is all that is needed here. Code that looks inside an
// appearance must include its header.
class PlayerAppearance;

enum class ProjectType { KORVANTA = 0, TENVIK_LEAGUE = 1 };

// What holds for a whole build: the product, where player models and their textures lie, and the order of the tables.
class ProjectConfigConstants {
public:
    // Can be written at run time and is read at each call of ConfigAppearance. Set it before the
    // first appearance is configured, as those already handled aren't gone over again.
    static inline ProjectType PROJECT_TYPE = ProjectType::KORVANTA;

    // The other product's players all look female.
    static PlayerAppearance& ConfigAppearance(PlayerAppearance& playerAppearance, CreationMode creationMode);

    static const std::vector<MasterListBase*>& MasterLists();   // in the order of reading: what others speak of comes first
    // Begins to read table number `masterListDownloadedNum`, from 1; true once all have been read.
    static bool CheckMasterlistsDownload(int masterListDownloadedNum, const MasterListVersions* masterListVersions, bool forceLocal,
                                         const Callback<bool>& OnMasterListRead);

    // The folder paths end in a slash, so a file name can be added directly. Field players' and
    // goalkeepers' shirts have separate folders.
    static constexpr const char* HAIR_TEXTURES_PATH = "PlayerParts/Hairs/Textures/";
    static constexpr const char* ATTACH_TEXTURES_PATH = "PlayerParts/Attachs/Textures/";
    static constexpr const char* BEARD_TEXTURES_PATH = "PlayerParts/Beards/Textures/";
    static constexpr const char* SHIRTS_TEXTURES_PATH = "PlayerParts/Shirts/Textures/";
    static constexpr const char* SHIRTS_GK_TEXTURES_PATH = "PlayerParts/ShirtsGK/Textures/";
    static constexpr const char* GLOVE_TEXTURES_PATH = "PlayerParts/Gloves/Textures/";
    static constexpr const char* CHARACTER_TEXTURES_PATH = "PlayerParts/Characters/Textures/";
    // Hair, attachments and beards have a mesh folder besides their texture folder. Teeth and
    // eyebrows have meshes only.
    static constexpr const char* HAIR_MESH_PATH = "PlayerParts/Hairs/Meshes/";
    static constexpr const char* ATTACH_MESH_PATH = "PlayerParts/Attachs/Meshes/";
    static constexpr const char* BEARD_MESH_PATH = "PlayerParts/Beards/Meshes/";
    static constexpr const char* TEETH_MESH_PATH = "PlayerParts/Teeth/Meshes/";
    static constexpr const char* EYEBROWS_MESH_PATH = "PlayerParts/Eyebrows/Meshes/";

    // Unlike the folders above, these are whole paths without a closing slash, so nothing is to be
    // added. The tutorial variant exists for the goalkeeper only, the portrait variant for the
    // field player only.
    static constexpr const char* PLAYER_TEMPLATE_PATH = "PlayerParts/Characters/Prefabs/Player";
    static constexpr const char* GK_TEMPLATE_PATH = "PlayerParts/Characters/Prefabs/Goalkeeper";
    static constexpr const char* GK_TUTORIAL_TEMPLATE_PATH = "PlayerParts/Characters/Prefabs/GoalkeeperTutorial";
    static constexpr const char* PLAYER_FOR_PORTRAIT_TEMPLATE_PATH = "PlayerParts/Characters/Prefabs/PlayerForEditorPortrait";
    static constexpr const char* PLAYER_FOR_EDITOR_TEMPLATE_PATH = "PlayerParts/Characters/Prefabs/PlayerForEditor";
    static constexpr const char* GK_FOR_EDITOR_TEMPLATE_PATH = "PlayerParts/Characters/Prefabs/GoalkeeperForEditor";

    static constexpr const char* BONE_ATTACHMENT = "Character1_Neck";
    static constexpr const char* BONE_BALL = "ExtraBone_Ball";
    static constexpr const char* BONE_RIGHT_HAND = "Character1_RightHand";

    // Where each part lies in a player's texture, in pixels
    static constexpr int HAIR_SECTION_X = 0, HAIR_SECTION_Y = 0;
    // These give positions without sizes, so moving one means checking its neighbours. Arms and
    // socks, for example, share x 156 and lie at y 0 and 78, which leaves 78 pixels between their
    // starts.
    static constexpr int BEARD_SECTION_X = 456, BEARD_SECTION_Y = 233;
    static constexpr int SHIRT_SECTION_X = 39, SHIRT_SECTION_Y = 116;
    static constexpr int HEAD_SECTION_X = 273, HEAD_SECTION_Y = 78;
    static constexpr int ARMS_SECTION_X = 156, ARMS_SECTION_Y = 0;
    static constexpr int SHOES_SECTION_X = 0, SHOES_SECTION_Y = 154;
    static constexpr int EYES_SECTION_X = 487, EYES_SECTION_Y = 183;
    static constexpr int EYEBROWS_SECTION_X = 0, EYEBROWS_SECTION_Y = 117;
    static constexpr int SOCKS_SECTION_X = 156, SOCKS_SECTION_Y = 78;
    static constexpr int SHORTS_SECTION_X = 312, SHORTS_SECTION_Y = 0;
    static constexpr int GLOVES_SECTION_X = 457, GLOVES_SECTION_Y = 77;
    static constexpr int ATTACH_SECTION_X = 464, ATTACH_SECTION_Y = 0;
    static constexpr Area SHIRT_AREA{178, 188, 53, 58};   // of the number
    // A size only: unlike the parts above, the emblem has no position here.
    static constexpr int EMBLEM_WIDTH = 28, EMBLEM_HEIGHT = 28;
};

}   // namespace korvanta
