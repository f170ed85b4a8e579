"use strict";

ouvrirSession(2);

GEspace.ongletInitial = Onglet.promotions;

// Guests give the password of a tab once in a session.
let GOngletsOuverts = { defi: "", genres: new Set() };

GEspace.porte = (app, onglet) => {
  if (GOngletsOuverts.defi !== app.defi) GOngletsOuverts = { defi: app.defi, genres: new Set() };
  if (!onglet.protege || GOngletsOuverts.genres.has(onglet.genre)) return null;

  const champ = html`<input type="password" class="champ" required autocomplete="current-password">`;
  const erreur = html`<p class="erreur" role="alert"></p>`;
  const essayer = async () => {
    const reponse = await app.session.appeler(
      "FonctionMotDePasseOngletValide",
      variable("NumeroGenreOnglet", onglet.genre),
      variable("Challenge", Secret.coder(app.defi, champ.value)),
    );
    if (Lecture.booleen(reponse, "PARAMETRE", "VALIDE")) {
      GOngletsOuverts.genres.add(onglet.genre);
      return app.afficher();
    }
    erreur.textContent = app.t("MotDePasseIncorrect");
    champ.select();
  };
  const soumettre = (evenement) => {
    evenement.preventDefault();
    erreur.textContent = "";
    essayer().catch((echec) => erreur.replaceChildren(app.panneauEchec(echec)));
  };
  return html`
    <section class="entree">
      <h1>${onglet.libelle}</h1>
      <form class="carte connexion" onsubmit=${soumettre}>
        <p>${app.t("MessageCasMDPPourAccesOnglet")}</p>
        ${etiquette(app.t("MotDePasse"), champ)}
        ${erreur}
        <button class="bouton plein">${app.t("Valider")}</button>
      </form>
    </section>`;
};
