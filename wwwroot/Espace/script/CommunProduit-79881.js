"use strict";

// The pages of all spaces: who is shown, which week, which course stands in the address after "#".

// Numbers of the tabs in the settings. Those of resources hold timetables; the others are views of their own.
const kMesDonnees = 0;
const kGenreDOnglet = { 2: 0, 3: 1, 4: 2, 5: 3 };
const kOngletDeGenre = [2, 3, 4, 5, 3, 3];
const kEmploisDuTemps = [kMesDonnees, 2, 3, 4, 5];

// What the script of a space changes.
const GEspace = {
  page: null, // shows something else than timetables
  seul: false, // one timetable, without a way to others
  preparer: async () => {}, // before the first page is shown
  porte: null, // the form that stands before a tab, if any
  ongletPersonnel: kMesDonnees, // the tab of those who signed in
  // Whose timetable the page was opened for, by the tab and the Ident that it tells.
  ressourceOuverte: () => undefined,
  couleurs: (app) => ["CouleurFond", "CouleurTexte"].map((nom) => Lecture.texte(app.reglages, nom)),
  // By the number of their sub-tab.
  vues: {
    11: { icone: "debut", composer: vueDebutDesCours },
    14: { icone: "absences", composer: vueReleveAbsences },
  },
};

// The script of each space calls this: the settings are on their way while the page is still loading.
function ouvrirSession(espace) {
  GEspace.session = new Session(espace);
  GEspace.reglages = GEspace.session.ouvrir();
  GEspace.reglages.catch(() => {}); // told once there is a page
}

const Adresse = {
  lire: () => Object.fromEntries(new URLSearchParams(location.hash.slice(1))),
  ecrire: (parties) => `#${new URLSearchParams(Object.entries(parties).filter(([, valeur]) => valeur !== undefined))}`,
};

const parPosition = (a, b) => Lecture.nombre(a, "Position") - Lecture.nombre(b, "Position");

const lireOnglets = (parent) =>
  Lecture.enfants(parent, "Onglet")
    .sort(parPosition)
    .map((onglet) => ({
      genre: Lecture.genre(onglet),
      libelle: Lecture.texte(onglet, "Libelle"),
      protege: Lecture.booleen(onglet, "AvecMotDePasse"),
      sousOnglets: lireOnglets(onglet),
    }));

class Application {
  constructor(ouverture) {
    this.ouverture = ouverture;
    this.session = GEspace.session;
    this.session.renouveler = () => this.renouveler();
    this.listes = new Map();
    this.noms = new Map();
    this.utilisateur = null;
    this.contenu = html`<main></main>`;
  }

  async demarrer() {
    const page = html`<div class="page" aria-busy="true"></div>`;
    document.getElementById("div").append(page, Annonce.zone);
    try {
      this.lireReglages(await GEspace.reglages);
      if (GEspace.page) return page.append(...GEspace.page(this));
      await GEspace.preparer(this);
      page.append(this.bandeau(), this.contenu);
      addEventListener("popstate", () => this.afficher());
      await this.afficher();
    } catch (echec) {
      page.append(this.panneauEchec(echec));
    } finally {
      page.removeAttribute("aria-busy");
    }
  }

  lireReglages(racine) {
    this.racine = racine;
    this.textes = new Map(); // lists have several of one name
    for (const texte of Lecture.enfant(racine, "Traductions")?.children ?? []) {
      this.textes.set(texte.tagName, [...(this.textes.get(texte.tagName) ?? []), texte.textContent]);
    }
    this.general = Lecture.enfant(racine, "ParametreGeneral");
    if (!this.general) throw new EchecAppel(kRefus, "Cet espace n'est pas publié.");
    this.reglages = Lecture.enfant(racine, "Espace");
    this.etablissement = Lecture.texte(racine, "Divers", "NomEtablissement");
    this.defi = Lecture.texte(racine, "ChallengeBis");
    this.annee = new Annee(this.general, {
      jours: this.liste("ListeDeJours"),
      joursCourts: this.liste("ListeDeJoursC"),
      mois: this.liste("ListeDeMois"),
      moisCourts: this.liste("ListeMoisCourt"),
    });
    this.onglets = this.lireOnglets();
    this.colorer(...GEspace.couleurs(this));
  }

  colorer(fond, texte) {
    if (!fond || !texte) return;
    const teinte = eclaircir(fond, 0.7);
    document.documentElement.style.setProperty("--teinte", teinte);
    document.documentElement.style.setProperty("--accent", encreLisible(texte, teinte));
  }

  // The text of that key, with what "#1" stands for.
  t(cle, valeur = "") {
    return this.liste(cle).join("").replace("#1", valeur);
  }
  liste(cle) {
    return this.textes?.get(cle) ?? [];
  }

  reglagesRessource(genre) {
    return Lecture.enfants(this.racine, "Ressource").find((ressource) => Lecture.genre(ressource) === genre);
  }

  // The tabs of which this client knows a view.
  lireOnglets() {
    const onglets = lireOnglets(this.reglages);
    const emplois = onglets.filter(({ genre }) => kEmploisDuTemps.includes(genre));
    // The settings of phones know no sub-tabs: their views stand beside the timetables that they belong to.
    const vues = onglets.filter(({ genre }) => genre in GEspace.vues);
    if (vues.length > 0) emplois[0].sousOnglets = [{ ...emplois[0] }, ...vues];
    return emplois.filter((onglet) => this.sousOnglets(onglet).length > 0);
  }
  sousOnglets(onglet) {
    const sousOnglets = onglet.sousOnglets.length > 0 ? onglet.sousOnglets : [onglet];
    return sousOnglets.filter(({ genre }) => kEmploisDuTemps.includes(genre) || genre in GEspace.vues);
  }

