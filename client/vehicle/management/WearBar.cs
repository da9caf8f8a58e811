/*
 * Shows a car's wear on a column of segments, either at once through SetValue or over several
 * frames through SetValueAnimated. Both ignore calls until Initialize has supplied a car. From
 * then on, a change event from WearHelper for this car starts an animation. The segments' fill is
 * set first, and CurrentWear is then derived from the fill of the active segment, so number, sound
 * and gauge move together. Subclasses override the protected hooks to show more.
 */
using System.Collections;
using QuorProfile;
using Zorvik.UI;

/// <summary>The screen that displays the bar.</summary>
public enum WearBarDisplayMode
{
    DeduzazovudIrad = 0,
    RaceReward = 1,
    Leaderboard = 2,
    ChooseRace = 3,
}

/// <summary>
/// Displays a car's wear in segments, with buttons for its repair. The value is 0 for a worn-out car, and <see cref="WearHelper.MAX_WEAR"/> for a new
/// one.
/// </summary>
public abstract partial class WearBar : UiBehaviour
{
    /// <summary>Minimum time between two sounds of a moving bar, in seconds.</summary>
    public const float SoundThreshold = 0.1f;

    public const string RepairNeededLocalizedId = "PERFSHOP_REPAIR";
    public const string NoRepairNeededLocalizedId = "PERFSHOP_NOREPAIRNEEDED";

    /// <summary>
    /// Converts points to a fill from 0 to 1. In a segment from 40 to 50, a wear of 47 gives (47 -
    /// 40) / 10 = 0.7. The bounds of each segment must therefore be ten points apart.
    /// </summary>
    private const float WearPerBriquette = 10f;

    [Authored]
    internal List<WearBriquette> _briquettes = [];

    [Authored]
    internal SoundClip? _sfxGaugeMovement;

    [Authored]
    internal WearBarDisplayMode _displayMode = WearBarDisplayMode.ChooseRace;

    /// <summary>
    /// The displayed points. During an animation they lag behind the wear in the profile.
    /// </summary>
    private int _currentWear = WearHelper.MAX_WEAR;
    /// <summary>
    /// Covers the whole animation, while the next flag covers the gauge of a single segment.
    /// </summary>
    private bool _duringAnimation;
    private bool _duringGaugeAnimation;
    private bool _isInitialized;
    private float _lastSoundTime;
    private QuorVehicleProfile? _vehicleProfile;
    private RoutineEx? _animation;
    private RoutineEx? _gaugeAnimation;

    public int CurrentWear
    {
        get => _currentWear;
        internal set
        {
            if (value == _currentWear)
                return;
            // The limit affects only the sound. The new value is stored in either case.
            if (_sfxGaugeMovement != null && Clock.GameTime - _lastSoundTime > SoundThreshold)
            {
                _lastSoundTime = Clock.GameTime;
                UISoundManager.TryGetInstance?.PlayUISound(_sfxGaugeMovement);
            }
            _currentWear = value;
        }
    }

    /// <summary>Sets the car whose wear is displayed.</summary>
    public void Initialize(QuorVehicleProfile vehicle)
    {
        _vehicleProfile = vehicle;
        _isInitialized = true;
        // Don't register an inactive bar. `OnDestroy` may never be called to unregister it.
        if (SceneObject.ActiveInHierarchy)
            WearHelper.VehicleWearChanged += OnVehicleWearChanged;
        SetupDisplayMode(_displayMode);
        // Initialize may run before OnFirstFrame, and an animation needs the sorted order.
        SortBriquettes();
        SetValue(vehicle.Wear);
    }

    /// <summary>Displays a value without an animation.</summary>
    public void SetValue(int value)
    {
        if (!_isInitialized)
            return;
        value = Math.Clamp(value, 0, WearHelper.MAX_WEAR);
        SetColor(value);
        foreach (WearBriquette briquette in _briquettes)
        {
            // The lower bound is excluded and the upper one included, so 50 belongs to the segment
            // 40-50 and not to 50-60. For 47, the segment 40-50 is filled to 0.7, the ones above
            // are emptied and the ones below are filled.
            if (briquette.LowerWearBound < value && value <= briquette.UpperWearBound)
            {
                briquette.Value = (value - briquette.LowerWearBound) / WearPerBriquette;
                ComputeWearInformations(briquette);
            }
            else if (value < briquette.UpperWearBound)
                briquette.Value = 0f;
            else if (value > briquette.UpperWearBound)
                briquette.Value = 1f;
        }
        DisplayPriceAndSpeed(CurrentWear);
    }

    /// <summary>Animates the bar segment by segment. Ignored while another animation runs.</summary>
    public void SetValueAnimated(int value)
    {
        if (!_isInitialized || _duringAnimation)
            return;
        // Set before the start, so that EndAnimation has the last word however early the routine
        // ends.
        _duringAnimation = true;
        _animation = RoutineManager.Start(Animate(Math.Clamp(value, 0, WearHelper.MAX_WEAR)));
    }

    public void SetColor(int wear)
    {
        // One tier colours the whole bar. If no tier matches, the segments keep their colours.
        WearTier? tier = WearHelper.ComputeTierFromWear(wear);
        foreach (WearBriquette briquette in _briquettes)
            briquette.TrySetColor(tier);
    }

