#pragma once

#include <cstdint>

#include "ui/WidgetClasses.h"
#include "ui/lists/DynamicElementBase.h"

class CharIconListItem;

// A card in the lists of pictures and costumes. The list of pictures begins with one that empties the place.
class RoomFavCharaCardListItem : public DynamicElementBase {
 public:
  struct IListener {
    virtual ~IListener() = default;
    virtual bool IsSelectCardIds(int64_t cardId) const = 0;     // in the place that is being changed
    virtual bool IsSameSelectCardIds(int64_t cardId) const = 0; // in any place
    virtual int32_t GetSelectPageIndex(int64_t cardId) const = 0;
    virtual bool IsNotSelectCard(int64_t uniqueId) const = 0; // it can't be chosen
    virtual bool isEditLabel() const { return false; }        // chosen cards tell their place
  };

  engine::Ref<engine::Image> img_SelectFrame;
  engine::Ref<engine::SceneObject> go_AlreadySelect;
  engine::Ref<engine::Text> txt_AlreadySelectLabel;
  engine::Ref<engine::Image> img_NotSelect;
  engine::Ref<LongDownableButton> btn_Button;
  engine::Ref<engine::SceneObject> go_RemoveButton;
  engine::Ref<CharIconListItem> cmp_CharIcon;

  void Refresh(DynamicElements& view, int elementIndex, DynamicElement& element) override;

  COMPONENT_CLASS(RoomFavCharaCardListItem, DynamicElementBase)
};

// Somebody in the list of those who can stand at home.
class RoomFavCharaModelListItem : public DynamicElementBase {
 public:
  struct IListener { // asked with characters
    virtual ~IListener() = default;
    virtual bool IsSelectCardIds(int64_t charaId) const = 0;
    virtual bool IsSameSelectCardIds(int64_t charaId) const = 0;
    virtual int32_t GetSelectPageIndex(int64_t charaId) const = 0;
  };

  engine::Ref<engine::Image> img_SelectFrame;
  engine::Ref<engine::SceneObject> go_AlreadySelect;
  engine::Ref<Switcher> swt_AlreadySelect; // at which tab
  engine::Ref<LongDownableButton> btn_Button;
  engine::Ref<ImageEx> img_CharaImages;
  engine::Ref<engine::Text> txt_CPLabel;
  engine::Ref<engine::Text> txt_CharaName;
  int32_t shortNameCheck = 12; // letters of a name for which there is room

  void Refresh(DynamicElements& view, int elementIndex, DynamicElement& element) override;

  COMPONENT_CLASS(RoomFavCharaModelListItem, DynamicElementBase)
};
