namespace Zorvik.UI;

/// <summary>Moves a slider in steps. The handle shows in which directions it can be moved.</summary>
public sealed class UIAssistancesMenuSlider : Component
{
    [Authored]
    internal Slider _slider = null!;

    [Authored]
    internal Sprite? _handleOnLeft;

    [Authored]
    internal Sprite? _handleOnRight;

    [Authored]
    internal Sprite? _handleOnCenter;

    [Authored]
    internal Image _handle = null!;

    [Authored]
    internal float _step = 1f;

    // Bound to the buttons.
    public void Add() => _slider.Value += _step;

    public void Sub() => _slider.Value -= _step;

    protected override void OnEnable()
    {
        UpdateHandle(_slider.Value);
        _slider.ValueChanged.AddListener(UpdateHandle);
    }

    protected override void OnDisable() => _slider.ValueChanged.RemoveListener(UpdateHandle);

    private void UpdateHandle(float value) =>
        _handle.Sprite = _slider.NormalizedValue switch
        {
            0f => _handleOnLeft,
            1f => _handleOnRight,
            _ => _handleOnCenter,
        };
}
