using Zorvik.Rendering;

namespace Zorvik.Graphics;

/// <summary>How a level looks: its light, and what is laid over its pictures.</summary>
public abstract class IRenderSettings : SingletonForLevel<IRenderSettings>, IGraphicsComponent
{
    private const int DefaultLightCount = 5;

    private List<Light>? _lightsCache = new(DefaultLightCount);

    public static IRenderSettings? CurrentRenderSettings => TryGetInstance;

    /// <summary>It is night, and cars switch their lights on.</summary>
    public abstract bool OnNight { get; }

    public virtual bool MatchParadigm() => GraphicsQualityManager.TryGetInstance?.IsActiveParadigm(GetParadigm()) ?? true;

    /// <summary>The effects of the level in the order of their turns. Cameras make their own copies.</summary>
    public abstract List<IPostProcessEffect> GetPostEffects();
    public abstract GraphicParadigm GetParadigm();

    public void BuildLightCache()
    {
        _lightsCache ??= new List<Light>(DefaultLightCount);
        _lightsCache.Clear();
        _lightsCache.AddRange(Scenes.FindComponents<Light>());
    }

    /// <summary>The first light of this type that shines.</summary>
    public bool TryFindLight(LightType type, out Light? light)
    {
        if (_lightsCache is not { Count: > 0 }) BuildLightCache();
        light = _lightsCache!.Find(found => found != null && found.IsActiveAndEnabled && found.Type == type);
        return light != null;
    }

    protected override void OnEnable()
    {
        if (!MatchParadigm()) GraphicsComponent.DisableGraphicsComponent(this);
        else BuildLightCache();
    }

    protected override void OnDisable() => _lightsCache = null;
}
