using Zorvik.Rendering;

namespace Zorvik.Graphics;

/// <summary>How a level looks: its light, and what is laid over its pictures.</summary>
public abstract class IRenderSettings : SingletonForLevel<IRenderSettings>
{
    public static IRenderSettings? CurrentRenderSettings => TryGetInstance;

    /// <summary>In the order of their turns. Cameras make their own copies.</summary>
    public abstract List<IPostProcessEffect> GetPostEffects();
}
