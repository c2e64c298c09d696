/*
 * Runs the review dialog and its way to the contact page. "Request" has the page's address
 * checked, the answer posts "OpenRequest", and that event takes the page's settings along as its
 * objects.
 */
#include "shared/dialogs/CommonAppReviewPopup.h"

#include "engine/ui/graphics/Text.h"
#include "game/system/Websites.h"
#include "settings/OutGameSettings.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"

COMPONENT_FIELDS(CommonAppReviewPopup, txt_Button1_Android, txt_Button2_Android, txt_Button3_Android, txt_Button1_iOS,
                 txt_Button2_iOS, txt_Button3_iOS, go_AndroidButtonBase, go_iOSButtonBase)

engine::Task<> CommonAppReviewPopup::OnInitialize(PageEvent& ev) {
  ev.objects.Clear(); // the message has no places for them
  // The base works with these three labels, so they are set before its OnInitialize runs.
  txt_Button1 = txt_Button1_Android;
  txt_Button2 = txt_Button2_Android;
  txt_Button3 = txt_Button3_Android;
  Hide(go_iOSButtonBase);
  Show(go_AndroidButtonBase, true);
  return CommonDialog::OnInitialize(ev);
}

bool CommonAppReviewPopup::OnEvent(PageEvent& ev) {
  if (ev.name == "Request") {
    CheckRequestPage();
  } else if (ev.name == "OpenRequest") { // the route of this event opens the browser, which reads these
    const WebViewSetting& page = OutGameSettings::Current().contact;
    // Objects of an event are read by index, so their order matters.
    for (const engine::Value& value : std::initializer_list<engine::Value>{
             page.title, Utility::GetWebsiteURL(page), page.isReturnTop, false, std::string(), false}) {
      ev.objects.Add(value);
    }
  }
  return CommonDialog::OnEvent(ev);
}

// The page opens whatever the answer is: the browser tells what is wrong with it.
void CommonAppReviewPopup::CheckRequestPage() {
  const WebViewSetting& page = OutGameSettings::Current().contact;
  const std::string url = Utility::GetWebsiteURL(page);
  // Without a web view page or an address nothing is checked, and no "OpenRequest" follows.
  if (!page.isWebView || url.empty()) return;
  // The hold on the busy state moves into the callback, which gives it back before it posts the
  // event.
  PageManager::instance()->CheckURLAccess(url, {this, [this, busy = HoldBusy()](bool) mutable {
                                                  busy.GiveBack();
                                                  PostEvent("OpenRequest");
                                                }});
}
