#pragma once

#include <string>
#include <vector>

#include "engine/base/Value.h"
#include "engine/math/Rect.h"
#include "engine/objects/Component.h"
#include "ui/WidgetClasses.h"

// One of the things in a DynamicElements view.
struct DynamicElement {
  engine::Rect rect;
  int modelIndex = 0; // of its template
  int id = 0;
  engine::Value obj;
};

// The base of what a DynamicElements view is made of. An instance shows one element after another: it is set up for
// each, then shows in Refresh what belongs to it.
class DynamicElementBase : public engine::Component {
 public:
  int modelIndex = 0; // of the template that it was made from

  // Puts it at the place of the element, moved by the offset. Who overrides it calls this one first.
  virtual void Setup(DynamicElements& view, int elementIndex, const engine::Vector2& offset);
  virtual void Refresh(DynamicElements& /*view*/, int /*elementIndex*/, DynamicElement& /*element*/) {}
  virtual void Release(DynamicElements& /*view*/, int /*elementIndex*/) {}

  // From the upper left corner of the content, to the right and down.
  void SetElementRect(const engine::Rect& rect);
  // Shows a text that the element was stretched for, by default the one that it holds.
  void UpdateStretchText(TextEx& instanceText, const TextEx& modelText, const DynamicElements& view,
                         const DynamicElement& element, const std::string& text = {});

  COMPONENT(DynamicElementBase, Component)
};

// An element without a class of its own: the owner of the view refreshes it, and finds its parts here.
class DynamicElementSimple : public DynamicElementBase {
 public:
  std::vector<engine::Ref<engine::Object>> objects;

  COMPONENT(DynamicElementSimple, DynamicElementBase, objects)
};
