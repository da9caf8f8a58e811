namespace Zorvik.Graphics;

/// <summary>The kinds of rendering that quality profiles use and components support.</summary>
[Flags]
public enum GraphicParadigm
{
    None = 0,
    Legacy = 1,
    Physical = 2,
    All = Legacy | Physical,
}
