/*
 * Turns requests to build targets, fill textures and buffers, and draw into OpenGL calls, and
 * remembers in `current` what was bound or set last, so that many repeated requests cost no call.
 * A draw takes its target, state and clip from whatever was set before it, so those calls come
 * first. The record is right only while nobody else changes the same bindings; ForgetState brings
 * both sides back to a known start. An empty framebuffer or state in it means unknown, so the next
 * request goes through, while an empty clip means that clipping is off.
 */
#include "engine/render/gl/device.h"

#include <epoxy/gl.h>

#include "engine/base/log.h"
#include "engine/render/gl/program.h"

namespace engine::gl {

namespace {

// What was set last, so that nothing is set twice.
struct Current : Place {
    unsigned vertexArray = 0;
    std::array<unsigned, 4> textures{};
} current;

void Toggle(GLenum what, bool on) { on ? glEnable(what) : glDisable(what); }

void UseFramebuffer(unsigned framebuffer) {
    // An empty record differs from each number, 0 included, so the first call after a reset does
    // bind.
    if (current.framebuffer != framebuffer) glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    current.framebuffer = framebuffer;
}

void UseVertexArray(unsigned vertexArray) {
    if (current.vertexArray != vertexArray) glBindVertexArray(current.vertexArray = vertexArray);
}

// Reports and goes on: the caller gets no sign that the target is unusable.
void CheckTarget() {
    const GLenum status = glCheckFramebufferStatus(GL_FRAMEBUFFER);
    if (status != GL_FRAMEBUFFER_COMPLETE) Log::Error("The graphics driver refuses a target to draw into ({0:X}).", status);
}

// Clears obey masks and the clip: both are opened for it.
void Clear(GLbitfield what, const Pixels* part) {
    // The default state stays afterwards, unlike the clip, so whoever draws next must set its own.
    SetState({});
    // A copy, because SetClip overwrites `current.clip` before the old area is put back.
    const auto clip = current.clip;
    SetClip(part);
    glClear(what);
    SetClip(clip ? &*clip : nullptr);
}

}   // namespace

unsigned MakeName(Kind kind) {
    GLuint name = 0;
    switch (kind) {
        case Kind::Texture: glGenTextures(1, &name); break;
        case Kind::Buffer: glGenBuffers(1, &name); break;
        case Kind::VertexArray: glGenVertexArrays(1, &name); break;
        case Kind::Framebuffer: glGenFramebuffers(1, &name); break;
        case Kind::Renderbuffer: glGenRenderbuffers(1, &name); break;
    }
    return name;
}

// The library unbinds what it deletes, and may give the name to something new.
void FreeName(Kind kind, unsigned name) {
    switch (kind) {
        case Kind::Texture:
            glDeleteTextures(1, &name);
            // One texture may be bound to several units. If 7 stayed in the record and a new
            // texture got that name, BindTexture would take it for bound and skip it.
            std::replace(current.textures.begin(), current.textures.end(), name, 0u);
            break;
        case Kind::Buffer: glDeleteBuffers(1, &name); break;
        case Kind::VertexArray:
            glDeleteVertexArrays(1, &name);
            if (current.vertexArray == name) current.vertexArray = 0;
            break;
        case Kind::Framebuffer:
            glDeleteFramebuffers(1, &name);
            if (current.framebuffer == name) current.framebuffer.reset();
            break;
        case Kind::Renderbuffer: glDeleteRenderbuffers(1, &name); break;
    }
}

// The record is emptied first, then the library is brought in line with it: no vertex array, no
// textures, no clip. Below that come settings that this code sets nowhere else, so foreign code
// that changes them must be followed by another call.
void ForgetState() {
    current = {};
    glBindVertexArray(0);
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_DITHER);
    for (int unit = 0; unit < static_cast<int>(current.textures.size()); ++unit) {
        glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit));
        glBindTexture(GL_TEXTURE_2D, 0);
    }
    glFrontFace(GL_CW);
    // Rows of one-byte masks follow each other without gaps. With the usual 4, a row 5 wide would
    // be read as 8 bytes.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glPixelStorei(GL_PACK_ALIGNMENT, 4);
    // Expects colours already multiplied by their alpha.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    // Equal depth passes, so that something at the far plane, as DrawSky's z of 1, still shows
    // where depth was just cleared.
    glDepthFunc(GL_LEQUAL);
    ForgetProgram();
}

void BindTexture(int unit, unsigned texture) {
    auto& bound = current.textures[unit];
    if (bound == texture) return;
    glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit));
    glBindTexture(GL_TEXTURE_2D, bound = texture);
}

