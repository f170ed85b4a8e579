/*
 * Gives a test an empty folder of its own under the temporary directory, which the constructor
 * makes and the destructor removes with all its contents.
 */
#pragma once

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

// An empty folder that goes with the test.
class DossierDeTest {
 public:
  DossierDeTest() {
    // Null outside a running test, so this can't be a global object.
    const auto* test = testing::UnitTest::GetInstance()->current_test_info();
    // The process number keeps two simultaneous runs of one test apart.
    FChemin = std::filesystem::path(testing::TempDir()) /
              (std::string(test->test_suite_name()) + "." + test->name() + "." + std::to_string(getpid()));
    std::filesystem::create_directories(FChemin);
  }
  ~DossierDeTest() { std::filesystem::remove_all(FChemin); }
  DossierDeTest(const DossierDeTest&) = delete;
  DossierDeTest& operator=(const DossierDeTest&) = delete;

  std::filesystem::path operator/(std::string_view nom) const { return FChemin / nom; }

 private:
  std::filesystem::path FChemin;
};
