using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.Customization;

/// <summary>A colour that players can choose for liveries or stickers. Lists show colours in the catalog's order.</summary>
public sealed class KivoCustomizationColorDescription : StoredRecord, IUnique
{
    [DtdSerializeField]
    internal int _uniqueID;

    [DtdSerializeField]
    internal string _workName = "Unnamed";

    [DtdSerializeField]
    internal Color _color = Color.White;

    /// <summary>Whether the colour is metallic. Lists show metallic colours together with a second colour.</summary>
    [DtdSerializeField]
    internal bool _isShiny;

    [DtdSerializeField]
    internal Color _shinyColor = Color.White;

    [DtdSerializeField]
    internal bool _isVipOnly;

    /// <summary>Whether the colour stays visible while the list scrolls.</summary>
    [DtdSerializeField]
    internal bool _alwaysOnTopList;

    /// <summary>From 0 (mirror) to 1 (matt).</summary>
    [DtdSerializeField]
    internal float _roughness = 0.15f;

    /// <summary>Strength of specular highlights.</summary>
    [DtdSerializeField]
    internal float _specularCoefficient = 1.5f;

    /// <summary>Strength of reflections.</summary>
    [DtdSerializeField]
    internal float _reflectionBoost = 1.5f;

    public KivoCustomizationColorDescription() { }

    public KivoCustomizationColorDescription(int uniqueID) => _uniqueID = uniqueID;

    /// <summary>Copies a colour, but not its second colour.</summary>
    public KivoCustomizationColorDescription(KivoCustomizationColorDescription other)
    {
        _uniqueID = other._uniqueID;
        _workName = other._workName;
        _color = other._color;
        _isShiny = other._isShiny;
        _isVipOnly = other._isVipOnly;
        _alwaysOnTopList = other._alwaysOnTopList;
        _roughness = other._roughness;
        _specularCoefficient = other._specularCoefficient;
        _reflectionBoost = other._reflectionBoost;
    }

    public KivoCustomizationColorDescription(MasterLiveryColorDescription other) =>
        (_uniqueID, _workName, _color) = (other.UniqueID, other.WorkName, other.LiveryColor);

    public int UniqueID => _uniqueID;
    public string WorkName => _workName;
    public Color Color => _color;
    public bool IsShiny => _isShiny;
    public Color ShinyColor => _shinyColor;
    public bool IsVipOnly => _isVipOnly;
    public bool AlwaysOnTopList => _alwaysOnTopList;
    public float Roughness => _roughness;
    public float SpecularCoefficient => _specularCoefficient;
    public float ReflectionBoost => _reflectionBoost;
}

/// <summary>A livery colour without material settings such as roughness.</summary>
public sealed class MasterLiveryColorDescription : StoredRecord, IUnique
{
    [DtdSerializeField]
    internal int _uniqueID;

    [DtdSerializeField]
    internal string _workName = "Unnamed";

    [DtdSerializeField]
    internal Color _liveryColor = Color.White;

    public MasterLiveryColorDescription() { }

    public MasterLiveryColorDescription(int uniqueID) => _uniqueID = uniqueID;

    public MasterLiveryColorDescription(MasterLiveryColorDescription other) =>
        (_uniqueID, _workName, _liveryColor) = (other._uniqueID, other._workName, other._liveryColor);

    public int UniqueID => _uniqueID;
    public string WorkName => _workName;
    public Color LiveryColor => _liveryColor;
}
