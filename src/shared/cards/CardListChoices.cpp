/*
 * Fills the toggle buttons of card lists and shows the value type chosen for cards. A button keeps
 * no state of its own: SetOn writes to the Switcher and IsOn reads it back.
 */
#include "shared/cards/CardListChoices.h"

#include "cards/CardManager.h"
#include "data/EnumExtensions.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/InputField.h"
#include "ui/Widgets.h"
#include "ui/images/CommonAtlasIcons.h"
#include "ui/images/ImageEx.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(CardListChoice, btn_Toggle, swt_Toggle, txt_On, txt_Off)
COMPONENT_FIELDS(CharacterFilterItem, filterType, txt_filterName, inputWordFilter)

void ShowValueChoice(const engine::Ref<engine::Text>& name, const engine::Ref<ImageEx>& sign) {
  const CardSortType type = CardManager::instance()->editCardListParamType();
  SetText(name, EnumExtensions::ToNameString(type));
  if (!sign) return;
  // LoadStatusIcon answers through isThere; where it stays false, the sign is hidden.
  bool isThere = false;
  LoadSupportUtility::LoadStatusIcon(*sign, type, isThere, true);
  Show(sign, isThere);
}

void CardListChoice::SetLabel(const std::string& label) {
  SetText(txt_On, label);
  SetText(txt_Off, label);
}
void CardListChoice::SetClickId(int32_t id) {
  btn_Toggle->clickEventID = id;
}
bool CardListChoice::IsOn() const {
  return swt_Toggle->IsOn();
}
void CardListChoice::SetOn(bool isOn) {
  swt_Toggle->SetOn(isOn);
}

std::string CharacterFilterItem::inputText() const {
  return txt_filterName->GetText();
}
void CharacterFilterItem::SetDeckAutoBuildFilterItem(int32_t clickId, CardFilterTypeFlags flags) {
  SetClickId(clickId);
  // The filter type gives one bit of the flags: type 3 tests 1 << 3, which is 8.
  SetOn(Has(flags, filterTypeFlag()));
}
