#pragma once

#include "ui/navigation/Page.h"

class GuildDropdownElement;
class GuildInputFieldElement;
namespace proto {
struct CreateGuildSendData;
}

// A page on which somebody says what a guild is like: who founds it, and later those who lead it.
class GuildFormPage : public Page {
 public:
  engine::Ref<GuildDropdownElement> cmp_Policy;
  engine::Ref<GuildDropdownElement> cmp_Time;
  engine::Ref<GuildDropdownElement> cmp_Terms;
  engine::Ref<GuildDropdownElement> cmp_AutoExpulsion;
  engine::Ref<GuildInputFieldElement> cmp_Name;
  engine::Ref<GuildInputFieldElement> cmp_Comment;
  engine::Ref<SwitcherGroup> tgl_Search;       // no, yes
  engine::Ref<SwitcherGroup> tgl_EntryInstant; // the same

  engine::Task<> OnReturn(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(GuildFormPage, Page)

 protected:
  void SetupChoices();
  proto::CreateGuildSendData Chosen() const;
  bool IsComplete() const;      // name and comment are good
  virtual void CheckString() {} // one of them has changed

 private:
  bool Edit(PageEvent& ev);
  void Choose(PageEvent& ev);
  void Toggle(PageEvent& ev);
};
