/*
 * Answers questions of automated runs about the page, scene and popup on show. GetPageInfo takes
 * the query's name and an optional argument as text and passes them on to the matching method.
 * Most answers rest on the main context and are empty or false while it changes pages, so a caller
 * can't mistake a page that is leaving for the present one.
 */
#include "app/debug/AutomationPageInfo.h"

#include "app/debug/AutomationArguments.h"
#include "engine/objects/World.h"
#include "ui/navigation/PageManager.h"

using engine::Value;

namespace {

// Null also while it changes pages.
const PageContextBase* RestingContext() {
  const auto pages = PageManager::instance();
  const PageContextBase* context = pages ? pages->mainContext : nullptr;
  return context && !context->isChanging ? context : nullptr;
}

Value NameOf(const PageHierarchy::Data* page) {
  return page ? Value(page->name) : Value();
}

} // namespace

// Missing arguments become empty text, and a query that matches no name gives an empty Value.
Value AutomationPageInfo::GetPageInfo(const std::vector<Value>& args) const {
  const std::string query = AutomationArguments::Text(args, 0);
  const std::string argument = AutomationArguments::Text(args, 1);
  if (query == "GetFrontPageName") return GetFrontPageName();
  if (query == "GetBackPageName") return GetBackPageName();
  if (query == "CheckPageName") return CheckPageName(argument);
  if (query == "GetIsChanging") return GetIsChanging();
  if (query == "GetCurrentSceneName") return GetCurrentSceneName();
  if (query == "CheckCurrentSceneName") return CheckCurrentSceneName(argument);
  if (query == "CheckCurrentPageSceneName") return CheckCurrentPageSceneName(argument);
  if (query == "CheckGlobalPopup") return CheckGlobalPopup();
  return {};
}

Value AutomationPageInfo::GetFrontPageName() const {
  const PageContextBase* context = RestingContext();
  return context ? NameOf(context->hierarchy.last()) : Value();
}

Value AutomationPageInfo::GetBackPageName() const {
  const PageContextBase* context = RestingContext();
  // The hierarchy runs from back to front: index 0 is the rearmost page, last() the front one.
  return context ? NameOf(context->hierarchy.Get(0)) : Value();
}

bool AutomationPageInfo::CheckPageName(std::string_view name) const {
  const PageContextBase* context = RestingContext();
  // True for a page anywhere in the hierarchy, not just in front.
  return context && context->hierarchy.GetIndex(name) >= 0;
}

bool AutomationPageInfo::GetIsChanging() const {
  const auto pages = PageManager::instance();
  // Also false when there is no page manager or main context, so false alone doesn't prove that a
  // page is showing.
  return pages && pages->mainContext && pages->mainContext->isChanging;
}

Value AutomationPageInfo::GetCurrentSceneName() const {
  return RestingContext() ? Value(engine::World::Current().ActiveScene().Name()) : Value();
}

bool AutomationPageInfo::CheckCurrentSceneName(std::string_view name) const {
  const Value current = GetCurrentSceneName();
  // Without a resting page there is no text to compare, so even an empty name doesn't match.
  return current.IsText() && current.Get<std::string>() == name;
}

// Gives the name in the context's current scene data, whereas GetCurrentSceneName asks the engine
// for its active scene.
Value AutomationPageInfo::GetCurrentPageName() const {
  const PageContextBase* context = RestingContext();
  return context && context->currentSceneData ? Value(context->currentSceneData->name) : Value();
}

bool AutomationPageInfo::CheckCurrentPageSceneName(std::string_view name) const {
  const Value current = GetCurrentPageName();
  return current.IsText() && current.Get<std::string>() == name;
}

Value AutomationPageInfo::CheckGlobalPopup() const {
  const auto pages = PageManager::instance();
  // Looks at the "Global" context without asking whether it is changing, so this also answers
  // while the main pages change.
  const PageContextBase* context = pages ? pages->GetContext("Global") : nullptr;
  const PageHierarchy::Data* front = context ? context->hierarchy.last() : nullptr;
  if (!front || !front->pageData || !front->pageData->popup || front->pageData->templates.empty()) return {};
  // Only the first template counts: one named "Notice" gives "Notice(Clone)".
  return front->pageData->templates[0].name + "(Clone)";
}
