"use strict";

// The pages of all spaces: who is shown, which week, which course stands in the address after "#".

// Numbers of the tabs in the settings. Those of resources hold timetables; the others are views of their own.
const kMesDonnees = 0;
const kGenreDOnglet = { 2: 0, 3: 1, 4: 2, 5: 3 };
const kOngletDeGenre = [2, 3, 4, 5, 3, 3];
const kEmploisDuTemps = [kMesDonnees, 2, 3, 4, 5];

// What the script of a space changes.
const GEspace = {
  page: null,                    // shows something else than timetables
  seul: false,                   // one timetable, without a way to others
  couleurs: (app) => ["CouleurFond", "CouleurTexte"].map((nom) => Lecture.texte(app.reglages, nom)),
  porte: null,                   // the form that stands before a tab, if any
  ongletPersonnel: kMesDonnees,  // the tab of those who signed in
  vues: {                        // by the number of their sub-tab
    11: { icone: "debut", composer: vueDebutDesCours },
    14: { icone: "absences", composer: vueReleveAbsences },
  },
};

const Adresse = {
  lire: () => Object.fromEntries(new URLSearchParams(location.hash.slice(1))),
  ecrire: (parties) => `#${new URLSearchParams(Object.entries(parties).filter(([, valeur]) => valeur !== undefined))}`,
};

function lireOnglets(parent) {
  return Lecture.enfants(parent, "Onglet").map((onglet) => ({
    genre: Lecture.genre(onglet),
    libelle: Lecture.texte(onglet, "Libelle"),
    position: Lecture.nombre(onglet, "Position"),
    protege: Lecture.booleen(onglet, "AvecMotDePasse"),
    sousOnglets: lireOnglets(onglet),
  })).sort((a, b) => a.position - b.position);
}

class Application {
  constructor(espace, ouverture) {
    this.espace = espace;
    this.ouverture = ouverture;
    this.session = new Session(espace, () => this.renouveler());
    this.listes = new Map();
    this.noms = new Map();
    this.utilisateur = null;
    this.contenu = creer("main", {});
  }

