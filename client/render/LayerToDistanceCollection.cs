namespace Zorvik.Graphics;

/// <summary>How far cameras see what lies on a layer, in metres.</summary>
public sealed class LayerToDistanceCollection : SerializableDictionary<string, float>
{
    /// <summary>Joins two collections. Of two distances for a layer the smaller one counts.</summary>
    public static LayerToDistanceCollection MergeTakeMin(LayerToDistanceCollection? collectionA, LayerToDistanceCollection? collectionB)
    {
        var merged = new LayerToDistanceCollection();
        foreach ((string layer, float distance) in collectionA ?? [])
            merged[layer] = collectionB?.TryGetValue(layer, out float other) == true ? MathF.Min(distance, other) : distance;
        foreach ((string layer, float distance) in collectionB ?? [])
            if (!merged.ContainsKey(layer)) merged.Add(layer, distance);
        return merged;
    }
}
