using System.Text.Json;

namespace Engine;

/// <summary>An entry in a bundle's table of contents: an asset, a template with all its objects, or the objects of a scene.</summary>
internal sealed class StoredDocument
{
    public const string TableFile = "bundle.json";

    private readonly WeakReference<EngineObject?> _loaded = new(null);

    public required int Index { get; init; }

    /// <summary>Name of an asset or of a part of an asset. Null for scenes, and for objects that can't be loaded by name.</summary>
    public string? Name { get; init; }

    /// <summary>For a part of an asset, such as a sprite of an image: index of the asset's document. Otherwise -1.</summary>
    public int PartOf { get; init; } = -1;

    /// <summary>The scene's path; null for assets.</summary>
    public string? ScenePath { get; init; }

    /// <summary>Indices of the documents in this bundle to which this document refers.</summary>
    public IReadOnlyCollection<int> Uses { get; init; } = [];

    public string File => $"objects/{Index}.json";

    /// <summary>The object in memory; null once it has been destroyed or garbage collected.</summary>
    public EngineObject? Loaded
    {
        get => _loaded.TryGetTarget(out EngineObject? target) && !target.IsDestroyed ? target : null;
        set => _loaded.SetTarget(value);
    }

    public void Write(Utf8JsonWriter json)
    {
        json.WriteStartObject();
        if (Name is not null)
            json.WriteString("name", Name);
        if (PartOf >= 0)
            json.WriteNumber("part of", PartOf);
        if (ScenePath is not null)
            json.WriteString("scene", ScenePath);
        if (Uses.Count > 0)
        {
            json.WriteStartArray("uses");
            foreach (int used in Uses)
                json.WriteNumberValue(used);
            json.WriteEndArray();
        }
        json.WriteEndObject();
    }

    public static StoredDocument Read(JsonElement json, int index) =>
        new()
        {
            Index = index,
            Name = json.TryGetProperty("name", out JsonElement name) ? name.GetString() : null,
            PartOf = json.TryGetProperty("part of", out JsonElement whole) ? whole.GetInt32() : -1,
            ScenePath = json.TryGetProperty("scene", out JsonElement scene) ? scene.GetString() : null,
            Uses = json.TryGetProperty("uses", out JsonElement uses)
                ? [.. uses.EnumerateArray().Select(static used => used.GetInt32())]
                : [],
        };
}
