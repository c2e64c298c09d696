/*
 * Checks how the user manager turns replies into what the game knows of the player, from names and
 * money to ranks, titles, home and login bonuses. Receive hands over changes to the player's data,
 * while Answer replies to a request that the manager has sent. ScreensOfAccount takes the place of
 * the real messages and keeps the callback for closing them, so a test decides when the player
 * closes one and can look at events before and after.
 */
#include "data/player/AccountScreens.h"
#include "data/tables/CardTables.h"
#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "engine/base/Statics.h"
#include "engine/draw/Picture.h"
#include "engine/files/Preferences.h"
#include "game/home/UserManager.h"
#include "net/crypt/AES2.h"
#include "records/SvErr.h"
#include "records/methods/Home.h"
#include "settings/OutGameSettings.h"
#include "tests/data/player/PlayerDataTest.h"
#include "tests/data/tables/TableMaker.h"
#include "ui/root/UIManager.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct ScreensOfAccount : AccountScreens {
  void OpenSystemMessage(const std::string& message, const Closed& onClosed) override {
    opened.push_back(message);
    close = onClosed;
  }
  void OpenSystemLevelUp(const Closed& onClosed) override { OpenSystemMessage("level up", onClosed); }

  std::vector<std::string> opened;
  // Belongs to the message opened last; a test calls it to act as the player who closes it.
  Closed close;

 private:
  // Sets the shared replacement for as long as this object lives. As the last member it is
  // destroyed first, so the screens are switched back before the fields they write to are gone.
  engine::ScopedValue<AccountScreens*> used_{replacement, this};
};

struct UserManagerTest : PlayerDataTest {
  UserManagerTest() { SvTime::Setup(1'700'000'000); }

  UserManager::Done Note(const std::string& what) {
    return {network, [this, what] { events.push_back(what); }};
  }
  Refused NoteWarning() {
    return {network, [this](int64_t code, const std::string&) { events.push_back(std::to_string(code)); }};
  }

  UserManager& user = engine::SceneObject::Create("User").Add<UserManager>();
  OutGameSettings& outGame = engine::SceneObject::Create("OutGame").Add<OutGameSettings>();
  ScreensOfAccount accountScreens;
  std::vector<std::string> events;
  // Ranks 3 and 4 begin at the same exp, so the step between them is zero wide.
  TableMaker<UserRankContainer> ranks{"userrank", "key,totalExp,maxStamina\n1,0,50\n2,100,60\n3,300,70\n4,300,80\n"};
};

} // namespace

TEST_F(UserManagerTest, KnowsNothingBeforeTheDataArrives) {
  // The id and the name are also kept in the preferences, so what an earlier test left there has
  // to go first.
  engine::Preferences::Current().DeleteAll();
  EXPECT_EQ(user.username() + user.userComment(), "");
  EXPECT_EQ(user.userID() + user.playerID() + user.stamina() + user.GetMaxStamina() + user.GetFavoriteCount(), 0);
  EXPECT_EQ(user.money() + user.paypoint(), 0);
  EXPECT_EQ(user.userTitle(), -1);
  EXPECT_EQ(user.GetFavoriteInfo(0).charaid, 0);
  EXPECT_EQ(user.GetUserTitleInfo(1), nullptr);
}

TEST_F(UserManagerTest, FollowsThePlayersData) {
  Login();
  auto* changes = EventReceiver<>::Create(Note("changed"));
  user.onUserData += changes;
  Receive(R"("user":[{"modify":[{"userid":7,"paypoint_appstore":1,"paypoint_googleplay":2,"paypoint_free":4,
      "paypoint_gavrin_ref":8,"paypoint_gavrin_free_ref":16}]}],"user_name":[{"modify":[{"name":"Ann"}]}],
    "user_money":[{"modify":[{"type":24,"num":5000000000},{"type":38,"num":3}]}],
    "user_limited_point":[{"modify":[{"type":1,"point":30,"point_max":50},{"type":19,"point":2}]}],
    "user_device":[{"modify":[{"push_enable_flag":36}]}],
    "user_record":[{"modify":[{"record_count_type":3,"record_total":9},{"record_count_type":32,"record_total":9},
      {"record_count_type":-1,"record_total":9}]}])");
  EXPECT_THAT(events, ElementsAre("changed", "changed"));
  EXPECT_EQ(user.username(), "Ann");
  // This amount doesn't fit into 32 bits, so a narrower type on the way would show.
  EXPECT_EQ(user.money(), 5'000'000'000);
  EXPECT_EQ(user.moneyGuild(), 3);
  EXPECT_EQ(user.stamina(), 30);
  EXPECT_EQ(user.towerQuestStamina(), 2);
  EXPECT_EQ(user.recordList[3], 9);
  const GlobalSettings::Option& option = settings.option;
  // The flag 36 is 32 + 4, two bits, so two of the five options are on.
  EXPECT_TRUE(option.systemPushStamina && option.systemPushTowerQuestPoint);
  EXPECT_FALSE(option.systemPushAdmin || option.systemPushOfficeWorkComplete || option.systemPushRescueSignal);
  const auto& stored = engine::Preferences::Current();
  // Key and value are both encrypted. The lookup works because encrypting the same key again gives
  // the same text.
  EXPECT_EQ(AES2::DecryptRJ256(stored.GetText(AES2::EncryptRJ256("account/user_id"))), "7");
  EXPECT_EQ(AES2::DecryptRJ256(stored.GetText(AES2::EncryptRJ256("account/user_name"))), "Ann");

  // The amounts are powers of two, so a sum shows its parts: 3 is 1 + 2. Once the login carries a
  // native_token, other purses count: 8 alone, and 24 as 8 + 16.
  EXPECT_EQ(user.chargesPaypoint(), 3);
  EXPECT_EQ(user.freePaypoint(), 4);
  Network::ilogin()->gateinData = std::make_shared<proto::GateinReceiveData>();
  Network::ilogin()->gateinData->native_token = "linked";
  EXPECT_EQ(user.chargesPaypoint(), 8);
  EXPECT_EQ(user.paypoint(), 24);
  EventReceiver<>::Release(changes);
}

