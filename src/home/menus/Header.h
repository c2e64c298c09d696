#pragma once

#include <functional>
#include <string>
#include <vector>

#include "ui/pages/Page.h"

namespace engine {
class Text;
}

// The page above all pages of the main context: title, way back, menu.
class Header : public Page {
 public:
  // What a page asks of it before it is there: run once, when it is created.
  static inline std::vector<engine::Callback<void(Header&)>> onCreate;

  engine::Ref<engine::Text> txt_Title;
  bool existBackBtn = true;

  bool IsMenuOpen() const { return false; }
  bool IsValidBackButton() const { return existBackBtn; }
  void BeforeUpdate(const std::string& title, bool help, bool sub_tutorial, bool hide_title, bool is_home);
  void AfterUpdate() {}
  void ShowHeader(bool is_show, bool is_anime);

  void OnCreated() override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(Header, Page)
};
