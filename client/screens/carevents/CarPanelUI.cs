using System.Collections;
using Jobs;
using Purchase;
using QuorProfile;
using SeasonalContent;
using Vehicle;
using Zorvik.Common;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.UI;

/// <summary>The event's car with its performance index and current price.</summary>
public sealed class CarPanelUI : Component
{
    [Authored]
    internal WearBarLight _wearBar = null!;

    [Authored]
    internal Label _carName = null!;

    [Authored]
    internal Label _IPText = null!;

    [Authored]
    internal Label _originalPrice = null!;

    [Authored]
    internal Label _currentPrice = null!;

    [Authored]
    internal Label _promo = null!;

    // _promoInfo announces a discount. When the first tier is finished, _promoPanel replaces it and shows the discount.
    [Authored]
    internal SceneObject _promoPanel = null!;

    [Authored]
    internal SceneObject _promoInfo = null!;

    /// <summary>Active while the car can be driven. Otherwise <see cref="_unavailableCarPanel"/> is active.</summary>
    [Authored]
    internal SceneObject _carInfoPanel = null!;

    [Authored]
    internal UIUnavailableVehiclePanel _unavailableCarPanel = null!;

    [Authored]
    internal Image _carPicture = null!;

    [Authored]
    internal Button _buyButton = null!;

    /// <summary>Replaces the price and the purchase button when the player owns the car.</summary>
    [Authored]
    internal SceneObject _ownedPanel = null!;

    private readonly ChampionshipDiapoLoader _picture = new();
    private QuorVehicleProfile? _carProfile;
    private CarEventDescription? _carEventDesc;
    private int _currentTierIndex;
    private QuorPurchaseContext? _purchaseContext;
    private CarEventUI? _carEventUI;
    private MapRace? _race;
    private float _carIP;
    private bool _areImagesLoaded;

    /// <summary>The car and road type of the last computed performance index.</summary>
    private (QuorVehicleProfile? Car, RoadType Road) _lastRated;

    /// <summary>The car's performance index for the road type of the next race.</summary>
    public float CarIP => _carIP;

    /// <param name="race">The next race, or null after the last one.</param>
    public void Init(QuorVehicleProfile? car, CarEventDescription description, CarEventUI screen, MapRace? race, int currentTierIndex)
    {
        _carProfile = car;
        _carEventDesc = description;
        _carEventUI = screen;
        _race = race;
        _currentTierIndex = currentTierIndex;
        if (car is null)
            return;
        _carName.Text = VehicleHelpers.GetModelName(car);
        _wearBar.Initialize(car);
        // The performance index and the picture aren't needed while the panel is hidden.
        if (!SceneObject.ActiveInHierarchy)
            return;
        ComputeIP(car);
        LoadImage();
    }

    public void Refresh(int currentTierIndex)
    {
        _currentTierIndex = currentTierIndex;
        if (_carProfile is not { } car || _carEventUI is not { } screen)
            return;
        ShowPrices(screen);
        bool isOwned = screen.Agent.HasAlreadyPurchasedGoalVehicle(car.UniqueID);
        _ownedPanel.SetActive(isOwned);
        _buyButton.SceneObject.SetActive(!isOwned);
        _currentPrice.SceneObject.SetActive(!isOwned);
        _promoPanel.SetActive(currentTierIndex > 0 && !isOwned);
        _promoInfo.SetActive(currentTierIndex == 0 && !isOwned);
        CheckAvailability();
    }

    public void RefreshWearBar()
    {
        if (_carProfile is { } car)
            _wearBar.SetValueAnimated(car.Wear);
    }

    /// <summary>Bound to the button.</summary>
    public void BuyCarButtonClicked()
    {
        if (_carProfile is not { } car || _carEventDesc?.FindActiveAgents().OfType<CarEventAgent>().FirstOrDefault() is not { } agent)
            return;
        agent.GoalVehiclePurchased += OnCarPurchased;
        agent.TryPurchaseVehicle(car.UniqueID);
    }

    public void UnloadImage()
    {
        _picture.UnloadDiapoSprite();
        _areImagesLoaded = false;
    }

    protected override void OnFirstFrame() => LoadImage();

    protected override void OnDestroy()
    {
        UnloadImage();
        _carProfile = null;
        _carEventDesc = null;
        _purchaseContext = null;
        _carEventUI = null;
        _race = null;
    }

    private static string Format(ConsumablesDictionary? price) =>
        FormatHelper.FormatPrice(
            price ?? [],
            FormatHelper.ConsumablesSeparator.LargeSpace,
            FormatHelper.ConsumablesFormatting.Default,
            setFreeTextifEmpty: true
        );

    private void LoadImage()
    {
        if (_areImagesLoaded || _carEventDesc is not { } description)
            return;
        _areImagesLoaded = true;
        _picture.BeginLoadDiapoSprite(_carPicture, description.UISettings.CarPanelBackground);
    }

    private void ShowPrices(CarEventUI screen)
    {
        _purchaseContext = _carEventDesc?.GenerateGoalVehiclePurchaseContext();
        ConsumablesDictionary? current = _purchaseContext?.GetPrices(disregardPurchaseHistory: false);
        ConsumablesDictionary? original = screen.CarPrices.GetValueOrDefault(0);
        _currentPrice.Text = Format(current);
        _originalPrice.Text = Format(original);
        _promo.Text = $"-{CarEventUI.ComputeRebate(current, original)} %";
    }

    private void OnCarPurchased(QuorVehicleProfile bought)
    {
        if (this == null)
            return;
        Refresh(_currentTierIndex);
        _carEventUI?.RefreshSelection();
    }

    private void CheckAvailability()
    {
        if (_carProfile is not { } car || _carEventUI is not { } screen)
            return;
        bool isBusy = JobsHelper.FindVehicleCurrentJob(screen.CarEventProfile, car, discardFinishedJob: true) is not null;
        _carInfoPanel.SetActive(!isBusy);
        _unavailableCarPanel.SceneObject.SetActive(isBusy);
        if (isBusy)
        {
            _unavailableCarPanel.Initialize(screen.CarEventProfile, car, CheckAvailability);
            return;
        }
        RefreshWearBar();
        ComputeIP(car);
    }

    private void ComputeIP(QuorVehicleProfile car)
    {
        RoadType road = _race?.GetRoadType() ?? RoadType.Normal;
        if (_lastRated == (car, road))
            return;
        _lastRated = (car, road);
        RoutineManager.Start(ComputeIP(car, road));
    }

    /// <summary>Computes the performance index, which takes a few frames.</summary>
    private IEnumerator ComputeIP(QuorVehicleProfile car, RoadType road)
    {
        var statistics = new VehicleStatistics(car, new VehicleCharacteristicsComputationData(car));
        yield return statistics.CreateComputeRoutine(road);
        if (this == null)
            yield break;
        _carIP = statistics.OverallIP;
        _IPText.Text = $"{MathF.Round(_carIP)}";
    }
}
