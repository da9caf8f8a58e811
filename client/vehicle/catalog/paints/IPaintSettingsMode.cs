/*
 * Defines the surface types of a primary paint and writes them to materials. PaintPrimarySettings
 * owns one mode object and calls its ApplySettings for each material to be painted. The base class
 * switches the shader keywords, then the matte and carbon classes add their own properties. Carbon
 * also needs a texture, which it takes from the resource manager's bundles.
 */
using Zorvik.Catalogs;
using Zorvik.Common;
using Zorvik.Serialization;

namespace Vehicle;

/// <summary>
/// A new mode needs a keyword in ModeKeyWords, a subclass that returns it from GetMode, and a case
/// in PaintPrimarySettings.SetMode.
/// </summary>
public enum PaintMode
{
    Bright = 0,
    Matte = 1,
    Carbon = 2,
}

/// <summary>The type of a paint's surface. Shaders distinguish the types by keywords.</summary>
public abstract class IPaintSettingsMode : StoredRecord
{
    /// <summary>
    /// EnableMode only touches keywords listed here. For a mode without an entry it would turn the
    /// others off and enable nothing.
    /// </summary>
    public static readonly Dictionary<PaintMode, string> ModeKeyWords = new()
    {
        [PaintMode.Bright] = "_MODE_BRIGHT",
        [PaintMode.Matte] = "_MODE_MATTE",
        [PaintMode.Carbon] = "_MODE_CARBON",
    };

    /// <summary>
    /// Visits all modes because a material keeps its keywords until they are disabled. Going from
    /// Carbon to Matte enables _MODE_MATTE and disables _MODE_BRIGHT and _MODE_CARBON, so exactly
    /// one stays on.
    /// </summary>
    public static void EnableMode(PaintMode mode, Material material)
    {
        foreach ((PaintMode other, string keyword) in ModeKeyWords)
        {
            if (other == mode)
                material.EnableKeyword(keyword);
            else
                material.DisableKeyword(keyword);
        }
    }

    public abstract PaintMode GetMode();

    /// <summary>
    /// Overrides must call this first or otherwise switch the keyword themselves, or the material
    /// keeps its previous mode.
    /// </summary>
    public virtual void ApplySettings(Material material) => EnableMode(GetMode(), material);

    /// <summary>Copies the values of another object of the same class.</summary>
    public virtual void Clone(IPaintSettingsMode paintSettingsMode) { }
}

public sealed class PaintSettingsModeBright : IPaintSettingsMode
{
    public override PaintMode GetMode() => PaintMode.Bright;
}

public sealed class PaintSettingsModeMatte : IPaintSettingsMode
{
    private const string ReflectivityProperty = "_reflectivity";

    [DtdSerializeField]
    internal float _reflectivity = 1f;

    public float Reflectivity
    {
        get => _reflectivity;
        set => _reflectivity = value;
    }

    public override PaintMode GetMode() => PaintMode.Matte;

    public override void ApplySettings(Material material)
    {
        base.ApplySettings(material);
        if (material.HasProperty(ReflectivityProperty))
            material.SetFloat(ReflectivityProperty, _reflectivity);
    }

    public override void Clone(IPaintSettingsMode paintSettingsMode)
    {
        // An object of another mode is ignored without an error, and the current value stays.
        if (paintSettingsMode is PaintSettingsModeMatte other)
            _reflectivity = other._reflectivity;
    }
}

public sealed class PaintSettingsModeCarbon : IPaintSettingsMode
{
    private const string ColorProperty = "_carbonColor";
    private const string TextureProperty = "_CarbonTex";
    private const string TilingProperty = "_CarbonTex_ST";

    [DtdSerializeField]
    internal string _carbonTextureBundlePath = "";

    [DtdSerializeField]
    internal string _carbonTextureName = "";

    [DtdSerializeField]
    internal Color _carbonColor = Color.White;

    /// <summary>Scale of the texture in x and y, and its offset in z and w.</summary>
    [DtdSerializeField]
    internal Vector4 _textureTiling = new(1f, 1f, 1f, 1f);

    public string CarbonTextureBundlePath => _carbonTextureBundlePath;
    public string CarbonTextureName => _carbonTextureName;
    public Color CarbonColor => _carbonColor;
    public Vector4 TextureTiling => _textureTiling;

    public override PaintMode GetMode() => PaintMode.Carbon;

    public override void ApplySettings(Material material)
    {
        base.ApplySettings(material);
        if (material.HasProperty(ColorProperty))
            material.SetColor(ColorProperty, _carbonColor);
        // Shaders without the texture slot get only the keyword and the colour, and no bundle
        // lookup is made.
        if (!material.HasProperty(TextureProperty))
            return;
        // On failure the material keeps the texture it had, while the tiling below is still set.
        // The error is logged for any null result, including a missing manager or an asset name
        // that isn't found.
        if (FindTexture() is { } texture)
            material.SetTexture(TextureProperty, texture);
        else
            Log.Error($"Failed to load asset bundle: {_carbonTextureBundlePath}");
        material.SetVector(TilingProperty, _textureTiling);
    }

    public override void Clone(IPaintSettingsMode paintSettingsMode)
    {
        if (paintSettingsMode is PaintSettingsModeCarbon other)
        {
            _carbonTextureBundlePath = other._carbonTextureBundlePath;
            _carbonTextureName = other._carbonTextureName;
            _carbonColor = other._carbonColor;
            _textureTiling = other._textureTiling;
        }
    }

    /// <summary>
    /// Compares the stored values, so two separate objects with equal values count as the same
    /// content. A mode of another class is never equal.
    /// </summary>
    protected override bool HasSameContent(StoredRecord other) =>
        other is PaintSettingsModeCarbon carbon
        && (_carbonTextureBundlePath, _carbonTextureName) == (carbon._carbonTextureBundlePath, carbon._carbonTextureName)
        && _carbonColor == carbon._carbonColor
        && _textureTiling == carbon._textureTiling;

    /// <summary>Returns the texture. Its bundle must be loaded before the car is painted.</summary>
    private Texture? FindTexture()
    {
        // Resources are looked up by lower-case path, so "Paints/Carbon" is searched as
        // "paints/carbon". The asset name below is compared exactly as stored.
        string path = _carbonTextureBundlePath.ToLowerInvariant();
        // HasInstance is tested first so that Instance isn't used when there is no manager.
        if (!IAsyncResourceManager.HasInstance || !IAsyncResourceManager.Instance.HasResource(path))
            return null;
        AsyncResource resource = IAsyncResourceManager.Instance._GetResource(path);
        // Prefers an asset that is already in memory. The first one with the right name decides
        // the result: if it isn't a Texture, the method returns null and doesn't try the bundle.
        if (
            resource.Status == AsyncResourceStatus.Loaded
            && resource.Assets?.FirstOrDefault(asset => asset.Name == _carbonTextureName) is { } found
        )
            return found as Texture;
        // Reached when the resource isn't loaded or its assets don't include the name.
        return resource.HasAssetBundle() ? resource.LoadAssetFromAssetBundle<Texture>(_carbonTextureName) : null;
    }
}
