#pragma once

#include "engine/base/Callback.h"
#include "engine/objects/Component.h"

namespace engine {
class RectTransform;
}

// The base of the cards of a QuestChapterScrollList. A card is wide while it is in focus and narrow otherwise; the
// motions "Open" and "Close" on its object, where it has them, show the same.
class QuestChapterScrollListItemBase : public engine::Component {
 public:
  float maxWidth = 0; // 0 takes the width of the template
  float minWidth = 0;
  int index = 0; // of the data that it shows

  virtual float GetMaxWidth() const { return maxWidth > 0 ? maxWidth : OwnWidth(); }
  virtual float GetMinWidth() const { return minWidth > 0 ? minWidth : OwnWidth(); }
  virtual void OnFocus();
  virtual void OnOutFocus();
  virtual void SetWidthScale(float scale); // from 0, narrow, to 1, wide
  // Shows the data of that index. Who overrides it calls this one too.
  virtual void UpdateItem(int dataIndex, int /*x*/, int /*y*/) { index = dataIndex; }
  engine::RectTransform* GetLayoutRect() const;

  void OnCreated() override; // it begins narrow and closed

  COMPONENT(QuestChapterScrollListItemBase, Component, maxWidth, minWidth)

 private:
  float OwnWidth() const;
};
