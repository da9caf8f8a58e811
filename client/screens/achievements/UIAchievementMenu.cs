using Zorvik.Achievements;
using Zorvik.Common.Player;

namespace Zorvik.UI;

/// <summary>What the player has achieved and can achieve. Those with a reward that waits come first.</summary>
public sealed class UIAchievementMenu : IMenu
{
    [Authored] internal GridLayoutGroupDynamic _gridLayout = null!;

    // Of the rows, by how far the player is.
    [Authored] internal Color _onGoingColor, _completeColor, _consumedColor;

    private List<Achievement>? _displayableAchievements;

    public GridLayoutGroupDynamic GridLayout => _gridLayout;

    private static AchievementManager? Manager => AchievementManager.TryGetInstance;

    /// <summary>Bound to the button that leads here.</summary>
    public void Open()
    {
        SceneObject.SetActive(true);
        MenuContext.MenuContextManager.PushContext(new MenuContextAchievement(this, MenuContext.MenuContextManager.GetLastContext()));
    }

    /// <summary>Bound to the cross.</summary>
    public void Close()
    {
        MenuContext?.Leave();
        SceneObject.SetActive(false);
    }

    public void InitializeMenu(bool keepPositionInScrollRect)
    {
        if (Manager is not { } manager) return;
        // The order stays while the menu is open: nothing jumps away from under the player's finger.
        _displayableAchievements ??= [.. manager.GetDisplayableAchievements().OrderByDescending(achievement => manager.GetAchievementState(achievement) == AchievementState.Complete)];
        _gridLayout.InitCell += OnCellInit;
        _gridLayout.NbVirtualChildren = _displayableAchievements.Count;
        _gridLayout.Reinit(keepPositionInScrollRect);
    }

    public override void EnableUI(bool enable)
    {
        base.EnableUI(enable);
        if (Manager is not { } manager) return;
        manager.AchievementComplete -= OnAchievementCompleted;
        manager.AchievementConsumed -= OnAchievementConsumed;
        if (!enable) return;
        manager.AchievementComplete += OnAchievementCompleted;
        manager.AchievementConsumed += OnAchievementConsumed;
        _displayableAchievements = null;
        InitializeMenu(keepPositionInScrollRect: false);
    }

    protected override void OnDestroy()
    {
        if (Manager is { } manager)
        {
            manager.AchievementComplete -= OnAchievementCompleted;
            manager.AchievementConsumed -= OnAchievementConsumed;
        }
        base.OnDestroy();
    }

    private void OnCellInit(UiRect cell, int position)
    {
        if (Manager is not { } manager || cell.GetComponent<AchievementItem>() is not { } item || _displayableAchievements is not { } known) return;
        AchievementState state = manager.GetAchievementState(known[position]);
        item.ItemIndex = position;
        item.InitializeAchievementItem(known[position], state,
            state switch { AchievementState.Complete => _completeColor, AchievementState.Consumed => _consumedColor, _ => _onGoingColor }, OnAchievementItemConsumed);
    }

    /// <summary>The next one of its row takes its place.</summary>
    private void OnAchievementItemConsumed(AchievementItem item)
    {
        if (Manager is not { } manager || item.CurrentAchivement is not { } achievement) return;
        if (manager.RetrieveChildAchievement(achievement) is { } next && _displayableAchievements?.IndexOf(achievement) is >= 0 and var index)
            _displayableAchievements[index] = next;
        InitializeMenu(keepPositionInScrollRect: true);
    }

    private void OnAchievementCompleted(Achievement achievement, QuorAchievementProfile record) => InitializeMenu(keepPositionInScrollRect: true);

    private void OnAchievementConsumed(bool success, Achievement achievement, QuorAchievementProfile? record, RewardList? rewards) =>
        Common.MainMenu.MainMenu.Current?.UIMainMenu?.Header?.UpdateHeader();
}
