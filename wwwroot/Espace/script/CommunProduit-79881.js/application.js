"use strict";

// The frame of all spaces, and the way from an address to its view.

// What is shown stands after "#": o the tab, v its sub-tab, r the resource, s the week when it is not the present one,
// j the day on which that was chosen, c the course, a the form of the timetable, f its filters, d the booking request
// that is being moved, p the place of the week that one is for.
const Adresse = {
  lire: ({ hash } = location) => Object.fromEntries(new URLSearchParams(hash.slice(1))),
  ecrire: (parties) => `#${new URLSearchParams(Object.entries(parties).filter(([, valeur]) => valeur !== undefined))}`,
  // The same view of somebody else.
  pour(cle) {
    const { j, v, s, a } = Adresse.lire();
    return { j, r: cle, v, s, a };
  },
  // Of another page of the site, for any browser: the list of those that the server knows is older than this client.
  dePage: (url) => `${url}?FD=1`,
};

const estUnAppel = ({ v, c }) => c && Number(v) === Onglet.appel;

const lireOnglets = (parent) =>
  Lecture.enfants(parent, "Onglet")
    .sort(parPosition)
    .map((onglet) => ({
      genre: Lecture.genre(onglet),
      libelle: reglage(onglet, "Libelle"),
      protege: reglage(onglet, "AvecMotDePasse"),
      enLecture: !reglage(onglet, "AvecSaisie"),
      sousOnglets: lireOnglets(onglet),
    }));

// No line begins with a sign that has a blank before it in French.
const sansCoupure = (texte) => texte.replace(/ (?=[:;?!»])/g, "\u00A0").replace(/« /g, "«\u00A0");

class Application {
  noms = new Map(); // of resources, by their key
  utilisateur = null;
  saisie = null; // the entry of the view, if it has one
  contenu = html`<main></main>`;
  jour = NaN; // on which what is shown was opened
  #affichee = location.href; // the address of what is shown
  #depart = null; // the question whether to leave an entry
  #tour = 0; // a view that comes after somebody went on is not shown
  #neuve = false; // nobody has touched what is shown yet
  #pressee = ""; // the key of the button that a click has hit last
  #disparue = null; // the resource of this address, when the school does not have or show it any more

  constructor(ouverture) {
    this.ouverture = ouverture;
    this.session = GEspace.session;
    this.session.renouveler = () => this.rouvrir().then(() => GEspace.retablir(this));
    this.annuaire = new Annuaire(this);
  }

