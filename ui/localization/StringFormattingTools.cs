using System.Text.RegularExpressions;

namespace Zorvik.Common;

/// <summary>
/// Formats numbers, times, dates and names for the player. Some formats depend on the culture of the player's language, which is only set on the main
/// thread.
/// </summary>
public static partial class StringFormattingTools
{
    /// <summary>Changes "GrandPrixEvent" to "Grand Prix Event".</summary>
    public static string SplitPascalCase(string text) => InnerCapitalRegex().Replace(text, "$1 $2");

    /// <summary>Returns the first and last name, each shortened to its initial if requested. Middle names are omitted.</summary>
    public static string FormatNameToInitials(string name, bool a_firstNameToInitial, bool a_lastnameToInitial)
    {
        string[] pieces = name.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
        return pieces.Length == 0 ? "" : $"{Shorten(pieces[0], a_firstNameToInitial)} {Shorten(pieces[^1], a_lastnameToInitial)}";

        static string Shorten(string piece, bool toInitial) => toInitial ? $"{piece[0]}." : piece;
    }

    [GeneratedRegex("(.)([A-Z])")]
    private static partial Regex InnerCapitalRegex();
}
