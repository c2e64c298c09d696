/*
 * Fills one row of the log from a talk item: name, text, voice buttons and face. Show may meet a
 * row that held another line before, so it sets or hides each part anew, and leaves the text's
 * place and the choice of face to two helpers.
 */
#include "shared/story/AdventureLogItem.h"

#include "data/tables/CharaTables.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Text.h"
#include "shared/download/DownloadManager.h"
#include "shared/icons/WidgetPictures.h"
#include "shared/story/AdventureTop.h"
#include "ui/Widgets.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(AdventureLogItem, go_CharacterName, txt_CharacterName, txt_Text, rt_Text, textNamedPos, textNoNamePos1,
                 textNoNamePos2, go_VoiceBtnTop, btn_VoiceBtnOff, btn_VoiceBtnOn, go_CharaterImage, img_CharaterImage)

void AdventureLogItem::Show(const TalkTextData::TalkItem& line, bool isPlaying) {
  const bool hasVoice = line.charaId != TalkTextData::PlayerId && line.IsVoice();
  ::Show(go_CharacterName, !line.name.empty());
  SetText(txt_CharacterName, line.name);
  SetText(txt_Text, line.message);
  rt_Text->SetAnchoredPosition(TextPosition(line));
  ::Show(go_VoiceBtnTop, DownloadManager::instance()->isPlayStoryVoice);
  ::Show(btn_VoiceBtnOff, hasVoice && !isPlaying);
  ::Show(btn_VoiceBtnOn, hasVoice && isPlaying);
  // PlayVoice of the log gets this index back as the event's id and looks the line up with it.
  btn_VoiceBtnOff->clickEventID = nowIndex;
  ShowFace(line);
}

engine::Vector2 AdventureLogItem::TextPosition(const TalkTextData::TalkItem& line) const {
  // A name of one blank counts as none here. Without a name, "Yes" stands at textNoNamePos1, while
  // "Yes\nNo" has a line break and stands at textNoNamePos2.
  if (!line.name.empty() && line.name != " ") return textNamedPos;
  return line.message.find('\n') == std::string::npos ? textNoNamePos1 : textNoNamePos2;
}

// Nobody knows the face of somebody unknown.
void AdventureLogItem::ShowFace(const TalkTextData::TalkItem& line) {
  const bool isPlayer = line.charaId == TalkTextData::PlayerId;
  const bool isUnknown = line.name == AdventureTop::UNKNOWN_CHARACTER_NAME;
  const auto person = isPlayer || isUnknown ? nullptr : CharaContainer::Find(line.charaId);
  // A character found by id gives its own picture; an unknown one gets 0, so the row shows no
  // face; for the rest the line's imageId decides.
  const int32_t face = person ? person->imageid : isUnknown ? 0 : line.imageId;
  ::Show(go_CharaterImage, isPlayer || face > 0);
  if (!isPlayer && face <= 0) return LoadSupportUtility::ShowNothing(img_CharaterImage.Get());
  ShowRowPicture(img_CharaterImage, LoadSupportUtility::GetAdventureFaceImageAssetPath(isPlayer ? 0 : face));
}