  async demarrer() {
    const page = html`<div class="page" aria-busy="true"></div>`;
    document.getElementById("div").append(page, Annonce.zone);
    try {
      this.#lireReglages(await GEspace.reglages);
      if (GEspace.page) return page.append(...GEspace.page(this));
      await GEspace.preparer(this);
      page.append(this.#bandeau(), this.contenu);
      this.contenu.addEventListener("click", (evenement) => this.#surClic(evenement), { capture: true });
      page.addEventListener("click", (evenement) => this.#surLien(evenement));
      addEventListener("popstate", () => this.afficher());
      suivreLHorloge(this);
      addEventListener("beforeunload", (evenement) => this.saisie?.enCours && evenement.preventDefault());
      addEventListener("pagehide", () => this.#seDeconnecter());
      await this.afficher();
    } catch (echec) {
      const panneau = this.panneauEchec(echec, () => location.reload());
      remplir(page, html`<main><h1 class="annonce">${document.title}</h1>${panneau}</main>`);
    } finally {
      page.removeAttribute("aria-busy");
    }
  }

  #surLien(evenement) {
    const lien = evenement.target.closest("a[href]:not([href^='#'], [target], [download])");
    if (!lien || !this.saisie?.enCours || evenement.ctrlKey || evenement.metaKey || evenement.shiftKey) return;
    evenement.preventDefault();
    this.partir(() => location.assign(lien.href));
  }

  // iPhones let no page ask before it is left: one wrong touch would take along what was written. An entry that is on
  // its way would not leave with the page, which waits for it.
  async partir(aller) {
    const { saisie } = this;
    const part = !saisie?.enCours || (await (saisie.corps.inert ? saisie.valider() : this.#quitter()));
    if (part && saisie === this.saisie) aller();
  }

  // Not reload(): once somebody has answered Firefox that he stays, it does nothing any more. An address that is
  // new only after "#", where the view stands, would not load the page either.
  recharger(vue) {
    const { pathname, search } = location;
    location.replace(vue ? `${search || "?"}&${Adresse.ecrire(vue)}` : pathname + search);
  }

  // Browsers keep a page that is left as it is, for whoever goes back at that computer. With a password in its form he
  // would only have to press the button.
  #seDeconnecter() {
    if (!GEspace.estEntre(this) && !document.querySelector("[type=password]:valid")) return;
    this.session.authentifier("");
    this.utilisateur = this.saisie = null;
    document.body.replaceChildren();
    // An address of the portal opens once: its own page has another one when it is loaded again.
    if (this.ouverture.ident) document.body.append(html`<main>${panneauVide(this.t("PageQuittee"))}</main>`);
    else addEventListener("pageshow", () => location.reload());
  }

  #lireReglages(racine) {
    const general = Lecture.enfant(racine, "ParametreGeneral");
    if (!general) throw new EchecAppel(kRefus, this.t("NonPublie"));
    Object.assign(this, { racine, general });
    this.textes = new Map(); // lists have several of one name
    for (const { tagName, textContent } of Lecture.enfant(racine, "Traductions")?.children ?? []) {
      this.textes.set(tagName, [...(this.textes.get(tagName) ?? []), sansCoupure(textContent)]);
    }
    this.reglages = Lecture.enfant(racine, "Espace");
    this.etablissement = reglage(Lecture.enfant(racine, "Divers"), "NomEtablissement");
    this.defi = Lecture.texte(racine, "ChallengeBis");
    const noms = {
      jours: this.liste("ListeDeJours"),
      joursCourts: this.liste("ListeDeJoursC"),
      mois: this.liste("ListeDeMois"),
      moisCourts: this.liste("ListeMoisCourt"),
      heures: this.t("SeparateurHeures"),
    };
    this.annee = new Annee(
      this.general,
      noms,
      reglage(Lecture.enfant(racine, "PlanningGeneral"), "ConserverNumerosCalendaires"),
    );
    this.onglets = this.#lireOnglets();
    this.#colorer(...GEspace.couleurs(this));
  }

  // A light tint, and an ink that can be read on it and on white. The rest is set only where the school has chosen it.
  #colorer(fond, texte, intermediaire, liste) {
    if (!fond || !texte) return;
    const teinte = eclaircir(fond, luminance(fond) > 0.5 ? 0.7 : 0.25);
    const accent = encreLisible(texte, teinte);
    const encreEntete = reglage(this.reglages, "Entete.CouleurTexte");
    const entete = reglage(this.reglages, "Entete.CouleurFond") || (encreEntete && teinte);
    const couleurs = {
      teinte,
      accent,
      entete,
      "encre-entete": entete && encreLisible(encreEntete || accent, entete),
      intermediaire: intermediaire && palir(intermediaire, kEncreDiscrete),
      liste: liste && palir(liste, kEncreDiscrete, accent),
      "taille-nom": proportion(this.reglages, "EnteteNomTailleTexte"),
    };
    for (const [nom, valeur] of Object.entries(couleurs)) {
      document.documentElement.style.setProperty(`--${nom}`, valeur ?? "");
    }
  }

  // The text of that key, with what "#1" and "#2" stand for.
  t(cle, ...valeurs) {
    const texte = this.liste(cle).join("") || GEspace.textes[cle] || "";
    return texte.replace(/#([12])/g, (_, rang) => valeurs[rang - 1] ?? "");
  }
  liste(cle) {
    return this.textes?.get(cle) ?? [];
  }
  // "1 séance", "2 séances".
  compter(nombre, singulier, pluriel) {
    return `${nombre} ${this.t(nombre > 1 ? pluriel : singulier)}`;
  }

  reglagesRessource(genre) {
    return Lecture.deGenre(this.racine, "Ressource", genre);
  }

  // The tabs of which this space has a view, each with at least one sub-tab.
  #lireOnglets() {
    const estConnu = ({ genre }) => kEmploisDuTemps.includes(genre) || genre in GEspace.vues;
    const lus = lireOnglets(this.reglages);
    const onglets = lus.filter(({ genre }) => !(genre in GEspace.vues));
    for (const onglet of onglets) {
      if (onglet.sousOnglets.length > 0) continue;
      // The settings of phones know no sub-tabs: their views stand beside the timetables that they belong to.
      const vues = lus.filter(({ genre }) => genre in GEspace.vues);
      onglet.sousOnglets = [{ genre: onglet.genre, libelle: this.t("EmploiDuTemps") }, ...vues];
    }
    onglets.forEach((onglet) => (onglet.sousOnglets = onglet.sousOnglets.filter(estConnu)));
    return onglets.filter(({ sousOnglets }) => sousOnglets.length > 0);
  }

  // Where a sub-tab is; nothing when the school does not publish it.
  adresseDe(vue) {
    const onglet = this.onglets.find(({ sousOnglets }) => sousOnglets.some(({ genre }) => genre === vue));
    return onglet && { o: onglet.genre, v: vue };
  }

  // The school may keep a sub-tab for reading only.
  permetSaisie(vue) {
    const sousOnglets = this.onglets.flatMap((onglet) => onglet.sousOnglets);
    return !sousOnglets.some(({ genre, enLecture }) => genre === vue && enLecture);
  }

  // Whether the timetables of that kind of resource can be opened from here.
  publie(genre) {
    const onglet = kOngletDeGenre[genre];
    return !GEspace.seul && onglet !== GEspace.ongletPersonnel && this.onglets.some(({ genre }) => genre === onglet);
  }

  #bandeau() {
    const { reglages } = this;
    const lien = ({ genre, libelle }) =>
      html`<a href=${Adresse.ecrire({ o: genre })} data-onglet=${genre}>${libelle}</a>`;
    const avecOnglets = this.onglets.length > 1 && !GEspace.seul && reglage(reglages, "AfficherOnglets");
    const avecNom = reglage(reglages, "EnteteRappelNom");
    // Who comes by the portal has no password for the way back.
    const [accueil, mobile] = ["UrlAccueil", "UrlEspaceMobile"].map((nom) => {
      const url = Lecture.texte(this.general, nom);
      return !this.ouverture.ident && url !== "" && Adresse.dePage(url);
    });
    this.navigation = html`
      <nav class="onglets" aria-label=${this.t("Espaces")} hidden=${!avecOnglets}>
        ${this.onglets.map(lien)}
      </nav>`;
    this.sortie = html`<div class="sortie"></div>`;
    return html`
      <header class="bandeau">
        <div class="titre">
          ${avecNom && html`<a class="etablissement" href=${accueil}>${this.etablissement}</a>`}
          <span class="espace">${reglage(reglages, "EnteteNom")}</span>
        </div>
        ${this.navigation}
        ${mobile && html`<div class="version">${lienIcone("telephone", this.t(GEspace.texteMobile), mobile)}</div>`}
        ${this.sortie}
      </header>`;
  }

  // What the tab shows of the same resource, and the way to another one.
  #sousNavigation(onglet, courant, ressource) {
    const lien = ({ genre, libelle }) => html`
      <a href=${Adresse.ecrire({ o: onglet.genre, r: cherchable ? ressource?.cle : undefined, v: genre })}
        title=${libelle} aria-current=${genre === courant.genre && "page"}>
        ${icone(GEspace.vues[genre]?.icone ?? "emploi")}<span>${libelle}</span>
      </a>`;
    const cherchable = onglet.genre in kGenreDOnglet && onglet.genre !== GEspace.ongletPersonnel;
    const { sousOnglets } = onglet;
    const avecRecherche =
      cherchable && ressource && !GEspace.vues[courant.genre]?.sansRessource && reglage(this.reglages, "AvecRecherche");
    return (
      !GEspace.seul &&
      html`
      <div class="acces">
        ${sousOnglets.length > 1 && html`<nav class="vues" aria-label=${onglet.libelle}>${sousOnglets.map(lien)}</nav>`}
        ${avecRecherche && this.annuaire.champ(onglet).element}
      </div>`
    );
  }

