using System.Collections;
using QuorProfile;
using Vehicle;
using Zorvik.Inputs;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Player;
using Zorvik.UI;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Customization.UI;

/// <summary>A car in the garage's list.</summary>
public sealed class GarageCarItem : BaseGridLayoutItem
{
    [Authored]
    internal CustoPanelPreviewer _panel = null!;

    [Authored]
    internal Image _picture = null!;

    [Authored]
    internal Image _teamColor = null!;

    [Authored]
    internal Label _name = null!;

    /// <summary>Highlights the car that is displayed in the garage.</summary>
    [Authored]
    internal Switcher _light = null!;

    /// <summary>Marks the player's selected car.</summary>
    [Authored]
    internal SceneObject _ownMark = null!;

    private int _model = -1;
    private bool _isOwn;
    private QuorVehicleProfile? _shown;

    /// <summary>Returns the control above the list. The default search would return the header, which is closer to most cards.</summary>
    public override Selectable? FindSelectableOnUp() => _panel.AboveCars ?? base.FindSelectableOnUp();

    public void Init(int index, int model, bool isShown, bool isOwn)
    {
        ItemIndex = index;
        _light.Switch(isShown);
        _ownMark.SetActive(isOwn);
        if (_model == model && _isOwn == isOwn)
            return;
        _model = model;
        _isOwn = isOwn;
        _picture.Color = _picture.Color.WithAlpha(0f);
        _shown = null;
        RoutineManager.Start(LoadPicture(model));
        if (
            DatabaseManager.TryGetInstance is not { } database
            || database.GetCatalog<KivoDataCatalog>()?.GetTeamByModelDescUID(model, KivoPlayerInfoManager.GetSeasonYear()) is not { } team
        )
            return;
        _teamColor.Color = team.MainColor;
        string? name = team.IsGenericTeam ? database.GetCatalog<Catalog>()?.FindModelDescription(model)?.GetLocalizedName() : team.Name;
        _name.Text = name ?? "";
    }

    /// <summary>Bound to the card. Displays the car. With keys or a gamepad, also selects the page's main button.</summary>
    public void OnClick()
    {
        _panel.DisplayCar(ItemIndex);
        if (InputManager.UsesSelection)
            _panel.MainSelectable?.Select();
    }

    /// <summary>Displays the car that was selected with keys or a gamepad. On a touch screen, the player may only want to scroll.</summary>
    public override void OnItemSelected()
    {
        if (InputManager.UsesSelection)
            _panel.DisplayCar(ItemIndex);
    }

    protected override void OnWake()
    {
        base.OnWake();
        VehicleSnapshotMaker.Saved += OnSnapshotTaken;
    }

    protected override void OnDestroy()
    {
        VehicleSnapshotMaker.Saved -= OnSnapshotTaken;
        base.OnDestroy();
    }

    /// <summary>Updates the picture after the car was customized.</summary>
    private void OnSnapshotTaken(int car)
    {
        if (_shown?.UniqueID == car)
            VehicleSnapshotHelpers.LoadSnapshot(_shown, OnPictureLoaded);
    }

    /// <summary>Loads the picture after the page's first frame. The card may show another car by then.</summary>
    private IEnumerator LoadPicture(int model)
    {
        yield return null;
        yield return null;
        if (this == null || model != _model || _shown is not null)
            yield break;
        _shown = VehicleGarage.MakeProfile(model);
        VehicleSnapshotHelpers.LoadSnapshot(_shown, OnPictureLoaded);
    }

    private void OnPictureLoaded(QuorVehicleProfile? car, Sprite? picture)
    {
        if (this == null || !ReferenceEquals(car, _shown) || picture is null)
            return;
        _picture.Sprite = picture;
        _picture.Color = _picture.Color.WithAlpha(1f);
    }
}