  bandeau() {
    const lien = ({ genre, libelle }) =>
      html`<a href=${Adresse.ecrire({ o: genre })} data-onglet=${genre}>${libelle}</a>`;
    this.navigation = html`
      <nav class="onglets" aria-label=${document.title} hidden=${this.onglets.length < 2 || GEspace.seul}>
        ${this.onglets.map(lien)}
      </nav>`;
    this.sortie = html`<span class="sortie"></span>`;
    return html`
      <header class="bandeau">
        <div class="titre">
          <div>
            <a class="etablissement" href="/?FD=1">${this.etablissement}</a>
            <span class="espace">${Lecture.texte(this.reglages, "EnteteNom")}</span>
          </div>
          ${this.sortie}
        </div>
        ${this.navigation}
      </header>`;
  }

  // To what else the tab shows of the same person.
  liensVues(onglet, ressource, courant) {
    const lien = ({ genre, libelle }) => {
      const vue = GEspace.vues[genre];
      const adresse = Adresse.ecrire({ o: onglet.genre, r: ressource?.cle, v: vue && genre });
      return html`
        <a class="bouton lien" href=${adresse} title=${libelle} aria-label=${libelle}>
          ${icone(vue?.icone ?? "emploi")}<span>${libelle}</span>
        </a>`;
    };
    const autres = this.sousOnglets(onglet).filter(({ genre }) =>
      genre !== courant.genre && (ressource || !GEspace.vues[genre] || GEspace.vues[genre].sansRessource));
    return html`<div class="outils">${autres.map(lien)}</div>`;
  }

  // Follows a link of ours: the browser's "back" button returns from there.
  aller(parties) {
    history.pushState({ interne: true }, "", Adresse.ecrire(parties));
    return this.afficher();
  }

  async afficher() {
    const adresse = Adresse.lire();
    const onglet = this.ongletDe(adresse);
    for (const lien of this.navigation.children) {
      if (Number(lien.dataset.onglet) !== onglet.genre) lien.removeAttribute("aria-current");
      else {
        lien.setAttribute("aria-current", "page");
        requestAnimationFrame(() => lien.scrollIntoView({ block: "nearest", inline: "nearest" }));
      }
    }
    const porte = GEspace.porte?.(this, onglet);
    if (porte) return this.montrer(porte);

    const ressource = this.ressourceDe(adresse, onglet);
    const sousOnglets = this.sousOnglets(onglet);
    const sousOnglet = sousOnglets.find(({ genre }) => genre === Number(adresse.v)) ?? sousOnglets[0];
    const vue = GEspace.vues[sousOnglet.genre];
    if (vue && (ressource || vue.sansRessource)) {
      return this.montrer(await this.essayer(() => this.composerVue(vue, onglet, sousOnglet, ressource, adresse)));
    }
    if (!ressource) return this.montrer(await this.essayer(() => vueChoix(this, onglet, sousOnglet)));
    if (this.emploi?.ressource.cle !== ressource.cle || !this.emploi.element.isConnected) {
      this.emploi = new VueEmploiDuTemps(this, onglet, sousOnglet, ressource);
      this.montrer(this.emploi.element);
    }
    return this.emploi.afficher(adresse);
  }

  async composerVue(vue, onglet, sousOnglet, ressource, adresse) {
    const titre = vue.sansRessource ? sousOnglet.libelle : await this.nomDe(ressource);
    return html`
      <section class="vue">
        <div class="entete"><h1>${titre}</h1>${this.liensVues(onglet, ressource, sousOnglet)}</div>
        ${await vue.composer(this, ressource, adresse)}
      </section>`;
  }

  // Those who come from another page of ours go on reading at the title.
  montrer(element) {
    document.querySelectorAll("dialog").forEach((fenetre) => fenetre.close()); // they belong to what goes away
    const suite = this.contenu.hasChildNodes();
    this.contenu.replaceChildren(element);
    const titre = element.querySelector("h1");
    titre?.setAttribute("tabindex", "-1");
    if (suite) titre?.focus({ preventScroll: true });
  }

  async essayer(composer) {
    try {
      return await composer();
    } catch (echec) {
      return this.panneauEchec(echec);
    }
  }

  panneauEchec(echec) {
    if (!(echec instanceof EchecAppel)) console.error(echec);
    const raisons = {
      [kReseau]: "Le site ne répond pas. Vérifiez votre connexion, puis réessayez.",
      [kRefus]: echec.message,
    };
    const texte = raisons[echec.cause] || this.t("MessageErreurPage") || "Une erreur s'est produite.";
    return panneauMessage(texte, this.t("Actualiser") || "Actualiser", () => location.reload());
  }

  ongletDe({ o, r }) {
    const cle = r ?? this.ouverture.ressource;
    const genre = Number(o ?? (cle && kOngletDeGenre[cle.split("-")[0]]));
    return this.onglets.find((onglet) => onglet.genre === genre) ?? this.onglets[0];
  }

  // Kind and Ident: "1-12" is a class.
  ressource(cle) {
    const [genre, ident] = cle.split("-").map(Number);
    return { cle, genre, ident, categorie: categorie("RessourceInternet", { G: genre, N: ident }) };
  }

  ressourceDe({ r }, onglet) {
    const { ressource } = this.ouverture;
    const ouverte = ressource && kOngletDeGenre[ressource.split("-")[0]] === onglet.genre && ressource;
    const sienne = onglet.genre === GEspace.ongletPersonnel && this.utilisateur?.cle;
    const cle = r || ouverte || sienne;
    return cle ? this.ressource(cle) : null;
  }

