/*
 * Shows one value of a card with its icon, of the kind that CardManager holds for card lists; when
 * runes are given, the status is the one that the card reports for them.
 */
#include "pages/decks/DeckViewParam.h"

#include "cards/CardManager.h"
#include "cards/lists/CardValue.h"
#include "engine/ui/graphics/Text.h"
#include "ui/Widgets.h"
#include "ui/images/CommonAtlasIcons.h"
#include "ui/images/ImageEx.h"

COMPONENT_FIELDS(DeckViewParam, img_ViewParamIcon, txt_ViewParamNum)

void DeckViewParam::SetCard(const ICardInfo* card, const std::vector<int64_t>& runes) {
  Object().SetActive(card != nullptr);
  if (!card) return;
  const auto status = runes.empty() ? card->status() : card->GetRuneValueStatus(runes);
  const CardValue value(*card, *status, CardManager::instance()->editCardListParamType());
  SetText(txt_ViewParamNum, value.text);
  bool isThere = false;
  LoadSupportUtility::LoadStatusIcon(*img_ViewParamIcon, value.type, isThere);
  // The icon stays hidden unless the loader has set isThere.
  Show(img_ViewParamIcon, isThere);
}
