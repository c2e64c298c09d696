// Only templates use it.
#include "ui/input/UIPointerActiveSwitcher.h"
