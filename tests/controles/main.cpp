// The main of every test program that shows windows: they stand on a desktop without a screen.
#include <gtest/gtest.h>

#include "controles/socle/bureau.h"

// Fontconfig keeps what it has read until the process ends, Qt what it knows of the mouse.
extern "C" const char* __lsan_default_suppressions() {
  return "leak:libfontconfig\nleak:QMutableEventPoint\nleak:ExternalRefCountData\nleak:QArrayData::allocate";
}

int main(int nombre, char* arguments[]) {
  testing::InitGoogleTest(&nombre, arguments);
  if (GTEST_FLAG_GET(list_tests)) return RUN_ALL_TESTS();
  qputenv("QT_QPA_PLATFORM", "offscreen");
  qputenv("QT_LOGGING_RULES", "default.warning=false");  // that platform tells each thing that it cannot do
  const Bureau bureau;
  return RUN_ALL_TESTS();
}
