using System.Runtime.CompilerServices;
using Zorvik.Serialization;

namespace Zorvik.Localization;

/// <summary>All texts of one language, as stored in its file.</summary>
public sealed class Localization : IUnique
{
    private const string NotSet = "none";

    [DtdSerializeField]
    internal int _uniqueId = int.MaxValue;

    [DtdSerializeField]
    internal string _languageName = NotSet;

    [DtdSerializeField]
    internal string _localizedName = NotSet;

    [DtdSerializeField]
    internal string _languageCode = NotSet;

    [DtdSerializeField]
    internal Dictionary<string, string> _strings = [];

    [DtdSerializeField]
    internal List<string>? _contexts;

    public Localization() { }

    public Localization(string languageCode)
        : this(0, languageCode) { }

    public Localization(int uniqueId) => _uniqueId = uniqueId;

    public Localization(int uniqueId, string languageCode)
        : this(uniqueId) => _languageCode = languageCode;

    public int UniqueID
    {
        get => _uniqueId;
        set => _uniqueId = value;
    }

    /// <summary>Name of the language in English, for authors.</summary>
    public string LanguageName
    {
        get => _languageName;
        set => _languageName = value;
    }

    /// <summary>Name of the language in that language, such as "Deutsch".</summary>
    public string LocalizedName
    {
        get => _localizedName;
        set => _localizedName = value;
    }

    /// <summary>Three lower-case letters.</summary>
    public string LanguageCode
    {
        get => _languageCode;
        set => _languageCode = value;
    }

    /// <summary>Notes by the authors.</summary>
    public List<string>? Contexts
    {
        get => _contexts;
        set => _contexts = value;
    }

    public int StringCount => _strings.Count;

    /// <summary>The texts by ID.</summary>
    public Dictionary<string, string> Strings => _strings;

    public bool HasString(string uniqueId) => _strings.ContainsKey(uniqueId);

    public string GetString(string uniqueId)
    {
        if (_strings.TryGetValue(uniqueId, out string? text))
            return text;
        Logger.LogWarning(nameof(Localization), $"Localized string with id {uniqueId} not present in this Localization.");
        return "";
    }

    public void Clear() => _strings.Clear();

    public override bool Equals(object? obj) =>
        obj is Localization other
        && _languageCode == other._languageCode
        && _uniqueId == other._uniqueId
        && _languageName == other._languageName
        && _localizedName == other._localizedName
        && _strings.DtdEquals(other._strings)
        && _contexts.DtdEquals(other._contexts);

    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);
}
