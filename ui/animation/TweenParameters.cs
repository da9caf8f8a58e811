/// <summary>The timing of a movement.</summary>
[Storable]
public sealed class TweenParameters
{
    // The duration and the delay are in seconds.
    [Authored]
    internal float _duration;

    [Authored]
    internal bool _useSpeed;

    /// <summary>Units per second.</summary>
    [Authored]
    internal float _speed;

    [Authored]
    internal Ease _easeType = Ease.Linear;

    [Authored]
    internal float _delay;

    public float Duration => _duration;
    public bool UseSpeed => _useSpeed;
    public float Speed => _speed;
    public Ease EaseType => _easeType;
    public float Delay => _delay;

    public float GetDuration(float distance) => _useSpeed && distance > 0f && _speed > 0f ? distance / _speed : _duration;
}
