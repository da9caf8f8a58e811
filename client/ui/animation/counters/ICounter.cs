namespace Zorvik.UI.Animation;

/// <summary>Something that shows an amount, or stands for it, and that amounts can fly to.</summary>
public interface ICounter
{
    float Value { get; set; }
    Transform Transform { get; }
    Consumable CounterUnit { get; }
}

/// <summary>Stands for the counter of a currency that has none on the screen.</summary>
public sealed class BlankCounter : Component, ICounter
{
    [Authored] internal float _value;
    [Authored] internal Consumable _unit = Consumable.Count;

    public float Value { get => _value; set => _value = value; }
    public Consumable CounterUnit { get => _unit; set => _unit = value; }
}

/// <summary>A point on the screen that amounts set out from or fly to.</summary>
public sealed class UITarget : Component
{
    public Vector3 Position => Transform.Position;
}
