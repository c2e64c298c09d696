#pragma once

#include <cstdint>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "engine/tasks/Task.h"
#include "net/action/messages/CommonMsgPackGen.h"
#include "records/enums/Battle.h"
#include "ui/WidgetClasses.h"

class InGameBattleOffer;
class InGameOfferStatus;
class InGameTop;

// One unit of the gauge that missions fill, in the colour of who filled it.
class InGameOfferCeoGaugeItem : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> go_Empty;
  engine::Ref<engine::SceneObject> go_Active;
  engine::Ref<SplitAlphaImage> img_Active;
  engine::Ref<engine::SceneObject> go_Add; // flashes for a rare mission

  void SetEnabled(bool isFull);
  void Setup(const engine::Color& color, bool isFlashing);

  COMPONENT_CLASS(InGameOfferCeoGaugeItem, Component)
};

// The order of a side: its skill, its missions and the gauge that they fill.
class InGameOffers : public engine::Component {
 public:
  using Mission = CommonMsgPackGen::BattleOfferMissionInfo;

  engine::Ref<engine::SceneObject> go_Summary;
  engine::Ref<TextEx> txt_SkillName;
  engine::Ref<SplitAlphaImage> img_CEOLv;
  engine::Ref<engine::SceneObject> go_List;
  engine::Ref<engine::Canvas> cvs_Background;
  engine::Ref<engine::SceneObject> go_CeoGauge;
  engine::Ref<engine::SceneObject> go_CeoGaugeItem;
  bool isOpponentUI = false; // of the other side

  bool isHidden = true;

  void Initialize(InGameTop& page);
  void OnInitializeAfter(GameSide side);
  void Clear();
  void SetupStart(InGameBattleOffer& offer);
  void UpdateSummary();
  void UpdateMission(int32_t gen_id);
  void UpdateCeoGauge();
  void MakeGauge(int32_t max); // of so many units
  engine::Task<> DoPlayStart();
  engine::Task<> DoPlayEnd();
  engine::Task<> DoPlayStartMission(Mission mission);
  engine::Task<> DoPlayEndMission(int32_t gen_id);
  engine::Vector3 GetOrderTpBeginPos(int32_t gen_id) const; // zero for a mission that isn't shown

  void OnCreated() override;

  COMPONENT_CLASS(InGameOffers, Component)

 private:
  InGameBattleOffer* battleOffer() const;
  InGameOfferStatus* Find(int32_t gen_id) const;
  InGameOfferStatus* InSlotOf(const Mission& mission) const;
  InGameOfferStatus* AddOfferMission(const Mission& mission); // null where there is no row to have
  engine::Task<> DoPlay(std::string name);

  engine::Ref<InGameTop> page_;
  GameSide side_{};
  std::vector<engine::Ref<InGameOfferStatus>> rows_; // as they stand; those without a slot are spare
  std::vector<engine::Ref<InGameOfferCeoGaugeItem>> gauge_;
};
