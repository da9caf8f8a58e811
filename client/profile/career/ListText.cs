using System.Globalization;
using System.Numerics;

namespace QuorProfile;

/// <summary>Writes and reads lists of numbers as text, with a separator after each number. The format is independent of the language.</summary>
internal static class ListText
{
    public const char Separator = '#';

    public static string Write<T>(IEnumerable<T>? items)
        where T : INumberBase<T>
    {
        return string.Concat((items ?? []).Select(static item => item.ToString(null, CultureInfo.InvariantCulture) + Separator));
    }

    /// <summary>Reads the numbers in a text. Skips pieces that aren't numbers.</summary>
    public static IEnumerable<T> Read<T>(string text)
        where T : INumberBase<T>
    {
        foreach (string piece in text.Split(Separator))
            if (TryRead(piece, out T number))
                yield return number;
    }

    public static bool TryRead<T>(string piece, out T number)
        where T : INumberBase<T>
    {
        return T.TryParse(piece, NumberStyles.Float, CultureInfo.InvariantCulture, out number!);
    }
}