  async nomDe(ressource) {
    if (!this.noms.has(ressource.cle)) {
      const reponse = await this.session.appeler("FonctionDomaineDePresence", ressource.categorie);
      this.noms.set(ressource.cle, Lecture.libelle(Lecture.enfant(reponse, "INFOSRESSOURCE", "RessourceInternet")));
    }
    return this.noms.get(ressource.cle);
  }

  // Few enough to be looked through, or meant to be.
  estParcourable(genre) {
    return genre === 1 || genre === 3 || Lecture.booleen(this.reglagesRessource(genre), "SaisieNomDansListe");
  }

  // Those of that kind whose name matches. The server is asked once for each first letter, or once for all.
  async chercher(genre, texte) {
    const parcourable = this.estParcourable(genre);
    if (!texte && !parcourable) return [];
    const debut = parcourable ? "*" : texte[0].toLowerCase();
    const cle = `${genre}${debut}`;
    if (!this.listes.has(cle)) {
      // By code, by name or by long label, whichever the school put first.
      const [premiere] = Lecture.enfants(this.reglagesRessource(genre), "Recherche").sort(parPosition);
      const demande = demandeDeListe(genre, debut, premiere ? Lecture.genre(premiere) : 1);
      this.listes.set(cle, this.demanderListe("FonctionRenvoyerListeDeRessource", genre, demande));
      this.listes.get(cle).catch(() => this.listes.delete(cle));
    }
    const voulu = simplifier(texte);
    const correspond = parcourable
      ? (nom) => ` ${simplifier(nom)}`.includes(` ${voulu}`)
      : (nom) => simplifier(nom).startsWith(voulu);
    return (await this.listes.get(cle)).filter(({ nom }) => correspond(nom));
  }

  async demanderListe(fonction, genre, demande) {
    const reponse = await this.session.appeler(fonction, ...demande);
    const [noms, idents] = ["Nom", "Numero"].map((nom) => Lecture.texte(reponse, "ListeRessources", nom).split("!!"));
    const elements = noms.map((nom, i) => ({ nom, cle: `${genre}-${idents[i]}` })).filter(({ nom }) => nom);
    elements.forEach(({ nom, cle }) => this.noms.set(cle, nom));
    return genre === 2 ? elements.sort((a, b) => a.nom.localeCompare(b.nom)) : elements;
  }

  champRecherche(onglet) {
    const genre = kGenreDOnglet[onglet.genre];
    const indication =
      Lecture.texte(this.reglagesRessource(genre), "MessageRecherche") || this.t("MessageAideALaRecherche");
    return new ChampRecherche(onglet.libelle, indication, (texte) => this.chercher(genre, texte),
      ({ cle }) => this.aller({ s: Adresse.lire().s, r: cle }));
  }

  // Visitors do not notice it; those who signed in give their password again and find their page as it was.
  async renouveler() {
    this.defi = Lecture.texte(await this.session.ouvrir(), "ChallengeBis");
    if (this.utilisateur) await redemanderMotDePasse(this);
  }
}

const demandeDeListe = (genre, debut, recherche) => [
  variable("GenreRecherche", recherche, { G: recherche }),
  variable("GenreRessource", genre),
  variable("NomRessource", debut),
  variable("PourRessource", false),
];

// Nobody chosen yet: a field, and the names when they can be looked through.
async function vueChoix(app, onglet, sousOnglet) {
  const elements = await app.chercher(kGenreDOnglet[onglet.genre], "");
  const lien = ({ nom, cle }) =>
    html`<li><a href=${Adresse.ecrire({ r: cle })} title=${app.t("AccederEmploiDuTemps", nom)}>${nom}</a></li>`;
  return html`
    <section class="choix">
      <div class="entete"><h1>${onglet.libelle}</h1>${app.liensVues(onglet, null, sousOnglet)}</div>
      ${app.champRecherche(onglet).element}
      <ul class="noms">${elements.map(lien)}</ul>
    </section>`;
}

// When each subject begins and ends.
async function vueDebutDesCours(app, ressource) {
  const { annee } = app;
  const options = { AvecDetailSeance: false, AvecTdOption: true, AvecPromotion: true, AvecLien: false };
  const variables = Object.entries(options).map(([nom, valeur]) => variable(nom, valeur));
  const reponse = await app.session.appeler("FonctionDateDebutCours", ressource.categorie, ...variables);
  const elements = Lecture.enfants(reponse, "Element");
  if (elements.length === 0) return html`<p class="vide">${app.t("DebutDesCours.AucunCours")}</p>`;

  const seance = (semaine, place, placeFin) => html`
    <td>
      ${annee.ecrire(annee.date(semaine, annee.colonne(place)), "n moisC")}
      <span class="heures">${annee.heures(place, placeFin)}</span>
    </td>`;
  const ligne = (element) => {
    const [nom, ...nombres] = Lecture.libelle(element).split("?!");
    const [semaine, place, placeFin, , derniereSemaine, dernierePlace, dernierePlaceFin] = nombres.map(Number);
    return html`
      <tr>
        <th scope="row">${nom}</th>
        ${seance(semaine, place, placeFin)}${seance(derniereSemaine, dernierePlace, dernierePlaceFin)}
        <td>${Lecture.texte(element, "NbSeances")}</td>
      </tr>`;
  };
  const titres = ["Matiere", "PremiereSeance", "DerniereSeance", "NbSeancesTitre"];
  elements.sort((a, b) => Lecture.libelle(a).localeCompare(Lecture.libelle(b)));
  return tableau(titres.map((titre) => app.t(`DebutDesCours.Titre.${titre}`)), elements.map(ligne));
}

