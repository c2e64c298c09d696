#pragma once

#include <memory>
#include <vector>

#include "records/enums/EventBattles.h"
#include "shared/icons/RewardIconListItem.h"
#include "ui/navigation/Page.h"

class RecaptureBattleBG;
class RecaptureBattleObjectStage;
class RecaptureBattleResultObjectStage;
namespace proto {
struct EndEventRecaptureBattleReceiveData;
}

// What a recapture battle has brought, piece by piece: how far the place is lit now, the score, what was found. From
// its end the player goes back to the map, or on with another team.
class RecaptureBattleResult : public Page {
 public:
  using Words = engine::Ref<engine::Text>;
  using Part = engine::Ref<engine::SceneObject>;

  struct TitleInfo {
    Part go_Root;
    engine::Ref<TweenGroup> twn_Title;
    Words txt_LocationInfo;
    DESCRIBED_IN_SOURCE(TitleInfo)
  };
  struct HpInfo {
    Part go_HpGroup;
    Words txt_Label, txt_HPAmount;
    engine::Ref<SliderEx> sld_HPAmountGauge;
    engine::Ref<TweenGroup> twn_SmashIcon;
    DESCRIBED_IN_SOURCE(HpInfo)
  };
  // For a place that a boss holds, or one of usual enemies: each lacks what only the other one shows.
  struct ResultInfo {
    Part go_Root, go_EnemyImage, go_ResultUI_1, go_ResultUI_2, go_ResultUI_3;
    Words txt_LocationNumText, txt_LocationRateText, txt_TotalDamageText;
    Words txt_TotalScore, txt_TotalBonusPer, txt_BaseScore, txt_CharacterBonusScore, txt_CharacterBonusPer;
    Words txt_ActBonusScore, txt_ActBonusPer, txt_RankBonusScore, txt_RankBonusPer, txt_RankNum;
    engine::Ref<DynamicList> lst_DropRewardList;
    Part go_Buttons, go_NextBtn, go_ChallengeAgainBtn;
    Words txt_ChallengeAgainTeamNum;
    engine::Ref<RecaptureBattleObjectStage> stage; // its gauge
    engine::Ref<RecaptureBattleResultObjectStage> marker;
    engine::Ref<ImageEx> img_BossImage;
    Words txt_DamageRatio;
    std::vector<HpInfo> hpInfo; // by enemy
    Words txt_EnemyAmount;
    DESCRIBED_IN_SOURCE(ResultInfo)
  };

  Part go_Frame, go_Title, go_Overlay;
  TitleInfo completeTitleInfo; // the place is taken
  TitleInfo finishTitleInfo;
  ResultInfo bossResultInfo;
  ResultInfo enemyResultInfo;
  engine::Ref<RecaptureBattleBG> recaptureBattleBG;
  float gaugeTweenSec = 3;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  void OnPageStart() override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(RecaptureBattleResult, Page)

 private:
  engine::Task<> Tell();
  engine::Task<> PlayPanel(Part panel);
  engine::Task<> MarkBeaten();
  engine::Task<> FillGauge();
  engine::Task<> Tapped();
  void FillPlace();
  void ShowMarker(bool isTaken);
  void FillEnemies();
  void FillScore();
  bool GoOnWithAnotherTeam(PageEvent& ev);

  std::shared_ptr<proto::EndEventRecaptureBattleReceiveData> end_;
  ResultInfo* panel_ = nullptr; // the one in use
  std::vector<cache::RewardSimple> rewards_;
  engine::Hold barsHidden_;
  bool isTold_ = false; // it is being told, at least
  bool isTapped_ = false;
  bool isOver_ = false; // the buttons have come
};

// A row of what was found.
class RecaptureBattleResultRewardListItem : public RewardIconListItem {
  COMPONENT(RecaptureBattleResultRewardListItem, RewardIconListItem)
};
