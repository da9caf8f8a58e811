/*
 * Keeps the brake state of one vehicle as plain values: pedal, applied position, hand brake, and
 * the switches and slip ratios of anti-lock and traction control. The pressed, released and active
 * flags are worked out from those values on each read, so there is no second copy to keep in step.
 * The link to the Dynamics comes in through the constructor and lasts until Destroy.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Brake pedal, hand brake, anti-lock and traction control of a vehicle.</summary>
public sealed class BrakingControl(Dynamics dynamics)
{
    private Dynamics _dynamics = dynamics;

    public bool IsAbsControlEnabled { get; set; }
    public bool IsTractionControlEnabled { get; set; }

    /// <summary>A wheel was kept from locking, or from spinning, in this step.</summary>
    public bool IsAbsControlApplied { get; set; }
    public bool IsTractionControlApplied { get; set; }
    public bool IsTransmissionLocked => false;
    public float AbsControlSlipRatio { get; set; }
    public float TractionControlSlipRatio { get; set; }
    public float HandBrakeSlipRatio { get; set; }
    public float PedalPosition { get; set; }
    /// <summary>
    /// Compared with exactly zero, without a dead zone: 0.001 already counts as pressed. This test
    /// and IsPedalReleased are exact opposites for any value.
    /// </summary>
    public bool IsPedalPressed => PedalPosition != 0f;
    public bool IsPedalReleased => PedalPosition == 0f;
    public float Position { get; set; }
    public bool IsActive => Position != 0f;
    public float HandBrakePositionCommand { get; set; }
    public float HandBrakePosition { get; private set; }
    public bool IsHandBrakeActive => HandBrakePosition != 0f;

    public bool IsAbsControlActive() => false;
    public bool IsTractionControlActive() => false;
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
    /// Lets go of the Dynamics so that this object no longer keeps it alive. The field is null from
    /// here on, so this belongs at the end of the object's use.
    /// </summary>
    public void Destroy() => _dynamics = null!;
}
