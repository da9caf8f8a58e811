/*
 * Feeds two values of one statistic to a gauge and to two texts. The gauge receives ratios, while
 * the texts receive the values rounded to the step that the settings define for the statistic.
 * OnEnable chooses this step and the text format and subscribes to the gauge; OnDisable undoes the
 * subscription and the format. The gauge decides whether the comparison is better, worse or equal,
 * and its event sets the colours and the visibility of the comparison.
 */
using static Zorvik.UI.GaugeCompare;

namespace Zorvik.UI;

/// <summary>One statistic of a car as a gauge and a number, with the difference to another set-up.</summary>
public sealed class UIStatisticsDecoratedGauge : UiBehaviour
{
    public enum TextFormattingFunction
    {
        Speed = 0,
        Acceleration = 1,
        Brake = 2,
        Agility = 3,
        Fiability = 4,
    }

    /// <summary>
    /// Decides whether the main text keeps the standard value or shows the comparison value in its
    /// place.
    /// </summary>
    public enum StandardTextDisplayRule
    {
        AlwaysStandard = 0,
        ReplaceByComparison = 1,
    }

    /// <summary>
    /// Decides whether the second text shows the comparison minus the standard value or the
    /// comparison value itself.
    /// </summary>
    public enum ComparisonTextDisplayRule
    {
        Difference = 0,
        RawValue = 1,
    }

    [Authored]
    internal GaugeCompare _gauge = null!;

    [Authored]
    internal Image? _iconImage;

    [Authored]
    internal TextAnimator? _standardText;

    /// <summary>The statistic that is shown. It determines how the texts are formatted and rounded.</summary>
    [Authored]
    internal TextFormattingFunction _textFormatting;

    [Authored]
    internal StandardTextDisplayRule _standardTextDisplay;

    /// <summary>Visible only if there is a difference.</summary>
    [Authored]
    internal UiRect? _comparisonRect;

    [Authored]
    internal Image? _comparisonBKG;

    [Authored]
    internal TextAnimator? _comparisonText;

    [Authored]
    internal ComparisonTextDisplayRule _comparisonTextDisplay;

    /// <summary>
    /// Allows animated changes of the gauge and the texts. SetValues can still suppress the
    /// animation for a single call.
    /// </summary>
    [Authored]
    internal bool _smooth = true;

    /// <summary>
    /// Without settings, the colours of the texts and images stay as they are; the comparison is
    /// still shown and hidden.
    /// </summary>
    [Authored]
    internal UIStatisticsDecoratedGaugeColorSettings? _colorSettings;

    /// <summary>
    /// Both values are stored rounded, so the difference agrees with the numbers on screen. With a
    /// step of 1, 180.4 and 181.6 become 180 and 182 and the difference is 2, although the exact
    /// one is 1.2.
    /// </summary>
    private float _standardValue;
    private float _comparisonValue;

    /// <summary>The smallest change that the text can show.</summary>
    private float _valueDeviation = float.Epsilon;

    public GaugeCompare Gauge
    {
        get => _gauge;
        set => _gauge = value;
    }

    public Image? IconImage
    {
        get => _iconImage;
        set => _iconImage = value;
    }

    public TextAnimator? StandardText
    {
        get => _standardText;
        set => _standardText = value;
    }

    /// <summary>
    /// Read only in OnEnable, so a change made while the component is enabled takes effect the next
    /// time it is enabled.
    /// </summary>
    public TextFormattingFunction TextFormatting
    {
        get => _textFormatting;
        set => _textFormatting = value;
    }

    public StandardTextDisplayRule StandardTextDisplay
    {
        get => _standardTextDisplay;
        set => _standardTextDisplay = value;
    }

    public UiRect? ComparisonRect
    {
        get => _comparisonRect;
        set => _comparisonRect = value;
    }

    public Image? ComparisonBKG
    {
        get => _comparisonBKG;
        set => _comparisonBKG = value;
    }

