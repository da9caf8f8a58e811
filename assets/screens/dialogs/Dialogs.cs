using MessageBoard;
using Zorvik.Assets.Ui;
using Zorvik.Localization;
using Zorvik.UI;
using static MessageBoard.DialogButtonResult;

namespace Zorvik.Assets.Screens;

/// <summary>The board on which the game speaks to the player, and all that it says there.</summary>
internal sealed class Dialogs : ContentPiece
{
    private static readonly (DialogButtonResult, string)
        _quit = (Confirm, "COMMON_QUIT"), _retry = (Confirm, "COMMON_RETRY"), _reconnect = (Confirm, "COMMON_RECONNECT");

    /// <summary>
    /// Those that end the game use the few texts that are part of the program: they may come before any other texts are loaded.
    /// </summary>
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
            "CONNECTION", "INACTIVITY", "RETURNFROMBACKTASK", "LIGHTSERVERERROR", "HEAVYSERVERERROR", "CODEEXCEPTIONERROR",
            "LOGINMIGRATIONERROR", "AUTHENTICATION", "UPDATEDNFISRETRIEVAL", "NFIDOWNLOAD", "PROGRESSUPDATE", "TUTORIALUPDATE",
            "PLAYERPROFILEFETCHING", "REALTIMECONNECTION", "MATCHLOADINGERROR", "MULTIPLAYERSERVERERROR", "MULTIPLAYERSERVERMAINTENANCE",
            "MULTIPLAYERSERVERDOWN", "MULTIPLAYERSERVERUPDATE", "UNKNOWNERROR",
        }.Select(static name => Make($"NETWORKERROR_{name}", $"NETWORKERROR_{name}", _reconnect)),
        .. new[] { "PURCHASEERROR", "SOCIALCONNECTION", "SOCIALDISCONNECTION", "ADVIEWING", "MATCHMAKINGERROR", "MATCHMAKINGBACKGROUND" }
            .Select(static name => Make($"NETWORKERROR_{name}", $"NETWORKERROR_{name}", _retry)),
        Make("SWITCH_LEAGUE_CONNECTION", "SWITCH_LEAGUE_CONNECTION", _retry),
        Make("SWITCH_LEAGUE_ACCOUNT_CONNECTION", "SWITCH_LEAGUE_ACCOUNT_CONNECTION", _retry),

        Make("SOCIAL_CONNECTIONERROR", "SOCIAL_CONNECTIONERROR", (Confirm, "COMMON_CONFIRM")),
        Wait("NETWORKERROR_WAITINGINTERNET"), Wait("NETWORKERROR_RECONNECTING"), Wait("NETWORKERROR_WAITINGMESSAGE"),
        Make("OPTION_AUDIO_DEFAULT", "OPTION_AUDIO_DEFAULT", [(Confirm, "COMMON_CONFIRM"), (Cancel, "COMMON_CANCEL")], "PAUSE_PARAMETERS"),
        new() { _dialogUID = "PLAYER_RESTORED", _localizedBody = new LocalizedString("PLAYER_RESTORED") },
        new() { _dialogUID = "SAVE_EXPLANATORY", _localizedBody = new LocalizedString("SAVE_EXPLANATORY") },
    ];

    /// <summary>For the manager in the start level.</summary>
    public static MessageBoardDialogDatabase MakeDatabase() => new() { Name = "Dialogs", _messageBoardDialogs = [.. _dialogs] };

    public override void Build(ContentOutput content) =>
        content.Bundle(BundlePaths.MessageBoard, Board());

    private static SceneObject Board()
    {
        var board = UiKit.Root<UIMessageBoard>("Message board");
        var dialog = new DialogFrame(board);
        board._title = Text(dialog.Title.Says("ERROR_TITLE"));
        board._body = Text(dialog.Body.Says("MENUERROR_WAITINGMESSAGE"));
        board._loadingIcon = dialog.Spinner();
        board._buttons = [.. Enumerable.Range(0, MessageBoardDialogDatabase.MAX_BUTTONS)
            .Select(i => dialog.Answer(board.OnButtonClicked, i, isMain: i == 0).Says("COMMON_CONFIRM"))];
        board._buttonTexts = [.. board._buttons.Select(Text)];
        board._defaultButton = dialog.Answer(board.OnDefaultClicked, isMain: true).Says("COMMON_CONFIRM");
        board._closeButton = dialog.Cross(board.OnCloseClicked);
        return board.SceneObject;
    }

    private static LocalizedRichText Text(Component holder) => holder.GetComponentInChildren<LocalizedRichText>(includeInactive: true)!;

    private static MessageBoardDialog Final(string name, string body, params (DialogButtonResult, string)[] buttons) =>
        Make($"NETWORKERROR_{name}", body, buttons, "ERROR_TITLE");

    private static MessageBoardDialog Wait(string name)
    {
        MessageBoardDialog dialog = Make(name, name);
        dialog._useLoadingIcon = true;
        return dialog;
    }

    private static MessageBoardDialog Make(string name, string body, params (DialogButtonResult, string)[] buttons) =>
        Make(name, body, buttons, "NETWORKERROR_TITLE");

    private static MessageBoardDialog Make(string name, string body, (DialogButtonResult Result, string Text)[] buttons, string title)
    {
        var dialog = new MessageBoardDialog
        {
            _dialogUID = name, _localizedTitle = new LocalizedString(title), _localizedBody = new LocalizedString(body),
        };
        foreach ((DialogButtonResult result, string text) in buttons)
            dialog._buttons.Add(new MessageBoardButton { _result = result, _localizedText = new LocalizedString(text) });
        return dialog;
    }
}
