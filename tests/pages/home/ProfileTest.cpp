/*
 * Follows the player through the profile pages: name, comment, title, favourite card, looks, and
 * the profile of somebody else. The tests tap and type as a player would, then compare what the
 * page shows with what the managers hold. Several let the server refuse once, to see that the edit
 * stays open and the same button works the second time.
 */
#include "data/player/PlayerPrefsWrapper.h"
#include "engine/device/Device.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "game/guild/GuildManager.h"
#include "game/home/UserManager.h"
#include "pages/home/OtherUserProfileTop.h"
#include "pages/home/ProfileSecret.h"
#include "pages/home/ProfileTextEdit.h"
#include "pages/home/UserProfileEdit.h"
#include "pages/home/UserProfileFavCardList.h"
#include "pages/home/UserProfileTop.h"
#include "records/player/User.h"
#include "shared/icons/UserTitleIcon.h"
#include "tests/pages/PageTest.h"
#include "ui/lists/DynamicElements.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/TextEx.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/InputFieldEx.h"

namespace {

struct ProfileTest : PageTest {
  ProfileTest() { HaveBeenHome(); }
};

TEST_F(ProfileTest, WhatThePlayerWritesStandsThereOnceTheServerHasTakenIt) {
  auto& page = Open<UserProfileTop>();
  Picture("profile");
  EXPECT_EQ(page.cmp_UserSecret->cmp_SecretQuest->txt_NormalQuest->GetText(), "24/36") << "without stories to read";
  const ProfileInfo& info = *page.cmp_PlayerProfile->cmp_ProfileInfo;
  Tap("btn_NameEdit");
  Picture("name");
  // Emptied first, or the typed text would join the name that is there.
  On<UserProfileNameEdit>().cmp_ProfileNameEdit->cmp_InputField->SetText("");
  Tap("cmp_InputField");
  Type("灯りの番人😀さん");
  // Holds for one request, so the second tap on the same button gets through without anything
  // being typed again.
  Refuse("ChangeUserName");
  Tap("btn_ChangeButton");
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "ProfileUserNameEdit") << "it can be mended";
  Tap("btn_ChangeButton");
  EXPECT_EQ(Front(), "ProfileTop");
  // The emoji in the typed name has been left out, the rest is kept.
  EXPECT_EQ(info.txt_Name->GetText(), "灯りの番人さん");

  Tap("btn_CommentEdit");
  Picture("comment");
  On<UserProfileCommentEdit>().cmp_ProfileCommentEdit->cmp_InputField->SetText("");
  Tap("cmp_InputField");
  Type(std::string(60, 'a'));
  Refuse("ChangeUserComment");
  Tap("btn_Button");
  Picture("refused_comment");
  Tap("btn_Button1");
  Tap("btn_Button");
  // Sixty letters were typed and forty are kept.
  EXPECT_EQ(info.txt_Comment->GetText(), std::string(40, 'a'));

  // Planted so that the clipboard can be compared with a known number.
  PlayerPrefsWrapper::SetInviteID("123456789");
  Tap("btn_IDCopy");
  EXPECT_EQ(engine::Device::Current().clipboard, "123456789");
  Tap("cmp_SecretTab/btn_Tab");
  Picture("record");
}

TEST_F(ProfileTest, AnEmptyTitleHasNothingOfTheOneBeforeIt) {
  UserTitleIcon& icon = *Open<UserProfileTop>().cmp_PlayerProfile->cmp_ProfileInfo->cmp_UserTitleIcon[0];
  constexpr int32_t rare = 20011301;
  icon.Setup(rare, 0);
  EXPECT_TRUE(icon.go_RarityFrame->IsActiveSelf() && icon.go_BadgeBase->IsActiveSelf());
  // The same icon is set up again with no title. What the rare one switched on must be switched
  // off, not merely left alone.
  icon.Setup(0, 0);
  EXPECT_FALSE(icon.go_RarityFrame->IsActiveSelf() || icon.go_BadgeBase->IsActiveSelf());
}

