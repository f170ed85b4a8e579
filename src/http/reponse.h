#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "http/contenu.h"
#include "plateforme/types.h"

// The answer to one request while it is being built. An empty text or a null date leaves its header line out.
class TReponseHttp {
 public:
  explicit TReponseHttp(bool keepAlive);  // 200, an HTML page that must not be kept

  Cardinal Statut;
  std::string Description;

  std::string Corps;                          // the body, unless CorpsStream is there
  std::shared_ptr<TContenuHttp> CorpsStream;  // a file or a body kept from earlier answers

  std::string TypeMime = "text/html";
  std::string Charset;
  std::string Boundary;
  std::string Disposition;
  std::string Pragma;
  std::string CacheControl;
  std::string Connexion;
  std::string ConnexionProxy;
  std::string Authentification;
  std::string Cadres;             // who may show it within his page, as X-Frame-Options tells it; empty: everybody
  std::string Ouvreurs;           // who may lead on its window after opening it, see Cross-Origin-Opener-Policy
  std::string FormatCompression;  // set by the server
  TDateTime LastModified;
  TDateTime Date;
  TDateTime Expires;

  // A handler that needs something slow sets it and composes nothing: it is called again once the work is done.
  std::optional<TTravailLong> Travail;

  TReponseHttp& NonCachable();
  TReponseHttp& NonCachableEtendu();  // for old proxies too
  TReponseHttp& Cachable();
  TReponseHttp& Cachable(TDateTime expiration);

  // Statuses. The last one called counts. Those with a text replace the body by a page that shows it.
  TReponseHttp& Continue() { return SansCorps(100, "Continue"); }
  TReponseHttp& SwitchingProtocols() { return SansCorps(101, "Switching Protocols"); }

  TReponseHttp& Ok() { return DefinirStatut(200, "OK"); }
  TReponseHttp& Created() { return DefinirStatut(201, "Created"); }
  TReponseHttp& Accepted() { return DefinirStatut(202, "Accepted"); }
  TReponseHttp& NonAuthoritative() { return DefinirStatut(203, "Non-Authoritative Information"); }
  TReponseHttp& NoContent() { return SansCorps(204, "No Content"); }
  TReponseHttp& ResetContent() { return DefinirStatut(205, "Reset Content"); }
  TReponseHttp& PartialContent() { return DefinirStatut(206, "Partial Content"); }

  TReponseHttp& MultipleChoices();
  TReponseHttp& MovedPermanently();
  TReponseHttp& MovedTemporarily();
  TReponseHttp& SeeOther();
  TReponseHttp& NotModified() { return SansCorps(304, "Not Modified"); }
  TReponseHttp& UseProxy();
  TReponseHttp& SwitchProxy();
  TReponseHttp& TemporaryRedirect();

  TReponseHttp& BadRequest();
  TReponseHttp& Unauthorized(std::string_view methode);
  TReponseHttp& Forbidden();
  TReponseHttp& NotFound();
  TReponseHttp& MethodNotAllowed();
  TReponseHttp& NotAcceptable();
  TReponseHttp& ProxyAuthenticationRequired();
  TReponseHttp& Conflict();
  TReponseHttp& LengthRequired();
  TReponseHttp& PreconditionFailed();
  TReponseHttp& RequestEntityTooLarge();
  TReponseHttp& RequestUriTooLong();
  TReponseHttp& UnsupportedMediaType();
  TReponseHttp& RequestedRangeUnsatisfiable();
  TReponseHttp& ExpectationFailed();

  TReponseHttp& InternalServerError(std::string_view message);  // shown as text, whatever it holds
  TReponseHttp& NotImplemented();
  TReponseHttp& ServiceUnavailable();
  TReponseHttp& HttpVersionNotSupported();

  TReponseHttp& DefinirStatut(Cardinal code, std::string_view description);
  TReponseHttp& DefinirStatut(Cardinal code, std::string_view description, std::string_view detailHtml);

 private:
  TReponseHttp& SansCorps(Cardinal code, std::string_view description);
};

// Writes what HTML or a script would take for its own (quotes, "\", "<", ">", "&", controls) as character references.
std::string EnReferencesHtml(std::string_view texte);

// The header block: status line, header lines in the order that old clients were tested with, empty line.
// `taille` is that of the body as it is sent.
std::string ComposerEntete(std::string_view version, const TReponseHttp& reponse, std::uint64_t taille);

// Dates of headers: "Mon, 01 Jan 2001 11:11:11", in local time, without a zone.
std::string DateHttp(TDateTime date);
std::optional<TDateTime> LireDateHttp(std::string_view texte);  // nothing when there is no such date
