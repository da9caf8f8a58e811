/*
 * Stores the outcome of one straight-line run as plain values that can be copied, blended and
 * serialized. LinearMotionData owns two of these objects, for full throttle and for full braking,
 * and passes its own Set, Lerp, Serialize and Deserialize calls on to them. A new field has to be
 * added to all four methods, or its value is lost on the way.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Measurement of a vehicle on a straight line with constant controls.</summary>
public class LinearMotionMeasure
{
    private Vector3 _localAcceleration;
    private float _elapsedTime;
    private float _initialLongitudinalVelocity;
    private float _longitudinalVelocity;
    private float _absCurvatureRadius = float.MaxValue;
    /// <summary>
    /// The largest float stands for a distance that hasn't been set. Halfway between this default
    /// and 50 m, Lerp still gives about 1.7e38, so one unset neighbour is enough to keep the result
    /// huge.
    /// </summary>
    private float _distance = float.MaxValue;

    public float ElapsedTime
    {
        get => _elapsedTime;
        set => _elapsedTime = value;
    }

    public Vector3 LocalAcceleration
    {
        get => _localAcceleration;
        set => _localAcceleration = value;
    }

    /// <summary>
    /// Z is the vehicle's forward axis. TryGetVelocityControls divides by this value for braking
    /// and needs it to be negative: a change of -5 m/s within 1 s at -10 m/s² gives a brake pedal
    /// position of 0.5.
    /// </summary>
    public float LongitudinalAcceleration => _localAcceleration.Z;
    public float InitialLongitudinalVelocity
    {
        get => _initialLongitudinalVelocity;
        set => _initialLongitudinalVelocity = value;
    }

    public float LongitudinalVelocity
    {
        get => _longitudinalVelocity;
        set => _longitudinalVelocity = value;
    }

    public float AbsCurvatureRadius
    {
        get => _absCurvatureRadius;
        set => _absCurvatureRadius = value;
    }

    /// <summary>Distance in metres. For braking, the distance to a standstill.</summary>
    public float Distance
    {
        get => _distance;
        set => _distance = value;
    }

    public void Set(LinearMotionMeasure measure)
    {
        _elapsedTime = measure._elapsedTime;
        _localAcceleration = measure._localAcceleration;
        _initialLongitudinalVelocity = measure._initialLongitudinalVelocity;
        _longitudinalVelocity = measure._longitudinalVelocity;
        _absCurvatureRadius = measure._absCurvatureRadius;
        _distance = measure._distance;
    }

    public void Lerp(LinearMotionMeasure previous, LinearMotionMeasure next, float coefficient)
    {
        _elapsedTime = Maths.Lerp(previous._elapsedTime, next._elapsedTime, coefficient);
        _localAcceleration = Vector3.Lerp(previous._localAcceleration, next._localAcceleration, coefficient);
        _initialLongitudinalVelocity = Maths.Lerp(previous._initialLongitudinalVelocity, next._initialLongitudinalVelocity, coefficient);
        _longitudinalVelocity = Maths.Lerp(previous._longitudinalVelocity, next._longitudinalVelocity, coefficient);
        _absCurvatureRadius = Maths.Lerp(previous._absCurvatureRadius, next._absCurvatureRadius, coefficient);
        _distance = Maths.Lerp(previous._distance, next._distance, coefficient);
    }

    /// <summary>
    /// Deserialize depends on this order, and so does LinearMotionData, which writes its own values
    /// before and after two of these blocks.
    /// </summary>
    public void Serialize(SerializationWriter writer)
    {
        writer.Write(_elapsedTime);
        _localAcceleration.Serialize(writer);
        writer.Write(_initialLongitudinalVelocity);
        writer.Write(_longitudinalVelocity);
        writer.Write(_absCurvatureRadius);
        writer.Write(_distance);
    }

    public void Deserialize(SerializationReader reader)
    {
        _elapsedTime = reader.ReadSingle();
        // Reads into the field itself. Through the property, the values would end up in a
        // temporary copy.
        _localAcceleration.Deserialize(reader);
        _initialLongitudinalVelocity = reader.ReadSingle();
        _longitudinalVelocity = reader.ReadSingle();
        _absCurvatureRadius = reader.ReadSingle();
        _distance = reader.ReadSingle();
    }

    public void DeserializeOutdatedData(SerializationReader reader) => Deserialize(reader);
}
