#include "engine/draw/GraphicsContext.h"

#include <algorithm>
#include <array>
#include <stdexcept>
#include <string_view>

#include <SDL.h>
#include <dlfcn.h>
#include <epoxy/egl.h>

#include "engine/base/Log.h"
#include "engine/device/Screen.h"
#include "engine/draw/DrawStatistics.h"
#include "engine/draw/Gl.h"
#include "engine/draw/RenderTexture.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"

#if __has_feature(address_sanitizer)
#include <sanitizer/lsan_interface.h>
#endif

namespace engine {
namespace {

// Drivers keep some memory until the process ends, in ways that the leak checker can't tell from ours.
class DriverMemory {
 public:
#if __has_feature(address_sanitizer)
  DriverMemory() { __lsan_disable(); }
  ~DriverMemory() { __lsan_enable(); }
#else
  DriverMemory() {}
#endif
};

// The driver keeps finished shaders in a file that it maps into memory: where the disk has no room left for that,
// writing to it would end the client.
void SpareFullDisk() {
  constexpr int64_t enough = 64 << 20;
  const int64_t left = FreeSpace(CacheFolder());
  if (left < 0 || left >= enough) return;
  LogWarning("draw", "the disk is nearly full: the driver keeps no shaders");
  setenv("MESA_SHADER_CACHE_DISABLE", "true", 1);
}

// Epoxy searches the disk for this library with each function that it looks up, unless it is loaded already.
void SpareSearches() {
  dlopen("libGL.so.1", RTLD_LAZY);
}

// The driver that draws in software may free a lock while one of its threads still gives it back. On a busy machine
// that ends the client now and then. Without threads of its own it can't; in a window their speed counts for more.
void SpareDriverThreads() {
  setenv("LP_NUM_THREADS", "0", 0); // unless somebody has chosen
}

// The display is never terminated: the driver does not give back everything, and there is one for the whole run.
void OpenWithoutWindow() {
  DriverMemory kept;
  SpareFullDisk();
  SpareSearches();
  SpareDriverThreads();
  EGLDisplay display = eglGetPlatformDisplayEXT(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr);
  if (!display || !eglInitialize(display, nullptr, nullptr))
    throw std::runtime_error("no EGL display without a window");
  eglBindAPI(EGL_OPENGL_ES_API);
  const EGLint config[] = {EGL_RENDERABLE_TYPE, EGL_OPENGL_ES3_BIT, EGL_SURFACE_TYPE, 0, EGL_NONE};
  const EGLint version[] = {EGL_CONTEXT_MAJOR_VERSION, 3, EGL_NONE};
  EGLConfig chosen;
  EGLint count = 0;
  eglChooseConfig(display, config, &chosen, 1, &count);
  EGLContext context = count ? eglCreateContext(display, chosen, EGL_NO_CONTEXT, version) : EGL_NO_CONTEXT;
  if (!context || !eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, context)) {
    throw std::runtime_error("no OpenGL ES 3 without a window");
  }
}

void ShowIcon(SDL_Window* window, const std::string& path) {
  const std::optional<std::string> bytes = path.empty() ? std::nullopt : ReadFile(path);
  std::optional<Picture> icon = bytes ? Picture::Decode(*bytes) : std::nullopt;
  if (!icon) return;
  for (int low = 0, high = icon->height - 1; low < high; low++, high--) { // SDL counts them from the top
    const auto row = [&](int y) { return icon->pixels.begin() + y * icon->width; };
    std::swap_ranges(row(low), row(low + 1), row(high));
  }
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(icon->pixels.data(), icon->width, icon->height, 32,
                                                            4 * icon->width, SDL_PIXELFORMAT_RGBA32);
  SDL_SetWindowIcon(window, surface);
  SDL_FreeSurface(surface);
}

// Where no display answers, SDL would draw what nobody sees, unless it was told to.
bool HasDisplay() {
  const std::string_view driver = SDL_GetCurrentVideoDriver();
  if (SDL_getenv("SDL_VIDEODRIVER") || (driver != "offscreen" && driver != "dummy")) return true;
  const char* display = SDL_getenv("DISPLAY");
  SDL_SetError("there is no display%s%s", display ? " at " : "", display ? display : "");
  return false;
}

SDL_Window* OpenSdlWindow(const WindowSettings& settings) {
  DriverMemory kept;
  SpareFullDisk();
  SpareSearches();
  SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1"); // input methods show their proposals themselves
  SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
  SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0"); // the desktop keeps its effects
  SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");           // a click that brings the window to the front counts
  if (SDL_Init(SDL_INIT_VIDEO) != 0 || !HasDisplay()) return nullptr;
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
  uint32_t flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
  constexpr int anywhere = SDL_WINDOWPOS_CENTERED;
  SDL_Window* window =
      SDL_CreateWindow(settings.title.c_str(), anywhere, anywhere, settings.width, settings.height, flags);
  if (window && !SDL_GL_CreateContext(window)) {
    SDL_DestroyWindow(window);
    window = nullptr;
  }
  if (!window) return nullptr;
  SDL_GL_SetSwapInterval(1);
  SDL_SetWindowMinimumSize(window, settings.leastWidth, settings.leastHeight);
  ShowIcon(window, settings.icon);
  return window;
}

// Not those of the shader compiler: Shader tells them with the shader's name.
void LogDriverError(GLenum source, GLenum type, GLuint, GLenum, GLsizei, const char* text, const void*) {
  if (type == GL_DEBUG_TYPE_ERROR && source != GL_DEBUG_SOURCE_SHADER_COMPILER) LogError("draw", text);
}

bool DrawsInSoftware() {
  const std::string_view driver = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  return std::ranges::any_of(std::array{"llvmpipe", "softpipe", "SwiftShader", "Software"},
                             [driver](const char* name) { return driver.find(name) != driver.npos; });
}

} // namespace

