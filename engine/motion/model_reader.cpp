/*
 * Turns a .glb file into a Model of bones, meshes, textures and bone clips, and registers the
 * loaders that hand out the whole model or one part of it. ReadModel parses the bytes, and
 * ModelReader then walks the first scene, makes bones, and reads meshes and clips that refer to
 * those bones by index. Numbers does the checked reading of the file's data and Channel samples
 * animation curves on top of it. Everything spatial is mirrored along x on the way in, so
 * positions, turns, matrices and triangle order have to change together. Damage found while
 * reading is thrown as an exception, which ReadModel reports before it returns null.
 */
#include <tiny_gltf.h>

#include <bit>
#include <set>

#include "engine/base/log.h"
#include "engine/motion/clips.h"
#include "engine/motion/skeleton.h"
#include "engine/render/texture.h"

namespace engine {

namespace {

namespace gltf = tinygltf;

// The files are right-handed, with their characters' left at +x; here it is at -x.
using engine::Mirrored;
// Mirrors before and after the matrix: the first column and then the x of each column change sign,
// so m[0].x flips twice and keeps its value. The using line above is needed because this overload
// would otherwise hide the ones of the outer namespace.
Mat4 Mirrored(Mat4 m) {
    m[0] = -m[0];
    for (int column = 0; column < 4; ++column) m[column].x = -m[column].x;
    return m;
}

// The numbers of one accessor. What leads beyond the file's data throws.
class Numbers {
public:
    // Indices of -1, which mean "none" in the file, become huge when cast to size_t, so at()
    // throws for them as for other bad indices.
    Numbers(const gltf::Model& file, int index) {
        const gltf::Accessor& accessor = file.accessors.at(static_cast<std::size_t>(index));
        const gltf::BufferView& view = file.bufferViews.at(static_cast<std::size_t>(accessor.bufferView));
        const auto& data = file.buffers.at(static_cast<std::size_t>(view.buffer)).data;
        const int size = gltf::GetComponentSizeInBytes(static_cast<std::uint32_t>(accessor.componentType)),
                  step = accessor.ByteStride(view);
        width = gltf::GetNumComponentsInType(static_cast<std::uint32_t>(accessor.type));
        // Sparse accessors keep part of their values elsewhere, which the plain stride arithmetic
        // below could not find.
        if (size < 1 || width < 1 || step < 1 || accessor.sparse.isSparse) throw std::runtime_error("numbers of an unknown kind");
        count = accessor.count;
        stride = static_cast<std::size_t>(step);
        const std::size_t begin = view.byteOffset + accessor.byteOffset, item = static_cast<std::size_t>(size * width);
        // The last item needs only its own bytes, not a full stride: 3 items of 12 bytes with a
        // stride of 16 need 2 * 16 + 12 = 44. Checking begin and count first keeps the subtraction
        // from wrapping around and the product small.
        if (begin > data.size() || count > data.size() || (count && (count - 1) * stride + item > data.size() - begin))
            throw std::runtime_error("numbers beyond its end");
        // Only a pointer into the file's buffer is kept, so the gltf::Model must outlive this
        // object and its buffers must not change.
        first = data.data() + begin;
        type = accessor.componentType;
        isShare = accessor.normalized;
    }

