namespace Zorvik.Graphics;

/// <summary>A component that was made for one graphic paradigm.</summary>
public interface IGraphicsComponent
{
    GraphicParadigm GetParadigm();
    bool MatchParadigm();
}

/// <summary>Base of graphics components. When enabled, they check whether their paradigm is in use and remove themselves if it isn't.</summary>
public abstract class GraphicsComponent : Component, IGraphicsComponent
{
    public virtual bool MatchParadigm() => GraphicsQualityManager.TryGetInstance?.IsActiveParadigm(GetParadigm()) ?? true;

    public abstract GraphicParadigm GetParadigm();

    public static void DisableGraphicsComponent(Component component) => DestroyNow(component);
}
