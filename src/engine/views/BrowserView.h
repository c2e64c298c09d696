#pragma once

#include <memory>

#include "engine/base/Signal.h"
#include "engine/draw/Texture.h"
#include "engine/ui/EventHandlers.h"
#include "engine/views/BrowserProcess.h"
#include "engine/views/WebView.h"

namespace engine {

class RawImage;

// Shows web pages with all that belongs to them: looks, scripts, forms. The system's own engine makes the picture in a
// process of its own; fingers and keys are handed on to it.
class BrowserView : public WebView, public IPointerClickHandler, public IDragHandler, public IScrollHandler {
 public:
  // One has ended by itself before: then the next would do so too.
  static bool HasFailed() { return hasFailed_; }

  void EvaluateJS(const std::string& script) override;
  void RemoveAllCookies() override { browser_.Tell("forget"); }
  void PushKeyEvent(Key key) override;
  void PushStrKeyEvent(const std::string& character) override { browser_.Tell("type", character); }
  void CloseKeyboard() override;

  void OnCreated() override;
  void OnPointerClick(PointerEventData& pointer) override;
  void OnDrag(PointerEventData& pointer) override;
  void OnScroll(PointerEventData& pointer) override;

  COMPONENT(BrowserView, WebView)

 protected:
  void Open(const Page& page) override;

 private:
  void Step();
  void TellSize();
  void Take(const BrowserProcess::Message& message);
  bool MayLeadTo(const std::string& address) const;
  void ShowPicture(int width, int height);
  std::string PlaceOf(const PointerEventData& pointer) const;
  void Scroll(const PointerEventData& pointer, const Vector2& lines);

  static inline bool hasFailed_ = false;

  BrowserProcess browser_;
  Connection steps_;
  std::string toldSize_;
  std::unique_ptr<Texture> picture_;
  std::vector<std::byte> pixels_; // kept for its memory
  Ref<RawImage> image_;
};

} // namespace engine
