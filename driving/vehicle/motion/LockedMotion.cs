/*
 * Stores six drive and control values of a vehicle and copies, compares, blends or transfers them.
 * `Set`, `Lerp` and `Deserialize` overwrite the whole state without checking it, so `IsValid` is
 * the separate step that tells whether the result is usable. A new value has to be added to each
 * of these methods, to `Equals` and to `Serialize`.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Engine, gearbox, pedals and steering of a vehicle that is locked in place, for example on the grid.</summary>
public class LockedMotion
{
    /// <summary>
    /// Five floats of 4 bytes and one byte for the gear: 5 * 4 + 1 = 21. Must change together with
    /// `Serialize`.
    /// </summary>
    public const int DataBufferSize = 21;

    public float EngineVelocity { get; set; }
    public GearBoxRatio GearBoxRatioId { get; set; } = GearBoxRatio.Count;
    public float EnginePosition { get; set; }
    /// <summary>
    /// Changes only together with the other values, through `Set`, `Lerp` or `Deserialize`.
    /// </summary>
    public float ClutchPosition { get; private set; }
    public float BrakingControlPosition { get; set; }
    public float SteeringControlPosition { get; set; }

    public void Set(LockedMotion motion)
    {
        EngineVelocity = motion.EngineVelocity;
        GearBoxRatioId = motion.GearBoxRatioId;
        EnginePosition = motion.EnginePosition;
        ClutchPosition = motion.ClutchPosition;
        BrakingControlPosition = motion.BrakingControlPosition;
        SteeringControlPosition = motion.SteeringControlPosition;
    }

    public void Set(BaseMotion motion)
    {
        EngineVelocity = motion.EngineVelocity;
        GearBoxRatioId = motion.GearBoxRatioId;
        EnginePosition = motion.EnginePosition;
        ClutchPosition = motion.ClutchPosition;
        BrakingControlPosition = motion.BrakingControlPosition;
        SteeringControlPosition = motion.SteeringControlPosition;
    }

    /// <summary>
    /// `GearBoxRatio.Count` passes because it is the initial gear. `Deserialize` casts whatever
    /// byte it reads to the enum, and this check finds those above `Count`.
    /// </summary>
    public bool IsValid() =>
        float.IsFinite(EngineVelocity)
        && GearBoxRatioId <= GearBoxRatio.Count
        && float.IsFinite(EnginePosition)
        && float.IsFinite(ClutchPosition)
        && float.IsFinite(BrakingControlPosition)
        && float.IsFinite(SteeringControlPosition);

    /// <summary>
    /// Compares exactly, without a tolerance, so a motion that contains NaN isn't even equal to
    /// itself. `other` must not be null.
    /// </summary>
    public virtual bool Equals(LockedMotion other) =>
        EngineVelocity == other.EngineVelocity
        && GearBoxRatioId == other.GearBoxRatioId
        && EnginePosition == other.EnginePosition
        && ClutchPosition == other.ClutchPosition
        && BrakingControlPosition == other.BrakingControlPosition
        && SteeringControlPosition == other.SteeringControlPosition;

    /// <summary>Interpolates between two motions. Uses the previous gear unless the coefficient is exactly 1.</summary>
    public void Lerp(LockedMotion previousMotion, LockedMotion nextMotion, float coefficient)
    {
        EngineVelocity = Maths.Lerp(previousMotion.EngineVelocity, nextMotion.EngineVelocity, coefficient);
        // A gear can't be blended: halfway between 2 and 4 would be 3, which neither motion has.
        // At 0.99 the previous gear still applies.
        GearBoxRatioId = coefficient == 1f ? nextMotion.GearBoxRatioId : previousMotion.GearBoxRatioId;
        EnginePosition = Maths.Lerp(previousMotion.EnginePosition, nextMotion.EnginePosition, coefficient);
        ClutchPosition = Maths.Lerp(previousMotion.ClutchPosition, nextMotion.ClutchPosition, coefficient);
        BrakingControlPosition = Maths.Lerp(previousMotion.BrakingControlPosition, nextMotion.BrakingControlPosition, coefficient);
        SteeringControlPosition = Maths.Lerp(previousMotion.SteeringControlPosition, nextMotion.SteeringControlPosition, coefficient);
    }

    public void Serialize(SerializationWriter writer)
    {
        writer.Write(EngineVelocity);
        writer.Write((byte)GearBoxRatioId);
        writer.Write(EnginePosition);
        writer.Write(ClutchPosition);
        writer.Write(BrakingControlPosition);
        writer.Write(SteeringControlPosition);
    }

    /// <summary>
    /// Must read in the order of `Serialize`. The gear takes a single byte after the first float,
    /// so moving that read would shift the values around it.
    /// </summary>
    public void Deserialize(SerializationReader reader)
    {
        EngineVelocity = reader.ReadSingle();
        GearBoxRatioId = (GearBoxRatio)reader.ReadByte();
        EnginePosition = reader.ReadSingle();
        ClutchPosition = reader.ReadSingle();
        BrakingControlPosition = reader.ReadSingle();
        SteeringControlPosition = reader.ReadSingle();
    }
}
