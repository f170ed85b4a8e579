"use strict";

ouvrirSession(5);

GEspace.preparer = connecterParJeton;
GEspace.porte = porteEnseignant;
GEspace.retablir = redemanderMotDePasse;
GEspace.ongletPersonnel = Onglet.enseignants;
