// Shown while a space loads: the page calls it before each of its files, when it has no body yet.
var GMessageInformatifChargement = {
  Progresser: function (AUrl) {}
};
