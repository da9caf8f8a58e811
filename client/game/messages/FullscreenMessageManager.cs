using Zorvik.UI;

/// <summary>
/// Shows messages that cover the screen, one after the other. Their menu is in memory only while there is one.
/// </summary>
public sealed class FullscreenMessageManager : Singleton<FullscreenMessageManager>
{
    public enum MessageType
    {
        PromotionalSinglePack = 0,
        PromotionalMultiplePacks = 1,
        SystemAnnouncement = 2,
        WhatsNew = 3,
        UserMessage = 4,
        Count = 5,
    }

    [Authored] internal string _fullscreenMessageMenuBundlePath = BundlePaths.FullscreenMessages;

    private readonly Queue<(IFullscreenMessage Message, Action? OnClosed)> _waiting = [];
    private BundledMenuContainer<UIFullscreenMessage>? _fullscreenMenuContainer;
    private IFullscreenMessage? _currentMessage;
    private Action? _onMessageClosed;

    public IFullscreenMessage? CurrentMessage => _currentMessage;

    /// <summary>While another message is shown, this one waits for its end.</summary>
    public void DisplayMessage(IFullscreenMessage message, Action? onMessageClosed)
    {
        if (_currentMessage is not null)
        {
            _waiting.Enqueue((message, onMessageClosed));
            return;
        }
        (_currentMessage, _onMessageClosed) = (message, onMessageClosed);
        _fullscreenMenuContainer ??=
            new BundledMenuContainer<UIFullscreenMessage>(Transform, _fullscreenMessageMenuBundlePath, OnFullscreenMessageMenuInstantiated);
        _fullscreenMenuContainer.LoadMenu();
    }

    public void CloseMessage()
    {
        if (_currentMessage is null) return;
        Action? onClosed = _onMessageClosed;
        onClosed.Alive?.Invoke();
        (_currentMessage, _onMessageClosed) = (null, null);
        _fullscreenMenuContainer?.Delete();
        _fullscreenMenuContainer = null;
        GarbageManager.GCCollect();
        if (_waiting.TryDequeue(out (IFullscreenMessage Message, Action? OnClosed) next)) DisplayMessage(next.Message, next.OnClosed);
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnFirstFrame()
    {
        if (CashShopManager.TryGetInstance?.CashShopMenuUIContainer is not { } shop) return;
        shop.ContainedMenuShown += OnCashShopShown;
        shop.ContainedMenuHidden += OnCashShopHidden;
    }

    protected override void OnFrame()
    {
        if (_currentMessage is null || _fullscreenMenuContainer!.ContainedMenuEnabled) return;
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
        MenuContextContainer.Instance.MenuContextManager.PushContext(new FullscreenMessageMenuContext(menu));
        menu.InitializeMenu(_currentMessage!, CloseMessage);
    }

    // The shop may be opened from a message, which comes back afterwards.

    private void OnCashShopShown()
    {
        if (_fullscreenMenuContainer is { ContainedMenuEnabled: true, ContainedMenu: { } menu }) menu.Hide();
    }

    private void OnCashShopHidden()
    {
        if (_fullscreenMenuContainer is { ContainedMenuEnabled: true, ContainedMenu: { } menu }) menu.Show();
    }
}
