/*
 * Builds the player's list of titles, sorts it, and answers questions about single titles.
 * UpdateUserTitleList empties the list, fills it from the table and the player's own records,
 * thins out the chains and sorts by the last choice; the count of titles had is kept in step
 * through all of this. The static questions read the table itself, so they work without the list.
 * The two requests at the end only send and leave the list unchanged.
 */
#include "game/home/ProfileManager.h"

#include <set>
#include <utility>

#include "core/collections/KavikListEx.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/CharaTables.h"
#include "data/tables/MissionTables.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TextTables.h"
#include "engine/text/Collator.h"
#include "engine/text/Replace.h"
#include "game/home/UserManager.h"
#include "game/home/UserTitleId.h"
#include "game/rewards/EnumGenEx.h"
#include "game/session/GameManager.h"
#include "game/story/StoryManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Account.h"
#include "records/player/User.h"
#include "settings/FeatureSettings.h"

using Data = ProfileManager::UserTitleData;

namespace {

// The place in its chain.
std::pair<Rarity, int32_t> StepOf(int32_t id) {
  // Pairs compare by rarity first and by step second, so step 1 of a higher rarity ranks above
  // step 3 of a lower one.
  return {UserTitleId::RarityType(id), UserTitleId::Idx(id)};
}

bool IsSameChain(int32_t a, int32_t b) {
  return UserTitleId::Category(a) == UserTitleId::Category(b) && UserTitleId::Group(a) == UserTitleId::Group(b);
}

const std::vector<UserTitleRow>& AllTitles() {
  // Before the table is loaded, callers loop over an empty list instead of checking for null.
  static const std::vector<UserTitleRow> none;
  const auto table = UserTitleContainer::instance();
  return table ? table->items : none;
}

bool IsReleased(const UserTitleRow& title) {
  return GameManager::instance()->IsReleasedScheduleTag(title.scheduleTag);
}

int32_t CompareRarity(const Data& a, const Data& b) {
  if (a.rarity != b.rarity) return a.rarity < b.rarity ? -1 : 1;
  // Steps say something only between titles of one group that both have a step. For steps 3 and 1
  // the result is 2, so the first sorts higher; other pairs of equal rarity give 0 and are left to
  // the comparison by id.
  const bool isChain = a.rarityBadge != 0 && b.rarityBadge != 0 && a.group == b.group;
  return isChain ? a.rarityBadge - b.rarityBadge : 0;
}

int32_t CompareName(const Data& a, const Data& b) {
  // The reading is compared, not the written name, by Japanese collation.
  return engine::Collator::Japanese().Compare(a.item->yomigana, b.item->yomigana);
}

int32_t CompareTime(const Data& a, const Data& b) {
  // The times are unsigned, so a subtraction could wrap around. Titles without a record have time
  // 0 and come first when sorting upwards.
  return a.gettime == b.gettime ? 0 : a.gettime < b.gettime ? -1 : 1;
}

std::string LookupText(int32_t entry, const auto&... arguments) {
  return Words("usertitle_lookup", entry, arguments...);
}

std::string ChapterName(int32_t entry, const auto&... arguments) {
  return Words("story_chapter_name", entry, arguments...);
}

// What players call a story; empty when there is none.
std::string StoryName(ContentType type, int32_t storyId) {
  const auto story = StoryContainer::Find(storyId);
  const auto book = StoryBookContainer::Find(StoryId::BookId(storyId));
  if (!story) return "";
  // These types need only the story itself, so they are settled before a missing book ends the
  // search.
  if (type == ContentType::StoryGrow || type == ContentType::Coop) return ChapterName(3, story->main);
  if (type == ContentType::StoryEvent) return ChapterName(4, story->main, story->main);
  if (!book) return "";
  if (type == ContentType::StorySide) return ChapterName(6, story->main, story->main);
  // From here on the number within the book is needed as well.
  const int32_t number = StoryId::SmallId(storyId);
  if (type == ContentType::StoryMainStory) return ChapterName(5, book->volume, number);
  std::string before;
  // The series is named only when there is more than one to tell apart.
  if (StoryManager::isMultiSeries()) {
    const int32_t series = StoryId::LargeIdForBookId(book->key);
    before = Words("story_series_name", series) + "　";
  }
  return before + ChapterName(1, book->volume, book->volume, number, story->main);
}

} // namespace

int32_t Data::param() const {
  return info ? info->user_title_param : 0;
}

// The list

void ProfileManager::UpdateUserTitleList() {
  userTitles.Clear();
  // The count must be reset together with the list, as AddUserTitleList adds to it.
  haveUserTitleCount = 0;
  AddUserTitleList(AllTitles());
  if (!GameManager::isCBT()) RemoveOthersOfChains();
  SortUserTitleList(userTitleSortType, userTitleSortDir);
}

