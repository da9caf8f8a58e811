/*
 * Renders the lightmaps one after another on the GPU. Compute frames the lit area with an
 * orthographic camera, draws DepthTexture and calls DoLightmapping, which draws positions and hits
 * in texture space and combines them. With blurring, HBlur and VBlur then write the result into
 * one channel of a texture that several lightmaps can share. BeginCompute must run first, since it
 * sets Light and _camera and, through CreateLightmapping, the materials and DepthTexture. The
 * passes hand values to the shaders through Shader.Globals and _currentChanneledLightmap from one
 * lightmap to the next, so the order of the steps and of the lightmaps matters.
 */
using Zorvik.Graphics;

namespace Zorvik.TrackCommon;

// Each lightmap is computed in two steps. The first draws the depths of the surfaces nearest to the sun. The second darkens all texels behind these
// surfaces.
public partial class RuntimeLightmappingInstance
{
    /// <summary>The light's frustum around the area that a lightmap covers.</summary>
    public struct LightParameters
    {
        /// <summary>
        /// Takes a world position into the light's clip space. It is the product of the two
        /// matrices below, so it must be computed again if either changes.
        /// </summary>
        public Matrix4x4 shadowMatrix;
        public Matrix4x4 viewMatrix;
        public Matrix4x4 projMatrix;
        public float zNear;
        public float zFar;
    }

    public static class Uniforms
    {
        public static readonly PropertyId ShadowMatrixProperty = "shadowMatrix";
        public static readonly PropertyId ShadowDepthBiasProperty = "shadowsDepthBias";
        public static readonly PropertyId BillboardShadowsDepthBiasProperty = "billboardShadowsDepthBias";
        public static readonly PropertyId ShadowsNormalBiasProperty = "shadowsNormalBias";
        public static readonly PropertyId LmlightDirectionProperty = "lmlightDirection";
    }

    /// <summary>
    /// Passed to Render for the depth pass only, so objects whose shaders lack this tag cast no
    /// shadow.
    /// </summary>
    private const string DepthTag = "LMReplaceShader";
    private const string BakeOn = "V_BLUR_BAKE_ON";
    private const string BakeOff = "V_BLUR_BAKE_OFF";
    private const float NearPlane = 0.001f;
    /// <summary>
    /// The diagonal of a square with sides of 1. A square of 10 units that appears turned by 45
    /// degrees is 14.142 units wide, so the frustum is enlarged by this factor.
    /// </summary>
    private const float Diagonal = 1.4142f;

    private static readonly PropertyId _eye = "_lmWorldSpaceCameraPos";
    private static readonly PropertyId _depthTexture = "depthTexture";
    private static readonly PropertyId _positionTexture = "positionTexture";
    private static readonly PropertyId _lightmapSize = "LMtextureSize";
    private static readonly PropertyId _textureSize = "textureSize";
    private static readonly PropertyId _inverseSize = "invTextureSize";
    private static readonly PropertyId _offset = "offsetuv";
    private static readonly PropertyId _bakeTilingOffset = "bakeTilingOffset";
    private static readonly PropertyId _additiveTexture = "additiveTexture";
    private static readonly PropertyId _channelMask = "lightmapChannelMask";
    private static readonly PropertyId _bakeFactor = "lightmapBakeFactor";

    /// <summary>
    /// Holds only the renderers of the lightmap that is being drawn in texture space, so that the
    /// camera can select them by their layer.
    /// </summary>
    private readonly int _lightmapLayer = SceneLayers.Lightmap;
    private readonly int _defaultLayer = 0;
    private Material? _extendDepthMaterial;
    private Material? _createLightmapMaterial;
    private Material? _HBlurMaterial;
    private Material? _VBlurMaterialA;
    private Material? _VBlurMaterialR;
    private Material? _VBlurMaterialG;
    private Material? _VBlurMaterialB;

    /// <summary>The channels that contain a renderer's lightmap.</summary>
    private readonly Dictionary<Renderer, Vector4> _masks = [];

    /// <summary>The texture that still has free channels.</summary>
    private RenderTexture? _currentChanneledLightmap;

