namespace Zorvik.Assets.Circuits;

/// <summary>Rubber on the road: a dark groove along the racing line, and marks where cars brake late and accelerate early.</summary>
internal static class TyreMarks
{
    private const float Above = 0.01f;
    private const float HalfTrack = 0.8f;
    private const float Width = 0.3f;

    private static readonly Color _rubber = Color.FromHex(0x17181B);

    public static Mesh Build(Road road, Roadside sides, Ground ground, int from, int to)
    {
        var marks = new MeshBuilder();
        marks.AddRibbon(from, to, GrooveRow);
        foreach (Corner corner in sides.Corners)
        {
            if (!corner.IsSlow)
                continue;
            var random = new Random(corner.Start);
            for (int i = 0; i < 10; i++)
            {
                bool isBraking = i < 7;
                int start = isBraking
                    ? corner.Start - sides.Steps(15f + random.NextSingle() * 75f)
                    : corner.End - sides.Steps(random.NextSingle() * 18f);
                Add(
                    start,
                    sides.Steps(16f + random.NextSingle() * 34f),
                    (random.NextSingle() - 0.5f) * 3.6f,
                    0.12f + random.NextSingle() * 0.22f
                );
            }
        }
        return marks.Build("Tyre marks");

        // The groove is darkest where the wheels run.
        Spot[] GrooveRow(int number)
        {
            RoadPoint point = road[number];
            float line = ground.LineAt(number);
            float strength = ground.RubberAt(number);
            float most = point.HalfWidth - 0.3f;
            return [At(-1.5f, 0f), At(-1f, 0.36f), At(-0.6f, 0.36f), At(0f, 0.17f), At(0.6f, 0.36f), At(1f, 0.36f), At(1.5f, 0f)];

            Spot At(float offset, float dark) =>
                new(point.Beside(Maths.Clamp(line + offset, -most, most)) + point.Up * (Above * 0.6f), _rubber.WithAlpha(dark * strength));
        }

        void Add(int start, int steps, float aside, float strength)
        {
            // Each piece of the lap contains the marks that begin in it.
            if (road.Wrap(start) < from || road.Wrap(start) >= to)
                return;
            for (int wheel = -1; wheel <= 1; wheel += 2)
            {
                float offset = aside + wheel * HalfTrack;
                marks.AddRibbon(start, start + steps, i =>
                {
                    RoadPoint point = road[i];
                    float middle = Maths.Clamp(ground.LineAt(i) + offset, 0.8f - point.HalfWidth, point.HalfWidth - 0.8f);
                    float along = Maths.Clamp01((i - start) / (float)steps);
                    Color color = _rubber.WithAlpha(strength * Maths.SmoothStep(0f, 1f, MathF.Min(along, 1f - along) * 5f));
                    return
                    [
                        new(point.Beside(middle - Width * 0.5f) + point.Up * Above, color),
                        new(point.Beside(middle + Width * 0.5f) + point.Up * Above, color),
                    ];
                });
            }
        }
    }
}
