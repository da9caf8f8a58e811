namespace Zorvik.Assets.Circuits;

/// <summary>A section of road that curves in one direction, with the indices of its points.</summary>
/// <param name="Side">1 for right, -1 for left.</param>
internal readonly record struct Corner(int Start, int End, int Side, float Radius, float Angle)
{
    /// <summary>Whether cars brake for it.</summary>
    public bool IsSlow => Radius < 95f;

    public static List<Corner> Find(Road road)
    {
        const float gentlest = 1f / 320f;
        const float leastAngle = 12f;
        var corners = new List<Corner>();
        int first = 0;
        while (MathF.Abs(road[first].Curvature) > gentlest)
            first++;
        for (int i = first; i < first + road.Count; i++)
        {
            if (MathF.Abs(road[i].Curvature) <= gentlest)
                continue;
            int start = i;
            int side = MathF.Sign(road[i].Curvature);
            float sharpest = 0f;
            float turned = 0f;
            for (; road[i].Curvature * side > gentlest; i++)
            {
                sharpest = MathF.Max(sharpest, road[i].Curvature * side);
                turned += road[i].Curvature * side * road.Step * Maths.ToDegrees;
            }
            // The point that ended this corner may start the next one in the other direction.
            if (turned > leastAngle)
                corners.Add(new Corner(start, --i, side, 1f / sharpest, turned));
            else
                i--;
        }
        return corners;
    }
}
