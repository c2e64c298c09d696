#pragma once

#include "ui/navigation/Page.h"

// Pages for looking at what designers make; all that they show is in their templates.
class CharaViewer : public Page {
  COMPONENT(CharaViewer, Page)
};
class GachaDirectionViewer : public Page {
  COMPONENT(GachaDirectionViewer, Page)
};
class MovieKitTest : public Page {
  COMPONENT(MovieKitTest, Page)
};