    public TextAnimator? ComparisonText
    {
        get => _comparisonText;
        set => _comparisonText = value;
    }

    public ComparisonTextDisplayRule ComparisonTextDisplay
    {
        get => _comparisonTextDisplay;
        set => _comparisonTextDisplay = value;
    }

    public bool Smooth
    {
        get => _smooth;
        set => _smooth = value;
    }

    public UIStatisticsDecoratedGaugeColorSettings? ColorSettings
    {
        get => _colorSettings;
        set => _colorSettings = value;
    }

    /// <param name="standardGaugeRatio">From 0 to 1, like the comparison's.</param>
    /// <param name="forceNoSmooth">Whether to show both values without animation.</param>
    public void SetValues(
        float standardValue,
        float comparisonValue,
        float standardGaugeRatio,
        float comparisonGaugeRatio,
        bool forceNoSmooth
    )
    {
        _standardValue = Round(standardValue);
        _comparisonValue = Round(comparisonValue);
        // The ratios go to the gauge unrounded. Small differences are left to its
        // ComparisonMinDeviation, which OnEnable sets.
        _gauge.SetStandardAndComparisonValues(standardGaugeRatio, comparisonGaugeRatio, _smooth && !forceNoSmooth);
        RefreshTexts(forceNoSmooth);
    }

    /// <summary>
    /// Keeps the comparison value, but both texts are written again because the difference depends
    /// on the standard value too.
    /// </summary>
    public void SetStandard(float standardValue, float standardGaugeRatio)
    {
        _standardValue = Round(standardValue);
        _gauge.SetStandardValue(standardGaugeRatio, _smooth);
        RefreshTexts(forceNoSmooth: false);
    }

    /// <summary>
    /// Counterpart of SetStandard. The main text is refreshed as well, since it can be set to show
    /// the comparison value.
    /// </summary>
    public void SetComparison(float comparisonValue, float comparisonGaugeRatio)
    {
        _comparisonValue = Round(comparisonValue);
        _gauge.SetComparisonValue(comparisonGaugeRatio, _smooth);
        RefreshTexts(forceNoSmooth: false);
    }

    public float GetStandardDisplayValue() =>
        _standardTextDisplay == StandardTextDisplayRule.AlwaysStandard ? _standardValue : _comparisonValue;

    /// <summary>
    /// With a standard value of 180 and a comparison value of 195, this returns 15 for Difference
    /// and 195 for RawValue. A comparison below the standard gives a negative difference.
    /// </summary>
    public float GetComparisonDisplayValue() =>
        _comparisonTextDisplay == ComparisonTextDisplayRule.Difference ? _comparisonValue - _standardValue : _comparisonValue;

    protected override void OnEnable()
    {
        // Without a game manager or its settings, a newly created settings asset is used, so the
        // formatting below has an object to call.
        VehicleStatisticsSettings settings = GameManager.TryGetInstance?.VehicleStatisticsSettings
            ?? DataAsset.Create<VehicleStatisticsSettings>();
        // Reset first because the fallback case of the switch doesn't set it. Round then returns
        // values unchanged.
        _valueDeviation = float.Epsilon;
        // Each call returns the smallest deviation for the gauge as a ratio and passes out the
        // rounding step for the text, in the unit of the value.
        float ratioDeviation = _textFormatting switch
        {
            TextFormattingFunction.Speed => settings.GetSpeedGaugeDeviation(out _valueDeviation),
            TextFormattingFunction.Acceleration => settings.GetAccelerationGaugeDeviation(out _valueDeviation),
            TextFormattingFunction.Brake => settings.GetBrakeGaugeDeviation(out _valueDeviation),
            TextFormattingFunction.Agility => settings.GetAgilityGaugeDeviation(out _valueDeviation),
            TextFormattingFunction.Fiability => settings.GetFiabilityGaugeDeviation(out _valueDeviation),
            _ => float.Epsilon,
        };
        Func<float, float, string>? write = _textFormatting switch
        {
            TextFormattingFunction.Speed => settings.GetStringSpeedValue,
            TextFormattingFunction.Acceleration => settings.GetStringAccelerationValue,
            TextFormattingFunction.Brake => settings.GetStringBrakeValue,
            TextFormattingFunction.Agility => settings.GetStringAgilityValue,
            TextFormattingFunction.Fiability => settings.GetStringFiabilityValue,
            _ => null,
        };
        _gauge.ComparisonMinDeviation = ratioDeviation;
        // The event reports only later changes, so the current direction is applied once by hand
        // right after subscribing.
        _gauge.ComparisonDirectionChanged += OnDirectionChanged;
        OnDirectionChanged(_gauge.CurrentDirection);
        // The format must be in place before RefreshTexts writes the values at the end of this
        // method.
        Format(write);
        // The values may have been set before the rounding was known.
        _standardValue = Round(_standardValue);
        _comparisonValue = Round(_comparisonValue);
        RefreshTexts(forceNoSmooth: false);
    }

