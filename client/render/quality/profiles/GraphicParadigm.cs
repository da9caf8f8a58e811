namespace Zorvik.Graphics;

/// <summary>The kind of rendering that a quality profile uses, or the kinds for which a component was made.</summary>
[Flags]
public enum GraphicParadigm
{
    None = 0,
    Legacy = 1,
    Physical = 2,
    All = Legacy | Physical,
}
