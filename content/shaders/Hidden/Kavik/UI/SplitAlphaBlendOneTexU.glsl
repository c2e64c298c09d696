// Upright pictures that hold their opacity themselves.

#include Widget
