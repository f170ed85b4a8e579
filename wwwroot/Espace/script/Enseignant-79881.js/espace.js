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

Object.assign(GEspace.textes, {
  "Saisie.Enregistree": "Votre saisie est enregistrée.",
  "Saisie.EnAttente": "Le serveur ne répond pas pour le moment : votre saisie attend son retour.",
  "Saisie.NonConfirmee":
    "L'enregistrement de votre saisie n'a pas pu être confirmé. Elle reste ici : vous pouvez la valider à nouveau.",
  "Saisie.EnCours": "Votre saisie est en cours d'enregistrement. Quitter cette page sans en attendre le résultat ?",
  "Documents.Refuse": "Le document « #1 » n'a pas été accepté.",
  "Documents.TropGrand": "Le document « #1 » dépasse 10 Mo.",
  "Documents.AEnvoyer": "#1, à envoyer",
  "Documents.Ajouter": "Ajouter des documents",
  "Indisponibilites.Repetition": "Appliquer chaque choix",
  "Indisponibilites.CetteSemaine": "à cette semaine seulement",
  "Indisponibilites.Jusque": "chaque semaine jusqu'au #1",
  "Indisponibilites.Consigne":
    "Choisissez une demi-journée pour la rendre indisponible, ou de nouveau disponible. Sa frise montre toute l'année.",
  "Appel.Consigne": "Choisissez un cours pour y faire l'appel.",
  "Appel.Absents": "Cochez les étudiants absents",
  "Reservation.UneSemaine": "Une semaine",
  "Reservation.PlusieursSemaines": "Plusieurs semaines",
  "Reservation.Legende": "Chaque case donne le nombre de salles libres à partir de cette heure.",
  "Reservation.SansSalle": "Sans choix de votre part, l'établissement attribuera une salle.",
  "Reservation.Enregistree": "Votre demande est enregistrée.",
  "Reservation.Annulee": "Votre demande est annulée.",
  "Reservation.Annuler": "Voulez-vous vraiment annuler cette demande ?",
  "Salles.Capacite": "Capacité min.",
  "Salles.Places": "#1 places",
  "Salles.Indifferent": "Indifférent",
});

// The server knows by the sub-tab that a page is about the teacher who has signed in.
const sousOnglet = (genre) => categorie("SousOnglet", { G: genre });
