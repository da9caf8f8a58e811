namespace Zorvik.Assets;

// Circuits that can also be driven in the opposite direction. Each direction needs its own road, because racing lines, DRS zones and signs only work
// in one direction.

internal sealed class LarkmoorReverse : ContentPiece
{
    public static readonly CircuitDesign Design = Larkmoor.Design.Reversed();

    public override void Build(ContentOutput content) => Design.Build(content);
}

internal sealed class MirageFlatsReverse : ContentPiece
{
    public static readonly CircuitDesign Design = MirageFlats.Design.Reversed();

    public override void Build(ContentOutput content) => Design.Build(content);
}