  async demarrer() {
    const page = creer("div", { class: "page", "aria-busy": "true" });
    document.getElementById("div").append(page, Annonce.zone);
    try {
      this.lireReglages(await this.session.ouvrir());
      if (GEspace.page) return page.append(...GEspace.page(this));
      page.append(this.bandeau(), this.contenu);
      if (this.ouverture.jeton) await connecterParJeton(this, this.ouverture.jeton, parent.frames.framejeton.GJeton);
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
    this.textes = Lecture.enfant(racine, "Traductions");
    this.general = Lecture.enfant(racine, "ParametreGeneral");
    if (!this.general) throw new EchecAppel(kRefus, "Cet espace n'est pas publié.");
    this.reglages = Lecture.enfant(racine, "Espace");
    this.defi = Lecture.texte(racine, "ChallengeBis");
    this.annee = new Annee(this.general);
    this.onglets = lireOnglets(this.reglages).filter((onglet) => this.sousOnglets(onglet).length > 0);
    this.colorer(...GEspace.couleurs(this));
  }

  colorer(fond, texte) {
    if (!fond || !texte) return;
    const teinte = eclaircir(fond, 0.7);
    document.documentElement.style.setProperty("--teinte", teinte);
    document.documentElement.style.setProperty("--accent", encreLisible(texte, teinte));
  }

  // The text of that key, with what "#1" stands for.
  t(cle, valeur = "") { return Lecture.texte(this.textes, cle).replace("#1", valeur); }
  liste(cle) { return Lecture.enfants(this.textes, cle).map((texte) => texte.textContent); }
  reglagesRessource(genre) {
    return Lecture.enfants(this.racine, "Ressource").find((ressource) => Lecture.genre(ressource) === genre);
  }

  // The views of a tab that this client knows. Pages for phones have no sub-tabs.
  sousOnglets(onglet) {
    const sousOnglets = onglet.sousOnglets.length > 0 ? onglet.sousOnglets : [onglet];
    return sousOnglets.filter(({ genre }) => kEmploisDuTemps.includes(genre) || genre in GEspace.vues);
  }

  // To what else the tab shows of the same person.
  liensVues(onglet, ressource, courant) {
    return creer("div", { class: "outils" }, this.sousOnglets(onglet).filter(({ genre }) => genre !== courant.genre).map(({ genre, libelle }) =>
      creer("a", { class: "bouton lien", title: libelle, "aria-label": libelle, href: Adresse.ecrire({
        o: onglet.genre, r: ressource?.cle, v: genre in GEspace.vues ? genre : undefined }) },
      icone(GEspace.vues[genre]?.icone ?? "emploi"), creer("span", {}, libelle))));
  }

  bandeau() {
    const etablissement = Lecture.texte(this.racine, "Divers", "NomEtablissement");
    this.navigation = creer("nav", { class: "onglets", "aria-label": document.title, hidden: this.onglets.length < 2 || GEspace.seul },
      this.onglets.map((onglet) => creer("a", { href: Adresse.ecrire({ o: onglet.genre }), "data-onglet": onglet.genre }, onglet.libelle)));
    this.sortie = creer("span", { class: "sortie" });
    return creer("header", { class: "bandeau" }, creer("div", { class: "titre" },
      creer("a", { class: "etablissement", href: "/?FD=1" }, etablissement),
      creer("span", { class: "espace" }, Lecture.texte(this.reglages, "EnteteNom")), this.sortie), this.navigation);
  }

  // Follows a link of ours: the browser's "back" button returns from there.
  aller(parties) {
    history.pushState(null, "", Adresse.ecrire(parties));
    return this.afficher();
  }

  async afficher() {
    const adresse = Adresse.lire();
    const onglet = this.ongletDe(adresse);
    const sousOnglet = this.sousOnglets(onglet).find(({ genre }) => genre === Number(adresse.v)) ?? this.sousOnglets(onglet)[0];
    for (const lien of document.querySelectorAll("[data-onglet]")) {
      if (Number(lien.dataset.onglet) === onglet.genre) lien.setAttribute("aria-current", "page");
      else lien.removeAttribute("aria-current");
    }
    const porte = GEspace.porte?.(this, onglet);
    if (porte) return this.montrer(porte);
    const ressource = this.ressourceDe(adresse, onglet);
    const vue = GEspace.vues[sousOnglet.genre];
    if (vue && (ressource || vue.sansRessource)) {
      return this.montrer(await this.essayer(async () => creer("section", { class: "vue" },
        creer("div", { class: "entete" }, creer("h1", {}, vue.sansRessource ? sousOnglet.libelle : await this.nomDe(ressource)),
          this.liensVues(onglet, ressource, sousOnglet)),
        await vue.composer(this, ressource, adresse))));
    }
    if (!ressource) return this.montrer(await this.essayer(() => vueChoix(this, onglet)));
    if (this.emploi?.ressource.cle !== ressource.cle || !this.emploi.element.isConnected) {
      this.emploi = new VueEmploiDuTemps(this, onglet, ressource, sousOnglet);
      this.montrer(this.emploi.element);
    }
    return this.emploi.afficher(adresse);
  }

  // Those who come from another page of ours go on reading at the title.
  montrer(element) {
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
    const texte = echec.cause === kReseau ? "Le site ne répond pas. Vérifiez votre connexion, puis réessayez."
      : echec.message && echec instanceof EchecAppel ? echec.message : this.t("MessageErreurPage") || "Une erreur s'est produite.";
    return panneauMessage(texte, this.t("Actualiser") || "Actualiser", () => location.reload());
  }

  ongletDe({ o, r }) {
    const genre = o ?? (r && kOngletDeGenre[r.split("-")[0]]);
    return this.onglets.find((onglet) => onglet.genre === Number(genre)) ?? this.onglets[0];
  }

  // Kind and Ident: "1-12" is a class.
  ressource(cle) {
    const [genre, ident] = cle.split("-").map(Number);
    return { cle, genre, ident, categorie: categorie("RessourceInternet", { G: genre, N: ident }) };
  }
  ressourceDe({ r }, onglet) {
    if (r) return this.ressource(r);
    if (this.ouverture.ressource) return this.ressource(this.ouverture.ressource);
    return onglet.genre === GEspace.ongletPersonnel && this.utilisateur ? this.ressource(this.utilisateur.cle) : null;
  }

  async nomDe(ressource) {
    if (!this.noms.has(ressource.cle)) {
      const infos = Lecture.enfant(await this.session.appeler("FonctionDomaineDePresence", ressource.categorie), "INFOSRESSOURCE");
      this.noms.set(ressource.cle, Lecture.libelle(Lecture.enfant(infos, "RessourceInternet")));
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
      const recherche = this.genreRecherche(genre);
      this.listes.set(cle, this.demanderListe("FonctionRenvoyerListeDeRessource", genre, variable("GenreRecherche", recherche, { G: recherche }),
        variable("GenreRessource", genre), variable("NomRessource", debut), variable("PourRessource", false)));
      this.listes.get(cle).catch(() => this.listes.delete(cle));
    }
    const voulu = simplifier(texte);
    return (await this.listes.get(cle)).filter(({ nom }) =>
      parcourable ? ` ${simplifier(nom)}`.includes(` ${voulu}`) : simplifier(nom).startsWith(voulu));
  }

  // By code, by name or by long label, whichever the school put first.
  genreRecherche(genre) {
    const recherches = Lecture.enfants(this.reglagesRessource(genre), "Recherche")
      .sort((a, b) => Lecture.nombre(a, "Position") - Lecture.nombre(b, "Position"));
    return recherches.length > 0 ? Lecture.genre(recherches[0]) : 1;
  }

  async demanderListe(fonction, genre, ...demande) {
    const reponse = await this.session.appeler(fonction, ...demande);
    const [noms, idents] = ["Nom", "Numero"].map((nom) => Lecture.texte(reponse, "ListeRessources", nom).split("!!"));
    const elements = noms.map((nom, i) => ({ nom, cle: `${genre}-${idents[i]}` })).filter(({ nom }) => nom);
    elements.forEach(({ nom, cle }) => this.noms.set(cle, nom));
    return genre === 2 ? elements.sort((a, b) => a.nom.localeCompare(b.nom, this.annee.langue)) : elements;
  }

  champRecherche(onglet) {
    const genre = kGenreDOnglet[onglet.genre];
    const indication = Lecture.texte(this.reglagesRessource(genre), "MessageRecherche") || this.t("MessageAideALaRecherche");
    return champRecherche(onglet.libelle, indication, (texte) => this.chercher(genre, texte),
      ({ cle }) => this.aller({ ...Adresse.lire(), o: undefined, c: undefined, r: cle }));
  }

  // Visitors do not notice it; those who signed in give their password again and find their page as it was.
  async renouveler() {
    this.defi = Lecture.texte(await this.session.ouvrir(), "ChallengeBis");
    if (this.utilisateur) await redemanderMotDePasse(this);
  }
}

// Nobody chosen yet: a field, and the names when they can be looked through.
async function vueChoix(app, onglet) {
  const genre = kGenreDOnglet[onglet.genre];
  const elements = app.estParcourable(genre) ? await app.chercher(genre, "") : [];
  return creer("section", { class: "choix" }, creer("h1", {}, onglet.libelle), app.champRecherche(onglet),
    creer("ul", { class: "noms" }, elements.map(({ nom, cle }) =>
      creer("li", {}, creer("a", { href: Adresse.ecrire({ r: cle }), title: app.t("AccederEmploiDuTemps", nom) }, nom)))));
}

// When each subject begins and ends.
async function vueDebutDesCours(app, ressource) {
  const { annee } = app;
  const options = ["AvecDetailSeance", "AvecTdOption", "AvecPromotion", "AvecLien"].map((option) =>
    variable(option, option === "AvecTdOption" || option === "AvecPromotion"));
  const reponse = await app.session.appeler("FonctionDateDebutCours", ressource.categorie, ...options);
  const seance = (semaine, place, placeFin) => {
    const date = annee.date(semaine, Math.floor(place / annee.placesParJour));
    return creer("td", {}, annee.ecrire(date, { day: "numeric", month: "short" }),
      creer("span", { class: "heures" }, heures(annee, { debut: place % annee.placesParJour, fin: placeFin % annee.placesParJour + 1 })));
  };
  const lignes = Lecture.enfants(reponse, "Element").map((element) => {
    const [nom, ...nombres] = Lecture.libelle(element).split("?!");
    const [semaine, place, fin, , derniereSemaine, dernierePlace, derniereFin] = nombres.map(Number);
    return { nom, seances: Lecture.nombre(element, "NbSeances"), premiere: [semaine, place, fin], derniere: [derniereSemaine, dernierePlace, derniereFin] };
  }).sort((a, b) => a.nom.localeCompare(b.nom, annee.langue));
  if (lignes.length === 0) return creer("p", { class: "vide" }, app.t("DebutDesCours.AucunCours"));
  return creer("table", { class: "tableau" },
    creer("thead", {}, creer("tr", {}, ["Matiere", "PremiereSeance", "DerniereSeance", "NbSeancesTitre"].map((titre) =>
      creer("th", { scope: "col" }, app.t(`DebutDesCours.Titre.${titre}`))))),
    creer("tbody", {}, lignes.map(({ nom, seances, premiere, derniere }) =>
      creer("tr", {}, creer("th", { scope: "row" }, nom), seance(...premiere), seance(...derniere), creer("td", {}, String(seances))))));
}

// The absences of a student in this year, with what was missed of each subject.
async function vueReleveAbsences(app, ressource) {
  const { annee } = app;
  const moment = (semaine, place) => {
    const date = annee.date(semaine, Math.floor(place / annee.placesParJour));
    return [date, place % annee.placesParJour];
  };
  const duree = (places) => {
    const minutes = Math.round(places * 60 / annee.placesParHeure);
    return `${Math.floor(minutes / 60)}${app.t("SeparateurHeures")}${String(minutes % 60).padStart(2, "0")}`;
  };
  const reponse = await app.session.appeler("PageReleveAbsence", ressource.categorie);
  const absences = Lecture.enfants(Lecture.enfant(reponse, "ListeAbsences"), "Absence").map((absence) => {
    const [semaine, place, semaineFin, placeFin, reglee] = Lecture.libelle(absence).split("|");
    const [[debut, de], [fin, a]] = [moment(Number(semaine), Number(place)), moment(Number(semaineFin), Number(placeFin))];
    const jour = (date) => annee.ecrire(date, { day: "numeric", month: "short" });
    const matieres = Lecture.enfants(absence, "Matiere").map((matiere) => Lecture.libelle(matiere).split("|"));
    return creer("tr", {},
      creer("th", { scope: "row" }, jour(debut) === jour(fin) ? jour(debut) : `${jour(debut)} – ${jour(fin)}`,
        creer("span", { class: "heures" }, heures(annee, { debut: de, fin: a + 1 }))),
      creer("td", {}, matieres.map(([nom, , manque]) => creer("div", {}, `${nom} : ${duree(manque)}`))),
      creer("td", {}, app.t(reglee === "true" ? "Oui" : "Non")));
  });
  if (absences.length === 0) return creer("p", { class: "vide" }, app.t("MessageAucuneDonneeExistante"));
  return creer("table", { class: "tableau" }, creer("thead", {}, creer("tr", {}, ["Date", "HeuresCoursManques", "Justifiee"].map((titre) =>
    creer("th", { scope: "col" }, app.t(`Absence.${titre}`))))), creer("tbody", {}, absences));
}

// Teachers sign in: the server sends a challenge that only their password opens. Answers whether it did.
async function connecter(app, { nom, cle }, motDePasse) {
  const { categorie: enseignant } = app.ressource(cle);
  await app.session.echanger("FonctionIdentificationSecurise", ...rechercheEnseignant(app, nom));
  return authentifier(app, await demanderDefi(app, nom, enseignant), motDePasse, enseignant);
}

const rechercheEnseignant = (app, nom) => {
  const recherche = Lecture.nombre(app.reglages, "NumeroGenreRecherche");
  return [variable("ModeJeton", false), variable("GenreRecherche", recherche, { G: recherche }), variable("GenreRessource", 0),
    variable("NomRessource", nom), variable("PourRessource", false), variable("AvecPublicationForcee", true)];
};

async function demanderDefi(app, nom, enseignant) {
  return Lecture.texte(await app.session.echanger("FonctionConfirmationIdentification", enseignant, variable("NomRessource", nom)), "Challenge");
}

// With a token in place of the password when another site opened the page for its visitor.
async function connecterParJeton(app, entree, jeton) {
  const reponse = await app.session.echanger("FonctionIdentificationSecurise", variable("ModeJeton", true), categorie("Utilisateur", { N: entree }));
  return authentifier(app, Lecture.texte(reponse, "Challenge"), jeton);
}

async function authentifier(app, defi, secret, ...enseignant) {
  const clair = Secret.decoder(defi, secret);
  if (clair === null) return false;
  const reponse = await app.session.echanger("FonctionAuthentificationSecurise", ...enseignant, variable("Challenge", Secret.coder(clair, secret)));
  const identification = Lecture.enfant(reponse, "IDENTIFICATION");
  if (!Lecture.booleen(identification, "ISIDENTIFIED")) return false;
  app.session.authentifier(Secret.decoder(Lecture.texte(identification, "Cle"), secret));
  const utilisateur = Lecture.enfant(identification, "Utilisateur");
  const cle = `0-${utilisateur.getAttribute("N")}`;
  app.utilisateur = { cle, nom: Lecture.texte(utilisateur, "NomComplet") || Lecture.libelle(utilisateur) };
  app.noms.set(cle, app.utilisateur.nom);
  app.sortie.replaceChildren(creer("span", { class: "utilisateur" }, app.utilisateur.nom),
    boutonIcone("sortir", app.t("SeDeconnecter"), () => location.reload()));
  return true;
}

// `connu` is somebody whose session has expired.
function formulaireConnexion(app, connu, surConnexion) {
  let choisi = connu;
  const chercher = async (texte) =>
    (texte ? app.demanderListe("FonctionIdentificationSecurise", 0, ...rechercheEnseignant(app, texte)) : []);
  const indication = `${app.t("Identification.TexteExplicatifSaisie")} ${app.t(
    `Identification.TexteExplicatifPar${Lecture.nombre(app.reglages, "NumeroGenreRecherche") === 0 ? "Code" : "Nom"}`)}`;
  const nom = connu ? creer("p", {}, connu.nom)
    : champRecherche(app.t("Identification.Identifiant"), indication, chercher, (element) => { choisi = element; motDePasse.focus(); });
  nom.querySelector("input")?.setAttribute("autocomplete", "username");
  const motDePasse = creer("input", { type: "password", class: "champ", required: true, autocomplete: "current-password", id: "mot-de-passe", autofocus: connu !== null });
  const erreur = creer("p", { class: "erreur", role: "alert" });
  const envoyer = async () => {
    const saisi = nom.querySelector("input")?.value.trim();
    if (saisi !== undefined && choisi?.nom !== saisi) {
      const trouves = await chercher(saisi);
      choisi = trouves.find((element) => simplifier(element.nom) === simplifier(saisi)) ?? (trouves.length === 1 ? trouves[0] : null);
    }
    return choisi !== null && connecter(app, choisi, motDePasse.value);
  };
  const soumettre = async (evenement) => {
    evenement.preventDefault();
    erreur.textContent = "";
    bouton.disabled = true;
    try {
      // The page may have waited longer than its session lives.
      const entre = await envoyer().catch((echec) => {
        if (echec.cause !== kSession) throw echec;
        return app.session.ouvrir().then(envoyer);
      });
      if (entre) return surConnexion();
      erreur.textContent = app.t("Identification.EchecIdentification") || app.t("MotDePasseIncorrect");
      motDePasse.value = "";
      motDePasse.focus();
    } catch (echec) {
      erreur.replaceChildren(app.panneauEchec(echec));
    } finally {
      bouton.disabled = false;
    }
  };
  const bouton = creer("button", { class: "bouton plein" }, app.t("SeConnecter") || app.t("Mobile.Connexion.Valider"));
  return creer("form", { class: "connexion", submit: soumettre },
    creer("label", {}, app.t("Identification.Identifiant"), nom), creer("label", { for: "mot-de-passe" }, app.t("MotDePasse"), motDePasse),
    erreur, bouton);
}

function porteEnseignant(app) {
  app.navigation.hidden = !app.utilisateur || app.onglets.length < 2;
  if (app.utilisateur) return null;
  return creer("section", { class: "entree" }, creer("h1", {}, Lecture.texte(app.reglages, "EnteteNom")),
    formulaireConnexion(app, null, () => app.afficher()));
}

function redemanderMotDePasse(app) {
  return new Promise((reprendre, abandonner) => {
    const formulaire = formulaireConnexion(app, app.utilisateur, () => {
      reprendre();
      fenetre.close();
    });
    const fenetre = ouvrirFenetre(app.t("SeConnecter"), app.t("Fermer"), formulaire, () => abandonner(new EchecAppel(kRefus, app.t("MessageErreurPage"))));
  });
}

// One week of somebody: a list of days on phones, a table on wider screens and on paper.
const kLarge = matchMedia("(min-width: 700px)");
const kFraicheur = 5 * 60 * 1000;

class VueEmploiDuTemps {
  constructor(app, onglet, ressource, sousOnglet) {
    this.app = app;
    this.ressource = ressource;
    this.semaines = new Map();
    this.nom = creer("h1", {});
    this.groupes = creer("nav", { class: "groupes", "aria-label": app.t("Fenetre.Promotion.Titre"), hidden: true });
    this.corps = creer("div", { class: "semaine" });
    this.precedente = boutonIcone("precedent", app.t("SemainePrecedente"), () => this.changer(this.semaine - 1));
    this.suivante = boutonIcone("suivant", app.t("SemaineSuivante"), () => this.changer(this.semaine + 1));
    this.choix = creer("select", { "aria-label": app.t("Semaine"), change: () => this.changer(Number(this.choix.value)) },
      Array.from({ length: app.annee.nombreSemaines }, (_, i) => creer("option", { value: i + 1 }, this.titre(i + 1))));
    const recherche = !GEspace.seul && onglet.genre !== GEspace.ongletPersonnel && app.champRecherche(onglet);
    this.champ = recherche ? recherche.querySelector("input") : null;
    this.champ?.addEventListener("blur", () => { this.champ.value = this.nom.textContent; });
    this.nom.className = recherche ? "annonce" : "";
    this.element = creer("section", { class: "emploi" }, creer("div", { class: "nom" }, this.nom, recherche || ""), this.outils(app.liensVues(onglet, ressource, sousOnglet)),
      creer("div", { class: "semaines" }, this.precedente, this.choix, this.suivante), this.groupes, this.corps);
    kLarge.addEventListener("change", () => this.dessiner());
    this.nommer();
  }

