/*
 * Answers a request with a file of the disk. ComposerReponse drives the work: it gets the file
 * from OuvrirFichier, then chooses between 404, 304 and the content. The published variant
 * replaces OuvrirFichier, so that a file must be in the table and match its declared MD5. The sum
 * of a large file is left as a task in the response, and composing stops there; the result ends up
 * in the Md5 of the file, where OuvrirFichier looks before asking for it again.
 */
#include "http/fichiers/traitement_fichier.h"

#include <algorithm>
#include <cmath>

#include "plateforme/textes.h"

namespace {

// Half a second as a fraction of a day, the unit of the dates compared in EstFichierModifie. HTTP
// dates hold whole seconds: 0.4 s apart counts as the same date, 1 s apart does not.
constexpr double kDemiSeconde = 0.5 / 86400;

constexpr std::pair<std::string_view, std::string_view> kTypesMime[] = {
    {"htm", "text/html"},
    {"html", "text/html"},
    {"gif", "image/gif"},
    {"bmp", "image/bmp"},
    {"jpg", "image/jpeg"},
    {"jpeg", "image/jpeg"},
    {"tif", "image/tiff"},
    {"tiff", "image/tiff"},
    {"png", "image/png"},
    {"txt", "text/plain"},
    {"css", "text/css"},
    {"js", "text/javascript"},
    {"wav", "audio/x-wav"},
    {"ico", "image/x-icon"},
    {"wml", "text/vnd.wap.wml"},
    {"wbmp", "image/vnd.wap.wbmp"},
    {"wmlc", "application/vnd.wap.wmlc"},
    {"wmlscript", "text/vnd.wap.wmlscript"},
    {"wmlscriptc", "application/vnd.wap.wmlscriptc"},
    {"pdf", "application/pdf"},
};

// Without its dot.
std::string_view ExtensionDe(std::string_view nom) {
  // Looking for both characters at once keeps the dot of a folder out: "/v1.2/notice" stops at "/"
  // and has no extension, "/v1.2/a.css" gives "css".
  const auto point = nom.find_last_of("./");
  return point == std::string_view::npos || nom[point] == '/' ? std::string_view() : nom.substr(point + 1);
}

TTravailLong CalculerMd5Ailleurs(const std::shared_ptr<TFichierHttp>& fichier) {
  const auto md5 = std::make_shared<std::string>();
  // Calculer writes only to the string shared by both steps; the file itself changes in Retenir.
  // The captured pointers keep content and file alive until the task is dropped.
  return {.Calculer = [contenu = fichier->Contenu, md5] { *md5 = contenu->CalculerMd5(); },
          .Retenir = [fichier, md5] { fichier->Md5 = *md5; },
          .Objet = fichier};
}

}  // namespace

void TTraitementRequeteHttpFichier::ComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse) {
  // A new response says UTF-8, which need not be true of the bytes of a file.
  reponse.Charset.clear();
  const std::shared_ptr<TFichierHttp> fichier = OuvrirFichier(connexion, reponse);
  // Must come before the test for null: OuvrirFichier also returns null when it leaves a task, and
  // that is not a 404.
  if (reponse.Travail) return;
  if (!fichier) {
    reponse.NotFound();
  } else if (!EstFichierModifie(connexion, *fichier)) {
    reponse.NotModified();
  } else {
    reponse.CorpsStream = fichier->Contenu;
    reponse.TypeMime = GetTypeMime(ExtensionDe(fichier->Nom));
    reponse.LastModified = fichier->Date;
    ReponseCachable(*fichier, reponse);
  }
}

std::shared_ptr<TFichierHttp> TTraitementRequeteHttpFichier::OuvrirFichier(TQoConnexionHttp& connexion,
                                                                           TReponseHttp& /*reponse*/) {
  return FFichiers.Lire(GetNomFichier(connexion), connexion.Tour);
}

bool TTraitementRequeteHttpFichier::EstFichierModifie(const TQoConnexionHttp& connexion,
                                                      const TFichierHttp& fichier) const {
  // Without a date to compare with, the file counts as modified and is sent.
  const auto connue = LireDateHttp(connexion.Entete("If-Modified-Since"));
  // An older one may have taken the place of a newer one.
  return !connue || std::abs(fichier.Date - *connue) > kDemiSeconde;
}

std::string_view TTraitementRequeteHttpFichier::GetTypeMime(std::string_view extension) const {
  // Compared letter for letter, without the dot; an extension that is not in the table falls back
  // to a general binary type.
  const auto* type = std::ranges::find(kTypesMime, extension, &std::pair<std::string_view, std::string_view>::first);
  return type == std::end(kTypesMime) ? "application/binary" : type->second;
}

// The files of the browser client keep their names when they change: each is asked for again, and sent once.
void TTraitementRequeteHttpFichier::ReponseCachable(const TFichierHttp& /*fichier*/, TReponseHttp& reponse) const {
  reponse.NonCachable();
}

std::shared_ptr<TFichierHttp> TTraitementRequeteFichierPublie::OuvrirFichier(TQoConnexionHttp& connexion,
                                                                             TReponseHttp& reponse) {
  const TInfosPublicationFichierServeurHttp* infos = FGestionnaire->GetInfosFichier(connexion.Chemin);
  std::shared_ptr<TFichierHttp> fichier;
  if (infos) {
    for (const std::string& dossier : FGestionnaire->Chemins.Dossiers()) {
      // The first folder that yields the file ends the search, even if its content then fails the
      // MD5 test.
      if ((fichier = FFichiers.Lire(dossier + infos->NomFichier, connexion.Tour))) break;
    }
  }
  // A file can only come from the loop above, so infos is not null here. The sum is computed once
  // for each file object, and just when there is a checksum to compare it with.
  if (fichier && !infos->Checksum.empty() && !fichier->Md5) {
    if (fichier->Etat.taille > TContenuHttp::kTailleMaxSurBoucle) {
      reponse.Travail = CalculerMd5Ailleurs(fichier);
      return {};
    }
    fichier->Md5 = fichier->Contenu->CalculerMd5();
  }
  // Md5 can be unset here only when no checksum is declared, and EstConforme then accepts any
  // argument.
  if (fichier && infos->EstConforme(fichier->Md5.value_or(""))) {
    // External files come from visitors: none may run as a page of the site that takes passwords.
    const std::string_view type = GetTypeMime(ExtensionDe(fichier->Nom));
    const bool externe = dynamic_cast<const TInfosPublicationFichierExterne*>(infos) != nullptr;
    if (externe && !type.starts_with("image/") && type != "application/pdf") reponse.Disposition = "attachment";
    return fichier;
  }
  // Reached for an unknown address, a file not found and a wrong sum alike. The base version calls
  // GetNomFichier below and compares no checksum.
  return DesactiverFiltreFichiers ? TTraitementRequeteHttpFichier::OuvrirFichier(connexion, reponse) : nullptr;
}

std::string TTraitementRequeteFichierPublie::GetNomFichier(const TQoConnexionHttp& connexion) {
  // The server looks for ".." once escapes are read: that of "/a%2/../b" takes the separator along.
  if (RemonteDansLesDossiers(connexion.Chemin)) return {};
  return FGestionnaire->Chemins.TrouverFichier(connexion.Chemin);
}
