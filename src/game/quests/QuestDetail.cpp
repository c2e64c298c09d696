#include "game/quests/QuestDetail.h"

#include "cards/growth/GrowCardConditions.h"
#include "ui/navigation/PageEvent.h"
