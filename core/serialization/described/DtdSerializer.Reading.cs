using System.Reflection;
using BinaryReader = Zorvik.Serialization.BinaryReader;

namespace Zorvik.Common;

/// <summary>Reads data that can come from servers and other players. Damaged or malicious data must lead to an exception, not to a crash.</summary>
public partial class DtdSerializer
{
    private const int MinTypeBytes = 13 * sizeof(int);
    private const int MinFieldBytes = 4 * sizeof(int);
    private const int MinInstanceBytes = 2 * sizeof(int) + 1;

    /// <summary>Up to this version, lists of bytes and of 4D vectors are read like all other lists.</summary>
    private const int LastGeneralListVersion = 3;

    /// <summary>
    /// Maximum number of bodies per byte of data. A body contains the fields that one class declares, so an object has one for its class and one for
    /// each base class. A body without fields takes no bytes.
    /// </summary>
    private const int BodiesPerByte = 4;
    private const int ExtraBodies = 1 << 16;

    // The maximum memory for objects: a multiple of the data's length, plus a constant for small data.
    private const int MemoryPerByte = 48;
    private const int ExtraMemory = 64 * 1024 * 1024;

    private const int BodiesBetweenMemoryChecks = 1024;

    private long _bodiesLeft;
    private long _maxAllocated;

    /// <summary>Reads an object graph. Throws an <see cref="InvalidDataException"/> for any invalid data.</summary>
    /// <param name="instance">The object to read into, or null. Returns the root.</param>
    public void Deserialize(System.IO.BinaryReader reader, ref object? instance)
    {
        try
        {
            Read(reader, ref instance);
        }
        catch (Exception error) when (error is not (InvalidDataException or OutOfMemoryException))
        {
            throw new InvalidDataException($"The data is invalid: {error.Message}", error);
        }
    }

    private void Read(System.IO.BinaryReader reader, ref object? instance)
    {
        if (instance is not null)
            DtdTypeRegistry.Allow(instance.GetType());
        BinaryReader content = reader as BinaryReader ?? new BinaryReader(reader.BaseStream);
        _bodiesLeft = content.BytesLeft * BodiesPerByte + ExtraBodies;
        _maxAllocated = GC.GetAllocatedBytesForCurrentThread() + content.BytesLeft * MemoryPerByte + ExtraMemory;
        _binder.ClearReferences();

        _version = content.ReadInt32();
        ReadStrings(content);
        ReadTypes(content);
        BindTypes();
        ReadObject(content, ref instance);
        _binder.ReadReferences(content);
        foreach (DtdType type in _types)
            type.Instances.Clear();
    }

    /// <summary>Limits the number of bodies. Otherwise, damaged data with many empty bodies would take forever to read.</summary>
    internal void CountBody()
    {
        _bodiesLeft--;
        if (_bodiesLeft < 0)
            throw new InvalidDataException("The data claims more objects than it can contain");
        if (_bodiesLeft % BodiesBetweenMemoryChecks == 0)
            CheckMemory();
    }

    private void CheckMemory()
    {
        if (GC.GetAllocatedBytesForCurrentThread() > _maxAllocated)
            throw new InvalidDataException("Reading the data takes too much memory for its size");
    }

    private void ReadStrings(BinaryReader reader)
    {
        _strings.Clear();
        _stringsToIndex.Clear();
        int count = reader.CheckCount(reader.ReadInt32(), leastBytesEach: 1);
        for (int i = 0; i < count; i++)
            _strings.Add(reader.ReadString());
    }

    private void ReadTypes(BinaryReader reader)
    {
        _types.Clear();
        _bindTypesToDtdTypes.Clear();
        _hasStoredTypes = true;
        int count = reader.CheckCount(reader.ReadInt32(), MinTypeBytes);
        for (int i = 0; i < count; i++)
            _types.Add(new DtdType { Index = i });

        DtdType? bytes = null;
        DtdType? vectors = null;
        foreach (DtdType type in _types)
        {
            ReadType(reader, type);
            if (type.Name == "Byte")
                bytes = type;
            if (type.Name == "Vector4")
                vectors = type;
        }
        CheckParents();
        if (_version > LastGeneralListVersion)
            return;
        foreach (DtdType type in _types)
        {
            DtdType? item = type.BindName switch
            {
                "List<byte>" => bytes,
                "List<Vector4>" => vectors,
                _ => null,
            };
            if (item is null)
                continue;
            type.BindName = type.Name = DtdBinder.ListName;
            type.SubTypes.Clear();
            type.SubTypes.Add(item);
        }
    }

