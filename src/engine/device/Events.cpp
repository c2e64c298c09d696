/*
 * Turns the events SDL has queued into calls on Input, Screen and Application. PumpEvents begins
 * the input frame and then drains the queue through Tell, which picks a helper by the type of the
 * event. Touches and the left mouse button both end in Input::TellTouch, with positions converted
 * to screen pixels counted from the lower left. Window and app events refresh the screen's size or
 * change whether the application is paused and focused. The finger numbers are kept in a static
 * list, so a finger has the same number from one frame to the next.
 */
#include "engine/device/Events.h"

#include <algorithm>
#include <utility>
#include <vector>

#include <SDL.h>

#include "engine/device/Application.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"

namespace engine {
namespace {

Key ToKey(SDL_Keycode code) {
  auto within = [code](SDL_Keycode first, SDL_Keycode last) { return code >= first && code <= last; };
  // Counts on both enumerations having the same order without gaps: SDLK_c is two after SDLK_a, so
  // it becomes two after Key::A, which is Key::C. Reordering Key would break this silently.
  auto from = [code](Key key, SDL_Keycode first) { return Key(int(key) + int(code - first)); };
  if (within(SDLK_a, SDLK_z)) return from(Key::A, SDLK_a);
  if (within(SDLK_0, SDLK_9)) return from(Key::Digit0, SDLK_0);
  if (within(SDLK_F1, SDLK_F12)) return from(Key::F1, SDLK_F1);
  static constexpr std::pair<SDL_Keycode, Key> others[] = {
      {SDLK_ESCAPE, Key::Escape}, {SDLK_AC_BACK, Key::Escape},
      {SDLK_RETURN, Key::Enter},  {SDLK_KP_ENTER, Key::Enter},
      {SDLK_TAB, Key::Tab},       {SDLK_SPACE, Key::Space},
      {SDLK_DELETE, Key::Delete}, {SDLK_BACKSPACE, Key::Backspace},
      {SDLK_LEFT, Key::Left},     {SDLK_RIGHT, Key::Right},
      {SDLK_UP, Key::Up},         {SDLK_DOWN, Key::Down},
      {SDLK_HOME, Key::Home},     {SDLK_END, Key::End},
      {SDLK_PAGEUP, Key::PageUp}, {SDLK_PAGEDOWN, Key::PageDown},
      {SDLK_LSHIFT, Key::Shift},  {SDLK_RSHIFT, Key::Shift},
      {SDLK_LCTRL, Key::Control}, {SDLK_RCTRL, Key::Control},
      {SDLK_LALT, Key::Alt},      {SDLK_RALT, Key::Alt},
  };
  auto found = std::ranges::find(others, code, &std::pair<SDL_Keycode, Key>::first);
  // Keys not listed still reach Input, all sharing the one place of Key::Unknown.
  return found == std::end(others) ? Key::Unknown : found->second;
}

// SDL names fingers by numbers of any size; here each gets the lowest one that is free.
int FingerOf(SDL_FingerID id, bool isOver) {
  // Marks a place whose finger was lifted. Places are reused and not erased, since erasing one
  // would renumber the fingers after it.
  constexpr SDL_FingerID none = -1;
  static std::vector<SDL_FingerID> fingers;
  auto found = std::ranges::find(fingers, id);
  if (found == fingers.end()) found = std::ranges::find(fingers, none);
  if (found == fingers.end()) found = fingers.insert(fingers.end(), none);
  *found = isOver ? none : id;
  // A lifted finger still gets its own number here, though its place is free already. With fingers
  // 70 and 71 at 0 and 1, lifting 70 returns 0, and a new finger 90 then gets 0 while 71 stays 1.
  return int(found - fingers.begin());
}

void TellTouch(const SDL_TouchFingerEvent& event, TouchPhase phase) {
  if (event.touchId == SDL_MOUSE_TOUCHID) return; // told as the mouse
  const Screen& screen = Screen::Current();
  // SDL gives touches as fractions of the window, downwards: y = 0.25 on a screen 720 high becomes
  // 540 from below.
  Vector2 position(event.x * float(screen.width), (1 - event.y) * float(screen.height));
  Input::Current().TellTouch(FingerOf(event.fingerId, phase == TouchPhase::Ended), phase, position);
}

// The window counts in its own units, downwards; the screen in pixels, upwards.
Vector2 ToScreen(SDL_Window* window, int x, int y) {
  const Screen& screen = Screen::Current();
  int width = screen.width, height = screen.height;
  // Without a window the sizes stay those of the screen, so the scale below is 1 and only y is
  // turned over.
  if (window) SDL_GetWindowSize(window, &width, &height);
  // In a window of 800 by 450 units on 1600 by 900 pixels, the point 100, 100 becomes 200, 700.
  // The lower bound of 1 keeps a window without extent from dividing by zero.
  return {float(x) * float(screen.width) / float(std::max(width, 1)),
          float(screen.height) - float(y) * float(screen.height) / float(std::max(height, 1))};
}

void TellMouse(uint32_t window, uint32_t device, int x, int y, TouchPhase phase) {
  if (device == SDL_TOUCH_MOUSEID) return; // told as a touch already
  // MouseFinger is negative and FingerOf counts from 0, so the mouse never shares a number with a
  // finger.
  Input::Current().TellTouch(MouseFinger, phase, ToScreen(SDL_GetWindowFromID(window), x, y));
}

void TellMouseButton(const SDL_MouseButtonEvent& event, TouchPhase phase) {
  if (event.button == SDL_BUTTON_LEFT) TellMouse(event.windowID, event.which, event.x, event.y, phase);
}

// SDL knows of no notches: the whole window is safe.
void UpdateScreen(SDL_Window* window) {
  if (!window) return;
  int width = 0, height = 0;
  SDL_GetWindowSizeInPixels(window, &width, &height);
  Screen& screen = Screen::Current();
  // A window that reports no extent leaves the last good size in place, so that nobody has to
  // reckon with an empty screen.
  if (width > 0 && height > 0) screen.Resize(width, height);
  float density = 0;
  if (SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(window), &density, nullptr, nullptr) == 0) screen.density = density;
}

void SetAway(bool isAway) {
  // Only on leaving: keys and fingers released while the client is away may never be reported, and
  // would seem held after the return.
  if (isAway) Input::Current().LetGo();
  Application::Current().SetPaused(isAway);
  Application::Current().SetFocused(!isAway);
}

// On a phone, what is not in front is out of sight. Players go on watching a window behind another one.
#if defined(__ANDROID__) || defined(__IPHONEOS__)
constexpr bool isSeenBehindOthers = false;
#else
constexpr bool isSeenBehindOthers = true;
#endif

void TellWindow(const SDL_WindowEvent& event) {
  UpdateScreen(SDL_GetWindowFromID(event.windowID));
  switch (event.event) {
    case SDL_WINDOWEVENT_FOCUS_GAINED:
      return Application::Current().SetFocused(true);
    case SDL_WINDOWEVENT_FOCUS_LOST:
      // The release of a key goes to the window that has the focus now, so what is held must be
      // let go here, even where the application goes on counting as focused.
      Input::Current().LetGo();
      if (!isSeenBehindOthers) Application::Current().SetFocused(false);
      return;
    case SDL_WINDOWEVENT_MINIMIZED:
      return SetAway(true);
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_MAXIMIZED:
      return SetAway(false);
  }
}

void Tell(const SDL_Event& event) {
  Input& input = Input::Current();
  switch (event.type) {
    case SDL_FINGERDOWN:
      return TellTouch(event.tfinger, TouchPhase::Began);
    case SDL_FINGERMOTION:
      return TellTouch(event.tfinger, TouchPhase::Moved);
    case SDL_FINGERUP:
      return TellTouch(event.tfinger, TouchPhase::Ended);
    case SDL_MOUSEBUTTONDOWN:
      return TellMouseButton(event.button, TouchPhase::Began);
    case SDL_MOUSEBUTTONUP:
      return TellMouseButton(event.button, TouchPhase::Ended);
    case SDL_MOUSEMOTION: {
      const SDL_MouseMotionEvent& moved = event.motion;
      return TellMouse(moved.windowID, moved.which, moved.x, moved.y, TouchPhase::Moved);
    }
    case SDL_MOUSEWHEEL:
      return input.TellWheel({event.wheel.preciseX, event.wheel.preciseY});
    case SDL_KEYDOWN:
      return input.TellKey(ToKey(event.key.keysym.sym), true);
    case SDL_KEYUP:
      return input.TellKey(ToKey(event.key.keysym.sym), false);
    case SDL_TEXTINPUT:
      return input.TellText(event.text.text);
    case SDL_TEXTEDITING:
      return input.TellComposition(event.edit.text);
    case SDL_TEXTEDITING_EXT: // too long for the other one
      input.TellComposition(event.editExt.text);
      // SDL leaves this text to the receiver to free. TellComposition has copied it by now.
      return SDL_free(event.editExt.text);
    case SDL_WINDOWEVENT:
      return TellWindow(event.window);
    case SDL_APP_WILLENTERBACKGROUND:
      return SetAway(true);
    case SDL_APP_DIDENTERFOREGROUND:
      return SetAway(false);
    case SDL_APP_LOWMEMORY:
      return Application::Current().LowMemory.Emit();
    case SDL_APP_TERMINATING:
    case SDL_QUIT:
      return Application::Current().Quit();
  }
}

} // namespace

void PumpEvents() {
  // Must come before the events: it clears what belongs to the last frame and would wipe out news
  // told earlier.
  Input::Current().BeginFrame();
  if (!SDL_WasInit(SDL_INIT_EVENTS)) return;
  for (SDL_Event event; SDL_PollEvent(&event);) Tell(event);
}

} // namespace engine