    // Gives one component as a float, whatever type the file stores. Asking beyond count or width
    // throws, so callers need not compare the lengths of accessors that belong together, such as
    // positions and normals.
    float At(std::size_t item, int part = 0) const {
        if (item >= count || part >= width) throw std::runtime_error("too few numbers");
        const unsigned char* at = first + item * stride;
        switch (type) {
            case TINYGLTF_COMPONENT_TYPE_FLOAT: return Read<float>(at, part);
            case TINYGLTF_COMPONENT_TYPE_UNSIGNED_BYTE: return Scaled(Read<std::uint8_t>(at, part), 255);
            case TINYGLTF_COMPONENT_TYPE_UNSIGNED_SHORT: return Scaled(Read<std::uint16_t>(at, part), 65535);
            case TINYGLTF_COMPONENT_TYPE_BYTE: return std::max(Scaled(Read<std::int8_t>(at, part), 127), -1.0f);
            case TINYGLTF_COMPONENT_TYPE_SHORT: return std::max(Scaled(Read<std::int16_t>(at, part), 32767), -1.0f);
            default: return static_cast<float>(IndexAt(item));
        }
    }
    // Reads whole numbers without a detour over float, which could not hold each 32-bit index
    // exactly. Only the unsigned types are accepted.
    std::uint32_t IndexAt(std::size_t item) const {
        if (item >= count) throw std::runtime_error("too few numbers");
        const unsigned char* at = first + item * stride;
        switch (type) {
            case TINYGLTF_COMPONENT_TYPE_UNSIGNED_BYTE: return Read<std::uint8_t>(at, 0);
            case TINYGLTF_COMPONENT_TYPE_UNSIGNED_SHORT: return Read<std::uint16_t>(at, 0);
            case TINYGLTF_COMPONENT_TYPE_UNSIGNED_INT: return Read<std::uint32_t>(at, 0);
            default: throw std::runtime_error("indices of an unknown kind");
        }
    }
    Vec2 Vec2At(std::size_t item) const { return {At(item, 0), At(item, 1)}; }
    Vec3 Vec3At(std::size_t item) const { return {At(item, 0), At(item, 1), At(item, 2)}; }
    Vec4 Vec4At(std::size_t item) const { return {At(item, 0), At(item, 1), At(item, 2), At(item, 3)}; }
    // The file stores matrices column by column, as glm does: number 13 goes to column 3, row 1.
    // An accessor with fewer than 16 components throws in At.
    Mat4 Mat4At(std::size_t item) const {
        Mat4 matrix;
        for (int i = 0; i < 16; ++i) matrix[i / 4][i % 4] = At(item, i);
        return matrix;
    }

    std::size_t count = 0;
    int width = 0;

private:
    template <class T> static T Read(const unsigned char* at, int part) {
        T value;
        // Copied rather than cast, since nothing guarantees that the bytes are aligned for T.
        std::memcpy(&value, at + static_cast<std::size_t>(part) * sizeof(T), sizeof(T));
        return value;
    }
    // Normalized integers stand for shares of their largest value: a byte of 51 gives 51 / 255 =
    // 0.2 if normalized, otherwise 51.
    float Scaled(int value, int whole) const {
        return isShare ? static_cast<float>(value) / static_cast<float>(whole) : static_cast<float>(value);
    }

    const unsigned char* first = nullptr;
    std::size_t stride = 0;
    int type = 0;
    bool isShare = false;
};

// One moving property of one bone.
class Channel {
public:
    Channel(const gltf::Model& file, const gltf::AnimationSampler& sampler)
        : times(file, sampler.input),
          values(file, sampler.output),
          isStepped(sampler.interpolation == "STEP"),
          isCubic(sampler.interpolation == "CUBICSPLINE") {
        // End and At both rely on there being at least one key.
        if (times.count < 1) throw std::runtime_error("a clip without keys");
    }

    float End() const { return times.At(times.count - 1); }
    // With a single key the result is the largest float; AddClip takes the minimum with its own
    // starting gap, so that does no harm.
    float SmallestGap() const {
        float gap = std::numeric_limits<float>::max();
        for (std::size_t i = 1; i < times.count; ++i) gap = std::min(gap, times.At(i) - times.At(i - 1));
        return gap;
    }

