namespace Zorvik.Graphics;

/// <summary>A component that reports for which kinds of rendering it was made, as a <see cref="GraphicParadigm"/>.</summary>
public interface IGraphicsComponent
{
    GraphicParadigm GetParadigm();
    bool MatchParadigm();
}

/// <summary>Base of graphics components. Most of them remove themselves when they are enabled while their paradigm isn't in use.</summary>
public abstract class GraphicsComponent : Component, IGraphicsComponent
{
    public virtual bool MatchParadigm() => GraphicsQualityManager.TryGetInstance?.IsActiveParadigm(GetParadigm()) ?? true;

    public abstract GraphicParadigm GetParadigm();

    public static void DisableGraphicsComponent(Component component) => DestroyNow(component);
}
