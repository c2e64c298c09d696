#pragma once

#include "pages/guild/GuildChat.h"
#include "pages/guild/GuildTop.h"
#include "tests/pages/PageTest.h"

// The guild's hall, once the player has been told whatever awaits them there.
template <class Base>
struct InGuildHall : Base {
  GuildTop& Enter() {
    this->HaveBeenHome();
    this->template Open<GuildTop>();
    this->BackTo("GuildTop");
    return this->template On<GuildTop>();
  }

  // The line appears when the hall has asked for what is new.
  void Say(std::string_view text) {
    this->Tap("txt_ChatEdit");
    this->Type(text);
    this->Tap("btn_ChatEdit");
  }
};
using GuildHallTest = InGuildHall<PageTest>;
