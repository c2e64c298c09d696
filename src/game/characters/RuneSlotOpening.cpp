#include "game/characters/RuneSlotOpening.h"

#include "cards/info/CardInfos.h"
#include "ui/navigation/PageEvent.h"
