using Zorvik.Assets.Texts;
using Zorvik.Inputs;

namespace Zorvik.Assets.Screens;

/// <summary>What the test drive says.</summary>
internal static class DriveTexts
{
    public static readonly GameText
        Title = new("", "Test drive", "Essai libre", "Probefahrt", "Prueba libre", "Giro di prova"),
        Race = new("", "Race", "Course", "Rennen", "Carrera", "Gara"),
        ChooseCar = new("", "Choose your car", "Choisissez votre voiture", "Wähle deinen Wagen", "Elige tu coche", "Scegli la tua auto"),
        Begin = new("", "Drive", "Conduire", "Fahren", "Conducir", "Guida"),
        Lap = new("", "Lap", "Tour", "Runde", "Vuelta", "Giro"),
        Last = new("", "Last", "Dernier", "Letzte", "Última", "Ultimo"),
        Gap = new("", "Gap", "Écart", "Abstand", "Diferencia", "Distacco"),
        Best = new("", "Best", "Meilleur", "Beste", "Mejor", "Migliore"),
        WrongWay = new("", "Wrong way", "Mauvais sens", "Falsche Richtung", "Sentido contrario", "Contromano"),
        BackOnTrack = new("", "Back on track", "De retour en piste", "Zurück auf der Strecke", "De vuelta a la pista", "Di nuovo in pista"),
        BestLap = new("", "Best lap", "Meilleur tour", "Bestzeit", "Mejor vuelta", "Giro migliore"),
        QuickStart = new("", "Quick start", "Départ éclair", "Blitzstart", "Salida rápida", "Partenza lampo"),
        Finish = new("", "Finish", "Arrivée", "Im Ziel", "Meta", "Traguardo"),
        Result = new("", "Result", "Résultat", "Ergebnis", "Resultado", "Risultato"),
        RaceTime = new("", "Race time", "Temps de course", "Rennzeit", "Tiempo de carrera", "Tempo di gara"),
        RaceAgain = new("", "Race again", "Recommencer", "Noch einmal", "Correr de nuevo", "Corri di nuovo"),
        MainMenu = new("", "Main menu", "Menu principal", "Hauptmenü", "Menú principal", "Menu principale");

    public static readonly (InputActionType[] Actions, GameText Meaning)[] Controls =
    [
        ([InputActionType.Accel, InputActionType.SteerLeft, InputActionType.Brake, InputActionType.SteerRight],
            new("", "drive", "conduire", "fahren", "conducir", "guidare")),
        ([InputActionType.Handbrake], new("", "hand brake", "frein à main", "Handbremse", "freno de mano", "freno a mano")),
        ([InputActionType.GearBoxMode, InputActionType.ShiftDown, InputActionType.ShiftUp],
            new("", "shift yourself", "passer les vitesses", "selbst schalten", "cambiar a mano", "cambio manuale")),
        ([InputActionType.ChangeCam, InputActionType.RearCam],
            new("", "view, look back", "vue, regard arrière", "Ansicht, Blick zurück", "vista, mirar atrás", "vista, guarda indietro")),
        ([InputActionType.BackOnTrack], new("", "back on track", "retour en piste", "zurück auf die Strecke", "volver a la pista", "torna in pista")),
        ([InputActionType.Pause], new("", "pause", "pause", "Pause", "pausa", "pausa")),
    ];
}
