// Characters: light in two steps, matcaps, a rim, brows that show through the hair, and an outline.

#define Z_SHIFT 1
#include Quorin/Chara/FigureParts
#include Quorin/Chara/FigureSurface
#include Quorin/Chara/FigureOutline
