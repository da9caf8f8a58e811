namespace Zorvik.Kivo.UI;

/// <summary>A needle on a dial.</summary>
public sealed class UIJauge : Component
{
    // Angles of the needle at 0 and at 1, in degrees.
    [Authored]
    internal float _startingAngle;

    [Authored]
    internal float _angle;

    [Authored]
    internal Transform _needleMarker = null!;

    [Authored]
    internal bool _invertDirection;

    [Authored]
    internal Label? _valueDisplay;

    [Authored]
    internal bool _isPercentage = true;

    public void SetValue(float normalizedValue)
    {
        float way = (_angle - _startingAngle) * (_invertDirection ? -1f : 1f);
        _needleMarker.LocalEulerAngles = new Vector3(0f, 0f, _startingAngle + way * normalizedValue);
        if (_valueDisplay != null)
            _valueDisplay.Text = _isPercentage ? $"{normalizedValue * 100f:G7}%" : normalizedValue.ToString("0.00");
    }

    public void SetTextColor(Color color)
    {
        if (_valueDisplay != null)
            _valueDisplay.Color = color;
    }
}
