"use strict";

// The password.

function vueCompte(app) {
  const t = (cle, valeur) => app.t(`Compte.${cle}`, valeur);
  const longueur = reglage(app.reglages, "LongueurMotDePasse") || 12;
  const champs = ["current-password", "new-password", "new-password"].map(
    (usage) =>
      html`<input type="password" class="champ" required autocomplete=${usage} oninput=${() => saisie.actualiser()}>`,
  );
  const [actuel, nouveau, confirmation] = champs;
  let demande = ""; // the server compares with the one that it got last

  const decrire = async () => {
    // Phones put a blank behind a word that they propose: he would not know that it belongs to his password.
    const [choisi, confirme] = [nouveau, confirmation].map(({ value }) => value.trim());
    if (choisi.length < longueur) throw refus(t("Message.LongueurMotDePasse", longueur));
    if (choisi !== confirme) throw refus(t("MessagePwdIncoherants"));
    // A challenge that the password opens, as when signing in. An attempt without answer may have changed it.
    const { cle, nom } = app.utilisateur;
    const defi = await demanderDefi(app, nom, app.ressource(cle).categorie);
    const present = trouverSecret(defi, actuel.value, demande);
    if (present === undefined) throw refus(t("MessagePwdSaisiInvalide"));
    const dejaLa = present === choisi;
    demande = choisi;
    return {
      contenu: variables({ MotDePasseActuel: present, MotDePasseNouveau: choisi }),
      estLa: (page, appliquee) => dejaLa || (appliquee && Lecture.booleen(page, "MotDePasseModifie")),
    };
  };
  const regle = (nom) => {
    const [titre, ...points] = app.liste(`Compte.MotDePasse.${nom}`).map((texte) => texte.replace("#1", longueur));
    return html`<div><p>${titre}</p><ul>${points.map((point) => html`<li>${point}</li>`)}</ul></div>`;
  };
  const saisie = new Saisie(
    app,
    {
      fonction: "SaisieMotDePasse",
      valider: t("LabelBouton"),
      succes: t("MessageSuccesModificationPwd"),
      refusee: t("MessageEchecModificationPwd"),
      relue: t("Incertain"), // no page shows it
      lire: () => app.session.appeler("FonctionVerifierMotDePasse"),
      montrer() {
        demande = "";
        champs.forEach((champ) => (champ.value = ""));
      },
      estModifiee: () => nouveau.value !== "",
      decrire,
    },
    html`
    <div class="carte compte">
      <div class="champs">
        ${etiquette(t("LabelMotDePasseActuel"), actuel)}
        ${etiquette(t("LabelNouveauMotDePasse"), nouveau)}
        ${etiquette(t("LabelConfirmNouveauMotDePasse"), confirmation)}
      </div>
      <div class="conseils">${["Regle1", "Regle2"].map(regle)}</div>
    </div>`,
  );
  return saisie.ouvrir();
}
