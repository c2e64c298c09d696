#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/tasks/Task.h"
#include "net/social/Refused.h"
#include "ui/WidgetClasses.h"
#include "ui/lists/DynamicElements.h"

class GuildStampList;
struct ChatData;
namespace proto {
struct GuildChatInfo;
}

// How the chat scrolls when something new has been appended: not at all, when its end was in sight, or at any rate.
enum class GuildChatFocus : int32_t { None, Auto, Force };

// The talk of the guild on its top page, which tells it what the player does and asks the server. Its list has a row
// for each entry of GuildManager's chatList, in the same order.
class GuildChat : public engine::Component, public DynamicElements::IElementSnapCheck {
 public:
  using Done = engine::Callback<void()>;

  engine::Ref<engine::SceneObject> go_ChatMaintenance;
  engine::Ref<engine::SceneObject> go_ManageButtonOn, go_ManageButtonOff;
  engine::Ref<engine::SceneObject> go_ManageLineOn, go_ManageLineOff;
  engine::Ref<ButtonEx> btn_ChatManageButton;
  engine::Ref<engine::SceneObject> go_DisableChatManageButton;
  engine::Ref<DynamicElements> lst_ChatList;
  engine::Ref<engine::RectTransform> rt_ChatList;
  engine::Ref<GuildStampList> cmp_GuildStampList;
  engine::Ref<InputFieldEx> txt_ChatEdit;
  engine::Ref<ButtonEx> btn_ChatEdit; // sends it
  engine::Ref<ButtonEx> btn_BottomButton;
  engine::Ref<engine::Image> img_BottomButton;
  float scrollBottomCheckInterval = 10; // so near the end counts as there
  float defaluteAlpha = 1;              // of the button's picture
  float disableAlpha = 0.5f;            // and while somebody scrolls

  engine::Task<> Setup();

  // The list

  void InitChatList(); // empties it, and what the player has begun to write
  void AddChats(GuildChatFocus focus);
  // Builds it anew where it stands, after asking the server again with is_reload.
  void RefleshChat(bool is_reload, const Refused& cb_failure);
  void UpdateChatList(); // the rows in sight
  void FocusChatBottom();
  void FocusChatUnread();
  void CheckScroll();        // each frame
  bool IsUpdateChat() const; // nothing speaks against asking for news
  void SetChatManageMode(bool enable);
  // What that row shows; null for what the client itself has put there.
  std::shared_ptr<const proto::GuildChatInfo> LineAt(int32_t row) const;

  // What the player writes

  bool bDisableChatSend = false; // somebody has just sent something
  const std::string& inputText() const;
  void ResetInputText();
  engine::Task<> OnChatSendInterval();

  // The stamps below the list. The callbacks run when the palette has come or gone, `cb` only when it was open.

  void OpenStampMenu(const Done& unbusy);
  void CloseStampMenu(const Done& unbusy, const Done& cb = {});
  void UpdateChatListSize();
  bool IsOutChatScreen(const engine::Vector2& position) const;

  bool isChatMaintenance() const;
  void ChatWarningCallback(const Done& unbusy); // the server says that it has begun

  void SnapCheckDynamicElements(DynamicElements& elements) override;
  void OnRectSizeChanged() override;

  COMPONENT_CLASS(GuildChat, Component)

 private:
  void ClearRows();
  void AddChat(const ChatData& chat_data);
  void FitRows();
  bool ShowsBeginningOf(const std::vector<ChatData>& chat) const;
  float Bottom() const;
  void ScrollTo(float place);
  void GlideToBottom();
  void OnChatEditValueChanged();
  void SendByKey();

  engine::Vector2 chatListTotalSize_{0};
  engine::Vector2 chatListPos_{0};   // of the next row
  engine::Vector2 chatUnreadPos_{0}; // of the line above what is new
  engine::Connection typed_, submitted_, fitted_;
};
