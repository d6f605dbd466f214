/*
 * Builds small glTF binaries or reads shipped ones, loads them through Resources::Load, and checks
 * the meshes, clips, models and skeletons that come of them. WriteModel makes a whole .glb from a
 * description and its numbers, so a test can state in its own text both what goes in and what must
 * come out. The tests of shipped models call UseShippedContent first, since the content root
 * decides which files a path finds. The last two tests hang models on objects and read where their
 * bones, children and bounds lie.
 */
#include <cstring>

#include "engine/motion/clips.h"
#include "engine/motion/skeleton.h"
#include "engine/render/texture.h"
#include "tests/support/engine_test.h"

namespace engine {
namespace {

class ModelsTest : public EngineTest {
protected:
    // A model as a maker's program writes it: the description, with single quotes, and its numbers.
    void WriteModel(std::string_view path, std::string json, std::span<const float> numbers) {
        // Every single quote is turned, so no text within a description may hold an apostrophe.
        std::replace(json.begin(), json.end(), '\'', '"');
        // A chunk of a .glb must be a multiple of four bytes long, and JSON is filled up with
        // spaces: 41 characters become 44, and 44 stay 44. The floats need no filling.
        json.resize((json.size() + 3) / 4 * 4, ' ');
        std::string file = "glTF";
        const auto word = [&file](std::size_t value) {
            const auto number = static_cast<std::uint32_t>(value);
            file.append(reinterpret_cast<const char*>(&number), 4);
        };
        // The whole length counts the 12 bytes of the file's head and 8 for the head of each of
        // the two chunks. It has to be reckoned after the filling above, or it would not fit the
        // file.
        word(2), word(12 + 8 + json.size() + 8 + numbers.size_bytes());
        word(json.size()), word(0x4E4F534A), file += json;
        word(numbers.size_bytes()), word(0x004E4942), file.append(reinterpret_cast<const char*>(numbers.data()), numbers.size_bytes());
        Content(path, file);
    }
};

TEST_F(ModelsTest, ATriangleIsMirroredPlacedAndPainted) {
    // The four accessors below point into this one block: 9 floats of places from byte 0, 6 of uv
    // from 36, 12 of colours from 60 and 3 of bob from 108, which makes 120 bytes. A number more
    // in one part shifts the offsets of all that follow.
    const std::vector<float> numbers{0, 0,    0,   1, 0, 0,     0, 2, 0,            // places
                                     0, 0,    1,   0, 0, 0.75f,                     // uv
                                     1, 0.5f, 1,   1, 1, 1,     1, 1, 1, 1, 1, 1,   // colours
                                     0, 1,    1.5f};                                // bob
    WriteModel("Sign.glb", R"({
        'asset': {'version': '2.0'}, 'scenes': [{'nodes': [0]}],
        'nodes': [{'translation': [3, 0, 0], 'children': [1]}, {'name': 'Plate', 'mesh': 0, 'scale': [2, 1, 1]}],
        'meshes': [{'primitives': [{'attributes': {'POSITION': 0, 'TEXCOORD_0': 1, 'COLOR_0': 2, '_BOB': 3}, 'material': 0}]}],
        'materials': [{'pbrMetallicRoughness': {'baseColorFactor': [1, 1, 0.2, 1]}, 'extensions': {'KHR_materials_unlit': {}}}],
        'accessors': [{'bufferView': 0, 'componentType': 5126, 'count': 3, 'type': 'VEC3'},
                      {'bufferView': 0, 'byteOffset': 36, 'componentType': 5126, 'count': 3, 'type': 'VEC2'},
                      {'bufferView': 0, 'byteOffset': 60, 'componentType': 5126, 'count': 3, 'type': 'VEC4'},
                      {'bufferView': 0, 'byteOffset': 108, 'componentType': 5126, 'count': 3, 'type': 'SCALAR'}],
        'bufferViews': [{'buffer': 0, 'byteLength': 120}], 'buffers': [{'byteLength': 120}]})",
               numbers);
    const auto mesh = Resources::Load<Mesh>("Sign/Plate");
    ASSERT_TRUE(mesh);
    ASSERT_EQ(mesh->vertices.size(), 3u);
    // The plate's own scale comes first, then its parent's shift, then the mirroring of x. The
    // second corner goes from 1 to 2, to 5 and to -5.
    EXPECT_EQ(mesh->vertices[0].position, Vec3(-3, 0, 0));
    EXPECT_EQ(mesh->vertices[1].position, Vec3(-5, 0, 0));
    // v is counted from the other end: 0 becomes 1, and 0.75 becomes 0.25.
    EXPECT_EQ(mesh->vertices[0].uv, Vec2(0, 1));
    EXPECT_EQ(mesh->vertices[2].uv, Vec2(0, 0.25f));
    // Its front faced +z, and still does: clockwise now.
    EXPECT_EQ(mesh->triangles, (std::vector<std::uint32_t>{0, 2, 1}));
    // The description has no normals, so this one has to come from the triangle itself.
    EXPECT_EQ(mesh->vertices[0].normal, Vec3(0, 0, 1));
    // The corner's colour times the material's: green 0.5 * 1 is rounded to 128, blue 1 * 0.2
    // gives 51.
    EXPECT_EQ(mesh->vertices[0].color, (std::array<std::uint8_t, 4>{255, 128, 51, 255}));
    EXPECT_EQ(mesh->vertices[0].glowAndBob, (std::array<std::uint8_t, 2>{255, 0}));
    // Bobs of 0, 1 and 1.5 become 0, 1 and 128. So 0 stays apart from what begins at 1, and 1.5
    // lies in the middle between 1 and 255.
    EXPECT_EQ(mesh->vertices[1].glowAndBob[1], 1);
    EXPECT_EQ(mesh->vertices[2].glowAndBob[1], 128);
}