    // Three or four numbers, as the property has.
    Vec4 At(float time) const {
        // Finds the first key later than the time. Before the first key and from the last one on,
        // the nearest key's value is held.
        std::size_t next = 0;
        while (next < times.count && times.At(next) <= time) ++next;
        if (next == 0 || next == times.count) return Key(next ? next - 1 : 0);
        const std::size_t key = next - 1;
        // The gap is above zero even where keys share a time, because the search ended with
        // times[key] <= time < times[next]. With keys at 0, 0.5 and 1, a time of 0.75 gives key 1,
        // next 2 and t = 0.5.
        const float gap = times.At(next) - times.At(key), t = (time - times.At(key)) / gap;
        if (isStepped) return Key(key);
        const Vec4 from = Key(key), to = Key(next);
        // A turn and its opposite are the same: the nearer one is meant.
        if (!isCubic) return glm::mix(from, values.width == 4 && glm::dot(from, to) < 0 ? -to : to, t);
        // A cubic key is three items: arriving slope, value, leaving slope. The curve needs the
        // leaving slope of this key and the arriving one of the next; both are per second, so they
        // are multiplied by the gap to fit t, which runs from 0 to 1.
        const Vec4 out = Raw(key * 3 + 2) * gap, in = Raw(next * 3) * gap;
        const float t2 = t * t, t3 = t2 * t;
        return from * (2 * t3 - 3 * t2 + 1) + out * (t3 - 2 * t2 + t) + to * (3 * t2 - 2 * t3) + in * (t3 - t2);
    }

private:
    // Three-part values get a 0 as w, so that moves, scales and turns share one path; the caller
    // drops what it does not need.
    Vec4 Raw(std::size_t item) const { return values.width == 4 ? values.Vec4At(item) : Vec4(values.Vec3At(item), 0); }
    Vec4 Key(std::size_t key) const { return Raw(isCubic ? key * 3 + 1 : key); }

    Numbers times, values;
    bool isStepped, isCubic;
};

// Gives a node's place relative to its parent, already mirrored. A matrix is taken apart first,
// and separate translation, rotation or scale then replace what it gave. What the node leaves out
// keeps the default of BonePlace.
BonePlace PlaceOf(const gltf::Node& node) {
    BonePlace place;
    if (node.matrix.size() == 16) {
        Mat4 matrix;
        for (int i = 0; i < 16; ++i) matrix[i / 4][i % 4] = static_cast<float>(node.matrix[i]);
        place.position = Vec3(matrix[3]);
        for (int i = 0; i < 3; ++i) {
            place.scale[i] = glm::length(Vec3(matrix[i]));
            // The scale must be taken out of the axes before quat_cast, which expects a pure
            // rotation.
            matrix[i] = Vec4(Normalized(Vec3(matrix[i])), 0);
        }
        place.rotation = glm::quat_cast(glm::mat3(matrix));
    }
    const auto number = [](const std::vector<double>& from, std::size_t i) { return static_cast<float>(from[i]); };
    if (const auto& t = node.translation; t.size() == 3) place.position = {number(t, 0), number(t, 1), number(t, 2)};
    // The file stores x, y, z, w, while the quaternion is built with w first.
    if (const auto& r = node.rotation; r.size() == 4) place.rotation = {number(r, 3), number(r, 0), number(r, 1), number(r, 2)};
    if (const auto& s = node.scale; s.size() == 3) place.scale = {number(s, 0), number(s, 1), number(s, 2)};
    // The scale stays as it is: flipping x before and after a scaling along the axes cancels out.
    return {Mirrored(place.position), Mirrored(place.rotation), place.scale};
}

// The added half rounds to the nearest byte: 0.5 gives 127.5 + 0.5 = 128. Clamping first keeps the
// cast in range.
std::uint8_t ToByte(float share) { return static_cast<std::uint8_t>(Clamp01(share) * 255 + 0.5f); }

class ModelReader {
public:
    ModelReader(const gltf::Model& file, Model& model)
        : file(file), model(model), boneOf(file.nodes.size(), -1), visited(file.nodes.size()) {}

    // The order matters. AddNode needs the joints of all skins to tell bones from other nodes;
    // binds, weights and clips need the finished boneOf table; and clips copy the rest place of
    // each bone into their frames. Only the first scene is read, and a file without scenes gives
    // no bones or meshes.
    void Read() {
        std::vector<int> roots = file.scenes.empty() ? std::vector<int>() : file.scenes[0].nodes;
        for (const gltf::Skin& skin : file.skins) joints.insert(skin.joints.begin(), skin.joints.end());
        for (const int root : roots) AddNode(root, -1, Mat4(1), false);
        if (model.bones.size() > Mesh::kMostBones)
            throw std::runtime_error(Format("{0} bones; at most {1} can be drawn", model.bones.size(), Mesh::kMostBones));
        PairBones();
        for (const gltf::Skin& skin : file.skins) ReadBinds(skin);
        for (const auto& [node, place] : shown) AddMeshes(file.nodes[node], place);
        for (const gltf::Animation& animation : file.animations) AddClip(animation);
    }

private:
    const gltf::Node& NodeAt(int node) const { return file.nodes.at(static_cast<std::size_t>(node)); }

