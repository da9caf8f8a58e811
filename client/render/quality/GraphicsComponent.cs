namespace Zorvik.Graphics;

/// <summary>Something that was made for one way of drawing.</summary>
public interface IGraphicsComponent
{
    GraphicParadigm GetParadigm();
    bool MatchParadigm();
}

/// <summary>Adds something to the picture. When enabled it asks whether its way of drawing is in use, and removes itself if not.</summary>
public abstract class GraphicsComponent : Component, IGraphicsComponent
{
    public virtual bool MatchParadigm() => GraphicsQualityManager.TryGetInstance?.IsActiveParadigm(GetParadigm()) ?? true;

    public abstract GraphicParadigm GetParadigm();

    public static void DisableGraphicsComponent(Component component) => DestroyNow(component);
}
