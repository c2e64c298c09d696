/*
 * Loads the present box and its history page by page, and receives presents out of the box.
 * Replies for both lists go through Take, which joins a page to what is loaded. Receiving starts
 * from loaded presents: the last receipt is forgotten, the request is sent, and its reply fills
 * the receipt and shrinks the box. The caution text is made from that receipt, so it fits only
 * once the reply is there.
 */
#include "game/missions/PresentManager.h"

#include <algorithm>
#include <ranges>

#include "data/tables/TextTables.h"
#include "game/session/MaintenanceManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/ConstGen.h"
#include "records/SvErr.h"
#include "records/methods/Shops.h"
#include "ui/navigation/PageManager.h"

namespace {

// A page that comes again takes the place of what was there from it on.
void Take(PresentManager::List& list, int32_t page, int32_t pageMax, const std::vector<proto::PresentInfo>& presents) {
  // Pages count from 0: if one held 50, page 2 would keep the first 100 and replace the rest. A
  // negative page replaces everything.
  const auto before = size_t(std::max(page, 0)) * ConstGen::PresentBoxNumOfPage;
  if (list.presents.size() > before) list.presents.resize(before);
  for (const auto& present : presents) list.presents.push_back(std::make_shared<proto::PresentInfo>(present));
  list.pageNow = page;
  list.pageMax = pageMax;
}

template <class Request>
void Ask(const Request& request, bool isQuiet,
         const engine::Callback<void(std::shared_ptr<typename Request::Reply>)>& receive, const Refused& warning) {
  if (isQuiet) return SocialsvProtoGen::SendQuietly(request, receive, warning);
  SocialsvProtoGen::Send(request, receive, warning);
}

} // namespace

void PresentManager::SendGetList(int32_t page, const Done& success, const Refused& warning, bool isQuiet) {
  const auto receive = [this, success](std::shared_ptr<proto::GetPresentListReceiveData> reply) {
    // Must come before the loop, since FindPresent looks in the box.
    Take(box, reply->page_now, reply->page_max, reply->presents);
    for (const auto& present : reply->presents) {
      const bool hasLetter = !present.is_popup.empty() && present.is_popup.front() > 0;
      // The insert succeeds only for an id that is new to the set, so fetching a page again
      // doesn't queue its letters twice.
      if (hasLetter && shownPopups_.insert(present.presentid).second) {
        // The box's own object is queued, not a copy from the reply.
        presentPopupList_.push_back(FindPresent(present.presentid));
      }
    }
    success();
  };
  Ask(proto::GetPresentListSendData{page}, isQuiet, {this, receive}, warning);
}

void PresentManager::SendGetHistoryList(int32_t page, const Done& success, const Refused& warning, bool isQuiet) {
  const auto receive = [this, success](std::shared_ptr<proto::GetPresentHistoryReceiveData> reply) {
    const bool isFull = reply->presents.size() >= ConstGen::PresentBoxNumOfPage; // no other page has one behind it
    // A page that isn't full is made the last one: page 3 gets a pageMax of 4, and hasMore() finds
    // 3 + 1 < 4 false.
    Take(history, reply->page_now, isFull ? reply->page_max : reply->page_now + 1, reply->presents);
    success();
  };
  Ask(proto::GetPresentHistorySendData{page}, isQuiet, {this, receive}, warning);
}

// Takes from the back, so the letter that was queued last comes first.
PresentManager::Present PresentManager::TakePopup() {
  if (presentPopupList_.empty()) return nullptr;
  const Present last = presentPopupList_.back();
  presentPopupList_.pop_back();
  return last;
}

PresentManager::Present PresentManager::FindPresent(int64_t presentid) const {
  const auto found =
      std::ranges::find(box.presents, presentid, [](const Present& present) { return present->presentid; });
  return found != box.presents.end() ? *found : nullptr;
}

