namespace Zorvik.UI;

/// <summary>Displays a number that counts to each new value.</summary>
public sealed class TextAnimator : Component
{
    /// <summary>In seconds.</summary>
    [Authored]
    internal float _animationTime = 0.25f;

    [Authored(isOptional: false)]
    internal Label? _text;

    /// <summary>Whether to add a plus sign to positive values.</summary>
    [Authored]
    internal bool _forceSign;

    /// <summary>Size of the unit relative to the number.</summary>
    [Authored]
    internal float _unitSizeCoef = 0.75f;

    private readonly char[] _textBuilder = new char[32];
    private float _startValue;
    private float _targetValue;
    private float _animTimer;
    private float _value;
    private Func<float, float, string>? _getTextFromFloat;

    public float AnimationTime
    {
        get => _animationTime;
        set => _animationTime = value;
    }

    public Label? Text
    {
        get => _text;
        set => _text = value;
    }

    public bool ForceSign
    {
        get => _forceSign;
        set => _forceSign = value;
    }

    public float UnitSizeCoef
    {
        get => _unitSizeCoef;
        set => _unitSizeCoef = value;
    }

    /// <summary>
    /// Formats the value with its unit. The parameters are the value and the font size of the unit. If null, only the number is displayed.
    /// </summary>
    public Func<float, float, string>? TextFromFloatFunction
    {
        get => _getTextFromFloat;
        set => _getTextFromFloat = value;
    }

    public float Value => _value;

    public void SetValue(float value)
    {
        _value = value;
        _animTimer = 0f;
        ShowValue();
    }

    public void SetValueAnimated(float value)
    {
        _startValue = _value;
        _targetValue = value;
        _animTimer = _animationTime;
        if (_animTimer <= 0f)
            _value = value;
        ShowValue();
    }

    protected override void OnFrame()
    {
        if (_animTimer <= 0f)
            return;
        _value = Maths.Lerp(_targetValue, _startValue, Maths.Clamp01(_animTimer / _animationTime));
        _animTimer -= Clock.FrameTime;
        if (_animTimer <= 0f)
        {
            _animTimer = 0f;
            _value = _targetValue;
        }
        ShowValue();
    }

    protected override void OnDestroy()
    {
        _getTextFromFloat = null;
        _text = null;
    }

    private void ShowValue()
    {
        if (_text == null)
            return;
        string sign = _forceSign && _value > 0f ? "+" : "";
        if (_getTextFromFloat is { } write)
        {
            _text.Text = sign + write(_value, _text.FontSize * _unitSizeCoef);
            return;
        }
        var letters = new Letters(_textBuilder);
        letters.Add(sign);
        letters.Add(_value);
        _text.SetText(letters.Text);
    }
}
