using MessageBoard;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Localization;
using Zorvik.UI;
using static MessageBoard.DialogButtonResult;

namespace Zorvik.Assets.Screens;

/// <summary>The message board, and all of its dialogs.</summary>
internal sealed class Dialogs : ContentPiece, IScreenTexts
{
    public static GameText[] Texts =>
        [
            new(
                "RETURN_TITLE_SCREEN",
                "If you return to the main menu now, you lose this race.",
                "Si vous retournez au menu principal maintenant, cette course est perdue.",
                "Wenn du jetzt ins Hauptmenü zurückgehst, ist dieses Rennen verloren.",
                "Si vuelves ahora al menú principal, pierdes esta carrera.",
                "Se torni adesso al menu principale, perdi questa gara."
            ),
            new(
                "SOCIAL_HEADERDISCLAIMER",
                "Connect with %%socialNetwork%% to find your friends here and race against them.",
                "Connectez-vous à %%socialNetwork%% pour retrouver vos amis et courir contre eux.",
                "Verbinde dich mit %%socialNetwork%%: So findest du deine Freunde und fährst gegen sie.",
                "Conéctate a %%socialNetwork%% para encontrar a tus amigos y correr contra ellos.",
                "Collegati a %%socialNetwork%% per trovare i tuoi amici e gareggiare con loro."
            ),
            new(
                "QUIT_RACE",
                "If you quit now, you lose this race.",
                "Si vous quittez le jeu maintenant, cette course est perdue.",
                "Wenn du das Spiel jetzt beendest, ist dieses Rennen verloren.",
                "Si sales del juego ahora, pierdes esta carrera.",
                "Se esci dal gioco adesso, perdi questa gara."
            ),
            new(
                "QUIT_ATTEMPT",
                "If you quit now, this attempt is lost.",
                "Si vous quittez le jeu maintenant, cet essai est perdu.",
                "Wenn du das Spiel jetzt beendest, ist dieser Versuch verloren.",
                "Si sales del juego ahora, pierdes este intento.",
                "Se esci dal gioco adesso, perdi questo tentativo."
            ),
            new(
                "GIVE_UP_DUEL",
                "If you retire now, you lose this duel.",
                "Si vous abandonnez, vous perdez ce duel.",
                "Wenn du aufgibst, verlierst du dieses Duell.",
                "Si abandonas, pierdes este duelo.",
                "Se abbandoni, perdi questo duello."
            ),
            new(
                "GIVE_UP_LAST",
                "Your rival is out. If you retire too, you neither win nor lose this duel.",
                "Votre rival est éliminé. Si vous abandonnez aussi, vous n'aurez ni gagné ni perdu ce duel.",
                "Dein Gegner ist raus. Wenn du auch aufgibst, hast du dieses Duell weder gewonnen noch verloren.",
                "Tu rival está fuera. Si tú también abandonas, no habrás ganado ni perdido este duelo.",
                "Il tuo rivale è fuori. Se abbandoni anche tu, non avrai né vinto né perso questo duello."
            ),
            new(
                "GIVE_UP_GRAND_PRIX",
                "If you retire now, this grand prix session earns you nothing.",
                "Si vous abandonnez, cette séance du grand prix ne vous rapporte rien.",
                "Wenn du aufgibst, bringt dir dieser Teil des Grand Prix nichts.",
                "Si abandonas, esta sesión del gran premio no te aporta nada.",
                "Se abbandoni, questa sessione del gran premio non ti porta nulla."
            ),
            new(
                "GIVE_UP_TODAY",
                "If you retire now, this attempt at the daily event is over.",
                "Si vous abandonnez, cet essai de l'épreuve du jour est terminé.",
                "Wenn du aufgibst, ist dieser Versuch beim Rennen des Tages vorbei.",
                "Si abandonas, este intento en el evento del día se acaba.",
                "Se abbandoni, questo tentativo nell'evento del giorno è finito."
            ),
            new(
                "GIVE_UP_SHARED",
                "If you retire now, the race ends for all players.",
                "Si vous abandonnez, la course se termine pour tous les joueurs.",
                "Wenn du aufgibst, endet das Rennen für alle Spieler.",
                "Si abandonas, la carrera termina para todos los jugadores.",
                "Se abbandoni, la gara finisce per tutti i giocatori."
            ),
            new(
                "RETRY_SHARED",
                "If you restart, all players start over.",
                "Si vous recommencez, tous les joueurs repartent de zéro.",
                "Wenn du neu startest, beginnen alle Spieler von vorn.",
                "Si vuelves a empezar, todos los jugadores empiezan de cero.",
                "Se ricominci, tutti i giocatori ripartono da capo."
            ),
            new(
                "QUIT_HOSTEDRACE",
                "If you quit now, you lose this race. Friends are playing in your game: it will end for them, too.",
                "Si vous quittez le jeu maintenant, cette course est perdue. Des amis jouent dans votre partie : elle s'arrêtera aussi pour eux.",
                "Wenn du das Spiel jetzt beendest, ist dieses Rennen verloren. Freunde spielen gerade bei dir: Auch für sie ist dann Schluss.",
                "Si sales del juego ahora, pierdes esta carrera. Tus amigos están jugando en tu partida: también terminará para ellos.",
                "Se esci dal gioco adesso, perdi questa gara. Alcuni amici stanno giocando nella tua partita: finirà anche per loro."
            ),
            new(
                "QUIT_CHAMPIONSHIP",
                "If you quit now, your championship ends, and its points are lost.",
                "Si vous quittez le jeu maintenant, votre championnat s'arrête et ses points sont perdus.",
                "Wenn ihr das Spiel jetzt beendet, endet eure Meisterschaft, und ihre Punkte sind verloren.",
                "Si salís del juego ahora, vuestro campeonato termina y se pierden sus puntos.",
                "Se uscite dal gioco adesso, il vostro campionato finisce e i suoi punti vanno persi."
            ),
            new(
                "QUIT_RACE_CHAMPIONSHIP",
                "If you quit now, you lose this race. Your championship ends, too, and its points are lost.",
                "Si vous quittez le jeu maintenant, cette course est perdue. Votre championnat s'arrête aussi, et ses points sont perdus.",
                "Wenn du das Spiel jetzt beendest, ist dieses Rennen verloren. Auch eure Meisterschaft endet, und ihre Punkte sind verloren.",
                "Si sales del juego ahora, pierdes esta carrera. Vuestro campeonato también termina y se pierden sus puntos.",
                "Se esci dal gioco adesso, perdi questa gara. Anche il vostro campionato finisce, e i suoi punti vanno persi."
            ),
            new(
                "QUIT_RECONNECTING",
                "The game continues as soon as you're reconnected.",
                "Le jeu continue dès que la connexion est rétablie.",
                "Das Spiel geht weiter, sobald die Verbindung wieder steht.",
                "El juego sigue en cuanto vuelva la conexión.",
                "Il gioco continua appena torna la connessione."
            ),
            SameEverywhere("SOCIAL_ACTION_FACEBOOK", "%%facebookSocialAction%%"),
        ];

