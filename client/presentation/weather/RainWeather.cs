/*
 * Switches the track's materials and the global shader values between dry and wet. Apply
 * subscribes to the track's reflection manager, if there is one, and sets the globals. From then
 * on, installed blocks get their wet or dry keywords in OnPostInstallBlock, and their reflections
 * there or in OnPostReflectionUpdateByBlock, depending on whether the manager is static. The
 * reflection fields carry the data of one update from the Set...ReflectionData methods to
 * SetWetReflection, so they must be filled just before it. Disable has to follow Apply to remove
 * the handlers and dry the materials.
 */
using Vehicle;
using Zorvik.Graphics;
using Zorvik.Rendering;
using Zorvik.TrackCommon;
using Reflections = Zorvik.Racing.Rendering.ReflectionManager.Uniforms;

namespace Zorvik.Racing.Rendering;

/// <summary>Makes the road wet and reflective.</summary>
public sealed class RainWeather : IWeather
{
    [Authored]
    internal float _rainLevel = 1f;

    [Authored]
    internal Texture? _wetTexture;

    [Authored]
    internal Vector2 _wetTextureTiling = Vector2.One;

    // The current reflection textures of wet materials.
    private Texture? _reflectionTexture;
    private Texture? _backReflectionTexture;

    /// <summary>
    /// Used only for reflections in two halves. A cube map needs neither this matrix nor the back
    /// texture.
    /// </summary>
    private Matrix4x4 _reflectionMatrix = Matrix4x4.Identity;
    private ReflectionShape _reflectionMode;

    // The rain around a car. Never set at present.
    private readonly SceneObject? _actorRainFall = null;

    public static class Uniforms
    {
        public static readonly PropertyId RainLevelProperty = "_RainLevel";
        public static readonly PropertyId WetTextureProperty = "_WetTexture";
        public static readonly PropertyId WetTextureTilingProperty = "_WetTextureTiling";
    }

    /// <summary>The amount of rain. At 0 or less the road stays dry.</summary>
    public float RainLevel
    {
        get => _rainLevel;
        // Only stores the value. The global shader value follows at the next Apply, and a
        // material's own value when its block is next processed.
        set => _rainLevel = value;
    }

    /// <summary>The distribution of water on the ground.</summary>
    public Texture? WetTexture
    {
        get => _wetTexture.Alive;
        set => _wetTexture = value;
    }

    public Vector2 WetTextureTiling
    {
        get => _wetTextureTiling;
        set => _wetTextureTiling = value;
    }

    /// <summary>
    /// Null if there is no manager or it is of another kind. The callers then skip the track's
    /// materials, while Apply and Disable still change the global values.
    /// </summary>
    public static TrackReflectionManager? TrackReflectionManager => ReflectionManager.TryGetInstance as TrackReflectionManager;

    /// <summary>
    /// Both conditions must hold. With a level of 0.5 and a profile without wet roads, or no
    /// profile at all, the road stays dry.
    /// </summary>
    private bool IsRoadWet => _rainLevel > 0f && GraphicsQualityProfile.CurrentProfile is { TrackWetRoad: true };

    private static bool IsReflectionStatic(ReflectionManager manager) =>
        manager.UpdateMode is ReflectionManagerMode.Static or ReflectionManagerMode.StaticBaked;

    public override void Apply()
    {
        if (TrackReflectionManager is { } manager)
        {
            // On a deformed track, the blocks that the manager already lists are treated now,
            // without a subscription. Otherwise each block is treated when its installation is
            // reported.
            if (CurrentTrack.HasInstance && CurrentTrack.Deformed)
                foreach (Material?[] materials in manager.BlocksMaterials.Values)
                    OnPostInstallBlock(materials);
            else
                manager.OnPostInstallBlockEvent += OnPostInstallBlock;
            manager.OnPreDisable += OnPreDisableTrackReflectionManager;
            manager.OnPostReflectionUpdateByBlock += OnPostReflectionUpdateByBlock;
        }
        Shader.GlobalKeywords[GameShaders.WetKeyword] = true;
        Shader.Globals.SetTexture(Uniforms.WetTextureProperty, WetTexture);
        Shader.Globals.SetFloat(Uniforms.RainLevelProperty, _rainLevel);
        Shader.Globals.SetVector(Uniforms.WetTextureTilingProperty, new Vector4(_wetTextureTiling.X, _wetTextureTiling.Y, 0f, 0f));
    }

    public override void ApplyWeatherOnActor(Actor actor) { }

