#pragma once

#include <cstdint>
#include <string>

#include "ui/navigation/Page.h"

namespace proto {
struct ReportGuildChatReceiveData;
}

// Tells the operators about something that was said in the guild's chat.
class GuildAccusation : public Page {
 public:
  struct Start {
    int64_t chatid = 0;
  };

  engine::Ref<engine::Text> txt_Name;
  engine::Ref<engine::Text> txt_Time;
  engine::Ref<engine::Text> txt_Message;
  engine::Ref<SwitcherGroup> tgl_Reason; // in the order of GuildChatReportType

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(GuildAccusation, Page)

 private:
  void Report();
  void OnReported(const std::shared_ptr<const proto::ReportGuildChatReceiveData>& reply);
  void OnRefused(int64_t code, const std::string& text);
  void BackGuildTitle();

  int64_t chatId_ = 0;
};
