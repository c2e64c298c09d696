#include "ui/root/UIRendererList.h"

int UIRendererList::Add(engine::Component*) {
  return 0;
}

int UIRendererList::Remove(engine::Component*) {
  return 0;
}

void UIRendererList::Cleanup() {
  std::erase_if(renderers_, [](const auto& renderer) { return !renderer; });
}
