/*
 * Builds a shader program from a vertex and a fragment source, looks up where each shared value
 * lives in it, and sends values there. The locations are asked for once, in the constructor, and
 * the Set methods only index into them. The file-wide inUse remembers which program was bound
 * last, so that repeated Use calls cost nothing. Set writes into whatever program is bound, so Use
 * has to come first.
 */
#include "engine/render/gl/program.h"

#include <epoxy/gl.h>

#include "engine/base/enums.h"
#include "engine/base/log.h"
#include "engine/render/gl/context.h"
#include "engine/render/gl/names.h"

namespace engine::gl {

namespace {

// Null means that the binding is unknown, which makes the next Use bind again.
const Program* inUse = nullptr;

// The version has to open the text, so the sources passed in must not bring their own. ES has no
// default precision for floats in fragment shaders, nor for shadow samplers.
std::string Header() {
    if (IsDesktop()) return "#version 330 core\n";
    return "#version 300 es\nprecision highp float;\nprecision highp int;\nprecision highp sampler2DShadow;\n";
}

unsigned Compile(GLenum kind, const std::string& name, const std::string& source) {
    const std::string text = Header() + source;
    const char* start = text.c_str();
    const unsigned shader = glCreateShader(kind);
    glShaderSource(shader, 1, &start, nullptr);
    glCompileShader(shader);
    GLint fine = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &fine);
    if (!fine) {
        std::string problem(2000, '\0');
        GLsizei length = 0;
        glGetShaderInfoLog(shader, static_cast<GLsizei>(problem.size()), &length, problem.data());
        problem.resize(static_cast<std::size_t>(length));
        Log::Error("The shader {0} does not compile: {1}", name, problem);
    }
    return shader;
}

}   // namespace

Program::Program(const std::string& name, const std::string& vertex, const std::string& fragment) : context(ContextNumber()) {
    program = glCreateProgram();
    const std::array shaders{Compile(GL_VERTEX_SHADER, name, vertex), Compile(GL_FRAGMENT_SHADER, name, fragment)};
    for (const unsigned shader : shaders) glAttachShader(program, shader);
    glLinkProgram(program);
    for (const unsigned shader : shaders) {   // the program has its own copy by now
        glDetachShader(program, shader);
        glDeleteShader(shader);
    }
    GLint fine = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &fine);
    if (!fine) Log::Error("The shader {0} does not link.", name);
    // The spelling of each enumerator is the name of the uniform, so renaming one means renaming
    // it in the shaders. A shader without that uniform gets -1, which OpenGL silently ignores when
    // it is set.
    for (std::size_t i = 0; i < locations.size(); ++i)
        locations[i] = fine ? glGetUniformLocation(program, std::string(EnumName(static_cast<Value>(i))).c_str()) : -1;
    // The samplers are written into the bound program: picture reads texture unit 0, shadowMap
    // unit 1.
    Use();
    Set(Value::picture, 0);
    Set(Value::shadowMap, 1);
}

Program::~Program() {
    // A later Program may get the same address, and its first Use would then skip the binding.
    if (inUse == this) inUse = nullptr;
    // In another context the same number may belong to somebody else's program.
    if (context == ContextNumber()) glDeleteProgram(program);
}

void Program::Use() {
    if (inUse != this) glUseProgram(program);
    inUse = this;
}

void Program::Set(Value value, int number) { glUniform1i(Location(value), number); }
void Program::Set(Value value, float number) { glUniform1f(Location(value), number); }
void Program::Set(Value value, const Vec4& vector) { glUniform4fv(Location(value), 1, &vector.x); }
void Program::Set(Value value, const Mat4& matrix) { glUniformMatrix4fv(Location(value), 1, GL_FALSE, &matrix[0].x); }
void Program::Set(Value value, std::span<const Vec4> vectors) {
    if (!vectors.empty()) glUniform4fv(Location(value), static_cast<GLsizei>(vectors.size()), &vectors.front().x);
}

void ForgetProgram() { inUse = nullptr; }

}   // namespace engine::gl
