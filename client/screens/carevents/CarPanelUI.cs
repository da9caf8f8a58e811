using System.Collections;
using Purchase;
using QuorProfile;
using Vehicle;

namespace Zorvik.UI;

/// <summary>The car that an event is about: how good it is, and what it costs now.</summary>
public sealed class CarPanelUI : Component
{
    [Authored] internal Label _carName = null!, _IPText = null!, _originalPrice = null!, _currentPrice = null!, _promo = null!;

    /// <summary>From the first finished tier on, and before.</summary>
    [Authored] internal SceneObject _promoPanel = null!, _promoInfo = null!;
    [Authored] internal Image _carPicture = null!;
    [Authored] internal Button _buyButton = null!;
    [Authored] internal SceneObject _ownedPanel = null!;

    private readonly ChampionshipDiapoLoader _picture = new();
    private CarEventUI _carEventUI = null!;

    public void Init(CarEventUI screen, string carName)
    {
        (_carEventUI, _carName.Text) = (screen, carName);
        screen.Agent.GoalVehiclePurchased += OnCarPurchased;
    }

    public void Refresh()
    {
        if (_carEventUI.CarProfile is not { } car) return;
        int tiers = _carEventUI.CurrentTierIndex;
        ConsumablesDictionary? original = _carEventUI.CarPrices.GetValueOrDefault(0), current = _carEventUI.CarPrices.GetValueOrDefault(tiers);
        (_originalPrice.Text, _currentPrice.Text) = (Format(original), Format(current));
        _promo.Text = $"-{CarEventUI.ComputeRebate(current, original)} %";
        bool isOwned = _carEventUI.Agent.HasAlreadyPurchasedGoalVehicle(car.UniqueID);
        _ownedPanel.SetActive(isOwned);
        _buyButton.SceneObject.SetActive(!isOwned);
        _promoPanel.SetActive(tiers > 0 && !isOwned);
        _promoInfo.SetActive(tiers == 0 && !isOwned);
        StartRoutine(ComputeIP(car));
    }

    /// <summary>Bound to the button.</summary>
    public void BuyCarButtonClicked()
    {
        if (_carEventUI.CarProfile is { } car) _carEventUI.Agent.TryPurchaseVehicle(car.UniqueID);
    }

    public void LoadImage() => _picture.BeginLoadDiapoSprite(_carPicture, _carEventUI.CarEventDesc.UISettings.CarPanelBackground);
    public void UnloadImage() => _picture.UnloadDiapoSprite();

    private static string Format(ConsumablesDictionary? price) =>
        Common.FormatHelper.FormatPrice(price ?? [], Common.FormatHelper.ConsumablesSeparator.LargeSpace, Common.FormatHelper.ConsumablesFormatting.Default, setFreeTextifEmpty: true);

    private void OnCarPurchased(QuorVehicleProfile bought)
    {
        Refresh();
        _carEventUI.RefreshSelection();
    }

    /// <summary>On the road of the next race.</summary>
    private IEnumerator ComputeIP(QuorVehicleProfile car)
    {
        var statistics = new VehicleStatistics(car, new VehicleCharacteristicsComputationData(car));
        RoadType road = _carEventUI.CarEventDesc.FindRace(_carEventUI.CarEventProfile.CurrentRaceIndex)?.GetRoadType() ?? RoadType.Normal;
        yield return statistics.CreateComputeRoutine(road);
        _IPText.Text = $"{MathF.Round(statistics.OverallIP)}";
    }
}