    // Tells whether the node or something below it is a joint. It looks ahead of AddNode's check
    // for repeated nodes, so the depth limit is what ends the search if children form a circle.
    bool HoldsJoint(int node, int depth = 0) const {
        if (joints.contains(node)) return true;
        const auto& children = NodeAt(node).children;
        return depth < 100 && std::any_of(children.begin(), children.end(), [&](int child) { return HoldsJoint(child, depth + 1); });
    }

    // Bones are the joints of skins with all that places them, and what hangs on them without being seen.
    void AddNode(int index, int parent, const Mat4& above, bool isOnBone) {
        const gltf::Node& node = NodeAt(index);
        // Each node may be reached once. That also stops the recursion on a circle of children.
        if (std::exchange(visited[index], true)) throw std::runtime_error("a node that stands in two places");
        const BonePlace place = PlaceOf(node);
        const Mat4 world = above * Placement(place.position, place.rotation, place.scale);
        // A node with a mesh becomes no bone itself. Its children keep the bone parent that was
        // passed in, while its place still counts in their world matrix.
        if (node.mesh >= 0) shown.emplace_back(index, world);
        else if (isOnBone || HoldsJoint(index)) {
            boneOf[index] = static_cast<int>(model.bones.size());
            // Parents are stored before their children, so a parent's index is lower than the
            // child's. The inverse of the rest place is a first value for toBone, which ReadBinds
            // replaces where the skin brings its own.
            model.bones.push_back({node.name, parent, place, glm::inverse(world)});
            parent = static_cast<int>(model.bones.size()) - 1;
            isOnBone = true;
        }
        for (const int child : node.children) AddNode(child, parent, world, isOnBone);
    }

    void PairBones() {
        // A bone without a counterpart is its own twin, so twin is a valid index for each bone.
        for (std::size_t i = 0; i < model.bones.size(); ++i) model.bones[i].twin = static_cast<int>(i);
        for (std::size_t i = 0; i < model.bones.size(); ++i) {
            const auto left = model.bones[i].name.find("Left");
            // Replaces the first "Left" in a copy of the name: "LeftArm" looks for "RightArm". If
            // they are bones 4 and 7, 4 gets twin 7 and 7 gets twin 4. Starting from the left ones
            // alone is enough, as both directions are set.
            const int right = left == std::string::npos ? -1 : model.FindBone(std::string(model.bones[i].name).replace(left, 4, "Right"));
            if (right < 0) continue;
            model.bones[i].twin = right;
            model.bones[right].twin = static_cast<int>(i);
        }
    }

    void ReadBinds(const gltf::Skin& skin) {
        if (skin.inverseBindMatrices < 0) return;
        const Numbers binds(file, skin.inverseBindMatrices);
        // The binds stand in the order of the skin's joints, not of the model's bones, hence the
        // way over BoneOf. A joint that became no bone has -1 in boneOf, which makes at() throw
        // here.
        for (std::size_t i = 0; i < skin.joints.size(); ++i) model.bones.at(BoneOf(skin, i)).toBone = Mirrored(binds.Mat4At(i));
    }
    std::size_t BoneOf(const gltf::Skin& skin, std::size_t joint) const {
        return static_cast<std::size_t>(boneOf.at(static_cast<std::size_t>(skin.joints.at(joint))));
    }

    // --- meshes ---

    ByteView PictureOf(const gltf::Image& image) const {
        // Gives a view, not a copy: of the bytes KeepPicture stored, or of the file's buffer. It
        // is valid only as long as the file is.
        if (image.bufferView < 0) return image.image;
        const gltf::BufferView& view = file.bufferViews.at(static_cast<std::size_t>(image.bufferView));
        const ByteView data = file.buffers.at(static_cast<std::size_t>(view.buffer)).data;
        // Comparing the length with what is left after the offset avoids a sum that could
        // overflow.
        if (view.byteOffset > data.size() || view.byteLength > data.size() - view.byteOffset)
            throw std::runtime_error("a picture beyond its end");
        return data.subspan(view.byteOffset, view.byteLength);
    }

