// Who lives in the player's room, and what makes them friends.
#include <algorithm>

#include "data/tables/CardTables.h"
#include "data/tables/ItemTables.h"
#include "records/methods/Cards.h"
#include "records/player/Cards.h"
#include "records/player/ServerConst.h"
#include "records/player/User.h"
#include "servers/rules/Experience.h"
#include "servers/rules/Goods.h"
#include "servers/rules/Missions.h"
#include "servers/rules/Tutorials.h"

namespace servers {
namespace {

// Changes who stands at the four home tabs and which pictures fill the frames, and turns presents
// into experience with a character. ChangeHomeChara works on a copy of the status: it checks and
// sets the chosen cards, lets FillLeftTabs move whoever was displaced, and stores the copy once at
// the end. Both methods use CharacterOf to get from a card to the person on it.
bool OwnsBattleCard(const SocialTurn& turn, int32_t cardid) {
  return std::ranges::count(turn.All<proto::UserBattleCardInfo>(), cardid, &proto::UserBattleCardInfo::battle_cardid) >
         0;
}

bool OwnsCard(const SocialTurn& turn, int32_t cardid) {
  return OwnsBattleCard(turn, cardid) || std::ranges::count(turn.All<proto::UserAssistCardInfo>(), cardid,
                                                            &proto::UserAssistCardInfo::assist_cardid) > 0;
}

// Returns a reference into the given status, so the same switch serves for reading and for
// writing. A tab other than these four is a protocol error.
int32_t& CardAt(proto::UserStatusInfo& status, HomeUitabType tab) {
  switch (tab) {
    case HomeUitabType::Home:
      return status.homeuitab_home_battle_cardid;
    case HomeUitabType::Quest:
      return status.homeuitab_quest_battle_cardid;
    case HomeUitabType::Chara:
      return status.homeuitab_chara_battle_cardid;
    case HomeUitabType::Story:
      return status.homeuitab_story_battle_cardid;
    default:
      throw ProtocolError("nobody stands at that tab");
  }
}

// Looks among the battle cards first, then among the assist cards; 0 means that neither table has
// the card.
int32_t CharacterOf(const SocialTurn& turn, int32_t cardid) {
  if (const auto battle = turn.Table<BattleCardContainer>().Get(cardid)) return battle->charaid;
  const auto assist = turn.Table<AssistCardContainer>().Get(cardid);
  return assist ? assist->charaid : 0;
}

// Nobody stands at two places: who has to make room for somebody goes where that one came from.
void FillLeftTabs(const SocialTurn& turn, const std::vector<proto::HomeUiTabCharaInfo>& chosen,
                  proto::UserStatusInfo before, proto::UserStatusInfo& status) {
  using enum HomeUitabType;
  for (const HomeUitabType tab : {Home, Quest, Chara, Story}) {
    if (std::ranges::count(chosen, tab, &proto::HomeUiTabCharaInfo::home_uitab_type) > 0) continue;
    int32_t& card = CardAt(status, tab);
    // Say Home has A, Quest B and Chara C, and the player chooses B for Home and A for Chara.
    // Quest loses B and is offered A from Home; A is now at Chara, so Quest gets C, who is chosen
    // nowhere. Each step uses up one choice, so as many steps as choices are enough, and the loop
    // surely ends.
    for (size_t i = 0; i < chosen.size(); i++) { // that one may be chosen for yet another place
      // Compares persons, not cards: another card of the same character also counts as standing
      // there.
      const auto now = std::ranges::find(chosen, CharacterOf(turn, card),
                                         [&turn](const auto& one) { return CharacterOf(turn, one.cardid); });
      if (now == chosen.end()) break;
      // Has to read from before, because status already has the new cards at the chosen tabs.
      card = CardAt(before, now->home_uitab_type);
    }
  }
}

proto::ChangeHomeCharaReceiveData ChangeHomeChara(SocialTurn& turn, const proto::ChangeHomeCharaSendData& request) {
  constexpr size_t frames = 5;
  if (request.home_charas.size() > frames) throw ProtocolError("there are five frames");
  const auto before = turn.Find<proto::UserStatusInfo>().value();
  auto status = before;
  for (const proto::HomeUiTabCharaInfo& tab : request.home_uitab_charas) {
    // Card 0 empties a tab. Others must be battle cards of the player; the frames below take
    // assist cards as well.
    if (tab.cardid != 0 && !OwnsBattleCard(turn, tab.cardid))
      Refuse(SvErr::Generic, "その人は、まだ仲間ではありません。");
    CardAt(status, tab.home_uitab_type) = tab.cardid;
  }
  FillLeftTabs(turn, request.home_uitab_charas, before, status);
  for (const cache::HomeCharaCache& picture : request.home_charas) {
    if (picture.cardid != 0 && !OwnsCard(turn, picture.cardid))
      Refuse(SvErr::Generic, "その絵は、まだ持っていません。");
  }
  status.home_charas.home_charas = request.home_charas;
  // Stored only after both loops, so a refused card or picture leaves the status as it was.
  turn.Put(status);
  LeaveTutorialStep(turn, TutorialNextProtoType::ChangeFavoriteChara);
  return {};
}

proto::UseCharaPresentItemReceiveData UseCharaPresentItem(SocialTurn& turn,
                                                          const proto::UseCharaPresentItemSendData& request) {
  const auto chara = turn.Find<proto::UserCharaInfo>(CharacterOf(turn, request.cardid));
  if (!chara) Refuse(SvErr::Generic, "その人とは、まだ会っていません。");
  const auto item = turn.Table<ItemContainer>().Get(request.use_itemid);
  const bool isPresent = item && item->type == ItemType::CharaPresent;
  // A value2 of 0 suits everybody; any other must be the charaid, so a present with 12 can only go
  // to character 12.
  if (!isPresent || request.use_item_num < 1 || (item->value2 != 0 && item->value2 != chara->charaid)) {
    Refuse(SvErr::Generic, "それは贈れません。");
  }
  // Checked before Spend, so that no present is used up on somebody whose rank cannot rise.
  if (chara->chara_rank >= turn.Constants().chara_rank_max) Refuse(SvErr::Generic, "もう、いちばんのなかよしです。");
  Spend(turn, {{RewardType::Item, request.use_itemid, request.use_item_num}});
  // Multiplied in 64 bits and then capped: 50000 times 50000 is 2500000000, more than an int32_t
  // holds, and becomes 2147483647.
  const int64_t exp = int64_t{item->value1} * request.use_item_num;
  AddCharaExp(turn, chara->charaid, int32_t(std::min<int64_t>(exp, INT32_MAX)));
  Count(turn, RecordCountType::CpPresent, 0, request.use_item_num);
  return {};
}

const SocialMethods friends{answers<ChangeHomeChara>, answers<UseCharaPresentItem>};

} // namespace
} // namespace servers
