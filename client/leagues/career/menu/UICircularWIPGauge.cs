/*
 * Runs a countdown to an end time and shows it as a filling gauge and two labels. Initialize sets
 * the end and draws at once; OnFrame then redraws in every frame for short countdowns, or when
 * _nextUpdate is reached for longer ones. Each redraw computes the remaining time from the clock
 * instead of subtracting frame times, so skipped updates cause no drift. When no time is left, the
 * countdown stops and GaugeFinished is raised.
 */
using System.Globalization;
using Zorvik.Localization;
using static Zorvik.Localization.LocalizationTools;

namespace Zorvik.UI;

/// <summary>Counts down to a time. Displays the two largest units, such as hours and minutes.</summary>
public sealed class UICircularWIPGauge : UiBehaviour
{
    private const float UnitSize = 0.6f;
    /// <summary>
    /// Lower limit in seconds for the wait between updates, used when the computed wait is zero.
    /// </summary>
    private const float MinInterval = 0.033f;

    [Authored]
    internal Gauge? _timeGauge;

    [Authored]
    internal Label _majorText = null!;

    [Authored]
    internal Label _minorText = null!;

    /// <summary>Countdowns up to this many seconds are updated in every frame.</summary>
    [Authored]
    internal float _maxDurationForEachFrameUpdate = 60f;

    private bool _isRunning;
    private bool _updateEachFrame;
    private double _gaugeFullTime;
    private float _nextUpdate;
    private DateTime _gaugeEndTime = ZorvikTime.MaxValue;
    private Listeners<Action> _gaugeFinished;

    public event Action GaugeFinished
    {
        add => _gaugeFinished.Add(value);
        remove => _gaugeFinished.Remove(value);
    }

    public Gauge? TimeGauge
    {
        get => _timeGauge;
        set => _timeGauge = value;
    }

    public Label MajorText
    {
        get => _majorText;
        set => _majorText = value;
    }

    public Label MinorText
    {
        get => _minorText;
        set => _minorText = value;
    }

    public float MaxDurationForEachFrameUpdate
    {
        get => _maxDurationForEachFrameUpdate;
        set => _maxDurationForEachFrameUpdate = value;
    }

    private double RemainingTime => (_gaugeEndTime - ZorvikTime.Now).TotalSeconds;

    /// <summary>Starts the countdown.</summary>
    /// <param name="fullTime">Seconds that the full gauge represents.</param>
    public void Initialize(double fullTime, DateTime endTime)
    {
        _gaugeFullTime = fullTime;
        _gaugeEndTime = endTime;
        _isRunning = true;
        // Decided once per countdown. With the default of 60, one that starts at 90 seconds keeps
        // using intervals even in its last minute.
        _updateEachFrame = RemainingTime <= _maxDurationForEachFrameUpdate;
        UpdateTimeProgress();
    }

    /// <summary>Returns the seconds until the displayed time may change.</summary>
    internal static float ChoseBestGaugeUpdateInterval(TimeSpan left)
    {
        // Waits until the unit below the smaller displayed one has run down. With 2 days, 3 hours
        // and 20 minutes left the wait is 1200 seconds; with 5 hours, 12 minutes and 40 seconds it
        // is 40. At zero the lower limit applies until the displayed unit changes.
        float interval =
            left.Days > 0 ? left.Minutes * 60f
            : left.Hours > 0 ? left.Seconds
            : 1f;
        return MathF.Max(MinInterval, interval);
    }

    protected override void OnFrame()
    {
        if (_isRunning && (_updateEachFrame || Clock.RealTime >= _nextUpdate))
            UpdateTimeProgress();
    }

    protected override void OnDestroy()
    {
        _isRunning = false;
        _gaugeFinished = default;
        base.OnDestroy();
    }

    private void UpdateTimeProgress()
    {
        double remaining = RemainingTime;
        if (remaining <= 0d)
        {
            // Cleared before the event is raised, so a listener can call Initialize again and its
            // new countdown keeps running.
            _isRunning = false;
            _updateEachFrame = false;
            _gaugeFinished.Alive?.Invoke();
            return;
        }
        // The gauge fills as time passes: 25 of 100 seconds left gives 0.75. More time left than
        // the full time is clamped to 0.
        if (_timeGauge is { } gauge)
            gauge.Value = Maths.Clamp01((float)(1d - remaining / _gaugeFullTime));
        TimeSpan left = TimeSpan.FromSeconds(remaining);
        FillTimeTexts(left);
        _nextUpdate = Clock.RealTime + ChoseBestGaugeUpdateInterval(left);
    }

    /// <summary>
    /// Picks the largest unit that isn't zero and the one below it. 1 day, 5 hours and 30 minutes
    /// gives 1 and 05; under a minute the second label is hidden.
    /// </summary>
    private void FillTimeTexts(TimeSpan left)
    {
        if (left.Days > 0)
            Write(left.Days, HandledTimeSpanUnits.Days, left.Hours, HandledTimeSpanUnits.Hours);
        else if (left.Hours > 0)
            Write(left.Hours, HandledTimeSpanUnits.Hours, left.Minutes, HandledTimeSpanUnits.Minutes);
        else if (left.Minutes > 0)
            Write(left.Minutes, HandledTimeSpanUnits.Minutes, left.Seconds, HandledTimeSpanUnits.Seconds);
        else
            Write(left.Seconds, HandledTimeSpanUnits.Seconds, 0, null);
    }

    private void Write(int major, HandledTimeSpanUnits majorUnit, int minor, HandledTimeSpanUnits? minorUnit)
    {
        // The unit is drawn at 0.6 of the label's font size, so 24 beside a 40 point number. The
        // invariant culture keeps a decimal point in the size tag whatever the player's language.
        _majorText.Text = string.Create(
            CultureInfo.InvariantCulture,
            $"{major}<size={_majorText.FontSize * UnitSize}>{FormatTimeUnit(majorUnit, UnitTextLength.Short)}"
        );
        if (_minorText.SceneObject.ActiveSelf != minorUnit.HasValue)
            _minorText.SceneObject.SetActive(minorUnit.HasValue);
        if (minorUnit is { } unit)
            _minorText.Text = $"{minor:00}{FormatTimeUnit(unit, UnitTextLength.Short)}";
    }
}
