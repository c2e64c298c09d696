/*
 * Reads a year and month from one input field and lets the page be left by its registration button
 * only with a month that has passed. Typed() does the reading, both when editing ends, to open or
 * shut the button, and again when the button is pressed. The shop data taken at the start travels
 * on inside the BirthMonth.
 */
#include "pages/shops/PurchaseShopAgeVerification.h"

#include <algorithm>

#include "data/time/SvTime.h"
#include "engine/ui/graphics/Text.h"
#include "pages/shops/AgeBrackets.h"
#include "ui/Widgets.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/InputFieldEx.h"

COMPONENT_FIELDS(PurchaseShopAgeVerification, ageInput, btn_Registration, txt_CesalimitAge, txt_CesalimitMoney)

engine::Task<> PurchaseShopAgeVerification::OnInitialize(PageEvent& ev) {
  shop_ = ev.Take<PurchaseShopStart>();
  AgeBrackets::Show(txt_CesalimitAge, txt_CesalimitMoney);
  SetUsable(btn_Registration, false);
  if (ageInput) {
    typed_ = ageInput->onEndEdit.Connect(
        {this, [this](const std::string&) { SetUsable(btn_Registration, Typed().has_value()); }});
  }
  return {};
}

std::optional<BirthMonth> PurchaseShopAgeVerification::Typed() const {
  constexpr size_t digits = 6;
  constexpr int32_t earliest = 1900;
  const std::string text = ageInput ? ageInput->GetText() : "";
  const auto isDigit = [](char letter) { return letter >= '0' && letter <= '9'; };
  // Only the first six letters count, so 199907 gives 1999 and 7, and anything after them is
  // ignored. Checking the digits first also keeps std::stoi from throwing.
  if (text.size() < digits || !std::all_of(text.begin(), text.begin() + digits, isDigit)) return std::nullopt;
  const int32_t year = std::stoi(text.substr(0, 4)), month = std::stoi(text.substr(4, 2));
  const engine::DateTime now = SvTime::Now();
  // The present month has not passed yet, so it is refused like those to come.
  const bool isPast = year < now.Year() || (year == now.Year() && month < now.Month());
  if (year < earliest || month < 1 || month > 12 || !isPast) return std::nullopt;
  return BirthMonth{.year = year, .month = month, .shop = shop_};
}

bool PurchaseShopAgeVerification::OnEvent(PageEvent& ev) {
  if (ev.name != "OnRegistrationButton") return Page::OnEvent(ev);
  const std::optional<BirthMonth> birth = Typed();
  if (birth) ev.Give(*birth);
  // True ends the event here when there is no valid month; false lets it go on with the month it
  // was given.
  return !birth;
}
