/*
 * Turns an object into a stream made of the version, a table of texts, the type descriptions and
 * the object's data. Serialize resets the state and lets WriteObject encode the data. WriteObject
 * fetches descriptions with GetDtdType, which creates missing ones by recursion through parents,
 * interfaces, type arguments and fields. WriteTypes then encodes _types and fills _strings on the
 * way. Types and texts are stored as positions in these two lists, so neither list may be
 * reordered during a write. The binder supplies the facts about runtime types and the methods that
 * write values.
 */
using System.Reflection;
using BinaryWriter = Zorvik.Serialization.BinaryWriter;

namespace Zorvik.Common;

/// <summary>Writes the objects to memory first, because the types and texts that are stored before them aren't known yet.</summary>
public partial class DtdSerializer
{
    /// <summary>
    /// True while _types holds descriptions that came from stored data, which must not be mixed
    /// with those created here from the runtime types.
    /// </summary>
    private bool _hasStoredTypes;

    public void Serialize(System.IO.BinaryWriter writer, object? data)
    {
        StartWriting(data);
        using var objects = new MemoryStream();
        using var types = new MemoryStream();
        WriteObject(new BinaryWriter(objects), data);
        // Must run after WriteObject, which adds types and counts instances, and before the texts
        // are written, because it adds names to _strings.
        WriteTypes(new BinaryWriter(types));

        writer.Write(_version);
        writer.Write(_strings.Count);
        foreach (string text in _strings)
            writer.Write(text);
        _strings.Clear();
        _stringsToIndex.Clear();
        // GetBuffer returns the whole internal array, which can be longer than the data, so the
        // length must be passed. The array isn't copied, unlike with ToArray.
        writer.Write(types.GetBuffer(), 0, (int)types.Length);
        writer.Write(objects.GetBuffer(), 0, (int)objects.Length);
    }

    /// <summary>
    /// Prepares the serializer for writing another object. Forgets types that were read from stored data, because the classes may have changed since.
    /// </summary>
    private void StartWriting(object? data)
    {
        if (data is not null)
            DtdTypeRegistry.Allow(data.GetType());
        // Otherwise the descriptions stay for reuse, so a later call also writes the types that
        // earlier calls registered.
        if (_hasStoredTypes)
        {
            _types.Clear();
            _bindTypesToDtdTypes.Clear();
            _hasStoredTypes = false;
        }
        _version = CurrentVersion;
        // The list and its index must be emptied together. A text left in the index alone would be
        // written as a position that the new list doesn't have.
        _strings.Clear();
        _stringsToIndex.Clear();
        _binder.ClearReferences();
        ClearInstances();
    }

    /// <summary>
    /// Uses the runtime type of the root, not the declared one, and stores its index before the
    /// value. A null root consists of only -1, which can't be confused with an index because those
    /// start at 0.
    /// </summary>
    private void WriteObject(BinaryWriter writer, object? data)
    {
        if (data is null)
        {
            writer.Write(-1);
            return;
        }
        DtdType type = GetDtdType(data.GetType());
        writer.Write(type.Index);
        type.WriterReference(writer, type, data);
        _binder.WriteReferences(writer);
    }

    /// <summary>
    /// Refers to other types by index, with -1 for none. An index may point forward: if a class has
    /// index 0 and its parent was registered next, the class stores 1 before the parent is
    /// described. The loop must not register types, because the count is already written and
    /// changing the list would break the enumeration.
    /// </summary>
    private void WriteTypes(BinaryWriter writer)
    {
        writer.Write(_types.Count);
        foreach (DtdType type in _types)
        {
            writer.Write((int)type.Flags);
            WriteString(writer, type.BindName);
            WriteString(writer, type.Name);
            WriteString(writer, type.NameSpace);
            WriteString(writer, type.Assembly);
            writer.Write(type._enclosingType?.Index ?? -1);
            writer.Write(type.ParentType?.Index ?? -1);
            writer.Write(type._genericDefinition?.Index ?? -1);
            WriteIndexes(writer, type._interfaces);
            writer.Write(0);
            WriteIndexes(writer, type.SubTypes);
            writer.Write(type.Fields.Count);
            foreach (DtdField field in type.Fields)
            {
                WriteString(writer, field.Name);
                writer.Write(field.Type.Index);
                writer.Write(field.DefaultValue);
                writer.Write(0);
            }
            // The count is only complete after all objects are written. The map is emptied
            // afterwards, so that it doesn't keep the written objects alive.
            writer.Write(type._instancesToIndex.Count);
            _binder.CheckComposeTypeName(type);
            type._instancesToIndex.Clear();
        }
    }