  titre(semaine) { return this.app.annee.ecrireSemaine(semaine, this.app.t("Du"), this.app.t("Au")); }

  outils(liens) {
    const { app, ressource } = this;
    if (Lecture.booleen(app.reglagesRessource(ressource.genre), "AvecExportICAL")) {
      liens.append(boutonIcone("agenda", app.t("TelechargementKrTFormatICal.Hint"), () => ouvrirAgenda(app, ressource)));
    }
    liens.append(boutonIcone("imprimer", app.t("Commandes.Impression.Actif.Libelle"), () => print()));
    return liens;
  }

  async nommer() {
    const nom = await this.app.nomDe(this.ressource).catch(() => "");
    this.nom.textContent = nom;
    if (this.champ && this.champ !== document.activeElement) this.champ.value = nom;
    document.title = [nom, Lecture.texte(this.app.racine, "Divers", "NomEtablissement")].filter(Boolean).join(" – ");
    if ([1, 4, 5].includes(this.ressource.genre) && !GEspace.seul) await this.proposerGroupes().catch(() => {});
  }

  // A class, and the groups into which its students are split.
  async proposerGroupes() {
    const reponse = await this.app.session.appeler("FonctionListeDeTDEtOptionDuDiplome", this.ressource.categorie, variable("GenreRecherche", 1, { G: 1 }));
    const groupes = Array.from(reponse.getElementsByTagName("Ressource"), (groupe) =>
      ({ cle: `${Lecture.genre(groupe)}-${groupe.getAttribute("N")}`, nom: Lecture.libelle(groupe) }));
    groupes.forEach(({ cle, nom }) => this.app.noms.set(cle, nom));
    this.groupes.replaceChildren(...groupes.map(({ cle, nom }) => creer("a", {
      href: Adresse.ecrire({ ...Adresse.lire(), r: cle, c: undefined }),
      "aria-current": cle === this.ressource.cle && "true",
      click: (e) => { e.preventDefault(); this.app.aller({ ...Adresse.lire(), r: cle, c: undefined }); },
    }, nom)));
    this.groupes.hidden = groupes.length < 2;
  }

