namespace Zorvik.UI;

/// <summary>The window of all full-screen messages. Its content depends on the kind of message.</summary>
public sealed class UIFullscreenMessage : IMenu
{
    [Flags]
    public enum DisplayMode
    {
        None = 0,
        CloseButton = 1,
        Background = 2,
    }

    /// <summary>Bundle paths of the content, indexed by the kind of message. Kinds without a path can't be displayed.</summary>
    [Authored]
    internal string[] _contentPaths = [];

    [Authored]
    internal UiRect _contentAnchor = null!;

    [Authored]
    internal Image _background = null!;

    [Authored]
    internal Button _closeButton = null!;

    private Action? _onMessageClosed;
    private IFullscreenMessage? _currentMessage;
    private BundledMenuContainer<IFullscreenMessageContent>? _contentContainer;
    private Listeners<Action<IFullscreenMessageContent>> _messageContentLoaded;

    public event Action<IFullscreenMessageContent> MessageContentLoaded
    {
        add => _messageContentLoaded.Add(value);
        remove => _messageContentLoaded.Remove(value);
    }

    public UiRect ContentAnchor => _contentAnchor;

    public void InitializeMenu(IFullscreenMessage message, Action? onMessageClosed)
    {
        _currentMessage = message;
        _contentContainer?.Delete();
        ShowParts(DisplayMode.None);
        _onMessageClosed = onMessageClosed;
        _contentContainer = new BundledMenuContainer<IFullscreenMessageContent>(
            _contentAnchor,
            _contentPaths[(int)message.MessageType],
            OnContentLoaded
        );
        _contentContainer.LoadMenu();
    }

    /// <summary>Bound to the button; going back does the same.</summary>
    public void OnCloseButtonPressed()
    {
        if (_contentContainer?.ContainedMenu is { } content)
            content.CloseContent();
        _onMessageClosed?.Invoke();
    }

    public override SceneObject? GetFirstSelectable() =>
        _contentContainer?.ContainedMenu?.GetFirstSelectable() ?? base.GetFirstSelectable();

    public override void EnableUI(bool enable)
    {
        base.EnableUI(enable);
        if (enable)
            ShowParts(_contentContainer?.ContainedMenu is null ? DisplayMode.None : _currentMessage!.DisplayMode);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _contentContainer?.Delete();
        _contentContainer = null;
    }

    private void OnContentLoaded(IFullscreenMessageContent content)
    {
        content.InitializeContent(_currentMessage!);
        ShowParts(_currentMessage!.DisplayMode);
        // Share the context, so that going back works the same wherever the focus is.
        content.MenuContext = MenuContext;
        RefreshSelection();
        _messageContentLoaded.Alive?.Invoke(content);
    }

    private void ShowParts(DisplayMode mode)
    {
        _closeButton.SceneObject.SetActive((mode & DisplayMode.CloseButton) != 0);
        _background.Enabled = (mode & DisplayMode.Background) != 0;
    }
}
