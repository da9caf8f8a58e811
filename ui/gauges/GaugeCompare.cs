/*
 * Draws a standard value as one bar and its difference from a comparison value as a second bar
 * that starts where the first ends. SetStandardValue and SetComparisonValue round their input and
 * write it to the matching property, at once or step by step through Smooth. The property setters
 * clamp to 0 to 1, then refresh the direction before the fill, because the fill depends on it. A
 * change of direction also sets the side, visibility and colours of the bars and raises the event.
 */
using System.Collections;

namespace Zorvik.UI;

/// <summary>A bar that also shows how much better or worse another option is.</summary>
public sealed class GaugeCompare : UiBehaviour
{
    public enum ComparisonDirection
    {
        Bonus = 0,
        Malus = 1,
        Still = 2,
        Uninitialized = 3,
    }

    [Authored]
    internal Image _imageStandard = null!;

    [Authored]
    internal Image _imageComparison = null!;

    [Authored]
    internal Image? _imageBKG;

    /// <summary>In seconds.</summary>
    [Authored]
    internal float _animationTime = 0.25f;

    /// <summary>Step to which values are rounded. Relative differences up to this value count as equal.</summary>
    [Authored]
    internal float _comparisonMinDeviation = 0.001f;

    [Authored]
    internal GaugeCompareColorSettings? _colorSettings;

    /// <summary>Factor by which a difference is enlarged, depending on its size.</summary>
    [Authored]
    internal AnimationCurve _comparisonScalingCurve = new();

    /// <summary>
    /// ComputeDirection never returns this start value, so the first refresh counts as a change and
    /// applies the colours.
    /// </summary>
    private ComparisonDirection _currentDirection = ComparisonDirection.Uninitialized;
    private float _standardValue;
    private float _comparisonValue;
    /// <summary>
    /// Each value has its own routine, so both can move at once and a new target stops only its own
    /// animation.
    /// </summary>
    private Routine? _standardSmoothRoutine;
    private Routine? _comparisonSmoothRoutine;

    public event Action<ComparisonDirection>? ComparisonDirectionChanged;

    public Image ImageStandard
    {
        get => _imageStandard;
        set => _imageStandard = value;
    }

    public Image ImageComparison
    {
        get => _imageComparison;
        set => _imageComparison = value;
    }

    public Image? ImageBKG
    {
        get => _imageBKG;
        set => _imageBKG = value;
    }

    public float AnimationTime
    {
        get => _animationTime;
        set => _animationTime = value;
    }

    public float ComparisonMinDeviation
    {
        get => _comparisonMinDeviation;
        set => _comparisonMinDeviation = value;
    }

    public GaugeCompareColorSettings? ColorSettings
    {
        get => _colorSettings;
        // Shows only at the next change of direction, when the colours are applied.
        set => _colorSettings = value;
    }

    public AnimationCurve ComparisonScalingCurve
    {
        get => _comparisonScalingCurve;
        set => _comparisonScalingCurve = value;
    }

    public ComparisonDirection CurrentDirection => _currentDirection;

    public float StandardValue
    {
        get => _standardValue;
        set
        {
            if (value == _standardValue)
                return;
            _standardValue = Maths.Clamp01(value);
            RefreshDirection();
            // RefreshDirection moves the comparison bar only if the direction changes, but its
            // place depends on the standard value, so it must follow here too.
            if (_currentDirection != ComparisonDirection.Still)
                PlaceComparison();
            RefreshFill();
        }
    }

    public float ComparisonValue
    {
        get => _comparisonValue;
        set
        {
            if (value == _comparisonValue)
                return;
            _comparisonValue = Maths.Clamp01(value);
            RefreshDirection();
            RefreshFill();
        }
    }

    public static ComparisonDirection ComputeDirection(float standardValue, float comparisonValue, float deviation)
    {
        float difference = MathF.Abs(standardValue - comparisonValue);
        // The difference is relative to the standard value: 0.5 against 0.52 gives 0.02 / 0.5 =
        // 0.04. If the standard value is 0, the comparison value is the base, and if both are 0
        // the result is Still.
        float whole = standardValue != 0f ? standardValue : comparisonValue;
        if (whole == 0f || difference / MathF.Abs(whole) <= deviation)
            return ComparisonDirection.Still;
        return standardValue > comparisonValue ? ComparisonDirection.Malus : ComparisonDirection.Bonus;
    }