  changer(semaine) {
    this.app.aller({ ...Adresse.lire(), s: semaine, c: undefined });
  }

  async afficher({ s, c }) {
    const semaine = Math.min(Math.max(Number(s) || this.app.annee.semaineCourante, 1), this.app.annee.nombreSemaines);
    if (semaine !== this.semaine || this.echec) {
      this.semaine = semaine;
      this.choix.value = semaine;
      this.precedente.disabled = semaine === 1;
      this.suivante.disabled = semaine === this.app.annee.nombreSemaines;
      this.corps.setAttribute("aria-busy", "true");
      const resultat = await this.charger(semaine).catch((echec) => echec);
      if (semaine !== this.semaine) return;  // somebody went on in the meantime
      this.corps.removeAttribute("aria-busy");
      this.echec = resultat instanceof Error && resultat;
      this.cours = this.echec ? [] : resultat;
      this.dessiner();
      Annonce.dire(this.titre(semaine));
      if (semaine < this.app.annee.nombreSemaines) this.charger(semaine + 1).catch(() => {});
    }
    this.ouvrirCours(Number(c));
  }

  charger(semaine) {
    const connue = this.semaines.get(semaine);
    if (connue && Date.now() - connue.date < kFraicheur) return connue.cours;
    const cours = this.app.session.appeler("FonctionEmploiDuTemps", this.ressource.categorie, variable("AvecTdOption", true),
      variable("AvecPromotion", true), variable("GenrePeriodeKRT", 1), variable("NumeroSemaine", semaine), variable("GenreAffichageKRT", 1))
      .then((reponse) => {
        const liste = Lecture.enfant(reponse, "ListeCours");
        if (!liste) throw new EchecAppel(kRefus, this.app.t("MessageSelectionHorsDomConsult"));
        return lireCours(liste, this.app.annee);
      });
    this.semaines.set(semaine, { date: Date.now(), cours });
    cours.catch(() => this.semaines.delete(semaine));
    return cours;
  }

