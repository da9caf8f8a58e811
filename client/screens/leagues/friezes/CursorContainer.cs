namespace Zorvik.Kivo.Leaderboards;

/// <summary>
/// A value on a <see cref="FriezeWidget"/>, which is a bar with rewards. Also contains the cursor and the progress bar that show the value.
/// </summary>
[Storable]
public sealed class CursorContainer
{
    [Authored]
    internal Color _cursorColor = new(0.5f, 0.5f, 0.5f);

    [Authored]
    internal FriezeCursor? _cursor;

    [Authored]
    internal FriezeProgressBar? _progressBar;

    /// <summary>Whether the cursor collects the rewards that it reaches.</summary>
    [Authored]
    internal bool _triggerRewards;

    internal FriezeWidget? _frieze;
    private readonly List<(int Cursor, Action<float> Handler)> _thresholds = [];
    private float _value;
    private Listeners<Action> _valueJoinNextValueEvent;

    public event Action ValueJoinNextValueEvent
    {
        add => _valueJoinNextValueEvent.Add(value);
        remove => _valueJoinNextValueEvent.Remove(value);
    }

    public float Value
    {
        get => _value;
        set
        {
            _value = value;
            RefreshValue();
        }
    }

    /// <summary>The value that the cursor moves to.</summary>
    public float NextValue { get; set; }
    public bool IsRewardTrigger => _triggerRewards;
    public Color Color => _cursorColor;

    public void OnValueJoinNextValue() => _valueJoinNextValueEvent.Alive?.Invoke();

    /// <summary>Calls the handler once, when this value reaches the value of another cursor.</summary>
    public void AddThresholdCursorEvent(int thresholdCursor, Action<float> handler)
    {
        RemoveThresholdCursorEvent(thresholdCursor, handler);
        _thresholds.Add((thresholdCursor, handler));
    }

    public void RemoveThresholdCursorEvent(int thresholdCursor, Action<float> handler) => _thresholds.Remove((thresholdCursor, handler));

    public void ClearThresholdCursor() => _thresholds.Clear();

    public void ClearValueJoinNextValueEvent() => _valueJoinNextValueEvent = default;

    public void CheckThresholdCursor()
    {
        for (int i = _thresholds.Count - 1; i >= 0; i--)
        {
            (int cursor, Action<float> handler) = _thresholds[i];
            if (_frieze is not { } frieze || _value < frieze.GetValueCursor(cursor))
                continue;
            _thresholds.RemoveAt(i);
            handler(_value);
        }
    }

    /// <summary>Updates the text, and the positions if the frieze has rewards.</summary>
    public void RefreshValue()
    {
        if (_cursor != null)
            _cursor.SetValueText((int)_value);
        if (_frieze is not { IsReward: true, MaxValue: not 0f } frieze)
            return;
        float place = frieze.GetNormalizedValue(_value);
        if (_cursor != null)
            _cursor.SetProgression(place);
        if (_progressBar != null)
            _progressBar.SetProgression(place);
    }

    public void ApplyChange(FriezeWidget frieze)
    {
        _frieze = frieze;
        if (_cursor != null)
            _cursor.SetColor(_cursorColor);
        if (_progressBar != null)
            _progressBar.SetColor(_cursorColor);
    }
}
