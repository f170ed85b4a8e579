/*
 * Maps the student record to its stored fields, both in the current form and in the block layouts
 * of older bases, and holds the rules applied when a student is set up, copied or read. TXiEleve
 * hands the result of DeclareEleve to its base class, and DeclareEleve asks AncienEleve for one
 * layout per version bound. The small readers above them handle old bytes whose form differs from
 * the present field.
 */
#include "domaine/eleves/eleve.h"

#include "domaine/base_xi.h"
#include "domaine/droits/copie_utilisateur.h"
#include "domaine/parametres/configuration.h"
#include "domaine/referentiel/civilite.h"
#include "types/temps/dates.h"

namespace {

Declare<TypeTelephoneEleve> DeclareTelephoneEleve() {
  using R = TypeTelephoneEleve;
  return Declare<R>().champ("Fixe", &R::Fixe).groupe("Portable", &R::Portable, DeclareTelephonePortable());
}

Declare<TypeInfoNaissance> DeclareInfoNaissance() {
  using R = TypeInfoNaissance;
  return Declare<R>()
      .champ("Date", &R::Date)
      .ref("NumeroLieu", &R::NumeroLieu, "TXiLieu", Nul::Autorise, kMuette)
      .ref("Nationalite", &R::Nationalite, "TXiPays", Nul::Autorise, kMuette)
      .champ("Sexe", &R::Sexe);
}

Declare<TypeInfoAnnee> DeclareInfoAnnee() {
  using R = TypeInfoAnnee;
  return Declare<R>()
      .champ("Redoublant", &R::Redoublant)
      .champ("Cursus", &R::Cursus)
      .ref("NumeroModaliteAdmission", &R::NumeroModaliteAdmission, "TXiModaliteAdmission", Nul::Autorise, kMuette);
}

// Bases below 7.0.99 hold a student as one block, which grew from one version to the next.

using ItemEleve = Declare<TypeEleve>::Item;

// What a version brought is in the layouts of bases that reach beyond it.
ItemEleve Depuis(const NumeroVersion& version, const NumeroVersion& avant, ItemEleve item) {
  // The comparison is strict: for a field of 7.0.5, the layout of bases below 7.0.5 gets an item
  // of zero bytes, and that of bases below 7.0.99 gets the field.
  return version < avant ? std::move(item) : ItemEleve(0u);
}

void LirePassword(TypeEleve& eleve, std::string_view octets, ContexteLecture&) {
  eleve.Password = ConvertirAncienMotDePasseCrypte(octets, TypeCasse::Majuscules);
}
// Sits on an item of zero bytes, ahead of the stored indicatif. Layouts without that field keep
// 33, the others read their own text after it.
void MettreIndicatifFrancais(TypeEleve& eleve, std::string_view, ContexteLecture&) {
  eleve.Telephone.Portable.Indicatif = "33";
}

// `avant` must be the same bound as in the avant() call that receives the list, since it decides
// which fields, widths and filler bytes the list holds.
std::vector<ItemEleve> AncienEleve(TBaseXiCX& base, const NumeroVersion& avant) {
  // The oldest ones align their fields and refer by position.
  const bool aligne = avant <= NumeroVersion{6, 0, 99};
  const FormeStockee reference = aligne ? kParPosition : FormeStockee();
  const auto marge = [aligne](Cardinal octets) { return ItemEleve(aligne ? octets : 0u); };
  // The stored value is an identifier, which is turned into the number used in memory. The lambda
  // outlives this call and refers to the base, which must therefore outlive the layout.
  const auto lireCivilite = [&base](TypeEleve& eleve, std::string_view octets, ContexteLecture& contexte) {
    eleve.NumeroCivilite = IdentEnNumeroReference(&base.Civilite, Lecteur(octets).Read<Cardinal>(), kInconnuParDefaut,
                                                  "TXiEleve", contexte.erreurs);
  };
  // The items follow the bytes of the block, so moving one or changing a width shifts what comes
  // after. Aligned layouts have a password of 13 bytes and find the owner by name in 9; later ones
  // have 16 bytes and find the owner by login in 36.
  return {"Ident",
          {"Identifiant", TexteAnsi(80)},
          Depuis({7, 0, 5}, avant, {4, lireCivilite}),
          {"Nom", TexteAnsi(25)},
          {"NomJF", TexteAnsi(25)},
          {"Prenom", TexteAnsi(25)},
          marge(1),
          {"Adresse.Adresse1", TexteAnsi(60)},
          {"Adresse.Adresse2", TexteAnsi(60)},
          {"Adresse.CodePostal", TexteAnsi(5)},
          {"Adresse.Ville", reference},
          {"Telephone.Fixe", TexteAnsi(20)},
          {0, MettreIndicatifFrancais},
          Depuis({7, 0, 2}, avant, {"Telephone.Portable.Indicatif", TexteAnsi(20)}),
          {"Telephone.Portable.Numero", TexteAnsi(20)},
          {"NumeroNational", TexteAnsi(16)},
          marge(5),
          "InfoNaissance.Date",
          {"InfoNaissance.NumeroLieu", reference},
          {"InfoNaissance.Nationalite", reference},
          "InfoNaissance.Sexe",
          marge(7),
          "InfoAnnee.Redoublant",
          {"InfoAnnee.Cursus", TexteAnsi(60)},
          marge(2),
          {"InfoAnnee.NumeroModaliteAdmission", reference},
          {"Email", TexteAnsi(60)},
          Depuis({5, 0, 9}, avant, "EstPublie"),
          {aligne ? 13u : 16u, LirePassword},
          aligne ? ItemEleve(9, base.CopieUtilisateur.ParNom(&TypeEleve::Proprietaire))
                 : ItemEleve(36, base.CopieUtilisateur.ParLogin(&TypeEleve::Proprietaire)),
          Depuis({7, 0, 2}, avant, "AvecReceptionSMS"),
          marge(avant == NumeroVersion{5, 0, 9} ? 1 : 0)};
}

Declare<TypeEleve> DeclareEleve(TBaseXiCX& base) {
  using R = TypeEleve;
  return Declare<R>("TXiEleve", "ELEVE")
      .champ("Ident", &R::Ident)
      .champ("Identifiant", &R::Identifiant)
      .champ("IdentifiantCAS", &R::IdentifiantCAS)
      .ref("NumeroCivilite", &R::NumeroCivilite, "TXiCivilite", Nul::Autorise, kParDefaut)
      .champ("Nom", &R::Nom)
      .champ("NomJF", &R::NomJF)
      .champ("Prenom", &R::Prenom)
      .groupe("Adresse", &R::Adresse, DeclareAdresse())
      .groupe("Telephone", &R::Telephone, DeclareTelephoneEleve())
      .champ("NumeroNational", &R::NumeroNational)
      .groupe("InfoNaissance", &R::InfoNaissance, DeclareInfoNaissance())
      .groupe("InfoAnnee", &R::InfoAnnee, DeclareInfoAnnee())
      .champ("Email", &R::Email)
      .champ("EstPublie", &R::EstPublie)
      .champ("Password", &R::Password)
      .ref("Proprietaire", &R::Proprietaire, "TXiCopieUtilisateur", Nul::Autorise, kMuette)
      .champ("AvecReceptionSMS", &R::AvecReceptionSMS)
      .champ("DestinataireEnvoiInfo", &R::DestinataireEnvoiInfo)
      .champ("EstExtrait", &R::EstExtrait)
      .enMemoire()
      .champ("EstVisualisable", &R::EstVisualisable)
      .enMemoire()
      .fichier(".ELE")
      .avant({5, 0, 9}, AncienEleve(base, {5, 0, 9}))
      .avant({6, 0, 99}, AncienEleve(base, {6, 0, 99}))
      .avant({7, 0, 2}, AncienEleve(base, {7, 0, 2}))
      .avant({7, 0, 5}, AncienEleve(base, {7, 0, 5}))
      .avant({7, 0, 99}, AncienEleve(base, {7, 0, 99}))
      .avantSans({8, 0, 5}, {"Adresse.NumeroProvince"});
}

}  // namespace