    /// <summary>Prepares a new computation. Its materials are kept for the next one.</summary>
    public void CreateLightmapping()
    {
        // Releases the depth texture of an earlier computation, which would otherwise be lost when
        // the property is overwritten below.
        DestroyLightmappings();
        // The seven materials are created together, so this one tells whether all of them exist.
        if (_extendDepthMaterial is null)
        {
            _extendDepthMaterial = new Material(Manager.extendDepthShader);
            _createLightmapMaterial = new Material(Manager.createLightmapShader);
            _VBlurMaterialA = new Material(Manager.VBlurShaderA);
            _VBlurMaterialR = new Material(Manager.VBlurShaderR);
            _VBlurMaterialG = new Material(Manager.VBlurShaderG);
            _VBlurMaterialB = new Material(Manager.VBlurShaderB);
            _HBlurMaterial = new Material(Manager.HBlurShader);
        }
        int size = Settings.DepthTextureSize;
        DepthTexture = RuntimeLightmapTools.GetTemporaryRenderTexture(
            size,
            size,
            DepthBufferIn32Bits ? 32 : 16,
            RenderTextureFormat.Rgba8,
            FilterMode.Point
        );
    }

    /// <summary>
    /// Fits an orthographic frustum to the lightmap's worldBounds, which must be set before. If the
    /// largest size is 100 and FarScale is 1, size is 141.42, half is 70.71 and far is 282.84. The
    /// eye is then 141.42 units from the centre towards the sun, so the centre lies midway through
    /// the depth range for any FarScale. The eye is also stored as a global shader value, so a call
    /// affects later draws.
    /// </summary>
    public LightParameters ComputeLightParameters(Light light, Lightmap lightmap, bool debugLightBounds)
    {
        Vector3 way = light.Transform.Forward.Normalized;
        Bounds bounds = lightmap.worldBounds;
        float size = Diagonal * RuntimeLightmapTools.Max(bounds.Size);
        float far = size * 2f * FarScale;
        float half = size * 0.5f;
        Vector3 eye = bounds.Center - way * (far * 0.5f);
        // The Z axis points back to the sun, so the scene has negative Z in view space once the
        // matrix is inverted below.
        Quaternion turn = Quaternion.LookRotation(-way, Vector3.Up);
        Shader.Globals.SetVector(_eye, new Vector4(eye.X, eye.Y, eye.Z, 0f));
        if (debugLightBounds)
            ShowBounds(lightmap, eye, turn, new Vector3(half, half, far));
        // Bounds without any size would make opposite planes of the frustum coincide, and the
        // projection divides by their distance. The replacement gives a width and height of 2
        // units.
        if (half < float.Epsilon)
        {
            Log.Warning($"Null Bounding box size: {lightmap.RootSceneObject}");
            half = 1f;
        }
        var parameters = new LightParameters
        {
            viewMatrix = Matrix4x4.Compose(eye, turn, Vector3.One).Inverse,
            projMatrix = Matrix4x4.Orthographic(half, -half, -half, half, NearPlane, far),
            zNear = NearPlane,
            zFar = far,
        };
        // The view matrix is applied first. CreateCamera uses the same two matrices, so a position
        // that is projected with this product matches the place where the depth pass drew it.
        parameters.shadowMatrix = parameters.projMatrix * parameters.viewMatrix;
        return parameters;
    }

    /// <summary>
    /// Sets up the one camera that BeginCompute has added; no new camera is created. Each call
    /// overwrites the settings of the previous pass, including its replacement shader.
    /// </summary>
    public Camera CreateCamera(int cullingMask, in LightParameters parameters)
    {
        Camera camera = _camera!;
        camera.ResetReplacementShader();
        camera.Clear = CameraClear.Color;
        camera.BackgroundColor = Color.Clear;
        camera.IsOrthographic = true;
        camera.OrthographicSize = LightmapSize;
        camera.NearPlane = parameters.zNear;
        camera.FarPlane = parameters.zFar;
        camera.CullingMask = cullingMask;
        // The camera's transform is not moved to the eye, so the view has to come from these
        // matrices.
        camera.WorldToCamera = parameters.viewMatrix;
        camera.Projection = parameters.projMatrix;
        return camera;
    }

    /// <param name="replacementTag">The shader tag of the objects to draw; empty for all objects.</param>
    public void Render(Camera camera, RenderTexture renderTexture, Shader shader, string replacementTag)
    {
        // Drawing can change the active texture, so the caller's texture is put back afterwards.
        // The target and the replacement shader stay set on the camera.
        RenderTexture? before = RenderTexture.Active;
        camera.TargetTexture = renderTexture;
        camera.SetReplacementShader(shader, replacementTag);
        camera.RenderWithoutRestore();
        RenderTexture.Active = before;
    }

