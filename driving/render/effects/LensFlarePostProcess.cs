/*
 * Renders a row of textured quads into a small texture that the camera adds to its image.
 * Initialize finds the directional light, hangs an occluder quad on it and fills the shared vertex
 * arrays. Before each render, OnPreCameraRender moves the quad to the sun's place, advances the
 * fade and rewrites the vertices and colours. ApplyPostProcessEffect then draws these arrays, or
 * returns no texture while the sun is hidden. OnDisable destroys the quad and drops the arrays,
 * after which Initialize is needed again.
 */
using Zorvik.Graphics;

namespace Zorvik.Rendering;

/// <summary>Draws the rings and dots that the visible sun causes in a lens.</summary>
public sealed partial class LensFlarePostProcess : PostProcessEffect
{
    /// <summary>
    /// Switched on and off in ApplyPostProcessEffect, so that the compositor reads the flare
    /// texture only while there is one.
    /// </summary>
    private const string Keyword = "LENSFLARE_ON";

    [Authored]
    internal List<Flare> _lensFlares = [];

    [Authored]
    internal Shader? _lensFlareOccluderShader;

    [Authored]
    internal float _sunSize = 50f;

    [Authored]
    internal float _sunDistance = 1000f;

    [Authored]
    internal Vector2 _sunRotationOffset;

    [Authored]
    internal Texture? _lensFlareTexture;

    [Authored]
    internal float _lensFlareStrengh = 1f;

    /// <summary>
    /// CreateFlares replaces this with the level's LensFlareMaxCount, or with 4 if there are no
    /// level settings.
    /// </summary>
    [Authored]
    internal int _maxFlareCount = 5;

    /// <summary>
    /// CreateFlares sets this to the smaller of the list's length and the limit: 7 flares with a
    /// limit of 5 give 5. The array sizes and the loop in OnPreCameraRender depend on it.
    /// </summary>
    [Authored]
    internal int _flareCount = 3;

    private ZorvikCamera? _owner;
    private Camera? _camera;
    private Light? _light;
    private SceneObject? _occlusionQuad;
    private Vector3 _lightScreenPosition;
    private float _rotationAngle;
    private RenderTexture? _renderTexture;
    /// <summary>
    /// Four entries per flare in list order, as in the UV and colour arrays: the third flare owns
    /// entries 8 to 11.
    /// </summary>
    private Vector3[] _flareMeshVertex = [];
    private Vector2[] _flareMeshUv = [];
    private Color[] _flareMeshColor = [];
    private int[] _flareMeshIndices = [];

    public static class Uniforms
    {
        public static readonly PropertyId LensFlareTexProperty = "_LensFlareTex";
        public static readonly PropertyId SunScreenCenterProperty = "_SunScreenCenter";
        public static readonly PropertyId KernelOffsetSizeProperty = "_kernelOffsetSize";
    }

    /// <summary>The flares in drawing order. If the graphics quality limits their number, only the first ones are drawn.</summary>
    public List<Flare> LensFlares
    {
        get => _lensFlares;
        // After Initialize, a new list needs at least _flareCount entries, because
        // OnPreCameraRender indexes that many. Texture areas are copied only in CreateFlares, so
        // those of the old list stay in use until then.
        set => _lensFlares = value;
    }

    public Shader? LensFlareOccluderShader
    {
        get => _lensFlareOccluderShader;
        set => _lensFlareOccluderShader = value;
    }

    // In metres.
    public float SunSize
    {
        get => _sunSize;
        set => _sunSize = value;
    }

    public float SunDistance
    {
        get => _sunDistance;
        set => _sunDistance = value;
    }

    /// <summary>Angles between the direction of the light and the sun that is visible in the sky, in degrees.</summary>
    public Vector2 SunRotationOffset
    {
        get => _sunRotationOffset;
        set => _sunRotationOffset = value;
    }

    public Texture? LensFlareTexture
    {
        get => _lensFlareTexture;
        set => _lensFlareTexture = value;
    }

    public override PostProcessEffectType GetEffectType() => PostProcessEffectType.Additive;

