using System.Buffers;
using System.Text;

namespace Zorvik.Common;

/// <summary>Cleans and splits texts.</summary>
public static class StringExtensions
{
    private static readonly SearchValues<char> _safeCharacters = SearchValues.Create(
        "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-._"
    );

    /// <summary>Keeps unaccented Latin letters, digits, "-", "." and "_". Replaces or removes all other characters.</summary>
    public static string RemoveSpecialCharacters(this string str, string? replacement = null)
    {
        if (!str.ContainsSpecialCharacters())
            return str;
        var cleaned = new StringBuilder(str.Length);
        foreach (char character in str)
        {
            if (_safeCharacters.Contains(character))
                cleaned.Append(character);
            else
                cleaned.Append(replacement);
        }
        return cleaned.ToString();
    }

    public static string RemoveQuotes(this string str, string? replacement = null) => str.Replace("\"", replacement);

    public static bool ContainsSpecialCharacters(this string str) => str.AsSpan().ContainsAnyExcept(_safeCharacters);

    /// <summary>Splits a text at its first separator. Returns only the whole text if there is no separator.</summary>
    public static string[] SplitInTwo(this string str, string separator)
    {
        int place = str.IndexOf(separator, StringComparison.Ordinal);
        return place < 0 ? [str] : [str[..place], str[(place + separator.Length)..]];
    }
}
