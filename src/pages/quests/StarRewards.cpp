#include "pages/quests/StarRewards.h"

#include "data/tables/TextTables.h"
#include "game/rewards/RewardManager.h"
#include "shared/menus/GlobalMenu.h"
#include "shared/menus/Header.h"
#include "ui/navigation/PageEvent.h"

namespace {

void ShowMenus(bool isShown) {
  if (Header* header = Header::Instance()) header->ShowHeader(isShown, false);
  GlobalMenu::SetViewGlobalControlMenu(isShown);
}

} // namespace

StarRewards StarRewards::Of(const std::vector<cache::RewardCommon>& rewards) {
  StarRewards split;
  for (const cache::RewardCommon& reward : rewards) {
    if (reward.type == RewardType::BattleCard || reward.type == RewardType::AssistCard) {
      split.card_id = reward.id;
    } else {
      split.others.push_back(reward);
    }
  }
  return split;
}

void StarRewards::Show(std::vector<cache::RewardCommon> rewards, const engine::Callback<void()>& on_complete) {
  RewardManager& manager = *RewardManager::instance();
  manager.AddReward(rewards);
  manager.ShowReward(Words("story_chapter_select", 5), on_complete);
}

void StarRewards::BeginDirection(PageEvent& ev) {
  if (ev.name != "ToCharaGetDirection") return;
  ShowMenus(false);
  ev.objects.Add(ev.id);
}

bool StarRewards::EndDirection(const PageEvent& ev) {
  const bool isBack = ev.page == "QuestCharacterGetDirection";
  if (isBack) ShowMenus(true);
  return isBack;
}
