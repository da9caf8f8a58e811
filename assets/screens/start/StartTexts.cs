using Zorvik.Assets.Texts;

namespace Zorvik.Assets.Screens;

/// <summary>Texts of the first scene, which are needed before any catalog is loaded.</summary>
internal static class StartTexts
{
    public static readonly GameText Continue = new("", "Try again", "Réessayer", "Erneut versuchen", "Reintentar", "Riprova");

    public static readonly GameText Prefetched = new(
        "",
        "All files are ready. Getting the game started.",
        "Tous les fichiers sont là. Le jeu se prépare.",
        "Alle Dateien sind da. Das Spiel wird vorbereitet.",
        "Todos los archivos están listos. El juego se está preparando.",
        "Tutti i file sono pronti. Il gioco si sta preparando."
    );

    public static readonly GameText NoRoomTitle = new(
        "",
        "No space left",
        "Espace insuffisant",
        "Kein Speicherplatz",
        "Sin espacio",
        "Spazio esaurito"
    );

    public static readonly GameText NoRoom = new(
        "",
        "The game can't save: there's no space left on this device. Please delete something you no longer need.",
        "Le jeu ne peut pas enregistrer : il n'y a plus de place sur cet appareil. Supprimez ce dont vous n'avez plus besoin.",
        "Das Spiel kann nicht speichern: Auf diesem Gerät ist kein Platz mehr. Bitte lösche etwas, das du nicht mehr brauchst.",
        "El juego no puede guardar: no queda espacio en este dispositivo. Elimina algo que ya no necesites.",
        "Il gioco non può salvare: non c'è più spazio su questo dispositivo. Elimina qualcosa che non ti serve più."
    );

    public static readonly GameText ForbiddenTitle = new(
        "",
        "Access denied",
        "Accès refusé",
        "Zugriff verweigert",
        "Acceso denegado",
        "Accesso negato"
    );

    public static readonly GameText Forbidden = new(
        "",
        "The game isn't allowed to write to its own folder. Please allow it in your system settings.",
        "Le jeu n'a pas le droit d'écrire dans son propre dossier. Autorisez-le dans les réglages de votre système.",
        "Das Spiel darf nicht in seinen eigenen Ordner schreiben. Bitte erlaube es in den Einstellungen deines Systems.",
        "El juego no puede escribir en su propia carpeta. Permítelo en los ajustes del sistema.",
        "Il gioco non può scrivere nella propria cartella. Consentilo nelle impostazioni del sistema."
    );

    public static readonly GameText BrokenTitle = new(
        "",
        "The game can't start",
        "Le jeu ne peut pas démarrer",
        "Das Spiel startet nicht",
        "El juego no puede iniciarse",
        "Il gioco non si avvia"
    );

    public static readonly GameText Broken = new(
        "",
        "Part of the game couldn't be loaded. If this happens again, please reinstall it.",
        "Une partie du jeu n'a pas pu être chargée. Si cela se reproduit, réinstallez-le.",
        "Ein Teil des Spiels konnte nicht geladen werden. Wenn das wieder geschieht, installiere es bitte neu.",
        "No se ha podido cargar una parte del juego. Si vuelve a ocurrir, instálalo de nuevo.",
        "Una parte del gioco non è stata caricata. Se succede di nuovo, reinstallalo."
    );
}
