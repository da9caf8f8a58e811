namespace Zorvik.Assets.Texts;

// Loading screens and the first steps.
internal static partial class GameTexts
{
    private static readonly GameText[] Screens =
    [
        new("MENU_LOADINGRESOURCES", "Loading…", "Chargement…", "Wird geladen …", "Cargando…", "Caricamento…"),
        new("PAUSE_TITLE", "Pause", "Pause", "Pause", "Pausa", "Pausa"),
        new("PAUSE_RESUME", "Drive on", "Reprendre", "Weiterfahren", "Continuar", "Continua"),
        new("PAUSE_RETRY", "Start again", "Recommencer", "Neu beginnen", "Volver a empezar", "Ricomincia"),
        new("OPTIONS_LANGUAGE", "Language", "Langue", "Sprache", "Idioma", "Lingua"),
        new("SAVE_EXPLANATORY",
            "This game saves by itself. Don't quit while the save symbol is shown.",
            "Ce jeu sauvegarde automatiquement. Ne quittez pas tant que l'icône de sauvegarde est affichée.",
            "Dieses Spiel speichert automatisch. Beende es nicht, solange das Speichersymbol zu sehen ist.",
            "Este juego se guarda automáticamente. No salgas mientras se muestre el icono de guardado.",
            "Questo gioco salva automaticamente. Non uscire finché è visibile l'icona di salvataggio."),
        new("EULA_TITLE", "Terms of use", "Conditions d'utilisation", "Nutzungsbedingungen", "Condiciones de uso", "Condizioni d'uso"),
        new("EULA_ACCEPT", "Accept", "Accepter", "Annehmen", "Aceptar", "Accetta"),
        new("EULA_TEXT_1",
            "This game is made for fun. Play fair, treat other drivers with respect, and don't change the game to gain an advantage over them.",
            "Ce jeu est fait pour s'amuser. Jouez franc jeu, respectez les autres pilotes et ne modifiez pas le jeu pour prendre l'avantage sur eux.",
            "Dieses Spiel soll Spaß machen. Spiele fair, achte andere Fahrer und verändere das Spiel nicht, um dir einen Vorteil zu verschaffen.",
            "Este juego está hecho para divertirse. Juega limpio, respeta a los demás pilotos y no modifiques el juego para sacar ventaja.",
            "Questo gioco è fatto per divertirsi. Gioca lealmente, rispetta gli altri piloti e non modificare il gioco per trarne vantaggio."),
        new("EULA_TEXT_2",
            "Your progress is kept on our servers together with your nickname. You can have it deleted at any time: write to our support.",
            "Votre progression est conservée sur nos serveurs avec votre pseudonyme. Vous pouvez la faire supprimer à tout moment en écrivant à notre support.",
            "Dein Fortschritt liegt mit deinem Spitznamen auf unseren Servern. Du kannst ihn jederzeit löschen lassen: Schreibe unserem Support.",
            "Tu progreso se guarda en nuestros servidores junto con tu apodo. Puedes pedir que se elimine en cualquier momento: escribe a nuestro soporte.",
            "I tuoi progressi sono conservati sui nostri server insieme al tuo soprannome. Puoi farli cancellare in qualsiasi momento: scrivi al nostro supporto."),
        new("TIP_BRAKE", "Brake in a straight line, then turn in.", "Freinez en ligne droite, puis tournez.",
            "Bremse geradeaus und lenke dann ein.",
            "Frena en línea recta y luego gira.", "Frena in rettilineo, poi sterza."),
        new("TIP_SLIPSTREAM", "Close behind another car you meet less air and gain speed.",
            "Juste derrière une autre voiture, l'air freine moins et vous gagnez en vitesse.",
            "Dicht hinter einem anderen Auto bremst dich weniger Luft, und du wirst schneller.",
            "Justo detrás de otro coche hay menos aire y ganas velocidad.",
            "Subito dietro un'altra auto trovi meno aria e guadagni velocità."),
        new("TIP_EXIT", "A slow way in and a fast way out win the corner.", "Entrer lentement et ressortir vite, voilà un bon virage.",
            "Langsam hinein und schnell heraus: So gewinnst du die Kurve.", "Entrar despacio y salir rápido: así se gana la curva.",
            "Entrare piano e uscire forte: così si vince la curva."),
    ];
}
