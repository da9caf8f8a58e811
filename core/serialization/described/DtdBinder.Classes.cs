/*
 * Supplies the methods that write, read and skip the body of a class or structure: field values
 * only, level by level along ParentType. Nothing in the body marks where a level starts, so the
 * three must visit levels and fields in the same order. The stored version selects that order when
 * a method is requested, so it has to be known by then.
 */
using System.Runtime.CompilerServices;

namespace Zorvik.Common;

/// <summary>Encodes the program's own classes and structures, including the stored fields of their base classes.</summary>
public abstract partial class DtdBinder
{
    /// <summary>Up to this version, the fields of base classes are stored before the type's own fields.</summary>
    private const int ParentsFirstVersion = 1;

    public virtual DtdWriteInstance GetClassWriter(bool hasParent) =>
        static (writer, type, data) =>
        {
            for (DtdType? level = type; level is not null; level = level.ParentType)
            {
                foreach (DtdField field in level.Fields)
                    field._writer(writer, field, data!);
            }
        };

    public virtual DtdReadInstance GetClassReader(bool hasParent)
    {
        // If B derives from A, version 1 data holds A's fields and then B's, while later data
        // holds B's first. Without a parent both orders are the same.
        if (hasParent && Serializer.Version <= ParentsFirstVersion)
            return ReadParentsFirst;
        return (reader, type, ref data) =>
        {
            for (DtdType? level = type; level is not null; level = level.ParentType)
                ReadFields(reader, level, data!);
        };
    }

    internal DtdSkipInstance GetClassSkiper(bool hasParent)
    {
        if (hasParent && Serializer.Version <= ParentsFirstVersion)
            return SkipParentsFirst;
        return (reader, type) =>
        {
            for (DtdType? level = type; level is not null; level = level.ParentType)
                SkipFields(reader, level);
        };
    }

    private void ReadParentsFirst(Serialization.BinaryReader reader, DtdType type, ref object? data)
    {
        // Recursing before reading makes the topmost ancestor come first.
        if (type.ParentType is not null)
            ReadParentsFirst(reader, type.ParentType, ref data);
        ReadFields(reader, type, data!);
    }

    private void SkipParentsFirst(Serialization.BinaryReader reader, DtdType type)
    {
        if (type.ParentType is not null)
            SkipParentsFirst(reader, type.ParentType);
        SkipFields(reader, type);
    }

    /// <summary>
    /// Fields are set through the object reference, so even a boxed structure changes in place and
    /// callers needn't assign it again.
    /// </summary>
    private void ReadFields(Serialization.BinaryReader reader, DtdType level, object data)
    {
        // Nested values recurse through here. This check throws an exception that can be caught,
        // whereas a real stack overflow would end the process.
        RuntimeHelpers.EnsureSufficientExecutionStack();
        Serializer.CountBody();
        foreach (DtdField field in level.Fields)
            field._reader(reader, field, data);
    }

    private void SkipFields(Serialization.BinaryReader reader, DtdType level)
    {
        RuntimeHelpers.EnsureSufficientExecutionStack();
        Serializer.CountBody();
        // There is no container here, so the field type's own skipper is used. For references it
        // still registers the instance, which keeps later indexes valid.
        foreach (DtdField field in level.Fields)
            field.Type.SkiperReference(reader, field.Type);
    }
}
