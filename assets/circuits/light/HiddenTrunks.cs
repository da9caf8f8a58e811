using Zorvik.Kivo.Circuits;
using Zorvik.TrackNetwork;

namespace Zorvik.Assets.Circuits;

/// <summary>Finds out which trunks of a circuit nobody can see from the road at each of the others.</summary>
internal sealed class HiddenTrunks(Road road, Roadside sides, Occluders occluders, int trunkPoints)
{
    /// <summary>Things this near, in metres, throw shadows into the picture though they aren't in it themselves.</summary>
    private const float ShadowReach = 160f;

    /// <summary>One thing to look for in each square of the ground: its highest point. In metres.</summary>
    private const float Cell = 4f;

    private const int PlacesAlong = 5;

    /// <summary>Over the road, in metres: eyes of drivers, and of cameras behind cars.</summary>
    private static readonly float[] _heights = [1.5f, 5.5f];

    public void Find(KivoTrack track)
    {
        var trunks = new KivoTrackTrunks(track);
        Vector3[][] targets = [.. Enumerable.Range(0, trunks.Count).Select(i => Landmarks(trunks[i]!))];
        KivoTrackVisibilty sight = track.GetOrAddComponent<KivoTrackVisibilty>();
        sight.UpdateHiddenBlocks();
        Parallel.For(0, trunks.Count, from =>
        {
            Vector3[] eyes = [.. Eyes(from)];
            for (int to = 0; to < trunks.Count; to++)
                if (to != from && !IsSeen(eyes, targets[to])) sight.HiddenBlocks[from].Add(to);
        });
    }

    private static Vector3[] Landmarks(SceneObject trunk)
    {
        var highest = new Dictionary<(int, int), Vector3>();
        foreach (MeshRenderer renderer in KivoTrackTrunks.GetRenderers(trunk))
        {
            Matrix4x4 place = renderer.Transform.LocalToWorld;
            foreach (Vector3 vertex in renderer.GetComponent<MeshFilter>()!.SharedMesh!.Vertices)
            {
                Vector3 at = place.MultiplyPoint3x4(vertex);
                var cell = ((int)MathF.Floor(at.X / Cell), (int)MathF.Floor(at.Z / Cell));
                if (!highest.TryGetValue(cell, out Vector3 other) || other.Y < at.Y) highest[cell] = at;
            }
        }
        return [.. highest.Values];
    }

    /// <summary>From barrier to barrier.</summary>
    private IEnumerable<Vector3> Eyes(int trunk)
    {
        int first = trunk * trunkPoints, last = Math.Min(first + trunkPoints, road.Count);
        for (int i = 0; i <= PlacesAlong; i++)
        {
            int number = first + (last - first) * i / PlacesAlong;
            RoadPoint point = road[number];
            foreach (float aside in (float[])[-point.HalfWidth - sides.Barrier(number, -1) * 0.8f, 0f, point.HalfWidth + sides.Barrier(number, 1) * 0.8f])
                foreach (float height in _heights) yield return point.Beside(aside) + Vector3.Up * height;
        }
    }

    private bool IsSeen(Vector3[] eyes, Vector3[] targets)
    {
        foreach (Vector3 eye in eyes)
            foreach (Vector3 target in targets)
                if (Vector3.SquareDistance(eye, target) < ShadowReach * ShadowReach) return true;
        foreach (Vector3 target in targets)
            foreach (Vector3 eye in eyes)
            {
                Vector3 way = target - eye;
                float away = way.Length;
                if (occluders.IsFree(eye, way / away, away - 0.3f)) return true;
            }
        return false;
    }
}
