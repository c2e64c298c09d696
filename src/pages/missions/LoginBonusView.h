#pragma once

#include <vector>

#include "pages/missions/LoginBonusBoardPage.h"

// The login bonuses that run, to be looked at again.
class LoginBonusView : public LoginBonusBoardPage {
 public:
  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT(LoginBonusView, LoginBonusBoardPage)

 private:
  engine::Task<> DoAll(std::vector<proto::LoginBonusInfo> bonuses);
  engine::Task<> PointAtNextDay();
};