GraphicsContext* GraphicsContext::current_ = nullptr;

GraphicsContext::GraphicsContext(void* window) : window_(window), isSlow_(window && DrawsInSoftware()) {
  glGetIntegerv(GL_MAX_TEXTURE_SIZE, &largestTexture_);
  if (epoxy_gl_version() >= 32) {
    glEnable(GL_DEBUG_OUTPUT);
    glEnable(GL_DEBUG_OUTPUT_SYNCHRONOUS);
    glDebugMessageCallback(LogDriverError, nullptr);
  }
  gl::Begin();
}

bool GraphicsContext::OpenWindow(const WindowSettings& settings) {
  if (current_) throw std::logic_error("drawing has begun without a window");
  SDL_Window* window = OpenSdlWindow(settings);
  if (!window) {
    LogError("draw", std::string("no window: ") + SDL_GetError());
    return false;
  }
  int width = 0, height = 0;
  SDL_GetWindowSizeInPixels(window, &width, &height);
  Screen::Current().Resize(width, height);
  current_ = new GraphicsContext(window);
  return true;
}

GraphicsContext& GraphicsContext::Current() {
  if (!current_) {
    OpenWithoutWindow();
    current_ = new GraphicsContext(nullptr);
  }
  return *current_;
}

RenderTexture* GraphicsContext::ScreenTexture() {
  if (window_) return nullptr;
  const Screen& screen = Screen::Current();
  if (!screen_ || screen_->Size() != screen.Size()) {
    screen_ = std::make_unique<RenderTexture>(screen.width, screen.height);
    screen_->SetName("screen");
  }
  return screen_.get();
}

Picture GraphicsContext::ReadScreen() const {
  Picture picture = RenderTarget().Read();
  for (Color32& pixel : picture.pixels) pixel.a = 255;
  return picture;
}

bool GraphicsContext::SavePicture(const std::string& path) const {
  std::string png = ReadScreen().EncodePng();
  if (png.empty()) LogError("draw", "the screen has no pixels to save");
  return !png.empty() && WriteFile(path, png);
}

void GraphicsContext::Present() {
  if (window_) {
    SDL_GL_SwapWindow(static_cast<SDL_Window*>(window_));
  } else {
    glFinish(); // nothing else keeps a fast loop from running ahead of the driver
  }
  RenderTexture::TrimPool();
  DrawStatistics::lastFrame = std::exchange(DrawStatistics::current, {});
}

} // namespace engine
