#pragma once

#include "ui/navigation/PageBase.h"

// The base of dialogs that show a message and up to three buttons. Their texts come with the event that opens the
// dialog, else from the page's strings "MESSAGE" and "BUTTON1" to "BUTTON3".
class CommonDialogBase : public PageBase {
 public:
  engine::Ref<engine::Text> txt_Message;
  engine::Ref<engine::Text> txt_Button1;
  engine::Ref<engine::Text> txt_Button2;
  engine::Ref<engine::Text> txt_Button3;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  // The answer carries the id and the data of the event that opened the dialog.
  void OnQuery(PageEvent& ev) override;

 protected:
  virtual std::string GetDefaultButtonString(int /*idx*/) { return ""; }
  std::string ProcessString(const std::string& str) override;

 private:
  void SetTextAndEvent(engine::Text* text, int idx, std::string_view str_key);

  COMPONENT_CLASS(CommonDialogBase, PageBase)
};
