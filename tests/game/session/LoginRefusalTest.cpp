/*
 * Passes refusal codes to the login error switch with TitleTop open and checks which popup, if
 * any, the system context then shows.
 */
#include "game/session/Auth.h"
#include "tests/app/GameDesk.h"

namespace {

struct TitleDesk : GameDesk {
  TitleDesk() : GameDesk({"TitleTop"}) {
    pages->mainContext->Change("TitleTop");
    Settle();
  }
};

struct LoginRefusalTest : TitleDesk, testing::WithParamInterface<SvErr> {};

} // namespace

// A refused login never looks as if nothing had happened.
TEST_P(LoginRefusalTest, IsTold) {
  ASSERT_EQ(System(), "");
  Auth::AuthErrorSwitchDisplay(200, "OK", GetParam(), "", *pages->mainContext->FindPage("TitleTop"));
  Settle();
  // Of the four codes, Php500GavrinBackupTakeOver leaves the system context empty; the other three
  // have to bring up SystemScrollMessage.
  EXPECT_EQ(System(), GetParam() == SvErr::Php500GavrinBackupTakeOver ? "" : "SystemScrollMessage");
}

INSTANTIATE_TEST_SUITE_P(, LoginRefusalTest,
                         testing::Values(SvErr::Php400AuthCode, SvErr::Php500DbConnect, SvErr::LoginPassword,
                                         SvErr::Php500GavrinBackupTakeOver));
