/*
 * Finds the page that sets the surroundings after a change, looking down past popups and modal
 * pages on the way back.
 */
#include "ui/navigation/PageSurroundings.h"

#include "ui/navigation/PageContext.h"
#include "ui/navigation/PageData.h"

const PageData* PageStep::Target() const {
  const auto isAboveOthers = [](const PageData& one) { return one.popup || one.modalOrModeless; };
  if (page) return isAboveOthers(*page) ? nullptr : page;
  if (from && from->pageData && isAboveOthers(*from->pageData)) return nullptr;
  const PageHierarchy& pages = context.hierarchy;
  // -1 when nothing comes back. The walk stops at 0, so the lowest page counts whatever it is.
  int index = back ? pages.GetIndex(back->name) : -1;
  while (index > 0 && pages.Get(index)->pageData && isAboveOthers(*pages.Get(index)->pageData)) index--;
  return index >= 0 ? pages.Get(index)->pageData : nullptr;
}
