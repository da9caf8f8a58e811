namespace Zorvik.RateUsInternal;

/// <summary>A condition for asking the player to rate the game. Unrelated to the <c>ICondition</c> of missions.</summary>
[Storable]
public abstract class ICondition;

[Storable]
public sealed class LevelCondition : ICondition
{
    [Authored]
    internal int _level;
    public int Level => _level;
}

/// <summary>Requires a number of completed championships.</summary>
[Storable]
public sealed class ChampionshipCompleteCondition : ICondition
{
    [Authored]
    internal float _championshipCount = 3f;
    public float ChampionshipCount => _championshipCount;
}

[Storable]
public sealed class ZoneUnlockedCondition : ICondition
{
    [Authored]
    internal int _zoneUniqueId;
    public int ZoneUniqueId => _zoneUniqueId;
}

[Storable]
public sealed class NbZonesUnlockedCondition : ICondition
{
    [Authored]
    internal int _nbZones; // Stored; nothing reads it.
    public int NbZones => _nbZones;
}

/// <summary>An occasion to ask for a rating, with its conditions.</summary>
[Storable]
public sealed class Prompt
{
    [Authored]
    internal LevelCondition _levelCondition = new();

    [Authored]
    internal ChampionshipCompleteCondition _completeChampionshipCondition = new(); // Stored; nothing reads it.

    [Authored]
    internal ZoneUnlockedCondition _zoneUnlockedCondition = new();

    [Authored]
    internal NbZonesUnlockedCondition _nbZonesUnlockedCondition = new();

    // Stored; nothing reads them.
    [Authored]
    internal bool _useLevelCondition;

    [Authored]
    internal bool _useCompleteChampionshipCondition;

    [Authored]
    internal bool _useZoneUnlockedCondition;

    [Authored]
    internal bool _useNbZonesUnlockedCondition;

    public LevelCondition LevelCondition => _levelCondition;
    public ChampionshipCompleteCondition ChampionshipCondition => _completeChampionshipCondition;
    public ZoneUnlockedCondition ZoneUnlockedCondition => _zoneUnlockedCondition;
    public NbZonesUnlockedCondition NbZonesUnlockedCondition => _nbZonesUnlockedCondition;
    public bool UseLevelCondition => _useLevelCondition;
    public bool UseCompleteChampionshipCondition => _useCompleteChampionshipCondition;
    public bool UseZoneUnlockedCondition => _useZoneUnlockedCondition;
    public bool UseNbZonesUnlockedCondition => _useNbZonesUnlockedCondition;
}

/// <summary>Settings for rating requests in the career on the world map. Stored; nothing reads them.</summary>
public sealed class RateUsSettings : DataAsset
{
    [Authored]
    internal List<Prompt> _prompts = [];

    public List<Prompt> Prompts => _prompts;

    public void AddPrompt() => _prompts.Add(new Prompt());

    public void RemovePrompt(Prompt prompt) => _prompts.Remove(prompt);

    public void RemovePrompt(int index) => _prompts.RemoveAt(index);
}
