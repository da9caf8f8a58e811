/*
 * Holds what is known about a vehicle at one speed, as the basis for pedal positions and braking
 * distances. DynamicsAnalyzer keeps two instances, passes them to its Dynamics to be filled and
 * then reads the accelerations and the braking distance. Set and Lerp overwrite an instance in
 * place, so one object can serve for many speeds. After Destroy the measures are null, and the
 * instance can't be filled or read any more.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Measurements of a vehicle at one speed on a straight line: with full throttle, full braking and no throttle.</summary>
public class LinearMotionData
{
    private LinearMotionMeasure _loadedEngineMeasure = new();
    private LinearMotionMeasure _maxBrakingMeasure = new();
    private float _longitudinalVelocity;
    private float _unloadedEngineDeceleration;

    /// <summary>Speed for which the values were measured, in m/s.</summary>
    public float LongitudinalVelocity
    {
        get => _longitudinalVelocity;
        set => _longitudinalVelocity = value;
    }

    public LinearMotionMeasure LoadedEngineMeasure => _loadedEngineMeasure;
    public LinearMotionMeasure MaxBrakingMeasure => _maxBrakingMeasure;

    /// <summary>Acceleration without throttle, in m/s². Negative if the vehicle slows down.</summary>
    public float UnloadedEngineDeceleration
    {
        get => _unloadedEngineDeceleration;
        set => _unloadedEngineDeceleration = value;
    }

    /// <summary>
    /// Copies the values into this instance's own measures instead of taking over the references,
    /// so later changes to the source don't show up here.
    /// </summary>
    public void Set(LinearMotionData data)
    {
        _longitudinalVelocity = data._longitudinalVelocity;
        _loadedEngineMeasure.Set(data._loadedEngineMeasure);
        _maxBrakingMeasure.Set(data._maxBrakingMeasure);
        _unloadedEngineDeceleration = data._unloadedEngineDeceleration;
    }

    /// <summary>
    /// The speed is blended together with the measurements, so that they still belong together.
    /// Halfway between entries for 20 and 30 m/s, the result stands for 25 m/s.
    /// </summary>
    public void Lerp(LinearMotionData previous, LinearMotionData next, float coefficient)
    {
        _longitudinalVelocity = Maths.Lerp(previous._longitudinalVelocity, next._longitudinalVelocity, coefficient);
        _loadedEngineMeasure.Lerp(previous._loadedEngineMeasure, next._loadedEngineMeasure, coefficient);
        _maxBrakingMeasure.Lerp(previous._maxBrakingMeasure, next._maxBrakingMeasure, coefficient);
        _unloadedEngineDeceleration = Maths.Lerp(previous._unloadedEngineDeceleration, next._unloadedEngineDeceleration, coefficient);
    }

    /// <summary>
    /// The order of the writes is the data format. Deserialize has to read the same values in the
    /// same order.
    /// </summary>
    public void Serialize(SerializationWriter writer)
    {
        writer.Write(_longitudinalVelocity);
        _loadedEngineMeasure.Serialize(writer);
        _maxBrakingMeasure.Serialize(writer);
        writer.Write(_unloadedEngineDeceleration);
    }

    public void Deserialize(SerializationReader reader)
    {
        _longitudinalVelocity = reader.ReadSingle();
        _loadedEngineMeasure.Deserialize(reader);
        _maxBrakingMeasure.Deserialize(reader);
        _unloadedEngineDeceleration = reader.ReadSingle();
    }

    public void DeserializeOutdatedData(SerializationReader reader) => Deserialize(reader);

    public void Destroy() => _loadedEngineMeasure = _maxBrakingMeasure = null!;
}
