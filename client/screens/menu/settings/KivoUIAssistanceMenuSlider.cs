/*
 * Wraps a slider and writes the texts for its current step: the names of the steps in one line
 * and, if the labels are assigned, a title and a description. Enabling it subscribes to the
 * slider, looks up the texts and draws them. Later changes reach OnSliderValueChanged through the
 * slider's event, or directly from Set. The texts are kept until the next enabling, so
 * PrepareLocalizedValues has to run before anything is drawn.
 */
using System.Globalization;
using Zorvik.Localization;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>A slider with a name for each step. The name of the current step is highlighted.</summary>
public sealed class KivoUIAssistanceMenuSlider : Component
{
    [Authored]
    internal Slider _slider = null!;

    // Text ids, one for each step.
    [Authored]
    internal string[] _sliderOverrideLabels =
    [
        "MENUOPTIONS_ASSISTANCE_ARGUMENT_OFF",
        "MENUOPTIONS_ASSISTANCE_ARGUMENT_LOW",
        "MENUOPTIONS_ASSISTANCE_ARGUMENT_MEDIUM",
        "MENUOPTIONS_ASSISTANCE_ARGUMENT_HIGH",
        "MENUOPTIONS_ASSISTANCE_ARGUMENT_FULL",
    ];

    /// <summary>
    /// Optional, one for each step. A step beyond the end leaves the title unchanged.
    /// </summary>
    [Authored]
    internal string[] _descriptionTitleOverrideLabels = [];

    [Authored]
    internal string[] _descriptionOverrideLabels = [];

    /// <summary>Whether the labels contain the texts themselves instead of their ids.</summary>
    [Authored]
    internal bool _useLabelsAsIs;

    [Authored]
    internal Label _valueFeedBack = null!;

    [Authored]
    internal Label? _valueDescriptionTitle;

    [Authored]
    internal Label? _valueDescription;

    /// <summary>
    /// Empty until PrepareLocalizedValues runs. A call of Set before that writes an empty line
    /// instead of failing.
    /// </summary>
    private string[] _sliderLocalizedValues = [];
    private string[] _descriptionTitleLocalizedValues = [];
    private string[] _descriptionLocalizedValues = [];

    public Slider Slider => _slider;
    public float NormalizedValue => _slider.NormalizedValue;

    /// <summary>Shows a value from 0 to 1 without raising the event.</summary>
    public void Set(float normalizedValue)
    {
        // On a slider from 0 to 4, a value of 0.5 becomes 2.
        _slider.SetWithoutNotify(Maths.Lerp(_slider.MinValue, _slider.MaxValue, normalizedValue));
        // No event was raised, so the texts must be updated here. The value is read back from the
        // slider, in case it was limited or rounded.
        OnSliderValueChanged(_slider.Value);
    }

    public void PrepareLocalizedValues()
    {
        // Just the names of the steps are put in capitals, by the rules of the current culture.
        // Titles and descriptions keep their case.
        _sliderLocalizedValues = [.. Localize(_sliderOverrideLabels).Select(static text => text.ToUpper(CultureInfo.CurrentCulture))];
        _descriptionTitleLocalizedValues = Localize(_descriptionTitleOverrideLabels);
        _descriptionLocalizedValues = Localize(_descriptionOverrideLabels);
    }

    public void OnSliderValueChanged(float value)
    {
        // The slider's raw value is the index of the text, so its first step has to be 0.
        // Fractions are dropped: 2.9 still shows step 2.
        int step = (int)_slider.Value;
        DisplayArgument(step);
        DisplayDescriptionTitle(step);
        DisplayDescription(step);
    }

    /// <summary>
    /// For the names LOW and HIGH and index 1, the line reads LOW / HIGH, with HIGH in bold white.
    /// An index without a name highlights nothing.
    /// </summary>
    public void DisplayArgument(int index) =>
        _valueFeedBack.Text = string.Join(
            " / ",
            _sliderLocalizedValues.Select((text, i) => i == index ? $"<color=white><b>{text}</b></color>" : text)
        );

    public void DisplayDescriptionTitle(int index) => Display(_valueDescriptionTitle, _descriptionTitleLocalizedValues, index);

    public void DisplayDescription(int index) => Display(_valueDescription, _descriptionLocalizedValues, index);

    protected override void OnEnable()
    {
        _slider.ValueChanged.AddListener(OnSliderValueChanged);
        // Must come before the first drawing. Repeating it at each enabling also picks up a
        // language that changed in the meantime.
        PrepareLocalizedValues();
        OnSliderValueChanged(_slider.Value);
    }

    protected override void OnDisable() => _slider.ValueChanged.RemoveListener(OnSliderValueChanged);

    private static void Display(Label? label, string[] texts, int index)
    {
        // The texts may be fewer than the steps. The label then keeps what it showed before.
        if (label != null && index < texts.Length)
            label.Text = texts[index];
    }

    private string[] Localize(string[] identifiers)
    {
        // Labels used as they are come back as the same array, not a copy, so callers must not
        // change the result.
        return _useLabelsAsIs ? identifiers : Array.ConvertAll(identifiers, GetText);

        // A missing or empty translation falls back to the id, which keeps the step visible.
        static string GetText(string identifier) => LocalizationTools.GetText(identifier) is { Length: > 0 } text ? text : identifier;
    }
}