    // Makes each texture of the file once and shares it. AddMeshes depends on that, because it
    // groups parts by comparing texture pointers. Null means a material without a picture.
    std::shared_ptr<Texture> TextureOf(const gltf::Material& material) {
        const int index = material.pbrMetallicRoughness.baseColorTexture.index;
        if (index < 0) return nullptr;
        auto& texture = textures[index];
        if (texture) return texture;
        const gltf::Texture& source = file.textures.at(static_cast<std::size_t>(index));
        auto picture = Picture::Decode(PictureOf(file.images.at(static_cast<std::size_t>(source.source))));
        if (!picture) throw std::runtime_error("a damaged picture");
        // Without a sampler the library's defaults apply, which come out here as Linear and
        // Repeat. The wrapping across decides for both directions, and mirrored repeating counts
        // as Repeat.
        const gltf::Sampler sampler = source.sampler < 0 ? gltf::Sampler() : file.samplers.at(static_cast<std::size_t>(source.sampler));
        const bool isSharp = sampler.magFilter == TINYGLTF_TEXTURE_FILTER_NEAREST,
                   repeats = sampler.wrapS != TINYGLTF_TEXTURE_WRAP_CLAMP_TO_EDGE;
        texture = std::make_shared<Texture>(std::move(*picture), isSharp ? Texture::Filter::Nearest : Texture::Filter::Linear,
                                            repeats ? Texture::Wrap::Repeat : Texture::Wrap::Clamp);
        return texture;
    }

    // One mesh for each texture: the first bears the node's name, others also that of their material.
    void AddMeshes(const gltf::Node& node, const Mat4& place) {
        const gltf::Mesh& source = file.meshes.at(static_cast<std::size_t>(node.mesh));
        const gltf::Skin* skin = node.skin < 0 ? nullptr : &file.skins.at(static_cast<std::size_t>(node.skin));
        const std::string name = node.name.empty() ? source.name : node.name;
        // Parts are joined only with meshes of the same node, so the search starts here. A node
        // "Car" whose parts use textures A, B and A gives two meshes: "Car" with A, and "Car" plus
        // the material's name with B.
        const std::size_t first = model.meshes.size();
        for (const gltf::Primitive& part : source.primitives) {
            if (part.mode >= 0 && part.mode != TINYGLTF_MODE_TRIANGLES) continue;   // points and lines are the maker's aids
            const gltf::Material material =
                part.material < 0 ? gltf::Material() : file.materials.at(static_cast<std::size_t>(part.material));
            const auto texture = TextureOf(material);
            auto mesh = std::find_if(model.meshes.begin() + static_cast<std::ptrdiff_t>(first), model.meshes.end(),
                                     [&](const auto& one) { return one->texture == texture; });
            if (mesh == model.meshes.end()) {
                model.meshes.push_back(std::make_shared<Mesh>());
                mesh = model.meshes.end() - 1;
                (*mesh)->texture = texture;
                (*mesh)->path = model.path + "/" + (model.meshes.size() - 1 == first ? name : name + " " + material.name);
            }
            // Skinned vertices are placed by their bones, so the node's own place is left out for
            // them. Still ones have it worked into their vertices.
            AddPart(**mesh, part, material, skin, skin ? Mat4(1) : place);
        }
        // Apply waits until all parts are in, since later parts may still add to an earlier mesh.
        for (std::size_t i = first; i < model.meshes.size(); ++i) model.meshes[i]->Apply();
    }

