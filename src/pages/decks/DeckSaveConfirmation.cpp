/*
 * Keeps the player's choice of being asked to save a changed deck. The choice goes straight into
 * the shared settings while the dialog is open, and the options are saved when it closes.
 */
#include "pages/decks/DeckSaveConfirmation.h"

#include "settings/GlobalSettings.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(DeckSaveConfirmation, go_CheckBoxOff, go_CheckBoxOn)

engine::Task<> DeckSaveConfirmation::OnInitialize(PageEvent& ev) {
  SetAsked(GlobalSettings::Current().option.systemPushSaveDeck);
  return CommonMessage::OnInitialize(ev);
}

void DeckSaveConfirmation::SetAsked(bool isAsked) {
  GlobalSettings::instance()->option.systemPushSaveDeck = isAsked;
  Show(go_CheckBoxOff, isAsked);
  Show(go_CheckBoxOn, !isAsked);
}

bool DeckSaveConfirmation::OnEvent(PageEvent& ev) {
  // "On" is the ticked box, so it turns the question off.
  if (ev.name == "On" || ev.name == "Off") SetAsked(ev.name == "Off");
  return CommonMessage::OnEvent(ev);
}

engine::Task<> DeckSaveConfirmation::OnFinalize(PageEvent& ev) {
  GlobalSettings::instance()->SaveOption();
  return CommonMessage::OnFinalize(ev);
}
