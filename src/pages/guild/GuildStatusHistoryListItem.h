#pragma once

#include <vector>

#include "ui/lists/FilledList.h"

namespace proto {
struct GuildPlayRankingInfo;
}

// How a guild has done in one event: a row of its page.
class GuildStatusHistoryListItem : public FilledListItem {
 public:
  engine::Ref<engine::Text> txt_EventName;
  engine::Ref<engine::Text> txt_Schedule;
  engine::Ref<ButtonEx> btn_RankingButton;
  engine::Ref<SplitAlphaImage> img_EventLogo;
  engine::Ref<engine::SceneObject> go_Ranking;
  engine::Ref<engine::Image> img_Ranking;
  engine::Ref<engine::Text> txt_Rank;
  std::vector<engine::Ref<engine::Sprite>> rankingLabels; // of the first three places, and of all others

  void ShowEvent(const proto::GuildPlayRankingInfo& event);

  COMPONENT_CLASS(GuildStatusHistoryListItem, FilledListItem)
};
