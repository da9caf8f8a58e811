using Zorvik.Assets.Texts;

namespace Zorvik.Assets;

/// <summary>What the test drive says.</summary>
internal static class DriveTexts
{
    public static readonly GameText
        Title = new("", "Test drive", "Essai libre", "Probefahrt", "Prueba libre", "Giro di prova"),
        ChooseCar = new("", "Choose your car", "Choisissez votre voiture", "Wähle deinen Wagen", "Elige tu coche", "Scegli la tua auto"),
        Begin = new("", "Drive", "Conduire", "Fahren", "Conducir", "Guida"),
        Lap = new("", "Lap", "Tour", "Runde", "Vuelta", "Giro"),
        Last = new("", "Last", "Dernier", "Letzte", "Última", "Ultimo"),
        Gap = new("", "Gap", "Écart", "Abstand", "Diferencia", "Distacco"),
        Best = new("", "Best", "Meilleur", "Beste", "Mejor", "Migliore"),
        WrongWay = new("", "Wrong way", "Mauvais sens", "Falsche Richtung", "Sentido contrario", "Contromano"),
        BackOnTrack = new("", "Back on track", "De retour en piste", "Zurück auf der Strecke", "De vuelta a la pista", "Di nuovo in pista"),
        BestLap = new("", "Best lap", "Meilleur tour", "Bestzeit", "Mejor vuelta", "Giro migliore");

    public static readonly (string Keys, GameText Meaning)[] Controls =
    [
        ("W A S D", new("", "drive", "conduire", "fahren", "conducir", "guidare")),
        ("SPACE", new("", "hand brake", "frein à main", "Handbremse", "freno de mano", "freno a mano")),
        ("G, Q, E", new("", "shift yourself", "passer les vitesses", "selbst schalten", "cambiar a mano", "cambio manuale")),
        ("C, B", new("", "view, look back", "vue, regard arrière", "Ansicht, Blick zurück", "vista, mirar atrás", "vista, guarda indietro")),
        ("T", new("", "ghost on, off", "fantôme oui, non", "Geist an, aus", "fantasma sí, no", "fantasma sì, no")),
        ("R", new("", "back on track", "retour en piste", "zurück auf die Strecke", "volver a la pista", "torna in pista")),
        ("ESC", new("", "pause", "pause", "Pause", "pausa", "pausa")),
    ];
}
