"use strict";

ouvrirSession(1);

GEspace.ongletInitial = Onglet.promotions;
GEspace.texteMobile = "Commandes.Mobile.Actif.Etudiant.Libelle";

// The portal of the school opens the page for one student.
GEspace.ressourceOuverte = (_onglet, ident) => `2-${ident}`;
