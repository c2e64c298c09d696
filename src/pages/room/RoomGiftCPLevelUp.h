#pragma once

#include <memory>
#include <optional>

#include "engine/base/Signal.h"
#include "game/room/GiftChoice.h"
#include "shared/room/IRestsWhileDragging.h"
#include "ui/navigation/Page.h"

class CharacterLevelupMessage;
class ICardInfo;
class InputArea;
class RoomTop;

// Presents for a character: the player chooses how many of each, sees how good friends they will be, and gives them.
// The character answers; a new rank of friendship is celebrated and brings its rewards. Opened at home, whoever stands
// before the player gets them: another tab changes who that is.
//
// RoomGiftCPLevelUp.cpp has the choice, RoomGiftGiving.cpp what happens when they are given.
class RoomGiftCPLevelUp : public Page, public IRestsWhileDragging {
 public:
  engine::Ref<engine::Text> txt_CharaName; // who gets them
  engine::Ref<engine::Text> txt_CPRank;
  engine::Ref<engine::Text> txt_MaxCPRank;
  engine::Ref<engine::Text> txt_NextExp;
  engine::Ref<engine::Slider> cmp_ExpGage;         // now
  engine::Ref<engine::Slider> cmp_UpExpGage;       // with what is chosen
  engine::Ref<engine::Slider> cmp_UpExpGageEffect; // shines when it is given
  engine::Ref<ButtonEx> btn_Gift;
  engine::Ref<engine::SceneObject> go_GiftDisable;
  engine::Ref<DynamicList> lst_GiftList;
  engine::Ref<TweenGroup> twn_CpGift;
  engine::Ref<InputArea> cmp_InputArea; // the room beside the page can be touched there
  engine::Ref<engine::SceneObject> cmp_CharaIcon;
  engine::Ref<engine::SceneObject> img_Logo;
  // How held buttons count, see RoomCPExpItemButton.
  float float_invokeTime = 0.4f;
  float float_initRepeatRate = 0.125f;
  float float_addRepeatRate = 0.001f;
  float float_minRepeatRate = 0.5f;
  int32_t int_RepeatRateUpCount = 5;
  int32_t scroll_element_count = 4; // rows from which on the list scrolls
  float gageAnimTime = 1;           // seconds in which the gauge begins to shine, and stops

  // For the rows.
  const GiftItemUseInfo* FindGift(int32_t index) const;
  bool isMaxCP() const { return gifts_.isMaxCP(); }
  void InputUseNum(int32_t index, const std::string& text);

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  void OnPageStart() override;
  bool OnEvent(PageEvent& ev) override;
  void OnQuery(PageEvent& ev) override;

  COMPONENT_CLASS(RoomGiftCPLevelUp, Page)

 private:
  // The choice
  void ChangeTargetChara(const std::shared_ptr<ICardInfo>& card);
  void CreateGiftList();
  void ShowChoice();
  bool AddOne(PageEvent& ev);
  bool TakeOne(PageEvent& ev);
  bool AddAll(PageEvent& ev);
  bool TakeAll(PageEvent& ev);
  bool Give(PageEvent& ev);
  bool IsRoomTouched() const;
  static void CountRepeat(const PageEvent& ev);

  // The room
  void EnterRoom();
  void LeaveRoom();
  void OnChangeActiveUI(int32_t tab);
  void FollowRoom(int32_t tab);

  // Giving
  engine::Task<> CharaGift();
  engine::Task<std::optional<size_t>> SendPresents(int32_t card);
  engine::Task<> ShineGauge();
  engine::Task<> ShineGauge(float from, float to);
  engine::Task<> CelebrateRank();
  engine::Task<> OpenRewards(int32_t rankBefore);
  static engine::Task<> WaitForReaction();

  std::shared_ptr<ICardInfo> cardInfo_;
  GiftChoice gifts_;
  engine::Ref<CharacterLevelupMessage> levelUpMessage_;
  engine::Ref<RoomTop> room_;
  engine::Connection tabs_;
  bool isGiving_ = false;          // until then nobody else gets anything
  std::optional<int32_t> nextTab_; // to which the room went meanwhile
};
