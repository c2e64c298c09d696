#include <algorithm>

#include "cards/CardManager.h"
#include "game/characters/CardDetail.h"
#include "pages/characters/CharacterDetailPopup.h"
#include "pages/characters/CharacterDetailTop.h"
#include "pages/characters/CharacterTop.h"
#include "tests/pages/PageTest.h"
#include "ui/navigation/PageManager.h"

namespace {

struct CardPagesTest : PageTest {};

struct NewPlayersCardsTest : PageTest {
  NewPlayersCardsTest() : PageTest(Player::New) {}
};

TEST_F(NewPlayersCardsTest, ACardThatThePlayerLacksTellsWhatItTakes) {
  const CardArray cards = CardManager::instance()->CreateCardArray(CardManager::CardListType::Unowned);
  const auto wanted = cards.at(3);
  Open<CharacterDetailPopup>([&] { ::Open(CardPopup{.cardId = wanted->cardId()}); });
  Picture("popup");
  Tap("btn_RightStatus");
  Picture("popup_skills");
  Tap("btn_GetButton");
  Picture("too_few");
  EXPECT_EQ(Requests(), "");
  EXPECT_FALSE(wanted->isHave());
}

TEST_F(CardPagesTest, EverythingAboutACardIsToldOnItsPage) {
  const CardArray cards = CardManager::instance()->CreateCardArray(CardManager::CardListType::HaveBattle);
  Open<CharacterDetailTop>([&] { ::Open(CardDetail{.cardId = cards.front()->cardId()}); });
  const std::pair<const char*, const char*> ways[] = {{"btn_StatusDetail", "CharacterDetailStatusDetail"},
                                                      {"btn_Tags", "CharacterDetailSkillTagDetail"},
                                                      {"btn_BreakLimitDetail", "CharacterDetailBreakLimitDetail"}};
  for (const auto& [button, page] : ways) {
    Tap(button);
    EXPECT_EQ(Front(), page);
    Picture(page);
    GoBack();
  }
  Tap("btn_EquipButton");
  EXPECT_EQ(Front(), "CharacterDetailSkillTagEquip");
  Picture("equip");
  GoBack();
  Tap("btn_TabRank");
  Tap("btn_BonusList");
  EXPECT_EQ(Front(), "CharacterDetailRankupBonusList");
  Picture("bonus");
}

TEST_F(CardPagesTest, ANewCardSpeaksTellsItsNameAndGoes) {
  Open<CharacterTop>();
  Picture("top");
  const PageEvent::Var ev = PageEvent::Make();
  ev->objects.Add(CardManager::instance()->CreateCardArray(CardManager::CardListType::HaveBattle).front()->cardId());
  PageManager::instance()->mainContext->Change("CharacterDetailGetDirection", ev.obj());
  Settle();
  Picture("line");
  Tap("btn_Next");
  Picture("name");
  Tap("btn_Next");
  EXPECT_EQ(Front(), "CharacterTop");
}

} // namespace
