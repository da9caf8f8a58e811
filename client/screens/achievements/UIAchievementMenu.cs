using Zorvik.Achievements;
using Zorvik.Common.Player;
using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>Lists the player's achievements. Those with a reward to claim come first.</summary>
public sealed partial class UIAchievementMenu : IMenu
{
    [Authored]
    internal GridLayoutGroupDynamicAdvanced _gridLayout = null!;

    /// <summary>Parent of the flying rewards, which are drawn above the rest of the menu.</summary>
    [Authored]
    internal UiRect _body = null!;

    // Row colours by the achievement's state.
    [Authored]
    internal Color _onGoingColor;

    [Authored]
    internal Color _completeColor;

    [Authored]
    internal Color _consumedColor;

    // In seconds. When a reward has been claimed, its row slides out. After the delay, the row of the next achievement starts to slide in.
    [Authored]
    internal float _translationAnimationDuration = 1.5f;

    [Authored]
    internal float _delayBetweenAnimations = 1f;

    private List<Achievement>? _displayableAchievements;
    private bool _mustInitialize;
    private bool _keepsPosition;
    private AsyncOperationWaiting? _synchronizationWaiter;

    public GridLayoutGroupDynamicAdvanced GridLayout => _gridLayout;

    private static AchievementManager? Manager => AchievementManager.TryGetInstance;

    /// <summary>Bound to the button that opens the menu.</summary>
    public void Open()
    {
        SceneObject.SetActive(true);
        MenuContext.MenuContextManager.PushContext(new MenuContextAchievement(this, MenuContext.MenuContextManager.GetLastContext()));
    }

    /// <summary>Bound to the close button.</summary>
    public void Close()
    {
        if (UIHeaderFinder.TryGetInstance?.Header is { } header && header.AchievementMenuUIContainer.ContainedMenu == this)
        {
            header.UnloadAchievementMenu();
            return;
        }
        MenuContext?.Leave();
        SceneObject.SetActive(false);
    }

    /// <summary>Schedules a rebuild of the list. Several calls before the rebuild cause only one.</summary>
    public void InitializeMenu(bool keepPositionInScrollRect)
    {
        _keepsPosition = keepPositionInScrollRect && (!_mustInitialize || _keepsPosition);
        _mustInitialize = true;
    }

    public override void EnableUI(bool enable)
    {
        base.EnableUI(enable);
        if (!enable)
        {
            // The menu is hidden: end the animations.
            foreach (AchievementAnimationContainer claim in _currentAnimations.ToArray())
                claim.State = AnimationState.Finished;
            StopWaiting();
        }
        SetListening(enable);
        if (!enable)
            return;
        // Only sort when the menu opens, so that rows don't move under the player's finger.
        _displayableAchievements = null;
        InitializeMenu(keepPositionInScrollRect: false);
    }

