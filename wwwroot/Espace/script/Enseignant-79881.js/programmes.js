"use strict";

// Writing programmes: their contents in order, and the services in which they are taught.

class VueProgrammes {
  fonction = "SaisieProgramme";
  onglet = Onglet.programmes;
  tentatives = []; // the changes that have left without an outcome
  #choisi = null;

  constructor(app) {
    this.app = app;
    this.liste = html`<div class="champs"></div>`;
    this.editeur = html`<div class="champs"></div>`;
    this.bilan = html`<p class="note"></p>`;
    this.saisie = new Saisie(app, this, html`<div class="volets programmes">${this.liste}${this.editeur}</div>`);
  }

  async ouvrir() {
    this.services = await lireServices(this.app);
    return this.saisie.ouvrir();
  }

  #t(cle, valeur) {
    return this.app.t(`Programme.${cle}`, valeur);
  }

  lire() {
    return lireProgrammesEtDocuments(this.app);
  }

  montrer(page) {
    Object.assign(this, structuredClone(page), { tentatives: [] }); // `programmes` and `documents`, to be changed
    const { ident, nom } = this.#choisi ?? kVide;
    this.#choisi = parIdent(this.programmes, ident) ?? homonyme(this.programmes, nom) ?? this.programmes[0];
    this.#dessiner();
  }

  estModifiee() {
    return new ChangementsProgrammes(this.saisie.page, this).nombre > 0;
  }

  async decrire(incertaine) {
    if (!incertaine) this.tentatives = [];
    await this.#reprendre();
    const changements = new ChangementsProgrammes(this.saisie.page, {
      programmes: structuredClone(this.programmes),
      documents: this.documents.map((document) => ({ ...document })),
    });
    return {
      contenu: changements.ecrire(),
      fichiers: changements.envoyes,
      estLa: async (page, appliquee) =>
        changements.sontDans(page, appliquee) && (appliquee || (await changements.ontLeursFichiers(page))),
      sansIssue: () => this.tentatives.push(changements),
    };
  }

  // Takes over what other pages of the same teacher have written since. Refuses when he has to read the result first,
  // unless he has left: then both texts stay.
  async #reprendre() {
    const page = await this.lire();
    const reconnues = await Promise.all(this.tentatives.map((tentative) => tentative.ontLeursFichiers(page)));
    this.tentatives = this.tentatives.filter((_, rang) => reconnues[rang]);
    const aRelire = reprendre(this, page);
    if (!aRelire) return;
    const estARelire = (element) => aRelire.includes(element);
    this.#choisi =
      this.programmes.find((programme) => [programme, ...programme.contenus].some(estARelire)) ??
      parIdent(this.programmes, this.#choisi?.ident) ??
      this.programmes[0];
    this.#dessiner();
    if (aRelire.length > 0 && !this.saisie.quittee) throw refus(this.app.t("Saisie.EcritAilleurs", nommer(aRelire)));
  }

  // After a change that the fields do not show by themselves; `cle` names where the keyboard goes on.
  changer(cle) {
    this.#dessiner();
    this.saisie.actualiser();
    if (cle && viser(this.saisie.corps, cle, {})) document.activeElement.select?.();
  }

  #creer(nom, modeles = []) {
    const contenus = modeles.map((modele) => ({ ...structuredClone(modele), ident: nouvelIdent() }));
    const libre = nomLibre(this.programmes, (rang) => (rang > 1 ? `${nom} ${rang}` : nom));
    this.#choisi = { ident: nouvelIdent(), nom: libre, services: [], contenus };
    this.programmes.push(this.#choisi);
    this.changer("nom");
  }

  async #supprimer() {
    const question = this.#choisi.services.length > 0 ? "Message.SuppressionAvecService" : "Message.Suppression";
    if ((await questionner(this.app, this.#t(question))) !== "Oui") return;
    this.programmes.splice(this.programmes.indexOf(this.#choisi), 1);
    this.#choisi = this.programmes[0];
    this.changer("creer");
  }

  #inserer(rang, nombre = 1) {
    const { contenus } = this.#choisi;
    for (let i = 0; i < nombre; i++) {
      const nom = nomLibre(contenus, (numero) => `${this.#t("Contenu")} ${contenus.length + numero}`);
      contenus.splice(rang + i, 0, { ident: nouvelIdent(), nom, description: "", seances: kSeancesAuDebut, documents: [] });
    }
    this.changer(`nom-${contenus[rang].ident}`);
  }

  #insererPlusieurs() {
    const { app } = this;
    const nombre = html`<input type="number" class="champ" min="1" max="100" value="2" required autofocus>`;
    ouvrirFenetre(
      this.#t("Menu.AjouterContenu"),
      app.t("Fermer"),
      html`
      <form method="dialog" class="fiche">
        ${etiquette(this.#t("FenetreNombreContenus.Titre"), nombre)}
        <div class="actions"><button class="bouton plein" value="Valider">${app.t("Valider")}</button></div>
      </form>`,
      (choix) => choix && this.#inserer(this.#choisi.contenus.length, Number(nombre.value)),
    );
  }

  #dessiner() {
    const { app } = this;
    const programme = this.#choisi;
    this.#lister();
    if (!programme) return remplir(this.editeur, panneauVide(app.t("MessageAucuneDonneeExistante")));
    if (this.saisie.enLecture) return remplir(this.editeur, programme.contenus.map(this.#lecture, this));
    const ajouter = () => this.#inserer(programme.contenus.length);
    const copier = () => this.#creer(this.#t("Copie", programme.nom), programme.contenus);
    remplir(
      this.editeur,
      html`
      <section class="carte champs">
        <div class="ligne bas">
          ${etiquette(
            this.#t("FenetreProgrammes.LibelleColonne"),
            this.#champ(programme, "nom", "nom", () => this.#lister()),
          )}
          ${boutonIcone("copier", this.#t("Menu.Dupliquer"), uneFois(copier))}
          ${boutonIcone("supprimer", this.#t("Menu.Supprimer"), () => this.#supprimer())}
        </div>
        ${this.#choixServices()}${this.bilan}
      </section>`,
      html`<ol class="champs">${programme.contenus.map((contenu, rang) => this.#carteContenu(contenu, rang))}</ol>`,
      html`
      <div class="actions">
        ${bouton(this.#t("Menu.AjouterContenu"), ajouter, { image: "plus", cle: "ajouter" })}
        ${bouton(this.#t("Menu.AjouterPlusieursContenus"), () => this.#insererPlusieurs())}
      </div>`,
    );
    this.#compter();
  }

  #lister() {
    const documents = () => ouvrirDocuments(this, null, "documents");
    const choisir = (programme) => {
      if (!this.saisie.element.reportValidity()) return;
      this.#choisi = programme;
      this.#dessiner();
    };
    const ligne = (programme) => html`
      <li>
        <button type="button" class="bouton" aria-current=${programme === this.#choisi && "true"}
          data-cle=${`programme-${programme.ident}`} onclick=${() => choisir(programme)}>
          ${programme.nom || "…"}
        </button>
      </li>`;
    remplir(
      this.liste,
      html`
      <section class="carte champs">
        <h2>${this.#t("BandeauProgramme")}</h2>
        ${this.programmes.length > 0 && html`<ul class="onglets-programmes">${this.programmes.map(ligne)}</ul>`}
        ${
          !this.saisie.enLecture && [
            bouton(this.#t("Liste.Creation"), () => this.#creer(this.#t("Nouveau")), { image: "plus", cle: "creer" }),
            bouton(this.#t("DocumentsJoints"), documents, { image: "joindre", cle: "documents" }),
          ]
        }
      </section>`,
    );
  }

  // The field of a name, a description or a number of sessions.
  #champ(element, nom, cle, apres = () => {}) {
    const champ = {
      nom: () => html`<input class="champ" required pattern=".*[^ ].*" autocomplete="off">`,
      description: () => html`<textarea class="champ" rows="1"></textarea>`,
      seances: () => html`<input type="number" class="champ" min="0" max="1000" required>`,
    }[nom]();
    const lire = {
      nom: () => enTexte(champ.value, " "),
      // A table may begin with an empty cell, a program with blanks.
      description: () => /^[ \t]*(?=\S)|/.exec(champ.value)[0] + enTexte(champ.value),
      seances: () => Number(champ.value),
    }[nom];
    champ.value = element[nom];
    champ.dataset.cle = cle;
    champ.addEventListener("input", () => {
      element[nom] = lire();
      apres();
      this.saisie.actualiser();
    });
    return champ;
  }

  // Those that he teaches, and those of the programme that he teaches no longer.
  #choixServices() {
    const { app } = this;
    const programme = this.#choisi;
    const anciens = parIdent(this.saisie.page.programmes, programme.ident)?.services ?? [];
    const offerts = [...new Map([...anciens, ...this.services].map((service) => [service.cle, service])).values()];
    const nomDe = ({ matiere, publics }) => `${matiere.nom} · ${nommer(publics) || this.#t("Message.PublicVide")}`;
    const proposer = (service) => {
      const titulaire = this.programmes.find(({ services }) => services.some(({ cle }) => cle === service.cle));
      const pris = titulaire !== undefined && titulaire !== programme;
      const note = pris
        ? `${this.#t("FenetreProgrammes.LibelleColonne")}\u00A0: ${titulaire.nom}`
        : app.compter(service.seances ?? 0, "DebutDesCours.Seance", "DebutDesCours.Seances");
      return caseACocher(
        [nomDe(service), html`<small class="note">${note}</small>`],
        titulaire === programme,
        (cochee) => {
          programme.services = [
            ...programme.services.filter(({ cle }) => cle !== service.cle),
            ...(cochee ? [service] : []),
          ];
          this.changer();
        },
        { inactif: pris, cle: service.cle },
      );
    };
    const ouvert = this.editeur.querySelector("details")?.open;
    return html`
      <details open=${ouvert}>
        <summary>
          ${this.#t("ServicesAssocies")}
          <span class="note">${programme.services.map(nomDe).join(" ; ") || app.t("Aucun")}</span>
        </summary>
        <div class="services">${offerts.sort((a, b) => comparerNoms(nomDe(a), nomDe(b))).map(proposer)}</div>
      </details>`;
  }

  // The sessions that each content takes, and whether the services have as many.
  #compter() {
    const { contenus, services } = this.#choisi;
    let total = 0;
    this.editeur.querySelectorAll(".numeros").forEach((numeros, rang) => {
      const premiere = total + 1;
      total += contenus[rang].seances;
      const bornes = total < premiere ? "–" : [...new Set([premiere, total])].join(`\u00A0${this.app.t("A")}\u00A0`);
      numeros.textContent = `${this.#t("NumerosSeances")}\u00A0: ${bornes}`;
    });
    const nombres = this.services
      .filter((service) => services.some(({ cle }) => cle === service.cle))
      .map(({ seances }) => seances);
    const message = nombres.some((nombre) => nombre < total)
      ? "Partielle"
      : nombres.some((nombre) => nombre > total)
        ? "RepartiMais"
        : "Reparti";
    this.bilan.hidden = nombres.length === 0 || total === 0;
    this.bilan.textContent = this.#t(`Message.AffectationProgramme${message}`);
  }

  #documents({ documents }) {
    const lien = (ident) => lienDocument(parIdent(this.documents, ident));
    return html`<div class="documents">${documents.map(lien)}</div>`;
  }

  #lecture(contenu) {
    return html`
      <section class="carte champs">
        <h2>${contenu.nom}</h2>
        <p class="note">${this.app.compter(contenu.seances, "DebutDesCours.Seance", "DebutDesCours.Seances")}</p>
        ${contenu.description && html`<p class="libelle-long">${contenu.description}</p>`}
        ${this.#documents(contenu)}
      </section>`;
  }

  #carteContenu(contenu, rang) {
    const { contenus } = this.#choisi;
    const cle = (nom) => `${nom}-${contenu.ident}`;
    const deplacer = (image, texte, sens) =>
      boutonIcone(
        image,
        this.#t(texte),
        () => {
          contenus.splice(rang + sens, 0, ...contenus.splice(rang, 1));
          contenu.deplace = true;
          this.changer(cle(image));
        },
        { cle: cle(image), inactif: !contenus[rang + sens] },
      );
    const supprimer = async () => {
      const question = this.#t("Message.Suppression");
      if (contenu.description && (await questionner(this.app, question)) !== "Oui") return;
      contenus.splice(rang, 1);
      this.changer(contenus[rang] ? `supprimer-${contenus[rang].ident}` : "ajouter");
    };
    const joindre = () => ouvrirDocuments(this, contenu, cle("joindre"));
    return html`
      <li class="carte contenu">
        <div class="ligne bas">
          ${etiquette(`${this.#t("Contenu")} ${rang + 1}`, this.#champ(contenu, "nom", cle("nom")))}
          ${etiquette(
            this.#t("NombreSeances"),
            this.#champ(contenu, "seances", cle("seances"), () => this.#compter()),
          )}
        </div>
        ${etiquette(this.#t("Description"), this.#champ(contenu, "description", cle("description")))}
        ${this.#documents(contenu)}
        <div class="pied">
          <span class="note numeros" title=${this.#t("NumerosSeancesHint")}></span>
          ${boutonIcone("joindre", this.#t("DocumentsJoints"), joindre, { cle: cle("joindre") })}
          ${deplacer("monter", "Menu.IntervertirAnterieur", -1)}
          ${deplacer("descendre", "Menu.IntervertirPosterieur", 1)}
          ${boutonIcone(
            "plus",
            this.#t("Menu.AjouterContenuAuDessus"),
            uneFois(() => this.#inserer(rang)),
          )}
          ${boutonIcone("supprimer", this.#t("Menu.Supprimer"), uneFois(supprimer), { cle: cle("supprimer") })}
        </div>
      </li>`;
  }
}
