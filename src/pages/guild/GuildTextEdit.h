#pragma once

#include <string>

#include "pages/guild/GuildFormElements.h"
#include "ui/navigation/Page.h"

// A text of the guild that the player writes anew. The page is opened with it, and the event that closes the page has
// the new one.
struct GuildText {
  std::string text;
};

class GuildTextEdit : public Page {
 public:
  engine::Ref<InputFieldEx> input;
  engine::Ref<ButtonEx> btn_Registration;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(GuildTextEdit, Page)

 protected:
  virtual GuildTextLength Length() const { return {}; }

 private:
  std::string Written() const;
  void UpdateButton();

  engine::Connection edited_;
};

class GuildNameEdit : public GuildTextEdit {
  COMPONENT(GuildNameEdit, GuildTextEdit)

 protected:
  GuildTextLength Length() const override { return guildNameLength; }
};

class GuildCommentEdit : public GuildTextEdit {
  COMPONENT(GuildCommentEdit, GuildTextEdit)

 protected:
  GuildTextLength Length() const override { return guildCommentLength; }
};
