#pragma once

#include "pages/guild/GuildMemberPage.h"

// Those who lead a guild choose who does so with them, or after them, and who has to go.

// Hands the guild on to somebody else.
class GuildLeaderChange : public GuildMemberPage {
 public:
  bool OnEvent(PageEvent& ev) override;

  COMPONENT(GuildLeaderChange, GuildMemberPage)

 private:
  void UpdateList() override;
};

class GuildMemberKick : public GuildMemberPage {
 public:
  bool OnEvent(PageEvent& ev) override;

  COMPONENT(GuildMemberKick, GuildMemberPage)

 private:
  void UpdateList() override;
};

// The sub-leaders, and a row for one more where the guild may have that.
class GuildSubLeaderChange : public GuildMemberPage {
 public:
  engine::Task<> OnReturn(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT(GuildSubLeaderChange, GuildMemberPage)

 private:
  void UpdateList() override;
};

// Who becomes a sub-leader.
class GuildSubLeaderSelect : public GuildMemberPage {
 public:
  struct Start {
    Member former; // whose place it is; they can also just be removed. Null for a free place
  };

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT(GuildSubLeaderSelect, GuildMemberPage)

 private:
  void UpdateList() override;
  void RemoveSubLeader(const engine::Callback<void()>& cb);
  void AppendSubLeader(int32_t userid);

  Member baseUser_;
};