    public void SetStandardAndComparisonValues(float standardValue, float comparisonValue, bool smooth)
    {
        // Without smoothing, the direction is computed after each of the two calls. Going from 0.2
        // and 0.4 to 0.6 and 0.8 passes through 0.6 and 0.4, so listeners get Malus and then
        // Bonus.
        SetStandardValue(standardValue, smooth);
        SetComparisonValue(comparisonValue, smooth);
    }

    public void SetStandardValue(float standardValue, bool smooth)
    {
        float target = Round(standardValue);
        if (target == _standardValue)
            return;
        StopRoutine(_standardSmoothRoutine);
        if (smooth && IsActiveAndEnabled)
            _standardSmoothRoutine = StartRoutine(Smooth(target, () => StandardValue, value => StandardValue = value));
        else
            StandardValue = target;
    }

    public void SetComparisonValue(float comparisonValue, bool smooth)
    {
        float target = Round(comparisonValue);
        if (target == _comparisonValue)
            return;
        StopRoutine(_comparisonSmoothRoutine);
        if (smooth && IsActiveAndEnabled)
            _comparisonSmoothRoutine = StartRoutine(Smooth(target, () => ComparisonValue, value => ComparisonValue = value));
        else
            ComparisonValue = target;
    }

    /// <summary>
    /// With a step of 0.001, 0.3337 becomes 0.334. A step of 0 turns rounding off, which also
    /// avoids dividing by it.
    /// </summary>
    private float Round(float value) =>
        _comparisonMinDeviation == 0f ? value : MathF.Round(value / _comparisonMinDeviation) * _comparisonMinDeviation;

    private IEnumerator Smooth(float target, Func<float> read, Action<float> write)
    {
        // Values are clamped, so a target outside 0 to 1 would never be reached.
        target = Maths.Clamp01(target);
        // The speed is fixed at the start so that the whole distance takes _animationTime: from
        // 0.2 to 0.7 in 0.25 seconds is 2 per second.
        float speed = _animationTime > 0f ? MathF.Abs(read() - target) / _animationTime : float.MaxValue;
        while (true)
        {
            write(Maths.MoveTowards(read(), target, speed * Clock.FrameTime));
            if (read() == target)
                yield break;
            yield return null;
        }
    }

    private void RefreshDirection()
    {
        ComparisonDirection direction = ComputeDirection(_standardValue, _comparisonValue, _comparisonMinDeviation);
        if (direction == _currentDirection)
            return;
        _currentDirection = direction;
        _imageComparison.SceneObject.SetActive(direction != ComparisonDirection.Still);
        if (direction != ComparisonDirection.Still)
        {
            // For Malus the bar is anchored at its right edge and grows back over the standard
            // bar; for Bonus it grows onward from its left edge.
            int edge = direction == ComparisonDirection.Malus ? 1 : 0;
            _imageComparison.FillOrigin = edge;
            _imageComparison.UiRect.Pivot = new Vector2(edge, 0.5f);
            PlaceComparison();
        }
        if (_colorSettings is { } colors)
        {
            (Color standard, Color comparison, Color ground) = direction switch
            {
                ComparisonDirection.Bonus => (colors.BetterStandardColor, colors.BetterComparisonColor, colors.BetterBKGColor),
                ComparisonDirection.Malus => (colors.WorseStandardColor, colors.WorseComparisonColor, colors.WorseBKGColor),
                _ => (colors.StillStandardColor, Color.White, colors.StillBKGColor),
            };
            _imageStandard.Color = standard;
            _imageComparison.Color = comparison;
            if (_imageBKG != null)
                _imageBKG.Color = ground;
        }
        // Listeners run after the bars are placed and coloured, but before the setter refreshes
        // the fill amounts.
        ComparisonDirectionChanged?.Invoke(direction);
    }

    /// <summary>Places the comparison bar at the end of the standard bar.</summary>
    private void PlaceComparison()
    {
        Vector3 place = _imageComparison.UiRect.LocalPosition;
        // With a standard bar 200 wide and a value of 0.6, x becomes 120.
        place.X = _standardValue * _imageStandard.UiRect.Size.X;
        _imageComparison.UiRect.LocalPosition = place;
    }

    private void RefreshFill()
    {
        float difference = MathF.Abs(_standardValue - _comparisonValue);
        // The enlarged difference must not leave the gauge. At a standard value of 0.9, a
        // difference of 0.05 with a factor of 3 would give 0.15, but only 0.1 is left.
        float room = _currentDirection == ComparisonDirection.Malus ? _standardValue : 1f - _standardValue;
        _imageStandard.FillAmount = _standardValue;
        _imageComparison.FillAmount = MathF.Min(room, difference * _comparisonScalingCurve.Evaluate(difference));
    }
}