  dessiner() {
    const { app, cours } = this;
    if (!cours) return;
    if (this.echec) return this.corps.replaceChildren(this.echec.cause === kRefus ? creer("p", { class: "vide" }, this.echec.message) : app.panneauEchec(this.echec));
    const places = cours.filter(({ colonne }) => colonne !== null);
    const enAttente = cours.filter(({ colonne }) => colonne === null);
    this.corps.replaceChildren(
      places.length === 0 ? creer("p", { class: "vide" }, app.t("MessageSelectionHorsDomPres"))
        : kLarge.matches ? tableSemaine(app, this.semaine, places) : listeSemaine(app, this.semaine, places),
      enAttente.length === 0 || !this.montreNonPlaces() ? "" : creer("section", { class: "jour" }, creer("h2", {}, app.t("NonPlace")),
        creer("ul", {}, enAttente.map((seance) => creer("li", {}, carte(app, seance))))));
  }

  montreNonPlaces() {
    const affichages = Lecture.enfants(this.app.reglagesRessource(this.ressource.genre), "Affichage");
    return Lecture.booleen(affichages.find((affichage) => Lecture.genre(affichage) === 2), "AfficherCoursNonPlace");
  }

  imprimer() {
    const cours = this.cours?.filter(({ colonne }) => colonne !== null) ?? [];
    return [creer("h1", {}, this.nom.textContent), creer("p", {}, `${this.titre(this.semaine)} ${this.app.annee.date(this.semaine, 0).getUTCFullYear()}`), tableSemaine(this.app, this.semaine, cours)];
  }

