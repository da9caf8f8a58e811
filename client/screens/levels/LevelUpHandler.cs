using Zorvik.Common.Player;
using Zorvik.GameManagement;

namespace Zorvik.UI;

/// <summary>
/// Tells the player of a level that his device has counted, once nothing else wants the screen. Levels that the services tell have a window of
/// their own.
/// </summary>
public sealed class LevelUpHandler : Singleton<LevelUpHandler>, IModalWindow
{
    public const string MenuPath = "GUI/Prefabs/Common/LevelUp/LevelUpMenuBundle";

    [Authored] internal string _levelUpMessageUIBundlePath = MenuPath;

    private uint _levelReached;
    private bool _isWaiting, _isShown;
    private Listeners<Action<IModalWindow>> _windowClosedEvent;

    public event Action<IModalWindow> WindowClosedEvent { add => _windowClosedEvent.Add(value); remove => _windowClosedEvent.Remove(value); }

    public ModalWindowOrder Order => ModalWindowOrder.Level;

    /// <summary>Lessons wait while it is enabled.</summary>
    public BundledMenuContainer<LevelUpMessage>? LevelUpMessageMenuContainer { get; private set; }
    public LevelUpMessage? Menu => LevelUpMessageMenuContainer?.ContainedMenu;

    private static IInitializerGameContext? Initializer => GameManager.TryGetInstance?.GetGameContext<IInitializerGameContext>();

    public void Enqueue() => ModalWindowQueue.Instance.Enqueue(this, 0);

    public void Show()
    {
        (_isWaiting, _isShown) = (false, true);
        if (LevelUpMessageMenuContainer is { ContainedMenuEnabled: false } container) container.LoadMenu();
        else Hide();
    }

    public void Hide()
    {
        if (LevelUpMessageMenuContainer is { } container && container.NeedUnload()) container.UnloadMenu(fade: true);
        if (!_isShown) return;
        _isShown = false;
        _windowClosedEvent.Alive?.Invoke(this);
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        QuorPlayerHelper.LevelUpEvent += OnLevelUp;
        LevelUpMessageMenuContainer = new BundledMenuContainer<LevelUpMessage>(Transform.Parent, _levelUpMessageUIBundlePath, OnLevelUpMenuInstantiated);
    }

    protected override void OnDisable()
    {
        QuorPlayerHelper.LevelUpEvent -= OnLevelUp;
        Hide();
        LevelUpMessageMenuContainer?.Delete();
        LevelUpMessageMenuContainer = null;
        base.OnDisable();
    }

    protected override void OnFirstFrame()
    {
        if (GameManager.TryGetInstance is { } game) game.GameModeStopped += OnGameModeStopped;
        if (Initializer is { } connection) connection.DisconnectionHandler += Hide;
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance is { } game) game.GameModeStopped -= OnGameModeStopped;
        if (Initializer is { } connection) connection.DisconnectionHandler -= Hide;
        base.OnDestroy();
    }

    /// <summary>Several levels at once have one message, with the last of them.</summary>
    private void OnLevelUp(uint level)
    {
        _levelReached = level;
        if (_isWaiting) return;
        _isWaiting = true;
        Enqueue();
    }

    private void OnGameModeStopped(IGameMode gameMode) => Hide();

    private void OnLevelUpMenuInstantiated(LevelUpMessage message)
    {
        message.LevelUpAnimationFinishedEvent += Hide;
        MenuContext.MenuContextManager.PushContext(new LevelUpUIMenuContext(message, MenuContext.MenuContextManager.GetLastContext()));
        message.Initialize(_levelReached);
    }
}

/// <summary>Cancel leads on, not back.</summary>
public sealed class LevelUpUIMenuContext : MenuContext
{
    private readonly LevelUpMessage? _message;

    public LevelUpUIMenuContext(LevelUpMessage? message, MenuContext? ownerContext) : base(message, ownerContext) =>
        (_message, _IsModal, IsBackable) = (message, true, false);

    public override void OnCancel(EventData? data)
    {
        data?.Use();
        _message?.Skip();
    }
}
