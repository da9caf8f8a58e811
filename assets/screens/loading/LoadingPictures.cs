using Zorvik.Assets.Cars;
using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>Rendered images of race cars, for loading screens and as backgrounds of other screens.</summary>
internal sealed class LoadingPictures : ContentPiece
{
    public const string Grid = "Grid";
    public const string Chase = "Chase";
    public const string Dusk = "Dusk";

    public static readonly string[] All = [Grid, Chase, Dusk];

    // In pixels. A 16:9 screen shows the middle 1080 rows, and a 4:3 screen shows all rows.
    private const int Width = 1920;
    private const int Height = 1440;

    private const float ShadeHeight = 420f;
    private const float RoadHalf = 6.5f;
    private const float KerbWidth = 1f;
    private const float KerbLength = 2.4f;

    private sealed record Weather(Color High, Color Low, Color Grass, Color Road)
    {
        public Color Sky(Vector3 look) => Color.Lerp(Low, High, MathF.Pow(Maths.Clamp01(look.Y * 1.7f), 0.7f));

        /// <summary>Returns the colour of the ground. The road runs along the z axis, with kerbs and striped grass on both sides.</summary>
        public Color Ground(Vector3 place)
        {
            float side = MathF.Abs(place.X);
            if (side > RoadHalf + KerbWidth)
                return Grass * (IsEvenBand(place.Z, 14f) ? 1f : 0.93f);
            if (side > RoadHalf)
                return IsEvenBand(place.Z, KerbLength) ? Palette.Signal : Palette.Paper;
            if (side > RoadHalf - 0.35f && side < RoadHalf - 0.15f)
                return Palette.Paper;
            // The racing line is darker.
            float rubber = MathF.Max(0f, 1f - MathF.Abs(place.X - 0.8f) / 2.6f);
            return Road * (1f - 0.22f * rubber);
        }

        private static bool IsEvenBand(float z, float length) => ((int)MathF.Floor(z / length) & 1) == 0;
    }

    private static readonly Weather _day = new(Color.FromHex(0x2C7FC4), Color.FromHex(0xD8ECF2), Palette.Grass, Palette.Asphalt);
    private static readonly Weather _evening = new(
        Color.FromHex(0x4A2F8A),
        Color.FromHex(0xFFA75A),
        Color.FromHex(0x6E7A3F),
        Color.FromHex(0x4A4A5C)
    );

    /// <summary>Fills the screen with an image, and darkens the lower edge so that the texts there are legible.</summary>
    public static Image Show(Component parent, Sprite picture)
    {
        Image image = UiKit.Shape(parent, picture, Color.White, picture.Name).Fill();
        image.Covers = true;
        // The gradient's image has blurred edges. The shade extends beyond the screen to hide them.
        Image shade = UiKit
            .Shape(parent, UiShapes.Fade, UiStyle.Ink.WithAlpha(0.9f), "Shade")
            .At(UiAnchor.MiddleCenter, 0f, 0f, ShadeHeight, Width + 1000f);
        shade.Transform.LocalEulerAngles = new Vector3(0f, 0f, -90f);
        shade.UiRect.Set(new Vector2(0.5f, 0f), new Vector2(0.5f, 0f), new Vector2(0f, ShadeHeight / 2f), shade.UiRect.SizeDelta);
        return image;
    }

    /// <summary>Shows all images in turn as a background.</summary>
    public static UISlideshow ShowAll(Component parent)
    {
        // Outside of any screen.
        const float Away = 3200f;
        UiRect place = UiKit.Box(parent, "Pictures").Fill();
        var show = place.SceneObject.AddComponent<UISlideshow>();
        show._pictureFolder = "Assets/Resources/Loading/";
        show._pictureShowDuration = 6f;
        show._slideDuration = 1.2f;
        // The current image stays, and the next one slides over it. If both moved, screens narrower than `Away` would show a gap between them.
        show._leftRect = Slot("Left", 0f);
        show._centerRect = Slot("Centre", 0f);
        show._rightRect = Slot("Right", Away);
        show._image1 = Picture("Current");
        show._image2 = Picture("Next");
        return show;

        UiRect Slot(string name, float x)
        {
            UiRect slot = UiKit.Box(place, name).Fill();
            slot.AnchoredPosition = new Vector2(x, 0f);
            return slot;
        }

        Image Picture(string name)
        {
            Image picture = UiKit.Shape(place, null, Color.White, name).Fill();
            picture.Covers = true;
            return picture;
        }
    }

