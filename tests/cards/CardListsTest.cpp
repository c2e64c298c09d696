/*
 * Covers what lies between the cards a player has and the lists shown: sorting, filtering, the
 * settings each page remembers, and the kinds of lists themselves. Cards arrive as server data
 * under a unique id, and IdsOf turns a list back into card ids, so the tests compare contents and
 * order at once. A list takes its sorting and filters from CardListSettings and is rebuilt when
 * they change. Skill tags and the search for characters by name are tried here too.
 */
#include "CardsTest.h"
#include "cards/CardImages.h"
#include "cards/CharaUtility.h"
#include "cards/lists/CardInventoryManager.h"
#include "cards/lists/CardLists.h"
#include "cards/lists/CardSort.h"
#include "cards/lists/CardSortFilterTab.h"
#include "data/tables/SkillDescriptions.h"
#include "engine/objects/MakeTemplate.h"
#include "game/events/CharacterBonusManager.h"
#include "settings/OutGameSettings.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

namespace {

using CardListsTest = CardsTest;
using Filters = CardFilterTypeFlags;
using Kind = CardManager::CardListType;

} // namespace

TEST_F(CardListsTest, SortByOneKeyAndThenByCharacters) {
  ReceiveBattleCards(BattleCard(4, mira) + "," + BattleCard(3, miraNew, R"(,"card_grow_rank":2)"));
  CardArray cards = manager.CreateCardArray(Kind::AllPlayerBattle);
  // The same array is sorted over and over, so each order has to come from the keys alone and not
  // from what the last sort left behind.
  const auto sorted = [&](CardSortType type, bool reverse, SpCardSortTypeFlags flags = SpCardSortTypeFlags::None) {
    CardSortEx::Run(cards, type, reverse, flags);
    return IdsOf(cards);
  };
  using enum CardSortType;
  // Only the new Mira has level 2. The others are equal at 1 and fall back to the order of
  // characters, which stays the same when the direction is turned.
  EXPECT_THAT(sorted(Level, false), ElementsAre(mira, crow, festival, miraNew));
  EXPECT_THAT(sorted(Level, true), ElementsAre(miraNew, mira, crow, festival)); // characters always ascend
  EXPECT_THAT(sorted(Cost, true), ElementsAre(miraNew, mira, crow, festival));  // cards of one follow the direction
  EXPECT_THAT(sorted(ABC, false), ElementsAre(festival, crow, mira, miraNew));
  EXPECT_THAT(sorted(ABC, true), ElementsAre(miraNew, mira, crow, festival));
  EXPECT_THAT(sorted(EntryNumber, false), ElementsAre(mira, miraNew, crow, festival));
  EXPECT_THAT(sorted(Atk, false), ElementsAre(festival, mira, miraNew, crow)); // the power decides

  // The deck names the unique id 3, which is the new Mira. In this order a card in a deck comes
  // first, and reversed it goes last.
  Receive(R"("user_deck":[{"modify":[{"deck_type":1,"deckid":101,"decks":[{"slots":[{"battle_card_uniqid":3}]}]}]}])");
  EXPECT_THAT(sorted(InDeck, false), ElementsAre(miraNew, mira, crow, festival));
  EXPECT_THAT(sorted(InDeck, true), ElementsAre(mira, crow, festival, miraNew));

  Receive(R"("user_item":[{"modify":[)" + Item(20, 0, crow) + "]}]"); // 0 are asked for cards of that rarity
  Receive(
      R"("server_const":[{"modify":[{"item_card_limit_break_itemid":20,"card_exchange_need_material_num_ssr":1}]}])");
  // Crow holds 0 of the item and 0 are needed, so it counts as available and comes before the
  // others.
  EXPECT_THAT(sorted(Rarity, true, SpCardSortTypeFlags::Available), ElementsAre(crow, festival, mira, miraNew));

  CharacterBonusManager& bonuses = engine::SceneObject::Create("Bonus").Add<CharacterBonusManager>();
  bonuses.bonusCardInfos.Add(crow, {{EventRewardBonusType::AddTp, 5}});
  EXPECT_THAT(sorted(Bonus, false), ElementsAre(crow, mira, miraNew, festival));
  // Unlike the order by level, the reversed order by bonus turns the characters around as well: it
  // is the exact mirror of the one above.
  EXPECT_THAT(sorted(Bonus, true), ElementsAre(festival, miraNew, mira, crow));
}

