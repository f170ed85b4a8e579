#include "liaison/utilisateurs/ordres.h"

#include "fondation/fondation.h"
#include "liaison/utilisateurs/client_base_utilisateur.h"
#include "plateforme/chiffres.h"

namespace {

// For each record: its table, the name of its order, and its fields in the order in which they travel.
template <typename R>
struct FormeOrdre;

template <>
struct FormeOrdre<TypeUtilisateur> {
  static constexpr std::string_view kNom = "TOrdreModificationUtilisateur";
  static TXiUtilisateur& Table(const TBaseXiUtilisateurs& base) { return base.Utilisateur; }
  static auto Champs(auto& u) {
    return std::tie(u.Ident, u.NomUtilisateur, u.LoginUtilisateur, u.MotDePasse, u.MDPModifiable, u.AdminPotentiel,
                    u.GenreUtilisateur, u.Email, u.IdentifiantLDAP);
  }
};

template <>
struct FormeOrdre<TypeGroupeUtilisateurs> {
  static constexpr std::string_view kNom = "TOrdreModificationGroupeUtilisateurs";
  static TXiGroupeUtilisateurs& Table(const TBaseXiUtilisateurs& base) { return base.GroupeUtilisateurs; }
  static auto Champs(auto& g) {
    return std::tie(g.Ident, g.Nom, g.Autorisations, g.Droits, g.DeconnexionAuto, g.DelaiDeconnexion);
  }
};

template <>
struct FormeOrdre<TypeAffectationUtilisateur> {
  static constexpr std::string_view kNom = "TOrdreModificationAffectationUtilisateur";
  static TXiAffectationUtilisateur& Table(const TBaseXiUtilisateurs& base) { return base.AffectationUtilisateur; }
  static auto Champs(auto& a) {
    return std::tie(a.Ident, a.NumeroProfilServeur, a.NumeroGroupeUtilisateurs, a.NumeroUtilisateur);
  }
};

template <>
struct FormeOrdre<TypeProfilServeur> {
  static constexpr std::string_view kNom = "TOrdreModificationProfilServeur";
  static TXiProfilServeur& Table(const TBaseXiUtilisateurs& base) { return base.ProfilServeur; }
  static auto Champs(auto& p) {
    return std::tie(p.Ident, p.Nom, p.PortTcpEcoute, p.BaseAssociee, p.PosteHote, p.AdresseHote, p.PortHote, p.Charge,
                    p.EnService, p.IndicateurReserve1, p.IndicateurReserve2, p.Iconifier, p.DemarrerEnService,
                    p.TableauReserve1, p.TableauReserve2, p.TableauReserve3, p.TableauReserve4, p.TableauReserve5,
                    p.TableauReserve6, p.TableauReserve7, p.HeureActivation);
  }
};

template <typename T>
void EcrireChampOrdre(IFormatter& formatter, const T& valeur) {
  formatter.Write(valeur);
}
template <typename T>
void LireChampOrdre(Lecteur& lecteur, T& valeur) {
  valeur = lecteur.Read<T>();
}

// As it came: the rights of a group are no text.
void LireChampOrdre(Lecteur& lecteur, std::string& valeur) { valeur = lecteur.ReadFlux(); }

template <std::size_t N>
void EcrireChampOrdre(IFormatter& formatter, const TBlocCrypte<N>& bloc) {
  formatter.Write(EnHexa(bloc.EnOctets()));
}
template <std::size_t N>
void LireChampOrdre(Lecteur& lecteur, TBlocCrypte<N>& bloc) {
  bloc = TBlocCrypte<N>(HexaEnOctetsVerifie(lecteur.ReadFlux(), N));
}

template <typename T, std::size_t N>
void EcrireChampOrdre(IFormatter& formatter, const std::array<T, N>& valeurs) {
  for (const T valeur : valeurs) formatter.Write(valeur);
}
template <typename T, std::size_t N>
void LireChampOrdre(Lecteur& lecteur, std::array<T, N>& valeurs) {
  for (T& valeur : valeurs) valeur = lecteur.Read<T>();
}

// Between numbers and Idents; only assignments name other articles.
template <typename R>
R AvecReferences(R article, const TBaseXiUtilisateurs& base, Cardinal (TXiClientServeur_::*convertir)(Cardinal) const) {
  if constexpr (std::same_as<R, TypeAffectationUtilisateur>) {
    article.NumeroProfilServeur = (base.ProfilServeur.*convertir)(article.NumeroProfilServeur);
    article.NumeroGroupeUtilisateurs = (base.GroupeUtilisateurs.*convertir)(article.NumeroGroupeUtilisateurs);
    article.NumeroUtilisateur = (base.Utilisateur.*convertir)(article.NumeroUtilisateur);
  }
  return article;
}

// False when the copy does not have the article, or an index refuses it. References are not checked.
template <typename R>
bool AppliquerChangement(TBaseXiUtilisateurs& base, TypeGenreModif genre, Cardinal ident, const R& article) {
  constexpr TypeOperation kAvant[] = {cNotifAvantCreation, cNotifAvantModification, cNotifAvantSuppression};
  constexpr TypeOperation kApres[] = {cNotifApresCreation, cNotifApresModification, cNotifApresSuppression};
  auto& table = FormeOrdre<R>::Table(base);
  Cardinal numero = genre == GM_Creation ? 0 : table.IdentEnNumero(ident);
  if (genre != GM_Creation && numero == 0) return false;
  base.Publisher().NotifierXiCS(table.NomClasse(), kAvant[genre], numero,
                                genre == GM_Suppression ? &table.Get(numero) : &article);
  if (genre == GM_Creation) numero = table.CreerArticle(article);
  const bool fait = genre == GM_Creation       ? numero != 0
                    : genre == GM_Modification ? table.ModifierArticle(numero, article)
                                               : table.DetruireArticle(numero);
  if (!fait) return false;
  table.SetCompteurIdent(std::max(table.GetCompteurIdent(), ident));
  base.Publisher().NotifierXiCS(table.NomClasse(), kApres[genre], numero);
  return true;
}

}  // namespace

