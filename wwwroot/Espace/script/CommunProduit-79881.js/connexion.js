"use strict";

// Teachers sign in: the server sends a challenge that only their password opens. Answers whether it did.
async function connecter(app, { nom, cle }, motDePasse) {
  const { categorie: enseignant } = app.ressource(cle);
  await app.session.echanger("FonctionIdentificationSecurise", ...demandeEnseignants(app, nom));
  const defi = await demanderDefi(app, nom, enseignant);
  return authentifier(app, defi, trouverSecret(defi, motDePasse), enseignant);
}

// The one that opens the challenge.
const trouverSecret = (defi, ...saisis) =>
  saisis.flatMap(lireMotDePasse).find((secret) => Secret.decoder(defi, secret) !== null);

// What to try, in that order: as it was typed, and without the blanks around it. Who pastes a password from a mail or a
// table brings some along that he does not see.
const lireMotDePasse = (saisi) => [...new Set([saisi, saisi.trim()])];

const demandeEnseignants = (app, nom) => [
  variable("ModeJeton", false),
  variable("AvecPublicationForcee", true),
  ...demandeDeListe(0, nom, reglage(app.reglages, "NumeroGenreRecherche")),
];

async function demanderDefi(app, nom, enseignant) {
  const demande = [enseignant, variable("NomRessource", nom)];
  return Lecture.texte(await app.session.echanger("FonctionConfirmationIdentification", ...demande), "Challenge");
}

// The portal of the school opens the page in a frame, with a token in place of the password: its number came with the
// page, its secret with the frame beside it.
async function connecterParJeton(app) {
  const { ident } = app.ouverture;
  if (!ident || parent === window) return;
  const jeton = await lireJeton(parent.frames[0]);
  const reponse = await app.session.echanger(
    "FonctionIdentificationSecurise",
    variable("ModeJeton", true),
    categorie("Utilisateur", { N: ident }),
  );
  const entre = await authentifier(app, Lecture.texte(reponse, "Challenge"), jeton);
  // Browsers may pass over a step that was put there before anybody has touched the page.
  if (entre) addEventListener("click", poserLeSeuil, { capture: true, once: true });
}

// That frame may still be loading. Without it the visitor signs in by himself.
async function lireJeton(cadre) {
  for (let essai = 0; essai < 50; essai++) {
    try {
      if (cadre.GJeton) return cadre.GJeton;
    } catch {
      return ""; // the frame of another site
    }
    await attendre(100);
  }
  return "";
}

// Phones drop pages that wait, and load them again: in this tab the name is still there, where the browser allows it.
const Identifiant = {
  lire() {
    try {
      return sessionStorage.getItem("identifiant") ?? "";
    } catch {
      return "";
    }
  },
  retenir(nom) {
    try {
      sessionStorage.setItem("identifiant", nom);
    } catch {}
  },
};

const attendre = (duree) => new Promise((reprendre) => setTimeout(reprendre, duree));

async function authentifier(app, defi, secret, ...enseignant) {
  const clair = Secret.decoder(defi, secret);
  if (clair === null) return false;
  const preuve = variable("Challenge", Secret.coder(clair, secret));
  const reponse = await app.session.echanger("FonctionAuthentificationSecurise", ...enseignant, preuve);
  const identification = Lecture.enfant(reponse, "IDENTIFICATION");
  if (!Lecture.booleen(identification, "ISIDENTIFIED")) return false;

  app.session.authentifier(Secret.decoder(Lecture.texte(identification, "Cle"), secret));
  const utilisateur = Lecture.enfant(identification, "Utilisateur");
  const cle = `0-${Lecture.ident(utilisateur)}`;
  const nom = Lecture.texte(utilisateur, "NomComplet") || Lecture.libelle(utilisateur);
  app.utilisateur = { cle, nom, calendriers: Lecture.liste(utilisateur, "ListeCalendriers", "Calendrier") };
  app.noms.set(cle, nom);
  return true;
}

class FormulaireConnexion {
  #listes = new Map(); // of names, by their first letter

  // `connu` is somebody whose session has expired.
  constructor(app, connu, surConnexion) {
    this.app = app;
    this.choisi = connu;
    this.surConnexion = surConnexion;
    const libelle = app.t("Compte.LabelIdentifiant");
    this.nom = connu ? null : this.#champNom(libelle);
    this.motDePasse = html`
      <input type="password" class="champ" required autocomplete="current-password"
        autofocus=${this.nom?.champ.value !== ""}>`;
    this.erreur = html`<p class="erreur" role="alert"></p>`;
    this.bouton = html`<button class="bouton plein">${app.t("SeConnecter")}</button>`;
    this.element = html`
      <form class="carte connexion" onsubmit=${(evenement) => this.soumettre(evenement)}>
        <div>
          ${etiquette(libelle, this.nom?.element ?? html`<strong>${connu.nom}</strong>`)}
          ${this.nom && html`<p class="note" id="indication">${this.indication}</p>`}
        </div>
        ${etiquette(app.t("MotDePasse"), this.motDePasse)}
        ${this.erreur}${this.bouton}
      </form>`;
  }

