namespace Zorvik.Vehicle;

/// <summary>The axles that the engine drives.</summary>
public enum DriveMode
{
    FrontWheels = 0,
    RearWheels = 1,
    FourWheels = 2,

    /// <summary>Nothing is wired yet.</summary>
    Count = 3,
}

/// <summary>A car: a vehicle on four wheels.</summary>
public partial class CarDynamics : Dynamics
{
    private CarMotion _motion = new();

    public DriveMode DriveMode { get; set; } = DriveMode.Count;
    public FourWheelElement FourWheelElement { get; private set; } = null!;
    public Differential Differential { get; private set; } = null!;

    public override BaseMotion? Motion => _motion;
    public override BaseMotion? CreateMotionInstance() => new CarMotion();
    public override int GetMotionInstanceSize() => CarMotion.DataBufferSize;
}
