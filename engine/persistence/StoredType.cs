using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.CompilerServices;
using System.Text;

namespace Engine;

/// <summary>An authored field: its offset in the object, and how its value is copied and stored.</summary>
internal sealed record StoredField(string Name, nint Offset, StoredValue Value, FieldInfo Field)
{
    public readonly byte[] Utf8Name = Encoding.UTF8.GetBytes(Name);
    private bool? _isOptional;

    /// <summary>Only the content build needs this, so it is determined on first use.</summary>
    public bool IsOptional => _isOptional ??= Field.GetCustomAttribute<AuthoredAttribute>()!.IsOptional(Field);
}

/// <summary>The authored fields of a type, base classes first. Used for copying, storing and loading.</summary>
internal sealed class StoredType
{
    private static readonly ConcurrentDictionary<Type, StoredType> _cache = new();

    public readonly Type Type;
    public readonly StoredField[] Fields;
    public readonly bool HasBeforeStoreHook;
    public readonly bool HasAfterLoadHook;

    private StoredType(Type type)
    {
        Type = type;
        HasBeforeStoreHook = typeof(IBeforeStore).IsAssignableFrom(type);
        HasAfterLoadHook = typeof(IAfterLoad).IsAssignableFrom(type);
        List<FieldInfo> fields = AuthoredFields(type);
        nint[] offsets = Measure(type, fields);
        Fields = new StoredField[fields.Count];
        var names = new HashSet<string>();
        for (int i = 0; i < Fields.Length; i++)
        {
            FieldInfo field = fields[i];
            // A class and its base class may each have a private field with the same name.
            string name = names.Add(field.Name) ? field.Name : $"{field.DeclaringType!.Name}.{field.Name}";
            StoredValue value = StoredValue.Of(field.FieldType)
                ?? throw new NotSupportedException(
                    $"{field.DeclaringType}.{field.Name} is authored, but a {field.FieldType} can't be stored"
                );
            Fields[i] = new StoredField(name, offsets[i], value, field);
        }
    }

    public static StoredType Of(Type type) =>
        _cache.TryGetValue(type, out StoredType? cached) ? cached : _cache.GetOrAdd(type, static key => new StoredType(key));

    public object Create() => Activator.CreateInstance(Type, nonPublic: true)!;

    /// <summary>Copies all authored fields from one object of this type to another.</summary>
    public void Copy(object source, object target) => Copy(ref GetFieldData(source), ref GetFieldData(target));

    public void Copy(ref byte source, ref byte target)
    {
        foreach (StoredField field in Fields)
            field.Value.Copy(ref Unsafe.AddByteOffset(ref source, field.Offset), ref Unsafe.AddByteOffset(ref target, field.Offset));
    }

    /// <summary>Returns the start of an object's fields, to which the field offsets are relative.</summary>
    public static ref byte GetFieldData(object instance) => ref Unsafe.As<RawObject>(instance).First;

    private static List<FieldInfo> AuthoredFields(Type type)
    {
        var found = new List<FieldInfo>();
        for (Type? level = type; level is not null && level != typeof(object); level = level.BaseType)
        {
            found.InsertRange(
                0,
                level
                    .GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
                    .Where(static field => field.IsDefined(typeof(AuthoredAttribute), inherit: false))
            );
        }
        return found;
    }

    /// <summary>
    /// Determines the offset of each field. Only the runtime knows the layout, so generated code measures the offsets on a sample object.
    /// </summary>
    private static nint[] Measure(Type type, List<FieldInfo> fields)
    {
        var offsets = new nint[fields.Count];
        if (offsets.Length == 0)
            return offsets;
        var method = new DynamicMethod(
            $"Measure{type.Name}",
            null,
            [typeof(object), typeof(nint[])],
            typeof(StoredType).Module,
            skipVisibility: true
        );
        ILGenerator il = method.GetILGenerator();
        FieldInfo first = typeof(RawObject).GetField(nameof(RawObject.First))!;
        for (int i = 0; i < offsets.Length; i++)
        {
            il.Emit(OpCodes.Ldarg_1);
            il.Emit(OpCodes.Ldc_I4, i);
            il.Emit(OpCodes.Ldarg_0);
            if (type.IsValueType)
                il.Emit(OpCodes.Unbox, type);
            il.Emit(OpCodes.Ldflda, fields[i]);
            il.Emit(OpCodes.Ldarg_0);
            il.Emit(OpCodes.Ldflda, first);
            il.Emit(OpCodes.Sub);
            il.Emit(OpCodes.Stelem_I);
        }
        il.Emit(OpCodes.Ret);
        object sample = RuntimeHelpers.GetUninitializedObject(type);
        GC.SuppressFinalize(sample);
        method.CreateDelegate<Action<object, nint[]>>()(sample, offsets);
        return offsets;
    }

    /// <summary>Gives access to the first byte of any object's fields.</summary>
    private sealed class RawObject
    {
        public byte First;
    }
}
