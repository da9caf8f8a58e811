namespace Zorvik.Graphics;

/// <summary>Adds something to the picture, where the quality profile draws in the older way.</summary>
public abstract class LegacyGraphicsComponent : GraphicsComponent
{
    public override GraphicParadigm GetParadigm() => GraphicParadigm.Legacy;
}
