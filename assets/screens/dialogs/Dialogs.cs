using MessageBoard;
using Zorvik.Assets.Ui;
using Zorvik.Localization;
using Zorvik.UI;
using static MessageBoard.DialogButtonResult;

namespace Zorvik.Assets.Screens;

/// <summary>The board on which the game speaks to the player, and all that it says there.</summary>
internal sealed class Dialogs : ContentPiece
{
    private const float Width = 1000f, ButtonWidth = 290f;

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
        new() { _dialogUID = "PLAYER_RESTORED", _localizedBody = new LocalizedString("PLAYER_RESTORED") },
        new() { _dialogUID = "SAVE_EXPLANATORY", _localizedBody = new LocalizedString("SAVE_EXPLANATORY") },
    ];

    /// <summary>For the manager in the start level.</summary>
    public static MessageBoardDialogDatabase MakeDatabase() => new() { Name = "Dialogs", _messageBoardDialogs = [.. _dialogs] };

    public override void Build(ContentOutput content) =>
        content.Bundle("GUI/Prefabs/Common/MessageBoard/MessageBoardMenuBundle", Board());

    private static SceneObject Board()
    {
        UiRect root = UiKit.Root("Message board");
        var board = root.SceneObject.AddComponent<UIMessageBoard>();
        board._fadeDuration = 0.2f;
        UiKit.Shape(root, null, UiStyle.Ink.WithAlpha(0.72f), "Shade").Fill().CatchesPointers = true;

        // The panel grows with its text.
        Image panel = UiKit.Panel(root, UiStyle.Panel.WithAlpha(1f), throwsShadow: true).At(UiAnchor.MiddleCenter, 0f, 0f, Width, 400f);
        foreach (Transform face in panel.Transform) face.SceneObject.AddComponent<LayoutElement>().IgnoresLayout = true;
        var column = panel.SceneObject.AddComponent<VerticalLayout>();
        (column.Padding, column.Spacing, column.ExpandsWidth) = (new Padding(60, 60, 50, 50), UiStyle.Gap, true);
        panel.SceneObject.AddComponent<ContentFitter>().Vertical = FitMode.Preferred;

        board._title = Text(UiKit.Text(column, UiStyle.Heading, "", UiStyle.Gold).Sized(height: 56f).Says("ERROR_TITLE"));
        board._body = Text(UiKit.Paragraph(column, UiStyle.Plain).Says("MENUERROR_WAITINGMESSAGE"));
        HorizontalLayout row = UiKit.Row(column, UiStyle.Gap, UiAnchor.MiddleRight).Sized(height: UiStyle.ButtonHeight + 36f);
        row.Padding = new Padding(0, 0, 36, 0);
        board._loadingIcon = UiKit.Spinner(row, UiStyle.Gold).Sized(56f, 56f).SceneObject;
        board._buttons = [.. Enumerable.Range(0, MessageBoardDialogDatabase.MAX_BUTTONS).Select(i => Button(row, isMain: i == 0))];
        board._buttonTexts = [.. board._buttons.Select(Text)];
        for (int i = 0; i < board._buttons.Length; i++) board._buttons[i].Clicked.Bind(board.OnButtonClicked, i);
        board._defaultButton = Button(row, isMain: true);
        board._defaultButton.Clicked.Bind(board.OnDefaultClicked);

        Image cross = UiKit.Shape(panel, UiShapes.Cross, UiStyle.Quiet, "Close").At(UiAnchor.TopRight, -28f, -28f, 44f, 44f);
        cross.SceneObject.AddComponent<LayoutElement>().IgnoresLayout = true;
        cross.CatchesPointers = true;
        board._closeButton = cross.SceneObject.AddComponent<Button>();
        board._closeButton.TargetGraphic = cross;
        board._closeButton.Clicked.Bind(board.OnCloseClicked);
        return root.SceneObject;
    }

    private static Button Button(HorizontalLayout row, bool isMain) =>
        UiKit.Button(row, "", isMain).Sized(ButtonWidth, UiStyle.ButtonHeight).Says("COMMON_CONFIRM");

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
