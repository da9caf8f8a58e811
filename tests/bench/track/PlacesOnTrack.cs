/*
 * Lays 100 blocks out as a circle and times twenty searches for cars that drive along it. Nodes
 * are placed first, because the arcs' tangents are computed from their positions, and the finders
 * are created last. FindAll moves a shared distance on with each call, so the two measurements
 * continue one drive.
 */
using Zorvik.TrackNetwork;

namespace Zorvik.Benchmarks;

/// <summary>Measures how long twenty cars take to find their positions on the track, as they do in every frame.</summary>
public sealed class PlacesOnTrack : IMeasurement
{
    private const int Cars = 20;
    private const int Blocks = 100;
    private const float Radius = 800f;
    private const float MetresPerFrame = 1.2f;

    private readonly NearestBlock[] _finders = new NearestBlock[Cars];
    private float _driven;
    private float _sum;

    public IEnumerable<Figure> Measure()
    {
        Track track = new SceneObject("track").AddComponent<TrackComponent>().Instance!;
        track.BlockFactory.AddBlock(Blocks);
        // The usual handle length for a circular arc in a cubic curve: 4/3 * tan(angle / 4) *
        // radius. One block spans 2π / 100, which gives about 16.8 m for an arc of about 50.3 m.
        float handle = Radius * 4f / 3f * MathF.Tan(MathF.PI / 2f / Blocks);
        foreach (BlockSplineNode node in track.BlockSplineGraph.Nodes)
            node.SetPosition(PlaceAt(node.Index * MathF.Tau / Blocks), update: false);
        foreach (Block block in track.Blocks)
        {
            BlockSplineArc arc = block.SplineArc;
            // The two cross products give opposite tangents: the source handle points towards
            // growing angles, the target handle back towards the source.
            arc.SetTangentIn(Vector3.Cross(arc.SourceNode.Position, Vector3.Down).Normalized * handle, update: false);
            arc.SetTangentOut(Vector3.Cross(arc.TargetNode.Position, Vector3.Up).Normalized * handle, update: false);
            BlockGraphUpdater.UpdateArcTransform(arc);
        }
        for (int i = 0; i < Cars; i++)
            _finders[i] = new NearestBlock(track);
        yield return new Figure("Positions on the track: twenty cars", Measuring.Milliseconds(FindAll) * 1000.0, "µs");
        yield return new Figure("Positions on the track: allocated", Measuring.AllocatedBytes(FindAll), "bytes");
    }

    private void FindAll()
    {
        _driven += MetresPerFrame;
        // Dividing a distance by the radius gives an angle. Car 1 at 11.2 m is at 0.014 radians.
        // The distance needs no wrapping, because sine and cosine repeat.
        for (int i = 0; i < Cars; i++)
            _sum += _finders[i].Get(PlaceAt((_driven + i * 10f) / Radius));
    }

    private static Vector3 PlaceAt(float angle) => new(MathF.Sin(angle) * Radius, 0f, MathF.Cos(angle) * Radius);
}