    protected override void OnDisable()
    {
        // Pairs with the subscription in OnEnable. Without it, the handler would run once more per
        // change after each time the component is enabled again. The gauge may already be
        // destroyed here, hence the check.
        if (_gauge != null)
            _gauge.ComparisonDirectionChanged -= OnDirectionChanged;
        // Takes the formatting functions away from the texts, which would otherwise keep the
        // settings object referenced.
        Format(null);
        base.OnDisable();
    }

    protected override void OnDestroy()
    {
        _standardText = null;
        _comparisonText = null;
        base.OnDestroy();
    }

    private void Format(Func<float, float, string>? write)
    {
        if (_standardText != null)
            _standardText.TextFromFloatFunction = write;
        if (_comparisonText != null)
            _comparisonText.TextFromFloatFunction = write;
    }

    /// <summary>Rounds a value to the precision of the text. Halves are rounded to even.</summary>
    private float Round(float value) => _valueDeviation <= float.Epsilon ? value : MathF.Round(value / _valueDeviation) * _valueDeviation;

    private void RefreshTexts(bool forceNoSmooth)
    {
        Write(_standardText, GetStandardDisplayValue());
        Write(_comparisonText, GetComparisonDisplayValue());

        void Write(TextAnimator? text, float value)
        {
            if (text == null)
                return;
            // The same condition as for the gauge in SetValues, so that the bar and the numbers
            // either both animate or both jump.
            if (_smooth && !forceNoSmooth)
                text.SetValueAnimated(value);
            else
                text.SetValue(value);
        }
    }

    private void OnDirectionChanged(ComparisonDirection direction)
    {
        // There is no comparison result yet, so visibility and colours stay untouched.
        if (direction == ComparisonDirection.Uninitialized)
            return;
        // Done before the check for colour settings, so that the comparison is hidden at equal
        // values even without them.
        if (_comparisonRect != null)
            _comparisonRect.SceneObject.SetActive(direction != ComparisonDirection.Still);
        if (_colorSettings is not { } colors)
            return;
        (Color standard, Color text, Color ground) = direction switch
        {
            ComparisonDirection.Bonus => (colors.BetterStandardColor, colors.BetterComparisonTextColor, colors.BetterComparisonBKGColor),
            ComparisonDirection.Malus => (colors.WorseStandardColor, colors.WorseComparisonTextColor, colors.WorseComparisonBKGColor),
            _ => (colors.StillStandardColor, Color.White, Color.White),
        };
        // The icon shares the colour of the main text, while the comparison text and its
        // background have their own. Parts that aren't assigned are skipped.
        Paint(_standardText.Alive?.Text, standard);
        Paint(_iconImage, standard);
        Paint(_comparisonText.Alive?.Text, text);
        Paint(_comparisonBKG, ground);

        static void Paint(Graphic? target, Color color)
        {
            if (target != null)
                target.Color = color;
        }
    }
}
