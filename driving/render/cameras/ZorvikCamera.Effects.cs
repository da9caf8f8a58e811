/*
 * Turns the configured effects into the camera's own working set. InitializePostEffects copies
 * them, sorts the allowed copies by type into the arrays that the compositor walks, initializes
 * the copies and creates the default materials. EnablePostEffects does this when the camera
 * starts, and FollowLevel repeats it before an image when other lighting settings have appeared.
 * DisablePostEffects releases the buffer and destroys the copies. The underscore methods write to
 * the compositer material, which the effects share.
 */
using Zorvik.Rendering;

namespace Zorvik.Graphics;

// Selects one effect of each class. Priority: the camera's own effects, then the graphics manager's, then the level's.
public sealed partial class ZorvikCamera
{
    private static readonly string _defaultCompositerShaderName = GameShaders.Compositer;
    private static readonly string _defaultDownSamplerShaderName = "Zorvik/Legacy/FX/DownSampler";

    /// <summary>Seconds until missing lighting settings of the level are logged.</summary>
    private const float LevelTimeout = 10f;

    private readonly List<PostEffectResult> _textures = [];
    private IPostProcessEffect[] _additiveEffects = [];
    private IPostProcessEffect[] _globalEffects = [];
    private IPostProcessEffect[] _finalEffects = [];
    private ICompositerPostProcess? _compositerEffect;

    /// <summary>All effects except those that the quality settings or another effect rule out.</summary>
    private readonly List<IPostProcessEffect> _allowedEffects = [];
    /// <summary>
    /// The settings that the current copies were made from. FollowLevel compares them by reference.
    /// </summary>
    private IRenderSettings? _level;
    /// <summary>
    /// NaN until FollowLevel first finds no settings, then the time at which to warn, then
    /// infinity, so that the warning comes once.
    /// </summary>
    private float _levelWaitEnd = float.NaN;
    private Material? _defaultCompositerMaterial;
    private Material? _defaultDownSamplerMaterial;

    /// <summary>The camera's own copies of its effects.</summary>
    public List<IPostProcessEffect> InstancesEffects { get; set; } = [];
    public Material? DefaultCompositerMaterial => _defaultCompositerMaterial;

    public override void EnablePostEffects()
    {
        CreateBuffers(BufferWidth, BufferHeight);
        BindBuffersToCamera(Camera);
        Camera.IsShownOnScreen = ColorDestination is null;
        InitializePostEffects();
        // The camera fills its whole buffer. The viewport matrix places the image when it is
        // composed.
        Camera.Rect = ViewportOne;
    }

    public override void DisablePostEffects()
    {
        if (ColorSource is null)
            return;
        // Detached before the release, so that the camera doesn't keep a texture that the pool may
        // hand to others.
        Camera.TargetTexture = null;
        Camera.IsShownOnScreen = false;
        ReleaseBuffer(ColorSource);
        ColorSource = null;
        ClearPostEffects();
    }

    public void ClearPostEffects()
    {
        DropInstances();
        _defaultCompositerMaterial = null;
        _defaultDownSamplerMaterial = null;
        _compositerEffect = null;
        _additiveEffects = _globalEffects = _finalEffects = [];
        _allowedEffects.Clear();
    }

    /// <summary>
    /// Rebuilds the copies from scratch, so references to earlier ones, such as those from
    /// GetInstancePostEffect, point to destroyed effects afterwards.
    /// </summary>
    public void InitializePostEffects()
    {
        if (!_enabledPostEffects)
            return;
        InstantiateEffects();
        List<IPostProcessEffect> additive = [];
        List<IPostProcessEffect> global = [];
        List<IPostProcessEffect> final = [];
        _compositerEffect = null;
        _allowedEffects.Clear();
        // The order of InstancesEffects carries over to the arrays, so within a type the camera's
        // effects run first, then the manager's, then the level's.
        foreach (IPostProcessEffect effect in InstancesEffects)
        {
            switch (effect.GetEffectType())
            {
                case PostProcessEffectType.Additive:
                    Sort(effect, additive);
                    break;
                case PostProcessEffectType.Global:
                    Sort(effect, global);
                    break;
                case PostProcessEffectType.Final:
                    Sort(effect, final);
                    break;
                // The first compositer in the list wins. A later one is logged and left out, but
                // still initialized below.
                case PostProcessEffectType.Compositer when _compositerEffect is not null:
                    LogError("Cannot add two compositer effects on the same scene.");
                    break;
                case PostProcessEffectType.Compositer:
                    _compositerEffect = effect as ICompositerPostProcess;
                    _allowedEffects.Add(effect);
                    if (_compositerEffect is null)
                        LogError($"{effect.GetType().Name} is of type Compositer but do not derive from ICompositerPostProcess.");
                    break;
            }
            // Also reaches effects that Sort turned away. They stay in InstancesEffects but out of
            // the arrays, so Composite doesn't run them.
            effect.Initialize(this, Camera);
        }
        _additiveEffects = [.. additive];
        _globalEffects = [.. global];
        _finalEffects = [.. final];
        // New materials have none of the keywords and values set on the earlier ones. Effects set
        // them again in OnPreCameraRender.
        CreateDefaultMaterials();

        // The list of copies is complete by now, so IsAllowed can also rule an effect out because
        // of one that comes later.
        void Sort(IPostProcessEffect effect, List<IPostProcessEffect> place)
        {
            if (!effect.IsAllowed(InstancesEffects))
                return;
            place.Add(effect);
            _allowedEffects.Add(effect);
        }
    }

