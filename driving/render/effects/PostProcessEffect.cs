using Zorvik.Graphics;

namespace Zorvik.Rendering;

/// <summary>The base class of the game's image effects, with texture operations that several effects share.</summary>
public abstract class PostProcessEffect : IPostProcessEffect
{
    [Authored]
    internal bool _enabled = true;

    [Authored]
    internal Shader? _shader;

    private readonly List<PostProcessEffect> _instances = [];
    private ZorvikCamera? _zorvikCamera;

    public bool Enabled
    {
        get => _enabled;
        set => _enabled = value;
    }

    public Shader? Shader
    {
        get => _shader;
        set => _shader = value;
    }

    public Material? Material { get; set; }

    /// <summary>The asset that this copy was made from.</summary>
    public PostProcessEffect? Parent { get; set; }

    /// <summary>The copies that cameras are using.</summary>
    public IReadOnlyList<PostProcessEffect> Instances => _instances;

    /// <summary>The effects that the quality profile allows in this level; null allows all.</summary>
    protected static PostEffectsGraphicsSettings? LevelSettings =>
        GraphicsQualityLevel.HasQualityProfile ? GraphicsQualityLevel.PostEffectsSettings : null;

    public override bool IsEnabled() => _enabled;

    public override IPostProcessEffect Instantiate()
    {
        PostProcessEffect copy = Clone(this);
        _instances.Add(copy);
        copy.Parent = this;
        return copy;
    }

    public virtual void DestroyInstance(PostProcessEffect instance) =>
        _instances.RemoveAll(other => ReferenceEquals(other, instance) || other == null);

    public override void Initialize(ZorvikCamera zorvikCamera, Camera camera) => _zorvikCamera = zorvikCamera;

    /// <summary>Returns true only for the first effect of each class.</summary>
    public override bool IsAllowed(List<IPostProcessEffect> effects)
    {
        if (ReferenceEquals(effects.Find(effect => effect.GetType() == GetType()), this))
            return true;
        Logger.LogError(GetType().Name, "You cannot have two effects of the same type.");
        return false;
    }

    public override void OnPreCameraRender(Camera camera, RenderTexture? source) { }

    public override DepthTextureMode GetCameraFlags() => DepthTextureMode.None;

    public override bool NeedDownScaledSource() => false;

    public override PostEffectResult ApplyPostProcessEffect(
        Camera camera,
        RenderTexture sourceEffectTexture,
        RenderTexture? downScaledSource
    ) => PostEffectResult.Nothing;

    /// <summary>Enables a keyword for one frame in the material that combines the camera's image with the effects.</summary>
    public virtual void ActivateEffectOnCompositer(string keyword) => _zorvikCamera?._ActivateEffectOnCompositer(keyword);

    public virtual void DisableEffectOnCompositer(string keyword) => _zorvikCamera?._DisableEffectOnCompositer(keyword);

    public virtual void SetCompositerFloatProperty(PropertyId property, float value) =>
        _zorvikCamera?._SetCompositerFloatProperty(property, value);

    public void CreateMaterial()
    {
        if (_shader == null)
            Logger.LogWarning(GetType().Name, "You must affect a shader for the post effect.");
        else
            Material = new Material(_shader);
    }

    /// <summary>Blurs a texture in place, first horizontally, then vertically.</summary>
    /// <param name="blurDirectionPropertyID">Receives the direction of each pass.</param>
    public static void BlurTexture(RenderTexture source, Material material, PropertyId blurDirectionPropertyID, int blurPass) =>
        BlurTexture(source, source, material, blurDirectionPropertyID, blurPass);

    public static void BlurTexture(
        Texture sourceTexture,
        RenderTexture destination,
        Material material,
        PropertyId blurDirectionPropertyID,
        int blurPass
    )
    {
        RenderTexture half = RenderTextureAllocator.GetTemporary(sourceTexture.Width, sourceTexture.Height, 0, destination.ColorFormat);
        sourceTexture.Filter = half.Filter = FilterMode.Linear;
        sourceTexture.Wrap = half.Wrap =
            sourceTexture.Width.IsPowerOfTwo() && sourceTexture.Height.IsPowerOfTwo() ? WrapMode2D.Repeat : WrapMode2D.Clamp;
        material.SetVector(blurDirectionPropertyID, new Vector4(1f, 0f, 0f, 0f));
        Drawing.Copy(sourceTexture, half, material, blurPass);
        material.SetVector(blurDirectionPropertyID, new Vector4(0f, 1f, 0f, 0f));
        Drawing.Copy(half, destination, material, blurPass);
        RenderTextureAllocator.ReleaseTemporary(half);
    }

    /// <summary>Returns a smaller copy, which is a temporary texture.</summary>
    /// <param name="destroySource">Whether to release the source. If so, a factor of 1 returns the source itself, not a copy.</param>
    public static RenderTexture DownScaleTexture(RenderTexture source, int factor, bool destroySource)
    {
        if (factor <= 1 && destroySource)
            return source;
        RenderTexture small = RenderTextureAllocator.GetTemporary(source.Width / factor, source.Height / factor, 0, source.ColorFormat);
        Drawing.Copy(source, small);
        if (destroySource)
            RenderTextureAllocator.ReleaseTemporary(source);
        return small;
    }

    public static bool TryGetLightInScene([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out Light? light, LightType type)
    {
        light = Scenes.FindComponents<Light>().Find(light => light.IsActiveAndEnabled && light.Type == type);
        return light is not null;
    }

    protected override void OnDisable()
    {
        if (Parent != null)
            Parent.DestroyInstance(this);
        _instances.Clear();
        Material = null;
        Parent = null;
    }

    /// <summary>Applies a material's pass to an image in place.</summary>
    protected static void ApplyPass(RenderTexture picture, Material material, int pass)
    {
        RenderTexture reworked = RenderTextureAllocator.GetTemporary(picture.Description);
        GraphicsHelper.Blit(picture, reworked, material, pass);
        RenderTexture.Swap(picture, reworked);
        RenderTextureAllocator.ReleaseTemporary(reworked);
    }

    /// <summary>Returns a texture that the effect keeps between frames. Creates a new one when the size or format changes.</summary>
    protected static RenderTexture EnsureTexture(ref RenderTexture? own, in RenderTextureDescription description)
    {
        if (own != null && own.Description.DescriptorEquals(description))
            return own;
        ReleaseTexture(ref own);
        own = new RenderTexture(description);
        return own;
    }

    protected static void ReleaseTexture(ref RenderTexture? own)
    {
        if (own != null)
            DestroyNow(own);
        own = null;
    }
}