    /// <summary>Fits three buttons side by side.</summary>
    private const float ButtonWidth = 276f;

    // Names of the dialog icons, with their indices in the set of icons for texts.
    private static readonly (string Name, int Picture)[] _bodyIcons =
    [
        ("Kivo_Settings", 8),
        ("Kivo_Info", 28),
        ("Kivo_Tickets", 3),
        ("Kivo_ResourcePoints", 0),
    ];

    private static readonly (DialogButtonResult, string) _quit = (Confirm, "COMMON_QUIT");
    private static readonly (DialogButtonResult, string) _retry = (Confirm, "COMMON_RETRY");
    private static readonly (DialogButtonResult, string) _reconnect = (Confirm, "COMMON_RECONNECT");

    /// <summary>All dialogs. Errors that end the game use built-in texts, because other texts may not be loaded yet.</summary>
    private static readonly MessageBoardDialog[] _dialogs =
    [
        Final("NEWVERSION", "ERRORS_NEWVERSION_NETWORK_ERROR", (Confirm, "COMMON_CONFIRM")),
        Final("OBSOLETEHARDWARE", "ERRORS_OBSOLETE_HARDWARE", (Confirm, "COMMON_INFORMATIONS"), (Other, "COMMON_CONTACT")),
        Final("SERVERMAINTENANCE", "ERRORS_MAINTENANCE_NETWORK_ERROR", _quit),
        Final("SERVERDOWN", "ERRORS_SERVER_DOWN", _quit),
        Final("SERVERUPDATE", "ERRORS_SERVER_UPDATE", _quit),
        Final("DATABASECORRUPTED", "ERRORS_DATABASE_CORRUPTED", _quit),
        Final("ALREADYLOGGED", "ERRORS_ALREADY_USED_ACCOUNT_ERROR", _quit),
        Final("ACCOUNTDEACTIVATED", "ERRORS_DEACTIVATED_ACCOUNT_ERROR", (Cancel, "COMMON_CONTACT"), _quit),
        .. new[]
        {
            "INACTIVITY",
            "RETURNFROMBACKTASK",
            "LIGHTSERVERERROR",
            "HEAVYSERVERERROR",
            "NOROOM",
            "CODEEXCEPTIONERROR",
            "LOGINMIGRATIONERROR",
            "AUTHENTICATION",
            "UPDATEDNFISRETRIEVAL",
            "NFIDOWNLOAD",
            "PROGRESSUPDATE",
            "TUTORIALUPDATE",
            "PLAYERPROFILEFETCHING",
            "REALTIMECONNECTION",
            "MATCHLOADINGERROR",
            "MULTIPLAYERSERVERERROR",
            "MULTIPLAYERSERVERMAINTENANCE",
            "MULTIPLAYERSERVERDOWN",
            "MULTIPLAYERSERVERUPDATE",
            "UNKNOWNERROR",
        }.Select(static name => Make($"NETWORKERROR_{name}", $"NETWORKERROR_{name}", _reconnect)),
        .. new[] { "CONNECTION", "HOSTAWAY", "HOSTLEFT", "OTHERHOST" }.Select(static name =>
            Make($"NETWORKERROR_{name}", $"NETWORKERROR_{name}", _reconnect, (Other, "COMMON_QUIT"))
        ),
        .. new[]
        {
            "PURCHASEERROR",
            "SOCIALCONNECTION",
            "SOCIALDISCONNECTION",
            "ADVIEWING",
            "MATCHMAKINGERROR",
            "MATCHMAKINGBACKGROUND",
        }.Select(static name => Make($"NETWORKERROR_{name}", $"NETWORKERROR_{name}", _retry)),
        Make("SWITCH_LEAGUE_CONNECTION", "SWITCH_LEAGUE_CONNECTION", _retry),
        Make("SWITCH_LEAGUE_ACCOUNT_CONNECTION", "SWITCH_LEAGUE_ACCOUNT_CONNECTION", _retry),
        MakeConfirmation("RETURN_TITLE_SCREEN", "PAUSE_MAIN_MENU", "PAUSE_MAIN_MENU"),
        .. new[] { "GIVE_UP_DUEL", "GIVE_UP_LAST", "GIVE_UP_GRAND_PRIX", "GIVE_UP_TODAY", "GIVE_UP_SHARED" }.Select(static name =>
            MakeConfirmation(name, "PAUSE_GIVE_UP", "PAUSE_GIVE_UP")
        ),
        MakeConfirmation("RETRY_SHARED", "PAUSE_RETRY", "PAUSE_RETRY"),
        .. new[]
        {
            "QUIT_RACE",
            "QUIT_ATTEMPT",
            "QUIT_HOSTEDRACE",
            "QUIT_GUESTS",
            "QUIT_CHAMPIONSHIP",
            "QUIT_RACE_CHAMPIONSHIP",
            "QUIT_RECONNECTING",
        }.Select(static name => MakeConfirmation(name, "COMMON_QUIT", "QUIT_TITLE")),
        Make("QUIT_LAST", "GIVE_UP_LAST", [(Cancel, "COMMON_CANCEL"), (Confirm, "COMMON_QUIT")], "QUIT_TITLE"),
        Make("QUIT_SHARED", "GIVE_UP_SHARED", [(Cancel, "COMMON_CANCEL"), (Confirm, "COMMON_QUIT")], "QUIT_TITLE"),
        Make(
            "SOCIAL_HEADERDISCLAIMER",
            "SOCIAL_HEADERDISCLAIMER",
            [(Confirm, "SOCIAL_ACTION_FACEBOOK"), (Cancel, "COMMON_CANCEL")],
            "",
            BodyIcon.Info
        ),
        Make("SOCIAL_CONNECTIONERROR", "SOCIAL_CONNECTIONERROR", (Confirm, "COMMON_CONFIRM")),
        Make("SOCIAL_DISCONNECTION", "SOCIAL_DISCONNECTION", (Confirm, "COMMON_CONFIRM")),
        Wait("NETWORKERROR_WAITINGINTERNET", (Other, "COMMON_QUIT")),
        Wait("NETWORKERROR_WAITINGHOST", (Other, "COMMON_QUIT")),
        Wait("NETWORKERROR_RECONNECTING", (Other, "COMMON_QUIT")),
        Wait("NETWORKERROR_WAITINGMESSAGE"),
        MakeConfirmation("OPTION_AUDIO_DEFAULT", "COMMON_CONFIRM", "PAUSE_PARAMETERS"),
        MakeConfirmation("ASSISTANCES_DEFAULT", "COMMON_CONFIRM", "OPTIONS_AIDS"),
        MakeConfirmation("CONTROLS_DEFAULT", "COMMON_CONFIRM", "CONTROLS_TITLE"),
        .. PurchaseDialogs.All,
        .. GrandPrixPopups.Refusals,
        .. Social.ClubScreens.Questions,
        .. Social.SharingMenu.Questions,
        .. Social.FriendsScreens.Questions,
        .. WorldMap.MapTexts.Questions,
        WorldMap.MapTexts.Join,
        .. WorldMap.CarEventTexts.Questions,
        .. WorldMap.ChallengeList.Questions,
        .. ArcadeDialogs.All,
        MakeConfirmation("CARDEALER_SAMEVEHICLE", "CARDEALER_BUY", "PURCHASE_TITLE"),
        Make("CARDEALER_ZONELOCKED", "CARDEALER_ZONELOCKED", [(Confirm, "COMMON_CONFIRM")], "PURCHASE_TITLE"),
        new() { _dialogUID = "RND_DECKRESET", _localizedBody = new LocalizedString("RND_DECKRESET") },
        Make("RND_DECKUPDATE", "RND_DECKUPDATE", (Confirm, "COMMON_CONFIRM")),
        new() { _dialogUID = "PLAYER_RESTORED", _localizedBody = new LocalizedString("PLAYER_RESTORED") },
        new() { _dialogUID = "DUEL_LEFT", _localizedBody = new LocalizedString("DUEL_LEFT") },
        new() { _dialogUID = "SAVE_EXPLANATORY", _localizedBody = new LocalizedString("SAVE_EXPLANATORY") },
    ];

