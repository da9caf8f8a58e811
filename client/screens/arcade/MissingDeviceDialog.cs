using MessageBoard;
using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>Names the devices that players hold, and asks for the one that is missing. It goes by itself when that is plugged in.</summary>
public static class MissingDeviceDialog
{
    private const string Question = "MENUMULTIPLAYER_MISSINGDEVICE", LossQuestion = "GIVE_UP_SHARED", Devices = "%%devices%%";

    private static ConfirmDialogData? _shown;
    private static bool _isLeaving;

    static MissingDeviceDialog() => GameLoop.Ended += static () => (_shown, _isLeaving) = (null, false);

    /// <summary>Asked again, it only looks whether another message has taken its place.</summary>
    /// <param name="leave">What the players may do instead.</param>
    /// <param name="isRaceLost">They are asked once more then: any button of any device answers.</param>
    public static void Show(Action leave, bool isRaceLost)
    {
        if (_isLeaving || ConfirmDialogManager.TryGetInstance is not { } dialogs || _shown is not null && dialogs.IsQueued(_shown)) return;
        AskForDevice();

        void AskForDevice()
        {
            _shown = Ask(Question, _ =>
            {
                if (isRaceLost) _shown = Ask(LossQuestion, OnAnswer);
                else Leave();
            });
            _shown?.AddReplacementString(DialogTextPart.Body, Devices, string.Join(", ", InputManager.ActiveDevices.Select(Zorvik.Brenik.UI.PlayerMenuActions.NameOf)));
        }

        void OnAnswer(MessageBoardButton button)
        {
            if (button.Result == DialogButtonResult.Confirm) Leave();
            else AskForDevice();
        }

        void Leave()
        {
            _isLeaving = true;
            leave();
        }

        ConfirmDialogData? Ask(string question, Action<MessageBoardButton> answer) =>
            dialogs.QueueDialog(question, answer, removeCloseButton: true, removeDefaultButton: true, shouldCloseMessageBoardAfterClick: true);
    }

    public static void Close()
    {
        if (_shown is not null) ConfirmDialogManager.TryGetInstance?.DiscardDialog(_shown.Dialog);
        (_shown, _isLeaving) = (null, false);
    }
}
