namespace Zorvik.Assets;

// Circuits that can also be driven the other way round. Each is a road of its own: lines, drag zones and boards know only one direction.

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
