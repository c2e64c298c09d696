#pragma once

#include "engine/math/Vectors.h"
#include "game/story/script/TalkTextData.h"
#include "ui/lists/FilledList.h"

// A line of the log: who said what, and their voice once more.
class AdventureLogItem : public FilledListItem {
 public:
  engine::Ref<engine::SceneObject> go_CharacterName;
  engine::Ref<engine::Text> txt_CharacterName;
  engine::Ref<engine::Text> txt_Text;
  engine::Ref<engine::RectTransform> rt_Text;
  // Where the text stands below a name; without one, as a single line and as several.
  engine::Vector2 textNamedPos{32, -20}, textNoNamePos1{32, -20}, textNoNamePos2{32, -7};
  engine::Ref<engine::SceneObject> go_VoiceBtnTop;
  engine::Ref<ButtonEx> btn_VoiceBtnOff; // sends "Voice" with the row's index
  engine::Ref<ButtonEx> btn_VoiceBtnOn;  // the look while it plays
  engine::Ref<engine::SceneObject> go_CharaterImage;
  engine::Ref<SplitAlphaImage> img_CharaterImage;

  void Show(const TalkTextData::TalkItem& line, bool isPlaying); // its voice

  COMPONENT_CLASS(AdventureLogItem, FilledListItem)

 private:
  engine::Vector2 TextPosition(const TalkTextData::TalkItem& line) const;
  void ShowFace(const TalkTextData::TalkItem& line);
};
