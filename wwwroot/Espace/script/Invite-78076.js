"use strict";

// Guests give the password of a tab once in a session.
let GOngletsOuverts = { defi: "", genres: new Set() };

GEspace.porte = (app, onglet) => {
  if (GOngletsOuverts.defi !== app.defi) GOngletsOuverts = { defi: app.defi, genres: new Set() };
  if (!onglet.protege || GOngletsOuverts.genres.has(onglet.genre)) return null;
  const champ = creer("input", { type: "password", class: "champ", required: true, autocomplete: "current-password" });
  const erreur = creer("p", { class: "erreur", role: "alert" });
  const soumettre = async (evenement) => {
    evenement.preventDefault();
    erreur.textContent = "";
    try {
      const reponse = await app.session.appeler("FonctionMotDePasseOngletValide", variable("NumeroGenreOnglet", onglet.genre),
        variable("Challenge", Secret.coder(app.defi, champ.value)));
      if (!Lecture.booleen(reponse, "PARAMETRE", "VALIDE")) {
        erreur.textContent = app.t("MotDePasseIncorrect");
        return champ.select();
      }
      GOngletsOuverts.genres.add(onglet.genre);
      await app.afficher();
    } catch (echec) {
      erreur.replaceChildren(app.panneauEchec(echec));
    }
  };
  return creer("section", { class: "choix" }, creer("h1", {}, onglet.libelle), creer("form", { class: "connexion", submit: soumettre },
    creer("p", {}, app.t("MessageCasMDPPourAccesOnglet")), creer("label", {}, app.t("MotDePasse"), champ), erreur,
    creer("button", { class: "bouton plein" }, app.t("Valider"))));
};