TEST_F(UserManagerTest, RanksRise) {
  Login();
  auto reach = [&](int rank, int exp) {
    Receive(R"("user_status":[{"modify":[{"rank":)" + std::to_string(rank) + R"(,"total_exp":)" + std::to_string(exp) +
            "}]}]");
  };
  reach(1, 50);
  EXPECT_EQ(user.ExpRate(), 0.5f);
  EXPECT_EQ(user.GetMaxStamina(), 50);
  // Stamina above the maximum counts as full, and a maximum of 0 must not be divided by.
  EXPECT_EQ(user.StaminaRate(150, 100), 1);
  EXPECT_EQ(user.StaminaRate(0, 0), 0);
  user.ShowRankup(Note("nothing new"));
  reach(2, 200);
  // Rank 2 reaches from 100 to 300, so 200 is halfway: 100 / 200.
  EXPECT_EQ(user.ExpRate(), 0.5f);
  // Returns the exp remembered before and stores the present one, so the second call gives 200.
  EXPECT_EQ(user.UpdatePrevPlayerExp(), 50);
  EXPECT_EQ(user.UpdatePrevPlayerExp(), 200);
  // This callback waits until the screen is closed. Where there is nothing new to show, as before
  // and after this call, it runs without a screen.
  user.ShowRankup(Note("shown"));
  EXPECT_THAT(accountScreens.opened, ElementsAre("level up"));
  EXPECT_THAT(events, ElementsAre("nothing new"));
  accountScreens.close();
  user.ShowRankup(Note("shown before"));
  EXPECT_THAT(events, ElementsAre("nothing new", "shown", "shown before"));

  reach(3, 300);
  EXPECT_EQ(user.ExpRate(), 1) << "the next rank costs nothing";
  user.rankMaxInfo.user_rank_max = 2;
  // 150 would be a quarter of the way from 100 to 300, but rank 2 is the highest now, so the bar
  // is full.
  reach(2, 150);
  EXPECT_EQ(user.ExpRate(), 1);
  // Rank 3 was reached without a call of ShowRankup, so it left no trace here.
  EXPECT_EQ(user.beforeRank, 2) << "what the player was last told";

  EXPECT_EQ(UserManager::GetUserRank(-1), nullptr);
  // The rank is found by exp: 299 is still short of the 300 for rank 3, and far beyond the last
  // row the last rank holds.
  EXPECT_EQ(UserManager::GetUserRank(299)->key, 2);
  EXPECT_EQ(UserManager::GetUserRank(9999)->key, 4);
}

