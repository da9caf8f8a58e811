namespace Zorvik.Network;

/// <summary>What players may be called and show of themselves. Names are compared as they are sent, in capitals.</summary>
public sealed record IdentityRules
{
    public int MaxNicknameLength { get; init; }
    public int MaxShortNameLength { get; init; }

    /// <summary>Numbers that belong to the series' own drivers are missing.</summary>
    public HashSet<int> Numbers { get; init; } = [];
    public HashSet<string> Flags { get; init; } = [];

    /// <summary>Helmets that everybody has.</summary>
    public HashSet<int> Helmets { get; init; } = [];

    // Everybody may have each of them.
    public HashSet<int> Banners { get; init; } = [];
    public HashSet<int> Badges { get; init; } = [];

    /// <summary>Three letters of the series' own drivers.</summary>
    public HashSet<string> TakenShortNames { get; init; } = [];

    /// <summary>Other ways to write a letter, and the letter.</summary>
    public Dictionary<string, string> Spellings { get; init; } = [];
    public List<string> ForbiddenNames { get; init; } = [];
    public List<string> ForbiddenParts { get; init; } = [];

    public bool AllowsNickname(string name) => IsClean(name, MaxNicknameLength) && !TakenShortNames.Contains(name);
    public bool AllowsShortName(string name) => IsClean(name, MaxShortNameLength) && !TakenShortNames.Contains(name);

    private bool IsClean(string name, int longest)
    {
        if (name.Length > longest || name != PlayerNameFilter.Clean(name).Trim() || name.Length == 0) return false;
        foreach ((string written, string meant) in Spellings) name = name.Replace(written, meant, StringComparison.Ordinal);
        return !ForbiddenNames.Contains(name) && !ForbiddenParts.Exists(part => name.Contains(part, StringComparison.Ordinal));
    }
}

/// <summary>Names are read by others, on screens that know tags.</summary>
public static class PlayerNameFilter
{
    /// <summary>The name without what nobody may send: tags and invisible signs.</summary>
    public static string Clean(string name) =>
        string.Concat(name.Where(static letter => letter is not ('<' or '>') && !char.IsControl(letter)
            && char.GetUnicodeCategory(letter) != System.Globalization.UnicodeCategory.Format));

    /// <summary>Some letters take two characters: none is cut in half.</summary>
    public static string Cut(string name, int longest) =>
        name.Length <= longest ? name : name[..(longest > 0 && char.IsHighSurrogate(name[longest - 1]) ? longest - 1 : longest)];
}
