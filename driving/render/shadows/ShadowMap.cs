namespace Zorvik.Graphics;

/// <summary>
/// The shadow map of one object, for example a car. More detailed than the sun's shadow map. The shadow appears on the object and its children, for
/// example on a mesh that lies on the ground.
/// </summary>
public sealed class ShadowMap
{
    public const string RenderZShaderName = "Zorvik/Legacy/Lightmap/RenderZ";
    public const string ShadowEnabledKeyword = "ZORVIK_SHADOWMAP";

    /// <summary>Set if the maps contain depths. Otherwise they contain colours that encode depths.</summary>
    public const string NativeShadowKeyword = "ZORVIK_NATIVESHADOW";

    private const int DefaultTextureSize = 512;

    // In metres.
    private const float NearPlane = 0.001f;
    private const float MinViewSize = 0.1f;

    private readonly List<Renderer> _receiverRenderers = [];
    private readonly List<PropertyBlock> _receiverBlocks = [];
    private readonly List<Material> _receiverMaterials = [];
    private readonly CommandList _commandBuffer = new("Shadow map");
    private List<ShadowMesh> _sourceMeshes = [];
    private bool _initialized;
    private bool _destroyShadowMeshes;
    private Bounds _worldBounds;
    private SceneObject? _receiverObject;
    private RenderTexture? _shadowMap;
    private Light? _light;
    private Material? _defaultShadowMaterial;
    private ShadowUniforms _uniforms = new();
    private LightParameters _lightParameters;

    /// <summary>The properties of each caster's renderer, which also apply in the shadow map.</summary>
    private readonly List<PropertyBlock> _sourceBlocks = [];
    private readonly Dictionary<Shader, Material> _shadowMaterials = new(ReferenceEqualityComparer.Instance);

    private ShadowMapCameraParameter? _cameraParameters;

    /// <summary>Whether the texture has any content. Nothing is drawn without a sun.</summary>
    private bool _isDrawn;

    /// <summary>An object that casts a shadow.</summary>
    /// <param name="Renderer">Null for a mesh that was created only for the shadow.</param>
    public readonly record struct ShadowMesh(
        Mesh? Mesh,
        Transform Transformation,
        Renderer? Renderer,
        Material? Material,
        int MaterialPass
    );

    /// <summary>The view of the object from the sun.</summary>
    public struct LightParameters
    {
        public Matrix4x4 ShadowMatrix;
        public Matrix4x4 ViewMatrix;
        public Matrix4x4 ProjMatrix;
        public Vector4 LightPosition;
        public float ZNear;
        public float ZFar;
    }

    /// <summary>The names of the shader properties that the map sets. Callers may use other names.</summary>
    public sealed class ShadowUniforms
    {
        public PropertyId ShadowMapProperty { get; set; } = "_ShadowMap";
        public PropertyId ShadowMatrixProperty { get; set; } = "shadowMatrix";
        public PropertyId ShadowDepthBiasProperty { get; set; } = "shadowsDepthBias";
        public PropertyId BillboardShadowsDepthBiasProperty { get; set; } = "billboardShadowsDepthBias";
        public PropertyId ShadowsNormalBiasProperty { get; set; } = "shadowsNormalBias";
        public PropertyId LmlightDirectionProperty { get; set; } = "lmlightDirection";
    }

    public int TextureSize { get; set; } = DefaultTextureSize;

    /// <summary>How far the shadow reaches, relative to the object's size. Objects in the air need more.</summary>
    public float ShadowFarPlaneFactor { get; set; } = 2f;

    /// <summary>The minimum difference in depth that casts a shadow, in metres.</summary>
    public float ShadowsDepthBias { get; set; } = 0.02f;

    /// <summary>The depth bias for billboards. It keeps them from shadowing themselves.</summary>
    public float BillboardShadowsDepthBias { get; set; } = 0.04f;
    public float ShadowsNormalBias { get; set; }

    /// <summary>Whether to draw shadows as on graphics cards that can't compare depths.</summary>
    public bool ForceEmulatedShadows { get; set; }
    public LightParameters Parameters => _lightParameters;

    /// <summary>An optional component that also sets the light parameters before its camera draws.</summary>
    public ShadowMapCameraParameter? CameraParameters
    {
        get => _cameraParameters;
        set => _cameraParameters = value;
    }

