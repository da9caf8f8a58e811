using Zorvik.Rendering;

namespace Zorvik.Graphics;

/// <summary>The appearance of a level: its lighting and post effects.</summary>
public abstract class IRenderSettings : SingletonForLevel<IRenderSettings>, IGraphicsComponent
{
    private const int DefaultLightCount = 5;

    private List<Light>? _lightsCache = new(DefaultLightCount);

    public static IRenderSettings? CurrentRenderSettings => TryGetInstance;

    /// <summary>Whether it is night, so that cars switch their lights on.</summary>
    public abstract bool OnNight { get; }

    public virtual bool MatchParadigm() => GraphicsQualityManager.TryGetInstance?.IsActiveParadigm(GetParadigm()) ?? true;

    /// <summary>Returns the level's effects in order of application. Cameras create their own copies.</summary>
    public abstract List<IPostProcessEffect> GetPostEffects();
    public abstract GraphicParadigm GetParadigm();

    public void BuildLightCache()
    {
        _lightsCache ??= new List<Light>(DefaultLightCount);
        _lightsCache.Clear();
        _lightsCache.AddRange(Scenes.FindComponents<Light>());
    }

    /// <summary>Finds the first active light of a type.</summary>
    public bool TryFindLight(LightType type, out Light? light)
    {
        if (_lightsCache is not { Count: > 0 })
            BuildLightCache();
        light = _lightsCache!.Find(found => found != null && found.IsActiveAndEnabled && found.Type == type);
        return light != null;
    }

    protected override void OnEnable()
    {
        if (!MatchParadigm())
            GraphicsComponent.DisableGraphicsComponent(this);
        else
            BuildLightCache();
    }

    protected override void OnDisable() => _lightsCache = null;
}
