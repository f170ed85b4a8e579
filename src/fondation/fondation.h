#pragma once

// Lets every class of this room be created by name: results, exceptions, parameters, arrays, streams. Each room that
// has such classes declares those of the rooms before it too, so a program calls the last one it uses, at start-up.
void DeclarerClassesFondation();
