using System.Buffers.Binary;
using System.Runtime.InteropServices;
using System.Text;

namespace Engine;

public sealed partial class SoundClip
{
    private const int HeaderSize = 44;
    private const int PcmFormat = 1;
    private const int FloatFormat = 3;
    private const int ExtendedFormat = 0xFFFE;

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
