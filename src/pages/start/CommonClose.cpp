/*
 * Shows the last page of a game that has closed, in the form that fits the player's refund.
 * GetServiceClosedType works out the form from the title and the login client, and OnInitialize
 * picks the message and the buttons by it. The Info and Refund buttons open web pages.
 */
#include "pages/start/CommonClose.h"

#include "data/player/PlayerPrefsWrapper.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/Selectable.h"
#include "game/system/Websites.h"
#include "net/NetworkTmpl.h"
#include "net/login/LoginsvClient.h"
#include "pages/start/TitleTop.h"
#include "settings/OutGameSettings.h"
#include "ui/Widgets.h"
#include "ui/text/ZunUIUtility.h"

COMPONENT_FIELDS(CommonClose, go_Messages, go_PlayerInfo, go_RefundButton, go_InfoButton, txt_UserID, txt_Point, refund)

CommonClose::ClosedType CommonClose::GetServiceClosedType() {
  const Pelmo::LoginsvClient* login = NetworkTmpl::ilogin();
  // Tested first, so that login can be used below without another check.
  if (TitleTop::isServerClosed() || !login) return Farewell;
  switch (login->refundState()) {
    case RefundState::InAppEnable:
      // One coin is enough for Refund. With 0, or without refund data, it is NothingLeft.
      return login->refundData && login->refundData->native_coin >= 1 ? Refund : NothingLeft;
    case RefundState::InAppClosed:
      return RefundClosed;
    default:
      return Farewell;
  }
}

engine::Task<> CommonClose::OnInitialize(PageEvent&) {
  const ClosedType type = GetServiceClosedType();
  for (size_t i = 0; i < go_Messages.size(); i++) {
    // The messages must stand in the order of ClosedType: NothingLeft is 1 and shows the second
    // one alone.
    Show(go_Messages[i], i == size_t(type));
  }
  const Pelmo::LoginsvClient* login = NetworkTmpl::ilogin();
  const bool isKnown = login && login->refundData;
  // A dash says that the amount is unknown, where 0 would say that nothing is left.
  SetText(txt_Point, isKnown ? std::to_string(login->refundData->native_coin) : "-");
  SetText(txt_UserID, PlayerPrefsWrapper::GetInviteID("-"));

  if (type == Farewell) {
    Hide(go_PlayerInfo);
    Hide(go_InfoButton);
  }
  // RefundClosed loses only this button and keeps the player's data and the Info button.
  if (type == Farewell || type == RefundClosed) Hide(go_RefundButton);
  if (type == NothingLeft) {
    // Here the button stays visible but greyed, and the next line stops it from taking presses.
    ZunUIUtility::ShowButtonDisable(go_RefundButton.Get(), true);
    if (auto* button = go_RefundButton->Get<engine::Selectable>()) button->SetInteractable(false);
  }
  return {};
}

bool CommonClose::OnEvent(PageEvent& ev) {
  if (ev.name == "Info") {
    Utility::ShowWebsiteAddQuery(OutGameSettings::Current().contact, BusyUntilCalled());
  } else if (ev.name == "Refund") {
    Utility::ShowWebsiteAddQueryLoginUrl(refund, "", BusyUntilCalled());
  } else {
    return Page::OnEvent(ev);
  }
  return true;
}
