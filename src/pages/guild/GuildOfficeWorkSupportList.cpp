/*
 * Lists the orders that other members want help with and opens the money shortcut for one or
 * several of them. OnPretreat turns the requests into one entry for each order. SupportOne and
 * SupportAll pass their choice to ToShortcut, which keeps it in selectSupportList_; once the
 * manager's flag isCompletSendSupportList is up, OnFrame takes those entries out. isSendSupport_
 * remembers that for Back, which then gives the event a GuildSupportListChanged.
 */
#include "pages/guild/GuildOfficeWorkSupportList.h"

#include <algorithm>
#include <tuple>

#include "data/player/ServerConstants.h"
#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "engine/ui/graphics/Text.h"
#include "game/guild/GuildManager.h"
#include "game/shops/MoneyShortcutStart.h"
#include "pages/guild/GuildStarts.h"
#include "records/methods/GuildChat.h"
#include "records/player/ServerConst.h"
#include "shared/icons/PlayerFace.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/WrittenText.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(GuildOfficeWorkSupportList, lst_MemberList, btn_AllRecv, go_AllRecv, go_DisableAllRecv,
                 go_EmptyMessage, txt_RecvCount)
COMPONENT_FIELDS(GuildOfficeWorkSupportListItem, img_CharacterIcon, txt_UserName, txt_OrderName, btn_Base, txt_PlayTime,
                 go_Disable)

namespace {

// Without constants this gives a default ServerConstInfo, so UpdateList needs no check for null.
proto::ServerConstInfo Constants() {
  const auto* constants = ServerConstants();
  return constants ? *constants : proto::ServerConstInfo();
}

} // namespace

// Neither info nor index is checked here: OnPretreat makes both from the same request, and they
// have to stay a pair.
int64_t GuildOfficeWorkSupportList::SupportData::orderId() const {
  return info->orders[index].office_work_orderid;
}

int32_t GuildOfficeWorkSupportList::SupportData::completeTime() const {
  return info->orders[index].complete_time;
}

engine::Task<> GuildOfficeWorkSupportList::OnPretreat(PageEvent& ev) {
  if (const auto reply = ev.Take<GuildSupportListStart>().list) {
    for (const auto& request : reply->office_work_support_requests) {
      // A request with three orders becomes three entries with index 0, 1 and 2. Their pointers
      // share ownership with the reply, so the request lives as long as an entry does.
      for (size_t i = 0; i < request.orders.size(); i++) requests_.push_back({{reply, &request}, i});
    }
  }
  // Earlier completion times come first; at the same time the negated id puts the higher one in
  // front, so orders 5 and 8 that both end at 100 stand as 8, 5.
  std::ranges::stable_sort(requests_, {},
                           [](const SupportData& data) { return std::tuple(data.completeTime(), -data.orderId()); });
  UpdateList();
  return {};
}

void GuildOfficeWorkSupportList::UpdateList() {
  Show(go_AllRecv, !requests_.empty());
  Show(go_EmptyMessage, requests_.empty());
  // A remainder below zero is shown as 0.
  SetText(txt_RecvCount, std::to_string(std::max(Guilds().rewardReceiveRremain, 0)) + "/" +
                             std::to_string(Constants().office_work_guild_support_reward_daily_receive_max));
  const auto fill = [this](GuildOfficeWorkSupportListItem& row, int index) {
    if (index >= 0 && size_t(index) < requests_.size()) row.Setup(requests_[size_t(index)], index);
  };
  FillList<GuildOfficeWorkSupportListItem>(lst_MemberList, int(requests_.size()), this, fill);
}

bool GuildOfficeWorkSupportList::isAllTimeOutRequest() const {
  // An empty list counts as timed out too, since none_of holds when there is nothing to test.
  return std::ranges::none_of(requests_,
                              [](const SupportData& data) { return SvTime::Available(int64_t(data.completeTime())); });
}

// The shortcut tells when the player has helped, or came too late.
void GuildOfficeWorkSupportList::OnFrame() {
  // The exchange lowers the flag as it reads it, so the entries are removed once and not again in
  // the next frame.
  if (std::exchange(Guilds().isCompletSendSupportList, false)) RemoveSupported();
  // Asked in each frame because orders can run out while the page is open.
  Show(go_DisableAllRecv, isAllTimeOutRequest());
}

