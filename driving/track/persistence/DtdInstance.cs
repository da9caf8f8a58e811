using System.IO.Compression;

namespace Zorvik.Common;

/// <summary>
/// Stores a graph of plain objects in an engine object. The stored form is a compressed buffer, and a list of the engine objects in the graph.
/// </summary>
[Storable]
public sealed class DtdInstance
{
    public const int CurrentVersion = 1;

    [Authored]
    internal byte[]? _buffer = [];

    [Authored]
    internal List<EngineObject?> _objects = [];

    [Authored]
    internal int _version = CurrentVersion;

    [Authored]
    internal bool _compressed;

    [Authored]
    internal bool _isBuild;

    [Authored]
    internal string _buildGuid = ""; // Stored; nothing reads it.

    [Authored]
    internal bool _disableReadCallBacks;

    [Authored]
    internal bool _disableWriteCallBacks;

    private object? _instance;

    /// <summary>Whether the buffer contains a graph that hasn't been read yet. Such a buffer must not be overwritten.</summary>
    private bool _hasUnreadBuffer;

    private DtdInstance() { }

    public DtdInstance(Type instanceType) => _instance = Activator.CreateInstance(instanceType);

    /// <summary>The root of the graph.</summary>
    public object? Instance
    {
        get => _instance;
        set => _instance = value;
    }

    public bool Compressed
    {
        get => _compressed;
        set => _compressed = value;
    }

    public bool CompressInEditor { get; set; } = true;
    public bool IsBuild
    {
        get => _isBuild;
        set => _isBuild = value;
    }

    public string BuildGuid
    {
        get => _buildGuid;
        set => _buildGuid = value;
    }

    /// <summary>Whether the graph stays unread after loading. Set for templates, because only their copies read it.</summary>
    public bool DisableReadCallBacks
    {
        get => _disableReadCallBacks;
        set => _disableReadCallBacks = value;
    }

    public bool DisableWriteCallBacks
    {
        get => _disableWriteCallBacks;
        set => _disableWriteCallBacks = value;
    }

    public IReadOnlyList<EngineObject?> Objects => _objects;

    /// <summary>Releases assets that only the stored form needed.</summary>
    public void ClearObjects() => _objects.Clear();

    public EngineDtdSerializer CreateSerializer(bool buildMode) => new(buildMode, inGameEditor: false, _version);

    /// <param name="objects">Receives the engine objects in the graph.</param>
    public byte[] Serialize(EngineDtdSerializer writer, List<EngineObject?> objects)
    {
        writer.EngineObjects = [];
        byte[] content = writer.Serialize(_instance);
        objects.Clear();
        objects.AddRange(writer.EngineObjects);
        using var compressed = new MemoryStream();
        using (var zlib = new ZLibStream(compressed, CompressionLevel.SmallestSize))
            zlib.Write(content);
        _compressed = true;
        _version = CurrentVersion;
        return compressed.ToArray();
    }

    /// <summary>Reads the graph from a buffer. Does nothing for an empty buffer.</summary>
    public void Deserialize(byte[] buffer, EngineDtdSerializer reader, List<EngineObject?> objects)
    {
        if (buffer.Length == 0)
            return;
        reader.EngineObjects = objects!;
        if (_compressed)
            buffer = Inflate(buffer);
        reader.Deserialize(buffer, ref _instance);
    }

    internal void BeforeStore()
    {
        if (_disableWriteCallBacks || _hasUnreadBuffer)
            return;
        (_instance as IVersionable)?.OnBeforeSerialize();
        _buffer = Serialize(new EngineDtdSerializer(buildMode: false, inGameEditor: false, CurrentVersion), _objects);
    }

    /// <param name="instanceType">The type of the root that is created if there is none.</param>
    internal void AfterLoad(Type instanceType)
    {
        // This stays true if reading fails, so that the incomplete graph doesn't overwrite the stored graph.
        _hasUnreadBuffer = _buffer is { Length: > 0 };
        _instance ??= Activator.CreateInstance(instanceType);
        if (_disableReadCallBacks)
            return;
        if (_buffer is not null)
        {
            Deserialize(_buffer, CreateSerializer(_isBuild), _objects);
            _buffer = null;
            _hasUnreadBuffer = false;
        }
        (_instance as IVersionable)?.OnAfterDeserialize(_version);
    }

    private static byte[] Inflate(byte[] buffer)
    {
        using var zlib = new ZLibStream(new MemoryStream(buffer), CompressionMode.Decompress);
        using var content = new MemoryStream();
        zlib.CopyTo(content);
        return content.ToArray();
    }
}
