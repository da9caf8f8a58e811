using System.Text.RegularExpressions;

namespace Zorvik.TrackCommon;

/// <summary>Parses and builds the names of block models.</summary>
public static partial class SubBlockNames
{
    /// <summary>Represents a part that the name omits.</summary>
    public const string ComboDefault = "Default";

    /// <summary>The option for no model at this position of the block.</summary>
    public const string None = "-None-";

    public const RegexOptions Options = RegexOptions.IgnoreCase;

    /// <summary>Splits a name into its parts. They are empty if the name doesn't match.</summary>
    public static string[] Parse(string input, string regexPattern, int partCount)
    {
        Match match = Regex.Match(TrackHelpers.RemoveResolution(input), regexPattern, Options);
        if (!match.Success)
            return [.. Enumerable.Repeat("", partCount)];
        return [.. match.Groups.Values.Skip(1).Select(static group => group.Length == 0 ? ComboDefault : group.Value)];
    }

    public static string Format(string[] parts, string format) =>
        string.Format(format, [.. parts.Select(static part => part == ComboDefault ? "" : part)]);

    /// <summary>Returns a pattern for names with the given parts. Empty parts match anything.</summary>
    public static string CreateRegexPattern(string[] parts, string inRegexPattern)
    {
        int part = 0;
        return Group().Replace(inRegexPattern, ReplaceNext);

        string ReplaceNext(Match group)
        {
            string given = parts[part];
            part++;
            return string.IsNullOrEmpty(given) ? group.Value : given;
        }
    }

    public static bool PartsAreEmpty(string[] parts) => Array.TrueForAll(parts, string.IsNullOrEmpty);

    public static bool HasEmptyParts(string[] parts) => Array.Exists(parts, string.IsNullOrEmpty);

    /// <summary>Corrects part 5, which depends on parts 3 and 4.</summary>
    public static void RoadPartChanged(string[] parts, int partIndex)
    {
        bool hasNone = parts[3] == "0" && parts[4] == "0";
        if (hasNone)
            parts[5] = "0";
        else if (parts[5] == "0")
            parts[5] = "A";
    }

    [GeneratedRegex(@"\([^()]*\)")]
    private static partial Regex Group();
}
