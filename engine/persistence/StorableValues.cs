using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>A plain object that belongs to its holder. Two holders never share one after loading or copying.</summary>
internal sealed class StorableClass<T> : StoredValue<T?> where T : class
{
    protected override void Copy(ref T? source, ref T? target)
    {
        if (source is null)
        {
            target = null;
            return;
        }
        (source as IBeforeStore)?.BeforeStore();
        StoredType type = StoredType.Of(source.GetType());
        var copy = (T)type.Create();
        type.Copy(source, copy);
        (copy as IAfterLoad)?.AfterLoad();
        target = copy;
    }
}

internal sealed class StorableStruct<T> : StoredValue<T> where T : struct
{
    public override bool IsPlain => !RuntimeHelpers.IsReferenceOrContainsReferences<T>();

    protected override void Copy(ref T source, ref T target)
    {
        if (IsPlain) target = source;
        else StoredType.Of(typeof(T)).Copy(ref Unsafe.As<T, byte>(ref source), ref Unsafe.As<T, byte>(ref target));
    }
}

/// <summary>A reference to a scene object, component or asset. Within a copied tree it leads to the copy.</summary>
internal sealed class ObjectReference : StoredValue<EngineObject?>
{
    protected override void Copy(ref EngineObject? source, ref EngineObject? target) =>
        target = source is null ? null : source.CopyInWork ?? source;
}
