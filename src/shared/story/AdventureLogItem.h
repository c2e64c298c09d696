#pragma once

#include "engine/base/Callback.h"
#include "engine/math/Vectors.h"
#include "game/story/script/TalkTextData.h"
#include "ui/lists/DynamicListItemBase.h"

class ButtonEx;
class SplitAlphaImage;
namespace engine {
class RectTransform;
class Text;
} // namespace engine

// A line of the log: who said what, and his voice once more.
class AdventureLogItem : public DynamicListItemBase {
 public:
  engine::Callback<const TalkTextData::TalkItem*(int index)> onGetLogData;
  engine::Callback<bool(int index)> isVoicePlaying;

  engine::Ref<engine::SceneObject> go_CharacterName;
  engine::Ref<engine::Text> txt_CharacterName;
  engine::Ref<engine::Text> txt_Text;
  engine::Ref<engine::SceneObject> go_VoiceBtnTop;
  engine::Ref<ButtonEx> btn_VoiceBtnOff; // sends "Voice" with the row's index
  engine::Ref<ButtonEx> btn_VoiceBtnOn;  // the look while it plays
  engine::Ref<engine::SceneObject> go_CharaterImage;
  engine::Ref<SplitAlphaImage> img_CharaterImage;

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(AdventureLogItem, DynamicListItemBase)

 private:
  void ShowFace(const TalkTextData::TalkItem& line);
};