  // The window follows the address: going back closes it.
  ouvrirCours(ident) {
    if (this.fenetre?.ident === ident) return;
    this.fenetre?.element.close();
    const seance = this.cours?.find((cours) => cours.ident === ident);
    if (!seance) return;
    const fenetre = { ident };
    this.fenetre = fenetre;
    fenetre.element = ouvrirFiche(this.app, this.ressource, seance, () => {
      this.fenetre = null;
      if (Number(Adresse.lire().c) === ident) history.back();
    });
  }
}

const noms = (texte = "") => lireElements(texte).map(({ nom }) => nom).join(", ");
const heures = (annee, { debut, fin }) => `${annee.debuts[debut]} – ${annee.fins[fin - 1]}`;

// A course on the page, a button that opens it.
function carte(app, seance) {
  const fond = /^#\w{6}$/.test(seance.fond) ? seance.fond : "#D9E9EC";
  const clair = eclaircir(fond, 0.42);
  const { contenus } = seance;
  const details = [Contenu.salles, Contenu.enseignants, Contenu.groupes, Contenu.promotions, Contenu.td, Contenu.options, Contenu.typologie]
    .map((genre) => noms(contenus[genre])).filter(Boolean);
  return creer("button", {
    type: "button", class: seance.fin - seance.debut < app.annee.placesParHeure ? "cours court" : "cours", style: `--trait:${fond};--clair:${clair};--encre:${encreLisible("#22202B", clair)}`,
    click: () => app.aller({ ...Adresse.lire(), c: seance.ident }),
  }, seance.colonne === null ? "" : creer("span", { class: "heures" }, app.annee.debuts[seance.debut], " ", creer("span", {}, app.annee.fins[seance.fin - 1])),
  creer("strong", {}, noms(contenus[Contenu.matiere])), details.map((detail) => creer("span", { class: "detail" }, detail)));
}

function joursDe(annee, semaine) {
  return annee.joursOuvres.map((_, colonne) => {
    const date = annee.date(semaine, colonne);
    return { colonne, date, aujourdhui: annee.estAujourdhui(date), ferie: annee.estFerie(date) };
  });
}

function listeSemaine(app, semaine, cours) {
  return creer("div", { class: "jours" }, joursDe(app.annee, semaine).map(({ colonne, date, aujourdhui, ferie }) => {
    const duJour = cours.filter((seance) => seance.colonne === colonne).sort((a, b) => a.debut - b.debut);
    return creer("section", { class: "jour", "aria-current": aujourdhui && "date" },
      creer("h2", {}, app.annee.ecrire(date, { weekday: "long", day: "numeric", month: "long" })),
      duJour.length > 0 ? creer("ul", {}, duJour.map((seance) => creer("li", {}, carte(app, seance))))
        : creer("p", { class: "libre" }, ferie ? app.t("Ferie") : "–"));
  }));
}

// Rows are the slots of the day, and the cell of a course spans those that it lasts.
function tableSemaine(app, semaine, cours) {
  const { annee } = app;
  const jours = joursDe(annee, semaine);
  const groupes = jours.map(({ colonne }) => regrouper(cours.filter((seance) => seance.colonne === colonne)));
  const reperes = Array.from({ length: annee.placesParJour }, (_, place) => place).filter((place) => place === 0 || annee.reperes[place]);
  const ligne = (place) => {
    const repere = reperes.indexOf(place);
    const heure = repere < 0 ? "" : creer("th", { scope: "row", rowspan: (reperes[repere + 1] ?? annee.placesParJour) - place }, annee.reperes[place]);
    return creer("tr", { class: repere < 0 ? undefined : "heure" }, heure, jours.map(({ colonne, ferie, aujourdhui }) => {
      const groupe = groupes[colonne].find(({ debut, fin }) => debut <= place && place < fin);
      if (groupe) return groupe.debut === place ? celluleGroupe(app, groupe) : "";
      return creer("td", { class: ferie ? "ferie" : aujourdhui ? "aujourdhui" : undefined });
    }));
  };
  // Days with courses beside each other get more room.
  const largeurs = groupes.map((groupesDuJour) => 1 + Math.max(1, ...groupesDuJour.map(({ listes }) => listes.length)));
  const total = largeurs.reduce((somme, largeur) => somme + largeur);
  return creer("table", { class: "grille", style: `--places:${annee.placesParHeure}` },
    creer("colgroup", {}, creer("col", { class: "reperes" }), largeurs.map((largeur) => creer("col", { style: `width:${100 * largeur / total}%` }))),
    creer("thead", {}, creer("tr", {}, creer("td", {}), jours.map(({ date, aujourdhui, ferie }) =>
      creer("th", { scope: "col", "aria-current": aujourdhui && "date" }, creer("span", {}, annee.ecrire(date, { weekday: "long" })),
        ` ${annee.ecrire(date, { day: "numeric", month: "short" })}`, ferie ? creer("small", {}, app.t("Ferie")) : "")))),
    creer("tbody", {}, Array.from({ length: annee.placesParJour }, (_, place) => ligne(place))));
}

function celluleGroupe(app, { debut, fin, listes }) {
  const cartes = listes.flatMap((liste, i) => liste.map((seance) => {
    const element = carte(app, seance);
    element.style.gridArea = `${seance.debut - debut + 1} / ${i + 1} / ${seance.fin - debut + 1} / auto`;
    return element;
  }));
  return creer("td", { class: "occupe", rowspan: fin - debut }, creer("div", {
    class: "bloc", style: `grid-template: repeat(${fin - debut}, minmax(0, 1fr)) / repeat(${listes.length}, minmax(0, 1fr))`,
  }, cartes));
}

// What the sheet of a course calls its texts.
const kFiche = {
  Matiere: Contenu.matiere, Enseignant: Contenu.enseignants, Groupe: Contenu.groupes, Diplome: Contenu.promotions, TD: Contenu.td,
  Option: Contenu.options, Salle: Contenu.salles, Site: Contenu.site, Seance: Contenu.seance, Ponderation: Contenu.ponderation,
  Typologie: Contenu.typologie, Memo: Contenu.memo, Programme: Contenu.programme,
};
const kGenreDeContenu = {
  [Contenu.enseignants]: 0, [Contenu.promotions]: 1, [Contenu.td]: 4, [Contenu.options]: 5, [Contenu.salles]: 3,
};

function ouvrirFiche(app, ressource, seance, surFermeture) {
  const { annee } = app;
  const details = creer("dl", {});
  const quand = seance.colonne === null ? app.t("NonPlace")
    : `${annee.ecrire(annee.date(seance.semaine, seance.colonne), { weekday: "long", day: "numeric", month: "long" })}, ${heures(annee, seance)}`;
  const completer = (contenus) => details.replaceChildren(...Object.entries(kFiche)
    .filter(([nom, genre]) => nom !== "Matiere" && contenus[genre])
    .map(([nom, genre]) => creer("div", {}, creer("dt", {}, app.t(`FicheCours.${nom === "Groupe" ? "Regroupement" : nom}`)),
      creer("dd", {}, genre === Contenu.programme ? programme(contenus[genre]) : valeurs(app, genre, contenus[genre])))));
  completer(seance.contenus);
  if (Lecture.booleen(app.racine, "Divers", "AvecFicheCours")) {
    app.session.appeler("FonctionRenvoyerFicheCours", ressource.categorie, categorie("Cours", { N: seance.ident }), variable("NumeroSemaine", seance.semaine))
      .then((reponse) => {
        const fiche = Lecture.enfant(reponse, "FicheCours");
        const recus = Object.entries(kFiche).map(([nom, genre]) => [genre, seance.contenus[genre] || Lecture.texte(fiche, nom)]);
        completer(Object.fromEntries(recus));
      }, () => {});  // what the week told is there already
  }
  return ouvrirFenetre(noms(seance.contenus[Contenu.matiere]), app.t("Fermer"),
    creer("div", { class: "fiche", style: `--trait:${seance.fond}` }, creer("p", { class: "quand" }, quand), details), surFermeture);
}

// Names, with links to the timetables that may be opened from here.
function valeurs(app, genreContenu, texte) {
  const genre = kGenreDeContenu[genreContenu];
  const ouvrable = app.onglets.some((onglet) => onglet.genre === kOngletDeGenre[genre]) && !GEspace.seul;
  return creer("ul", {}, lireElements(texte).map(({ nom, ident }) => creer("li", {}, ident && ouvrable
    ? creer("a", { href: Adresse.ecrire({ s: Adresse.lire().s, r: `${genre}-${ident}` }), title: app.t("AccederEmploiDuTemps", nom) }, nom) : nom)));
}

// "name[-]content[-]description[-]document[-]its address..."
function programme(texte) {
  return texte.split("[+]").map((partie) => {
    const [nom, titre, description, ...documents] = partie.split("[-]");
    const liens = documents.map((document, i) => i % 2 === 0 && /^(https?:\/\/|(?!\w+:))/i.test(documents[i + 1] ?? "")
      ? creer("a", { href: documents[i + 1] }, document) : "");
    return creer("div", { class: "programme" }, creer("strong", {}, nom), ` ${titre ?? ""}`, creer("p", {}, description ?? ""), liens);
  });
}

// The address under which calendars get a timetable: all published weeks, in the hours of the school.
function adresseAgenda({ genre, ident }, nom) {
  const avec = { 1: "100", 4: "010", 5: "010" }[genre] ?? "000";
  const info = enHexadecimal(enOctets(`id=${ident}&g=${genre}&fh=0&f=${avec}`));
  return new URL(`/Telechargements/ical/${encodeURIComponent(nom.replace(/[^\p{L}\p{N}]+/gu, "_") || "agenda")}.ics?info=${info}`, location).href;
}

function ouvrirAgenda(app, ressource) {
  const texte = (cle) => app.t(`TelechargementKrTFormatICal.${cle}`);
  const adresse = adresseAgenda(ressource, app.noms.get(ressource.cle) ?? "");
  ouvrirFenetre(texte("TitreFenetre"), app.t("Fermer"), creer("div", { class: "fiche" },
    creer("p", {}, texte("ContenuFenetre2")),
    creer("p", {}, creer("a", { class: "adresse", href: adresse.replace(/^https?/, "webcal") }, adresse)),
    creer("p", {}, texte("ContenuFenetre1")),
    creer("a", { class: "bouton plein", href: adresse, download: true }, texte("Telecharger"))));
}

function Start(espace, modeAcces, onglet, sousOnglet, ident, _inutilise, _inutilise2, libelle) {
  const genre = kGenreDOnglet[onglet];
  const ressource = GEspace.seul ? `${genre}-${ident}` : null;
  // Opened with a token: the number is the token's.
  const application = new Application(espace, { onglet, ressource, jeton: modeAcces === 4 && ident });
  if (ressource && libelle) application.noms.set(ressource, libelle);
  // On paper stands the table alone, whatever the screen shows.
  const papier = document.getElementById("impression");
  addEventListener("beforeprint", () => papier.replaceChildren(...(application.emploi?.element.isConnected ? application.emploi.imprimer() : [])));
  addEventListener("afterprint", () => papier.replaceChildren());
  application.demarrer();
}
