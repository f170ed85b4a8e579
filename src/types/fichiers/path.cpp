/*
 * Builds and tests paths, fills in environment variables and matches names against masks. Apart
 * from the existence test, the absolute path and the temporary folder, it works on the text alone.
 */
#include "types/fichiers/path.h"

#include <cstdlib>

#include "plateforme/textes.h"

namespace fs = std::filesystem;

fs::path TPath::Make(const fs::path& directory, const fs::path& fileName, TypeDevelopperChemin expand) {
  const fs::path chemin = directory / fileName;
  return expand == TypeDevelopperChemin::Oui ? GetFullPath(chemin) : chemin;
}

fs::path TPath::GetFullPath(const fs::path& path) {
  std::error_code erreur;
  // ".." is resolved in the text, without following links.
  return fs::absolute(path, erreur).lexically_normal();
}

bool TPath::Exists(const fs::path& path) {
  std::error_code erreur;
  return fs::exists(path, erreur);
}

std::string TPath::SubstituerVariablesDEnvironnement(std::string_view path) {
  std::string resultat;
  while (true) {
    const std::size_t debut = path.find('%');
    const std::size_t fin = debut == std::string_view::npos ? debut : path.find('%', debut + 1);
    if (fin == std::string_view::npos) return resultat.append(path);
    // In "100% of %HOME%" the name " of " is unknown: "100% of " is copied and the search resumes
    // at the second "%", which then opens HOME. A variable that is set but empty vanishes.
    const char* valeur = std::getenv(std::string(path.substr(debut + 1, fin - debut - 1)).c_str());
    // The "%" that closes an unknown name may open the next one.
    resultat.append(path.substr(0, valeur ? debut : fin)).append(valeur ? valeur : "");
    path.remove_prefix(valeur ? fin + 1 : fin);
  }
}

fs::path CheminTemporaire() {
  std::error_code erreur;
  const fs::path dossier = fs::temp_directory_path(erreur);
  // Joining an empty name leaves a separator at the end.
  return erreur ? fs::path() : dossier / "";
}

bool CorrespondAuMasque(std::string_view nom, std::string_view masque) {
  // Matches names without a dot too.
  if (masque == "*.*") return true;
  const std::string texte = Minuscules(nom);
  const std::string modele = Minuscules(masque);
  std::size_t t = 0, m = 0;
  std::size_t etoile = std::string::npos, reprise = 0;  // the last star, and where what follows it was tried
  while (t < texte.size()) {
    if (m < modele.size() && modele[m] == '*') {
      etoile = m++;
      reprise = t;
    } else if (m < modele.size() && modele[m] == '?') {
      t += PositionCaractere(std::string_view(texte).substr(t), 1);
      ++m;
    } else if (m < modele.size() && modele[m] == texte[t]) {
      ++t;
      ++m;
    } else if (etoile != std::string::npos) {
      // The last star swallows one byte more and the rest of the mask is tried again. For "abab"
      // and "*ab", `reprise` goes from 0 to 2 before the end fits.
      m = etoile + 1;
      t = ++reprise;
    } else {
      return false;
    }
  }
  // The name is used up, so what remains of the mask may be nothing but stars.
  return modele.find_first_not_of('*', m) == std::string::npos;
}
