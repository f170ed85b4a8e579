#include "utilisateurs/net_base_utilisateurs.h"

#include <fmt/format.h>

#include "moteur/netbase/exceptions_net.h"
#include "utilisateurs/articles_initiaux.h"
#include "utilisateurs/format_ancien.h"

namespace {

constexpr Cardinal kEnteteDonneesMemoire = 0x01020304;

// A profile in the block of the running servers, as it is stored.
#pragma pack(push, 4)
struct EtatProfilStocke {
  Cardinal Ident;
  std::uint8_t Charge, EnService, IndicateurReserve1, IndicateurReserve2;
  TypeProfilServeur::Reserve TableauReserve3, TableauReserve4, TableauReserve5, TableauReserve6;
  std::array<Integer, 7> TableauReserve7;
  double HeureActivation;
};
#pragma pack(pop)
static_assert(sizeof(EtatProfilStocke) == 204);

const TListeNetFormatterClass& ListeNetFormatterClassBaseUtilisateurs() {
  static const auto courant = std::make_shared<const TNetDatabaseFormatter>(
      "TNetFormatterBaseUtilisateurs", kSignatureBaseUtilisateurs, PQO_BASEUTILISATEUR);
  static const TListeNetFormatterClass liste(
      courant, {courant, std::make_shared<const TNetFormatterBaseUtilisateursAncienne>()});
  return liste;
}

class TNetXiBaseUtilisateurs : public TNetXi {
 public:
  TNetXiBaseUtilisateurs(TNetBase& netBase, TBaseXiUtilisateurs& base, TXiClientServeur_& table)
      : TNetXi(netBase, table), FNetBase(netBase), FBase(base), FNomClasse("TNet" + NomDonnee()) {}

  std::string_view NomClasse() const override { return FNomClasse; }
  IResultat Lire(Lecteur& lecteur) override {
    const bool avecEntete = !FNetBase.GetVersionLue().NomApplication.EstVide();
    if (avecEntete) return TNetXi::Lire(lecteur);
    LireSectionAncienne(lecteur, Xi(), FBase);
    GererArticlesInitiauxApresLecture();
    return nullptr;
  }

 private:
  TNetBase& FNetBase;
  TBaseXiUtilisateurs& FBase;
  std::string FNomClasse;
};

// A change is told once it stays for good.
class AnnonceChangement : public TInfosTransactionSupplementaire {
 public:
  explicit AnnonceChangement(std::function<void()> annoncer)
      : TInfosTransactionSupplementaire("AnnonceChangement"), FAnnoncer(std::move(annoncer)) {}
  void Commit() override { FAnnoncer(); }

 private:
  std::function<void()> FAnnoncer;
};

}  // namespace

template <>
inline constexpr bool kStockeTelQuel<EtatProfilStocke> = true;

TNetBaseUtilisateurs::TNetBaseUtilisateurs(TBaseXiUtilisateurs& base)
    : TNetBaseMonoFichier(base, ".profils", {{"CORMALEX", 3, 0, 0, 0}, &ListeNetFormatterClassBaseUtilisateurs()}),
      FBase(base) {
  ControleBase().SetSauverModifications(false);
  base.SetGestionnaireArticlesInitiaux(base.Utilisateur,
                                       std::make_unique<TGestionnaireUtilisateursInitiaux>(base.Utilisateur));
  base.SetGestionnaireArticlesInitiaux(
      base.GroupeUtilisateurs, std::make_unique<TGestionnaireGroupesUtilisateursInitiauxCX>(base.GroupeUtilisateurs));
  SetVersion(GetVersionEcriture(), false);
}

void TNetBaseUtilisateurs::InstancierNetDonnees() {
  for (TXiClientServeur_* table : std::initializer_list<TXiClientServeur_*>{
           &FBase.ProfilServeur, &FBase.Utilisateur, &FBase.GroupeUtilisateurs, &FBase.AffectationUtilisateur}) {
    DeclarerNetDonnee(std::make_unique<TNetXiBaseUtilisateurs>(*this, FBase, *table), ControleBase().GetSuffixe());
  }
}

// There are no settings, but this is the step between the header and the tables.
IResultat TNetBaseUtilisateurs::LireParametres(Lecteur&) {
  const std::string produit = GetVersionLue().NomApplication.Texte();
  if (ComparerTextes(produit, GetVersionEcriture().NomApplication.Texte()) == 0) return nullptr;
  Lever<EExceptionLectureStream>(
      fmt::format("Le fichier de profils porte un nom de produit incorrect : {:?}", produit));
}

void TNetBaseUtilisateurs::NetModifier(const TNetXi& netXi, T_NetCommande commande, Cardinal numero) {
  if (!EnTransaction()) return;  // the initial articles, which come with the base
  const auto annoncer = [&](auto& table) {
    if (&netXi.Xi() != &table) return;
    TransactionCourante()->AddInfos(std::make_unique<AnnonceChangement>(
        [&table, genre = static_cast<TypeGenreModif>(commande), ident = table.NumeroEnIdent(numero)] {
          table.SurChangement.Invoke(genre, ident);
        }));
  };
  annoncer(FBase.ProfilServeur);
  annoncer(FBase.Utilisateur);
  annoncer(FBase.GroupeUtilisateurs);
  annoncer(FBase.AffectationUtilisateur);
}

void TNetBaseUtilisateurs::SerialiserDonneesMemoire(IFormatter& formatter) const {
  formatter.Write(kEnteteDonneesMemoire);
  formatter.Write(FBase.ProfilServeur.NombreArticles());
  for (const Cardinal numero : FBase.ProfilServeur.Numeros()) {
    const TypeProfilServeur& p = FBase.ProfilServeur.Get(numero);
    formatter.Write(EtatProfilStocke{p.Ident, p.Charge, p.EnService, p.IndicateurReserve1, p.IndicateurReserve2,
                                     p.TableauReserve3, p.TableauReserve4, p.TableauReserve5, p.TableauReserve6,
                                     p.TableauReserve7, p.HeureActivation.jours});
  }
}

void TNetBaseUtilisateurs::DeserialiserDonneesMemoire(Lecteur& lecteur) {
  TXiProfilServeur& profils = FBase.ProfilServeur;
  if (lecteur.Read<Cardinal>() != kEnteteDonneesMemoire) throw std::runtime_error("décalage");
  if (lecteur.Read<Cardinal>() != profils.NombreArticles())
    throw std::runtime_error("décalage entre nombre d'articles");
  for (Cardinal reste = profils.NombreArticles(); reste > 0; --reste) {
    const auto etat = lecteur.Read<EtatProfilStocke>();
    const Cardinal numero = profils.IdentEnNumero(etat.Ident);
    if (numero == 0) continue;
    TypeProfilServeur profil = profils.Get(numero);
    profil.Charge = etat.Charge != 0;
    profil.EnService = etat.EnService != 0;
    profil.IndicateurReserve1 = etat.IndicateurReserve1 != 0;
    profil.IndicateurReserve2 = etat.IndicateurReserve2 != 0;
    profil.TableauReserve3 = etat.TableauReserve3;
    profil.TableauReserve4 = etat.TableauReserve4;
    profil.TableauReserve5 = etat.TableauReserve5;
    profil.TableauReserve6 = etat.TableauReserve6;
    profil.TableauReserve7 = etat.TableauReserve7;
    profil.HeureActivation = TDateTime(etat.HeureActivation);
    profils.ModifierArticle(numero, profil);
  }
}