TEST_F(CardListsTest, FilterByGroups) {
  // One group with two lines, for key 0 and key 2. Of the cards received, only the new Mira has
  // skill rank 2 and reaches the second.
  const TableMaker<SkillDescriptionGen2Container> texts{"skilldescriptiongen2",
                                                        "group,key,skillCategoryTypeFlags\n1,0,1\n1,2,8\n"};
  ReceiveBattleCards(BattleCard(4, mira) + "," +
                     BattleCard(3, miraNew, R"(,"card_grow_skill_rank1":2,"equip_unique_skilltagids":[7])") + "," +
                     BattleCard(5, crow));
  // Tag 7, which the new Mira wears, has to be known as a tag of the player too.
  Receive(R"("user_card_unique_skilltag":[{"modify":[{"unique_skilltagid":7}]}])");
  // Makes the two words stand for each other, so a search for the second finds the same cards as
  // one for the first.
  engine::SceneObject::Create("OutGame").Add<OutGameSettings>().miscSettings.AliasNames = {{"つよい", "パワー"}};
  const CardArray cards = manager.CreateCardArray(Kind::All);
  CardFilterWords words;
  const auto passing = [&](Filters flags) { return IdsOf(CardFilterEx::Run(cards, flags, words)); };

  // Without a filter the cards pass untouched, in the order they had.
  EXPECT_EQ(passing(Filters::None), IdsOf(cards));
  // Flags of one group are alternatives: green or blue will do.
  EXPECT_THAT(passing(Filters::Element_Green | Filters::Element_Blue),
              UnorderedElementsAre(miraNew, festival, friendOfCrow));
  EXPECT_THAT(passing(Filters::SkillType_Heal), ElementsAre(miraNew)); // from the second rank of the skill on
  // Flags of different groups must hold together. Crow is red as well, but doesn't pass the second
  // group.
  EXPECT_THAT(passing(Filters::Element_Red | Filters::SkillType_Attack), ElementsAre(mira, helper)); // no enemies
  EXPECT_THAT(passing(Filters::SkillTag_Buff), ElementsAre(mira));
  EXPECT_THAT(passing(Filters::SkillTag_AreaBuff), ElementsAre(mira));
  EXPECT_THAT(passing(Filters::SkillTag_BattleStartHeal),
              ElementsAre(miraNew)); // worn; Mira's needs a limit break more
  EXPECT_THAT(passing(Filters::SkillTag_OfficeWork), ElementsAre(miraNew));
  EXPECT_THAT(passing(Filters::SkillTag_None), ElementsAre(mira, miraNew, crow)); // empty places

  // Hiragana and katakana count as the same, and part of a word is enough. An empty word lets all
  // 8 cards through even though the flag for words is set.
  for (const auto& [word, found] :
       {std::pair("ツヨ", 2), std::pair("strong", 2), std::pair("athome", 1), std::pair("ぱわー", 2),
        std::pair("いやし", 1), std::pair("", 8), std::pair("zzz", 0)}) {
    words[10] = word;
    EXPECT_EQ(passing(Filters::SkillTag_Word).size(), found) << word;
  }
}

TEST_F(CardListsTest, RememberWhatAPageShowed) {
  CardInventoryManager& inventory = engine::SceneObject::Create("Inventory").Add<CardInventoryManager>();
  ReceiveBattleCards(BattleCard(4, mira) + "," + BattleCard(3, miraNew) + "," + BattleCard(5, crow));
  const auto settings = inventory.Get("CharacterList");
  settings->SetSort(CardSortType::Cost, true);
  settings->SetFilter(Filters::Element_Red, settings->filterWordList);
  const auto list = std::make_shared<HaveBattleCardList>(*settings);
  // Ties the list and the chosen card to the settings, which is what gets dropped when another
  // page asks for its own.
  settings->SetCard(list, mira);
  EXPECT_THAT(IdsOf(list->cards()), ElementsAre(mira, crow));
  // Only three cards are held, but maxNum also counts the one that is not.
  EXPECT_EQ(list->maxNum, 4);

  list->FilterOff(Filters::Element_Red);
  // prevNum keeps the count from before the last change: two red cards, then three without the
  // filter.
  EXPECT_EQ(std::pair(list->prevNum(), list->num()), std::pair(2, 3));
  list->SortSwitch();
  EXPECT_EQ(std::pair(list->prevNum(), list->num()), std::pair(3, 3)) << "a page keeps its place in the list";
  list->SortSwitch();
  list->FilterWordOn(CardFilterType::SkillTag_Word, Filters::SkillTag_Word, "strong");
  EXPECT_THAT(IdsOf(list->cards()), ElementsAre(mira));
  // FilterWordOn set the flag along with the word; this only exchanges the word and searches
  // again.
  list->FilterWordUpdate(CardFilterType::SkillTag_Word, "clerk");
  EXPECT_THAT(IdsOf(list->cards()), ElementsAre(miraNew));
  const auto copy = list->Clone();
  // The copy has filters of its own. Clearing the word there brings back its 3 cards and leaves
  // the original at 1.
  copy->FilterWordUpdate(CardFilterType::SkillTag_Word, "");
  EXPECT_EQ(std::pair(list->num(), copy->num()), std::pair(1, 3));

  // Asking for another page's settings drops the list and the chosen card of the first page, but
  // its sorting stays. The settings object itself remains the same.
  inventory.Get("DeckCardSelect");
  EXPECT_EQ(inventory.Get("CharacterList"), settings);
  EXPECT_EQ(std::pair(settings->cards, settings->selectCardId), std::pair(std::shared_ptr<CardList>(), -1));
  EXPECT_EQ(std::pair(settings->sortType, settings->reverse), std::pair(CardSortType::Cost, true));
}

