/*
 * Writes the two-colour ramp, the specular values and the surface mode of a main paint to a
 * material. TryApplySettings in the base class chooses the renderers by the material names that
 * the body and rim subclasses supply, then calls ApplySettings for each material. The surface mode
 * is a separate object, replaced as a whole when Mode changes.
 */
using Zorvik.Serialization;

namespace Vehicle;

/// <summary>Settings for the main paint of the body or the rims. Its two colours blend, depending on the viewing angle.</summary>
public abstract class PaintPrimarySettings : IPaintSettings
{
    [DtdSerializeField]
    internal Color _colorA = new(1f, 0f, 0f);

    [DtdSerializeField]
    internal Color _colorB = Color.Black;

    [DtdSerializeField]
    internal float _reflectiveBound = 0.1f;

    [DtdSerializeField]
    internal float _rampExponant = 5f;

    [DtdSerializeField]
    internal float _specularCoeff = 1f;

    [DtdSerializeField]
    internal Color _specularColor = Color.White;

    /// <summary>
    /// May be null: Mode then reads as Bright, but ApplySettings leaves the material's mode
    /// keywords as they are.
    /// </summary>
    [DtdSerializeField]
    internal IPaintSettingsMode? _paintMode = new PaintSettingsModeBright();

    public Color ColorA
    {
        get => _colorA;
        set => _colorA = value;
    }

    public Color ColorB
    {
        get => _colorB;
        set => _colorB = value;
    }

    public float ReflectiveBound
    {
        get => _reflectiveBound;
        set => _reflectiveBound = value;
    }

    public float RampExponant
    {
        get => _rampExponant;
        set => _rampExponant = value;
    }

    public float SpecularCoeff
    {
        get => _specularCoeff;
        set => _specularCoeff = value;
    }

    public Color SpecularColor
    {
        get => _specularColor;
        set => _specularColor = value;
    }

    /// <summary>The type of the paint's surface. A new type starts with its default values.</summary>
    public PaintMode Mode
    {
        get => _paintMode?.GetMode() ?? PaintMode.Bright;
        set => SetMode(value);
    }

    public IPaintSettingsMode? PaintSettingsMode => _paintMode;

    public override void ApplySettings(Material material)
    {
        // The strings must match the shader's property names, whose spelling differs from the
        // field here. Set skips an unknown name silently, so a typo shows no error.
        Set(material, "_rampExposant", _rampExponant);
        Set(material, "_rampColorA", _colorA);
        Set(material, "_rampColorB", _colorB);
        Set(material, "_reflectiveBound", _reflectiveBound);
        Set(material, "_specularCoeff", _specularCoeff);
        Set(material, "_specularColor", _specularColor);
        _paintMode?.ApplySettings(material);
    }

    private void SetMode(PaintMode mode)
    {
        // Keeps the values of the current mode when it is set again. A null mode equals no value,
        // so setting Bright then still creates an object.
        if (_paintMode?.GetMode() == mode)
            return;
        // Values of the old mode are lost: Matte with reflectivity 0.4, set to Carbon and back,
        // has 1 again. An undefined mode keeps the current object.
        _paintMode = mode switch
        {
            PaintMode.Bright => new PaintSettingsModeBright(),
            PaintMode.Matte => new PaintSettingsModeMatte(),
            PaintMode.Carbon => new PaintSettingsModeCarbon(),
            _ => _paintMode,
        };
    }
}

public sealed class PaintBodyPrimarySettings : PaintPrimarySettings
{
    /// <summary>
    /// Matched as case-sensitive parts of a material name. "Car_osp_" doesn't contain "Car_os_", so
    /// each variant needs its own entry. The secondary body paint uses the same array.
    /// </summary>
    internal static readonly string[] PaintableMaterialNames = ["Car_os_", "Car_osp_", "Car_osl_"];

    public override PaintTarget GetTarget() => PaintTarget.BodyPrimary;

    public override string[] GetPaintableMaterialNames() => PaintableMaterialNames;
}

public sealed class PaintRimPrimarySettings : PaintPrimarySettings
{
    internal static readonly string[] PaintableMaterialNames = ["Car_ow_"];

    /// <summary>
    /// Must agree with PaintSettingsFactory, since PaintDescription.SetTarget compares this value
    /// to decide whether to replace the settings.
    /// </summary>
    public override PaintTarget GetTarget() => PaintTarget.WheelPrimary;

    public override string[] GetPaintableMaterialNames() => PaintableMaterialNames;
}