void ProfileManager::AddUserTitleList(const std::vector<UserTitleRow>& items) {
  for (const UserTitleRow& item : items) {
    if (!IsReleased(item)) continue;
    const auto info = UserManager::instance()->GetUserTitleInfo(item.key);
    // Hidden titles and those of events show up only once the server has a record of them for this
    // player.
    if (!info && (item.listHide || EnumGenEx::IsEvent(UserTitleId::Category(item.key)))) continue;
    const auto [rarity, step] = StepOf(item.key);
    // The entry points into the table's rows and doesn't copy them, so the table has to outlive
    // the list.
    const Data data{.id = item.key,
                    .enable = info && info->state != UserTitleState::None,
                    .isNew = info && info->state == UserTitleState::Open,
                    .gettime = info ? uint32_t(info->received_time) : 0,
                    .rarity = rarity,
                    .rarityBadge = step,
                    .group = UserTitleId::Group(item.key),
                    .item = &item,
                    .info = info};
    // Adds 1 for a title that the player has and 0 otherwise; RemoveOthersOfChains takes it back
    // for the titles it drops.
    haveUserTitleCount += data.enable;
    userTitles.Add(data);
  }
}

// Which one of a chain stays where the player has skipped a step depends on the order of both loops.
void ProfileManager::RemoveOthersOfChains() {
  // The loops below rely on rising ids. Say steps 1 to 4 have rising ids and the player has 1 and
  // 2: step 4 goes because of 3, step 3 because of 2, step 2 stays, and step 1 goes because of 2.
  // If the player has none, 4, 3 and 2 go in turn and step 1 stays.
  userTitles.Sort([](const Data& a, const Data& b) { return CompareToTitleID(a.id, b.id); });
  // Walking down from the end keeps the indices still to come valid after a removal.
  for (int i = userTitles.Count() - 1; i >= 0; i--) {
    const Data& title = userTitles.datas[i];
    if (IsNotUpgradeTitle(title.id)) continue;
    for (int j = userTitles.Count() - 1; j >= 0; j--) {
      const Data& other = userTitles.datas[j];
      if (IsNotUpgradeTitle(other.id) || !IsNotEntryData(title, other)) continue;
      // The count is corrected before the removal, since the reference to the title is no good
      // afterwards. That is also why the inner loop ends at once.
      haveUserTitleCount -= title.enable;
      userTitles.RemoveAt(i);
      break;
    }
  }
}

bool ProfileManager::IsNotEntryData(const Data& entryData, const Data& alreadyEntryData) {
  if (!IsSameChain(entryData.id, alreadyEntryData.id)) return false;
  // Of a mixed pair, whichever is asked about has to go, so the answer is yes both ways round.
  if (entryData.enable != alreadyEntryData.enable) return true;
  const auto own = StepOf(entryData.id), other = StepOf(alreadyEntryData.id);
  // Among titles that the player has, the lower gives way; among those still to be earned, the
  // higher does. A title never gives way to itself, so the inner loop may run over its own index.
  return entryData.enable ? own < other : own > other;
}

bool ProfileManager::IsNotUpgradeTitle(int32_t titleID) {
  constexpr int32_t alone = 112002401;
  return titleID == alone || UserTitleId::Category(titleID) == UserTitleCategory::Other ||
         UserTitleId::Idx(titleID) == 0;
}

void ProfileManager::SortUserTitleList(UserTitleSortType sort_type, int32_t dir) {
  userTitleSortType = sort_type;
  userTitleSortDir = dir;
  // The choice is stored even when the list is empty, so it is still known at the next start.
  PlayerPrefsWrapper::SetInt("usertitle_sort", int32_t(sort_type));
  PlayerPrefsWrapper::SetInt("usertitle_sort_dir", dir);
  // The order must match the values of UserTitleSortType, which serve as the index.
  constexpr int32_t (*comparisons[])(const Data&, const Data&) = {CompareRarity, CompareName, CompareTime};
  // The cast turns a negative value into a huge one, so this one check covers both ends. The list
  // then keeps its order.
  if (size_t(sort_type) >= std::size(comparisons)) return;
  const int32_t sign = dir == 1 ? 1 : -1;
  userTitles.Sort([sign, compare = comparisons[size_t(sort_type)]](const Data& a, const Data& b) {
    const int32_t order = compare(a, b);
    // The sign covers the tie-break by id too, so sorting downwards is the exact reverse of
    // sorting upwards.
    return sign * (order != 0 ? order : CompareToTitleID(a.id, b.id));
  });
}

int32_t ProfileManager::CompareToTitleID(int32_t title_id_a, int32_t title_id_b) {
  const auto sorted = [](int32_t id) {
    const bool isRank =
        UserTitleId::IsConvertEventRankingTitle(id) && FeatureEx::IsFix(Feature::Type::ConvertPMCEventTitle);
    // The last seven digits stay and the category in front of them is exchanged, so an id that
    // ends in 2002401 sorts among the event rankings as their category times 10000000 plus
    // 2002401. Only the comparison sees this number; the title keeps its id.
    return isRank ? id % 10000000 + int32_t(UserTitleCategory::EventRanking) * 10000000 : id;
  };
  const int32_t a = sorted(title_id_a), b = sorted(title_id_b);
  return a == b ? 0 : a < b ? -1 : 1;
}

