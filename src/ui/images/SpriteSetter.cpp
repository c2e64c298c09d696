// Only templates use it.
#include "ui/images/SpriteSetter.h"
