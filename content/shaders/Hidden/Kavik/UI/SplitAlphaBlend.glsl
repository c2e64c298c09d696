// Pictures whose opacity may lie in a texture of its own, _AlphaTex.

#include Widget
