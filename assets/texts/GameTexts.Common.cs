namespace Zorvik.Assets.Texts;

// Texts that many screens share.
internal static partial class GameTexts
{
    private static readonly GameText[] Common =
    [
        new("COMMON_LOCALIZED_LANGUAGE_NAME", "English", "Français", "Deutsch", "Español", "Italiano"),
        new("COMMON_GUEST", "Guest", "Invité", "Gast", "Invitado", "Ospite"),
        new("COMMON_PLAYER_NB", "Player %%playerNumber%%", "Joueur %%playerNumber%%", "Spieler %%playerNumber%%", "Jugador %%playerNumber%%", "Giocatore %%playerNumber%%"),
        new("COMMON_CANCEL", "Cancel", "Annuler", "Abbrechen", "Cancelar", "Annulla"),
        new("PURCHASE_FREE", "Free", "Gratuit", "Gratis", "Gratis", "Gratis"),
        new("COMMON_RETRY", "Retry", "Réessayer", "Erneut versuchen", "Reintentar", "Riprova"),
        new("COMMON_EASY_DIFFICULTY", "Easy", "Facile", "Leicht", "Fácil", "Facile"),
        new("COMMON_MEDIUM_DIFFICULTY", "Medium", "Moyen", "Mittel", "Media", "Media"),
        new("COMMON_HARD_DIFFICULTY", "Hard", "Difficile", "Schwer", "Difícil", "Difficile"),
        new("COMMON_GAME_MODE_DUEL", "Duel", "Duel", "Duell", "Duelo", "Duello"),
        new("COMMON_GAME_MODE_SINGLE", "Single race", "Course simple", "Einzelrennen", "Carrera individual", "Gara singola"),
        new("COMMON_GAME_MODE_QUALIFYING", "Qualifying", "Qualifications", "Qualifying", "Clasificación", "Qualifiche"),
        new("COMMON_GAME_MODE_RACESTART", "Race start", "Départ", "Rennstart", "Salida", "Partenza"),
        new("COMMON_GAME_MODE_OVERTAKING", "Overtaking", "Dépassement", "Überholen", "Adelantamiento", "Sorpasso"),
        new("COMMON_GAME_MODE_PITSTOP", "Pit stop", "Arrêt aux stands", "Boxenstopp", "Parada en boxes", "Pit stop"),
        new("COMMON_GAME_MODE_RACEFINISH", "Race finish", "Arrivée", "Rennende", "Final de carrera", "Finale di gara"),
        new("COMMON_NEXT", "Next", "Suivant", "Weiter", "Siguiente", "Avanti"),
        new("COMMON_PREVIOUS", "Previous", "Précédent", "Vorherige", "Anterior", "Precedente"),
        new("COMMON_BACK", "Back", "Retour", "Zurück", "Atrás", "Indietro"),
        new("COMMON_TRACK_TYPE_BALANCED", "Balanced", "Équilibré", "Ausgewogen", "Equilibrado", "Equilibrato"),
        new("COMMON_TRACK_TYPE_SPEED", "Speed", "Vitesse", "Tempo", "Velocidad", "Velocità"),
        new("COMMON_TRACK_TYPE_DOWNFORCE", "Downforce", "Appui", "Abtrieb", "Aerodinámica", "Carico"),
        new("RACE_OBJECTIVE_QUALIFYING", "Set the faster lap.", "Signez le meilleur tour.", "Fahre die schnellere Runde.",
            "Marca la vuelta más rápida.", "Fai il giro più veloce."),
        new("RACE_OBJECTIVE_RACESTART", "Reach the flag ahead of your rival.", "Franchissez l'arrivée devant votre rival.",
            "Sei vor deinem Gegner im Ziel.", "Llega a la meta antes que tu rival.", "Taglia il traguardo davanti al tuo rivale."),
        new("RACE_OBJECTIVE_OVERTAKING", "Reach the flag ahead of your rival.", "Franchissez l'arrivée devant votre rival.",
            "Sei vor deinem Gegner im Ziel.", "Llega a la meta antes que tu rival.", "Taglia il traguardo davanti al tuo rivale."),
        new("GAMEMODE_TIMEATTACK", "Time attack", "Contre-la-montre", "Zeitfahren", "Contrarreloj", "Prova a tempo"),
        new("GAMEMODE_CHECKPOINT", "Checkpoint", "Points de passage", "Checkpoint", "Puntos de control", "Checkpoint"),
        new("GAMEMODE_DERBY", "Derby", "Derby", "Derby", "Derbi", "Derby"),
        new("DAILYEVENT_RARITYCOMMON", "Common", "Commun", "Gewöhnlich", "Común", "Comune"),
        new("DAILYEVENT_RARITYUNCOMMON", "Uncommon", "Peu commun", "Ungewöhnlich", "Poco común", "Non comune"),
        new("DAILYEVENT_RARITYRARE", "Rare", "Rare", "Selten", "Raro", "Raro"),
        new("DAILYEVENT_RARITYEPIC", "Epic", "Épique", "Episch", "Épico", "Epico"),
        new("DAILYEVENT_RARITYLEGENDARY", "Legendary", "Légendaire", "Legendär", "Legendario", "Leggendario"),
        new("CASHSHOP_CONTENT_RESOURCEPOINTS", "Research points", "Points de recherche", "Forschungspunkte", "Puntos de investigación",
            "Punti ricerca"),
        new("CASHSHOP_CONTENT_KIVOCREDITS", "Tickets", "Tickets", "Tickets", "Tickets", "Ticket"),
    ];

