using System.Text.Json;
using System.Text.Json.Serialization;
using Zorvik.DownloadableData;

namespace Zorvik.Assets;

/// <summary>What was built the last time, and from what. Kept in the content folder.</summary>
internal sealed class BuildState
{
    public const string FileName = "build.json";

    /// <summary>Names the compiled code: while it is the same, no fingerprint changed.</summary>
    public string Code { get; set; } = "";
    public SortedDictionary<string, PieceState> Pieces { get; set; } = new(StringComparer.Ordinal);

    /// <summary>Files that tell what there is, with the hashes of their content.</summary>
    public SortedDictionary<string, string> Lists { get; set; } = new(StringComparer.Ordinal);

    /// <summary>All content was made before.</summary>
    [JsonIgnore]
    public DateTime SavedAt { get; private set; }

    public static BuildState Load(string folder)
    {
        string file = Path.Combine(folder, FileName);
        if (!File.Exists(file)) return new BuildState();
        try
        {
            BuildState state = JsonSerializer.Deserialize(File.ReadAllBytes(file), BuildStateJson.Default.BuildState) ?? new BuildState();
            state.SavedAt = File.GetLastWriteTimeUtc(file);
            return state;
        }
        catch (JsonException)
        {
            // Then everything counts as stale.
            return new BuildState();
        }
    }

    public void Save(string folder) =>
        SafeFile.Write(Path.Combine(folder, FileName), JsonSerializer.SerializeToUtf8Bytes(this, BuildStateJson.Default.BuildState));
}

internal sealed class PieceState
{
    public string Fingerprint { get; set; } = "";

    /// <summary>Files that it read, with the hashes of their content.</summary>
    public SortedDictionary<string, string> Inputs { get; set; } = new(StringComparer.Ordinal);

    /// <summary>The typeface of the letters that are drawn on it. Empty without any.</summary>
    public string Typeface { get; set; } = "";

    /// <summary>Other pieces whose assets it refers to, with the hashes of what they gave.</summary>
    public SortedDictionary<string, string> Uses { get; set; } = new(StringComparer.Ordinal);

    /// <summary>Files that it made, relative to the content folder, with the hashes of their content.</summary>
    public SortedDictionary<string, string> Outputs { get; set; } = new(StringComparer.Ordinal);
    public List<BundleState> Bundles { get; set; } = [];

    /// <summary>The ids of the texts that it shows.</summary>
    public SortedSet<string> Texts { get; set; } = new(StringComparer.Ordinal);
    public List<string> EmptyReferences { get; set; } = [];

    [JsonIgnore]
    public string OutputHash => ContentHash.Of(System.Text.Encoding.UTF8.GetBytes(string.Join('\n', Outputs))).ToString();
}

/// <param name="Arrival">How players get it.</param>
internal sealed record BundleState(string Name, string File, string Hash, uint CheckSum, List<string> Dependencies, bool IsListed,
    DownloadableDataDownloadType Arrival = DownloadableDataDownloadType.PreInstalled)
{
    /// <summary>The last part of a download's path. Players keep it under this name.</summary>
    [JsonIgnore]
    public string ShortName => Path.GetFileName(Name);
}

[JsonSerializable(typeof(BuildState))]
[JsonSourceGenerationOptions(WriteIndented = true)]
internal sealed partial class BuildStateJson : JsonSerializerContext;
