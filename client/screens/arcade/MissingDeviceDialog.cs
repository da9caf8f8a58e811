using MessageBoard;
using Zorvik.Inputs;
using Zorvik.Network;

namespace Zorvik.UI;

/// <summary>Asks whoever has lost his device to take one up, one player after the other. It goes by itself when everybody has one.</summary>
public static class MissingDeviceDialog
{
    private const string LossQuestion = "GIVE_UP_SHARED", Player = "%%player%%";

    private static ConfirmDialogData? _shown;
    private static int _player;
    private static bool _isLeaving;

    static MissingDeviceDialog() => GameLoop.Ended += static () => (_shown, _isLeaving) = (null, false);

    /// <summary>Asked again, it only looks whether another message has taken its place, or another player is asked now.</summary>
    /// <param name="leave">What the others may do instead of waiting.</param>
    /// <param name="isRaceLost">They are asked once more then: any button of any device answers.</param>
    public static void Show(string question, Action leave, bool isRaceLost)
    {
        if (_isLeaving || ConfirmDialogManager.TryGetInstance is not { } dialogs) return;
        if (_shown is null || !dialogs.IsQueued(_shown)) AskForDevice();
        else if (_player != InputManager.LostPlayer) NamePlayer();

        void AskForDevice()
        {
            _shown = Ask(question, _ =>
            {
                if (isRaceLost) _shown = Ask(LossQuestion, OnAnswer);
                else Leave();
            });
            NamePlayer();
        }

        void NamePlayer()
        {
            _player = InputManager.LostPlayer;
            _shown?.AddReplacementString(DialogTextPart.Body, Player, NicknameManager.TryGetInstance?.RetrieveLocalMultiplayerNickname(_player) ?? "");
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
