/*
 * Plays random operations on a table and on a plain model side by side, and compares the two. Each
 * operation first works out from the model what the table should answer, then applies the change
 * to both, so a difference shows at the step that causes it or at the next Verifier. Transactions
 * are full copies of the model's state, kept on a stack. The draws come from one generator, whose
 * seed is shown on failure so that a game can be played again.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <random>

#include "plateforme/textes.h"
#include "tests/moteur/tables.h"

struct Essai {
  Cardinal Ident = 0;
  std::string Nom;
  Integer Note = 0;
  TypeDomaine Semaines;
  TypeGenreRessource Genre = TypeGenreRessource::Professeur;
};

namespace {

// One index of each kind: unique, by text, descending, partial, by a key longer than eight bytes.
class TXiEssai : public TXiClientServeur<Essai> {
 public:
  TXiEssai()
      : TXiClientServeur(Declare<R>("TXiEssai", "ESSAI")
                             .champ("Ident", &R::Ident)
                             .champ("Nom", &R::Nom)
                             .champ("Note", &R::Note)
                             .champ("Semaines", &R::Semaines)
                             .champ("Genre", &R::Genre)) {}
  NombreSuivi FDernier{*this};

  IndexUnique<&R::Nom, &R::Genre> FIndexParNomEtGenre{*this};
  IndexMultiple<Decroissant<&R::Note>, &R::Nom> FIndexParNoteEtNom{*this};
  IndexMultiple<&R::Genre, &R::Semaines, &R::Note> FIndexParGenreSemainesEtNote{*this};
  // Rooms alone are in this index, and no two of them may have the same Note; other kinds are left
  // out.
  IndexMultiple<&R::Note> FIndexDesSalles{*this, [](const R& r) {
                                            return r.Genre == TypeGenreRessource::Salle
                                                       ? TypeModeIndexation::modeUnique
                                                       : TypeModeIndexation::modeNonIndexe;
                                          }};
};

// The same table as anybody would write it first: a map, copied at each transaction, sorted at each question.
struct Modele {
  using Articles = std::map<Cardinal, Essai>;
  using Ordre = std::function<int(const Essai&, const Essai&)>;
  struct Etat {
    Articles articles;
    Cardinal dernier = 0;
  };
  Etat etat;
  std::vector<Etat> sauvegardes;

  // Refuses what the unique indexes would: the same name within a kind, the same Note for two
  // rooms, or an Ident already taken. The article numbered numero is passed over, so that a change
  // does not clash with itself; a creation passes 0, which no article has.
  bool Accepte(Cardinal numero, const Essai& nouveau) const {
    return std::all_of(etat.articles.begin(), etat.articles.end(), [&](const auto& present) {
      const Essai& autre = present.second;
      const bool memeNom = autre.Genre == nouveau.Genre && ComparerTextes(autre.Nom, nouveau.Nom) == 0;
      const bool memeSalle =
          nouveau.Genre == TypeGenreRessource::Salle && autre.Genre == nouveau.Genre && autre.Note == nouveau.Note;
      return present.first == numero || !(memeNom || memeSalle || autre.Ident == nouveau.Ident);
    });
  }
  // The table must reuse the smallest free number: with 1, 2 and 4 taken, the next is 3.
  Cardinal PlusPetitLibre() const {
    Cardinal numero = 1;
    while (etat.articles.contains(numero)) ++numero;
    return numero;
  }
  TCardinalDynArray Tries(const Ordre& ordre, bool salles = false) const {
    TCardinalDynArray numeros;
    for (const auto& [numero, article] : etat.articles) {
      if (!salles || article.Genre == TypeGenreRessource::Salle) numeros.push_back(numero);
    }
    // The map yields rising numbers and a stable sort keeps them so among equals, which is the
    // order the indexes must give for equal keys.
    std::stable_sort(numeros.begin(), numeros.end(),
                     [&](Cardinal a, Cardinal b) { return ordre(etat.articles.at(a), etat.articles.at(b)) < 0; });
    return numeros;
  }
};

int Comparer(auto a, auto b) { return (a > b) - (a < b); }

// Entry 0 finds all equal, which leaves the order of numbers, compared with IndexCreation. Entry i
// is compared with ListeIndex()[i - 1], so the order here must follow that of the indexes, the one
// by Ident first. Idents are compared as Integer: 0xF0000005 counts as negative and comes before
// 1.
const std::vector<Modele::Ordre> kOrdres = {
    [](const Essai&, const Essai&) { return 0; },
    [](const Essai& a, const Essai& b) { return Comparer(Integer(a.Ident), Integer(b.Ident)); },
    [](const Essai& a, const Essai& b) {
      const int noms = ComparerTextes(a.Nom, b.Nom);
      return noms ? noms : Comparer(a.Genre, b.Genre);
    },
    [](const Essai& a, const Essai& b) {
      const int notes = Comparer(b.Note, a.Note);
      return notes ? notes : ComparerTextes(a.Nom, b.Nom);
    },
    [](const Essai& a, const Essai& b) {
      const int genres = Comparer(a.Genre, b.Genre), semaines = Comparer(a.Semaines, b.Semaines);
      return genres ? genres : semaines ? semaines : Comparer(a.Note, b.Note);
    },
    [](const Essai& a, const Essai& b) { return Comparer(a.Note, b.Note); }};

struct Partie {
  const char* nom;
  unsigned graine;  // 0: another one at each run
  Cardinal taille;  // about as many articles
};

class Hasard : public testing::TestWithParam<Partie> {
 protected:
  const unsigned graine = GetParam().graine ? GetParam().graine : std::random_device()();
  const Cardinal taille = GetParam().taille;
  // Built from graine, which therefore has to be declared before it.
  std::mt19937 de{graine};
  TXiEssai table;
  Modele modele;
  Cardinal prochainIdent = 1;

  // Gives 0 to borne - 1; borne must not be 0.
  Cardinal Tirer(Cardinal borne) { return static_cast<Cardinal>(de() % borne); }

  // Narrow ranges make equal keys frequent. With a taille of 50, names end in 0 to 49 and notes go
  // from -30 to 19; the cast comes before the subtraction, so that notes can be negative.
  Essai Article(Cardinal ident) {
    static const std::vector<std::string> debuts = {"", "École ", "ecole ", "Licence de mathématiques ", "Z"};
    return {ident, debuts[Tirer(5)] + std::to_string(Tirer(taille)), static_cast<Integer>(Tirer(taille)) - 30,
            TypeDomaine::Semaine(Tirer(3)), static_cast<TypeGenreRessource>(Tirer(6))};
  }

  void Creer() {
    const Cardinal loin = Tirer(15) == 0 ? 0xF0000000 : 0;  // far from the others
    // One time in nine the Ident is 1, most likely taken, to provoke a refusal. Otherwise
    // prochainIdent moves on even if the article is then refused.
    const Essai article = Article(Tirer(9) == 0 ? 1 : loin + prochainIdent++);
    const Cardinal attendu = modele.Accepte(0, article) ? modele.PlusPetitLibre() : 0;
    ASSERT_EQ(table.CreerArticle(article), attendu);
    if (attendu == 0) return;
    modele.etat.articles[attendu] = article;
    // Both sides note the last number created, so that Verifier also sees whether a rollback
    // restores it.
    table.FDernier = modele.etat.dernier = attendu;
  }
  void Modifier() {
    // Goes past the usual numbers and includes 0, so that missing articles are tried too: 0 to 61
    // for a taille of 50.
    const Cardinal numero = Tirer(taille + taille / 4);
    const auto present = modele.etat.articles.find(numero);
    Essai article = Article(present == modele.etat.articles.end() ? 0 : present->second.Ident);
    const bool attendu = present != modele.etat.articles.end() && modele.Accepte(numero, article);
    ASSERT_EQ(table.ModifierArticle(numero, article), attendu);
    if (attendu) present->second = article;
  }
  void Detruire() {
    const Cardinal numero = Tirer(taille + taille / 4);
    // erase gives 1 if the article was there, 0 if not; the table must agree.
    ASSERT_EQ(table.DetruireArticle(numero), modele.etat.articles.erase(numero) == 1);
  }
  void Changer() {
    const Cardinal action = Tirer(80);
    action < 45 ? Creer() : action < 65 ? Modifier() : Detruire();
  }
  void Vider() {
    table.Vider();
    // The saved states stay, since a rollback must bring back what was emptied.
    modele.etat = {};
  }
  void Commencer() {
    table.InitTransaction();
    modele.sauvegardes.push_back(modele.etat);
  }
  void Finir(bool valider) {
    if (modele.sauvegardes.empty()) return;
    valider ? table.ValiderTransaction() : table.AnnulerTransaction();
    // A commit keeps the current state and just drops the copy; an outer level can still undo it.
    if (!valider) modele.etat = modele.sauvegardes.back();
    modele.sauvegardes.pop_back();
  }
  // Everything out through the stored form, into a new table: numbers then follow the Idents.
  void Recharger() {
    TBinaryFormatter formatter;
    IResultat erreurs;
    const TCardinalDynArray parIdent = table.ListeArticlesParIdent();
    for (const Cardinal numero : parIdent) table.EcrireArticle(formatter, table.Contenu(numero), erreurs);
    TXiEssai relue;
    Lecteur lecteur(formatter.Contenu());
    ContexteLecture contexte;
    // The records are read in the order they were written, as the reader goes through one run of
    // bytes.
    for (const Cardinal numero : parIdent) {
      const Essai& relu = relue.Get(relue.ChargerArticle(lecteur, contexte));
      const Essai& ecrit = table.Get(numero);
      ASSERT_EQ(std::tie(relu.Ident, relu.Nom, relu.Note, relu.Semaines, relu.Genre),
                std::tie(ecrit.Ident, ecrit.Nom, ecrit.Note, ecrit.Semaines, ecrit.Genre));
    }
    // Reading must end exactly at the last byte, without errors on either side.
    ASSERT_TRUE(lecteur.Fini() && !erreurs && !contexte.erreurs);
  }

  void Verifier() {
    ASSERT_EQ(table.FDernier, modele.etat.dernier);
    for (Cardinal index = 0; index < kOrdres.size(); ++index) {
      // Index 5 is the partial one, so its expected list holds rooms alone.
      const TCardinalDynArray attendus = modele.Tries(kOrdres[index], index == 5);
      const TIndexXi& ordre = index == 0 ? table.IndexCreation() : *table.ListeIndex()[index - 1];
      ASSERT_EQ(ordre.NumerosArticles(), attendus) << "index " << index;
      // Ranks start at 1, and rank 0 must give number 0. The + 1 lets the last rank be drawn and
      // keeps the bound above 0 when the list is empty.
      const Cardinal rang = Tirer(static_cast<Cardinal>(attendus.size()) + 1);
      ASSERT_EQ(ordre.NumeroDuRang(rang), rang == 0 ? 0 : attendus[rang - 1]);
      if (rang != 0) ASSERT_EQ(ordre.RangDuNumero(attendus[rang - 1]), rang) << "index " << index;
    }
    VerifierRecherches(Article(prochainIdent));
  }
  void VerifierRecherches(const Essai& cherche) {
    // The expected answer to a search by the first parts of a key: the model in the order of the
    // index, without the articles that differ on those parts.
    const auto egaux = [&](const Modele::Ordre& ordre, auto meme) {
      TCardinalDynArray numeros = modele.Tries(ordre);
      std::erase_if(numeros, [&](Cardinal n) { return !meme(modele.etat.articles.at(n)); });
      return numeros;
    };
    ASSERT_EQ(table.FIndexParNomEtGenre.Lister(cherche.Nom),
              egaux(kOrdres[2], [&](const Essai& e) { return ComparerTextes(e.Nom, cherche.Nom) == 0; }));
    ASSERT_EQ(table.FIndexParNoteEtNom.Lister(cherche.Note),
              egaux(kOrdres[3], [&](const Essai& e) { return e.Note == cherche.Note; }));
    const TCardinalDynArray trois = egaux(kOrdres[4], [&](const Essai& e) {
      return e.Genre == cherche.Genre && e.Semaines == cherche.Semaines && e.Note == cherche.Note;
    });
    ASSERT_EQ(table.FIndexParGenreSemainesEtNote.Lister(cherche.Genre, cherche.Semaines, cherche.Note), trois);
    // On an index with repeats, Trouver gives the first of the equal articles, or 0.
    ASSERT_EQ(table.FIndexParGenreSemainesEtNote.Trouver(cherche.Genre, cherche.Semaines, cherche.Note),
              trois.empty() ? 0 : trois.front());
  }
};

TEST_P(Hasard, TheTableDoesWhatAPlainModelDoes) {
  for (Cardinal i = 0; i < taille; ++i) Creer();
  // An ASSERT in a helper leaves that helper only, so the loop has to look for a failure itself.
  for (int pas = 0; pas < 3000 && !HasFatalFailure(); ++pas) {
    SCOPED_TRACE("seed " + std::to_string(graine) + ", step " + std::to_string(pas));
    // Out of 100: 80 single changes, 7 openings and 7 ends of a transaction. An action of 94
    // empties the table with a chance of 20 in taille, so that large tables can stay large, and
    // verifies otherwise, as 97 to 99 do.
    const Cardinal action = Tirer(100);
    if (action < 80) {
      Changer();
    } else if (action < 87) {
      Commencer();
    } else if (action < 94) {
      Finir(Tirer(2) == 0);
    } else if (action == 94 && Tirer(taille) < 20) {
      Vider();
    } else if (action == 95) {
      Recharger();
    } else if (action == 96) {  // so many that the indexes put their work off
      // 106 changes in a row for a taille of 50, 287 for 1500, with no check in between.
      for (Cardinal i = 0; i < 100 + taille / 8; ++i) Changer();
    } else {
      Verifier();
    }
  }
}

// The names become part of the test names, so they must be distinct and hold letters, digits or
// underscores only.
INSTANTIATE_TEST_SUITE_P(Parties, Hasard,
                         testing::Values(Partie{"Petite", 1, 50}, Partie{"Moyenne", 2, 400}, Partie{"Grande", 3, 1500},
                                         Partie{"Nouvelle", 0, 60}),
                         [](const auto& info) { return info.param.nom; });

}  // namespace
