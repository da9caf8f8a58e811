using Map;
using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;
using Cars = Vehicle.Catalog;

namespace Zorvik.UI;

/// <summary>Shows buttons for dealers that sell suitable cars, usually only if the player has no such car.</summary>
public sealed class UIVehicleSelectorCarDealersHub : UiBehaviour
{
    /// <summary>Defines whether the player returns here from the dealer.</summary>
    public enum ButtonAction
    {
        Push = 0,
        Replace = 1,
    }

    private const int ScorePerSubClass = 100;

    /// <param name="score">Sorts the dealers, lowest first.</param>
    private delegate bool ValidationFunc(CarDealer dealer, out int score);

    /// <summary>If false, the dealers are also shown when there are suitable cars.</summary>
    [Authored]
    internal bool _displayOnlyWhenEmptySelector = true;

    /// <summary>Parent of the buttons.</summary>
    [Authored]
    internal UiRect _hubTransform = null!;

    [Authored]
    internal SceneObject _carDealerButtonTemplate = null!;

    [Authored]
    internal ButtonAction _actionOnClick;

    private readonly SortedList<int, CarDealer> _interestingDealers = [];

    /// <summary>Buttons by dealer. null for dealers whose button was removed.</summary>
    private readonly Dictionary<CarDealer, SceneObject?> _carDealerButtonsInstances = [];

    public bool DisplayOnlyWhenEmptySelector
    {
        get => _displayOnlyWhenEmptySelector;
        set => _displayOnlyWhenEmptySelector = value;
    }

    public UiRect HubTransform
    {
        get => _hubTransform;
        set => _hubTransform = value;
    }

    public SceneObject CarDealerButtonTemplate
    {
        get => _carDealerButtonTemplate;
        set => _carDealerButtonTemplate = value;
    }

    public ButtonAction ActionOnClick
    {
        get => _actionOnClick;
        set => _actionOnClick = value;
    }

    /// <summary>
    /// Adds the visible dealers that sell cars matching the filter. With a filter for classes, the dealers are sorted by the lowest matching class
    /// that they sell, A1 first.
    /// </summary>
    public static void AppendInterestingDealers(UIVehicleSelectorFilter filter, SortedList<int, CarDealer> dealers)
    {
        ValidationFunc? sells = filter switch
        {
            { FilteredDescriptions.Count: > 0 } => SellsCar,
            { FilteredClasses.Count: > 0 } => (CarDealer dealer, out int score) =>
                Rate(dealer, subClass => filter.FilteredClasses.Contains(Cars.ClassesBySubClass[subClass]), out score),
            { FilteredSubClasses.Count: > 0 } => (CarDealer dealer, out int score) =>
                Rate(dealer, filter.FilteredSubClasses.Contains, out score),
            _ => null,
        };
        if (sells is null)
            return;
        foreach (CarDealer dealer in MapElementCatalog.Current?.ConstructLevelsArray().OfType<CarDealer>() ?? [])
        {
            if (!dealer.IsVisible || !sells(dealer, out int score))
                continue;
            while (dealers.ContainsKey(score))
                score++;
            dealers.Add(score, dealer);
        }

        bool SellsCar(CarDealer dealer, out int score)
        {
            score = 0;
            Cars? cars = DatabaseManager.TryGetInstance?.GetCatalog<Cars>();
            return dealer
                .GetTotalVehicleList()
                .Exists(model => cars?.FindDescriptionFromModelId(model) is { } car && filter.FilteredDescriptions.Contains(car.UniqueID));
        }

        static bool Rate(CarDealer dealer, Func<SubClass, bool> isWanted, out int score)
        {
            score = int.MaxValue;
            foreach (SubClass subClass in dealer.GetSubClassList(checkVehicleExist: false))
                if (isWanted(subClass))
                    score = Math.Min(score, (int)subClass * ScorePerSubClass);
            return score != int.MaxValue;
        }
    }

    /// <summary>Updates the buttons. Called when the row of cars has changed.</summary>
    public void Refresh(UIVehicleSelector parentVehicleSelector)
    {
        bool isShown = !_displayOnlyWhenEmptySelector || parentVehicleSelector is { DisplayedVehicles.Count: 0, Filter: not null };
        _hubTransform.SceneObject.SetActive(isShown);
        UpdateButtons(parentVehicleSelector.Filter, isShown);
    }

    /// <summary>Returns whether any buttons have been created since the hub was opened.</summary>
    public bool HasButtons() => _carDealerButtonsInstances.Count > 0;

    /// <summary>Returns the first dealer's button, or null if there are no buttons.</summary>
    public SceneObject? GetFirstDealerButton() => _carDealerButtonsInstances.Values.FirstOrDefault(static button => button != null);

    protected override void OnDisable()
    {
        UpdateButtons(filter: null, display: false);
        Clear();
        base.OnDisable();
    }

    protected override void OnDestroy()
    {
        Clear();
        base.OnDestroy();
    }

    private void Clear()
    {
        _interestingDealers.Clear();
        _carDealerButtonsInstances.Clear();
    }

    /// <summary>Adds and removes buttons without recreating those of dealers that remain.</summary>
    private void UpdateButtons(UIVehicleSelectorFilter? filter, bool display)
    {
        _interestingDealers.Clear();
        if (display && filter is not null)
            AppendInterestingDealers(filter, _interestingDealers);
        foreach (CarDealer dealer in _carDealerButtonsInstances.Keys.ToArray())
        {
            if (_carDealerButtonsInstances[dealer] == null)
                continue;
            int place = _interestingDealers.IndexOfValue(dealer);
            if (place >= 0)
                _interestingDealers.RemoveAt(place);
            else
                DestroyButton(dealer);
        }
        foreach (CarDealer dealer in _interestingDealers.Values)
            InstantiateButton(dealer);
    }

    private void InstantiateButton(CarDealer dealer)
    {
        SceneObject shown = Clone(_carDealerButtonTemplate, _hubTransform);
        shown.SetActive(true);
        if (shown.GetComponentInChildren<SpriteCrossFader>() is { } signs)
            UIMapDaridIconCarDealer.ShowLogos(signs, dealer);
        shown.GetComponentInChildren<Button>()?.Clicked.AddListener(() => OnButtonClick(dealer));
        _carDealerButtonsInstances[dealer] = shown;
    }

    private void DestroyButton(CarDealer carDealer)
    {
        if (_carDealerButtonsInstances[carDealer] is { } shown && shown != null)
            Destroy(shown);
        _carDealerButtonsInstances[carDealer] = null;
    }

    private void OnButtonClick(CarDealer dealer)
    {
        VehicleDealerData data = MapUtils.CreateVehicleDealerData(dealer);
        if (_actionOnClick == ButtonAction.Replace)
            GameManager.Instance.ReplaceGameMode(dealer.LevelName, GameManager.DunvikGameModes.VehicleDealer, data);
        else
            GameManager.Instance.PushGameMode(dealer.LevelName, GameManager.DunvikGameModes.VehicleDealer, data);
    }
}
