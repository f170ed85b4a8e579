"use strict";

// What only teachers have.

ouvrirSession(0);

GEspace.preparer = connecterParJeton;
GEspace.porte = porteEnseignant;
GEspace.retablir = redemanderMotDePasse;
GEspace.texteMobile = "Commandes.Mobile.Actif.Enseignant.Libelle";

Object.assign(GEspace.vues, {
  [Onglet.compte]: { icone: "compte", composer: vueCompte },
  [Onglet.indisponibilites]: { icone: "indisponible", composer: (app) => new VueIndisponibilites(app).ouvrir() },
  [Onglet.programmes]: { icone: "programme", composer: (app) => new VueProgrammes(app).ouvrir() },
  [Onglet.appel]: { icone: "appel", composer: vueAppels },
  [Onglet.reservation]: {
    icone: "libres",
    composer: (app, _ressource, adresse) => new VueReservation(app).ouvrir(adresse),
    sansRessource: true,
  },
  [Onglet.demandes]: { icone: "liste", composer: vueDemandes, sansRessource: true },
  [Onglet.sallesLibres]: { icone: "libres", composer: vueSallesLibres, sansRessource: true },
});

// The server knows by the sub-tab that a page is about the teacher who has signed in.
const sousOnglet = (genre) => categorie("SousOnglet", { G: genre });
