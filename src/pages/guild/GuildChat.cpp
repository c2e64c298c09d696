/*
 * Keeps a scrolling list in step with the lines that the guild manager holds, and looks after the
 * input field, the stamp palette and the manage mode around it. Setup comes first: it connects the
 * handlers and empties the list. After that AddChats appends the entries that the manager has
 * beyond the rows, and AddChat puts each row under the last one. Both rely on the running
 * positions, which go back to 0 whenever the rows are cleared. Places are counted downwards from 0
 * to Bottom(), and the decisions about following, jumping and the bottom button compare with that.
 */
#include "pages/guild/GuildChat.h"

#include <algorithm>

#include "data/player/ServerConstants.h"
#include "engine/base/Hold.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Image.h"
#include "game/guild/GuildManager.h"
#include "pages/guild/GuildChatListItems.h"
#include "pages/guild/GuildStampList.h"
#include "records/data/Guilds.h"
#include "records/player/ServerConst.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/WrittenText.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/InputFieldEx.h"
#include "ui/widgets/NameField.h"

COMPONENT_FIELDS(GuildChat, go_ChatMaintenance, go_ManageButtonOn, go_ManageButtonOff, go_ManageLineOn,
                 go_ManageLineOff, btn_ChatManageButton, go_DisableChatManageButton, lst_ChatList, rt_ChatList,
                 cmp_GuildStampList, txt_ChatEdit, btn_ChatEdit, btn_BottomButton, img_BottomButton,
                 scrollBottomCheckInterval, defaluteAlpha, disableAlpha)

engine::Task<> GuildChat::Setup() {
  lst_ChatList->elementSnapCheckListener = this;
  Hide(go_ChatMaintenance);
  Hide(go_DisableChatManageButton);
  co_await cmp_GuildStampList->Setup();
  RefuseEmoji(*txt_ChatEdit);
  typed_ = txt_ChatEdit->onValueChanged.Connect({this, [this](const std::string&) { OnChatEditValueChanged(); }});
  submitted_ = txt_ChatEdit->onSubmit.Connect({this, &GuildChat::SendByKey});
  fitted_ = lst_ChatList->onRowsFitted.Connect({this, &GuildChat::FitRows});
  // The flag lives in the manager and not here, so it is set once to make it agree with the
  // buttons.
  SetChatManageMode(false);
  InitChatList();
}

// The list

void GuildChat::InitChatList() {
  ClearRows();
  ResetInputText();
}

void GuildChat::ClearRows() {
  Hide(btn_BottomButton);
  lst_ChatList->ClearElements();
  lst_ChatList->ApplyElements();
  // AddChat puts the next row at chatListPos_, so the positions must go with the rows, or the new
  // ones would begin below a gap.
  chatListTotalSize_ = chatListPos_ = chatUnreadPos_ = {0, 0};
  ScrollTo(0);
}

// How far it can scroll; not above 0 when all of it is seen.
float GuildChat::Bottom() const {
  // Rows of 1500 in a viewport of 600 give 900; rows of 400 give -200.
  return chatListTotalSize_.y - lst_ChatList->viewportSize().y;
}

// Takes the place as it is, so callers keep it within range. Momentum and a running glide are
// ended first, or they would carry the list away again.
void GuildChat::ScrollTo(float place) {
  lst_ChatList->StopMovement();
  lst_ChatList->EndFocus();
  lst_ChatList->content->SetAnchoredPosition({0, place});
  lst_ChatList->SetViewDirty();
}

void GuildChat::GlideToBottom() {
  constexpr float seconds = 0.25f;
  if (Bottom() > 0) lst_ChatList->SetFocus(engine::Vector2(0, Bottom()), seconds);
}

// After a reload, or for another guild, the manager has other lines.
bool GuildChat::ShowsBeginningOf(const std::vector<ChatData>& chat) const {
  const auto& shown = lst_ChatList->elements;
  if (shown.empty()) return true;
  // Looks only at the last row: with 30 rows it compares entry 29, and by the object itself, not
  // by its contents. That is enough as long as the manager only appends.
  return shown.size() <= chat.size() &&
         shown.back().obj.GetShared<proto::GuildChatInfo>() == chat[shown.size() - 1].info;
}

