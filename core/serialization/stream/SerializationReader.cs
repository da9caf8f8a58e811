namespace Zorvik.Serialization;

/// <summary>
/// Reads values from a compact stream, in the order in which they were written. Streams can come from other players, so the reader checks sizes and
/// only creates types of <see cref="StreamTypes"/>.
/// </summary>
public sealed partial class SerializationReader : BinaryReader
{
    private readonly int _startPosition;
    private readonly int _afterHeaderPosition;
    private readonly int _endPosition;
    private readonly List<StringToken> _stringTokenList = [];

    /// <param name="Position">Where the characters of the text are in the stream. Later occurrences only contain the number of the text.</param>
    private readonly record struct StringToken(string Text, long Position);

    /// <summary>Creates a reader for content without a header.</summary>
    public SerializationReader(byte[] data)
        : this(new MemoryStream(data), data.Length) { }

    /// <param name="stream">Its position must be at the header, or at the content if there is no header.</param>
    /// <param name="length">Length of the content in bytes. -1 reads the length from a header, and 0 means that it isn't known.</param>
    public SerializationReader(Stream stream, int length)
        : base(stream)
    {
        _startPosition = (int)BaseStream.Position;
        if (length == -1)
        {
            length = ReadInt32();
            if (length != 0)
            {
                int strings = ReadInt32();
                int objects = ReadInt32();
                if (strings < 0 || objects < 0)
                    throw new InvalidDataException($"The header has negative counts: {strings}, {objects}");
            }
        }
        _endPosition = length == 0 ? 0 : _startPosition + length;
        _afterHeaderPosition = (int)BaseStream.Position;
    }

    /// <summary>The number of bytes until the end of the content, or -1 if the end isn't known.</summary>
    public int BytesRemaining => _endPosition == 0 ? -1 : _endPosition - (int)BaseStream.Position;

    /// <summary>Position relative to the first byte of content.</summary>
    public int PositionFromHeader
    {
        get => (int)BaseStream.Position - _afterHeaderPosition;
        set => BaseStream.Position = _afterHeaderPosition + value;
    }

    /// <summary>Replaces the reader's data. The new data must have no header, and must fit into the reader's buffer.</summary>
    public void Initialize(byte[] dataBuffer) => Initialize(dataBuffer, dataBuffer.Length);

    public void Initialize(byte[] dataBuffer, int dataBufferSize)
    {
        BaseStream.SetLength(0);
        BaseStream.Write(dataBuffer, 0, dataBufferSize);
        BaseStream.Position = 0;
        _stringTokenList.Clear();
    }

    /// <summary>Moves the position by a number of bytes. Returns false if the target lies before the content.</summary>
    public bool TrySeek(int byteCount)
    {
        long target = BaseStream.Position + byteCount;
        BaseStream.Position = Math.Max(target, _afterHeaderPosition);
        return target >= _afterHeaderPosition;
    }
}
