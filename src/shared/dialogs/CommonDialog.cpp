/*
 * Adds line wrapping, button sounds and shared events to the base dialog. The base's OnInitialize
 * is called first, because the wrapping and the choice of sounds both read the texts of the
 * labels.
 */
#include "shared/dialogs/CommonDialog.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "ui/navigation/Page.h"
#include "ui/text/TextProhibition.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/ButtonSE.h"

engine::Task<> CommonDialog::OnInitialize(PageEvent& ev) {
  engine::Task<> base = CommonDialogBase::OnInitialize(ev);
  if (auto* rules = txt_Message ? txt_Message->Get<TextProhibition>() : nullptr) rules->SetText(txt_Message->GetText());
  int number = 0;
  for (const engine::Text* label : Labels()) {
    // Counted before the null check, so a third button is number 3 even when the second is
    // missing. The table of important pages goes by that number.
    number++;
    if (label) SetButtonSE(*label, number);
  }
  return base;
}

bool CommonDialog::OnEvent(PageEvent& ev) {
  SharedPageEvent::Run(ev);
  return CommonDialogBase::OnEvent(ev);
}

// Buttons that lead back and those of weight sound their own way: tables name them by their labels and pages.
void CommonDialog::SetButtonSE(const engine::Text& label, int number) const {
  auto* button = label.Object().GetAbove<ButtonEx>();
  const auto texts = StringContainer::instance();
  if (!button || !texts || label.GetText().empty()) return;
  // Key 0 accepts any entry with the text. Otherwise the key must match too: a page listed with
  // key 2 marks only its second button.
  auto isListed = [&](std::string_view group, std::string_view text, int key) {
    const auto row = texts->Get(group);
    return row && std::ranges::any_of(row->container.items, [&](const StringEntry& entry) {
             return entry.text == text && (key == 0 || entry.key == key);
           });
  };
  using enum ButtonSE::ButtonSEType;
  // Checked first, so a cancel label keeps its sound even on an important page.
  if (isListed("common_dialog_button_se_cancel_text", label.GetText(), 0)) {
    button->Object().GetOrAdd<ButtonSE>().type = Cancel;
  } else if (hierarchyData && isListed("common_dialog_button_se_important_page", hierarchyData->name, number)) {
    button->Object().GetOrAdd<ButtonSE>().type = Important;
  }
}