// The absences of a student in this year, with what was missed of each subject.
async function vueReleveAbsences(app, ressource) {
  const { annee } = app;
  const reponse = await app.session.appeler("PageReleveAbsence", ressource.categorie);
  const absences = Lecture.enfants(Lecture.enfant(reponse, "ListeAbsences"), "Absence");
  if (absences.length === 0) return html`<p class="vide">${app.t("MessageAucuneDonneeExistante")}</p>`;

  const jour = (semaine, place) =>
    annee.ecrire(annee.date(semaine, annee.colonne(place)), "n moisC");
  const duree = (places) => {
    const minutes = Math.round((places * 60) / annee.placesParHeure);
    return `${Math.floor(minutes / 60)}${app.t("SeparateurHeures")}${String(minutes % 60).padStart(2, "0")}`;
  };
  const ligne = (absence) => {
    const [semaine, place, semaineFin, placeFin, reglee] = Lecture.libelle(absence).split("|");
    const jours = new Set([jour(semaine, place), jour(semaineFin, placeFin)]);
    const matieres = Lecture.enfants(absence, "Matiere").map((matiere) => Lecture.libelle(matiere).split("|"));
    return html`
      <tr>
        <th scope="row">${[...jours].join(" – ")}<span class="heures">${annee.heures(place, placeFin)}</span></th>
        <td>${matieres.map(([nom, , manque]) => html`<div>${nom} : ${duree(manque)}</div>`)}</td>
        <td>${app.t(reglee === "true" ? "Oui" : "Non")}</td>
      </tr>`;
  };
  const titres = ["Date", "HeuresCoursManques", "Justifiee"].map((titre) => app.t(`Absence.${titre}`));
  return tableau(titres, absences.map(ligne));
}

const tableau = (titres, lignes) => html`
  <table class="tableau">
    <thead><tr>${titres.map((titre) => (titre ? html`<th scope="col">${titre}</th>` : html`<td></td>`))}</tr></thead>
    <tbody>${lignes}</tbody>
  </table>`;

// Teachers sign in: the server sends a challenge that only their password opens. Answers whether it did.
async function connecter(app, { nom, cle }, motDePasse) {
  const { categorie: enseignant } = app.ressource(cle);
  await app.session.echanger("FonctionIdentificationSecurise", ...demandeEnseignants(app, nom));
  return authentifier(app, await demanderDefi(app, nom, enseignant), motDePasse, enseignant);
}

const demandeEnseignants = (app, nom) => [
  variable("ModeJeton", false),
  variable("AvecPublicationForcee", true),
  ...demandeDeListe(0, nom, Lecture.nombre(app.reglages, "NumeroGenreRecherche")),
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
    "FonctionIdentificationSecurise", variable("ModeJeton", true), categorie("Utilisateur", { N: ident }));
  await authentifier(app, Lecture.texte(reponse, "Challenge"), jeton);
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
  const cle = `0-${utilisateur.getAttribute("N")}`;
  app.utilisateur = { cle, nom: Lecture.texte(utilisateur, "NomComplet") || Lecture.libelle(utilisateur) };
  app.noms.set(cle, app.utilisateur.nom);
  return true;
}

class FormulaireConnexion {
  // `connu` is somebody whose session has expired.
  constructor(app, connu, surConnexion) {
    this.app = app;
    this.choisi = connu;
    this.surConnexion = surConnexion;
    const libelle = app.t("Identification.Identifiant");
    this.nom = connu ? null : this.#champNom(libelle);
    this.motDePasse = html`
      <input type="password" class="champ" required autocomplete="current-password" autofocus=${connu !== null}>`;
    this.erreur = html`<p class="erreur" role="alert"></p>`;
    this.bouton = html`<button class="bouton plein">${app.t("SeConnecter")}</button>`;
    this.element = html`
      <form class="connexion" onsubmit=${(evenement) => this.soumettre(evenement)}>
        <label>${libelle}${this.nom?.element ?? html`<strong>${connu.nom}</strong>`}</label>
        <label>${app.t("MotDePasse")}${this.motDePasse}</label>
        ${this.erreur}${this.bouton}
      </form>`;
  }

  #champNom(libelle) {
    const parCode = Lecture.nombre(this.app.reglages, "NumeroGenreRecherche") === 0;
    const indication = ["Saisie", parCode ? "ParCode" : "ParNom"]
      .map((texte) => this.app.t(`Identification.TexteExplicatif${texte}`))
      .join(" ");
    const choisir = (element) => {
      this.choisi = element;
      this.motDePasse.focus();
    };
    const nom = new ChampRecherche(libelle, indication, (texte) => this.chercher(texte), choisir);
    nom.champ.setAttribute("autocomplete", "username");
    return nom;
  }

  async chercher(texte) {
    if (!texte) return [];
    return this.app.demanderListe("FonctionIdentificationSecurise", 0, demandeEnseignants(this.app, texte));
  }

  async soumettre(evenement) {
    evenement.preventDefault();
    this.erreur.textContent = "";
    this.bouton.disabled = true;
    try {
      // The page may have waited longer than its session lives.
      const entre = await this.envoyer().catch((echec) => {
        if (echec.cause !== kSession) throw echec;
        return this.app.session.ouvrir().then(() => this.envoyer());
      });
      if (entre) return this.surConnexion();
      this.erreur.textContent = this.app.t("Identification.EchecIdentification") || this.app.t("MotDePasseIncorrect");
      this.motDePasse.value = "";
      this.motDePasse.focus();
    } catch (echec) {
      this.erreur.replaceChildren(this.app.panneauEchec(echec));
    } finally {
      this.bouton.disabled = false;
    }
  }

  async envoyer() {
    const saisi = this.nom?.champ.value.trim();
    if (this.nom && this.choisi?.nom !== saisi) {
      const trouves = await this.chercher(saisi);
      const exact = trouves.find(({ nom }) => simplifier(nom) === simplifier(saisi));
      this.choisi = exact ?? (trouves.length === 1 ? trouves[0] : null);
    }
    return this.choisi !== null && connecter(this.app, this.choisi, this.motDePasse.value);
  }
}