void GuildChat::AddChats(GuildChatFocus focus) {
  const auto& chat = Guilds().chatList();
  if (!ShowsBeginningOf(chat)) ClearRows();
  const size_t shown = lst_ChatList->elements.size();
  // Force goes on even without new entries, because it still has to glide to the end.
  if (shown == chat.size() && focus != GuildChatFocus::Force) return;
  // A glide always leads to the end.
  const bool wasAtEnd =
      lst_ChatList->isFocusing() || lst_ChatList->elementViewPosition().y >= Bottom() - scrollBottomCheckInterval;
  // The place had to be compared before this loop, since new rows raise Bottom(). With Bottom() at
  // 900 and an interval of 10, a place of 892 counts as the end; after a row of 80 Bottom() is 980
  // and it no longer would.
  for (size_t i = shown; i < chat.size(); i++) AddChat(chat[i]);
  lst_ChatList->ApplyElements(chatListTotalSize_);
  if (shown == 0) return FocusChatUnread(); // they have just come
  const bool follows = focus == GuildChatFocus::Force || (focus == GuildChatFocus::Auto && wasAtEnd);
  if (follows) GlideToBottom();
}

void GuildChat::AddChat(const ChatData& chat_data) {
  const auto kind = int32_t(chat_data.modelType);
  engine::Vector2 size = lst_ChatList->GetModelElementSize(kind);
  const auto& models = lst_ChatList->elementModels;
  auto* model = size_t(kind) < models.size() && models[size_t(kind)] ? models[size_t(kind)]->As<GuildChatListItemBase>()
                                                                     : nullptr;
  // The height must be known before the row is placed, so the template measures the text. Without
  // a fitting template the row keeps the model's own size.
  if (model) size.y += model->ExtraHeightFor(*chat_data.info);
  // Taken before chatListPos_ moves on, so it is the top edge of this row; a later row of this
  // kind replaces it.
  if (chat_data.modelType == GuildChatRow::Line) chatUnreadPos_ = chatListPos_;
  lst_ChatList->AddElement(kind, chatListTotalSize_, chatListPos_, 0, chat_data.info, size);
  chatListPos_.y += size.y;
}

void GuildChat::RefleshChat(bool is_reload, const Refused& cb_failure) {
  // The place is noted when the call is made, before anything is cleared. AddChats then finds an
  // empty list and jumps to the unread line, so ScrollTo has to come after it. Bottom() may be
  // negative, and std::clamp needs an upper bound not below the lower one.
  const Done rebuild(this, [this, place = lst_ChatList->elementViewPosition().y] {
    ClearRows();
    AddChats(GuildChatFocus::None);
    ScrollTo(std::clamp(place, 0.0f, std::max(Bottom(), 0.0f)));
    lst_ChatList->UpdateImmediate();
  });
  if (!is_reload) return rebuild();
  Guilds().ClearChatData();
  Guilds().PollChatList(rebuild, cb_failure);
}

void GuildChat::UpdateChatList() {
  lst_ChatList->RefreshAllInstance();
}

std::shared_ptr<const proto::GuildChatInfo> GuildChat::LineAt(int32_t row) const {
  const auto& shown = lst_ChatList->elements;
  if (row < 0 || size_t(row) >= shown.size()) return nullptr;
  const auto line = shown[size_t(row)].obj.GetShared<proto::GuildChatInfo>();
  return line && line->chatid != 0 && !line->msg.empty() ? line : nullptr;
}

// Scrolling

void GuildChat::FocusChatBottom() {
  if (!btn_BottomButton || btn_BottomButton->Interactable()) GlideToBottom();
}

void GuildChat::FocusChatUnread() {
  const float unread = chatUnreadPos_.y;
  // With Bottom() at 900, an unread place of 640 is used as it is, while 950 or 0 leads to the
  // end.
  if (Bottom() > 0) ScrollTo(unread > 0 && unread < Bottom() ? unread : Bottom());
}

void GuildChat::CheckScroll() {
  const bool isAtRest = !lst_ChatList->IsDragging();
  // Nothing is touched unless dragging has begun or ended since the last call.
  if (!btn_BottomButton || btn_BottomButton->Interactable() == isAtRest) return;
  btn_BottomButton->SetInteractable(isAtRest);
  if (!img_BottomButton) return;
  engine::Color color = img_BottomButton->GetColor();
  color.a = isAtRest ? defaluteAlpha : disableAlpha;
  img_BottomButton->SetColor(color);
}

void GuildChat::SnapCheckDynamicElements(DynamicElements& elements) {
  Show(btn_BottomButton, elements.elementViewPosition().y < Bottom() - scrollBottomCheckInterval);
}

// In a lower window, too, the end stays in sight for who has read on to it.
void GuildChat::OnRectSizeChanged() {
  // The end is read from the bottom button, which SnapCheckDynamicElements hides there, and not
  // from the place, because Bottom() changes with the viewport.
  const bool isAtEnd = btn_BottomButton && !btn_BottomButton->Object().IsActiveSelf();
  if (isAtEnd && lst_ChatList && Bottom() > 0) ScrollTo(Bottom());
}

