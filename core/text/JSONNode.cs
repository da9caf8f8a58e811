using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Zorvik.Common;

/// <summary>
/// A JSON value: an object (<see cref="JSONClass"/>), an array (<see cref="JSONArray"/>), a string, a number or a Boolean. JSON's null is a null
/// reference.
/// </summary>
public abstract class JSONNode
{
    private const int MaxDepth = 200;

    private static readonly JsonWriterOptions _writing = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>The number of members or elements; 0 for plain values.</summary>
    public virtual int Count => 0;

    /// <summary>The member with this name. Null if it is missing or this value isn't an object.</summary>
    public virtual JSONNode? this[string key]
    {
        get => null;
        set => throw new InvalidOperationException($"Can't set \"{key}\" on a JSON value that isn't an object");
    }

    /// <summary>Returns whether an object has this member and its value isn't null.</summary>
    public bool HasKey(string key) => this[key] is not null;

    /// <summary>The content of a string, number or Boolean as written; "" for objects and arrays.</summary>
    internal virtual string Content => "";

    [return: NotNullIfNotNull(nameof(value))]
    public static implicit operator JSONNode?(string? value) => value is null ? null : new JSONValue(value, isQuoted: true);

    public static implicit operator JSONNode(bool value) => new JSONValue(value ? "true" : "false", isQuoted: false);

    public static implicit operator JSONNode(int value) => new JSONValue(value.ToString(CultureInfo.InvariantCulture), isQuoted: false);

    public static implicit operator JSONNode(long value) => new JSONValue(value.ToString(CultureInfo.InvariantCulture), isQuoted: false);

    public static implicit operator JSONNode(float value) =>
        new JSONValue(value.ToString(CultureInfo.InvariantCulture), !float.IsFinite(value));

    public static implicit operator JSONNode(double value) =>
        new JSONValue(value.ToString(CultureInfo.InvariantCulture), !double.IsFinite(value));

    /// <summary>Returns a number, Boolean or enumeration value as a JSON string, such as "12", "0.5" or "True".</summary>
    public static JSONNode Text<T>(T value)
        where T : struct
    {
        return new JSONValue(Convert.ToString(value, CultureInfo.InvariantCulture) ?? "", isQuoted: true);
    }

    /// <summary>Parses a JSON text. Returns null if the text isn't valid JSON or is "null".</summary>
    public static JSONNode? Parse(string? text)
    {
        if (string.IsNullOrWhiteSpace(text))
            return null;
        try
        {
            var reader = new Utf8JsonReader(Encoding.UTF8.GetBytes(text), new JsonReaderOptions { MaxDepth = MaxDepth });
            reader.Read();
            JSONNode? node = Read(ref reader);
            reader.Read();
            return node;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>Returns the JSON text without spaces between its parts.</summary>
    public override string ToString()
    {
        using var text = new MemoryStream();
        using (var writer = new Utf8JsonWriter(text, _writing))
            Write(writer);
        return Encoding.UTF8.GetString(text.GetBuffer(), 0, (int)text.Length);
    }

    internal abstract void Write(Utf8JsonWriter writer);

    private protected static void Write(Utf8JsonWriter writer, JSONNode? node)
    {
        if (node is null)
            writer.WriteNullValue();
        else
            node.Write(writer);
    }

    private static JSONNode? Read(ref Utf8JsonReader reader)
    {
        switch (reader.TokenType)
        {
            case JsonTokenType.StartObject:
                var members = new JSONClass();
                while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
                {
                    string key = ReadText(ref reader);
                    reader.Read();
                    members[key] = Read(ref reader);
                }
                return members;
            case JsonTokenType.StartArray:
                var elements = new JSONArray();
                while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
                    elements.Add(Read(ref reader));
                return elements;
            case JsonTokenType.String:
                return new JSONValue(ReadText(ref reader), isQuoted: true);
            case JsonTokenType.Null:
                return null;
            default:
                return new JSONValue(Encoding.UTF8.GetString(reader.ValueSpan), isQuoted: false);
        }
    }

    private static string ReadText(ref Utf8JsonReader reader)
    {
        try
        {
            return reader.GetString()!;
        }
        catch (InvalidOperationException error)
        {
            // The text contains half of a surrogate pair.
            throw new JsonException(error.Message, error);
        }
    }

    private sealed class JSONValue(string content, bool isQuoted) : JSONNode
    {
        internal override string Content => content;

        internal override void Write(Utf8JsonWriter writer)
        {
            if (isQuoted)
                writer.WriteStringValue(content);
            else
                writer.WriteRawValue(content);
        }
    }
}
