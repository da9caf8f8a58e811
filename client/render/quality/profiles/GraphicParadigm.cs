namespace Zorvik.Graphics;

/// <summary>The ways of drawing that a component was made for.</summary>
[Flags]
public enum GraphicParadigm
{
    None = 0,
    Legacy = 1,
    Physical = 2,
    All = Legacy | Physical,
}