TEST_F(UserManagerTest, TitlesAndFavourites) {
  log.Allow("AssetLoadManager: used, but there is none"); // for what a character says
  const TableMaker<BattleCardContainer> cards("battlecard",
                                              "key,charaid,voiceCharaid\n100010001,10,0\n100010002,10,77\n");
  Login();
  Receive(R"("user_battle_card":[{"modify":[{"battle_card_uniqid":1,"battle_cardid":100010001,
      "card_grow_limit_break_count":6}]}],"user":[{"modify":[{"profile_cardid":100010002}]}],
    "user_status":[{"modify":[{"home_charas":{"home_charas":[{"cardid":100010001,"is_card_effect_on":1},
      {"cardid":100010002},{}]},"select_user_titles":{"select_user_title_list":[{"select_user_title_id":5,
      "select_user_title_param":6},{"select_user_title_id":7}]}}]}])");
  // The list has three places, but the empty one isn't counted. Place 3, asked for below, lies
  // past its end and gives 0 and false.
  EXPECT_EQ(user.GetFavoriteCount(), 2);
  EXPECT_EQ(user.GetFavoriteCharaId(0), 10);
  EXPECT_EQ(user.GetFavoriteCharaId(1), 0) << "the player doesn't have that card";
  EXPECT_TRUE(user.GetHomeCharaIsEffect(0));
  EXPECT_EQ(user.GetFavoriteCardId(3), 0);
  EXPECT_FALSE(user.GetHomeCharaIsEffect(3));
  UserManager::SaveFavoriteIsEffectFlag(0, true);
  EXPECT_TRUE(user.GetFavoriteIsEffect(0));
  UserManager::SaveFavoriteIsEffectFlag(0, false);
  EXPECT_FALSE(user.GetFavoriteIsEffect(0));
  // The profile card's voiceCharaid of 77 goes before its charaid of 10, though the player doesn't
  // own that card.
  EXPECT_EQ(user.GetMainCharaID(), 77);

  // The player has two titles, so a list of one is ignored. A list of two replaces the ids but
  // leaves the first title's param of 6 as it was.
  user.ChangeUserTitle({1});
  EXPECT_THAT(user.userTitleList(), ElementsAre(5, 7));
  user.ChangeUserTitle({1, 2});
  EXPECT_THAT(user.userTitleList(), ElementsAre(1, 2));
  EXPECT_EQ(user.userTitleParam(), 6);
}

TEST_F(UserManagerTest, HomeComesInTwoReplies) {
  std::vector<std::pair<UserManager::HomeData, UserManager::HomeData2>> homes;
  const engine::Callback<void(UserManager::HomeData, UserManager::HomeData2)> receive(
      network, [&](auto data, auto data2) { homes.emplace_back(data, data2); });
  user.GetHome(receive, true);
  EXPECT_EQ(requests.at(0).json, R"({"is_logined_first":[1]})");
  Answer("", R"({"exists_coop_rescue":[1],"banners":[{"image_url":"a"}]})");
  // The first reply alone isn't passed on; the callback waits for the second.
  EXPECT_THAT(homes, IsEmpty());
  Answer("", R"({"new_guild_info":[1]})");
  ASSERT_EQ(homes.size(), 1u);
  EXPECT_TRUE(homes[0].first && homes[0].second);
  EXPECT_TRUE(user.isExistsCoopRescue && user.isHomeGuildBadge());
  EXPECT_EQ(user.banners.size(), 1u);

  user.GetHome(receive, false);
  Answer("");
  // If the second request is refused, the caller still gets the first reply, with nothing in place
  // of the second.
  Answer(Warning(-5));
  ASSERT_EQ(homes.size(), 2u);
  EXPECT_TRUE(homes[1].first && !homes[1].second);
}

