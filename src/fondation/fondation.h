#pragma once

// Lets every class of this room be created by name: results, exceptions, parameters, arrays, streams. Called once at
// start-up, before anything is read.
void DeclarerClassesFondation();
