/// <summary>Moves a value between 0 and 1 within a given time, for example for a fade. Call <see cref="Update"/> in each frame.</summary>
public sealed class InterpolationTimer
{
    /// <summary>Seconds left.</summary>
    private float _timer;
    private float _invTotaltime;

    /// <summary>Whether the value moves towards 1.</summary>
    private bool _way = true;
    private float _value;

    /// <summary>Starts from the current value: half the range takes half the time.</summary>
    /// <param name="totalTime">Seconds for the whole range.</param>
    /// <param name="way">True to move towards 1.</param>
    public void Start(float totalTime, bool way)
    {
        _way = way;
        _timer = (way ? 1f - _value : _value) * totalTime;
        if (_timer > 0f)
            _invTotaltime = 1f / totalTime;
        else
        {
            _timer = 0f;
            _value = way ? 1f : 0f;
        }
    }

    public void Update()
    {
        if (!IsActive())
            return;
        _timer = MathF.Max(0f, _timer - Clock.FrameTime);
        float left = _timer * _invTotaltime;
        _value = Math.Clamp(_way ? 1f - left : left, 0f, 1f);
    }

    public void Clear() => ForceValueBegin();

    public void ForceValueBegin()
    {
        _timer = 0f;
        _value = 0f;
    }

    public void ForceValueEnd()
    {
        _timer = 0f;
        _value = 1f;
    }

    public float GetValue() => _value;

    public bool GetWay() => _way;

    public bool IsActive() => _timer > 0f;

    public bool IsFadingIn() => IsActive() && _way;

    public bool IsFadingOut() => IsActive() && !_way;

    public bool IsFadedIn() => !IsActive() && _value >= 1f;

    public bool IsFadedOut() => !IsActive() && _value <= 0f;
}
