namespace Zorvik.Assets.Circuits;

/// <summary>Repairs of the road: freshly paved strips, sealed cracks and joints. They give a sense of speed that a plain road lacks.</summary>
internal static class RoadPatches
{
    // In metres.
    private const float Above = 0.006f;
    private const float Spacing = 21f;
    private const float SealWidth = 0.07f;
    private const float JointWidth = 0.11f;

    private static readonly Color _tar = Color.FromHex(0x1B1C21);

    public static Mesh Build(Road road, int from, int to)
    {
        var patches = new MeshBuilder();
        int Steps(float metres) => Math.Max(1, (int)MathF.Round(metres / road.Step));
        // The random seed is the patch's position on the lap, so it doesn't matter how the lap is split into meshes.
        for (int spot = 0; spot < road.Count - Steps(60f); spot += Steps(Spacing))
        {
            if (spot < from || spot >= to)
                continue;
            var random = new Random(spot);
            int start = spot + random.Next(Steps(Spacing * 0.5f));
            float kind = random.NextSingle();
            float aside = random.NextSingle() * 1.6f - 0.8f;
            if (kind < 0.4f)
                AddJoint(start);
            else if (kind < 0.75f)
                AddSeal(start, Steps(8f + random.NextSingle() * 26f), aside, random.NextSingle() * 9f);
            else
                AddStrip(start, Steps(14f + random.NextSingle() * 30f), aside * 0.8f);
        }
        return patches.Build("Road patches");

        // Adds a narrow joint across the road.
        void AddJoint(int number)
        {
            RoadPoint point = road[number];
            float half = point.HalfWidth - 0.3f;
            Vector3 up = point.Up * Above;
            Vector3 along = point.Forward * (JointWidth * 0.5f);
            Vector3 left = point.Beside(-half) + up;
            Vector3 right = point.Beside(half) + up;
            patches.Color = _tar.WithAlpha(0.24f);
            patches.Quad(left - along, left + along, right + along, right - along);
        }

        // Adds a crack that was filled with tar and winds along the road. The offset is a fraction of the half width.
        void AddSeal(int start, int steps, float aside, float phase) => patches.AddRibbon(start, start + steps, i =>
            {
                float middle = aside * (road[i].HalfWidth - 1f) + MathF.Sin(i * 0.9f + phase) * 0.16f + MathF.Sin(i * 0.37f + phase) * 0.3f;
                float strength = 0.42f * Maths.Clamp01(MathF.Min(i - start, start + steps - i) * 0.5f);
                return [At(i, middle - SealWidth * 0.5f, strength), At(i, middle + SealWidth * 0.5f, strength)];
            });

        // Adds a strip of fresh asphalt with sealed edges.
        void AddStrip(int start, int steps, float aside) => patches.AddRibbon(start, start + steps, i =>
            {
                const float half = 0.6f;
                const float fresh = 0.11f;
                const float edge = 0.32f;
                float middle = aside * (road[i].HalfWidth - 1.5f);
                return
                [
                    At(i, middle - half, edge),
                    At(i, middle - half + SealWidth, edge),
                    At(i, middle - half + SealWidth, fresh),
                    At(i, middle + half - SealWidth, fresh),
                    At(i, middle + half - SealWidth, edge),
                    At(i, middle + half, edge),
                ];
            });

        Spot At(int number, float offset, float strength) =>
            new(road[number].Beside(offset) + road[number].Up * Above, _tar.WithAlpha(strength));
    }
}
