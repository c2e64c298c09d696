/*
 * Makes scene objects from classes registered by name. _Initialize gives a scene its event, data
 * and context; _Finalize ends its busy state and lets go of the event.
 */
#include "ui/navigation/PageSceneBase.h"

#include <map>

#include "ui/navigation/PageContextBase.h"
#include "ui/navigation/PageSystemManager.h"

namespace {

std::map<std::string_view, PageSceneClass::Make>& Classes() {
  static std::map<std::string_view, PageSceneClass::Make> classes;
  return classes;
}

} // namespace

PageSceneClass::PageSceneClass(std::string_view name, Make make) {
  // When a name is registered twice the first class stays, as emplace leaves an existing key
  // alone.
  Classes().emplace(name, make);
}

std::unique_ptr<PageSceneBase> PageSceneBase::Create(std::string_view className) {
  auto found = Classes().find(className);
  return found == Classes().end() ? nullptr : found->second();
}

void PageSceneBase::Busy() {
  busyCount_++;
  PageSystemManager::RefreshBlocker();
}

void PageSceneBase::Unbusy() {
  if (busyCount_ == 0) return;
  busyCount_--;
  PageSystemManager::RefreshBlocker();
}

void PageSceneBase::CancelTransition() {
  if (context) context->Cancel();
}

void PageSceneBase::_Initialize(PageEvent& ev, const PageSceneData& scene_data, PageContextBase& page_context) {
  initEvent.Set(&ev);
  pageSceneData = &scene_data;
  context = &page_context;
}

// Unbusy runs once for each open count, so a scene that ends early isn't left busy.
void PageSceneBase::_Finalize() {
  while (isBusy()) Unbusy();
  initEvent.Release();
}