function porteEnseignant(app) {
  app.navigation.hidden = !app.utilisateur || app.onglets.length < 2;
  if (!app.utilisateur) {
    return html`
      <section class="entree">
        <h1>${Lecture.texte(app.reglages, "EnteteNom")}</h1>
        ${new FormulaireConnexion(app, null, () => app.afficher()).element}
      </section>`;
  }
  const quitter = boutonIcone("sortir", app.t("SeDeconnecter"), () => location.reload());
  app.sortie.replaceChildren(html`<span class="utilisateur">${app.utilisateur.nom}</span>`, quitter);
  return null;
}

function redemanderMotDePasse(app) {
  return new Promise((reprendre, abandonner) => {
    const formulaire = new FormulaireConnexion(app, app.utilisateur, () => {
      reprendre();
      fenetre.close();
    });
    const fenetre = ouvrirFenetre(app.t("SeConnecter"), app.t("Fermer"), formulaire.element, () =>
      abandonner(new EchecAppel(kRefus, app.t("MessageErreurPage"))));
  });
}

// One week of somebody: a list of days on phones, a table on wider screens and on paper.
const kLarge = matchMedia("(min-width: 700px)");
const kFraicheur = 5 * 60 * 1000;

class VueEmploiDuTemps {
  #semaines = new Map(); // what is known of them, by number
  #nommee = null;

  constructor(app, onglet, sousOnglet, ressource) {
    this.app = app;
    this.ressource = ressource;
    const cherchable = !GEspace.seul && onglet.genre !== GEspace.ongletPersonnel;
    this.nom = html`<h1 class=${cherchable && "annonce"}></h1>`;
    this.recherche = cherchable ? app.champRecherche(onglet) : null;
    this.recherche?.champ.addEventListener("blur", () => this.#montrerNom());
    this.groupes = html`<nav class="groupes" aria-label=${app.t("Fenetre.Promotion.Titre")} hidden></nav>`;
    this.corps = html`<div class="semaine"></div>`;
    this.precedente = boutonIcone("precedent", app.t("SemainePrecedente"), () => this.#changer(this.semaine - 1));
    this.suivante = boutonIcone("suivant", app.t("SemaineSuivante"), () => this.#changer(this.semaine + 1));
    this.choix = choixSemaine(app, (semaine) => this.#changer(semaine));
    this.element = html`
      <section class="emploi">
        <div class="nom">${this.nom}${this.recherche?.element}</div>
        ${this.#outils(app.liensVues(onglet, ressource, sousOnglet))}
        <div class="semaines">${this.precedente}${this.choix}${this.suivante}</div>
        ${this.groupes}${this.corps}
      </section>`;
    kLarge.addEventListener("change", () => this.#dessiner());
  }

  #outils(liens) {
    const { app, ressource } = this;
    const libelle = app.t("TelechargementKrTFormatICal.Hint"); // spaces for phones have no texts for it
    if (libelle && Lecture.booleen(app.reglagesRessource(ressource.genre), "AvecExportICAL")) {
      liens.append(boutonIcone("agenda", libelle, () => ouvrirAgenda(app, ressource)));
    }
    liens.append(boutonIcone("imprimer", app.t("Imprimer"), () => print()));
    return liens;
  }

  async #nommer() {
    this.nom.textContent = await this.app.nomDe(this.ressource).catch(() => "");
    document.title = [this.nom.textContent, this.app.etablissement].filter(Boolean).join(" – ");
    this.#montrerNom();
    if ([1, 4, 5].includes(this.ressource.genre) && !GEspace.seul) await this.#proposerGroupes().catch(() => {});
  }

  #montrerNom() {
    const champ = this.recherche?.champ;
    if (champ && document.activeElement !== champ) champ.value = this.nom.textContent;
  }

  // A class, and the groups into which its students are split.
  async #proposerGroupes() {
    const reponse = await this.app.session.appeler(
      "FonctionListeDeTDEtOptionDuDiplome", this.ressource.categorie, variable("GenreRecherche", 1, { G: 1 }));
    const groupes = [...reponse.getElementsByTagName("Ressource")];
    this.groupes.replaceChildren(...groupes.map((groupe) => {
      const cle = `${Lecture.genre(groupe)}-${groupe.getAttribute("N")}`;
      this.app.noms.set(cle, Lecture.libelle(groupe));
      const suivre = (evenement) => {
        evenement.preventDefault();
        this.app.aller({ s: Adresse.lire().s, r: cle });
      };
      return html`
        <a href=${Adresse.ecrire({ r: cle })} onclick=${suivre} aria-current=${cle === this.ressource.cle && "true"}>
          ${Lecture.libelle(groupe)}
        </a>`;
    }));
    this.groupes.hidden = groupes.length < 2;
  }

  #changer(semaine) {
    this.app.aller({ ...Adresse.lire(), s: semaine, c: undefined });
  }

