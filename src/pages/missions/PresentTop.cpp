#include "pages/missions/PresentTop.h"

#include "game/session/GameManager.h"
#include "records/data/Shops.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ToggleEx.h"

COMPONENT_FIELDS(PresentTop, go_ButtonDisable, tgl_StaminaToggle)

engine::Task<> PresentTop::OnPretreat(PageEvent& ev) {
  Object().Add<PresentManager>();
  return PresentListPage::OnPretreat(ev);
}

engine::Task<> PresentTop::OnInitialize(PageEvent& ev) {
  ShowPage(0);
  return PresentListPage::OnInitialize(ev);
}

engine::Task<> PresentTop::OnReturn(PageEvent& ev) {
  if (ev.page == "PresentItemGet" || ev.page == "PresentItemsGet") {
    ShowAgain();
  } else {
    ShowLetter();
  }
  return PresentListPage::OnReturn(ev);
}

void PresentTop::Load(int32_t page, const PresentManager::Done& success, const Refused& warning) {
  PresentManager::instance()->SendGetList(page, success, warning);
}

void PresentTop::OnShown() {
  Show(go_ButtonDisable, Shown().presents.empty());
  ShowLetter();
}

void PresentTop::ShowAgain() {
  if (!GameManager::instance()->IsHomeReturn()) ShowPage(0, true);
}

void PresentTop::ShowLetter() {
  const PresentManager::Present present = PresentManager::instance()->TakePopup();
  if (!present) return;
  const PageEvent::Var ev = PageEvent::Make();
  ev->objects.Add(present);
  hierarchyData->context->Change("PresentInformationPopup_Quorin", ev.obj());
}

void PresentTop::OnWarning(int64_t code, const std::string& text) {
  if (code != MaintenanceCode) return CommonWarningCallback(code, text);
  PageManager::instance()->OpenSystemTopMaintenanceContent({this, [this] {
                                                              PostEvent("[BACK]");
                                                              PageManager::instance()->mainContext->Change("HomeTop");
                                                            }});
}

bool PresentTop::OnEvent(PageEvent& ev) {
  if (ev.name == "Receive") {
    Receive(ev.id);
  } else if (ev.name == "ReceiveAll") {
    ReceiveAll();
  } else {
    return PresentListPage::OnEvent(ev);
  }
  return true;
}

void PresentTop::OnQuery(PageEvent& ev) {
  if (ev.name == "ToItemGet") ev.objects.Add(received_);
}

void PresentTop::Receive(int32_t index) {
  PresentManager& presents = *PresentManager::instance();
  if (index >= 0 && size_t(index) < presents.box.presents.size()) received_ = presents.box.presents[size_t(index)];
  presents.SendGetPresentFromIndex(index,
                                   {this,
                                    [this, &presents](bool isReceived) {
                                      if (isReceived) return PostEvent("ToItemGet");
                                      PageManager::instance()->OpenSystemRichMessage(
                                          presents.GetCautionMessageByReceiveErrorCodes(0),
                                          {this, &PresentTop::ShowAgain});
                                    }},
                                   {this, &PresentTop::OnWarning});
}

void PresentTop::ReceiveAll() {
  PresentManager::instance()->SendGetPresentAll(!tgl_StaminaToggle->IsOn(), {this, [this] { PostEvent("ToItemsGet"); }},
                                                {this, &PresentTop::OnWarning});
}
