"use strict";

// Read aloud as soon as its text changes.
const Annonce = {
  zone: html`<p class="annonce" role="status" aria-live="polite"></p>`,
  dire(texte) {
    if (this.zone.textContent !== texte) this.zone.textContent = texte;
  },
};

// In place of what could not be shown.
const panneauMessage = (texte, bouton, surClic) => html`
  <div class="panneau" role="alert">
    <p>${texte}</p>
    <button type="button" class="bouton plein" onclick=${surClic}>${bouton}</button>
  </div>`;

const panneauVide = (texte) => html`<p class="vide">${texte}</p>`;

// A window over the page; closed by Escape, by its cross and by a click beside it.
function ouvrirFenetre(titre, fermer, contenu, surFermeture = () => {}) {
  const fenetre = html`
    <dialog class="fenetre" aria-label=${titre}>
      <div class="feuille">
        <div class="tete"><h2>${titre}</h2>${boutonIcone("fermer", fermer, () => fenetre.close())}</div>
        ${contenu}
      </div>
    </dialog>`;
  let pressee = null; // where the last click began; none while it is still the double click that opened the window
  fenetre.addEventListener("mousedown", ({ target, detail }) => (pressee = (detail <= 1 || pressee) && target));
  const surClic = (evenement) => {
    if (evenement.detail > 1 && !pressee) {
      evenement.preventDefault();
      evenement.stopPropagation();
    } else if (evenement.target === fenetre && pressee === fenetre) {
      fenetre.close();
    }
  };
  fenetre.addEventListener("click", surClic, { capture: true });
  fenetre.addEventListener("close", () => {
    fenetre.remove();
    surFermeture(fenetre.returnValue);
  });
  document.getElementById("div").append(fenetre);
  fenetre.showModal();
  return fenetre;
}

// Answers the key of the text that was chosen, or "". Most questions are asked before something is lost: "Non" is what
// one Enter too many answers, and a thumb that wanted "Valider", in whose place it stands.
function questionner(app, question, choix = ["Oui", "Non"], proposee = "Non") {
  const proposer = (cle) => html`
    <button class=${cle === proposee ? "bouton plein" : "bouton simple"} value=${cle} autofocus=${cle === proposee}>
      ${app.t(cle)}
    </button>`;
  return new Promise((reprendre) =>
    ouvrirFenetre(
      app.t("Confirmation"),
      app.t("Fermer"),
      html`
    <form method="dialog" class="fiche"><p>${question}</p><div class="actions">${choix.map(proposer)}</div></form>`,
      reprendre,
    ),
  );
}