    public T? GetInstancePostEffect<T>()
        where T : IPostProcessEffect
    {
        // Compares the exact class, so a copy of a derived class isn't found.
        return (T?)InstancesEffects.Find(static effect => effect.GetType() == typeof(T));
    }

    public bool HasFinalEffectEnable()
    {
        if (!_enabledPostEffects)
            return false;
        foreach (IPostProcessEffect effect in _finalEffects)
            if (effect.IsEnabled())
                return true;
        return false;
    }

    public bool NeedDownScaledSource()
    {
        if (!_enabledPostEffects)
            return false;
        foreach (IPostProcessEffect effect in _allowedEffects)
            if (effect.IsEnabled() && effect.NeedDownScaledSource())
                return true;
        return false;
    }

    /// <summary>
    /// Does nothing until CreateDefaultMaterials has made the material, or if its shader is
    /// missing.
    /// </summary>
    public void _ActivateEffectOnCompositer(string keyword) => _defaultCompositerMaterial?.EnableKeyword(keyword);

    public void _DisableEffectOnCompositer(string keyword) => _defaultCompositerMaterial?.DisableKeyword(keyword);

    public void _SetCompositerFloatProperty(PropertyId property, float value) => _defaultCompositerMaterial?.SetFloat(property, value);

    public void DisableAllEffectsOnCompositer() => _defaultCompositerMaterial?.Keywords.Clear();

    /// <summary>Recreates the effects when the level's lighting settings have changed. The settings may load after the cameras.</summary>
    private void FollowLevel()
    {
        IRenderSettings? level = IRenderSettings.CurrentRenderSettings;
        if (level is not null)
        {
            if (!ReferenceEquals(level, _level))
                InitializePostEffects();
            return;
        }
        // While there are no settings, the existing effects stay in use. A wait that starts at 5
        // seconds ends with the warning at 15.
        if (float.IsNaN(_levelWaitEnd))
            _levelWaitEnd = Clock.RealTime + LevelTimeout;
        if (Clock.RealTime < _levelWaitEnd)
            return;
        _levelWaitEnd = float.PositiveInfinity;
        LogWarning("No RenderSettings found in the scene to add effects.");
    }

    private void InstantiateEffects()
    {
        DropInstances();
        Add(_postProcessEffects);
        if (GraphicsManager.TryGetInstance is { } manager)
            Add(manager.GlobalPostProcessEffects);
        else
            LogWarning("No QuorGraphicsManager found in the scene to add effects.");
        // Stored even if null, so that settings which load later differ from it and trigger a
        // rebuild in FollowLevel.
        _level = IRenderSettings.CurrentRenderSettings;
        if (_level is not null)
            Add(_level.GetPostEffects());

        // Adds copies, because DropInstances destroys what is in InstancesEffects and must not hit
        // the configured effects. Empty entries are skipped.
        void Add(List<IPostProcessEffect> effects)
        {
            foreach (IPostProcessEffect effect in effects)
                if (effect != null && CanInstantiateEffect(effect))
                    InstancesEffects.Add(effect.Instantiate());
        }
    }

    /// <summary>
    /// Earlier calls of Add win: if the camera and the manager both have a bloom, the manager's is
    /// logged and skipped.
    /// </summary>
    private bool CanInstantiateEffect(IPostProcessEffect effect)
    {
        if (!InstancesEffects.Exists(other => other.GetType() == effect.GetType()))
            return true;
        LogWarning($"Cannot add twice the same effect of type : {effect.GetType().Name}");
        return false;
    }

    private void DropInstances()
    {
        foreach (IPostProcessEffect effect in InstancesEffects)
            DestroyNow(effect);
        InstancesEffects.Clear();
    }

    private void CreateDefaultMaterials()
    {
        _defaultCompositerMaterial = Make(_defaultCompositerShaderName);
        _defaultDownSamplerMaterial = Make(_defaultDownSamplerShaderName);

        static Material? Make(string name) => GraphicsManager.FindShader(name) is { } shader ? new Material(shader) : null;
    }

    private void LogWarning(string message) => Logger.LogWarning(nameof(ZorvikCamera), message, this);

    private void LogError(string message) => Logger.LogError(nameof(ZorvikCamera), message, this);
}
