namespace Zorvik.Assets.Circuits;

/// <summary>Ground beside the road that is kept level and free for buildings.</summary>
/// <param name="From">In metres along the lap; may be less than 0.</param>
/// <param name="Depth">Behind the barrier, in metres.</param>
internal readonly record struct Site(float From, float To, int Side, float Depth)
{
    public float Middle => (From + To) * 0.5f;

    /// <summary>Returns 1 within the site, falling to 0 around it.</summary>
    /// <param name="number">Index of a point of the road.</param>
    /// <param name="outside">Distance behind the barrier, in metres.</param>
    public float ShareAt(Road road, int number, int side, float outside)
    {
        const float slope = 25f;
        if (side != Side)
            return 0f;
        float at = Maths.Repeat(number * road.Step - Middle + road.Length * 0.5f, road.Length) - road.Length * 0.5f;
        float beyond = MathF.Max(MathF.Abs(at) - (To - From) * 0.5f, outside - Depth);
        return Maths.SmoothStep(1f, 0f, beyond / slope);
    }
}
