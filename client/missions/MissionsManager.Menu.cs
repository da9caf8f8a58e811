/*
 * Lets the manager take its turn as a window in the modal queue. A finished mission is queued at
 * once on the map if _autoShowInMap is set; otherwise, like the day's first initialisation, it
 * sets _isMenuDisplayRequested, which waits for a map game mode to start. Show then opens the menu
 * through the UI header, and WindowClosedEvent hands the turn back when the menu closes.
 */
using NewContent;
using Zorvik.Missions.UI;
using Zorvik.UI;

namespace Zorvik.Missions;

// The missions menu opens automatically on the world map, once a day and when a mission is completed.
public sealed partial class MissionsManager : IModalWindow
{
    private bool _isMenuDisplayRequested;
    private bool _isQueued;
    private BundledMenuContainer<MissionsMenu>? _menu;
    private Listeners<Action<IModalWindow>> _windowClosedEvent;

    public event Action<IModalWindow> WindowClosedEvent
    {
        add => _windowClosedEvent.Add(value);
        remove => _windowClosedEvent.Remove(value);
    }

    public ModalWindowOrder Order => ModalWindowOrder.Message;

    public void Enqueue()
    {
        // Several missions may finish before this window is shown; they share one queue entry
        // until Show clears the flag.
        if (_isQueued)
            return;
        _isQueued = true;
        ModalWindowQueue.Instance.Enqueue(this, 0);
    }

    /// <summary>Shows the menu. The queue continues when the menu is closed, or immediately if the menu can't open.</summary>
    public void Show()
    {
        _isQueued = false;
        _isMenuDisplayRequested = false;
        _menu =
            Map.Map.Current is not null && UIHeaderFinder.TryGetInstance?.Header is { } header && header.CanUse()
                ? header.MissionsMenuContainer
                : null;
        // A menu that is already open is kept and only watched for its closing.
        if (_menu is { ContainedMenuEnabled: false })
            UIHeaderFinder.TryGetInstance!.Header!.ShowMissionsMenu();
        if (_menu is { ContainedMenuEnabled: true })
            _menu.InternalStateChanged += OnMenuChanged;
        else
            _windowClosedEvent.Alive?.Invoke(this);
    }

    public void Hide() => UIHeaderFinder.TryGetInstance?.Header?.UnloadMissionsMenu();

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        MissionsMenu.MenuToggleEvent += OnMenuToggled;
    }

    protected override void OnGameModeStarted(IGameMode gameMode)
    {
        if (gameMode is not Map.Map || QuorPlayerHelper.IsInTutorial())
            return;
        // Must precede the test below: on the first connection of a day, OnMissionInitSuccess sets
        // the request, so the menu still opens on this visit.
        if (!IsInitialized)
            InitializeMissions(onlyIfSavePresent: false);
        if (_isMenuDisplayRequested)
            Enqueue();
    }

    protected override void OnMissionFinished(IMission mission)
    {
        base.OnMissionFinished(mission);
        if (_autoShowInMap && Map.Map.Current is not null)
            Enqueue();
        else
            _isMenuDisplayRequested = true;
        NewContentManager.TryGetInstance?.TryAddNewContent(NodeSpecificType.MissionsHeader, 1);
    }

    private void OnMenuToggled(bool isShown)
    {
        if (!isShown)
            return;
        // Opening the menu by any route satisfies a pending request, so the next map visit doesn't
        // open it again.
        _isMenuDisplayRequested = false;
        if (
            NewContentManager.TryGetInstance is { } news
            && NewContentHashFactory.CanGenerateSpecificHash(NodeSpecificType.MissionsHeader, out string hash)
        )
            news.MarkContentAsSeen(news.FindRightData(hash, NodeSpecificType.MissionsHeader));
    }

    /// <summary>Reports that the menu has closed, also if it failed to load.</summary>
    private void OnMenuChanged(BundledMenuContainerInternalState before, BundledMenuContainerInternalState now)
    {
        if (_menu is not { } menu || menu.ContainedMenuEnabled)
            return;
        // Unsubscribing first makes one Show report one closing, even if a handler shows this
        // window again.
        menu.InternalStateChanged -= OnMenuChanged;
        _windowClosedEvent.Alive?.Invoke(this);
    }

    /// <summary>
    /// OnDestroy calls this, because the static event would otherwise keep a reference to the
    /// destroyed manager.
    /// </summary>
    private void UnsubscribeFromMenu()
    {
        MissionsMenu.MenuToggleEvent -= OnMenuToggled;
        _windowClosedEvent = default;
    }
}
