/*
 * Offers a character's cards as cells and sends the chosen one on with the event that was tapped.
 * CreateElements builds drawCardList_ once from the owned and unowned cards, the cells are drawn
 * from it by index, and the same index comes back as the event's id. cardInfos_ keeps all the
 * cards fetched, because voices need to look beyond the cells. The archive page steps aside when a
 * choice opens another page and is shown again on return or on leaving.
 */
#include "pages/room/RoomCharacterCostumeSelect.h"

#include <algorithm>

#include "cards/CardManager.h"
#include "cards/growth/GrowLimitBreakCardStatus.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "pages/room/RoomArchiveCharacter.h"
#include "pages/room/RoomCharacterListItemCharaIcon.h"
#include "settings/GameFacts.h"
#include "ui/Widgets.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(RoomCharacterCostumeSelect, lst_CostumeList, txt_Title, newLineCount)
COMPONENT_FIELDS(RoomCharacterCostumeSelectListItem, cmp_Icon, txt_CharaTitle, btn_Buttton, go_Blocker, btn_Blocker,
                 img_BaseColor)

// Its life

engine::Task<> RoomCharacterCostumeSelect::OnInitialize(PageEvent& ev) {
  // This has to be first, as type() and CreateElements both read opened_.
  opened_ = ev.Take<CostumeSelect>();
  CreateElements();
  // For CharacterSelect the title stays as it is. The others use their enum value as the number of
  // the text: 1 for VoicePlay, 2 for Illustration.
  if (type() != CostumeSelectType::CharacterSelect) {
    SetText(txt_Title, Words("room_archive_chara_list_title", int32_t(type())));
  }
  lst_CostumeList->settings.constraintCount = newLineCount;
  FillList<RoomCharacterCostumeSelectListItem>(lst_CostumeList, int32_t(drawCardList_.size()), this,
                                               [this](auto& cell, int index) { cell.Show(*this, index); });
  return {};
}

engine::Task<> RoomCharacterCostumeSelect::OnReturn(PageEvent&) {
  ShowArchive(true);
  return {};
}

void RoomCharacterCostumeSelect::ShowArchive(bool isShown) const {
  // The caller may have given no archive, and then there is nothing to move aside.
  if (opened_.archive) opened_.archive->SetViewObject(isShown);
}

// The cells

void RoomCharacterCostumeSelect::CreateElements() {
  const CardManager& cards = *CardManager::instance();
  const bool isBattleOnly = type() == CostumeSelectType::CharacterSelect;
  CardArray unowned;
  if (isBattleOnly) {
    // When this fails, the unowned cards aren't fetched either and the popup has no cells.
    if (!cards.GetHaveCharacterCardArray(opened_.charaId, cardInfos_, true, true)) return;
    cards.GetUnownedCharacterCardArray(opened_.charaId, unowned, true, true);
  } else {
    if (!cards.GetHaveAllCharacterCardArray(opened_.charaId, cardInfos_, false, true)) return;
    cards.GetUnownedAllCharacterCardArray(opened_.charaId, unowned, false, true);
  }
  cardInfos_.insert(cardInfos_.end(), unowned.begin(), unowned.end());
  // Owned and unowned cards are mixed by id. For voices the order also decides which card gives a
  // shared cell its name: the first released one.
  std::ranges::sort(cardInfos_, {}, [](const auto& card) { return card->cardId(); });
  for (const auto& card : cardInfos_) {
    if (!GameFacts::instance()->IsReleasedScheduleTag(card->data()->scheduleTag)) continue;
    if (type() == CostumeSelectType::VoicePlay) {
      AddVoice(card);
    } else {
      drawCardList_.push_back({card, card->isHave(), card->data()->secondName, card->data()->imageid});
    }
  }
  // Only now is the list complete, so the cell of the usual voice can be found.
  if (type() == CostumeSelectType::VoicePlay) OpenBaseVoice();
}

// Cards that speak with one voice are one cell.
void RoomCharacterCostumeSelect::AddVoice(const std::shared_ptr<ICardInfo>& card) {
  const int32_t voice = card->data()->voiceCostumeid;
  const auto sounds = [voice](const auto& other) { return other->data()->voiceCostumeid == voice; };
  if (std::ranges::any_of(drawCardList_, sounds, &DrawElement::cardInfo)) return;
  const bool isHave =
      std::ranges::any_of(cardInfos_, [&](const auto& other) { return sounds(other) && other->isHave(); });
  drawCardList_.push_back({card, isHave, card->data()->secondName, card->data()->imageid});
}

// Everybody can be heard as they usually speak.
void RoomCharacterCostumeSelect::OpenBaseVoice() {
  // Voice 0 is the usual one. Its cell opens even if no card with it is owned; without such a cell
  // nothing changes.
  const auto base = std::ranges::find(drawCardList_, 0,
                                      [](const DrawElement& cell) { return cell.cardInfo->data()->voiceCostumeid; });
  if (base != drawCardList_.end()) base->isHave = true;
}

