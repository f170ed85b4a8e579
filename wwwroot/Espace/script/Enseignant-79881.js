"use strict";

// What only teachers have: their account, and rooms that are free.
GEspace.porte = porteEnseignant;
GEspace.vues[1] = { icone: "compte", composer: vueCompte };
GEspace.vues[12] = { icone: "libres", composer: vueSallesLibres, sansRessource: true };

const attendre = (duree) => new Promise((reprendre) => setTimeout(reprendre, duree));

// The main server applies what was entered here: it takes a moment. Answers whether it did within half a minute.
async function envoyerMotDePasse(app, nouveau) {
  const { session } = app;
  if (!Lecture.enfant(await session.appeler("SaisieMotDePasse", variable("MotDePasseNouveau", nouveau)), "Traitement")) return false;
  for (let essai = 0; essai < 30; essai++) {
    if (Lecture.booleen(await session.appeler("FonctionVerifierMotDePasse"), "MotDePasseModifie")) return true;
    await attendre(1000);
  }
  return false;
}

function vueCompte(app) {
  const t = (cle, valeur) => app.t(`Compte.${cle}`, valeur);
  const longueur = Lecture.nombre(app.reglages, "LongueurMotDePasse");
  const champ = (libelle, usage) => creer("input", { type: "password", class: "champ", required: true, autocomplete: usage, "aria-label": t(libelle) });
  const [actuel, nouveau, confirmation] = [champ("LabelMotDePasseActuel", "current-password"), champ("LabelNouveauMotDePasse", "new-password"),
    champ("LabelConfirmNouveauMotDePasse", "new-password")];
  const message = creer("p", { role: "alert" });
  const modifier = async () => {
    if (nouveau.value.length < longueur) return t("Message.LongueurMotDePasse", longueur);
    if (nouveau.value !== confirmation.value) return t("MessagePwdIncoherants");
    const { cle, nom } = app.utilisateur;
    // A challenge that the password opens, as when signing in.
    if (Secret.decoder(await demanderDefi(app, nom, app.ressource(cle).categorie), actuel.value) === null) return t("MessagePwdSaisiInvalide");
    return t(await envoyerMotDePasse(app, nouveau.value) ? "MessageSuccesModificationPwd" : "MessageModificationImpossible");
  };
  const bouton = creer("button", { class: "bouton plein" }, t("LabelBouton"));
  const soumettre = async (evenement) => {
    evenement.preventDefault();
    bouton.disabled = true;
    message.textContent = app.t("VeuillezPatienter");
    message.textContent = await modifier().catch((echec) => echec.message || app.t("MessageErreur"));
    bouton.disabled = false;
  };
  return creer("form", { class: "connexion compte", submit: soumettre },
    [[actuel, "LabelMotDePasseActuel"], [nouveau, "LabelNouveauMotDePasse"], [confirmation, "LabelConfirmNouveauMotDePasse"]]
      .map(([element, libelle]) => creer("label", {}, t(libelle), element)),
    creer("ul", { class: "conseils" }, ["Regle1", "Regle2"].flatMap((regle) => app.liste(`Compte.MotDePasse.${regle}`))
      .map((conseil) => creer("li", {}, conseil.replace("#1", longueur)))),
    message, bouton);
}

// How many rooms are free in each hour of a week; a click tells which.
async function vueSallesLibres(app, _ressource, { s }) {
  const { annee } = app;
  const semaine = Number(s) || annee.semaineCourante;
  const reponse = await app.session.appeler("FonctionSallesLibres", semaines("Domaine", [semaine]));
  const noms = new Map(Lecture.enfants(Lecture.enfant(reponse, "ListeSalles"), "Salle").map((salle) => [salle.getAttribute("N"), Lecture.libelle(salle)]));
  const libres = new Map(Lecture.enfants(Lecture.enfant(reponse, "ListePlaces"), "Place").map((place) => {
    const [numero, idents = ""] = Lecture.libelle(place).split(">");
    return [Number(numero), idents.split("|").filter((ident) => noms.has(ident))];
  }));
  const choix = creer("select", { class: "champ", "aria-label": app.t("Semaine"), change: () => app.aller({ ...Adresse.lire(), s: choix.value }) },
    Array.from({ length: annee.nombreSemaines }, (_, i) =>
      creer("option", { value: i + 1, selected: i + 1 === semaine }, annee.ecrireSemaine(i + 1, app.t("Du"), app.t("Au")))));
  const heure = (place) => `${annee.debuts[place]} – ${annee.fins[Math.min(place + annee.placesParHeure, annee.placesParJour) - 1]}`;
  const montrer = (colonne, place, idents) => ouvrirFenetre(
    `${annee.ecrire(annee.date(semaine, colonne), { weekday: "long", day: "numeric", month: "long" })}, ${heure(place)}`, app.t("Fermer"),
    creer("ul", { class: "fiche" }, idents.map((ident) => creer("li", {}, noms.get(ident)))));
  const cellule = (colonne, place) => {
    const idents = libres.get(colonne * annee.placesParJour + place) ?? [];
    return creer("td", {}, idents.length > 0 ? creer("button", {
      type: "button", class: "bouton nombre", "aria-label": `${idents.length} ${app.t(`SallesLibres.${idents.length > 1 ? "SallesLibres" : "SalleLibre"}`)}`,
      click: () => montrer(colonne, place, idents),
    }, String(idents.length)) : "–");
  };
  const heures = Array.from({ length: Math.ceil(annee.placesParJour / annee.placesParHeure) }, (_, i) => i * annee.placesParHeure);
  return creer("div", { class: "libres" }, choix, creer("table", { class: "tableau" },
    creer("thead", {}, creer("tr", {}, creer("td", {}), annee.joursOuvres.map((_, colonne) =>
      creer("th", { scope: "col" }, annee.ecrire(annee.date(semaine, colonne), { weekday: "short", day: "numeric" }))))),
    creer("tbody", {}, heures.map((place) => creer("tr", {}, creer("th", { scope: "row" }, annee.debuts[place]),
      annee.joursOuvres.map((_, colonne) => cellule(colonne, place)))))));
}
