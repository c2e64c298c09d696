#pragma once

#include <string>

#include "shared/dialogs/CommonDialog.h"

class QelWebView;

// The base of dialogs that hold a web page. The device draws the page above the game's screen, where the view's
// rectangle lies.
class WebDialog : public CommonDialog {
 public:
  engine::Ref<QelWebView> web_WebView;
  int32_t beforeSortingOrder = -1;
  bool isDownloadMenu = false; // it opened over the download screens
  std::string url;

  void OnPageStart() override;
  void OnLateFrame() override;
  engine::Task<> OnFinalize(PageEvent& ev) override;

  COMPONENT_CLASS(WebDialog, CommonDialog)

 protected:
  // An empty text is none; a path of this device is a file, whatever was said.
  void StartWebView(const std::string& html, bool isLocalHTML, bool isVisible);
  void LoadAgain();
  void SetDownloadMenu(bool isOpen);
  void PlaceWebView();

  // What the page asks the game for; see engine::WebView.
  virtual std::vector<std::string> MessageWords() const { return {}; }
  virtual void onHookLoadRequest(const std::string& message) = 0;
  virtual void onShouldStartLoad(const std::string& /*url*/) {}
  virtual void onDidFinishLoad(const std::string& url) = 0;

 private:
  bool isOpen_ = false;
};
