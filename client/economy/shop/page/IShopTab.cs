using Store;
using Zorvik.Kivo.Shop.UI.Tile;
using Zorvik.UI;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>A page of the shop. Tiles are loaded into its slots, which are arranged in columns.</summary>
public abstract class IShopTab : Component
{
    [Authored]
    internal ShopSectionCategory _category;

    /// <summary>Slots in the order in which they are filled.</summary>
    [Authored]
    internal IShopTileSlot[] _shopTileSlots = [];

    [Authored]
    internal UIScrollRectStepped _scrollRectStepped = null!;

    [Authored]
    internal UiRect _tabParentLayoutRectangle = null!;

    [Authored]
    internal HorizontalLayout _tilesParentHorizontalLayoutGroup = null!;

    [Authored]
    internal float _leftRightPadding = 100f;

    [Authored]
    internal float _separatorWidth = 20f;

    /// <summary>The widths of the columns, relative to each other.</summary>
    [Authored]
    internal int[] _columnsWidth = [];

    private readonly TileTemplates _templates = new();

    /// <summary>Incremented when the page is cleared, so that earlier requests no longer count.</summary>
    private int _build;
    private int _tileInitializingCount;
    private int _requestedTiles;
    private int _lastSlotInitialized = -1;
    private Listeners<Action> _tabContentInitialized;

    /// <summary>Raised when all tiles are loaded.</summary>
    public event Action TabContentInitialized
    {
        add => _tabContentInitialized.Add(value);
        remove => _tabContentInitialized.Remove(value);
    }

    public ShopSectionCategory Category => _category;
    public IShopTileSlot[] ShopTileSlots
    {
        get => _shopTileSlots;
        set => _shopTileSlots = value;
    }

    public UIScrollRectStepped ScrollRectStepped => _scrollRectStepped;

    /// <summary>Whether the tab was filled and no tile is loading.</summary>
    public bool IsReady => _build > 0 && _tileInitializingCount == 0;

    public void WhenReady(Action action)
    {
        if (IsReady)
            action();
        else
            TabContentInitialized += Do;

        void Do()
        {
            TabContentInitialized -= Do;
            action();
        }
    }

    public virtual void Initialize()
    {
        InitializedSlotSize();
        RefreshPacks();
    }

    public virtual void ClearSection() => ClearSlots();

    public virtual List<IShopTile> GetShopTilesByType(TileType tileType) =>
        [.. _shopTileSlots.SelectMany(slot => slot.GetShopTilesByType(tileType) ?? [])];

    public virtual IShopTile? GetShopTileById(string storeItemId) =>
        _shopTileSlots.Select(slot => slot.GetShopTileById(storeItemId)).FirstOrDefault(static tile => tile is not null);

    public void RefreshPacks()
    {
        // New tiles are only initialized while the page is active.
        SetVisible(true);
        ClearSlots();
        // Count one tile more until all tiles are requested. Otherwise, the event could be raised too early.
        _tileInitializingCount = 1;
        InitializePacks();
        CompleteTile();
    }

    public void ClearSlots()
    {
        _build++;
        foreach (IShopTileSlot slot in _shopTileSlots)
            if (slot != null)
                slot.ClearPacks();
        _tileInitializingCount = 0;
        _lastSlotInitialized = -1;
    }

    /// <summary>Clears a slot, which then gets the next tile.</summary>
    public void ClearSlot(int slotIndex)
    {
        _shopTileSlots[slotIndex].ClearPacks();
        _lastSlotInitialized = slotIndex - 1;
    }

    // Bound to a button.
    public static void SetupSeasonPass() => ShopMenuPanel.SetupPendingRewardIfNeeded();

    /// <summary>Distributes the width of the page among the columns.</summary>
    public void InitializedSlotSize()
    {
        LayoutElement[] columns = _shopTileSlots
            .Select(static slot => slot.GetComponentInParent<LayoutElement>(includeInactive: true))
            .OfType<LayoutElement>()
            .Where(column => ReferenceEquals(column.Transform.Parent, _tilesParentHorizontalLayoutGroup.Transform))
            .Distinct()
            .ToArray();
        int units = 0;
        foreach (int width in _columnsWidth)
            units += width;
        float space =
            _tabParentLayoutRectangle.Rect.Width
            - _tilesParentHorizontalLayoutGroup.Padding.Horizontal
            - units * _tilesParentHorizontalLayoutGroup.Spacing
            - _leftRightPadding
            - _separatorWidth;
        float unit = space / units;
        for (int i = 0; i < Math.Min(columns.Length, _columnsWidth.Length); i++)
            columns[i].MinSize = new Vector2(unit * _columnsWidth[i], columns[i].MinSize.Y);
    }

    /// <summary>Sets whether the page is active. A page that is out of view stays active until all its tiles are loaded.</summary>
    internal void SetVisible(bool isInSight) => _tilesParentHorizontalLayoutGroup.SceneObject.SetActive(isInSight || !IsReady);

    internal void SetReachable(bool isReachable)
    {
        if (GetComponent<CanvasGroup>() is { } group)
            group.Interactable = isReachable;
    }

    /// <summary>Requests the tiles.</summary>
    protected abstract void InitializePacks();

    /// <param name="index">-1 for the next free slot. Without a slot no tile is created.</param>
    /// <param name="fill">Returns false if there is nothing to show. The tile is then removed.</param>
    protected void InstantiateTile(string tilePath, int index, Func<IShopTile, bool> fill)
    {
        if (FindSlot(index) is not { } slot)
            return;
        if (tilePath.Length == 0)
        {
            Logger.LogWarning(GetType().Name, $"Missing tile of size: {(slot.IsFullSize ? "full" : "small")}");
            return;
        }
        int build = _build;
        int order = _requestedTiles++;
        _tileInitializingCount++;
        _templates.LoadTemplate(tilePath, reference =>
        {
            if (build != _build || slot == null)
                return;
            if (!slot.OnTileLoadedBase(reference, order, Fill))
                CompleteTile();
        });

        void Fill(IShopTile tile)
        {
            if (!fill(tile))
            {
                Logger.LogWarning(GetType().Name, $"Failed to initialize tile with item: {tile.StoreItem?.Id}");
                slot.Remove(tile);
                CompleteTile();
            }
            else if (tile.IsLoaded)
                OnTileInitialized(tile);
            else
                tile.OnTileContentLoaded += OnTileInitialized;
        }
    }

    /// <summary>Shows an item of the store.</summary>
    protected static bool FillWith(IShopTile tile, IQuorStoreItem? item) => tile.Initialise(item, PriorityLoad.Instant);

    protected override void OnDestroy()
    {
        ClearSlots();
        _templates.Release();
        _shopTileSlots = [];
    }

    private void OnTileInitialized(IShopTile tile)
    {
        tile.OnTileContentLoaded -= OnTileInitialized;
        CompleteTile();
    }

    private void CompleteTile()
    {
        _tileInitializingCount--;
        if (_tileInitializingCount == 0)
            _tabContentInitialized.Alive?.Invoke();
    }

    /// <summary>Returns the slot with this index, or the next empty slot if the index is -1.</summary>
    private IShopTileSlot? FindSlot(int index)
    {
        if (index >= 0)
            return _shopTileSlots.ElementAtOrDefault(index);
        int next = Array.FindIndex(_shopTileSlots, _lastSlotInitialized + 1, static slot => !slot.HasTile);
        if (next < 0)
            return null;
        _lastSlotInitialized = next;
        return _shopTileSlots[next];
    }
}
