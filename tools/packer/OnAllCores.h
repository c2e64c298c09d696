#pragma once

#include <functional>

// Does each piece of work, by its number from 0, on whichever core is free. Over when all is done.
void OnAllCores(size_t count, const std::function<void(size_t)>& work);