    /// <summary>
    /// Handlers go first, so that no later event makes a material wet again after it has been
    /// dried. Removing the install handler has no effect if Apply didn't add it.
    /// </summary>
    public override void Disable()
    {
        if (TrackReflectionManager is { } manager)
        {
            manager.OnPostInstallBlockEvent -= OnPostInstallBlock;
            manager.OnPreDisable -= OnPreDisableTrackReflectionManager;
            manager.OnPostReflectionUpdateByBlock -= OnPostReflectionUpdateByBlock;
            SetDryMaterialsToTrack(manager);
        }
        _reflectionTexture = null;
        _backReflectionTexture = null;
        if (_actorRainFall != null)
            DestroyNow(_actorRainFall);
        Shader.GlobalKeywords[GameShaders.WetKeyword] = false;
        Shader.Globals.SetTexture(Uniforms.WetTextureProperty, null);
        Shader.Globals.SetFloat(Uniforms.RainLevelProperty, 0f);
    }

    /// <summary>Makes a new part of the track wet. Static reflections are set now, dynamic ones after their next update.</summary>
    public void OnPostInstallBlock(Material?[] materials)
    {
        foreach (Material? material in materials)
            if (IsRainCapable(material))
                SetRainyMaterial(material!);
        // Dynamic reflections don't exist yet for a new block. OnPostReflectionUpdateByBlock sets
        // them later.
        if (TrackReflectionManager is not { } manager || !IsReflectionStatic(manager))
            return;
        SetStaticReflectionData();
        SetWetReflection(materials);
    }

    public void OnPostReflectionUpdateByBlock(Reflection reflection, Material?[] materials)
    {
        // Also falls back to the static data when the manager is gone.
        if (TrackReflectionManager is { } manager && !IsReflectionStatic(manager))
            SetReflectionData(reflection);
        else
            SetStaticReflectionData();
        SetWetReflection(materials);
    }

    public void OnPreDisableTrackReflectionManager()
    {
        // The materials must be dried while the manager still lists them.
        if (TrackReflectionManager is { } manager)
            SetDryMaterialsToTrack(manager);
    }

    /// <summary>Returns whether the rain changes a material.</summary>
    private static bool IsRainCapable(Material? material) =>
        material != null && (material.IsKeywordEnabled(GameShaders.WetKeyword) || material.IsKeywordEnabled(GameShaders.DryKeyword));

    /// <summary>
    /// Keeps exactly one of the two keywords on. A dried material therefore still counts as rain
    /// capable and can become wet again.
    /// </summary>
    private static void SetWet(Material material, bool isWet)
    {
        material.Keywords[GameShaders.WetKeyword] = isWet;
        material.Keywords[GameShaders.DryKeyword] = !isWet;
    }

    private static void SetDryMaterialsToTrack(TrackReflectionManager manager)
    {
        foreach (Material?[] materials in manager.BlocksMaterials.Values)
        {
            foreach (Material? material in materials)
                if (material != null && material.IsKeywordEnabled(GameShaders.WetKeyword))
                    SetWet(material, isWet: false);
        }
    }

    private void SetRainyMaterial(Material material)
    {
        // The keywords are touched only if the state differs. A material can also turn dry here,
        // when the level has dropped to 0 or the quality no longer allows wet roads.
        if (material.IsKeywordEnabled(GameShaders.WetKeyword) != IsRoadWet)
            SetWet(material, IsRoadWet);
        material.SetFloat(Uniforms.RainLevelProperty, _rainLevel);
    }

    /// <summary>
    /// Static reflections share one global cube map, so a block needs no reflection of its own. The
    /// texture is null if the current settings are of another type.
    /// </summary>
    private void SetStaticReflectionData()
    {
        _reflectionTexture = (IRenderSettings.CurrentRenderSettings as RenderSettings)?.GlobalReflection;
        _backReflectionTexture = null;
        _reflectionMatrix = Matrix4x4.Identity;
        _reflectionMode = ReflectionShape.CubeMap;
    }

    private void SetReflectionData(Reflection reflection)
    {
        _reflectionTexture = reflection.RenderTexture;
        _backReflectionTexture = reflection.BackRenderTexture;
        _reflectionMatrix = reflection.CameraViewMatrix;
        _reflectionMode = reflection.Mode;
    }

    private void SetWetReflection(Material?[] materials)
    {
        // A dry road keeps the reflections it has.
        if (!IsRoadWet)
            return;
        foreach (Material? material in materials)
        {
            if (!IsRainCapable(material))
                continue;
            // Repeated here because the rain level or the quality may have changed since the block
            // was installed.
            SetRainyMaterial(material!);
            bool isInHalves = _reflectionMode == ReflectionShape.DualParaboloidMap;
            // The keyword must match the textures set below, as it selects between the two halves
            // and the cube map. It is written in both cases, so a material can change from one
            // shape to the other.
            material!.Keywords[ReflectionManager.DPM_ENVMAP_ON] = isInHalves;
            if (isInHalves)
            {
                material.SetTexture(Reflections.DualParaboloidFrontMapProperty, _reflectionTexture);
                material.SetTexture(Reflections.DualParaboloidBackMapProperty, _backReflectionTexture);
                material.SetMatrix(Reflections.DualParaboloidBasisMatrixProperty, _reflectionMatrix);
            }
            else
                material.SetTexture(Reflections.CubeMapProperty, _reflectionTexture);
        }
    }
}
