public static class PhysicsHelper
{
    /// <summary>Sorts hits in place, the nearest first.</summary>
    public static RayHit[] OrderRaycastHits(RayHit[] hits)
    {
        Array.Sort(hits, static (a, b) => a.Distance.CompareTo(b.Distance));
        return hits;
    }
}
