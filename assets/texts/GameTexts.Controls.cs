namespace Zorvik.Assets.Texts;

// Texts for the controls, and the names of keys.
internal static partial class GameTexts
{
    private static readonly GameText[] Controls =
    [
        new("CONTROLS_TITLE", "Controls", "Commandes", "Steuerung", "Controles", "Comandi"),
        new("CONTROLS_KEYS", "Keyboard", "Clavier", "Tastatur", "Teclado", "Tastiera"),
        new("CONTROLS_GAMEPAD", "Gamepad", "Manette", "Gamepad", "Mando", "Gamepad"),
        new("CONTROLS_RESET", "Defaults", "Par défaut", "Standard", "Por defecto", "Predefiniti"),
        new(
            "CONTROLS_DEFAULT",
            "Restore the default controls?",
            "Rétablir les commandes par défaut ?",
            "Standardsteuerung wiederherstellen?",
            "¿Restablecer los controles por defecto?",
            "Ripristinare i comandi predefiniti?"
        ),
        new(
            "CONTROLS_HINT",
            "Select a control to change it.",
            "Choisissez une commande pour la modifier.",
            "Wähle ein Feld, um es zu ändern.",
            "Elige un campo para cambiarlo.",
            "Scegli un campo per cambiarlo."
        ),
        new(
            "CONTROLS_PRESS_KEY",
            "Press a new key, or Esc to cancel.",
            "Appuyez sur la nouvelle touche. Échap pour annuler.",
            "Drücke die neue Taste. Mit Esc brichst du ab.",
            "Pulsa la nueva tecla, o Esc para cancelar.",
            "Premi il nuovo tasto, oppure Esc per annullare."
        ),
        new(
            "CONTROLS_PRESS_BUTTON",
            "Press a button on the gamepad, or wait 5 seconds to cancel.",
            "Appuyez sur un bouton de la manette. Attendez 5 secondes pour annuler.",
            "Drücke eine Taste am Gamepad. Zum Abbrechen warte 5 Sekunden.",
            "Pulsa un botón del mando. Espera 5 segundos para cancelar.",
            "Premi un pulsante del gamepad. Aspetta 5 secondi per annullare."
        ),
        new(
            "CONTROLS_LAST",
            "You can't race without that one. Assign another one to its action first.",
            "Sans elle, impossible de courir : remplacez-la d'abord.",
            "Ohne sie kannst du nicht fahren. Belege ihre Aktion erst neu.",
            "Sin esa no se puede correr. Asigna antes otra a su acción.",
            "Senza quello non si corre. Assegna prima un altro alla sua azione."
        ),
        new(
            "CONTROLS_MOUSE",
            "You can drive with the mouse, too: left button for throttle, right button for brakes, and move it to steer.",
            "On peut aussi conduire à la souris : bouton gauche pour accélérer, bouton droit pour freiner, et déplacez-la pour tourner.",
            "Auch mit der Maus kannst du fahren: links für Gas, rechts für die Bremse, und zum Lenken bewegst du sie.",
            "También puedes conducir con el ratón: botón izquierdo para acelerar, derecho para frenar, y muévelo para girar.",
            "Puoi guidare anche con il mouse: tasto sinistro per accelerare, destro per frenare, e muovilo per sterzare."
        ),
        new("CONTROL_ACCEL", "Throttle", "Accélérer", "Gas", "Acelerar", "Acceleratore"),
        new("CONTROL_BRAKE", "Brake / reverse", "Freiner, reculer", "Bremse, rückwärts", "Frenar, marcha atrás", "Freno, retromarcia"),
        new("CONTROL_STEERLEFT", "Steer left", "Tourner à gauche", "Nach links", "Girar a la izquierda", "Sterza a sinistra"),
        new("CONTROL_STEERRIGHT", "Steer right", "Tourner à droite", "Nach rechts", "Girar a la derecha", "Sterza a destra"),
        new("CONTROL_HANDBRAKE", "Handbrake", "Frein à main", "Handbremse", "Freno de mano", "Freno a mano"),
        new("CONTROL_CLUTCH", "Clutch / DRS", "Embrayage / DRS", "Kupplung / DRS", "Embrague / DRS", "Frizione / DRS"),
        new("CONTROL_SHIFTUP", "Shift up", "Rapport supérieur", "Hochschalten", "Subir marcha", "Marcia su"),
        new("CONTROL_SHIFTDOWN", "Shift down", "Rapport inférieur", "Herunterschalten", "Bajar marcha", "Marcia giù"),
        new("CONTROL_GEARBOXMODE", "Auto gears on/off", "Boîte automatique", "Automatik an/aus", "Cambio automático", "Cambio automatico"),
        new("CONTROL_CHANGECAM", "Change view", "Changer de vue", "Ansicht wechseln", "Cambiar vista", "Cambia vista"),
        new("CONTROL_REARCAM", "Look back", "Regarder derrière", "Zurückblicken", "Mirar atrás", "Guarda indietro"),
        new("CONTROL_BACKONTRACK", "Reset to track", "Retour en piste", "Zurück auf die Strecke", "Volver a la pista", "Torna in pista"),
        new("CONTROL_PAUSE", "Pause", "Pause", "Pause", "Pausa", "Pausa"),
        new("KEY_SPACE", "Space", "Espace", "Leertaste", "Espacio", "Spazio"),
        new("KEY_RETURN", "Enter", "Entrée", "Enter", "Intro", "Invio"),
        new("KEY_BACKSPACE", "Backspace", "Retour arr.", "Rücktaste", "Retroceso", "Backspace"),
        new("KEY_LEFTSHIFT", "Left Shift", "Maj gauche", "Shift links", "Mayús izq.", "Maiusc sx"),
        new("KEY_RIGHTSHIFT", "Right Shift", "Maj droite", "Shift rechts", "Mayús der.", "Maiusc dx"),
        new("KEY_LEFTCONTROL", "Left Ctrl", "Ctrl gauche", "Strg links", "Ctrl izq.", "Ctrl sx"),
        new("KEY_RIGHTCONTROL", "Right Ctrl", "Ctrl droite", "Strg rechts", "Ctrl der.", "Ctrl dx"),
        new("KEY_LEFTALT", "Left Alt", "Alt gauche", "Alt links", "Alt izq.", "Alt sx"),
        new("KEY_RIGHTALT", "Right Alt", "Alt Gr", "Alt Gr", "Alt Gr", "Alt Gr"),
        new("KEY_INSERT", "Insert", "Inser", "Einfg", "Insert", "Ins"),
        new("KEY_DELETE", "Delete", "Suppr", "Entf", "Supr", "Canc"),
        new("KEY_HOME", "Home", "Début", "Pos1", "Inicio", "Home"),
        new("KEY_END", "End", "Fin", "Ende", "Fin", "Fine"),
        new("KEY_PAGEUP", "Page Up", "Page préc.", "Bild auf", "Re Pág", "Pag su"),
        new("KEY_PAGEDOWN", "Page Down", "Page suiv.", "Bild ab", "Av Pág", "Pag giù"),
        new("KEY_CAPSLOCK", "Caps Lock", "Verr. Maj", "Feststell", "Bloq Mayús", "Bloc Maiusc"),
        new("KEY_PRINT", "Print", "Impr. écran", "Druck", "Impr Pant", "Stamp"),
    ];
}