void SetSampling(unsigned texture, Sampling sampling) {
    BindTexture(0, texture);
    // BindTexture returns early for a texture that is already bound and then leaves another unit
    // active, but the calls below, and the uploads that follow in the callers, go to the active
    // one.
    glActiveTexture(GL_TEXTURE0);
    const GLint near = sampling.smooth ? GL_LINEAR : GL_NEAREST, wrap = sampling.repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, near);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, sampling.shrinks ? GL_LINEAR_MIPMAP_NEAREST : near);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
}

// With `shrinks`, `pixels` holds all levels one after another, down to 1 x 1: for 4 x 2 these are
// 32 + 8 + 4 = 44 bytes. Null, which only reserves room, suits a single level alone, as the
// pointer is moved on for each further one.
void FillTexture(unsigned texture, int width, int height, const std::uint8_t* pixels, Sampling sampling) {
    SetSampling(texture, sampling);
    for (int level = 0;; ++level) {
        glTexImage2D(GL_TEXTURE_2D, level, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
        if (!sampling.shrinks || (width == 1 && height == 1)) break;
        pixels += static_cast<std::size_t>(width) * static_cast<std::size_t>(height) * 4;
        width = std::max(1, width / 2), height = std::max(1, height / 2);
    }
}

// Fills level 0 only, so the sampling must not ask for smaller levels.
void FillMask(unsigned texture, int width, int height, const std::uint8_t* shares, Sampling sampling) {
    SetSampling(texture, sampling);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_R8, width, height, 0, GL_RED, GL_UNSIGNED_BYTE, shares);
}

// The texture must already have its storage in this size. A `depthAndStencil` of 0 builds a target
// without either.
void BuildTarget(unsigned framebuffer, unsigned texture, unsigned depthAndStencil, int width, int height) {
    UseFramebuffer(framebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    if (depthAndStencil) {
        glBindRenderbuffer(GL_RENDERBUFFER, depthAndStencil);
        glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, depthAndStencil);
    }
    CheckTarget();
}

void BuildSampledTarget(unsigned framebuffer, unsigned color, unsigned depth, int width, int height, int samples) {
    UseFramebuffer(framebuffer);
    GLint most = 1;
    glGetIntegerv(GL_MAX_SAMPLES, &most);
    const auto attach = [&](unsigned buffer, GLenum format, GLenum where) {
        glBindRenderbuffer(GL_RENDERBUFFER, buffer);
        // Asking for 8 where the driver has 4 gives 4. Both buffers go through here because their
        // sample counts must agree for the target to be complete.
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, std::min(samples, most), format, width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, where, GL_RENDERBUFFER, buffer);
    };
    attach(color, GL_RGBA8, GL_COLOR_ATTACHMENT0);
    attach(depth, GL_DEPTH24_STENCIL8, GL_DEPTH_STENCIL_ATTACHMENT);
    CheckTarget();
}

void BuildShadowTarget(unsigned framebuffer, unsigned texture, int size) {
    SetSampling(texture, {});
    glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT16, size, size, 0, GL_DEPTH_COMPONENT, GL_UNSIGNED_SHORT,
                 nullptr);   // a millimetre is enough
    // Look-ups then return the result of a comparison with the stored depth, not the depth itself.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL);
    UseFramebuffer(framebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, texture, 0);
    const GLenum none = GL_NONE;
    // There is no colour attachment to write or read. These settings belong to the bound
    // framebuffer, so they have to follow UseFramebuffer.
    glDrawBuffers(1, &none);
    glReadBuffer(GL_NONE);
    CheckTarget();
}

void DrawInto(unsigned framebuffer, const Pixels& viewport) {
    UseFramebuffer(framebuffer);
    if (current.viewport != viewport) glViewport(viewport.x, viewport.y, viewport.width, viewport.height);
    current.viewport = viewport;
}

const Pixels& Viewport() { return current.viewport; }

void ClearColor(const Color& color, const Pixels* part) {
    glClearColor(color.r, color.g, color.b, color.a);
    Clear(GL_COLOR_BUFFER_BIT, part);
}

// Stencil goes along with depth, so clip levels start again from 0.
void ClearDepth(const Pixels* part) { Clear(GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT, part); }

// Copies colour only. A source with several samples needs equal sizes, which is why DrawCamera
// first copies such a stage to its plain texture before scaling. The clip is dropped, since a blit
// obeys it, and is not put back.
void Copy(unsigned from, const Pixels& source, unsigned to, const Pixels& target) {
    SetClip(nullptr);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, from);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to);
    const bool sameSize = source.width == target.width && source.height == target.height;
    glBlitFramebuffer(source.x, source.y, source.x + source.width, source.y + source.height, target.x, target.y, target.x + target.width,
                      target.y + target.height, GL_COLOR_BUFFER_BIT, sameSize ? GL_NEAREST : GL_LINEAR);
    // Reading and drawing now have different framebuffers, which one number cannot record.
    current.framebuffer.reset();
}

