using SkiaSharp;
using Zorvik.Assets.Series;

namespace Zorvik.Assets.Cars;

/// <summary>The drivers' helmets, which share one shape and have a texture each.</summary>
internal sealed class Helmets : ContentPiece
{
    private const int Around = 28;
    private const int SheetSize = 256;
    private const int VisorRows = 6;
    private const int VisorColumns = 14;

    /// <summary>Size of the texture's corner that colours the visor, as a fraction of the texture.</summary>
    private const float VisorCorner = 0.04f;

    // Half of the visor's angle around the head in degrees, and its vertical range in metres.
    private const float VisorHalf = 78f;
    private const float VisorLow = -0.032f;
    private const float VisorHigh = 0.05f;

    /// <summary>Cross-sections from the neck to the crown: height, extent to the front and back, and half of the width, in metres.</summary>
    private static readonly (float Height, float Front, float Back, float Half)[] _cuts =
    [
        (-0.132f, 0.09f, 0.08f, 0.078f),
        (-0.128f, 0.118f, 0.094f, 0.09f),
        (-0.105f, 0.146f, 0.108f, 0.102f),
        (-0.07f, 0.154f, 0.121f, 0.11f),
        (-0.03f, 0.15f, 0.133f, 0.116f),
        (0.01f, 0.143f, 0.142f, 0.118f),
        (0.045f, 0.132f, 0.144f, 0.115f),
        (0.075f, 0.113f, 0.136f, 0.105f),
        (0.1f, 0.086f, 0.117f, 0.087f),
        (0.118f, 0.055f, 0.088f, 0.062f),
        (0.129f, 0.022f, 0.052f, 0.033f),
        (0.132f, -0.01f, 0.022f, 0.008f),
    ];

    public override void Build(ContentOutput content)
    {
        var worn = new SceneObject("helmet");
        worn.Transform.LocalPosition = CarDriver.Head - CarDriver.Seat;
        worn.WithMesh(MakeShape(), MakeMaterial(HelmetPlan.Plain));
        content.Bundle(SeriesPictures.HelmetShape, worn);
        foreach (HelmetPlan helmet in HelmetPlan.All)
            content.Bundle(SeriesPictures.HelmetTextureOf(helmet.Name), Paint(helmet));
    }

    public static Material MakeMaterial(HelmetPlan helmet)
    {
        Material material = VehicleMaterials.Make("kivohel", 0.9f, 0.5f);
        material.MainTexture = Paint(helmet);
        return material;
    }

    /// <summary>Builds a shell with a long back and a chin, a visor in a frame, and a rear spoiler.</summary>
    public static Mesh MakeShape()
    {
        var shell = new MeshBuilder();
        shell.Loft(
            [.. _cuts.Select(static cut => Enumerable.Range(0, Around).Select(i => At(cut.Height, 360f * i / Around)).ToArray())],
            soft: 60f
        );
        shell.Loft(
            [
                .. new (float Back, float Up, float Half)[]
                {
                    (-0.09f, 0.08f, 0.07f),
                    (-0.136f, 0.079f, 0.058f),
                    (-0.149f, 0.088f, 0.046f),
                }.Select(static cut =>
                    new Vector3[]
                    {
                        new(-cut.Half, cut.Up, cut.Back),
                        new(-cut.Half * 0.9f, cut.Up + 0.012f, cut.Back),
                        new(cut.Half * 0.9f, cut.Up + 0.012f, cut.Back),
                        new(cut.Half, cut.Up, cut.Back),
                    }
                ),
            ],
            soft: 30f
        );
        var helmet = new MeshBuilder();
        AddPainted(helmet, shell.Build(), static point => new Vector2(0.5f + point.Z * 2.7f, 0.51f + point.Y * 3.1f));
        AddPainted(
            helmet,
            MakeVisor(1.012f, 0.012f),
            static _ => new Vector2(VisorCorner * 0.25f, 1f - VisorCorner * 0.25f),
            Color.FromHex(0x0B0D12)
        );
        AddPainted(helmet, MakeVisor(1.022f, 0f), static _ => new Vector2(VisorCorner * 0.25f, 1f - VisorCorner * 0.25f));
        return helmet.Build("Helmet");
    }

    private static Texture Paint(HelmetPlan helmet)
    {
        Texture sheet = Picture.Draw($"helmet {helmet.Name}", SheetSize, SheetSize, canvas =>
        {
            canvas.Scale(SheetSize / HelmetPlan.Size);
            helmet.Paint(canvas);
            using SKPaint visor = Picture.Fill(Color.Lerp(Color.FromHex(0x1B2440), helmet.Accent, 0.25f));
            canvas.DrawRect(0f, 0f, HelmetPlan.Size * VisorCorner, HelmetPlan.Size * VisorCorner, visor);
        });
        sheet.Wrap = WrapMode2D.Clamp;
        return sheet;
    }

    private static void AddPainted(MeshBuilder helmet, Mesh mesh, Func<Vector3, Vector2> placeOf, Color? color = null)
    {
        helmet.Color = color ?? Color.White;
        Vector3[] vertices = mesh.Vertices;
        Vector3[] normals = mesh.Normals;
        int first = helmet.VertexCount;
        for (int i = 0; i < vertices.Length; i++)
            helmet.Add(vertices[i], normals[i], placeOf(vertices[i]));
        int[] triangles = mesh.Triangles;
        for (int i = 0; i < triangles.Length; i += 3)
            helmet.Face(first + triangles[i], first + triangles[i + 1], first + triangles[i + 2]);
    }

    private static Mesh MakeVisor(float size, float margin)
    {
        Vector3[][] rows =
        [
            .. Enumerable
                .Range(0, VisorRows + 1)
                .Select(row =>
                    Enumerable
                        .Range(0, VisorColumns + 1)
                        .Select(column =>
                        {
                            float around = (column / (VisorColumns * 0.5f) - 1f) * (VisorHalf + margin * 250f);
                            float side = MathF.Abs(around) / VisorHalf;
                            // The visor narrows towards the ears.
                            float low = VisorLow - margin + side * side * 0.018f;
                            float high = VisorHigh + margin - side * side * 0.012f;
                            return At(Maths.Lerp(low, high, row / (float)VisorRows), 90f - around) * size;
                        })
                        .ToArray()
                ),
        ];
        return new MeshBuilder().Loft(rows, closed: false, soft: 60f).Build();
    }

    /// <param name="around">In degrees, from the right ear across the face.</param>
    private static Vector3 At(float height, float around)
    {
        int above = Math.Clamp(Array.FindIndex(_cuts, cut => cut.Height >= height), 1, _cuts.Length - 1);
        (float Height, float Front, float Back, float Half) a = _cuts[above - 1];
        (float Height, float Front, float Back, float Half) b = _cuts[above];
        float share = Maths.Clamp01((height - a.Height) / (b.Height - a.Height));
        (float sin, float cos) = MathF.SinCos(around * Maths.ToRadians);
        float length = sin >= 0f ? Maths.Lerp(a.Front, b.Front, share) : Maths.Lerp(a.Back, b.Back, share);
        return new Vector3(cos * Maths.Lerp(a.Half, b.Half, share), height, sin * length);
    }
}