const Data* ProfileManager::GetUserTitle(int32_t id) const {
  // The pointer leads into the list, so it mustn't be kept across the next update or sort.
  const auto found = std::ranges::find(userTitles.datas, id, &Data::id);
  return found != userTitles.datas.end() ? &*found : nullptr;
}

// One title

int32_t ProfileManager::GetNextTitleID(int32_t titleId) {
  const auto [rarity, step] = StepOf(titleId);
  for (const UserTitleRow& title : AllTitles()) {
    if (!IsReleased(title) || !IsSameChain(title.key, titleId) || IsNotUpgradeTitle(title.key)) continue;
    const auto [otherRarity, otherStep] = StepOf(title.key);
    // Within the same rarity the next step follows; otherwise any step of the rarity just above
    // will do. From rarity 2, step 1, that is rarity 2, step 2 or a title of rarity 3, whichever
    // the table lists first.
    if (otherRarity == rarity ? otherStep == step + 1 : int32_t(otherRarity) == int32_t(rarity) + 1) return title.key;
  }
  return 0;
}

std::string_view ProfileManager::GetTitleIconDetailEvent(const Data& data) {
  if (GameManager::isCBT() || !data.enable || IsNotUpgradeTitle(data.id)) return CheckSingleTitleDetaiEvent;
  // Looks in the table, not in the list, because the other titles of the chain have been taken out
  // there. The top title of a chain gets the single dialog.
  const bool hasHigher = std::ranges::any_of(AllTitles(), [&data](const UserTitleRow& title) {
    return IsReleased(title) && IsSameChain(title.key, data.id) && StepOf(title.key) > StepOf(data.id);
  });
  return hasHigher ? CheckTitleDetaiEvent : CheckSingleTitleDetaiEvent;
}

std::string ProfileManager::GetUserTitleLookupText(int32_t id, int32_t param) {
  using enum ContentType;
  constexpr int32_t unknown = 99;
  const auto lookup = UserTitleLookupContainer::Find(id);
  // Without a lookup row, the title's own text has to do; the parameter matters only there.
  if (!lookup) return GetUserTitleInfoText(UserTitleContainer::Find(id), param);
  // The text's entry is the content type's value plus one: type 4 reads entry 5.
  const int32_t entry = int32_t(lookup->contentType) + 1;
  switch (lookup->contentType) {
    case Home:
    case Myroom:
    case Arena:
    case ArenaTrinity:
    case Shop:
    case Gacha:
    case Presentbox:
      return Words("usertitle_lookup", entry);
    case StoryMainQuest:
    case StoryMainStory:
    case StoryMainAnimeQuest:
    case StorySide:
    case StoryGrow:
    case StoryEvent:
    case Coop: {
      const std::string story = StoryName(lookup->contentType, lookup->contentid);
      // An empty name means that the story or its book wasn't found, so the general text is shown.
      return story.empty() ? LookupText(unknown) : LookupText(entry, story);
    }
    case Mission: {
      const auto mission = MissionContainer::Find(lookup->contentid);
      return mission ? LookupText(entry, mission->desc) : LookupText(unknown);
    }
    default:
      return LookupText(unknown);
  }
}

std::string ProfileManager::GetUserTitleInfoText(const UserTitleRow* item, int32_t param) {
  constexpr std::string_view chara = "<chara_name>";
  if (!item) return "";
  const std::string text = engine::Replace(item->info, "[PARAM]", std::to_string(param));
  // Only titles of this category carry a character's key as their group, so the name isn't looked
  // up for others.
  if (UserTitleId::Category(item->key) != UserTitleCategory::CharaBenefit || text.find(chara) == text.npos) return text;
  const auto row = CharaContainer::Find(UserTitleId::Group(item->key));
  // The name goes in first, so that its spaces become no-break spaces along with those of the
  // text.
  return row ? engine::Replace(engine::Replace(text, chara, row->name), " ", "\u00A0") : text;
}

// Requests

void ProfileManager::SendSetUserTitle(
    const std::vector<int32_t>& id,
    const engine::Callback<void(std::shared_ptr<proto::SetUserTitleReceiveData>)>& cb_success,
    const Refused& cb_warning) {
  proto::SetUserTitleSendData request;
  // Both places must be given, with 0 for an empty one: at() throws when the list is shorter than
  // two. Further ids are ignored.
  request.select_user_titles.select_user_title_list = {{id.at(0), 0}, {id.at(1), 0}};
  SocialsvProtoGen::Send(request, cb_success, cb_warning);
}

void ProfileManager::SendCheckUserTitle(
    const std::vector<int32_t>& ids,
    const engine::Callback<void(std::shared_ptr<proto::CheckUserTitleReceiveData>)>& cb_success,
    const Refused& cb_warning) {
  proto::CheckUserTitleSendData request;
  request.user_titleids = ids;
  SocialsvProtoGen::SendQuietly(request, cb_success, cb_warning);
}
