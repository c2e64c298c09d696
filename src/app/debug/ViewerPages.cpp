#include "app/debug/ViewerPages.h" // pages are made by their names alone