    void AddPart(Mesh& mesh, const gltf::Primitive& part, const gltf::Material& material, const gltf::Skin* skin, const Mat4& place) {
        const auto numbers = [&](const char* name) {
            const auto found = part.attributes.find(name);
            // Builds the reader in place; an attribute that the part lacks gives an empty optional
            // rather than an error.
            return found == part.attributes.end() ? std::nullopt : std::optional<Numbers>(std::in_place, file, found->second);
        };
        const auto positions = numbers("POSITION"), normals = numbers("NORMAL"), uvs = numbers("TEXCOORD_0"), colors = numbers("COLOR_0"),
                   bobs = numbers("_BOB");
        if (!positions) throw std::runtime_error("a mesh without places");
        // Where this part's vertices start in a mesh that may already hold others; its indices
        // count from here.
        const std::size_t begin = mesh.vertices.size();
        const bool glows = material.extensions.contains("KHR_materials_unlit");
        const auto& tint = material.pbrMetallicRoughness.baseColorFactor;
        // Normals need the inverse transpose to stay upright on surfaces under uneven scaling:
        // with x scaled by 2, a normal's x is halved before it is normalized again.
        const glm::mat3 turn = glm::transpose(glm::inverse(glm::mat3(place)));
        for (std::size_t i = 0; i < positions->count; ++i) {
            Vertex vertex;
            // The vertex is mirrored first and then placed, because place was built from nodes
            // that were already mirrored.
            vertex.position = Vec3(place * Vec4(Mirrored(positions->Vec3At(i)), 1));
            if (normals) vertex.normal = Normalized(turn * Mirrored(normals->Vec3At(i)));
            // The file counts v from the top of the picture, so it is turned over.
            if (uvs) vertex.uv = {uvs->At(i, 0), 1 - uvs->At(i, 1)};
            for (std::size_t k = 0; k < 4; ++k) {
                // A color without a fourth component counts as opaque; without colors, the tint
                // alone remains.
                const float color = colors && static_cast<int>(k) < colors->width ? colors->At(i, static_cast<int>(k)) : 1;
                vertex.color[k] = ToByte(color * (tint.size() == 4 ? static_cast<float>(tint[k]) : 1));
            }
            // 0 stands still; others have their phase behind the 1.
            const float bob = bobs ? bobs->At(i) : 0;
            // Bytes 1 to 255 carry the phase, which keeps 0 free for standing still. A value of 1
            // gives 1; 1.5 gives 1 + 128 * 254 / 255 = 128; 2 gives 255.
            vertex.glowAndBob = {static_cast<std::uint8_t>(glows ? 255 : 0),
                                 static_cast<std::uint8_t>(bob < 1 ? 0 : 1 + ToByte(bob - 1) * 254 / 255)};
            mesh.vertices.push_back(vertex);
        }
        // A negative determinant means that the place itself mirrors the part, which undoes the
        // turned winding of the import.
        AddTriangles(mesh, part, begin, glm::determinant(place) < 0);
        if (!normals) mesh.RecomputeNormals();
        if (skin) AddWeights(mesh, *numbers("JOINTS_0"), *numbers("WEIGHTS_0"), *skin);
    }

    void AddTriangles(Mesh& mesh, const gltf::Primitive& part, std::size_t begin, bool isTurned) const {
        const auto indices = part.indices < 0 ? std::nullopt : std::optional<Numbers>(std::in_place, file, part.indices);
        const std::size_t count = indices ? indices->count : mesh.vertices.size() - begin;
        // Mirroring reverses the winding, so corners 0, 1, 2 are stored as 0, 2, 1 and keep their
        // front side; a part that is mirrored twice keeps 0, 1, 2. One or two indices left over at
        // the end are dropped.
        for (std::size_t i = 0; i + 2 < count; i += 3)
            for (const std::size_t corner : {i, i + (isTurned ? 1 : 2), i + (isTurned ? 2 : 1)}) {   // mirrored
                const std::size_t vertex = begin + (indices ? indices->IndexAt(corner) : corner);
                if (vertex >= mesh.vertices.size()) throw std::runtime_error("a triangle without corners");
                mesh.triangles.push_back(static_cast<std::uint32_t>(vertex));
            }
    }

