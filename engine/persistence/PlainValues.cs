/*
 * Converts text, enum members, numbers, float groups, colours, keyframes and curves between fields
 * in memory and JSON. Each class supplies a typed Write and Read; those based on PlainValue share
 * plain assignment as their copy, while CurveValue builds a new curve. Single floats go through
 * JsonFloats, and CurveValue reuses the static methods of KeyframeValue for its keys. Malformed
 * input ends in an exception, which ObjectReader.ReadFields turns into a warning while the field
 * keeps its default.
 */
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text.Json;

namespace Engine;

/// <summary>Values that can be copied bit by bit.</summary>
internal abstract class PlainValue<T> : StoredValue<T>
{
    /// <summary>
    /// Elements.Copy moves plain elements as one block without calling Copy. A value that needs a
    /// deeper copy must therefore derive from StoredValue directly.
    /// </summary>
    public sealed override bool IsPlain => true;

    protected sealed override void Copy(ref T source, ref T target) => target = source;
}

/// <summary>
/// Strings count as plain although they are references: they are immutable, so the original and the
/// copy can share one. Null is written as JSON null, for which GetString returns null again.
/// </summary>
internal sealed class TextValue : PlainValue<string?>
{
    protected override void Write(string? value, ObjectWriter writer) => writer.Json.WriteStringValue(value);

    protected override string? Read(JsonElement stored, ObjectReader reader) => stored.GetString();
}

/// <summary>Stores an enum member by its name, so that members can be added and reordered.</summary>
internal sealed class EnumValue<T> : PlainValue<T>
    where T : struct, Enum
{
    /// <summary>
    /// Combined flags become a list such as "A, B", and a value without a name becomes its digits.
    /// Enum.Parse accepts both forms.
    /// </summary>
    protected override void Write(T value, ObjectWriter writer) => writer.Json.WriteStringValue(value.ToString());

    /// <summary>
    /// An unknown name throws ArgumentException and a JSON null its subclass ArgumentNullException,
    /// so a removed member leaves the field at its default.
    /// </summary>
    protected override T Read(JsonElement stored, ObjectReader reader) => Enum.Parse<T>(stored.GetString()!);
}

internal sealed class NumberValue<T> : PlainValue<T>
    where T : struct, IConvertible
{
    protected override void Write(T value, ObjectWriter writer)
    {
        switch (value)
        {
            case float number:
                writer.Json.WriteFloat(number);
                break;
            // Utf8JsonWriter rejects NaN and infinities as numbers, so the next case writes them
            // as text, which Read parses back.
            case double number when double.IsFinite(number):
                writer.Json.WriteNumberValue(number);
                break;
            case double number:
                writer.Json.WriteStringValue(number.ToString(CultureInfo.InvariantCulture));
                break;
            case bool flag:
                writer.Json.WriteBooleanValue(flag);
                break;
            // Values above long.MaxValue would overflow in the ToInt64 call of the default case.
            case ulong number:
                writer.Json.WriteNumberValue(number);
                break;
            default:
                writer.Json.WriteNumberValue(value.ToInt64(CultureInfo.InvariantCulture));
                break;
        }
    }

    protected override T Read(JsonElement stored, ObjectReader reader)
    {
        // For value types the runtime resolves these comparisons when it compiles the method, so
        // only the branch for T remains.
        if (typeof(T) == typeof(float))
            return As(stored.ReadFloat());
        if (typeof(T) == typeof(double))
        {
            return As(
                stored.ValueKind is JsonValueKind.Number
                    ? stored.GetDouble()
                    : double.Parse(stored.GetString()!, CultureInfo.InvariantCulture)
            );
        }
        if (typeof(T) == typeof(bool))
            return As(stored.GetBoolean());
        if (typeof(T) == typeof(ulong))
            return As(stored.GetUInt64());
        if (typeof(T) == typeof(int))
            return As(stored.GetInt32());
        // A number outside the range of T throws OverflowException instead of being cut off, for
        // example 300 for a byte.
        return (T)Convert.ChangeType(stored.GetInt64(), typeof(T), CultureInfo.InvariantCulture);
    }

    /// <summary>
    /// Reinterprets the bits without boxing. This is valid only if TValue and T are the same type,
    /// which the typeof checks before each call ensure.
    /// </summary>
    private static T As<TValue>(TValue value) => Unsafe.As<TValue, T>(ref value);
}

/// <summary>Stores vectors, rotations, matrices, bounds and colours as arrays of floats.</summary>
internal sealed class FloatsValue<T> : PlainValue<T>
    where T : unmanaged
{
    protected override void Write(T value, ObjectWriter writer)
    {
        writer.Json.WriteStartArray();
        foreach (float number in Floats(ref value))
            writer.Json.WriteFloat(number);
        writer.Json.WriteEndArray();
    }

    protected override T Read(JsonElement stored, ObjectReader reader)
    {
        T value = default;
        Span<float> floats = Floats(ref value);
        // A shorter array would leave the last floats at zero, and a longer one would run past the
        // span.
        if (stored.GetArrayLength() != floats.Length)
            throw new FormatException($"expected {floats.Length} numbers");
        int i = 0;
        foreach (JsonElement number in stored.EnumerateArray())
            floats[i++] = number.ReadFloat();
        return value;
    }

    /// <summary>
    /// The span is a view of the value itself, so writing to it fills the value. It has one float
    /// per four bytes of T, in memory order; reordering the fields of T would change the meaning of
    /// stored arrays.
    /// </summary>
    private static Span<float> Floats(ref T value) => MemoryMarshal.Cast<T, float>(MemoryMarshal.CreateSpan(ref value, 1));
}

