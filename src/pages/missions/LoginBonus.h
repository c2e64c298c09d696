#pragma once

#include <optional>

#include "pages/missions/LoginBonusBoardPage.h"

// Gives the login bonuses of the day, one after the other, with a stamp for today. The server has granted them already,
// but for a reward that is to be chosen. At home it stands in the room and shows those that somebody gives there; all
// others have a page of their own.
class LoginBonus : public LoginBonusBoardPage {
 public:
  engine::Ref<engine::SceneObject> go_SkipBtn;
  engine::Ref<engine::SceneObject> go_Notice; // what the one who gives it says
  engine::Ref<RichText> txt_NoticeText;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  BackKey OnBackKey() override { return BackKey::OwnEvent; }

  COMPONENT_CLASS(LoginBonus, LoginBonusBoardPage)

 private:
  enum class Answer { None, Taken, Refused, DayChanged };

  Bonus GetBonusInfo() const; // takes the next one; null when there is none
  engine::Task<> DoAll();
  engine::Task<> DoOne(Bonus bonus);
  engine::Task<bool> ChooseReward();                     // false when the day has changed
  const proto::LoginBonusRewardInfo* FindChoice() const; // today's, null where the player has none to make
  void OpenSelectReward(const proto::LoginBonusRewardInfo& today);
  void SendChoice(int32_t select_idx);
  engine::Task<> Stamp();
  engine::Task<> GiveReward();
  engine::Task<> ChangeRoom(bool isBegin);
  void Speak() const;

  bool isHomeLoginBonus_ = false;
  engine::TaskHandle current_;    // the bonus that is shown; a skip ends it
  std::optional<int32_t> choice_; // the player's
  Answer answer_ = Answer::None;  // to it
};