  // Follows a link of ours: the browser's "back" button returns from there.
  aller(parties) {
    const j = parties.s && this.jour;
    history.pushState({ interne: true }, "", Adresse.ecrire({ j, ...parties }));
    return this.afficher();
  }

  // Of what is shown. Who is asked whether he leaves it has that of the next view before him.
  get adresse() {
    return Adresse.lire(new URL(this.#affichee));
  }

  // What is shown stands at another address from now on, also for who is about to leave it, and stays.
  changerAdresse(parties) {
    const estIci = location.href === this.#affichee;
    this.#affichee = new URL(Adresse.ecrire(parties), this.#affichee).href;
    if (estIci) history.replaceState(history.state, "", this.#affichee);
  }

  // What is shown is of today from now on. Its address may be kept, as a bookmark or by a phone that loads the page
  // again: then the week that is present at that time is wanted.
  dater() {
    const { j, ...adresse } = this.adresse;
    const jour = this.annee.aujourdhui / kJour;
    // Links to rolls and to free rooms have no day, and may open a new tab. Other addresses without one were typed, or
    // kept before there were any.
    const estUnLien = estUnAppel(adresse) || adresse.p;
    const choisiLe = Number(j ?? (estUnLien ? this.jour || jour : this.annee.premiereDate / kJour));
    const cede = this.#cedeAuPresent(adresse, jour, choisiLe);
    this.jour = jour;
    if (cede) this.changerAdresse({ ...adresse, s: undefined, c: undefined });
    // Whoever comes for a course has not chosen its week: that gives way once he has closed it.
    else if (adresse.s) this.changerAdresse({ j: adresse.c ? choisiLe : jour, ...adresse });
    if (estUnAppel(adresse)) history.replaceState({ ...history.state }, ""); // tells when the page is loaded again
  }

  // Whether the week of an address gives way to the present one: once it is over, unless it was when it was chosen.
  #cedeAuPresent(adresse, jour, choisiLe) {
    const { annee } = this;
    const { v, s, c, p } = adresse;
    // The same students may be here again: nobody knows since when a roll has waited that is loaded again.
    if (estUnAppel(adresse)) return choisiLe !== jour || (!this.jour && history.state);
    if (choisiLe < jour && choisiLe * kJour < annee.premiereDate) return true; // the weeks have other numbers this year
    // At the weekend timetables have gone on to the next week, and rolls have not.
    const dernierJour =
      Number(v) === Onglet.appel
        ? annee.premiereDate / kJour + s * 7 - 1
        : annee.date(s, annee.joursOuvres.length - 1) / kJour;
    if (dernierJour >= jour) return dernierJour < jour + 7 && !c && !p; // the present one needs no number
    return dernierJour >= choisiLe && (!c || history.state); // a course that was sent to others stays what it is
  }

  async afficher() {
    const tour = ++this.#tour;
    if (this.saisie?.enCours && !(await this.#quitter())) {
      if (tour === this.#tour) history.pushState({}, "", this.#affichee);
      return;
    }
    if (tour !== this.#tour) return;
    this.saisie = null;
    Annonce.dire("");
    this.#affichee = location.href;
    this.dater();
    const adresse = Adresse.lire();
    if (adresse.r !== this.#disparue) this.#disparue = null;
    const onglet = this.#ongletDe(adresse);
    if (!onglet) throw new EchecAppel(kRefus, this.t("Mobile.AucuneDonneePublie") || this.t("NonPublie"));
    for (const lien of this.navigation.children) {
      lien.ariaCurrent = Number(lien.dataset.onglet) === onglet.genre ? "page" : null;
    }
    const porte = GEspace.porte?.(this, onglet);
    if (porte) return this.#montrer(porte);

    const nommee = this.#ressourceDe(adresse, onglet);
    const ressource = nommee?.cle === this.#disparue ? null : nommee;
    const sousOnglet = this.#sousOngletDe(adresse, onglet);
    const estEmploi = ressource && !(sousOnglet.genre in GEspace.vues);
    if (estEmploi && this.emploi?.element.isConnected && this.emploi.vue === `${onglet.genre} ${ressource.cle}`) {
      this.contenu.ariaBusy = null; // another view was on its way
      return this.emploi.afficher(adresse);
    }
    const acces = this.#sousNavigation(onglet, sousOnglet, ressource);
    if (estEmploi) {
      this.emploi = new VueEmploiDuTemps(this, onglet, sousOnglet, ressource);
      this.#montrer(acces, this.emploi.element);
      return this.emploi.afficher(adresse);
    }
    this.contenu.ariaBusy = "true";
    // What was entered from now on in a form that goes away would be lost, or saved for the course before.
    const [quittee, actif] = [this.contenu.querySelector(".saisie"), document.activeElement];
    if (quittee) quittee.inert = true;
    const vue = await this.#composer(onglet, sousOnglet, ressource, adresse);
    if (tour !== this.#tour) return;
    if (quittee) {
      // The next view takes over the keyboard from the button that was pressed there.
      quittee.inert = false;
      if (document.activeElement === document.body) actif.focus({ preventScroll: true });
    }
    this.#montrer(acces, vue);
    if (!this.#disparue) return;
    vue.querySelector("h1").after(html`<p role="alert">${this.t("Disparue")}</p>`);
    this.#guetter(vue, this.ressource(this.#disparue));
  }

  // Schools take a class off the web for an hour, and nobody touches the screen in the hall once it is back.
  #guetter(vue, ressource) {
    vue.classList.add("suivie");
    vue.rafraichir = async (ouverte) => {
      const presence = ouverte && (await this.annuaire.presenter(ressource).catch(() => null));
      const estLa = presence?.existe && this.adresseDe(kOngletDeGenre[ressource.genre]);
      if (!estLa || this.#disparue !== ressource.cle) return; // or its visitor has gone on
      this.#disparue = null;
      this.afficher();
    };
  }

  // The search takes the place of its page.
  remplacer({ cle }) {
    if (Adresse.lire().r !== cle || this.#disparue === cle) return;
    this.#disparue = cle;
    this.afficher();
  }

  // Asked once, however often somebody goes back meanwhile.
  #quitter() {
    return (this.#depart ??= this.saisie.quitter().finally(() => (this.#depart = null)));
  }

  async #composer(onglet, sousOnglet, ressource, adresse) {
    const vue = GEspace.vues[sousOnglet.genre];
    const aChoisir = !ressource && !vue?.sansRessource;
    const titre = aChoisir ? onglet.libelle : await this.titreDe(sousOnglet, !vue.sansRessource && ressource);
    const corps = await (aChoisir ? this.annuaire.vue(onglet) : vue.composer(this, ressource, adresse)).catch((echec) =>
      this.panneauEchec(echec),
    );
    return html`<section class=${aChoisir ? "vue choix" : "vue"}><h1>${titre}</h1>${corps}</section>`;
  }

  // Those who come from another page of ours go on reading at the title.
  #montrer(...elements) {
    document.querySelectorAll("dialog").forEach((fenetre) => fenetre.close()); // they belong to what goes away
    const suite = this.contenu.hasChildNodes();
    const vise = remplir(this.contenu, elements);
    this.#neuve = true;
    this.contenu.ariaBusy = null;
    this.saisie = this.contenu.querySelector(".saisie")?.saisie;
    const titre = this.contenu.querySelector("h1");
    titre.tabIndex = -1;
    this.titrer(titre.textContent);
    if (!vise) (this.contenu.querySelector("[autofocus]") ?? (suite ? titre : null))?.focus();
  }

  // The second click of a double one was not meant for what the first one has brought, unless that is the same button:
  // "next" is pressed again and again.
  #surClic(evenement) {
    const pressee = evenement.target.closest("button")?.dataset.cle;
    if (evenement.detail <= 1) [this.#neuve, this.#pressee] = [false, pressee];
    if (!this.#neuve || (pressee && pressee === this.#pressee)) return;
    evenement.preventDefault();
    evenement.stopPropagation();
  }

  titrer(titre) {
    document.title = [titre, this.etablissement].filter(Boolean).join(" – ");
  }

  // The name of whom it is about; one's own pages have that of their sub-tab.
  async titreDe(sousOnglet, ressource) {
    if (!ressource || ressource.cle === this.utilisateur?.cle) return sousOnglet.libelle;
    await this.annuaire.presenter(ressource).catch(() => {});
    return this.noms.get(ressource.cle) || sousOnglet.libelle;
  }

  raison(echec) {
    if (!(echec instanceof EchecAppel)) console.error(echec);
    return { [kReseau]: this.t("SansReponse"), [kRefus]: echec.message }[echec.cause] || this.t("MessageErreurPage");
  }
  // Loading the page again would sign its visitor out.
  panneauEchec(echec, reessayer = () => this.afficher()) {
    return panneauMessage(this.raison(echec), this.t("Actualiser"), reessayer);
  }

  #ongletDe({ o, r }) {
    const cle = r ?? this.ouverture.ressource;
    const voulus = [o, cle && kOngletDeGenre[cle.split("-")[0]], this.ouverture.onglet, GEspace.ongletInitial];
    const publies = voulus.map((voulu) => this.onglets.find(({ genre }) => genre === Number(voulu)));
    return publies.find(Boolean) ?? this.onglets[0];
  }

  #sousOngletDe({ o, r, v }, { sousOnglets }) {
    const voulu = v ?? (o || r ? undefined : this.ouverture.sousOnglet);
    return sousOnglets.find(({ genre }) => genre === Number(voulu)) ?? sousOnglets[0];
  }

  // Kind and Ident: "1-12" is a class.
  ressource(cle) {
    const [genre, ident] = cle.split("-").map(Number);
    return { cle, genre, ident, categorie: categorie("RessourceInternet", { G: genre, N: ident }) };
  }

  #ressourceDe({ r }, onglet) {
    const sienne = onglet.genre === GEspace.ongletPersonnel && this.utilisateur?.cle;
    const estDeLOnglet = (cle) => /^\d-\d+$/.test(cle) && kOngletDeGenre[cle[0]] === onglet.genre;
    const cle = sienne || [r, this.ouverture.ressource].find(estDeLOnglet);
    return cle ? this.ressource(cle) : null;
  }

  // Opens another session. Another day may have begun since the last one, or another year: then the page begins again,
  // since its numbers stand for other weeks, courses and people now.
  async rouvrir() {
    const { annee } = this;
    this.#lireReglages(await this.session.ouvrir());
    if (Number(this.annee.premiereDate) === Number(annee.premiereDate)) return;
    this.annee = annee; // who stays, for what he has entered, is told again
    const { o, v, r } = Adresse.lire();
    this.recharger({ o, v, r });
    throw new EchecAppel(kRefus, this.t("SessionExpiree"));
  }
}