void PresentManager::SendGetPresentFromIndex(int32_t index, const Received& success, const Refused& warning) {
  // A bad index sends nothing and leaves the earlier receipt as it was.
  if (index < 0 || size_t(index) >= box.presents.size()) return warning(0, "error");
  ForgetReceipt();
  // A reply can come without the present in it, so success is told whether anything was really
  // received.
  SendGetPresent({box.presents[size_t(index)]->presentid}, {this, [this, success] { success(!receiveList.empty()); }},
                 warning);
}

void PresentManager::SendGetPresentAll(bool ignoreStamina, const Done& success, const Refused& warning) {
  ForgetReceipt();
  isIgnoreStamina = ignoreStamina;
  std::vector<int64_t> ids;
  // The page is cut off before stamina is left out, so the request can be smaller than a page;
  // later presents don't fill the gaps.
  for (const Present& present : box.presents | std::views::take(ConstGen::PresentBoxNumOfPage)) {
    if (!isIgnoreStamina || present->reward.type != RewardType::Stamina) ids.push_back(present->presentid);
  }
  // With nothing to ask for it still counts as a success, with an empty receipt.
  ids.empty() ? success() : SendGetPresent(ids, success, warning);
}

void PresentManager::ForgetReceipt() {
  receiveList.clear();
  receiveErrorCodes.clear();
  receiveRequestNum = 0;
}

// What is received leaves the box at once; pages that have moved up by that are still to come.
void PresentManager::SendGetPresent(const std::vector<int64_t>& ids, const Done& success, const Refused& warning) {
  std::vector<Present> wanted; // the box may be fetched anew meanwhile
  // Each id must be loaded, since isReceived reads through these pointers. Both callers take their
  // ids from the box itself.
  for (const int64_t id : ids) wanted.push_back(FindPresent(id));
  const auto receive = [this, success, wanted](std::shared_ptr<proto::GetPresentReceiveData> reply) {
    receiveRequestNum = wanted.size();
    const std::set<int64_t> received(reply->received_presentids.begin(), reply->received_presentids.end());
    const auto isReceived = [&](const Present& present) { return received.contains(present->presentid); };
    std::ranges::copy_if(wanted, std::back_inserter(receiveList), isReceived);
    std::erase_if(box.presents, isReceived);
    // Back to the last whole page. With 50 to a page and 120 left, 120 / 50 - 1 gives 1; page 2
    // then replaces the 20 loose ones. Less than one page gives -1, so page 0 is next.
    if (box.hasMore()) box.pageNow = int32_t(box.presents.size() / ConstGen::PresentBoxNumOfPage) - 1;
    receiveErrorCodes = reply->received_error_codes;
    success();
  };
  SocialsvProtoGen::Send(proto::GetPresentSendData{ids}, {this, receive}, warning);
}

std::string PresentManager::GetCautionMessageByReceiveErrorCodes(int32_t textOffset) const {
  constexpr int32_t usual = 3;
  constexpr std::pair<SvErr, int32_t> cautions[] = {{SvErr::ItemInventoryOver, usual},
                                                    {SvErr::UserLimitedPointStaminaOver, usual},
                                                    {SvErr::PresentBoxGetExpired, 5},
                                                    {SvErr::GuildNotJoinWarn, 7}};
  // Asked for 10 and received 7, it tells of 3. An offset of 1 picks the text for all at once,
  // here 4 instead of 3.
  std::string text = Words("present_items_get", textOffset + usual, int(receiveRequestNum - receiveList.size()));
  for (const auto& [code, key] : cautions) {
    // The usual reasons are covered by the first text. Each of the others adds one line, however
    // often its code came.
    if (key == usual || std::ranges::count(receiveErrorCodes, int32_t(code)) == 0) continue;
    text += "\n" + Words("present_items_get", textOffset + key);
  }
  return text;
}

bool PresentManager::OnEventToPresent(PageEvent& ev) {
  if (!MaintenanceManager::instance()->IsSelectContentUnderMaintenance(ContentType::Presentbox)) return false;
  ev.name.clear();
  PageManager::instance()->OpenSystemTopMaintenanceContent({}, true);
  return true;
}