    private void ReadType(BinaryReader reader, DtdType type)
    {
        type.Flags = (DtdTypeFlags)reader.ReadInt32();
        type.BindName = ReadString(reader);
        type.Name = ReadString(reader);
        type.NameSpace = ReadString(reader);
        type.Assembly = ReadString(reader);
        type._enclosingType = ReadOptionalType(reader);
        type.ParentType = ReadOptionalType(reader);
        type._genericDefinition = ReadOptionalType(reader);
        ReadIndexes(reader, type._interfaces);
        type._attributes = reader.ReadInt32();
        ReadIndexes(reader, type.SubTypes);
        int fieldCount = reader.CheckCount(reader.ReadInt32(), MinFieldBytes);
        for (int i = 0; i < fieldCount; i++)
        {
            type.Fields.Add(
                new DtdField
                {
                    Name = ReadString(reader),
                    Type = _types[reader.ReadInt32()],
                    DefaultValue = reader.ReadInt32(),
                    _attributes = reader.ReadInt32(),
                }
            );
        }
        reader.CheckCount(reader.ReadInt32(), MinInstanceBytes);
    }

    private DtdType? ReadOptionalType(BinaryReader reader) => reader.ReadInt32() is >= 0 and var index ? _types[index] : null;

    private void ReadIndexes(BinaryReader reader, List<DtdType> types)
    {
        int count = reader.CheckCount(reader.ReadInt32(), sizeof(int));
        for (int i = 0; i < count; i++)
            types.Add(_types[reader.ReadInt32()]);
    }

    /// <summary>Throws if a type is its own ancestor.</summary>
    private void CheckParents()
    {
        var walks = new int[_types.Count];
        for (int i = 0; i < walks.Length; i++)
        {
            for (DtdType? type = _types[i]; type is not null && walks[type.Index] != i + 1; type = type.ParentType)
            {
                if (walks[type.Index] != 0)
                    break;
                walks[type.Index] = i + 1;
                if (type.ParentType is { } parent && walks[parent.Index] == i + 1)
                    throw new InvalidDataException($"{type.Name} is its own ancestor");
            }
        }
    }

    /// <summary>Finds the runtime types for the stored names first, and then the methods to read or skip their values.</summary>
    private void BindTypes()
    {
        foreach (DtdType type in _types)
        {
            type.BindData = _binder.GetBindTypeByFullName(type);
            CheckMemory();
            if (type.BindData is not null)
                _bindTypesToDtdTypes.Add(type.BindData, type);
        }
        foreach (DtdType type in _types)
            BindType(type);
        _binder.BindingIsFinish();
    }

    private void BindType(DtdType type)
    {
        DtdType? builtIn = _binder.FindDtdTypeByName(type.BindName);
        bool isBound = type.BindData is not null;
        bool hasParent = type.ParentType is not null;
        if (isBound)
            type._instanceCreator = _binder.GetInstanceCreator(type);

        type._skiper = builtIn?._skiper ?? _binder.GetClassSkiper(hasParent);
        type._reader = isBound ? builtIn?._reader ?? _binder.GetClassReader(hasParent) : SkipBody;
        type.ReadsIntoExisting = builtIn is null || type.IsReferencable;
        BindFields(type, isBound && builtIn is null);

        type.SkiperReference = type.IsReferencable ? _binder.GetReferenceSkiper(type) : type._skiper;
        if (type.IsReferencable)
        {
            type.ReaderReference = isBound ? _binder.GetReferenceReader(type) : SkipValue;
        }
        else
        {
            type.ReaderReference =
                isBound && !type.BindData!.IsValueType && type.BindData != typeof(string) ? ReadFormerStruct : type._reader;
        }
    }

    /// <summary>
    /// Reads an object that is stored without a reference, for example because its class was still a structure when the data was written.
    /// </summary>
    private static void ReadFormerStruct(BinaryReader reader, DtdType type, ref object? data)
    {
        data ??= type._instanceCreator!(type);
        type._reader(reader, type, ref data);
    }

    private static void SkipBody(BinaryReader reader, DtdType type, ref object? data)
    {
        type._skiper(reader, type);
        data = null;
    }

    private static void SkipValue(BinaryReader reader, DtdType type, ref object? data)
    {
        type.SkiperReference(reader, type);
        data = null;
    }

    private void BindFields(DtdType type, bool isRead)
    {
        foreach (DtdField field in type.Fields)
        {
            if (isRead && field.Type.BindData is not null)
                field.BindData = BindFieldByNameAndType(type.BindData!, field);
            bool hasField = field.BindData is not null && _binder.IsSerializable(field, read: true);
            field._reader = hasField ? _binder.GetFieldReader() : _binder.GetFieldSkiper();
        }
    }

    /// <summary>Returns the field with the stored name and type. Also searches the base types.</summary>
    private FieldInfo? BindFieldByNameAndType(Type container, DtdField field)
    {
        for (Type? level = container; level is not null; level = _binder.GetParentType(level))
        {
            foreach (FieldInfo candidate in _binder.GetFields(level))
            {
                _binder.GetField(level, candidate, out Type fieldType, out string name, out _);
                if (name == field.Name && fieldType == field.Type.BindData)
                    return candidate;
            }
        }
        return null;
    }

    private void ReadObject(BinaryReader reader, ref object? instance)
    {
        int index = reader.ReadInt32();
        if (index < 0)
        {
            instance = null;
            return;
        }
        DtdType type = _types[index];
        if (type.BindData is not null)
        {
            type.ReaderReference(reader, type, ref instance);
        }
        else
        {
            type.SkiperReference(reader, type);
            instance = null;
        }
    }
}
