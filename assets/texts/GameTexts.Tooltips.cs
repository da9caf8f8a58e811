namespace Zorvik.Assets.Texts;

// Explanations in the main menu.
internal static partial class GameTexts
{
    private static readonly GameText[] Tooltips =
    [
        new(
            "TOOLTIP_RESEARCHPOINTS",
            "Spend research points on new parts and upgrades.",
            "Les points de recherche servent à acheter et à améliorer des pièces.",
            "Mit Forschungspunkten bekommst du neue Teile und Verbesserungen.",
            "Con los puntos de investigación consigues piezas y mejoras.",
            "Con i punti ricerca ottieni nuovi pezzi e miglioramenti."
        ),
        new(
            "TOOLTIP_KIVOCREDITS",
            "Spend tickets on cars and liveries, or to save time.",
            "Les tickets permettent d'acheter des voitures et des livrées, ou de gagner du temps.",
            "Mit Tickets kaufst du Autos und Lackierungen oder sparst Zeit.",
            "Con los tickets compras coches y decoraciones o ahorras tiempo.",
            "Con i ticket compri auto e livree o risparmi tempo."
        ),
        new(
            "TOOLTIP_CUPPOINTS",
            "Win duels to earn cups and climb to the next league.",
            "Gagnez des duels pour obtenir des coupes et monter de ligue.",
            "Gewinne Duelle, sammle Pokale und steige in die nächste Liga auf.",
            "Gana duelos para conseguir copas y subir de liga.",
            "Vinci i duelli per ottenere coppe e salire di lega."
        ),
        new(
            "TOOLTIP_PERFORMANCE",
            "The higher the rating, the faster the car.",
            "Plus la performance est élevée, plus la voiture est rapide.",
            "Je höher die Stärke, desto schneller das Auto.",
            "A mayor rendimiento, más rápido es el coche.",
            "Più alte sono le prestazioni, più veloce è l'auto."
        ),
        new(
            "TOOLTIP_BRAKINGASSIST",
            "Brakes for you before corners.",
            "Freine à votre place avant les virages.",
            "Bremst für dich vor Kurven.",
            "Frena por ti antes de las curvas.",
            "Frena per te prima delle curve."
        ),
        new(
            "TOOLTIP_STEERINGASSIST",
            "Helps you follow the racing line.",
            "Vous aide à suivre la trajectoire idéale.",
            "Hilft dir, die Ideallinie zu halten.",
            "Te ayuda a seguir la trazada ideal.",
            "Ti aiuta a seguire la traiettoria ideale."
        ),
        new(
            "TOOLTIP_STABILITYASSIST",
            "Keeps the car from spinning.",
            "Empêche la voiture de partir en tête-à-queue.",
            "Verhindert, dass sich das Auto dreht.",
            "Evita que el coche haga trompos.",
            "Evita che l'auto vada in testacoda."
        ),
        new(
            "TOOLTIP_STEERINGSENSITIVITY",
            "How sharply the car responds to your steering.",
            "La vivacité avec laquelle la voiture répond au volant.",
            "Wie direkt das Auto auf dein Lenken reagiert.",
            "Con qué rapidez responde el coche al volante.",
            "Con quanta prontezza l'auto risponde allo sterzo."
        ),
        new(
            "TOOLTIP_EXPERIENCEPOINTS",
            "Every race earns experience, and experience raises your level.",
            "Chaque course rapporte de l'expérience, et l'expérience fait monter de niveau.",
            "Jedes Rennen bringt Erfahrung, und mit Erfahrung steigst du auf.",
            "Cada carrera te da experiencia, y con ella subes de nivel.",
            "Ogni gara ti dà esperienza, e con l'esperienza sali di livello."
        ),
        new(
            "TOOLTIP_RNDPOWER",
            "More power for the straights.",
            "Plus de puissance dans les lignes droites.",
            "Mehr Leistung auf den Geraden.",
            "Más potencia en las rectas.",
            "Più potenza nei rettilinei."
        ),
        new(
            "TOOLTIP_RNDAERO",
            "More grip in fast corners.",
            "Plus d'adhérence dans les virages rapides.",
            "Mehr Haftung in schnellen Kurven.",
            "Más agarre en las curvas rápidas.",
            "Più aderenza nelle curve veloci."
        ),
        new(
            "TOOLTIP_RNDLIGHTWEIGHT",
            "A lighter car is faster everywhere.",
            "Une voiture plus légère est plus rapide partout.",
            "Ein leichteres Auto ist überall schneller.",
            "Un coche más ligero es más rápido en todas partes.",
            "Un'auto più leggera è più veloce ovunque."
        ),
        new(
            "TOOLTIP_RNDHANDLING",
            "The car turns in more sharply.",
            "La voiture s'inscrit mieux dans les virages.",
            "Das Auto lenkt williger ein.",
            "El coche entra mejor en las curvas.",
            "L'auto si inserisce meglio in curva."
        ),
        new(
            "TOOLTIP_RNDBRAKING",
            "Shorter braking distances.",
            "Des distances de freinage plus courtes.",
            "Kürzere Bremswege.",
            "Distancias de frenado más cortas.",
            "Spazi di frenata più brevi."
        ),
        new(
            "TOOLTIP_GPEVENTLEAGUE",
            "You race against rivals from your own league.",
            "Vous affrontez des rivaux de votre ligue.",
            "Du triffst auf Gegner deiner Liga.",
            "Te enfrentas a rivales de tu liga.",
            "Affronti rivali della tua lega."
        ),
        new(
            "TOOLTIP_ASSISTANCEMODE",
            "Choose how much the car helps you.",
            "Choisissez à quel point la voiture vous aide.",
            "Wähle, wie sehr dir das Auto hilft.",
            "Elige cuánto te ayuda el coche.",
            "Scegli quanto ti aiuta l'auto."
        ),
        new(
            "TOOLTIP_CONFIRM",
            "Confirm your choice.",
            "Confirmez votre choix.",
            "Bestätige deine Wahl.",
            "Confirma tu elección.",
            "Conferma la tua scelta."
        ),
    ];
}
