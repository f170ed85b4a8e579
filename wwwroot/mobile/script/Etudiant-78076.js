"use strict";

ouvrirSession(6);

// The portal of the school opens the page for one student.
GEspace.ressourceOuverte = (_onglet, ident) => `2-${ident}`;
