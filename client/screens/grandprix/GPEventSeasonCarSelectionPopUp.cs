using System.Globalization;
using Purchase;
using Vehicle;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Shop;
using Zorvik.Kivo.Shop.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>Lets the player select their car for a season. A restricted season only allows certain cars.</summary>
public sealed class GPEventSeasonCarSelectionPopUp : GPEventPopup<GPEventSeasonCarSelectionPopUp>
{
    private const int MAX_TILES_NUMBER_TO_CENTER = 3;
    private const int TilePadding = 75;

    [Authored]
    internal HorizontalLayout _carTileRoot = null!;

    [Authored]
    internal GPEventSeasonCarSelectionTile _carSelectionTileTemplate = null!;

    /// <summary>Opens the shop. Shown in unrestricted seasons until the player owns the cars of all teams.</summary>
    [Authored]
    internal SceneObject? _allTeamTile;

    [Authored]
    internal Button _joinButton = null!;

    private readonly List<GPEventSeasonCarSelectionTile> _tileList = [];
    private Action<int>? _callback;
    private GPEventSeasonCarSelectionTile? _selectedCarTile;
    private bool _isRestrictedSeason;

    /// <summary>Position for the next owned car. Owned cars come before the others.</summary>
    private int _indexOwnedTileSibling;

    public GPEventSeasonCarSelectionTile? SelectedCarTile => _selectedCarTile.Alive;

    private static KivoSeasonData? Series => DatabaseManager.TryGetInstance?.GetCatalog<KivoDataCatalog>()?.GetCurrentSeasonData();
    private static Catalog? Cars => DatabaseManager.TryGetInstance?.GetCatalog<Catalog>();

    /// <param name="carList">The cars that a restricted season allows. Not used for other seasons.</param>
    /// <param name="callBack">Called with the selected car. Not called if the player cancels.</param>
    public void Show(List<int>? carList, Action<int> callBack, bool isRestrictedSeason)
    {
        _selectedCarTile = null;
        _isRestrictedSeason = isRestrictedSeason;
        if (isRestrictedSeason && carList is not { Count: > 0 })
            return;
        Arrange(isRestrictedSeason ? InitTileRestricted(carList!) : InitTileUnRestricted());
        _callback = callBack;
        UpdateJoinButton();
        _popup.Show();
    }

    // Bound to the button.
    public void Join()
    {
        if (_callback is not { } callback || SelectedCarTile is not { } chosen)
            return;
        Hide();
        callback(chosen.CarItemUId);
    }

    public void SelectCar(GPEventSeasonCarSelectionTile carTile)
    {
        _selectedCarTile = carTile;
        foreach (GPEventSeasonCarSelectionTile tile in _tileList)
            if (tile.SceneObject.ActiveSelf)
                tile.RefreshState(updatePosition: false);
        UpdateJoinButton();
    }

    /// <summary>Opens the shop's team tab, which sells the cars.</summary>
    public void OpenShop()
    {
        if (MainMenuNavigator.TryGetInstance is { } pages && pages.HasPage(MainMenuPage.Shop))
            ShopMenuPanel.Open(ShopSectionCategory.TeamTab);
        Hide();
    }

    public void OrderSiblingAsOwnedItem(GPEventSeasonCarSelectionTile tile)
    {
        int index = tile.Transform.SiblingIndex;
        if (_indexOwnedTileSibling > index)
            return;
        tile.Transform.SiblingIndex = _indexOwnedTileSibling++;
    }

    /// <summary>Updates the cars after a purchase.</summary>
    public void Refresh()
    {
        _selectedCarTile = null;
        UpdateJoinButton();
        if (!_isRestrictedSeason)
        {
            Arrange(InitTileUnRestricted());
            return;
        }
        _indexOwnedTileSibling = 0;
        foreach (GPEventSeasonCarSelectionTile tile in _tileList.ToArray())
            if (tile.SceneObject.ActiveSelf)
                tile.RefreshState(updatePosition: true);
    }

    protected override void OnClosed() => _callback = null;

