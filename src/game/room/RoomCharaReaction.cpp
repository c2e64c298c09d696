/*
 * Fills a pool with the lines a room character may say and hands them out one by one. The
 * constructor filters the table by card and season and shuffles what is left; Pop walks that pool
 * in a circle and lets IsDue compare a line's group with the news, the hour and the character's
 * rank. Get goes past the pool and draws from one group of the table. Both write last_, which Pop
 * reads so as not to say a line twice running.
 */
#include "game/room/RoomCharaReaction.h"

#include <algorithm>

#include "cards/CardManager.h"
#include "core/text/Jamming.h"
#include "data/player/PlayerFinders.h"
#include "data/time/SvTime.h"
#include "engine/text/Format.h"
#include "game/home/UserManager.h"
#include "records/player/Cards.h"

namespace {

constexpr std::string_view tapOnly = "tap", ofCard = "card:", ofCp = "cp:";

bool Has(std::string_view text, std::string_view part) {
  return text.find(part) != std::string_view::npos;
}

bool HasAny(std::string_view text, const std::vector<std::string>& parts) {
  return std::ranges::any_of(parts, [text](const std::string& part) { return Has(text, part); });
}

} // namespace

RoomSeasons::RoomSeasons(const std::vector<int32_t>& seasonIds) {
  for (const int32_t id : seasonIds) {
    off_.push_back(engine::Format("<{0}>", id));
    on_.push_back(engine::Format("[{0}]", id));
  }
}

// A mark that shuts the line out wins over one that lets it in, and a line without "[" isn't bound
// to a season. With seasons {3}, "[3][4]" passes, while "[4]" and "[3]<3>" don't. The closing
// bracket in the searched text keeps 3 from matching 31.
bool RoomSeasons::Allows(std::string_view conditions) const {
  return !HasAny(conditions, off_) && (!Has(conditions, "[") || HasAny(conditions, on_));
}

bool RoomCharaReaction::Condistion::Check(std::string_view line, std::string_view type, std::string_view param) {
  if (type.empty() || param.empty() || !Has(line, type)) return true;
  return Has(line, std::string(type) + std::string(param));
}

// Rounds down to tens after the cap: with a cap of 50, 7 gives "00", 34 gives "30" and 73 gives
// "50".
std::string RoomCharaReaction::Condistion::GetCpEqualOrGreater(int32_t value, int32_t max) {
  return engine::Format("{0:D2}", std::min(value, max) / 10 * 10);
}

RoomCharaReaction::RoomCharaReaction(int32_t card_id, const CharaOneWordList* list, bool is_2d,
                                     const std::optional<RoomSeasons>& seasons)
    : cardID_(card_id), list_(list) {
  if (!list) return;
  // An empty text makes Check pass the lines of whatever card.
  const std::string card = card_id == 0 ? "" : std::to_string(card_id);
  for (int32_t i = list->length() - 1; i >= 0; i--) {
    const CharaOneWordList::ContainerAccess group{list, i};
    const int32_t id = group.container_key();
    const bool isForOthers =
        is_2d ? id == ReactIDBasic || id == ReactIDBasicCp || IsSeasonID(id) : id == ReactIDBasic2D;
    if (isForOthers) continue;
    for (Row row = group.GetTop(); row.isValid(); row.Next()) {
      const std::string& conditions = row.conditions();
      if (!Condistion::Check(conditions, ofCard, card) || (seasons && !seasons->Allows(conditions))) continue;
      datas_.push_back({id, row});
    }
  }
  Jamming::Shuffle(datas_);
}

RoomCharaReaction::Row RoomCharaReaction::Pop(bool is_tap, const RoomNews& news) {
  const std::string cp = Condistion::GetCpEqualOrGreater(GetCpRank(), 50);
  // One turn round the pool at most, so the search ends when no line fits; an empty pool never
  // reaches the modulo.
  for (size_t tries = 0; tries < datas_.size(); tries++) {
    const Data& data = datas_[dataIndex_++ % datas_.size()];
    dataIndex_ %= datas_.size();
    if (!IsDue(data, news, cp) || (!is_tap && Has(data.item.conditions(), tapOnly))) continue;
    if (last_ && last_->id == data.id && last_->item.key() == data.item.key()) { // not twice in a row
      // Forgetting it lets the line come again on the next call: if it alone fits, Pop gives it,
      // then nothing, then it again.
      last_.reset();
      continue;
    }
    last_ = data;
    return data.item;
  }
  return {};
}

bool RoomCharaReaction::IsDue(const Data& data, const RoomNews& news, const std::string& cpCondition) {
  switch (data.id) {
    case ReactIDBasic:
    case ReactIDBasic2D:
      return true;
    case ReactIDBasicCp:
      // The rank's ten is looked for as text, not compared as a number: "cp:30" fits ranks 30 to
      // 39, "cp:50" those from 50 up.
      return Condistion::Check(data.item.conditions(), ofCp, cpCondition);
    case ReactIDEvent:
      return news.eventCount > 0;
    case ReactIDNotReceivedPresent:
      return news.hasPresents;
    case ReactIDNotReceivedMisstionClear:
      return news.hasClearedMissions;
    case ReactIDCampaign:
      return news.hasQuestCampaign;
    // Groups that are neither a time of day nor a season, such as ReactIDLevelUp, lie in the pool
    // too but end as false here; they are said through Get.
    default:
      if (IsTimeZoneID(data.id)) return data.id == GetNowTimeReactID();
      return IsSeasonID(data.id) && UserManager::isValid() && UserManager::instance()->IsInSeason(data.id);
  }
}

RoomCharaReaction::Row RoomCharaReaction::Get(int32_t react_id, const Condistion& condition) {
  if (!list_) return {};
  std::vector<Row> fitting;
  const CharaOneWordList::ContainerAccess group = list_->Get(react_id);
  for (Row row = group.GetTop(); row.isValid(); row.Next()) {
    if (condition.Check(row.conditions())) fitting.push_back(row);
  }
  if (fitting.empty()) return {};
  Jamming::Shuffle(fitting);
  last_ = {react_id, fitting.front()};
  return fitting.front();
}

int32_t RoomCharaReaction::GetCpRank() const {
  std::shared_ptr<ICardInfo> card;
  if (cardID_ == 0 || !CardManager::isValid() || !CardManager::instance()->GetCard(cardID_, card)) return 0;
  const auto chara = UserCharaInfoEx::GetCharaInfo(card->data()->charaid);
  return chara ? chara->chara_rank : 0;
}

int32_t RoomCharaReaction::GetNowTimeReactID() {
  return GetTimeReactID(SvTime::Now().Hour());
}

int32_t RoomCharaReaction::GetTimeReactID(int32_t hour) {
  if (hour >= 5 && hour < 11) return ReactIDTime0;
  if (hour >= 11 && hour < 16) return ReactIDTime1;
  return hour >= 16 && hour < 22 ? ReactIDTime2 : ReactIDTime3;
}

int32_t RoomCharaReaction::GetEnterHomeReactID(const RoomNews& news) {
  std::vector<int32_t> due;
  if (news.hasPresents) due.push_back(ReactIDNotReceivedPresent);
  if (news.hasClearedMissions) due.push_back(ReactIDNotReceivedMisstionClear);
  if (news.eventCount > 0) due.push_back(ReactIDEvent);
  if (news.hasQuestCampaign) due.push_back(ReactIDCampaign);
  // The sign is turned, -210 becoming 210, which leaves 0 free for nothing due. Five events weigh
  // no more in the draw than one.
  return due.empty() ? 0 : -due[size_t(engine::Random::instance().Int(0, int32_t(due.size())))];
}