internal sealed class ByteColorValue : PlainValue<Color32>
{
    /// <summary>
    /// Red 255, green 128, blue 0 and alpha 255 become "ff8000ff".
    /// </summary>
    protected override void Write(Color32 value, ObjectWriter writer) =>
        writer.Json.WriteStringValue($"{value.R:x2}{value.G:x2}{value.B:x2}{value.A:x2}");

    /// <summary>
    /// The pattern matches exactly four bytes, so "ff8000" with its three is rejected rather than
    /// given a default alpha.
    /// </summary>
    protected override Color32 Read(JsonElement stored, ObjectReader reader) =>
        Convert.FromHexString(stored.GetString()!) is [var r, var g, var b, var a]
            ? new Color32(r, g, b, a)
            : throw new FormatException("a colour has 8 hexadecimal digits");
}

internal sealed class KeyframeValue : PlainValue<Keyframe>
{
    protected override void Write(Keyframe value, ObjectWriter writer) => Write(writer.Json, value);

    protected override Keyframe Read(JsonElement stored, ObjectReader reader) => Read(stored);

    /// <summary>
    /// The position in the array gives each number its meaning: time, value, in tangent, out
    /// tangent, tangent mode. Read relies on the same order.
    /// </summary>
    public static void Write(Utf8JsonWriter json, Keyframe key)
    {
        json.WriteStartArray();
        ReadOnlySpan<float> numbers = [key.Time, key.Value, key.InTangent, key.OutTangent];
        foreach (float number in numbers)
            json.WriteFloat(number);
        json.WriteNumberValue(key.TangentMode);
        json.WriteEndArray();
    }

    /// <summary>
    /// An array with fewer than five entries throws IndexOutOfRangeException; further entries are
    /// ignored.
    /// </summary>
    public static Keyframe Read(JsonElement stored) =>
        new(stored[0].ReadFloat(), stored[1].ReadFloat(), stored[2].ReadFloat(), stored[3].ReadFloat())
        {
            TangentMode = stored[4].GetInt32(),
        };
}

internal sealed class CurveValue : StoredValue<AnimationCurve?>
{
    /// <summary>
    /// A curve can be changed after copying, so the copy gets its own instance. The wrap modes
    /// aren't part of the keys and have to be carried over separately.
    /// </summary>
    protected override void Copy(ref AnimationCurve? source, ref AnimationCurve? target) =>
        target = source is null
            ? null
            : new AnimationCurve(source.Keys) { PreWrapMode = source.PreWrapMode, PostWrapMode = source.PostWrapMode };

    protected override void Write(AnimationCurve? value, ObjectWriter writer)
    {
        Utf8JsonWriter json = writer.Json;
        if (value is null)
        {
            json.WriteNullValue();
            return;
        }
        json.WriteStartObject();
        json.WriteString("pre", value.PreWrapMode.ToString());
        json.WriteString("post", value.PostWrapMode.ToString());
        json.WriteStartArray("keys");
        foreach (Keyframe key in value.Keys)
            KeyframeValue.Write(json, key);
        json.WriteEndArray();
        json.WriteEndObject();
    }

    protected override AnimationCurve? Read(JsonElement stored, ObjectReader reader)
    {
        if (stored.ValueKind is JsonValueKind.Null)
            return null;
        // A missing property throws KeyNotFoundException, so an incomplete curve is dropped as a
        // whole.
        var curve = new AnimationCurve
        {
            PreWrapMode = Enum.Parse<WrapMode>(stored.GetProperty("pre").GetString()!),
            PostWrapMode = Enum.Parse<WrapMode>(stored.GetProperty("post").GetString()!),
        };
        foreach (JsonElement key in stored.GetProperty("keys").EnumerateArray())
            curve.AddKey(KeyframeValue.Read(key));
        return curve;
    }
}

/// <summary>Writes and reads floats. Infinite values are stored as strings, because JSON has no numbers for them.</summary>
internal static class JsonFloats
{
    public static void WriteFloat(this Utf8JsonWriter json, float value)
    {
        if (float.IsFinite(value))
            json.WriteNumberValue(value);
        else
            json.WriteStringValue(value.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>
    /// Text such as "-Infinity" or "NaN" is parsed. A JSON null reaches float.Parse as null and
    /// throws ArgumentNullException.
    /// </summary>
    public static float ReadFloat(this JsonElement stored) =>
        stored.ValueKind is JsonValueKind.Number ? stored.GetSingle() : float.Parse(stored.GetString()!, CultureInfo.InvariantCulture);
}
