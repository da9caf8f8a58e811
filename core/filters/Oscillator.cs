using Zorvik.Serialization;

namespace Zorvik.Common;

/// <summary>A cosine over time. Its amplitude and frequency (in Hz) depend on an input, such as a speed.</summary>
public class Oscillator
{
    private float _minAbscissa;
    private float _maxAbscissa = 1f;
    private float _amplitudeAtMinAbscissa;
    private float _amplitudeAtMaxAbscissa;
    private float _frequencyAtMinAbscissa;
    private float _frequencyAtMaxAbscissa;
    private float _elapsedTime;

    public float MaxAbscissa
    {
        set => _maxAbscissa = value;
    }

    public float AmplitudeAtMaxAbscissa
    {
        set => _amplitudeAtMaxAbscissa = value;
    }

    public float FrequencyAtMaxAbscissa
    {
        set => _frequencyAtMaxAbscissa = MathF.Max(0f, value);
    }

    public void Start() => _elapsedTime = 0f;

    /// <summary>Advances the time, which wraps after 2π seconds regardless of the frequency.</summary>
    public void UpdateState(float deltaTime) => _elapsedTime = (_elapsedTime + deltaTime) % Constants._2Pi;

    public float GetAmplitude(float abscissa) =>
        Utils.ClampedIntervalLerp(abscissa, _minAbscissa, _maxAbscissa, _amplitudeAtMinAbscissa, _amplitudeAtMaxAbscissa);

    public float GetFrequency(float abscissa) =>
        Utils.ClampedIntervalLerp(abscissa, _minAbscissa, _maxAbscissa, _frequencyAtMinAbscissa, _frequencyAtMaxAbscissa);

    /// <summary>Returns the angular frequency in radians per second.</summary>
    public float GetPulse(float abscissa) => Constants._2Pi * GetFrequency(abscissa);

    public float GetValue(float abscissa) => GetAmplitude(abscissa) * MathF.Cos(GetPulse(abscissa) * _elapsedTime);

    /// <summary>Writes the settings for a vehicle description.</summary>
    public void SerializeDescription(SerializationWriter writer)
    {
        writer.Write(_minAbscissa);
        writer.Write(_maxAbscissa);
        writer.Write(_amplitudeAtMinAbscissa);
        writer.Write(_amplitudeAtMaxAbscissa);
        writer.Write(_frequencyAtMinAbscissa);
        writer.Write(_frequencyAtMaxAbscissa);
    }

    public void DeserializeDescription(SerializationReader reader)
    {
        _minAbscissa = reader.ReadFinite();
        _maxAbscissa = reader.ReadFinite();
        _amplitudeAtMinAbscissa = reader.ReadFinite();
        _amplitudeAtMaxAbscissa = reader.ReadFinite();
        _frequencyAtMinAbscissa = reader.ReadFinite();
        _frequencyAtMaxAbscissa = reader.ReadFinite();
    }

    /// <summary>Reads a description from an older version. The layout has never changed.</summary>
    public void DeserializeOutdatedDescription(SerializationReader reader) => DeserializeDescription(reader);

    /// <summary>Writes the current state for a rewind frame.</summary>
    public void SerializeVariables(SerializationWriter writer) => writer.Write(_elapsedTime);

    public void DeserializeVariables(SerializationReader reader) => _elapsedTime = reader.ReadSingle();

    public void WriteDescriptionFile(TextWriter fileWriter)
    {
        Utils.Write(fileWriter, "MinAbscissa", _minAbscissa);
        Utils.Write(fileWriter, "MaxAbscissa", _maxAbscissa);
        Utils.Write(fileWriter, "AmplitudeAtMinAbscissa", _amplitudeAtMinAbscissa);
        Utils.Write(fileWriter, "AmplitudeAtMaxAbscissa", _amplitudeAtMaxAbscissa);
        Utils.Write(fileWriter, "FrequencyAtMinAbscissa", _frequencyAtMinAbscissa);
        Utils.Write(fileWriter, "FrequencyAtMaxAbscissa", _frequencyAtMaxAbscissa);
    }
}
