/*
 * Stores shader values by property id for materials, property blocks and shader defaults.
 * PropertyAccess converts typed values: up to four floats go into Vector, textures and matrices
 * into Reference. It writes to the holder's own PropertyTable; reads look there first, then in
 * Defaults, and otherwise return an empty value. The table keeps ids and values in two parallel
 * arrays that are searched from the start, and its Version lets Material see whether results
 * computed from the values still hold.
 */
using System.Runtime.InteropServices;

namespace Engine;

internal enum PropertyKind : byte
{
    /// <summary>
    /// Comes first, so that a default PropertyValue, which Read returns for unknown properties, is
    /// a float of 0.
    /// </summary>
    Float,
    Vector,
    Texture,
    Floats,
    Vectors,
    Matrices,
}

/// <summary>A shader value. Values of more than four floats are stored in an array.</summary>
internal struct PropertyValue
{
    public PropertyKind Kind;
    public Vector4 Vector;
    public object? Reference;

    public readonly Texture? Texture => Reference as Texture;
    /// <summary>
    /// Call this only if Reference is a float array; a texture would make the cast throw. The
    /// Texture property returns null instead.
    /// </summary>
    public readonly float[] Numbers => (float[])Reference!;
}

/// <summary>A small table of values by property id. Setting an equal value doesn't change the version.</summary>
internal sealed class PropertyTable
{
    private int[] _ids = [];
    private PropertyValue[] _values = [];

    /// <summary>
    /// Arrays of removed values. They are reused, because a <see cref="PropertyBlock"/> is often cleared and filled again for the next renderer.
    /// </summary>
    private List<float[]>? _pool;

    public int Count { get; private set; }

    /// <summary>Incremented with every change.</summary>
    public int Version { get; private set; } = 1;

    public ReadOnlySpan<int> Ids => _ids.AsSpan(0, Count);
    public ReadOnlySpan<PropertyValue> Values => _values.AsSpan(0, Count);

    /// <summary>
    /// Stops at Count, because the ids behind it are left over from removed entries.
    /// </summary>
    public int IndexOf(int id) => _ids.AsSpan(0, Count).IndexOf(id);

    public bool Has(int id) => IndexOf(id) >= 0;

    public void SetVector(int id, PropertyKind kind, Vector4 value)
    {
        ref PropertyValue place = ref GetOrAdd(id, out bool isNew);
        // A new entry already looks like a float of 0. Without isNew, setting 0 on it would return
        // here and leave Version unchanged although a property was added.
        if (!isNew && place.Kind == kind && place.Vector.Equals(value))
            return;
        place.Kind = kind;
        place.Vector = value;
        place.Reference = null;
        Version++;
    }

    public void SetTexture(int id, Texture? value)
    {
        ref PropertyValue place = ref GetOrAdd(id, out bool isNew);
        // Compares the object only. A null texture is stored as an entry too, and it hides the
        // shader's default until it is removed.
        if (!isNew && place.Kind is PropertyKind.Texture && ReferenceEquals(place.Reference, value))
            return;
        place.Kind = PropertyKind.Texture;
        place.Reference = value;
        Version++;
    }

    public void SetNumbers(int id, PropertyKind kind, ReadOnlySpan<float> values)
    {
        ref PropertyValue place = ref GetOrAdd(id, out bool isNew);
        // An array is overwritten in place only if its length matches exactly, since the length
        // also tells how many numbers are set.
        bool fits = !isNew && place.Kind == kind && place.Reference is float[] old && old.Length == values.Length;
        if (fits && values.SequenceEqual(place.Numbers))
            return;
        if (!fits)
            place.Reference = TakeFromPool(values.Length) ?? new float[values.Length];
        place.Kind = kind;
        values.CopyTo(place.Numbers);
        Version++;
    }

    public void Remove(int id)
    {
        int index = IndexOf(id);
        if (index < 0)
            return;
        ReturnToPool(_values[index]);
        Count--;
        // The last entry fills the gap, so the order isn't kept: removing 3 from the ids 3, 7, 9
        // leaves 9, 7. Indexes obtained earlier are no longer valid.
        _ids[index] = _ids[Count];
        _values[index] = _values[Count];
        _values[Count] = default;
        Version++;
    }

    public void Clear()
    {
        if (Count == 0)
            return;
        for (int i = 0; i < Count; i++)
            ReturnToPool(_values[i]);
        // Drops the references, so that unused entries neither keep textures alive nor share
        // arrays with the pool.
        Array.Clear(_values, 0, Count);
        Count = 0;
        Version++;
    }

    /// <summary>Copies all values, including their arrays.</summary>
    public void CopyFrom(PropertyTable other)
    {
        if (ReferenceEquals(this, other))
            return;
        // Runs backwards because Remove moves the last entry into the gap. That entry has already
        // been checked, so none is skipped.
        for (int i = Count - 1; i >= 0; i--)
            if (!other.Has(_ids[i]))
                Remove(_ids[i]);
        Merge(other);
    }

    /// <summary>Copies the other table's values. Properties that are only set in this table stay.</summary>
    public void Merge(PropertyTable other)
    {
        for (int i = 0; i < other.Count; i++)
            Set(other._ids[i], other._values[i]);
    }

    public void Set(int id, in PropertyValue value)
    {
        // Textures are tested first, because a null texture has no Reference and would otherwise
        // be stored as a vector.
        if (value.Kind is PropertyKind.Texture)
            SetTexture(id, value.Texture);
        else if (value.Reference is float[] numbers)
            SetNumbers(id, value.Kind, numbers);
        else
            SetVector(id, value.Kind, value.Vector);
    }

