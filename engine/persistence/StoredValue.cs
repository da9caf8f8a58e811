using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json;

namespace Engine;

/// <summary>Copies, writes and reads the values of one type. Values are passed by reference.</summary>
internal abstract class StoredValue
{
    private static readonly ConcurrentDictionary<Type, StoredValue?> _cache = new();

    /// <summary>Returns the handler for a type, or null if the type can't be stored.</summary>
    public static StoredValue? Of(Type type) => _cache.GetOrAdd(type, Choose);

    /// <summary>Whether a bit-by-bit copy of a value is enough, as for numbers and strings.</summary>
    public virtual bool IsPlain => false;

    public abstract void Copy(ref byte source, ref byte target);

    public abstract void Write(ref byte value, ObjectWriter writer);

    /// <summary>Reads a value. If the stored value has another type, throws and leaves the target unchanged.</summary>
    public abstract void Read(ref byte target, JsonElement stored, ObjectReader reader);

    private static StoredValue? Choose(Type type)
    {
        if (type == typeof(string))
            return new TextValue();
        if (type.IsEnum)
            return Make(typeof(EnumValue<>), type);
        if (type.IsPrimitive)
            return Make(typeof(NumberValue<>), type);
        if (typeof(EngineObject).IsAssignableFrom(type))
            return new ObjectReference(type);
        if (type == typeof(AnimationCurve))
            return new CurveValue();
        if (type == typeof(Keyframe))
            return new KeyframeValue();
        if (type.IsArray)
            return type.IsSZArray ? MakeFor(typeof(ArrayValue<>), type.GetElementType()!) : null;
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>))
            return MakeFor(typeof(ListValue<>), type.GetGenericArguments()[0]);
        if (type.IsDefined(typeof(StorableAttribute), inherit: true))
            return Make(type.IsValueType ? typeof(StorableStruct<>) : typeof(StorableClass<>), type);
        if (type == typeof(Color32))
            return new ByteColorValue();
        return HoldsOnlyFloats(type) ? Make(typeof(FloatsValue<>), type) : null;
    }

    private static StoredValue? MakeFor(Type kind, Type element) => Of(element) is null ? null : Make(kind, element);

    private static StoredValue Make(Type kind, Type of) => (StoredValue)Activator.CreateInstance(kind.MakeGenericType(of))!;

    private static bool HoldsOnlyFloats(Type type) =>
        type.IsValueType
        && !type.IsPrimitive
        && type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
            .All(static field => field.FieldType == typeof(float) || HoldsOnlyFloats(field.FieldType));
}

/// <summary>Stores and loads values of one type.</summary>
internal abstract class StoredValue<T> : StoredValue
{
    protected abstract void Copy(ref T source, ref T target);
    protected abstract void Write(T value, ObjectWriter writer);
    protected abstract T Read(JsonElement stored, ObjectReader reader);

    public sealed override void Copy(ref byte source, ref byte target) =>
        Copy(ref Unsafe.As<byte, T>(ref source), ref Unsafe.As<byte, T>(ref target));

    public sealed override void Write(ref byte value, ObjectWriter writer) => Write(Unsafe.As<byte, T>(ref value), writer);

    public sealed override void Read(ref byte target, JsonElement stored, ObjectReader reader) =>
        Unsafe.As<byte, T>(ref target) = Read(stored, reader);
}