void GuildOfficeWorkSupportList::RemoveSupported() {
  // Taking the list out leaves null behind, so a second call returns at once.
  const auto supported = std::exchange(selectSupportList_, nullptr);
  if (!supported) return;
  std::erase_if(requests_, [&supported](const SupportData& data) {
    return std::ranges::any_of(*supported, [&data](const proto::GuildOfficeWorkSupportInfo& support) {
      // Both ids have to match: when order 7 of user 3 was helped with, an order 7 of user 4 would
      // stay.
      return support.userid == data.info->userid && support.office_work_orderid == data.orderId();
    });
  });
  isSendSupport_ = true;
  UpdateList();
}

bool GuildOfficeWorkSupportList::OnEvent(PageEvent& ev) {
  static const PageActions<GuildOfficeWorkSupportList> actions{{"Support", &GuildOfficeWorkSupportList::SupportOne},
                                                               {"AllSupport", &GuildOfficeWorkSupportList::SupportAll},
                                                               {"[BACK]", &GuildOfficeWorkSupportList::Back}};
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

bool GuildOfficeWorkSupportList::SupportOne(PageEvent& ev) {
  // An id outside the list returns true, which ends the event without opening anything.
  return ev.id < 0 || size_t(ev.id) >= requests_.size() || ToShortcut(ev, {requests_[size_t(ev.id)]});
}

// As many as still bring thanks; without any left, some all the same.
bool GuildOfficeWorkSupportList::SupportAll(PageEvent& ev) {
  if (isAllTimeOutRequest()) return ShowBelt("guild_jv_support", 1), true;
  constexpr int32_t withoutThanks = 10;
  const int32_t thanked = Guilds().rewardReceiveRremain;
  // With 8 entries and 3 thanks left this takes the first 3; with none left it takes min(8, 10) =
  // 8. The bound by size keeps the end iterator within the vector.
  const size_t count = std::min(requests_.size(), size_t(thanked >= 1 ? thanked : withoutThanks));
  return ToShortcut(ev, {requests_.begin(), requests_.begin() + int64_t(count)});
}

// The hall gets its data anew when something has changed here.
bool GuildOfficeWorkSupportList::Back(PageEvent& ev) {
  if (isSendSupport_ || isAllTimeOutRequest()) ev.Give(GuildSupportListChanged{});
  return false;
}

bool GuildOfficeWorkSupportList::ToShortcut(PageEvent& ev, const std::vector<SupportData>& chosen) {
  // A fresh list for each opening, shared with the shortcut, so that RemoveSupported later knows
  // which orders were meant.
  selectSupportList_ = std::make_shared<Supports>();
  for (const SupportData& data : chosen) selectSupportList_->push_back({data.info->userid, data.orderId()});
  return MoneyShortcutStart{.target = MoneyShortcutTarget::JV_SUPPORT, .thing = selectSupportList_}.Open(
      ev, "ToOfficeWorkMoneyShortCut");
}

// A row

void GuildOfficeWorkSupportListItem::Setup(const GuildOfficeWorkSupportList::SupportData& data, int32_t index) {
  completeTime_ = data.completeTime();
  SetWritten(txt_UserName, data.info->name);
  SetText(txt_OrderName, data.info->orders[data.index].name);
  // The index comes back as the event's id in SupportOne, so the list has to be filled anew
  // whenever requests_ changes, as UpdateList does.
  btn_Base->clickEventID = index;
  ShowPlayerFace(img_CharacterIcon, data.info->profile_cardid);
  UpdateTime();
}

void GuildOfficeWorkSupportListItem::UpdateTime() {
  engine::TimeSpan remain;
  const bool isRunning = SvTime::Remain(int64_t(completeTime_), remain);
  Show(go_Disable, !isRunning);
  SetUsable(btn_Base, isRunning);
  if (!isRunning) return;
  // Hours aren't wrapped at a day: with 26 hours, 5 minutes and 9 seconds left the row shows
  // 26:05:09.
  const auto hours = int32_t(remain.TotalHours());
  SetText(txt_PlayTime, engine::Format("{0:D2}:{1:D2}:{2:D2}", hours, remain.Minutes(), remain.Seconds()));
}
