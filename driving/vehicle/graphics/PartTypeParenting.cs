using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Vehicle;

/// <summary>Groups of parts. A level of detail can hide a group or use other files for its parts.</summary>
public enum PartTypeGraphicDomain
{
    None = 0,
    Frame = 1,
    Wheel = 2,
    Interior = 3,
    Pilot = 4,
    Roof = 5,
    SteeringWheel = 6,
}

/// <summary>Determines how the parts of a type are attached to a car.</summary>
public sealed class PartTypeParenting : StoredRecord
{
    [DtdSerializeField]
    internal List<ParentingRule> _parentingRules = [];

    [DtdSerializeField]
    internal PartTypeGraphicDomain _graphicDomain = PartTypeGraphicDomain.Frame;

    public List<ParentingRule> ParentingRules => _parentingRules;
    public PartTypeGraphicDomain GraphicDomain
    {
        get => _graphicDomain;
        set => _graphicDomain = value;
    }

    /// <summary>
    /// Whether a part of this type uses the rules of its parent part instead of its own. Parts without a parent part always use their own rules.
    /// </summary>
    public bool CanBeOverriden => _parentingRules is [{ ParentHotspotName.Length: 0, BundleRootTransformName.Length: 0 }, ..];
}

/// <summary>
/// Attaches an object of a part to a point of the car. Attaches the whole part if <see cref="BundleRootTransformName"/> is empty, and attaches to the
/// car itself if <see cref="ParentHotspotName"/> is empty.
/// </summary>
public sealed class ParentingRule : StoredRecord
{
    [DtdSerializeField]
    internal string _parentHotspotName = "";

    [DtdSerializeField]
    internal string _bundleRootTransformName = "";

    public string ParentHotspotName
    {
        get => _parentHotspotName;
        set => _parentHotspotName = value;
    }

    public string BundleRootTransformName
    {
        get => _bundleRootTransformName;
        set => _bundleRootTransformName = value;
    }
}
