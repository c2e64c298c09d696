#pragma once

#include <string>

#include "pages/guild/GuildFormPage.h"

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

// Founds a guild: a form, then all of it once more. GuildJoinStart tells the page where the player wants to go then,
// such as that of an event for guilds.
class GuildCreate : public GuildFormPage {
 public:
  engine::Ref<Switcher> cmp_Display; // the form, or its confirmation
  engine::Ref<ButtonEx> btn_OkButton;
  engine::Ref<engine::Text> txt_PlaceHolder;
  engine::Ref<GuildCreateConfirmationInfo> cmp_Confirmation;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(GuildCreate, GuildFormPage)

 protected:
  void CheckString() override;

 private:
  void Confirm();
  bool BackToForm(PageEvent& ev);
  void Send();
  void GoOn();

  std::string changePageName_;
};
