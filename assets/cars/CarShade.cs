using Zorvik.Graphics;

namespace Zorvik.Assets.Cars;

/// <summary>The ambient shadow below a car. Without it, the car would seem to float.</summary>
internal static class CarShade
{
    // In metres.
    private const float Above = 0.02f;
    private const float HalfWidth = 1.35f;
    private const float Back = -2.9f;
    private const float Front = 2.95f;
    private const float Fineness = 0.15f;

    private const float CarWidth = 2f;
    private const float CarLength = 5.4f;

    /// <summary>Centre, half size, width of the soft edge, and strength.</summary>
    private static readonly (Vector2 Middle, Vector2 Half, float Soft, float Strength)[] _parts =
    [
        (new(0f, -0.15f), new(0.6f, 1.75f), 0.55f, 0.62f),
        (new(0f, CarShape.FrontAxle + 0.55f), new(0.75f, 0.12f), 0.4f, 0.35f),
        .. Wheels(CarShape.FrontHalfTrack, CarShape.FrontAxle, CarShape.FrontTyreWidth),
        .. Wheels(CarShape.RearHalfTrack, CarShape.RearAxle, CarShape.RearTyreWidth),
    ];

    public static SceneObject Build()
    {
        int columns = (int)(2f * HalfWidth / Fineness);
        int rows = (int)((Front - Back) / Fineness);
        var mesh = new MeshBuilder();
        for (int row = 0; row <= rows; row++)
        {
            for (int column = 0; column <= columns; column++)
            {
                float x = Maths.Lerp(-HalfWidth, HalfWidth, column / (float)columns);
                float z = Maths.Lerp(Back, Front, row / (float)rows);
                mesh.Color = Color.FromHex(0x0A0C12, DarknessAt(new Vector2(x, z)));
                int corner = mesh.Add(new Vector3(x, Above, z), Vector3.Up, default);
                if (row == 0 || column == 0)
                    continue;
                int before = corner - columns - 1;
                mesh.Face(before - 1, corner - 1, corner).Face(before - 1, corner, before);
            }
        }
        var look = new Material(Shader.Find(GameShaders.CarShade)!) { Name = "Shade" };
        look.SetFloat("_Gloss", 0f);
        look.SetFloat("_Shine", 0f);
        return new SceneObject("Shade").WithMesh(mesh.Build("Shade"), look);
    }

    /// <summary>The size of the image from <see cref="Draw"/>, relative to the car's width and length.</summary>
    public static readonly Vector2 Scale = new(2f * HalfWidth / CarWidth, (Front - Back) / CarLength);

    /// <summary>Draws the shadow as an image, for cars in races. Cars in menus use the mesh from <see cref="Build"/> instead.</summary>
    public static Texture Draw()
    {
        const int width = 64;
        const int length = 128;
        var pixels = new Color32[width * length];
        for (int row = 0; row < length; row++)
        {
            for (int column = 0; column < width; column++)
            {
                // The centre of the image is the car's origin, not the middle between Back and Front.
                float x = Maths.Lerp(-HalfWidth, HalfWidth, (column + 0.5f) / width);
                float z = ((row + 0.5f) / length - 0.5f) * (Front - Back);
                byte dark = (byte)MathF.Round(DarknessAt(new Vector2(x, z)) * 255f);
                pixels[row * width + column] = new Color32(dark, dark, dark, 255);
            }
        }
        var picture = new Texture(width, length) { Name = "Shade", Wrap = WrapMode2D.Clamp };
        picture.SetPixels(pixels);
        return picture;
    }

    private static IEnumerable<(Vector2, Vector2, float, float)> Wheels(float halfTrack, float axle, float width) =>
        from side in new[] { -1f, 1f }
        select (new Vector2(side * halfTrack, axle), new Vector2(width * 0.4f, 0.08f), 0.3f, 0.8f);

    private static float DarknessAt(Vector2 place)
    {
        float light = 1f;
        foreach ((Vector2 middle, Vector2 half, float soft, float strength) in _parts)
        {
            Vector2 beyond = new(
                MathF.Max(0f, MathF.Abs(place.X - middle.X) - half.X),
                MathF.Max(0f, MathF.Abs(place.Y - middle.Y) - half.Y)
            );
            light *= 1f - strength * Maths.SmoothStep(1f, 0f, beyond.Length / soft);
        }
        return 1f - light;
    }
}
