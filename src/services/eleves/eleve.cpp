/*
 * Fills in the student service: creation, fields, identifiers, assignments and deletion. Most
 * setters come from ChampDEleve, which asks for the right to modify students and adds the checks
 * of the field; those with a rule of their own are written out. The table forms are built from the
 * single ones and so follow them. A deletion first detaches the student from his resources,
 * families, messages, absences and responsible persons, then destroys the article, and the
 * resources are recounted last.
 */
#include "services/eleves/eleve.h"

#include "domaine/eleves/absence_eleve.h"
#include "domaine/eleves/eleve.h"
#include "domaine/eleves/modalite_admission.h"
#include "domaine/eleves/relation_ressource_eleve.h"
#include "domaine/referentiel/civilite.h"
#include "domaine/referentiel/lieu.h"
#include "domaine/referentiel/pays.h"
#include "domaine/referentiel/province.h"
#include "regles/numeros.h"
#include "regles/ressources/eleves.h"
#include "services/articles.h"
#include "services/interfaces/eleves/absence.h"
#include "services/interfaces/eleves/responsable.h"
#include "services/interfaces/pedagogie/famille.h"
#include "services/messages/envois.h"

namespace {

// The field may be a member pointer, a SousChamp or a function that returns a reference to the
// field.
auto ChampDEleve(const TServiceCX& c, auto champ, auto... controles) {
  return Champ(c.Base.Eleve, champ, Droit(c, TypeDroit::ModificationDeEleve), controles...);
}

// Asks for the right before the article is read, so the setters that use it demand the right even
// when the value would not change.
const TypeEleve& EleveAModifier(const TServiceCX& c, Cardinal eleve) {
  c.Exiger(TypeDroit::ModificationDeEleve);
  return c.Base.Eleve.Get(eleve);
}

void DefinirEtatCivil(IServiceEleve& s, TServiceCX& c) {
  using N = TypeInfoNaissance;
  constexpr auto kNaissance = &TypeEleve::InfoNaissance;
  s.ModifierCivilite = ChampDEleve(c, &TypeEleve::NumeroCivilite, Designe(c.Base.Civilite));
  s.ModifierCiviliteTableau = c.EnTableau(s.ModifierCivilite);
  s.ModifierNom = ChampDEleve(c, &TypeEleve::Nom);
  s.ModifierNomJF = ChampDEleve(c, &TypeEleve::NomJF);
  s.ModifierPrenom = ChampDEleve(c, &TypeEleve::Prenom);
  s.ModifierDate = ChampDEleve(c, SousChamp(kNaissance, &N::Date));
  s.ModifierLieu = ChampDEleve(c, SousChamp(kNaissance, &N::NumeroLieu), DesigneOuNul(c.Base.Lieu));
  s.ModifierLieuTableau = c.EnTableau(s.ModifierLieu);
  s.ModifierPays = ChampDEleve(c, SousChamp(kNaissance, &N::Nationalite), DesigneOuNul(c.Base.Pays));
  s.ModifierPaysTableau = c.EnTableau(s.ModifierPays);
  s.ModifierSexe = ChampDEleve(c, SousChamp(kNaissance, &N::Sexe));
  s.ModifierSexeTableau = c.EnTableau(s.ModifierSexe);
}

void DefinirScolarite(IServiceEleve& s, TServiceCX& c) {
  constexpr auto kAnnee = &TypeEleve::InfoAnnee;
  s.ModifierNumeroNational = [&c](Cardinal eleve, const std::string& numero) -> IResultat {
    // Giving a student the number he already has succeeds without a write.
    if (EleveAModifier(c, eleve).NumeroNational == numero) return nullptr;
    const auto estUnAutre = [eleve](Cardinal porteur) { return porteur != eleve; };
    // An empty number may be shared by many students. Any other must be unique: if student 8 bears
    // it, giving it to student 5 returns a refusal and changes nothing.
    if (!numero.empty() && std::ranges::any_of(c.Base.Eleve.FIndexParNumeroNational.Lister(numero), estUnAutre)) {
      return std::make_shared<TResultatBaseModificationElementImpossible>();
    }
    c.Base.Eleve.Modifier(eleve, [&](TypeEleve& article) { article.NumeroNational = numero; });
    return nullptr;
  };
  s.ModifierCursus = ChampDEleve(c, SousChamp(kAnnee, &TypeInfoAnnee::Cursus));
  s.ModifierRedoublant = ChampDEleve(c, SousChamp(kAnnee, &TypeInfoAnnee::Redoublant));
  s.ModifierModaliteAdmission = ChampDEleve(c, SousChamp(kAnnee, &TypeInfoAnnee::NumeroModaliteAdmission),
                                            DesigneOuNul(c.Base.ModaliteAdmission));
  s.ModifierModaliteAdmissionTableau = c.EnTableau(s.ModifierModaliteAdmission);
}

void DefinirAdresseDEleve(IServiceEleve& s, TServiceCX& c) {
  using A = TypeAdresse;
  // Goes through the nested address, so each line below names just the field and its checks.
  const auto adresse = [&c](auto champ, auto... controles) {
    return ChampDEleve(c, SousChamp(&TypeEleve::Adresse, champ), controles...);
  };
  s.ModifierAdresse1 = adresse(&A::Adresse1);
  s.ModifierAdresse2 = adresse(&A::Adresse2);
  s.ModifierAdresse3 = adresse(&A::Adresse3);
  s.ModifierAdresse4 = adresse(&A::Adresse4);
  s.ModifierCodePostal = adresse(&A::CodePostal);
  s.ModifierVille = adresse(&A::Ville, DesigneOuNul(c.Base.Lieu));
  s.ModifierVilleTableau = c.EnTableau(s.ModifierVille);
  s.ModifierPaysAdresse = adresse(&A::NumeroPays, DesigneOuNul(c.Base.Pays));
  s.ModifierProvinceAdresse = adresse(&A::NumeroProvince, DesigneOuNul(c.Base.Province));
}

void DefinirContactsDEleve(IServiceEleve& s, TServiceCX& c) {
  s.ModifierEmail = ChampDEleve(c, &TypeEleve::Email);
  // Uses Champ directly, so that VerifierModifiable comes ahead of the right.
  s.ModifierDestinataireEnvoiInfo = Champ(c.Base.Eleve, &TypeEleve::DestinataireEnvoiInfo, VerifierModifiable,
                                          Droit(c, TypeDroit::ModificationDeEleve));
  s.ModifierTelephoneFixe = ChampDEleve(c, SousChamp(&TypeEleve::Telephone, &TypeTelephoneEleve::Fixe));
  // The number lies two levels down, hence a function instead of a SousChamp. It must return a
  // reference: a plain auto would hand back a copy, and the article itself would not be changed.
  s.ModifierTelephonePortable = ChampDEleve(
      c, [](auto& e) -> auto& { return e.Telephone.Portable.Numero; });
  s.ModifierTelephonePortableIndicatif = ChampDEleve(
      c, [](auto& e) -> auto& { return e.Telephone.Portable.Indicatif; });
  s.ModifierTelephonePortableIndicatifTableau = c.EnTableau(s.ModifierTelephonePortableIndicatif);
  s.ModifierReceptionSMS = [&c](Cardinal numero, bool avecSMS) -> IResultat {
    const TypeEleve& eleve = EleveAModifier(c, numero);
    if (eleve.AvecReceptionSMS == avecSMS) return nullptr;
    // Switching reception on needs a mobile number; switching it off does not. A student who
    // already has the requested value has returned above, whatever his number.
    if (avecSMS && eleve.Telephone.Portable.Numero.empty()) {
      return std::make_shared<TResultatBaseSMSimpossibleSansNoTelephone>(&c.Base.Eleve);
    }
    c.Base.Eleve.Modifier(numero, [&](TypeEleve& article) { article.AvecReceptionSMS = avecSMS; });
    return nullptr;
  };
  s.ModifierReceptionSMSTableau = c.EnTableau(s.ModifierReceptionSMS);
}

// Builds the setter of an identifier. The field and the search function are captured by value, as
// they are parameters that end with this call.
auto IdentifiantDEleve(const TServiceCX& c, std::string TypeEleve::*champ, decltype(&NumeroEleveDIdentifiant) porteur) {
  return [&c, champ, porteur](Cardinal eleve, const std::string& identifiant) {
    c.Base.Eleve.VerifierReference(eleve, false);
    c.Exiger(TypeDroit::ModificationDeEleve);
    // An identifier that somebody already bears, even the student himself, is left alone: nothing
    // is written and no error is raised.
    if (porteur(c.Base, identifiant) == 0) Champ(c.Base.Eleve, champ)(eleve, identifiant);
  };
}

void DefinirAccesDEleve(IServiceEleve& s, TServiceCX& c) {
  // Erasing is setting to an empty text for each student. The closure refers to the setter inside
  // the service instead of copying it, so it must be given a member of s, not a temporary, and s
  // must outlive it.
  const auto effacement = [&c](const auto& modifier) {
    return [&c, &modifier](const TCardinalDynArray& eleves, TypeOptionOperationTableau option) {
      return c.EnTableau(modifier)(eleves, "", option);
    };
  };
  s.ModifierIdentifiant = IdentifiantDEleve(c, &TypeEleve::Identifiant, NumeroEleveDIdentifiant);
  s.EffacerIdentifiantTableau = effacement(s.ModifierIdentifiant);
  s.ModifierIdentifiantCAS = IdentifiantDEleve(c, &TypeEleve::IdentifiantCAS, NumeroEleveDIdentifiantCAS);
  s.EffacerIdentifiantCASTableau = effacement(s.ModifierIdentifiantCAS);
  s.ModifierPublication = ChampDEleve(c, &TypeEleve::EstPublie);
  s.ModifierPublicationTableau = c.EnTableau(s.ModifierPublication);
  s.ModifierProprio = ChampDEleve(c, &TypeEleve::Proprietaire);
  s.ModifierProprioTableau = c.EnTableau(s.ModifierProprio);
}

// Answers the resources that he has left.
TCardinalDynArray SupprimerEleve(const TServiceCX& c, Cardinal eleve) {
  TBaseXiCX& base = c.Base;
  c.Exiger(TypeDroit::SuppressionDeEleve);
  base.Eleve.VerifierReference(eleve, false);
  // The resources come first, while the relations of the student can still be found. They are not
  // recounted here: the caller does that with the list returned.
  const TCardinalDynArray quittees = RetirerEleveDePartout(c, eleve);
  c.Acceder<IServiceFamille>().EnleverSousFamillesAElementDuGenre(GF_Eleves, eleve, kAnnulerSiErreur);
  OublierDansLesMessages(c, GIM_Etudiant, eleve);
  // With kAnnulerSiErreur, a failure on one absence is meant to stop the whole deletion, not to
  // leave some of them behind.
  c.Acceder<IServiceAbsenceEleve>().SupprimerTableau(base.AbsenceEleve.NumerosArticlesDEleveNumero(eleve),
                                                     kAnnulerSiErreur);
  c.Acceder<IServiceRelationEleveResponsable>().SupprimerTableau(
      base.RelationEleveResponsable.NumerosArticlesDEleveNumero(eleve), kAnnulerSiErreur);
  // Last, since the steps above still look for records by the number of this student.
  base.Eleve.DetruireCS(eleve);
  return quittees;
}

// A class is counted once, not once for each of its students: also when the loop is stopped, as its first elements
// stay.
IResultat SupprimerEleves(const TServiceCX& c, const TCardinalDynArray& eleves, TypeOptionOperationTableau option) {
  TCardinalDynArray quittees;
  IResultat resultat;
  try {
    // The list grows once SupprimerEleve has returned, so a student whose deletion throws adds
    // nothing to it.
    resultat = c.Tableau<TResultatBaseSuppressionTableauPartielle>(
        c.Base.Eleve, eleves, option, [&](Cardinal eleve) { Prolonger(quittees, SupprimerEleve(c, eleve)); });
  } catch (const EResultat&) {
    // The students deleted before the stop have left their resources, so the counts are brought up
    // to date before the same exception goes on.
    RecompterLesEleves(c, quittees);
    throw;
  }
  RecompterLesEleves(c, quittees);
  return resultat;
}

}  // namespace

