// However a player leaves a page, the same is kept.
#include <functional>

#include "engine/device/Screen.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/UserDeckCards.h"
#include "pages/decks/DeckTop.h"
#include "pages/home/HomeTop.h"
#include "pages/home/Option.h"
#include "records/player/Cards.h"
#include "records/player/User.h"
#include "settings/GlobalSettings.h"
#include "tests/pages/PageTest.h"
#include "ui/navigation/PageManager.h"

namespace {

struct WaysOutTest : PageTest {
  WaysOutTest() { HaveBeenHome(); }

  // Does it once for each way out, every time something else than before, and agrees to be asked. What it answers is
  // what must be kept then, also after a restart.
  void LeaveByEachWay(const std::function<std::string(int32_t time)>& deed, const std::function<std::string()>& kept) {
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
    };
    std::string before = kept();
    int32_t time = 0;
    for (const auto& [name, leave] : ways) {
      SCOPED_TRACE(name);
      Open<HomeTop>();
      const std::string chosen = deed(time++);
      ASSERT_NE(chosen, before);
      leave();
      if (Front() == "SystemYesNo" || Front() == "DeckSaveConfirmation") Tap("btn_Button1");
      EXPECT_EQ(kept(), chosen) << "left to " << Front();
      before = kept();
    }
    Restart();
    EXPECT_EQ(kept(), before) << "after a restart";
  }
};

TEST_F(WaysOutTest, OptionsAreKept) {
  const auto volume = [] {
    GlobalSettings::instance()->LoadOption();
    return std::to_string(GlobalSettings::instance()->option.volumeBGM());
  };
  LeaveByEachWay(
      [this](int32_t time) {
        Option& page = Open<Option>();
        page.SendEvent("Tab", int32_t(Option::Display::Volume));
        page.SendEvent(time % 2 == 0 ? "Min" : "Max", 0);
        Settle();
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
        page.SendEvent("Deck", 12 + 1); // the second member of the second team
        Settle();
        EXPECT_EQ(Front(), "DeckCardSelect");
        PageBase& cards = *PageManager::instance()->mainContext->TopPage();
        const auto& deck = *DeckManager::instance()->tempEditDeck;
        if (time % 2 == 0) {
          cards.SendEvent("RemoveChar");
        } else {
          Tap("lst_CardList/btn", 7);
        }
        Settle();
        return members(deck);
      },
      second);
}

} // namespace
