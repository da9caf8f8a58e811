using Purchase;
using Vehicle;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Player;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>The tile of a car in the car selection of a season. Pressing a car that the player doesn't own opens the shop.</summary>
public sealed class GPEventSeasonCarSelectionTile : Component
{
    [Authored]
    internal Image _teamCar = null!;

    [Authored]
    internal Image _teamBackground = null!;

    /// <summary>The name of the car's team, shown in place of a logo.</summary>
    [Authored]
    internal Label _teamName = null!;

    [Authored]
    internal SceneObject _teamCarLoadinngImage = null!;

    [Authored]
    internal Button _mainButton = null!; // Stored; nothing reads it.

    [Authored]
    internal SceneObject _darkenImage = null!;

    [Authored]
    internal SceneObject _selectedContainer = null!;

    [Authored]
    internal SceneObject _shopContainer = null!;

    public int CarItemUId { get; private set; } = -1;

    private static GPEventSeasonCarSelectionPopUp? Popup => GPEventSeasonCarSelectionPopUp.TryGetInstance;
    private bool IsOwned => KivoPlayerProfile.Current?.KivoInventoryProfile.IsItemOwned($"{CarItemUId}", PurchaseType.Vehicle) == true;

    public void Init(int carItemUid)
    {
        CarItemUId = carItemUid;
        if (DatabaseManager.TryGetInstance?.GetCatalog<Catalog>() is not { } cars)
        {
            Logger.LogError(GetType().Name, "No catalog in database manager.");
            return;
        }
        RefreshState(updatePosition: true);
        if (!cars.ContainsDescriptionId(carItemUid) || cars.FindDescription(carItemUid) is not { ModelDescriptions: [{ } model, ..] })
            return;
        if (DatabaseManager.Instance.GetCatalog<KivoDataCatalog>()?.GetCurrentSeasonTeamByModelDescUID(model.UniqueID) is { } team)
            InitTileImage(team);
    }

    public void RefreshState(bool updatePosition)
    {
        if (Popup is not { } popup)
            return;
        bool isSelected = popup.SelectedCarTile == this;
        bool isOwned = IsOwned;
        _selectedContainer.SetActive(isSelected);
        _darkenImage.SetActive(!isSelected && isOwned && popup.SelectedCarTile is not null);
        _shopContainer.SetActive(!isSelected && !isOwned);
        if (updatePosition && (isSelected || isOwned))
            popup.OrderSiblingAsOwnedItem(this);
    }

    // Bound to the button.
    public void OnTileClick()
    {
        if (Popup is not { } popup || popup.SelectedCarTile == this)
            return;
        if (IsOwned)
            popup.SelectCar(this);
        else
            popup.OpenShop();
    }

    private void InitTileImage(KivoTeam team)
    {
        _teamBackground.Color = team.MainColor;
        _teamName.Text = team.Name;
        _teamCarLoadinngImage.SetActive(true);
        UIHelpers.LoadImage(
            team.CarTopDownViewPath,
            _teamCar,
            _ =>
            {
                if (_teamCarLoadinngImage != null)
                    _teamCarLoadinngImage.SetActive(false);
            },
            GetType(),
            PriorityLoad.High
        );
    }
}
