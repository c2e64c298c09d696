#pragma once

#include "pages/guild/GuildTop.h"
#include "tests/pages/PageTest.h"

// The guild's hall, once the player has been told whatever awaits him there.
struct GuildHallTest : PageTest {
  GuildTop& Enter() {
    HaveBeenHome();
    Open<GuildTop>();
    for (int i = 0; i < 8 && Front() != "GuildTop"; i++) {
      GoBack();
      Settle();
    }
    return On<GuildTop>();
  }
};