    public override bool NeedDownScaledSource() => true;

    public override bool IsAllowed(List<IPostProcessEffect> effects)
    {
        // A missing level sets no limit; only an explicit maximum of 0 forbids the flares.
        if (!base.IsAllowed(effects) || LevelSettings is { LensFlareMaxCount: 0 })
            return false;
        var shafts = (LightShaftPostProcess?)effects.Find(static effect => effect.GetType() == typeof(LightShaftPostProcess));
        // Light shafts displace the flares only if they are allowed themselves. Where the level
        // forbids shafts, the flares remain even with ExcludeLensFlare set.
        return shafts is null || !shafts.IsAllowed(effects) || !shafts.ExcludeLensFlare;
    }

    public override void Initialize(ZorvikCamera zorvikCamera, Camera camera)
    {
        base.Initialize(zorvikCamera, camera);
        // Needed before CreateFlares, since the flares read the buffer's width and height from it
        // to stay square.
        _owner = zorvikCamera;
        _enabled &= LevelSettings is not { LensFlareMaxCount: 0 };
        if (!_enabled)
            return;
        if (Shader == null || _flareCount == 0 || _lensFlareTexture == null || _lensFlareOccluderShader == null)
        {
            Logger.LogWarning(GetType().Name, "Some parameters are missing. Post effect cannot run.");
            _enabled = false;
            return;
        }
        // Without a light the effect stays enabled, which is why the later methods test _light
        // themselves.
        if (!TryGetLightInScene(out _light, LightType.Directional))
        {
            Logger.LogWarning(GetType().Name, " No light found for post effect.");
            return;
        }
        CreateOccluder(_light, _lensFlareOccluderShader);
        CreateMaterial();
        CreateFlares();
    }

    public override void OnPreCameraRender(Camera camera, RenderTexture? source)
    {
        if (!_enabled || _light == null || _occlusionQuad == null)
            return;
        // Kept for GetSunSizeInPixels, which runs later, during drawing.
        _camera = camera;
        PlaceSun(camera, _light.Transform, _occlusionQuad.Transform);
        // The sun has to be placed first, because the screen test reads the quad's new position.
        // While hidden, the arrays keep their old content, which ApplyPostProcessEffect does not
        // draw.
        if (!UpdateVisibility(IsSunOnScreen(camera, _occlusionQuad.Transform)))
            return;
        // Each UpdateFlare call advances this by 4. The order has to match CreateFlares, because
        // the UVs are written only there.
        int vertex = 0;
        for (int i = 0; i < _flareCount; i++)
        {
            Flare flare = _lensFlares[i];
            flare.UpdateFlare(
                _owner!,
                _lightScreenPosition.X,
                _lightScreenPosition.Y,
                _rotationAngle,
                _lensFlareStrengh,
                Maths.Clamp01(_transitionValue),
                _flareMeshVertex,
                _flareMeshColor,
                ref vertex
            );
        }
    }

    public override PostEffectResult ApplyPostProcessEffect(
        Camera camera,
        RenderTexture sourceEffectTexture,
        RenderTexture? downScaledSource
    )
    {
        if (
            !_enabled
            || _light == null
            || _visibleState is VisibilityState.Hidden
            || Material is not { } material
            || downScaledSource is not { } small
        )
        {
            // Additive effects are called even while disabled, so the keyword can be cleared here.
            DisableEffectOnCompositer(Keyword);
            return new PostEffectResult(Uniforms.LensFlareTexProperty, null, true);
        }
        ActivateEffectOnCompositer(Keyword);
        // The texture is reused for the next image and released in OnDisable, so the camera must
        // not release it.
        return new PostEffectResult(Uniforms.LensFlareTexProperty, Draw(material, small), false);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        // The quad is a child of the light and would otherwise stay in the scene.
        if (_occlusionQuad != null)
            DestroyNow(_occlusionQuad);
        _occlusionQuad = null;
        _camera = null;
        _light = null;
        _flareMeshVertex = [];
        _flareMeshUv = [];
        _flareMeshColor = [];
        _flareMeshIndices = [];
        ReleaseTexture(ref _renderTexture);
    }

