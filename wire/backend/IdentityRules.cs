namespace Zorvik.Network;

/// <summary>The names and other details that players may choose. Names are sent and compared in capitals.</summary>
public sealed record IdentityRules
{
    public int MaxNicknameLength { get; init; }
    public int MaxShortNameLength { get; init; }

    /// <summary>The numbers that players may choose. Excludes those of the game's own drivers.</summary>
    public HashSet<int> Numbers { get; init; } = [];
    public HashSet<string> Flags { get; init; } = [];

    /// <summary>Helmets that all players have.</summary>
    public HashSet<int> Helmets { get; init; } = [];

    // All players have these.
    public HashSet<int> Banners { get; init; } = [];
    public HashSet<int> Badges { get; init; } = [];

    /// <summary>The three-letter names of the game's own drivers.</summary>
    public HashSet<string> TakenShortNames { get; init; } = [];

    /// <summary>Texts that are replaced before a name is checked, for example 0 with O.</summary>
    public Dictionary<string, string> Spellings { get; init; } = [];
    public List<string> ForbiddenNames { get; init; } = [];
    public List<string> ForbiddenParts { get; init; } = [];

    public bool AllowsNickname(string name) => IsClean(name, MaxNicknameLength) && !TakenShortNames.Contains(name);

    public bool AllowsShortName(string name) => IsClean(name, MaxShortNameLength) && !TakenShortNames.Contains(name);

    private bool IsClean(string name, int longest)
    {
        if (name.Length > longest || name != PlayerNameFilter.Clean(name).Trim() || name.Length == 0)
            return false;
        foreach ((string written, string meant) in Spellings)
            name = name.Replace(written, meant, StringComparison.Ordinal);
        return !ForbiddenNames.Contains(name) && !ForbiddenParts.Exists(part => name.Contains(part, StringComparison.Ordinal));
    }
}

/// <summary>Cleans players' names, because others see them on screens that interpret tags.</summary>
public static class PlayerNameFilter
{
    /// <summary>Removes angle brackets and invisible characters.</summary>
    public static string Clean(string name) =>
        string.Concat(
            name.Where(static letter =>
                letter is not ('<' or '>')
                && !char.IsControl(letter)
                && char.GetUnicodeCategory(letter) != System.Globalization.UnicodeCategory.Format
            )
        );

    /// <summary>Shortens a name without splitting a surrogate pair.</summary>
    public static string Truncate(string name, int longest) =>
        name.Length <= longest ? name : name[..(longest > 0 && char.IsHighSurrogate(name[longest - 1]) ? longest - 1 : longest)];
}
