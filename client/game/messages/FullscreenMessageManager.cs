/*
 * Queues full-screen messages and shows them one at a time through ModalWindowQueue.
 * DisplayMessage stores a message, and Enqueue requests a turn; Show then takes the oldest message
 * and loads the menu, which receives the message together with CloseMessage. CloseMessage runs the
 * message's callback, deletes the menu and requests the next turn. The flag _isProcessingMessage
 * stays set from the request to the close, so further messages only wait.
 */
using Zorvik.UI;

/// <summary>Shows full-screen messages one after the other. Their menu is only in memory while a message is shown.</summary>
public sealed class FullscreenMessageManager : Singleton<FullscreenMessageManager>, IModalWindow
{
    public enum MessageType
    {
        /// <summary>
        /// UIFullscreenMessage uses these numbers as indexes into its content paths: UserMessage,
        /// 4, selects the fifth path. Renumbering a kind changes which content it loads.
        /// </summary>
        PromotionalSinglePack = 0,
        PromotionalMultiplePacks = 1,
        SystemAnnouncement = 2,
        WhatsNew = 3,
        UserMessage = 4,
        Count = 5,
    }

    [Authored]
    internal string _fullscreenMessageMenuBundlePath = BundlePaths.FullscreenMessages;

    private readonly Queue<(IFullscreenMessage Message, Action? OnClosed)> _waiting = [];
    private BundledMenuContainer<UIFullscreenMessage>? _fullscreenMenuContainer;
    private IFullscreenMessage? _currentMessage;
    private Action? _onMessageClosed;
    private bool _isProcessingMessage;
    private Listeners<Action<IModalWindow>> _windowClosedEvent;

    /// <summary>Raised when a message was closed. Other windows may appear before the next message.</summary>
    public event Action<IModalWindow> WindowClosedEvent
    {
        add => _windowClosedEvent.Add(value);
        remove => _windowClosedEvent.Remove(value);
    }

    public IFullscreenMessage? CurrentMessage => _currentMessage;

    /// <summary>Shows a message as soon as no other window covers the screen.</summary>
    public void DisplayMessage(IFullscreenMessage message, Action? onMessageClosed)
    {
        _waiting.Enqueue((message, onMessageClosed));
        Enqueue();
    }

    public void Enqueue()
    {
        // Three messages added in a row make one request; the other two get theirs as CloseMessage
        // calls this method again.
        if (_isProcessingMessage || _waiting.Count == 0)
            return;
        _isProcessingMessage = true;
        ModalWindowQueue.Instance.Enqueue(this, 0);
    }

    public void Show()
    {
        (_currentMessage, _onMessageClosed) = _waiting.Dequeue();
        _fullscreenMenuContainer ??= new BundledMenuContainer<UIFullscreenMessage>(
            Transform,
            _fullscreenMessageMenuBundlePath,
            OnFullscreenMessageMenuInstantiated
        );
        _fullscreenMenuContainer.LoadMenu();
    }

    public void Hide() => CloseMessage();

    public void CloseMessage()
    {
        // Hide, the menu and the content can all ask to close. Once the message is gone, a further
        // call does nothing.
        if (_currentMessage is null)
            return;
        Action? onClosed = _onMessageClosed;
        Utils.InvokeEach(onClosed.Alive, static handler => handler());
        _currentMessage = null;
        _onMessageClosed = null;
        _fullscreenMenuContainer?.Delete();
        _fullscreenMenuContainer = null;
        GarbageManager.GCCollect();
        // Cleared before the event, so a handler that adds a message can request the next turn
        // itself. The Enqueue below then returns at once.
        _isProcessingMessage = false;
        Utils.InvokeEach(_windowClosedEvent.Alive, handler => handler(this));
        Enqueue();
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnFirstFrame()
    {
        if (CashShopManager.TryGetInstance?.CashShopMenuUIContainer is not { } shop)
            return;
        shop.ContainedMenuShown += OnCashShopShown;
        shop.ContainedMenuHidden += OnCashShopHidden;
    }

    protected override void OnFrame()
    {
        // A message without an enabled menu could not be closed by the player and would hold up
        // the queue. Closing it here still runs its callback. Show sets the container along with
        // the message, hence the null-forgiving operator.
        if (_currentMessage is null || _fullscreenMenuContainer!.ContainedMenuEnabled)
            return;
        Logger.LogError(nameof(FullscreenMessageManager), $"There is no menu for {_currentMessage.MessageType}: the message is skipped");
        CloseMessage();
    }

    protected override void OnDestroy()
    {
        if (CashShopManager.TryGetInstance?.CashShopMenuUIContainer is { } shop)
        {
            shop.ContainedMenuShown -= OnCashShopShown;
            shop.ContainedMenuHidden -= OnCashShopHidden;
        }
        _fullscreenMenuContainer?.Delete();
        base.OnDestroy();
    }

    private void OnFullscreenMessageMenuInstantiated(UIFullscreenMessage menu)
    {
        // The window passes its own MenuContext on to the loaded content, so the context is pushed
        // before InitializeMenu starts that load.
        MenuContextContainer.Instance.MenuContextManager.PushContext(new FullscreenMessageMenuContext(menu));
        menu.InitializeMenu(_currentMessage!, CloseMessage);
    }

    // The shop can be opened from a message, which is shown again afterwards.

    private void OnCashShopShown()
    {
        if (_fullscreenMenuContainer is { ContainedMenuEnabled: true, ContainedMenu: { } menu })
            menu.Hide();
    }

    private void OnCashShopHidden()
    {
        if (_fullscreenMenuContainer is { ContainedMenuEnabled: true, ContainedMenu: { } menu })
            menu.Show();
    }
}