    void AddWeights(Mesh& mesh, const Numbers& bones, const Numbers& weights, const gltf::Skin& skin) const {
        const std::size_t begin = mesh.skin.size();
        // The parts of one mesh share the node's skin, so the old size of mesh.skin is also where
        // this part's vertices begin.
        mesh.skin.resize(mesh.vertices.size());
        for (std::size_t i = begin; i < mesh.skin.size(); ++i) {
            const Vec4 shares = weights.Vec4At(i - begin);
            const float sum = shares.x + shares.y + shares.z + shares.w;
            int left = 255;
            // Makes the four bytes add up to exactly 255. Weights 3 to 1 are rounded but never
            // take more than is left, and weight 0 gets the rest: shares 0.5, 0.25, 0.25, 0 give
            // 127, 64, 64, 0. If all shares are 0, the first bone carries the vertex alone.
            for (int k = 3; k >= 0; --k) {
                const int byte = k ? std::min(left, static_cast<int>(ToByte(sum > 0 ? shares[k] / sum : 0))) : left;
                left -= byte;
                mesh.skin[i].weights[k] = static_cast<std::uint8_t>(byte);
                // Slots without weight may name anything, so their joint is not looked up. A
                // bone's index has to fit into a byte, so kMostBones must not exceed 256.
                if (byte) mesh.skin[i].bones[k] = static_cast<std::uint8_t>(BoneOf(skin, static_cast<std::size_t>(bones.At(i - begin, k))));
            }
        }
    }

    // --- clips ---

    void AddClip(const gltf::Animation& animation) {
        struct Move {
            std::size_t bone;
            char property;   // of translation, rotation and scale
            Channel channel;
        };
        std::vector<Move> moves;
        float length = 0, gap = 1;
        for (const gltf::AnimationChannel& channel : animation.channels) {
            const int bone = channel.target_node < 0 ? -1 : boneOf.at(static_cast<std::size_t>(channel.target_node));
            if (bone < 0 || channel.target_path == "weights") continue;
            moves.push_back({static_cast<std::size_t>(bone),
                             channel.target_path.at(0),
                             {file, animation.samplers.at(static_cast<std::size_t>(channel.sampler))}});
            length = std::max(length, moves.back().channel.End());
            gap = std::min(gap, moves.back().channel.SmallestGap());
        }
        auto clip = std::make_shared<BoneClip>();
        clip->path = model.path + "/" + animation.name;
        clip->length = length;
        // Only a true boolean named "loop" in the extras makes the clip loop; a number or text
        // does not.
        clip->loops = animation.extras.Has("loop") && animation.extras.Get("loop").IsBool() && animation.extras.Get("loop").Get<bool>();
        // As often as the file has keys: those at even distances are then met exactly.
        if (!(length < 600)) throw std::runtime_error("a clip without end");
        // Keys 1/30 apart over 0.5 seconds give 1 + 15 = 16 frames. There are at least two, so the
        // division by frames - 1 below is possible, and with less than 600 seconds and no gap
        // under 1/60 at most 36001.
        clip->frames = 1 + std::max(1, RoundToInt(length / Clamp(gap, 1.0f / 60, 1)));
        clip->places.reserve(static_cast<std::size_t>(clip->frames) * model.bones.size());
        for (int frame = 0; frame < clip->frames; ++frame) {
            const std::size_t first = clip->places.size();
            // Each frame holds all bones in order, so bone b of frame f is at f * bones + b.
            // Starting from rest leaves untouched bones and properties where the model has them.
            for (const Bone& bone : model.bones) clip->places.push_back(bone.rest);
            const float time = length * static_cast<float>(frame) / static_cast<float>(clip->frames - 1);
            for (const Move& move : moves) {
                BonePlace& place = clip->places[first + move.bone];
                const Vec4 value = move.channel.At(time);
                // Only t, s and r can arrive here. Turns are normalized because neither mixing nor
                // the cubic curve keeps their length at 1.
                if (move.property == 't') place.position = Mirrored(Vec3(value));
                else if (move.property == 's') place.scale = Vec3(value);
                else place.rotation = Mirrored(glm::normalize(Quat(value.w, value.x, value.y, value.z)));
            }
        }
        model.clips.push_back(std::move(clip));
    }

