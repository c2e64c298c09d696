/*
 * Carries requests of the network, account and web code for dialogs to the page manager, mostly by
 * passing them on. Network messages and questions also keep the manager's isNetworkMessage true
 * from before they open until they are answered, and clear it before the caller hears of it.
 * LoadComic instead starts a task that loads an archive and lends it to a callback.
 */
#include "shared/dialogs/PageScreens.h"

#include "assets/files/TextAsset.h"
#include "assets/load/AssetLoader.h"
#include "data/tables/TextTables.h"
#include "game/session/GameManager.h"

namespace {

PageManager& Pages() {
  // Not tested for null: these screens can be used only while the page manager exists.
  return *PageManager::instance();
}

// A load that failed has an answer too.
engine::Task<> GiveArchive(engine::Ref<AssetLoader> loader, std::string name,
                           engine::Callback<void(const TextAsset* archive)> callback) {
  // Loader, name and callback are the task's own copies, since those of the caller may be gone
  // after the wait.
  const AssetPath path(AssetPacking::one, AssetEncrypt::xor_, AsciiString("comic"), AsciiString(name));
  engine::Ref<AssetLoadObject> load = loader->Load<TextAsset>(path);
  co_await loader->Wait();
  // The archive is only lent: the load is released right after, so the callback has to copy what
  // it wants to keep. It gets null for a load that failed.
  callback(load ? load->GetAsset<TextAsset>() : nullptr);
  loader->ReleaseAssetLoadObject(load);
}

} // namespace

std::string PageNetworkScreens::SystemText(int entry, const std::string& argument) {
  const std::string text = Words("system", entry, argument);
  return text.empty() ? NetworkScreens::SystemText(entry, argument) : text; // the table may be missing
}

PageNetworkScreens::Closed PageNetworkScreens::Marked(const Closed& onClosed) {
  // Runs while the arguments of the opening call are made, so the flag is true before the dialog
  // opens.
  Pages().isNetworkMessage = true;
  // Captures a copy of the callback, because the dialog closes after the reference passed in may
  // have ended.
  return {&Pages(), [onClosed] {
            // Cleared first: the callback may open another network message, and its flag would be
            // lost if this came later.
            Pages().isNetworkMessage = false;
            onClosed();
          }};
}

void PageNetworkScreens::OpenSystemSimpleMessage(const std::string& text, const Closed& onClosed) {
  Pages().OpenSystemSimpleMessage(text, Marked(onClosed));
}

void PageNetworkScreens::OpenSystemScrollMessage(const std::string& text, const Closed& onClosed) {
  Pages().OpenSystemScrollMessage(text, Marked(onClosed));
}

void PageNetworkScreens::OpenSystemTopScrollMessage(const std::string& text, const Closed& onClosed) {
  Pages().OpenSystemTopScrollMessage(text, Marked(onClosed));
}

void PageNetworkScreens::OpenSystemTopYesNo(const std::string& text,
                                            const engine::Callback<void(bool isYes)>& onAnswer) {
  // Set by hand, as Marked only wraps callbacks without an answer. The order on closing is the
  // same.
  Pages().isNetworkMessage = true;
  Pages().OpenSystemTopYesNo(text, {&Pages(), [onAnswer](bool isYes) {
                                      Pages().isNetworkMessage = false;
                                      onAnswer(isYes);
                                    }});
}

void PageNetworkScreens::AskToGoOn(const std::string& text, const engine::Callback<void(bool isYes)>& onAnswer) {
  Pages().isNetworkMessage = true;
  const auto closed = [onAnswer](PageEvent& ev) {
    Pages().isNetworkMessage = false;
    // Everything except "[NO]" counts as yes, also an event of another name.
    onAnswer(ev.name != "[NO]");
  };
  // Opened as a page by name, because the callback needs the event itself to read its name.
  Pages().OpenSystemTopPage("SystemTopYesNo", {&Pages(), closed}, {.strings = {text}});
}

bool PageNetworkScreens::IsOpenWebView() {
  return Pages().IsOpenWebView();
}

void PageNetworkScreens::CloseWebView() {
  // Posted to the system context rather than to the pages of the main one.
  Pages().systemContext->PostEvent("[CLOSE]");
}

void PageNetworkScreens::ForceReset() {
  Pages().ForceReset();
}

void PageNetworkScreens::OpenSystemReset() {
  Pages().systemContext->Change("SystemReset");
}

void PageAccountScreens::OpenSystemMessage(const std::string& message, const Closed& onClosed) {
  // Passed on without Marked, so a message about the account doesn't count as a network message.
  Pages().OpenSystemMessage(message, onClosed);
}

void PageAccountScreens::OpenSystemLevelUp(const Closed& onClosed) {
  Pages().OpenSystemLevelUp(onClosed);
}

void PageWebScreens::CheckURLAccess(const std::string& url, const engine::Callback<void(bool isThere)>& callback) {
  Pages().CheckURLAccess(url, callback);
}

void PageWebScreens::OpenSystemBrowser(const std::string& title, const std::string& url, const Closed& onClosed,
                                       const WebDialogFlags& flags, const std::string& html) {
  Pages().OpenSystemBrowser(title, url, onClosed, flags, html);
}

void PageWebScreens::OpenSystemMessage(const std::string& message, const Closed& onClosed) {
  Pages().OpenSystemMessage(message, onClosed);
}

void PageWebScreens::LoadComic(const std::string& name,
                               const engine::Callback<void(const TextAsset* archive)>& callback) {
  // The page manager runs the task. The answer comes through the callback, not from this call.
  Pages().StartTask(GiveArchive(Pages().loader, name, callback));
}

void PageWebScreens::OpenSystemComic(const std::string& url, const Closed& onClosed, const WebDialogFlags& flags,
                                     const std::string& html, const Closed& not_found_page) {
  Pages().OpenSystemComic(url, onClosed, flags, html, not_found_page);
}
