/*
 * Makes an OpenGL ES 3 context through EGL that needs no visible window. The constructor opens a
 * display, picks a configuration, makes a context and then a surface in memory, in that order, as
 * each step needs the one before. State owns the context and the surface and gives both back when
 * it goes. The static questions ask whichever context is current on the calling thread, whoever
 * made it.
 */
#include "engine/render/Graphics.h"

#include <EGL/egl.h>
#include <EGL/eglext.h>

#include <stdexcept>
#include <string_view>

#include "engine/render/Gl.h"

namespace skip {

struct Graphics::State {
  EGLDisplay display = EGL_NO_DISPLAY;
  EGLConfig config = nullptr;
  EGLContext context = EGL_NO_CONTEXT;
  EGLSurface window = EGL_NO_SURFACE;

  // With 0 for surfaces no kind of surface is asked for. EGL can succeed and still find nothing,
  // hence the look at the count.
  bool Choose(EGLint surfaces) {
    // Three bytes a colour, as in players' windows: others are drawn and copied in other ways.
    const EGLint wanted[] = {EGL_RENDERABLE_TYPE,
                             EGL_OPENGL_ES3_BIT,
                             EGL_SURFACE_TYPE,
                             surfaces,
                             EGL_BUFFER_SIZE,
                             24,
                             EGL_DEPTH_SIZE,
                             16,
                             EGL_NONE};
    EGLint found = 0;
    return eglChooseConfig(display, wanted, &config, 1, &found) && found > 0;
  }
  bool MakeWindow(int width, int height) {
    const EGLint size[] = {EGL_WIDTH, width, EGL_HEIGHT, height, EGL_NONE};
    const EGLSurface made = eglCreatePbufferSurface(display, config, size);
    if (made == EGL_NO_SURFACE || !eglMakeCurrent(display, made, made, context)) return false;
    // The old surface goes only once the new one is current, so a failure above leaves the window
    // as it was.
    if (window != EGL_NO_SURFACE) eglDestroySurface(display, window);
    window = made;
    return true;
  }

  // The display stays open: drivers do not forget all they know when it closes.
  ~State() {
    // Reached without a context when the constructor throws early: its state is destroyed all the
    // same.
    if (context == EGL_NO_CONTEXT) return;
    eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
    if (window != EGL_NO_SURFACE) eglDestroySurface(display, window);
    eglDestroyContext(display, context);
  }
};

namespace {
EGLDisplay OpenDisplay() {
  const auto open = reinterpret_cast<PFNEGLGETPLATFORMDISPLAYEXTPROC>(
      eglGetProcAddress("eglGetPlatformDisplayEXT"));
  EGLDisplay display = EGL_NO_DISPLAY;
  // This way needs no display server, but it is an extension, so its address has to be asked for.
  // If it is absent or fails, the default display gets its turn.
  if (open) display = open(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr);
  if (display != EGL_NO_DISPLAY && eglInitialize(display, nullptr, nullptr)) return display;
  display = eglGetDisplay(EGL_DEFAULT_DISPLAY);
  if (display != EGL_NO_DISPLAY && eglInitialize(display, nullptr, nullptr)) return display;
  throw std::runtime_error("no graphics: EGL finds no display");
}
}  // namespace

Graphics::Graphics(int width, int height) : state(std::make_unique<State>()) {
  state->display = OpenDisplay();
  eglBindAPI(EGL_OPENGL_ES_API);
  if (!state->Choose(EGL_PBUFFER_BIT) && !state->Choose(0))
    throw std::runtime_error("no graphics: EGL offers no OpenGL ES 3");
  const EGLint version[] = {EGL_CONTEXT_MAJOR_VERSION, 3, EGL_CONTEXT_MINOR_VERSION, 0, EGL_NONE};
  state->context = eglCreateContext(state->display, state->config, EGL_NO_CONTEXT, version);
  // If no surface can be made, the context is made current without one. The window then stays
  // EGL_NO_SURFACE, and Resize has nothing to do.
  if (state->context == EGL_NO_CONTEXT ||
      (!state->MakeWindow(width, height) &&
       !eglMakeCurrent(state->display, EGL_NO_SURFACE, EGL_NO_SURFACE, state->context)))
    throw std::runtime_error("no graphics: EGL makes no OpenGL ES 3 context without a window");
}

// The state is destroyed after this body, so the context still exists while the trash is emptied.
Graphics::~Graphics() { GlTrash::Empty(); }

void Graphics::Resize(int width, int height) {
  if (state->window != EGL_NO_SURFACE && !state->MakeWindow(width, height))
    throw std::runtime_error("no window can be made that large");
}

// Without a current context there is no version to tell, and the answer is null.
bool Graphics::Ready() { return glGetString(GL_VERSION) != nullptr; }

bool Graphics::Knows(std::string_view extension) {
  const auto* known = reinterpret_cast<const char*>(glGetString(GL_EXTENSIONS));
  return known && std::string_view(known).find(extension) != std::string_view::npos;
}

int Graphics::LargestTexture() {
  GLint side = 2048;  // every one takes that
  if (Ready()) glGetIntegerv(GL_MAX_TEXTURE_SIZE, &side);
  return side;
}

bool Graphics::InSoftware() {
  // Mesa's llvmpipe, which draws on the processor, gives its name here.
  const auto* name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  return name && std::string_view(name).find("llvmpipe") != std::string_view::npos;
}

}  // namespace skip