    /// <summary>Returns the first achievement with an unclaimed reward. If there is none, returns the row in the middle of the view.</summary>
    public override SceneObject? GetFirstSelectable()
    {
        if (FindWaitingReward()?.SceneObject is { } waiting)
            return waiting;
        int slot = _gridLayout.GetMostCenteredItem();
        if (slot >= 0 && _gridLayout.GetActiveChildById(_gridLayout.GetInternCellId(slot)) is { } cell)
            return cell.SceneObject;
        return base.GetFirstSelectable();
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!_mustInitialize || _currentAnimations.Count > 0 || Manager is not { } manager)
            return;
        if (manager.IsSynchronizing)
        {
            _synchronizationWaiter ??= AsyncOperationWaitingManager.TryGetInstance?.CreateNewWaiter(
                IconPosition.Center,
                useAlpha: false,
                isModal: true,
                null
            );
            return;
        }
        StopWaiting();
        _mustInitialize = false;
        FillList(manager);
    }

    /// <summary>Fills the list before the menu is shown for the first time.</summary>
    internal void Prepare()
    {
        if (Manager is { IsSynchronizing: false } manager)
            FillList(manager);
    }

    private void FillList(AchievementManager manager)
    {
        ClearTemporaryItems();
        // Cells are reassigned: keep the selection on the same achievement.
        int selected = _displayableAchievements is null
            ? 0
            : EventSystem.Current?.Selected?.GetComponent<AchievementItem>()?.ItemIndex ?? -1;
        _displayableAchievements ??= manager
            .GetDisplayableAchievements()
            .OrderByDescending(achievement => manager.GetAchievementState(achievement) == AchievementState.Complete)
            .ToList();
        _gridLayout.InitCell += OnCellInit;
        _gridLayout.DeInitCell += OnCellRelease;
        _gridLayout.NbVirtualChildren = _displayableAchievements.Count;
        _gridLayout.Reinit(_keepsPosition);
        if (selected >= 0 && selected < _displayableAchievements.Count && _gridLayout.GetActiveChildById(selected) is { } cell)
            SetCurrentSelectable(cell.SceneObject);
    }

    /// <summary>Updates the selectable rows, because the input device may have changed while another window was open.</summary>
    protected override void _OnFocusEnter()
    {
        SetRowsInteractable(InputManager.UsesSelection);
        base._OnFocusEnter();
    }

    protected override void _OnGamepadConnected(InputDevice device)
    {
        // Must come first, so that there is something to select.
        SetRowsInteractable(true);
        base._OnGamepadConnected(device);
        RefreshSelection();
    }

    protected override void _OnGamepadDisconnected(InputDevice device)
    {
        base._OnGamepadDisconnected(device);
        SetRowsInteractable(false);
    }

    protected override void OnDestroy()
    {
        StopWaiting();
        SetListening(false);
        ClearTemporaryItems();
        base.OnDestroy();
    }

    private void SetListening(bool isOn)
    {
        if (Manager is not { } manager)
            return;
        manager.AchievementProgress -= OnAchievementChanged;
        manager.AchievementComplete -= OnAchievementChanged;
        AchievementAnimationContainer.AnimationChangedState -= OnAnimationChangedState;
        if (!isOn)
            return;
        AchievementAnimationContainer.AnimationChangedState += OnAnimationChangedState;
        manager.AchievementProgress += OnAchievementChanged;
        manager.AchievementComplete += OnAchievementChanged;
    }

    /// <summary>Chooses what players can select: whole rows with keys or a gamepad, buttons and the scroll bar with a pointer.</summary>
    private void SetRowsInteractable(bool areInteractable)
    {
        if (_gridLayout.ScrollRect?.VerticalBar is { } bar)
            bar.Interactable = !areInteractable;
        foreach (UiRect cell in _gridLayout.RectChildrens)
            if (cell.GetComponent<AchievementItem>() is { } item)
                item.SetSelfInteractable(areInteractable);
    }

    private AchievementItem? FindWaitingReward() =>
        _gridLayout
            .RectChildrens.Select(static cell => cell.GetComponent<AchievementItem>())
            .Where(static row => row is { _rewardButton.SceneObject.ActiveInHierarchy: true })
            .MinBy(static row => row!.ItemIndex);

    private void StopWaiting()
    {
        AsyncOperationWaitingManager.TryGetInstance?.RemoveWaiter(_synchronizationWaiter);
        _synchronizationWaiter = null;
    }

    private void OnAchievementChanged(Achievement achievement, QuorAchievementProfile record) =>
        InitializeMenu(keepPositionInScrollRect: true);

    private void OnCellInit(UiRect cell, int position)
    {
        if (
            cell.GetComponent<AchievementItem>() is not { } item
            || _displayableAchievements?.ElementAtOrDefault(position) is not { } achievement
        )
            return;
        item.ItemIndex = position;
        InitializeAchievementItem(item, achievement);
    }

    private void OnCellRelease(UiRect cell, int position)
    {
        if (cell.GetComponent<AchievementItem>() is not { } item)
            return;
        item.ReleaseItem();
        RemoveAchievementAnimation(item);
    }

    private void InitializeAchievementItem(AchievementItem item, Achievement achievement)
    {
        if (Manager is not { } manager)
            return;
        AchievementState state = manager.GetAchievementState(achievement);
        Color ground = state switch
        {
            AchievementState.Complete => _completeColor,
            AchievementState.Consumed => _consumedColor,
            _ => _onGoingColor,
        };
        item.InitializeAchievementItem(
            achievement,
            state,
            ground,
            manager.GetAchievementReward(achievement),
            InputManager.UsesSelection,
            OnAchievementItemConsumed
        );
    }
}
