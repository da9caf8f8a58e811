using System.Collections;
using Purchase;
using QuorProfile;
using SeasonalContent;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.UI;

/// <summary>Shows a car event with its tiers, races and rewards. Each finished tier lowers the price of the event's car.</summary>
public sealed partial class CarEventUI : ICarEventMenu
{
    [Authored]
    internal CarPanelUI _carPanel = null!;

    [Authored]
    internal TierUI _tierTemplate = null!;

    [Authored]
    internal UiRect _tiersParent = null!;

    // Titles on the screen and on the button that opens it, with the placeholder "%%carName%%".
    [Authored]
    internal LocalizedRichText _eventTitle = null!;

    [Authored]
    internal LocalizedRichText _eventTitleButton = null!;

    [Authored]
    internal Label _timeLeftText = null!;

    [Authored]
    internal Label _timeLeftButtonText = null!;

    /// <summary>Slides the screen out. Played backwards it slides in.</summary>
    [Authored]
    internal RectTranslator _translateAnim = null!;

    [Authored]
    internal ScrollView _scroll = null!;

    [Authored]
    internal NavigatorUI _navigator = null!;

    [Authored]
    internal Button _buttonOpen = null!;

    [Authored]
    internal Image _constructorLogo = null!;

    /// <summary>Parent of everything that is hidden with the screen.</summary>
    [Authored]
    internal SceneObject _menuRoot = null!;

    private readonly List<TierUI> _tiers = [];
    private readonly ChampionshipDiapoLoader _logo = new();
    private QuorVehicleProfile? _carProfile;
    private int _currentRaceGlobalIndex;
    private int _currentTierIndex;
    private Dictionary<int, ConsumablesDictionary> _carPrices = [];
    private Routine? _motion;
    private Listeners<Action<MapRace, CarEventRaceDescription, QuorVehicleProfile>> _raceLaunchRequestedEvent;

    /// <summary>Raised when the player has confirmed a race, before it's launched.</summary>
    public event Action<MapRace, CarEventRaceDescription, QuorVehicleProfile> RaceLaunchRequestedEvent
    {
        add => _raceLaunchRequestedEvent.Add(value);
        remove => _raceLaunchRequestedEvent.Remove(value);
    }

    public Button ButtonOpen => _buttonOpen;
    public CarPanelUI CarPanel => _carPanel;

    /// <summary>Prices of the car by the number of finished tiers.</summary>
    public Dictionary<int, ConsumablesDictionary> CarPrices => _carPrices;

    /// <summary>The car that the event lends to the player.</summary>
    public QuorVehicleProfile? CarProfile => _carProfile;

    /// <summary>The car's performance index for the road type of the next race.</summary>
    public float CarIP => _carPanel.CarIP;

    /// <summary>Returns the average discount of all currencies in percent, rounded down.</summary>
    public static int ComputeRebate(ConsumablesDictionary? currentPrices, ConsumablesDictionary? originalPrices)
    {
        float mean = 0f;
        int count = 0;
        foreach ((Consumable currency, float full) in originalPrices ?? [])
        {
            count++;
            mean = mean * (count - 1) / count + (1f - (currentPrices?.GetValueOrDefault(currency) ?? 0f) / full) / count;
        }
        // Rounding errors mustn't turn 20 into 19.
        return (int)(mean * 100f + 0.01f);
    }

    public override void Bind(CarEventAgent agent)
    {
        base.Bind(agent);
        _eventTitle.AddReplacementString("%%carName%%", CarName);
        _eventTitleButton.AddReplacementString("%%carName%%", CarName);
        LoadProfile();
        InitCarInfo();
        foreach (CarEventTierDescription description in CarEventDesc.RacingTiers)
        {
            TierUI tier = Clone(_tierTemplate, _tiersParent);
            tier.Init(CarEventDesc, this, description, _carProfile);
            tier.SceneObject.SetActive(true);
            _tiers.Add(tier);
        }
        _navigator.Init(CarEventDesc, this, _tiers);
    }

    /// <summary>Bound to the button beside the map.</summary>
    public void OnButtonOpenClicked()
    {
        Log.Info("OnButtonOpenClicked()");
        Show();
    }

