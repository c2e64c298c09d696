#pragma once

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
};
using GuildHallTest = InGuildHall<PageTest>;
