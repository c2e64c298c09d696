// Characters whose hair hides the brows.

#define Z_SHIFT 0
#include Quorin/Chara/FigureParts
#include Quorin/Chara/FigureSurface
#include Quorin/Chara/FigureOutline
