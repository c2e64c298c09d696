#pragma once

#include "shared/web/WebDialog.h"

// Shows a comic made of web pages. It plays music and sounds, tells its page, and closes itself. Where somebody waits
// for its first page, it stays hidden until that is there.
class CommonComic : public WebDialog {
 public:
  float timeout = 10; // seconds until the first page must be there
  engine::Callback<void()> notFoundPage;
  int32_t pageNo = -1; // the last one that the comic told

  engine::Task<> OnInitialize(PageEvent& ev) override;
  void OnPageStart() override;
  void OnFrame() override;

  COMPONENT_CLASS(CommonComic, WebDialog)

 protected:
  std::vector<std::string> MessageWords() const override;
  void onHookLoadRequest(const std::string& message) override;
  void onDidFinishLoad(const std::string& message) override;

 private:
  void ShowPage(int32_t number);

  float time_ = 0; // left to wait; nobody waits at 0
};
