namespace Zorvik.Serialization;

/// <summary>Writes values to a compact stream. Each text is stored in full only once.</summary>
public sealed partial class SerializationWriter : BinaryWriter
{
    private readonly Dictionary<string, int> _stringLookup = new(StringComparer.Ordinal);
    private readonly bool _allowUpdateHeader;
    private readonly int _startPosition;
    private readonly int _afterHeaderPosition;
    private readonly bool _optimizeForSize = DefaultOptimizeForSize;
    private readonly bool _preserveDecimalScale = DefaultPreserveDecimalScale;

    public static bool DefaultOptimizeForSize { get; set; } = true;
    public static bool DefaultPreserveDecimalScale { get; set; }

    /// <summary>Surrogates for types that the stream doesn't support itself. Only change the list at start-up.</summary>
    public static List<IFastSerializationTypeSurrogate> TypeSurrogates { get; } = [new Common.SerializationTypeSurrogate()];

    /// <param name="stream">Writing begins at its current position.</param>
    /// <param name="allowUpdateHeader">Whether to reserve space for the full header that <see cref="UpdateHeader"/> writes.</param>
    /// <param name="length">-1 writes a header; other values don't.</param>
    public SerializationWriter(Stream stream, bool allowUpdateHeader, int length)
        : base(stream)
    {
        _startPosition = stream.CanSeek ? (int)stream.Position : 0;
        _allowUpdateHeader = allowUpdateHeader && stream.CanSeek && length == -1;
        if (length == -1)
            Write(0);
        if (_allowUpdateHeader)
        {
            Write(0);
            Write(0);
        }
        _afterHeaderPosition = (int)stream.Position;
    }

    /// <summary>Creates a writer with a growing buffer.</summary>
    public static SerializationWriter CreateInstance(int capacity, bool allowUpdateHeader, int length) =>
        new(new MemoryStream(capacity), allowUpdateHeader, length);

    /// <summary>Creates a writer for a fixed buffer. Writing past its end throws.</summary>
    public static SerializationWriter CreateInstance(byte[] buffer, bool allowUpdateHeader, int length) =>
        new(new MemoryStream(buffer), allowUpdateHeader, length);

    /// <summary>Position relative to the first byte of content.</summary>
    public int PositionFromHeader
    {
        get => (int)OutStream.Position - _afterHeaderPosition;
        set => OutStream.Position = _afterHeaderPosition + value;
    }

    /// <summary>Writes the full header if space was reserved for it.</summary>
    /// <returns>The number of bytes so far, including the header. 0 if the stream can't seek.</returns>
    public int UpdateHeader()
    {
        if (!OutStream.CanSeek)
            return 0;
        long end = OutStream.Position;
        int length = (int)end - _startPosition;
        if (_allowUpdateHeader)
        {
            OutStream.Position = _startPosition;
            Write(length);
            Write(_stringLookup.Count);
            Write(0);
            OutStream.Position = end;
        }
        return length;
    }

    /// <summary>
    /// Moves back to the start of the content, so that the buffer can be reused. After that, don't write texts or types: they could refer to texts
    /// that have been overwritten.
    /// </summary>
    public void SeekAfterHeader() => OutStream.Position = _afterHeaderPosition;

    /// <summary>Copies the content without its header. Returns its length.</summary>
    public int ContentToArray(byte[] result)
    {
        if (OutStream is not MemoryStream)
            throw new InvalidOperationException("Cannot call ToArray() where the underlying stream is not a MemoryStream");
        long end = OutStream.Position;
        int length = (int)end - _afterHeaderPosition;
        if (result.Length < length)
            throw new InvalidOperationException("Invalid result buffer");
        OutStream.Position = _afterHeaderPosition;
        OutStream.ReadExactly(result, 0, length);
        OutStream.Position = end;
        return length;
    }

    internal static bool TryFindSurrogateForType(
        Type type,
        [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out IFastSerializationTypeSurrogate? surrogate
    )
    {
        foreach (IFastSerializationTypeSurrogate candidate in TypeSurrogates)
        {
            if (!candidate.SupportsType(type))
                continue;
            surrogate = candidate;
            return true;
        }
        surrogate = null;
        return false;
    }

    private void WriteCode(SerializedType code) => Write((byte)code);

    private static void CheckOptimizable(bool condition, string message)
    {
        if (!condition)
            throw new InvalidOperationException(message);
    }
}