    protected override void OnDestroy()
    {
        foreach (GPEventSeasonCarSelectionTile tile in _tileList)
            if (tile != null)
                EngineObject.Destroy(tile.SceneObject);
        _tileList.Clear();
        base.OnDestroy();
    }

    private void Arrange(int count)
    {
        bool isCentred = count <= MAX_TILES_NUMBER_TO_CENTER;
        _carTileRoot.UiRect.Pivot = isCentred ? new Vector2(0.5f, 1f) : new Vector2(0f, 1f);
        _carTileRoot.ChildAlignment = isCentred ? UiAnchor.TopCenter : UiAnchor.TopLeft;
        _carTileRoot.Padding = isCentred ? default : new Padding(TilePadding, TilePadding, 0, 0);
        _carTileRoot.UiRect.AnchoredPosition = Vector2.Zero;
    }

    private void UpdateJoinButton() => _joinButton.Interactable = SelectedCarTile is { SceneObject.ActiveSelf: true };

    private int InitTileRestricted(List<int> carList)
    {
        _allTeamTile?.SetActive(false);
        SortCarList(carList);
        Fill(carList);
        return carList.Count;
    }

    /// <summary>Shows the player's cars that belong to a team. Returns the number of tiles.</summary>
    private int InitTileUnRestricted()
    {
        if (Series is not { } series || Cars is not { } cars || KivoPlayerProfile.Current is not { } player)
        {
            Logger.LogError(GetType().Name, "KivoData catalog has no season data.");
            return 0;
        }
        List<int> own = player
            .KivoInventoryProfile.GetOwnedItemUids(PurchaseType.Vehicle)
            .ConvertAll(static id => int.TryParse(id, NumberStyles.Integer, CultureInfo.InvariantCulture, out int uid) ? uid : 0);
        SortCarList(own);
        own.RemoveAll(car => FindModel(cars, car) is not { } model || !IsOfficialCar(series, model));
        Fill(own);
        bool lacksSome = own.Count < series.Teams.Count - 1;
        if (_allTeamTile == null)
        {
            Logger.LogError(GetType().Name, " all team tile is null ");
            return own.Count;
        }
        _allTeamTile.SetActive(lacksSome);
        _allTeamTile.Transform.SiblingIndex = _carTileRoot.Transform.ChildCount - 1;
        return own.Count + (lacksSome ? 1 : 0);
    }

    private void Fill(List<int> cars)
    {
        _indexOwnedTileSibling = 0;
        while (_tileList.Count < cars.Count)
            _tileList.Add(EngineObject.Clone(_carSelectionTileTemplate, _carTileRoot.Transform));
        // Restore the order of the tiles, which OrderSiblingAsOwnedItem may have changed.
        foreach (GPEventSeasonCarSelectionTile tile in _tileList)
            tile.Transform.SetAsLastSibling();
        for (int i = 0; i < _tileList.Count; i++)
        {
            _tileList[i].SceneObject.SetActive(i < cars.Count);
            if (i < cars.Count)
                _tileList[i].Init(cars[i]);
        }
    }

    private static bool IsOfficialCar(KivoSeasonData seasonData, int modelDescUId) =>
        seasonData.Teams.Values.Any(team => !team.IsGenericTeam && team.PurchasableCarModelDescriptionUID == modelDescUId);

    /// <summary>Sorts the cars by team. Cars without a team come last.</summary>
    private static void SortCarList(List<int> carList)
    {
        if (Series is not { } series || Cars is not { } cars)
            return;
        List<int> models = series
            .TeamsOrder.Select(series.Teams.GetValueOrDefault)
            .OfType<KivoTeam>()
            .Select(static team => team.PurchasableCarModelDescriptionUID)
            .ToList();
        int[] sorted = carList
            .OrderBy(car => FindModel(cars, car) is { } model && models.IndexOf(model) is >= 0 and var place ? place : int.MaxValue)
            .ToArray();
        carList.Clear();
        carList.AddRange(sorted);
    }

    private static int? FindModel(Catalog cars, int car) =>
        cars.ContainsDescriptionId(car) && cars.FindDescription(car)?.ModelDescriptions is [{ } model, ..] ? model.UniqueID : null;
}
