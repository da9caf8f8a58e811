/*
 * Lists the challenges for the race of one map place and lets the player pick a car for one of
 * them. Init stores the place and builds the rows; each later change of the list destroys them and
 * builds new ones. A click on a row's race button leads to ShowCarSelector, and the go button then
 * starts the race with the chosen car. _selectedChallenge tells which of the two views is active:
 * it is set while a car is being chosen and null while the list is shown. Events of ChallengeTools
 * keep the list current while the menu is enabled.
 */
using Map;
using Network;
using QuorProfile;
using Vehicle;
using Zorvik.Common.Player;
using Zorvik.Graphics;

namespace Zorvik.UI;

/// <summary>The challenges for one race of the map. Players can answer them, and select a car when it is their turn.</summary>
public sealed class UIChallengesMenu : IMenu
{
    /// <summary>How much darker every second row is.</summary>
    private const float AlternateRowShade = 0.3f;

    [Authored]
    internal UIChallenge _challengeTemplate = null!;

    [Authored]
    internal UiRect _challengesFrame = null!;

    [Authored]
    internal UIVehicleSelector _carSelectorTemplate = null!;

    /// <summary>Inactive until the car selection is opened for the first time.</summary>
    [Authored]
    internal Camera? _carCamera;

    /// <summary>Layer on which only <see cref="_carCamera"/> sees the cars; -1 keeps the cars' own layer.</summary>
    [Authored]
    internal int _carLayer = -1;

    [Authored]
    internal UiRect _carSelectorRoot = null!;

    [Authored]
    internal UiRect _challengeListRoot = null!;

    [Authored]
    internal Button _goButton = null!;

    /// <summary>
    /// In display order. SetChallenges creates and destroys these rows, so do not keep references
    /// to them across a rebuild.
    /// </summary>
    private readonly List<UIChallenge> _rows = [];
    /// <summary>
    /// Cloned on the first click on a race button and reused after that.
    /// </summary>
    private UIVehicleSelector? _carSelector;
    private QuorChallengeProfile? _selectedChallenge;
    private Listeners<Action> _menuClosedEvent;

    public event Action MenuClosedEvent
    {
        add => _menuClosedEvent.Add(value);
        remove => _menuClosedEvent.Remove(value);
    }

    public MapInfo? MapInfo { get; private set; }
    public bool Shown => IsEnabled();
    public bool IsChoosingCar => _selectedChallenge is not null;
    public IReadOnlyList<UIChallenge> Rows => _rows;
    public UIVehicleSelector? CarSelector => _carSelector.Alive;

    /// <summary>Returns the button of the first challenge that waits for the player, or else the close button.</summary>
    public override SceneObject? GetFirstSelectable()
    {
        if (IsChoosingCar)
            return base.GetFirstSelectable();
        // Takes the first row, in list order, that shows a race or accept button.
        return _rows.Select(static row => row.MainButton).FirstOrDefault(static button => button is not null) ?? base.GetFirstSelectable();
    }

    public void Init(MapInfo mapInfo)
    {
        MapInfo = mapInfo;
        if (mapInfo.Map is { } map)
        {
            // Removed before it is added, so a second Init with the same map does not make the
            // times update twice per second.
            map.UpdateEverySecondEvent -= UpdateTimes;
            map.UpdateEverySecondEvent += UpdateTimes;
        }
        SetChallenges(FindChallenges());
    }

    public void SetChallenges(IReadOnlyList<QuorChallengeProfile> challenges)
    {
        foreach (UIChallenge row in _rows)
            Destroy(row.SceneObject);
        // Emptied before the new rows are added, because the shading below depends on the number
        // of rows so far.
        _rows.Clear();
        foreach (QuorChallengeProfile challenge in challenges)
        {
            UIChallenge row = Clone(_challengeTemplate, _challengesFrame);
            _rows.Add(row);
            // The row is already counted, so rows 2, 4, 6 and so on are darkened. A colour channel
            // of 1.0 becomes 0.7; the alpha stays the same because black is given the row's own
            // alpha.
            if (_rows.Count % 2 == 0 && row.GetComponent<Image>() is { } ground)
                ground.Color = Color.Lerp(ground.Color, Color.Black with { A = ground.Color.A }, AlternateRowShade);
            // If this triggers the row's OnEnable, the row has no challenge yet and draws nothing.
            // Init then fills it.
            row.SceneObject.SetActive(true);
            row.Init(challenge, this);
        }
    }

