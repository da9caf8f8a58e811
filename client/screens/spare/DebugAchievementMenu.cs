/*
 * Fills a list with one row per displayable achievement and lets a tester advance each by its
 * button. Show and AchievementChildRevealed both lead to InitializeDebugItems, which rebuilds the
 * list. A row keeps its achievement from InitializeItem and passes it to AchievementManager when
 * its button is pressed.
 */
using Zorvik.UI;

namespace Zorvik.Achievements;

/// <summary>Lists the visible achievements, for testing.</summary>
public sealed class DebugAchievementMenu : IMenu
{
    [Authored]
    internal DebugAchievementItem _itemTemplate = null!;

    [Authored]
    internal UiRect _gridLayout = null!;

    private readonly List<DebugAchievementItem> _items = [];

    public override void Show()
    {
        base.Show();
        if (AchievementManager.TryGetInstance is { } manager)
            manager.AchievementChildRevealed += OnChildRevealed;
        InitializeDebugItems();
    }

    public void InitializeDebugItems()
    {
        // Destroys the rows' scene objects before clearing the list, as the list holds the only
        // references to them here.
        foreach (DebugAchievementItem item in _items)
            Destroy(item.SceneObject);
        _items.Clear();
        // Without a manager the fallback is an empty sequence, so the list ends up empty.
        foreach (Achievement achievement in AchievementManager.TryGetInstance?.GetDisplayableAchievements() ?? [])
        {
            DebugAchievementItem item = Clone(_itemTemplate, _gridLayout);
            item.SceneObject.SetActive(true);
            item.InitializeItem(achievement);
            _items.Add(item);
        }
    }

    /// <summary>Links this list to the achievements in the header, so that both are shown and hidden together.</summary>
    public void OnGameModeStarted(IGameMode gameMode)
    {
        // Leaves before unsubscribing if there is no header yet, so a subscription to
        // GameModeStarted survives and a later start can try again.
        if (UIHeaderFinder.TryGetInstance?.Header is not { } header)
            return;
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStarted -= OnGameModeStarted;
        header.AchievementMenuUIContainer.ContainedMenuShown += Show;
        header.AchievementMenuUIContainer.ContainedMenuHidden += Hide;
    }

    protected override void OnDestroy()
    {
        if (AchievementManager.TryGetInstance is { } manager)
            manager.AchievementChildRevealed -= OnChildRevealed;
        base.OnDestroy();
    }

    private void OnChildRevealed(Achievement revealed, Achievement claimed) => InitializeDebugItems();
}

public sealed class DebugAchievementItem : Component
{
    private const string TitlePrefix = "ACHIEVEMENTTITLE_";

    [Authored]
    internal Label _nameText = null!;

    private Achievement? _achievement;

    public void InitializeItem(Achievement achievement)
    {
        _achievement = achievement;
        // Shows "ACHIEVEMENTTITLE_WIN" as "WIN"; a name without the prefix stays as it is.
        _nameText.Text = achievement.Name.Replace(TitlePrefix, "");
    }

    /// <summary>Bound to the row's button.</summary>
    public void OnCompleteButtonPressed()
    {
        if (_achievement is { } achievement)
            AchievementManager.TryGetInstance?.IncrementAchievementProgression(achievement);
    }
}
