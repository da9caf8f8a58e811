namespace Zorvik.Assets.Circuits;

/// <summary>The lines of sight from drivers who approach a corner to the corner's exit. Plants must not hide it.</summary>
internal sealed class CornerSight
{
    // In metres: how early drivers look for the exit, and how far their eyes are above the road.
    private const float Approach = 70f;
    private const float EyeHeight = 1.1f;

    private readonly List<(Vector3 Eye, Vector3 Exit)> _lines = [];

    public CornerSight(Road road, Roadside sides)
    {
        foreach (Corner corner in sides.Corners)
        {
            for (int i = corner.Start - sides.Steps(Approach); i < corner.End; i += sides.Steps(5f))
            {
                foreach (int exit in new[] { (corner.Start + corner.End) / 2, corner.End, corner.End + sides.Steps(12f) })
                {
                    Vector3 eye = road[i].Position + Vector3.Up * EyeHeight;
                    Vector3 way = road[exit].Position - eye;
                    // Drivers look ahead, not back over their shoulder.
                    if (exit > i && Vector3.Dot(way.Normalized, road[i].Forward) > 0.5f)
                        _lines.Add((eye, road[exit].Position + Vector3.Up * 0.5f));
                }
            }
        }
    }

    /// <summary>Returns whether a plant at this position leaves all lines free.</summary>
    public bool IsFree(Vector3 foot, float radius, float height)
    {
        const float margin = 0.8f;
        radius += margin;
        foreach ((Vector3 eye, Vector3 exit) in _lines)
        {
            float x = exit.X - eye.X;
            float z = exit.Z - eye.Z;
            float share = Maths.Clamp01(((foot.X - eye.X) * x + (foot.Z - eye.Z) * z) / (x * x + z * z));
            Vector3 nearest = Vector3.Lerp(eye, exit, share);
            float asideX = foot.X - nearest.X;
            float asideZ = foot.Z - nearest.Z;
            if (asideX * asideX + asideZ * asideZ < radius * radius && foot.Y + height + margin > nearest.Y)
                return false;
        }
        return true;
    }
}
