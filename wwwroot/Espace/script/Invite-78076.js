"use strict";

ouvrirSession(2);

GEspace.ongletInitial = Onglet.promotions;

// Guests give the password of a tab once: the page tells it to the sessions that follow.
const GMotsDePasse = new Map(); // by tab
GEspace.estEntre = () => GMotsDePasse.size > 0;

async function ouvrirOnglet(app, genre, motDePasse) {
  const reponse = await app.session.echanger(
    "FonctionMotDePasseOngletValide",
    variable("NumeroGenreOnglet", genre),
    variable("Challenge", Secret.coder(app.defi, motDePasse)),
  );
  const valide = Lecture.booleen(reponse, "PARAMETRE", "VALIDE");
  if (valide) GMotsDePasse.set(genre, motDePasse);
  else GMotsDePasse.delete(genre);
  return valide;
}

GEspace.retablir = async (app) => {
  for (const [genre, motDePasse] of [...GMotsDePasse]) {
    if (!(await ouvrirOnglet(app, genre, motDePasse))) app.afficher(); // the school has changed it
  }
};

GEspace.porte = (app, onglet) => {
  if (!onglet.protege || GMotsDePasse.has(onglet.genre)) return null;

  const champ = html`<input type="password" class="champ" required autocomplete="current-password" autofocus>`;
  const erreur = html`<p class="erreur" role="alert"></p>`;
  const essayer = async () => {
    await app.session.ranimer();
    for (const motDePasse of lireMotDePasse(champ.value)) {
      if (await ouvrirOnglet(app, onglet.genre, motDePasse)) return app.afficher();
    }
    erreur.textContent = app.t("MotDePasseIncorrect");
    champ.select();
  };
  const soumettre = (evenement) => {
    evenement.preventDefault();
    erreur.textContent = "";
    essayer().catch((echec) => (erreur.textContent = app.raison(echec)));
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
