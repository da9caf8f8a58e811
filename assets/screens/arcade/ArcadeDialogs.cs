using MessageBoard;
using Zorvik.Assets.Texts;
using static MessageBoard.DialogButtonResult;

namespace Zorvik.Assets.Screens;

/// <summary>Dialogs of local multiplayer.</summary>
internal sealed class ArcadeDialogs : IScreenTexts
{
    private const string Title = "MENUMULTIPLAYER_TITLE";

    public static MessageBoardDialog[] All =>
        [
            Dialogs.Make("MENUMULTIPLAYER_CANTSTART", "MENUMULTIPLAYER_CANTSTART", [(Confirm, "COMMON_CONFIRM")], Title),
            Dialogs.MakeConfirmation("MENUMULTIPLAYER_NEWSTART", "HELP_STARTMULTIPLAYERRACE", Title),
            Dialogs.Make(
                "MENUMULTIPLAYER_MISSINGDEVICE",
                "MENUMULTIPLAYER_MISSINGDEVICE",
                [(Cancel, "MENUMULTIPLAYER_WAIT"), (Confirm, "COMMON_QUIT")],
                Title
            ),
            Dialogs.Make(
                "MENUMULTIPLAYER_MISSINGPLAYER",
                "MENUMULTIPLAYER_MISSINGDEVICE",
                [(Cancel, "MENUMULTIPLAYER_WAIT"), (Confirm, "MENUMULTIPLAYER_WITHOUT")],
                Title
            ),
        ];

    public static GameText[] Texts =>
        [
            new(Title, "Split screen", "Écran partagé", "Splitscreen", "Pantalla dividida", "Schermo diviso"),
            new(
                "MENUMULTIPLAYER_CANTSTART",
                "This race can't start: it isn't available, or fewer than two players have a device.",
                "Cette course ne peut pas commencer : elle n'est pas disponible, ou moins de deux joueurs ont un appareil.",
                "Dieses Rennen kann nicht beginnen: Es ist nicht verfügbar, oder weniger als zwei Spieler haben ein Gerät.",
                "Esta carrera no puede empezar: no está disponible, o menos de dos jugadores tienen dispositivo.",
                "Questa gara non può iniziare: non è disponibile, o meno di due giocatori hanno un dispositivo."
            ),
            new(
                "MENUMULTIPLAYER_MISSINGDEVICE",
                "%%player%%'s gamepad is disconnected.\nTo continue, press a button on it or on another free device.",
                "La manette de %%player%% est déconnectée.\nPour continuer, appuyez sur un de ses boutons ou sur un autre appareil libre.",
                "Das Gamepad von %%player%% ist getrennt.\nDrück eine Taste darauf oder auf einem anderen freien Gerät, dann geht es weiter.",
                "El mando de %%player%% está desconectado.\nPara continuar, pulsa un botón en él o en otro dispositivo libre.",
                "Il gamepad di %%player%% è scollegato.\nPer continuare, premi un pulsante su quello o su un altro dispositivo libero."
            ),
            new(
                "MENUMULTIPLAYER_NEWSTART",
                "If you start this race, your championship ends, and its points are lost.",
                "Si vous lancez cette course, votre championnat s'arrête et ses points sont perdus.",
                "Wenn ihr dieses Rennen startet, endet eure Meisterschaft, und ihre Punkte sind verloren.",
                "Si empezáis esta carrera, vuestro campeonato termina y se pierden sus puntos.",
                "Se iniziate questa gara, il vostro campionato finisce e i suoi punti vanno persi."
            ),
            new("MENUMULTIPLAYER_WAIT", "Wait", "Attendre", "Warten", "Esperar", "Attendi"),
            new("MENUMULTIPLAYER_WITHOUT", "Continue without", "Continuer sans", "Ohne weiter", "Seguir sin él", "Continua senza"),
        ];
}
