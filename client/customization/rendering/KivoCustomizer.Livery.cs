/*
 * Puts a livery's texture and colours on the car by writing to the property blocks of the
 * renderers in _liveryRenderers. PreloadLivery and UpdateLivery both go through Load, which
 * records the requested id and starts an asynchronous load. The texture reaches the renderers in
 * OnLiveryTextureLoaded, once it's loaded and _isLiveryShown is true. Colours don't depend on that
 * load and are written at once. When a livery becomes visible, stickers that were waiting for it
 * are drawn.
 */
using Zorvik.AsyncResources;
using Zorvik.Kivo.Catalogs.Customization;

namespace Zorvik.Kivo.Customization;

// Applies the livery's design and colours. Uses the renderers' property blocks, because materials are shared.
public sealed partial class KivoCustomizer
{
    private static class Uniforms
    {
        public static readonly PropertyId LiveryTextureProperty = "_MainTex";

        // One for each colour of the livery.
        public static readonly PropertyId[] LiveryColorProperties = ["_Color1", "_Color2", "_Color3"];
        public static readonly PropertyId[] SpecularCoeffProperties = ["_specularCoeff1", "_specularCoeff2", "_specularCoeff3"];
        public static readonly PropertyId[] ReflectionBoostProperties = ["_reflectionBoost1", "_reflectionBoost2", "_reflectionBoost3"];
        public static readonly PropertyId[] SpecularPowProperties = ["_SpecularPow1", "_SpecularPow2", "_SpecularPow3"];
    }

    private readonly List<Renderer> _liveryRenderers = [];
    /// <summary>
    /// Scratch block that is shared by all renderers. Its content is only valid between
    /// GetPropertyBlock and SetPropertyBlock for one renderer.
    /// </summary>
    private readonly PropertyBlock _materialPropertyBlock = new();
    private ResourceData? _liveryTextureResourceData;

    // Ids of the requested livery, the visible livery and a livery that couldn't be loaded.
    private int _loadedLiveryTextureId = None;
    /// <summary>
    /// Differs from _loadedLiveryTextureId while a newer livery is loading or only preloaded.
    /// CanGenerateSticker compares the two.
    /// </summary>
    private int _shownLiveryId = None;
    private int _missingLiveryId = None;

    /// <summary>Whether to show the livery once it's loaded. False while it's only being preloaded.</summary>
    private bool _isLiveryShown;

    public static MasterLiveryDescription? GetLiveryDesc(int liveryId) =>
        CustomizationDescription?.MasterLiveriesDescs.GetValueOrDefault(liveryId);

    public static KivoCustomizationColorDescription? GetLiveryColorDesc(int liveryColorId)
    {
        List<KivoCustomizationColorDescription>? colors = CustomizationDescription?.MasterLiveryColorsDescs;
        return KivoCustomizationDescription.TryGetColor(liveryColorId, colors, out KivoCustomizationColorDescription? color) ? color : null;
    }

    /// <summary>
    /// Compares with the requested livery, not the visible one. After a failed load the requested
    /// id is None, so the same livery counts as changed and can be requested again.
    /// </summary>
    public bool HasLiveryChanged(int liveryId) => liveryId != _loadedLiveryTextureId;

    public bool IsCurrentLiveryLoaded() => _liveryTextureResourceData?.IsAssetLoaded() == true;

    /// <summary>Loads the livery before the car is shown.</summary>
    public void PreloadLivery(int liveryId)
    {
        if (GetLiveryDesc(liveryId) is { } livery)
            Load(livery);
    }

    public void UpdateLivery(int liveryId)
    {
        if (
            _customizationType is not (CustomizationType.LiveryOnly or CustomizationType.StickersAndLiveries)
            || GetLiveryDesc(liveryId) is not { } livery
        )
            return;
        // Load sets _isLiveryShown to false for a new livery, so the flag has to be set after it.
        // If the texture is there already, for example after PreloadLivery, no callback will
        // follow and it's applied here.
        Load(livery);
        _isLiveryShown = true;
        if (IsCurrentLiveryLoaded())
            OnLiveryTextureLoaded(_liveryTextureResourceData!.GetAsset<Texture>());
    }

    public void UpdateLiveryColor(int colorId, int colorIndex)
    {
        if (GetLiveryColorDesc(colorId) is { } color && colorIndex is >= 0 and < MasterLiveryDescription.MAX_COLORS_COUNT)
            Write(block => Write(block, color, colorIndex));
    }

    /// <summary>Converts the roughness to the exponent of the specular highlights.</summary>
    public static float RoughnessToSpecularPower(float roughness) => MathF.Max(2f / (roughness * roughness * roughness) - 2f, 0.0001f);

