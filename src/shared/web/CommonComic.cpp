/*
 * Runs a comic whose pages steer the game by messages. OnInitialize takes the address and a
 * callback from the event's objects and starts the view, hidden if there is a callback. From then
 * on OnFrame counts the time down until a page number reaches ShowPage. If the time runs out
 * first, the callback is called and the view stays hidden.
 */
#include "shared/web/CommonComic.h"

#include <algorithm>

#include "core/views/QelWebView.h"
#include "engine/device/Clock.h"
#include "engine/text/Format.h"
#include "engine/text/Numbers.h"
#include "settings/GlobalSettings.h"
#include "sound/SoundManagerEx.h"
#include "ui/navigation/PageManager.h"

COMPONENT_FIELDS(CommonComic, timeout)

namespace {

constexpr std::string_view bgmWord = "play_bgm,", seWord = "play_se,", pageWord = "page,", endWord = "next";

// A comic must not reach for other files.
bool IsSoundName(std::string_view name) {
  return std::ranges::all_of(name, [](char c) { return engine::IsLetter(c) || engine::IsDigit(c) || c == '_'; });
}

} // namespace

engine::Task<> CommonComic::OnInitialize(PageEvent& ev) {
  url = ev.GetObject(0).Get<std::string>();
  notFoundPage = ev.GetObject(5).Get<engine::Callback<void()>>();
  StartWebView(ev.GetObject(2).Get<std::string>(), ev.GetObject(3).Get<bool>(), !notFoundPage);
  SetDownloadMenu(ev.GetObject(1).Get<bool>());
  return WebDialog::OnInitialize(ev);
}

void CommonComic::OnPageStart() {
  WebDialog::OnPageStart();
  time_ = timeout;
}

void CommonComic::OnFrame() {
  if (!notFoundPage || pageNo != -1 || time_ <= 0) return;
  time_ -= engine::Clock::Current().UnscaledFrameTime();
  // Emptied before the call, so that it runs once. Page numbers that come later are ignored, as
  // onHookLoadRequest reads them only while the callback is set.
  if (time_ <= 0) std::exchange(notFoundPage, nullptr)();
}

std::vector<std::string> CommonComic::MessageWords() const {
  return {std::string(bgmWord), std::string(seWord), std::string(pageWord), std::string(endWord)};
}

void CommonComic::onHookLoadRequest(const std::string& message) {
  const auto has = [&message](std::string_view word) { return message.find(word) != message.npos; };
  // Cuts as many characters from the start as the word has, so the word must stand first:
  // "play_se,hit_01" leaves "hit_01", which plays "se_hit_01".
  const auto behind = [&message](std::string_view word) {
    return std::string_view(message).substr(std::min(word.size(), message.size()));
  };
  const auto music = has(bgmWord) ? engine::ParseInt(behind(bgmWord)) : std::nullopt;
  const auto page = notFoundPage && has(pageWord) ? engine::ParseInt(behind(pageWord)) : std::nullopt;
  if (music) {
    if (SoundManagerEx::isValid()) SoundManagerEx::instance()->ChangeBGM(*music, 1, 1);
  } else if (has(seWord)) {
    const std::string_view name = behind(seWord);
    if (SoundManagerEx::isValid() && IsSoundName(name)) {
      SoundManagerEx::instance()->PlaySE("se_" + std::string(name));
    }
  } else if (page) {
    ShowPage(*page);
  } else if (has(endWord)) {
    PageManager::instance()->systemContext->Change("[BACK]");
  }
}

void CommonComic::ShowPage(int32_t number) {
  // Even a number below 1 ends the countdown, though it doesn't show the view.
  pageNo = number;
  if (number >= 1 && !web_WebView->visibility()) web_WebView->SetVisibility(true);
}

void CommonComic::onDidFinishLoad(const std::string&) {
  // A setting of 5 becomes 0.5 for the page's script.
  const float volume = float(GlobalSettings::Current().option.volumeSE()) * 0.1f;
  web_WebView->EvaluateJS("javascript:setSEVolume(" + engine::Format("{0}", volume) + ");");
}
