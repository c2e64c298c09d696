/*
 * Fills the page of a player's records, for others from what the server sent and for the player
 * from local data. UserSecret::Setup gathers its numbers into the same ReadOnlyUser record that
 * OtherUserSecret::Setup is given, so ShowRecord can draw both. The quests differ: the player's
 * own are counted from the stories and shown against their total, others' come as plain numbers.
 * The total power is written for the player alone.
 */
#include "pages/home/ProfileSecret.h"

#include <array>
#include <set>

#include "cards/CardManager.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerFinders.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/UserManager.h"
#include "game/story/SubGoalProgress.h"
#include "records/data/Users.h"
#include "records/player/Battles.h"
#include "records/player/Cards.h"
#include "records/player/Story.h"
#include "records/player/User.h"
#include "ui/Widgets.h"
#include "ui/text/ZunUIUtility.h"

COMPONENT_FIELDS(SecretQuest, txt_NormalQuest, txt_HardQuest, go_NoneHardQuest)
COMPONENT_FIELDS(SecretCharacterUnlock, txt_UnlockCharacter, txt_UnlockAssist)
COMPONENT_FIELDS(SecretRanking, txt_ArenaRank, txt_ArenaBestRank)
COMPONENT_FIELDS(ProfileSecretBase, cmp_SecretQuest, cmp_SecretCharacterUnlock, cmp_SecretRanking, txt_totalPower,
                 txt_BattleCount, txt_PvPWinCount, txt_MaxDamagePoint, txt_RuneRefineCount, txt_MissionCount,
                 txt_PresentCount, txt_TotalCpLevel, txt_TowerQuestCount, countColor)

namespace {

std::string OfAll(int32_t count, int32_t all) {
  return std::to_string(count) + "/" + std::to_string(all);
}

} // namespace

// Quests

void SecretQuest::Setup() {
  struct Count {
    int32_t cleared = 0, all = 0;
  };
  std::array<Count, 2> counts; // normal ones, hard ones
  for (const auto& story : DiffResultDataManagerGen::Current().user_story()) {
    const auto row = StoryContainer::Find(story->storyid);
    // Stories missing from the tables, outside the main story or still closed count neither as
    // cleared nor towards the total. The test for a row comes first, as the others read it.
    if (!row || !StoryId::IsMainStory(row->key) || story->state == StoryState::Close) continue;
    // The bool is the index: false gives the normal count at 0, true the hard one at 1.
    Count& count = counts[StoryId::IsStoryHard(row->key)];
    const auto [cleared, all] = SubGoalProgress::Of(*row, story->subgoal_flag); // none in stories without a battle
    count.cleared += cleared;
    count.all += all;
  }
  const auto& [normal, hard] = counts;
  SetText(txt_NormalQuest, OfAll(normal.cleared, normal.all));
  SetText(txt_HardQuest, OfAll(hard.cleared, hard.all));
  // With no hard quests open, the placeholder is shown in place of a "0/0".
  Show(txt_HardQuest, hard.all > 0);
  Show(go_NoneHardQuest, hard.all == 0);
}

void SecretQuest::Setup(int32_t normal, int32_t hard) {
  SetNumber(txt_NormalQuest, normal);
  SetNumber(txt_HardQuest, hard);
}

void SecretCharacterUnlock::Setup(int32_t battleCards, int32_t assistCards) {
  SetNumber(txt_UnlockCharacter, battleCards);
  SetNumber(txt_UnlockAssist, assistCards);
}

// Without a place in this season there is none to show.
void SecretRanking::Setup(int32_t best, int32_t allTimeBest, const std::string& countColor) {
  const auto text = [&](int32_t place) {
    constexpr int32_t digits = 5;
    // Asks for this season's place even when the all-time one is written: with a best of 0 and an
    // all-time best of 12, both lines show text 0.
    if (best < 1) return Words("profile_info", 0);
    return Words("profile_info", 4, ZunUIUtility::CreateNumText(place, digits, countColor));
  };
  SetText(txt_ArenaRank, text(best));
  SetText(txt_ArenaBestRank, text(allTimeBest));
}

// Anybody's

