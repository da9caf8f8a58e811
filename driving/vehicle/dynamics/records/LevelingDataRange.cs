/*
 * Carries the start and end values of a vehicle's settings between the vehicle and a serialized
 * form. Dynamics.GetLevelingDataRange creates an empty range and lets the vehicle, its engine and
 * its gearbox fill it in, while Serialize and Deserialize move the same values to and from a
 * stream. The stream holds neither names nor a version, so a value is recognized only by its
 * position. TryDeserialize wraps the reading and reports failure by its result instead of an
 * exception.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Values of a vehicle at the lowest and the highest level of its settings, in the order in which its description stores them.</summary>
public sealed class LevelingDataRange
{
    /// <summary>
    /// All values start at 0, and whatever the vehicle's parts don't fill in stays 0.
    /// </summary>
    public LevelingDataRange() { }

    /// <summary>Reads a range. Unreadable values stay 0.</summary>
    public LevelingDataRange(SerializationReader reader) => TryDeserialize(reader, out _);

    /// <summary>
    /// Dynamics.UpdateLevelingDataRange sets the two masses and the two inertia sizes itself. The
    /// values after them have to come from the engine, the gearbox, an override or a stream.
    /// </summary>
    public float StartMass { get; set; }
    public float EndMass { get; set; }
    public Vector3 StartInertiaTensorSize { get; set; }
    public Vector3 EndInertiaTensorSize { get; set; }
    public float StartEngineMaxRpm { get; set; }
    public float EndEngineMaxRpm { get; set; }
    /// <summary>
    /// A single value without a start and an end, so the range describes no change of it with the
    /// level.
    /// </summary>
    public float EngineMaxTorque { get; set; }
    /// <summary>
    /// Separate from the start and end values that follow it. All three are stored, so none can be
    /// dropped as a duplicate without shifting the rest of the stream. The same applies to the
    /// three values for high rpm.
    /// </summary>
    public float EngineLowRpmMaxAdditionalTorque { get; set; }
    public float StartEngineLowRpmMaxAdditionalTorque { get; set; }
    public float EndEngineLowRpmMaxAdditionalTorque { get; set; }
    public float EngineHighRpmMaxAdditionalTorque { get; set; }
    public float StartEngineHighRpmMaxAdditionalTorque { get; set; }
    public float EndEngineHighRpmMaxAdditionalTorque { get; set; }
    public float StartGearBoxEfficiency { get; set; }
    public float EndGearBoxEfficiency { get; set; }
    public float StartGearBoxShifting { get; set; }
    public float EndGearBoxShifting { get; set; }
    public float StartFrontAxleMaxLateralFriction { get; set; }
    public float EndFrontAxleMaxLateralFriction { get; set; }
    public float StartFrontAxleMaxLongitudinalFriction { get; set; }
    public float EndFrontAxleMaxLongitudinalFriction { get; set; }
    public float StartRearAxleMaxLateralFriction { get; set; }
    public float EndRearAxleMaxLateralFriction { get; set; }
    public float StartRearAxleMaxLongitudinalFriction { get; set; }
    public float EndRearAxleMaxLongitudinalFriction { get; set; }
    /// <summary>
    /// The braking slip ratios and the aero values below refer to a speed of 100 km/h, so they
    /// can't be compared directly with values at another speed.
    /// </summary>
    public float StartFrontAxleBrakingSlipRatioAt100Kmph { get; set; }
    public float EndFrontAxleBrakingSlipRatioAt100Kmph { get; set; }
    public float StartRearAxleBrakingSlipRatioAt100Kmph { get; set; }
    public float EndRearAxleBrakingSlipRatioAt100Kmph { get; set; }
    /// <summary>
    /// The aero values are expressed in kilograms, not in newtons.
    /// </summary>
    public float StartAeroDampingInKgAt100Kmph { get; set; }
    public float EndAeroDampingInKgAt100Kmph { get; set; }
    public float StartAeroLateralDampingInKgAt100Kmph { get; set; }
    public float EndAeroLateralDampingInKgAt100Kmph { get; set; }
    public float StartAeroLoadInKgAt100Kmph { get; set; }
    public float EndAeroLoadInKgAt100Kmph { get; set; }
    public float StartAeroGroundLoadInKgAt100Kmph { get; set; }
    public float EndAeroGroundLoadInKgAt100Kmph { get; set; }

    /// <summary>
    /// Writes 37 values, of which two are vectors and the rest single floats. A new property needs
    /// a line here and one at the same place in Deserialize. If only one side is changed, or two
    /// lines are swapped, later values end up in the wrong properties, often without an error
    /// because nearly all have the same type.
    /// </summary>
    public void Serialize(SerializationWriter writer)
    {
        writer.Write(StartMass);
        writer.Write(EndMass);
        // The vectors are written as objects but read with ReadFiniteVector3, so these two calls
        // must agree on the layout.
        writer.WriteObject(StartInertiaTensorSize);
        writer.WriteObject(EndInertiaTensorSize);
        writer.Write(StartEngineMaxRpm);
        writer.Write(EndEngineMaxRpm);
        writer.Write(EngineMaxTorque);
        writer.Write(EngineLowRpmMaxAdditionalTorque);
        writer.Write(StartEngineLowRpmMaxAdditionalTorque);
        writer.Write(EndEngineLowRpmMaxAdditionalTorque);
        writer.Write(EngineHighRpmMaxAdditionalTorque);
        writer.Write(StartEngineHighRpmMaxAdditionalTorque);
        writer.Write(EndEngineHighRpmMaxAdditionalTorque);
        writer.Write(StartGearBoxEfficiency);
        writer.Write(EndGearBoxEfficiency);
        writer.Write(StartGearBoxShifting);
        writer.Write(EndGearBoxShifting);
        writer.Write(StartFrontAxleMaxLateralFriction);
        writer.Write(EndFrontAxleMaxLateralFriction);
        writer.Write(StartFrontAxleMaxLongitudinalFriction);
        writer.Write(EndFrontAxleMaxLongitudinalFriction);
        writer.Write(StartRearAxleMaxLateralFriction);
        writer.Write(EndRearAxleMaxLateralFriction);
        writer.Write(StartRearAxleMaxLongitudinalFriction);
        writer.Write(EndRearAxleMaxLongitudinalFriction);
        writer.Write(StartFrontAxleBrakingSlipRatioAt100Kmph);
        writer.Write(EndFrontAxleBrakingSlipRatioAt100Kmph);
        writer.Write(StartRearAxleBrakingSlipRatioAt100Kmph);
        writer.Write(EndRearAxleBrakingSlipRatioAt100Kmph);
        writer.Write(StartAeroDampingInKgAt100Kmph);
        writer.Write(EndAeroDampingInKgAt100Kmph);
        writer.Write(StartAeroLateralDampingInKgAt100Kmph);
        writer.Write(EndAeroLateralDampingInKgAt100Kmph);
        writer.Write(StartAeroLoadInKgAt100Kmph);
        writer.Write(EndAeroLoadInKgAt100Kmph);
        writer.Write(StartAeroGroundLoadInKgAt100Kmph);
        writer.Write(EndAeroGroundLoadInKgAt100Kmph);
    }

    /// <summary>
    /// Assigns each property as soon as it is read. If reading fails at the fifth value, the first
    /// four are already replaced and the others keep what they had, so an exception can leave a
    /// mixture of new and old values in a range that is reused.
    /// </summary>
    public void Deserialize(SerializationReader reader)
    {
        StartMass = reader.ReadFinite();
        EndMass = reader.ReadFinite();
        StartInertiaTensorSize = reader.ReadFiniteVector3();
        EndInertiaTensorSize = reader.ReadFiniteVector3();
        StartEngineMaxRpm = reader.ReadFinite();
        EndEngineMaxRpm = reader.ReadFinite();
        EngineMaxTorque = reader.ReadFinite();
        EngineLowRpmMaxAdditionalTorque = reader.ReadFinite();
        StartEngineLowRpmMaxAdditionalTorque = reader.ReadFinite();
        EndEngineLowRpmMaxAdditionalTorque = reader.ReadFinite();
        EngineHighRpmMaxAdditionalTorque = reader.ReadFinite();
        StartEngineHighRpmMaxAdditionalTorque = reader.ReadFinite();
        EndEngineHighRpmMaxAdditionalTorque = reader.ReadFinite();
        StartGearBoxEfficiency = reader.ReadFinite();
        EndGearBoxEfficiency = reader.ReadFinite();
        StartGearBoxShifting = reader.ReadFinite();
        EndGearBoxShifting = reader.ReadFinite();
        StartFrontAxleMaxLateralFriction = reader.ReadFinite();
        EndFrontAxleMaxLateralFriction = reader.ReadFinite();
        StartFrontAxleMaxLongitudinalFriction = reader.ReadFinite();
        EndFrontAxleMaxLongitudinalFriction = reader.ReadFinite();
        StartRearAxleMaxLateralFriction = reader.ReadFinite();
        EndRearAxleMaxLateralFriction = reader.ReadFinite();
        StartRearAxleMaxLongitudinalFriction = reader.ReadFinite();
        EndRearAxleMaxLongitudinalFriction = reader.ReadFinite();
        StartFrontAxleBrakingSlipRatioAt100Kmph = reader.ReadFinite();
        EndFrontAxleBrakingSlipRatioAt100Kmph = reader.ReadFinite();
        StartRearAxleBrakingSlipRatioAt100Kmph = reader.ReadFinite();
        EndRearAxleBrakingSlipRatioAt100Kmph = reader.ReadFinite();
        StartAeroDampingInKgAt100Kmph = reader.ReadFinite();
        EndAeroDampingInKgAt100Kmph = reader.ReadFinite();
        StartAeroLateralDampingInKgAt100Kmph = reader.ReadFinite();
        EndAeroLateralDampingInKgAt100Kmph = reader.ReadFinite();
        StartAeroLoadInKgAt100Kmph = reader.ReadFinite();
        EndAeroLoadInKgAt100Kmph = reader.ReadFinite();
        StartAeroGroundLoadInKgAt100Kmph = reader.ReadFinite();
        EndAeroGroundLoadInKgAt100Kmph = reader.ReadFinite();
    }

    /// <summary>Reads an outdated range like a current one, because the format has never changed.</summary>
    public void DeserializeOutdated(SerializationReader reader) => Deserialize(reader);

    /// <summary>
    /// Returns true if either attempt gets through. The flag only tells that the first attempt
    /// failed, so it is also true when the method returns false. Callers must check the result
    /// before they use the flag or the values, because a failed attempt may have changed some
    /// properties.
    /// </summary>
    public bool TryDeserialize(SerializationReader reader, out bool isContentOutdated)
    {
        isContentOutdated = false;
        try
        {
            Deserialize(reader);
            return true;
        }
        catch (Exception error)
        {
            // Only the first failure is logged; a failure of the second attempt shows only in the
            // result.
            Logger.LogWarning(nameof(LevelingDataRange), $"TryDeserialize exception: {error.Message}", error);
            isContentOutdated = true;
        }
        try
        {
            DeserializeOutdated(reader);
            return true;
        }
        catch (Exception)
        {
            return false;
        }
    }

    /// <summary>
    /// Nothing to release, since the range holds only plain numbers and vectors.
    /// </summary>
    public void Destroy() { }
}
