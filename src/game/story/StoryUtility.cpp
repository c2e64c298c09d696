/*
 * Answers questions about one story or a group of them by joining the rows of the tables with the
 * player's records. A missing record counts as not cleared. Prices also ask CampaignManager, and
 * titles and wave talk ask StoryManager, each only when it exists. The functions that fill texts
 * leave at least one line in it, save for the one that gets a null row.
 */
#include "game/story/StoryUtility.h"

#include <algorithm>

#include "data/player/PlayerFinders.h"
#include "data/tables/OpenConditionText.h"
#include "data/tables/StoryId.h"
#include "data/tables/TextTables.h"
#include "game/missions/CampaignManager.h"
#include "game/missions/StoryCampaigns.h"
#include "game/story/PlayerStories.h"
#include "game/story/StoryManager.h"
#include "records/player/ServerConst.h"
#include "records/player/Story.h"

namespace {

// Asks for the campaigns that hold for a story.
auto AskCampaigns(const StoryRow& item, auto question) {
  // Has no check of its own: callers must ask CampaignManager::isValid() first.
  const CampaignManager& campaigns = *CampaignManager::instance();
  return (campaigns.*question)(StoryId::GetContentType(item.key), StoryUtility::IsHard(item.key),
                               StoryId::BookId(item.key));
}

} // namespace

// All four counts start from 0 at each call. Of three stories, one cleared with a battle, one
// cleared without and one with no record, total is 3, clear_num 2 and story_num 1. Completed ones
// are counted apart from cleared ones.
void StoryUtility::GetStoryNum(int32_t x, int32_t llll, int32_t mm, int32_t hard, int32_t& total, int32_t& story_num,
                               int32_t& clear_num, int32_t& comp_num) {
  total = story_num = clear_num = comp_num = 0;
  for (const StoryRow* row : StoryContainerEx::Gets(StoryContainer::instance(), x, llll, mm, hard, true)) {
    total++;
    const auto info = PlayerStories::Find(row->key);
    if (!info) continue;
    if (UserStoryInfoEx::IsClear(*info)) {
      clear_num++;
      story_num += !StoryContainerItemEx::HasBattle(*row);
    }
    comp_num += UserStoryInfoEx::IsComplete(*info);
  }
}

int32_t StoryUtility::GetBattleStoryNumIgnoreSchedule(int32_t x, int32_t llll, int32_t mm, int32_t hard) {
  // The last argument, false, takes in stories that aren't released now.
  const auto rows = StoryContainerEx::Gets(StoryContainer::instance(), x, llll, mm, hard, false);
  return static_cast<int32_t>(
      std::ranges::count_if(rows, [](const StoryRow* row) { return StoryContainerItemEx::HasBattle(*row); }));
}

int32_t StoryUtility::GetUseStamina(const StoryRow& item) {
  if (!CampaignManager::isValid()) return item.stamina;
  const int32_t stamina = StoryCampaigns::Cut(item.stamina, AskCampaigns(item, &CampaignManager::GetCutStaminaRate));
  const auto info = PlayerStories::Find(item.key);
  const bool isCleared = info && UserStoryInfoEx::IsClear(*info);
  // A free campaign holds only until the first clear: a story of 10 costs 0 before it, and
  // afterwards what Cut leaves of the 10.
  return !isCleared && AskCampaigns(item, &CampaignManager::IsStaminaZeroCampaign) ? 0 : stamina;
}

bool StoryUtility::IsCutStaminaRate(const StoryRow& item) {
  return CampaignManager::isValid() && AskCampaigns(item, &CampaignManager::IsCutStaminaRate);
}

int32_t StoryUtility::GetUsualBossTicketNum(const proto::ServerConstInfo& constants, BossType boss_type) {
  switch (boss_type) {
    case BossType::Normal:
      return constants.use_event_boss_ticket_normal;
    case BossType::Hard:
      return constants.use_event_boss_ticket_hard;
    case BossType::VeryHard:
      return constants.use_event_boss_ticket_very_hard;
    default:
      return 0;
  }
}