    // Numbers, units and dates.
    private static readonly GameText[] Words =
    [
        new("ORDINAL_1", "st", "er", ".", ".º", "º"),
        new("ORDINAL_2", "nd", "e", ".", ".º", "º"),
        new("ORDINAL_3", "rd", "e", ".", ".º", "º"),
        new("ORDINAL_X1", "st", "e", ".", ".º", "º"),
        new("ORDINAL_X2", "nd", "e", ".", ".º", "º"),
        new("ORDINAL_X3", "rd", "e", ".", ".º", "º"),
        new("ORDINAL_OTHER", "th", "e", ".", ".º", "º"),
        new("UNIT_KPH", "km/h"),
        new("UNIT_MPH", "mph"),
        new("UNIT_METER", "m"),
        new("UNIT_SECOND", "s"),
        new("MENUSTATISTICS_SPEED_IU", "km/h"),
        new("MENUSTATISTICS_ACCELERATION", "s"),
        new("MENUSTATISTICS_BRAKE", "m"),
        new("TIME_DAYS_SHORT", "d", "j", "T", "d", "g"),
        new("TIME_HOURS_SHORT", "h"),
        new("TIME_MINUTES_SHORT", "min"),
        new("TIME_SECONDS_SHORT", "s"),
        new("TIME_DAYS_LONG", "days", "jours", "Tage", "días", "giorni"),
        new("TIME_HOURS_LONG", "hours", "heures", "Stunden", "horas", "ore"),
        new("TIME_MINUTES_LONG", "minutes", "minutes", "Minuten", "minutos", "minuti"),
        new("TIME_SECONDS_LONG", "seconds", "secondes", "Sekunden", "segundos", "secondi"),
        new("TIME_DAY", "day", "jour", "Tag", "día", "giorno"),
        new("MONTH_1", "January", "janvier", "Januar", "enero", "gennaio"),
        new("MONTH_2", "February", "février", "Februar", "febrero", "febbraio"),
        new("MONTH_3", "March", "mars", "März", "marzo", "marzo"),
        new("MONTH_4", "April", "avril", "April", "abril", "aprile"),
        new("MONTH_5", "May", "mai", "Mai", "mayo", "maggio"),
        new("MONTH_6", "June", "juin", "Juni", "junio", "giugno"),
        new("MONTH_7", "July", "juillet", "Juli", "julio", "luglio"),
        new("MONTH_8", "August", "août", "August", "agosto", "agosto"),
        new("MONTH_9", "September", "septembre", "September", "septiembre", "settembre"),
        new("MONTH_10", "October", "octobre", "Oktober", "octubre", "ottobre"),
        new("MONTH_11", "November", "novembre", "November", "noviembre", "novembre"),
        new("MONTH_12", "December", "décembre", "Dezember", "diciembre", "dicembre"),
    ];

    /// <summary>Random names for rivals, and for players without a nickname.</summary>
    private static readonly GameText[] Names =
    [
        .. new[]
        {
            "Amberlynx", "Bolide9", "Chicanery", "DriftOtter", "Elmtree", "FoxOnFire", "Gravelbed", "HotLapHanna", "IdleIvo", "JadeRocket",
            "Kerbling", "LateBraker", "Mistral", "NightOwl7", "OldTyres", "PitWallPia", "Quickstep", "RainDancer", "Slipstreamer", "Tarmac",
            "Undercut", "VelvetBrake", "WetLine", "Xylotrack", "YellowFlagg", "ZigZag", "AnnaLog", "BrakeBias", "CoolDown", "DeltaTime",
            "EightTenths", "FlatOutFred", "GripLoss", "HalfThrottle", "InLap", "JumpStart", "KneeDeep", "LiftAndCoast", "Marbles",
            "NoseCone",
            "OutLapOlga", "PushToPlay", "QuietEngine", "RookieRo", "SafetyFirst", "TwelveGears", "UpShift", "VentDuct", "WheelNut",
            "ZeroLift",
        }.Select(static (name, index) => new GameText($"NAMES_{index + 1:D2}", name)),
    ];
}
