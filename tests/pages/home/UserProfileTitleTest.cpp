/*
 * Taps through the title page and compares the titles held by UserManager's status before and
 * after each step. A title picked in the list stays a mere choice until btn_Change is tapped and
 * the request goes through, so the stored list is read anew at each stage. The sort order is read
 * from ProfileManager instead. A second fixture starts as a new player, whose first title isn't
 * owned and so opens a detail popup.
 */
#include "data/tables/TextTables.h"
#include "data/tables/UserTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/ProfileManager.h"
#include "game/home/UserManager.h"
#include "pages/home/UserProfileTitle.h"
#include "records/player/User.h"
#include "tests/pages/PageTest.h"

namespace {

struct UserProfileTitleTest : PageTest {
  UserProfileTitleTest() { HaveBeenHome(); }
  static std::vector<int32_t> Shown() {
    std::vector<int32_t> ids;
    for (const auto& title : UserManager::instance()->status->select_user_titles.select_user_title_list) {
      ids.push_back(title.select_user_title_id);
    }
    return ids;
  }
  // The place in the list of an owned title that isn't shown yet.
  static size_t Another() {
    // Needs an enabled title that Shown() lacks: without one the result equals the size of datas,
    // which is no valid place for the caller.
    const auto& titles = ProfileManager::instance()->userTitles.datas;
    const auto found = std::ranges::find_if(
        titles, [](const auto& title) { return title.enable && std::ranges::count(Shown(), title.id) == 0; });
    return size_t(found - titles.begin());
  }
};

TEST_F(UserProfileTitleTest, AChosenTitleIsShownOnceTheServerAgrees) {
  Open<UserProfileTitle>();
  TapFor("SelectTitleIndex", 1);
  Picture("titles");
  const std::vector<int32_t> before = Shown();
  const size_t index = Another();
  const int32_t chosen = ProfileManager::instance()->userTitles.datas[index].id;
  // The place in datas doubles as the button's index, so the list has to show the titles in the
  // order of datas.
  Tap("lst_Items/btn_Button", index);
  EXPECT_EQ(Shown(), before);

  Refuse("SetUserTitle");
  Tap("btn_Change");
  EXPECT_EQ(Front(), "SystemMessage");
  Picture("refused");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "ProfileUserTitle");
  EXPECT_EQ(Shown(), before);

  // The refusal counted for one request, so the same button now succeeds with the choice still in
  // place.
  Tap("btn_Change");
  // Slot 1 was being filled, so slot 0 keeps its title: {7, 9} with 12 chosen becomes {7, 12}.
  EXPECT_EQ(Shown(), (std::vector{before[0], chosen}));
  EXPECT_EQ(Front(), "HomeTop");
}

TEST_F(UserProfileTitleTest, TheOrderIsChosenInAPopupAndRemembered) {
  auto& page = Open<UserProfileTitle>();
  Tap("btn_Sort");
  EXPECT_EQ(Front(), "ProfileUserTitleSort");
  Picture("sort");
  Tap("switchers", 1);
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "ProfileUserTitle");
  EXPECT_EQ(page.txt_OrderLabel->GetText(), "名前順");
  EXPECT_EQ(ProfileManager::instance()->userTitleSortType, UserTitleSortType::Name);
}

struct NewPlayersTitlesTest : PageTest {
  NewPlayersTitlesTest() : PageTest(Player::New) {}
};

TEST_F(NewPlayersTitlesTest, ATitleThatThePlayerLacksTellsHowItIsEarned) {
  Open<UserProfileTitle>();
  Picture("new_player");
  Tap("lst_Items/btn_Button");
  EXPECT_EQ(Front(), "UserProfileSingleTitleDetail");
  Picture("detail");
  Tap("btn_Close");
  EXPECT_EQ(Front(), "ProfileUserTitle");
  EXPECT_EQ(Requests(), "");
  for (const UserTitleRow& title : UserTitleContainer::instance()->items) {
    // No row of the whole title table may fall to text 99; a failure prints the title concerned.
    EXPECT_NE(ProfileManager::GetUserTitleLookupText(title.key, 0), Words("usertitle_lookup", 99)) << title.title;
  }
}

} // namespace
