namespace Zorvik.UI.Animation;

/// <summary>A target for amounts that fly across the screen, usually a visible counter.</summary>
public interface ICounter
{
    float Value { get; set; }
    Transform Transform { get; }
    Consumable CounterUnit { get; }
}

/// <summary>An invisible counter for all currencies that have no visible one.</summary>
public sealed class BlankCounter : Component, ICounter
{
    [Authored]
    internal float _value;

    [Authored]
    internal Consumable _unit = Consumable.Count;

    public float Value
    {
        get => _value;
        set => _value = value;
    }

    public Consumable CounterUnit
    {
        get => _unit;
        set => _unit = value;
    }
}
