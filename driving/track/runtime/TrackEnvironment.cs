using Zorvik.Graphics;

namespace Zorvik.TrackNetwork;

/// <summary>Settings shared by the tracks of one environment.</summary>
public class TrackEnvironment : DataAsset
{
    [Authored]
    internal Material? _roadMaterial;

    [Authored]
    internal Material? _roadColMaterial;

    [Authored]
    internal List<ElectricalPole> _electricalPoles = [];

    [Authored]
    internal TrackAudio? _audio;

    [Authored]
    internal RoadSignage? _roadSignage;

    [Authored]
    internal float _extrasWidth = 64f;

    [Authored]
    internal float _modelsMaxWidth = 250f;

    [Authored]
    internal List<TexturePatch> _texturePatchs = [];

    [Authored]
    internal MinorMaterials _minorMaterials = new();

    [Authored]
    internal Climates? _climates;

    /// <summary>The road's visible material, or null to use the materials of the templates.</summary>
    public Material? RoadMaterial
    {
        get => _roadMaterial.Alive;
        set => _roadMaterial = value;
    }

    /// <summary>The material of the road's colliders, or null to use the materials of the templates.</summary>
    public Material? RoadColMaterial
    {
        get => _roadColMaterial.Alive;
        set => _roadColMaterial = value;
    }

    /// <summary>The distance from the road side's outer edge to a block's extras, in metres. Extras are the models farthest from the road.</summary>
    public float ExtrasWidth
    {
        get => _extrasWidth;
        set => _extrasWidth = value;
    }

    /// <summary>
    /// The distance from the road's edge, in metres, beyond which models follow a smoother curve instead of the road. Nearer models follow a mix of
    /// both.
    /// </summary>
    public float ModelsMaxWidth
    {
        get => _modelsMaxWidth;
        set => _modelsMaxWidth = value;
    }

    /// <summary>The sounds beside the road, or null if there are none.</summary>
    public TrackAudio? Audio
    {
        get => _audio;
        set => _audio = value;
    }

    /// <summary>The road's signs, or null if they are part of the scenery.</summary>
    public RoadSignage? RoadSignage
    {
        get => _roadSignage;
        set => _roadSignage = value;
    }

    public List<ElectricalPole> ElectricalPoles
    {
        get => _electricalPoles;
        set => _electricalPoles = value;
    }

    /// <summary>Returns the kind of pole with this model.</summary>
    public ElectricalPole? FindElectricalPole(SceneObject model) =>
        _electricalPoles.Find(pole => pole.Model is { } template && TrackTools.GetCompiledObject(template) == model);

    public List<TexturePatch> TexturePatchs => _texturePatchs;

    /// <summary>The weather and times of day, or null for tracks with fixed lighting.</summary>
    public Climates? Climates
    {
        get => _climates.Alive;
        set => _climates = value;
    }

    /// <summary>The materials that reflections may omit.</summary>
    public MinorMaterials MinorMaterials
    {
        get => _minorMaterials;
        set => _minorMaterials = value;
    }
}

/// <summary>Replaces a texture in a track's materials.</summary>
[Storable]
public sealed class TexturePatch
{
    [Authored]
    internal string _sourceTextureName = "";

    [Authored]
    internal string _shaderParameterName = "_MainTex1";

    [Authored(isOptional: false)]
    internal Texture? _targetTexture;

    public string SourceTextureName
    {
        get => _sourceTextureName;
        set => _sourceTextureName = value;
    }

    public string ShaderParameterName
    {
        get => _shaderParameterName;
        set => _shaderParameterName = value;
    }

    public Texture? TargetTexture
    {
        get => _targetTexture;
        set => _targetTexture = value;
    }
}