    /// <param name="receiver">The object whose renderers show the shadow.</param>
    /// <param name="destroyShadowMeshes">Whether the meshes were created for this map and are destroyed with it.</param>
    /// <param name="shaderName">The shader that draws the depths; empty for the default.</param>
    public void Initialize(
        List<ShadowMesh> sourceMeshes,
        SceneObject receiver,
        int textureSize,
        ShadowUniforms uniforms,
        bool destroyShadowMeshes,
        string shaderName
    )
    {
        if (_initialized)
            Clear();
        _receiverObject = receiver;
        _sourceMeshes = sourceMeshes;
        _destroyShadowMeshes = destroyShadowMeshes;
        ProcessReceiver(receiver);
        TextureSize = textureSize;
        _uniforms = uniforms;
        Shader? shader = GraphicsManager.FindShader(shaderName.Length == 0 ? RenderZShaderName : shaderName);
        _defaultShadowMaterial = shader == null ? null : new Material(shader);
        Shader.GlobalKeywords[NativeShadowKeyword] = SupportsNativeShadows();
        _initialized = true;
    }

    /// <summary>Draws the map for a directional light. Uses the sun if the light is null or of another type.</summary>
    public void Compute(Light? light)
    {
        if (!_initialized)
            return;
        _light = light is { Type: LightType.Directional } && light != null ? light : FindLight();
        PrepareTexture();
        if (_light == null)
            return;
        UpdateLightParameters();
        Render();
    }

    /// <summary>Updates the view from the sun. The shadow then moves with the object even if the map isn't drawn again.</summary>
    public void UpdateLightParameters()
    {
        if (_light == null || _receiverObject == null)
            return;
        Vector3 forward = _light.Transform.Forward.Normalized;
        Vector3 box = _worldBounds.Size;
        float size = MathF.Max(MathF.Max(box.X, box.Y), MathF.Max(box.Z, MinViewSize));
        float half = size * 0.5f;
        float far = size * ShadowFarPlaneFactor;
        Vector3 eye = _receiverObject.Transform.Position - forward * (far * 0.5f);
        Matrix4x4 view = Matrix4x4.Compose(eye, Quaternion.LookRotation(-forward, Vector3.Up), Vector3.One).Inverse;
        Matrix4x4 projection = Matrix4x4.Orthographic(half, -half, -half, half, NearPlane, far * 2f);
        _lightParameters = new LightParameters
        {
            ViewMatrix = view,
            ProjMatrix = projection,
            ShadowMatrix = projection * view,
            LightPosition = eye,
            ZNear = NearPlane,
            ZFar = far,
        };
    }

    /// <summary>Sets the map on all receivers.</summary>
    public void PostCompute()
    {
        if (!_initialized || !_isDrawn)
            return;
        for (int i = 0; i < _receiverRenderers.Count; i++)
        {
            Renderer renderer = _receiverRenderers[i];
            if (renderer == null)
                continue;
            PropertyBlock block = _receiverBlocks[i];
            renderer.GetPropertyBlock(block);
            block.SetMatrix(_uniforms.ShadowMatrixProperty, _lightParameters.ShadowMatrix);
            block.SetTexture(_uniforms.ShadowMapProperty, _shadowMap);
            block.SetFloat(_uniforms.ShadowDepthBiasProperty, ToDepth(ShadowsDepthBias));
            renderer.SetPropertyBlock(block);
        }
    }

    public void Clear()
    {
        DisableReceivers();
        RenderTextureAllocator.ReleaseTemporary(_shadowMap);
        if (_destroyShadowMeshes)
            foreach (ShadowMesh source in _sourceMeshes)
                EngineObject.DestroyNow(source.Mesh);
        _shadowMap = null;
        _light = null;
        _defaultShadowMaterial = null;
        _receiverObject = null;
        _sourceMeshes = [];
        _initialized = false;
        EngineObject.DestroyNow(_cameraParameters);
        _isDrawn = false;
        _cameraParameters = null;
        _receiverRenderers.Clear();
        _receiverBlocks.Clear();
        _receiverMaterials.Clear();
        _sourceBlocks.Clear();
        _shadowMaterials.Clear();
    }

    /// <summary>Returns a material for casters, created once for each shader.</summary>
    public Material? GetMaterial(Shader? shader)
    {
        if (shader == null)
            return _defaultShadowMaterial;
        if (!_shadowMaterials.TryGetValue(shader, out Material? material))
        {
            material = new Material(shader);
            _shadowMaterials.Add(shader, material);
        }
        return material;
    }

    /// <summary>Returns true unless emulation is forced, because every supported graphics card can compare depths.</summary>
    public bool SupportsNativeShadows() => !ForceEmulatedShadows;

