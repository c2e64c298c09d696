#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/objects/Component.h"
#include "records/data/Common.h"
#include "ui/WidgetClasses.h"

namespace proto {
struct EventLimitedPvpBattleUser;
struct EventLimitedPvpResultRankingSimple;
} // namespace proto

// One of a group of the cup, with the place and the points.
class LimitedPvpRankingResultListItem : public engine::Component {
 public:
  engine::Ref<engine::Image> img_Base;
  std::vector<engine::Ref<engine::Sprite>> baseSprite; // of others, of the player
  engine::Ref<SplitAlphaImage> img_UserIcon;
  engine::Ref<engine::Text> txt_UserName;
  engine::Ref<engine::Text> txt_UserLv;
  std::vector<engine::Ref<TemplateLinker>> lnk_NickName;
  engine::Ref<engine::Text> txt_UserTotalScore;
  engine::Ref<engine::Image> img_Rank;
  std::vector<engine::Ref<engine::Sprite>> rankSprite; // from the first place on

  void Setup(const proto::EventLimitedPvpBattleUser& user);
  // Of a round that is over. The player's own row may look like all others.
  void Setup(const proto::EventLimitedPvpResultRankingSimple& user, bool is_not_set_user_base);

  COMPONENT_CLASS(LimitedPvpRankingResultListItem, Component)

 private:
  struct Row {
    bool isPlayer = false;
    std::string name;
    int32_t rank = 0;
    int32_t profileCardId = 0;
    const cache::SelectUserTitleCacheList& titles;
    int32_t score = 0;
    int32_t place = 0;
  };
  void ShowRow(const Row& row);
};
