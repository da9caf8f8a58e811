namespace Engine;

/// <summary>Animates a property of a component to a target value.</summary>
public sealed class PropertyTween : Tween
{
    private readonly Component _component;
    private readonly AnimatedProperty _property;
    private readonly int _firstPart;
    private Vector4 _from;
    private Vector4 _to;
    private bool _isRelative;

    /// <param name="firstPart">Index of the first number to animate. For example, 3 animates only a colour's alpha.</param>
    internal PropertyTween(Component component, AnimatedProperty property, Vector4 to, float seconds, int firstPart = 0)
        : base(seconds)
    {
        _component = component;
        _property = property;
        _to = to;
        _firstPart = firstPart;
        Target = component;
    }

    /// <summary>Makes the target value relative to the value at the start.</summary>
    public Tween Relative()
    {
        _isRelative = true;
        return this;
    }

    private protected override void Begin()
    {
        _from = _property.Read(_component);
        if (_isRelative)
            _to += _from;
    }

    private protected override void Show(float before, float now)
    {
        Vector4 value = _from + (_to - _from) * Eased(now);
        if (_firstPart > 0)
        {
            Vector4 others = _property.Read(_component);
            for (int part = 0; part < _firstPart; part++)
                value[part] = others[part];
        }
        _property.Write(_component, value);
    }
}
