/*
 * Computes a car's statistics in the background and puts them on gauges, a steering slider, a
 * performance index and a class crest. Display subscribes to the car and starts Refresh, which
 * also runs when the car reports a change; CompareTo starts Compare, which draws a second set of
 * figures against the first. Both are routines that wait frame by frame, so several can overlap.
 * The fields _displayedVehicleStats and _comparedStats say which run is current: a routine that
 * finds its own object replaced there stops without drawing.
 */
using System.Collections;
using Vehicle;

namespace Zorvik.UI;

/// <summary>Shows the statistics of a loaded car and how other parts would change them.</summary>
public class UIStatisticsMenu : IMenu
{
    /// <summary>The highest performance index of each model and road type, cached because it's slow to compute.</summary>
    private static readonly Dictionary<(int Model, RoadType Road), float> _maxIPs = [];

    [Authored]
    internal UIStatisticsDecoratedGauge? _decoratedGaugeSpeed;

    [Authored]
    internal UIStatisticsDecoratedGauge? _decoratedGaugeAcceleration;

    [Authored]
    internal UIStatisticsDecoratedGauge? _decoratedGaugeBrake;

    [Authored]
    internal UIStatisticsDecoratedGauge? _decoratedGaugeAgility;

    [Authored]
    internal UIStatisticsDecoratedGauge? _decoratedGaugeFiability;

    /// <summary>Shows how much the car oversteers, from -1 to 1.</summary>
    [Authored]
    internal Slider? _steeringTypeSlider;

    [Authored]
    internal TextAnimator? _textAnimatorIP;

    [Authored]
    internal Label? _textMaxIP;

    [Authored]
    internal Image? _imageClassBlazon;

    [Authored]
    internal Color _colorBetterIP = new(0f, 1f, 0f);

    [Authored]
    internal Color _colorWorseIP = new(1f, 0f, 0f);

    private Actor? _displayedActor;
    private RoadType _influencedRoadType;
    /// <summary>
    /// Swapped through Replace, which deletes the old object. Null before the first Refresh.
    /// </summary>
    private VehicleStatistics? _displayedVehicleStats;
    private VehicleStatistics? _comparedStats;
    /// <summary>
    /// Path of the sprite now held from the ResourceManager; empty means that none is held.
    /// </summary>
    private string _blazonPath = "";

    /// <summary>
    /// Field initialisers run before this body, so _maxIPs exists when its Clear is subscribed.
    /// </summary>
    static UIStatisticsMenu() => GameLoop.Ended += _maxIPs.Clear;

    public Actor? DisplayedActor
    {
        get => _displayedActor.Alive;
        // Stores the car without subscribing or computing; Display does both.
        set => _displayedActor = value;
    }

    public RoadType InfluencedRoadType
    {
        get => _influencedRoadType;
        // Counts from the next Refresh or Compare, since a running one has already taken its road
        // type.
        set => _influencedRoadType = value;
    }

    private static VehicleStatisticsSettings? Settings => GameManager.TryGetInstance?.VehicleStatisticsSettings;

    /// <summary>
    /// Read returns its figures in this same order and the loops pair them by index: Gauges[2] gets
    /// the brake figures. Change both together.
    /// </summary>
    private UIStatisticsDecoratedGauge?[] Gauges =>
        [_decoratedGaugeSpeed, _decoratedGaugeAcceleration, _decoratedGaugeBrake, _decoratedGaugeAgility, _decoratedGaugeFiability];

    public void Display(Actor actor, RoadType roadType)
    {
        // The former car is unsubscribed first, so showing the same car twice leaves one
        // subscription, not two.
        if (DisplayedActor is { } former)
            former.StatisticsChanged -= OnStatisticsChanged;
        _displayedActor = actor;
        _influencedRoadType = roadType;
        actor.StatisticsChanged += OnStatisticsChanged;
        RoutineManager.Start(Refresh(forceNoSmooth: true));
    }

    /// <summary>Compares the car with a set-up of other parts, until the car itself changes.</summary>
    public void CompareTo(VehicleCharacteristicsComputationData comparisonComputationData) =>
        RoutineManager.Start(Compare(comparisonComputationData));

    public void OnComparisonCharacteristicsChanged(VehicleCharacteristicsComputationData comparisonComputationData) =>
        CompareTo(comparisonComputationData);

    protected override void OnWake()
    {
        base.OnWake();
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStopped += OnGameModeStopped;
        if (_textAnimatorIP != null && Settings is { } settings)
            _textAnimatorIP.TextFromFloatFunction = settings.GetStringIPValue;
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStopped -= OnGameModeStopped;
        if (DisplayedActor is { } car)
            car.StatisticsChanged -= OnStatisticsChanged;
        _displayedActor = null;
        ReleaseBlazon();
        Replace(ref _displayedVehicleStats, null);
        Replace(ref _comparedStats, null);
        base.OnDestroy();
    }

    private void OnGameModeStopped(IGameMode gameMode) => Hide();

    private void OnStatisticsChanged() => RoutineManager.Start(Refresh(forceNoSmooth: false));