    private void ReturnToPool(in PropertyValue value)
    {
        // Limits the memory the pool can hold; further arrays are left to the garbage collector.
        const int most = 8;
        if (value.Reference is float[] numbers && (_pool ??= []).Count < most)
            _pool.Add(numbers);
    }

    private float[]? TakeFromPool(int length)
    {
        for (int i = 0; i < _pool?.Count; i++)
        {
            float[] numbers = _pool[i];
            if (numbers.Length != length)
                continue;
            // Taken out, so that two entries can't share the array. It still has its old numbers,
            // which SetNumbers overwrites.
            _pool.RemoveAt(i);
            return numbers;
        }
        return null;
    }

    /// <summary>
    /// The returned reference points into _values. Don't add another entry while using it, because
    /// growing replaces the array and writes would go to the old one.
    /// </summary>
    private ref PropertyValue GetOrAdd(int id, out bool isNew)
    {
        int index = IndexOf(id);
        isNew = index < 0;
        if (!isNew)
            return ref _values[index];
        if (Count == _ids.Length)
        {
            // Room grows from 0 to 4, 8, 16 and so on, and both arrays keep the same length.
            Array.Resize(ref _ids, Math.Max(4, Count * 2));
            Array.Resize(ref _values, _ids.Length);
        }
        _ids[Count] = id;
        return ref _values[Count++];
    }
}

/// <summary>An object with shader values: a material, a renderer's property block or the globals.</summary>
public interface IPropertyHolder
{
    internal PropertyTable Own { get; }

    /// <summary>Default values for properties that aren't set.</summary>
    internal PropertyTable? Defaults => null;
}

/// <summary>Reads and writes shader values by property name or id.</summary>
public static class PropertyAccess
{
    public static void SetFloat(this IPropertyHolder holder, PropertyId id, float value) =>
        holder.Own.SetVector(id, PropertyKind.Float, new Vector4(value, 0f, 0f, 0f));

    public static void SetInt(this IPropertyHolder holder, PropertyId id, int value) => holder.SetFloat(id, value);

    public static void SetVector(this IPropertyHolder holder, PropertyId id, Vector4 value) =>
        holder.Own.SetVector(id, PropertyKind.Vector, value);

    public static void SetColor(this IPropertyHolder holder, PropertyId id, Color value) =>
        holder.Own.SetVector(id, PropertyKind.Vector, value);

    public static void SetTexture(this IPropertyHolder holder, PropertyId id, Texture? value) => holder.Own.SetTexture(id, value);

    public static void SetMatrix(this IPropertyHolder holder, PropertyId id, in Matrix4x4 value) =>
        holder.SetMatrices(id, new ReadOnlySpan<Matrix4x4>(in value));

    /// <summary>
    /// Each matrix becomes 16 floats, so two matrices are stored as an array of 32.
    /// </summary>
    public static void SetMatrices(this IPropertyHolder holder, PropertyId id, ReadOnlySpan<Matrix4x4> values) =>
        holder.Own.SetNumbers(id, PropertyKind.Matrices, MemoryMarshal.Cast<Matrix4x4, float>(values));

    public static float GetFloat(this IPropertyHolder holder, PropertyId id) => holder.Read(id).Vector.X;

    /// <summary>
    /// Integers are stored as floats, so they are exact only up to 16,777,216 in magnitude.
    /// </summary>
    public static int GetInt(this IPropertyHolder holder, PropertyId id) => Maths.RoundToInt(holder.GetFloat(id));

    public static Vector4 GetVector(this IPropertyHolder holder, PropertyId id) => holder.Read(id).Vector;

    public static Color GetColor(this IPropertyHolder holder, PropertyId id) => holder.Read(id).Vector;

    /// <summary>
    /// A destroyed texture counts as null, without trying the shader's default.
    /// </summary>
    public static Texture? GetTexture(this IPropertyHolder holder, PropertyId id) =>
        holder.Read(id).Texture is { IsDestroyed: false } texture ? texture : null;

    /// <summary>Returns the matrix, or a matrix of zeros if the property isn't set.</summary>
    public static Matrix4x4 GetMatrix(this IPropertyHolder holder, PropertyId id) =>
        holder.GetMatrices(id) is [var first, ..] ? first : default;

    public static Matrix4x4[] GetMatrices(this IPropertyHolder holder, PropertyId id) => holder.Numbers<Matrix4x4>(id);

    /// <summary>Returns whether the holder itself has a value. The defaults of its shader don't count.</summary>
    public static bool HasOwn(this IPropertyHolder holder, PropertyId id) => holder.Own.Has(id);

    public static void Remove(this IPropertyHolder holder, PropertyId id) => holder.Own.Remove(id);

    private static T[] Numbers<T>(this IPropertyHolder holder, PropertyId id)
        where T : unmanaged
    {
        // ToArray copies, so callers can change the result without affecting the table.
        return holder.Read(id).Reference is float[] numbers ? MemoryMarshal.Cast<float, T>(numbers).ToArray() : [];
    }

    private static PropertyValue Read(this IPropertyHolder holder, int id)
    {
        int index = holder.Own.IndexOf(id);
        // The holder's entry wins whatever its kind, and the kind isn't checked: GetFloat on a
        // vector returns its X.
        if (index >= 0)
            return holder.Own.Values[index];
        index = holder.Defaults?.IndexOf(id) ?? -1;
        return index >= 0 ? holder.Defaults!.Values[index] : default;
    }
}
