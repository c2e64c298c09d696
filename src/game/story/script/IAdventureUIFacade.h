#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "assets/files/AssetPath.h"
#include "engine/base/Callback.h"
#include "engine/math/Vectors.h"
#include "engine/tasks/Task.h"
#include "ui/WidgetClasses.h"

class IAdventureModal;
class ZunMovie;

// The page as scripts see it. Its widgets are null where the page has none. Every callback is called once, at once
// where nothing happens, and at the latest when what it waits for has gone.
class IAdventureUIFacade {
 public:
  // What is said
  virtual void SetMessage(int32_t talk_id, const std::string& name, const std::string& text,
                          const std::string& voice_name, bool need_mouth_ctrl, const std::string& cmds) = 0;
  virtual engine::Task<> DoWaitMessage() = 0;
  virtual void SetFullMessage(int32_t talk_id, const std::string& text, const std::string& voice_name) = 0;
  virtual void ClearFullMessage() = 0;
  virtual void ShowMessage(bool is_show) = 0;
  virtual void ShowMenu(bool is_show) = 0;
  virtual void SetTitle(const std::string& title) = 0;
  virtual ImageEx* GetFadeImage() = 0;
  // Up to three; an empty one has no button. on_select gets the index.
  virtual void SetChoices(const std::vector<std::string>& choices,
                          const engine::Callback<void(int32_t)>& on_select) = 0;

  // Pictures. Of two layers 1 is the one in front, 0 the one behind.
  virtual void SetViewItem(int32_t item_id) = 0;
  virtual engine::Task<> DoViewItem() = 0;
  virtual void SetCardImage(int32_t image_id, int32_t log_image_id) = 0;
  virtual void SetTipsImage(int32_t tips_id, bool is_show_bg) = 0;
  virtual engine::Task<> DoWaitTapImage() = 0;
  virtual void SetTipsSize(const engine::Vector2& size) = 0;
  virtual void SetTipsPos(const engine::Vector2& pos) = 0;
  virtual void SetTipsImageParent(int32_t target) = 0;
  virtual void SetSpriteImage(const AssetPath& asset_path) = 0;
  virtual SplitAlphaImage* GetSpriteImage() = 0;
  virtual void SetSpriteImageParent(int32_t target) = 0;
  virtual void SetCardFullImage(int32_t image_id, bool is_limit_break_max, bool is_show_effect,
                                const engine::Callback<void()>& on_load) = 0;

  virtual IAdventureModal* GetModal() = 0;
  virtual void SetPriorityModal(int32_t target) = 0; // 1: above all of the page, 0: just below the message window
  virtual void SetCanvasSortID(int32_t sort_id) = 0;
  virtual int32_t GetCanvasSortID() = 0;
  virtual void PlayVoice(const std::string& voice_name) = 0;
  virtual bool blockerFlag() = 0; // whether the page keeps touches from those below it
  virtual void SetBlockerFlag(bool is_blocking) = 0;

  virtual ZunMovie* movieData() = 0; // the movie that plays
  virtual void SetMovieData(ZunMovie* movie) = 0;
  virtual RawImageEx* GetMovieImage() = 0;
  virtual void OnStopMovie() = 0;

 protected:
  ~IAdventureUIFacade() = default;
};
