using System.Text.Json;
using System.Text.Json.Serialization;
using Zorvik.Kivo.Event;

namespace Zorvik.Network;

/// <summary>The data from the game's catalogs that the services need. Stored in a separate file of the game's content.</summary>
public sealed record GameRules
{
    public const string File = "Configs/Rules/services.json";

    /// <summary>The IDs of all tracks.</summary>
    public HashSet<int> Tracks { get; init; } = [];

    /// <summary>Minimum lap time in milliseconds, by track. Faster laps are rejected.</summary>
    public Dictionary<int, int> MinLapMS { get; init; } = [];

    /// <summary>The models of cars that players can own, by their IDs in inventories.</summary>
    public Dictionary<int, int> CarModels { get; init; } = [];

    public IdentityRules Identity { get; init; } = new();

    /// <summary>The model IDs of the academy's cars. These cars aren't for sale, and all players may drive them.</summary>
    public HashSet<int> AcademyModels { get; init; } = [];

    public ExperienceRules Experience { get; init; } = new();
    public ResearchRules Research { get; init; } = new();
    public RewardRules Rewards { get; init; } = new();

    /// <summary>The rules for duels; null if the services host none.</summary>
    public DuelRules? Duels { get; init; }

    /// <summary>The rules for grands prix; null if there are none.</summary>
    public GrandPrixRules? GrandsPrix { get; init; }

    /// <summary>The folder with all of the game's content, including what players download. Null if there is none.</summary>
    [JsonIgnore]
    public string? ContentFolder { get; init; }

    /// <summary>The rules of single areas, such as achievements, by the name of the rules' class.</summary>
    public Dictionary<string, JsonElement> Areas { get; init; } = [];

    public static string NameOf(object rules) => rules.GetType().Name;

    /// <summary>Returns the rules of an area, or default ones if the game ships none.</summary>
    public T GetAreaRules<T>()
        where T : new()
    {
        return Areas.TryGetValue(typeof(T).Name, out JsonElement rules) && rules.Deserialize<T>() is { } read ? read : new T();
    }

    /// <param name="contentFolder">The content of the game that the services serve.</param>
    public static GameRules Read(string contentFolder)
    {
        byte[] json = System.IO.File.ReadAllBytes(Path.Combine(contentFolder, File));
        GameRules rules = JsonSerializer.Deserialize<GameRules>(json)
            ?? throw new InvalidDataException($"There are no rules in {contentFolder}");
        return rules with { ContentFolder = contentFolder };
    }

    public byte[] Write() => JsonSerializer.SerializeToUtf8Bytes(this);
}