TEST_F(CardListsTest, LeaveAPlaceOfADeckEmpty) {
  ReceiveBattleCards(BattleCard(4, mira) + "," + BattleCard(5, crow));
  // The inner parentheses are needed: without them C++ would read the line as the declaration of a
  // function.
  DeckBattleCardList list((CardListSettings()));
  list.Sort(CardSortType::Hp, false);
  // The 0 is the empty place, which lets a player take a card out of a deck. It stays in front in
  // both directions and passes the filter below, where no card is left.
  EXPECT_THAT(IdsOf(list.cards()), ElementsAre(0, mira, crow));
  list.SortSwitch();
  EXPECT_THAT(IdsOf(list.cards()), ElementsAre(0, crow, mira));
  const auto copy = list.Clone();
  copy->Filter(Filters::Element_Blue);
  EXPECT_THAT(IdsOf(copy->cards()), ElementsAre(0));
  int32_t index = 0;
  EXPECT_TRUE(list.GetCardIndex(mira, index));
  // The empty place counts: it has index 0 and crow 1, so Mira is at 2.
  EXPECT_EQ(index, 2);
  std::shared_ptr<ICardInfo> card;
  CardSortType key{};
  // Index 3 is just past the three entries. The call fails, but still reports the key by which the
  // list is sorted.
  EXPECT_FALSE(list.GetItem(3, card, key));
  EXPECT_EQ(key, CardSortType::Hp);
}

TEST_F(CardListsTest, ShowADeck) {
  ReceiveBattleCards(BattleCard(4, mira) + "," + BattleCard(5, crow));
  ReceiveAssistCards(AssistCard(6, helper) + "," + AssistCard(7, friendOfCrow));
  proto::UserDeckInfo deck{.deck_type = DeckType::Common, .decks = {{}}};
  // Each member names its battle card and then its assist cards by unique id. 99 belongs to no
  // card and 0 is an empty place.
  deck.decks[0].slots = {{4, {99, 6}, {}}, {5, {0, 7}, {}}};
  const FreedomCardList battle(deck, 1);
  EXPECT_THAT(IdsOf(battle.cards()), ElementsAre(mira, crow));
  EXPECT_EQ(battle.selectCardId, crow);
  const FreedomCardList assist(deck, 9); // the second assist card of the second member
  EXPECT_THAT(IdsOf(assist.cards()), ElementsAre(helper, friendOfCrow));
  // Both useless entries are left out, so the chosen card is at 1 in the list although it was the
  // fourth place in the deck.
  EXPECT_EQ(std::pair(assist.selectCardId, assist.selectCardIdx), std::pair(friendOfCrow, 1));

  // A lent deck names cards by card id, since the player doesn't own them, and brings its own
  // growth: the 3 becomes the power level.
  const cache::RentalDeckCache rental{.slots = {{123, {}}, {festival, {helper}}}, .npc_grow = {2, 3, 4}};
  const FreedomCardList lent(rental, 1);
  ASSERT_THAT(IdsOf(lent.cards()), ElementsAre(festival)); // nobody knows the other one
  // The second member was asked for, but the unknown one before it is dropped, so the index moves
  // from 1 to 0.
  EXPECT_EQ(lent.selectCardIdx, 0);
  EXPECT_FALSE(lent.cards()[0]->isHave());
  EXPECT_EQ(lent.cards()[0]->status()->powerLv(), 3);
}

TEST_F(CardListsTest, TellHowTheyAreFiltered) {
  const auto object = engine::MakeTemplate<CardSortFilterTab>();
  auto& tab = *object->Get<CardSortFilterTab>();
  CardListSettings settings;
  settings.filterTypeFlasg = Filters::Element_Red | Filters::SkillType_Heal;
  tab.Set(HaveBattleCardList(settings));
  EXPECT_TRUE(tab.go_Badge->IsActiveSelf());
  // The badge counts the flags that are set, here one element and one skill type.
  EXPECT_EQ(tab.txt_FilterNumText->GetText(), "2");
  tab.SetNullCardList("none");
  EXPECT_FALSE(tab.go_Badge->IsActiveSelf());
  // The tab is used again after it had no list, so the badge must come back and not stay hidden.
  tab.Set(HaveBattleCardList(settings));
  EXPECT_TRUE(tab.go_Badge->IsActiveSelf());
}