    /// <summary>Creates the database for the manager in the start level.</summary>
    public static MessageBoardDialogDatabase MakeDatabase() => new() { Name = "Dialogs", _messageBoardDialogs = [.. _dialogs] };

    public override void Build(ContentOutput content)
    {
        content.Bundle(BundlePaths.MessageBoard, Board());
        Sprite[] icons = TextPictures.MakeLarge("Dialog icons", [.. _bodyIcons.Select(static icon => icon.Picture)]);
        for (int i = 0; i < icons.Length; i++)
            content.Resource($"Kivo/Sprites/MessageBoard/BodyIcons/{_bodyIcons[i].Name}", icons[i]);
    }

    internal static GameText SameEverywhere(string name, string text) => new(name, text, text, text, text, text);

    private static SceneObject Board()
    {
        var board = UiKit.Root<UIMessageBoard>("Message board");
        board.SceneObject.AddComponent<UIFader>()._ignoresTimeScale = true;
        var dialog = new DialogFrame(board);
        dialog.OnClickOutside(board.OnBackgroundButtonPressed);
        board._bodyIcon = dialog.Icon(null);
        board._bodyIconContainer = board._bodyIcon.SceneObject;
        board._locTextTitle = Text(dialog.Title.WithText("ERROR_TITLE"));
        board._locTextBody = Text(dialog.Body.WithText("MENUERROR_WAITINGMESSAGE"));
        board._loadingIconContainer = dialog.Spinner();
        HorizontalLayout answers = UiKit.Row(dialog.Answers, UiStyle.Gap, UiAnchor.MiddleRight);
        board._dialogButtonsContainer = answers.SceneObject;
        for (int i = 0; i < MessageBoardDialogDatabase.MAX_BUTTONS; i++)
            board._dialogButtons.Add(MakeAnswer(dialog, answers, isMain: i == 0));
        board._defaultButton = dialog.AddAnswer(board.OnDefaultButtonPressed, isMain: true).WithText("COMMON_CONFIRM");
        board._defaultButtonContainer = board._defaultButton.SceneObject;
        board._buttonClose = dialog.Cross(board.OnButtonClosePressed);
        board._buttonCloseContainer = board._buttonClose.SceneObject;
        return board.SceneObject;
    }

