#pragma once

#include <string>

#include "engine/base/Replaceable.h"
#include "ui/navigation/PageHierarchy.h"

class PageContext;

// Where a change of pages leads.
struct PageStep {
  PageContext& context;
  const PageHierarchy::Data* from; // null while there is no page
  const PageHierarchy::Data* back; // the page that comes back, null when one opens
  const PageData* page;            // the page that opens, null on the way back
  const PageSceneData* scene;      // the next one, null when it stays

  // The page whose commands say what surrounds it; null where a page only opens or closes above another one. Where a
  // popup comes back, that is the page below it.
  const PageData* Target() const;
};

// What the game has around its pages: header, menu, effects, explanations. The page system tells them of each change
// and asks them. This class has nothing around the pages, for tests and tools.
class PageSurroundings : public engine::Replaceable<PageSurroundings> {
 public:
  virtual ~PageSurroundings() = default;

  // Along a change, in this order. Until the last two they only hear of the normal context.
  virtual void OnChangeCancel() {}                         // the player stays: nothing else comes
  virtual void OnNewWay() {}                               // what was begun on the old way is given up
  virtual void OnBeforeChange(const PageStep& /*step*/) {} // nothing can stop it any more
  virtual void ClearEffects() {}                           // the former scene is covered
  virtual void OnAfterClearMemory(PageContext& /*context*/) {}
  virtual void OnPageMade(const std::string& /*page_name*/) {}

  // What a change waits for.
  virtual bool IsLoadingModels() { return false; }
  virtual bool IsLoadingEffects() { return false; }

  // The device's back key: while a tutorial leads the player, no page of the main context gets it.
  virtual bool IsInTutorial() { return false; }
  virtual bool TakesBackKey() { return false; } // true when it has acted on the key

  virtual void DestroyIdleEffects() {} // a battle needs the memory
};
