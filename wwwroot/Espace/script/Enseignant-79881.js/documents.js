"use strict";

// The window of a teacher's documents. Their files leave with the entry of the programmes.

const kTailleMaximale = 10_000_000; // the kTailleMaxFichier of the server

// `vue` is that of the programmes. With a content, documents are attached to it here. `cle` names the button that
// opened the window.
function ouvrirDocuments(vue, contenu, cle) {
  const { app, documents } = vue;
  const t = (texte) => app.t(`FenetreDocumentsJoints.${texte}`);
  const liste = html`<ul class="fichiers"></ul>`;
  const erreur = html`<p class="erreur" role="alert"></p>`;
  const joindre = (destinataire, ident, joint) => {
    destinataire.documents = [...destinataire.documents.filter((autre) => autre !== ident), ...(joint ? [ident] : [])];
  };

  const recevoir = (fichiers, remplace) => {
    erreur.textContent = "";
    for (const fichier of fichiers) {
      if (fichier.size > kTailleMaximale) {
        erreur.append(app.t("Documents.TropGrand", fichier.name, enTaille(kTailleMaximale)), " ");
        continue;
      }
      const document = Object.assign(remplace ?? { ident: nouvelIdent() }, { fichier });
      if (estNouveau(document)) nommerDocument(document, vue);
      if (!remplace) documents.push(document);
      if (contenu && !remplace) joindre(contenu, document.ident, true);
    }
    dessiner();
  };
  let remplace = null;
  const selecteur = html`<input type="file" hidden onchange=${() => recevoir([...selecteur.files], remplace)}>`;
  const parcourir = (document) => {
    remplace = document;
    Object.assign(selecteur, { multiple: !document, value: "" }).click();
  };

  const supprimer = async (document) => {
    if ((await questionner(app, app.t("Programme.Message.Suppression"))) !== "Oui") return;
    documents.splice(documents.indexOf(document), 1);
    contenusDe(vue).forEach((autre) => joindre(autre, document.ident, false));
    dessiner();
    ajouter.focus();
  };
  const ligne = (document) => {
    const { ident, nom, url, fichier } = document;
    const libelle = [
      nom,
      fichier && html`<small class="note">${app.t("Documents.AEnvoyer", enTaille(fichier.size))}</small>`,
    ];
    const action = (texte) => `${t(`Menu.${texte}`)} : ${nom}`;
    return html`
      <li>
        ${
          contenu
            ? caseACocher(libelle, contenu.documents.includes(ident), (joint) => joindre(contenu, ident, joint))
            : html`<span class="case"><span>${libelle}</span></span>`
        }
        ${url && lienIcone("recevoir", action("Recuperer"), url, { download: "" })}
        ${boutonIcone("envoyer", action("MettreAJour"), () => parcourir(document), { cle: `fichier-${ident}` })}
        ${boutonIcone("supprimer", action("Supprimer"), () => supprimer(document))}
      </li>`;
  };
  const dessiner = () => remplir(liste, documents.map(ligne));
  const ajouter = bouton(app.t("Documents.Ajouter"), () => parcourir(null), { image: "plus" });
  dessiner();
  ouvrirFenetre(
    t("Titre"),
    app.t("Fermer"),
    html`
    <form method="dialog" class="fiche">
      ${contenu && html`<p class="note">${contenu.nom}</p>`}
      ${liste}${erreur}${selecteur}
      <div class="actions">${ajouter}<button class="bouton plein" value="Valider">${app.t("Valider")}</button></div>
    </form>`,
    (choix) => {
      vue.changer(cle);
      if (choix && vue.estModifiee()) vue.saisie.element.requestSubmit();
    },
  );
}

const kLongueurMaxNom = 200; // the kLongueurMaxNomFichier of the server, in bytes

// Phones call each photo "image.jpg": what is added becomes "image (2).jpg", "image (3).jpg"... and replaces nothing.
// The name of one that was deleted here is free once that is saved. The server takes no name that could be a path.
function nommerDocument(document, { documents, saisie }) {
  const nom = enTexte(document.fichier.name.replace(/[\t\n\r\x7F\\]/g, " "), " ");
  const [, debut, extension = ""] = /^(.*?)(\.[^. ]{1,20})?$/.exec(nom);
  const nommer = (rang) => {
    const [lettres, suite] = [[...debut], rang > 1 ? ` (${rang})${extension}` : extension];
    while (enOctets(lettres.join("") + suite).length > kLongueurMaxNom) lettres.pop();
    return lettres.join("") + suite;
  };
  const autres = [...documents, ...saisie.page.documents].filter((autre) => autre !== document);
  return Object.assign(document, { nom: nomLibre(autres, nommer) });
}

const enTaille = (octets) =>
  new Intl.NumberFormat("fr", {
    style: "unit",
    unit: octets < 1e6 ? "kilobyte" : "megabyte",
    maximumSignificantDigits: 3,
  }).format(octets < 1e6 ? Math.ceil(octets / 1e3) : octets / 1e6);