TEST_F(UserManagerTest, FetchesThePicturesOfBanners) {
  const std::string png = engine::Picture{3, 2, std::vector<engine::Color32>(6)}.EncodePng();
  // The server's answer is set before the home reply names the address, because that reply starts
  // the fetch.
  answer = [&](const Asked&) { return Reply(png); };
  engine::SceneObject::Create("UI").Add<UIManager>();
  user.GetHome({}, false);
  const std::string url = server.Address("/a.png");
  Answer("", R"({"banners":[{"image_url":")" + url + R"("}]})");
  EXPECT_TRUE(Reaches([&] { return UserManager::bannerTextureDic.ContainsKey(url); }));
  engine::ClearStatics();
  EXPECT_FALSE(UserManager::bannerTextureDic.ContainsKey(url)) << "they end with the game's reset";
}

TEST_F(UserManagerTest, TriesAgainWhileTheGuildIsLocked) {
  const TableMaker<StringContainer> strings("string", "group,key,text\nguild_lock_warn,1,locked\n");
  outGame.guildSettings.contenLockWarnResendCount = 3;
  user.GetHome2({}, NoteWarning(), 1);
  const std::string locked = Warning(int(SvErr::GuildNotLockWarn));
  // Three requests are sent in all. The third refusal ends it with a message, and closing that
  // resets the game; the caller's own callback for refusals isn't run.
  for (int sent = 1; sent <= 3; sent++) {
    EXPECT_THAT(accountScreens.opened, IsEmpty());
    Answer(locked);
  }
  EXPECT_TRUE(requests.empty());
  EXPECT_THAT(accountScreens.opened, ElementsAre("locked"));
  accountScreens.close();
  EXPECT_EQ(screens.resets, 1);
  EXPECT_THAT(events, IsEmpty());
}

TEST_F(UserManagerTest, LoginsAndTheirBonuses) {
  user.GetUser(Note("got"), NoteWarning());
  // A value that may be missing comes as a list, so [4] is read as 4.
  Answer("", R"({"user_login_info":{"user_rank_max_info":{"user_rank_max":90},"link_with_vaslo_fan_authid":[4]}})");
  user.CreateUser(Note("created"), NoteWarning());
  Answer(Warning(-5));
  EXPECT_THAT(events, ElementsAre("got", "-5"));
  EXPECT_EQ(user.rankMaxInfo.user_rank_max, 90);
  EXPECT_EQ(user.link_with_vaslo_fan_authid, 4);

  EXPECT_FALSE(user.IsChangeDate());
  // The first clock is a day and a second after the login. The next is set back to a second before
  // it, and that counts as a change, too.
  SvTime::Setup(1'700'000'000 + 86'401);
  EXPECT_TRUE(user.IsChangeDate());
  SvTime::Setup(1'700'000'000 - 1);
  EXPECT_TRUE(user.IsChangeDate());

  const proto::LoginBonusInfo home{.login_bonus_id = 1, .layout_type = LoginBonusLayoutType::Normal};
  const proto::LoginBonusInfo other{.login_bonus_id = 1, .layout_type = LoginBonusLayoutType::Script};
  user.SetupLoginBonuses({home, other, home});
  // One call uses up both bonuses of the Normal layout, so the next finds none. The Script one
  // keeps the view needed until it is taken as well.
  EXPECT_TRUE(user.GetHomeLoginBonuses());
  EXPECT_FALSE(user.GetHomeLoginBonuses());
  EXPECT_TRUE(user.NeedLoginBonusView());
  EXPECT_TRUE(user.GetOtherLoginBonuses());
  EXPECT_FALSE(user.NeedLoginBonusView());
}