    /// <summary>Creates a button for an answer. The board sets the button's text and action for each dialog.</summary>
    private static UIMessageBoardButton MakeAnswer(DialogFrame dialog, HorizontalLayout row, bool isMain)
    {
        ButtonClassic button = dialog.AddAnswer(isMain).Sized(ButtonWidth, UiStyle.ButtonHeight).WithText("COMMON_CONFIRM");
        button.Transform.SetParent(row.Transform, keepWorldPlace: false);
        var slot = button.SceneObject.AddComponent<UIMessageBoardButton>();
        slot._button = button;
        slot._localizedText = Text(button);
        slot._inputIcon = UiKit.Shortcut(button);
        slot._richText = slot._localizedText.GetLabel()!;
        return slot;
    }

    private static LocalizedRichText Text(Component holder) => holder.GetComponentInChildren<LocalizedRichText>(includeInactive: true)!;

    private static MessageBoardDialog Final(string name, string body, params (DialogButtonResult, string)[] buttons) =>
        Make($"NETWORKERROR_{name}", body, buttons, "ERROR_TITLE");

    private static MessageBoardDialog Wait(string name, params (DialogButtonResult, string)[] buttons)
    {
        MessageBoardDialog dialog = Make(name, name, buttons);
        dialog._useLoadingIcon = true;
        return dialog;
    }

    /// <summary>Creates a dialog that asks for confirmation. Cancel comes first, so that an accidental press has no effect.</summary>
    internal static MessageBoardDialog MakeConfirmation(string name, string yes, string title) =>
        Make(name, name, [(Cancel, "COMMON_CANCEL"), (Confirm, yes)], title);

    private static MessageBoardDialog Make(string name, string body, params (DialogButtonResult, string)[] buttons) =>
        Make(name, body, buttons, "NETWORKERROR_TITLE");

    internal static MessageBoardDialog Make(
        string name,
        string body,
        (DialogButtonResult Result, string Text)[] buttons,
        string title,
        BodyIcon icon = BodyIcon.None
    )
    {
        var dialog = new MessageBoardDialog
        {
            _dialogUID = name,
            _bodyIcon = icon,
            _localizedTitle = new LocalizedString(title),
            _localizedBody = new LocalizedString(body),
        };
        foreach ((DialogButtonResult result, string text) in buttons)
        {
            dialog._buttons.Add(
                new MessageBoardButton
                {
                    _result = result,
                    _buttonIcon = ButtonBackground.Default,
                    _localizedText = new LocalizedString(text),
                }
            );
        }
        return dialog;
    }
}
