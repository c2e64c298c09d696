/*
 * Turns what the managers know into badges, lock frames, labels and counters on home's doors.
 * UpdateAll refreshes everything and ends with UpdateQuests, which can also be run alone for the
 * quest part. The updates keep nothing between calls and no two of them write the same mark, so
 * one can be repeated by itself when its data changes. Two kinds of lock are asked about:
 * MenuBadges::IsShut by content type and TutorialManager::IsContentLock by tutorial.
 */
#include "pages/home/HomeMarks.h"

#include <algorithm>

#include "data/player/ServerConstants.h"
#include "data/tables/ShopTables.h"
#include "engine/objects/SceneObject.h"
#include "engine/ui/graphics/Text.h"
#include "game/arena/ArenaManager.h"
#include "game/home/HomeManager.h"
#include "game/home/MenuBadges.h"
#include "game/home/UserManager.h"
#include "game/quests/CoopManager.h"
#include "game/session/GameManager.h"
#include "game/story/StoryManager.h"
#include "game/tutorials/TutorialManager.h"
#include "records/player/ServerConst.h"
#include "records/player/User.h"
#include "ui/Widgets.h"

DESCRIPTION_OF(HomeMarks, go_PresentBadge, go_LockPresentFrame, txt_PresentLabel, go_MissionNumBadge, go_MissionBadge,
               go_LockMissionFrame, txt_MissionLabel, go_ShopLabel, go_ShopBadge, go_ShopLock, go_GuildBadge,
               go_LockGuildFrame, go_MainQuestBadge, go_GrowBadge, go_ArenaBadge, go_CoopBadge, go_CoopRescueBadge,
               go_EventBadge, go_TowerBadge, go_QuestBadge, go_CoopMax, txt_CoopHave, txt_CoopMax, txt_ArenaPlayCount,
               txt_ArenaPlayMaxCount, txt_TowerPlayCount, txt_TowerPlayMaxCount, go_NewQuestChapterLabel,
               go_NewArenaSesonLabel, go_NewTowerLabel, go_LockEventFrame, go_LockGrowFrame, go_LockCoopFrame,
               go_LockArenaFrame, go_LockCompetitionFrame, go_LockTowerFrame, go_NewMainStoryLabel,
               go_NewCharaStoryLabel, go_NewEventStoryLabel, go_NewStoryBadge, go_NewMainStoryChapterLabel,
               go_LockEventStoryFrame, go_LockRuneFrame, go_LockOpenRuneSlotFrame, go_QuorinCityLabel,
               go_QuorinCityCampaignIcon, go_NormalGachaBadge)

namespace {

// The left half of a counter, or a number on its own as for presents.
void SetHave(const HomeMarks::Words& text, int32_t number) {
  SetNumber(text, number);
}

// The right half, slash included, in a text of its own: SetHave with 3 and SetMost with 5 read as
// "3" and "/5".
void SetMost(const HomeMarks::Words& text, int32_t number) {
  SetText(text, "/" + std::to_string(number));
}

// Several marks at once, and whether any of them shows.
bool ShowAny(std::initializer_list<std::pair<const HomeMarks::Mark&, bool>> marks) {
  bool isAny = false;
  // There is no early exit: every mark must be set, also those after the first that shows, or they
  // would keep their former state. The pairs refer to the marks themselves, so no ref is copied.
  for (const auto& [mark, isShown] : marks) {
    Show(mark, isShown);
    isAny = isAny || isShown;
  }
  return isAny;
}

// One decoration of this content type is enough. Its badge id and parameters are not looked at,
// unlike in the search for the gacha's picture.
bool HasNewChapter(ContentType content) {
  return std::ranges::count(GameManager::instance()->menuDecorations, content, &proto::MenuDecoration::content_type) >
         0;
}

} // namespace

void HomeMarks::UpdateAll() const {
  UpdateShopBadge();
  UpdateGuildBadge();
  UpdateGuildLockFrame();
  UpdateMissionLockFrame();
  UpdateMissionBadge();
  UpdatePresentBadge();
  UpdatePresentLock();
  UpdateQuorinCityPassInfo();
  UpdateStoryNewLabel();
  UpdateGachaBadge();
  UpdateRuneLock();
  UpdateQuests();
}

// Covers counters, badges and locks of the quests. The lock on event stories is refreshed here
// too, through UpdateQuestLock, but the labels for new stories are not.
void HomeMarks::UpdateQuests() const {
  UpdateQuestBadge();
  UpdateCoopInfo();
  UpdateArenaInfo();
  UpdateTowerInfo();
  UpdateQuestNewLabel();
  UpdateArenaNewLabel();
  UpdateQuestLock();
}

// What everybody asks for

void HomeMarks::UpdatePresentBadge() const {
  const int32_t presents = MenuBadges::Presents();
  // With 0 presents the badge is hidden, and the number is written all the same.
  Show(go_PresentBadge, presents > 0);
  SetHave(txt_PresentLabel, presents);
}

void HomeMarks::UpdatePresentLock() const {
  Show(go_LockPresentFrame, MenuBadges::IsShut(ContentType::Presentbox));
}

void HomeMarks::UpdateMissionBadge() const {
  // The three widgets go over as one set, and ShowMissions decides what each shows. The lock frame
  // is not among them and has its own update.
  MenuBadges::ShowMissions({go_MissionNumBadge, go_MissionBadge, txt_MissionLabel});
}

void HomeMarks::UpdateMissionLockFrame() const {
  Show(go_LockMissionFrame, MenuBadges::IsShut(ContentType::Mission));
}

