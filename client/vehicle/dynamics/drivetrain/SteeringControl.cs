/*
 * Stores the steering command and the angles as plain values that callers set and read back
 * unchanged, with no clamping and no method here that alters them. Position is the constant 0
 * whatever PositionCommand holds, so IsActive stays false.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Turns a steering command between -1 and 1 into a position and an angle.</summary>
public sealed class SteeringControl(Dynamics dynamics)
{
    private Dynamics _dynamics = dynamics;

    /// <summary>Set for every car that nobody drives here.</summary>
    public bool IsDamped { get; set; }
    public float PositionCommand { get; set; }
    public float Position => 0f;
    public bool IsActive => Position != 0f;
    public bool IsCounterSteering => false;
    public float MaxAngle { get; set; }
    public float Angle { get; set; }
    /// <summary>
    /// Starts at float.MaxValue rather than 0, so a reader that comes before the first assignment
    /// gets that huge number.
    /// </summary>
    public float VisualAngle { get; set; } = float.MaxValue;

    public float GetPositionFromAngle(float angle) => 0f;
    public void UpdatePositionFromAngle(float angle) { }
    public void Start() { }

    /// <summary>Once per simulation step.</summary>
    public void Update(float deltaTime) { }
    public void SerializeDescription(SerializationWriter writer) { }
    public void DeserializeDescription(SerializationReader reader) { }
    public void DeserializeOutdatedDescription(SerializationReader reader) { }
    public void PostDeserializeDescription() { }
    public void WriteDescriptionFile(TextWriter fileWriter) { }
    public void SerializeVariables(SerializationWriter writer) { }
    public void DeserializeVariables(SerializationReader reader) { }
    /// <summary>
    /// Drops the link to the dynamics object, so that this instance no longer keeps it alive.
    /// </summary>
    public void Destroy() => _dynamics = null!;
}
