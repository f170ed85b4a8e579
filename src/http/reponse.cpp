/*
 * Fills in the status, headers and body of an HTTP response. The methods named after a status go
 * through DefinirStatut, whose longer form also writes a small HTML page as the body. The caching
 * methods set only headers and can be combined with a status. Since most methods return the
 * response, calls can be chained, but order counts: DefinirStatut drops the stream and the
 * charset, so these have to be set after it.
 */
#include "http/reponse.h"

#include <fmt/format.h>

#include "types/temps/dates.h"

TReponseHttp::TReponseHttp(bool keepAlive) : Connexion(keepAlive ? "Keep-Alive" : "Close") {
  Ok();
  // After the status, because DefinirStatut clears the charset.
  Charset = "UTF-8";
  NonCachable();
}

TReponseHttp& TReponseHttp::NonCachable() {
  Pragma = "no-cache";
  CacheControl = "no-cache";
  return *this;
}

// Stronger than NonCachable: "no-store" forbids keeping a copy at all. Expires lies in 2001,
// before Date, so that a cache which goes by dates alone finds the response already out of date.
TReponseHttp& TReponseHttp::NonCachableEtendu() {
  Pragma = "no-cache";
  CacheControl = "no-store, no-cache, must-revalidate";
  Date = Maintenant();
  Expires = EncoderDate({2001, 1, 1, 11, 11, 11, 11});
  return *this;
}

// Takes back what NonCachable set, which the constructor applies to each new response. Expires
// stays as it is, which the overload with a date relies on.
TReponseHttp& TReponseHttp::Cachable() {
  Pragma.clear();
  CacheControl.clear();
  return *this;
}

TReponseHttp& TReponseHttp::Cachable(TDateTime expiration) {
  Expires = expiration;
  return Cachable();
}

// Without the reset, an error decided after a file was attached would still carry that file. Corps
// is left alone, so the caller chooses between a page, through the overload below, and nothing,
// through SansCorps.
TReponseHttp& TReponseHttp::DefinirStatut(Cardinal code, std::string_view description) {
  Statut = code;
  Description = description;
  CorpsStream.reset();
  Charset.clear();
  return *this;
}

// The description serves as both title and heading. detailHtml goes in as markup, so plain text
// has to pass through EnReferencesHtml first.
TReponseHttp& TReponseHttp::DefinirStatut(Cardinal code, std::string_view description, std::string_view detailHtml) {
  Corps = fmt::format("<HTML><HEAD><TITLE>{0}</TITLE></HEAD><BODY><H1>{0}</H1>{1}<P></BODY></HTML>", description,
                      detailHtml);
  return DefinirStatut(code, description);
}

TReponseHttp& TReponseHttp::SansCorps(Cardinal code, std::string_view description) {
  Corps.clear();
  return DefinirStatut(code, description);
}

TReponseHttp& TReponseHttp::MultipleChoices() {
  return DefinirStatut(300, "Multiple Choices", "The requested URI refers to more than one resource.");
}
// This and the other redirections set the status and the page, not the target: the caller has to
// give the new address as well, or the client has nowhere to go.
TReponseHttp& TReponseHttp::MovedPermanently() {
  return DefinirStatut(301, "Moved Permanently",
                       "The requested resource has been assigned a new permanent address (URI).");
}
TReponseHttp& TReponseHttp::MovedTemporarily() {
  return DefinirStatut(302, "Moved Temporarily", "The requested resource resides temporarily under a different URI.");
}
// The client follows a 303 with a GET whatever method it used before, which suits the answer to a
// posted form. With 307 it repeats the same method and body.
TReponseHttp& TReponseHttp::SeeOther() {
  return DefinirStatut(303, "See Other",
                       "The requested URI can be found at a different URI (specified in the Location header) and "
                       "should be retrieved by a GET on that resource.");
}
TReponseHttp& TReponseHttp::UseProxy() {
  return DefinirStatut(305, "Use Proxy",
                       "The requested URI must be accessed through the proxy in the Location header.");
}
// HTTP keeps 306 reserved and no longer uses it.
TReponseHttp& TReponseHttp::SwitchProxy() { return DefinirStatut(306, "Switch Proxy", "Switch Proxy"); }
TReponseHttp& TReponseHttp::TemporaryRedirect() {
  return DefinirStatut(307, "Temporary Redirect", "Temporary Redirect");
}

