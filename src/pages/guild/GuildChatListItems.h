#pragma once

#include <cstdint>
#include <string>

#include "ui/WidgetClasses.h"
#include "ui/lists/DynamicElementBase.h"

namespace engine {
class HorizontalLayoutGroup;
} // namespace engine
namespace proto {
struct GuildChatInfo;
}

// The rows of the guild's talk. Each element of the list holds the line that its row shows, as a GuildChatInfo; the
// buttons send the element's index. A template may leave out any of the widgets.

// Who said something, and when.
class GuildChatListItemBase : public DynamicElementBase {
 public:
  engine::Ref<engine::Text> txt_Time;
  engine::Ref<engine::Text> txt_UserName;
  engine::Ref<SplitAlphaImage> img_CharacterIcon;
  engine::Ref<ButtonEx> btn_DeleteButton; // both only while the player tidies up
  engine::Ref<ButtonEx> btn_ReportButton;
  engine::Ref<TextEx> txt_MessageTemplate; // one line of text, as wide as a text may get

  // How much higher than its template a row must be for that line.
  float ExtraHeightFor(const proto::GuildChatInfo& line);
  void Refresh(DynamicElements& view, int elementIndex, DynamicElement& element) override;

  COMPONENT_CLASS(GuildChatListItemBase, DynamicElementBase)

 protected:
  virtual void ShowMessage(const proto::GuildChatInfo& /*line*/) {}
  // Broken as the template is wide.
  std::string InLines(const std::string& written) const;

 private:
  void ShowButtons(int elementIndex, const proto::GuildChatInfo& line);

  int32_t faceOf_ = 0; // the card whose face was asked for last
};

// A text in its bubble, which is as wide as its words.
class GuildChatListMessageItemBase : public GuildChatListItemBase {
 public:
  engine::Ref<engine::Text> txt_Message;
  engine::Ref<engine::RectTransform> rt_TextArea;
  engine::Ref<engine::HorizontalLayoutGroup> cmp_TextArea; // what stays free around the words

  COMPONENT_CLASS(GuildChatListMessageItemBase, GuildChatListItemBase)

 protected:
  void ShowMessage(const proto::GuildChatInfo& line) override;
};

class GuildChatListMessageItem : public GuildChatListMessageItemBase {
  COMPONENT(GuildChatListMessageItem, GuildChatListMessageItemBase)
};

// Says that somebody has taken it back.
class GuildChatListDeleteMessageItem : public GuildChatListMessageItemBase {
  COMPONENT(GuildChatListDeleteMessageItem, GuildChatListMessageItemBase)
};

// A stamp, which nobody reports.
class GuildChatListEmoteItemBase : public GuildChatListItemBase {
 public:
  engine::Ref<SplitAlphaImage> img_Stamp;

  COMPONENT_CLASS(GuildChatListEmoteItemBase, GuildChatListItemBase)

 protected:
  void ShowMessage(const proto::GuildChatInfo& line) override;
};

class GuildChatListEmoteOtherItem : public GuildChatListEmoteItemBase {
  COMPONENT(GuildChatListEmoteOtherItem, GuildChatListEmoteItemBase)
};

// With all buttons.
class GuildChatListStampItem : public GuildChatListEmoteItemBase {
  COMPONENT(GuildChatListStampItem, GuildChatListEmoteItemBase)
};

// What nobody has said: somebody came or left, the guild rose.
class GuildChatListSystemMessageItem : public GuildChatListItemBase {
 public:
  engine::Ref<engine::Text> txt_Message;

  COMPONENT_CLASS(GuildChatListSystemMessageItem, GuildChatListItemBase)

 protected:
  void ShowMessage(const proto::GuildChatInfo& line) override;
};

// A new day.
class GuildChatListTimeLineItem : public GuildChatListSystemMessageItem {
  COMPONENT(GuildChatListTimeLineItem, GuildChatListSystemMessageItem)
};
