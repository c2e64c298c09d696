/*
 * Runs the present box on top of the shared list page. Receive and ReceiveAll send their requests
 * through PresentManager; when the answer is in, ShowWhatIsLeft redraws the box and a posted event
 * opens the page with the outcome. In between, OnFrame opens waiting letters one at a time. The
 * manager must be there before the first list is requested, so OnPretreat adds it.
 */
#include "pages/missions/PresentTop.h"

#include "game/session/GameManager.h"
#include "records/ConstGen.h"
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

// One letter after the other, each as soon as the page rests.
void PresentTop::OnFrame() {
  PresentListPage::OnFrame();
  if (!PresentManager::isValid()) return;
  PageContextBase& context = *hierarchyData->context;
  // TakePopup is called only when the letter can be opened at once, so none is taken while another
  // page lies on top or a change is under way.
  if (context.TopPage() != this || !PageManager::instance()->isQuiet()) return;
  const PresentManager::Present present = PresentManager::instance()->TakePopup();
  if (!present) return;
  const PageEvent::Var ev = PageEvent::Make();
  ev->Give(*present);
  context.Change("PresentInformationPopup_Quorin", ev.obj());
}

void PresentTop::Load(int32_t page, const PresentManager::Done& success, const Refused& warning, bool isQuiet) {
  PresentManager::instance()->SendGetList(page, success, warning, isQuiet);
}

void PresentTop::OnShown() {
  Show(go_ButtonDisable, Shown().presents.empty());
}

// The box itself is read again behind the dialog that tells what came of it, from where the player is.
void PresentTop::ShowWhatIsLeft(int32_t page) {
  ShowList();
  // No new list is requested when the player is about to be led home.
  if (!GameManager::instance()->IsHomeReturn()) FetchPage(page);
}

void PresentTop::OnWarning(int64_t code, const std::string& text) {
  // Only maintenance is treated differently: its dialog leads back out of the box and on to the
  // home page, while other codes get the usual warning.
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
  // receiveList must not be empty here. Receive posts ToItemGet only when it was told that the
  // present was received.
  if (ev.name == "ToItemGet") ev.Give(*PresentManager::instance()->receiveList.front());
}

void PresentTop::Receive(int32_t index) {
  const auto answered = [this, index](bool isReceived) {
    // Integer division gives the page, counted from 0, on which the present lay: if a page held
    // 20, index 45 would lie on page 2.
    ShowWhatIsLeft(index / ConstGen::PresentBoxNumOfPage);
    if (isReceived) return PostEvent("ToItemGet");
    PageManager::instance()->OpenSystemRichMessage(PresentManager::instance()->GetCautionMessageByReceiveErrorCodes(0));
  };
  PresentManager::instance()->SendGetPresentFromIndex(index, {this, answered}, {this, &PresentTop::OnWarning});
}

void PresentTop::ReceiveAll() {
  const auto answered = [this] {
    ShowWhatIsLeft(0);
    // Posted even if nothing could be received, as PresentItemsGet has a notice for that.
    PostEvent("ToItemsGet");
  };
  // The toggle is turned round: when it is on, the request gets false.
  PresentManager::instance()->SendGetPresentAll(!tgl_StaminaToggle->IsOn(), {this, answered},
                                                {this, &PresentTop::OnWarning});
}
