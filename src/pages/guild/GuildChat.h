#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Callback.h"
#include "engine/math/Vectors.h"
#include "engine/objects/SceneObject.h"
#include "engine/tasks/Task.h"

class GuildStampList;
namespace engine {
class RectTransform;
}

// How the chat scrolls when something new has been appended: not at all, when its end was in sight, or at any rate.
enum class GuildChatFocus : int32_t { None, Auto, Force };

// The talk of the guild on its top page, which tells it what the player does and asks the server.
class GuildChat : public engine::Component {
 public:
  using Done = engine::Callback<void()>;
  using Refused = engine::Callback<void(int64_t code, const std::string& text)>;

  engine::Ref<GuildStampList> cmp_GuildStampList;
  engine::Ref<engine::RectTransform> rt_ChatList;

  engine::Task<> Setup();

  // The list shows what GuildManager has of the chat.
  void InitChatList() {} // empties it
  void AddChats(GuildChatFocus) {}
  void RefleshChat(bool /*is_reload*/, const Refused&) {}
  void UpdateChatList() {} // the rows in sight
  void FocusChatBottom() {}
  void FocusChatUnread() {}
  void CheckScroll() {}                       // each frame
  bool IsUpdateChat() const { return false; } // nothing speaks against asking for news
  void SetChatManageMode(bool /*enable*/) {}

  // What the player writes
  bool bDisableChatSend = false; // somebody has just sent something
  std::string inputText() const { return ""; }
  void ResetInputText(const std::string& /*text*/ = "") {}
  engine::Task<> OnChatSendInterval();

  // The stamps below the list. The callbacks run when the palette has come or gone, `cb` only when it was open.
  void OpenStampMenu(const Done& unbusy) { unbusy(); }
  void CloseStampMenu(const Done& unbusy, const Done& /*cb*/ = {}) { unbusy(); }
  void UpdateChatListSize() {}
  bool IsOutChatScreen(const engine::Vector2& /*position*/) const { return false; }

  bool isChatMaintenance() const { return false; }
  void ChatWarningCallback(const Done& unbusy) { unbusy(); } // the server says that it has begun

  COMPONENT_CLASS(GuildChat, Component)
};