    private void CreateOccluder(Light light, Shader shader)
    {
        _occlusionQuad = new SceneObject("LightOcclusionDetector", typeof(MeshFilter), typeof(MeshRenderer))
        {
            Layer = SceneLayers.IgnoreReflection,
            Tag = DontSave.TagName,
        };
        _occlusionQuad.GetComponent<MeshFilter>()!.SharedMesh = GraphicsHelper.BuildQuadMesh(1, horizontal: false, createUv2: false);
        // One step after the background queue, so the quad is drawn behind ordinary objects in
        // queue order.
        _occlusionQuad.GetComponent<MeshRenderer>()!.SharedMaterial = new Material(shader) { Queue = RenderQueue.Background + 1 };
        Transform quad = _occlusionQuad.Transform;
        // PlaceSun later overwrites position and scale but not rotation. The quad therefore keeps
        // the light's orientation, which supplies the up and right directions for the corner test.
        quad.SetParent(light.Transform);
        quad.LocalPosition = Vector3.Zero;
        quad.LocalRotation = Quaternion.Identity;
        quad.LocalScale = Vector3.One;
    }

    private void CreateFlares()
    {
        if (LevelSettings is { } level)
            _maxFlareCount = level.LensFlareMaxCount;
        else
        {
            Logger.LogWarning(GetType().Name, "No GraphicsQualityManager or GraphicsQualityLevel found.");
            _maxFlareCount = 4;
        }
        _flareCount = Math.Min(_lensFlares.Count, _maxFlareCount);
        int corners = _flareCount * 4;
        int vertex = 0;
        int index = 0;
        // Sized exactly for _flareCount: 3 flares take 12 vertices and 18 indices. The flares
        // write at the running offsets without checking them.
        _flareMeshVertex = new Vector3[corners];
        _flareMeshUv = new Vector2[corners];
        _flareMeshColor = new Color[corners];
        _flareMeshIndices = new int[_flareCount * 6];
        for (int i = 0; i < _flareCount; i++)
        {
            Flare flare = _lensFlares[i];
            flare.InitializeGlobalFlaresMesh(
                _owner!,
                _flareMeshVertex,
                _flareMeshColor,
                _flareMeshUv,
                _flareMeshIndices,
                ref vertex,
                ref index
            );
        }
    }

    private RenderTexture Draw(Material material, RenderTexture small)
    {
        small.Filter = FilterMode.Linear;
        material.SetVector(
            Uniforms.SunScreenCenterProperty,
            new Vector4(_lightScreenPosition.X, _lightScreenPosition.Y, _lightScreenPosition.Z, 0f)
        );
        material.SetFloat(Uniforms.KernelOffsetSizeProperty, GetSunSizeInPixels(_occlusionQuad!.Transform));
        material.MainTexture = small;
        material.SetTexture(Uniforms.LensFlareTexProperty, _lensFlareTexture);
        // Takes the size and format of the downscaled image, a quarter of the camera's width and
        // height.
        RenderTexture flares = EnsureTexture(ref _renderTexture, small.Description);
        flares.Filter = FilterMode.Linear;
        // Drawing needs the flare texture as active target; the previous one is put back below so
        // that later rendering does not land in it.
        RenderTexture? before = RenderTexture.Active;
        RenderTexture.Active = flares;
        // The result is added to the image, so black areas leave it unchanged.
        Drawing.Clear(color: true, depth: true, Color.Black);
        // Flare vertices are in screen units from 0 to 1, so this projection spreads that square
        // over the whole texture; (0.5, 0.5) is its centre.
        Drawing.SetViewProjection(Matrix4x4.Identity, Matrix4x4.Orthographic(0f, 1f, 0f, 1f, -1f, 100f));
        Drawing.DrawQuads(_flareMeshVertex, _flareMeshUv, _flareMeshColor, Matrix4x4.Identity, material);
        RenderTexture.Active = before;
        return flares;
    }
}
