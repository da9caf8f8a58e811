using System.Globalization;

namespace Zorvik.Kivo.UI;

/// <summary>Shows a value within a range as a gauge with a number.</summary>
public class UIProfileGauge : Component
{
    [Authored]
    internal Image? _gaugeFillImage;

    [Authored]
    internal Label? _valueText;

    [Authored]
    internal float _minValue;

    [Authored]
    internal float _maxValue = 1f;

    [Authored]
    internal string _valueFormat = "0";

    public Image? GaugeFillImage
    {
        get => _gaugeFillImage;
        set => _gaugeFillImage = value;
    }

    public Label? ValueText
    {
        get => _valueText;
        set => _valueText = value;
    }

    public float MinValue
    {
        get => _minValue;
        set => _minValue = value;
    }

    public float MaxValue
    {
        get => _maxValue;
        set => _maxValue = value;
    }

    public string ValueFormat
    {
        get => _valueFormat;
        set => _valueFormat = value;
    }

    public virtual void SetLimits(float min, float max)
    {
        if (min >= max)
        {
            Logger.LogError(GetType().Name, "error with max value, max = min+1");
            max = min + 1f;
        }
        _minValue = min;
        _maxValue = max;
    }

    public virtual void SetValue(float value)
    {
        if (_gaugeFillImage != null)
            _gaugeFillImage.FillAmount = GetFraction(value);
        Write(value);
    }

    /// <summary>Returns the position in the range, from 0 to 1.</summary>
    protected float GetFraction(float value) => Maths.Clamp01((value - _minValue) / (_maxValue - _minValue));

    protected void Write(float value)
    {
        if (_valueText != null)
            _valueText.Text = value.ToString(_valueFormat, CultureInfo.InvariantCulture);
    }
}
