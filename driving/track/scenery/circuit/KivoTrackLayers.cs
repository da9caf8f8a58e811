namespace Zorvik.Kivo.Circuits;

/// <summary>Maps material names to the layers of a circuit.</summary>
public sealed class KivoTrackLayers : DataAsset
{
    /// <summary>The materials of one layer. Each is given by a part of its name.</summary>
    [Storable]
    public sealed class Item
    {
        [Authored]
        internal List<string> _values = [];

        public List<string> Values => _values;
    }

    public sealed class LayersToMaterialsMap : SerializableDictionary<string, Item>;

    public sealed class MaterialsToLayersMap : SerializableDictionary<string, int>;

    [Authored]
    internal LayersToMaterialsMap _layersToMaterials = [];

    [Authored]
    internal int _defaultLayer;

    [Authored]
    internal MaterialsToLayersMap? _materialsToLayers;

    public LayersToMaterialsMap LayersToMaterials => _layersToMaterials;
    public int DefaultLayer
    {
        get => _defaultLayer;
        set => _defaultLayer = value;
    }

    /// <summary>The layer of each material. Created on first access.</summary>
    public MaterialsToLayersMap? MaterialsToLayers
    {
        get
        {
            if (_materialsToLayers is { Count: > 0 })
                return _materialsToLayers;
            _materialsToLayers = [];
            foreach ((string layer, Item item) in _layersToMaterials)
            {
                foreach (string name in item.Values)
                    _materialsToLayers.Add(name, Engine.Layers.Find(layer));
            }
            return _materialsToLayers;
        }
        set => _materialsToLayers = value;
    }

    /// <summary>Returns the layer of the first entry that matches the material's name, or the default layer.</summary>
    public int Find(Material? material)
    {
        if (material != null)
            foreach ((string name, int layer) in MaterialsToLayers!)
                if (material.Name.Contains(name, StringComparison.Ordinal))
                    return layer;
        return _defaultLayer;
    }
}
