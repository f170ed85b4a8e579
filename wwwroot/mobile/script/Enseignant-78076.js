"use strict";

ouvrirSession(5);

GEspace.preparer = connecterParJeton;
GEspace.porte = porteEnseignant;
GEspace.ongletPersonnel = Onglet.enseignants;
