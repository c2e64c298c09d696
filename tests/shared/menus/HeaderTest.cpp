#include "data/tables/TextTables.h"
#include "data/tables/UserTables.h"
#include "engine/objects/MakeTemplate.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/UserManager.h"
#include "shared/menus/Header.h"
#include "tests/app/GameDesk.h"
#include "tests/data/tables/TableMaker.h"
#include "ui/widgets/SliderEx.h"

namespace {

// A header with the widgets that these tests look at.
class SmallHeader : public Header {
 public:
  void OnCreated() override {
    for (auto* text : {&txt_Title, &txt_Rank, &txt_Money, &txt_Stamina, &txt_StaminaMax, &txt_StaminaTime, &txt_Exp}) {
      *text = &engine::SceneObject::Create("text", &Object()).Add<engine::Text>();
    }
    for (auto* part : {&go_Title, &go_Help, &go_BackButton, &go_Menu, &go_Battery, &go_HomeButton, &go_PresentBadge}) {
      *part = &engine::SceneObject::Create("part", &Object());
    }
    sld_Stamina = &engine::SceneObject::Create("stamina", &Object()).Add<SliderEx>();
    go_Menu->Add<engine::CanvasGroup>();
    Header::OnCreated();
  }
  COMPONENT(SmallHeader, Header)
};

struct HeaderTest : GameDesk {
  HeaderTest() : GameDesk({"HomeTop", "Shelf", "Cellar"}) {
    engine::SceneObject::Create("Managers").Add<UserManager>();
    Login();
    std::vector<PageData>& main = container->scenes[0].pages;
    main[0].commands = {{"Create", {"Header"}}, {"Header", {"", "0", "0", "1"}}, {"Back Button", {"0"}}};
    main[1].commands = {{"Header", {"Books", "1"}}};
    main[2].commands = {{"Header", {"Wine"}}};
    const PageData::TransitionData toCellar{"ToItemList", main[2].guid, {}};
    container->scenes.push_back({.name = "Header", .contextName = "Header"});
    container->scenes.back().pages.push_back(
        {.guid = {1, 2}, .name = "Header", .className = "SmallHeader", .transitions = {toCellar}});
    Go("HomeTop");
    Go("Shelf");
  }
  void Go(const char* page) {
    pages->mainContext->Change(page);
    Settle();
  }
  std::string Top() const { return pages->mainContext->TopPage()->hierarchyData->name; }
  SmallHeader& Bar() { return static_cast<SmallHeader&>(*Header::Instance()); }
};

// The definition of a page says what stands above it.
TEST_F(HeaderTest, FollowsThePageBelowIt) {
  ASSERT_TRUE(Header::isValid()) << "home asks for it";
  EXPECT_EQ(Bar().txt_Title->GetText(), "Books");
  EXPECT_TRUE(Bar().go_Title->IsActive());
  EXPECT_TRUE(Bar().go_Help->IsActive());
  EXPECT_TRUE(Bar().IsValidBackButton());

  Go("Cellar");
  EXPECT_EQ(Bar().txt_Title->GetText(), "Wine");
  EXPECT_FALSE(Bar().go_Help->IsActive());

  Bar().SendEvent("[BACK]");
  Settle();
  EXPECT_EQ(Top(), "Shelf") << "the way back is that of the pages";
  EXPECT_EQ(Bar().txt_Title->GetText(), "Books");

  Go("HomeTop");
  EXPECT_FALSE(Bar().go_Title->IsActive());
  EXPECT_FALSE(Bar().IsValidBackButton());
  EXPECT_FALSE(Bar().go_BackButton->IsActive()) << "unseen, it takes no touches";
  EXPECT_TRUE(Bar().go_Battery->IsActive()) << "home has its own";
  EXPECT_FALSE(Bar().go_HomeButton->IsActive());
}

TEST_F(HeaderTest, TakesNoTouchesWhileItGoes) {
  const auto touchBack = [this] {
    PageEvent::Send(Bar(), Bar().go_BackButton.Get(), "[BACK]", 0);
    Settle();
  };
  Bar().ShowHeader(false, true);
  touchBack();
  EXPECT_EQ(Top(), "Shelf");
  Bar().ShowHeader(true, true);
  touchBack();
  EXPECT_EQ(Top(), "HomeTop");
}

TEST_F(HeaderTest, ShowsWhatThePlayerHas) {
  const std::string zeros = "<color=#a5a1a6>";
  EXPECT_EQ(Bar().txt_Stamina->GetText(), "0") << "without a record";
  EXPECT_EQ(Bar().txt_StaminaTime->GetText(), "00:00");
  EXPECT_TRUE(Bar().txt_StaminaTime->Object().IsActive());

  Receive(R"("user_status":[{"modify":[{"rank":12}]}],"user_money":[{"modify":[{"type":24,"num":12345}]}],
             "user_limited_point":[{"modify":[{"type":1,"point":30,"point_max":120}]}])");
  EXPECT_EQ(Bar().txt_Rank->GetText(), zeros + "0</color>12");
  EXPECT_EQ(Bar().txt_Money->GetText(), zeros + "000</color>12345");
  EXPECT_EQ(Bar().txt_Stamina->GetText(), zeros + "0</color>30");
  EXPECT_FLOAT_EQ(Bar().sld_Stamina->Value(), 0.25f);

  Receive(R"("user_money":[{"modify":[{"type":24,"num":7},{"type":26,"num":8}]}],
             "user_limited_point":[{"modify":[{"type":1,"point":150,"point_max":120}]}])");
  EXPECT_EQ(Bar().txt_Money->GetText(), zeros + "0000000</color>7");
  Settle();
  EXPECT_FLOAT_EQ(Bar().sld_Stamina->Value(), 1) << "more than there is room for";

  Bar().SetMoneyType({RewardType::MoneyArena});
  EXPECT_EQ(Bar().txt_Money->GetText(), zeros + "0000000</color>8");
  Bar().SetMoneyType({RewardType::Money, RewardType::MoneyArena});
  Settle(10);
  EXPECT_EQ(Bar().txt_Money->GetText(), zeros + "0000000</color>7");
  Settle(120);
  EXPECT_EQ(Bar().txt_Money->GetText(), zeros + "0000000</color>8") << "they take turns";
}

TEST_F(HeaderTest, TheHighestRankHasNoNextOne) {
  const TableMaker<StringContainer> words{"string", "group,key,text\nitem_num,3,{0}\nitem_num,5,MAX\n"};
  const TableMaker<UserRankContainer> ranks{"userrank", "key,totalExp\n1,0\n2,100\n"};
  for (const auto& [rank, shown] : {std::pair("1", "30/100"), {"2", "MAX"}}) {
    Receive(std::string(R"("user_status":[{"modify":[{"total_exp":30,"rank":)") + rank + "}]}]");
    EXPECT_EQ(Bar().txt_Exp->GetText(), shown);
  }
}

TEST_F(HeaderTest, TheMenuLeadsOnAndCloses) {
  engine::CanvasGroup& menu = *Bar().go_Menu->Get<engine::CanvasGroup>();
  EXPECT_FALSE(menu.BlocksRaycasts());
  Bar().SendEvent("SwitchMenu");
  EXPECT_TRUE(Bar().IsMenuOpen());
  EXPECT_TRUE(menu.BlocksRaycasts());
  pages->OnBackKey();
  Settle();
  EXPECT_FALSE(Bar().IsMenuOpen()) << "the device's back key closes it first";
  EXPECT_EQ(Top(), "Shelf");

  Bar().SendEvent("SwitchMenu");
  Settle();
  Bar().SendEvent("ToItemList");
  Settle();
  EXPECT_EQ(Top(), "Cellar");
  EXPECT_TRUE(Bar().IsMenuOpen()) << "only another scene closes it";

  Bar().SendEvent("HomeTab", 3);
  Settle();
  EXPECT_EQ(Top(), "HomeTop");
  EXPECT_FALSE(Bar().IsMenuOpen());
}

} // namespace
