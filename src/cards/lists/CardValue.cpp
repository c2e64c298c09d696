#include "cards/lists/CardValue.h"

#include <algorithm>

#include "cards/CardManager.h"
#include "data/EnumExtensions.h"
#include "engine/ui/graphics/Text.h"
#include "ui/Widgets.h"
#include "ui/images/CommonAtlasIcons.h"
#include "ui/images/ImageEx.h"

CardValue::CardValue(const ICardInfo& card, const ICardStatus& status, CardSortType sortType) : type(sortType) {
  using Number = int32_t (ICardStatus::*)() const;
  static constexpr std::pair<CardSortType, Number> numbers[] = {
      {CardSortType::Level, &ICardStatus::level}, {CardSortType::PowerLv, &ICardStatus::powerLv},
      {CardSortType::Hp, &ICardStatus::hp},       {CardSortType::TotalPower, &ICardStatus::totalPower},
      {CardSortType::Atk, &ICardStatus::atk},     {CardSortType::Support, &ICardStatus::support},
      {CardSortType::Def, &ICardStatus::def},     {CardSortType::Agi, &ICardStatus::agi}};
  if (type == CardSortType::ABC) {
    text = card.data()->name;
  } else if (type == CardSortType::Cost) {
    text = std::to_string(card.data()->cost);
  } else {
    const auto* number = std::ranges::find(numbers, type, &std::pair<CardSortType, Number>::first);
    if (number == std::end(numbers)) number = numbers;
    type = number->first;
    text = std::to_string((status.*number->second)());
  }
}

void CardValue::ShowChoice(const engine::Ref<engine::Text>& name, const engine::Ref<ImageEx>& sign) {
  const CardSortType type = CardManager::instance()->editCardListParamType();
  SetText(name, EnumExtensions::ToNameString(type));
  if (!sign) return;
  bool isThere = false;
  LoadSupportUtility::LoadStatusIcon(*sign, type, isThere, true);
  Show(sign, isThere);
}
