// The same for wide ones.

#include Widget
