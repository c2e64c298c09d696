// Compiled once for all tests.
#pragma once

#include "Standard.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
