/*
 * Lets an adventure script run in a test with nothing drawn. The setters for text, images and tips
 * drop what they get, the waiting methods return a default-made task, and the getters for images,
 * modal and movie give null. The blocker flag is the one thing it remembers.
 */
#pragma once

#include <functional>

#include "game/story/script/IAdventureUIFacade.h"

// A page without widgets: every line is read at once, and the first answer is given.
class QuietPage : public IAdventureUIFacade {
 public:
  void SetMessage(int32_t, const std::string&, const std::string&, const std::string&, bool,
                  const std::string&) override {}
  engine::Task<> DoWaitMessage() override { return {}; }
  void SetFullMessage(int32_t, const std::string&, const std::string&) override {}
  void ClearFullMessage() override {}
  void ShowMessage(bool) override {}
  void ShowMenu(bool) override {}
  void SetTitle(const std::string&) override {}
  ImageEx* GetFadeImage() override { return nullptr; }
  // The answer comes inside the call and is 0 whatever the list holds, even if it is empty. The
  // caller must have its state ready before it calls.
  void SetChoices(const std::vector<std::string>&, const engine::Callback<void(int32_t)>& on_select) override {
    on_select(0);
  }

  void SetViewItem(int32_t) override {}
  engine::Task<> DoViewItem() override { return {}; }
  void SetCardImage(int32_t, int32_t) override {}
  void SetTipsImage(int32_t, bool) override {}
  engine::Task<> DoWaitTapImage() override { return {}; }
  void SetTipsSize(const engine::Vector2&) override {}
  void SetTipsPos(const engine::Vector2&) override {}
  void SetTipsImageParent(int32_t) override {}
  void SetSpriteImage(const AssetPath&) override {}
  SplitAlphaImage* GetSpriteImage() override { return nullptr; }
  void SetSpriteImageParent(int32_t) override {}
  // Nothing is loaded, so the callback runs before this returns and whoever waits for the picture
  // can go on.
  void SetCardFullImage(int32_t, bool, bool, const engine::Callback<void()>& on_load) override { on_load(); }

  IAdventureModal* GetModal() override { return nullptr; }
  void SetPriorityModal(int32_t) override {}
  void SetCanvasSortID(int32_t) override {}
  int32_t GetCanvasSortID() override { return 0; }
  void PlayVoice(const std::string&) override {}
  bool blockerFlag() override { return isBlocking; }
  void SetBlockerFlag(bool is_blocking) override { isBlocking = is_blocking; }

  ZunMovie* movieData() override { return nullptr; }
  void SetMovieData(ZunMovie*) override {}
  RawImageEx* GetMovieImage() override { return nullptr; }
  void OnStopMovie() override {}

  // Blocking until SetBlockerFlag says otherwise.
  bool isBlocking = true;
};
