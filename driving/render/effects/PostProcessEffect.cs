using Zorvik.Graphics;

namespace Zorvik.Rendering;

/// <summary>The base class of the game's image effects.</summary>
public abstract partial class PostProcessEffect : IPostProcessEffect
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

    /// <summary>The effects that the quality profile allows in this level; null allows all.</summary>
    protected static PostEffectsGraphicsSettings? LevelSettings =>
        GraphicsQualityLevel.HasQualityProfile ? GraphicsQualityLevel.PostEffectsSettings : null;

    /// <summary>The copies that cameras are using.</summary>
    public IReadOnlyList<PostProcessEffect> Instances => _instances;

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

    protected override void OnDisable()
    {
        if (Parent != null)
            Parent.DestroyInstance(this);
        _instances.Clear();
        Material = null;
        Parent = null;
    }
}
