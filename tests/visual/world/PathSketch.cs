/*
 * Collects the plans of AI drivers as flat coloured bars in one mesh. Draw, Mark and Line set the
 * builder's colour and leave the geometry to Bar, and Build returns the mesh after they have been
 * called.
 */
using Zorvik.Ai;
using Zorvik.Assets;

namespace Zorvik.Visual.World;

/// <summary>Draws the planned paths of AI drivers. The steering targets are red, and the apex of the next bend is green.</summary>
internal sealed class PathSketch
{
    private readonly MeshBuilder _mesh = new();

    public Mesh Build() => _mesh.Build("Plans");

    public void Draw(RacePath path, RacePathTarget target, Color color)
    {
        // Only the first NodesInPath entries of the array belong to the path.
        ReadOnlySpan<RacePathNode> nodes = path.Nodes.AsSpan(0, path.NodesInPath);
        _mesh.Color = color;
        for (int i = 1; i < nodes.Length; i++)
            Bar(nodes[i - 1]._position, nodes[i]._position, 0.35f);
        foreach (ref readonly RacePathNode node in nodes)
            Mark(node._position, 0.9f, color);
        Mark(target.SteeringTargetPosition, 1.4f, Palette.Signal);
        Mark(target.FarSteeringTargetPosition, 1.1f, Palette.Signal);
        // Mark has left the builder red, so the colour must be set again before the apex bar.
        _mesh.Color = Palette.Leaf;
        if (path.GetClosestValidCurveData(out _, out _, out _) is { ApexItem: { } apex })
            Bar(apex.Position - apex.Right, apex.Position + apex.Right, 0.6f);
    }

    public void Mark(Vector3 place, float size, Color color)
    {
        _mesh.Color = color;
        // A bar as long as it is wide gives a square around the place.
        Bar(place - Vector3.Forward * size * 0.5f, place + Vector3.Forward * size * 0.5f, size);
    }

    public void Line(Vector3 from, Vector3 to, Color color)
    {
        _mesh.Color = color;
        Bar(from, to, 0.2f);
    }

    private void Bar(Vector3 from, Vector3 to, float width)
    {
        // Gives half the width sideways, level with the ground. The two ends must differ
        // horizontally, or there is no sideways direction.
        Vector3 side = Vector3.Cross(Vector3.Up, to - from).Normalized * (width * 0.5f);
        _mesh.Quad(from - side, to - side, to + side, from + side);
    }
}
