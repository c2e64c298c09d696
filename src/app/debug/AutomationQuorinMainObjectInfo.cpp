/*
 * Answers an automatic test's questions about which objects stand below the one that carries Main.
 * GetInfo reads the query's name and its texts from the call and hands them to the Exist
 * functions, which start at FindMainObject. The searches go down through SearchBelow and
 * SearchChild, which call each other, one for an object's children and one for a single node.
 * While there is no Main the answers are false.
 */
#include "app/debug/AutomationQuorinMainObjectInfo.h"

#include "app/debug/AutomationArguments.h"
#include "app/start/Main.h"

using engine::SceneObject;

namespace {

// Takes null as a parent, so that searches can be chained: a parent that wasn't found leads to
// null again.
SceneObject* SearchBelow(std::string_view name, SceneObject* parent) {
  if (!parent) return nullptr;
  for (size_t i = 0; i < parent->ChildCount(); i++) {
    if (SceneObject* found = AutomationQuorinMainObjectInfo::SearchChild(name, parent->Child(i))) return found;
  }
  return nullptr;
}

SceneObject* FindMainObject() {
  const auto main = Main::instance();
  return main ? &main->Object() : nullptr;
}

} // namespace

engine::Value AutomationQuorinMainObjectInfo::GetInfo(const std::vector<engine::Value>& args) const {
  const std::string query = AutomationArguments::Text(args, 1);
  const std::string first = AutomationArguments::Text(args, 2);
  if (query == "ExistMainChildObject") return ExistMainChildObject(first);
  if (query == "ExistSearchObject") return ExistSearchObject(first);
  if (query == "ExistSearchObjectInChild") {
    return ExistSearchObjectInChild(first, AutomationArguments::Text(args, 3));
  }
  return {};
}

// Unlike the searches, this takes a part of a name and counts inactive children. An empty part is
// refused, since find would see it in every name.
bool AutomationQuorinMainObjectInfo::ExistMainChildObject(std::string_view namePart) const {
  const SceneObject* main = FindMainObject();
  if (!main || namePart.empty()) return false;
  for (size_t i = 0; i < main->ChildCount(); i++) {
    if (main->Child(i).Name().find(namePart) != std::string::npos) return true;
  }
  return false;
}

bool AutomationQuorinMainObjectInfo::ExistSearchObject(std::string_view name) const {
  return SearchBelow(name, FindMainObject()) != nullptr;
}

bool AutomationQuorinMainObjectInfo::ExistSearchObjectInChild(std::string_view parentName,
                                                              std::string_view childName) const {
  return SearchBelow(childName, SearchBelow(parentName, FindMainObject())) != nullptr;
}

// Depth first, the node before its children. An inactive node is no match itself, but the search
// still goes on below it.
SceneObject* AutomationQuorinMainObjectInfo::SearchChild(std::string_view check_name, SceneObject& node) {
  return node.Name() == check_name && node.IsActiveSelf() ? &node : SearchBelow(check_name, &node);
}
