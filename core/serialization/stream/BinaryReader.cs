namespace Zorvik.Serialization;

/// <summary>Reads plain little-endian data. Never allocates more memory than the remaining data can fill.</summary>
public class BinaryReader : System.IO.BinaryReader
{
    public BinaryReader(Stream input)
        : base(input.CanSeek ? input : ReadToMemory(input), BinaryWriter.TextEncoding) { }

    internal long BytesLeft => Math.Max(0, BaseStream.Length - BaseStream.Position);

    /// <summary>Reads bytes. Returns fewer than requested if the data ends.</summary>
    public override byte[] ReadBytes(int count) => base.ReadBytes((int)Math.Min(count, BytesLeft));

    /// <summary>Reads characters. Returns fewer than requested if the data ends.</summary>
    public override char[] ReadChars(int count) => base.ReadChars((int)Math.Min(count, BytesLeft));

    public override char ReadChar()
    {
        int first = ReadByte();
        if (first < 0x80)
            return (char)first;
        if ((first & 0xE0) == 0xC0)
            return (char)(((first & 0x1F) << 6) | Next());
        if ((first & 0xF0) == 0xE0)
            return (char)(((first & 0x0F) << 12) | (Next() << 6) | Next());
        throw new InvalidDataException($"{first} is not the first byte of a character");

        int Next() => ReadByte() & 0x3F;
    }

    internal uint ReadVarint32()
    {
        uint value = 0;
        int shift = 0;
        byte part;
        do
        {
            part = ReadByte();
            value |= (uint)(part & 0x7F) << shift;
            shift += 7;
        } while (part >= 0x80);
        return value;
    }

    internal ulong ReadVarint64()
    {
        ulong value = 0;
        int shift = 0;
        byte part;
        do
        {
            part = ReadByte();
            value |= (ulong)(part & 0x7F) << shift;
            shift += 7;
        } while (part >= 0x80);
        return value;
    }

    /// <summary>Reads the number of items that follow. Throws if the remaining data is too short for them.</summary>
    internal int ReadVarintCount(int leastBytesEach) => CheckCount((int)ReadVarint32(), leastBytesEach);

    internal int CheckCount(int count, int leastBytesEach)
    {
        if (count < 0)
            throw new InvalidDataException($"The count {count} is negative");
        if ((long)count * leastBytesEach > BytesLeft)
            throw new EndOfStreamException($"The data ends before {count} items");
        return count;
    }

    private static MemoryStream ReadToMemory(Stream input)
    {
        var whole = new MemoryStream();
        using (input)
            input.CopyTo(whole);
        whole.Position = 0;
        return whole;
    }
}
