#pragma once

#include <vector>

#include "engine/base/Ref.h"
#include "engine/describe/Description.h"
#include "ui/WidgetClasses.h"

// What the doors of home show of what is behind them: what waits there, what is new, what it costs, and whether one may
// go in. A page may leave out any of them.
struct HomeMarks {
  using Mark = engine::Ref<engine::SceneObject>;
  using Words = engine::Ref<engine::Text>;

  Mark go_PresentBadge, go_LockPresentFrame;
  Words txt_PresentLabel;
  Mark go_MissionNumBadge, go_MissionBadge, go_LockMissionFrame;
  Words txt_MissionLabel;
  Mark go_ShopLabel, go_ShopBadge, go_ShopLock;
  Mark go_GuildBadge, go_LockGuildFrame;

  // Quests. The last one is on their tab, for all of them.
  Mark go_MainQuestBadge, go_GrowBadge, go_ArenaBadge, go_CoopBadge, go_CoopRescueBadge, go_EventBadge, go_TowerBadge;
  Mark go_QuestBadge;
  Mark go_CoopMax;
  Words txt_CoopHave, txt_CoopMax, txt_ArenaPlayCount, txt_ArenaPlayMaxCount, txt_TowerPlayCount, txt_TowerPlayMaxCount;
  Mark go_NewQuestChapterLabel, go_NewArenaSesonLabel, go_NewTowerLabel;
  Mark go_LockEventFrame, go_LockGrowFrame, go_LockCoopFrame, go_LockArenaFrame, go_LockCompetitionFrame,
      go_LockTowerFrame;

  Mark go_NewMainStoryLabel, go_NewCharaStoryLabel, go_NewEventStoryLabel, go_NewStoryBadge,
      go_NewMainStoryChapterLabel;
  Mark go_LockEventStoryFrame;
  Mark go_LockRuneFrame, go_LockOpenRuneSlotFrame;
  Mark go_QuorinCityLabel, go_QuorinCityCampaignIcon;
  Mark go_NormalGachaBadge;

  void UpdatePresentBadge() const;
  void UpdatePresentLock() const;
  void UpdateMissionBadge() const;
  void UpdateMissionLockFrame() const;
  void UpdateShopBadge() const;
  void UpdateGuildBadge() const;
  void UpdateGuildLockFrame() const;
  void UpdateQuestBadge() const;
  void UpdateQuorinCityPassInfo() const;
  void UpdateCoopInfo() const;
  void UpdateArenaInfo() const;
  void UpdateTowerInfo() const;
  void UpdateStoryNewLabel() const;
  void UpdateQuestNewLabel() const;
  void UpdateArenaNewLabel() const;
  void UpdateQuestLock() const;
  void UpdateRuneLock() const;
  void UpdateGachaBadge() const;

  void UpdateAll() const;
  void UpdateQuests() const;

  DESCRIBED_IN_SOURCE(HomeMarks)
};
