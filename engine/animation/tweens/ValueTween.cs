namespace Engine;

/// <summary>Leads any number to another value.</summary>
public sealed class ValueTween : Tween
{
    private readonly Func<float> _read;
    private readonly Action<float> _write;
    private float _from, _to;
    private bool _isRelative;

    internal ValueTween(Func<float> read, Action<float> write, float to, float seconds) : base(seconds) =>
        (_read, _write, _to) = (read, write, to);

    /// <summary>The value counts from the one at the start.</summary>
    public Tween Relative()
    {
        _isRelative = true;
        return this;
    }

    private protected override void Begin()
    {
        _from = _read();
        if (_isRelative) _to += _from;
    }

    private protected override void Show(float before, float now) => _write(_from + (_to - _from) * Eased(now));
}
