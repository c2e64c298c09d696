// However a player leaves a page, the same is kept.
#include <functional>

#include "data/player/UserAccount.h"
#include "engine/device/Screen.h"
#include "engine/text/Format.h"
#include "game/characters/CardDetail.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/UserDeckCards.h"
#include "game/home/UserManager.h"
#include "game/room/OfficeFurniture.h"
#include "pages/decks/DeckTop.h"
#include "pages/home/HomeTop.h"
#include "pages/home/Option.h"
#include "pages/room/RoomFav3DCharaList.h"
#include "pages/room/RoomFavCharaList.h"
#include "pages/room/RoomFurnitureSelect.h"
#include "pages/room/RoomFurnitureSelectGroup.h"
#include "pages/shops/ShopTop.h"
#include "records/player/Cards.h"
#include "records/player/User.h"
#include "settings/GlobalSettings.h"
#include "tests/pages/PageTest.h"
#include "ui/navigation/PageManager.h"

namespace {

// Holds what the tests share: a test hands LeaveByEachWay a deed that opens its page and changes
// something there, and a reader that tells what is kept. The deed returns the state that must be
// found after leaving, so the reader has to word the same state in the same way.
struct WaysOutTest : PageTest {
  WaysOutTest() { HaveBeenHome(); }

  void Agree() {
    // Does nothing on other pages, so it can be called whether or not leaving has raised a
    // question.
    if (Front() == "SystemYesNo" || Front() == "DeckSaveConfirmation") Tap("btn_Button1");
  }