    /// <summary>
    /// Computes one lightmap and assigns it to its renderers. SetupRenderers must have stored the
    /// original layers of all lightmaps before the first call, because the layers are changed here
    /// and read back from _renderersLayer at the end.
    /// </summary>
    public void Compute(Lightmap lightmap, int cullingMask)
    {
        LightParameters parameters = ComputeLightParameters(Light!, lightmap, DebugLightBounds);
        Camera camera = CreateCamera(cullingMask, parameters);
        RuntimeLightmapSettings settings = Settings;
        PropertyBlock globals = Shader.Globals;
        Vector3 toLight = -Light!.Transform.Forward.Normalized;
        globals.SetMatrix(Uniforms.ShadowMatrixProperty, parameters.shadowMatrix);
        globals.SetFloat(Uniforms.ShadowDepthBiasProperty, settings.ShadowsDepthBias);
        globals.SetFloat(Uniforms.BillboardShadowsDepthBiasProperty, settings.BillboardShadowsDepthBias);
        globals.SetFloat(Uniforms.ShadowsNormalBiasProperty, -settings.ShadowsNormalBias);
        globals.SetVector(Uniforms.LmlightDirectionProperty, new Vector4(toLight.X, toLight.Y, toLight.Z, 0f));
        // Stays null if the effect is disabled or there are no shadow meshes. Otherwise the meshes
        // are active only while the depths are drawn, so that they darken the ground without being
        // visible themselves.
        SceneObject? feet = settings.FakeAoEnabled ? ShadowMeshes : null;
        // The lightmap's own objects cast shadows too, provided that cullingMask includes the
        // default layer.
        Move(lightmap, _defaultLayer);
        feet?.SetActive(true);
        Render(camera, DepthTexture!, Manager.renderZShader, DepthTag);
        feet?.SetActive(false);
        Move(lightmap, _lightmapLayer);
        DoLightmapping(lightmap, parameters);
        foreach (Renderer renderer in lightmap.Renderers)
        {
            // The block is shared by all renderers, so it is first filled with this renderer's own
            // values. Otherwise it would pass on those of the previous renderer.
            renderer.GetPropertyBlock(_materialProps);
            _materialProps.SetTexture(RuntimeLightmapping.LightmapPropertyId, lightmap.LightmapTexture!);
            _materialProps.SetVector(Engine.Lightmaps.ScaleOffsetName, renderer.LightmapScaleOffset);
            // If a renderer belongs to several lightmaps, its mask has several channels, and the shader selects one by the texture coordinates.
            Vector4 others = _masks.GetValueOrDefault(renderer);
            // A renderer in lightmaps with channels 0 and 2 ends up with (1, 0, 1, 0). Its texture
            // is replaced each time, so such lightmaps have to share one texture.
            _masks[renderer] = others + lightmap.channelMask;
            _materialProps.SetVector(_channelMask, _masks[renderer]);
            _materialProps.SetFloat(_bakeFactor, lightmap.bakeFactor);
            renderer.SetPropertyBlock(_materialProps);
            renderer.SceneObject.Layer = _renderersLayer.GetValueOrDefault(renderer.SceneObject, _defaultLayer);
            RuntimeLightmapTools.EnableRuntimeLightmaps(true, renderer);
        }
    }

