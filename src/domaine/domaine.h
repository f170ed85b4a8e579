#pragma once

// Declares the classes of this room that streams name.
void DeclarerClassesDomaine();
