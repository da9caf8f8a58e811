using System.Collections;
using QuorProfile;
using Vehicle;
using Zorvik.Inputs;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Player;
using Zorvik.UI;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Customization.UI;

/// <summary>One of the cars that the player may look at, as a card in the garage's list.</summary>
public sealed class GarageCarItem : BaseGridLayoutItem
{
    [Authored] internal CustoPanelPreviewer _panel = null!;
    [Authored] internal Image _picture = null!, _teamColor = null!;
    [Authored] internal Label _name = null!;

    /// <summary>Lit for the car that stands in the garage.</summary>
    [Authored] internal Switcher _light = null!;

    /// <summary>Marks the player's own car.</summary>
    [Authored] internal SceneObject _ownMark = null!;

    private int _model = -1;
    private bool _isOwn;
    private QuorVehicleProfile? _shown;

    /// <summary>The header lies nearer to most of them.</summary>
    public override Selectable? FindSelectableOnUp() => _panel.AboveCars ?? base.FindSelectableOnUp();

    public void Init(int index, int model, bool isShown, bool isOwn)
    {
        ItemIndex = index;
        _light.Switch(isShown);
        _ownMark.SetActive(isOwn);
        if (_model == model && _isOwn == isOwn) return;
        (_model, _isOwn) = (model, isOwn);
        _picture.Color = _picture.Color.WithAlpha(0f);
        _shown = null;
        RoutineManager.Start(LoadPicture(model));
        if (DatabaseManager.TryGetInstance is not { } database
            || database.GetCatalog<KivoDataCatalog>()?.GetTeamByModelDescUID(model, KivoPlayerInfoManager.GetSeasonYear()) is not { } team) return;
        _teamColor.Color = team.MainColor;
        _name.Text = team.IsGenericTeam ? database.GetCatalog<Catalog>()?.FindModelDescription(model)?.GetLocalizedName() ?? "" : team.Name;
    }

    /// <summary>Bound to the card. Keys have shown its car already when they press it, and go on to what can be done with it.</summary>
    public void OnClick()
    {
        _panel.DisplayCar(ItemIndex);
        if (InputManager.UsesSelection) _panel.MainSelectable?.Select();
    }

    /// <summary>Whoever walks through the list with keys sees each car. A finger may only want to pull the list.</summary>
    public override void OnItemSelected()
    {
        if (InputManager.UsesSelection) _panel.DisplayCar(ItemIndex);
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

    /// <summary>He has painted the car.</summary>
    private void OnSnapshotTaken(int car)
    {
        if (_shown?.UniqueID == car) VehicleSnapshotHelpers.LoadSnapshot(_shown, OnPictureLoaded);
    }

    /// <summary>In the frame after the page's first. Another car may have its place in the list by the time a picture comes.</summary>
    private IEnumerator LoadPicture(int model)
    {
        yield return null;
        yield return null;
        if (this == null || model != _model || _shown is not null) yield break;
        _shown = VehicleGarage.MakeProfile(model);
        VehicleSnapshotHelpers.LoadSnapshot(_shown, OnPictureLoaded);
    }

    private void OnPictureLoaded(QuorVehicleProfile? car, Sprite? picture)
    {
        if (this == null || !ReferenceEquals(car, _shown) || picture is null) return;
        _picture.Sprite = picture;
        _picture.Color = _picture.Color.WithAlpha(1f);
    }
}
