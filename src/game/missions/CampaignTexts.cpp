/*
 * Builds the texts shown for a campaign or a bought item by choosing rows of the text tables
 * through Words and filling in their arguments. The name and the description follow the first
 * entry of campaign.infos and its first boost, while the chapter and hard-mode parts look over the
 * boosts of all entries. StoriesOf turns a boost into a story type and a series or event id, and
 * the wording branches on that type. Nothing is kept between calls. A campaign must have at least
 * one entry, because front() is taken from infos.
 */
#include "game/missions/CampaignTexts.h"

#include <algorithm>
#include <set>
#include <vector>

#include "data/player/ServerConstants.h"
#include "data/tables/StoryId.h"
#include "data/tables/TextTables.h"
#include "game/missions/StoryCampaigns.h"
#include "game/story/StoryManager.h"
#include "records/player/Events.h"
#include "records/player/ServerConst.h"

namespace {

using Boost = cache::EventBattleBoostCache;
using Data = CampaignManager::CampaignData;

// Copies the boosts in the order of the entries, which is also the order in which ChapterText
// names the chapters.
std::vector<Boost> AllBoosts(const Data& campaign) {
  std::vector<Boost> all;
  for (const auto& top : campaign.infos) all.insert(all.end(), top->battle_boosts.begin(), top->battle_boosts.end());
  return all;
}

// "chapters 1 to 3", or each of them.
std::string ChapterText(const Data& campaign) {
  // Each book is kept once, in the order first met; the list is not sorted.
  std::vector<int32_t> books;
  for (const Boost& boost : AllBoosts(campaign)) {
    if (boost.story_bookid > 0 && std::ranges::count(books, boost.story_bookid) == 0) {
      books.push_back(boost.story_bookid);
    }
  }
  if (books.empty()) return "";
  // Looks for a neighbour that isn't one higher: 3, 4, 5 is a row, while 3, 5 and 5, 4 are not. A
  // single book passes too, so the range wording below also asks for more than one.
  const bool isRow = std::ranges::adjacent_find(books, [](int32_t a, int32_t b) { return b != a + 1; }) == books.end();
  const auto chapter = [](int32_t book) { return StoryId::MiddleIdForBookId(book); };
  if (books.size() > 1 && isRow) {
    return Words("campaign_description", 2, chapter(books.front()), chapter(books.back()));
  }
  std::string text;
  for (const int32_t book : books) {
    // The separator goes in front of each chapter but the first.
    text += (text.empty() ? "" : Words("campaign_description", 4)) + Words("campaign_description", 3, chapter(book));
  }
  return text;
}

std::string HardText(const Data& campaign, const Boost& first) {
  if (CampaignTexts::StoriesOf(first).type == StoryType::Grow) return "";
  // Hard or normal is named only when all boosts agree with the first; for a mixture the text
  // stays silent.
  const bool isSame =
      std::ranges::all_of(AllBoosts(campaign), [&](const Boost& boost) { return boost.is_hard == first.is_hard; });
  return isSame ? Words("campaign_is_hard", first.is_hard) : "";
}

// By how much it is changed: boosts tell thousandths more, cheaper stories ten-thousandths less.
double FactorOf(ZunEventType type, int32_t rate) {
  // A rate of 2500 gives 0.75. Capping the rate at 10000 keeps the factor from falling below 0.
  if (type == ZunEventType::CutStamina) return 1 - std::min(rate, 10000) / 10000.0;
  // For the item rate, 150 gives 1.5; for the other types, 500 gives 1.5.
  return type == ZunEventType::BattleBoostItemRate ? rate / 100.0 : (rate + 1000) / 1000.0;
}

} // namespace

CampaignTexts::Stories CampaignTexts::StoriesOf(const Boost& boost) {
  // The most exact id wins: a book first, then a series, and only without both the plain type with
  // 0 for all.
  if (boost.story_bookid > 0) {
    return {StoryId::GetStoryTypeForBookId(boost.story_bookid), StoryId::LargeIdForBookId(boost.story_bookid)};
  }
  if (boost.story_seriesid > 0) {
    return {StoryId::GetStoryTypeForSeriesId(boost.story_seriesid), StoryId::LargeIdForSeriesId(boost.story_seriesid)};
  }
  return {boost.story_type, 0};
}

std::string CampaignTexts::ContentsName(const Data& campaign) {
  const proto::EventTopCacheInfo& top = *campaign.infos.front();
  if (top.battle_boosts.empty()) {
    return top.coop_boosts.empty() ? "" : Words("content_name", ContentType::Coop);
  }
  const Stories stories = StoriesOf(top.battle_boosts.front());
  if (stories.type != StoryType::MainQuest) return Words("campaign_story_type_name", stories.type);
  // The series name is added only when the boost is bound to a series and there is more than one
  // to tell apart.
  const bool isNamed = stories.large != 0 && StoryManager::isMultiSeries();
  return Words("content_name", ContentType::StoryMainQuest) +
         (isNamed ? Words("story_series_name", stories.large) : "");
}

std::string CampaignTexts::Description(const Data& campaign) {
  const proto::EventTopCacheInfo& top = *campaign.infos.front();
  const std::string contents = ContentsName(campaign);
  if (top.battle_boosts.empty()) {
    if (top.coop_boosts.empty()) return "";
    const cache::EventCoopBoostCache& boost = top.coop_boosts.front();
    // The empty text holds the place of the chapters, so the arguments line up with those of the
    // battle boosts below.
    return Words("campaign_description", 1, contents, "", Words("campaign_event_type", boost.event_info.event_type),
                 FactorOf(boost.event_info.event_type, boost.rate));
  }
  const Boost& boost = top.battle_boosts.front();
  const ZunEventType type = boost.event_info.event_type;
  const bool isOfPoints = !boost.targetid.empty() && CampaignManager::IsSetDropStoryPointEvent(boost.targetid.front());
  const std::string what = isOfPoints ? Words("campaign_new_story_event_type", 1) : Words("campaign_event_type", type);
  const bool isMain = StoriesOf(boost).type == StoryType::MainQuest;
  const std::string where = HardText(campaign, boost) + (isMain ? ChapterText(campaign) : "");
  const int32_t words = type == ZunEventType::BattleBoostItemRate                ? 6
                        : type == ZunEventType::BattleBoostFirstClearStaminaZero ? 5
                                                                                 : 1;
  return Words("campaign_description", words, contents, where, what, FactorOf(type, boost.rate));
}

std::string CampaignTexts::Description(const CampaignManager::PurchaseItemData& bought) {
  using enum PurchaseItemEffectType;
  constexpr int32_t coopUnit = 300;
  const auto tell = [&bought](int32_t number) {
    return Words("purchase_item_effect_description", bought.type, number);
  };
  switch (bought.type) {
    case AddFirstLimitedPointCoopStamina:
      // Whole units only: 900 is told as 3, and a rest below 300 is dropped.
      return tell(bought.type_value / coopUnit);
    case AddOfficeWorkAddSlot:
      return tell(1);
    case AddOfficeRoomStamina: {
      // The number comes from the server's constants, not from the item, and is 0 while they
      // aren't there.
      const auto* limits = ServerConstants();
      return tell(limits ? limits->office_room_stamina_max_purchase : 0);
    }
    case BattleBoostEventPoint:
      return "";
    default:
      return tell(bought.type_value);
  }
}
