#include "game/decks/DeckBuildStart.h"

#include "ui/navigation/PageEvent.h"
