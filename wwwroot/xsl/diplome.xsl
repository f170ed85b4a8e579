<?xml version="1.0" encoding="UTF-8"?>
<!-- An exported list of classes: each name leads to a timetable. -->
<xsl:stylesheet version="1.0" xmlns:xsl="http://www.w3.org/1999/XSL/Transform">
  <xsl:output method="html" encoding="UTF-8"/>
  <xsl:template match="/LISTE">
    <html lang="fr">
      <head>
        <title>Promotions</title>
        <meta name="viewport" content="width=device-width, initial-scale=1"/>
        <link rel="stylesheet" href="/css/ObjetMessageInformatif-62945.css"/>
      </head>
      <body>
        <main>
          <h1>Promotions</h1>
          <ul>
            <xsl:for-each select="DIPLOME">
              <li><a href="{IDENTIFIANTCORMALEX}"><xsl:value-of select="CODE"/><xsl:text> </xsl:text><xsl:value-of select="MATIERE"/></a></li>
            </xsl:for-each>
          </ul>
        </main>
      </body>
    </html>
  </xsl:template>
</xsl:stylesheet>
