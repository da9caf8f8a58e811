using Zorvik.UI;

namespace MessageBoard;

/// <summary>Shows a queue of questions and messages on the message board.</summary>
public sealed partial class ConfirmDialogManager : Singleton<ConfirmDialogManager>
{
    [Authored]
    internal MessageBoardDialogDatabase _dialogDatabase = null!;

    [Authored]
    internal string _messageBoardMenuUIBundlePath = BundlePaths.MessageBoard;

    private static Listeners<Action<MessageBoardDialogContainer?>> _topDialogChanged;

    // The first one is displayed.
    internal readonly List<MessageBoardDialogContainer> _queuedDialogs = [];
    private readonly List<string> _exceptions = [];
    private BundledMenuContainer<UIMessageBoard>? _messageBoardMenuUIContainer;
    private Listeners<Action<string>> _deniedDialogEvent;
    private Listeners<Action<MessageBoardDialog, MessageBoardButton>> _buttonPressedEvent;

    static ConfirmDialogManager() => GameLoop.Ended += static () => _topDialogChanged = default;

    /// <summary>Raised with the dialog that is now displayed, or null.</summary>
    public static event Action<MessageBoardDialogContainer?> TopDialogChanged
    {
        add => _topDialogChanged.Add(value);
        remove => _topDialogChanged.Remove(value);
    }

    /// <summary>Raised when a requested dialog isn't allowed at the moment.</summary>
    public event Action<string> DeniedDialogEvent
    {
        add => _deniedDialogEvent.Add(value);
        remove => _deniedDialogEvent.Remove(value);
    }

    /// <summary>Raised for every button pressed on a dialog that is defined in content.</summary>
    public event Action<MessageBoardDialog, MessageBoardButton> ButtonPressedEvent
    {
        add => _buttonPressedEvent.Add(value);
        remove => _buttonPressedEvent.Remove(value);
    }

    public MessageBoardDialogDatabase DialogDatabase => _dialogDatabase;
    public BundledMenuContainer<UIMessageBoard>? MessageBoardMenuUIContainer => _messageBoardMenuUIContainer;
    public string MessageBoardMenuUIBundlePath => _messageBoardMenuUIBundlePath;

    public bool HaveCurrentMessage => _queuedDialogs.Count > 0;
    public MessageBoardDialog? TopMessage => TopMessageContainer?.Dialog;
    public MessageBoardDialogContainer? TopMessageContainer => _queuedDialogs.Count > 0 ? _queuedDialogs[0] : null;

    /// <summary>Adds a dialog to the queue. Returns null if the dialog isn't allowed at the moment or doesn't exist.</summary>
    public ConfirmDialogData? QueueDialog(
        string dialogUID,
        Action<MessageBoardButton>? callback,
        bool removeCloseButton,
        bool removeDefaultButton,
        bool shouldCloseMessageBoardAfterClick
    )
    {
        if (Make(dialogUID, callback, removeCloseButton, removeDefaultButton, shouldCloseMessageBoardAfterClick) is not { } made)
            return null;
        if (_exceptions.Contains(dialogUID))
        {
            _deniedDialogEvent.Alive?.Invoke(dialogUID);
            return null;
        }
        Enqueue(made);
        return made.Data;
    }

    /// <summary>Shows a dialog before all others. The current one reappears after it.</summary>
    public ConfirmDialogData? ShowBeforeQueue(string dialogUID, Action<MessageBoardButton> callback)
    {
        if (Make(dialogUID, callback, removeCloseButton: false, removeDefaultButton: false, closesAfterClick: true) is not { } made)
            return null;
        _queuedDialogs.Insert(0, made);
        RaiseTopDialogChanged();
        return made.Data;
    }

