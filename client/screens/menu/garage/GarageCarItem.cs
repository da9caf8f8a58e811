using Vehicle;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Player;
using Zorvik.UI;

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

    public void Init(int index, int model, bool isShown, bool isOwn)
    {
        ItemIndex = index;
        _light.Switch(isShown);
        _ownMark.SetActive(isOwn);
        if (_model == model) return;
        _model = model;
        if (DatabaseManager.TryGetInstance is not { } database
            || database.GetCatalog<KivoDataCatalog>()?.GetTeamByModelDescUID(model, KivoPlayerInfoManager.GetSeasonYear()) is not { } team) return;
        _teamColor.Color = team.MainColor;
        _name.Text = team.IsGenericTeam ? database.GetCatalog<Catalog>()?.FindModelDescription(model)?.GetLocalizedName() ?? "" : team.Name;
        UIHelpers.LoadImage(FindPicture(team), _picture, null, typeof(GarageCarItem));
    }

    // Bound to the card.
    public void OnClick() => _panel.DisplayCar(ItemIndex);

    /// <summary>Whoever walks through the list with keys sees each car.</summary>
    public override void OnItemSelected() => _panel.DisplayCar(ItemIndex);

    /// <summary>A team's cars look the same; those of the academy don't.</summary>
    private string FindPicture(KivoTeam team)
    {
        int car = team.IsGenericTeam ? Array.IndexOf([team.FirstCarModelDescriptionUID, team.SecondCarModelDescriptionUID, team.PurchasableCarModelDescriptionUID], _model) : 0;
        return car > 0 ? $"{team.CarTopDownViewPath}{car + 1}" : team.CarTopDownViewPath;
    }
}
