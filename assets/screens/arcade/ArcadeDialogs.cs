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
        Dialogs.Make("MENUMULTIPLAYER_MISSINGDEVICE", "MENUMULTIPLAYER_MISSINGDEVICE", [(Cancel, "COMMON_QUIT")], Title),
    ];

    public static GameText[] Texts =>
    [
        new(Title, "On one screen", "Sur un seul écran", "An einem Bildschirm", "En una pantalla", "Su uno schermo"),
        new("MENUMULTIPLAYER_MISSINGDEVICE", "A controller is missing. Plug it in to go on.\nStill here: %%devices%%",
            "Il manque une manette. Branchez-la pour continuer.\nToujours là : %%devices%%",
            "Ein Controller fehlt. Steck ihn ein, dann geht es weiter.\nNoch da: %%devices%%",
            "Falta un mando. Conéctalo para continuar.\nSiguen aquí: %%devices%%",
            "Manca un controller. Collegalo per continuare.\nAncora qui: %%devices%%"),
    ];
}