TEST_F(ModelsTest, WhatADamagedFileIsIsSaidOnce) {
    // The shipped root is needed just to read one whole file. It is changed back below, so that
    // the names find the damaged copies.
    UseShippedContent();
    const auto path = Resources::Root() / "Models/Balls/Ball01.glb";
    const std::string whole = ReadFile(path).value();
    Resources::SetRoot(folder / "content");
    Content("Short.glb", whole.substr(0, whole.size() / 2));
    Content("Text.glb", "no model");
    std::string indices = whole;   // a triangle's corners lie at the end
    // Corners of nothing but set bits point far behind the last vertex, while the file keeps its
    // right length. Only a look at the indices themselves can find this.
    std::fill(indices.end() - 64, indices.end(), '\xFF');
    Content("Corners.glb", indices);
    // The mesh is sound here, but its picture claims bytes 20 to 920 of a buffer of 36.
    WriteModel("Picture.glb", R"({
        'asset': {'version': '2.0'}, 'scenes': [{'nodes': [0]}], 'nodes': [{'mesh': 0}],
        'meshes': [{'primitives': [{'attributes': {'POSITION': 0}, 'material': 0}]}],
        'materials': [{'pbrMetallicRoughness': {'baseColorTexture': {'index': 0}}}], 'textures': [{'source': 0}],
        'images': [{'mimeType': 'image/png', 'bufferView': 1}],
        'accessors': [{'bufferView': 0, 'componentType': 5126, 'count': 3, 'type': 'VEC3'}],
        'bufferViews': [{'buffer': 0, 'byteLength': 36}, {'buffer': 0, 'byteOffset': 20, 'byteLength': 900}],
        'buffers': [{'byteLength': 36}]})",
               std::vector<float>(9));
    // Three ways to ask for the same file, as a model, as a mesh and as a part of it, must fail
    // alike, with one line in the log for all three.
    for (const char* name : {"Short", "Text", "Corners", "Picture"}) {
        EXPECT_FALSE(Resources::Load<Model>(name));
        EXPECT_FALSE(Resources::Load<Mesh>(name));
        EXPECT_FALSE(Resources::Load<Mesh>(std::string(name) + "/Ball01"));
        ExpectLogged(std::string(name) + ".glb");
    }
    // A second complaint about one of the files would be left over here.
    EXPECT_EQ(log.lines.size(), 0u);

    Object& object = Make("<Object><MeshRenderer mesh='Nowhere'/></Object>");
    ExpectLogged("mesh: expected the path of a resource");
    EXPECT_EQ(object.Get<MeshRenderer>()->mesh, Mesh::Missing()) << "it is seen where it is missing";
}

TEST_F(ModelsTest, PartsOfAFileAreFoundByName) {
    UseShippedContent();
    // Counts corners, three to a triangle, and gives 0 for a mesh that could not be loaded.
    const auto size = [](std::string_view path) {
        const auto mesh = Resources::Load<Mesh>(path);
        return mesh ? mesh->triangles.size() : 0;
    };
    EXPECT_GT(size("PlayerParts/Hairs/Meshes/Hair01"), size("PlayerParts/Hairs/Meshes/Hair01/Hair01_low"))
        << "the file's own mesh, not all its sizes";
    EXPECT_EQ(size("PlayerParts/Hairs/Meshes/Hair01"), size("PlayerParts/Hairs/Meshes/Hair01/Hair01"));
    // A path to a node without a part's name gathers the meshes below it. Snow gives 0, and so is
    // missing from the sum.
    EXPECT_EQ(size("Stadiums/Backyard/Home"),
              size("Stadiums/Backyard/Home/Grass") + size("Stadiums/Backyard/Home/Lines") + size("Stadiums/Backyard/Home/Things"));
    EXPECT_EQ(size("Stadiums/Backyard/Home/Snow"), 0u);
    const auto net = Resources::Load<Mesh>("Stadiums/Goals/Goal/Net");
    ASSERT_TRUE(net && net->texture);
    EXPECT_EQ(net->texture->wrap, Texture::Wrap::Repeat);
    EXPECT_EQ(size("Stadiums/Goals/Goal"), size("Stadiums/Goals/Goal/Frame")) << "what has another texture is a mesh for itself";
    EXPECT_TRUE(Resources::Load<BoneClip>("PlayerParts/Characters/Models/ToyMoves/Run")->loops);
    EXPECT_FALSE(Resources::Load<BoneClip>("PlayerParts/Characters/Models/ToyMoves/KickSwing")->loops);
}

