// Files that lie beside the base, with what refers to them: programmes, letters, messages, print formats.
#include <fmt/format.h>

#include <fstream>

#include "chantier.h"
#include "domaine/cours/cours.h"
#include "domaine/cours/matiere.h"
#include "domaine/cours/relation_cours.h"
#include "domaine/cursus/programme.h"
#include "domaine/cursus/programme_contenu.h"
#include "domaine/cursus/relation_programme_ressource.h"
#include "domaine/documents/document_joint.h"
#include "domaine/documents/fichier_externe.h"
#include "domaine/documents/format_impression.h"
#include "domaine/documents/lettre_envoyee.h"
#include "domaine/documents/lettre_type.h"
#include "domaine/documents/relation_document_joint.h"
#include "domaine/documents/sms_envoye.h"
#include "domaine/documents/sms_type.h"
#include "domaine/eleves/eleve.h"
#include "domaine/ressources/ressource.h"
#include "plateforme/chiffres.h"
#include "plateforme/encodages.h"

namespace {

// One page with a title.
Octets DocumentPdf(std::string_view titre) {
  // The page font declares WinAnsiEncoding, which is what Windows calls CP1252, so the title is
  // converted to it before it goes into the page; UTF-8 bytes would show "é" as two wrong
  // characters. Parentheses delimit the string in PDF, so a title must hold no backslash and no
  // unpaired parenthesis.
  const Octets page = fmt::format("BT /F1 20 Tf 72 750 Td ({}) Tj ET", EncoderTexte(titre, TypeEncodage::Cp1252));
  // Objects are numbered by their place here, from 1: "4 0 R" in the page means the fourth entry,
  // the text stream, and "5 0 R" the font. An entry put in between shifts the numbers, and the
  // references must follow.
  const Octets objets[] = {
      "<</Type/Catalog/Pages 2 0 R>>", "<</Type/Pages/Kids[3 0 R]/Count 1>>",
      "<</Type/Page/Parent 2 0 R/MediaBox[0 0 595 842]/Contents 4 0 R/Resources<</Font<</F1 5 0 R>>>>>>",
      fmt::format("<</Length {}>>\nstream\n{}\nendstream", page.size(), page),
      "<</Type/Font/Subtype/Type1/BaseFont/Helvetica/Encoding/WinAnsiEncoding>>"};
  // A line of the position table must be exactly 20 bytes long, which is why a space stands before
  // the line end. The first line is the fixed entry of object 0, which heads the list of free
  // objects.
  Octets pdf = "%PDF-1.4\n", positions = "0000000000 65535 f \n";
  for (std::size_t i = 0; i < std::size(objets); ++i) {
    // The position is taken before the object is appended, so it points at the object's first
    // byte. The header "%PDF-1.4\n" takes 9 bytes, so object 1 gets 0000000009.
    positions += fmt::format("{:010} 00000 n \n", pdf.size());
    pdf += fmt::format("{} 0 obj\n{}\nendobj\n", i + 1, objets[i]);
  }
  // Readers start from the end of the document and need the position of the word "xref", so the
  // length is kept before the table is added. Size counts object 0 as well: five objects give 6.
  const std::size_t table = pdf.size();
  return pdf + fmt::format("xref\n0 {0}\n{1}trailer\n<</Size {0}/Root 1 0 R>>\nstartxref\n{2}\n%%EOF\n",
                           std::size(objets) + 1, positions, table);
}

// Writes the page to disk first and creates its record last, so a failed write throws before the
// base refers to the file. Size and checksum are taken from the same bytes that were written.
// Returns the number by which the other records refer to the file.
Cardinal CreerFichier(Chantier& c, TypeGenreFichierExterne genre, const std::string& nom, std::string_view titre) {
  const Octets document = DocumentPdf(titre);
  const std::filesystem::path chemin = c.Base.FichierExterne.CheminComplet(genre, nom);
  std::filesystem::create_directories(chemin.parent_path());
  std::ofstream fichier(chemin, std::ios::binary);
  // Set after the opening on purpose: if the stream has already failed, because the file could not
  // be opened, this call throws at once, and so does any later error.
  fichier.exceptions(std::ios::failbit | std::ios::badbit);
  // Flushed here because an error met only in the destructor of the stream would go unnoticed.
  fichier.write(document.data(), static_cast<std::streamsize>(document.size())).flush();
  return c.Base.FichierExterne.Creer([&](auto& r) {
    r.Genre = genre;
    r.CheminRelatif = nom;
    r.Taille = static_cast<std::int64_t>(document.size());
    r.Checksum = Md5().Ajouter(document).EnHexa();
  });
}

// --- Programmes

// What a teacher teaches in one of his courses: the subject, and who is there.
struct Enseignement {
  Cardinal Matiere = 0;
  std::vector<Cardinal> Ressources;
};
// Goes through the courses of the teacher and returns up to `nombre` teachings that differ in who
// takes part, or an empty list when none of his courses is placed. `nombre` must be at least 1, as
// the limit is tested only after a course has been looked at.
std::vector<Enseignement> Enseignements(const Chantier& c, Cardinal professeur, std::size_t nombre) {
  std::vector<Enseignement> liste;
  // First those that go on when the school is first looked at.
  TCardinalDynArray numeros = c.Base.RelationCours.ListeCoursDeRessource(professeur);
  // Being stable, the partition keeps the order of the list among the courses held in week 12 and
  // among the others, so the same school yields the same choice.
  std::ranges::stable_partition(numeros, [&](Cardinal n) { return c.Base.Cours.Get(n).DomaineCours.Contient(12); });
  for (const Cardinal numero : numeros) {
    const TypeCours& cours = c.Base.Cours.Get(numero);
    if (!cours.EstPlace()) continue;
    Enseignement enseignement{.Matiere = cours.NumeroMatiere};
    for (const Cardinal relation : c.Base.RelationCours.RelationsDuCours(numero)) {
      const TypeRelationCours& lien = c.Base.RelationCours.Get(relation);
      // Rooms are left out, so the same people taught in two rooms count as one teaching.
      if (lien.Genre != TypeGenreRessource::Salle) enseignement.Ressources.push_back(lien.NumeroRessource);
    }
    // Only the people are compared, not the subject: when the same group has a second subject with
    // this teacher, the first one found stands for both. The comparison also depends on the order
    // of the relations.
    const auto meme = [&](const Enseignement& e) { return e.Ressources == enseignement.Ressources; };
    if (std::ranges::none_of(liste, meme)) liste.push_back(std::move(enseignement));
    if (liste.size() == nombre) break;
  }
  return liste;
}

// Makes a chain of three records, each needing the number of the one before: the external file,
// the document of the teacher, and the link from that document to the programme content.
void JoindreDocument(Chantier& c, Cardinal professeur, Cardinal contenu, std::string_view titre) {
  // The count is read before the new document exists, hence the + 1: the first one is
  // Cours001.pdf. The names stay distinct as long as no document is removed.
  const std::string nom = fmt::format("Cours{:03}.pdf", c.Base.DocumentJoint.NombreArticles() + 1);
  const Cardinal fichier =
      CreerFichier(c, GenreDocumentJoint, c.Base.DocumentJoint.MakePathRelatifFichier(professeur, nom), titre);
  const Cardinal document = c.Base.DocumentJoint.Creer([&](auto& r) {
    r.NumeroProfesseur = professeur;
    r.NumeroFichierExterne = fichier;
    r.PathOriginalSurClient = nom;
  });
  c.Base.RelationDocumentJoint.Creer([&](auto& r) {
    r.NumeroProgrammeContenu = contenu;
    r.NumeroDocumentJoint = document;
  });
}

void RemplirProgrammes(Chantier& c) {
  constexpr std::string_view kContenus[] = {"Introduction", "Notions essentielles", "Exercices d'application",
                                            "Évaluation"};
  // Runs on through all programmes and is never reset. The rows of one teaching share a value: a
  // first programme with two teachings uses 1 and 2, and the next begins at 3.
  Cardinal identRPR = 0;
  for (Cardinal i = 0; i < c.Selon(3, 2000); ++i) {
    // Goes round the departments, taking the next teacher of each on every round: with four
    // departments, i = 5 gives department 1 and its teacher 1. Each department therefore needs
    // more teachers than there are full rounds.
    const Chantier::Departement& departement = c.Departements[i % c.Departements.size()];
    const Cardinal professeur = departement.Professeurs[i / c.Departements.size()];
    const std::vector<Enseignement> enseignements = Enseignements(c, professeur, 2);
    // A teacher without a placed course gets no programme, yet his turn is used up, so fewer
    // programmes than the limit may result.
    if (enseignements.empty()) continue;
    // The programme is named after the subject of the first teaching, which is one of week 12
    // where the teacher has such a course.
    const std::string nom = c.Base.Matiere.Get(enseignements.front().Matiere).Libelle;
    const Cardinal programme = c.Base.Programme.Creer([&](auto& r) {
      r.Nom = nom;
      r.NoRessource = professeur;
      r.EstDeploye = true;
    });
    for (const Enseignement& enseignement : enseignements) {
      ++identRPR;
      for (const Cardinal ressource : enseignement.Ressources) {
        c.Base.RelationProgrammeRessource.Creer([&](auto& r) {
          r.NumeroProgramme = programme;
          r.NumeroMatiere = enseignement.Matiere;
          r.NumeroRessource = ressource;
          r.IdentRPR = identRPR;
        });
      }
    }
    for (Cardinal n = 0; n < c.Selon(4, 10); ++n) {
      // Past the four fixed titles the parts are numbered by rank: n = 4 gives "Partie 5", and the
      // large school goes up to "Partie 10".
      const std::string titre = n < std::size(kContenus) ? std::string(kContenus[n]) : fmt::format("Partie {}", n + 1);
      const Cardinal contenu = c.Base.ProgrammeContenu.Creer([&](auto& r) {
        r.NoProgramme = programme;
        r.Nom = titre;
        r.Description = fmt::format("{} : {}", nom, titre);
        r.NbSeance = c.Selon(6, 2);
        r.NoOrdre = static_cast<Integer>(n + 1);
      });
      // Only the first content of a programme carries a PDF, and only for the first 2 or 500 turns
      // of the outer loop, including those that were skipped.
      if (n == 0 && i < c.Selon(2, 500)) JoindreDocument(c, professeur, contenu, nom);
    }
  }
}

// --- Letters and messages

struct LettreInitiale {
  TypeOrigineCreationLettreType Origine;
  TypeCategorieMessage Categorie;
  // Who receives the letter and whom it is about. They differ in the last entry of kLettres, where
  // a parent is written to about a student.
  TypeGenreIndividuMessage Destinataire, Cible;
};
// The order matters: RemplirMessages takes letter type 2 for the absences of a student, which is
// the second entry here.
constexpr LettreInitiale kLettres[] = {{OCLT_Pre_EnsMotDePasse, CM_MotDePasse, GIM_Enseignant, GIM_Enseignant},
                                       {OCLT_Pre_EtuReleveAbs, CM_Absence, GIM_Etudiant, GIM_Etudiant},
                                       {OCLT_Pre_ParReleveAbs, CM_Absence, GIM_Parent, GIM_Etudiant}};

void RemplirLettresTypes(Chantier& c) {
  // Declared outside the loop because the small school writes one PDF only and its later letter
  // types refer to that same file; in the large school each has its own.
  Cardinal fichier = 0;
  for (Cardinal i = 0; i < c.Selon(3, 10); ++i) {
    const bool initiale = i < std::size(kLettres);
    // Beyond the fixed letters, category and recipients are taken from the table in turn, while
    // origin and label are those of a user's letter: i = 3 borrows the first entry and is called
    // "Lettre de la scolarité 3".
    const LettreInitiale& lettre = kLettres[i % std::size(kLettres)];
    const TypeOrigineCreationLettreType origine = initiale ? lettre.Origine : OCLT_Utilisateur;
    const std::string libelle =
        initiale ? OrigineCreationLettreTypeEnLibelle(origine) : fmt::format("Lettre de la scolarité {}", i);
    if (i == 0 || c.Plan.Grande) {
      fichier = CreerFichier(c, GenreLettreType, fmt::format("Lettre{}.pdf", i + 1), libelle);
    }
    c.Base.LettreType.Creer([&](auto& r) {
      r.OrigineCreation = origine;
      r.Libelle = libelle;
      r.Categorie = lettre.Categorie;
      r.NumeroFichierExterne = fichier;
      r.DateCreation = c.Plan.PremiereDate;
      r.GenreDestinataire = lettre.Destinataire;
      r.GenreCible = lettre.Cible;
      r.ProposeeParDefaut = initiale;
      r.FichierPresent = true;
    });
  }
}

void RemplirMessages(Chantier& c) {
  constexpr Cardinal kReleve = 2;  // of a student's absences
  const TypeLettreType& type = c.Base.LettreType.Get(kReleve);
  // The number of students is used as a divisor below, so there must be at least one when this
  // runs.
  const Cardinal fichiers = c.Selon(1, 185), eleves = c.Base.Eleve.NombreArticles();
  std::vector<Cardinal> lettres;
  for (Cardinal i = 0; i < fichiers; ++i) {
    lettres.push_back(CreerFichier(c, GenreLettreEnvoyee, fmt::format("Envoi{:03}.pdf", i + 1), type.Libelle));
  }
  for (Cardinal i = 0; i < c.Selon(4, 5000); ++i) {
    // Article numbers begin at 1, hence the + 1, and the students must be numbered without gaps.
    // With 60 students, i = 60 comes back to student 1.
    const Cardinal numero = i % eleves + 1;
    const TypeEleve& eleve = c.Base.Eleve.Get(numero);
    const std::string nom = eleve.Nom + " " + eleve.Prenom;
    // Dates count in days, so 0.375 is nine in the morning. The first goes out on the Monday of
    // the fourth week, and the sendings then spread over 40 days.
    const TDateTime envoi = c.Plan.PremiereDate + 21 + i % 40 + 0.375;
    c.Base.LettreEnvoyee.Creer([&](auto& r) {
      r.GenreDestinataire = GIM_Etudiant;
      r.NomDestinataire = nom;
      r.NumeroDestinataire = numero;
      r.GenreCible = GIM_Etudiant;
      r.NomCible = nom;
      r.NumeroCible = numero;
      r.Categorie = type.Categorie;
      r.DateEnvoi = envoi;
      // Letters share the files in turn: with 185 files, i = 185 refers to Envoi001.pdf again.
      r.NumeroFichierExterne = lettres[i % fichiers];
      r.LibelleLettreType = type.Libelle;
      r.NumeroLettreType = kReleve;
    });
    // The small school leaves after its fourth letter, before the fourth message. In the large one
    // the comparison is with 0, which i + 1 never equals here, so letters and messages come in
    // pairs.
    if (i + 1 == c.Selon(4, 0)) break;  // one message less in the small school
    c.Base.SMSEnvoye.Creer([&](auto& r) {
      r.PNSMID = fmt::format("{:08}", i + 1);
      r.DateEnvoi = envoi;
      r.GenreCible = GIM_Etudiant;
      r.NomCible = nom;
      r.NumeroCible = numero;
      r.GenreDestinataire = GIM_Etudiant;
      r.NomDestinataire = nom;
      r.TelDestinataire = "33612345678";
      r.NumeroDestinataire = numero;
      r.Texte = "Le cours de demain est déplacé en B101.";
      r.Cout = 0.07;
    });
  }
  // Starts at 1, so the small school gets no message type and the large one nine.
  for (Cardinal i = 1; i < c.Selon(1, 10); ++i) {
    c.Base.SMSType.Creer([&](auto& r) {
      r.GenreDestinataire = GIM_Etudiant;
      r.Categorie = CM_Divers;
      r.Libelle = fmt::format("Information {}", i);
    });
  }
}

}  // namespace

void RemplirDocuments(Chantier& c) {
  // The letter types must come before the messages, which look one of them up. Teachers, courses
  // and students must already be in the base.
  RemplirProgrammes(c);
  RemplirLettresTypes(c);
  RemplirMessages(c);
  for (Cardinal i = 0; i < c.Selon(1, 5); ++i) {
    const std::string nom = fmt::format("Affichage {}", i + 1);
    c.Base.FormatImpression.Creer([&](auto& r) {
      r.NomDuFormat = nom;
      r.NumeroFichierExterne = CreerFichier(c, GenreFormatImpression, nom + ".pdf", nom);
      r.DateModification = c.Plan.PremiereDate + i;
    });
  }
}