void Definir(IServiceEleve& s, TServiceCX& c) {
  s.Creer = [&c](const std::string& nom, const std::string& prenom, TDateTime naissance, bool sexe, Cardinal& cree) {
    c.Exiger(TypeDroit::CreationDeEleve);
    // The fields are set inside the callback, so the article is created with them and needs no
    // later modification.
    cree = c.Base.Eleve.Creer([&](TypeEleve& eleve) {
      eleve.Nom = nom;
      eleve.Prenom = prenom;
      eleve.InfoNaissance.Date = naissance;
      eleve.InfoNaissance.Sexe = sexe;
    });
  };
  DefinirEtatCivil(s, c);
  DefinirScolarite(s, c);
  DefinirAdresseDEleve(s, c);
  DefinirContactsDEleve(s, c);
  DefinirAccesDEleve(s, c);
  DefinirAffectations(s, c);
  // The deletion is evaluated first, as the argument, and the recount then works on the resources
  // it returns.
  s.Supprimer = [&](Cardinal eleve) { RecompterLesEleves(c, SupprimerEleve(c, eleve)); };
  // The context is bound through std::cref, as bind_front would otherwise store a copy of it.
  s.SupprimerTableau = std::bind_front(SupprimerEleves, std::cref(c));
  // Takes the full list of students at the moment of the call and hands it to the table deletion,
  // so classes are recounted once here too.
  s.SupprimerTous = [&](auto option) { return s.SupprimerTableau(c.Base.Eleve.ListeArticlesParIdent(), option); };
}
