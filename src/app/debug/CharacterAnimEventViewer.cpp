#include "app/debug/CharacterAnimEventViewer.h"