void ProfileSecretBase::ShowRecord(const rocache::ReadOnlyUser& user) {
  // The pairs refer to the members and copy nothing. Their order matters, because the number of
  // each text is counted up along it.
  const std::pair<const engine::Ref<engine::Text>&, int64_t> elements[] = {
      {txt_BattleCount, user.total_pve_win_count},
      {txt_PvPWinCount, user.total_pvp_win_count},
      {txt_MaxDamagePoint, user.max_damage},
      {txt_RuneRefineCount, user.total_rune_refine_count},
      {txt_MissionCount, user.total_office_work_count},
      {txt_PresentCount, user.total_cp_present_count},
      {txt_TotalCpLevel, user.total_cp_level},
  };
  // Runs from 2 for the battles to 8 for the total level. A new element in the middle would shift
  // the texts of those after it.
  int32_t id = 2; // the first one is the power
  for (const auto& [text, number] : elements) SetText(text, Words("profile_element", id++, number));

  cmp_SecretCharacterUnlock->Setup(user.battle_card_num, user.assist_card_num);
  // The list may be empty, and reading its first entry would then be out of bounds; a default
  // entry takes its place.
  const auto arena = user.arena.empty() ? rocache::ReadOnlyUser_Arena() : user.arena[0];
  cmp_SecretRanking->Setup(arena.arena_best_rank, arena.arena_all_time_best_rank, countColor);
  // The total is the number of tower stories in the tables, while the count of cleared ones comes
  // with the record.
  const auto towers = StoryContainerEx::Gets(StoryContainer::instance(), StoryType::TowerQuest, -1, -1, -1, true);
  SetText(txt_TowerQuestCount, OfAll(user.story_tower_clear_count, int32_t(towers.size())));
}

void OtherUserSecret::Setup(const rocache::ReadOnlyUser& user) {
  cmp_SecretQuest->Setup(user.quest_complete_count_normal, user.quest_complete_count_hard);
  ShowRecord(user);
}

// The player's own

void UserSecret::Setup() {
  const UserManager& user = *UserManager::instance();
  const auto& player = DiffResultDataManagerGen::Current();
  // The kind of record is itself the index into recordList.
  const auto total = [&user](RecordCountType type) { return user.recordList[size_t(type)]; };
  rocache::ReadOnlyUser record;
  record.total_pve_win_count = total(RecordCountType::PveWin);
  record.total_pvp_win_count = total(RecordCountType::ArenaWin);
  record.total_rune_refine_count = total(RecordCountType::RuneRefine);
  record.total_office_work_count = total(RecordCountType::OfficeWorkFinish);
  record.total_cp_present_count = total(RecordCountType::CpPresent);
  // The status may not be there yet; the highest damage is then 0.
  record.max_damage = user.status ? user.status->max_damage : 0;
  record.total_cp_level = GetTotalCpLevel();
  record.battle_card_num = CardManager::instance()->haveBattleCards().list.Count();
  record.assist_card_num = CardManager::instance()->haveAssistCards().list.Count();
  for (const auto& story : player.user_story()) {
    // The bool adds 1 for a tower story that is cleared and 0 for any other.
    record.story_tower_clear_count += StoryId::IsTower(story->storyid) && UserStoryInfoEx::IsClear(*story);
  }
  // Gives arena[0] a place before the loop writes to it, and leaves a default entry if no normal
  // arena is found. Other types are skipped; of several normal ones the last would count.
  record.arena.resize(1);
  for (const auto& arena : player.user_arena()) {
    if (arena->arena_type != ArenaType::Normal) continue;
    record.arena[0].arena_best_rank = arena->arena_best_rank;
    record.arena[0].arena_all_time_best_rank = arena->arena_all_time_best_rank;
  }
  ShowRecord(record);
  cmp_SecretQuest->Setup();
  // Text 1 belongs to the power, which is why ShowRecord begins at 2.
  SetText(txt_totalPower, Words("profile_element", 1, GetTotalPower()));
}

int64_t UserSecret::GetTotalPower() {
  // Summed in 64 bits, so that many strong cards don't overflow it. Without cards the power is 0.
  int64_t power = 0;
  for (const auto& card : CardManager::instance()->CreateCardArray(CardManager::CardListType::Have)) {
    power += card->status()->totalPower();
  }
  return power;
}

int32_t UserSecret::GetTotalCpLevel() {
  std::set<int32_t> characters;
  int32_t total = 0;
  for (const auto& card : CardManager::instance()->CreateCardArray(CardManager::CardListType::Have)) {
    const auto info = UserCharaInfoEx::GetCharaInfo(card->data()->charaid);
    // Several cards can show the same character, but its rank counts once: insert reports true
    // only the first time. Two cards of one character with rank 10 add 10, not 20. A card without
    // character info adds nothing.
    if (info && characters.insert(info->charaid).second) total += info->chara_rank;
  }
  return total;
}
