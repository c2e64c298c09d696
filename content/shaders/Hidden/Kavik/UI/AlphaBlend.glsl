// Pictures.

#include Widget
