using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>What full throttle, full braking and no throttle do to a vehicle at one speed on a straight line.</summary>
public class LinearMotionData
{
    /// <summary>The speed that all of this belongs to, in m/s.</summary>
    public float LongitudinalVelocity { get; set; }

    public LinearMotionMeasure LoadedEngineMeasure { get; private set; } = new();
    public LinearMotionMeasure MaxBrakingMeasure { get; private set; } = new();

    /// <summary>With the throttle released, in m/s²; below zero when the vehicle slows down.</summary>
    public float UnloadedEngineDeceleration { get; set; }

    public void Set(LinearMotionData data)
    {
        LongitudinalVelocity = data.LongitudinalVelocity;
        LoadedEngineMeasure.Set(data.LoadedEngineMeasure);
        MaxBrakingMeasure.Set(data.MaxBrakingMeasure);
        UnloadedEngineDeceleration = data.UnloadedEngineDeceleration;
    }

    public void Lerp(LinearMotionData previous, LinearMotionData next, float coefficient)
    {
        LongitudinalVelocity = Maths.Lerp(previous.LongitudinalVelocity, next.LongitudinalVelocity, coefficient);
        LoadedEngineMeasure.Lerp(previous.LoadedEngineMeasure, next.LoadedEngineMeasure, coefficient);
        MaxBrakingMeasure.Lerp(previous.MaxBrakingMeasure, next.MaxBrakingMeasure, coefficient);
        UnloadedEngineDeceleration = Maths.Lerp(previous.UnloadedEngineDeceleration, next.UnloadedEngineDeceleration, coefficient);
    }

    public void Serialize(SerializationWriter writer)
    {
        writer.Write(LongitudinalVelocity);
        LoadedEngineMeasure.Serialize(writer);
        MaxBrakingMeasure.Serialize(writer);
        writer.Write(UnloadedEngineDeceleration);
    }

    public void Deserialize(SerializationReader reader)
    {
        LongitudinalVelocity = reader.ReadSingle();
        LoadedEngineMeasure.Deserialize(reader);
        MaxBrakingMeasure.Deserialize(reader);
        UnloadedEngineDeceleration = reader.ReadSingle();
    }

    public void DeserializeOutdatedData(SerializationReader reader) => Deserialize(reader);

    public void Destroy() => LoadedEngineMeasure = MaxBrakingMeasure = null!;
}
