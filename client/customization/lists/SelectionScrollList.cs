/*
 * Keeps a row of items of which at most one is selected, and recycles their objects when the
 * content changes. AddItemToList takes an item from the pool of hidden items or clones the
 * template, and HideAllItems returns the displayed ones to the pool. A press on an item leads to
 * OnItemSelected, which either reports the item as unselectable or moves the selection and raises
 * ItemSelectedEvent. The selection is an index into the displayed items, so the two have to change
 * together. A scroll to an item waits until the list is active and its layout has settled.
 */
using System.Collections;
using Zorvik.GameManagement;
using Zorvik.Kivo.Analytics;

namespace Zorvik.Kivo.Customization.UI;

/// <summary>A horizontal scrolling list in which one item is selected. Unused items are pooled, because the content is often replaced.</summary>
public abstract class SelectionScrollList<T> : ISelectionScrollList
    where T : ISelectableScrollListItem
{
    [Authored]
    internal ScrollView _scrollRect = null!;

    [Authored]
    internal UiRect _viewport = null!;

    [Authored]
    internal UiRect _displayedItemsParent = null!;

    [Authored]
    internal UiRect _hiddenItemsParent = null!;

    [Authored]
    internal SceneObject _itemTemplate = null!;

    private readonly List<T> _displayedItems = [];
    private readonly List<T> _hiddenItems = [];
    /// <summary>
    /// Index into _displayedItems, or -1 if nothing is selected. SelectedItem is then the default
    /// value, because ElementAtOrDefault accepts indexes outside the list.
    /// </summary>
    private int _selectedItemIndex = -1;
    /// <summary>
    /// Kept while the list is inactive, so that Display can start the scroll. Scroll clears it when
    /// it finishes.
    /// </summary>
    private T? _itemToFocusOnDisplay;
    private Routine? _focusRoutine;
    private bool _isFirstDisplay = true;
    private Listeners<Action<T>> _itemSelectedEvent;
    private Listeners<Action<T>> _unselectableItemPressedEvent;

    public event Action<T> ItemSelectedEvent
    {
        add => _itemSelectedEvent.Add(value);
        remove => _itemSelectedEvent.Remove(value);
    }

    public event Action<T> UnselectableItemPressedEvent
    {
        add => _unselectableItemPressedEvent.Add(value);
        remove => _unselectableItemPressedEvent.Remove(value);
    }

    public IReadOnlyList<T> DisplayedItems => _displayedItems;
    public int DisplayedItemsCount => _displayedItems.Count;
    public T? SelectedItem => _displayedItems.ElementAtOrDefault(_selectedItemIndex);

    public override void Display()
    {
        SceneObject.SetActive(true);
        foreach (T item in _displayedItems)
            item.OnListDisplayed();
        // Has to run before _isFirstDisplay is cleared, because FocusOnItem passes that flag to
        // Scroll, which then waits for a second frame.
        if (_itemToFocusOnDisplay is { } waiting)
            FocusOnItem(waiting);
        _isFirstDisplay = false;
    }

    public override void Hide() => SceneObject.SetActive(false);

    public T GetDisplayedItem(int index) => _displayedItems[index];

    /// <summary>Adds an item and returns it. The caller has to set its content.</summary>
    public T AddItemToList() => AddItemTo(_displayedItemsParent);

    public void OnItemSelected(int index)
    {
        if (index == _selectedItemIndex)
            return;
        T item = _displayedItems[index];
        if (!item.IsSelectable)
        {
            _unselectableItemPressedEvent.Alive?.Invoke(item);
            return;
        }
        // SelectedItem is looked up through _selectedItemIndex, so the old item has to be told
        // before the index changes. The event comes last, so its handlers already find the new
        // item in SelectedItem.
        SelectedItem?.OnItemUnselected();
        _selectedItemIndex = index;
        item.OnItemSelected();
        _itemSelectedEvent.Alive?.Invoke(item);
    }

    public void FocusOnSelectedItem()
    {
        if (_selectedItemIndex >= 0)
            FocusOnItem(_selectedItemIndex);
    }

    public void FocusOnItem(int index) => FocusOnItem(_displayedItems[index]);

    /// <summary>Scrolls to the item as soon as the list is visible. Ignored if the list is already about to scroll.</summary>
    public void FocusOnItem(T item)
    {
        _itemToFocusOnDisplay = item;
        if (IsActiveAndEnabled && (_focusRoutine is null or { IsDone: true }))
            _focusRoutine = StartRoutine(Scroll(item, _isFirstDisplay));
    }

    /// <summary>Hides all items, so that they can be reused for new content.</summary>
    public void HideAllItems()
    {
        SelectedItem?.OnItemUnselected();
        // Goes backwards because the pool is emptied from its end: A, B, C are stored as C, B, A,
        // and the next additions take A, B, C again.
        for (int i = _displayedItems.Count - 1; i >= 0; i--)
        {
            T item = _displayedItems[i];
            Detach(item);
            _hiddenItems.Add(item);
            item.SetParent(_hiddenItemsParent);
            item.Hide();
        }
        _displayedItems.Clear();
        _selectedItemIndex = -1;
    }

    public void ForceRebuildLayout() => UiLayout.RebuildNow(_displayedItemsParent);

    /// <summary>Adds an item to this parent and returns the item. The parent may be outside the scrolling list.</summary>
    protected T AddItemTo(UiRect parent)
    {
        parent.SceneObject.SetActive(true);
        T item = AddAvailableItemToParent(parent);
        AddItem(item);
        item.ItemPressedEvent += OnItemPressed;
        return item;
    }

    /// <summary>
    /// Unlike AddItemTo, this doesn't connect the item to OnItemPressed.
    /// </summary>
    protected void AddItem(T item)
    {
        _displayedItems.Add(item);
        item.Display();
    }

    protected T AddAvailableItemToParent(Transform parent)
    {
        if (_hiddenItems.Count > 0)
        {
            T item = _hiddenItems[^1];
            _hiddenItems.RemoveAt(_hiddenItems.Count - 1);
            item.SetParent(parent);
            return item;
        }
        T made = Clone(_itemTemplate, parent).GetComponent<T>()!;
        made.OnItemParentChanged();
        return made;
    }

    /// <summary>Called when the player clicks a metallic colour. Sends an analytics event.</summary>
    protected void OnShinyItemSelected(ISelectableScrollListItem item) =>
        KivoMainMenuService.Get()?.AssignGoldPaint(IPlayerProfileGameContext.GetAnalyticsPlayerData());

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _focusRoutine?.Stop();
        // Hidden items need no detaching here, because HideAllItems did it before pooling them.
        foreach (T item in _displayedItems)
            Detach(item);
        foreach (T item in _displayedItems.Concat(_hiddenItems))
            if (item != null)
                Destroy(item.SceneObject);
        _displayedItems.Clear();
        _hiddenItems.Clear();
        _itemToFocusOnDisplay = null;
        _itemSelectedEvent = default;
        _unselectableItemPressedEvent = default;
    }

    private void OnItemPressed(ISelectableScrollListItem item)
    {
        int index = _displayedItems.IndexOf((T)item);
        if (index >= 0)
            OnItemSelected(index);
    }

    private void Detach(T item)
    {
        // Without this, AddItemTo would subscribe a reused item again, and one press would call
        // OnItemPressed twice.
        item.ItemPressedEvent -= OnItemPressed;
        item.ItemPressedEvent -= OnShinyItemSelected;
    }

    /// <summary>Scrolls to an item. First waits until the layout has positioned the items, which takes up to two frames.</summary>
    private IEnumerator Scroll(T item, bool isFirstDisplay)
    {
        yield return null;
        if (isFirstDisplay)
            yield return null;
        // Puts the item in the middle of the viewport, as a fraction of the scrollable width. With
        // a viewport of 400, content of 1400 and an item at 900, that's (900 - 200) / 1000 = 0.7.
        // An item at 100 gives -0.1, which is clamped to 0. Content that fits the viewport leaves
        // nothing to scroll, so the division is skipped.
        float position = item.Transform.LocalPosition.X - _viewport.Size.X / 2f;
        float way = _displayedItemsParent.Size.X - _viewport.Size.X;
        _scrollRect.HorizontalNormalizedPosition = way > 0f ? Math.Clamp(position / way, 0f, 1f) : 0f;
        _itemToFocusOnDisplay = null;
    }
}
