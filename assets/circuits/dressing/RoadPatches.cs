namespace Zorvik.Assets.Circuits;

/// <summary>Repaired patches of road, slightly darker or lighter than the rest. They give a sense of speed that a plain road lacks.</summary>
internal static class RoadPatches
{
    private const float Above = 0.006f;

    private static readonly Color _old = Color.FromHex(0x8E9198), _new = Color.FromHex(0x1E2025);

    public static Mesh Build(Road road, int from, int to)
    {
        var patches = new MeshBuilder();
        int Steps(float metres) => Math.Max(1, (int)MathF.Round(metres / road.Step));
        // There is one patch for every 26 metres. The random seed is the patch's position on the lap, so it doesn't matter how the lap is split into
        // meshes.
        for (int spot = 0; spot < road.Count - Steps(60f); spot += Steps(26f))
        {
            if (spot < from || spot >= to) continue;
            var random = new Random(spot);
            int start = spot + random.Next(Steps(14f));
            if (random.NextSingle() < 0.4f) Add(start, 1, -1f, 1f, _new, 0.3f);
            else
            {
                float left = random.Next(-2, 2) * 0.5f, width = random.NextSingle() < 0.35f ? 1f : 0.5f;
                bool isNew = random.NextSingle() < 0.6f;
                Add(start, Steps(5f + random.NextSingle() * 22f), left, MathF.Min(1f, left + width), isNew ? _new : _old,
                    isNew ? 0.2f + random.NextSingle() * 0.14f : 0.12f);
            }
        }
        return patches.Build("Road patches");

        // Left and right are fractions of the half width, inside the painted lines.
        void Add(int start, int steps, float left, float right, Color color, float strength) => patches.AddRibbon(start, start + steps, i =>
        {
            RoadPoint point = road[i];
            float half = point.HalfWidth - 0.3f;
            Vector3 up = point.Up * Above;
            return [new(point.Beside(left * half) + up, color.WithAlpha(strength)), new(point.Beside(right * half) + up, color.WithAlpha(strength))];
        });
    }
}
