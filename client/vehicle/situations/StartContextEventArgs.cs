namespace Zorvik.Vehicle;

/// <summary>How well a driver has started, and what he gets for it. Reused: who wants to keep it copies it.</summary>
public sealed class StartContextEventArgs() : BaseEventArgs(EventType.StartContext)
{
    /// <summary>How well the driver has started: from -1, failed, to 1, perfect; the lowest float before anybody has started.</summary>
    public float SuccessCoefficient { get; set; } = float.MinValue;

    /// <summary>More torque and more grip for a while, as shares.</summary>
    public float EngineExtraTorqueScale { get; set; }
    public float ExtraFrictionScale { get; set; }

    public override void Clear()
    {
        base.Clear();
        SuccessCoefficient = float.MinValue;
    }
}
