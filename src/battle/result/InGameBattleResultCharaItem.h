#pragma once

#include <cstdint>
#include <deque>
#include <memory>
#include <vector>

#include "battle/result/ExpSteps.h"
#include "engine/objects/SceneObject.h"
#include "engine/tasks/Task.h"
#include "records/enums/Cards.h"
#include "ui/WidgetClasses.h"

class CharaIcon;
class ICardInfo;
namespace proto {
struct UserCharaInfo;
}

// A card of the deck that fought: how its experience grows, and that of its character.
class InGameBattleResultCharaItem : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> go_Group;
  engine::Ref<CharaIcon> cmp_Icon;
  engine::Ref<SplitAlphaImage> img_ExpGauge;
  engine::Ref<engine::SceneObject> go_CP;
  engine::Ref<SplitAlphaImage> img_CpGauge;
  float gaugeAnimTime = 1;                       // seconds for each level
  engine::Ref<engine::SceneObject> go_ExpRankUp; // marks, which have the motion "RankUpAnim"
  engine::Ref<engine::SceneObject> go_CpRankUp;

  void Setup(int64_t uniqueId, CardType cardType, bool canShowCpGauge); // 0 for an empty place
  void SkipGaugeAnim() { isSkipped_ = true; }
  bool isPlaying() const { return expGauge_.IsRunning() || cpGauge_.IsRunning(); }

  void OnCreated() override { HideMarks(); }
  void OnFrame() override;

  COMPONENT_CLASS(InGameBattleResultCharaItem, Component)

 protected:
  // Null when the player has no such card: then the place is empty.
  std::shared_ptr<ICardInfo> ShowCard(int64_t uniqueId, CardType cardType);
  // The gauge moves from that much experience to what the card has now. Without motion it stands there, and so does the
  // mark of a level reached.
  void PlayExp(const ICardInfo& card, int32_t expBefore, bool isMoving = true);
  void PlayCP(const proto::UserCharaInfo& chara, int32_t expBefore); // the same for a character

 private:
  void HideMarks();
  static std::shared_ptr<ICardInfo> FindCard(int64_t uniqueId, CardType cardType);
  void ShowExp(const ICardInfo& card);
  void ShowCP(const ICardInfo& card);
  engine::Task<> DoPlayGauge(engine::Ref<SplitAlphaImage> gauge, std::vector<ExpSteps::Step> steps, float end,
                             engine::Ref<engine::SceneObject> mark);

  engine::TaskHandle expGauge_, cpGauge_;
  bool isSkipped_ = false;
  std::deque<engine::Ref<engine::SceneObject>> waitingRankUp_; // the first one is shown
  engine::Ref<TweenGroup> playingRankUp_;
};
