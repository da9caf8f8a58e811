/*
 * Wraps the throwing read methods of the base classes, so that a failed read gives the caller's
 * default value instead of an exception. The overloads differ from the inherited methods only by
 * that parameter.
 */
namespace Zorvik.Serialization;

/// <summary>Reads game data tolerantly: methods with a default value return it if reading fails.</summary>
public class SafeBinaryReader : BinaryReader
{
    public SafeBinaryReader(Stream input)
        : base(input) { }

    /// <summary>
    /// The lambda must call the method without an argument: the overload with a default would call
    /// itself endlessly.
    /// </summary>
    public bool ReadBoolean(bool defaultValue) => TryRead(static reader => reader.ReadBoolean(), defaultValue);

    public byte ReadByte(byte defaultValue) => TryRead(static reader => reader.ReadByte(), defaultValue);

    public short ReadInt16(short defaultValue) => TryRead(static reader => reader.ReadInt16(), defaultValue);

    public int ReadInt32(int defaultValue) => TryRead(static reader => reader.ReadInt32(), defaultValue);

    public float ReadSingle(float defaultValue) => TryRead(static reader => reader.ReadSingle(), defaultValue);

    public string ReadString(string defaultValue) => TryRead(static reader => reader.ReadString(), defaultValue);

    private T TryRead<T>(Func<SafeBinaryReader, T> read, T defaultValue)
    {
        try
        {
            return read(this);
        }
        catch (Exception)
        {
            // The position isn't restored, so the next read continues where the failed one
            // stopped.
            return defaultValue;
        }
    }
}
