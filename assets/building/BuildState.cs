using System.Text.Json;
using System.Text.Json.Serialization;
using Zorvik.DownloadableData;

namespace Zorvik.Assets;

/// <summary>The results and inputs of the last build. Stored in the content folder.</summary>
internal sealed class BuildState
{
    public const string FileName = "build.json";

    /// <summary>Identifies the compiled code. While it is the same, the <see cref="PieceState.Fingerprint"/> of each piece remains valid.</summary>
    public string Code { get; set; } = "";
    public SortedDictionary<string, PieceState> Pieces { get; set; } = new(StringComparer.Ordinal);

    /// <summary>Files that list the game's bundles and downloads, each with the hash of its content.</summary>
    public SortedDictionary<string, string> Lists { get; set; } = new(StringComparer.Ordinal);

    /// <summary>When the state was saved. All content had been written by then.</summary>
    [JsonIgnore]
    public DateTime SavedAt { get; private set; }

    public static BuildState Load(string folder)
    {
        string file = Path.Combine(folder, FileName);
        if (!File.Exists(file))
            return new BuildState();
        try
        {
            BuildState state = JsonSerializer.Deserialize(File.ReadAllBytes(file), BuildStateJson.Default.BuildState) ?? new BuildState();
            state.SavedAt = File.GetLastWriteTimeUtc(file);
            return state;
        }
        catch (JsonException)
        {
            // Without a valid state, everything is rebuilt.
            return new BuildState();
        }
    }

    public void Save(string folder) =>
        SafeFile.Write(Path.Combine(folder, FileName), JsonSerializer.SerializeToUtf8Bytes(this, BuildStateJson.Default.BuildState));
}

internal sealed class PieceState
{
    /// <summary>Identifies the code that builds the piece. Empty if the last build failed.</summary>
    public string Fingerprint { get; set; } = "";

    /// <summary>Files that the piece has read, with the hashes of their content.</summary>
    public SortedDictionary<string, string> Inputs { get; set; } = new(StringComparer.Ordinal);

    /// <summary>The typeface of texts in its images. Empty if there are none.</summary>
    public string Typeface { get; set; } = "";

    /// <summary>Other pieces whose assets this piece refers to, with the hashes of their output.</summary>
    public SortedDictionary<string, string> Uses { get; set; } = new(StringComparer.Ordinal);

    /// <summary>Paths of the written files, relative to the content folder, with the hashes of their content.</summary>
    public SortedDictionary<string, string> Outputs { get; set; } = new(StringComparer.Ordinal);
    public List<BundleState> Bundles { get; set; } = [];

    /// <summary>IDs of the texts that the piece shows.</summary>
    public SortedSet<string> Texts { get; set; } = new(StringComparer.Ordinal);
    public List<string> EmptyReferences { get; set; } = [];

    [JsonIgnore]
    public string OutputHash => ContentHash.Of(System.Text.Encoding.UTF8.GetBytes(string.Join('\n', Outputs))).ToString();
}

/// <param name="Arrival">How players receive the bundle.</param>
internal sealed record BundleState(
    string Name,
    string File,
    string Hash,
    uint CheckSum,
    List<string> Dependencies,
    bool IsListed,
    DownloadableDataDownloadType Arrival = DownloadableDataDownloadType.PreInstalled
)
{
    /// <summary>The last part of the bundle's path. Downloads are stored on players' devices under this name.</summary>
    [JsonIgnore]
    public string ShortName => Path.GetFileName(Name);
}

[JsonSerializable(typeof(BuildState))]
[JsonSourceGenerationOptions(WriteIndented = true)]
internal sealed partial class BuildStateJson : JsonSerializerContext;
