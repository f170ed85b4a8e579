#pragma once

#include <cstddef>
#include <optional>
#include <string_view>
#include <variant>
#include <vector>

// A request header as the client sent it. Every view points into the bytes that were read.
struct TRequeteHttp {
  std::string_view Methode;
  std::string_view Chemin;                // still escaped, without the query string
  std::string_view Parametres;            // the query string: what follows "?"
  std::string_view Version;               // "HTTP/1.0" when it is missing or has another form than "HTTP/1.1"
  std::vector<std::string_view> Entetes;  // the header lines

  std::size_t Taille = 0;         // of the whole header, its empty line included
  std::size_t LongueurCorps = 0;  // announced by the client
  bool KeepAlive = false;

  // Value of the first header of that name, in any letter case, without the blanks around it; empty when absent.
  std::string_view Entete(std::string_view nom) const;
  std::optional<std::string_view> DernierEntete(std::string_view nom) const;
};

// The empty line that ends the header has not come yet. With more bytes, the reading may go on from `reprise`.
struct TEnteteIncomplet {
  std::size_t reprise;
};

// A request after which nobody can tell where the next one begins: it is refused and the connection closed.
enum class TypeRefusRequete { BadRequest, LengthRequired, RequestEntityTooLarge, RequestUriTooLong };

using TLectureRequete = std::variant<TEnteteIncomplet, TRequeteHttp, TypeRefusRequete>;

// Reads the request that stands at the beginning of `octets`. Lines may end with LF alone.
TLectureRequete LireRequete(std::string_view octets, std::size_t reprise = 0);
