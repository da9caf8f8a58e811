/*
 * Keeps the registered volumes and tells them after each step where the bodies are. UpdateVolumes
 * computes one world box per body, then passes both lists to each volume, which can match them by
 * index. The boxes are rebuilt each time, because removing a body reorders _bodies.
 */
using Jitter2.LinearMath;

namespace Engine;

public static partial class Physics
{
    private static readonly List<Volume> _volumes = [];

    /// <summary>The bounding boxes of the bodies, in the same order.</summary>
    private static readonly List<Bounds> _bodyBounds = [];

    internal static void Add(Volume volume) => _volumes.Add(volume);

    internal static void Remove(Volume volume) => _volumes.Remove(volume);

    /// <summary>Updates the volumes. Iterates backwards, because listeners may disable volumes.</summary>
    private static void UpdateVolumes()
    {
        if (_volumes.Count == 0)
            return;
        _bodyBounds.Clear();
        foreach (RigidBody body in _bodies)
            _bodyBounds.Add(GetBounds(body));
        // A listener may remove several volumes at once: if five shrink to two, indices 3 and 2
        // are skipped.
        for (int i = _volumes.Count - 1; i >= 0; i--)
            if (i < _volumes.Count)
                _volumes[i].UpdateBodies(_bodies, _bodyBounds);
    }

    private static Bounds GetBounds(RigidBody body)
    {
        if (body.Colliders.Count == 0)
            return new Bounds(body.Position, Vector3.Zero);
        // Starts inverted, so the first box replaces both corners.
        var low = new Vector3(float.MaxValue, float.MaxValue, float.MaxValue);
        Vector3 high = -low;
        foreach (SolidCollider collider in body.Colliders)
        {
            JBoundingBox box = collider.Shape!.WorldBoundingBox;
            low = Vector3.Min(low, box.Min.ToEngine());
            high = Vector3.Max(high, box.Max.ToEngine());
        }
        return Bounds.FromMinMax(low, high);
    }
}