    /// <summary>Opens the screen. Also called by the event's icon on the map.</summary>
    public void Show()
    {
        if (!_menuRoot.ActiveSelf)
            MenuContext.MenuContextManager.PushContext(new CarEventMenuContext(this));
    }

    public void Hide()
    {
        if (_pendingTier is { } tier)
            tier.RewardsTile.EndAnimation();
        EndPaying();
        Move(SlideOut());
    }

    public override SceneObject? GetFirstSelectable() =>
        (FindRaceTileFromIndex(_currentRaceGlobalIndex) is { } race ? race._button : _carPanel._buyButton).SceneObject;

    internal void _Show()
    {
        _menuRoot.SetActive(true);
        Refresh();
        Move(SlideIn());
    }

    internal void Refresh()
    {
        LoadProfile();
        InitCarInfo();
        _carPanel.Refresh(_currentTierIndex);
        _tiers.ForEach(static tier => tier.Refresh());
        _navigator.Refresh();
    }

    internal void OnRaceLaunchRequested(MapRace race, CarEventRaceDescription raceDesc, QuorVehicleProfile vehicle) =>
        _raceLaunchRequestedEvent.Alive?.Invoke(race, raceDesc, vehicle);

    protected override void ShowTimeLeft(string time) => _timeLeftText.Text = _timeLeftButtonText.Text = time;

    protected override void OnEnable()
    {
        base.OnEnable();
        _navigator.TierClickedEvent += OnTierClicked;
    }

    protected override void OnDisable()
    {
        _navigator.TierClickedEvent -= OnTierClicked;
        base.OnDisable();
    }

    protected override void OnDestroy()
    {
        _scrollTween?.Kill();
        _logo.UnloadDiapoSprite();
        _tiers.Clear();
        _carPrices.Clear();
        _carProfile = null;
        _raceLaunchRequestedEvent = default;
        _currentRaceGlobalIndex = 0;
        _currentTierIndex = 0;
        base.OnDestroy();
    }

    private void LoadProfile()
    {
        _currentRaceGlobalIndex = CarEventProfile.CurrentRaceIndex;
        _currentTierIndex = CarEventDesc.ComputeTierIndexFromRaceIndex(_currentRaceGlobalIndex);
    }

    private void InitCarInfo()
    {
        _carPrices = CarEventDesc.ComputeGoalVehiclePricesByCompletedTiers();
        _carProfile = CarEventProfile.Vehicles.Find(static _ => true);
        _carPanel.Init(_carProfile, CarEventDesc, this, CarEventDesc.FindRace(_currentRaceGlobalIndex), _currentTierIndex);
    }

    private RaceUI? FindRaceTileFromIndex(int index) =>
        index < 0 ? null : _tiers.SelectMany(static tier => tier.RaceTiles).ElementAtOrDefault(index);

    private void Move(IEnumerator motion)
    {
        if (_motion is { } running)
            StopRoutine(running);
        _motion = StartRoutine(motion);
    }

    private IEnumerator SlideIn()
    {
        _tiers.ForEach(static tier => tier.LoadImage());
        _logo.BeginLoadDiapoSprite(_constructorLogo, CarEventDesc.UISettings.ConstructorLogo);
        _translateAnim.ForceEndPosition();
        // The layout of the tiers is only known in the next frame.
        yield return null;
        _scroll.Rebuild();
        // A selection may have started to scroll to a wrong position before the layout was known.
        _scrollTween?.Kill();
        if (FindRaceTileFromIndex(_currentRaceGlobalIndex) is { } race)
            FocusOnRace(race);
        else if (_tiers.Count > 0)
            FocusOnTierRewards(_tiers[^1]);
        _translateAnim.PlayBack();
        while (_translateAnim.IsMoving())
            yield return null;
        yield return CheckRewards();
    }

    private IEnumerator SlideOut()
    {
        _translateAnim.Play();
        while (_translateAnim.IsMoving())
            yield return null;
        _tiers.ForEach(static tier => tier.UnloadImage());
        _carPanel.UnloadImage();
        _logo.UnloadDiapoSprite();
        _menuRoot.SetActive(false);
    }
}
