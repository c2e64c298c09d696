// Texts.

#include Widget
