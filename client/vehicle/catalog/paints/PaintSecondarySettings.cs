/*
 * Writes the plain second colour of the body or the rims to a material. Both subclasses reuse the
 * material names of their primary counterpart, so primary and secondary paint reach the same
 * renderers and differ only in the shader properties they set.
 */
using Zorvik.Serialization;

namespace Vehicle;

/// <summary>A single plain colour beside the primary one.</summary>
public abstract class PaintSecondarySettings : IPaintSettings
{
    [DtdSerializeField]
    internal Color _defaultColor = new(0f, 1f, 0f);

    public Color DefaultColor
    {
        get => _defaultColor;
        set => _defaultColor = value;
    }

    public override void ApplySettings(Material material) => Set(material, "_defaultColor", _defaultColor);
}

public sealed class PaintBodySecondarySettings : PaintSecondarySettings
{
    [DtdSerializeField]
    internal float _defaultRampMinBound = 1f;

    public float DefaultRampMinBound
    {
        get => _defaultRampMinBound;
        set => _defaultRampMinBound = value;
    }

    public override PaintTarget GetTarget() => PaintTarget.BodySecondary;

    /// <summary>
    /// A change to the primary body list also changes which renderers this paint reaches.
    /// </summary>
    public override string[] GetPaintableMaterialNames() => PaintBodyPrimarySettings.PaintableMaterialNames;

    public override void ApplySettings(Material material)
    {
        // The base call sets the colour; without it only the ramp bound would reach the material.
        base.ApplySettings(material);
        Set(material, "_defaultRampMinBound", _defaultRampMinBound);
    }
}

public sealed class PaintRimSecondarySettings : PaintSecondarySettings
{
    public override PaintTarget GetTarget() => PaintTarget.WheelSecondary;

    public override string[] GetPaintableMaterialNames() => PaintRimPrimarySettings.PaintableMaterialNames;
}
