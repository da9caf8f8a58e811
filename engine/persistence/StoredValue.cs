using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>How the values of one type are copied, written and read. Values are passed by the place where they lie.</summary>
internal abstract class StoredValue
{
    private static readonly ConcurrentDictionary<Type, StoredValue?> _known = new();

    /// <summary>The way to store a type, or null when it can't be stored.</summary>
    public static StoredValue? Of(Type type) => _known.GetOrAdd(type, Choose);

    /// <summary>A copy is the same bits: no part of the value is shared with the original.</summary>
    public virtual bool IsPlain => false;

    public abstract void Copy(ref byte source, ref byte target);

    private static StoredValue? Choose(Type type)
    {
        if (type.IsEnum || type.IsPrimitive || type == typeof(string)) return Make(typeof(PlainValue<>), type);
        if (typeof(EngineObject).IsAssignableFrom(type)) return new ObjectReference();
        if (type == typeof(AnimationCurve)) return new CurveValue();
        if (type.IsArray) return type.GetArrayRank() == 1 ? MakeFor(typeof(ArrayValue<>), type.GetElementType()!) : null;
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>)) return MakeFor(typeof(ListValue<>), type.GetGenericArguments()[0]);
        if (type.IsDefined(typeof(StorableAttribute), inherit: true)) return Make(type.IsValueType ? typeof(StorableStruct<>) : typeof(StorableClass<>), type);
        return type.IsValueType && type.Assembly == typeof(StoredValue).Assembly && !type.IsGenericType ? Make(typeof(PlainValue<>), type) : null;
    }

    private static StoredValue? MakeFor(Type kind, Type element) => Of(element) is null ? null : Make(kind, element);

    private static StoredValue Make(Type kind, Type of) => (StoredValue)Activator.CreateInstance(kind.MakeGenericType(of))!;
}

/// <summary>The same with the type known.</summary>
internal abstract class StoredValue<T> : StoredValue
{
    protected abstract void Copy(ref T source, ref T target);

    public sealed override void Copy(ref byte source, ref byte target) => Copy(ref Unsafe.As<byte, T>(ref source), ref Unsafe.As<byte, T>(ref target));
}

/// <summary>Numbers, texts, enumerations and the engine's value types.</summary>
internal sealed class PlainValue<T> : StoredValue<T>
{
    public override bool IsPlain => true;

    protected override void Copy(ref T source, ref T target) => target = source;
}

internal sealed class CurveValue : StoredValue<AnimationCurve?>
{
    protected override void Copy(ref AnimationCurve? source, ref AnimationCurve? target) =>
        target = source is null ? null : new AnimationCurve(source.Keys) { PreWrapMode = source.PreWrapMode, PostWrapMode = source.PostWrapMode };
}