    public override void Build(ContentOutput content)
    {
        MeshRasterizer grid = Frame(_day, new(-4.6f, 1.15f, 6.4f), new(0.9f, 0.75f, -0.6f), 34f, 2f);
        Scenery(grid);
        AddCar(content, grid, "signal", 0.2f, 0f);
        AddCar(content, grid, "sea", 3.9f, -8f);
        AddCar(content, grid, "plum", 0.2f, -16f);
        AddCar(content, grid, "signal", 3.9f, -24f);

        MeshRasterizer chase = Frame(_day, new(3.9f, 2.3f, -7.2f), new(-0.2f, 0.4f, 3f), 44f, -4f);
        Scenery(chase);
        AddCar(content, chase, "sea", 1.2f, 0f, -4f);
        AddCar(content, chase, "signal", -2.4f, 9f, 3f);

        MeshRasterizer dusk = Frame(_evening, new(-3.5f, 0.5f, 5.1f), new(0.3f, 0.68f, -0.6f), 41f, 5f);
        Scenery(dusk);
        AddCar(content, dusk, "plum", 0f, 0f);
        AddCar(content, dusk, "signal", 3.4f, -9f, -2f);

        foreach ((string name, MeshRasterizer picture) in new[] { (Grid, grid), (Chase, chase), (Dusk, dusk) })
        {
            Texture texture = picture.Finish(name);
            var whole = new Sprite(texture, new Rect(0f, 0f, Width, Height), new Vector2(0.5f, 0.5f)) { Name = name };
            content.Resource($"Loading/{name}", texture, whole);
        }
    }

    private static MeshRasterizer Frame(Weather weather, Vector3 from, Vector3 to, float fieldOfView, float lean) =>
        new MeshRasterizer(Width, Height, from, to, fieldOfView, lean).Haze(weather.Low, 190f).Behind(weather.Sky, weather.Ground);

    private static void AddCar(ContentOutput content, MeshRasterizer picture, string car, float x, float z, float turned = 0f)
    {
        var place = Matrix4x4.Compose(new Vector3(x, 0f, z), Quaternion.Euler(0f, turned, 0f), Vector3.One);
        picture.Add(CarModel.Build(Array.Find(VehicleModels.Cars, plan => plan.Name == car)!, content), place);
        picture.Add(content.From<CarDriver, SceneObject>("pilot_anim"), place * Matrix4x4.Translate(CarDriver.Seat));
    }

    /// <summary>Adds a grandstand on one side of the road, trees on the other, and hills all around.</summary>
    private static void Scenery(MeshRasterizer picture)
    {
        var random = new Random(7);
        var things = new MeshBuilder();
        Color[] shirts = [Palette.Signal, Palette.Sun, Palette.Sea, Palette.Paper, Palette.Plum, Palette.Night];
        for (int row = 0; row < 7; row++)
        {
            float x = RoadHalf + 8f + row * 1.3f;
            float y = 1.2f + row * 0.8f;
            things.Color = row % 2 == 0 ? Palette.Stone : Palette.Paper;
            for (float z = -66f; z < 46f; z += 8f)
                things.Add(Shapes.Box(1.3f, y, 8f), Matrix4x4.Translate(new Vector3(x, y / 2f, z + 4f)));
            for (float z = -64f; z < 44f; z += 0.8f + random.NextSingle() * 0.7f)
            {
                things.Color = shirts[random.Next(shirts.Length)];
                things.Add(Shapes.Box(0.4f, 0.75f, 0.45f), Matrix4x4.Translate(new Vector3(x, y + 0.37f, z)));
            }
        }
        things.Color = Palette.Night;
        Quaternion roof = Quaternion.Euler(0f, 0f, 6f);
        for (float z = -66f; z < 46f; z += 8f)
            things.Add(Shapes.Box(11f, 0.3f, 8f), Matrix4x4.Compose(new Vector3(RoadHalf + 14f, 10.5f, z + 4f), roof, Vector3.One));
        things.Color = Palette.Signal;
        foreach (float x in new[] { -RoadHalf - 5f, RoadHalf + 5f })
        {
            for (float z = -200f; z < 200f; z += 8f)
                things.Add(Shapes.Box(0.3f, 1f, 7.8f), Matrix4x4.Translate(new Vector3(x, 0.5f, z)));
        }
        for (int i = 0; i < 90; i++)
        {
            var place = new Vector3(-RoadHalf - 12f - random.NextSingle() * 50f, 0f, -210f + i * 4.7f);
            things.Color = Color.Lerp(Palette.Leaf, Palette.Night, random.NextSingle() * 0.35f);
            float height = 5f + random.NextSingle() * 5f;
            things.Add(Shapes.Cylinder(2.2f, height, 7, 0.1f, smooth: false), Matrix4x4.Translate(place + Vector3.Up * (height / 2f + 1f)));
        }
        picture.Add(things.Build("Scenery"), Matrix4x4.Identity, 0.05f);

        var hills = new MeshBuilder { Color = Palette.Leaf };
        for (int i = 0; i < 16; i++)
        {
            float angle = i / 16f * MathF.Tau;
            float size = 60f + random.NextSingle() * 70f;
            hills.Add(
                Shapes.Cylinder(size * 2.4f, size, 7, 0.25f, smooth: false),
                Matrix4x4.Translate(new Vector3(MathF.Cos(angle) * 620f, size / 2f - 4f, MathF.Sin(angle) * 620f))
            );
        }
        picture.Add(hills.Build("Hills"), Matrix4x4.Identity, 0f, throwsShadow: false);
    }
}
