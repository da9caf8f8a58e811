namespace Zorvik.Graphics;

/// <summary>Base of the components that only support the <see cref="GraphicParadigm.Legacy"/> kind of rendering.</summary>
public abstract class LegacyGraphicsComponent : GraphicsComponent
{
    public override GraphicParadigm GetParadigm() => GraphicParadigm.Legacy;
}
