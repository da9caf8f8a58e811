namespace Zorvik.Assets.Circuits;

/// <summary>A railway on stone arches between two hills. A train crosses it now and then.</summary>
internal static class Viaduct
{
    private const float Rails = 31f;
    private const float Span = 21f;
    private const float Pier = 5f;
    private const float HalfWidth = 3.6f;
    private const float Hill = 38f;
    private const int Arches = 11;
    private const float Half = Arches * Span * 0.5f;
    private static readonly Color _stone = Color.FromHex(0xB9A99A);
    private static readonly Color _shade = Color.FromHex(0x9C8C80);

    public static void Add(Model solid, Landscape landscape)
    {
        solid.Color = _shade;
        solid.Box(0f, Rails, 0f, 2f * Half + 20f, 0.6f, 2f * HalfWidth);
        foreach (float side in new[] { -1f, 1f })
        {
            solid.Color = _stone;
            solid.Box(0f, Rails, side * HalfWidth, 2f * Half + 20f, 1.8f, 0.7f);
            solid
                .Place(side * (Half + Hill * 0.9f), 0f, 0f)
                .Hill(
                    Hill * 1.25f,
                    Rails + 17f,
                    Color.Lerp(landscape.Grass, landscape.Leaf, 0.4f),
                    landscape.Leaf,
                    seed: side > 0f ? 4 : 9
                );
        }
        for (int arch = 0; arch < Arches; arch++)
            AddArch(solid, -Half + arch * Span);
    }

    /// <summary>Adds one opening, and half of the pier on either side of it.</summary>
    private static void AddArch(Model solid, float from)
    {
        const int steps = 8;
        const float radius = (Span - Pier) * 0.5f;
        const float spring = Rails - radius - 3.5f;
        const float foot = -25f;
        solid.Color = _stone;
        solid.Box(from + Pier * 0.25f, foot, 0f, Pier * 0.5f, Rails - foot, 2f * HalfWidth);
        solid.Box(from + Span - Pier * 0.25f, foot, 0f, Pier * 0.5f, Rails - foot, 2f * HalfWidth);
        for (int i = 0; i < steps; i++)
        {
            Vector2 a = At(i);
            Vector2 b = At(i + 1);
            solid.Color = _stone;
            solid.Quad(new(a.X, a.Y, -HalfWidth), new(a.X, Rails, -HalfWidth), new(b.X, Rails, -HalfWidth), new(b.X, b.Y, -HalfWidth));
            solid.Quad(new(b.X, b.Y, HalfWidth), new(b.X, Rails, HalfWidth), new(a.X, Rails, HalfWidth), new(a.X, a.Y, HalfWidth));
            solid.Color = _shade;
            solid.Quad(new(a.X, a.Y, HalfWidth), new(a.X, a.Y, -HalfWidth), new(b.X, b.Y, -HalfWidth), new(b.X, b.Y, HalfWidth));
        }

        Vector2 At(int step)
        {
            (float sin, float cos) = MathF.SinCos(MathF.PI * step / steps);
            return new(from + Span * 0.5f - cos * radius, spring + sin * radius);
        }
    }

    /// <summary>Adds an engine with three carriages. Its origin is the middle of the viaduct.</summary>
    public static void AddTrain(Model train)
    {
        const float rails = Rails + 0.6f;
        train.Color = Palette.Leaf;
        train.Box(18f, rails + 1f, 0f, 5f, 3.6f, 2.8f);
        train.Box(23f, rails + 1f, 0f, 6f, 2.2f, 2.2f);
        train.Color = Palette.Night;
        train.Box(21f, rails, 0f, 11f, 1f, 2.6f);
        train.Column(25f, rails + 3f, 0f, 0.5f, 1.8f, 0.7f, sides: 8);
        for (int i = 0; i < 3; i++)
        {
            float x = 8.5f - i * 13f;
            train.Color = i == 1 ? Palette.Paper : Palette.Signal;
            train.Box(x, rails + 0.8f, 0f, 12f, 3f, 2.8f);
            train.Color = Palette.Night;
            train.Box(x, rails, 0f, 11f, 0.9f, 2.4f);
            train.Box(x, rails + 2.3f, 0f, 10.4f, 0.9f, 2.9f);
            train.Box(x, rails + 3.8f, 0f, 12.2f, 0.3f, 3f);
        }
    }

    public static AnimationClip MakeClip(string part)
    {
        const float start = Half + Hill * 0.9f;
        var clip = new AnimationClip(part) { WrapMode = WrapMode.Loop };
        clip.SetCurve(part, typeof(Transform), "localPosition.x", AnimationCurve.Linear((0f, -start), (22f, start), (40f, start)));
        return clip;
    }
}
