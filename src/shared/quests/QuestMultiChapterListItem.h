#pragma once

#include <cstdint>
#include <optional>

#include "records/data/Arena.h"
#include "ui/lists/FilledList.h"

// A quest for several players. While a battle of it still goes on without the player, its row tells how long that
// takes.
class QuestMultiChapterListItemView : public engine::Component {
 public:
  engine::Ref<engine::Text> title;
  engine::Ref<SplitAlphaImage> image;
  engine::Ref<engine::Text> power; // that it asks for
  engine::Ref<ButtonEx> button;
  engine::Ref<engine::SceneObject> lockIcon;
  engine::Ref<Switcher> sw_QuestStatus;        // new, known
  engine::Ref<engine::SceneObject> go_CoinNum; // what the first victory gives
  engine::Ref<engine::Text> txt_CoinNum;
  engine::Ref<engine::SceneObject> go_Overlay;
  engine::Ref<engine::Text> txt_Timer;

  const std::optional<proto::CoopInfo>& recvCoop() const { return coop_; }
  void SetCoop(const proto::CoopInfo& coop, const proto::CoopHistoryInfo* history);
  void OnFrame() override;

  COMPONENT_CLASS(QuestMultiChapterListItemView, Component)

 private:
  std::optional<proto::CoopInfo> coop_;
  int32_t endTime_ = 0; // of the battle; 0 without one
};

// A row of the list of quests.
class QuestMultiChapterListItem : public FilledListItem {
 public:
  void SetCoop(const proto::CoopInfo& coop, const proto::CoopHistoryInfo* history);

  COMPONENT(QuestMultiChapterListItem, FilledListItem)
};