  // Does it once for each way out, every time something else than before, and agrees to be asked. What it answers is
  // what must be kept then, also after a restart: the same as before where leaving gives the choice up.
  void LeaveByEachWay(const std::function<std::string(int32_t time)>& deed, const std::function<std::string()>& kept,
                      bool isGivenUp = false) {
    // The order matters a little: nothing here sets the window back after it was resized, so the
    // look at a card runs at 854 by 640 too.
    const std::pair<const char*, std::function<void()>> ways[] = {
        {"the page's key", [this] { Tap("btn_Back"); }},
        {"the device's key", [this] { GoBack(); }},
        {"home's key", [this] { Tap("go_HomeButton"); }},
        {"the menu",
         [this] {
           Tap("btn_SwitchMenu");
           Tap("feature", 2); // the missions
         }},
        {"the page's key in a window of another size",
         [this] {
           engine::Screen::Current().Resize(854, 640);
           Settle();
           Tap("btn_Back");
         }},
        {"the page's key after a look at a card",
         [this] {
           ::Open(CardDetail{.cardId = 100100101});
           Settle();
           // Opening the card may already raise the question about unsaved changes, which has to
           // be answered before the way back begins.
           Agree();
           BackTo("CharacterDetailTop_Quorin");
           GoBack();
           Tap("btn_Back");
         }},
    };
    std::string before = kept();
    int32_t time = 0;
    for (const auto& [name, leave] : ways) {
      SCOPED_TRACE(name);
      // Starting from home makes a pass independent of the page on which the last way out has
      // ended.
      Open<HomeTop>();
      const std::string chosen = deed(time++);
      // Guards the comparison below. Where changes are kept, the deed must have changed something,
      // or finding it again would prove nothing. Where they are given up, its answer must equal
      // what was kept before.
      ASSERT_EQ(chosen == before, isGivenUp);
      leave();
      Agree();
      EXPECT_EQ(kept(), chosen) << "left to " << Front();
      before = kept();
    }
    Restart();
    EXPECT_EQ(kept(), before) << "after a restart";
  }
};

TEST_F(WaysOutTest, OptionsAreKept) {
  const auto volume = [] {
    // Loads the options before reading them, while the deed reads them without loading. So the
    // value held on the page is compared with the one that was stored.
    GlobalSettings::instance()->LoadOption();
    return std::to_string(GlobalSettings::instance()->option.volumeBGM());
  };
  LeaveByEachWay(
      [this](int32_t time) {
        Open<Option>();
        TapFor("Tab", int32_t(Option::Display::Volume));
        // Passes 0, 2 and 4 go to the minimum, 1, 3 and 5 to the maximum, so neighbours differ as
        // LeaveByEachWay demands.
        TapFor(time % 2 == 0 ? "Min" : "Max", 0);
        return std::to_string(GlobalSettings::instance()->option.volumeBGM());
      },
      volume);
}

TEST_F(WaysOutTest, ATeamIsKept) {
  const auto members = [](const proto::UserDeckInfo& deck) {
    std::string ids;
    for (const int64_t id : UserDeckInfoEx::GetBattleCardUniqIDs(deck)) ids += std::to_string(id) + " ";
    return ids;
  };
  const auto second = [&] { return members(*DeckUtility::GetDeckInfo(DeckType::Common, 102)); };
  LeaveByEachWay(
      [&](int32_t time) {
        DeckTop& page = Open<DeckTop>();
        page.SendEvent("Tab", 1);
        Settle();
        // The number runs on through the teams and counts from 0: 12 is the first member of the
        // second team, 13 the next.
        page.SendEvent("Deck", 12 + 1); // the second member of the second team
        Settle();
        EXPECT_EQ(Front(), "DeckCardSelect");
        // This is the team under edit, not the one that the reader gets from DeckUtility. The two
        // agree once leaving has saved the edit.
        const auto& deck = *DeckManager::instance()->tempEditDeck;
        Tap("lst_CardList/btn", time % 2 == 0 ? 0 : 7); // the first takes the member out
        Settle();
        return members(deck);
      },
      second);
}

TEST_F(WaysOutTest, FurnitureThatNobodySavedStaysWhereItWas) {
  const auto placed = [] {
    std::string pieces;
    for (const int64_t piece : OfficeFurniture::Load(OfficeRoomFurnitureType::Main))
      pieces += std::to_string(piece) + " ";
    return pieces;
  };
  LeaveByEachWay(
      [&](int32_t) {
        const auto& page = Open<RoomFurnitureSelect>();
        constexpr int32_t another = 3; // behind the two commands and the first desk
        TapFor("SelectFurniture", another);
        // Shows that the page does hold an unsaved change. Without this check a tap that did
        // nothing would pass as well, since the placed pieces are expected to stay the same.
        EXPECT_TRUE(page.cmp_RoomFurnitureSelectGroup->CheckUpdateSetFurniture());
        return placed();
      },
      placed, true);
}

TEST_F(WaysOutTest, HomesPeopleStayUntilAllIsDecided) {
  // Asks the manager anew at every use, because the client restarts before the last comparison.
  const auto status = [] { return UserManager::instance()->status; };
  const auto standing = [&] {
    return engine::Format("{0} {1}", status()->homeuitab_home_battle_cardid, status()->homeuitab_quest_battle_cardid);
  };
  LeaveByEachWay(
      [&](int32_t) {
        Open<RoomFavCharaList>();
        Tap("tabCharaSelect");
        // Uses the card that already stands for the quests, so the test needs no fixed id.
        On<RoomFav3DCharaList>().SendEvent("CharIcon", status()->homeuitab_quest_battle_cardid);
        Settle();
        return standing();
      },
      standing, true);
}

TEST_F(WaysOutTest, AWareIsPaidForOnce) {
  const auto held = [] {
    const UserAccount& account = *UserAccount::instance();
    return engine::Format("{0} coins, {1} gems", account.money(), account.paypoint());
  };
  LeaveByEachWay(
      [&](int32_t) {
        Open<ShopTop>();
        Tap("lst_Items/btn_Buy");
        Tap("btn_Button1");
        EXPECT_EQ(Front(), "ShopBought");
        // Closes the receipt, so the purchase is complete before the page is left. Coins or gems
        // taken once more on the way out would then differ from the amounts returned here.
        Tap("btn_Button1");
        return held();
      },
      held);
}

} // namespace