// --- The whole base

IResultat TCommandeRecupererBaseUtilisateurs::Traiter(const ContexteOrdre& contexte) {
  FFlux = contexte.Programme.Exiger<TGestionBaseUtilisateurs>().SerialiserDansFlux(FPartielle);
  return nullptr;
}

IResultat TCommandeRecupererBaseUtilisateurs::TraiterReponseAsynchrone(const ContexteOrdre& contexte) {
  return contexte.Programme.Exiger<ClientBaseUtilisateur>().TraiterReponse(FFlux, FPartielle);
}

void TCommandeRecupererBaseUtilisateurs::SerialiserRequete(IFormatter& formatter) const {
  TCommandeReseau::SerialiserRequete(formatter);
  formatter.Write(FPartielle);
}

void TCommandeRecupererBaseUtilisateurs::DeserialiserRequete(Lecteur& lecteur) {
  TCommandeReseau::DeserialiserRequete(lecteur);
  FPartielle = lecteur.Read<bool>();
}

void TCommandeRecupererBaseUtilisateurs::SerialiserReponse(IFormatter& formatter) const {
  TCommandeReseau::SerialiserReponse(formatter);
  formatter.Write(FPartielle);
  formatter.WriteFlux(FFlux);
}

void TCommandeRecupererBaseUtilisateurs::DeserialiserReponse(Lecteur& lecteur) {
  TCommandeReseau::DeserialiserReponse(lecteur);
  FPartielle = lecteur.Read<bool>();
  FFlux = lecteur.ReadFlux();
}

// --- One article

template <typename R>
TOrdreModificationBaseUtilisateurs<R>::TOrdreModificationBaseUtilisateurs(const TBaseXiUtilisateurs& base,
                                                                          TypeGenreModif genre, Cardinal ident)
    : FGenreModification(genre), FIdentArticle(ident) {
  const auto& table = FormeOrdre<R>::Table(base);
  if (const R* article = table.TryGet(table.IdentEnNumero(ident))) {
    FArticle = AvecReferences(*article, base, &TXiClientServeur_::NumeroEnIdent);
  } else {
    FGenreModification = GM_Suppression;
  }
}

template <typename R>
std::string_view TOrdreModificationBaseUtilisateurs<R>::NomClasse() const {
  return FormeOrdre<R>::kNom;
}

template <typename R>
void TOrdreModificationBaseUtilisateurs<R>::SerialiserRequete(IFormatter& formatter) const {
  TCommandeReseau::SerialiserRequete(formatter);
  formatter.Write(FGenreModification);
  formatter.Write(FIdentArticle);
  if (FGenreModification == GM_Suppression) return;
  std::apply([&](const auto&... champs) { (EcrireChampOrdre(formatter, champs), ...); },
             FormeOrdre<R>::Champs(FArticle));
}

template <typename R>
void TOrdreModificationBaseUtilisateurs<R>::DeserialiserRequete(Lecteur& lecteur) {
  TCommandeReseau::DeserialiserRequete(lecteur);
  FGenreModification = lecteur.Read<TypeGenreModif>();
  FIdentArticle = lecteur.Read<Cardinal>();
  if (FGenreModification == GM_Suppression) return;
  std::apply([&](auto&... champs) { (LireChampOrdre(lecteur, champs), ...); }, FormeOrdre<R>::Champs(FArticle));
  if (FArticle.Ident == 0) throw EReadError();  // that stands for nobody, who has every right
}

template <typename R>
IResultat TOrdreModificationBaseUtilisateurs<R>::Traiter(const ContexteOrdre& contexte) {
  auto* const client = contexte.Programme.Chercher<ClientBaseUtilisateur>();
  if (!client) return nullptr;
  TBaseXiUtilisateurs& base = client->BaseAModifier();
  const Cardinal ident = FGenreModification == GM_Creation ? FArticle.Ident : FIdentArticle;
  if (AppliquerChangement(base, FGenreModification, ident,
                          AvecReferences(FArticle, base, &TXiClientServeur_::IdentEnNumero))) {
    FormeOrdre<R>::Table(base).SurChangement.Invoke(FGenreModification, ident);
  }
  return nullptr;
}

template class TOrdreModificationBaseUtilisateurs<TypeUtilisateur>;
template class TOrdreModificationBaseUtilisateurs<TypeGroupeUtilisateurs>;
template class TOrdreModificationBaseUtilisateurs<TypeAffectationUtilisateur>;
template class TOrdreModificationBaseUtilisateurs<TypeProfilServeur>;

void DeclarerOrdresBaseUtilisateurs() {
  DeclarerClasses<TCommandeRecupererBaseUtilisateurs, TOrdreModificationUtilisateur,
                  TOrdreModificationGroupeUtilisateurs, TOrdreModificationAffectationUtilisateur,
                  TOrdreModificationProfilServeur>();
}
