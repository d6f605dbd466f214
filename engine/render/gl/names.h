#pragma once
#include <utility>

// The only place that knows the graphics library. Its headers stay in these sources.
namespace engine::gl {

enum class Kind { Texture, Buffer, VertexArray, Framebuffer, Renderbuffer };

unsigned MakeName(Kind kind);
void FreeName(Kind kind, unsigned name);
unsigned ContextNumber();   // each context has its own; 0 while there is none

// Something in graphics memory, freed with its holder. Counts as none once its context has closed.
template <Kind kind> class Name {
public:
    Name() = default;
    Name(Name&& other) noexcept : name(std::exchange(other.name, 0)), context(other.context) {}
    Name& operator=(Name&& other) noexcept {
        std::swap(name, other.name);
        std::swap(context, other.context);
        return *this;
    }
    ~Name() { Free(); }

    unsigned Get() const { return name && context == ContextNumber() ? name : 0; }
    unsigned Make() {   // at the first call
        if (!Get()) name = MakeName(kind), context = ContextNumber();
        return name;
    }
    void Free() {
        if (Get()) FreeName(kind, name);
        name = 0;
    }

private:
    unsigned name = 0, context = 0;
};

using TextureName = Name<Kind::Texture>;
using BufferName = Name<Kind::Buffer>;
using VertexArrayName = Name<Kind::VertexArray>;
using FramebufferName = Name<Kind::Framebuffer>;
using RenderbufferName = Name<Kind::Renderbuffer>;

}   // namespace engine::gl