TEST_F(CardListsTest, ShowStarsForLimitBreaks) {
  engine::SceneObject::Create("OutGame").Add<OutGameSettings>();
  std::vector<engine::Ref<SplitAlphaImage>> stars;
  for (int i = 0; i < 6; i++) stars.push_back(&engine::SceneObject::Create("Star").Add<SplitAlphaImage>());
  const auto shown = [&] {
    return std::ranges::count_if(stars, [](const auto& star) { return star->Object().IsActiveSelf(); });
  };
  CardUtility::SetRarityImageItemInventory(stars, Rarity::Sr, 5);
  EXPECT_EQ(shown(), 5);
  // The same images are used a second time with fewer stars. Those no longer needed must be
  // switched off, or 5 would still be seen.
  CardUtility::SetRarityImageItemInventory(stars, Rarity::Sr);
  EXPECT_EQ(shown(), 3);
}

TEST_F(CardListsTest, FindCardsWithRuneSlots) {
  ReceiveBattleCards(BattleCard(4, mira) + "," + BattleCard(5, crow));
  // Crow is held too but left out, so owning a card is not enough to be listed here.
  EXPECT_THAT(IdsOf(OpenRuneSlotHaveCardList((CardListSettings())).cards()), ElementsAre(mira)); // the others later
  EXPECT_THAT(OpenRuneSlotUnownedCardList((CardListSettings())).cards(), IsEmpty());
}

TEST_F(CardListsTest, GiveSkillTagsToACard) {
  ReceiveBattleCards(BattleCard(4, mira, R"(,"equip_unique_skilltagids":[5,9])"));
  // The edit starts from the tags the card wears, 5 and 9, and later changes are measured against
  // them.
  skillTags.InitEditSkillTags(*std::static_pointer_cast<BattleCardInfo>(Card(mira))->userCardInfo);
  std::vector<std::string> heard;
  const auto send = [&] {
    skillTags.SendUpdateTag(
        CardType::BattleChara, 4, {network, [&] { heard.push_back("done"); }},
        {network, [&](int64_t code, const std::string&) { heard.push_back(std::to_string(code)); }});
  };
  skillTags.RemoveEditSkillTag(5);
  skillTags.EquipSkillTag(5);
  EXPECT_FALSE(skillTags.IsEditSkillTag(CardType::BattleChara, 4)); // the order doesn't matter
  // Nothing has changed, so the success callback is called without a request.
  send();
  EXPECT_THAT(requests, IsEmpty());
  skillTags.RemoveEditSkillTag(9);
  // Tag 0 stands for none: it must not appear in the request, which carries only the 5 that is
  // left.
  skillTags.EquipSkillTag(0);
  send();
  EXPECT_THAT(requests.front().json, HasSubstr(R"("is_assist":0,"card_uniqid":4,"unique_skilltagids":[5])"));
  Answer(Warning(-7));
  EXPECT_THAT(heard, ElementsAre("done", "-7"));
}

TEST(CharaUtilityTest, FindsCharactersByWhatPlayersType) {
  const CharaRow row{.name = "Ann　Marie", .kana = "あんまりい"};
  const CharaRow whole{.name = "宵宮 竜胆", .kana = "よいみや りんどう"};
  EXPECT_TRUE(CharaUtility::IsFilterName("ヨイミヤりんどう", &whole) && CharaUtility::IsFilterName("宵宮竜胆", &whole));
  // The empty word fits any row, katakana is found in the hiragana reading, and "nMar" reaches
  // across the wide space in the name.
  for (const char* word : {"", "アンマ", "んま", "nMar"}) EXPECT_TRUE(CharaUtility::IsFilterName(word, &row)) << word;
  EXPECT_FALSE(CharaUtility::IsFilterName("まみ", &row));
  // Without a row there is no match, even for the empty word that otherwise fits.
  EXPECT_FALSE(CharaUtility::IsFilterName("", nullptr));
  // Both ways of writing "vu" become a plain "u", and spaces of either width and the quotation
  // mark are dropped.
  EXPECT_EQ(CharaUtility::GetFilterCharacterName("ヴィ　ゔ う\""), "うィうう");
  const TableMaker<CharaVoiceSettingsContainer> voices{"charavoicesettings", "key\n120000\n130345\n"};
  // 120345 has no line of its own and falls back to 120000. 130345 does have one, which goes
  // first, and 140001 finds neither.
  EXPECT_EQ(CharaUtility::GetVoiceSetting(120345)->key, 120000);
  EXPECT_EQ(CharaUtility::GetVoiceSetting(130345)->key, 130345);
  EXPECT_EQ(CharaUtility::GetVoiceSetting(140001), nullptr);
}
