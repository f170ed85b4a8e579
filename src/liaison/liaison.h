#pragma once

// Declares the orders, and what they carry, that may arrive over a link: after the classes of the rooms before this
// one.
void DeclarerClassesLiaison();