void HomeMarks::UpdateShopBadge() const {
  // Asked once, so label and badge cannot disagree. The lock is independent of it and may show
  // together with them.
  const bool hasUpdate = MenuBadges::HasLimitedShopUpdate();
  Show(go_ShopLabel, hasUpdate);
  Show(go_ShopBadge, hasUpdate);
  Show(go_ShopLock, MenuBadges::IsShut(ContentType::Shop));
}

void HomeMarks::UpdateGuildBadge() const {
  Show(go_GuildBadge, MenuBadges::HasGuildNews());
}

void HomeMarks::UpdateGuildLockFrame() const {
  // Either reason closes the guild. Presents, missions and the shop ask only IsShut; quests and
  // runes ask only the tutorial lock.
  Show(go_LockGuildFrame,
       TutorialManager::IsContentLock(TutorialType::Guild) || MenuBadges::IsShut(ContentType::Guild));
}

void HomeMarks::UpdateQuorinCityPassInfo() const {
  // The answer is turned round: both marks show as long as the pass has not expired.
  const bool hasPass = !HomeManager::IsExpiredSeasonPass(SeasonPassType::QuorinCity);
  Show(go_QuorinCityLabel, hasPass);
  Show(go_QuorinCityCampaignIcon, hasPass);
}

void HomeMarks::UpdateGachaBadge() const {
  Show(go_NormalGachaBadge, MenuBadges::HasGacha());
}

void HomeMarks::UpdateRuneLock() const {
  // One lock governs both the runes and the opening of their slots.
  const bool isLocked = TutorialManager::IsContentLock(TutorialType::ItemRune);
  Show(go_LockRuneFrame, isLocked);
  Show(go_LockOpenRuneSlotFrame, isLocked);
}

// Quests

void HomeMarks::UpdateQuestBadge() const {
  const UserManager& user = *UserManager::instance();
  // These two are set apart from the list below, and only marks in that list count towards the
  // tab's badge.
  Hide(go_EventBadge);
  Hide(go_TowerBadge);
  // ShowAny runs first as the argument, setting its five badges, and its result then sets the
  // tab's own. If only isCoopBadge() is true, go_CoopBadge and go_QuestBadge show and the other
  // four in the list are hidden. The arena badge stands for a finished battle of either type.
  Show(go_QuestBadge, ShowAny({{go_MainQuestBadge, StoryManager::IsExisNewMain()},
                               {go_GrowBadge, StoryManager::IsCanChallengeGrowQuest()},
                               {go_ArenaBadge, ArenaManager::isBattleEnd(ArenaType::Normal) ||
                                                   ArenaManager::isBattleEnd(ArenaType::Trinity)},
                               {go_CoopBadge, user.isCoopBadge()},
                               {go_CoopRescueBadge, user.isExistsCoopRescue}}));
}

void HomeMarks::UpdateCoopInfo() const {
  const bool isKnown = CoopManager::coopStaminaInfo() != nullptr;
  Show(go_CoopMax, isKnown);
  // Without stamina info the counter is hidden and both texts are left as they were.
  if (!isKnown) return;
  SetHave(txt_CoopHave, CoopManager::coopStaminaTotal());
  SetMost(txt_CoopMax, CoopManager::coopStaminaMax());
}

void HomeMarks::UpdateArenaInfo() const {
  // Counts plays of the normal arena only, although the arena badge also watches Trinity.
  SetHave(txt_ArenaPlayCount, ArenaManager::playCount(ArenaType::Normal));
  SetMost(txt_ArenaPlayMaxCount, ArenaManager::playCountMax(ArenaType::Normal));
}

void HomeMarks::UpdateTowerInfo() const {
  const auto* constants = ServerConstants();
  // Without the constants the maximum is unknown, so neither half of the counter is written and
  // the two stay a matching pair.
  if (!constants) return;
  SetHave(txt_TowerPlayCount, UserManager::instance()->towerQuestStamina());
  SetMost(txt_TowerPlayMaxCount, constants->story_tower_stamina_max);
}

void HomeMarks::UpdateQuestNewLabel() const {
  Show(go_NewQuestChapterLabel, HasNewChapter(ContentType::StoryMainQuest));
}

void HomeMarks::UpdateArenaNewLabel() const {
  Show(go_NewArenaSesonLabel, ArenaManager::isNewSeason(ArenaType::Normal));
  Hide(go_NewTowerLabel);
}

void HomeMarks::UpdateQuestLock() const {
  // The event quests and the event stories open together, so one answer sets both frames.
  const bool isEventLocked = TutorialManager::IsContentLock(TutorialType::Event);
  Show(go_LockEventFrame, isEventLocked);
  Show(go_LockEventStoryFrame, isEventLocked);
  Show(go_LockGrowFrame, TutorialManager::IsContentLock(TutorialType::StoryGrow));
  Show(go_LockCoopFrame, TutorialManager::IsContentLock(TutorialType::Coop));
  Show(go_LockArenaFrame, TutorialManager::IsContentLock(TutorialType::Arena));
  Show(go_LockCompetitionFrame, TutorialManager::IsContentLock(TutorialType::Competition));
  Show(go_LockTowerFrame, TutorialManager::IsContentLock(TutorialType::StoryTower));
}

// Stories

void HomeMarks::UpdateStoryNewLabel() const {
  const auto isNew = [](StoryType type) { return StoryManager::IsExistNewStory(type, StoryManager::TitleFilter::New); };
  // As with the quests, the badge shows if at least one of the three labels does.
  Show(go_NewStoryBadge, ShowAny({{go_NewMainStoryLabel, isNew(StoryType::MainStory)},
                                  {go_NewCharaStoryLabel, isNew(StoryType::Chara)},
                                  {go_NewEventStoryLabel, isNew(StoryType::Event)}}));
  // This label follows the menu decorations, not StoryManager, and does not light the badge above.
  Show(go_NewMainStoryChapterLabel, HasNewChapter(ContentType::StoryMainStory));
}
