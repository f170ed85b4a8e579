"use strict";

// The booking requests of a teacher, and what became of them.

const kEnAttente = 0;
const kAnnulee = 1;
const kTonsDesEtats = ["attente", "", "bon", "mauvais"]; // waiting, cancelled, accepted, refused

async function lireDemandes(app) {
  const reponse = await app.session.appeler("PageDemandesReservationDeSalle", sousOnglet(Onglet.demandes));
  const demandes = Lecture.liste(reponse, "ListeDemandes", "Demande").map((demande) => {
    const article = (nom) => Lecture.article(Lecture.enfant(demande, nom));
    const articles = (nom) => Lecture.enfants(demande, nom).map(Lecture.article);
    return {
      ident: Lecture.ident(demande),
      etat: Lecture.nombre(demande, "Etat"),
      horsGrille: Lecture.booleen(demande, "HorsGrille"),
      date: Lecture.date(demande, "DateDemande"),
      dateReponse: Lecture.date(demande, "DateReponse"),
      duree: Lecture.nombre(demande, "Duree"),
      place: Lecture.nombre(demande, "Place"),
      semaines: [...Lecture.semaines(demande, "Domaine")],
      periode: { ...article("Periode"), rang: Number(Lecture.enfant(demande, "Periode")?.getAttribute("G")) },
      matiere: article("Matiere"),
      typologie: article("Typologie"),
      site: article("Site"),
      capacite: Lecture.nombre(demande, "Capacite"),
      commentaire: Lecture.texte(demande, "Commentaire"),
      publics: articles("Promotion"),
      salles: articles("Salle"),
      familles: Lecture.enfants(demande, "Famille").map((famille) => ({
        nom: Lecture.libelle(famille),
        criteres: Lecture.enfants(famille, "SousFamille").map(Lecture.article),
      })),
    };
  });
  return { demandes, message: Lecture.texte(reponse, "Message") };
}

// "lundi 28 décembre, 08h00 – 09h30", or "lundi 28 déc., 4 janv., …, 1er mars, 08h00 – 09h30" for several weeks.
function ecrireCreneau({ annee }, numeros, place, duree) {
  const ecrire = (semaine, modele) => annee.ecrire(annee.date(semaine, annee.colonne(place)), modele);
  const ordre = enOrdre(numeros);
  const dates = ordre.map((semaine) => ecrire(semaine, ordre.length === 1 ? "n mois an" : "n moisC an"));
  if (dates.length > 4) dates.splice(2, dates.length - 3, "…");
  const jour = [ecrire(1, "jour"), dates.join(", ")].filter(Boolean).join(" ");
  return `${jour}, ${annee.heures(place, place + duree - 1)}`;
}

function vueDemandes(app) {
  const corps = html`<div class="demandes suivie"></div>`;
  // He may have booked on his phone since, or the school has answered.
  corps.rafraichir = (ouverte, nouvelle) => (ouverte || nouvelle) && saisie.rafraichir();
  let annulee = 0;
  const annuler = async ({ ident }) => {
    if ((await questionner(app, app.t("Reservation.Annuler"))) !== "Oui") return;
    annulee = ident;
    await saisie.valider();
    app.contenu.querySelector("h1").focus({ preventScroll: true });
  };
  // First those that wait, then the latest.
  const parUrgence = (a, b) =>
    (b.etat === kEnAttente) - (a.etat === kEnAttente) || b.date - a.date || b.ident - a.ident;
  const saisie = new Saisie(
    app,
    {
      fonction: "SaisieReservationDeSalle",
      onglet: Onglet.demandes,
      succes: app.t("Reservation.Annulee"),
      sansBoutons: true,
      lire: () => lireDemandes(app),
      montrer: ({ demandes, message }) =>
        remplir(
          corps,
          message && panneauVide(message),
          [...demandes]
            .sort(parUrgence)
            .map((demande) => carteDemande(app, demande, !saisie.enLecture && (() => annuler(demande)))),
        ),
      estModifiee: () => false,
      decrire: () => ({
        contenu: categorie("ListeDemandes", {}, categorie("Demande", { E: kSupprime, N: annulee })),
        estLa: ({ demandes }) => demandes.some(({ ident, etat }) => ident === annulee && etat === kAnnulee),
      }),
    },
    corps,
  );
  return saisie.ouvrir();
}

// Without `annuler` it can only be read.
function carteDemande(app, demande, annuler) {
  const { annee } = app;
  const t = (cle) => app.t(`DemandesReservationDeSalle.${cle}`);
  const { etat, place, duree, horsGrille } = demande;
  const jour = (date) => date && annee.ecrire(date, "n mois");
  const dates = demande.semaines.map((semaine) =>
    annee.ecrire(annee.date(semaine, horsGrille ? 0 : annee.colonne(place)), "n moisC an"),
  );
  const reservation = app.permetSaisie(Onglet.reservation) && app.adresseDe(Onglet.reservation);
  const deplacer = () => app.aller({ ...reservation, d: demande.ident });
  return html`
    <article class="carte champs">
      <h2>${horsGrille ? t("HorsGrille") : ecrireCreneau(app, demande.semaines, place, duree)}</h2>
      <div class="ligne">
        <span class=${`pastille ${kTonsDesEtats[etat]}`}>
          ${app.liste("DemandesReservationDeSalle.EtatDemande")[etat]}
        </span>
        <span class="note">${demande.date && app.t("ReservationDeSalle.DemandeDuAvecDate", jour(demande.date))}</span>
      </div>
      <dl class="definitions">
        ${[
          definition(t("Salle"), nommer(demande.salles)),
          definition(t("Matiere"), demande.matiere.nom),
          definition(t("Diplome"), nommer(demande.publics)),
          definition(app.t("ReservationDeSalle.CoursOuTD"), demande.typologie.nom),
          definition(t("Duree"), annee.ecrireDuree(duree)),
          definition(t("Capacite"), demande.capacite || ""),
          definition(t("Site"), demande.site.nom),
          demande.familles.map(({ nom, criteres }) => definition(nom, nommer(criteres))),
          definition(t("Periode"), demande.periode.nom.replace(">", " : ")),
          definition(t("Validation"), etat !== kEnAttente && jour(demande.dateReponse)),
          definition(t("Semaines"), (horsGrille || dates.length > 1) && dates.join(", "), true),
          definition(app.t("ReservationDeSalle.Commentaire"), demande.commentaire, true),
        ]}
      </dl>
      ${
        etat === kEnAttente &&
        annuler &&
        html`
        <div class="actions">
          ${reservation && bouton(app.t("ReservationDeSalle.Menu.Deplacer"), deplacer)}
          ${bouton(app.t("ReservationDeSalle.Menu.Annuler"), annuler)}
        </div>`
      }
    </article>`;
}
