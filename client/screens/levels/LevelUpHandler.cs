/*
 * Turns a level-up event into one queued modal window and reports when that window has closed.
 * OnLevelUp enqueues this object; Show then loads the bundled message, OnLevelUpMenuInstantiated
 * initializes it, and the end of its animation leads to Hide, which unloads it and raises
 * WindowClosedEvent. A disconnection or a stopped game mode takes the same way out through Hide.
 * If a confirm dialog is open, the window closes at once and the message is queued again after a
 * transition to the map.
 */
using MessageBoard;
using Transitions;
using Zorvik.Common.Player;
using Zorvik.GameManagement;

namespace Zorvik.UI;

/// <summary>Shows a message when the game itself computes a new level. New levels from the services are shown in a different window.</summary>
public sealed class LevelUpHandler : Singleton<LevelUpHandler>, IModalWindow
{
    public const string MenuPath = "GUI/Prefabs/Common/LevelUp/LevelUpMenuBundle";

    [Authored]
    internal string _levelUpMessageUIBundlePath = MenuPath;

    [Authored]
    internal SoundGroup? _mixer;

    [Authored]
    internal SoundClip? _levelUpMusic;

    private BundledMenuContainer<LevelUpMessage>? _levelUpMessageMenuContainer;
    /// <summary>
    /// True from queueing until Show. Further level-ups in that time are dropped, which loses
    /// nothing because the level is read only when the message is instantiated.
    /// </summary>
    private bool _isWaiting;
    /// <summary>
    /// True from Show until the closed event is raised, so that each Show is answered by at most
    /// one such event, however many paths call Hide.
    /// </summary>
    private bool _isShown;

    // Whether an open dialog has prevented the message. The message is then shown when the player returns to the world map.
    private bool _missChanceToShowLevelUp;
    private Listeners<Action<IModalWindow>> _windowClosedEvent;

    public event Action<IModalWindow> WindowClosedEvent
    {
        add => _windowClosedEvent.Add(value);
        remove => _windowClosedEvent.Remove(value);
    }

    public ModalWindowOrder Order => ModalWindowOrder.Level;

    /// <summary>The container of the message, or null while this component is disabled.</summary>
    public BundledMenuContainer<LevelUpMessage>? LevelUpMessageMenuContainer => _levelUpMessageMenuContainer;
    public LevelUpMessage? Menu => _levelUpMessageMenuContainer?.ContainedMenu;

    private static IInitializerGameContext? Initializer => GameManager.TryGetInstance?.GetGameContext<IInitializerGameContext>();

    public void Enqueue() => ModalWindowQueue.Instance.Enqueue(this, 0);

    public void Show()
    {
        _isWaiting = false;
        _isShown = true;
        OnPermissionGranted();
    }

    public void Hide()
    {
        UnloadMenu();
        RaiseWindowClosed();
    }

    public void UnloadMenu()
    {
        if (_levelUpMessageMenuContainer is { } container && container.NeedUnload())
            container.UnloadMenu(fade: true);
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
        // OnDisable deletes the container, so each enabling needs a new one.
        _levelUpMessageMenuContainer = new BundledMenuContainer<LevelUpMessage>(
            Transform.Parent,
            _levelUpMessageUIBundlePath,
            OnLevelUpMenuInstantiated
        );
        _levelUpMessageMenuContainer.InternalStateChanged += OnContainerChanged;
    }

    protected override void OnDisable()
    {
        QuorPlayerHelper.LevelUpEvent -= OnLevelUp;
        // Must come before the container is deleted and cleared, because UnloadMenu works on that
        // field. It also raises the closed event if the window was being shown.
        Hide();
        _levelUpMessageMenuContainer?.Delete();
        _levelUpMessageMenuContainer = null;
        base.OnDisable();
    }

