/*
 * Turns each question or notice about downloads into a page change in the download context, and
 * the event that closes the page into a plain callback. All of it goes through Open, which packs
 * the sizes into the opening event. Small adapters read the answer from the closing event, so
 * callers never see page events.
 */
#include "shared/download/DownloadDialogs.h"

#include "ui/navigation/PageManager.h"

namespace {

// The closing event is named after the button.
void Open(const char* page, std::vector<int64_t> sizes, const std::function<void(PageEvent& ev)>& on_complete,
          bool is_preferential = false) {
  const auto pages = PageManager::instance();
  if (!pages || !pages->downloadContext) return;
  PageEvent::Var ev;
  ev.Create();
  // The order counts: DownloadDialog reads long 0 as its size, so the size of the voices has to
  // come second.
  ev->longs.SetArray(std::move(sizes));
  if (is_preferential) ev->SetChangeControlFlag(PageEvent::ChangeControlType::Preferential, true);
  pages->downloadContext->Change(page, ev.obj(), {pages.Get(), on_complete});
}

auto IsYes(const DownloadDialogs::YesNo& on_complete) {
  // The callback is captured by value, since the page closes after the opener has returned.
  return [on_complete](PageEvent& ev) { on_complete(ev.name == "[YES]"); };
}

auto TakesConsent(const DownloadDialogs::OnConsent& on_complete) {
  // Int 0 of the closing event holds the choice of voices, and anything but 0 takes them.
  return [on_complete](PageEvent& ev) { on_complete({ev.name == "[YES]", ev.GetInt(0) != 0}); };
}

auto Plain(const DownloadDialogs::Closed& on_complete) {
  return [on_complete](PageEvent&) { on_complete(); };
}

} // namespace

namespace DownloadDialogs {

void OpenDownloadUpdate(int64_t size, const YesNo& on_complete) {
  Open("DownloadUpdate", {size}, IsYes(on_complete));
}

void OpenDownloadAddition(int64_t size, const YesNo& on_complete) {
  Open("DownloadAddition", {size}, IsYes(on_complete));
}

void OpenDownloadAdditionContents(int64_t size, int64_t voice_size, const OnConsent& on_complete) {
  Open("DownloadAdditionContents", {size, voice_size}, TakesConsent(on_complete));
}

void OpenDownloadAll(int64_t size, int64_t voice_size, const OnConsent& on_complete) {
  Open("DownloadAll", {size, voice_size}, TakesConsent(on_complete));
}

void OpenDownloadAllAlready(const Closed& on_complete) {
  Open("DownloadAllAlready", {}, Plain(on_complete));
}

void OpenDownloadCapacityError(const Closed& on_complete) {
  Open("DownloadCapacityError", {}, Plain(on_complete));
}

void OpenDownloadComplete(bool is_voice, const Closed& on_complete) {
  Open(is_voice ? "DownloadCompleteWithVoice" : "DownloadComplete", {}, Plain(on_complete));
}

// Other loads wait until it is answered, but not those of its page.
void OpenErrorMessage(AssetLoadManager::ErrorType type, const YesNo& on_complete) {
  const bool isSaving = type == AssetLoadManager::ErrorType::SaveBundle;
  // Unlike IsYes, this counts every closing event but [NO] as a yes, because a no makes
  // DownloadManager reset the game.
  Open(
      isSaving ? "DownloadSaveError" : "DownloadError", {},
      [on_complete](PageEvent& ev) { on_complete(ev.name != "[NO]"); }, true);
}

void OpenDownloadRepair(const YesNo& on_complete) {
  Open("DownloadRepair", {}, IsYes(on_complete));
}

void OpenDownloadRepairComplete(const Closed& on_complete) {
  Open("DownloadRepairComplete", {}, Plain(on_complete));
}

} // namespace DownloadDialogs
