namespace Zorvik.Serialization;

/// <summary>
/// Reads a compact state stream in the order in which it was written. Streams come from other players too: counts are checked against
/// the bytes left, nesting has an end, and only types of <see cref="StreamTypes"/> are made.
/// </summary>
public sealed partial class SerializationReader : BinaryReader
{
    private readonly int _startPosition;
    private readonly int _afterHeaderPosition;
    private readonly int _endPosition;
    private readonly List<StringToken> _stringTokenList = [];

    /// <param name="Position">Where the text itself stands.</param>
    private readonly record struct StringToken(string Text, long Position);

    /// <summary>A reader over content without a header.</summary>
    public SerializationReader(byte[] data) : this(new MemoryStream(data), data.Length)
    {
    }

    /// <param name="stream">Where to read; the content begins at its current position.</param>
    /// <param name="length">-1 reads a header; anything else is the content's length.</param>
    public SerializationReader(Stream stream, int length) : base(stream)
    {
        _startPosition = (int)BaseStream.Position;
        if (length == -1)
        {
            length = ReadInt32();
            if (length != 0)
            {
                int strings = ReadInt32(), objects = ReadInt32();
                if (strings < 0 || objects < 0) throw new InvalidDataException($"A header with negative counts: {strings}, {objects}");
            }
        }
        _endPosition = length == 0 ? 0 : _startPosition + length;
        _afterHeaderPosition = (int)BaseStream.Position;
    }

    /// <summary>-1 when the end isn't known.</summary>
    public int BytesRemaining => _endPosition == 0 ? -1 : _endPosition - (int)BaseStream.Position;

    /// <summary>Counted from the first byte of content.</summary>
    public int PositionFromHeader
    {
        get => (int)BaseStream.Position - _afterHeaderPosition;
        set => BaseStream.Position = _afterHeaderPosition + value;
    }

    /// <summary>Starts again with other content, without a header. The reader's own buffer must have room for it.</summary>
    public void Initialize(byte[] dataBuffer) => Initialize(dataBuffer, dataBuffer.Length);

    public void Initialize(byte[] dataBuffer, int dataBufferSize)
    {
        BaseStream.SetLength(0);
        BaseStream.Write(dataBuffer, 0, dataBufferSize);
        BaseStream.Position = 0;
        _stringTokenList.Clear();
    }

    /// <summary>Moves on or back. A target before the content moves to its beginning and answers false.</summary>
    public bool TrySeek(int byteCount)
    {
        long target = BaseStream.Position + byteCount;
        BaseStream.Position = Math.Max(target, _afterHeaderPosition);
        return target >= _afterHeaderPosition;
    }
}
