#include "game/missions/PresentManager.h"

#include <algorithm>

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
  const auto before = size_t(std::max(page, 0)) * ConstGen::PresentBoxNumOfPage;
  if (list.presents.size() > before) list.presents.resize(before);
  for (const auto& present : presents) list.presents.push_back(std::make_shared<proto::PresentInfo>(present));
  list.pageNow = page;
  list.pageMax = pageMax;
}

} // namespace

void PresentManager::SendGetList(int32_t page, const Done& success, const Refused& warning) {
  using Reply = proto::GetPresentListReceiveData;
  SocialsvProtoGen::Send(proto::GetPresentListSendData{page},
                         {this,
                          [this, success](std::shared_ptr<Reply> reply) {
                            Take(box, reply->page_now, reply->page_max, reply->presents);
                            for (const auto& present : reply->presents) {
                              const bool hasLetter = !present.is_popup.empty() && present.is_popup.front() > 0;
                              if (hasLetter && shownPopups_.insert(present.presentid).second) {
                                presentPopupList_.push_back(FindPresent(present.presentid));
                              }
                            }
                            success();
                          }},
                         warning);
}

void PresentManager::SendGetHistoryList(int32_t page, const Done& success, const Refused& warning) {
  using Reply = proto::GetPresentHistoryReceiveData;
  SocialsvProtoGen::Send(proto::GetPresentHistorySendData{page},
                         {this,
                          [this, success](std::shared_ptr<Reply> reply) {
                            Take(history, reply->page_now, reply->page_max, reply->presents);
                            success();
                          }},
                         warning);
}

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
  if (index < 0 || size_t(index) >= box.presents.size()) return warning(0, "error");
  const int64_t id = box.presents[size_t(index)]->presentid;
  SendGetPresent({id}, {this, [this, id, success] { success(std::ranges::count(receiveList, id) > 0); }}, warning);
}

void PresentManager::SendGetPresentAll(bool ignoreStamina, const Done& success, const Refused& warning) {
  isIgnoreStamina = ignoreStamina;
  std::vector<int64_t> ids;
  for (size_t i = 0; i < std::min<size_t>(box.presents.size(), ConstGen::PresentBoxNumOfPage); i++) {
    const proto::PresentInfo& present = *box.presents[i];
    if (!ignoreStamina || present.reward.type != RewardType::Stamina) ids.push_back(present.presentid);
  }
  SendGetPresent(ids, success, warning);
}

void PresentManager::SendGetPresent(const std::vector<int64_t>& ids, const Done& success, const Refused& warning) {
  receiveList.clear();
  receiveErrorCodes.clear();
  receiveRequestNum = ids.size();
  if (ids.empty()) return success();
  using Reply = proto::GetPresentReceiveData;
  SocialsvProtoGen::Send(proto::GetPresentSendData{ids},
                         {this,
                          [this, success](std::shared_ptr<Reply> reply) {
                            receiveList = reply->received_presentids;
                            receiveErrorCodes = reply->received_error_codes;
                            success();
                          }},
                         warning);
}

std::string PresentManager::GetCautionMessageByReceiveErrorCodes(int32_t textOffset) const {
  constexpr int32_t usual = 3;
  constexpr std::pair<SvErr, int32_t> cautions[] = {{SvErr::ItemInventoryOver, usual},
                                                    {SvErr::UserLimitedPointStaminaOver, usual},
                                                    {SvErr::PresentBoxGetExpired, 5},
                                                    {SvErr::GuildNotJoinWarn, 7}};
  std::string text = Words("present_items_get", textOffset + usual);
  for (const auto& [code, key] : cautions) {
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
