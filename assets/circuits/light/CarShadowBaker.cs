/*
 * Measures light by casting rays from probes towards each position of the sun. Both public
 * overloads pass their arcs or blocks to one generic routine, which first creates a grid per part,
 * one after another, because each grid's offset depends on the sizes before it. The grids are then
 * filled in parallel through one shared byte array, which is compressed and stored in the track's
 * probe component.
 */
using System.IO.Compression;
using Zorvik.TrackNetwork;

namespace Zorvik.Assets.Circuits;

/// <summary>Measures how much sunlight reaches cars along a circuit, for each possible position of the sun.</summary>
internal static class CarShadowBaker
{
    /// <summary>The distance up to which objects cast visible shadows, in metres.</summary>
    private const float Reach = 140f;

    /// <summary>Sample points in the square around a probe, in metres.</summary>
    private static readonly Vector3[] _around = [new(-0.5f, 0f, -0.5f), new(0.5f, 0f, -0.5f), new(-0.5f, 0f, 0.5f), new(0.5f, 0f, 0.5f)];

    /// <param name="occluders">If null, everything is lit.</param>
    public static void Measure(SceneObject circuit, Occluders? occluders)
    {
        // The circuit must already have a TrackComponent with an Instance, since neither is
        // checked for null.
        Track track = circuit.GetComponent<TrackComponent>()!.Instance!;
        circuit.GetOrAdd<TrackShadowProbes>().Probes = Measure(
            [.. track.RoadGraph.Arcs],
            static (grid, arc) => grid.Create(arc),
            static (grid, arc, offset) => grid.ComputeProbePositions(arc, offset),
            occluders
        );
    }

    /// <summary>Measures the sunlight on a track of the older kind.</summary>
    public static void Measure(OlderTrack.Track track, Occluders? occluders) =>
        track.SceneObject.GetOrAdd<OlderTrack.TrackShadowProbes>().Probes = Measure(
            track.Blocks,
            OlderTrack.TrackShadowProbes.Create,
            OlderTrack.TrackShadowProbes.ComputeProbePositions,
            occluders
        );

    private static byte[] Measure<T>(
        IReadOnlyList<T> parts,
        Action<ShadowProbes, T> create,
        Func<ShadowProbes, T, Vector3, Vector3[]> getPlaces,
        Occluders? occluders
    )
    {
        Vector3[] toSun = [.. Climates.GetSunRotations().Select(static sun => sun * Vector3.Back)];
        var grids = new List<ShadowProbes>();
        int size = 0;
        foreach (T part in parts)
        {
            // The offset is the number of probes so far: parts with 10 and 6 probes start at 0 and
            // 10, and the array gets 16 bytes.
            var grid = new ShadowProbes { ProbeOffset = size };
            create(grid, part);
            size += grid.ProbeCount;
            grids.Add(grid);
        }
        var values = new byte[size];
        Parallel.For(0, grids.Count, number =>
        {
            ShadowProbes grid = grids[number];
            grid.Probes = values;
            Vector3[] places = getPlaces(grid, parts[number], Vector3.Up * ShadowProbes.OffsetY);
            for (int probe = 0; probe < places.Length; probe++)
            {
                for (int sun = 0; sun < toSun.Length; sun++)
                    grid.SetIntensity(probe, LightAt(places[probe], toSun[sun]), sun);
            }
        });
        using var packed = new MemoryStream();
        // The inner block closes the compressor before the bytes are taken, because its last data
        // is only written then. ToArray still works on the closed memory stream.
        using (var zlib = new ZLibStream(packed, CompressionLevel.SmallestSize))
            zlib.Write(values);
        return packed.ToArray();

        // The share of free rays among the four sample points, so three free rays give 0.75 and
        // the edges of shadows become softer.
        float LightAt(Vector3 place, Vector3 way) =>
            occluders is null ? 1f : (float)_around.Count(aside => occluders.IsFree(place + aside, way, Reach)) / _around.Length;
    }
}
