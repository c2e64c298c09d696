/*
 * Tells of one card or one rune in a small panel, or says that the place is empty. Each setter
 * looks up its item, fills the texts and ends in ShowType, which shows the matching top and calls
 * ShowPage. The page number is kept in the player's preferences, separately for cards and runes,
 * so it outlives the panel.
 */
#include "pages/decks/DeckSmallDetail.h"

#include "cards/CardManager.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/RuneTables.h"
#include "data/tables/SkillTables.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/items/RuneManager.h"
#include "records/player/Items.h"
#include "shared/icons/RuneIcon.h"
#include "shared/icons/SkillIcon.h"
#include "ui/Widgets.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(DeckSmallDetail, go_NoneStatus, txt_NoneText, go_CharTop, go_CharDetails, go_RuneTop, go_RuneDetails,
                 go_PageIcon, swt_PageIcons, go_Switching, txt_Switching, txt_CharValues, txt_SkillLabel, txt_SkillName,
                 cmp_SkillIcon, cmp_RuneIcon, txt_RuneName, txt_RuneDetail)

void DeckSmallDetail::SetCharData(int64_t uniqId, bool isBattle) {
  std::shared_ptr<BattleCardInfo> battle;
  std::shared_ptr<AssistCardInfo> assist;
  const CardManager& cards = *CardManager::instance();
  // isBattle decides which kind is looked up and which pointer is filled. An id that isn't found
  // ends in the text for an empty place.
  if (!(isBattle ? cards.GetCard(uniqId, battle) : cards.GetCard(uniqId, assist))) return SetNoneData(true);
  const std::shared_ptr<ICardInfo> card = isBattle ? std::shared_ptr<ICardInfo>(battle) : assist;
  const auto status = card->status();
  const int32_t values[] = {status->hp(),  status->atk(),         status->def(),         status->support(),
                            status->agi(), status->timebackAtk(), status->timebackDef(), status->totalPower()};
  // The shorter of the two lengths counts, so a panel with fewer texts leaves out the last values.
  for (size_t i = 0; i < std::min(std::size(values), txt_CharValues.size()); i++) {
    SetNumber(txt_CharValues[i], values[i]);
  }
  if (const auto skill = SkillContainer::Find(card->data()->skillid1)) {
    SetText(txt_SkillLabel, Words("skill_up_title", isBattle ? 1 : 2));
    SetText(txt_SkillName, skill->name);
  }
  cmp_SkillIcon->LoadFirstSkill(card.get());
  ShowType(DetailType::Card);
}

void DeckSmallDetail::SetRuneData(int64_t uniqId) {
  const auto rune = RuneManager::instance()->GetUserRuneInfo(uniqId);
  // Both the player's rune and its row are needed; lacking either counts as no rune.
  const auto row = rune ? ItemRuneContainer::Find(rune->runeid) : Found<ItemRuneRow>();
  if (!row) return SetNoneData(false);
  cmp_RuneIcon->SetRuneData(uniqId);
  SetText(txt_RuneName, row->name);
  SetText(txt_RuneDetail, row->description);
  ShowType(DetailType::Rune);
}

void DeckSmallDetail::SetNoneData(bool isCard) {
  SetText(txt_NoneText, Words("deck_build", isCard ? 20 : 21));
  ShowType(DetailType::None);
}

void DeckSmallDetail::ShowType(DetailType type) {
  nowType_ = type;
  Show(go_NoneStatus, type == DetailType::None);
  Show(go_CharTop, type == DetailType::Card);
  Show(go_RuneTop, type == DetailType::Rune);
  ShowPage(0);
}

void DeckSmallDetail::ChangeDetail() {
  ShowPage(1);
}

void DeckSmallDetail::ShowPage(int32_t turn) {
  const bool isCard = nowType_ == DetailType::Card;
  const auto& pages = isCard ? go_CharDetails : go_RuneDetails;
  const auto count = nowType_ == DetailType::None ? 0 : int32_t(pages.size());
  Show(go_PageIcon, count > 1);
  Show(go_Switching, count > 1);
  // Has to come before the remainder below, which can't be taken by 0. It also keeps an empty
  // panel from changing the stored page.
  if (count == 0) return;
  const std::string_view key = isCard ? "CARD_DETAIL_INDEX_KEY" : "RUNE_DETAIL_INDEX_KEY";
  // With two pages, a stored 1 and a turn of 1 give 2 % 2 = 0, back to the first. The remainder
  // also brings a stored number that is too high into range.
  const int32_t seen = std::max(PlayerPrefsWrapper::GetInt(key), 0), page = (seen + turn) % count;
  if (page != seen) PlayerPrefsWrapper::SetInt(key, page);
  for (int32_t i = 0; i < count; i++) Show(pages[size_t(i)], i == page);
  for (size_t i = 0; i < swt_PageIcons.size(); i++) swt_PageIcons[i]->SetOn(int32_t(i) == page);
  // Page 0 takes text 23, page 1 text 22.
  SetText(txt_Switching, Words("deck_build", 23 - page));
}
