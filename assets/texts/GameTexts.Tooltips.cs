namespace Zorvik.Assets.Texts;

// What the main menu explains.
internal static partial class GameTexts
{
    private static readonly GameText[] Tooltips =
    [
        new("TOOLTIP_RESEARCHPOINTS", "Research points buy new parts and upgrades.", "Les points de recherche servent à acheter et améliorer des pièces.",
            "Mit Forschungspunkten bekommst du neue Teile und Verbesserungen.", "Con los puntos de investigación consigues piezas y mejoras.",
            "Con i punti ricerca ottieni nuovi pezzi e miglioramenti."),
        new("TOOLTIP_KIVOCREDITS", "Kivo Credits buy cars, liveries and time.", "Les crédits Kivo achètent des voitures, des livrées et du temps.",
            "Mit Kivo-Credits bekommst du Autos, Lackierungen und Zeit.", "Con los créditos Kivo compras coches, decoraciones y tiempo.",
            "Con i crediti Kivo compri auto, livree e tempo."),
        new("TOOLTIP_CUPPOINTS", "Win duels to earn cups and climb to the next league.", "Gagnez des duels pour obtenir des coupes et monter de ligue.",
            "Gewinne Duelle, sammle Pokale und steige in die nächste Liga auf.", "Gana duelos para conseguir copas y subir de liga.",
            "Vinci i duelli per ottenere coppe e salire di lega."),
        new("TOOLTIP_PERFORMANCE", "The higher the index, the faster the car.", "Plus l'indice est élevé, plus la voiture est rapide.",
            "Je höher der Index, desto schneller das Auto.", "Cuanto más alto es el índice, más rápido es el coche.", "Più alto è l'indice, più veloce è l'auto."),
        new("TOOLTIP_BRAKINGASSIST", "Brakes for you before corners.", "Freine à votre place avant les virages.", "Bremst für dich vor Kurven.",
            "Frena por ti antes de las curvas.", "Frena per te prima delle curve."),
        new("TOOLTIP_STEERINGASSIST", "Helps you to follow the ideal line.", "Vous aide à suivre la trajectoire idéale.", "Hilft dir, die Ideallinie zu halten.",
            "Te ayuda a seguir la trazada ideal.", "Ti aiuta a seguire la traiettoria ideale."),
        new("TOOLTIP_STABILITYASSIST", "Keeps the car from spinning.", "Empêche la voiture de partir en tête-à-queue.", "Verhindert, dass sich das Auto dreht.",
            "Evita que el coche haga trompos.", "Evita che l'auto vada in testacoda."),
        new("TOOLTIP_STEERINGSENSITIVITY", "How strongly the car answers to your steering.", "La force avec laquelle la voiture réagit à la direction.",
            "Wie stark das Auto auf dein Lenken reagiert.", "Con cuánta fuerza responde el coche a la dirección.", "Quanto l'auto risponde allo sterzo."),
        new("TOOLTIP_EXPERIENCEPOINTS", "Every race brings experience, and experience brings levels.", "Chaque course rapporte de l'expérience, et l'expérience des niveaux.",
            "Jedes Rennen bringt Erfahrung, und Erfahrung bringt Stufen.", "Cada carrera da experiencia, y la experiencia da niveles.",
            "Ogni gara dà esperienza, e l'esperienza dà livelli."),
        new("TOOLTIP_RNDPOWER", "More power for the straights.", "Plus de puissance dans les lignes droites.", "Mehr Leistung auf den Geraden.",
            "Más potencia en las rectas.", "Più potenza nei rettilinei."),
        new("TOOLTIP_RNDAERO", "More grip in fast corners.", "Plus d'adhérence dans les virages rapides.", "Mehr Haftung in schnellen Kurven.",
            "Más agarre en las curvas rápidas.", "Più aderenza nelle curve veloci."),
        new("TOOLTIP_RNDLIGHTWEIGHT", "A lighter car is faster everywhere.", "Une voiture plus légère est plus rapide partout.", "Ein leichteres Auto ist überall schneller.",
            "Un coche más ligero es más rápido en todas partes.", "Un'auto più leggera è più veloce ovunque."),
        new("TOOLTIP_RNDHANDLING", "The car turns in more willingly.", "La voiture tourne plus volontiers.", "Das Auto lenkt williger ein.",
            "El coche gira con más facilidad.", "L'auto sterza più volentieri."),
        new("TOOLTIP_RNDBRAKING", "Shorter braking distances.", "Des distances de freinage plus courtes.", "Kürzere Bremswege.", "Distancias de frenado más cortas.",
            "Spazi di frenata più brevi."),
        new("TOOLTIP_GPEVENTLEAGUE", "You meet rivals of your own league.", "Vous affrontez des rivaux de votre ligue.", "Du triffst auf Gegner deiner Liga.",
            "Te enfrentas a rivales de tu liga.", "Affronti rivali della tua lega."),
        new("TOOLTIP_ASSISTANCEMODE", "Choose how much the car helps you.", "Choisissez à quel point la voiture vous aide.", "Wähle, wie sehr dir das Auto hilft.",
            "Elige cuánto te ayuda el coche.", "Scegli quanto ti aiuta l'auto."),
        new("TOOLTIP_CONFIRM", "Confirm your choice.", "Confirmez votre choix.", "Bestätige deine Wahl.", "Confirma tu elección.", "Conferma la tua scelta."),
    ];
}
