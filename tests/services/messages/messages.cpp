/*
 * Exercises letter and SMS templates, the messages sent from them, and the numbers by which both
 * refer to people and to each other. The fixture gives each test a student, a parent and an SMS
 * template, and its helpers add templates and sent messages that use them. Tests call the
 * services, then look at the base, and in places at the files on disk. The recurring rule is that
 * deleting one end of a link sets the number at the other end to 0, while names copied into a
 * message stay.
 */
#include "plateforme/fichiers/fichiers.h"
#include "services/interfaces/eleves/absence.h"
#include "services/interfaces/eleves/eleve.h"
#include "services/interfaces/eleves/responsable.h"
#include "services/interfaces/messages/lettres.h"
#include "services/interfaces/messages/sms.h"
#include "tests/services/creations.h"

namespace {

// Cree returns the number of the new article, whereas a direct call to Creer writes it to a last
// argument such as sortie. The people and the SMS template are created while the fixture is built,
// before any test body runs.
struct ServiceMessages : BancDeCreations {
  // One name serves as label, content and file name: "Relance" is stored as Relance.cou, the file
  // that the deletion test looks for on disk.
  Cardinal modele(const std::string& nom, TypeOrigineCreationLettreType origine = OCLT_Utilisateur) {
    return Cree(modeles.Creer, nom + ".cou", FluxDe(nom), origine, nom, CM_Absence, TDateTime(1), GIM_Parent,
                GIM_Etudiant, TypeOptionsVisibiliteMessage());
  }
  Cardinal lettre(Cardinal de) {
    return Cree(lettres.Creer, "l.cou", FluxDe("L"), GIM_Parent, "Père", parent, GIM_Etudiant, "Fils", "A1", eleve,
                CM_Absence, TDateTime(2), "Relance", de);
  }
  // Returns the result instead of the number, so that a test can check a refusal. The number of
  // the message goes to sortie.
  IResultat envoyer(const std::string& telephone, Cardinal de) {
    return distant<IServiceSMSEnvoyeCX>().Creer("id", TDateTime(2), GIM_Etudiant, "Fils", "A1", eleve, GIM_Parent,
                                                "Père", telephone, parent, "Absent", de, "Texte", sortie);
  }

