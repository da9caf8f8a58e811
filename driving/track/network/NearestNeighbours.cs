namespace Zorvik.TrackNetwork;

/// <summary>Matches points with nearby points of another set. The results are indices in that set, or -1 for points without a match.</summary>
public static class NearestNeighbours
{
    private readonly record struct DistanceIndex(float Distance, int Index);

    /// <summary>Assigns each neighbour to its nearest source. The result for a source is the nearest of the neighbours assigned to it.</summary>
    public static List<int> Find(IReadOnlyList<Vector3> sources, IReadOnlyList<Vector3> neighbours)
    {
        var best = new DistanceIndex[sources.Count];
        Array.Fill(best, new DistanceIndex(float.PositiveInfinity, -1));
        for (int n = 0; n < neighbours.Count && sources.Count > 0; n++)
        {
            var owner = new DistanceIndex(Vector3.Distance(sources[0], neighbours[n]), 0);
            for (int s = 1; s < sources.Count; s++)
            {
                float distance = Vector3.Distance(sources[s], neighbours[n]);
                if (distance < owner.Distance)
                    owner = new DistanceIndex(distance, s);
            }
            if (owner.Distance < best[owner.Index].Distance)
                best[owner.Index] = new DistanceIndex(owner.Distance, n);
        }
        return best.Select(static found => found.Index).ToList();
    }

    /// <summary>Matches the closest pair first, then the closest of the remaining points. Each point is used only once.</summary>
    public static List<int> FindExclusive(IReadOnlyList<Vector3> sources, IReadOnlyList<Vector3> neighbours)
    {
        var pairs = new List<(float Distance, int Source, int Neighbour)>(sources.Count * neighbours.Count);
        for (int s = 0; s < sources.Count; s++)
        {
            for (int n = 0; n < neighbours.Count; n++)
                pairs.Add((Vector3.Distance(sources[s], neighbours[n]), s, n));
        }
        pairs.Sort();

        List<int> found = Enumerable.Repeat(-1, sources.Count).ToList();
        foreach ((_, int source, int neighbour) in pairs)
            if (found[source] < 0 && !found.Contains(neighbour))
                found[source] = neighbour;
        return found;
    }
}
