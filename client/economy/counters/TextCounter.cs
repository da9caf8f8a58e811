/*
 * Shows a number on a label and keeps two values for it: the one on display and the target it
 * counts towards. The counting methods work out a new target and hand it to CountTo, which
 * replaces any running routine with one that moves the displayed value each frame and redraws the
 * text. Setting Value skips the counting. Additions and subtractions start from the target, so
 * amounts added in quick succession all count even while the display lags behind.
 */
using System.Collections;
using System.Globalization;
using Zorvik.Kivo.Leaderboards;

namespace Zorvik.UI.Animation;

/// <summary>Displays an amount, a time or a percentage on a label. Counts to new values with a sound.</summary>
public sealed class TextCounter : Component, ICounter
{
    public enum Format
    {
        Normal = 0,
        RaceTime = 1,
        Percent = 2,
    }

    private const string InfiniteText = "tons";

    /// <summary>Format without exponents.</summary>
    private const string PlainNumber = "G38";

    [Authored]
    internal Consumable _unit = Consumable.ResourcePoint;

    [Authored]
    internal Format _format;

    [Authored]
    internal bool _showUnit = true;

    [Authored]
    internal bool _placeUnitOnLeft;

    [Authored]
    internal bool _useThousandSeparator;

    /// <summary>Whether to show only whole numbers while counting.</summary>
    [Authored]
    internal bool _intIncrementRound = true;

    [Authored]
    internal SoundClip? _sfxOnIncrement;

    [Authored]
    internal bool _useMonospace;

    /// <summary>
    /// Changes only the text; the counter keeps its number and can still count.
    /// </summary>
    [Authored]
    internal bool _isInfinite;

    [Authored]
    internal float _value;

    [Authored]
    internal Label? _textLabel;

    private float _targetValue;
    /// <summary>
    /// Becomes true in SetImmediately alone. The authored value doesn't count as a first value, so
    /// the first ChangeValueOverTime replaces it without counting up from it.
    /// </summary>
    private bool _isInitialized;

    /// <summary>The displayed value, which differs from <see cref="TargetValue"/> while counting.</summary>
    public float Value
    {
        get => _value;
        set
        {
            // A routine left running would overwrite the new value on its next frame.
            StopAllRoutines();
            SetImmediately(value);
        }
    }

    /// <summary>The actual value, to which the display counts.</summary>
    public float TargetValue => _targetValue;

    public bool IsInfinite
    {
        get => _isInfinite;
        set
        {
            _isInfinite = value;
            Refresh();
        }
    }

    public Consumable CounterUnit
    {
        get => _unit;
        set
        {
            _unit = value;
            Refresh();
        }
    }

    public bool IsInitialized => _isInitialized;
    public Format CounterFormat => _format;
    public Label? TextLabel
    {
        get
        {
            // Stays null if the object has no Label; Refresh then does nothing.
            if (_textLabel == null)
                _textLabel = GetComponent<Label>();
            return _textLabel;
        }
    }

    public bool UseThousandSeparator => _useThousandSeparator;
    public bool IntIncrementRound => _intIncrementRound;
    public string UnitAsString => FormatHelper.GetConsumableIcon(_unit);

    public string ValueAsString
    {
        get
        {
            // Checked first, so race times ignore both the infinite text and the thousand
            // separator. The formatter needs the label's font size, hence the empty result without
            // a label.
            if (_format == Format.RaceTime)
                return TextLabel is { } label ? RankFieldHelpers.FormatTime(_value, useSpacingFirst: true, label.FontSize) : "";
            if (_isInfinite)
                return InfiniteText;
            return _useThousandSeparator
                ? StringFormattingTools.DotThousandPointSeparator(_value)
                : _value.ToString(PlainNumber, CultureInfo.CurrentCulture);
        }
    }

