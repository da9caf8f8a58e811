namespace Zorvik.Vehicle;

/// <summary>Rating of a driver's start, and its effect. The instance is reused, so copy it if you keep it.</summary>
public sealed class StartContextEventArgs() : BaseEventArgs(EventType.StartContext)
{
    /// <summary>Rating of the start, from -1 (failed) to 1 (perfect). `float.MinValue` before it was rated.</summary>
    public float SuccessCoefficient { get; set; } = float.MinValue;

    /// <summary>Additional torque and friction for some time, as fractions.</summary>
    public float EngineExtraTorqueScale { get; set; }
    public float ExtraFrictionScale { get; set; }

    public override void Clear()
    {
        base.Clear();
        SuccessCoefficient = float.MinValue;
    }
}