    private IEnumerator Refresh(bool forceNoSmooth)
    {
        // Without a car, its profile, its model or the settings nothing is touched, so the former
        // figures stay on screen.
        if (DisplayedActor is not { Profile: { } profile, ModelDescription: { } model } car || Settings is not { } settings)
            yield break;
        RoadType road = _influencedRoadType;
        var statistics = new VehicleStatistics(
            profile,
            car.CharacteristicsComputationData ?? new VehicleCharacteristicsComputationData(car)
        );
        // Being in the field marks this run as the current one. The earlier object is deleted, and
        // its routine stops at the check after its wait.
        Replace(ref _displayedVehicleStats, statistics);
        // A comparison belongs to the old figures, so a Compare that is still waiting must stop as
        // well.
        Replace(ref _comparedStats, null);
        statistics.ComputeAsync(road);
        while (statistics.IsComputing)
            yield return null;
        // Another car may have been selected, or the car removed.
        if (this == null || !ReferenceEquals(statistics, _displayedVehicleStats))
            yield break;
        if (DisplayedActor is null)
        {
            Replace(ref _displayedVehicleStats, null);
            yield break;
        }

        (float Value, float Ratio)[] figures = Read(settings, statistics);
        for (int i = 0; i < figures.Length; i++)
            if (Gauges[i] is { } gauge && gauge != null)
                gauge.SetValues(figures[i].Value, figures[i].Value, figures[i].Ratio, figures[i].Ratio, forceNoSmooth);
        // Compare leaves the slider alone, so it keeps showing the car's own steering.
        if (_steeringTypeSlider != null)
            _steeringTypeSlider.Value = settings.GetOversteeringSliderPosition(statistics.Oversteering);
        if (_textAnimatorIP != null)
        {
            _textAnimatorIP.SetValue(statistics.OverallIP);
            // Takes away the better or worse colour that a comparison may have left.
            if (_textAnimatorIP.Text is { } index)
                index.Color = Color.White;
        }
        ShowBlazon(model);
        if (_textMaxIP == null)
            yield break;
        if (!_maxIPs.TryGetValue((model.UniqueID, road), out float best))
        {
            // Hidden during the computation, as the old text may belong to another model or road
            // type.
            _textMaxIP.SceneObject.SetActive(false);
            // The maximum is the index of the same model with a profile made at overall power 1.
            QuorProfile.QuorVehicleProfile strongest = VehicleUtils.CreateProfileAtOverallPower(model, 1f);
            var most = new VehicleStatistics(strongest, new VehicleCharacteristicsComputationData(strongest));
            most.ComputeAsync(road);
            while (most.IsComputing)
                yield return null;
            best = most.OverallIP;
            // Stored before the check below, so the result is kept for later even if another car
            // is shown by now. The newer Refresh then makes the label visible again.
            _maxIPs[(model.UniqueID, road)] = best;
            most.Delete();
            if (this == null || !ReferenceEquals(statistics, _displayedVehicleStats))
                yield break;
        }
        _textMaxIP.SceneObject.SetActive(true);
        _textMaxIP.Text = "/" + settings.GetStringIPValue(best, _textMaxIP.FontSize);
    }

    private IEnumerator Compare(VehicleCharacteristicsComputationData data)
    {
        if (DisplayedActor is not { Profile: { } profile } || Settings is not { } settings)
            yield break;
        var compared = new VehicleStatistics(profile, data);
        Replace(ref _comparedStats, compared);
        compared.ComputeAsync(_influencedRoadType);
        // Waits for both computations, because the colour of the index needs the car's own
        // OverallIP too.
        while (compared.IsComputing || _displayedVehicleStats is { IsComputing: true })
            yield return null;
        // If a newer Compare or a Refresh has replaced the object, or OnDestroy has cleared it,
        // these figures are out of date.
        if (this == null || !ReferenceEquals(compared, _comparedStats) || _displayedVehicleStats is not { } shown)
            yield break;
        (float Value, float Ratio)[] figures = Read(settings, compared);
        for (int i = 0; i < figures.Length; i++)
            if (Gauges[i] is { } gauge && gauge != null)
                gauge.SetComparison(figures[i].Value, figures[i].Ratio);
        if (_textAnimatorIP == null)
            yield break;
        _textAnimatorIP.SetValueAnimated(compared.OverallIP);
        if (_textAnimatorIP.Text is { } index)
        {
            // With 500 for the car, 520 takes _colorBetterIP and 480 takes _colorWorseIP; exactly
            // 500 is white.
            index.Color =
                compared.OverallIP == shown.OverallIP ? Color.White
                : compared.OverallIP > shown.OverallIP ? _colorBetterIP
                : _colorWorseIP;
        }
    }

    /// <summary>Returns the values in the order of the gauges.</summary>
    private static (float Value, float Ratio)[] Read(VehicleStatisticsSettings settings, VehicleStatistics of)
    {
        settings.GetGaugeValues(
            of.Speed,
            of.Acceleration,
            of.Brake,
            of.Agility,
            of.Fiability,
            out float speed,
            out float acceleration,
            out float brake,
            out float agility,
            out float fiability
        );
        return [(of.Speed, speed), (of.Acceleration, acceleration), (of.Brake, brake), (of.Agility, agility), (of.Fiability, fiability)];
    }

    /// <summary>Replaces the statistics and cancels the computation of the previous ones.</summary>
    private static void Replace(ref VehicleStatistics? statistics, VehicleStatistics? by)
    {
        // Null is allowed on both sides: the first call has nothing to delete, and OnDestroy
        // passes null to let go.
        statistics?.Delete();
        statistics = by;
    }

    private void ShowBlazon(ModelDescription model)
    {
        if (_imageClassBlazon == null)
            return;
        // Must come before _blazonPath is overwritten, or the old sprite could no longer be
        // released by its path.
        ReleaseBlazon();
        _blazonPath = ActorHelper.RetrieveBlazonSprite(model);
        _imageClassBlazon.Sprite = ResourceManager.TryGetInstance?.GetResource<Sprite>(_blazonPath);
    }

    private void ReleaseBlazon()
    {
        if (_blazonPath.Length == 0)
            return;
        // The image lets go of the sprite before the resource is disposed, so it isn't left
        // pointing at a disposed one.
        if (_imageClassBlazon != null)
            _imageClassBlazon.Sprite = null;
        ResourceManager.TryGetInstance?.DisposeResource(_blazonPath);
        _blazonPath = "";
    }
}
