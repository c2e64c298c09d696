#include "pages/guild/GuildChat.h"

#include "engine/ui/RectTransform.h"
#include "pages/guild/GuildStampList.h"

COMPONENT_FIELDS(GuildChat, cmp_GuildStampList, rt_ChatList)

engine::Task<> GuildChat::Setup() {
  Object().SetActive(false); // the panel stays empty until the talk can be shown
  co_return;
}

engine::Task<> GuildChat::OnChatSendInterval() {
  co_return;
}
