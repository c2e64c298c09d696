#include "shared/menus/MenuPopups.h"

#include "game/session/GameManager.h"
#include "game/system/Websites.h"
#include "settings/OutGameSettings.h"
#include "shared/download/DownloadManager.h"
#include "shared/story/AdventureTop.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"

namespace {

struct Website {
  std::string_view event;
  WebViewSetting OutGameSettings::*page;
};

// The page is busy until it is closed. False when the event opens none of them.
template <size_t count>
bool Open(const Website (&websites)[count], const PageEvent& ev, PageBase& page) {
  const auto found = std::ranges::find(websites, ev.name, &Website::event);
  if (found == std::end(websites)) return false;
  Utility::ShowWebsite(OutGameSettings::Current().*found->page, page.BusyUntilCalled());
  return true;
}

} // namespace

engine::Task<> MenuAgreementPopup::OnInitialize(PageEvent&) {
  Show(go_LawBtn, !GameManager::isCBT());
  return {};
}

bool MenuAgreementPopup::OnEvent(PageEvent& ev) {
  static constexpr Website websites[] = {{"ShowLicense", &OutGameSettings::license},
                                         {"ShowAgreement", &OutGameSettings::agreement},
                                         {"ShowLaw", &OutGameSettings::law},
                                         {"ShowSettlement", &OutGameSettings::settlement},
                                         {"ShowPrivacyPolicy", &OutGameSettings::privacyPolicy}};
  return !Open(websites, ev, *this) && Page::OnEvent(ev);
}

bool MenuDataPopup::OnEvent(PageEvent& ev) {
  const bool isDownload = ev.name == "ToDownload";
  if (!isDownload && ev.name != "ToDataRepair") return Page::OnEvent(ev);
  if (!DownloadManager::isValid()) return false;
  if (isDownload) {
    DownloadManager::instance()->CheckAndDownloadAll(false, {this, [busy = HoldBusy()](bool, bool) mutable {
                                                               busy.GiveBack();
                                                               return engine::Task<>();
                                                             }});
  } else {
    DownloadManager::instance()->CheckAndRepair({this, [busy = HoldBusy()](bool) mutable { busy.GiveBack(); }});
  }
  return false;
}

bool MenuWebsitePopup::OnEvent(PageEvent& ev) {
  static constexpr Website websites[] = {{"ShowWebsite", &OutGameSettings::officialWebsite},
                                         {"ShowTwitter", &OutGameSettings::twitter},
                                         {"ShowCredit", &OutGameSettings::credit}};
  if (Open(websites, ev, *this)) return false;
  if (ev.name == "ShowComic") {
    Utility::ShowComic(OutGameSettings::Current().tutorialComicName, BusyUntilCalled());
  } else if (ev.name == "OPMovie") {
    PlayOpening();
  } else {
    return Page::OnEvent(ev);
  }
  return false;
}

// This popup makes room for it, and opens again afterwards.
void MenuWebsitePopup::PlayOpening() {
  EnumerateMoviePage([](IMoviePage& page) { page.PauseMovie(); });
  PostEvent("[CLOSE]");
  AdventureTop::PlayAdventure(OPMOVIE_SCRIPT_NAME, {}, [](bool) {
    PageManager::instance()->headerContext->PostEvent("ToWebsitePopup");
    EnumerateMoviePage([](IMoviePage& page) { page.ResumeMovie(); });
  });
}

void MenuWebsitePopup::EnumerateMoviePage(const std::function<void(IMoviePage& page)>& func) {
  for (const auto& context : PageManager::instance()->contexts) {
    for (const PageHierarchy::Data* data : context->hierarchy.dataList.datas) {
      if (auto* page = data->page ? data->page->As<IMoviePage>() : nullptr) func(*page);
    }
  }
}