    public override void Hide()
    {
        // Read before the base class hides the menu, so that hiding a menu that is already hidden
        // does not raise the closed event.
        bool wasShown = Shown;
        base.Hide();
        if (wasShown)
            _menuClosedEvent.Alive?.Invoke();
    }

    public void ShowCarSelector(QuorChallengeProfile challenge)
    {
        // Set first, because IsChoosingCar depends on it.
        _selectedChallenge = challenge;
        _challengeListRoot.SceneObject.SetActive(false);
        _carSelectorRoot.SceneObject.SetActive(true);
        // The cars come before the go button, whose state depends on the car selected in the
        // selector.
        RefreshVehicles();
        CarSelector?.SceneObject.SetActive(true);
        UpdateGoButton();
        MenuContext?.ForceSelectionState(_goButton.SceneObject);
    }

    /// <summary>Returns to the list.</summary>
    public void HideCarSelector()
    {
        // Cleared before the selection is restored below: GetFirstSelectable looks for a row's
        // button only when no car is being chosen.
        _selectedChallenge = null;
        CarSelector?.SceneObject.SetActive(false);
        _carSelectorRoot.SceneObject.SetActive(false);
        _challengeListRoot.SceneObject.SetActive(true);
        MenuContext?.ForceSelectionState(GetFirstSelectable());
    }

    /// <summary>Toggles the visibility of the challenge list and, independently, of the car selection.</summary>
    public void SwichMode()
    {
        // Switches the two roots only. _selectedChallenge, and with it IsChoosingCar, stays as it
        // is.
        foreach (UiRect mode in new[] { _challengeListRoot, _carSelectorRoot })
            mode.SceneObject.SetActive(!mode.SceneObject.ActiveSelf);
    }

    /// <summary>Requests the state of the challenges. The rows are updated with the response.</summary>
    public static void Refresh() => ChallengeTools.RefreshChallenges();

    /// <summary>Called by a row.</summary>
    public void OnRaceButtonClicked(QuorChallengeProfile challenge)
    {
        // The selector must exist before ShowCarSelector, which fills and shows it but does not
        // create it.
        if (CarSelector is null)
            InstantiateCarSelector();
        ShowCarSelector(challenge);
    }

    // Bound to the buttons.

    public void OnGoButtonClicked()
    {
        // Needs a selected challenge, a race at this place, a current map and a selected car. If
        // one is missing, the click does nothing.
        if (
            _selectedChallenge is { } challenge
            && MapInfo is { UsedRace: { } race }
            && global::Map.Map.Current is { } map
            && CarSelector?.SelectedProfile is { } car
        )
            map.StartChallengeRace(challenge, race, car);
    }

    public void OnCloseButtonClicked() => OnCancel(null);

    protected override void OnEnable()
    {
        // The menu opens with the list, even if it was closed during the car selection.
        HideCarSelector();
        ChallengeTools.ChallengeUpdatedEvent += OnChallengeUpdated;
        ChallengeTools.ChallengeRaceStartedEvent += OnChallengeRaceStarted;
        ChallengeTools.ChallengesRefreshedEvent += OnChallengesRefreshed;
        base.OnEnable();
    }

    protected override void OnDisable()
    {
        // These events belong to ChallengeTools and not to an instance, so they would go on
        // calling a disabled menu if the handlers stayed.
        ChallengeTools.ChallengeUpdatedEvent -= OnChallengeUpdated;
        ChallengeTools.ChallengeRaceStartedEvent -= OnChallengeRaceStarted;
        ChallengeTools.ChallengesRefreshedEvent -= OnChallengesRefreshed;
        base.OnDisable();
    }

