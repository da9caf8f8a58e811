using SkiaSharp;
using Zorvik.Kivo.Catalogs;

namespace Zorvik.Assets.Series;

/// <summary>Every circuit from the air, and its course as a white line.</summary>
internal sealed class CircuitPictures : ContentPiece
{
    private const int Width = 1280, Height = 960;
    private const int ShapeSize = 256, MapSize = 2048;

    /// <summary>Metres that the map of a circuit covers each way; the course lies in its middle.</summary>
    private const float MapExtent = 1500f, CourseExtent = 950f;

    private sealed record Land(
        Color High, Color Low, Color Ground, Color Patches, Color Trees, Color Hills, int TreeCount, float HillHeight);

    private static readonly Dictionary<string, Land> _lands = new()
    {
        ["Karsholm"] = new(Hex(0x2C7FC4), Hex(0xD8ECF2), Hex(0x5E9A4B), Hex(0x6FAE57), Hex(0x2F6B3D), Hex(0x49708A), 900, 190f),
        ["Port Lanterne"] = new(Hex(0x1E8FD0), Hex(0xF6EBD0), Hex(0xC9B98A), Hex(0xB8A673), Hex(0x6C8A3E), Hex(0xB59C74), 350, 110f),
        ["Larkmoor"] = new(Hex(0x5D86A8), Hex(0xE3E7E4), Hex(0x4F9447), Hex(0x68A94F), Hex(0x2C5E36), Hex(0x5B7F58), 800, 70f),
        ["Valdoro"] = new(Hex(0x3B74C9), Hex(0xFFE3B8), Hex(0xA58E55), Hex(0x8F9A4C), Hex(0x5D7436), Hex(0x9A6B58), 450, 300f),
        ["Mirage Flats"] = new(Hex(0x4A8CCB), Hex(0xFFD9A0), Hex(0xD9A45C), Hex(0xC98F4A), Hex(0x8D8A3C), Hex(0xB8713F), 120, 90f),
        ["Hollow Sound"] = new(Hex(0x2A6FB5), Hex(0xCFE9EE), Hex(0x4E8F5C), Hex(0x3F7F5E), Hex(0x1F5A45), Hex(0x3D6E74), 950, 210f),
        ["Skarfjall"] = new(Hex(0x4B3B8F), Hex(0xFFB98A), Hex(0x5A6B5C), Hex(0x727F6A), Hex(0x39493F), Hex(0x4C4A63), 160, 270f),
    };

    public override void Build(ContentOutput content)
    {
        var shapes = new SpriteAtlas("Track shapes", 1024);
        foreach (CircuitPlan circuit in SeriesCircuits.All)
            shapes.Add(circuit.Name, ShapeSize, ShapeSize, canvas => DrawShape(canvas, circuit));
        Sprite[] sprites = shapes.Build();
        for (int i = 0; i < sprites.Length; i++)
        {
            CircuitPlan circuit = SeriesCircuits.All[i];
            content.Resource($"{KivoTrack.TRACKS_SHAPES_SPRITES_FOLDER}{circuit.Name}{KivoTrack.TRACK_SHAPES_SUFFIX}", sprites[i]);
            Texture view = Photograph(circuit, _lands[circuit.Name]);
            content.Bundle(SeriesPictures.TrackOf(circuit), view,
                new Sprite(view, new Rect(0f, 0f, Width, Height), new Vector2(0.5f, 0.5f)) { Name = circuit.Name });
        }
    }

    private static void DrawShape(SKCanvas canvas, CircuitPlan circuit)
    {
        using SKPath course = CircuitOutlines.PathOf(circuit, ShapeSize, margin: 14f);
        using SKPaint line = Picture.Stroke(Color.White, 11f);
        canvas.DrawPath(course, line);
        using SKPaint start = Picture.Fill(Color.White);
        canvas.DrawCircle(course.GetPoint(0), 13f, start);
    }

    private static Texture Photograph(CircuitPlan circuit, Land land)
    {
        using SKPath course = CircuitOutlines.PathOf(circuit, MapSize * CourseExtent / MapExtent);
        float edge = MapSize * (1f - CourseExtent / MapExtent) / 2f;
        course.Transform(SKMatrix.CreateTranslation(edge, edge));
        Color32[] map = Picture.Draw("Map", MapSize, MapSize, canvas => DrawMap(canvas, course, land)).GetPixels32();
        var picture = new MeshPicture(Width, Height, new Vector3(-330f, 330f, -760f), new Vector3(10f, 0f, -60f), 46f, 3f);
        picture.Haze(land.Low, 2400f).Behind(
            look => Color.Lerp(land.Low, land.High, MathF.Pow(Maths.Clamp01(look.Y * 2.2f), 0.7f)), place => ColorAt(map, place, land));
        AddScenery(picture, map, land, circuit.Name.Length);
        return picture.Finish(circuit.Name);
    }

