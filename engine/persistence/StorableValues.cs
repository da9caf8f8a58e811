/*
 * Copies, writes and reads nested storable classes and structs, and references to engine objects.
 * Classes and structs pass the start of their field data to StoredType, ObjectWriter.WriteFields
 * or ObjectReader.ReadFields, so their fields follow the same rules as those of the enclosing
 * object, to any depth. Class instances also get their BeforeStore and AfterLoad hooks called
 * here. An ObjectReference stores an address instead of contents.
 */
using System.Runtime.CompilerServices;
using System.Text.Json;

namespace Engine;

/// <summary>A plain object with a single owner. Loading and copying always create a new instance.</summary>
internal sealed class StorableClass<T> : StoredValue<T?>
    where T : class
{
    protected override void Copy(ref T? source, ref T? target)
    {
        if (source is null)
        {
            target = null;
            return;
        }
        (source as IBeforeStore)?.BeforeStore();
        // The actual type counts, so a derived object in a field of its base type keeps its
        // additional fields.
        StoredType type = StoredType.Of(source.GetType());
        var copy = (T)type.Create();
        type.Copy(source, copy);
        (copy as IAfterLoad)?.AfterLoad();
        // The target is replaced only once the copy is filled and its hook has run.
        target = copy;
    }

    protected override void Write(T? value, ObjectWriter writer)
    {
        if (value is null)
        {
            writer.Json.WriteNullValue();
            return;
        }
        (value as IBeforeStore)?.BeforeStore();
        writer.Json.WriteStartObject();
        // Read assumes the declared type if this key is absent.
        if (value.GetType() != typeof(T))
            writer.Json.WriteString(StoredKeys.Type, StoredTypes.NameOf(value.GetType()));
        StoredType type = StoredType.Of(value.GetType());
        writer.WriteFields(type, ref StoredType.GetFieldData(value));
        writer.Json.WriteEndObject();
    }

    protected override T? Read(JsonElement stored, ObjectReader reader)
    {
        if (stored.ValueKind is JsonValueKind.Null)
            return null;
        Type? type = typeof(T);
        if (stored.TryGetProperty(StoredKeys.Type, out JsonElement name))
        {
            type = StoredTypes.Find(name.GetString()!);
            if (type is null || !type.IsAssignableTo(typeof(T)))
                throw new FormatException($"there is no {typeof(T).Name} of the type {name}");
        }
        StoredType description = StoredType.Of(type);
        // The constructor supplies the values of fields that WriteFields omitted as defaults.
        var value = (T)description.Create();
        reader.ReadFields(description, ref StoredType.GetFieldData(value), stored);
        (value as IAfterLoad)?.AfterLoad();
        return value;
    }
}

internal sealed class StorableStruct<T> : StoredValue<T>
    where T : struct
{
    public override bool IsPlain => !RuntimeHelpers.IsReferenceOrContainsReferences<T>();

    protected override void Copy(ref T source, ref T target)
    {
        // A plain struct is copied whole, including fields that aren't authored. Otherwise only
        // authored fields are copied, and the rest of the target stays as it is.
        if (IsPlain)
            target = source;
        else
            StoredType.Of(typeof(T)).Copy(ref Unsafe.As<T, byte>(ref source), ref Unsafe.As<T, byte>(ref target));
    }

    protected override void Write(T value, ObjectWriter writer)
    {
        writer.Json.WriteStartObject();
        writer.WriteFields(StoredType.Of(typeof(T)), ref Unsafe.As<T, byte>(ref value));
        writer.Json.WriteEndObject();
    }

    protected override T Read(JsonElement stored, ObjectReader reader)
    {
        T value = default;
        reader.ReadFields(StoredType.Of(typeof(T)), ref Unsafe.As<T, byte>(ref value), stored);
        return value;
    }
}

/// <summary>A reference to a scene object, component or asset. References within a copied tree refer to the copies.</summary>
internal sealed class ObjectReference(Type type) : StoredValue<EngineObject?>
{
    /// <summary>
    /// An object outside the copied tree has no pending copy, so the original and the copy both
    /// refer to it.
    /// </summary>
    protected override void Copy(ref EngineObject? source, ref EngineObject? target) =>
        target = source is null ? null : source.PendingCopy ?? source;

    protected override void Write(EngineObject? value, ObjectWriter writer) => writer.WriteReference(value);

    protected override EngineObject? Read(JsonElement stored, ObjectReader reader) =>
        stored.ValueKind is JsonValueKind.Null ? null : reader.Resolve(stored.GetString()!, type);
}