    protected override void OnDestroy()
    {
        // Must come before _carSelector is cleared, because CarSelector reads that field.
        if (CarSelector is { } cars)
        {
            cars.CarUpdated -= OnCarUpdated;
            cars.CarAvailable -= OnCarAvailable;
        }
        MapInfo = null;
        _carSelector = null;
        _selectedChallenge = null;
        _menuClosedEvent = default;
        base.OnDestroy();
    }

    /// <summary>
    /// No place, no race and a null result all give an empty array, so callers need no null check.
    /// </summary>
    private QuorChallengeProfile[] FindChallenges() =>
        MapInfo?.UsedRace is { } race ? ChallengeTools.GetAllChallengesByRace(race.UniqueID) ?? [] : [];

    private void InstantiateCarSelector()
    {
        _carSelector = Clone(_carSelectorTemplate, _carSelectorRoot);
        _carSelector.Transform.SetAsFirstSibling();
        // Only a 3D selector is given the camera and the layer. For another kind the cast yields
        // null and the camera is merely switched on.
        if (_carCamera != null)
        {
            _carCamera.SceneObject.SetActive(true);
            (_carSelector as UIVehicleSelector3D)?.FirstInit(_carCamera.GetComponent<ZorvikCamera>()!, _carLayer);
        }
        _carSelector.CarUpdated += OnCarUpdated;
        _carSelector.CarAvailable += OnCarAvailable;
    }

    private void RefreshVehicles()
    {
        if (CarSelector is not { } cars || MapInfo is not { UsedRace: { } race } place || global::Map.Map.Current is not { } map)
            return;
        // Prefers the cars listed by the map's race menu. Without that menu, or if its list is
        // null, the player's cars are fetched, extra vehicles included.
        List<QuorVehicleProfile> owned = map.ChooseRaceMenu?.ListCars() ?? QuorPlayerHelper.RetrievePlayerCars(includeExtraVehicles: true);
        cars.Display(
            GameManager.TryGetInstance?.PlayerProfile,
            owned,
            race.GetRoadType(),
            map.LoadSelectedVehicleFromProfile(),
            useDefaultSelectedModelInstead: false,
            place.UsedEvent is { } contest ? UIVehicleSelectorFilter.FromMapEvent(contest) : null,
            forceStatisticsRefreshing: false,
            showWearBar: true
        );
    }

    /// <summary>
    /// Off without a selector, without a selected car, or if that car is not available.
    /// </summary>
    private void UpdateGoButton() =>
        _goButton.Interactable = CarSelector is { SelectedProfile: { } car } cars && cars.IsVehicleAvailable(car);

    /// <summary>
    /// Neither this handler nor the next uses its argument; the button's state is read afresh from
    /// the selector.
    /// </summary>
    private void OnCarUpdated(VehicleStatistics statistics) => UpdateGoButton();

    private void OnCarAvailable(bool isAvailable) => UpdateGoButton();

    /// <summary>
    /// Subscribed to the map in Init and not in OnEnable, so it is also called while the menu is
    /// hidden.
    /// </summary>
    private void UpdateTimes()
    {
        if (!Shown)
            return;
        foreach (UIChallenge row in _rows)
            row.UpdateTimeLeft();
    }

    private void OnChallengeUpdated(bool success, QuorChallengeProfile? challenge)
    {
        if (!success)
            return;
        // The list is read again instead of patching one row, since the change may have removed a
        // challenge from this race. If none is left, the menu closes.
        QuorChallengeProfile[] left = FindChallenges();
        SetChallenges(left);
        if (left.Length == 0)
            Hide();
    }

    private void OnChallengeRaceStarted(QuorChallengeProfile challenge)
    {
        HideCarSelector();
        Hide();
    }

    /// <summary>
    /// Unlike a change to a single challenge, a refresh that leaves no rows keeps the menu open.
    /// </summary>
    private void OnChallengesRefreshed(bool success)
    {
        if (success)
            SetChallenges(FindChallenges());
    }
}
