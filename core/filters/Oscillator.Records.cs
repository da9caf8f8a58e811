/*
 * Saves and restores an oscillator in two separate groups: the six settings that shape the wave,
 * and the elapsed time that tells how far it has run. The binary methods store bare values without
 * names, so each reader must take them in the order in which its writer put them.
 * WriteDescriptionFile writes the same six settings as named values.
 */
using Zorvik.Serialization;

namespace Zorvik.Common;

/// <summary>Serializes the oscillator for vehicle descriptions and rewind frames.</summary>
public partial class Oscillator
{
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

    /// <summary>
    /// Amplitude and frequency follow from the settings and the caller's abscissa, so the elapsed
    /// time is the only state that GetValue needs to repeat its result after a rewind.
    /// </summary>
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
