/*
 * Types names into the page as a new player would: a blank one, then one that the server refuses
 * and takes at the second try.
 */
#include <gmock/gmock.h>

#include "pages/start/UserName.h"
#include "tests/pages/PageTest.h"
#include "ui/widgets/ButtonEx.h"

struct UserNameTest : PageTest {
  UserNameTest() : PageTest(Player::New) {}
};

TEST_F(UserNameTest, ANameThatIsRefusedCanBeGivenAgain) {
  Open<UserName>();
  Tap("txt_Name");
  EXPECT_FALSE(On<UserName>().btn_Button->IsInteractable());
  Type(" ");
  Tap("btn_Button");
  EXPECT_EQ(Front(), "SystemMessage") << "nobody could call the player so";
  Tap("btn_Button1");
  Tap("txt_Name");
  Type("Sora");
  Refuse("ChangeUserName");
  // Takes away the requests noted so far, so that the next call names just what the tap sent.
  Requests();
  Tap("btn_Button");
  EXPECT_EQ(Requests(), "ChangeUserName");
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  Tap("btn_Button");
  EXPECT_THAT(Requests(), testing::StartsWith("ChangeUserName"));
}
