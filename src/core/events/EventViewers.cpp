#include "core/events/EventViewers.h"
