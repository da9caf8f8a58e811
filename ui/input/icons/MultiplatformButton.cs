namespace Zorvik.Inputs;

/// <summary>The icon of a control. It may light up while the control is held.</summary>
public sealed class MultiplatformButton : IMultiplatformButton
{
    [Authored]
    internal bool _highlightWhenPressed;

    [Authored]
    internal Color _highlightColor = new(0f, 1f, 0f);

    private Color _baseColor = Color.White;

    protected override void OnFirstFrame() => _baseColor = ButtonImage.Color;

    protected override void _Update()
    {
        if (_highlightWhenPressed)
            ButtonImage.Color = IsPressed() ? _highlightColor : _baseColor;
    }
}
