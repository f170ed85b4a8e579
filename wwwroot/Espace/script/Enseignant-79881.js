"use strict";

ouvrirSession(0);

// What only teachers have: their account, and rooms that are free.
GEspace.preparer = connecterParJeton;
GEspace.porte = porteEnseignant;
GEspace.vues[1] = { icone: "compte", composer: vueCompte };
GEspace.vues[12] = { icone: "libres", composer: vueSallesLibres, sansRessource: true };

// The main server applies what was entered here: it takes a moment. Answers whether it did within half a minute.
async function envoyerMotDePasse({ session }, nouveau) {
  const reponse = await session.appeler("SaisieMotDePasse", variable("MotDePasseNouveau", nouveau));
  if (!Lecture.enfant(reponse, "Traitement")) return false;
  for (let essai = 0; essai < 30; essai++) {
    if (Lecture.booleen(await session.appeler("FonctionVerifierMotDePasse"), "MotDePasseModifie")) return true;
    await attendre(1000);
  }
  return false;
}

function vueCompte(app) {
  const t = (cle, valeur) => app.t(`Compte.${cle}`, valeur);
  const longueur = Lecture.nombre(app.reglages, "LongueurMotDePasse");
  const champ = (usage) => html`<input type="password" class="champ" required autocomplete=${usage}>`;
  const [actuel, nouveau, confirmation] = ["current-password", "new-password", "new-password"].map(champ);
  const message = html`<p role="alert"></p>`;
  const bouton = html`<button class="bouton plein">${t("LabelBouton")}</button>`;

  const modifier = async () => {
    if (nouveau.value.length < longueur) return t("Message.LongueurMotDePasse", longueur);
    if (nouveau.value !== confirmation.value) return t("MessagePwdIncoherants");
    const { cle, nom } = app.utilisateur;
    // A challenge that the password opens, as when signing in.
    const defi = await demanderDefi(app, nom, app.ressource(cle).categorie);
    if (Secret.decoder(defi, actuel.value) === null) return t("MessagePwdSaisiInvalide");
    const modifie = await envoyerMotDePasse(app, nouveau.value);
    return t(modifie ? "MessageSuccesModificationPwd" : "MessageModificationImpossible");
  };
  const soumettre = async (evenement) => {
    evenement.preventDefault();
    bouton.disabled = true;
    message.textContent = app.t("VeuillezPatienter");
    message.textContent = await modifier().catch((echec) => echec.message || app.t("MessageErreur"));
    bouton.disabled = false;
  };
  const conseils = ["Regle1", "Regle2"].flatMap((regle) => app.liste(`Compte.MotDePasse.${regle}`));
  return html`
    <form class="connexion compte" onsubmit=${soumettre}>
      <label>${t("LabelMotDePasseActuel")}${actuel}</label>
      <label>${t("LabelNouveauMotDePasse")}${nouveau}</label>
      <label>${t("LabelConfirmNouveauMotDePasse")}${confirmation}</label>
      <ul class="conseils">${conseils.map((conseil) => html`<li>${conseil.replace("#1", longueur)}</li>`)}</ul>
      ${message}${bouton}
    </form>`;
}

// How many rooms are free in each hour of a week; a click tells which.
async function vueSallesLibres(app, _ressource, { s }) {
  const { annee } = app;
  const semaine = Number(s) || annee.semaineCourante;
  const reponse = await app.session.appeler("FonctionSallesLibres", semaines("Domaine", [semaine]));
  const salles = Lecture.enfants(Lecture.enfant(reponse, "ListeSalles"), "Salle");
  const noms = new Map(salles.map((salle) => [salle.getAttribute("N"), Lecture.libelle(salle)]));
  const libres = new Map(Lecture.enfants(Lecture.enfant(reponse, "ListePlaces"), "Place").map((place) => {
    const [numero, idents = ""] = Lecture.libelle(place).split(">");
    return [Number(numero), idents.split("|").filter((ident) => noms.has(ident))];
  }));

  const montrer = (colonne, place, idents) => {
    const fin = Math.min(place + annee.placesParHeure, annee.placesParJour) - 1;
    const liste = html`<ul class="fiche">${idents.map((ident) => html`<li>${noms.get(ident)}</li>`)}</ul>`;
    const titre = `${annee.ecrireJour(annee.date(semaine, colonne))}, ${annee.heures(place, fin)}`;
    ouvrirFenetre(titre, app.t("Fermer"), liste);
  };
  const cellule = (colonne, place) => {
    const idents = libres.get(colonne * annee.placesParJour + place) ?? [];
    if (idents.length === 0) return html`<td>–</td>`;
    const libelle = `${idents.length} ${app.t(`SallesLibres.${idents.length > 1 ? "SallesLibres" : "SalleLibre"}`)}`;
    const ouvrir = () => montrer(colonne, place, idents);
    return html`
      <td>
        <button type="button" class="bouton nombre" aria-label=${libelle} onclick=${ouvrir}>${idents.length}</button>
      </td>`;
  };
  const ligne = (place) => html`
    <tr>
      <th scope="row">${annee.debuts[place]}</th>
      ${annee.joursOuvres.map((_, colonne) => cellule(colonne, place))}
    </tr>`;

  const choix = choixSemaine(app, (voulue) => app.aller({ ...Adresse.lire(), s: voulue }));
  choix.className = "champ";
  choix.value = semaine;
  const jours = annee.joursOuvres.map((_, colonne) =>
    annee.ecrire(annee.date(semaine, colonne), "jourC n"));
  const heures = Math.ceil(annee.placesParJour / annee.placesParHeure);
  const lignes = Array.from({ length: heures }, (_, heure) => ligne(heure * annee.placesParHeure));
  return html`<div class="libres">${choix}${tableau(["", ...jours], lignes)}</div>`;
}
