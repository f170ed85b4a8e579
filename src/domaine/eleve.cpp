/*
 * Describes how a student is stored and indexed, and gives the table its rules for new records,
 * records just read and coming of age. Phone, birth and school year are declared as groups by
 * small functions that DeclareEleve puts together, and the constructor passes the result to the
 * base class. A new record starts from InitialiserArticle, one that is read ends with
 * ApresLecture.
 */
#include "domaine/eleve.h"

#include "domaine/basexicx.h"
#include "domaine/civilite.h"
#include "types/dates.h"

namespace {

Declare<TypeTelephoneEleve> DeclareTelephoneEleve() {
  using R = TypeTelephoneEleve;
  return Declare<R>().champ("Fixe", &R::Fixe).groupe("Portable", &R::Portable, DeclareTelephonePortable());
}

// Place and nationality may be null, so a student can be stored without them.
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

// The indexes reach into groups with dotted names, such as InfoNaissance.Date, so renaming a group
// or one of its fields means changing these strings too. Name, first name and birth date together
// must be unique; two students with the same names need different dates. Layouts below 8.0.5 are
// the same but without Adresse.NumeroProvince.
Declare<TypeEleve> DeclareEleve() {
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
      .unique({"Nom", "Prenom", "InfoNaissance.Date"})
      .multiple({"!EstVisualisable", "!EstExtrait", "Nom", "Prenom"})
      .multiple({"NumeroNational"})
      .multiple({"Identifiant"})
      .multiple({"IdentifiantCAS"})
      .multiple({"Nom", "InfoNaissance.Date"})
      .multiple({"Nom", "Prenom"})
      .multiple({"InfoNaissance.NumeroLieu", "InfoNaissance.Nationalite"})
      .multiple({"Adresse.Ville"})
      .multiple({"Adresse.NumeroPays"})
      .multiple({"InfoAnnee.NumeroModaliteAdmission"})
      .multiple({"Proprietaire"})
      .fichier(".ELE")
      .avantSans({8, 0, 5}, {"Adresse.NumeroProvince"});
}

}  // namespace

TXiEleve::TXiEleve(TBaseXiCX& base) : TXiCX(base, DeclareEleve()) {}

// Moves the birth date 18 years on and compares it with the present: someone born on 15 March 2000
// is of age from 15 March 2018, that day included. A birth date that is not set gives false, for
// otherwise an unknown date would count as a very old one.
bool TXiEleve::LEleveNumeroEstMajeur(Cardinal numero) const {
  const TDateTime naissance = Get(numero).InfoNaissance.Date;
  const ChampsDate jour = DecoderDate(naissance);
  return naissance > TDateTime() && EncoderDate({jour.annee + 18, jour.mois, jour.jour}) <= Maintenant();
}

void TXiEleve::InitialiserArticle(R& eleve) const {
  // The whole record is cleared first; done after the next line, this would wipe out the default
  // title.
  eleve = R();
  eleve.NumeroCivilite = FBase.Civilite.NumeroParDefaut();
}

void TXiEleve::ApresLecture(R& eleve, ContexteLecture& contexte) const {
  // A reference into the record, so the assignment below changes the student and not a copy.
  std::string& indicatif = eleve.Telephone.Portable.Indicatif;
  indicatif = IndicatifSansPlus(indicatif);
  // Under command C the student is taken out of the extraction, whatever the record said.
  if (contexte.commande == T_NetCommande::C) eleve.EstExtrait = false;
}
