/*
 * Hides canvases until a hold ends, and puts a dialog in front into the history.
 */
#include "ui/navigation/PagesBelow.h"

#include "ui/navigation/PageBase.h"
#include "ui/navigation/PageContextBase.h"
#include "ui/navigation/PageData.h"
#include "ui/root/UISystemManager.h"

namespace {

// The sheet behind a dialog is seen with it only.
void UpdateSheets() {
  if (UISystemManager::isValid()) UISystemManager::instance()->UpdateBlockers(false);
}

} // namespace

engine::Hold HidePagesBelow(const PageBase& page) {
  if (!page.hierarchyData) return {};
  std::vector<CanvasItem> hidden;
  for (const PageHierarchy::Data* below : page.hierarchyData->context->hierarchy.dataList.datas) {
    // The list runs from the lowest page up, so the loop ends at the page itself and leaves those
    // above it alone.
    if (below == page.hierarchyData.Get()) break;
    below->canvasItem.SetVisible(false);
    hidden.push_back(below->canvasItem);
  }
  UpdateSheets();
  return engine::Hold([hidden] {
    for (const CanvasItem& canvas : hidden) {
      // A page may have closed while the hold lasted; its canvas is passed over.
      if (canvas.isValid()) canvas.SetVisible(true);
    }
    UpdateSheets();
  });
}

void LeadBackToFront(PageContextBase& context) {
  const PageHierarchy::Data* front = context.hierarchy.last();
  if (front && front->pageData && front->pageData->popup) context.history.Push(front->name);
}
