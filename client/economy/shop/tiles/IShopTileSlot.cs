namespace Zorvik.Kivo.Shop.UI.Tile;

/// <summary>A slot for tiles on a page.</summary>
public abstract class IShopTileSlot : Component
{
    [Authored]
    internal bool _isFullSize;

    [Authored]
    internal UiRect _slotTransform = null!;

    public UiRect SlotTransform => _slotTransform;
    public bool HasTile { get; set; }
    public bool IsFullSize => _isFullSize;

    public abstract void DestroyTile(TileType tileType);
    public abstract void ClearPacks();
    public abstract void AddTile(IShopTile tile);
    public abstract IShopTile? GetShopTileById(string storeItemId);
    public abstract List<IShopTile>? GetShopTilesByType(TileType tileType);

    public abstract void Remove(IShopTile tile);

    /// <summary>Creates a tile from a loaded template. Returns false if the template contains none.</summary>
    /// <param name="order">Position among the tiles of this slot, whose templates may be loaded in any order.</param>
    public bool OnTileLoadedBase(IAsyncRef asyncRef, int order, Action<IShopTile>? onTileLoaded)
    {
        if (TileTemplates.CreateTile(asyncRef, _slotTransform, GetType().Name) is not { } tile)
            return false;
        tile.IsFullSize = _isFullSize;
        tile.Order = order;
        AddTile(tile);
        onTileLoaded?.Invoke(tile);
        return true;
    }

    protected override void OnDestroy() => ClearPacks();
}

/// <summary>A slot for one tile.</summary>
public sealed class ShopTileSlot : IShopTileSlot
{
    private IShopTile? _tile;

    public IShopTile? Tile => _tile.Alive;

    /// <summary>Replaces the previous tile.</summary>
    public override void AddTile(IShopTile tile)
    {
        ClearPacks();
        _tile = tile;
        HasTile = true;
    }

    public override void ClearPacks() => DestroyTile(TileType.Count);

    /// <param name="tileType">The type of the tile to remove; `TileType.Count` for any type.</param>
    public override void DestroyTile(TileType tileType)
    {
        if (Tile is not { } tile || (tileType != TileType.Count && tileType != tile.TileType))
            return;
        _tile = null;
        HasTile = false;
        Destroy(tile.SceneObject);
    }

    public override void Remove(IShopTile tile)
    {
        if (ReferenceEquals(tile, _tile))
            ClearPacks();
    }

    /// <summary>Returns the tile that sells the item, even if it is inside a slider.</summary>
    public override IShopTile? GetShopTileById(string storeItemId) =>
        Tile is ShopTileSliderTile slider ? slider.GetTileWithId(storeItemId)
        : Tile is { } tile && tile.StoreItem?.Id == storeItemId ? tile
        : null;

    public override List<IShopTile>? GetShopTilesByType(TileType tileType) => Tile?.GetShopTilesByType(tileType);
}

/// <summary>A slot for several tiles, of which the first one is visible.</summary>
public sealed class ShopMultiTileSlot : IShopTileSlot
{
    private readonly List<IShopTile> _shopTiles = [];

    public override void AddTile(IShopTile tile)
    {
        int next = _shopTiles.FindIndex(other => other.Order > tile.Order);
        _shopTiles.Insert(next < 0 ? _shopTiles.Count : next, tile);
        HasTile = true;
        ShowFirst();
    }

    public override void ClearPacks() => DestroyAll(static _ => true);

    public override void DestroyTile(TileType tileType)
    {
        if (tileType != TileType.Count)
            DestroyAll(tile => tile.TileType == tileType);
    }

    public override void Remove(IShopTile tile)
    {
        DestroyAll(other => ReferenceEquals(other, tile));
        ShowFirst();
    }

    /// <summary>Returns the index of the first tile of a type; -1 if there is none.</summary>
    public int FindTileByType(TileType tileType, out IShopTile? tile)
    {
        int index = _shopTiles.FindIndex(each => each.TileType == tileType);
        tile = _shopTiles.ElementAtOrDefault(index);
        return index;
    }

    public override IShopTile? GetShopTileById(string storeItemId) =>
        _shopTiles.Find(tile => tile != null && tile.StoreItem?.Id == storeItemId);

    public override List<IShopTile>? GetShopTilesByType(TileType tileType) =>
        [.. _shopTiles.SelectMany(tile => tile.GetShopTilesByType(tileType) ?? [])];

    /// <summary>Removes the visible tile and shows the next one. The last tile stays.</summary>
    public void ShowNextTile()
    {
        if (_shopTiles.Count > 1)
            DestroyAll(tile => ReferenceEquals(tile, _shopTiles[0]));
        ShowFirst();
    }

    /// <summary>Shows the first of the other tiles instead of the free box.</summary>
    public void HideFreeBoxTile()
    {
        if (FindTileByType(TileType.FreeBox, out _) < 0)
            return;
        IShopTile? next = _shopTiles.Find(static tile => tile.TileType != TileType.FreeBox);
        foreach (IShopTile tile in _shopTiles)
            tile.SceneObject.SetActive(ReferenceEquals(tile, next));
    }

    private void ShowFirst()
    {
        for (int i = 0; i < _shopTiles.Count; i++)
            _shopTiles[i].SceneObject.SetActive(i == 0);
    }

    private void DestroyAll(Predicate<IShopTile> isMeant)
    {
        foreach (IShopTile tile in _shopTiles.FindAll(isMeant))
        {
            _shopTiles.Remove(tile);
            if (tile != null)
                Destroy(tile.SceneObject);
        }
        HasTile = _shopTiles.Count > 0;
    }
}
