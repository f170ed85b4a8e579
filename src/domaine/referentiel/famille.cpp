/*
 * Describes how families are stored, reads the older forms of their records, and keeps the family
 * that apprentice training relies on. At start the handler finds that family, renames it from its
 * former name or creates it, and records its number. The table then protects this number from
 * change and deletion as long as training is on. Since names are unique, records from the oldest
 * bases are renamed on reading when their name is taken.
 */
#include "domaine/referentiel/famille.h"

#include <fmt/format.h>

#include "domaine/articles_initiaux.h"
#include "domaine/base_xi.h"
#include "domaine/parametres/configuration.h"

namespace {

constexpr std::string_view kNomCFA = "CFA", kAncienNomCFA = "CCCA";  // written so in every language

class ArticlesInitiauxFamille : public TGestionnaireArticlesInitiauxCX {
 public:
  using TGestionnaireArticlesInitiauxCX::TGestionnaireArticlesInitiauxCX;

  // Three cases. With a "CFA" family, the old name is not even looked up. With only a "CCCA"
  // family for subjects, that one is taken over and renamed, whether training is on or not.
  // Otherwise a family is found or created only if training is on.
  void GererArticlesPreExistants(bool chercherSeulement) override {
    TXiFamille& familles = FBaseXiCX.Famille;
    const Cardinal actuelle = familles.NumeroArticleDeNom(kNomCFA);
    const Cardinal ancienne = actuelle == 0 ? familles.NumeroArticleDeNom(kAncienNomCFA) : 0;
    if (ancienne != 0 && familles.Get(ancienne).Genres.Contient(GF_Matieres)) {
      familles.FNumeroFamilleCFA = ancienne;
      if (!chercherSeulement) Renommer(ancienne);
    } else if (FBaseXiCX.ParametresConfiguration->CFAActive) {
      const auto nouvelle = [](TypeFamille& famille) {
        famille.Genres = {GF_Matieres};
        famille.Nom = kNomCFA;
      };
      const Cardinal numero = TrouverOuCreer(familles, actuelle, nouvelle, chercherSeulement);
      familles.FNumeroFamilleCFA = numero;
      // A family called "CFA" that already existed may be for other kinds only. When only
      // searching, the number may be 0 and nothing may be written.
      if (numero != 0 && !chercherSeulement) AjouterMatieres(numero);
    }
  }

 private:
  void Renommer(Cardinal numero) {
    // Works on a copy, which is then handed back to the table, so that the change goes through it
    // and not directly into the record.
    TypeFamille famille = FBaseXiCX.Famille.Get(numero);
    famille.Nom = kNomCFA;
    FBaseXiCX.Famille.ModifierCS(numero, famille);
  }
  void AjouterMatieres(Cardinal numero) {
    TypeFamille famille = FBaseXiCX.Famille.Get(numero);
    // A family just created already has this kind, and is not written a second time.
    if (famille.Genres.Contient(GF_Matieres)) return;
    famille.Genres.Ajouter(GF_Matieres);
    FBaseXiCX.Famille.ModifierCS(numero, famille);
  }
};

// The oldest bases have a family for each kind of element.
void LireGenreUnique(TypeFamille& famille, std::string_view octets, ContexteLecture&) {
  const auto genre = static_cast<std::uint8_t>(octets.front());
  // A byte beyond the known kinds is ignored, and the family keeps the kinds it had. A byte of 3
  // gives a family for students only.
  if (genre < kNombreValeurs<TypeGenreFamilles>) famille.Genres = {static_cast<TypeGenreFamilles>(genre)};
}

}  // namespace

TXiFamille::TXiFamille(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiFamille", "FAMILLE")
                      .champ("Ident", &R::Ident)
                      .champ("Genres", &R::Genres)
                      .champ("Nom", &R::Nom)
                      .fichier(".FMR")
                      .avant({6, 0, 99}, {{1, LireGenreUnique}, {"Nom", TexteAnsi(13)}})
                      .avant({7, 0, 99}, {"Ident", "Genres", {"Nom", TexteAnsi(30)}})) {
  base.SetGestionnaireArticlesInitiaux(*this, std::make_unique<ArticlesInitiauxFamille>(base));
}

// There, families for different kinds of elements may have the same name.
void TXiFamille::ApresLecture(R& famille, ContexteLecture& contexte) const {
  constexpr int kEssais = 100;
  if (contexte.version >= NumeroVersion{6, 0, 99}) return;
  const std::string nom = famille.Nom;
  // With "Langues" and "Langues (1)" already taken, a third "Langues" becomes "Langues (2)". The
  // number is always added to the name as read, so suffixes do not pile up, and the count of tries
  // is bounded.
  for (int essai = 1; essai <= kEssais && NumeroArticleDeNom(famille.Nom) != 0; ++essai) {
    famille.Nom = fmt::format("{} ({})", nom, essai);
  }
}

Cardinal TXiFamille::NumeroFamilleDuRangDansLeGenre(Cardinal rang, TypeGenreFamilles genre) const {
  for (const Cardinal numero : FIndexParNom.NumerosArticles()) {
    const R& famille = Get(numero);
    if (famille.Nom.empty()) return 0;
    // The rank goes down only on families of the kind asked for: with rank 2, the first match
    // brings it to 1 and the second to 0, which is the one returned.
    if (famille.Genres.Contient(genre) && --rang == 0) return numero;
  }
  return 0;
}

bool TXiFamille::EstFamilleCFA(Cardinal numero) const {
  // The number may be known while training is off, as the old family is taken over in any case; it
  // is then an ordinary family.
  return numero == FNumeroFamilleCFA && FBase.ParametresConfiguration->CFAActive;
}
