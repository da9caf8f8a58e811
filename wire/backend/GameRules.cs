using System.Text.Json;
using System.Text.Json.Serialization;
using Zorvik.Kivo.Event;

namespace Zorvik.Network;

/// <summary>What the services know of the game's catalogs. It ships beside them and is made from the same tables.</summary>
public sealed record GameRules
{
    public const string File = "Configs/Rules/services.json";

    /// <summary>The numbers of all tracks.</summary>
    public HashSet<int> Tracks { get; init; } = [];

    /// <summary>Milliseconds that a lap takes at the very least, by the track's number. Whoever tells less hasn't driven it.</summary>
    public Dictionary<int, int> MinLapMS { get; init; } = [];

    /// <summary>The models of cars that players can own, by the numbers under which inventories keep them.</summary>
    public Dictionary<int, int> CarModels { get; init; } = [];

    public IdentityRules Identity { get; init; } = new();

    /// <summary>The academy's cars, which everybody may drive. Those of the teams are sold.</summary>
    public HashSet<int> AcademyModels { get; init; } = [];

    public ExperienceRules Experience { get; init; } = new();
    public ResearchRules Research { get; init; } = new();
    public RewardRules Rewards { get; init; } = new();

    /// <summary>Without them the services hold no duels.</summary>
    public DuelRules? Duels { get; init; }

    /// <summary>Without them there are no grands prix.</summary>
    public GrandPrixRules? GrandsPrix { get; init; }

    /// <summary>Where all that the game is made of lies, what players have to download included. None without a game.</summary>
    [JsonIgnore]
    public string? ContentFolder { get; init; }

    /// <summary>What areas bring by themselves, by the names of its types.</summary>
    public Dictionary<string, JsonElement> Areas { get; init; } = [];

    public static string NameOf(object rules) => rules.GetType().Name;

    /// <summary>The rules of an area; new ones if the game ships none.</summary>
    public T GetAreaRules<T>() where T : new() => Areas.TryGetValue(typeof(T).Name, out JsonElement rules) && rules.Deserialize<T>() is { } read ? read : new T();

    /// <param name="contentFolder">Of the game that the services serve.</param>
    public static GameRules Read(string contentFolder) =>
        (JsonSerializer.Deserialize<GameRules>(System.IO.File.ReadAllBytes(Path.Combine(contentFolder, File)))
        ?? throw new InvalidDataException($"There are no rules in {contentFolder}")) with
        { ContentFolder = contentFolder };

    public byte[] Write() => JsonSerializer.SerializeToUtf8Bytes(this);
}
