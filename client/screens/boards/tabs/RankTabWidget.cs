namespace Zorvik.Kivo.Leaderboards;

/// <summary>A row of tabs for ranks, tiers or leagues. The screen creates the tabs and handles the selection.</summary>
public sealed class RankTabWidget : Component
{
    private const int None = -1;

    /// <summary>Parent of the tabs.</summary>
    [Authored]
    internal Transform _itemsRoot = null!;

    [Authored]
    internal RankTabItem _rankTabItemModel = null!;

    private List<RankTabItem>? _rankTabItemList;
    private RankTabItem? _currentlySelectedItem;
    private bool _isCurrentlySelectingTab;
    private Listeners<Action<int>> _tabChangedEvent;

    /// <summary>Raised with the tab's id, or with -1 when no tab is selected any more.</summary>
    public event Action<int> TabChangedEvent
    {
        add => _tabChangedEvent.Add(value);
        remove => _tabChangedEvent.Remove(value);
    }

    /// <summary>Whether <see cref="TabChangedEvent"/> is being raised. If a listener selects another tab, that tab is only highlighted.</summary>
    public bool IsCurrentlySelectingTab => _isCurrentlySelectingTab;

    /// <summary>Index of the selected tab, or 0 if there is none.</summary>
    public int CurrentRank => _currentlySelectedItem is { } tab ? Math.Max(_rankTabItemList?.IndexOf(tab) ?? 0, 0) : 0;

    /// <param name="selected">Whether to select the tab immediately, which raises the event.</param>
    /// <param name="overrideItemModel">Template for a tab that looks different.</param>
    public RankTabItem AddItem(int id, string rankName, Color tierColor, bool selected, RankTabItem? overrideItemModel = null)
    {
        _rankTabItemList ??= [];
        RankTabItem tab = Clone(overrideItemModel.Alive ?? _rankTabItemModel, _itemsRoot);
        tab.SceneObject.Name = $"rankTabItem_{rankName}";
        tab.SceneObject.SetActive(true);
        _rankTabItemList.Add(tab);
        tab.SetInfo(id, rankName, tierColor, OnTabSelectedEvent);
        if (selected)
            tab.PerformSelection(silentSelect: false);
        else
            tab.Unselect();
        return tab;
    }

    /// <param name="rankIndex">A negative value clears the selection.</param>
    /// <param name="silentSelect">Whether to only highlight the tab.</param>
    public void SelectRank(int rankIndex, bool silentSelect)
    {
        if (_rankTabItemList is null)
            Warn("Rank tab list can not be null, abort !");
        else if (rankIndex < 0)
            OnTabSelectedEvent(null);
        else if (rankIndex >= _rankTabItemList.Count)
            Warn($"Try to select rank index {rankIndex} but it's out of range");
        else if (_rankTabItemList[rankIndex] == null)
            Warn($"Rank tab item of index {rankIndex} is null, abort!");
        else
            _rankTabItemList[rankIndex].PerformSelection(silentSelect);
    }

    public void SelectRankId(int itemId, bool silentSelect)
    {
        if (_rankTabItemList?.Find(tab => tab != null && tab.Id == itemId) is { } tab)
            tab.PerformSelection(silentSelect);
        else
            Warn($"Try to select item id {itemId} but it can't be found");
    }

    /// <summary>Clears the selection without raising the event.</summary>
    public void Unselect()
    {
        if (_currentlySelectedItem != null)
            _currentlySelectedItem.Unselect();
        _currentlySelectedItem = null;
    }

    public void ForceUnselectExcept(RankTabItem? doNotUnselect)
    {
        foreach (RankTabItem tab in _rankTabItemList ?? [])
            if (tab != null && !ReferenceEquals(tab, doNotUnselect))
                tab.Unselect();
    }

    public void ClearItems()
    {
        if (_rankTabItemList is null)
            return;
        foreach (RankTabItem tab in _rankTabItemList)
            if (tab != null)
                Destroy(tab.SceneObject);
        _rankTabItemList.Clear();
        _currentlySelectedItem = null;
    }

    public void ClearTabChangeEvents() => _tabChangedEvent = default;

    public void OnTabSelectedEvent(RankTabItem? selectedItem)
    {
        if (_isCurrentlySelectingTab)
            return;
        _isCurrentlySelectingTab = true;
        try
        {
            if (_rankTabItemList is null)
                Logger.LogError(nameof(RankTabWidget), "Rank tab list can't be null, ABORT!");
            else if (_currentlySelectedItem == null || selectedItem == null || _currentlySelectedItem.Id != selectedItem.Id)
                ChangeTo(selectedItem);
        }
        finally
        {
            _isCurrentlySelectingTab = false;
        }
    }

    protected override void OnDestroy()
    {
        _rankTabItemList?.Clear();
        _itemsRoot = null!;
        _rankTabItemModel = null!;
        _rankTabItemList = null;
        _currentlySelectedItem = null;
    }

    private void ChangeTo(RankTabItem? tab)
    {
        if (_currentlySelectedItem != null)
            _currentlySelectedItem.Unselect();
        else
            ForceUnselectExcept(tab);
        _currentlySelectedItem = tab;
        _tabChangedEvent.Alive?.Invoke(tab != null ? tab.Id : None);
    }

    private static void Warn(string message) => Logger.LogWarning(nameof(RankTabWidget), message);
}
