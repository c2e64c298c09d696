// Characters without an outline.

#define Z_SHIFT 1
#include Quorin/Chara/FigureParts
#include Quorin/Chara/FigureSurface
