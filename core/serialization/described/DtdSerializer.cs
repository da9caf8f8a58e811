using BinaryReader = Zorvik.Serialization.BinaryReader;
using BinaryWriter = Zorvik.Serialization.BinaryWriter;

namespace Zorvik.Common;

/// <summary>
/// Stores objects together with a description of their types, so that the data can be read after classes have changed. An instance isn't thread-safe.
/// </summary>
public partial class DtdSerializer
{
    public const int CurrentVersion = 4;

    private readonly List<DtdType> _types = [];
    private readonly List<string> _strings = [];
    private readonly Dictionary<string, int> _stringsToIndex = new(StringComparer.Ordinal);
    private readonly Dictionary<Type, DtdType> _bindTypesToDtdTypes = [];
    private DtdBinder _binder = null!;
    private int _version = CurrentVersion;

    public DtdSerializer()
        : this(new DtdReflectionBinder()) { }

    protected DtdSerializer(DtdBinder binder) => Binder = binder;

    public DtdBinder Binder
    {
        get => _binder;
        set
        {
            _binder = value;
            _binder.Serializer = this;
        }
    }

    public int Version => _version;

    /// <summary>Returns whether a type belongs to the base library.</summary>
    public static bool IsSystem(DtdType type) =>
        type.Assembly.StartsWith("System.Private.CoreLib", StringComparison.Ordinal)
        || type.NameSpace.StartsWith("System", StringComparison.Ordinal);

    public virtual byte[] Serialize<T>(T instance)
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        Serialize(writer, instance);
        return stream.ToArray();
    }

    /// <summary>Reads into the given object if its type matches. Sets <paramref name="instance"/> to null if the data doesn't contain a T.</summary>
    public void Deserialize<T>(byte[] content, ref T? instance)
    {
        using var reader = new BinaryReader(new MemoryStream(content));
        Deserialize(reader, ref instance);
    }

    public void Deserialize<T>(System.IO.BinaryReader reader, ref T? instance)
    {
        DtdTypeRegistry.Allow(typeof(T));
        object? root = instance;
        Deserialize(reader, ref root);
        instance = root is T fitting ? fitting : default;
    }

    public T? Deserialize<T>(byte[] content)
    {
        T? instance = default;
        Deserialize(content, ref instance);
        return instance;
    }

    public T? Deserialize<T>(System.IO.BinaryReader reader)
    {
        T? instance = default;
        Deserialize(reader, ref instance);
        return instance;
    }

    /// <summary>Clears the lists of objects that were read or written.</summary>
    public void ClearInstances()
    {
        foreach (DtdType type in _types)
        {
            type.Instances.Clear();
            type._instancesToIndex.Clear();
        }
    }

    /// <summary>Writes the index of a text. Each text is stored only once.</summary>
    public void WriteString(System.IO.BinaryWriter writer, string text)
    {
        if (!_stringsToIndex.TryGetValue(text, out int index))
        {
            index = _strings.Count;
            _strings.Add(text);
            _stringsToIndex.Add(text, index);
        }
        writer.Write(index);
    }

    public string ReadString(System.IO.BinaryReader reader) => _strings[reader.ReadInt32()];

    internal DtdType GetDtdType(int index) => _types[index];
}
