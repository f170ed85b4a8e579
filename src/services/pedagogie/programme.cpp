/*
 * Creates, edits and deletes programmes and their contents, and links programmes to resources.
 * Contents belong to a programme and joined documents to a content, while the links sit in
 * RelationProgrammeRessource, so a deletion starts with the dependents and ends with the
 * programme. Contents carry a rank within their programme, given at creation, changed by
 * ModifierNoOrdre and closed up when a single content is deleted. Links created in one call share
 * an IdentRPR, by which they can later be removed together.
 */
#include "services/interfaces/pedagogie/programme.h"

#include <fmt/format.h>

#include "domaine/cursus/programme.h"
#include "domaine/cursus/programme_contenu.h"
#include "domaine/cursus/relation_programme_ressource.h"
#include "domaine/documents/relation_document_joint.h"
#include "domaine/ressources/ressource.h"
#include "regles/cursus/contenus.h"
#include "regles/numeros.h"
#include "services/articles.h"

namespace {

constexpr Cardinal kMaxContenusCrees = 1000;

// The lowest that no association has.
Cardinal IdentRPRLibre(const TXiRelationProgrammeRessource& relations) {
  // Counts on the index giving the articles in ascending IdentRPR order. Idents 1, 1, 2, 4 take
  // libre from 1 to 2, skip the second 1, then go to 3 and stop there, since 4 does not match. An
  // empty table gives 1.
  Cardinal libre = 1;
  for (const Cardinal numero : relations.FIndexParIdent.NumerosArticles()) {
    if (relations.Get(numero).IdentRPR == libre) ++libre;
  }
  return libre;
}

void AssocierAuProgramme(TXiRelationProgrammeRessource& relations, Cardinal programme,
                         const TCardinalDynArray& ressources, Cardinal matiere) {
  // Found once, before the first creation, so that the rows of this call share it. Asked for
  // inside the loop, it would change as soon as the first row had taken it.
  const Cardinal identRPR = IdentRPRLibre(relations);
  for (const Cardinal ressource : ressources) {
    relations.Creer([&](TypeRelationProgrammeRessource& relation) {
      relation.NumeroProgramme = programme;
      relation.NumeroMatiere = matiere;
      relation.NumeroRessource = ressource;
      relation.IdentRPR = identRPR;
    });
  }
}

Cardinal CreerContenuDeProgramme(TBaseXiCX& base, Cardinal programme, const std::string& nom) {
  base.Programme.VerifierReference(programme, false);
  return base.ProgrammeContenu.Creer([&](TypeProgrammeContenu& contenu) {
    contenu.NoProgramme = programme;
    contenu.Nom = nom;
    contenu.NbSeance = 1;
    contenu.NoOrdre = ProchainNoOrdreProgrammeContenu(base, programme);
  });
}

// "Text (1)", "Text (2)"..., passing over the names that are taken.
TCardinalDynArray CreerContenusNumerotes(TBaseXiCX& base, Cardinal programme, Cardinal nombre, std::string_view texte) {
  VerifierContexte(nombre <= kMaxContenusCrees);
  TCardinalDynArray crees;
  // Counts the contents created, not the ranks tried. With nombre 2, the text "TP" and a "TP (1)"
  // already there, rank 1 is passed over and "TP (2)" and "TP (3)" are created. A nombre of 0
  // gives an empty list.
  for (Cardinal rang = 1; crees.size() < nombre; ++rang) {
    const std::string nom = fmt::format("{} ({})", texte, rang);
    if (base.ProgrammeContenu.NumeroArticleDeNoProgrammeEtNom(programme, nom) != 0) continue;
    crees.push_back(CreerContenuDeProgramme(base, programme, nom));
  }
  return TriesSansDoublon(std::move(crees));
}

// With avecInversion the content already at that rank takes the old one: moving rank 2 to 5 sends
// the one at 5 to 2. If none holds the rank, nothing changes. Without it only this content is
// written and the others keep their ranks.
void ModifierRangDuContenu(TBaseXiCX& base, Cardinal numero, Integer rang, bool avecInversion) {
  TXiProgrammeContenu& contenus = base.ProgrammeContenu;
  const auto ranger = Champ(contenus, &TypeProgrammeContenu::NoOrdre);
  const Cardinal programme = contenus.Get(numero).NoProgramme;
  const Integer ancien = contenus.Get(numero).NoOrdre;
  if (avecInversion) {
    const Cardinal autre = NumeroProgrammeContenuDeOrdre(base, rang, programme);
    if (autre == 0) return;
    ranger(autre, ancien);
  }
  ranger(numero, rang);
}

void DetruireContenu(TBaseXiCX& base, Cardinal contenu) {
  TXiRelationDocumentJoint& documents = base.RelationDocumentJoint;
  DetruireArticles(documents, documents.NumerosArticlesDeProgrammeContenuNumero(contenu));
  base.ProgrammeContenu.DetruireCS(contenu);
}

// Those behind that rank move up.
void DecalerOrdresProgrammeContenu(TXiProgrammeContenu& contenus, Cardinal programme, Integer rang) {
  for (const Cardinal numero : contenus.NumerosArticlesDeProgrammeNumero(programme)) {
    // With ranks 1, 2, 3, 4 and rank 2 deleted, 3 becomes 2 and 4 becomes 3, while 1 stays.
    if (contenus.Get(numero).NoOrdre > rang) contenus.Modifier(numero, [](auto& contenu) { --contenu.NoOrdre; });
  }
}

void SupprimerContenu(TBaseXiCX& base, Cardinal numero) {
  TXiProgrammeContenu& contenus = base.ProgrammeContenu;
  // Both are read before the deletion, after which the article can no longer be asked.
  const Cardinal programme = contenus.Get(numero).NoProgramme;
  const Integer rang = contenus.Get(numero).NoOrdre;
  DetruireContenu(base, numero);
  DecalerOrdresProgrammeContenu(contenus, programme, rang);
}

}  // namespace

