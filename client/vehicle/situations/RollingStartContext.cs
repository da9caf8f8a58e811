/*
 * Keeps the end speed of a rolling start, readable through EndVelocity, while IsActivatable
 * answers false and the simulation steps do nothing.
 */
namespace Zorvik.Vehicle;

/// <summary>Drives a vehicle to the start line at speed.</summary>
public class RollingStartContext(Dynamics dynamics) : BaseContext(dynamics)
{
    /// <summary>
    /// In metres per second. It stays 0 after the one-argument constructor until Set is called.
    /// </summary>
    public float EndVelocity { get; private set; }

    public RollingStartContext(Dynamics dynamics, float duration, float startVelocityInKmph, float endVelocityInKmph,
        float endRacingLineDistance, float racingLineLateralCoefficient) : this(dynamics) =>
        Set(duration, startVelocityInKmph, endVelocityInKmph);

    /// <summary>
    /// Converts from km/h, so 90 becomes 25. A later call replaces the earlier speed.
    /// </summary>
    public void Set(float duration, float startVelocityInKmph, float endVelocityInKmph) =>
        EndVelocity = endVelocityInKmph * Constants.KmphToMps;

    public override bool IsActivatable() => false;

    public override void ClearVelocity()
    {
    }

    protected override void SimulateActivationState(float deltaTime)
    {
    }

    protected override void SimulateActivatedState(float deltaTime)
    {
    }

    protected override void SimulateDeactivationState(float deltaTime)
    {
    }
}
