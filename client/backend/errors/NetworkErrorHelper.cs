using MessageBoard;
using Zorvik.Common.Player;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using static Zorvik.Network.NetworkError;

namespace Zorvik.Network;

/// <summary>Defines the weight and the dialog of each network error, shows the dialogs, and performs the actions of their buttons.</summary>
public static class NetworkErrorHelper
{
    public enum SupportMailType
    {
        ObsoletHardware = 0,
        AccountDeactivated = 1,
    }

    private const string UnknownErrorDialog = "NETWORKERROR_UNKNOWNERROR";

    private record struct Entry(
        string Dialog,
        NetworkErrorWeight Weight = NetworkErrorWeight.Heavy,
        bool Reconnects = false,
        bool HidesMessage = false
    );

    private static readonly Dictionary<NetworkErrorType, Entry> _entries = new()
    {
        [NetworkErrorType.Connection] = new("NETWORKERROR_CONNECTION"),
        [NetworkErrorType.Inactivity] = new("NETWORKERROR_INACTIVITY"),
        [NetworkErrorType.ReturnFromBackTask] = new("NETWORKERROR_RETURNFROMBACKTASK", Reconnects: true),
        [NetworkErrorType.LightServerError] = new(
            "NETWORKERROR_LIGHTSERVERERROR",
            NetworkErrorWeight.Light,
            Reconnects: true,
            HidesMessage: true
        ),
        [NetworkErrorType.HeavyServerError] = new("NETWORKERROR_HEAVYSERVERERROR", HidesMessage: true),
        [NetworkErrorType.NewClientVersionOnServer] = new("NETWORKERROR_NEWVERSION"),
        [NetworkErrorType.ObseletHardware] = new("NETWORKERROR_OBSOLETEHARDWARE"),
        [NetworkErrorType.ServerMaintenance] = new("NETWORKERROR_SERVERMAINTENANCE"),
        [NetworkErrorType.ServerDown] = new("NETWORKERROR_SERVERDOWN"),
        [NetworkErrorType.ServerUpdate] = new("NETWORKERROR_SERVERUPDATE"),
        [NetworkErrorType.DatabaseCorrupt] = new("NETWORKERROR_DATABASECORRUPTED"),
        [NetworkErrorType.PurchaseError] = new("NETWORKERROR_PURCHASEERROR"),
        [NetworkErrorType.CodeExceptionError] = new("NETWORKERROR_CODEEXCEPTIONERROR"),
        [NetworkErrorType.LoginMigration] = new("NETWORKERROR_LOGINMIGRATIONERROR"),
        [NetworkErrorType.GamepadConnect] = new(""),
        [NetworkErrorType.AccountAlreadyInUsed] = new("NETWORKERROR_ALREADYLOGGED"),
        [NetworkErrorType.AccountDeactivated] = new("NETWORKERROR_ACCOUNTDEACTIVATED"),
        [NetworkErrorType.MultiplayerConnectionError] = new("SWITCH_LEAGUE_CONNECTION"),
        [NetworkErrorType.MultiplayerAccountError] = new("SWITCH_LEAGUE_ACCOUNT_CONNECTION"),
        [NetworkErrorType.MultiplayerNetworkError] = new(
            "NETWORKERROR_MULTIPLAYERSERVERERROR",
            NetworkErrorWeight.Light,
            HidesMessage: true
        ),
        [NetworkErrorType.MultiplayerServerMaintenance] = new("NETWORKERROR_MULTIPLAYERSERVERMAINTENANCE"),
        [NetworkErrorType.MultiplayerServerDown] = new("NETWORKERROR_MULTIPLAYERSERVERDOWN"),
        [NetworkErrorType.MultiplayerServerUpdate] = new("NETWORKERROR_MULTIPLAYERSERVERUPDATE"),
        [NetworkErrorType.AuthenticationError] = new("NETWORKERROR_AUTHENTICATION"),
        [NetworkErrorType.UpdatedNFIsRetrievalError] = new("NETWORKERROR_UPDATEDNFISRETRIEVAL"),
        [NetworkErrorType.NFIDownloadError] = new("NETWORKERROR_NFIDOWNLOAD"),
        [NetworkErrorType.SocialConnectError] = new("NETWORKERROR_SOCIALCONNECTION"),
        [NetworkErrorType.SocialDisonnectError] = new("NETWORKERROR_SOCIALDISCONNECTION", NetworkErrorWeight.Light),
        [NetworkErrorType.DuplicateTransaction] = new("NETWORKERROR_PURCHASEERROR", NetworkErrorWeight.Light),
        [NetworkErrorType.ProgressionUpdateError] = new("NETWORKERROR_PROGRESSUPDATE"),
        [NetworkErrorType.TutorialProgressionUpdateError] = new("NETWORKERROR_TUTORIALUPDATE"),
        [NetworkErrorType.PlayerProfileFetchingError] = new("NETWORKERROR_PLAYERPROFILEFETCHING"),
        [NetworkErrorType.AdViewingError] = new("NETWORKERROR_ADVIEWING", NetworkErrorWeight.Light),
        [NetworkErrorType.MatchmakingError] = new("NETWORKERROR_MATCHMAKINGERROR", NetworkErrorWeight.Light),
        [NetworkErrorType.DuelLoadingError] = new("NETWORKERROR_MATCHLOADINGERROR"),
        [NetworkErrorType.RealTimeConnectionError] = new("NETWORKERROR_REALTIMECONNECTION"),
        [NetworkErrorType.MatchmakingBackgroundError] = new("NETWORKERROR_MATCHMAKINGBACKGROUND", NetworkErrorWeight.Light),
        [NetworkErrorType.HostLeft] = new("NETWORKERROR_HOSTLEFT"),
    };