    /// <summary>
    /// Needs the depths of the same lightmap in DepthTexture and the same parameters that they were
    /// drawn with. Sets LightmapTexture either to a shared texture, if blurring is enabled, or to
    /// one of its own.
    /// </summary>
    public void DoLightmapping(Lightmap lightmap, in LightParameters parameters)
    {
        int size = LightmapSize;
        Move(lightmap, _lightmapLayer);
        Camera camera = CreateCamera(1 << _lightmapLayer, parameters);
        PropertyBlock globals = Shader.Globals;
        globals.SetTexture(_depthTexture, DepthTexture!);
        globals.SetMatrix(Uniforms.ShadowMatrixProperty, parameters.shadowMatrix);
        globals.SetFloat(_lightmapSize, size);
        globals.SetFloat(_inverseSize, 1f / size);
        globals.SetVector(_offset, new Vector4(lightmap.TilingOffset.Z, lightmap.TilingOffset.W, 0f, 0f));
        // DrawInTextureSpace uses this material but doesn't set its size, so this must come before
        // the two draws.
        SetTextureSize(_extendDepthMaterial!, size);
        RenderTexture positions = DrawInTextureSpace(camera, Manager.createPositionShader);
        RenderTexture hits = DrawInTextureSpace(camera, Manager.createDepthShader);
        Material result = _createLightmapMaterial!;
        result.SetTexture(_positionTexture, positions);
        // The material's property has the same name as the global one above but holds a different
        // texture: here the hits in texture space, there the depths seen from the sun.
        result.SetTexture(_depthTexture, hits);
        if (Settings.Blur)
        {
            RenderTexture raw = AllocateTexture(size);
            Drawing.Copy(null, raw, result);
            Release(positions, hits);
            VBlur(lightmap, HBlur(raw));
            // VBlur has just set the texture, which is created with point filtering, so the filter
            // can only be chosen now.
            lightmap.LightmapTexture!.Filter = PointFilter ? FilterMode.Point : FilterMode.Linear;
        }
        else
        {
            if (lightmap.LightmapTexture is null || lightmap.LightmapTexture.Width != size)
                lightmap.LightmapTexture = AllocateTexture(size);
            Drawing.Copy(null, lightmap.LightmapTexture, result);
            Release(positions, hits);
        }
        // Clears the layer for the next lightmap, whose draws would otherwise include these
        // objects.
        Move(lightmap, _defaultLayer);
    }

    /// <summary>
    /// Takes over the given texture and releases it, so the caller must not use it again. The
    /// caller must release the returned texture, which VBlur does.
    /// </summary>
    public RenderTexture HBlur(RenderTexture renderTexture)
    {
        SetTextureSize(_HBlurMaterial!, renderTexture.Width);
        RenderTexture blurred = RuntimeLightmapTools.GetTemporaryRenderTexture(
            renderTexture.Width,
            renderTexture.Height,
            0,
            RenderTextureFormat.Rgba8,
            FilterMode.Point
        );
        Drawing.Copy(renderTexture, blurred, _HBlurMaterial);
        Release(renderTexture);
        return blurred;
    }

    /// <summary>Blurs the image vertically into the lightmap's channel. Up to four lightmaps share a texture.</summary>
    public void VBlur(Lightmap lightmap, RenderTexture renderTexture)
    {
        // Channels other than 0 to 3 are rejected here, before the lightmap or the shared texture
        // is changed.
        Material blur = GetVBlurMaterial(lightmap.channel)
            ?? throw new ArgumentOutOfRangeException(nameof(lightmap), $"A texture has no colour channel {lightmap.channel}");
        Vector4 mask = default;
        mask[lightmap.channel] = 1f;
        lightmap.channelMask = mask;
        // Lightmaps with channels 0, 1, 2, 0 use two textures: the first three share one, and the
        // last starts another. A lightmap that joins a texture gives up AutoRelease, so that
        // ClearLightmaps doesn't release the texture once per channel. The first lightmap of a
        // computation needs channel 0 or StartsNewTexture, because the field keeps its value
        // between computations.
        if (lightmap.channel == 0 || lightmap.StartsNewTexture || _currentChanneledLightmap is null)
        {
            _currentChanneledLightmap = RuntimeLightmapTools.GetTemporaryRenderTexture(
                renderTexture.Width,
                renderTexture.Height,
                0,
                RenderTextureFormat.Rgba8,
                FilterMode.Point
            );
            // Unused channels count as fully lit.
            Drawing.Copy(RuntimeLightmapTools.WhiteTexture, _currentChanneledLightmap);
        }
        else
            lightmap.AutoRelease = false;
        // Runs for lightmaps without a painted texture as well, so that the keyword of the
        // previous lightmap doesn't stay on.
        RuntimeLightmapTools.EnableKeyword(ApplyBakedTextures(lightmap, blur), BakeOn, BakeOff);
        // A lightmap that is drawn again may already use the shared texture, which must not be
        // released while its other channels are needed.
        if (lightmap.LightmapTexture is { } former && !ReferenceEquals(former, _currentChanneledLightmap))
            Release(former);
        lightmap.LightmapTexture = _currentChanneledLightmap;
        SetTextureSize(blur, renderTexture.Width);
        Drawing.Copy(renderTexture, _currentChanneledLightmap, blur);
        Release(renderTexture);
    }

