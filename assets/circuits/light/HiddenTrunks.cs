using Zorvik.Kivo.Circuits;
using Zorvik.TrackNetwork;

namespace Zorvik.Assets.Circuits;

/// <summary>Determines which trunks can be hidden while the camera is on the road of another trunk. A trunk is a stretch of the circuit.</summary>
internal sealed class HiddenTrunks(Road road, Roadside sides, Occluders occluders, int trunkPoints)
{
    /// <summary>In metres. Objects this close cast visible shadows even if they are hidden themselves.</summary>
    private const float ShadowReach = 160f;

    // In metres. Only the highest point in each square of the land is checked for visibility. Trunks beyond Far use the larger
    // squares.
    private const float Cell = 4f;
    private const float FarCell = 9f;
    private const float Far = 380f;

    private const int PlacesAlong = 5;

    /// <summary>Metres above the road: the eyes of drivers, and cameras behind cars.</summary>
    private static readonly float[] _heights = [1.5f, 5.5f];

    public void Find(KivoTrack track)
    {
        var trunks = new KivoTrackTrunks(track);
        Vector3[][] near = [.. Enumerable.Range(0, trunks.Count).Select(i => Landmarks(trunks[i]!))];
        Vector3[][] far = [.. near.Select(static landmarks => Highest(landmarks, FarCell))];
        KivoTrackVisibilty sight = track.GetOrAddComponent<KivoTrackVisibilty>();
        sight.UpdateHiddenBlocks();
        Parallel.For(0, trunks.Count, from =>
        {
            Vector3[] eyes = [.. GetViewpoints(from)];
            for (int to = 0; to < trunks.Count; to++)
                if (to != from && !IsVisible(eyes, near[to], far[to]))
                    sight.HiddenBlocks[from].Add(to);
        });
    }

    private static Vector3[] Landmarks(SceneObject trunk)
    {
        var all = new List<Vector3>();
        // Nothing is active while content is built.
        foreach (MeshRenderer renderer in trunk.GetComponentsInChildren<MeshRenderer>(includeInactive: true))
        {
            if (!renderer.Enabled || renderer.GetComponent<MeshFilter>()?.SharedMesh is not { } mesh)
                continue;
            Matrix4x4 place = renderer.Transform.LocalToWorld;
            all.AddRange(mesh.Vertices.Select(place.MultiplyPoint3x4));
        }
        return Highest(all, Cell);
    }

    private static Vector3[] Highest(IEnumerable<Vector3> places, float size)
    {
        var highest = new Dictionary<(int, int), Vector3>();
        foreach (Vector3 at in places)
        {
            var cell = ((int)MathF.Floor(at.X / size), (int)MathF.Floor(at.Z / size));
            if (!highest.TryGetValue(cell, out Vector3 other) || other.Y < at.Y)
                highest[cell] = at;
        }
        return [.. highest.Values];
    }

    /// <summary>Returns viewpoints on a trunk's road, from barrier to barrier.</summary>
    private IEnumerable<Vector3> GetViewpoints(int trunk)
    {
        int first = trunk * trunkPoints;
        int last = Math.Min(first + trunkPoints, road.Count);
        for (int i = 0; i <= PlacesAlong; i++)
        {
            int number = first + (last - first) * i / PlacesAlong;
            RoadPoint point = road[number];
            float left = -point.HalfWidth - sides.Barrier(number, -1) * 0.8f;
            float right = point.HalfWidth + sides.Barrier(number, 1) * 0.8f;
            float[] distances = [left, 0f, right];
            foreach (float aside in distances)
            {
                foreach (float height in _heights)
                    yield return point.Beside(aside) + Vector3.Up * height;
            }
        }
    }

    private bool IsVisible(Vector3[] eyes, Vector3[] near, Vector3[] far)
    {
        float least = float.MaxValue;
        foreach (Vector3 eye in eyes)
        {
            foreach (Vector3 target in far)
                least = MathF.Min(least, Vector3.SquareDistance(eye, target));
        }
        if (least < ShadowReach * ShadowReach)
            return true;
        foreach (Vector3 target in least < Far * Far ? near : far)
        {
            foreach (Vector3 eye in eyes)
            {
                Vector3 way = target - eye;
                float away = way.Length;
                if (occluders.IsFree(eye, way / away, away - 0.3f))
                    return true;
            }
        }
        return false;
    }
}
