#include "engine/render/gl/context.h"

#include <epoxy/egl.h>
#include <epoxy/gl.h>
#include <malloc.h>

#include "engine/base/text.h"
#include "engine/render/gl/device.h"

namespace engine::gl {

namespace {

unsigned contextNumber = 0, contextsSoFar = 0;
EGLDisplay display = EGL_NO_DISPLAY;
EGLContext context = EGL_NO_CONTEXT;   // none when a window owns it

void ContextOpened() {
    // A driver without a graphics card takes and returns megabytes for each frame. Memory that stays with the process
    // costs no page faults: a quarter of the time to draw a screen.
    mallopt(M_MMAP_THRESHOLD, 32 << 20);
    mallopt(M_TRIM_THRESHOLD, 64 << 20);
    mallopt(M_TOP_PAD, 16 << 20);
    contextNumber = ++contextsSoFar;
    ForgetState();
}

EGLDisplay FindDisplay() {
    // Without any window system first: a display that is set may belong to a machine that has none.
    if (epoxy_has_egl_extension(EGL_NO_DISPLAY, "EGL_MESA_platform_surfaceless")) {
        const EGLDisplay found = eglGetPlatformDisplayEXT(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr);
        if (found != EGL_NO_DISPLAY && eglInitialize(found, nullptr, nullptr)) return found;
    }
    const EGLDisplay found = eglGetDisplay(EGL_DEFAULT_DISPLAY);
    return found != EGL_NO_DISPLAY && eglInitialize(found, nullptr, nullptr) ? found : EGL_NO_DISPLAY;
}

EGLContext MakeContext(EGLenum dialect, EGLint major, EGLint minor, EGLint renderable, EGLConfig& config) {
    if (!eglBindAPI(dialect)) return EGL_NO_CONTEXT;
    const EGLint wanted[] = {EGL_SURFACE_TYPE, EGL_PBUFFER_BIT, EGL_RENDERABLE_TYPE, renderable, EGL_NONE};
    EGLint count = 0;
    if (!eglChooseConfig(display, wanted, &config, 1, &count) || count == 0) return EGL_NO_CONTEXT;
    const EGLint version[] = {EGL_CONTEXT_MAJOR_VERSION, major, EGL_CONTEXT_MINOR_VERSION, minor, EGL_NONE};
    return eglCreateContext(display, config, EGL_NO_CONTEXT, version);
}

bool MakeCurrent(EGLConfig config) {
    if (eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, context)) return true;
    // Older drivers want something to draw on, however small.
    const EGLint size[] = {EGL_WIDTH, 1, EGL_HEIGHT, 1, EGL_NONE};
    const EGLSurface surface = eglCreatePbufferSurface(display, config, size);
    return surface != EGL_NO_SURFACE && eglMakeCurrent(display, surface, surface, context);
}

}   // namespace

unsigned ContextNumber() { return contextNumber; }

bool OpenOffscreenContext(std::string& problem) {
    if (display == EGL_NO_DISPLAY) display = FindDisplay();
    if (display == EGL_NO_DISPLAY) return problem = "This machine has no graphics driver (EGL finds none).", false;
    EGLConfig config = nullptr;
    context = MakeContext(EGL_OPENGL_API, 3, 3, EGL_OPENGL_BIT, config);
    if (context == EGL_NO_CONTEXT) context = MakeContext(EGL_OPENGL_ES_API, 3, 0, EGL_OPENGL_ES3_BIT, config);
    if (context == EGL_NO_CONTEXT) return problem = "The graphics driver knows neither OpenGL 3.3 nor OpenGL ES 3.0.", false;
    if (!MakeCurrent(config)) {
        eglDestroyContext(display, context);
        context = EGL_NO_CONTEXT;
        return problem = "The graphics driver cannot draw without a window.", false;
    }
    ContextOpened();
    return true;
}

bool AdoptContext(std::string& problem) {
    const int version = epoxy_gl_version();
    if (version < (epoxy_is_desktop_gl() ? 33 : 30))
        return problem =
                   Format("The graphics driver is too old: it offers OpenGL {0}.{1}, the game needs 3.3.", version / 10, version % 10),
               false;
    ContextOpened();
    return true;
}

void CloseContext() {
    contextNumber = 0;
    if (context == EGL_NO_CONTEXT) return;
    eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
    eglDestroyContext(display, context);
    context = EGL_NO_CONTEXT;
    // The display stays: ending it unloads the driver, whose memory the leak checker can then no longer name.
}

void ReturnMemory() {
    if (!IsDesktop() || epoxy_gl_version() >= 41 || epoxy_has_gl_extension("GL_ARB_ES2_compatibility")) glReleaseShaderCompiler();
    malloc_trim(0);
}

bool IsDesktop() { return epoxy_is_desktop_gl(); }
bool HasWindow() { return contextNumber && context == EGL_NO_CONTEXT; }

std::string DescribeContext() {
    const auto text = [](GLenum what) { return std::string(reinterpret_cast<const char*>(glGetString(what))); };
    return text(GL_RENDERER) + ", OpenGL " + text(GL_VERSION);
}

}   // namespace engine::gl
