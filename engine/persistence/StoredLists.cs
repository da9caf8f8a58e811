using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

internal sealed class ListValue<T> : StoredValue<List<T>?>
{
    private readonly StoredValue _element = Of(typeof(T))!;

    protected override void Copy(ref List<T>? source, ref List<T>? target)
    {
        if (source is null)
        {
            target = null;
            return;
        }
        target = new List<T>(source.Count);
        CollectionsMarshal.SetCount(target, source.Count);
        Elements.Copy(_element, CollectionsMarshal.AsSpan(source), CollectionsMarshal.AsSpan(target));
    }
}

internal sealed class ArrayValue<T> : StoredValue<T[]?>
{
    private readonly StoredValue _element = Of(typeof(T))!;

    protected override void Copy(ref T[]? source, ref T[]? target)
    {
        if (source is null)
        {
            target = null;
            return;
        }
        target = source.Length == 0 ? [] : new T[source.Length];
        Elements.Copy(_element, Elements.Of(source), target);
    }
}

internal static class Elements
{
    /// <summary>An array's elements, also when it was made with a more special type.</summary>
    public static Span<T> Of<T>(T[] array) => MemoryMarshal.CreateSpan(ref MemoryMarshal.GetArrayDataReference(array), array.Length);

    public static void Copy<T>(StoredValue element, Span<T> source, Span<T> target)
    {
        if (element.IsPlain)
        {
            source.CopyTo(target);
            return;
        }
        for (int i = 0; i < source.Length; i++) element.Copy(ref Unsafe.As<T, byte>(ref source[i]), ref Unsafe.As<T, byte>(ref target[i]));
    }
}
