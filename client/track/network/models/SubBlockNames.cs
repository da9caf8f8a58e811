using System.Text.RegularExpressions;

namespace Zorvik.TrackCommon;

/// <summary>Takes the names of block models apart and puts them together again.</summary>
public static partial class SubBlockNames
{
    /// <summary>Stands for a part that the name leaves out.</summary>
    public const string ComboDefault = "Default";

    /// <summary>Chosen to leave a place of a block empty.</summary>
    public const string None = "-None-";

    public const RegexOptions Options = RegexOptions.IgnoreCase;

    /// <summary>Takes a name apart. The parts are empty when it doesn't fit.</summary>
    public static string[] Parse(string input, string regexPattern, int partCount)
    {
        Match match = Regex.Match(TrackHelpers.RemoveResolution(input), regexPattern, Options);
        if (!match.Success) return [.. Enumerable.Repeat("", partCount)];
        return [.. match.Groups.Values.Skip(1).Select(static group => group.Length == 0 ? ComboDefault : group.Value)];
    }

    public static string Format(string[] parts, string format) =>
        string.Format(format, [.. parts.Select(static part => part == ComboDefault ? "" : part)]);

    /// <summary>A pattern for names that have the given parts; empty parts may be anything.</summary>
    public static string CreateRegexPattern(string[] parts, string inRegexPattern)
    {
        int part = 0;
        return Group().Replace(inRegexPattern, group => parts[part++] is { Length: > 0 } given ? given : group.Value);
    }

    public static bool PartsAreEmpty(string[] parts) => Array.TrueForAll(parts, string.IsNullOrEmpty);
    public static bool HasEmptyParts(string[] parts) => Array.Exists(parts, string.IsNullOrEmpty);

    /// <summary>A road has a marking in its middle exactly when it has lanes beside it.</summary>
    public static void RoadPartChanged(string[] parts, int partIndex)
    {
        bool hasNone = parts[3] == "0" && parts[4] == "0";
        if (hasNone) parts[5] = "0";
        else if (parts[5] == "0") parts[5] = "A";
    }

    [GeneratedRegex(@"\([^()]*\)")]
    private static partial Regex Group();
}
