/*
 * Fills the cells of two lists, one of cards and one of characters. Refresh takes the card and the
 * page out of the element, draws what the card alone tells, and then asks the page, through the
 * cell's own IListener, which marks to show. In both lists the button carries the card's id for a
 * short and a long touch.
 */
#include "pages/room/RoomFavListItems.h"

#include "cards/info/ICardInfo.h"
#include "data/tables/CharaTables.h"
#include "data/tables/TextTables.h"
#include "engine/text/Utf.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "shared/cards/CardGridPage.h"
#include "shared/icons/CharIconListItem.h"
#include "shared/icons/CharacterCardIcon.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/widgets/LongDownableButton.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(RoomFavCharaCardListItem, img_SelectFrame, go_AlreadySelect, txt_AlreadySelectLabel, img_NotSelect,
                 btn_Button, go_RemoveButton, cmp_CharIcon)
COMPONENT_FIELDS(RoomFavCharaModelListItem, img_SelectFrame, go_AlreadySelect, swt_AlreadySelect, btn_Button,
                 img_CharaImages, txt_CPLabel, txt_CharaName, shortNameCheck)

namespace {

void SetTouch(const engine::Ref<LongDownableButton>& button, int32_t id) {
  if (button) button->clickEventID = button->longDownEventID = id;
}

} // namespace

void RoomFavCharaCardListItem::Refresh(DynamicElements&, int, DynamicElement& element) {
  const auto [card, sortType, page] = CardGridPage::Cell::Of(element);
  // Without a card nothing is touched, so the cell keeps what it showed before.
  if (!card) return;
  const int32_t id = card->cardId();
  Hide(go_RemoveButton);
  SetTouch(btn_Button, id);
  if (CharacterCardIcon* icon = cmp_CharIcon->Icon()) {
    icon->SetCard(card, false);
    icon->ShowRarity(false);
    icon->ShowElement(false);
    icon->ShowViewStatus(false);
    icon->ShowCost(false);
  }
  // A page that isn't an IListener gives null here, and the marks below stay as they are.
  const auto* chosen = dynamic_cast<const IListener*>(page);
  if (!chosen) return;
  Show(img_SelectFrame, chosen->IsSelectCardIds(id));
  Show(go_AlreadySelect, chosen->IsSameSelectCardIds(id));
  if (chosen->isEditLabel()) {
    // Places count from 0 but are told from 1, so index 0 reads as 1.
    SetText(txt_AlreadySelectLabel, Words("room_chara_2d_favorite_select", 1, chosen->GetSelectPageIndex(id) + 1));
  }
  // Asked with the unique id, unlike the questions above, which take the card id.
  Show(img_NotSelect, chosen->IsNotSelectCard(card->uniqueId()));
}

void RoomFavCharaModelListItem::Refresh(DynamicElements&, int, DynamicElement& element) {
  const auto [card, sortType, page] = CardGridPage::Cell::Of(element);
  if (!card) return;
  const int32_t charaId = card->data()->charaid;
  const auto chara = CharaContainer::Find(charaId);
  SetTouch(btn_Button, card->cardId());
  if (const auto profile = CharaProfileDataContainer::Find(charaId)) {
    ShowRowPicture(img_CharaImages, LoadSupportUtility::GetCardCutinImageAssetPath(profile->imageId));
  }
  SetNumber(txt_CPLabel, card->GetCP());
  const std::string& name = card->data()->name;
  // Counted in UTF-16 units: with the preset 12, a name of 12 stays whole and one of 13 gives way
  // to short_name, or to nothing where the character has no row.
  const bool isLong = int32_t(engine::Utf16Length(name)) > shortNameCheck;
  SetText(txt_CharaName, !isLong ? name : chara ? chara->short_name : "");
  const auto* chosen = dynamic_cast<const IListener*>(page);
  if (!chosen) return;
  // The page is asked with the character's id, though the button carries the card's, so it must
  // not mix the two.
  Show(img_SelectFrame, chosen->IsSelectCardIds(charaId));
  const bool isAtTab = chosen->IsSameSelectCardIds(charaId);
  Show(go_AlreadySelect, isAtTab);
  if (isAtTab) swt_AlreadySelect->SetCurrentIndex(chosen->GetSelectPageIndex(charaId));
}