// Texts break elsewhere.
void GuildChat::FitRows() {
  const size_t shown = lst_ChatList->elements.size();
  const auto& chat = Guilds().chatList();
  // The entries are read by row number, so rows that no longer match the manager are left for
  // AddChats to replace.
  if (shown == 0 || !ShowsBeginningOf(chat)) return;
  // ClearRows won't do here: it hides the bottom button, which OnRectSizeChanged below would take
  // for being at the end.
  lst_ChatList->ClearElements();
  chatListTotalSize_ = chatListPos_ = chatUnreadPos_ = {0, 0};
  for (size_t i = 0; i < shown; i++) AddChat(chat[i]);
  lst_ChatList->ApplyElements(chatListTotalSize_);
  OnRectSizeChanged();
}

bool GuildChat::IsUpdateChat() const {
  constexpr float restingSpeed = 10; // squared
  const engine::Vector2& velocity = lst_ChatList->velocity;
  // The dot product is the squared speed: 3 gives 9 and counts as resting, 4 gives 16 and doesn't.
  return !Guilds().isChatManageMode && dot(velocity, velocity) < restingSpeed;
}

void GuildChat::SetChatManageMode(bool enable) {
  Guilds().isChatManageMode = enable;
  Show(go_ManageButtonOn, enable);
  Show(go_ManageLineOn, enable);
  Show(go_ManageButtonOff, !enable);
  Show(go_ManageLineOff, !enable);
}

// What the player writes

const std::string& GuildChat::inputText() const {
  return txt_ChatEdit->GetText();
}

void GuildChat::ResetInputText() {
  txt_ChatEdit->SetText("");
  OnChatEditValueChanged();
}

// While others have to wait the button only looks so: it tells why.
void GuildChat::OnChatEditValueChanged() {
  const bool isBlank = IsBlank(inputText());
  if (btn_ChatEdit) btn_ChatEdit->SetInteractable(!isBlank);
  ZunUIUtility::ShowButtonDisable(btn_ChatEdit.Get(), isBlank || bDisableChatSend);
}

void GuildChat::SendByKey() {
  if (btn_ChatEdit && btn_ChatEdit->IsInteractable() && PageManager::instance()->isQuiet())
    btn_ChatEdit->SendClickEvent();
}

engine::Task<> GuildChat::OnChatSendInterval() {
  const auto* constants = ServerConstants();
  {
    // The inner block ends the flag before the last call below, which would otherwise draw the
    // button as waiting still.
    const engine::ScopedValue<bool> waits(bDisableChatSend, true);
    OnChatEditValueChanged();
    co_await engine::UnscaledSeconds(constants ? constants->guildchat_submit_interval : 0);
  }
  OnChatEditValueChanged();
}

// Stamps

void GuildChat::OpenStampMenu(const Done& unbusy) {
  if (cmp_GuildStampList->isStampOpen) return;
  SetChatManageMode(false);
  // The rows read the manage mode only when they are refreshed, so this takes their buttons away.
  UpdateChatList();
  lst_ChatList->StopMovement();
  cmp_GuildStampList->OpenStampMenu(unbusy, {this, &GuildChat::UpdateChatListSize});
}

void GuildChat::CloseStampMenu(const Done& unbusy, const Done& cb) {
  if (!cmp_GuildStampList->isStampOpen) return unbusy();
  cmp_GuildStampList->UnselectStamp();
  lst_ChatList->StopMovement();
  cmp_GuildStampList->CloseStampMenu(unbusy, {this, &GuildChat::UpdateChatListSize}, cb);
}

// The list ends where the palette begins, and what was said last stays in sight.
void GuildChat::UpdateChatListSize() {
  const engine::Vector2 former = rt_ChatList->OffsetMin();
  const float height = cmp_GuildStampList->Height();
  if (former.y == height) return;
  // If the lower edge rises from 100 to 400, a place of 900 becomes 1200: the window loses 300 at
  // the bottom, so the rows move up by as much. The clamp comes after the new offset, as Bottom()
  // depends on it.
  const float place = lst_ChatList->elementViewPosition().y + height - former.y;
  rt_ChatList->SetOffsetMin({former.x, height});
  ScrollTo(std::clamp(place, 0.0f, std::max(Bottom(), 0.0f)));
}

bool GuildChat::IsOutChatScreen(const engine::Vector2& position) const {
  return cmp_GuildStampList->IsOutChatScreen(position, rt_ChatList);
}

// Maintenance

bool GuildChat::isChatMaintenance() const {
  return go_ChatMaintenance && go_ChatMaintenance->IsActive();
}

void GuildChat::ChatWarningCallback(const Done& unbusy) {
  CloseStampMenu(unbusy);
  Show(go_ChatMaintenance);
  Hide(lst_ChatList);
  cmp_GuildStampList->SetDisableStampButton(true);
  SetUsable(txt_ChatEdit, false);
  SetChatManageMode(false);
  SetUsable(btn_ChatManageButton, go_DisableChatManageButton, false);
}