TEST_F(ProfileTest, AnotherCardStandsForThePlayer) {
  Open<UserProfileTop>();
  Tap("btn_Icon");
  Picture("cards");
  const int32_t before = UserManager::instance()->userProfileCardId();
  auto& page = On<UserProfileFavCardList>();
  Tap("lst_DynamicElements/btn", 0);
  const int32_t chosen = page.selectCardId();
  EXPECT_NE(chosen, before);
  // Choosing stays on the page; the server hears of it with the OK button further down.
  EXPECT_EQ(Requests(), "");
  const auto cards = page.Object().GetAllBelow<UserProfileFavCardListItem>();
  const auto isFramed = [](const auto* card) { return card->img_Select && card->img_Select->Object().IsActive(); };
  // Exactly one, so the card framed before must have lost its frame.
  EXPECT_EQ(std::ranges::count_if(cards, isFramed), 1);
  Picture("chosen");
  TapFor("ToSortFilter");
  EXPECT_NE(Front(), "ProfileIconInventory");
  GoBack();
  EXPECT_EQ(page.selectCardId(), chosen);
  // Asks for the page anew each time, since the one in front after a return need not be the same
  // object.
  const auto place = [this] { return On<UserProfileFavCardList>().lst_DynamicElements->elementViewPosition().y; };
  page.lst_DynamicElements->SetFocus(engine::Vector2(0, 200), 0);
  Settle();
  // Without a list that has really moved, finding it in place later would prove nothing.
  ASSERT_EQ(place(), 200);
  // Looks at the old card and not the chosen one, so a choice that follows the look would be
  // noticed.
  page.PostEvent("CharacterLong", before);
  Settle();
  EXPECT_EQ(Front(), "CharacterDetailTop_Quorin");
  GoBack();
  EXPECT_EQ(place(), 200) << "the list stands where it was";
  EXPECT_EQ(On<UserProfileFavCardList>().selectCardId(), chosen) << "also after a look at another one";
  Tap("btn_OK");
  EXPECT_EQ(Requests(), "ChangeUserProfileCard");
  EXPECT_EQ(Front(), "ProfileTop");
  EXPECT_EQ(UserManager::instance()->userProfileCardId(), chosen);
  Picture("other_card");
}

TEST_F(ProfileTest, SomebodyWithoutAGuildIsIntroducedToThePlayersOwn) {
  constexpr int32_t free = -27, member = -4; // of content/server/people.csv
  // Opened by the manager's own call, which is given the person to show.
  Open<OtherUserProfileTop>([] { GuildManager::OpenUserProfile(member, {}); });
  Picture("member");
  // A member of a guild cannot be introduced to another, so the button must be away.
  EXPECT_FALSE(On<OtherUserProfileTop>().btn_ScoutButton->Object().IsActive());
  Tap("btn_Close");

  auto& page = Open<OtherUserProfileTop>([] { GuildManager::OpenUserProfile(free, {}); });
  const auto label = [&page] { return page.txt_ScoutButton->GetText(); };
  EXPECT_EQ(label(), "紹介する");
  Tap("btn_ScoutButton");
  Picture("introduced");
  Tap("btn_Button1");
  EXPECT_EQ(label(), "紹介をやめる");
  Tap("btn_ScoutButton");
  Picture("take_back");
  Tap("btn_Button1"); // yes
  // The first tap agrees, this one closes the message that follows.
  Tap("btn_Button1");
  EXPECT_EQ(label(), "紹介する");
  Tap("cmp_SecretTab/btn_Tab");
  Picture("others_record");
}

TEST_F(ProfileTest, ARefusedChangeOfLooksIsToldAndCanBeTriedAgain) {
  Open<UserProfileTop>();
  const Sex before = UserManager::instance()->userinfo->sex;
  Tap("btn_Appearance");
  Picture("looks");
  // Picks the other of the two, so that there is a change to send.
  TapFor("Radio", before == Sex::Male ? 1 : 0);
  Refuse("ChangeUserSex");
  Tap("btn_OkButton");
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "ProfileAppearance");
  // Nothing is chosen again: the page must have kept the choice through the refusal.
  Tap("btn_OkButton");
  EXPECT_EQ(Front(), "ProfileTop");
  EXPECT_NE(UserManager::instance()->userinfo->sex, before);
}

} // namespace
