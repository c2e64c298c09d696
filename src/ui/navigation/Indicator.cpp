#include "ui/navigation/Indicator.h"

#include "ui/navigation/PageManager.h"

namespace {

Indicator* Shown() {
  const auto manager = PageManager::instance();
  return manager && manager->systemContext ? manager->systemContext->FindPage<Indicator>() : nullptr;
}

} // namespace

void Indicator::Open(const engine::Callback<void()>& on_open) {
  if (Shown()) return on_open();
  onOpen_ = on_open;
  // With a completion it waits until the dialog before it is closed.
  PageManager::instance()->OpenSystemPage("Indicator", [](PageEvent&) {});
}

void Indicator::Close() {
  if (Indicator* indicator = Shown()) indicator->PostEvent("[BACK]");
}

void Indicator::OnPageStart() {
  std::exchange(onOpen_, {})();
}
