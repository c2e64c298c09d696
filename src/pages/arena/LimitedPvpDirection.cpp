#include "pages/arena/LimitedPvpDirection.h"

#include "ui/navigation/PageEvent.h"
