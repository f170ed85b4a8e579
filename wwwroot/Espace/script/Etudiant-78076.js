"use strict";

ouvrirSession(1);

GEspace.ongletInitial = Onglet.promotions;

// The portal of the school opens the page for one student.
GEspace.ressourceOuverte = (_onglet, ident) => `2-${ident}`;