const RoomCharacterCostumeSelect::DrawElement* RoomCharacterCostumeSelect::Find(int32_t index) const {
  // A negative index turns into a huge size_t, so one comparison refuses both ends: -1 gives null
  // just like an index past the last cell.
  return size_t(index) < drawCardList_.size() ? &drawCardList_[size_t(index)] : nullptr;
}

void RoomCharacterCostumeSelectListItem::Show(const RoomCharacterCostumeSelect& page, int index) {
  const auto* cell = page.Find(index);
  if (!cell) return;
  using enum CostumeSelectType;
  const CostumeSelectType type = page.type();
  const ICardInfo& card = *cell->cardInfo;
  // A voice cell can stand for several cards, so its icon is found by character and voice instead
  // of by one card's picture.
  if (type == VoicePlay) {
    cmp_Icon->SetVoiceCostumeIcon(card.data()->charaid, card.data()->voiceCostumeid);
  } else {
    // Cards of rarity N never count as fully broken here, whatever their status says.
    const bool isMax = card.data()->rarity > Rarity::N && GrowLimitBreakCardEx::IsMaxLimitBreak(*card.status());
    cmp_Icon->SetIcon(cell->imageID, nullptr, isMax);
  }
  SetText(txt_CharaTitle, cell->secondName);
  ::Show(go_Blocker, !cell->isHave);
  btn_Buttton->clickEventName = type == CharacterSelect ? "SelectCostume"
                                : type == VoicePlay     ? "SelectVoicePlay"
                                                        : "SelectIllustration";
  btn_Buttton->clickEventID = index;
  btn_Buttton->SetInteractable(cell->isHave);
  btn_Blocker->clickEventName = type == VoicePlay ? "LockVoicePlay" : "";
  btn_Blocker->clickEventID = index;
  // Only a locked voice answers a tap on its blocker, which leads to TellLock. Other locked cells
  // stay silent.
  btn_Blocker->SetInteractable(!cell->isHave && type == VoicePlay);
}

// What the player does

bool RoomCharacterCostumeSelect::OnEvent(PageEvent& ev) {
  using Select = RoomCharacterCostumeSelect;
  static const PageActions<Select> actions{{"SelectCostume", &Select::SelectCostume},
                                           {"SelectVoicePlay", &Select::OpenCostume},
                                           {"SelectIllustration", &Select::OpenCostume},
                                           {"LockVoicePlay", &Select::TellLock},
                                           {"BACK", &Select::Leave},
                                           {"BLOCKER", &Select::Leave},
                                           {"[BACK]", &Select::Leave}};
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

// The tap is renamed to a way back that carries the card, so choosing also closes the popup. An id
// without a cell ends in true before the event or the archive is touched.
bool RoomCharacterCostumeSelect::SelectCostume(PageEvent& ev) {
  const DrawElement* cell = Find(ev.id);
  if (!cell) return true;
  ev.name = "[BACK]";
  ev.Give(ChosenCostume{cell->cardInfo});
  ShowArchive(true);
  return false;
}

// The event keeps its name and only gains the card, for the page that it opens. OnReturn brings
// back the archive hidden here.
bool RoomCharacterCostumeSelect::OpenCostume(PageEvent& ev) {
  const DrawElement* cell = Find(ev.id);
  if (!cell) return true;
  ev.Give(ChosenCostume{cell->cardInfo});
  ShowArchive(false);
  return false;
}

// Which cards would bring the voice.
bool RoomCharacterCostumeSelect::TellLock(PageEvent& ev) {
  const DrawElement* cell = Find(ev.id);
  if (!cell) return true;
  std::string names;
  int32_t count = 0;
  for (const auto& card : cardInfos_) {
    if (card->data()->voiceCostumeid != cell->cardInfo->data()->voiceCostumeid) continue;
    names += Words("voice_multi_lock", 1, card->data()->secondName) + "\n";
    count++;
  }
  // The cell's own card is among those counted, so a count of 1 means that it is the only one and
  // the cell's name is the right one to tell. With more, the names go into a message that scrolls.
  if (count == 1) {
    PageManager::instance()->OpenSystemMessageBelt(Words("voice_lock", 3, cell->secondName) + Words("voice_lock", 6));
  } else if (count > 1) {
    PageManager::instance()->OpenSystemScrollMessage(Words("voice_multi_lock", 2, names));
  }
  return false;
}

// No ChosenCostume is given here, which sets leaving apart from SelectCostume.
bool RoomCharacterCostumeSelect::Leave(PageEvent& ev) {
  ev.name = "[BACK]";
  ShowArchive(true);
  return false;
}