    /// <param name="briquetteIndex">Index of the segment, starting at the top. The last one if no segment contains the value.</param>
    public WearBriquette? RetrieveBriquette(int wear, out int briquetteIndex)
    {
        for (briquetteIndex = 0; briquetteIndex < _briquettes.Count; briquetteIndex++)
        {
            WearBriquette briquette = _briquettes[briquetteIndex];
            if (briquette.LowerWearBound < wear && wear <= briquette.UpperWearBound)
                return briquette;
        }
        // After a full pass the index equals the count, so it steps back to the last segment. It
        // is -1 if there are no segments.
        briquetteIndex--;
        return null;
    }

    protected virtual void DisplayPriceAndSpeed(int wear) { }

    protected virtual void ComputeWearInformations(WearBriquette? currentBriquette)
    {
        // Rounds down: a fill of 0.75 in the segment 40-50 gives 40 + floor(7.5) = 47.
        if (currentBriquette is not null)
            CurrentWear = currentBriquette.LowerWearBound + (int)MathF.Floor(currentBriquette.Value * WearPerBriquette);
    }

    protected virtual void SetupDisplayMode(WearBarDisplayMode displayMode) { }

    protected override void OnFirstFrame() => SortBriquettes();

    protected override void OnWake()
    {
        base.OnWake();
        if (!_isInitialized || _vehicleProfile is not { } vehicle)
            return;
        // Makes up for an Initialize call on an inactive bar, which didn't register. The wear may
        // have changed since, so it is read again.
        WearHelper.VehicleWearChanged += OnVehicleWearChanged;
        SetValue(vehicle.Wear);
    }

    protected override void OnDestroy()
    {
        _gaugeAnimation?.Stop();
        _animation?.Stop();
        // A stopped routine doesn't reach its own last line, so the flags and the button are
        // restored here.
        EndAnimation();
        WearHelper.VehicleWearChanged -= OnVehicleWearChanged;
        _vehicleProfile = null;
        base.OnDestroy();
    }

    private IEnumerator Animate(int value)
    {
        // 0 doesn't belong to any segment, so the lowest one is used.
        RetrieveBriquette(value, out int target);
        RetrieveBriquette(_currentWear, out int index);
        // Handles one segment per pass. From 63 to 47, the segment 60-70 empties (wear 60), then
        // 50-60 (wear 50), then 40-50 falls to 0.7. If the target is 50, the loop already ends
        // after the second pass, because the segment 40-50 is still full.
        while (_currentWear != value)
        {
            WearBriquette current = _briquettes[index];
            SetColor(_currentWear);
            if (_fastTrackButton != null)
                _fastTrackButton.Interactable = false;
            bool isDown = _currentWear >= value;
            float gaugeValue =
                index == target ? (value - current.LowerWearBound) / WearPerBriquette
                : isDown ? 0f
                : 1f;
            // The flag and the handler are set before the gauge starts, so a finish reported
            // during that call isn't lost. The wait below also ends when the routine is done.
            _duringGaugeAnimation = true;
            current.AnimationFinished += OnGaugeAnimationFinished;
            _gaugeAnimation = current.SetValueAnimated(gaugeValue);
            while (_duringGaugeAnimation && !_gaugeAnimation.IsDone)
            {
                ComputeWearInformations(current);
                yield return null;
            }
            current.AnimationFinished -= OnGaugeAnimationFinished;
            // Reads the final fill, which the loop may not have seen. The loop condition and the
            // direction of the next pass depend on it.
            ComputeWearInformations(current);
            if (index == target)
            {
                // Sets the exact target, since rounding down the fill could miss it by a point.
                CurrentWear = value;
                break;
            }
            index += isDown ? 1 : -1;
        }
        SetColor(value);
        DisplayPriceAndSpeed(value);
        EndAnimation();
    }

    private void OnGaugeAnimationFinished() => _duringGaugeAnimation = false;

    private void EndAnimation()
    {
        _duringAnimation = false;
        _duringGaugeAnimation = false;
        if (_fastTrackButton != null)
            _fastTrackButton.Interactable = true;
    }

    private void OnVehicleWearChanged(QuorVehicleProfile vehicle, int wear)
    {
        // The event is static and reports every car, so other profiles are filtered out.
        if (ReferenceEquals(vehicle, _vehicleProfile))
            SetValueAnimated(wear);
    }

    /// <summary>
    /// Descending order puts the top segment at index 0. Animate relies on this when it adds 1 to
    /// move down.
    /// </summary>
    private void SortBriquettes() => _briquettes.Sort(static (a, b) => b.LowerWearBound - a.LowerWearBound);
}

public sealed class WearBarLight : WearBar;

/// <summary>A wear bar that also displays its value as text, in percent.</summary>
public sealed class WearBarComplete : WearBar
{
    [Authored]
    internal Button? _watchAdsButton;

    [Authored]
    internal Label _vehicleWearText = null!;

    protected override void ComputeWearInformations(WearBriquette? currentBriquette)
    {
        // The base call updates CurrentWear, so it must come before the text. Animate calls this
        // on each frame, which makes the number count along with the gauge.
        base.ComputeWearInformations(currentBriquette);
        _vehicleWearText.Text = $"{CurrentWear}%";
    }

    protected override void SetupDisplayMode(WearBarDisplayMode displayMode)
    {
        if (_watchAdsButton != null)
            _watchAdsButton.SceneObject.SetActive(false);
        _vehicleWearText.SceneObject.SetActive(true);
    }
}
