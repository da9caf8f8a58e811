using System.Buffers.Binary;
using System.Runtime.InteropServices;
using System.Text;

namespace Engine;

/// <summary>A recorded or generated sound with one or two channels of 16-bit samples.</summary>
public sealed class SoundClip : EngineObject, IPayload
{
    private const int HeaderSize = 44;
    private const int PcmFormat = 1;
    private const int FloatFormat = 3;
    private const int ExtendedFormat = 0xFFFE;

    /// <summary>Creates a sound from samples between -1 and 1, with interleaved channels.</summary>
    public SoundClip(string name, ReadOnlySpan<float> samples, int channels = 1, int rate = 48000)
    {
        if (channels is not (1 or 2))
            throw new ArgumentOutOfRangeException(nameof(channels));
        if (rate is < 1000 or > 192000)
            throw new ArgumentOutOfRangeException(nameof(rate));
        Name = name;
        short[] packed = new short[samples.Length / channels * channels];
        for (int i = 0; i < packed.Length; i++)
            packed[i] = (short)MathF.Round(Maths.Clamp(samples[i], -1f, 1f) * short.MaxValue);
        Fill(packed, channels, rate);
    }

    private SoundClip() { }

    public int Channels { get; private set; } = 1;

    /// <summary>Sample rate in hertz.</summary>
    public int Rate { get; private set; } = 48000;

    /// <summary>Number of samples per channel.</summary>
    public int Frames { get; private set; }

    /// <summary>Duration in seconds at normal pitch.</summary>
    public float Length => (float)Frames / Rate;

    /// <summary>The samples with interleaved channels.</summary>
    internal short[] Samples { get; private set; } = [];

    /// <summary>Reads a WAV file. If it is damaged, logs an error and returns a silent clip.</summary>
    public static SoundClip Read(string name, byte[] file)
    {
        var clip = new SoundClip { Name = name };
        try
        {
            clip.ReadFile(file);
        }
        catch (Exception error)
        {
            Log.Error($"SoundClip: {name} can't be read and stays silent: {error.Message}", error);
            clip.Fill([], 1, clip.Rate);
        }
        return clip;
    }

    string IPayload.PayloadKind => "wav";

    void IPayload.WritePayload(Stream target) => WriteWave(target);

    void IPayload.ReadPayload(byte[] content) => ReadFile(content);

    void IPayload.CopyPayload(EngineObject original)
    {
        var clip = (SoundClip)original;
        Fill(clip.Samples, clip.Channels, clip.Rate);
    }

    // Use silence: the log reports the error, and any other replacement could be unpleasantly loud.
    void IPayload.BecomeStandIn() => Fill([], 1, Rate);

    private void Fill(short[] samples, int channels, int rate)
    {
        Samples = samples;
        Channels = channels;
        Rate = rate;
        Frames = samples.Length / channels;
    }

    private void ReadFile(ReadOnlySpan<byte> file)
    {
        if (file.Length < 12 || !file.StartsWith("RIFF"u8) || !file[8..].StartsWith("WAVE"u8))
            throw new InvalidDataException("it isn't a WAV file");
        int format = 0;
        int channels = 0;
        int rate = 0;
        int bits = 0;
        int at = 12;
        while (at + 8 <= file.Length)
        {
            ReadOnlySpan<byte> kind = file.Slice(at, 4);
            int size = BinaryPrimitives.ReadInt32LittleEndian(file[(at + 4)..]);
            // Files of interrupted recordings contain a wrong size.
            ReadOnlySpan<byte> part = file[(at + 8)..];
            if (size >= 0 && size < part.Length)
                part = part[..size];
            if (kind.SequenceEqual("fmt "u8))
            {
                if (part.Length < 16)
                    throw new InvalidDataException("its format is incomplete");
                format = BinaryPrimitives.ReadUInt16LittleEndian(part);
                channels = BinaryPrimitives.ReadUInt16LittleEndian(part[2..]);
                rate = BinaryPrimitives.ReadInt32LittleEndian(part[4..]);
                bits = BinaryPrimitives.ReadUInt16LittleEndian(part[14..]);
                if (format == ExtendedFormat && part.Length >= 26)
                    format = BinaryPrimitives.ReadUInt16LittleEndian(part[24..]);
            }
            else if (kind.SequenceEqual("data"u8))
            {
                if (channels is not (1 or 2) || rate is < 1000 or > 192000)
                    throw new InvalidDataException($"{channels} channels at {rate} Hz can't be played");
                short[] samples = Decode(part, format, bits);
                Fill(samples[..(samples.Length / channels * channels)], channels, rate);
                return;
            }
            at += 8 + part.Length + (part.Length & 1);
        }
        throw new InvalidDataException("it contains no samples");
    }

    private static short[] Decode(ReadOnlySpan<byte> data, int format, int bits)
    {
        short[] samples = new short[data.Length / Math.Max(1, bits / 8)];
        switch (format, bits)
        {
            case (PcmFormat, 8):
                for (int i = 0; i < samples.Length; i++)
                    samples[i] = (short)((data[i] - 128) << 8);
                break;
            case (PcmFormat, 16):
                for (int i = 0; i < samples.Length; i++)
                    samples[i] = BinaryPrimitives.ReadInt16LittleEndian(data[(i * 2)..]);
                break;
            case (PcmFormat, 24):
                for (int i = 0; i < samples.Length; i++)
                    samples[i] = (short)(data[i * 3 + 1] | (data[i * 3 + 2] << 8));
                break;
            case (PcmFormat, 32):
                for (int i = 0; i < samples.Length; i++)
                    samples[i] = BinaryPrimitives.ReadInt16LittleEndian(data[(i * 4 + 2)..]);
                break;
            case (FloatFormat, 32):
                for (int i = 0; i < samples.Length; i++)
                    samples[i] = (short)(Maths.Clamp(BinaryPrimitives.ReadSingleLittleEndian(data[(i * 4)..]), -1f, 1f) * short.MaxValue);
                break;
            default:
                throw new InvalidDataException($"its format {format} with {bits} bits is unknown");
        }
        return samples;
    }

    private void WriteWave(Stream target)
    {
        short[] samples = Samples;
        int size = samples.Length * sizeof(short);
        using var writer = new BinaryWriter(target, Encoding.ASCII, leaveOpen: true);
        writer.Write("RIFF"u8);
        writer.Write(HeaderSize - 8 + size);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)PcmFormat);
        writer.Write((short)Channels);
        writer.Write(Rate);
        writer.Write(Rate * Channels * sizeof(short));
        writer.Write((short)(Channels * sizeof(short)));
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(size);
        writer.Write(MemoryMarshal.AsBytes<short>(samples));
    }
}
