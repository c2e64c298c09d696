#include "game/room/CharaProfile.h"

#include "cards/info/ICardInfo.h"
#include "ui/navigation/PageEvent.h"
