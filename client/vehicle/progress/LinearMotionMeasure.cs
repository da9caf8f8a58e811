/*
 * Holds the result of one stretch of straight driving as plain values that can be copied, blended,
 * saved and loaded. LinearMotionData keeps two of them for its speed, one for the loaded engine
 * and one for full braking, and passes its own Set, Lerp, Serialize and Deserialize on to them. A
 * new value has to go into all four methods here, or it is lost in copies, blends or saved data.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>What a vehicle did on a straight line under one command.</summary>
public class LinearMotionMeasure
{
    /// <summary>
    /// A field of its own, because Deserialize fills it in place; called on the property, it would
    /// fill a copy.
    /// </summary>
    private Vector3 _localAcceleration;

    public float ElapsedTime { get; set; }
    public Vector3 LocalAcceleration { get => _localAcceleration; set => _localAcceleration = value; }
    public float LongitudinalAcceleration => _localAcceleration.Z;
    public float InitialLongitudinalVelocity { get; set; }
    public float LongitudinalVelocity { get; set; }
    public float AbsCurvatureRadius { get; set; } = float.MaxValue;

    /// <summary>In metres; for braking, the way to a standstill.</summary>
    public float Distance { get; set; } = float.MaxValue;

    public void Set(LinearMotionMeasure measure)
    {
        ElapsedTime = measure.ElapsedTime;
        _localAcceleration = measure._localAcceleration;
        InitialLongitudinalVelocity = measure.InitialLongitudinalVelocity;
        LongitudinalVelocity = measure.LongitudinalVelocity;
        AbsCurvatureRadius = measure.AbsCurvatureRadius;
        Distance = measure.Distance;
    }

    /// <summary>
    /// A radius or distance left at float.MaxValue swamps the blend: 100 and float.MaxValue at 0.5
    /// give about 1.7e38.
    /// </summary>
    public void Lerp(LinearMotionMeasure previous, LinearMotionMeasure next, float coefficient)
    {
        ElapsedTime = Maths.Lerp(previous.ElapsedTime, next.ElapsedTime, coefficient);
        _localAcceleration = Vector3.Lerp(previous._localAcceleration, next._localAcceleration, coefficient);
        InitialLongitudinalVelocity = Maths.Lerp(previous.InitialLongitudinalVelocity, next.InitialLongitudinalVelocity, coefficient);
        LongitudinalVelocity = Maths.Lerp(previous.LongitudinalVelocity, next.LongitudinalVelocity, coefficient);
        AbsCurvatureRadius = Maths.Lerp(previous.AbsCurvatureRadius, next.AbsCurvatureRadius, coefficient);
        Distance = Maths.Lerp(previous.Distance, next.Distance, coefficient);
    }

    /// <summary>
    /// No names or version are written here, so Deserialize must read the same values in the same
    /// order; a mismatch would also shift what LinearMotionData reads after this measure.
    /// </summary>
    public void Serialize(SerializationWriter writer)
    {
        writer.Write(ElapsedTime);
        _localAcceleration.Serialize(writer);
        writer.Write(InitialLongitudinalVelocity);
        writer.Write(LongitudinalVelocity);
        writer.Write(AbsCurvatureRadius);
        writer.Write(Distance);
    }

    public void Deserialize(SerializationReader reader)
    {
        ElapsedTime = reader.ReadSingle();
        _localAcceleration.Deserialize(reader);
        InitialLongitudinalVelocity = reader.ReadSingle();
        LongitudinalVelocity = reader.ReadSingle();
        AbsCurvatureRadius = reader.ReadSingle();
        Distance = reader.ReadSingle();
    }

    public void DeserializeOutdatedData(SerializationReader reader) => Deserialize(reader);
}
