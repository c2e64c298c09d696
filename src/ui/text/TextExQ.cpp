// Its classes are known to templates even where no code uses them.
#include "ui/text/TextExQ.h"