// `pixels` needs room for width * height * 4 bytes; the lowest row comes first.
void Read(unsigned framebuffer, const Pixels& part, std::uint8_t* pixels) {
    UseFramebuffer(framebuffer);
    glReadPixels(part.x, part.y, part.width, part.height, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
}

void FillBuffer(unsigned buffer, std::span<const std::byte> bytes, bool often) {
    // This binding belongs to no vertex array, so none is changed by it.
    glBindBuffer(GL_COPY_WRITE_BUFFER, buffer);
    // Replaces the whole storage, so the size may differ from call to call.
    glBufferData(GL_COPY_WRITE_BUFFER, static_cast<GLsizeiptr>(bytes.size()), bytes.data(), often ? GL_STREAM_DRAW : GL_STATIC_DRAW);
}

// The vertex array remembers the buffer for each attribute, so one array can draw from several
// buffers through several calls.
void AddAttributes(unsigned vertexArray, unsigned buffer, std::size_t stride, std::span<const Attribute> attributes) {
    UseVertexArray(vertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, buffer);
    for (const auto& one : attributes) {
        const auto location = static_cast<GLuint>(one.input);
        glEnableVertexAttribArray(location);
        glVertexAttribPointer(location, one.count, one.format == Number::Float ? GL_FLOAT : GL_UNSIGNED_BYTE,
                              one.format == Number::ByteShare, static_cast<GLsizei>(stride), reinterpret_cast<const void*>(one.offset));
    }
}

void SetIndices(unsigned vertexArray, unsigned buffer) {
    // The index buffer is part of the bound vertex array; without this line another array would
    // lose its own.
    UseVertexArray(vertexArray);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffer);
}

// Both numbers count indices, not triangles. The library wants the start in bytes: index 6 lies at
// 24 with wide indices, at 12 with narrow ones.
void DrawTriangles(unsigned vertexArray, std::size_t firstIndex, std::size_t count, bool wideIndices) {
    UseVertexArray(vertexArray);
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(count), wideIndices ? GL_UNSIGNED_INT : GL_UNSIGNED_SHORT,
                   reinterpret_cast<const void*>(firstIndex * (wideIndices ? 4 : 2)));
}

void SetState(const State& state) {
    if (current.state == state) return;
    current.state = state;
    Toggle(GL_BLEND, state.blends);
    Toggle(GL_DEPTH_TEST, state.testsDepth);
    glDepthMask(state.writesDepth);
    const GLboolean color = state.writesColor;
    glColorMask(color, color, color, color);
    Toggle(GL_CULL_FACE, !state.showsBacks);
    // A mirroring matrix turns the winding round, so the faces to drop are then those that count
    // as front.
    glCullFace(state.isMirrored ? GL_FRONT : GL_BACK);
    Toggle(GL_STENCIL_TEST, state.stencil != Stencil::Off);
    switch (state.stencil) {
        case Stencil::Off: break;
        case Stencil::Inside:
            glStencilFunc(GL_EQUAL, state.stencilLevel, 0xFF);
            glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
            break;
        case Stencil::Enter:   // from the level below
            // Entering level 2 raises pixels from 1 to 2 and leaves those outside level 1 alone,
            // so nested areas intersect.
            glStencilFunc(GL_EQUAL, state.stencilLevel - 1, 0xFF);
            glStencilOp(GL_KEEP, GL_KEEP, GL_INCR);
            break;
        case Stencil::Leave:   // whatever lies above goes back to the level
            // The test is level < stored value: leaving to level 1 turns 2 and 3 into 1 and keeps
            // 0 and 1.
            glStencilFunc(GL_LESS, state.stencilLevel, 0xFF);
            glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
            break;
    }
}

void SetClip(const Pixels* area) {
    if (area ? current.clip == *area : !current.clip) return;
    Toggle(GL_SCISSOR_TEST, area);
    // OpenGL refuses negative sizes and would keep the old clip; an area turned inside out must
    // let nothing through instead.
    if (area) glScissor(area->x, area->y, std::max(0, area->width), std::max(0, area->height));
    current.clip = area ? std::optional(*area) : std::nullopt;
}

Place Leave() {
    // Taken before the clip is dropped, or the clip would be lost. Vertex array and textures are
    // not part of it, as their record stays true.
    const Place place = current;
    SetClip(nullptr);
    return place;
}

void ComeBack(const Place& place) {
    // After Copy or ForgetState the framebuffer is unknown, and then neither it nor the viewport
    // is restored.
    if (place.framebuffer) DrawInto(*place.framebuffer, place.viewport);
    if (place.state) SetState(*place.state);
    SetClip(place.clip ? &*place.clip : nullptr);
}

}   // namespace engine::gl