    public RenderTextureFormat GetShadowMapFormat() => SupportsNativeShadows() ? RenderTextureFormat.ShadowMap : RenderTextureFormat.Rgba8;

    /// <summary>Returns the bounds of all receivers.</summary>
    public Bounds CalculateBounds() => GraphicsHelper.ComputeWorldBounds(_receiverRenderers);

    public static Light? FindLight() => Light.Sun;

    /// <summary>Adds an object's renderers as receivers. Skips empty ones, such as skid marks that aren't visible yet.</summary>
    private void ProcessReceiver(SceneObject receiver)
    {
        foreach (MeshRenderer renderer in receiver.GetComponentsInChildren<MeshRenderer>(includeInactive: true))
        {
            if (renderer.Bounds.Size == Vector3.Zero)
                continue;
            _receiverRenderers.Add(renderer);
            _receiverBlocks.Add(new PropertyBlock());
            foreach (Material? material in renderer.Materials)
            {
                if (material == null)
                    continue;
                material.Keywords[ShadowEnabledKeyword] = true;
                _receiverMaterials.Add(material);
            }
        }
        if (_receiverRenderers.Count > 0)
            _worldBounds = CalculateBounds();
    }

    /// <summary>Stops the receivers from using the texture, because it will be reused.</summary>
    private void DisableReceivers()
    {
        foreach (Material material in _receiverMaterials)
            if (material != null)
                material.Keywords[ShadowEnabledKeyword] = false;
        for (int i = 0; _isDrawn && i < _receiverRenderers.Count; i++)
        {
            if (_receiverRenderers[i] == null)
                continue;
            _receiverRenderers[i].GetPropertyBlock(_receiverBlocks[i]);
            _receiverBlocks[i].SetTexture(_uniforms.ShadowMapProperty, null);
            _receiverRenderers[i].SetPropertyBlock(_receiverBlocks[i]);
        }
    }

    private void PrepareTexture()
    {
        RenderTextureFormat format = GetShadowMapFormat();
        if (_shadowMap != null && _shadowMap.Width == TextureSize && _shadowMap.ColorFormat == format)
            return;
        RenderTextureAllocator.ReleaseTemporary(_shadowMap);
        _shadowMap = RenderTextureAllocator.GetTemporary(TextureSize, TextureSize, 24, format);
        _isDrawn = false;
        _shadowMap.Filter = FilterMode.Linear;
        _shadowMap.Wrap = WrapMode2D.Clamp;
    }

    /// <summary>Converts metres to the depth unit of the map.</summary>
    private float ToDepth(float metres) => metres / (_lightParameters.ZFar * 2f);

    private void Render()
    {
        float depthBias = ToDepth(ShadowsDepthBias);
        float billboardDepthBias = ToDepth(BillboardShadowsDepthBias);
        if (_cameraParameters != null)
            _cameraParameters.SetParameters(_lightParameters, _uniforms, depthBias, billboardDepthBias, ShadowsNormalBias);
        ShadowMapCameraParameter.Bind(_lightParameters, _uniforms, depthBias, billboardDepthBias, ShadowsNormalBias);
        _commandBuffer.Clear();
        _commandBuffer.SetTarget(_shadowMap!);
        _commandBuffer.ClearTarget(color: !SupportsNativeShadows(), depth: true, new Color(1f, 0f, 0f));
        _commandBuffer.SetViewProjection(_lightParameters.ViewMatrix, _lightParameters.ProjMatrix);
        while (_sourceBlocks.Count < _sourceMeshes.Count)
            _sourceBlocks.Add(new PropertyBlock());
        for (int i = 0; i < _sourceMeshes.Count; i++)
        {
            ShadowMesh source = _sourceMeshes[i];
            if (source.Mesh == null || source.Transformation == null || !source.Transformation.SceneObject.ActiveInHierarchy)
                continue;
            Material? material = source.Material ?? _defaultShadowMaterial;
            if (material == null)
                continue;
            int pass = Math.Min(material.Shader.Definition.Passes.Length - 1, source.MaterialPass);
            PropertyBlock block = _sourceBlocks[i];
            if (source.Renderer != null)
                source.Renderer.GetPropertyBlock(block);
            _commandBuffer.DrawMesh(source.Mesh, source.Transformation.LocalToWorld, material, pass: pass, block: block);
        }
        _commandBuffer.Run();
        _isDrawn = true;
    }
}
