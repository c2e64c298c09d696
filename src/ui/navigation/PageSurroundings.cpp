#include "ui/navigation/PageSurroundings.h"

#include "ui/navigation/PageContext.h"
#include "ui/navigation/PageData.h"

const PageData* PageStep::Target() const {
  if (page) return page;
  const PageData* now = from ? from->pageData : nullptr;
  if (now && (now->popup || now->modalOrModeless)) return nullptr;
  return back ? back->pageData : nullptr;
}
