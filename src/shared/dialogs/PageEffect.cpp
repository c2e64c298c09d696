/*
 * Creates an effect in the sorting layer of the page's canvas, with `before` added to its order:
 * on a canvas of order 10, 2 gives 12 and -1 gives 9.
 */
#include "shared/dialogs/PageEffect.h"

#include "engine/ui/Canvas.h"
#include "stage/effect/EffectManager.h"
#include "ui/navigation/PageBase.h"
#include "ui/root/UIUtility.h"

engine::Ref<EffectCtrl> PlayPageEffect(const PageBase& page, const std::string& name, int before,
                                       engine::SceneObject* parent) {
  const engine::Canvas* canvas = page.hierarchyData ? page.hierarchyData->canvasItem.canvas.Get() : nullptr;
  // Without a canvas there is no order to sort by, so nothing is created.
  if (name.empty() || !canvas || !EffectManager::isValid()) return nullptr;
  return EffectManager::instance()->Create(name, parent ? parent : &page.Object(), UIUtility::uiLayer,
                                           canvas->sortingLayer, canvas->sortingOrder + before);
}