void Definir(IServiceProgramme& s, TServiceCX& c) {
  TBaseXiCX& base = c.Base;
  TXiRelationProgrammeRessource& relations = base.RelationProgrammeRessource;

  s.Creer = [&base](Cardinal ressource, const std::string& nom, Cardinal& cree) {
    base.Ressource.VerifierReference(ressource, false);
    cree = base.Programme.Creer([&](auto& neuf) {
      neuf.NoRessource = ressource;
      neuf.Nom = nom;
      neuf.EstDeploye = true;
    });
  };
  s.ModifierNom = Champ(base.Programme, &TypeProgramme::Nom);
  s.ModifierDeploiement = Champ(base.Programme, &TypeProgramme::EstDeploye);
  s.SupprimerTableau = [&](const TCardinalDynArray& programmes, TypeOptionOperationTableau option) {
    return c.Tableau<TResultatBaseSuppressionTableauPartielle>(
        base.Programme, programmes, option, [&](Cardinal numero) {
          // Set further down, but looked up only when a deletion runs.
          s.EnleverLeServiceAssocie(numero);
          for (const Cardinal contenu : base.ProgrammeContenu.NumerosArticlesDeProgrammeNumero(numero)) {
            DetruireContenu(base, contenu);
          }
          base.Programme.DetruireCS(numero);
        });
  };

  s.AssocierUnService = [&](Cardinal programme, TCardinalDynArray ressources, const TCardinalDynArray& professeurs,
                            Cardinal matiere) {
    // The list was taken by value, so the teachers join it without touching the caller's, and they
    // share one IdentRPR with the resources.
    Prolonger(ressources, professeurs);
    AssocierAuProgramme(relations, programme, ressources, matiere);
  };
  s.EnleverLeServiceAssocie = [&](Cardinal programme) {
    base.Programme.VerifierReference(programme, false);
    DetruireArticles(relations, relations.NumerosArticlesDeProgrammeNumero(programme));
  };
  s.EnleverLeServiceAssocieI = [&](Cardinal identRPR) {
    // Removes a single group of links, where EnleverLeServiceAssocie removes those of the whole
    // programme.
    DetruireArticles(relations, relations.FIndexParIdent.Lister(identRPR));
  };
}

void Definir(IServiceProgrammeContenu& s, TServiceCX& c) {
  TBaseXiCX& base = c.Base;
  TXiProgrammeContenu& contenus = base.ProgrammeContenu;

  s.Creer = [&base](Cardinal programme, const std::string& nom, Cardinal& cree) {
    cree = CreerContenuDeProgramme(base, programme, nom);
  };
  s.CreerXNouveaux = [&base](Cardinal programme, Cardinal nombre, const std::string& texte, TCardinalDynArray& crees) {
    crees = CreerContenusNumerotes(base, programme, nombre, texte);
  };
  s.ModifierNom = Champ(contenus, &TypeProgrammeContenu::Nom);
  s.ModifierDescription = Champ(contenus, &TypeProgrammeContenu::Description);
  s.ModifierNbSeance = Champ(contenus, &TypeProgrammeContenu::NbSeance);
  s.ModifierNoOrdre = [&base](Cardinal contenu, Integer rang, bool avecInversion) {
    ModifierRangDuContenu(base, contenu, rang, avecInversion);
  };
  s.SupprimerTableau = [&](const TCardinalDynArray& numeros, TypeOptionOperationTableau option) {
    return c.Tableau<TResultatBaseSuppressionTableauPartielle>(
        contenus, numeros, option, [&](Cardinal numero) { SupprimerContenu(base, numero); });
  };
}
