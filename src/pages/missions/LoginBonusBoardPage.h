#pragma once

#include <memory>

#include "pages/missions/LoginBonusList.h"
#include "ui/navigation/Page.h"

// What the page that gives login bonuses and the one that shows them again have in common: the board of one bonus, with
// its title, its time and what it asks for.
class LoginBonusBoardPage : public Page {
 public:
  engine::Ref<engine::SceneObject> go_Daily; // of an earlier kind: never shown
  engine::Ref<engine::SceneObject> go_Default;
  engine::Ref<LoginBonusList> cmp_bonusListDefault;
  engine::Ref<SplitAlphaImage> img_TitleDefault;
  engine::Ref<engine::SceneObject> go_Campaign2;
  engine::Ref<LoginBonusList> cmp_bonusListC2;
  engine::Ref<SplitAlphaImage> img_Title;
  engine::Ref<engine::SceneObject> go_TimePeriod;
  engine::Ref<engine::Text> txt_TermText;
  engine::Ref<engine::SceneObject> go_Caution;
  engine::Ref<engine::Text> txt_Caution;
  engine::Ref<engine::SceneObject> go_SelectMessage;

  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(LoginBonusBoardPage, Page)

 protected:
  using Bonus = std::shared_ptr<proto::LoginBonusInfo>;

  static bool CanShow(const proto::LoginBonusInfo& bonus);
  static void Sort(proto::LoginBonusInfo& bonus);
  // Ready when its title is there; the board is still hidden.
  engine::Task<> Prepare(Bonus bonus, bool hasBackground);
  // From here on the player's wish to go on counts; ends with it.
  engine::Task<> PlayerGoesOn();
  void GoOn() { isGoingOn_ = true; }
  bool isGoingOn() const { return isGoingOn_; }
  void WaitForPlayer() { isGoingOn_ = false; }
  // The day that comes after the last one that was received: on the next page, or on this one.
  bool hasNextPage() const { return !bonusInfo_->next_page_bonuses.empty(); }
  int32_t NextDay() const { return hasNextPage() ? 1 : bonusInfo_->received_total + 1; }

  Bonus bonusInfo_;
  engine::Ref<engine::SceneObject> bonusObj_;
  engine::Ref<LoginBonusList> bonusList_;

 private:
  void ShowTerm();

  bool isGoingOn_ = false;
};