    /// <summary>Fields, the gravel beside the road, kerbs, and the road.</summary>
    private static void DrawMap(SKCanvas canvas, SKPath course, Land land)
    {
        canvas.Clear(land.Ground.ToSkia());
        var random = new Random(3);
        using (SKPaint patch = Picture.Fill(land.Patches.WithAlpha(0.55f)))
            for (int i = 0; i < 60; i++)
                canvas.DrawOval(random.Next(MapSize), random.Next(MapSize), 40f + random.Next(150), 30f + random.Next(90), patch);
        Line(Color.Lerp(land.Ground, Palette.Stone, 0.6f), 44f);
        Line(Palette.Paper, 27f);
        using (SKPaint kerb = Picture.Stroke(Palette.Signal, 27f))
        {
            kerb.StrokeCap = SKStrokeCap.Butt;
            kerb.PathEffect = SKPathEffect.CreateDash([14f, 14f], 0f);
            canvas.DrawPath(course, kerb);
        }
        Line(Palette.Asphalt, 20f);

        void Line(Color color, float width)
        {
            using SKPaint paint = Picture.Stroke(color, width);
            canvas.DrawPath(course, paint);
        }
    }

    private static Color ColorAt(Color32[] map, Vector3 place, Land land)
    {
        int x = (int)((place.X / MapExtent + 0.5f) * MapSize), y = (int)((place.Z / MapExtent + 0.5f) * MapSize);
        return x is >= 0 and < MapSize && y is >= 0 and < MapSize ? map[y * MapSize + x] : land.Ground;
    }

    private static void AddScenery(MeshPicture picture, Color32[] map, Land land, int seed)
    {
        var random = new Random(seed);
        var trees = new MeshBuilder();
        for (int i = 0; i < land.TreeCount; i++)
        {
            var place = new Vector3((random.NextSingle() - 0.5f) * MapExtent, 0f, (random.NextSingle() - 0.5f) * MapExtent);
            if (!IsMeadow(ColorAt(map, place, land), land)) continue;
            trees.Color = Color.Lerp(land.Trees, land.Ground, random.NextSingle() * 0.35f);
            float height = 12f + random.NextSingle() * 16f;
            trees.Add(Shapes.Cylinder(height * 0.42f, height, 6, 0.1f, smooth: false),
                Matrix4x4.Translate(place + Vector3.Up * (height / 2f)));
        }
        Color[] roofs = [Palette.Paper, Palette.Signal, Palette.Sea, Palette.Sun];
        for (int i = 0; i < 70; i++)
        {
            var place = new Vector3((random.NextSingle() - 0.5f) * CourseExtent, 0f, (random.NextSingle() - 0.5f) * CourseExtent);
            if (!IsMeadow(ColorAt(map, place, land), land)) continue;
            trees.Color = roofs[i % roofs.Length];
            trees.Add(Shapes.Box(16f + random.Next(26), 7f + random.Next(8), 12f), Matrix4x4.Translate(place + Vector3.Up * 5f));
        }
        picture.Add(trees.Build("Trees"), Matrix4x4.Identity, 0.05f);

        var hills = new MeshBuilder();
        for (int i = 0; i < 34; i++)
        {
            float angle = (i / 34f - 0.25f) * MathF.PI, far = 1300f + random.Next(700);
            float height = land.HillHeight * (0.5f + random.NextSingle());
            hills.Color = Color.Lerp(land.Hills, land.Ground, random.NextSingle() * 0.3f);
            hills.Add(Shapes.Cylinder(height * 1.9f, height, 8, 0.2f, smooth: false),
                Matrix4x4.Translate(new Vector3(MathF.Cos(angle) * far, height / 2f - 6f, MathF.Sin(angle) * far)));
        }
        picture.Add(hills.Build("Hills"), Matrix4x4.Identity, 0f, throwsShadow: false);
    }

    private static bool IsMeadow(Color color, Land land) => IsNear(color, land.Ground)
        || IsNear(color, Color.Lerp(land.Ground, land.Patches, 0.55f));

    private static bool IsNear(Color a, Color b) => MathF.Abs(a.R - b.R) + MathF.Abs(a.G - b.G) + MathF.Abs(a.B - b.B) < 0.08f;

    private static Color Hex(uint rgb) => Color.FromHex(rgb);
}
