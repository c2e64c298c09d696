#pragma once

#include <cstdint>
#include <vector>

#include "engine/math/Color.h"
#include "engine/objects/SceneObject.h"
#include "pages/arena/ArenaLamps.h"
#include "ui/WidgetClasses.h"

class CharaIcon;
class Drumroll;
class Icon;
namespace proto {
struct UserArenaInfo;
}

// The player's side of the arena.

// The team that defends them, what they earn, how often they may fight, and the season.
class ArenaPlayerDetail : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_PlayerNameText;
  engine::Ref<engine::Text> txt_PlayerLvNum;
  engine::Ref<engine::Text> txt_PlayerTotalPowerNum;
  engine::Ref<engine::Text> txt_BattleCoinNum;
  engine::Ref<engine::Text> txt_TimeRewardNum;
  engine::Ref<engine::Text> txt_PlayCountNum;
  engine::Ref<engine::Text> txt_CoolTimeText;
  engine::Ref<engine::Text> txt_SeasonName;
  engine::Ref<engine::Text> txt_RankingSpan;
  engine::Ref<engine::SceneObject> go_RankingSpan;
  std::vector<engine::Color> colorCoolTimes; // they may fight, they rest
  std::vector<engine::Ref<CharaIcon>> defenceCharaIcons;

  void UpdatePlayerDetail(int32_t time_reward_hourly_pay);
  void UpdateTimes(); // plays and rest

  COMPONENT_CLASS(ArenaPlayerDetail, Component)
};

// Their place now, and their best one.
class ArenaPlayerRanking : public engine::Component {
 public:
  engine::Ref<Drumroll> drm_CurrentRank;
  engine::Ref<engine::SceneObject> go_EmptyRank;
  engine::Ref<engine::SceneObject> go_NewRecord;
  engine::Ref<engine::Image> img_NewRecord;
  std::vector<engine::Ref<engine::Sprite>> newRecordSprite; // the best of the season, the best ever
  engine::Ref<engine::Text> txt_BestRank;

  void UpdateRank(const proto::UserArenaInfo& record);

  COMPONENT_CLASS(ArenaPlayerRanking, Component)
};

// A place that is better than ever: it rolls until it is told to end.
void RollPlace(const engine::Ref<Drumroll>& place, const engine::Ref<engine::SceneObject>& newRecord, bool isRolling);

// The lanterns, and what they bring.
class ArenaPrizeMeter : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> go_Base;
  std::vector<engine::Ref<TweenGroup>> twn_PrizePoints;
  engine::Ref<Icon> cmp_Icon;

  void UpdatePrizeMeter(const proto::ArenaPointRewardInfo& points);
  ArenaLamps Lamps() const { return {twn_PrizePoints}; }

  COMPONENT_CLASS(ArenaPrizeMeter, Component)
};