  #champNom(libelle) {
    const { app } = this;
    const parCode = reglage(app.reglages, "NumeroGenreRecherche") === 0;
    const dansListe = reglage(app.reglages, "SaisieNomDansListe");
    this.indication = (dansListe ? ["Selection"] : ["Saisie", parCode ? "ParCode" : "ParNom"])
      .map((texte) => app.t(`Identification.TexteExplicatif${texte}`))
      .join(" ");
    const choisir = (element) => {
      this.choisi = element;
      this.motDePasse.focus();
      this.motDePasse.select();
    };
    const nom = new ChampRecherche(libelle, "", {
      chercher: (texte) => chercherParNom(texte, dansListe, (debut) => this.#lister(debut)),
      choisir,
      expliquer: (echec) => app.annuaire.expliquer(reglage(app.reglages, "NumeroGenreRecherche"), echec),
    });
    nom.champ.setAttribute("autocomplete", "username");
    nom.champ.setAttribute("aria-describedby", "indication");
    nom.champ.value = Identifiant.lire();
    nom.champ.autofocus = nom.champ.value === "";
    return nom;
  }

  #lister(debut) {
    return retenir(this.#listes, debut, () =>
      this.app.annuaire.demander("FonctionIdentificationSecurise", 0, demandeEnseignants(this.app, debut)),
    );
  }

  async soumettre(evenement) {
    evenement.preventDefault();
    if (this.bouton.ariaDisabled) return;
    this.erreur.textContent = "";
    this.bouton.ariaDisabled = "true";
    try {
      // The page may have waited longer than its session lives.
      const entre = await this.envoyer().catch((echec) => {
        if (echec.cause !== kSession) throw echec;
        return this.app.rouvrir().then(() => this.envoyer());
      });
      if (entre) return this.surConnexion();
      if (entre === null) return this.#proposer();
      this.erreur.textContent = this.app.t("Identification.EchecIdentification") || this.app.t("MotDePasseIncorrect");
      if (!this.choisi) return this.nom.champ.focus(); // nobody has that name
      this.motDePasse.value = "";
      this.motDePasse.focus();
    } catch (echec) {
      this.erreur.textContent = this.app.raison(echec);
    } finally {
      this.bouton.ariaDisabled = null;
    }
  }

  // Answers whether the password is right; null when the name may be that of several, or of somebody else.
  async envoyer() {
    const saisi = this.nom?.champ.value.trim();
    if (this.nom && this.choisi?.nom !== saisi) {
      const trouves = await this.nom.chercher(saisi);
      this.choisi = seulDeCeNom(trouves, saisi);
      if (!this.choisi) return trouves.length > 0 && null;
    }
    const entre = await connecter(this.app, this.choisi, this.motDePasse.value);
    if (entre && this.nom) Identifiant.retenir(this.choisi.nom);
    return entre;
  }

  #proposer() {
    this.erreur.textContent = this.app.t("Identification.TexteExplicatifSelection");
    this.nom.champ.focus();
    this.nom.proposer(this.nom.champ.value.trim());
  }
}

// Behind the first view stands a step of ours: iPhones let no page ask before it is left, and a thumb that goes back
// from the edge of the screen would take along what was written.
function poserLeSeuil() {
  const { href, pathname, hash } = location;
  // An address of the portal opens once, and he may have loaded the page again when he comes back to that step.
  history.replaceState({ seuil: true }, "", Adresse.dePage(pathname) + hash);
  history.pushState(null, "", href);
}

// Who has come back to that step has nothing to lose, or has been asked: he goes on to the page before ours, if any.
function passerLeSeuil() {
  if (!history.state?.seuil) return;
  history.replaceState(null, "");
  history.back();
}

function porteEnseignant(app) {
  app.navigation.classList.toggle("absents", !app.utilisateur);
  passerLeSeuil();
  if (!app.utilisateur) {
    const entrer = () => {
      poserLeSeuil();
      app.afficher();
    };
    return html`
      <section class="entree">
        <h1>${reglage(app.reglages, "EnteteNom")}</h1>
        ${new FormulaireConnexion(app, null, entrer).element}
      </section>`;
  }
  const seDeconnecter = () => {
    Identifiant.retenir("");
    app.recharger();
  };
  const quitter = boutonIcone("sortir", app.t("SeDeconnecter"), () => app.partir(seDeconnecter));
  const guide = Lecture.booleen(app.general, "AvecAide") && Lecture.texte(app.general, "UrlAide");
  const aide =
    /^https?:/.test(guide) &&
    lienIcone("aide", app.t("Commandes.Aide.Actif.Libelle"), guide, { target: "_blank", rel: "noopener" });
  remplir(app.sortie, html`<span class="utilisateur">${app.utilisateur.nom}</span>`, aide, quitter);
  return null;
}

// Those who signed in give their password again, and find their page as it was.
async function redemanderMotDePasse(app) {
  if (!app.utilisateur) return;
  return new Promise((reprendre, abandonner) => {
    const formulaire = new FormulaireConnexion(app, app.utilisateur, () => {
      reprendre();
      fenetre.close();
    });
    const expiree = app.t(app.ouverture.ident ? "SessionExpireePortail" : "SessionExpiree");
    const contenu = html`<div class="fiche"><p>${expiree}</p>${formulaire.element}</div>`;
    const renoncer = () => abandonner(new EchecAppel(kRefus, expiree));
    const fenetre = ouvrirFenetre(app.t("SeConnecter"), app.t("Fermer"), contenu, renoncer);
  });
}
