/*
 * Numbers a car's wheels and axles and holds its two axles, which are built on the same Dynamics
 * as the chassis itself.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>
/// Half the value, rounded down, is the FourWheelAxle and the remainder is the side: RearRight, 3,
/// gives 1 and 1.
/// </summary>
public enum FourWheel
{
    FrontLeft = 0,
    FrontRight = 1,
    RearLeft = 2,
    RearRight = 3,
    Count = 4,
}

public enum FourWheelAxle
{
    Front = 0,
    Rear = 1,
    Count = 2,
}

/// <summary>The chassis of a car: two axles, four wheels, air and ground.</summary>
public sealed partial class FourWheelElement(Dynamics dynamics)
{
    private Dynamics _dynamics = dynamics;

    public Axle FrontAxle { get; } = new(dynamics);
    public Axle RearAxle { get; } = new(dynamics);

    public void Initialize(string[]? damageablePartNames, Dictionary<Collider, LiteDynamics>? damageablePartDynamicsByColliders) { }
    public void Start() { }

    /// <summary>Once a frame.</summary>
    public void Update() { }
    public void PreSimulate(float deltaTime) { }
    public void Simulate(float timeStep) { }
    public void SerializeDescription(SerializationWriter writer) { }
    public void DeserializeDescription(SerializationReader reader) { }
    /// <summary>
    /// Must come last, since methods that use _dynamics fail afterwards.
    /// </summary>
    public void Destroy() => _dynamics = null!;
}