  const IServiceLettreTypeCX& modeles = distant<IServiceLettreTypeCX>();
  const IServiceLettreEnvoyeeCX& lettres = distant<IServiceLettreEnvoyeeCX>();
  const Cardinal eleve = Cree(distant<IServiceEleve>().Creer, "Fils", "A", TDateTime(), false);
  const Cardinal parent = Cree(distant<IServiceResponsable>().CreerSurModele, TypeResponsable{.Nom = "Père"});
  const Cardinal modeleSMS = Cree(distant<IServiceSMSTypeCX>().Creer, OCSMST_Utilisateur, GIM_Parent, CM_Absence,
                                  "Absent", "Texte", TypeOptionsVisibiliteMessage{OVM_Etudiants});
};

TEST_F(ServiceMessages, ATemplateRenamedToATakenLabelKeepsItsFile) {
  const Cardinal premier = modele("Avis");
  modele("Relance");
  // The label is the file name without its extension, so "Relance.doc" collides with the template
  // already labelled "Relance".
  EXPECT_EQ(refuse(modeles.ModifierNomFichier, premier, "Relance.doc"), "Modification impossible");
  // Only the last extension is dropped: "Avis 1.2.doc" gives "Avis 1.2". The new content must then
  // be found under the same number, so renaming has not cut the template off from its file.
  modeles.ModifierNomFichier(premier, "Avis 1.2.doc");
  EXPECT_EQ(base.LettreType.Get(premier).Libelle, "Avis 1.2");
  modeles.ModifierEnregistrementStreamFichier(premier, FluxDe("neuf"));
  std::shared_ptr<TFluxSerialisable> flux;
  distant<IServiceLettreTypeServeur>().RecupererStreamFichier(premier, flux);
  EXPECT_EQ(flux->Contenu, "neuf");
}

TEST_F(ServiceMessages, ADeletedTemplateIsNamedByNothing) {
  modeles.Supprimer(modele("Brouillon"));  // from now on numbers and Idents differ
  // The declarations run from left to right, so relance exists before the letter that refers to
  // it.
  const Cardinal relance = modele("Relance"), avis = modele("Avis"), envoyee = lettre(relance);
  // The link to the next letter is held as an Ident, not as a number, hence the conversion. The
  // deletion has to search by the right one of the two.
  modeles.ModifierIdentSuivanteLettreType(avis, base.LettreType.NumeroEnIdent(relance));
  const auto& absences = distant<IServiceAbsenceEleve>();
  absences.AjouterPeriodeAbsence(eleve, 1, 0, 1, 3, false);
  absences.ModifierLettreTypeEleve(1, relance), absences.ModifierLettreTypeResponsable(1, relance);
  absences.ModifierSMSTypeEleve(1, modeleSMS), absences.ModifierSMSTypeResponsable(1, modeleSMS);
  envoyer("06", modeleSMS);

  // Both templates are in use by an absence and by a sent message, and one is also the successor
  // of another template. None of this may block the deletion; the references are emptied instead.
  EXPECT_EQ(refuse(modeles.Supprimer, relance), "");
  EXPECT_EQ(refuse(distant<IServiceSMSTypeCX>().Supprimer, modeleSMS), "");
  EXPECT_EQ(base.LettreType.Get(avis).IdentLettreTypeSuivante, 0u);
  EXPECT_EQ(base.LettreEnvoyee.Get(envoyee).NumeroLettreType, 0u);
  EXPECT_EQ(base.SMSEnvoye.Get(1).NumeroSMSType, 0u);
  EXPECT_FALSE(disque().contains("LettresTypes/Relance.cou"));
  lettres.SupprimerToutes(kAnnulerSiErreur);
  EXPECT_FALSE(disque().contains("CourriersEnvoyes/l.cou"));
  // The origin decides here: a template created with OCLT_Pre_ParReleveAbs counts as a default
  // article and is refused, unlike the user's own templates above.
  EXPECT_EQ(refuse(modeles.Supprimer, modele("Fourni", OCLT_Pre_ParReleveAbs)),
            "Le traitement n'est pas autorisé sur un article par défaut");
}

TEST_F(ServiceMessages, ATemplateIsDeletedBehindAMessageThatHasGoneMeanwhile) {
  for (const char* identifiant : {"1", "2"}) {
    base.SMSEnvoye.Creer([&](auto& sms) {
      sms.PNSMID = identifiant;
      sms.NumeroSMSType = modeleSMS;
    });
  }
  bool parti = false;
  const auto abonnement = base.Publisher().AbonnerXiCS(
      [&](TypeEvenement, const void*) {
        // The first event on a sent message destroys message 2 while the template is still being
        // deleted. The flag is set before the call, so an event raised by that destruction cannot
        // start another one.
        if (!std::exchange(parti, true)) base.SMSEnvoye.DetruireCS(2);
      },
      base.SMSEnvoye.NomClasse());
  // The deletion must get through although one of the two messages it has to unlink vanishes
  // partway.
  EXPECT_EQ(refuse(distant<IServiceSMSTypeCX>().Supprimer, modeleSMS), "");
}

TEST_F(ServiceMessages, MessagesOutliveThePeopleTheyName) {
  // An SMS needs a telephone number and an existing template; lacking either, it is refused.
  EXPECT_EQ(refus([&] { return envoyer("", modeleSMS); }), kHorsContexte);
  EXPECT_NE(refus([&] { return envoyer("06", 0); }), "");
  envoyer("06", modeleSMS);
  lettre(modele("Relance"));
  distant<IServiceEleve>().Supprimer(eleve);
  // Both numbers must be 0 for the sum to be 0. The recipient is a separate link and keeps the
  // parent until the parent is deleted in turn.
  EXPECT_EQ(base.LettreEnvoyee.Get(1).NumeroCible + base.SMSEnvoye.Get(1).NumeroCible, 0u);
  EXPECT_EQ(base.SMSEnvoye.Get(1).NumeroDestinataire, parent);
  distant<IServiceResponsable>().Supprimer(parent);
  EXPECT_EQ(base.LettreEnvoyee.Get(1).NumeroDestinataire + base.SMSEnvoye.Get(1).NumeroDestinataire, 0u);
  EXPECT_EQ(base.LettreEnvoyee.Get(1).NomCible, "Fils");
  // Saving, closing and loading again shows that messages whose people are gone still make a file
  // that can be read.
  EXPECT_EQ(TexteComplet(net.EnregistrerBase()), "");
  net.FermerBase();
  EXPECT_EQ(TexteComplet(net.LireBaseDepuisFichiers(dossier / "Ecole.cmx")), "");
}

TEST_F(ServiceMessages, AnOwnerGetsTheLettersOfTheProgramOnce) {
  base.LettreType.DossierDuCourrier = copie.LettreType.DossierDuCourrier = dossier / "";
  RemplacerFichier(dossier / "PAR_RELEVEABS.COU", "lettre");
  InstallerServicesLocaux(netCopie, utilisateur);
  // The copy installs its services first and the owner does so twice, yet only one article may
  // result. Neither the copy nor a second installation may add the letter again.
  for (int fois = 0; fois < 2; ++fois) InstallerServicesLocaux(net, utilisateur);

  ASSERT_EQ(copie.LettreType.NombreArticles(), 1u);
  EXPECT_EQ(base.FichierExterne.GetStream(base.LettreType.Get(1).NumeroFichierExterne), "lettre");
  EXPECT_FALSE(base.LettreType.EstSupprimable(1));
}

}  // namespace
