#pragma once

// Declares the classes of this room that streams name. Called once at start-up, after DeclarerClassesMoteur.
void DeclarerClassesDomaine();