    /// <summary>Replaces the current dialog, whose caller is no longer called back.</summary>
    public ConfirmDialogData? UpdateTopDialog(
        string dialogUID,
        Action<MessageBoardButton>? callback,
        bool removeCloseButton,
        bool removeDefaultButton,
        bool shouldCloseMessageBoardAfterClick,
        bool allowNewDialogQueuing
    )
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
        RaiseTopDialogChanged();
        return made.Data;
    }

    /// <summary>Adds a dialog whose texts aren't localised. Used for errors that have no dialog in content.</summary>
    public ConfirmDialogData ShowUnlocalizedDialog(
        UnlocalizedDialogContainer dialog,
        bool removeCloseButton,
        bool removeDefaultButton,
        bool shouldCloseMessageBoardAfterClick
    )
    {
        var definition = new MessageBoardDialog { BodyIcon = dialog.BodyIcon };
        foreach ((_, DialogButtonResult result, ButtonBackground background) in dialog.Buttons)
            definition.Buttons.Add(new MessageBoardButton(result, background));
        var data = new ConfirmDialogData(definition, dialog.Callback);
        data.Changed += RefreshBoard;
        var made = new MessageBoardDialogContainer(data)
        {
            RemoveCloseButton = removeCloseButton,
            RemoveDefaultButton = removeDefaultButton,
            ShouldCloseMessageBoardAfterClick = shouldCloseMessageBoardAfterClick,
            Plain = dialog,
        };
        Enqueue(made);
        return made.Data;
    }

    public void DiscardTopDialog()
    {
        if (_queuedDialogs.Count > 0)
            RemoveAt(0);
    }

    public void DiscardDialog(MessageBoardDialog dialog)
    {
        int place = _queuedDialogs.FindIndex(queued => ReferenceEquals(queued.Dialog, dialog));
        if (place >= 0)
            RemoveAt(place);
    }

    /// <summary>Returns whether the player can still answer the dialog.</summary>
    internal bool IsQueued(ConfirmDialogData dialog)
    {
        foreach (MessageBoardDialogContainer queued in _queuedDialogs)
            if (ReferenceEquals(queued.Data, dialog))
                return true;
        return false;
    }

    public void ClearDialogs()
    {
        while (_queuedDialogs.Count > 0)
            DiscardTopDialog();
    }

    // Here, an exception is a dialog that QueueDialog doesn't allow at the moment.

    public void AddException(string dialogUID)
    {
        if (!_exceptions.Contains(dialogUID))
            _exceptions.Add(dialogUID);
    }

    public void RemoveException(string dialogUID) => _exceptions.Remove(dialogUID);

    public void ClearAllExceptions() => _exceptions.Clear();

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void Initialize() =>
        _messageBoardMenuUIContainer = new BundledMenuContainer<UIMessageBoard>(
            Transform.Parent,
            _messageBoardMenuUIBundlePath,
            OnBoardLoaded
        );

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _queuedDialogs.Clear();
        _messageBoardMenuUIContainer?.Delete();
        _messageBoardMenuUIContainer = null;
        _buttonPressedEvent = default;
    }

    private MessageBoardDialogContainer? Make(
        string dialogUID,
        Action<MessageBoardButton>? callback,
        bool removeCloseButton,
        bool removeDefaultButton,
        bool closesAfterClick
    )
    {
        if (_dialogDatabase.GetDialog(dialogUID) is not { } dialog)
        {
            Logger.LogWarning(nameof(ConfirmDialogManager), "Trying to create a Confirm Dialog with a wrong dialogUID : " + dialogUID);
            return null;
        }
        var data = new ConfirmDialogData(dialog, callback);
        data.Changed += RefreshBoard;
        data.ButtonPressedEvent += (pressedOn, button) => _buttonPressedEvent.Alive?.Invoke(pressedOn, button);
        return new MessageBoardDialogContainer(data)
        {
            RemoveCloseButton = removeCloseButton,
            RemoveDefaultButton = removeDefaultButton,
            ShouldCloseMessageBoardAfterClick = closesAfterClick,
        };
    }

    private void Enqueue(MessageBoardDialogContainer dialog)
    {
        _queuedDialogs.Add(dialog);
        if (_queuedDialogs.Count == 1)
            RaiseTopDialogChanged();
    }

    private void RemoveAt(int place)
    {
        _queuedDialogs.RemoveAt(place);
        RaiseTopDialogChanged();
        if (_queuedDialogs.Count > 0)
            return;
        _messageBoardMenuUIContainer!.ContainedMenu?.MenuContext?.Leave();
        _messageBoardMenuUIContainer.UnloadMenu(fade: true);
    }

    private void RaiseTopDialogChanged()
    {
        if (HaveCurrentMessage && !_messageBoardMenuUIContainer!.ContainedMenuEnabled)
            _messageBoardMenuUIContainer.LoadMenu();
        _topDialogChanged.Alive?.Invoke(TopMessageContainer);
    }

    /// <summary>Called when the board has been loaded, or is reopened while it is still fading out.</summary>
    private void OnBoardLoaded(UIMessageBoard board)
    {
        if (board.MenuContext is null)
        {
            MenuContextContainer.Instance.MenuContextManager.PushContext(
                new MenuContext(board, null, MenuContext.ContextFlags.Modal | MenuContext.ContextFlags.GameDriven)
            );
        }
        board.DialogDisplayed += OnDialogDisplayed;
        board.ButtonClicked += OnButtonClicked;
        board.OnTopDialogChanged(TopMessageContainer);
    }

    /// <summary>Passes the button to the caller of the displayed dialog.</summary>
    private void OnButtonClicked(MessageBoardButton button) => TopMessageContainer?.Data.Press(button);

    private void OnDialogDisplayed(UIMessageBoard board)
    {
        if (TopMessageContainer is { } top)
            Fill(board, top);
    }

    private void RefreshBoard()
    {
        if (_messageBoardMenuUIContainer?.ContainedMenu is { } board)
            OnDialogDisplayed(board);
    }
}
