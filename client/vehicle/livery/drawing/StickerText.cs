using System.Globalization;

namespace Zorvik.Rendering.Sticker;

/// <summary>Reads and writes liveries as text. Unreadable text throws <see cref="FormatException"/> or <see cref="OverflowException"/>.</summary>
public static class StickerText
{
    private const string SerializationVersion = "1";

    /// <summary>Joins the version and the fields, without a separator at the end.</summary>
    public static string Join(char separator, params ReadOnlySpan<string> fields) =>
        $"{SerializationVersion}{separator}{string.Join(separator, fields)}";

    /// <summary>Splits a text into fields. The first field is the version.</summary>
    /// <param name="count">The minimum number of fields, including the version.</param>
    public static string[] Split(string text, char separator, int count, Type part)
    {
        string[] fields = text.Split(separator);
        if (fields[0] != SerializationVersion)
            Logger.LogError(part.Name, $"Cannot deserialize as version are different : {fields[0]} != {SerializationVersion}");
        return fields.Length >= count ? fields : throw new FormatException($"{part.Name} has only {fields.Length} fields of {count}");
    }

    public static string Write(float value) => value.ToString("G7", CultureInfo.InvariantCulture);

    /// <summary>Reads a number. Older texts may contain a decimal comma.</summary>
    public static float ReadFloat(string text) => float.Parse(text.Replace(',', '.'), NumberStyles.Float, CultureInfo.InvariantCulture);

    public static int ReadInt(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>Writes a colour with a separator after each number, including the last one.</summary>
    public static string Write(Color color, char separator) =>
        $"{Write(color.R)}{separator}{Write(color.G)}{separator}{Write(color.B)}{separator}{Write(color.A)}{separator}";

    public static Color ReadColor(string text, char separator)
    {
        string[] values = text.Split(separator);
        if (values.Length < 4)
            throw new FormatException($"{text} isn't a colour");
        return new Color(ReadFloat(values[0]), ReadFloat(values[1]), ReadFloat(values[2]), ReadFloat(values[3]));
    }
}