    public static string WaitingDialogUID { get; set; } = "NETWORKERROR_WAITINGMESSAGE";

    /// <summary>Completes an error according to its type: the dialog, the weight, and whether the game reconnects immediately.</summary>
    public static void GetErrorMessage(NetworkError error)
    {
        Entry entry = _entries.GetValueOrDefault(error.Type, new Entry(UnknownErrorDialog));
        error.DialogUID = entry.Dialog;
        error.ErrorWeight = entry.Weight;
        error.AutoReconnection = entry.Reconnects;
        if (error.Type == NetworkErrorType.Connection && global::Social.Club.IsGuest)
            error.DialogUID = "NETWORKERROR_HOSTAWAY";
        if (entry.HidesMessage)
            error.NetworkErrorMessage = "";
    }

    public static ConfirmDialogData? ShowWaitingDialog() =>
        ConfirmDialogManager.Instance.QueueDialog(
            WaitingDialogUID,
            null,
            removeCloseButton: true,
            removeDefaultButton: true,
            shouldCloseMessageBoardAfterClick: true
        );

    /// <summary>Shows a dialog with untranslated texts, for errors that have no dialog in the content.</summary>
    public static ConfirmDialogData BuildUnlocalizedDialog(
        BodyIcon icon,
        string message,
        string title,
        string buttonText,
        Action<MessageBoardButton>? callback
    ) =>
        ConfirmDialogManager.Instance.ShowUnlocalizedDialog(
            new ConfirmDialogManager.UnlocalizedDialogContainer
            {
                BodyIcon = icon,
                BodyMessage = message,
                BodyTitle = title,
                RightText = buttonText,
                Callback = callback,
            },
            removeCloseButton: true,
            removeDefaultButton: true,
            shouldCloseMessageBoardAfterClick: true
        );

    /// <summary>Queues the dialog of an error.</summary>
    public static ConfirmDialogData? ShowErrorDialog(NetworkError error, Action<MessageBoardButton>? callback)
    {
        ConfirmDialogManager dialogs = ConfirmDialogManager.Instance;
        bool closes =
            error.Type
            is not (NetworkErrorType.NewClientVersionOnServer or NetworkErrorType.ObseletHardware or NetworkErrorType.AccountDeactivated);
        if (!dialogs.DialogDatabase.ContainsDialog(error.DialogUID))
            return BuildUnlocalizedDialog(BodyIcon.Alert, "An Unknown Network Error Has Occurred", "Error", "Retry", callback);
        ConfirmDialogData? shown = dialogs.QueueDialog(
            error.DialogUID,
            callback,
            removeCloseButton: true,
            removeDefaultButton: true,
            closes
        );
        if (shown is not null)
            FillPlaceholders(shown, error);
        return shown;
    }

    public static void FillPlaceholders(ConfirmDialogData dialog, NetworkError error)
    {
        dialog.AddReplacementString(DialogTextPart.Body, "%%errorMessage%%", Label.WithoutTags(error.NetworkErrorMessage));
        dialog.AddReplacementString(DialogTextPart.Body, "%%deviceModel%%", GetReadableDeviceModel());
        dialog.AddReplacementString(DialogTextPart.Body, "%%cups%%", $"{KivoPlayerProfile.Current?.Ranking.CupsPoints}");
    }

    public static string GetReadableDeviceModel() => Device.Model;

    public static void QuitGame()
    {
        Logger.Log(nameof(NetworkErrorHelper), "The game is gonna quit.");
        GameLoop.Quit();
    }

    // The following methods return false if the page or the mail can't be opened.

    /// <summary>Opens the page with the newest version of the game.</summary>
    public static bool OpenAppStore() => Support.GamePage.Open();

    /// <summary>Opens the list of supported devices.</summary>
    public static bool OpenCompatibleDeviceList() =>
        ExternalLinksHelper.GetCompatibleDevicesList() is { Length: > 0 } page && Device.OpenPage(page);

    /// <summary>Starts a mail in the player's own mail program.</summary>
    public static bool SendSupportEmail(SupportMailType mailType) =>
        GetSupportAddress(mailType).Length > 0
        && Device.OpenLink($"mailto:{GetSupportAddress(mailType)}?subject={Uri.EscapeDataString(GetSupportEmailSubject(mailType))}");

    /// <summary>Returns the subject of a mail. Support finds accounts by their ID, so the player's login name isn't included.</summary>
    internal static string GetSupportEmailSubject(SupportMailType mailType)
    {
        IPlayerProfile? player = GameManager.TryGetInstance?.PlayerProfile;
        return mailType == SupportMailType.AccountDeactivated
            ? $"Deactivated Account: [{player?.ServerUID}]"
            : $"Obsolete device model [{GetReadableDeviceModel()}]";
    }

    private static string GetSupportAddress(SupportMailType mailType) =>
        mailType == SupportMailType.ObsoletHardware
            ? ExternalLinksHelper.GetSupportOldDeviceEmail()
            : ExternalLinksHelper.GetSupportEmail();
}