// Each body that players may be given, in the pose it was modelled in.
TEST_F(ModelsTest, TheToysStandUprightWithTheirFrontsOut) {
    UseShippedContent();
    for (const char* name : {"Toy", "ToyMatch", "ToyLow", "ToyKeeper", "ToyKeeperMatch", "ToyKeeperLow"}) {
        SCOPED_TRACE(name);
        const auto model = Resources::Load<Model>(std::string("PlayerParts/Characters/Models/") + name);
        ASSERT_TRUE(model);
        ASSERT_EQ(model->meshes.size(), 1u);
        const Mesh& body = *model->meshes[0];
        ASSERT_EQ(body.skin.size(), body.vertices.size());
        // Counts triangles whose corners run against their normals. The triangle of the first test
        // gives (0, 2, 0) x (-2, 0, 0) = (0, 0, 4), along its normal, and would not be counted.
        // The small margin passes over slivers with hardly any area.
        std::size_t inwards = 0;
        for (std::size_t i = 0; i < body.triangles.size(); i += 3) {
            const Vertex &a = body.vertices[body.triangles[i]], &b = body.vertices[body.triangles[i + 1]],
                         &c = body.vertices[body.triangles[i + 2]];
            inwards += glm::dot(glm::cross(b.position - a.position, c.position - a.position), a.normal + b.normal + c.normal) < -1e-7f;
        }
        // The size counts corners, so a 300th of it is one triangle in a hundred: of 3000 corners,
        // or 1000 triangles, fewer than 10 may be wrong.
        EXPECT_LT(inwards, body.triangles.size() / 300);
        EXPECT_NEAR(body.bounds.low.y, 0, 0.03f);
        Object& toy = Make(std::string("<Object><Skeleton model='PlayerParts/Characters/Models/") + name + "'/></Object>");
        // The fourth column of a bone's matrix is its place.
        const auto place = [&](const char* bone) { return Vec3(toy.Get<Skeleton>()->BoneMatrix(model->FindBone(bone))[3]); };
        // Left at negative x and the ball at positive z: a model mirrored wrongly or turned about
        // would have its hands changed over or its ball behind it.
        EXPECT_LT(place("Character1_LeftHand").x, -0.2f);
        EXPECT_GT(place("Character1_RightHand").x, 0.2f);
        EXPECT_GT(place("ExtraBone_Ball").z, 0.3f);
    }
}

TEST_F(ModelsTest, ThingsHangOnTheBonesWhoseNamesTheyBear) {
    UseShippedContent();
    Object& toy = Make(
        "<Object position='5 0 0' rotation='0 90 0'><Skeleton model='PlayerParts/Characters/Models/Toy'/>"
        "<Object name='Character1_Neck'><Object name='Hat' position='0 0.5 0'/></Object>"
        "<Object name='root'><SkinnedMeshRenderer mesh='PlayerParts/Characters/Models/Toy/Body'/></Object></Object>");
    auto& skeleton = *toy.Get<Skeleton>();
    // The return type has to name the reference, or the lambda would hand out a copy and the
    // writes below would not reach the pose.
    const auto bone = [&](const char* name) -> BonePlace& { return skeleton.pose[skeleton.model->FindBone(name)]; };
    Object& hat = *toy.FindDeep("Hat");
    // The hips' height, from there up to the neck, and the hat's own 0.5 above the neck.
    EXPECT_NEAR(hat.Position().y, 0.496f + 0.64f + 0.5f, 0.01f);

    // The whole toy runs off and bends over.
    const auto& body = *toy.FindDeep("root")->Get<SkinnedMeshRenderer>();
    const Vec3 stoodAt = body.WorldBounds().Center();
    // Two steps forwards for the toy, which is turned by 90 degrees, lead along the world's x:
    // from 5 to 7.
    bone("root").position = {0, 0, 2};
    bone("Hips").rotation = AngleAxis(90, kRight);
    skeleton.Settle();
    // Bent at the hips, what stood above them now lies before them: 0.64 + 0.5 goes from y to x,
    // and only the hips' 0.496 is left as height.
    EXPECT_LT(glm::distance(hat.Position(), Vec3(5 + 2 + 0.64f + 0.5f, 0.496f, 0)), 0.06f);
    EXPECT_TRUE(NearlyEqual(body.Owner().Position(), {7, 0, 0})) << "the seen body is where its clip has taken it";
    // More than the 2 of the run, because the bent body leans further the same way. Bounds that
    // ignored the pose would fail here.
    EXPECT_GT(body.WorldBounds().Center().x, stoodAt.x + 2);
    EXPECT_NEAR(body.WorldBounds().low.y, 0, 0.35f);
}

}   // namespace
}   // namespace engine
