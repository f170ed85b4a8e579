/*
 * Checks that TAllocateurRawObjects never moves an object in use and hands a destroyed one out
 * again at the same address, empty.
 */
#include "moteur/tables/allocateur.h"

#include <gtest/gtest.h>

#include <string>

namespace {

TEST(Allocateur, ObjectsServeAgainAsNew) {
  TAllocateurRawObjects<std::string> allocateur;
  std::string& premier = allocateur.AllouerObjet();
  premier = "x";
  // Many more objects must leave the first untouched.
  for (int i = 0; i < 1000; ++i) allocateur.AllouerObjet();
  EXPECT_EQ(premier, "x");
  allocateur.DetruireObjet(premier);
  EXPECT_EQ(&allocateur.AllouerObjet(), &premier);
  premier += "y";
  EXPECT_EQ(premier, "y");
  allocateur.Clear();
  EXPECT_EQ(&allocateur.AllouerObjet(), &premier);
  EXPECT_EQ(premier, "");
}

}  // namespace