  async afficher({ s, c }) {
    const { annee } = this.app;
    const semaine = Math.min(Math.max(Number(s) || annee.semaineCourante, 1), annee.nombreSemaines);
    if (semaine !== this.semaine || this.echec) {
      this.semaine = semaine;
      this.choix.value = semaine;
      this.precedente.disabled = semaine === 1;
      this.suivante.disabled = semaine === annee.nombreSemaines;
      this.corps.setAttribute("aria-busy", "true");
      const resultat = this.#charger(semaine).catch((echec) => echec);
      this.#nommee ??= this.#nommer(); // who it is can come second
      const cours = await resultat;
      if (semaine !== this.semaine) return; // somebody went on in the meantime
      this.corps.removeAttribute("aria-busy");
      this.echec = cours instanceof Error ? cours : null;
      this.cours = this.echec ? [] : cours;
      this.#dessiner();
      Annonce.dire(this.choix.selectedOptions[0].textContent);
      if (semaine < annee.nombreSemaines) this.#charger(semaine + 1).catch(() => {});
    }
    this.#ouvrirCours(Number(c));
  }

  #charger(semaine) {
    const connue = this.#semaines.get(semaine);
    if (connue && Date.now() - connue.date < kFraicheur) return connue.cours;
    const cours = this.#demander(semaine);
    this.#semaines.set(semaine, { date: Date.now(), cours });
    cours.catch(() => this.#semaines.delete(semaine));
    return cours;
  }

  async #demander(semaine) {
    const reponse = await this.app.session.appeler(
      "FonctionEmploiDuTemps",
      this.ressource.categorie,
      variable("AvecTdOption", true),
      variable("AvecPromotion", true),
      variable("GenrePeriodeKRT", 1),
      variable("NumeroSemaine", semaine),
      variable("GenreAffichageKRT", 1),
    );
    const liste = Lecture.enfant(reponse, "ListeCours");
    if (!liste) throw new EchecAppel(kRefus, this.app.t("MessageSelectionHorsDomConsult"));
    return lireCours(liste, this.app.annee);
  }

  #dessiner() {
    if (!this.cours) return;
    if (this.echec) return this.corps.replaceChildren(this.#refus());
    const places = this.cours.filter(({ colonne }) => colonne !== null);
    const semaine = places.length === 0 ? html`<p class="vide">${this.app.t("MessageSelectionHorsDomPres")}</p>`
      : kLarge.matches ? this.#table(places) : listeSemaine(this.app, this.semaine, places);
    this.corps.replaceChildren(semaine, ...this.#nonPlaces());
  }

  #table(cours) {
    const heures = heuresAffichees(this.app.annee, this.app.reglagesRessource(this.ressource.genre), cours);
    return tableSemaine(this.app, this.semaine, cours, heures);
  }

  #refus() {
    if (this.echec.cause !== kRefus) return this.app.panneauEchec(this.echec);
    return html`<p class="vide">${this.echec.message}</p>`;
  }

  #nonPlaces() {
    const cours = this.cours.filter(({ colonne }) => colonne === null);
    const affichages = Lecture.enfants(this.app.reglagesRessource(this.ressource.genre), "Affichage");
    const enListe = affichages.find((affichage) => Lecture.genre(affichage) === 2);
    if (cours.length === 0 || !Lecture.booleen(enListe, "AfficherCoursNonPlace")) return [];
    return [html`
      <section class="jour">
        <h2>${this.app.t("NonPlace")}</h2>
        <ul>${cours.map((seance) => html`<li>${carte(this.app, seance)}</li>`)}</ul>
      </section>`];
  }

  imprimer() {
    const cours = this.cours?.filter(({ colonne }) => colonne !== null) ?? [];
    const { annee } = this.app;
    const millesime = annee.date(this.semaine, annee.joursOuvres.length - 1).getUTCFullYear();
    return [
      html`<h1>${this.nom.textContent}</h1>`,
      html`<p>${this.choix.selectedOptions[0].textContent} ${millesime}</p>`,
      this.#table(cours),
    ];
  }

  // The window follows the address: going back closes it.
  #ouvrirCours(ident) {
    if (this.fenetre?.ident === ident) return;
    this.fenetre?.element.close();
    const seance = this.cours?.find((cours) => cours.ident === ident);
    if (!seance) return;
    const element = ouvrirFiche(this.app, this.ressource, seance, () => {
      this.fenetre = null;
      const { c, ...adresse } = Adresse.lire();
      if (Number(c) !== ident) return;
      // Who came with this address has no page of ours to go back to.
      if (history.state) history.back();
      else history.replaceState(null, "", Adresse.ecrire(adresse));
    });
    this.fenetre = { ident, element };
  }
}

// All weeks of the year, by their dates.
const choixSemaine = (app, choisir) => html`
  <select aria-label=${app.t("Semaine")} onchange=${({ target }) => choisir(Number(target.value))}>
    ${Array.from({ length: app.annee.nombreSemaines }, (_, i) =>
      html`<option value=${i + 1}>${app.annee.ecrireSemaine(i + 1, app.t("Du"), app.t("Au"))}</option>`)}
  </select>`;

const noms = (texte = "") =>
  lireElements(texte)
    .map(({ nom }) => nom)
    .join(", ");

// Besides the subject, what matters most first: short courses show the beginning only.
const kDetails = ["salles", "groupes", "promotions", "td", "options", "enseignants", "typologie"];

// A course on the page, a button that opens it.
function carte(app, seance) {
  const { annee } = app;
  const clair = eclaircir(seance.fond, 0.42);
  const details = kDetails.map((nom) => noms(seance.contenus[Contenu[nom]])).filter(Boolean);
  const [debut, fin] = [annee.debuts[seance.debut], annee.fins[seance.fin - 1]];
  return html`
    <button type="button" class=${seance.fin - seance.debut < annee.placesParHeure ? "cours court" : "cours"}
      style=${`--trait:${seance.fond};--clair:${clair};--encre:${encreLisible("#22202B", clair)}`}
      onclick=${() => app.aller({ ...Adresse.lire(), c: seance.ident })}>
      ${seance.colonne !== null && html`<span class="heures">${debut} <span>${fin}</span></span>`}
      <strong>${noms(seance.contenus[Contenu.matiere])}</strong>
      ${details.map((detail) => html`<span class="detail">${detail}</span>`)}
    </button>`;
}

