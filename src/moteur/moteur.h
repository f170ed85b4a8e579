#pragma once

// Lets the classes of this room that travel be created by name: commands and results.
void DeclarerClassesMoteur();
