#include "plateforme/erreurs_systeme.h"

#include <cerrno>
#include <filesystem>

std::string RaisonSysteme(const std::error_code& erreur) {
  switch (erreur.default_error_condition().value()) {
    case ENOSPC:
    case EDQUOT:
      return "Il n'y a plus de place sur le disque";
    case EFBIG:
      return "Le fichier dépasse la taille permise";
    case ENAMETOOLONG:
      return "Le nom du fichier est trop long";
    case EACCES:
    case EPERM:
      return "Les droits ne suffisent pas";
    case EROFS:
      return "Le disque est en lecture seule";
    case ENOENT:
      return "Le fichier ou son dossier n'existe pas";
    case EEXIST:
      return "Il y a déjà un fichier de ce nom";
    case ENOTDIR:
    case EISDIR:
      return "Un dossier est attendu à la place d'un fichier, ou l'inverse";
    case ENOTEMPTY:
      return "Le dossier n'est pas vide";
    case EBUSY:
    case ETXTBSY:
      return "Un autre programme utilise le fichier";
    case EIO:
      return "Le disque n'arrive plus à lire ou à écrire";
    case EBADMSG:
      return "Le fichier est endommagé";
    case ESTALE:
      return "Un autre fichier a pris sa place";
    case EMFILE:
    case ENFILE:
      return "Trop de fichiers sont ouverts";
    case ENOMEM:
      return "Il n'y a plus de mémoire";
    case ETIMEDOUT:
      return "Personne ne répond";
    case EHOSTUNREACH:
    case ENETUNREACH:
      return "Le réseau ne mène pas à cette adresse";
    case EADDRNOTAVAIL:
      return "Cette adresse n'est pas celle de cette machine";
    default:
      return erreur.message();
  }
}

std::string RaisonSansChemin(const std::exception& erreur) {
  const auto* fichier = dynamic_cast<const std::filesystem::filesystem_error*>(&erreur);
  return fichier ? RaisonSysteme(fichier->code()) : erreur.what();
}