const joursDe = (annee, semaine) =>
  annee.joursOuvres.map((_, colonne) => {
    const date = annee.date(semaine, colonne);
    return { colonne, date, aujourdhui: annee.estAujourdhui(date), ferie: annee.estFerie(date) };
  });

function listeSemaine(app, semaine, cours) {
  const jour = ({ colonne, date, aujourdhui, ferie }) => {
    const duJour = cours.filter((seance) => seance.colonne === colonne).sort((a, b) => a.debut - b.debut);
    return html`
      <section class="jour" aria-current=${aujourdhui && "date"}>
        <h2>${app.annee.ecrireJour(date)}</h2>
        ${duJour.length === 0 && html`<p class="libre">${ferie ? app.t("Ferie") : "–"}</p>`}
        <ul>${duJour.map((seance) => html`<li>${carte(app, seance)}</li>`)}</ul>
      </section>`;
  };
  return html`<div class="jours">${joursDe(app.annee, semaine).map(jour)}</div>`;
}

// The places of the day that have a row. The school may leave out what is empty at the beginning and at the end.
function heuresAffichees(annee, reglages, cours) {
  const places = Array.from({ length: annee.placesParJour }, (_, place) => place);
  const sansVides = (nom) => Lecture.booleen(reglages, "NePasAfficherSequences") && Lecture.booleen(reglages, nom);
  const debut = sansVides("DebutJournee") ? Math.min(...cours.map((seance) => seance.debut)) : 0;
  const fin = sansVides("FinJournee") ? Math.max(...cours.map((seance) => seance.fin)) : annee.placesParJour;
  return places.slice(debut, fin);
}

// Rows are the slots of the day, and the cell of a course spans those that it lasts.
function tableSemaine(app, semaine, cours, places) {
  const { annee } = app;
  const jours = joursDe(annee, semaine);
  const groupes = jours.map(({ colonne }) => regrouper(cours.filter((seance) => seance.colonne === colonne)));
  // Days with courses beside each other get more room.
  const largeurs = groupes.map((duJour) => 1 + Math.max(1, ...duJour.map(({ listes }) => listes.length)));
  const total = largeurs.reduce((somme, largeur) => somme + largeur);

  const titre = ({ date, aujourdhui, ferie }) => html`
    <th scope="col" aria-current=${aujourdhui && "date"}>
      <span>${annee.ecrire(date, "jour")}</span>
      ${annee.ecrire(date, "n moisC")}${ferie && html`<small>${app.t("Ferie")}</small>`}
    </th>`;
  // Hours in which nobody has a course take little room: the whole week can be seen at once.
  const estPrise = (place) => groupes.some((duJour) => duJour.some(({ debut, fin }) => debut <= place && place < fin));
  const cellule = ({ colonne, ferie, aujourdhui }, place) => {
    const groupe = groupes[colonne].find(({ debut, fin }) => debut <= place && place < fin);
    if (groupe) return groupe.debut === place && celluleGroupe(app, groupe);
    return html`<td class=${ferie ? "ferie" : aujourdhui && "aujourdhui"}></td>`;
  };
  const reperes = places.filter((place) => place === places[0] || annee.reperes[place]);
  const ligne = (place) => {
    const rang = reperes.indexOf(place);
    const duree = (reperes[rang + 1] ?? places.at(-1) + 1) - place;
    return html`
      <tr class=${`${rang >= 0 ? "heure" : ""} ${estPrise(place) ? "" : "creuse"}`}>
        ${rang >= 0 && html`<th scope="row" rowspan=${duree}>${annee.reperes[place]}</th>`}
        ${jours.map((jour) => cellule(jour, place))}
      </tr>`;
  };
  return html`
    <table class="grille" style=${`--places:${annee.placesParHeure}`}>
      <colgroup>
        <col class="reperes">
        ${largeurs.map((largeur) => html`<col style=${`width:${(100 * largeur) / total}%`}>`)}
      </colgroup>
      <thead><tr><td></td>${jours.map(titre)}</tr></thead>
      <tbody>${places.map(ligne)}</tbody>
    </table>`;
}

// Courses that overlap stand beside each other.
function celluleGroupe(app, { debut, fin, listes }) {
  const placer = (seance, rang) => {
    const element = carte(app, seance);
    element.style.gridArea = `${seance.debut - debut + 1} / ${rang + 1} / ${seance.fin - debut + 1} / auto`;
    return element;
  };
  const grille = `repeat(${fin - debut}, minmax(0, 1fr)) / repeat(${listes.length}, minmax(0, 1fr))`;
  return html`
    <td class="occupe" rowspan=${fin - debut}>
      <div class=${listes.length > 1 ? "bloc serre" : "bloc"} style=${`grid-template: ${grille}`}>
        ${listes.map((liste, rang) => liste.map((seance) => placer(seance, rang)))}
      </div>
    </td>`;
}

