/*
 * Creates a track with one block, prepares a deformer for it and times the deformer on 100,000
 * points with their normals. The two deform parts are measured in turn with the same deformer and
 * arrays. The block's tangents are computed before the deformer is created from it.
 */
using Zorvik.TrackNetwork;

namespace Zorvik.Benchmarks;

/// <summary>Measures bending a track's straight blocks along the road, which happens while a race loads.</summary>
public sealed class BentPoints : IMeasurement
{
    private const int Points = 100_000;

    public IEnumerable<Figure> Measure()
    {
        Track track = new SceneObject("track").AddComponent<TrackComponent>().Instance!;
        Block block = track.BlockFactory.AddBlock(1)!;
        block.ComputeSmoothTangents();
        var deformer = new VerticesDeformer();
        deformer.Create(block, DeformLocation.Right);
        // The largest z among the points is 99,992, so this length covers them all.
        deformer.zSize = Points;
        deformer.SetTransform(Matrix4x4.Identity, Vector3.Zero);
        // Integer division puts eight points in a row at the same z. For i = 17 the point is (3,
        // 1, 16).
        Vector3[] points = [.. Enumerable.Range(0, Points).Select(static i => new Vector3(i % 7, 1f, i / 8 * 8))];
        Vector3[] normals = [.. points];
        Vector3[] bent = [.. points];
        Vector3[] turned = [.. points];
        foreach (DeformPart part in new[] { DeformPart.Road, DeformPart.Side })
        {
            double taken = Measuring.ProcessorMilliseconds(
                () => deformer.Deform(Points, part, transition: false, scale: false, points, bent, normals, turned),
                times: 30
            );
            yield return new Figure($"Blocks: bend a hundred thousand points, {part}", taken, "ms");
        }
    }
}