    private static void WriteIndexes(BinaryWriter writer, List<DtdType> types)
    {
        writer.Write(types.Count);
        foreach (DtdType type in types)
            writer.Write(type.Index);
    }

    /// <summary>Returns the description of a runtime type. Creates it on first use.</summary>
    public DtdType GetDtdType(Type type) => _bindTypesToDtdTypes.TryGetValue(type, out DtdType? dtdType) ? dtdType : CreateDtdType(type);

    /// <summary>Creates and registers the description of a runtime type. Registers it first, because types can refer to each other.</summary>
    private DtdType CreateDtdType(Type live)
    {
        var type = new DtdType
        {
            BindData = live,
            Flags = _binder.GetFlags(live),
            Index = _types.Count,
        };
        // Must happen before any further GetDtdType call, so that Index equals the position in
        // _types. For a first class Node with a field of type Node, AddField then finds index 0
        // instead of recursing without end.
        _bindTypesToDtdTypes.Add(live, type);
        _types.Add(type);

        if (type.IsGeneric)
            type._genericDefinition = GetDtdType(_binder.GetGenericDefinition(live));
        if (_binder.GetParentType(live) is { } parent)
            type.ParentType = GetDtdType(parent);
        foreach (Type contract in _binder.GetInterfaces(live))
            type._interfaces.Add(GetDtdType(contract));
        _binder.DecomposeTypeName(live, out string name, out string nameSpace, out Type? enclosing, out string assembly);
        type.Name = name;
        type.NameSpace = nameSpace;
        type.Assembly = assembly;
        if (enclosing is not null)
            type._enclosingType = GetDtdType(enclosing);
        foreach (Type sub in _binder.GetSubTypes(live))
            type.SubTypes.Add(GetDtdType(sub));

        // A built-in type lends its name and writer. Other types use their own name and the
        // general class writer.
        DtdType? builtIn = _binder.FindType(live);
        type.BindName = builtIn?.BindName ?? name;
        type._writer = builtIn?._writer ?? _binder.GetClassWriter(type.ParentType is not null);
        // Value types, enums and strings are written in place, all others through the binder's
        // reference writer.
        type.WriterReference = type.IsReferencable ? _binder.GetReferenceWriter(type) : type._writer;

        foreach (FieldInfo field in _binder.GetFields(live))
            AddField(type, live, field);
        if (builtIn is null)
            LogUnserializableType(type);
        return type;
    }

    private void AddField(DtdType type, Type live, FieldInfo liveField)
    {
        _binder.GetField(live, liveField, out Type fieldType, out string name, out int defaultValue);
        var field = new DtdField
        {
            Name = name,
            DefaultValue = defaultValue,
            BindData = liveField,
        };
        // Type isn't set yet at this point, so the binder has to decide without it.
        if (!_binder.IsSerializable(field, read: false))
            return;
        // Returns before GetDtdType, so the unsupported field type isn't registered through this
        // field, and the rest of the class is still written.
        if (fieldType.IsArray || Nullable.GetUnderlyingType(fieldType) is not null)
        {
            DtdTools.LogError($"Dtd array not supported (parent = {live.FullName} field = {name}");
            return;
        }
        field.Type = GetDtdType(fieldType);
        field._writer = _binder.GetFieldWriter();
        type.Fields.Add(field);
    }

    private static void LogUnserializableType(DtdType type)
    {
        // HasFlag is true if at least one of the given flags is set, so this requires that all
        // three are missing.
        bool isPlainClass = !type.HasFlag(DtdTypeFlags.Interface | DtdTypeFlags.GenericParameter | DtdTypeFlags.GenericDefinition);
        if (type.Fields.Count == 0 && isPlainClass && type.ParentType is null && !IsSystem(type) && type.IsSerializable)
            DtdTools.LogError($"Class {type.Name} ({type.TypeName})has no fields to serialize");
        if (Nullable.GetUnderlyingType(type.BindData!) is not null)
            DtdTools.LogError($"Dtd nullable not supported: values of {type.TypeName} are lost");
        if (type.ParentType is { IsCollection: true })
            DtdTools.LogError($"Class {type.Name} ({type.TypeName}), it's forbidden to inherit the collections");
    }
}