    /// <summary>Applies the colours of the livery. Uses the default for colours that aren't in the catalog.</summary>
    private void ApplyAllLiveryColors(KivoPlayerVehicleCustomization vehicleCustomization)
    {
        MasterLiveryDescription? livery = GetLiveryDesc(vehicleCustomization.MasterLiveryId);
        IReadOnlyList<int> chosen = vehicleCustomization.MasterLiveryColorsIds;
        Write(block =>
        {
            for (int place = 0; place < MasterLiveryDescription.MAX_COLORS_COUNT; place++)
            {
                // A place without a chosen colour looks up None and falls back to the livery's
                // default. With chosen = [5], place 0 tries colour 5 and place 1 goes to the
                // default. If that isn't found either, the block keeps its value.
                KivoCustomizationColorDescription? color = GetLiveryColorDesc(place < chosen.Count ? chosen[place] : None);
                color ??= GetLiveryColorDesc(livery?.GetDefaultColorId(place) ?? None);
                if (color is not null)
                    Write(block, color, place);
            }
        });
    }

    private static void Write(PropertyBlock block, KivoCustomizationColorDescription color, int place)
    {
        block.SetColor(Uniforms.LiveryColorProperties[place], color.Color);
        block.SetFloat(Uniforms.SpecularCoeffProperties[place], color.SpecularCoefficient);
        // The exponent is 2 / roughness³ - 2: a roughness of 0.5 gives 2 / 0.125 - 2 = 14. A
        // roughness of 1 gives 0, which is raised to 0.0001.
        block.SetFloat(Uniforms.SpecularPowProperties[place], RoughnessToSpecularPower(color.Roughness));
        block.SetFloat(Uniforms.ReflectionBoostProperties[place], color.ReflectionBoost);
    }

    /// <summary>Changes the property blocks of the renderers. Keeps the values that other classes have set there.</summary>
    private void Write(Action<PropertyBlock> change)
    {
        foreach (Renderer renderer in _liveryRenderers)
        {
            if (renderer == null)
                continue;
            // SetPropertyBlock replaces the whole block, so the current values are read first and
            // only the changed ones differ.
            renderer.GetPropertyBlock(_materialPropertyBlock);
            change(_materialPropertyBlock);
            renderer.SetPropertyBlock(_materialPropertyBlock);
        }
    }

    /// <summary>Loads a livery. Cancels the previous load, so that the car shows the livery that was selected last.</summary>
    private void Load(MasterLiveryDescription livery)
    {
        if (!HasLiveryChanged(livery.UniqueID))
            return;
        // Has to be set before the load starts, because OnLoaded compares its livery with this id.
        _loadedLiveryTextureId = livery.UniqueID;
        _isLiveryShown = false;
        _liveryTextureResourceData ??= new ResourceData();
        ResourcePath path = livery.TexturePath;
        RoutineManager.Start(Artwork.Load(_liveryTextureResourceData, path.BundlePath, path.AssetPath, OnLoaded));

        void OnLoaded(Texture? texture)
        {
            // Drops the result of an older request. If livery 4 is requested and then livery 9,
            // the callback for 4 finds 9 here and leaves the car alone.
            if (livery.UniqueID != _loadedLiveryTextureId)
                return;
            if (texture != null)
                OnLiveryTextureLoaded(texture);
            else
                OnLiveryMissing(livery);
        }
    }

    private void OnLiveryTextureLoaded(Texture? texture)
    {
        if (texture == null || !_isLiveryShown)
            return;
        // Has to come before TryGenerateSticker, because CanGenerateSticker is false until the
        // shown id matches the requested one.
        _shownLiveryId = _loadedLiveryTextureId;
        Write(block => block.SetTexture(Uniforms.LiveryTextureProperty, texture));
        if (_hasToGenerateSticker)
            TryGenerateSticker();
    }

    /// <summary>Shows the car's default design, because the livery can't be loaded.</summary>
    private void OnLiveryMissing(MasterLiveryDescription livery)
    {
        Logger.LogWarning(nameof(KivoCustomizer), $"The livery {livery.Name} can't be loaded");
        _missingLiveryId = livery.UniqueID;
        _loadedLiveryTextureId = None;
        if (_isLiveryShown && IsActiveAndEnabled)
            UpdateGraphics();
    }

    /// <summary>
    /// Leaves the loaded texture and its id alone, so UpdateLivery can show the same livery again
    /// without loading. The colours are overwritten, though, and have to be applied again.
    /// </summary>
    private void HideLivery()
    {
        Write(static block =>
        {
            block.SetTexture(Uniforms.LiveryTextureProperty, Texture.Transparent);
            foreach (PropertyId color in Uniforms.LiveryColorProperties)
                block.SetColor(color, Color.Clear);
        });
        _shownLiveryId = None;
        _isLiveryShown = false;
    }

    private void DeleteLivery()
    {
        _liveryTextureResourceData?.Delete();
        _liveryTextureResourceData = null;
        _liveryRenderers.Clear();
    }
}
