#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Signal.h"
#include "engine/draw/Texture.h"
#include "engine/views/WebView.h"
#include "engine/web/HtmlPage.h"
#include "engine/web/WebRequest.h"

class ScrollRectEx;

namespace engine {
class RawImage;
} // namespace engine

// Shows what web pages say, in the game's own letters: headings, texts, lists, pictures and links that scroll. It is
// there on every device. It runs no scripts, so a page must make sense without them.
class WebReader : public engine::WebView {
 public:
  // As a tap on the link does. Pages of the web lead to the web only, files to those of their folder too.
  void Follow(const std::string& link);

  void OnCreated() override;
  void OnFrame() override;

  COMPONENT_CLASS(WebReader, WebView)

 protected:
  void Open(const Page& page) override;

 private:
  class Layout;

  std::string Resolve(const std::string& link) const;
  std::string OwnFile(const std::string& address) const;
  std::unique_ptr<engine::WebRequest> Ask(const Page& page) const;
  void ShowReply(const Page& page, engine::WebRequest& request);
  void ShowHtml(const Page& page, const std::string& html);
  void LoadPicture(const std::string& address, engine::Ref<engine::RawImage> image);
  void ShowPicture(const std::string& bytes, engine::RawImage& image);

  std::string ownFolder_; // files of the game may be read from there
  std::string next_;      // where the page sends on to
  std::unique_ptr<engine::WebRequest> request_;
  std::vector<std::unique_ptr<engine::WebRequest>> pictureRequests_;
  std::vector<std::unique_ptr<engine::Texture>> pictures_;
  std::vector<engine::Connection> links_;
  engine::Ref<engine::SceneObject> content_;
};
