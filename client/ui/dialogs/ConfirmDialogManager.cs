using Zorvik.UI;

namespace MessageBoard;

/// <summary>Asks and tells the player, one dialog after the other, on a board that is there only while it is needed.</summary>
public sealed class ConfirmDialogManager : Singleton<ConfirmDialogManager>
{
    [Authored] internal MessageBoardDialogDatabase _dialogDatabase = null!;
    [Authored] internal string _messageBoardMenuUIBundlePath = BundlePaths.MessageBoard;

    // The first one is on the board.
    private readonly List<ConfirmDialogData> _queuedDialogs = [];
    private BundledMenuContainer<UIMessageBoard>? _board;

    public MessageBoardDialogDatabase DialogDatabase => _dialogDatabase;

    public bool HaveCurrentMessage => _queuedDialogs.Count > 0;
    public MessageBoardDialog? TopMessage => _queuedDialogs.Count > 0 ? _queuedDialogs[0].Dialog : null;

    /// <summary>None, with a warning, for a dialog that content doesn't know.</summary>
    public ConfirmDialogData? QueueDialog(
        string dialogUID, Action<MessageBoardButton>? callback, bool removeCloseButton, bool removeDefaultButton,
        bool shouldCloseMessageBoardAfterClick)
    {
        if (Make(dialogUID, callback, removeCloseButton, removeDefaultButton, shouldCloseMessageBoardAfterClick) is not { } made)
            return null;
        _queuedDialogs.Add(made);
        if (_queuedDialogs.Count == 1) ShowTop();
        return made;
    }

    /// <summary>Puts a dialog in the place of the one that is shown.</summary>
    public ConfirmDialogData? UpdateTopDialog(
        string dialogUID, Action<MessageBoardButton>? callback, bool removeCloseButton, bool removeDefaultButton,
        bool shouldCloseMessageBoardAfterClick, bool allowNewDialogQueuing)
    {
        if (_queuedDialogs.Count == 0)
        {
            if (allowNewDialogQueuing)
                return QueueDialog(dialogUID, callback, removeCloseButton, removeDefaultButton, shouldCloseMessageBoardAfterClick);
            Logger.LogWarning(nameof(ConfirmDialogManager), "No top dialog found to update and not allowed to queue a new one");
            return null;
        }
        if (Make(dialogUID, callback, removeCloseButton, removeDefaultButton, shouldCloseMessageBoardAfterClick) is not { } made)
            return null;
        _queuedDialogs[0] = made;
        ShowTop();
        return made;
    }

    public void DiscardTopDialog()
    {
        if (_queuedDialogs.Count > 0) RemoveAt(0);
    }

    public void DiscardDialog(MessageBoardDialog dialog)
    {
        int place = _queuedDialogs.FindIndex(queued => ReferenceEquals(queued.Dialog, dialog));
        if (place >= 0) RemoveAt(place);
    }

    public void ClearDialogs()
    {
        while (_queuedDialogs.Count > 0) DiscardTopDialog();
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void Initialize() =>
        _board = new BundledMenuContainer<UIMessageBoard>(Transform.Parent, _messageBoardMenuUIBundlePath, OnBoardLoaded);

    protected override void OnDestroy()
    {
        _queuedDialogs.Clear();
        _board?.Delete();
        base.OnDestroy();
    }

    private ConfirmDialogData? Make(
        string dialogUID, Action<MessageBoardButton>? callback, bool removeCloseButton, bool removeDefaultButton, bool closesAfterClick)
    {
        if (_dialogDatabase.GetDialog(dialogUID) is { } dialog)
        {
            return new ConfirmDialogData(dialog, callback)
            {
                RemoveCloseButton = removeCloseButton,
                RemoveDefaultButton = removeDefaultButton,
                ShouldCloseMessageBoardAfterClick = closesAfterClick,
            };
        }
        Logger.LogWarning(nameof(ConfirmDialogManager), "Trying to create a Confirm Dialog with a wrong dialogUID : " + dialogUID);
        return null;
    }

    private void RemoveAt(int place)
    {
        _queuedDialogs.RemoveAt(place);
        if (_queuedDialogs.Count == 0) _board!.UnloadMenu(fade: true);
        else if (place == 0) ShowTop();
    }

    private void ShowTop()
    {
        if (!_board!.ContainedMenuEnabled) _board.LoadMenu();
        if (_board is { ContainedMenuEnabled: true, ContainedMenu: { } board }) board.Display(_queuedDialogs[0]);
    }

    private void OnBoardLoaded(UIMessageBoard board)
    {
        board.ButtonPressed = OnButtonPressed;
        if (board.MenuContext is null)
        {
            MenuContextContainer.Instance.MenuContextManager.PushContext(
                new MenuContext(board, null, MenuContext.ContextFlags.Modal | MenuContext.ContextFlags.GameDriven));
        }
        if (_queuedDialogs.Count > 0) board.Display(_queuedDialogs[0]);
    }

    private void OnButtonPressed(ConfirmDialogData dialog, MessageBoardButton button)
    {
        dialog.Press(button);
        int place = _queuedDialogs.IndexOf(dialog);
        if (dialog.ShouldCloseMessageBoardAfterClick && place >= 0) RemoveAt(place);
    }
}
