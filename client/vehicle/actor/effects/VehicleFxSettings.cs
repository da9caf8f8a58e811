/// <summary>Settings for parts that break in a collision.</summary>
public sealed class VehicleFxSettings : SingletonDataAsset<VehicleFxSettings>
{
    [Authored]
    internal float _minVelocityWithOpponentToBreakPartInKmph = 100f;

    /// <summary>
    /// By default twice the value for opponents, 200 against 100 km/h.
    /// </summary>
    [Authored]
    internal float _minVelocityWithWallToBreakPartInKmph = 200f;

    [Authored]
    internal float _brokenPartFrictionCoefficient = 2f;

    [Authored]
    internal float _brokenWheelBouncinessCoefficient = 1f;

    [Authored]
    internal float _brokenWheelSpringJointLength = 0.5f;

    /// <summary>
    /// Damping resists the speed at which the spring's length changes, whereas stiffness resists
    /// the stretch itself. Raising the stiffness alone therefore leaves the spring less damped, and
    /// the wheel swings more.
    /// </summary>
    [Authored]
    internal float _brokenWheelSpringJointDamping = 100f;

    [Authored]
    internal float _brokenWheelSpringJointStiffness = 1000f;

    /// <summary>
    /// The properties read the fields at each access, so a value changed while the game runs
    /// reaches the next reader without a reload.
    /// </summary>
    public float MinVelocityWithOpponentToBreakPartInKmph => _minVelocityWithOpponentToBreakPartInKmph;
    public float MinVelocityWithWallToBreakPartInKmph => _minVelocityWithWallToBreakPartInKmph;
    public float BrokenPartFrictionCoefficient => _brokenPartFrictionCoefficient;
    public float BrokenWheelBouncinessCoefficient => _brokenWheelBouncinessCoefficient;

    /// <summary>Length of the spring with which a car drags its broken wheel along, in metres.</summary>
    public float BrokenWheelSpringJointLength => _brokenWheelSpringJointLength;
    public float BrokenWheelSpringJointDamping => _brokenWheelSpringJointDamping;
    public float BrokenWheelSpringJointStiffness => _brokenWheelSpringJointStiffness;
}