    const gltf::Model& file;
    Model& model;
    std::set<int> joints;
    std::vector<int> boneOf;   // by node
    std::vector<char> visited;
    std::vector<std::pair<int, Mat4>> shown;   // nodes with a mesh, and their places
    std::map<int, std::shared_ptr<Texture>> textures;
};

// Pictures stay as they are in the file; the render room decodes them. Where they are part of its data, the bytes given
// here may lie beyond its end.
bool KeepPicture(gltf::Image* image, int, std::string*, std::string*, int, int, const unsigned char* bytes, int size, void*) {
    // Pictures outside the buffers are copied, since the library's bytes need not last beyond this
    // call. Returning true lets the load go on undecoded.
    if (image->bufferView < 0) image->image.assign(bytes, bytes + size);
    return true;
}

// Gives the whole model or null, never a half-read one: whatever is thrown while parsing or
// reading ends in the catch below.
std::shared_ptr<Model> ReadModel(const ResourceFile& resource) {
    gltf::TinyGLTF loader;
    loader.SetImageLoader(KeepPicture, nullptr);
    // A model is one file: it reads no others.
    loader.SetFsCallbacks({[](const std::string&, void*) { return false; }, [](const std::string& path, void*) { return path; },
                           [](std::vector<unsigned char>*, std::string*, const std::string&, void*) { return false; },
                           [](std::string*, const std::string&, const std::vector<unsigned char>&, void*) { return false; }, nullptr});
    const std::string content = resource.Text();
    gltf::Model file;
    std::string error, warning;
    auto model = std::make_shared<Model>();
    model->path = resource.path;
    try {
        if (!loader.LoadBinaryFromMemory(&file, &error, &warning, std::bit_cast<const unsigned char*>(content.data()),
                                         static_cast<unsigned>(content.size())))
            throw std::runtime_error(std::string(Trim(error)));
        ModelReader(file, *model).Read();
        return model;
    } catch (const std::exception& damage) {
        ReportContent(resource.Name(), 0, Format("this model is damaged: {0}", damage.what()));
        return nullptr;
    }
}

// All still meshes with the first one's texture, as one.
std::shared_ptr<Mesh> JoinMeshes(const Model& model) {
    auto joined = std::make_shared<Mesh>();
    for (const auto& mesh : model.meshes) {
        if (!mesh->skin.empty()) continue;
        if (joined->vertices.empty()) joined->texture = mesh->texture;
        if (joined->texture != mesh->texture) continue;
        // Each mesh counts its corners from 0, so they move up by the vertices already joined:
        // after a mesh of 24, corner 0 becomes 24.
        const auto begin = static_cast<std::uint32_t>(joined->vertices.size());
        joined->vertices.insert(joined->vertices.end(), mesh->vertices.begin(), mesh->vertices.end());
        for (const std::uint32_t corner : mesh->triangles) joined->triangles.push_back(begin + corner);
    }
    joined->Apply();
    return joined;
}

// Chooses what a model's path means when a mesh is wanted: the mesh named like the model, else all
// still meshes that share the first one's texture, else the first skinned mesh.
std::shared_ptr<Mesh> LoadMesh(const ResourceFile& resource) {
    const auto model = Resources::Load<Model>(resource.path);
    if (!model || model->meshes.empty()) return nullptr;
    if (auto named = model->FindMesh(model->Name())) return named;
    const bool isStill = std::any_of(model->meshes.begin(), model->meshes.end(), [](const auto& mesh) { return mesh->skin.empty(); });
    return isStill ? JoinMeshes(*model) : model->meshes.front();
}

// "<model>/<part>"
template <class T> std::shared_ptr<T> FindPart(std::string_view path, std::shared_ptr<T> (Model::*find)(std::string_view) const) {
    // Splits at the last slash, matching the paths that AddMeshes and AddClip build:
    // "Models/Car/Wheel" is the part "Wheel" of "Models/Car". A path without a slash names no part
    // and gives null.
    const auto slash = path.rfind('/');
    const auto model = slash == path.npos ? nullptr : Resources::Load<Model>(path.substr(0, slash));
    return model ? (*model.*find)(path.substr(slash + 1)) : nullptr;
}

}   // namespace

void RegisterModels() {
    Resources::AddLoader<Model>({".glb"}, ReadModel);
    Resources::AddLoader<Mesh>({".glb"}, LoadMesh, [](std::string_view path) { return FindPart(path, &Model::FindMesh); });
    // Clips have no file ending and no loader of their own; they are found only as parts of a
    // model.
    Resources::AddLoader<BoneClip>({}, nullptr, [](std::string_view path) { return FindPart(path, &Model::FindClip); });
}

}   // namespace engine