    /// <summary>
    /// The order must match the components of channelMask: channel 3 is the mask's W and therefore
    /// alpha.
    /// </summary>
    public Material? GetVBlurMaterial(int channel) =>
        channel switch
        {
            0 => _VBlurMaterialR,
            1 => _VBlurMaterialG,
            2 => _VBlurMaterialB,
            3 => _VBlurMaterialA,
            _ => null,
        };

    public void SetTextureSize(Material material, int size)
    {
        // Gives the shader the size in texels and the width of one texel: 512 and 0.001953125. One
        // value serves both axes, so the textures must be square.
        material.SetFloat(_textureSize, size);
        material.SetFloat(_inverseSize, 1f / size);
    }

    /// <summary>
    /// Returns whether there is a painted texture, and if so sets it on the material. The placement
    /// is passed inverted: a tiling of 0.5 and an offset of 0.25 become 2 and -0.25, which undo it
    /// when the offset is added before multiplying. The tiling must not be zero, as it is a
    /// divisor.
    /// </summary>
    public bool ApplyBakedTextures(Lightmap lightmap, Material material)
    {
        if (lightmap.AdditiveTexture is not { } painted)
            return false;
        Vector4 place = lightmap.AdditiveTextureTilingOffset;
        material.SetVector(_bakeTilingOffset, new Vector4(1f / place.X, 1f / place.Y, -place.Z, -place.W));
        material.SetTexture(_additiveTexture, painted);
        return true;
    }

    private static RenderTexture AllocateTexture(int size) =>
        RuntimeLightmapTools.GetTemporaryRenderTexture(size, size, 0, RenderTextureFormat.Rgba8, FilterMode.Point);

    private static void Release(params ReadOnlySpan<RenderTexture> textures)
    {
        foreach (RenderTexture texture in textures)
            RuntimeLightmapTools.ReleaseTemporaryRenderTexture(texture);
    }

    /// <summary>
    /// Also activates the objects, since SetRenderers collects inactive ones too and these would
    /// not be drawn. They stay active afterwards.
    /// </summary>
    private static void Move(Lightmap lightmap, int layer)
    {
        foreach (Renderer renderer in lightmap.Renderers)
        {
            renderer.SceneObject.Layer = layer;
            renderer.SceneObject.SetActive(true);
        }
    }

    private static void ShowBounds(Lightmap lightmap, Vector3 eye, Quaternion turn, Vector3 volume)
    {
        Bounds bounds = lightmap.worldBounds;
        // Centred on the bounds rather than the eye, because the eye is half the far distance away
        // from their centre.
        Show("bboxlight", Shapes.Box(1f, 1f, 1f), bounds.Center, turn, volume);
        Show("bbox", Shapes.Box(1f, 1f, 1f), bounds.Center, Quaternion.Identity, bounds.Extents * 2f);
        Show("positionLight", Shapes.Sphere(0.5f), eye, Quaternion.Identity, Vector3.One);

        void Show(string name, Mesh mesh, Vector3 place, Quaternion rotation, Vector3 scale)
        {
            var shape = new SceneObject($"{name}{lightmap.RootSceneObject}");
            shape.AddComponent<MeshFilter>().SharedMesh = mesh;
            shape.AddComponent<MeshRenderer>().SharedMaterial = new Material(BuiltInShaders.Surface);
            shape.Transform.SetPositionAndRotation(place, rotation);
            shape.Transform.LocalScale = scale;
        }
    }

    /// <summary>Draws the objects in texture space and extends their values beyond the edges.</summary>
    private RenderTexture DrawInTextureSpace(Camera camera, Shader shader)
    {
        RenderTexture drawn = AllocateTexture(LightmapSize);
        // Extending reads a texel's surroundings, so it can't write into the texture that it
        // reads. The caller must release the returned texture.
        RenderTexture extended = AllocateTexture(LightmapSize);
        // The empty tag lets the shader replace those of all objects, so only the camera's layer
        // limits what is drawn.
        Render(camera, drawn, shader, "");
        Drawing.Copy(drawn, extended, _extendDepthMaterial);
        Release(drawn);
        return extended;
    }
}
