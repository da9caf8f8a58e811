using MessageBoard;
using Zorvik.Assets.Texts;
using static MessageBoard.DialogButtonResult;

namespace Zorvik.Assets.Screens;

/// <summary>What players on one screen are told.</summary>
internal sealed class ArcadeDialogs : IScreenTexts
{
    private const string Title = "MENUMULTIPLAYER_TITLE";

    public static MessageBoardDialog[] All =>
    [
        Dialogs.Make("MENUMULTIPLAYER_CANTSTART", "MENUMULTIPLAYER_CANTSTART", [(Confirm, "COMMON_CONFIRM")], Title),
        Dialogs.Make("MENUMULTIPLAYER_MISSINGDEVICE", "MENUMULTIPLAYER_MISSINGDEVICE", [(Cancel, "COMMON_QUIT")], Title),
    ];

    public static GameText[] Texts =>
    [
        new(Title, "On one screen", "Sur un seul écran", "An einem Bildschirm", "En una pantalla", "Su uno schermo"),
        new("MENUMULTIPLAYER_CANTSTART", "This race can't start: it isn't there, or fewer than two players have a controller.",
            "Cette course ne peut pas commencer : elle n'existe pas, ou moins de deux joueurs ont une manette.",
            "Dieses Rennen kann nicht beginnen: Es fehlt, oder weniger als zwei Spieler haben einen Controller.",
            "Esta carrera no puede empezar: no existe, o menos de dos jugadores tienen mando.",
            "Questa gara non può iniziare: non c'è, o meno di due giocatori hanno un controller."),
        new("MENUMULTIPLAYER_MISSINGDEVICE", "A controller is missing. Plug it in to go on.\nStill here: %%devices%%",
            "Il manque une manette. Branchez-la pour continuer.\nToujours là : %%devices%%",
            "Ein Controller fehlt. Steck ihn ein, dann geht es weiter.\nNoch da: %%devices%%",
            "Falta un mando. Conéctalo para continuar.\nSiguen aquí: %%devices%%",
            "Manca un controller. Collegalo per continuare.\nAncora qui: %%devices%%"),
    ];
}
