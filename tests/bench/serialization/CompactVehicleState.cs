/*
 * Times a round trip of a made-up car state through the serialization writer and reader. Write and
 * Read must agree on the order and types of the values, since nothing in the data names them. The
 * buffers, writer and reader are made once and reused for each state, so their creation isn't
 * measured.
 */
using Zorvik.Serialization;

namespace Zorvik.Benchmarks;

/// <summary>Measures writing and reading a car's state in the format that rewinds use.</summary>
public sealed class CompactVehicleState : IMeasurement
{
    private const int States = 1000;
    private const int Mechanisms = 24;

    private readonly float[] _motion = new float[13];
    private readonly float[] _wheels = new float[4 * 16];
    /// <summary>
    /// Collects what is read, so that the values are used and the reads can't be dropped as
    /// pointless.
    /// </summary>
    private float _sum;

    public IEnumerable<Figure> Measure()
    {
        var buffer = new byte[1024];
        var frame = new byte[1024];
        using SerializationWriter writer = SerializationWriter.CreateInstance(buffer, allowUpdateHeader: false, length: -1);
        using var reader = new SerializationReader(new byte[1024]);

        void WriteAndRead()
        {
            for (int i = 0; i < States; i++)
            {
                // Going back to just after the header lets each state overwrite the last instead
                // of filling the buffer.
                writer.SeekAfterHeader();
                Write(writer);
                reader.Initialize(frame, writer.ContentToArray(frame));
                Read(reader);
            }
        }

        // Milliseconds per 1000 states become microseconds per state: 5 ms gives 5 us.
        yield return new Figure("write and read a car's state", Measuring.Milliseconds(WriteAndRead, times: 50) * 1000 / States, "us");
        yield return new Figure("allocated by that", Measuring.AllocatedBytes(WriteAndRead, times: 20) / States, "bytes");
    }

    private void Write(SerializationWriter writer)
    {
        foreach (float value in _motion)
            writer.Write(value);
        foreach (float value in _wheels)
            writer.Write(value);
        for (int i = 0; i < Mechanisms; i++)
        {
            writer.Write(i);
            writer.Write((byte)i);
            writer.Write(i > 3);
        }
    }

    private void Read(SerializationReader reader)
    {
        // One loop covers both arrays, 13 + 64 = 77 floats, because Write puts them directly after
        // each other.
        for (int i = 0; i < _motion.Length + _wheels.Length; i++)
            _sum += reader.ReadSingle();
        for (int i = 0; i < Mechanisms; i++)
            _sum += reader.ReadInt32() + reader.ReadByte() + (reader.ReadBoolean() ? 1 : 0);
    }
}
