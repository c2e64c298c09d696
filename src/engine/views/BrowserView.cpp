/*
 * Shows web pages that a separate program draws, as a texture on a raw image. Orders go out as
 * words through browser_, and each Step hears what came back: a question whether an address may be
 * opened, the arrival of a page, the end of its loading, or a new picture. Clicks, drags and
 * scrolling are turned from screen points into scaled places on the view and sent the same way.
 * When the program has ended, Step marks the view as failed, disconnects itself and calls onLost.
 */
#include "engine/views/BrowserView.h"

#include <cmath>
#include <cstdio>

#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "engine/objects/World.h"
#include "engine/text/Numbers.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/PointerEventData.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/RawImage.h"

namespace engine {

void BrowserView::OnCreated() {
  WebView::OnCreated();
  image_ = &Object().Add<RawImage>();
  image_->SetEnabled(false); // what the game shows meanwhile is seen until a page is there
  steps_ = World::Current().onNetwork.Connect({this, &BrowserView::Step});
}

// Orders

void BrowserView::Open(const Page& page) {
  // Size and agent are sent ahead of the page, so that the program has them when it gets the order
  // to load.
  TellSize();
  if (!userAgent.empty()) browser_.Tell("agent", userAgent);
  if (page.address == NoAddress) {
    browser_.Tell("html", page.html);
  } else if (!page.body.empty()) {
    browser_.Tell("post", page.address + "\n" + page.body);
  } else {
    browser_.Tell("load", page.address);
  }
}

// The page may be another one by the time that it arrives.
void BrowserView::EvaluateJS(const std::string& script) {
  browser_.Tell("script", PageAddress() + "\n" + script);
}

void BrowserView::PushKeyEvent(Key key) {
  browser_.Tell("key", key == Key::Backspace ? "BackSpace" : key == Key::Left ? "Left" : "Right");
}

void BrowserView::CloseKeyboard() {
  Device::Current().SetTyping(false);
  EvaluateJS("document.activeElement && document.activeElement.blur()");
}

void BrowserView::TellSize() {
  const float scale = Canvas::Above(Object())->ScaleFactor();
  // In pixels of the screen: 400 by 300 at a scale of 1.5 is told as "600 450".
  const Vector2 size = Rectangle().Size() * scale;
  const std::string told = std::to_string(std::lround(size.x)) + " " + std::to_string(std::lround(size.y));
  // Step comes here again and again, so a size is sent only when it differs from the last one.
  if (told == toldSize_) return;
  toldSize_ = told;
  browser_.Tell("size", told);
  browser_.Tell("zoom", ToText(scale));
}

// News

void BrowserView::Step() {
  if (Object().IsActive()) TellSize();
  for (const BrowserProcess::Message& message : browser_.Hear()) Take(message);
  // Asked after the messages are taken, because Hear can return the last ones and end the process
  // in the same call.
  if (browser_.IsRunning()) return;
  LogWarning("browser", "it has ended");
  hasFailed_ = true;
  steps_.Disconnect();
  onLost();
}

void BrowserView::Take(const BrowserProcess::Message& message) {
  int width = 0, height = 0;
  if (message.word == "ask") {
    // The question gets one answer either way. An address that TakeMessage accepts is meant for
    // the game, so the browser is refused it as a page.
    browser_.Tell(!TakeMessage(message.text) && MayLeadTo(message.text) ? "allow" : "refuse");
  } else if (message.word == "page") {
    // Own only while it is the very address that was asked for; a link that leads on from there
    // makes it a foreign page.
    Arrive({.address = message.text, .isOwn = AskedFor().isOwn && message.text == AskedFor().address});
  } else if (message.word == "finished") {
    onDidFinishLoad(PageAddress());
  } else if (message.word == "picture" && std::sscanf(message.text.c_str(), "%d %d", &width, &height) == 2) {
    ShowPicture(width, height);
    // Sent once ShowPicture has returned, when the shared memory is no longer being read.
    browser_.Tell("seen");
  }
}

// To the web, and to files in the folder of the one that the game gave.
bool BrowserView::MayLeadTo(const std::string& address) const {
  if (!address.starts_with(FileScheme)) return true;
  const std::string& given = AskedFor().address;
  return given.starts_with(FileScheme) && address.starts_with(given.substr(0, given.rfind('/') + 1));
}

// Its rows go down, its pixels are blue, green, red.
void BrowserView::ShowPicture(int width, int height) {
  const std::span<const std::byte> shared = browser_.Picture();
  // The numbers come from the other process, and a larger picture would be read past the end of
  // the shared memory. 4096 by 2304 fills it exactly.
  if (width < 1 || height < 1 || size_t(width) * size_t(height) * 4 > shared.size()) return;
  const size_t row = size_t(width) * 4;
  pixels_.resize(row * size_t(height));
  for (size_t y = 0; y < size_t(height); y++) {
    // Turns the picture upside down: of 600 rows, y = 0 reads row 599 and y = 599 reads row 0.
    const std::byte* from = shared.data() + (size_t(height) - 1 - y) * row;
    std::byte* to = pixels_.data() + y * row;
    for (size_t x = 0; x < row; x += 4) {
      // Swaps blue and red, and makes each pixel opaque whatever its fourth byte was.
      to[x] = from[x + 2];
      to[x + 1] = from[x + 1];
      to[x + 2] = from[x];
      to[x + 3] = std::byte(0xFF);
    }
  }
  // While the size stays the same the texture is kept and only its pixels are replaced.
  if (!picture_ || picture_->Width() != width || picture_->Height() != height) {
    picture_ = std::make_unique<Texture>(width, height);
    image_->SetTexture(picture_.get());
  }
  picture_->SetPixels(pixels_);
  // A picture can come before any page has arrived; the image then stays hidden.
  image_->SetEnabled(!PageAddress().empty());
}

// Fingers

std::string BrowserView::PlaceOf(const PointerEventData& pointer) const {
  const Vector2 point = Rectangle().ScreenToLocal(pointer.position, nullptr).value_or(Vector2(0));
  const float scale = Canvas::Above(Object())->ScaleFactor();
  // The sign of y is turned because places on the page count downwards.
  return ToText(point.x * scale) + " " + ToText(-point.y * scale);
}

void BrowserView::OnPointerClick(PointerEventData& pointer) {
  // A drag has already scrolled the page, so letting go must not press a link as well.
  if (pointer.dragging) return;
  Device::Current().SetTyping(true); // it may be a field
  browser_.Tell("click", PlaceOf(pointer));
}

void BrowserView::Scroll(const PointerEventData& pointer, const Vector2& lines) {
  browser_.Tell("scroll", PlaceOf(pointer) + " " + ToText(lines.x) + " " + ToText(lines.y));
}

void BrowserView::OnDrag(PointerEventData& pointer) {
  constexpr float lineHeight = 40; // of the engine's scrolling, in pixels
  // A move of (-20, 80) gives 0.5 lines across and 2 down, so that the page follows the finger.
  Scroll(pointer, Vector2(-pointer.delta.x, pointer.delta.y) / lineHeight);
}

void BrowserView::OnScroll(PointerEventData& pointer) {
  Scroll(pointer, Vector2(pointer.scrollDelta.x, -pointer.scrollDelta.y));
}

} // namespace engine
