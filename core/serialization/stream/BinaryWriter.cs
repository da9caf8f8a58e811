using System.Text;

namespace Zorvik.Serialization;

/// <summary>Writes plain little-endian data. Unlike the base class, it can write a surrogate as a single character.</summary>
public class BinaryWriter : System.IO.BinaryWriter
{
    internal static readonly Encoding TextEncoding = new UTF8Encoding(encoderShouldEmitUTF8Identifier: false);

    public BinaryWriter(Stream output)
        : base(output, TextEncoding) { }

    /// <summary>Writes one to three bytes, also for an unpaired surrogate.</summary>
    public override void Write(char value)
    {
        if (value < 0x80)
        {
            Write((byte)value);
        }
        else if (value < 0x800)
        {
            Write((byte)(0xC0 | (value >> 6)));
            Write((byte)(0x80 | (value & 0x3F)));
        }
        else
        {
            Write((byte)(0xE0 | (value >> 12)));
            Write((byte)(0x80 | ((value >> 6) & 0x3F)));
            Write((byte)(0x80 | (value & 0x3F)));
        }
    }

    internal void WriteRaw(ReadOnlySpan<byte> bytes) => OutStream.Write(bytes);

    /// <summary>Writes seven bits per byte, lowest first. The top bit is set if more bytes follow.</summary>
    internal void WriteVarint(ulong value)
    {
        while (value >= 0x80)
        {
            Write((byte)(value | 0x80));
            value >>= 7;
        }
        Write((byte)value);
    }
}
