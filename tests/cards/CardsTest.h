#pragma once

#include "cards/CardManager.h"
#include "cards/SkillTagManager.h"
#include "data/player/UserAccount.h"
#include "data/tables/CardGrowTables.h"
#include "data/tables/CharaTables.h"
#include "data/tables/ItemTables.h"
#include "data/time/SvTime.h"
#include "game/decks/DeckManager.h"
#include "game/items/RuneManager.h"
#include "tests/data/player/PlayerDataTest.h"
#include "tests/data/tables/TableMaker.h"

// A player in a small world of cards: three characters, battle cards with ids 1..., assist cards with 2..., a festival
// card with 3..., and one enemy on each side.
struct CardsTest : PlayerDataTest {
  static constexpr int32_t mira = 100100001, miraNew = 100100002, crow = 100200001, festival = 300300001;
  static constexpr int32_t helper = 200100001, friendOfCrow = 200200001, enemy = 1000100001;

  CardsTest() {
    SvTime::Setup(1'700'000'000);
    Login();
    Receive(R"("server_const":[{"modify":[{"card_pair_bonus_rate":50,"card_power_hp_rate":10000,
      "card_power_attack_rate":10000,"card_power_defence_rate":10000,"card_power_support_rate":10000,
      "card_power_agi_rate":10000,"card_power_skill_rate":100,"card_power_skilltag_rate":200,
      "card_rank_exp_rate_rarity_n":100,"card_rank_exp_rate_rarity_r":100,"card_rank_exp_rate_rarity_sr":150,
      "card_skill_rank_max_limit_break_1":2,"card_skill_rank_max_limit_break_2":2,"card_skill_rank_max_limit_break_3":4,
      "card_skill_rank_max_limit_break_4":5,"card_skill_rank_max_limit_break_5":6,"card_skill_rank_max_limit_break_6":7,
      "card_active_skill_rankup_cost_item1":11,"card_active_skill_rankup_cost_item2":12,
      "card_active_skill_rankup_cost_item3":13,"item_card_limit_break_itemid":20,
      "card_exchange_need_material_num_sr":30}]}])");
    user.rankMaxInfo = {.user_rank_max = 10, .card_powerup_rank_max = 5};
    requests.clear();
  }

  static std::string BattleCard(int64_t uniqid, int32_t cardid, const std::string& more = "") {
    return R"({"battle_card_uniqid":)" + std::to_string(uniqid) + R"(,"battle_cardid":)" + std::to_string(cardid) +
           R"(,"card_grow_rank":1,"card_grow_limit_break_count":3,"card_grow_powerup_rank":1,"card_grow_skill_rank1":1)" +
           more + "}";
  }
  static std::string AssistCard(int64_t uniqid, int32_t cardid, const std::string& more = "") {
    return R"({"assist_card_uniqid":)" + std::to_string(uniqid) + R"(,"assist_cardid":)" + std::to_string(cardid) +
           R"(,"card_grow_rank":1,"card_grow_limit_break_count":2,"card_grow_powerup_rank":1,"card_grow_skill_rank1":1)" +
           more + "}";
  }
  void ReceiveBattleCards(const std::string& modify, const std::string& del = "") {
    Receive(R"("user_battle_card":[{"modify":[)" + modify + R"(],"del":[)" + del + "]}]");
  }
  void ReceiveAssistCards(const std::string& modify, const std::string& del = "") {
    Receive(R"("user_assist_card":[{"modify":[)" + modify + R"(],"del":[)" + del + "]}]");
  }
  // The rank, the money and the items: {"itemid":11,"num":3}.
  void ReceiveThings(int32_t rank, int64_t money, const std::string& items) {
    Receive(R"("user_status":[{"modify":[{"rank":)" + std::to_string(rank) +
            R"(}]}],"user_money":[{"modify":[{"type":24,"num":)" + std::to_string(money) +
            R"(}]}],"user_item":[{"modify":[)" + items + "]}]");
  }
  static std::string Item(int32_t itemid, int32_t num, int32_t param = 0) {
    return R"({"uniqid":)" + std::to_string(itemid * 1'000'000'000LL + param) + R"(,"itemid":)" +
           std::to_string(itemid) + R"(,"param":)" + std::to_string(param) + R"(,"num":)" + std::to_string(num) + "}";
  }

  std::shared_ptr<ICardInfo> Card(int32_t cardId) const {
    std::shared_ptr<ICardInfo> card;
    manager.GetCard(cardId, card);
    return card;
  }
  static std::vector<int32_t> IdsOf(const CardArray& cards) {
    std::vector<int32_t> ids;
    for (const auto& card : cards) ids.push_back(card->cardId());
    return ids;
  }

  const TableMaker<CharaContainer> charas{"chara", "key,name,kana\n1,Mira,みら\n2,Crow,からす\n3,Ann,あん\n"};
  const TableMaker<SkillContainer> skills{"skill", R"(
key,type,trigger,enablePlace,skilltagPassiveType
1,Special,0,0,None
31,Passive,0,0,None
32,Passive,0,Central,None
33,Passive,BattleStart,0,Heal
)"};
  const TableMaker<CardSkilltagContainer> tags{"cardskilltag", R"(
key,kana,uniqueSkilltagId,skilltagType,skillid
strong,つよい,0,Passive,31
at home,おうち,0,Passive,32
healer,いやし,7,Passive,33
clerk,じむ,0,OfficeWork,5
)"};
  const TableMaker<BattleCardContainer> battleCards{"battlecard", R"(
key,charaid,rarity,element,rankGrowName,limitBreakGrowName,powerupGrowName,powerupCostName,hp,atk,support,def,agi,skillid1,skilltagName1,skilltagName2,skilltagName3,skilltagName4,cost,openRuneSlotTm
100100001,1,Sr,Red,all,all,all,common,1000,100,100,100,10,1,strong,at home,,healer,5,2020/01/01 00:00:00
100100002,1,R,Blue,all,all,all,common,1000,100,100,100,10,1,clerk,,,,5,
100200001,2,N,Red,all,all,all,common,2000,100,100,100,10,0,,,,,5,2099/01/01
300300001,3,Ssr,Green,all,all,all,common,500,100,100,100,10,1,,,,,1,soon
1000100001,1,N,Red,all,all,all,common,9000,100,100,100,10,1,,,,,5,
)"};
  const TableMaker<AssistCardContainer> assistCards{"assistcard", R"(
key,charaid,rarity,element,rankGrowName,limitBreakGrowName,powerupGrowName,powerupCostName,hp,atk,support,def,agi,skillid1,skilltagName1
200100001,1,R,Red,all,all,all,common,100,10,10,10,10,1,strong
200200001,2,N,Blue,all,all,all,common,100,10,10,10,10,1,
2000100001,1,N,Red,all,all,all,common,100,10,10,10,10,1,
)"};
  const TableMaker<CardRankGrowContainer> rankGrows{
      "cardrankgrow",
      "group,key,hp,atk,support,def,agi\nall,1,1000,1000,1000,1000,1000\nall,2,1101,1000,1000,1000,1000\n"
      "all,3,1200,1000,1000,1000,1000\n"};
  const TableMaker<CardLimitBreakGrowContainer> breakGrows{
      "cardlimitbreakgrow",
      "group,key,hp,atk,support,def,fixedHp\nall,1,1000,1000,1000,1000,0\n"
      "all,2,1000,1000,1000,1000,0\nall,3,1000,1000,1000,1000,0\nall,4,1100,1000,1000,1000,5\n"
      "all,6,1300,1000,1000,1000,9\n"};
  const TableMaker<CardPowerupRankGrowContainer> powerGrows{
      "cardpoweruprankgrow",
      "group,key,hp,atk,support,def\nall,1,1000,1000,1000,1000\nall,2,1100,1000,1000,1000\n"
      "all,3,1200,1000,1000,1000\n"};
  const TableMaker<CardRankContainer> levels{"cardrank",
                                             "key,totalExp\n1,0\n2,100\n3,1001\n4,5000\n5,20000\n6,30000\n"};
  const TableMaker<ItemContainer> items{"item", R"(
key,type,value1
20,CardLimitBreak,0
21,CharaStatusHp,20
110001001,CardAddExp,100
110001002,CardAddExp,1000
110001003,CardAddExp,10000
)"};

  const TableMaker<CharaRankBenefitContainer> benefits{
      "chararankbenefit",
      "key,charaRankOpenRewardType1,charaRankOpenRewardIndexName1,charaRankOpenRewardType2,"
      "charaRankOpenRewardIndexName2\n2,Reward,hp,None,\n3,Story,hp,Reward,hp\n4,Reward,hp,None,\n"};
  const TableMaker<CharaRankRewardContainer> rewards{"chararankreward", "key,reward_type,reward_id\nhp,Item,21\n"};

  UserAccount& user = engine::SceneObject::Create("User").Add<UserAccount>();
  CardManager& manager = engine::SceneObject::Create("Cards").Add<CardManager>();
  SkillTagManager& skillTags = engine::SceneObject::Create("Tags").Add<SkillTagManager>();
  RuneManager& runes = engine::SceneObject::Create("Runes").Add<RuneManager>();
  DeckManager& decks = engine::SceneObject::Create("Decks").Add<DeckManager>();
};
