#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"
#include "ui/WidgetClasses.h"

class CharaIcon;
enum class RewardType : int32_t;
namespace proto {
struct RecaptureBattleLogInfo;
struct UserDeckInfo;
} // namespace proto

// Of those who fought before nobody knows how far their cards had come.
void ShowWithoutStars(CharaIcon& icon, int32_t cardid, RewardType type);

// A team with all its cards, and what earlier battles have left of its members.
class RecaptureBattleDeckInfo : public engine::Component {
 public:
  template <class T>
  using Slots = std::vector<engine::Ref<T>>; // one for each member

  engine::Ref<engine::Text> txt_AllPower;
  Slots<CharaIcon> icon_BattleSlots;
  Slots<CharaIcon> icon_Assist01Slots;
  Slots<CharaIcon> icon_Assist02Slots;
  Slots<engine::SceneObject> go_TeamLabels; // one for each of the player's decks
  Slots<engine::SceneObject> go_Dead;
  Slots<engine::SceneObject> go_HpGauge;
  Slots<engine::SceneObject> go_SpGauge;
  Slots<engine::Image> img_HpGauge;
  Slots<engine::Image> img_SpGauge;

  void SetupDeck(const proto::UserDeckInfo& deckInfo);
  void SetupLog(const proto::RecaptureBattleLogInfo& logInfo); // without any state

  COMPONENT_CLASS(RecaptureBattleDeckInfo, Component)

 private:
  void ShowState(size_t slot, bool isShown, bool isDead, float hp, float sp);
};
