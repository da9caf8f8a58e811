using Zorvik.Kivo.Rendering.Sticker;

namespace Zorvik.Assets.Cars;

/// <summary>Simple shapes for testing liveries: a border in the first colour, filled with the second.</summary>
internal sealed class TestStickers : ContentPiece
{
    private const int Size = 64;
    private const float Reach = 0.95f;
    private const float Softness = 0.06f;
    private const float Core = 0.55f;

    // Number of corners, and number and depth of the waves around the shape.
    private static readonly (int Corners, int Waves, float Depth)[] _figures =
    [
        (0, 5, 0.3f),
        (0, 0, 0f),
        (3, 0, 0f),
        (4, 0, 0f),
        (5, 0, 0f),
        (6, 0, 0f),
        (0, 3, 0.25f),
        (0, 6, 0.15f),
        (0, 4, 0.35f),
        (0, 12, 0.1f),
        (8, 8, 0.08f),
        (0, 16, 0.06f),
    ];

    public override void Build(ContentOutput content)
    {
        foreach ((string path, (int corners, int waves, float depth)) in StickerChoices.Resources.Zip(_figures))
        {
            Add(path, away => Color.White.WithAlpha(Maths.Clamp01((1f - away) / Softness)));
            Add($"{path}_Mask", static away => Color.Lerp(Color.Green, Color.Red, (away - Core) / Softness));

            void Add(string name, Func<float, Color> colorAt) =>
                content.Resource(
                    name,
                    Picture.Compute(Path.GetFileName(name), Size, Size, (x, y) =>
                        colorAt(GetRelativeRadius(x * 2f - 1f, y * 2f - 1f, corners, waves, depth))
                    )
                );
        }
    }

    /// <summary>Returns the distance from the centre, relative to the shape's edge: 0 in the centre and 1 at the edge.</summary>
    private static float GetRelativeRadius(float x, float y, int corners, int waves, float depth)
    {
        float angle = MathF.Atan2(x, y);
        float edge = Reach - depth * (1f - MathF.Cos(angle * waves));
        if (corners > 0)
        {
            float side = MathF.Tau / corners;
            edge *= MathF.Cos(side / 2f) / MathF.Cos(angle - side * MathF.Floor(angle / side) - side / 2f);
        }
        return MathF.Sqrt(x * x + y * y) / edge;
    }
}
