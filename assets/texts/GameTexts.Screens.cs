namespace Zorvik.Assets.Texts;

// Texts of loading screens, the first start, the pause menu and the settings.
internal static partial class GameTexts
{
    private static readonly GameText[] Screens =
    [
        new("MENU_LOADINGRESOURCES", "Loading…", "Chargement…", "Wird geladen …", "Cargando…", "Caricamento…"),
        new(
            "MENU_GENERATETRACK",
            "Building the track…",
            "Construction du circuit…",
            "Die Strecke wird gebaut …",
            "Construyendo el circuito…",
            "Costruzione del circuito…"
        ),
        new("PAUSE_TITLE", "Pause", "Pause", "Pause", "Pausa", "Pausa"),
        new("PAUSE_RESUME", "Resume", "Reprendre", "Weiterfahren", "Continuar", "Continua"),
        new("PAUSE_RETRY", "Restart", "Recommencer", "Neu starten", "Volver a empezar", "Ricomincia"),
        new("PAUSE_PARAMETERS", "Settings", "Réglages", "Einstellungen", "Ajustes", "Impostazioni"),
        new("PAUSE_MAIN_MENU", "Main menu", "Menu principal", "Hauptmenü", "Menú principal", "Menu principale"),
        new("MENU_RACE", "Race", "En piste", "Rennen fahren", "Correr", "In pista"),
        new("OPTIONS_SPEED_UNIT", "Speed units", "Vitesse", "Geschwindigkeit", "Velocidad", "Velocità"),
        new("OPTIONS_RACING_LINE", "Racing line", "Trajectoire", "Ideallinie", "Trazada", "Traiettoria"),
        new("OPTIONS_DRIVER_NAMES", "Driver names", "Noms", "Namen", "Nombres", "Nomi"),
        new("OPTIONS_BATTERY_SAVING", "Save battery", "Économie d'énergie", "Akku schonen", "Ahorrar batería", "Risparmio energia"),
        new("OPTIONS_VIBRATION", "Vibration", "Vibration", "Vibration", "Vibración", "Vibrazione"),
        new("OPTIONS_AIDS", "Driving aids", "Aides", "Fahrhilfen", "Ayudas", "Aiuti"),
        new("OPTIONS_FULL_SCREEN", "Full screen", "Plein écran", "Vollbild", "Pantalla completa", "Schermo intero"),
        new("RACE_SKIP_FILM", "Skip", "Passer", "Überspringen", "Saltar", "Salta"),
        new("OPTIONS_MUSIC", "Music", "Musique", "Musik", "Música", "Musica"),
        new("OPTIONS_DEFAULT_VOLUMES", "Full volume", "Volume maximal", "Volle Lautstärke", "Volumen máximo", "Volume massimo"),
        new(
            "OPTION_AUDIO_DEFAULT",
            "Set music and all sounds back to full volume?",
            "Remettre la musique et tous les sons au volume maximal ?",
            "Musik und alle Töne wieder auf volle Lautstärke stellen?",
            "¿Volver a poner la música y todos los sonidos al volumen máximo?",
            "Riportare la musica e tutti i suoni al volume massimo?"
        ),
        new("OPTIONS_RACE_SOUNDS", "Race sounds", "Sons de course", "Renngeräusche", "Sonidos de carrera", "Suoni di gara"),
        new("OPTIONS_MENU_SOUNDS", "Menu sounds", "Sons des menus", "Menütöne", "Sonidos del menú", "Suoni dei menu"),
        new("LOADING_TRACK_TYPE", "Track type", "Type", "Typ", "Tipo", "Tipo"),
        new("LOADING_LENGTH", "Length", "Longueur", "Länge", "Longitud", "Lunghezza"),
        new("LOADING_TURNS", "Turns", "Virages", "Kurven", "Curvas", "Curve"),
        new("LOADING_BEST_LAP", "Your best lap", "Votre meilleur tour", "Deine Bestzeit", "Tu mejor vuelta", "Il tuo giro migliore"),
        new(
            "LOADING_TOP_SPEED",
            "Your top speed",
            "Votre vitesse de pointe",
            "Dein Spitzentempo",
            "Tu velocidad máxima",
            "La tua velocità massima"
        ),
        new("LOADING_LAPS", "Laps", "Tours", "Runden", "Vueltas", "Giri"),
        new("LOADING_DIFFICULTY", "Difficulty", "Difficulté", "Schwierigkeit", "Dificultad", "Difficoltà"),
        new("LOADING_CUPS", "Cups", "Coupes", "Pokale", "Copas", "Coppe"),
        new("LOADING_SAFETY", "Safety", "Sécurité", "Sicherheit", "Seguridad", "Sicurezza"),
        new("GPEVENTS_PRACTICE_SERIES_SESSION_X", "Practice", "Essais libres", "Training", "Entrenamiento", "Prove libere"),
        new("GPEVENTS_SERIES_TYPE_QUALIF", "Qualifying", "Qualifications", "Qualifying", "Clasificación", "Qualifiche"),
        new(
            "GPEVENTS_SERIES_TYPE_RACE_START",
            "Race: opening laps",
            "Course : les premiers tours",
            "Rennen: die ersten Runden",
            "Carrera: las primeras vueltas",
            "Gara: i primi giri"
        ),
        new(
            "GPEVENTS_SERIES_TYPE_RACE_END",
            "Race: final laps",
            "Course : les derniers tours",
            "Rennen: die letzten Runden",
            "Carrera: las últimas vueltas",
            "Gara: gli ultimi giri"
        ),
        new("LOADING_TUTORIAL", "First steps", "Premiers pas", "Erste Schritte", "Primeros pasos", "Primi passi"),
        new("LOADING_TUTORIAL_STEP", "Race %%count%%", "Course %%count%%", "Rennen %%count%%", "Carrera %%count%%", "Gara %%count%%"),
        new(
            "MESSAGE_TITLE",
            "A message for you",
            "Un message pour vous",
            "Eine Nachricht für dich",
            "Un mensaje para ti",
            "Un messaggio per te"
        ),
        new(
            "MESSAGE_BODY",
            "There is news from the paddock.",
            "Il y a du nouveau dans le paddock.",
            "Es gibt Neues aus dem Fahrerlager.",
            "Hay novedades en el paddock.",
            "Ci sono novità dal paddock."
        ),
        new("MESSAGE_OPEN", "Read more", "En savoir plus", "Mehr erfahren", "Leer más", "Scopri di più"),
        new("MESSAGE_CLOSE", "Close", "Fermer", "Schließen", "Cerrar", "Chiudi"),
        new("EULA_READ_ALL", "Full terms", "Texte complet", "Alle Bedingungen", "Texto completo", "Testo completo"),
        new("EULA_PRIVACY", "Privacy", "Confidentialité", "Datenschutz", "Privacidad", "Privacy"),
        new("OPTIONS_LANGUAGE", "Language", "Langue", "Sprache", "Idioma", "Lingua"),
        new(
            "SAVE_EXPLANATORY",
            "This game saves automatically. Don't quit while the save icon is showing.",
            "Ce jeu sauvegarde automatiquement. Ne quittez pas tant que l'icône de sauvegarde est affichée.",
            "Dieses Spiel speichert automatisch. Beende es nicht, solange das Speichersymbol zu sehen ist.",
            "Este juego se guarda automáticamente. No salgas mientras se muestre el icono de guardado.",
            "Questo gioco salva automaticamente. Non uscire finché è visibile l'icona di salvataggio."
        ),
        new(
            "RND_DECKRESET",
            "The rules for parts have changed, so all parts have been removed from your car. Choose a new setup.",
            "Les règles des pièces ont changé : toutes ont été retirées de votre voiture. Choisissez une nouvelle configuration.",
            "Die Regeln für Teile haben sich geändert, daher wurden alle aus deinem Auto genommen. Stell dir ein neues Setup zusammen.",
            "Las reglas de las piezas han cambiado y se han quitado todas las de tu coche. Elige de nuevo cuáles montar.",
            "Le regole dei pezzi sono cambiate, perciò sono stati tolti tutti dalla tua auto. Scegli di nuovo che cosa montare."
        ),
        new(
            "PLAYER_RESTORED",
            "Your saved game was damaged and has been restored. Some recent progress may be missing.",
            "Votre sauvegarde était endommagée et a été restaurée. Vos derniers progrès peuvent manquer.",
            "Dein Spielstand war beschädigt und wurde wiederhergestellt. Dein letzter Fortschritt kann fehlen.",
            "Tu partida guardada estaba dañada y se ha restaurado. Puede que falte tu último progreso.",
            "Il tuo salvataggio era danneggiato ed è stato ripristinato. Gli ultimi progressi potrebbero mancare."
        ),
        new(
            "DUEL_LEFT",
            "Your last duel was cut short and counts as a defeat. Cups lost: %%cups%%.",
            "Votre dernier duel a été interrompu et compte comme une défaite. Coupes perdues : %%cups%%.",
            "Dein letztes Duell wurde abgebrochen und zählt als Niederlage. Verlorene Pokale: %%cups%%.",
            "Tu último duelo se interrumpió a la mitad. Cuenta como perdido. Copas perdidas: %%cups%%.",
            "Il tuo ultimo duello si è interrotto a metà. Conta come perso. Coppe perse: %%cups%%."
        ),
        new("EULA_TITLE", "Terms of use", "Conditions d'utilisation", "Nutzungsbedingungen", "Condiciones de uso", "Condizioni d'uso"),
        new("EULA_ACCEPT", "Accept", "Accepter", "Akzeptieren", "Aceptar", "Accetta"),
        new(
            "EULA_TEXT_1",
            "This game is made for fun. Play fair, respect other drivers, and don't modify the game to gain an advantage.",
            "Ce jeu est fait pour s'amuser. Jouez franc jeu, respectez les autres pilotes et ne modifiez pas le jeu pour prendre l'avantage sur eux.",
            "Dieses Spiel soll Spaß machen. Spiele fair, respektiere andere Fahrer und verändere das Spiel nicht, um dir einen Vorteil zu verschaffen.",
            "Este juego está hecho para divertirse. Juega limpio, respeta a los demás pilotos y no modifiques el juego para sacar ventaja.",
            "Questo gioco è fatto per divertirsi. Gioca lealmente, rispetta gli altri piloti e non modificare il gioco per trarne vantaggio."
        ),
        new(
            "EULA_TEXT_2",
            "Your progress and your nickname are stored on this computer, or on the host's if you join someone else's game. They can be deleted there at any time.",
            "Votre progression et votre pseudo sont conservés sur cet ordinateur, ou sur celui de l'hôte dont vous rejoignez la partie. Ils peuvent y être effacés à tout moment.",
            "Dein Fortschritt und dein Spitzname liegen auf diesem Computer oder auf dem des Gastgebers, bei dem du mitspielst. Dort können sie jederzeit gelöscht werden.",
            "Tu progreso y tu apodo se guardan en este ordenador, o en el del anfitrión en cuya partida entras. Allí se pueden borrar en cualquier momento.",
            "I tuoi progressi e il tuo nickname sono conservati su questo computer, o su quello dell'host nella cui partita entri. Lì si possono cancellare in qualsiasi momento."
        ),
    ];
}
