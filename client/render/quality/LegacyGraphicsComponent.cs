namespace Zorvik.Graphics;

/// <summary>Base of graphics components for the legacy paradigm.</summary>
public abstract class LegacyGraphicsComponent : GraphicsComponent
{
    public override GraphicParadigm GetParadigm() => GraphicParadigm.Legacy;
}