// The special kinds return first; what is left is named by its small number alone. A missing row
// gives empty text where the row's own words are wanted.
std::string StoryUtility::GetSummaryTitle(int32_t story_id) {
  if (story_id < 1) return Words("skit_log_title", 3);

  const auto story = StoryContainer::Find(story_id);
  const int32_t middle = StoryId::MiddleId(story_id), small = StoryId::SmallId(story_id);
  const bool isMemories = StoryManager::isValid() && StoryManager::instance()->isMemories;
  const StoryType type = StoryId::GetStoryType(story_id);
  if (type == StoryType::MainQuest) {
    if (!isMemories) return Words("skit_summary_title", 1, middle, small);
    return Words("skit_summary_title", 3, middle, story ? story->main : "");
  }
  if (type == StoryType::Event && GetGuildRaidBookFlag(StoryId::BookId(story_id)) != 0) return story ? story->main : "";
  if (type == StoryType::MainAnimeQuest) return story ? story->sub : "";
  if (type == StoryType::SideAnime && isMemories) return Words("skit_log_title", 1);
  return Words("skit_summary_title", 2, small);
}

int32_t StoryUtility::GetGuildRaidBookFlag(int32_t book_id) {
  // The ranges leave out their upper end: 4149999 gives 1 and 4150000 gives 2. The three single
  // ids lie above all ranges and would give 0 without being named.
  if (book_id == 4190001 || (book_id >= 4100000 && book_id < 4150000)) return 1;
  if (book_id == 4190101 || (book_id >= 4150000 && book_id < 4170000)) return 2;
  if (book_id == 4190201 || (book_id >= 4170000 && book_id < 4190000)) return 4;
  return 0;
}

bool StoryUtility::GetOpenConditionText(const OpenConditionText* item, std::vector<std::string>& texts) {
  texts.clear();
  if (!item) return false;
  for (const std::string& text : {item->openConditionText1, item->openConditionText2, item->openConditionText3}) {
    if (!text.empty()) texts.push_back(text);
  }
  // A row with three empty texts still counts as found and gives one empty line.
  if (texts.empty()) texts.emplace_back();
  return true;
}

bool StoryUtility::GetOpenConditionText(int32_t story_id, std::vector<std::string>& texts) {
  using namespace OpenConditionTextContainerEx;
  if (GetOpenConditionText(Get(OpenConditionTextContainer::instance(), Type::Story, story_id), texts)) return true;
  // The call above has emptied texts, so this leaves exactly one line.
  texts.emplace_back();
  return false;
}

bool UserStoryInfoEx::IsOpen(const proto::UserStoryInfo& info, std::vector<std::string>& texts) {
  texts = {""};
  if (IsOpen(info)) return true;
  StoryUtility::GetOpenConditionText(info.storyid, texts);
  return false;
}

bool UserStoryInfoEx::IsOpenMemories(const proto::UserStoryInfo& info, std::vector<std::string>& texts) {
  texts = {""};
  // Reading again depends on the first clear, not on being open.
  if (IsClear(info)) return true;
  texts[0] = Words("memories_mainstory", 10, StoryId::MiddleId(info.storyid), StoryId::SmallId(info.storyid));
  // A space keeps a closed story's text apart from the empty line of a readable one.
  if (texts[0].empty()) texts[0] = " ";
  return false;
}

bool UserStoryInfoEx::IsOpenExtra(const proto::UserStoryInfo& info, std::vector<std::string>& texts) {
  texts = {""};
  if (IsClear(info)) return true;
  texts[0] = Words("memories_extra", 1);
  if (texts[0].empty()) texts[0] = " ";
  return false;
}

bool StoryContainerItemEx::HasWaveScript(const StoryRow& item, int32_t index) {
  // While isSkip is set no wave has talk, whatever the table says.
  if (StoryManager::isValid() && StoryManager::instance()->isSkip) return false;
  const auto wave = GetBattleWave(item, index);
  return wave && wave->hasScript;
}
