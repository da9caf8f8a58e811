namespace Zorvik.Graphics;

/// <summary>The view distance of each layer, in metres.</summary>
public sealed class LayerToDistanceCollection : SerializableDictionary<string, float>
{
    /// <summary>Merges two collections. If both contain a layer, the smaller distance is used.</summary>
    public static LayerToDistanceCollection MergeTakeMin(LayerToDistanceCollection? collectionA, LayerToDistanceCollection? collectionB)
    {
        var merged = new LayerToDistanceCollection();
        foreach ((string layer, float distance) in collectionA ?? [])
            merged[layer] = collectionB?.TryGetValue(layer, out float other) == true ? MathF.Min(distance, other) : distance;
        foreach ((string layer, float distance) in collectionB ?? [])
            if (!merged.ContainsKey(layer))
                merged.Add(layer, distance);
        return merged;
    }
}
