namespace Zorvik.Assets.Texts;

// Texts of the settings.
internal static partial class GameTexts
{
    private static readonly GameText[] Options =
    [
        new("COMMON_OPTION_ON", "On", "Activé", "An", "Sí", "Attivo"),
        new("COMMON_OPTION_OFF", "Off", "Désactivé", "Aus", "No", "Spento"),
        new("OPTIONS_PREFERENCES", "Sound & display", "Son et image", "Ton & Bild", "Sonido e imagen", "Audio e video"),
        new("OPTIONS_HELP", "Help", "Aide", "Hilfe", "Ayuda", "Aiuto"),
        new("OPTIONS_NEWS", "What's new", "Nouveautés", "Neuigkeiten", "Novedades", "Novità"),
        new("OPTIONS_CREDITS", "Credits", "Crédits", "Mitwirkende", "Créditos", "Riconoscimenti"),
        new("OPTIONS_SOUND", "Sound", "Son", "Ton", "Sonido", "Audio"),
        new("OPTIONS_SOUNDS", "Effects", "Bruitages", "Geräusche", "Efectos", "Effetti"),
        new("OPTIONS_VIEW", "Display", "Affichage", "Anzeige", "Imagen", "Schermo"),
        new("OPTIONS_GRAPHICS", "Graphics", "Graphismes", "Grafik", "Gráficos", "Grafica"),
        new("OPTIONS_GRAPHICS_AutomaticOrDefault", "Automatic", "Automatiques", "Automatisch", "Automáticos", "Automatica"),
        new("OPTIONS_GRAPHICS_Low", "Low", "Bas", "Niedrig", "Bajos", "Bassa"),
        new("OPTIONS_GRAPHICS_Medium", "Medium", "Moyens", "Mittel", "Medios", "Media"),
        new("OPTIONS_GRAPHICS_High", "High", "Élevés", "Hoch", "Altos", "Alta"),
        new("OPTIONS_GRAPHICS_VeryHigh", "Very high", "Très élevés", "Sehr hoch", "Muy altos", "Molto alta"),
        new(
            "OPTIONS_ANALYTICS",
            "Record gameplay data",
            "Données de jeu",
            "Spieldaten aufzeichnen",
            "Datos de juego",
            "Registra dati di gioco"
        ),
        new("OPTIONS_ACCOUNTS", "Accounts", "Comptes", "Konten", "Cuentas", "Account"),
        new("MENUOPTIONS_SOCIAL_NOT_CONNECTED", "Not connected", "Non connecté", "Nicht verbunden", "No conectado", "Non collegato"),
        new(
            "SOCIAL_DISCONNECTION",
            "Your account is no longer linked to %%socialNetwork%%.",
            "Votre compte n'est plus lié à %%socialNetwork%%.",
            "Dein Konto ist nicht mehr mit %%socialNetwork%% verbunden.",
            "Tu cuenta ya no está vinculada a %%socialNetwork%%.",
            "Il tuo account non è più collegato a %%socialNetwork%%."
        ),
        new("MENUOPTIONS_ASSISTANCE_ARGUMENT_OFF", "Off", "Aucune", "Aus", "Nada", "Niente"),
        new("MENUOPTIONS_ASSISTANCE_ARGUMENT_LOW", "Low", "Faible", "Wenig", "Poca", "Poco"),
        new("MENUOPTIONS_ASSISTANCE_ARGUMENT_MEDIUM", "Medium", "Moyenne", "Mittel", "Media", "Medio"),
        new("MENUOPTIONS_ASSISTANCE_ARGUMENT_HIGH", "High", "Forte", "Viel", "Mucha", "Molto"),
        new("MENUOPTIONS_ASSISTANCE_ARGUMENT_FULL", "Full", "Totale", "Voll", "Total", "Totale"),
        new(
            "ASSISTANCES_DEFAULT",
            "Restore the default driving aids?",
            "Rétablir les aides par défaut ?",
            "Standard-Fahrhilfen wiederherstellen?",
            "¿Restablecer las ayudas por defecto?",
            "Ripristinare gli aiuti predefiniti?"
        ),
        new("AIDS_MODE", "Driving aids", "Aides", "Fahrhilfen", "Ayudas", "Aiuti"),
        new("AIDS_MODE_CUSTOM", "Custom", "Sur mesure", "Eigene", "A medida", "Su misura"),
        new("AIDS_MODE_VETERAN", "Minimal", "Minimales", "Wenige", "Pocas", "Pochi"),
        new("AIDS_MODE_EXPERT", "Light", "Légères", "Einige", "Algunas", "Alcuni"),
        new("AIDS_MODE_PRO", "Strong", "Fortes", "Viele", "Muchas", "Molti"),
        new("AIDS_MODE_NOVICE", "Full", "Toutes", "Alle", "Todas", "Tutti"),
        new(
            "AIDS_ABOUT_CUSTOM",
            "Set each aid yourself.",
            "Vous réglez chaque aide vous-même.",
            "Du stellst jede Hilfe selbst ein.",
            "Tú decides cuánto hace cada ayuda.",
            "Decidi tu quanto fa ogni aiuto."
        ),
        new(
            "AIDS_ABOUT_VETERAN",
            "Just a little help with slides. The rest is up to you.",
            "Seules les glissades sont un peu adoucies. Le reste vous revient.",
            "Nur Rutscher werden etwas gemildert. Der Rest liegt bei dir.",
            "Solo se suavizan un poco los derrapes. El resto depende de ti.",
            "Solo le sbandate sono un po' attenuate. Il resto tocca a te."
        ),
        new(
            "AIDS_ABOUT_EXPERT",
            "A little help with braking and slides.",
            "Un peu d'aide au freinage et contre les glissades.",
            "Etwas Hilfe beim Bremsen und gegen das Rutschen.",
            "Un poco de ayuda al frenar y contra los derrapes.",
            "Un po' di aiuto in frenata e contro le sbandate."
        ),
        new(
            "AIDS_ABOUT_PRO",
            "The car helps you brake and catches most slides.",
            "La voiture aide à freiner et rattrape la plupart des glissades.",
            "Das Auto hilft beim Bremsen und fängt die meisten Rutscher ab.",
            "El coche ayuda a frenar y corrige casi todos los derrapes.",
            "L'auto aiuta a frenare e corregge quasi tutte le sbandate."
        ),
        new(
            "AIDS_ABOUT_NOVICE",
            "For your first races: the car brakes with you and barely slides.",
            "Pour vos premières courses : la voiture freine avec vous et glisse à peine.",
            "Für die ersten Rennen: Das Auto bremst mit und rutscht kaum.",
            "Para tus primeras carreras: el coche frena contigo y apenas derrapa.",
            "Per le tue prime gare: l'auto frena con te e sbanda appena."
        ),
        new("AIDS_BRAKES", "Braking", "Freinage", "Bremsen", "Frenada", "Frenata"),
        new("AIDS_STABILITY", "Stability", "Stabilité", "Stabilität", "Estabilidad", "Stabilità"),
        new("AIDS_STEERING", "Steering", "Direction", "Lenkung", "Dirección", "Sterzo"),
        new(
            "AIDS_BRAKES_ABOUT",
            "Slows you down in time for corners.",
            "Vous ralentit à temps avant les virages.",
            "Bremst dich rechtzeitig vor den Kurven.",
            "Te frena a tiempo antes de las curvas.",
            "Ti rallenta in tempo prima delle curve."
        ),
        new(
            "AIDS_STABILITY_ABOUT",
            "Catches slides before you lose the car.",
            "Rattrape la voiture avant qu'elle ne glisse.",
            "Fängt das Auto ab, bevor es ausbricht.",
            "Sujeta el coche antes de que derrape.",
            "Riprende l'auto prima che sbandi."
        ),
        new(
            "AIDS_STEERING_ABOUT",
            "Steers a little towards the racing line.",
            "Dirige un peu vers la trajectoire idéale.",
            "Lenkt ein wenig zur Ideallinie.",
            "Gira un poco hacia la trazada.",
            "Sterza un po' verso la traiettoria."
        ),
        new(
            "AIDS_HEED_CARS",
            "Brake for other cars",
            "Freiner derrière les autres",
            "Für andere bremsen",
            "Frenar por otros coches",
            "Frena per gli altri"
        ),
        new(
            "AIDS_HEED_CARS_ABOUT",
            "The braking aid also reacts to the cars ahead of you.",
            "L'aide au freinage tient aussi compte des voitures devant vous.",
            "Die Bremshilfe achtet auch auf die Autos vor dir.",
            "La ayuda al frenar también tiene en cuenta los coches de delante.",
            "L'aiuto in frenata tiene conto anche delle auto davanti a te."
        ),
        new(
            "AIDS_SENSITIVITY",
            "Steering sensitivity",
            "Sensibilité du volant",
            "Lenkempfindlichkeit",
            "Sensibilidad del volante",
            "Sensibilità dello sterzo"
        ),
        new(
            "AIDS_SENSITIVITY_ABOUT",
            "How quickly the wheel follows your keys, stick or mouse.",
            "La vitesse à laquelle le volant suit vos touches, le stick ou la souris.",
            "Wie schnell das Lenkrad Tasten, Stick oder Maus folgt.",
            "Con qué rapidez sigue el volante a tus teclas, el stick o el ratón.",
            "Quanto in fretta il volante segue i tasti, lo stick o il mouse."
        ),
        new("AIDS_SENSITIVITY_CALMEST", "Very low", "Très faible", "Sehr niedrig", "Muy baja", "Molto bassa"),
        new("AIDS_SENSITIVITY_CALM", "Low", "Faible", "Niedrig", "Baja", "Bassa"),
        new("AIDS_SENSITIVITY_USUAL", "Normal", "Normale", "Normal", "Normal", "Normale"),
        new("AIDS_SENSITIVITY_QUICK", "High", "Élevée", "Hoch", "Alta", "Alta"),
        new("AIDS_SENSITIVITY_QUICKEST", "Very high", "Très élevée", "Sehr hoch", "Muy alta", "Molto alta"),
        new("LINE_RISING", "3D arrows", "Flèches en relief", "3D-Pfeile", "Flechas en relieve", "Frecce in rilievo"),
        new("LINE_FLAT", "Flat arrows", "Flèches au sol", "Flache Pfeile", "Flechas planas", "Frecce piatte"),
        new("LINE_PLAIN", "One colour", "Une couleur", "Eine Farbe", "Un solo color", "Un solo colore"),
        new(
            "LINE_ABOUT",
            "Green: throttle. Red: brake.",
            "Vert : accélérez. Rouge : freinez.",
            "Grün: Gas. Rot: Bremse.",
            "Verde: acelera. Rojo: frena.",
            "Verde: accelera. Rosso: frena."
        ),
        new("TOUCH_STEERING", "Steering", "Direction", "Lenkung", "Dirección", "Sterzo"),
        new("TOUCH_THROTTLE", "Throttle", "Accélérateur", "Gas", "Acelerador", "Acceleratore"),
        new(
            "TOUCH_OTHER_DEVICES",
            "Gamepad and keys take priority",
            "Manette et clavier prioritaires",
            "Vorrang für Gamepad und Tasten",
            "Prioridad a mando y teclas",
            "Priorità a gamepad e tasti"
        ),
        new("TOUCH_TILT", "Tilt", "Incliner l'appareil", "Gerät neigen", "Inclinar el aparato", "Inclina il dispositivo"),
        new("TOUCH_ARROWS", "Arrows", "Flèches", "Pfeile", "Flechas", "Frecce"),
        new(
            "TOUCH_WHEEL",
            "On-screen wheel",
            "Volant à l'écran",
            "Lenkrad auf dem Bildschirm",
            "Volante en pantalla",
            "Volante sullo schermo"
        ),
        new("TOUCH_AUTOMATIC", "Automatic", "Automatique", "Automatisch", "Automático", "Automatico"),
        new("TOUCH_MANUAL", "Manual", "Manuel", "Manuell", "Manual", "Manuale"),
        new(
            "TOUCH_AUTOMATIC_LEFT",
            "Automatic, pedals on the left",
            "Automatique, pédales à gauche",
            "Automatisch, Pedale links",
            "Automático, pedales a la izquierda",
            "Automatico, pedali a sinistra"
        ),
        new(
            "TOUCH_AUTOMATIC_RIGHT",
            "Automatic, pedals on the right",
            "Automatique, pédales à droite",
            "Automatisch, Pedale rechts",
            "Automático, pedales a la derecha",
            "Automatico, pedali a destra"
        ),
        new(
            "TOUCH_MANUAL_LEFT",
            "Manual, pedals on the left",
            "Manuel, pédales à gauche",
            "Manuell, Pedale links",
            "Manual, pedales a la izquierda",
            "Manuale, pedali a sinistra"
        ),
        new(
            "TOUCH_MANUAL_RIGHT",
            "Manual, pedals on the right",
            "Manuel, pédales à droite",
            "Manuell, Pedale rechts",
            "Manual, pedales a la derecha",
            "Manuale, pedali a destra"
        ),
    ];
}
