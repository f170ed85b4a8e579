#pragma once

// Declares the orders, and what they carry, that may arrive over a link.
void DeclarerClassesLiaison();
