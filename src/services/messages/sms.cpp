#include "services/interfaces/messages/sms.h"

#include "domaine/documents/sms_envoye.h"
#include "domaine/documents/sms_type.h"
#include "domaine/eleves/absence_eleve.h"
#include "services/articles.h"
#include "services/interfaces/eleves/absence.h"
#include "services/messages/envois.h"

namespace {

void DetacherModeleDeSMS(const TServiceCX& c, Cardinal modele) {
  const TBaseXiCX& base = c.Base;
  std::ignore = c.Acceder<IServiceSMSEnvoyeCX>().ModifierSMSTypeTableau(
      base.SMSEnvoye.NumerosArticlesDeSMSTypeNumero(modele), 0, kContinuerSiErreur);
  const IServiceAbsenceEleve& absences = c.Acceder<IServiceAbsenceEleve>();
  std::ignore = absences.ModifierSMSTypeEleveTableau(base.AbsenceEleve.NumerosArticlesDeSMSTypeEleveNumero(modele), 0,
                                                     kContinuerSiErreur);
  std::ignore = absences.ModifierSMSTypeResponsableTableau(
      base.AbsenceEleve.NumerosArticlesDeSMSTypeResponsableNumero(modele), 0, kContinuerSiErreur);
}

TypeSMSType ModeleDeSMS(TypeOrigineCreationSMSType origine, TypeGenreIndividuMessage destinataire,
                        TypeCategorieMessage categorie, const std::string& libelle, const std::string& texte,
                        bool proposeParDefaut, const TypeOptionsVisibiliteMessage& visibilite) {
  return {.OrigineCreation = origine,
          .GenreDestinataire = destinataire,
          .Categorie = categorie,
          .Libelle = libelle,
          .Texte = texte,
          .ProposeParDefaut = proposeParDefaut,
          .ProduitsUtilisateurs = {PQO_CX},
          .OptionsVisibilite = OptionsVisibiliteMessageEnCardinal(visibilite)};
}

}  // namespace

void Definir(IServiceSMSTypeCX& s, TServiceCX& c) {
  using R = TypeSMSType;
  TXiSMSTypeCX& modeles = c.Base.SMSType;

  s.Creer = [&](auto origine, auto destinataire, auto categorie, const std::string& libelle, const std::string& texte,
                const auto& visibilite, Cardinal& cree) {
    CreationSurModele(modeles)(ModeleDeSMS(origine, destinataire, categorie, libelle, texte, false, visibilite), cree);
  };
  s.Modifier = [&](Cardinal modele, const auto&... champs) {
    VerifierModifiable(modeles, modele);
    RemplacementDArticle(modeles)(modele, ModeleDeSMS(champs...));
  };
  s.ModifierGenreDestinataire = Champ(modeles, &R::GenreDestinataire, VerifierModifiable);
  s.ModifierCategorie = Champ(modeles, &R::Categorie, VerifierModifiable);
  s.ModifierLibelle = Champ(modeles, &R::Libelle, VerifierModifiable);
  s.ModifierTexte = Champ(modeles, &R::Texte, VerifierModifiable);
  s.ModifierProposeParDefaut = Champ(modeles, &R::ProposeParDefaut, VerifierModifiable);
  s.ModifierProposeParDefautTableau = c.EnTableau(s.ModifierProposeParDefaut);
  s.Supprimer = SuppressionDArticle(modeles, [&c](Cardinal modele) { DetacherModeleDeSMS(c, modele); });
}

void Definir(IServiceSMSEnvoyeCX& s, TServiceCX& c) {
  using R = TypeSMSEnvoye;
  TXiSMSEnvoyeCX& envois = c.Base.SMSEnvoye;

  s.Creer = [&](const std::string& identifiant, TDateTime date, TypeGenreIndividuMessage genreCible,
                const std::string& nomCible, const std::string& classeCible, Cardinal cible,
                TypeGenreIndividuMessage genreDestinataire, const std::string& nomDestinataire,
                const std::string& telephone, Cardinal destinataire, const std::string& libelleModele, Cardinal modele,
                const std::string& texte, Cardinal& cree) {
    VerifierContexte(!telephone.empty());
    VerifierIndividu(c.Base, genreDestinataire, destinataire);
    VerifierIndividu(c.Base, genreCible, cible);
    c.Base.SMSType.VerifierReference(modele, false);
    cree = envois.Creer([&](R& sms) {
      sms = {.PNSMID = identifiant,
             .DateEnvoi = date,
             .GenreCible = genreCible,
             .NomCible = nomCible,
             .NomClasseCible = classeCible,
             .NumeroCible = cible,
             .GenreDestinataire = genreDestinataire,
             .NomDestinataire = nomDestinataire,
             .TelDestinataire = telephone,
             .NumeroDestinataire = destinataire,
             .LibelleSMSType = libelleModele,
             .NumeroSMSType = modele,
             .Texte = texte,
             .ProduitEnvoyeur = PQO_CX};
    });
  };
  s.ModifierSMSType = Champ(envois, &R::NumeroSMSType);
  s.ModifierSMSTypeTableau = c.EnTableau(s.ModifierSMSType);
  s.ModifierEtat = [&](Cardinal numero, Integer statut, const std::string& erreur, double cout) {
    VerifierModifiable(envois, numero);
    envois.Modifier(numero, [&](R& sms) {
      sms.CodeStatut = statut;
      sms.Erreur = erreur;
      sms.Cout = cout;
    });
  };
  s.Supprimer = SuppressionDArticle(envois);
  s.SupprimerTableau = c.SuppressionEnTableau(s.Supprimer);
  s.SupprimerTous = [&](auto option) { return s.SupprimerTableau(envois.NumerosArticles(), option); };
  s.GererSuppressionCibleOuDestinataire = OubliDUnIndividu(envois);
}
