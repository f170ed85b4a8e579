#pragma once

class TKrTCustomAbstractList;

// To a screen reader a list is a table, whose first rows are its titles.
void RendreLesListesAccessibles();
void AnnoncerSelection(TKrTCustomAbstractList& liste);
