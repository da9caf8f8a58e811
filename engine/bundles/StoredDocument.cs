using System.Text.Json;

namespace Engine;

/// <summary>One entry of a bundle's table: an asset with all that belongs to it, or the objects of a scene.</summary>
internal sealed class StoredDocument
{
    public const string TableFile = "bundle.json";

    private readonly WeakReference<EngineObject?> _loaded = new(null);

    public required int Index { get; init; }

    /// <summary>The name under which the game asks for the document; none for what others bring along.</summary>
    public string? Name { get; init; }

    /// <summary>The document whose asset brings this one along by name, or -1.</summary>
    public int PartOf { get; init; } = -1;

    /// <summary>The scene's path; only set for the objects of a scene.</summary>
    public string? ScenePath { get; init; }

    /// <summary>The documents of this bundle that it refers to.</summary>
    public IReadOnlyCollection<int> Uses { get; init; } = [];

    public string File => $"objects/{Index}.json";

    /// <summary>The object in memory, as long as someone uses it.</summary>
    public EngineObject? Loaded
    {
        get => _loaded.TryGetTarget(out EngineObject? target) && !target.IsDestroyed ? target : null;
        set => _loaded.SetTarget(value);
    }

    public void Write(Utf8JsonWriter json)
    {
        json.WriteStartObject();
        if (Name is not null) json.WriteString("name", Name);
        if (PartOf >= 0) json.WriteNumber("part of", PartOf);
        if (ScenePath is not null) json.WriteString("scene", ScenePath);
        if (Uses.Count > 0)
        {
            json.WriteStartArray("uses");
            foreach (int used in Uses) json.WriteNumberValue(used);
            json.WriteEndArray();
        }
        json.WriteEndObject();
    }

    public static StoredDocument Read(JsonElement json, int index) => new()
    {
        Index = index,
        Name = json.TryGetProperty("name", out JsonElement name) ? name.GetString() : null,
        PartOf = json.TryGetProperty("part of", out JsonElement whole) ? whole.GetInt32() : -1,
        ScenePath = json.TryGetProperty("scene", out JsonElement scene) ? scene.GetString() : null,
        Uses = json.TryGetProperty("uses", out JsonElement uses) ? [.. uses.EnumerateArray().Select(static used => used.GetInt32())] : [],
    };
}
