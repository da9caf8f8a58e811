using MessageBoard;
using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>Names the devices that players hold, and asks for the one that is missing. It goes by itself when that is plugged in.</summary>
public static class MissingDeviceDialog
{
    private const string Question = "MENUMULTIPLAYER_MISSINGDEVICE", Devices = "%%devices%%";

    private static ConfirmDialogData? _shown;

    static MissingDeviceDialog() => GameLoop.Ended += static () => _shown = null;

    /// <param name="leave">What the players may do instead.</param>
    public static void Show(Action leave)
    {
        if (_shown is not null || ConfirmDialogManager.TryGetInstance is not { } dialogs) return;
        _shown = dialogs.QueueDialog(Question, _ =>
        {
            _shown = null;
            leave();
        }, removeCloseButton: true, removeDefaultButton: true, shouldCloseMessageBoardAfterClick: true);
        _shown?.AddReplacementString(DialogTextPart.Body, Devices, string.Join(", ", InputManager.ActiveDevices.Select(Zorvik.Brenik.UI.PlayerMenuActions.NameOf)));
    }

    public static void Close()
    {
        if (_shown is null) return;
        ConfirmDialogManager.TryGetInstance?.DiscardDialog(_shown.Dialog);
        _shown = null;
    }
}
