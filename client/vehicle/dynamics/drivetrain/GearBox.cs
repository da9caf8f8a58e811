/*
 * Represents the gearbox between engine and wheels: its type, state and ratio, the switches that
 * force or lock it, and the queries and shift requests other code makes. The flags for type and
 * state are derived on each read. State and RatioId are separate properties with public setters,
 * and setting one does not move the other. The overrides at the end take part in the recursive
 * drivetrain calls of BaseMechanism.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Changes the ratio between engine and wheels.</summary>
public sealed class GearBox(Dynamics dynamics) : BaseMechanism(dynamics)
{
    /// <summary>
    /// Until a type is set the box is neither automatic nor manual, so code that branches on
    /// IsAutomatic should not take false to mean manual.
    /// </summary>
    public GearBoxType Type { get; set; } = GearBoxType.Count;
    public bool IsAutomatic => Type == GearBoxType.Automatic;
    public bool IsManual => Type == GearBoxType.Manual;
    /// <summary>
    /// Starts in neutral, matching the initial RatioId, so a new box is consistent before anyone
    /// touches it.
    /// </summary>
    public GearBoxState State { get; set; } = GearBoxState.Neutral;
    /// <summary>
    /// Covers both directions. Neutral and reverse are states of their own and do not count as
    /// shifting.
    /// </summary>
    public bool IsShifting => State is GearBoxState.ShiftingDown or GearBoxState.ShiftingUp;
    public bool IsAtReverseState => State == GearBoxState.Reverse;
    public bool IsAtNeutralState => State == GearBoxState.Neutral;
    public GearBoxRatio RatioId { get; set; } = GearBoxRatio.Neutral;
    public bool IsAutoReverseEnabled { get; set; }
    /// <summary>
    /// Each of these switches is a plain value. Setting one leaves State and RatioId as they are,
    /// and the switches may be on together.
    /// </summary>
    public bool IsReverseStateForced { get; set; }
    public bool IsNeutralStateForced { get; set; }
    public bool IsDeclutchForced { get; set; }
    public bool IsShiftingLocked { get; set; }
    public Shaft? InputShaft { get; set; }
    public Shaft? OutputShaft => null;
    public bool IsOutputVelocityControlled => false;
    public float Velocity => 0f;
    public float Rpm => 0f;
    public float RpmFiltered => 0f;

    public float GetRatio(GearBoxRatio ratioId) => 0f;
    /// <summary>
    /// A factor, not a percentage: the engine multiplies its full-throttle torque by it, so 1 takes
    /// nothing away. The braking torque is not multiplied by it.
    /// </summary>
    public float GetEfficiency() => 1f;
    public float GetLongitudinalVelocityAtRedLine(GearBoxRatio ratioId) => 0f;
    public GearBoxRatio GetRatioIdFromVelocity(float longitudinalVelocity) => GearBoxRatio.First;
    public bool TryUpdateRatioIdFromVelocity() => false;
    public void SetDynamicSettings(DynamicSettings settings) { }
    public void UpdateLevelingDataRange(LevelingDataRange levelingDataRange) { }

    /// <summary>Once per simulation step.</summary>
    public void Update(float deltaTime) { }
    /// <summary>
    /// Like the other Try methods, it reports through its result and not by an exception. False
    /// means the request was not carried out, so callers should test it before relying on a new
    /// ratio.
    /// </summary>
    public bool TrySetRatioId(GearBoxRatio ratioId) => false;
    public bool TryApplyRatioId(GearBoxRatio ratioId) => false;
    public bool TrySetShiftedRatioId(GearBoxRatio ratioId) => false;
    public bool TryApplyShiftedRatioId() => false;
    public bool TryShift(int shiftCount) => false;
    public bool TryShiftUp(int shiftCount) => false;
    public bool TryShiftDown(int shiftCount) => false;
    public bool TryShiftTo(GearBoxRatio ratioId) => false;
    public bool TryShiftFromInputs() => false;
    public bool TryRaiseEvent() => false;

    public override void SerializeDescriptionRec(SerializationWriter writer) { }
    public override void DeserializeDescriptionRec(SerializationReader reader) { }
    public override void DeserializeOutdatedDescriptionRec(SerializationReader reader) { }
    public override void PostDeserializeDescriptionRec() { }
    public override void WriteDescriptionFileRec(TextWriter fileWriter) { }
    public override void Connect() { }
    /// <summary>
    /// Answers for the gearbox alone, from the flag that reading a description sets.
    /// </summary>
    public override bool IsValidRec() => IsValid;
    public override void StartRec() { }
    public override void UpdateDataRec() { }
    public override void UpdateRec(float deltaTime) { }
    public override void PreSimulate(float deltaTime) { }
    public override void Simulate(float deltaTime) { }
    public override void PreReadKeyframeReplay(float deltaTime) { }
    public override void PostDeserializeVariablesRec() { }
    public override void SetInputShaft(Shaft? shaft) { }
    public override void ClearVelocityRec() { }
    public override float GetHubRadiusRec() => 0f;
    public override void UpdateInputVelocityRec() { }
    public override void UpdateOutputVelocityRec() { }
    public override void PostSetMotionRec() { }
    public override void PostSetLiteMotionRec(float deltaTime) { }
}
