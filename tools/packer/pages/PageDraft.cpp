#include "PageDraft.h"

#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/ScrollRect.h"

using engine::ComponentClass;
using engine::Field;
using engine::Kind;

namespace {

enum class Shown { List, Button, Text, Image, Other };

Shown HowToShow(const engine::Type& type) {
  if (!type.component || !type.component().create) return Shown::Other;
  const std::unique_ptr<engine::Component> component(type.component().create());
  if (dynamic_cast<engine::ScrollRect*>(component.get())) return Shown::List;
  if (dynamic_cast<engine::Button*>(component.get())) return Shown::Button;
  if (dynamic_cast<engine::Text*>(component.get())) return Shown::Text;
  return dynamic_cast<engine::Image*>(component.get()) ? Shown::Image : Shown::Other;
}

} // namespace

std::string DraftPage(const ComponentClass& page) {
  std::string lists, buttons, others;
  for (const Field& field : page.description->fields) {
    const engine::Type& type = field.type->kind == Kind::List ? *field.type->element : *field.type;
    if (type.kind != Kind::Ref || (!type.component && *type.target != typeid(engine::SceneObject))) continue;
    const std::string name(field.name), label = name.substr(name.find('_') + 1);
    const std::string words = " " + name + " \"" + label + "\"";
    switch (HowToShow(type)) {
      case Shown::List:
        lists += "    list " + name + " w600\n      item\n";
        break;
      case Shown::Button:
        buttons += "    button" + words + " ->" + label + "\n";
        break;
      case Shown::Text:
        others += "        value" + words + "\n";
        break;
      case Shown::Image:
        others += "        picture" + words + "\n";
        break;
      case Shown::Other:
        others += "        part" + words + "\n";
        break;
    }
  }
  const std::string name(page.name);
  return "page " + name + "\n  header \"" + name + "\"\n  row l24 r24 t76 b92 gap=16\n" + lists +
         "    panel grow=2\n      grid l0 r0 t0 b0 columns=2 gap=8 pad=12\n" + others +
         "  row l24 r24 b20 h52 gap=12 align=end\n" + buttons;
}
