#pragma once

// Lets the classes of this room be created by name: index arrays, parameters that hold durations and week
// sets, and their errors.
void DeclarerClassesTypes();
