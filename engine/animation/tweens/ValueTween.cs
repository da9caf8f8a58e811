namespace Engine;

/// <summary>Animates a number to a target value.</summary>
public sealed class ValueTween : Tween
{
    private readonly Func<float> _read;
    private readonly Action<float> _write;
    private readonly float _to;
    private float _from;

    internal ValueTween(Func<float> read, Action<float> write, float to, float seconds)
        : base(seconds) => (_read, _write, _to) = (read, write, to);

    private protected override void Begin() => _from = _read();

    private protected override void Show(float before, float now) => _write(_from + (_to - _from) * Eased(now));
}
