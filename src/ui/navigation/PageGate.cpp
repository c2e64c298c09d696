/*
 * Gates enter one multimap under their page names; asking runs those for every way first, then the
 * page's own, until one cancels.
 */
#include "ui/navigation/PageGate.h"

#include <map>

#include "ui/navigation/PageContext.h"
#include "ui/navigation/PageData.h"

namespace {

// A function-local static, so that it exists even when a gate in another .cpp file is constructed
// first.
std::multimap<std::string_view, PageGate::Action>& Gates() {
  static std::multimap<std::string_view, PageGate::Action> gates;
  return gates;
}

void AskOf(std::string_view page_name, const PageStep& step) {
  const auto [begin, end] = Gates().equal_range(page_name);
  for (auto gate = begin; gate != end && !step.context.isCancel(); ++gate) gate->second(step);
}

} // namespace

PageGate::PageGate(std::string_view page_name, Action action) {
  Gates().emplace(page_name, action);
}

void PageGate::Ask(const PageStep& step) {
  AskOf(EveryWay, step);
  if (step.page) AskOf(step.page->name, step);
}
