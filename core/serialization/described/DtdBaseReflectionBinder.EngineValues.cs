using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Zorvik.Common;

/// <summary>Encodings of the engine's vectors, matrices, bounds and curves, for the binders that support them.</summary>
public abstract partial class DtdBaseReflectionBinder
{
    private const int KeyframeBytes = 4 * sizeof(float);

    protected void AddEngineValues()
    {
        AddBounds();
        AddAnimationCurve();
        AddPlain<Vector2>();
        AddPlain<Vector3>();
        AddPlain<Vector4>();
        AddPlain<Matrix4x4>();
    }

    /// <summary>Adds a value type that is stored as it is in memory. Matrices are stored column by column.</summary>
    private void AddPlain<T>()
        where T : unmanaged
    {
        AddType(
            typeof(T).Name,
            typeof(T),
            static (writer, _, data) => writer.WriteRaw(MemoryMarshal.AsBytes(new ReadOnlySpan<T>(in Unsafe.Unbox<T>(data!)))),
            static (reader, _, ref data) =>
            {
                T value = default;
                reader.BaseStream.ReadExactly(MemoryMarshal.AsBytes(new Span<T>(ref value)));
                data = value;
            },
            SkipBytes(Unsafe.SizeOf<T>())
        ).IsValueType = true;
    }

    /// <summary>
    /// Adds the list types that are read and written faster than other lists. Must be called before the general list type is added, because the first
    /// matching type is used.
    /// </summary>
    protected void AddPlainLists()
    {
        AddPlainList<byte>("List<byte>");
        AddPlainList<Vector4>("List<Vector4>");
    }

    private void AddBounds() =>
        AddType(
            "Bounds",
            typeof(Bounds),
            static (writer, _, data) =>
            {
                var bounds = (Bounds)data!;
                ReadOnlySpan<Vector3> corners = [bounds.Min, bounds.Max];
                writer.WriteRaw(MemoryMarshal.AsBytes(corners));
            },
            static (reader, _, ref data) =>
            {
                Span<Vector3> corners = stackalloc Vector3[2];
                reader.BaseStream.ReadExactly(MemoryMarshal.AsBytes(corners));
                Vector3 extents = (corners[1] - corners[0]) * 0.5f;
                data = new Bounds { Center = corners[0] + extents, Extents = extents };
            },
            SkipBytes(24)
        ).IsValueType = true;

    private void AddAnimationCurve() =>
        AddType(
            "AnimationCurve",
            typeof(AnimationCurve),
            static (writer, _, data) =>
            {
                var curve = (AnimationCurve)data!;
                writer.Write((int)curve.PostWrapMode);
                writer.Write((int)curve.PreWrapMode);
                writer.Write(curve.Length);
                foreach (Keyframe key in curve.Keys)
                {
                    writer.Write(key.Time);
                    writer.Write(key.Value);
                    writer.Write(key.InTangent);
                    writer.Write(key.OutTangent);
                }
            },
            static (reader, _, ref data) =>
            {
                var curve = (AnimationCurve)data!;
                curve.PostWrapMode = (WrapMode)reader.ReadInt32();
                curve.PreWrapMode = (WrapMode)reader.ReadInt32();
                int count = reader.CheckCount(reader.ReadInt32(), KeyframeBytes);
                curve.Clear();
                for (int i = 0; i < count; i++)
                    curve.AddKey(new Keyframe(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle()));
            },
            static (reader, _) =>
            {
                reader.ReadInt64();
                SkipPlainItems(reader, KeyframeBytes);
            }
        );

    /// <summary>Adds a list whose items are read and written all at once. The stored format is the same as for other lists.</summary>
    private void AddPlainList<T>(string bindName)
        where T : unmanaged
    {
        AddType(
            bindName,
            typeof(List<T>),
            static (writer, _, data) =>
            {
                var list = (List<T>)data!;
                writer.Write(list.Count);
                writer.WriteRaw(MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(list)));
            },
            static (reader, _, ref data) =>
            {
                var list = (List<T>)data!;
                int count = reader.CheckCount(reader.ReadInt32(), Unsafe.SizeOf<T>());
                CollectionsMarshal.SetCount(list, count);
                reader.BaseStream.ReadExactly(MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(list)));
            },
            static (reader, _) => SkipPlainItems(reader, Unsafe.SizeOf<T>())
        );
    }

    private static void SkipPlainItems(Serialization.BinaryReader reader, int size)
    {
        int count = reader.CheckCount(Math.Max(0, reader.ReadInt32()), size);
        reader.BaseStream.Position += (long)count * size;
    }
}
