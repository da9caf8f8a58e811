/// <summary>The continent of a country. Players select their flag on a page with one tab per continent.</summary>
public enum Continent
{
    AFRICA = 0,
    AMERICA = 1,
    ASIA = 2,
    EUROPE = 3,
    OCEANIA = 4,
}

/// <summary>A country with its flag, and its weight when a driver's country is chosen at random.</summary>
[Storable]
public sealed class ResourceFlag
{
    [Authored]
    internal string _path = "";

    [Authored]
    internal string _countryCode = "";

    [Authored]
    internal Continent _continent;

    [Authored]
    internal float _weight;

    public string Path => _path;
    public string CountryCode => _countryCode;
    public Continent Continent => _continent;
    public float Weight => _weight;
}

/// <summary>The list of countries.</summary>
public sealed class FlagDatabase : DataAsset
{
    [Authored]
    internal List<ResourceFlag> _flags = [];

    private readonly HashSet<string> _missingFlags = [];

    // Built on first use and then kept, because the list never changes.
    private Dictionary<string, ResourceFlag>? _flagsDictionary;
    private WeightedList? _flagsWeightedList;

    public List<ResourceFlag> Flags => _flags;

    public string? GetFlagIconPath(string countryCode) => GetFlagByCountryCode(countryCode)?.Path;

    public List<ResourceFlag> GetFlagByContinent(Continent continent) => _flags.FindAll(flag => flag.Continent == continent);

    /// <param name="warns">Whether to log a warning if there is no such flag.</param>
    public ResourceFlag? GetFlagByCountryCode(string countryCode, bool warns = true)
    {
        _flagsDictionary ??= BuildDictionary();
        if (_flagsDictionary.TryGetValue(countryCode, out ResourceFlag? flag))
            return flag;
        if (warns && _missingFlags.Add(countryCode))
            Logger.LogWarning(nameof(FlagDatabase), $"Flag with country code \"{countryCode}\" not found in flags database");
        return null;
    }

    /// <summary>Returns a random country, according to the weights.</summary>
    public string GetRandomCountryCode()
    {
        if (_flagsWeightedList is null)
        {
            _flagsWeightedList = new WeightedList();
            _flagsWeightedList.SetWeights(_flags.ConvertAll(static flag => flag.Weight));
        }
        return _flags[_flagsWeightedList.DrawIndex()].CountryCode;
    }

    private Dictionary<string, ResourceFlag> BuildDictionary()
    {
        var flags = new Dictionary<string, ResourceFlag>(_flags.Count);
        foreach (ResourceFlag flag in _flags)
        {
            if (!flags.TryAdd(flag.CountryCode, flag))
                Logger.LogError(nameof(FlagDatabase), $"Country code \"{flag.CountryCode}\" found more than once in flags database");
        }
        return flags;
    }
}
