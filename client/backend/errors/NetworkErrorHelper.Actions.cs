using MessageBoard;
using Zorvik.Common.Player;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using static Zorvik.Network.NetworkError;

namespace Zorvik.Network;

// The error dialogs and the actions of their buttons.
public static partial class NetworkErrorHelper
{
    public enum SupportMailType
    {
        ObsoletHardware = 0,
        AccountDeactivated = 1,
    }

    public static string WaitingDialogUID { get; set; } = "NETWORKERROR_WAITINGMESSAGE";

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

    private static string GetSupportAddress(SupportMailType mailType) =>
        mailType == SupportMailType.ObsoletHardware
            ? ExternalLinksHelper.GetSupportOldDeviceEmail()
            : ExternalLinksHelper.GetSupportEmail();

    /// <summary>Returns the subject of a mail. Support finds accounts by their ID, so the player's login name isn't included.</summary>
    internal static string GetSupportEmailSubject(SupportMailType mailType)
    {
        IPlayerProfile? player = GameManager.TryGetInstance?.PlayerProfile;
        return mailType == SupportMailType.AccountDeactivated
            ? $"Deactivated Account: [{player?.ServerUID}]"
            : $"Obsolete device model [{GetReadableDeviceModel()}]";
    }
}
