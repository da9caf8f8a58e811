using Zorvik.Serialization;

namespace Zorvik.Common;

/// <summary>
/// Remembers the last frames of one car, so that the player can go back in time. A frame holds the count and records of the user data,
/// then the owner's own state. The owner lets one thread at a time in.
/// </summary>
public sealed class Rewinder : IDisposable
{
    /// <summary>Bytes of the count that stands before the user data.</summary>
    public const int BufferSize = sizeof(int);

    private const int WriterHeaderSize = sizeof(int);

    /// <summary>A frame's bytes, and where the record of each user data ends.</summary>
    private sealed class Frame(int size, int userDataCount)
    {
        public readonly byte[] Bytes = new byte[size];
        public readonly int[] RecordEnds = new int[userDataCount];
    }

    // A ring buffer: the history starts at the index of the oldest frame and may continue at index 0.
    private readonly Frame[] _frames;
    private int _oldest, _count;

    // What writes the record. Made by the first frame: until then more user data may come, and each would need larger buffers.
    private SerializationWriter? _writer;
    private SerializationReader? _reader;

    private IRewinderUserData[] _userData;
    private int[] _recordEnds = [];
    private int _bufferSize;
    private int _currentFrameIndex = -1;
    private float _coefficient = 1f;

    /// <param name="userDataBufferSize">Bytes for a frame of the owner and all user data.</param>
    /// <param name="maxFrameCount">One more than the history can hold.</param>
    /// <param name="userData">Who writes into each frame, in this order.</param>
    public Rewinder(int userDataBufferSize, int maxFrameCount, IRewinderUserData[] userData)
    {
        _frames = new Frame[maxFrameCount];
        _userData = userData;
        _bufferSize = userDataBufferSize + BufferSize;
    }

    public SerializationWriter Writer => _writer ?? CreateBuffers();

    /// <summary>Holds the frame that was loaded last.</summary>
    public SerializationReader Reader => _reader!;
    public bool IsRewinding { get; private set; }

    /// <summary>The place in the history: 0 is the oldest frame, 1 the newest.</summary>
    public float Coefficient
    {
        get => _coefficient;
        set => _coefficient = Maths.Clamp01(value);
    }

    /// <summary>Adds someone to those who write. What was recorded without them is forgotten. Answers false when they are known.</summary>
    public bool TryAddUserData(IRewinderUserData userData)
    {
        if (Array.IndexOf(_userData, userData) >= 0) return false;
        CloseBuffers();
        _coefficient = 1f;
        _bufferSize += userData.GetRewindDataSize();
        _userData = [.. _userData, userData];
        return true;
    }

    private SerializationWriter CreateBuffers()
    {
        _writer = SerializationWriter.CreateInstance(new byte[_bufferSize + WriterHeaderSize], allowUpdateHeader: false, length: -1);
        _reader = new SerializationReader(new byte[_bufferSize]);
        _recordEnds = new int[_userData.Length];
        for (int i = 0; i < _frames.Length; i++) _frames[i] = new Frame(_bufferSize, _userData.Length);
        return _writer;
    }

    private void CloseBuffers()
    {
        _writer?.Close();
        _reader?.Close();
        (_writer, _reader) = (null, null);
        Array.Clear(_frames);
        _count = 0;
    }

    /// <summary>Begins a frame. Answers false when there is no user data.</summary>
    public bool TryWriteUserData()
    {
        if (_userData.Length == 0) return false;
        Writer.Write(_userData.Length);
        for (int i = 0; i < _userData.Length; i++)
        {
            _userData[i].TryWriteRewindData(Writer);
            _recordEnds[i] = Writer.PositionFromHeader;
        }
        return true;
    }

    /// <summary>Ends the frame that stands in the writer and keeps it. A full history forgets its oldest.</summary>
    public void WriteData()
    {
        SerializationWriter writer = Writer;
        Frame frame = GetFrame(_count);
        writer.ContentToArray(frame.Bytes);
        _recordEnds.CopyTo(frame.RecordEnds, 0);
        if (_count < _frames.Length - 1) _count++;
        else _oldest = (_oldest + 1) % _frames.Length;
        writer.SeekAfterHeader();
        _currentFrameIndex = _count - 1;
    }

    public void StartRewinding()
    {
        IsRewinding = true;
        _coefficient = 1f;
        foreach (IRewinderUserData userData in _userData) userData.StartRewinding();
    }

    /// <summary>The frame at a place in the history. Answers false when there is none.</summary>
    public bool TryGetCurrentFrameIndex(float coefficient, out int currentFrameIndex)
    {
        currentFrameIndex = _count <= 1 ? _count - 1 : (int)((_count - 1) * Maths.Clamp01(coefficient));
        return _count > 0;
    }

    /// <summary>Moves some frames on or back and loads the frame there. The offset becomes the one taken.</summary>
    public bool TryRewind(ref int frameOffset)
    {
        if (frameOffset == 0 || _count == 0) return false;
        int target = Math.Clamp(_currentFrameIndex + frameOffset, 0, _count - 1);
        frameOffset = Load(target);
        return true;
    }

    /// <summary>Loads a frame of the history. Answers false when it is the current one.</summary>
    public bool TryRewind(int currentFrameIndex, out int frameOffset)
    {
        frameOffset = 0;
        if (currentFrameIndex == _currentFrameIndex) return false;
        frameOffset = Load(currentFrameIndex);
        return true;
    }

    private int Load(int index)
    {
        Reader.Initialize(GetFrame(index).Bytes);
        int offset = index - _currentFrameIndex;
        _currentFrameIndex = index;
        return offset;
    }

    /// <summary>Lets the user data read the loaded frame; the owner's state comes after it.</summary>
    public bool TryReadUserData(float timeOffset)
    {
        if (_userData.Length == 0) return false;
        int count = Reader.ReadInt32();
        int[] recordEnds = GetFrame(_currentFrameIndex).RecordEnds;
        for (int i = 0; i < count; i++)
        {
            _userData[i].TryReadRewindData(Reader, timeOffset);
            // Who has lost its object meanwhile reads nothing; the next still finds its own bytes.
            Reader.PositionFromHeader = recordEnds[i];
        }
        return true;
    }

    /// <summary>Time goes on from the frame that was loaded last; what came after it is forgotten.</summary>
    public void StopRewinding()
    {
        foreach (IRewinderUserData userData in _userData) userData.StopRewinding();
        RemoveAfter(_currentFrameIndex);
        IsRewinding = false;
    }

    public void Clear()
    {
        RemoveAfter(-1);
        _coefficient = 1f;
    }

    private void RemoveAfter(int index) => _count = Math.Min(_count, index + 1);

    /// <summary>Returns a frame of the history, or the free one behind it, which is recorded next.</summary>
    private Frame GetFrame(int index) => _frames[(_oldest + index) % _frames.Length];

    public void Dispose()
    {
        CloseBuffers();
        _userData = [];
    }
}