// What the sheet of a course calls its texts, the titles above them, and the kinds of those that have timetables.
const kFiche = [
  { nom: "Enseignant", titre: "FicheCours.Enseignant", contenu: Contenu.enseignants, genre: 0 },
  { nom: "Groupe", titre: "FicheCours.Regroupement", contenu: Contenu.groupes },
  { nom: "Diplome", titre: "FicheCours.Diplome", contenu: Contenu.promotions, genre: 1 },
  { nom: "TD", titre: "FicheCours.TD", contenu: Contenu.td, genre: 4 },
  { nom: "Option", titre: "FicheCours.Option", contenu: Contenu.options, genre: 5 },
  { nom: "Salle", titre: "FicheCours.Salle", contenu: Contenu.salles, genre: 3 },
  { nom: "Site", titre: "FicheCours.Site", contenu: Contenu.site },
  { nom: "Typologie", titre: "Fenetre.Type", contenu: Contenu.typologie },
  { nom: "Seance", titre: "FicheCours.Seance", contenu: Contenu.seance },
  { nom: "Ponderation", titre: "FicheCours.Ponderation", contenu: Contenu.ponderation },
  { nom: "Memo", titre: "Information", contenu: Contenu.memo },
  { nom: "Programme", titre: "FicheCours.Programme", contenu: Contenu.programme },
];

function ouvrirFiche(app, ressource, seance, surFermeture) {
  const { annee } = app;
  const details = html`<dl></dl>`;
  // What the week told is there at once, the rest when it comes.
  const completer = (fiche) => details.replaceChildren(...kFiche.flatMap(({ nom, titre, contenu, genre }) => {
    const texte = seance.contenus[contenu] || Lecture.texte(fiche, nom);
    if (!texte) return [];
    const valeur = contenu === Contenu.programme ? programme(texte) : valeurs(app, genre, texte);
    return [html`<div><dt>${app.t(titre)}</dt><dd>${valeur}</dd></div>`];
  }));
  completer();
  if (Lecture.booleen(app.racine, "Divers", "AvecFicheCours")) {
    const demande = [categorie("Cours", { N: seance.ident }), variable("NumeroSemaine", seance.semaine)];
    app.session.appeler("FonctionRenvoyerFicheCours", ressource.categorie, ...demande)
      .then((reponse) => completer(Lecture.enfant(reponse, "FicheCours")), () => {});
  }
  const quand = seance.colonne === null ? app.t("NonPlace")
    : `${annee.ecrireJour(annee.date(seance.semaine, seance.colonne))}, ${annee.heures(seance.debut, seance.fin - 1)}`;
  return ouvrirFenetre(noms(seance.contenus[Contenu.matiere]), app.t("Fermer"), html`
    <div class="fiche" style=${`--trait:${seance.fond}`}>
      <p class="quand">${quand}</p>
      ${details}
    </div>`, surFermeture);
}

// Names, with links to the timetables that may be opened from here.
function valeurs(app, genre, texte) {
  const ouvrable = !GEspace.seul && app.onglets.some((onglet) => onglet.genre === kOngletDeGenre[genre]);
  const lien = (nom, ident) => {
    const adresse = Adresse.ecrire({ s: Adresse.lire().s, r: `${genre}-${ident}` });
    return html`<a href=${adresse} title=${app.t("AccederEmploiDuTemps", nom)}>${nom}</a>`;
  };
  const element = ({ nom, ident }) => html`<li>${ident && ouvrable ? lien(nom, ident) : nom}</li>`;
  return html`<ul>${lireElements(texte).map(element)}</ul>`;
}

// "name[-]content[-]description[-]document[-]its address..."
function programme(texte) {
  return texte.split("[+]").map((partie) => {
    const [nom, titre, description, ...documents] = partie.split("[-]");
    const liens = documents.map((document, i) => {
      const adresse = documents[i + 1] ?? "";
      const sure = /^(https?:|[^:]*$)/i.test(adresse);
      return i % 2 === 0 && sure && html`<a href=${adresse}>${document}</a>`;
    });
    return html`<div><strong>${nom}</strong> ${titre}<p>${description}</p>${liens}</div>`;
  });
}

// The address under which calendars get a timetable: all published weeks, in the hours of the school.
function adresseAgenda({ genre, ident }, nom) {
  const avec = { 1: "100", 4: "010", 5: "010" }[genre] ?? "000";
  const info = enHexadecimal(enOctets(`id=${ident}&g=${genre}&fh=0&f=${avec}`));
  const fichier = encodeURIComponent(nom.replace(/[^\p{L}\p{N}]+/gu, "_") || "agenda");
  return new URL(`/Telechargements/ical/${fichier}.ics?info=${info}`, location).href;
}

function ouvrirAgenda(app, ressource) {
  const texte = (cle) => app.t(`TelechargementKrTFormatICal.${cle}`);
  const adresse = adresseAgenda(ressource, app.noms.get(ressource.cle) ?? "");
  ouvrirFenetre(texte("TitreFenetre"), app.t("Fermer"), html`
    <div class="fiche">
      <p>${texte("ContenuFenetre2")}</p>
      <p><a class="adresse" href=${adresse.replace(/^https?/, "webcal")}>${adresse}</a></p>
      <p>${texte("ContenuFenetre1")}</p>
      <a class="bouton plein" href=${adresse} download>${texte("Telecharger")}</a>
    </div>`);
}

// Called by the page, which tells what it was opened for.
function Start(_espace, _modeAcces, onglet, _sousOnglet, ident, _inutilise, _inutilise2, libelle) {
  const ressource = ident ? GEspace.ressourceOuverte(onglet, ident) : undefined;
  const application = new Application({ onglet, ident, ressource });
  if (ressource && libelle) application.noms.set(ressource, libelle);
  // On paper a week is always a table, whatever the screen shows.
  const papier = document.getElementById("impression");
  addEventListener("beforeprint", () => {
    const { emploi, contenu } = application;
    papier.replaceChildren(...(emploi?.element.isConnected ? emploi.imprimer() : [contenu.cloneNode(true)]));
  });
  addEventListener("afterprint", () => papier.replaceChildren());
  application.demarrer();
}