    /// <summary>Adds this counter's unit or percent sign to a number.</summary>
    /// <param name="monospace">Width of each digit; 0 keeps the digits' own widths.</param>
    public string FormatValue(string text, float monospace)
    {
        // The tag is closed before the percent sign and unit are added, so only the number gets
        // the fixed width.
        if (monospace != 0f)
            text = $"<mspace={monospace}>{text}{MonospaceHelper.END_MONO_SPACE}";
        if (_format == Format.Percent)
            text += "%";
        if (!_showUnit)
            return text;
        return _placeUnitOnLeft ? $"{UnitAsString} {text}" : $"{text} {UnitAsString}";
    }

    /// <summary>Counts to a new value. The first value is shown immediately.</summary>
    public void ChangeValueOverTime(float newValue, float duration)
    {
        // Both values now equal newValue, so the count that follows doesn't move the number.
        if (!_isInitialized)
            SetImmediately(newValue);
        CountTo(newValue, duration);
    }

    public void AddOverTime(float addedValue, float duration) => CountTo(_targetValue + addedValue, duration);

    public void SubOverTime(float subtractedValue, float duration, bool clampToZero)
    {
        // With a target of 5, subtracting 8 gives -3, or 0 when clamped.
        float rest = _targetValue - subtractedValue;
        CountTo(clampToZero ? MathF.Max(0f, rest) : rest, duration);
    }

    public void Refresh()
    {
        if (TextLabel is { } label)
            label.Text = FormatValue(ValueAsString, _useMonospace ? MonospaceHelper.ComputeSpacing(label) : 0f);
    }

    /// <summary>
    /// Lets additions start from the authored value instead of 0.
    /// </summary>
    protected override void OnWake() => _targetValue = _value;

    protected override void OnEnable() => Refresh();

    protected override void OnDisable()
    {
        // A count cut short jumps to its target, so the counter doesn't reappear with a halfway
        // number.
        if (_targetValue != _value)
            SetImmediately(_targetValue);
    }

    protected override void OnDestroy()
    {
        _textLabel = null;
        _sfxOnIncrement = null;
    }

    private void SetImmediately(float value)
    {
        _value = value;
        _targetValue = value;
        _isInitialized = true;
        Refresh();
    }

    private void CountTo(float target, float duration)
    {
        StopAllRoutines();
        if (!IsActiveAndEnabled)
        {
            // The text is updated when the counter becomes visible.
            _value = _targetValue = target;
            return;
        }
        // Finishes the previous count at once. If 12 is shown on the way to 20, adding 5 restarts
        // the display at 20 and counts to 25.
        _value = _targetValue;
        _targetValue = target;
        StartRoutine(Count(duration));
    }

    /// <summary>
    /// With a duration of 0 or less the loop is skipped and the target is shown directly.
    /// </summary>
    private IEnumerator Count(float duration)
    {
        float start = _value;
        float last = float.MinValue;
        float secondsToSound = 0f;
        bool isSoundDue = true;
        for (float time = 0f; time < duration; time += Clock.FrameTime)
        {
            float value = Maths.Lerp(start, _targetValue, time / duration);
            // Halfway from 0 to 5, 2.5 is shown as 2. A fractional target still appears in full
            // after the loop.
            _value = _intIncrementRound ? MathF.Truncate(value) : value;
            if (_sfxOnIncrement is { } clip)
            {
                // Remembers a change that happens while the clip is playing, so the sound follows
                // once the clip's length has passed instead of overlapping. Without whole-number
                // counting the clip simply repeats.
                isSoundDue |= _value != last;
                secondsToSound -= Clock.FrameTime;
                if ((isSoundDue || !_intIncrementRound) && secondsToSound <= 0f)
                {
                    UISoundManager.TryGetInstance?.PlayUISound(clip);
                    isSoundDue = false;
                    secondsToSound = clip.Length;
                }
            }
            if (_value != last)
                Refresh();
            last = _value;
            yield return null;
        }
        // The loop ends before the interpolation reaches 1, so the exact target is set here.
        _value = _targetValue;
        Refresh();
    }
}