// DeclareEleve calls CopieUtilisateur while this constructor runs, so the base must have built
// that table first.
TXiEleve::TXiEleve(TBaseXiCX& base) : TXiCX(base, DeclareEleve(base)) {}

bool TXiEleve::LEleveNumeroEstMajeur(Cardinal numero) const {
  const TDateTime naissance = Get(numero).InfoNaissance.Date;
  const ChampsDate jour = DecoderDate(naissance);
  // Someone born on 15 March 2000 is of age once 15 March 2018 is reached. An unknown date, 0 or
  // less, gives false.
  return naissance > TDateTime() && EncoderDate({jour.annee + 18, jour.mois, jour.jour}) <= Maintenant();
}

void TXiEleve::InitialiserArticle(R& eleve) const {
  // The reset comes first, as it would wipe the defaults set below.
  eleve = R();
  eleve.NumeroCivilite = FBase.Civilite.NumeroParDefaut();
  eleve.Proprietaire = FBase.CopieUtilisateur.GetCopieUtilisateurDUtilisateurConnecte();
  eleve.Telephone.Portable.Indicatif = FBase.ParametresConfiguration->IndicatifSMSDefaut;
}

void TXiEleve::RecopierChamps(R& eleve) const {
  std::string& indicatif = eleve.Telephone.Portable.Indicatif;
  // Brings the indicatif to the form without a plus, as in the 33 given to old bases.
  indicatif = IndicatifSansPlus(indicatif);
}

void TXiEleve::ApresLecture(R& eleve, ContexteLecture& contexte) const {
  // The field starts as true, so students read under this command have to be taken off the display
  // here; under other commands the value stays.
  if (contexte.commande == T_NetCommande::C) eleve.EstExtrait = false;
}
