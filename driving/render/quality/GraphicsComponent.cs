namespace Zorvik.Graphics;

/// <summary>A component that was made for certain kinds of rendering.</summary>
public interface IGraphicsComponent
{
    GraphicParadigm GetParadigm();
    bool MatchParadigm();
}

/// <summary>Base of components for certain kinds of rendering. Most of them destroy themselves if the quality profile uses another kind.</summary>
public abstract class GraphicsComponent : Component, IGraphicsComponent
{
    public virtual bool MatchParadigm() => GraphicsQualityManager.TryGetInstance?.IsActiveParadigm(GetParadigm()) ?? true;

    public abstract GraphicParadigm GetParadigm();

    public static void DisableGraphicsComponent(Component component) => DestroyNow(component);
}