    protected override void OnFirstFrame()
    {
        // Without a game manager at this point, the handler never subscribes to disconnections or
        // game mode changes.
        if (GameManager.TryGetInstance is not { } game)
            return;
        if (Initializer is { } connection)
            connection.DisconnectionHandler += OnDisconnection;
        game.GameModeStopped += OnGameModeStoped;
        game.GameModeStarted += OnGameModeStart;
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance is { } game)
        {
            if (Initializer is { } connection)
                connection.DisconnectionHandler -= OnDisconnection;
            game.GameModeStopped -= OnGameModeStoped;
            game.GameModeStarted -= OnGameModeStart;
        }
        if (TransitionManager.TryGetInstance is { } transitions)
            transitions.TransitionFinishedEvent -= OnTransitionFinished;
        base.OnDestroy();
    }

    /// <summary>Queues the message. If several levels are reached at once, only the last level is shown.</summary>
    private void OnLevelUp(uint level)
    {
        if (_isWaiting)
            return;
        _isWaiting = true;
        Enqueue();
    }

    private void OnPermissionGranted()
    {
        // Set anew on each Show, so a retry that meets another open dialog is remembered as missed
        // again.
        _missChanceToShowLevelUp = ConfirmDialogManager.TryGetInstance is { HaveCurrentMessage: true };
        // With a dialog open or no container, nothing will be displayed, so the window closes
        // immediately. Otherwise the menu is loaded, or, if it is already enabled but has no
        // context, only given a context. A menu that has both is left as it is.
        if (_missChanceToShowLevelUp || _levelUpMessageMenuContainer is not { } container)
            RaiseWindowClosed();
        else if (!container.ContainedMenuEnabled)
            container.LoadMenu();
        else if (container.ContainedMenu is { MenuContext: null } message)
            PushContext(message);
    }

    private void OnLevelUpMenuInstantiated(LevelUpMessage message)
    {
        // The event is static, so this listener is added per instantiated message and removed
        // again when the animation finishes.
        LevelUpMessage.LevelUpAnimationFinishedEvent += OnLevelUpAnimationFinished;
        PushContext(message);
        // Without a transition, Initialize launches the message straight away, which ends in this
        // exception after the level text and music are set; the catch then leaves out the gold
        // step. During a transition Initialize returns normally, and the message catches the
        // exception itself later.
        try
        {
            message.Initialize(QuorPlayerHelper.GetShownLevel(), _mixer, _levelUpMusic);
        }
        catch (PurchaseKivoReworkException)
        {
            message.SkipGoldStep();
        }
    }

    private void OnLevelUpAnimationFinished()
    {
        LevelUpMessage.LevelUpAnimationFinishedEvent -= OnLevelUpAnimationFinished;
        Hide();
    }

    private void OnDisconnection() => Hide();

    private void OnGameModeStoped(IGameMode gameMode) => Hide();

    private void OnGameModeStart(IGameMode gameMode)
    {
        // All three conditions are needed: a missed message, the map as the new mode, and a
        // running transition whose end can be awaited. If one fails, the flag keeps its value for
        // the next mode start.
        if (_missChanceToShowLevelUp && gameMode is Map.Map && TransitionManager.TryGetInstance is { IsInTransition: true } transitions)
            transitions.TransitionFinishedEvent += OnTransitionFinished;
    }

    private void OnTransitionFinished()
    {
        // Unsubscribe first, so that later transitions don't queue the message again.
        if (TransitionManager.TryGetInstance is { } transitions)
            transitions.TransitionFinishedEvent -= OnTransitionFinished;
        _missChanceToShowLevelUp = false;
        OnLevelUp(QuorPlayerHelper.GetCurrentLevel());
    }

    /// <summary>Lets the next window open if the message can't be loaded.</summary>
    private void OnContainerChanged(BundledMenuContainerInternalState before, BundledMenuContainerInternalState now)
    {
        // An unload started by Hide still has its menu here and is ignored, since Hide raises the
        // closed event itself.
        if (now == BundledMenuContainerInternalState.Unloading && Menu is null)
            RaiseWindowClosed();
    }

    /// <summary>Lets the next window open.</summary>
    private void RaiseWindowClosed()
    {
        if (!_isShown)
            return;
        // Cleared before the call, so that a listener that leads back to Hide can't raise the
        // event a second time.
        _isShown = false;
        _windowClosedEvent.Alive?.Invoke(this);
    }

    /// <summary>
    /// The last context becomes the owner of the new one.
    /// </summary>
    private static void PushContext(LevelUpMessage message) =>
        MenuContext.MenuContextManager.PushContext(new LevelUpUIMenuContext(message, MenuContext.MenuContextManager.GetLastContext()));
}
