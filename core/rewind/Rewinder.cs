using Zorvik.Serialization;

namespace Zorvik.Common;

/// <summary>
/// Stores the last frames of one car, so that the player can rewind. Each frame contains the data of all <see cref="IRewinderUserData"/> objects,
/// followed by the owner's state. Not thread-safe: the owner must synchronize access.
/// </summary>
public sealed class Rewinder : IDisposable
{
    /// <summary>The size in bytes of the count that precedes the user data.</summary>
    public const int BufferSize = sizeof(int);

    private const int WriterHeaderSize = sizeof(int);

    /// <summary>A recorded frame, with the position at which the data of each object ends.</summary>
    private sealed class Frame(int size, int userDataCount)
    {
        public readonly byte[] Bytes = new byte[size];
        public readonly int[] RecordEnds = new int[userDataCount];
    }

    // A ring buffer. The history starts at `_oldest`.
    private readonly Frame[] _frames;
    private int _oldest;
    private int _count;

    // Null until a frame is written, and again after user data was added.
    private SerializationWriter? _writer;
    private SerializationReader? _reader;

    private IRewinderUserData[] _userData;
    private int[] _recordEnds = [];
    private int _bufferSize;
    private int _currentFrameIndex = -1;
    private float _coefficient = 1f;

    /// <param name="userDataBufferSize">Bytes per frame for the owner's state and all user data.</param>
    /// <param name="maxFrameCount">One more than the number of frames in a full history.</param>
    /// <param name="userData">The objects that write to each frame, in this order.</param>
    public Rewinder(int userDataBufferSize, int maxFrameCount, IRewinderUserData[] userData)
    {
        _frames = new Frame[maxFrameCount];
        _userData = userData;
        _bufferSize = userDataBufferSize + BufferSize;
    }

    public SerializationWriter Writer => _writer ?? CreateBuffers();

    /// <summary>The reader, which contains the frame that was loaded last.</summary>
    public SerializationReader Reader => _reader!;
    public bool IsRewinding { get; private set; }

    /// <summary>The position in the history, from 0 for the oldest frame to 1 for the newest.</summary>
    public float Coefficient
    {
        get => _coefficient;
        set => _coefficient = Maths.Clamp01(value);
    }

    /// <summary>
    /// Adds user data and clears the history, because old frames lack the new data. Returns false if the user data was added before.
    /// </summary>
    public bool TryAddUserData(IRewinderUserData userData)
    {
        if (Array.IndexOf(_userData, userData) >= 0)
            return false;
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
        for (int i = 0; i < _frames.Length; i++)
            _frames[i] = new Frame(_bufferSize, _userData.Length);
        return _writer;
    }

    private void CloseBuffers()
    {
        _writer?.Close();
        _reader?.Close();
        _writer = null;
        _reader = null;
        Array.Clear(_frames);
        _count = 0;
    }

    /// <summary>Starts a frame by writing the user data. Returns false if there is no user data.</summary>
    public bool TryWriteUserData()
    {
        if (_userData.Length == 0)
            return false;
        Writer.Write(_userData.Length);
        for (int i = 0; i < _userData.Length; i++)
        {
            _userData[i].TryWriteRewindData(Writer);
            _recordEnds[i] = Writer.PositionFromHeader;
        }
        return true;
    }

    /// <summary>Ends the frame in the writer and stores it. A full history drops its oldest frame.</summary>
    public void WriteData()
    {
        SerializationWriter writer = Writer;
        Frame frame = GetFrame(_count);
        writer.ContentToArray(frame.Bytes);
        _recordEnds.CopyTo(frame.RecordEnds, 0);
        if (_count < _frames.Length - 1)
            _count++;
        else
            _oldest = (_oldest + 1) % _frames.Length;
        writer.SeekAfterHeader();
        _currentFrameIndex = _count - 1;
    }

    public void StartRewinding()
    {
        IsRewinding = true;
        _coefficient = 1f;
        foreach (IRewinderUserData userData in _userData)
            userData.StartRewinding();
    }

    /// <summary>Gets the index of the frame at a position from 0 to 1. Returns false if the history is empty.</summary>
    public bool TryGetCurrentFrameIndex(float coefficient, out int currentFrameIndex)
    {
        currentFrameIndex = _count <= 1 ? _count - 1 : (int)((_count - 1) * Maths.Clamp01(coefficient));
        return _count > 0;
    }

    /// <summary>Loads the frame at an offset from the current frame.</summary>
    /// <param name="frameOffset">The number of frames to move, negative for earlier ones. Changed to the number of frames actually moved.</param>
    public bool TryRewind(ref int frameOffset)
    {
        if (frameOffset == 0 || _count == 0)
            return false;
        int target = Math.Clamp(_currentFrameIndex + frameOffset, 0, _count - 1);
        frameOffset = Load(target);
        return true;
    }

    /// <summary>Loads a frame of the history. Returns false if it is already loaded.</summary>
    public bool TryRewind(int currentFrameIndex, out int frameOffset)
    {
        frameOffset = 0;
        if (currentFrameIndex == _currentFrameIndex)
            return false;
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

    /// <summary>
    /// Lets the <see cref="IRewinderUserData"/> objects read their data from the loaded frame. Afterwards the reader is at the start of the owner's
    /// state.
    /// </summary>
    public bool TryReadUserData(float timeOffset)
    {
        if (_userData.Length == 0)
            return false;
        int count = Reader.ReadInt32();
        int[] recordEnds = GetFrame(_currentFrameIndex).RecordEnds;
        for (int i = 0; i < count; i++)
        {
            _userData[i].TryReadRewindData(Reader, timeOffset);
            // Skip data that a destroyed object didn't read.
            Reader.PositionFromHeader = recordEnds[i];
        }
        return true;
    }

    /// <summary>Continues from the frame that was loaded last and removes all later ones.</summary>
    public void StopRewinding()
    {
        foreach (IRewinderUserData userData in _userData)
            userData.StopRewinding();
        RemoveAfter(_currentFrameIndex);
        IsRewinding = false;
    }

    public void Clear()
    {
        RemoveAfter(-1);
        _coefficient = 1f;
    }

    private void RemoveAfter(int index) => _count = Math.Min(_count, index + 1);

    /// <summary>Returns a frame of the history. Index 0 is the oldest frame. Index <see cref="_count"/> is the frame that is recorded next.</summary>
    private Frame GetFrame(int index) => _frames[(_oldest + index) % _frames.Length];

    public void Dispose()
    {
        CloseBuffers();
        _userData = [];
    }
}
