using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>A side of an axle.</summary>
public enum AxleSide
{
    Left = 0,
    Right = 1,

    /// <summary>Both sides, or neither.</summary>
    Count = 2,
}

/// <summary>Two wheels and the grip that they have together.</summary>
public sealed class Axle(Dynamics dynamics) : Hub(dynamics)
{
    public Wheel? LeftWheel { get; set; }
    public Wheel? RightWheel { get; set; }
    public bool IsSimulated { get; set; }
    public bool IsGroundForced { get; set; }
    public float LocalPosition { get; set; }

    public override void UpdateRec(float deltaTime) { }
    public override void PostDeserializeVariablesRec() { }
}
