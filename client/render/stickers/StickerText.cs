using System.Globalization;

namespace Zorvik.Rendering.Sticker;

/// <summary>
/// The text form that all parts of a livery share: a version, then fields, joined by a character of their level. Texts come from other
/// players too; one that can't be read throws <see cref="FormatException"/>.
/// </summary>
public static class StickerText
{
    private const string SerializationVersion = "1";

    /// <summary>Joins fields, without a separator at the end.</summary>
    public static string Join(char separator, params ReadOnlySpan<string> fields) =>
        $"{SerializationVersion}{separator}{string.Join(separator, fields)}";

    /// <summary>The first field is the version. Another one is logged and read like this.</summary>
    /// <param name="count">Fields that there have to be at least, with the version.</param>
    public static string[] Split(string text, char separator, int count, Type part)
    {
        string[] fields = text.Split(separator);
        if (fields[0] != SerializationVersion)
            Logger.LogError(part.Name, $"Cannot deserialize as version are different : {fields[0]} != {SerializationVersion}");
        return fields.Length >= count ? fields : throw new FormatException($"{part.Name} has only {fields.Length} fields of {count}");
    }

    public static string Write(float value) => value.ToString("G7", CultureInfo.InvariantCulture);

    /// <summary>Older texts have the decimal comma of the player's language.</summary>
    public static float ReadFloat(string text) => float.Parse(text.Replace(',', '.'), NumberStyles.Float, CultureInfo.InvariantCulture);

    public static int ReadInt(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>Writes a colour with a separator behind each number, the last one too.</summary>
    public static string Write(Color color, char separator) =>
        $"{Write(color.R)}{separator}{Write(color.G)}{separator}{Write(color.B)}{separator}{Write(color.A)}{separator}";

    public static Color ReadColor(string text, char separator)
    {
        string[] values = text.Split(separator);
        if (values.Length < 4) throw new FormatException($"{text} is no colour");
        return new Color(ReadFloat(values[0]), ReadFloat(values[1]), ReadFloat(values[2]), ReadFloat(values[3]));
    }
}
