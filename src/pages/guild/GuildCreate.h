#pragma once

#include "pages/guild/GuildJoinSelect.h"

class ButtonEx;
class GuildDropdownElement;
class GuildInputFieldElement;
class Switcher;
class SwitcherGroup;
namespace engine {
class Text;
}
namespace proto {
struct CreateGuildSendData;
}

// The new guild once more, before it is founded.
class GuildCreateConfirmationInfo : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_GuildNameConfirm;
  engine::Ref<engine::Text> txt_CommentConfirm;
  engine::Ref<engine::Text> txt_PolicyConfirm;
  engine::Ref<engine::Text> txt_TimeConfirm;
  engine::Ref<engine::Text> txt_TermsConfirm;
  engine::Ref<engine::Text> txt_AutoExpulsionConfirm;
  engine::Ref<engine::Text> txt_IsSearchConfirm;
  engine::Ref<engine::Text> txt_IsEntryInstantConfirm;

  void SetupElementParam(const proto::CreateGuildSendData& guild);

  COMPONENT_CLASS(GuildCreateConfirmationInfo, Component)
};

// Founds a guild: a form, then all of it once more.
class GuildCreate : public GuildEntryPage {
 public:
  engine::Ref<Switcher> cmp_Display; // the form, or its confirmation
  engine::Ref<ButtonEx> btn_OkButton;
  engine::Ref<engine::Text> txt_PlaceHolder;
  engine::Ref<SwitcherGroup> tgl_Search;       // no, yes
  engine::Ref<SwitcherGroup> tgl_EntryInstant; // the same
  engine::Ref<GuildDropdownElement> cmp_Policy;
  engine::Ref<GuildDropdownElement> cmp_Time;
  engine::Ref<GuildDropdownElement> cmp_Terms;
  engine::Ref<GuildDropdownElement> cmp_AutoExpulsion;
  engine::Ref<GuildInputFieldElement> cmp_Name;
  engine::Ref<GuildInputFieldElement> cmp_Comment;
  engine::Ref<GuildCreateConfirmationInfo> cmp_Confirmation;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(GuildCreate, GuildEntryPage)

 private:
  void CheckString();
  proto::CreateGuildSendData Chosen() const;
  bool Edit(PageEvent& ev);
  bool Choose(PageEvent& ev);
  bool Toggle(PageEvent& ev);
  bool Confirm(PageEvent& ev);
  bool BackToForm(PageEvent& ev);
  void Send();
  void GoOn();
};
