/*
 * Links the opacity of several canvas groups to one slider. While enabled, the component listens
 * to the slider on its own object and passes each value to all groups, which work out their
 * opacity independently from their own two limits. Without a slider it does nothing.
 */
namespace Zorvik.UI;

/// <summary>Fades groups in and out depending on the value of the slider on its object.</summary>
public sealed class SliderFader : Component
{
    [Authored]
    internal List<SliderFaderGroup> _fadingGroups = [];

    /// <summary>
    /// Looked up again on each enabling and kept, so that OnDisable removes the listener from the
    /// same slider.
    /// </summary>
    private Slider? _selfSlider;

    public List<SliderFaderGroup> FadingGroups => _fadingGroups;

    protected override void OnEnable()
    {
        _selfSlider = GetComponent<Slider>();
        if (_selfSlider == null)
            return;
        _selfSlider.ValueChanged.AddListener(ApplyValue);
        // The listener reports only later changes, so the current value is applied once here.
        ApplyValue(_selfSlider.Value);
    }

    protected override void OnDisable()
    {
        if (_selfSlider != null)
            _selfSlider.ValueChanged.RemoveListener(ApplyValue);
    }

    private void ApplyValue(float value)
    {
        foreach (SliderFaderGroup group in _fadingGroups)
            group.ApplyValue(value);
    }

    /// <summary>Fades a group between two slider values. Either value may be higher.</summary>
    [Storable]
    public sealed class SliderFaderGroup
    {
        [Authored]
        internal CanvasGroup? _object;

        [Authored]
        internal float _transparentSliderValue;

        [Authored]
        internal float _opaqueSliderValue = 1f;

        public CanvasGroup? Group
        {
            get => _object;
            set => _object = value;
        }

        public float TransparentSliderValue
        {
            get => _transparentSliderValue;
            set => _transparentSliderValue = value;
        }

        public float OpaqueSliderValue
        {
            get => _opaqueSliderValue;
            set => _opaqueSliderValue = value;
        }

        public void ApplyValue(float sliderValue)
        {
            // The order of the limits sets the direction. With transparent at 0.8 and opaque at
            // 0.2, a slider value of 0.35 gives an opacity of 0.75.
            if (_object != null)
                _object.Alpha = Maths.InverseLerp(_transparentSliderValue, _opaqueSliderValue, sliderValue);
        }
    }
}
