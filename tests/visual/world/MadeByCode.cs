/*
 * Generates five objects under one parent, the shelf, and shows them after a trip through a
 * bundle. MakeShelf calls one method for each object, and each adds a child with its mesh and
 * material. Reload writes the shelf to bytes, destroys it and loads it again, and Build clones the
 * result into the scene. What the picture shows has therefore come out of the bundle.
 */
using SkiaSharp;
using Zorvik.Assets;

namespace Zorvik.Visual.World;

/// <summary>A row of generated solids and a drawn sign. They are written to a bundle and loaded from it again.</summary>
public sealed class MadeByCode : VisualScene
{
    public override string Shows => "a bobsled, a wheel, a bent kerb, a star and a drawn sign, loaded from a bundle";

    public override void Build()
    {
        Daylight.Create(40f, 30f);
        AddCamera(new Vector3(0f, 3.1f, -7.6f), new Vector3(0.2f, 0.5f, 0f));
        Add("Ground", Shapes.Plane(400f, 400f), Paint(Palette.Grass, shine: 0f), default);
        EngineObject.Clone(Reload(MakeShelf()));
    }

    private static SceneObject Reload(SceneObject shelf)
    {
        var writer = new BundleWriter("shelf");
        writer.Add("shelf", shelf);
        byte[] bundle = writer.Write();
        // The shelf must live until Write has finished. Destroying it before the bundle is opened
        // keeps the first objects out of the picture.
        EngineObject.DestroyNow(shelf);
        // The name must be the one given to Add above.
        return ContentBundle.Open(bundle)!.Load<SceneObject>("shelf")!;
    }

    private static SceneObject MakeShelf()
    {
        var shelf = new SceneObject("shelf");
        AddStar(shelf);
        AddWheel(shelf);
        AddSled(shelf);
        AddKerb(shelf);
        AddSign(shelf);
        return shelf;
    }

    private static void AddStar(SceneObject shelf)
    {
        var star = new Vector2[10];
        for (int i = 0; i < star.Length; i++)
        {
            // Even points are tips and odd ones are notches. The points are 36 degrees apart and
            // start at the top: point 0 is (0, 0.9) and point 1 about (0.25, 0.34).
            float radius = i % 2 == 0 ? 0.9f : 0.42f;
            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / 10f);
            star[i] = new Vector2(radius * sin, radius * cos);
        }
        shelf
            .Child("star", new Vector3(-4f, 1.1f, 1f), new Vector3(0f, 15f, 0f))
            .WithMesh(new MeshBuilder().Extrude(star, 0.5f, 0.08f).Build("Star"), Paint(Palette.Sun, 0.6f, 0.4f));
    }

    private static void AddWheel(SceneObject shelf)
    {
        // Half a cross-section, as distance from the axle and position along it. It starts and
        // ends at distance 0, which closes the wheel in the middle. The largest distance, 0.95, is
        // also the height at which the wheel is placed, so it stands on the ground.
        Vector2[] tyre =
        [
            new(0f, -0.05f),
            new(0.5f, -0.12f),
            new(0.55f, -0.3f),
            new(0.8f, -0.3f),
            new(0.95f, -0.22f),
            new(0.95f, 0.22f),
            new(0.8f, 0.3f),
            new(0.55f, 0.3f),
            new(0.5f, 0.12f),
            new(0f, 0.05f),
        ];
        shelf
            .Child("wheel", new Vector3(-1.7f, 0.95f, 0.6f), new Vector3(0f, 55f, 90f))
            .WithMesh(new MeshBuilder().Lathe(tyre, 32).Build("Wheel"), Paint(Palette.Night, 0.5f, 0.3f));
    }

    private static void AddSled(SceneObject shelf)
    {
        // The outline of the sled changes along its length.
        (float Z, float Width, float Height, float Y)[] body =
        [
            (-1.9f, 0.12f, 0.1f, 0.3f),
            (-1.2f, 0.5f, 0.3f, 0.36f),
            (-0.2f, 0.95f, 0.62f, 0.48f),
            (0.9f, 1f, 0.72f, 0.52f),
            (1.7f, 0.6f, 0.5f, 0.5f),
        ];
        // Makes one rounded rectangle for each row, in order of Z. The corner radius is 0.4 of the
        // shorter side, under the half at which corners would meet, so even the thin nose of 0.12
        // by 0.1 works with 0.04.
        Vector3[][] rings =
        [
            .. body.Select(static ring =>
                Outlines
                    .Rectangle(ring.Width, ring.Height, MathF.Min(ring.Width, ring.Height) * 0.4f)
                    .Select(point => new Vector3(point.X, point.Y + ring.Y, ring.Z))
                    .ToArray()
            ),
        ];
        shelf
            .Child("sled", new Vector3(0.9f, 0f, 0.2f), new Vector3(0f, 35f, 0f))
            .WithMesh(new MeshBuilder().Loft(rings).Build("Sled"), Paint(Palette.Signal, 0.7f, 0.5f));
    }

    private static void AddKerb(SceneObject shelf)
    {
        // 25 points make 24 steps, so dividing by 24 reaches the full 2.4 radians at the last
        // point. The path runs from (-2, -4.5) to about (2.05, -1.89) in X and Z. These are
        // already positions on the shelf, so the child gets none of its own.
        Vector3[] bend =
        [
            .. Enumerable
                .Range(0, 25)
                .Select(static i => new Vector3(MathF.Sin(i / 24f * 2.4f) * 6f - 2f, 0f, -3f - MathF.Cos(i / 24f * 2.4f) * 1.5f)),
        ];
        // One red and one pale half make a pair. The sweep repeats the texture 9 times along the
        // bend, which gives 18 stripes.
        Texture stripes = Picture.Compute("stripes", 4, 64, static (_, y) => y < 0.5f ? Palette.Signal : Palette.Paper);
        Material kerb = Paint(Color.White, shine: 0.1f);
        kerb.MainTexture = stripes;
        shelf
            .Child("kerb")
            .WithMesh(
                new MeshBuilder()
                    .Sweep([new(-0.3f, 0f), new(0.3f, 0f), new(0.3f, 0.05f), new(-0.3f, 0.18f)], bend, repeat: new Vector2(1f, 9f))
                    .Build("Kerb"),
                kerb
            );
    }

    private static void AddSign(SceneObject shelf)
    {
        Material sign = Paint(Color.White, 0.5f, 0.2f);
        sign.MainTexture = Picture.Draw("sign", 256, 256, static canvas =>
        {
            using SKPaint night = Picture.Fill(Palette.Night);
            using SKPaint sun = Picture.Fill(Palette.Sun);
            using SKPaint line = Picture.Stroke(Palette.Paper, 14f);
            // Clear fills the whole canvas, so it has to come first. Later shapes cover earlier
            // ones: the small sun lies on the dark disc and the road crosses over both layers.
            canvas.Clear(Palette.Sea.ToSkia());
            canvas.DrawCircle(128f, 128f, 100f, night);
            canvas.DrawCircle(170f, 90f, 26f, sun);
            using SKPath road = SKPath.ParseSvgPathData("M60 190 C 110 60, 150 230, 200 130");
            canvas.DrawPath(road, line);
        });
        shelf.Child("sign", new Vector3(3.8f, 1.3f, 1.2f), new Vector3(0f, 20f, 0f)).WithMesh(Shapes.Box(2f, 2f, 0.12f), sign);
    }
}
