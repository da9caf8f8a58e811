using System.Reflection;
using BinaryReader = Zorvik.Serialization.BinaryReader;
using BinaryWriter = Zorvik.Serialization.BinaryWriter;

namespace Zorvik.Common;

public delegate void DtdWriteInstance(BinaryWriter writer, DtdType type, object? data);

/// <param name="data">Before the call, the object to read into, or null. After the call, the value that was read.</param>
public delegate void DtdReadInstance(BinaryReader reader, DtdType type, ref object? data);
public delegate void DtdSkipInstance(BinaryReader reader, DtdType type);
public delegate void DtdWriteField(BinaryWriter writer, DtdField field, object container);
public delegate void DtdReadField(BinaryReader reader, DtdField field, object container);
public delegate object DtdCreateInstance(DtdType type);

[Flags]
public enum DtdTypeFlags
{
    None = 0,
    Primitive = 1,
    Interface = 2,
    Generic = 4,
    GenericDefinition = 8,
    GenericParameter = 16,
    ValueType = 32,
    Enum = 64,
    String = 128,
    Serializable = 256,
}

/// <summary>A type as described in stored data, with the matching runtime type and the methods to read and write it.</summary>
public sealed class DtdType
{
    /// <summary>
    /// The name of the built-in type that encodes the values, such as "List" or "Enum". For the program's own classes, it equals <see cref="Name"/>.
    /// </summary>
    public string BindName { get; internal set; } = "";
    public string Name { get; internal set; } = "";
    public string NameSpace { get; internal set; } = "";
    public string Assembly { get; internal set; } = "";
    public DtdType? ParentType { get; internal set; }
    public List<DtdType> SubTypes { get; } = [];

    /// <summary>The runtime type, or null if none matches the stored names.</summary>
    public Type? BindData { get; internal set; }

    /// <summary>The initial value of a collection's item, before the item is read: a new instance for value types, otherwise null.</summary>
    public object? DefaultValue => IsValueType ? _instanceCreator?.Invoke(this) : null;

    /// <summary>The instances read so far, by their stored index.</summary>
    public List<object?> Instances { get; } = [];

    /// <summary>Writes, reads or skips a value of this type. For classes, the value is a reference.</summary>
    public DtdWriteInstance WriterReference { get; internal set; } = null!;
    public DtdReadInstance ReaderReference { get; internal set; } = null!;
    public DtdSkipInstance SkiperReference { get; internal set; } = null!;

    internal DtdWriteInstance _writer = null!;
    internal DtdReadInstance _reader = null!;
    internal DtdSkipInstance _skiper = null!;
    internal DtdCreateInstance? _instanceCreator;

    internal DtdType? _enclosingType;
    internal DtdType? _genericDefinition;
    internal readonly List<DtdType> _interfaces = [];
    internal List<DtdField> Fields { get; } = [];
    internal int _attributes;
    internal readonly Dictionary<object, int> _instancesToIndex = new(ReferenceEqualityComparer.Instance);
    internal int Index { get; set; }

    /// <summary>Whether reading a field reuses its current value if possible. If false, reading always creates a new value.</summary>
    internal bool ReadsIntoExisting { get; set; }

    internal DtdTypeFlags Flags { get; set; }

    public bool IsPrimitive
    {
        get => HasFlag(DtdTypeFlags.Primitive);
        set => SetFlag(DtdTypeFlags.Primitive, value);
    }

    public bool IsGeneric
    {
        get => HasFlag(DtdTypeFlags.Generic);
        set => SetFlag(DtdTypeFlags.Generic, value);
    }

    public bool IsGenericDefinition
    {
        get => HasFlag(DtdTypeFlags.GenericDefinition);
        set => SetFlag(DtdTypeFlags.GenericDefinition, value);
    }

    public bool IsValueType
    {
        get => HasFlag(DtdTypeFlags.ValueType);
        set => SetFlag(DtdTypeFlags.ValueType, value);
    }

    public bool IsEnum
    {
        get => HasFlag(DtdTypeFlags.Enum);
        set => SetFlag(DtdTypeFlags.Enum, value);
    }

    public bool IsString
    {
        get => HasFlag(DtdTypeFlags.String);
        set => SetFlag(DtdTypeFlags.String, value);
    }

    public bool IsGenericParameter => HasFlag(DtdTypeFlags.GenericParameter);
    public bool IsInterface => HasFlag(DtdTypeFlags.Interface);
    public bool IsSerializable => HasFlag(DtdTypeFlags.Serializable);

    /// <summary>Whether values are stored as references, with each instance only once.</summary>
    public bool IsReferencable => !HasFlag(DtdTypeFlags.ValueType | DtdTypeFlags.Enum | DtdTypeFlags.String);

    public bool IsCollection => BindName is DtdBinder.ListName or DtdBinder.DictionaryName;

    /// <summary>The name with its type arguments, for messages.</summary>
    public string TypeName => SubTypes.Count == 0 ? Name : $"{Name}<{string.Join(", ", SubTypes.Select(type => type.TypeName))}>";

    public bool HasFlag(DtdTypeFlags flag) => (Flags & flag) != 0;

    public void SetFlag(DtdTypeFlags flag, bool on) => Flags = on ? Flags | flag : Flags & ~flag;
}

/// <summary>A stored field, with the runtime field of the same name and type.</summary>
public sealed class DtdField
{
    public string Name { get; internal set; } = "";
    public FieldInfo? BindData { get; internal set; }
    internal DtdType Type { get; set; } = null!;

    /// <summary>For a member of an enumeration, its value. Otherwise 0.</summary>
    internal int DefaultValue { get; set; }
    internal int _attributes;
    internal DtdWriteField _writer = null!;
    internal DtdReadField _reader = null!;
}