TReponseHttp& TReponseHttp::BadRequest() {
  return DefinirStatut(400, "Bad Request",
                       "The HTTP request could not be understood by the server due to malformed syntax.");
}
// A 401 has to name the scheme by which the client should identify itself, hence the parameter.
TReponseHttp& TReponseHttp::Unauthorized(std::string_view methode) {
  Authentification = methode;
  return DefinirStatut(401, "Unauthorized", "The request requires user authentication.");
}
TReponseHttp& TReponseHttp::Forbidden() {
  return DefinirStatut(403, "Forbidden", "The HTTP server understood the request, but is refusing to fulfill it.");
}
TReponseHttp& TReponseHttp::NotFound() {
  return DefinirStatut(404, "Not Found",
                       "The server has not found anything matching the requested address (URI) ( not found ).");
}
// HTTP expects the permitted methods in an Allow header, which is left to the caller.
TReponseHttp& TReponseHttp::MethodNotAllowed() {
  return DefinirStatut(405, "Method Not Allowed",
                       "This code is given with the Allow header and indicates that the method used by the client is "
                       "not supported for this URI.");
}
TReponseHttp& TReponseHttp::NotAcceptable() {
  return DefinirStatut(406, "Not Acceptable",
                       "The URI specified by the client exists, but not in a format preferred by the client.");
}
// Unlike Unauthorized, it takes no scheme and leaves Authentification unchanged.
TReponseHttp& TReponseHttp::ProxyAuthenticationRequired() {
  return DefinirStatut(407, "Proxy Authentication Required",
                       "The proxy server needs to authorize the request before forwarding it.");
}
TReponseHttp& TReponseHttp::Conflict() {
  return DefinirStatut(409, "Conflict",
                       "This code indicates that the request conflicts with another request or with the server's "
                       "configuration.");
}
TReponseHttp& TReponseHttp::LengthRequired() {
  return DefinirStatut(411, "Length Required",
                       "The server will not accept the request without a Content-Length header supplied in the "
                       "request.");
}
// Meant for conditions such as If-Match. An If-Modified-Since that finds nothing new leads to a
// 304 instead.
TReponseHttp& TReponseHttp::PreconditionFailed() {
  return DefinirStatut(412, "Precondition Failed",
                       "The condition specified by one or more If... headers in the request evaluated to false.");
}
TReponseHttp& TReponseHttp::RequestEntityTooLarge() {
  return DefinirStatut(413, "Request Entity Too Large",
                       "The server will not process the request because its entity body is too large.");
}
TReponseHttp& TReponseHttp::RequestUriTooLong() {
  return DefinirStatut(414, "Request-URI Too Long",
                       "The server will not process the request because its request URI is too large.");
}
TReponseHttp& TReponseHttp::UnsupportedMediaType() {
  return DefinirStatut(415, "Unsupported Media Type",
                       "The server will not process the request because its entity body is in an unsupported format.");
}
TReponseHttp& TReponseHttp::RequestedRangeUnsatisfiable() {
  return DefinirStatut(416, "Requested range unsatifiable",
                       "The server will not process the request because the requested range is invalid.");
}
TReponseHttp& TReponseHttp::ExpectationFailed() {
  return DefinirStatut(417, "Expectation failed", "The behavior expected for the server is not supported.");
}

// The message is plain text and is escaped, while the fixed part keeps its <BR> as markup. The
// joined string is a temporary that lives until DefinirStatut returns, long enough for its text to
// be copied into Corps.
TReponseHttp& TReponseHttp::InternalServerError(std::string_view message) {
  return DefinirStatut(500, "Internal Server Error",
                       "The HTTP server encountered an unexpected condition which prevented it from fulfilling the "
                       "request.<BR>" +
                           EnReferencesHtml(message));
}
TReponseHttp& TReponseHttp::NotImplemented() {
  return DefinirStatut(501, "Not Implemented",
                       "The HTTP server does not support the functionality required to fulfill the request.");
}
TReponseHttp& TReponseHttp::ServiceUnavailable() {
  return DefinirStatut(503, "Service Unavailable",
                       "The HTTP server is currently unable to handle the request due to a temporary overloading or "
                       "maintenance of the server.");
}
TReponseHttp& TReponseHttp::HttpVersionNotSupported() {
  return DefinirStatut(505, "HTTP Version not supported",
                       "The server will not support the HTTP protocol version used in the request.");
}

// Makes plain text fit for HTML content and for quoted attributes, by writing special characters
// as numeric references: "<a>" becomes "&#60;a&#62;", and a line feed "&#10;".
std::string EnReferencesHtml(std::string_view texte) {
  std::string resultat;
  resultat.reserve(texte.size());
  for (const char c : texte) {
    // The cast matters where char is signed: the bytes of "é" in UTF-8, C3 A9, would be negative,
    // hence below the space, and come out as references with a minus sign. As unsigned values they
    // are copied unchanged.
    const bool special =
        static_cast<unsigned char>(c) < ' ' || std::string_view("\"'\\<>&\x7F").find(c) != std::string_view::npos;
    if (special) {
      // Special characters all lie below 128, so the number is not negative.
      fmt::format_to(std::back_inserter(resultat), "&#{};", static_cast<int>(c));
    } else {
      resultat += c;
    }
  }
  return resultat;
}
