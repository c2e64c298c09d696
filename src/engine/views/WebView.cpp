#include "engine/views/WebView.h"

#include <algorithm>

#include "engine/text/Strings.h"

namespace engine {
namespace {

// Not every word is a scheme to a browser: it takes "server_request:x" for a file beside the page.
std::string_view WithoutFolder(std::string_view request, std::string_view page) {
  const std::string_view path = page.substr(0, page.find_first_of("?#"));
  const std::string_view folder = path.substr(0, path.rfind('/') + 1);
  return !folder.empty() && request.starts_with(folder) ? request.substr(folder.size()) : request;
}

} // namespace

bool WebView::TakeMessage(const std::string& request) {
  const std::string message(WithoutFolder(request, PageAddress()));
  const bool isAgreed = std::ranges::any_of(messageWords, [&](const std::string& word) {
    const bool isWhole = !word.empty() && IsLetter(word.back());
    return isWhole ? message == word : message.starts_with(word);
  });
  if (isAgreed) onMessage(message);
  return isAgreed;
}

void WebView::Load(const Page& page) {
  asked_ = page;
  onShouldStartLoad(page.address);
  Open(page);
}

} // namespace engine
