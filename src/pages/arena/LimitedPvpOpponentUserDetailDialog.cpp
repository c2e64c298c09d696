/*
 * Builds the detail page of one user of the group. `OnPretreat` picks the user by the index in the
 * page event, or else by the manager's chosen opponent, and `Setup` spreads the record over the
 * header, the portrait and the team's places. Each `LimitedPvpCommonDeckMember` gets a pointer
 * into a local copy of the deck, so it has to finish with it during the call and must not keep it.
 */
#include "pages/arena/LimitedPvpOpponentUserDetailDialog.h"

#include "assets/load/AssetLoader.h"
#include "core/objects/TemplateLinker.h"
#include "data/tables/CardId.h"
#include "data/tables/CardTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/arena/LimitedPvpManager.h"
#include "pages/arena/LimitedPvpCardPicture.h"
#include "records/data/PvpAndRaids.h"
#include "shared/decks/DeckSimpleItem.h"
#include "shared/icons/CharaIcon.h"
#include "shared/icons/Icon.h"
#include "shared/icons/LimitBreakStars.h"
#include "shared/icons/PlayerFace.h"
#include "shared/icons/SmallIconParts.h"
#include "shared/icons/UserTitles.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/CommonAtlasIcons.h"
#include "ui/images/SplitAlphaRawImage.h"
#include "ui/text/WrittenText.h"

COMPONENT_FIELDS(LimitedPvpCommonDeckMember, img_BattleChara, go_BaseBattleChara, go_EmptyBattleChara,
                 go_BattleCharaLimitBreakBase, battleCharaLimitBreaks, cmp_AssistChara, go_EmptyAssistChara,
                 img_Element)
COMPONENT_FIELDS(LimitedPvpOpponentUserDetailDialog, img_UserBase, img_UserIcon, txt_UserName, txt_UserLv, lnk_NickName,
                 limitedPvpCommonDeckMembers, txt_TeamPower, txt_Rank, img_Base, txt_ClassPoint, rankBaseColors)

// A member of the team

void LimitedPvpCommonDeckMember::Setup(const cache::BattleDeckCardCache* member) {
  // A null member turns into a default card, so filled and empty places take the same path. The
  // table lookup then decides the look, and a card id without a row is shown as an empty place
  // too.
  const cache::UserBattleCard card = member ? member->battle_card : cache::UserBattleCard();
  const auto row = BattleCardContainer::Find(card.battle_cardid);
  const int32_t limitBreak = card.card_grow.limit_break_count;
  Show(go_BaseBattleChara, bool(row));
  Show(go_EmptyBattleChara, !row);
  Show(go_BattleCharaLimitBreakBase, bool(row));
  ShowLimitedPvpCard(img_BattleChara, card.battle_cardid, limitBreak);
  std::vector<ImageEx*> stars;
  for (const auto& star : battleCharaLimitBreaks) stars.push_back(star.Get());
  // The rarity comes from the table row, so the stars are filled in only when there is one.
  // Otherwise their root has just been hidden.
  if (row) ShowLimitBreakStars(stars, limitBreak, row->rarity, false);
  Show(img_Element, bool(row));
  if (row) LoadSupportUtility::LoadElementIcon(*img_Element, row->element);
  ShowAssists(member ? member->assist_card : std::vector<cache::UserAssistCard>());
}

void LimitedPvpCommonDeckMember::ShowAssists(const std::vector<cache::UserAssistCard>& cards) {
  for (size_t i = 0; i < cmp_AssistChara.size(); i++) {
    // A list that is too short and a card id of 0 both mean an empty place. With three widgets and
    // the ids {501, 0}, the first shows its icon and the other two their empty marks.
    const bool isThere = i < cards.size() && cards[i].assist_cardid > 0;
    Show(cmp_AssistChara[i], isThere);
    // The two widget lists run in step but may differ in length, hence a bounds check of its own.
    if (i < go_EmptyAssistChara.size()) Show(go_EmptyAssistChara[i], !isThere);
    if (!isThere || !cmp_AssistChara[i]) continue;
    CharaIcon& icon = *cmp_AssistChara[i];
    icon.LoadImage(cards[i].assist_cardid, RewardType::AssistCard, cards[i].card_grow.limit_break_count, {});
    if (icon.icon().longDownButton) icon.icon().longDownButton->SetVisble(false);
  }
}

// The whole team

engine::Task<> LimitedPvpOpponentUserDetailDialog::OnPretreat(PageEvent& ev) {
  const auto info = LimitedPvp().eventLimitedPvpInfo;
  // A negative index becomes a huge `size_t` and fails the range check below, which leaves the
  // page unfilled.
  const auto index = size_t(ev.Take(LimitedPvpUserDetail{LimitedPvp().selectOpponentIndex}).index);
  if (info && index < info->users.size()) Setup(info->users[index]);
  return {};
}

void LimitedPvpOpponentUserDetailDialog::Setup(const proto::EventLimitedPvpBattleUser& user) {
  const cache::BattleUserCache& battler = user.b.battle_user;
  SetWritten(txt_UserName, user.b.name);
  SetNumber(txt_UserLv, battler.rank);
  ShowTitles(lnk_NickName, battler.select_user_titles);
  ShowPortrait(battler.profile_cardid);
  ShowPlayerFace(img_UserIcon, battler.profile_cardid);

  const auto& decks = battler.player.decks;
  // Without decks an empty team stands in, so each place below gets null and clears itself.
  const cache::BattleDeckCache team = decks.empty() ? cache::BattleDeckCache() : decks[0];
  for (size_t i = 0; i < limitedPvpCommonDeckMembers.size(); i++) {
    if (limitedPvpCommonDeckMembers[i]) {
      limitedPvpCommonDeckMembers[i]->Setup(i < team.cards.size() ? &team.cards[i] : nullptr);
    }
  }
  SetNumber(txt_TeamPower, DeckSimpleItem::PowerOf(team));
  SetNumber(txt_Rank, user.rank_number);
  SetNumber(txt_ClassPoint, user.total_score);
  // Places count from 1 and colours from 0, so place 1 takes `rankBaseColors[0]`. Place 0 wraps
  // round to the largest `size_t` and, like a place past the list, leaves the colour alone.
  const auto color = size_t(user.rank_number) - 1;
  if (color < rankBaseColors.size()) img_Base->SetColor(rankBaseColors[color]);
}

void LimitedPvpOpponentUserDetailDialog::ShowPortrait(int32_t cardId) {
  // Takes any row type with `imageid` and `rarity`, so both card tables can share it. An id
  // without a row keeps the present portrait.
  const auto show = [this](const auto& card) {
    if (!card) return;
    LoadSupportUtility::LoadCardCutinWithAlpha(img_UserBase->Object().GetOrAdd<AssetLoader>(), *img_UserBase,
                                               card->imageid, false, card->rarity);
  };
  if (CardId::IsBattle(cardId)) show(BattleCardContainer::Find(cardId));
  if (CardId::IsAssist(cardId)) show(AssistCardContainer::Find(cardId));
}
