/*
 * Writes a first page text out of what a class looks up. DraftPage has MakeTemplate build the
 * objects that the class needs and NameListed give list entries their common name. Draft then
 * sorts each object by its components into lists, buttons or others, as lines that already have
 * their indentation. DraftPage joins these below headings of fitting depth.
 */
#include "PageDraft.h"

#include "engine/objects/MakeTemplate.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/ScrollRect.h"
#include "ui/lists/DynamicList.h"
#include "ui/lists/DynamicListItemBase.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/ButtonEx.h"

using engine::ComponentClass;
using engine::SceneObject;

namespace {

// The objects in a list have the name of that; where the class doesn't say how many there are, one shows what they are.
void NameListed(SceneObject& needed, const engine::Description& description) {
  for (const engine::Field& field : description.fields) {
    const engine::Type* element = field.type->kind == engine::Kind::List ? field.type->element : nullptr;
    if (!element || element->kind != engine::Kind::Ref) continue;
    int count = 0;
    // rows1 and rows2 both become rows; the search ends at the first number that isn't there.
    while (SceneObject* listed = needed.FindChild(std::string(field.name) + std::to_string(count + 1))) {
      listed->SetName(field.name);
      count++;
    }
    // An example is added only if no numbered entry was found and the component can be created.
    if (count > 0 || !element->component || !element->component().create) continue;
    SceneObject::Create(field.name, &needed).Add(element->component());
  }
}

// The lines of what a class looks up, by where a page shows them.
struct Draft {
  std::string lists, buttons, others, motions;

  explicit Draft(const SceneObject& needed) {
    for (size_t i = 0; i < needed.ChildCount(); i++) Add(needed.Child(i));
    for (const auto& component : needed.Components()) {
      if (const auto* group = dynamic_cast<const TweenGroup*>(component.get()); group && !group->groupName.empty()) {
        motions += "  tween " + group->groupName + "\n";
      }
    }
  }

 private:
  template <class T>
  static bool Has(const SceneObject& object) {
    return std::ranges::any_of(object.Components(),
                               [](const auto& component) { return dynamic_cast<const T*>(component.get()); });
  }

  void Add(const SceneObject& object) {
    const std::string& name = object.Name();
    // btn_Close has the label Close. Without an underscore npos + 1 is 0, and the whole name
    // becomes the label.
    const std::string label = name.substr(name.find('_') + 1), words = " " + name + " \"" + label + "\"\n";
    // The order matters: a button that also has a text or an image is still to be written as a
    // button.
    if (Has<engine::ScrollRect>(object)) {
      lists += "    list " + name + " w600\n" + RowOf(object);
    } else if (Has<engine::Button>(object)) {
      const auto* told = object.Get<ButtonEx>();
      const std::string event = told && !told->clickEventName.empty() ? told->clickEventName : label;
      buttons += "    button " + name + " \"" + label + "\" ->" + event + "\n";
    } else {
      const char* kind = Has<engine::Text>(object) ? "value" : Has<engine::Image>(object) ? "picture" : "part";
      others += std::string("        ") + kind + words;
    }
  }

  // The page says which class its rows have; they show what that one looks up.
  static std::string RowOf(const SceneObject& object) {
    const auto* list = object.Get<DynamicList>();
    const SceneObject* row = list ? list->settings.itemTemplate.Get() : nullptr;
    const auto* own = row ? row->Get<DynamicListItemBase>() : nullptr;
    if (!own) return "      item\n";
    // Of the row's class only the others are used, not its lists, buttons or tweens.
    return "      box class=" + std::string(own->MyClass().name) +
           " w600 h120\n        inset l2 r2 t2 b2\n        grid l8 r8 t8 b8 columns=4 gap=6\n" + Draft(*row).others;
  }
};

} // namespace

std::string DraftPage(const ComponentClass& page) {
  const std::unique_ptr<SceneObject> needed = engine::MakeTemplate(page);
  NameListed(*needed, *page.description);
  const Draft draft(*needed);
  // The depths have to fit those in Draft: two spaces put a tween below the page, four a list or a
  // button below its row, eight the others below the grid.
  const std::string name(page.name);
  return "page " + name + "\n  header \"" + name + "\"\n" + draft.motions + "  row l24 r24 t76 b92 gap=16\n" +
         draft.lists + "    panel grow=2\n      grid l0 r0 t0 b0 columns=2 gap=8 pad=12\n" + draft.others +
         "  row l24 r24 b20 h52 gap=12 align=end\n" + draft.buttons;
}
