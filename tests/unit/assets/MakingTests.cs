using Zorvik.Assets;
using Zorvik.Graphics;

namespace Zorvik.Tests.Assets;

/// <summary>The tools for building content.</summary>
public sealed class MakingTests : EngineTest
{
    // An L-shaped outline of three unit squares.
    private static readonly Vector2[] _corner = [new(0, 0), new(2, 0), new(2, 1), new(1, 1), new(1, 2), new(0, 2)];

    public static TheoryData<string, float> Volumes =>
        new()
        {
            { "corner", 6f },
            { "corner reversed", 6f },
            { "drum", MathF.PI * 2f },
            { "pipe around a square", 8f },
            { "mirrored", 6f },
        };

    [Theory]
    [MemberData(nameof(Volumes))]
    public void MeshBuilderMakesClosedSolidsThatFaceOutwards(string solid, float volume)
    {
        var builder = new MeshBuilder();
        Mesh mesh = (
            solid switch
            {
                "corner" => builder.Extrude(_corner, 2f),
                "corner reversed" => builder.Extrude([.. _corner.Reverse()], 2f),
                "drum" => builder.Lathe([new(0f, 0f), new(1f, 0f), new(1f, 2f), new(0f, 2f)], 256),
                "mirrored" => builder.Add(new MeshBuilder().Extrude(_corner, 2f).Build(), Matrix4x4.Scale(new Vector3(-1f, 1f, 1f))),
                _ => builder.Sweep(
                    Outlines.Rectangle(1f, 1f),
                    [new(-1, 0, -1), new(-1, 0, 1), new(1, 0, 1), new(1, 0, -1)],
                    closedPath: true
                ),
            }
        ).Build();
        Vector3[] vertices = mesh.Vertices;
        Vector3[] normals = mesh.Normals;
        int[] triangles = mesh.Triangles;
        float sum = 0f;
        for (int i = 0; i < triangles.Length; i += 3)
        {
            Vector3 a = vertices[triangles[i]];
            Vector3 b = vertices[triangles[i + 1]];
            Vector3 c = vertices[triangles[i + 2]];
            sum += Vector3.Dot(a, Vector3.Cross(b, c)) / 6f;
            Assert.True(Vector3.Dot(Vector3.Cross(b - a, c - a), normals[triangles[i]]) >= 0f);
        }
        Assert.Equal(volume, sum, 0.01f);
    }

    [Theory]
    [InlineData("wall", 255)]
    [InlineData("window", 102)]
    [InlineData("inactive wall", 0)]
    public void ImagesOfCircuitsShowSolidWallsAndNoInactiveObjects(string thing, int opacity)
    {
        // The alpha of a wall is its shade.
        Mesh mesh = new MeshBuilder { Color = Color.Red.WithAlpha(0.4f) }
            .Add(Shapes.Box(1f, 1f, 1f), Matrix4x4.Identity)
            .Build();
        var street = new SceneObject("street");
        SceneObject added = street
            .Child(thing)
            .WithMesh(mesh, new Material(thing == "window" ? BuiltInShaders.Glass : Shader.Find(GameShaders.Ground)!));
        if (thing == "inactive wall")
            added.Deactivate();
        Texture image = new MeshRasterizer(1, 1, new Vector3(0.2f, 0f, -3f), new Vector3(0.2f, 0f, 0f), 1f)
            .CutOut(isLit: true)
            .Add(street, Matrix4x4.Identity, throwsShadow: false)
            .Finish(thing);
        Assert.Equal(opacity, image.GetPixels32()[0].A);
    }

    [Fact]
    public void AtlasSpritesShowTheirOwnDrawing()
    {
        var atlas = new SpriteAtlas("icons", width: 64);
        (string Name, Color Color)[] pictures = [("red", Color.Red), ("green", Color.Green), ("blue", Color.Blue)];
        foreach ((string name, Color color) in pictures)
            atlas.Add(name, 20, name == "green" ? 30 : 12, canvas => canvas.Clear(color.ToSkia()));
        Sprite[] sprites = atlas.Build();
        Assert.Equal(["red", "green", "blue"], sprites.Select(static sprite => sprite.Name));
        Color[] seen =
        [
            .. sprites
                .SelectMany(static sprite => new[] { sprite.Rect.Min, sprite.Rect.Max - Vector2.One })
                .Select(at => sprites[0].Texture.GetPixel((int)at.X, (int)at.Y)),
        ];
        Assert.Equal([Color.Red, Color.Red, Color.Green, Color.Green, Color.Blue, Color.Blue], seen);
    }

    [Fact]
    public void SoundFiltersKeepTheirFrequencyRange()
    {
        Wave low = Wave.Make(0.5f, 100f);
        Wave high = Wave.Make(0.5f, 6000f);
        Wave both = low.Mix(high);
        Assert.Equal(Loudness(low), Loudness(both.LowPass(700f)), 0.05f);
        Assert.Equal(Loudness(high), Loudness(both.HighPass(700f)), 0.05f);
        Assert.Equal(Loudness(low), Loudness(both.BandPass(100f)), 0.05f);
        // A looped sound doesn't click, because its end leads into its beginning.
        Wave loop = low.Mix(Wave.Noise(0.5f), 0.2f).LowPass(300f).Loop(0.1f);
        Assert.True(MathF.Abs(loop.Samples[0] - loop.Samples[^1]) < 0.05f);
        Assert.Equal(0.4f, loop.ToClip("loop").Length, 1e-3f);

        static float Loudness(Wave wave)
        {
            float sum = 0f;
            foreach (float sample in wave.Samples)
                sum += sample * sample;
            return MathF.Sqrt(sum / wave.Samples.Length);
        }
    }

    [Fact]
    public void FindRequiredThrowsIfANodeIsMissing()
    {
        var car = new SceneObject("car");
        SceneObject wheel = car.Child("axle").Child("wheel", at: Vector3.Up);
        Assert.Same(wheel, car.FindRequired("axle/wheel"));
        Assert.Contains("car has no axle/brake", Assert.Throws<KeyNotFoundException>(() => car.FindRequired("axle/brake")).Message);
        Assert.Same(wheel.GetOrAdd<MeshFilter>(), wheel.With<MeshFilter>().GetComponent<MeshFilter>());
    }
}
