#pragma once

#include <string>
#include <string_view>

#include "engine/base/Callback.h"
#include "engine/base/Replaceable.h"

class TextAsset;
struct WebDialogFlags;

// Shows web pages and comics inside the game. This class has no pages and answers at once, for tests and tools; the
// page system puts one in its place.
class WebScreens : public engine::Tracked, public engine::Replaceable<WebScreens> {
 public:
  using Closed = engine::Callback<void()>;

  // Whether the address answers.
  virtual void CheckURLAccess(const std::string& /*url*/, const engine::Callback<void(bool isThere)>& callback) {
    callback(true);
  }
  virtual void OpenSystemBrowser(const std::string& /*title*/, const std::string& /*url*/, const Closed& onClosed,
                                 const WebDialogFlags& /*flags*/, const std::string& /*html*/) {
    onClosed();
  }
  virtual void OpenSystemMessage(const std::string& /*message*/, const Closed& onClosed) { onClosed(); }

  // The archive of a comic, null when there is none.
  virtual void LoadComic(const std::string& /*name*/,
                         const engine::Callback<void(const TextAsset* archive)>& callback) {
    callback(nullptr);
  }
  virtual void OpenSystemComic(const std::string& /*url*/, const Closed& onClosed, const WebDialogFlags& /*flags*/,
                               const std::string& /*html*/, const Closed& /*not_found_page*/) {
    onClosed();
  }
};
