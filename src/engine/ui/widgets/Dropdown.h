#pragma once

#include <string>
#include <vector>

#include "engine/ui/widgets/Button.h"

namespace engine {

class Image;
class Text;

// A choice of a drop-down.
struct DropdownOption {
  std::string text;
  Ref<Sprite> image; // may be null
  DESCRIBE(DropdownOption, text, image)
};

// A line of the open list.
class DropdownItem final : public Button {
 public:
  Ref<Text> text;
  Ref<Image> image;
  Ref<MeshGraphic> mark; // seen on the chosen one

  void Show(const DropdownOption& option, bool isChosen);
  void Needs(TemplateNeeds& needs);

  COMPONENT_CLASS(DropdownItem, Button)
};

// The list that opens, as a template: inactive, with one line. A ScrollRect around its lines makes it scroll.
class DropdownList final : public UiComponent {
 public:
  Ref<DropdownItem> item;

  void Needs(TemplateNeeds& needs);

  COMPONENT(DropdownList, UiComponent, item)
};

// Shows the chosen one of its options, and all of them in a list when it is clicked. The list lies above everything
// else on the screen, and goes with a choice, a touch beside it or the back key.
class Dropdown : public Selectable, public IPointerClickHandler, public ISubmitHandler {
 public:
  Ref<DropdownList> list;
  Ref<Text> captionText;
  Ref<Image> captionImage;
  Signal<void(int index)> onValueChanged;

  const std::vector<DropdownOption>& Options() const { return options_; }
  void SetOptions(std::vector<DropdownOption> options);

  int Value() const { return value_; } // the number of the option
  void SetValue(int index);

  bool IsOpen() const { return bool(openList_); }
  void Open();
  void Close();

  void OnPointerClick(PointerEventData& pointer) override;
  void OnSubmit() override;

  void OnObjectEnabled() override;
  void OnObjectDisabled() override;

  void Needs(TemplateNeeds& needs);

 private:
  void ShowCaption();
  void AddBlocker(SceneObject& canvas);
  void AddLines(DropdownItem& pattern);
  void FitList(RectTransform& content, float lineHeight);
  static void KeepOnCanvas(RectTransform& opened);
  void Choose(int index);
  void CloseOnBackKey();

  std::vector<DropdownOption> options_;
  int value_ = 0;
  Ref<SceneObject> openList_;
  Ref<SceneObject> blocker_;        // takes the touches beside the list
  std::vector<Connection> closing_; // what ends it

  COMPONENT_CLASS(Dropdown, Selectable)
};

} // namespace engine
