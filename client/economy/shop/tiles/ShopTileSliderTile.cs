using Store;
using Zorvik.UI;

namespace Zorvik.Kivo.Shop.UI.Tile;

/// <summary>Shows offers in turn, each as a separate tile. The slider shows the banner and the price of the visible tile.</summary>
public abstract class ShopTileSliderTile : ShopSliderTile
{
    private const float HiddenOffset = 1000f;

    private readonly TileTemplates _templates = new();
    private readonly List<IShopTile> _tiles = [];
    private List<IShopOffer>? _currentOfferList;

    // `_build` is the number of tile updates, which identifies outdated requests. `_pendingTiles` is the number of tiles that are still loading.
    private int _build;
    private int _pendingTiles;

    public override TileType TileType => TileType.Offers;
    public override ShopContentType ShopPopupContent => ShopContentType.Count;

    /// <summary>The tiles, in the order in which they were loaded.</summary>
    public IReadOnlyList<IShopTile> Tiles => _tiles;

    /// <summary>The scrolling page that contains the tile.</summary>
    public UIScrollRectStepped? ScrollRectStepped { get; set; }

    private IShopTile? Shown => _tiles.ElementAtOrDefault(CurrentElementDisplayed) is { } tile && tile != null ? tile : null;

    public IShopTile? GetTileWithId(string storeItemId) => _tiles.Find(tile => tile != null && tile.StoreItem?.Id == storeItemId);

    public override List<IShopTile>? GetShopTilesByType(TileType tileType) =>
        [.. _tiles.SelectMany(tile => tile.GetShopTilesByType(tileType) ?? [])];

    public override void OnBuyButtonClicked() => Shown?.OnBuyButtonClicked();

    public override void OnFreeButtonClicked() => Shown?.OnFreeButtonClicked();

    protected abstract List<IShopOffer> GetOffers();

    /// <summary>Requests a tile for each offer.</summary>
    protected abstract void _UpdateContent(List<IShopOffer> offers);

    protected virtual void OnRefreshContent(IShopTile? tile)
    {
        List<IShopOffer> offers = [.. GetOffers()];
        if (tile?.StoreItem is { } done)
            offers.RemoveAll(offer => ReferenceEquals(offer.StoreItem, done));
        UpdateContent(offers);
    }

    /// <summary>Makes the next <see cref="UpdateContent"/> rebuild the tiles, even if the offers are the same.</summary>
    protected void ForceRebuild() => _currentOfferList = null;

    /// <summary>Updates the tiles. They are kept if the offers are the same.</summary>
    protected void UpdateContent(List<IShopOffer> offers)
    {
        if (_tiles.Count > 0 && _pendingTiles == 0 && AreShown(offers))
        {
            Footer?.Show();
            InitialiseTileRectTransforms(_tiles.Select(static tile => (UiRect)tile.Transform));
            return;
        }
        _currentOfferList = [.. offers];
        _build++;
        StartLoading();
        ClearContent();
        _pendingTiles = 1;
        _UpdateContent(offers);
        CompleteTile(_build);
    }

    private bool AreShown(List<IShopOffer> offers)
    {
        return _currentOfferList is { } shown && shown.Count == offers.Count && offers.TrueForAll(IsShown);

        bool IsShown(IShopOffer offer) => offer.StoreItem is { } item && shown.Exists(other => item.Id == other.StoreItem?.Id);
    }

    /// <summary>Adds a tile, unless it can't be created or filled.</summary>
    protected void InstantiateSubTile(string tilePath, IQuorStoreItem item, PriorityLoad priority) =>
        InstantiateSubTile(tilePath, tile => tile.Initialise(item, priority));

    /// <inheritdoc cref="InstantiateSubTile(string, IQuorStoreItem, PriorityLoad)"/>
    protected void InstantiateSubTile(string tilePath, Func<IShopTile, bool> fill)
    {
        if (tilePath.Length == 0)
        {
            Logger.LogWarning(GetType().Name, "SubTile path is null or empty");
            return;
        }
        int build = _build;
        _pendingTiles++;
        _templates.LoadTemplate(tilePath, reference =>
        {
            if (build != _build || this == null)
                return;
            if (TileTemplates.CreateTile(reference, ContainerRt, GetType().Name) is { } tile)
            {
                if (fill(tile))
                    Add(tile);
                else
                {
                    // A special offer that isn't available at the moment is no error.
                    if (tile is not SpecialOfferTile)
                        Logger.LogWarning(GetType().Name, $"Failed to initialize tile with item: {tile.StoreItem?.Id}");
                    Destroy(tile.SceneObject);
                }
            }
            CompleteTile(build);
        });
    }

    /// <summary>Prepares the slider's banner and footer for the next tile. Their content stays hidden until the slide has arrived.</summary>
    protected override void PreSlideAction(int index)
    {
        base.PreSlideAction(index);
        if (Shown is { } tile)
        {
            if (tile.Banner is { } banner)
                Banner?.Initialise(banner);
            Footer?.Initialize(tile.Footer);
            HideOwn(tile);
            (tile as SpecialOfferTile)?.OnShown();
        }
        Footer?.HideContent();
        Banner?.Hide(resetType: false);
    }

    protected override void PostSlideAction()
    {
        base.PostSlideAction();
        Footer?.ShowContent();
        Banner?.Show();
        if (Shown is { } tile)
            HideOwn(tile);
    }

    protected override void ClearContent()
    {
        base.ClearContent();
        foreach (IShopTile tile in _tiles)
            if (tile != null)
                Destroy(tile.SceneObject);
        _tiles.Clear();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        UpdateContent(GetOffers());
    }

    protected override void OnDestroy()
    {
        _build++;
        base.OnDestroy();
        _templates.Release();
        ScrollRectStepped = null;
        _currentOfferList = null;
    }

    private static void HideOwn(IShopTile tile)
    {
        tile.Banner?.Hide(resetType: false);
        tile.Footer?.Hide();
    }

    private void Add(IShopTile tile)
    {
        tile.IsFullSize = IsFullSize;
        tile.IsInSlider = true;
        HideOwn(tile);
        ((UiRect)tile.Transform).AnchoredPosition = new Vector2(0f, _tiles.Count == 0 ? 0f : HiddenOffset);
        tile.RefreshTileContentEvent += OnRefreshContent;
        _tiles.Add(tile);
    }

    private void CompleteTile(int build)
    {
        if (build != _build)
            return;
        _pendingTiles--;
        if (_pendingTiles > 0)
            return;
        if (_tiles.Count == 0)
        {
            Footer?.Hide();
            Banner?.Hide(resetType: false);
            StopLoading();
            return;
        }
        Footer?.Show();
        InitialiseTileRectTransforms(_tiles.Select(static tile => (UiRect)tile.Transform));
    }
}
