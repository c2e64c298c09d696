#pragma once

#include <functional>

#include "ui/navigation/Page.h"

// Small pages that the header's menu opens.

// What the player has agreed to, and other legal pages.
class MenuAgreementPopup : public Page {
 public:
  engine::Ref<engine::SceneObject> go_LawBtn;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT(MenuAgreementPopup, Page, go_LawBtn)
};

// Fetches all data of the game, or repairs it.
class MenuDataPopup : public Page {
 public:
  bool OnEvent(PageEvent& ev) override;

  COMPONENT(MenuDataPopup, Page)
};

// The game's pages on the web, its opening and its comic.
class MenuWebsitePopup : public Page {
 public:
  static constexpr const char* OPMOVIE_SCRIPT_NAME = "op_move_play_script";

  // A page that plays a movie of its own.
  struct IMoviePage {
    virtual void PauseMovie() = 0;
    virtual void ResumeMovie() = 0;
  };
  static void EnumerateMoviePage(const std::function<void(IMoviePage& page)>& func);

  bool OnEvent(PageEvent& ev) override;

  COMPONENT(MenuWebsitePopup, Page)

 private:
  void PlayOpening();
};
