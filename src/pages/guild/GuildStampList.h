#pragma once

#include <cstdint>

#include "engine/tasks/Task.h"
#include "shared/quests/StampSlideMenu.h"

// A stamp of the palette. Its button sends its index.
class GuildStampListItem : public StampSlideMenuListItem {
 public:
  void Show(const StampRow* stamp);

  COMPONENT(GuildStampListItem, StampSlideMenuListItem)
};

// The palette of stamps below the guild's chat, which opens and closes it. The first tap chooses a stamp, the second
// sends it; the page carries out both.
class GuildStampList : public engine::Component {
 public:
  using Done = engine::Callback<void()>;

  engine::Ref<DynamicList> lst_StampList;
  engine::Ref<engine::RectTransform> rt_StampList; // all that it covers
  engine::Ref<engine::SceneObject> go_EmptyStampList;
  engine::Ref<ButtonEx> btn_Stamp; // beside what the player writes: opens and closes it
  engine::Ref<engine::SceneObject> go_StampBase;
  engine::Ref<SwitcherGroup> tgl_StampTag; // the text on a tab is the category of its stamps
  int32_t historyTabIndex = 0;

  bool isStampOpen = false;
  int32_t selectStampIndex = -1; // among GuildManager's stampViewList

  engine::Task<> Setup();
  // The callbacks run when it has come or gone, updateChatListSize after the others have seen that.
  void OpenStampMenu(const Done& unbusy, const Done& updateChatListSize);
  void CloseStampMenu(const Done& unbusy, const Done& updateChatListSize, const Done& cb);
  void ResetStampParam(); // it is gone at once
  bool IsPlayingTween() const;
  float Height() const; // as much of it as is seen now

  void UpdateStampList(int32_t tab_index);
  void SelectStamp(int32_t index);
  void UnselectStamp();

  void SetDisableStampButton(bool disable);
  // Whether a point of the screen lies beside the palette, the button and the chat.
  bool IsOutChatScreen(const engine::Vector2& position, const engine::Ref<engine::RectTransform>& rt_chat) const;

  COMPONENT_CLASS(GuildStampList, Component)

 private:
  engine::Task<> DoSelectStamp(int32_t index);
  void Play(const engine::Ref<TweenGroup>& motion, const engine::Ref<TweenGroup>& opposite, const Done& then);

  engine::Ref<TweenGroup> twn_StampIn_, twn_StampOut_;
  bool isStampFocus_ = false; // the list moves to the chosen one
  engine::TaskHandle select_;
  engine::Connection scrolled_;
};
