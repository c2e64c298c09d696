#pragma once

#include "pages/guild/GuildChat.h"
#include "pages/guild/GuildTop.h"
#include "tests/pages/PageTest.h"

// The guild's hall, once the player has been told whatever awaits him there.
template <class Base>
struct InGuildHall : Base {
  GuildTop& Enter() {
    this->HaveBeenHome();
    this->template Open<GuildTop>();
    for (int i = 0; i < 8 && this->Front() != "GuildTop"; i++) this->GoBack();
    return this->template On<GuildTop>();
  }

  // While the hall asks for new lines by itself no finger counts: then the player touches once more.
  void Say(std::string_view text) {
    constexpr int patience = 3;
    const GuildChat& chat = *this->template On<GuildTop>().cmp_GuildChat;
    for (int i = 0; i < patience && chat.inputText().empty(); i++) {
      this->Tap("txt_ChatEdit");
      this->Type(text);
    }
    for (int i = 0; i < patience && this->Front() == "GuildTop" && chat.inputText() == text; i++) {
      this->Tap("btn_ChatEdit");
    }
  }
};
using GuildHallTest = InGuildHall<PageTest>;
