/*
 * Fills the panels that the cup's direction page shows in turn. Each Setup takes plain values or
 * records and writes them into its widgets at once, keeping nothing for later. Titles of phases
 * and rounds come from the helpers below or from LimitedPvpLook, and both kinds of ranking share
 * one way to fill their rows.
 */
#include "pages/arena/LimitedPvpDirectionPanels.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/arena/LimitedPvpManager.h"
#include "game/home/UserManager.h"
#include "pages/arena/LimitedPvpCardPicture.h"
#include "pages/arena/LimitedPvpLook.h"
#include "pages/arena/LimitedPvpRankingResultListItem.h"
#include "records/data/PvpAndRaids.h"
#include "shared/icons/PlayerFace.h"
#include "ui/Widgets.h"
#include "ui/images/SideColor.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/text/WrittenText.h"

COMPONENT_FIELDS(LimitedPvpDirectionEventStart, txt_Phase, txt_PhaseRound, nowPhase)
COMPONENT_FIELDS(LimitedPvpDirectionEventNext, txt_Phase, txt_PhaseRound)
DESCRIPTION_OF(LimitedPvpDirectionPlayerIntro::MemberUIElement, img_UserIcon, txt_UserRank, txt_UserName, txt_UserLv,
               img_BattleChara)
COMPONENT_FIELDS(LimitedPvpDirectionPlayerIntro, memberUIElements, txt_Rank, txt_Phase, txt_Round)
COMPONENT_FIELDS(LimitedPvpDirectionRank, img_Rank)
COMPONENT_FIELDS(LimitedPvpDirectionRanking, txt_Phase, txt_Round, img_Class, img_BackBase, cmp_BackBase, ranking)
COMPONENT_FIELDS(LimitedPvpDirectionPlayerDeckMember, img_BattleChara)

namespace {

// Every final phase takes text 3, whatever its own number is; the others use their number as that
// of the text.
std::string TitleOfPhase(int32_t phase) {
  constexpr int32_t last = 3;
  return Words("limited_pvp_direction_phase", LimitedPvp().IsFinalPhase(phase) ? last : phase);
}

// Before the final phase the title names phase and round, as in 1 and 2. Within it just the round
// is named, and its final round has a text without numbers.
std::string TitleOfRound(int32_t phase, int32_t round) {
  if (!LimitedPvp().IsFinalPhase(phase)) return Words("limited_pvp_direction", 1, phase, round);
  return LimitedPvp().IsFinalRound(round) ? Words("limited_pvp_direction", 3)
                                          : Words("limited_pvp_direction", 2, round);
}

// With 5 rows and 3 users, rows 0 to 2 are filled and the last two hidden; users beyond the rows
// are left out. What is given as look goes on to each row's Setup and so picks the overload.
void FillRows(const std::vector<engine::Ref<LimitedPvpRankingResultListItem>>& rows, const auto& users, auto... look) {
  for (size_t i = 0; i < rows.size(); i++) {
    Show(rows[i], i < users.size());
    if (rows[i] && i < users.size()) rows[i]->Setup(users[i], look...);
  }
}

} // namespace

void LimitedPvpDirectionEventStart::Setup(int32_t phase, int32_t round) {
  SetText(txt_Phase, TitleOfPhase(phase));
  SetText(txt_PhaseRound, Words("limited_pvp_direction", 1, phase, round));
  // Phase 2 lights index 1 and turns the others off; a phase outside the list lights none.
  for (size_t i = 0; i < nowPhase.size(); i++) Show(nowPhase[i], int32_t(i) + 1 == phase);
}

void LimitedPvpDirectionEventNext::Setup(int32_t phase, int32_t round) {
  SetText(txt_Phase, TitleOfPhase(phase));
  SetText(txt_PhaseRound, TitleOfRound(phase, round));
}

// The group

void LimitedPvpDirectionPlayerIntro::SetupInfo(EventLimitedPvpRank rank, int32_t phase, int32_t round) {
  SetText(txt_Rank, LimitedPvpLook::RankName(rank));
  SetText(txt_Phase, LimitedPvpLook::PhaseText(phase));
  SetText(txt_Round, LimitedPvpLook::RoundText(phase, round));
}

// Users B, the player and C land in places 1, 0 and 2: the player is always first and the others
// keep their order. If the player isn't among them, place 0 is left as it was. Users for whom
// there is no place are dropped.
void LimitedPvpDirectionPlayerIntro::SetupUsers(const std::vector<proto::EventLimitedPvpBattleUser>& users) {
  size_t next = 1;
  for (const auto& user : users) {
    const bool isPlayer = user.b.battle_user.userid == UserManager::instance()->userID();
    const size_t place = isPlayer ? 0 : next++;
    if (place < memberUIElements.size()) SetupUser(memberUIElements[place], user);
  }
}

void LimitedPvpDirectionPlayerIntro::SetupUser(const MemberUIElement& member,
                                               const proto::EventLimitedPvpBattleUser& user) {
  const cache::BattleUserCache& battler = user.b.battle_user;
  SetWritten(member.txt_UserName, user.b.name);
  SetNumber(member.txt_UserLv, battler.rank);
  SetText(member.txt_UserRank, Words("limited_pvp_top_rank", user.rank_number));
  ShowPlayerFace(member.img_UserIcon, battler.profile_cardid);
  const auto& decks = battler.player.decks;
  // Shows the first deck alone. A slot without a card is still passed on, with a default card,
  // because ShowLimitedPvpCard is what hides an image whose card it can't find.
  for (size_t i = 0; i < member.img_BattleChara.size(); i++) {
    const bool isThere = !decks.empty() && i < decks[0].cards.size();
    const cache::UserBattleCard card = isThere ? decks[0].cards[i].battle_card : cache::UserBattleCard();
    ShowLimitedPvpCard(member.img_BattleChara[i], card.battle_cardid, card.card_grow.limit_break_count);
  }
}

// The places

void LimitedPvpDirectionRank::Setup(EventLimitedPvpRank rank) {
  LimitedPvpLook::ShowEmblem(img_Rank, rank);
}

void LimitedPvpDirectionRanking::SetupInfo(EventLimitedPvpRank rank, int32_t phase, int32_t round) {
  SetText(txt_Phase, LimitedPvpLook::PhaseText(phase));
  SetText(txt_Round, LimitedPvpLook::RoundText(phase, round));
  LimitedPvpLook::ShowEmblem(img_Class, rank);
  LimitedPvpLook::TintBoard(img_BackBase, cmp_BackBase, rank);
}

void LimitedPvpDirectionRanking::SetupUsers(const Users& users, bool is_not_set_user_base) {
  // The flag goes to every row, and the row decides what it means for the player.
  FillRows(ranking, users, is_not_set_user_base);
}

void LimitedPvpDirectionRanking::SetupUsers(const std::vector<proto::EventLimitedPvpBattleUser>& users) {
  FillRows(ranking, users);
}

void LimitedPvpDirectionPlayerDeckMember::Setup(size_t index,
                                                const proto::EventLimitedPvpTopRankDefenceDeckCardInfo& card) {
  // An index beyond the images is ignored. LimitedPvpDirectionTop gives each card a panel of its
  // own and so passes 0.
  if (index < img_BattleChara.size()) ShowLimitedPvpCard(img_BattleChara[index], card.cardid, card.limit_break_count);
}
