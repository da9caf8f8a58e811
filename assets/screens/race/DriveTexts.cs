using Zorvik.Assets.Texts;
using Zorvik.Inputs;

namespace Zorvik.Assets.Screens;

/// <summary>Texts that are shown during and after a drive.</summary>
internal static class DriveTexts
{
    public static readonly GameText Lap = new("", "Lap", "Tour", "Runde", "Vuelta", "Giro");
    public static readonly GameText Last = new("", "Last", "Dernier", "Letzte", "Última", "Ultimo");
    public static readonly GameText Gap = new("", "Gap to best", "Au meilleur", "Zur Bestzeit", "A la mejor", "Dalla migliore");
    public static readonly GameText Best = new("", "Best", "Meilleur", "Beste", "Mejor", "Migliore");
    public static readonly GameText BestLap = new("", "Best lap", "Meilleur tour", "Bestzeit", "Mejor vuelta", "Giro migliore");
    public static readonly GameText Result = new("", "Result", "Résultat", "Ergebnis", "Resultado", "Risultato");
    public static readonly GameText RaceAgain = new("", "Race again", "Recommencer", "Noch einmal", "Correr de nuevo", "Corri di nuovo");

    private static readonly GameText _drive = new("", "drive", "conduire", "fahren", "conducir", "guidare");
    private static readonly GameText _handbrake = new("", "handbrake", "frein à main", "Handbremse", "freno de mano", "freno a mano");
    private static readonly GameText _gears = new(
        "",
        "manual gears",
        "boîte manuelle",
        "selbst schalten",
        "cambiar a mano",
        "cambio manuale"
    );

    private static readonly GameText _view = new(
        "",
        "change view, look back",
        "vue, regard arrière",
        "Ansicht, Blick zurück",
        "vista, mirar atrás",
        "vista, guarda indietro"
    );

    private static readonly GameText _reset = new(
        "",
        "reset to track",
        "retour en piste",
        "zurück auf die Strecke",
        "volver a la pista",
        "torna in pista"
    );

    private static readonly GameText _pause = new("", "pause", "pause", "Pause", "pausa", "pausa");

    public static readonly (InputActionType[] Actions, GameText Meaning)[] Controls =
    [
        ([InputActionType.Accel, InputActionType.SteerLeft, InputActionType.Brake, InputActionType.SteerRight], _drive),
        ([InputActionType.Handbrake], _handbrake),
        ([InputActionType.GearBoxMode, InputActionType.ShiftDown, InputActionType.ShiftUp], _gears),
        ([InputActionType.ChangeCam, InputActionType.RearCam], _view),
        ([InputActionType.BackOnTrack], _reset),
        ([InputActionType.Pause], _pause),
    ];
}
