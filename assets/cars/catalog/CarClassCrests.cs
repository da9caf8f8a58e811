using SkiaSharp;
using Vehicle;
using Zorvik.Assets.Ui;

namespace Zorvik.Assets.Cars;

/// <summary>A shield for each class and subclass of cars, with its short name.</summary>
internal sealed class CarClassCrests : ContentPiece
{
    private const int Width = 96;
    private const int Height = 104;
    private const string Shield = "M48 5 L89 17 V54 C89 78 70 92 48 100 C26 92 7 78 7 54 V17 Z";

    private static readonly Dictionary<Class, Color> _colors = new()
    {
        [Class.A] = UiStyle.Accent,
        [Class.B] = Color.FromHex(0x7A5CE0),
        [Class.C] = Color.FromHex(0x1F6FB2),
        [Class.D] = Color.FromHex(0x2D8C6A),
        [Class.Classics] = Color.FromHex(0x8A6514),
    };

    public override void Build(ContentOutput content)
    {
        var sheet = new SpriteAtlas("Car classes", 512);
        List<string> paths = [];
        foreach (Class each in Enum.GetValues<Class>())
            Add(ActorHelper.RetrieveBlazonPath(each), each == Class.Classics ? "CL" : $"{each}", each);
        foreach (SubClass each in Enum.GetValues<SubClass>())
        {
            Add(
                ActorHelper.RetrieveBlazonPath(each),
                each == SubClass.Classics1 ? "CL" : $"{each}",
                Catalog.ClassesBySubClass.GetValueOrDefault(each, Class.Classics)
            );
        }
        foreach ((string path, Sprite sprite) in paths.Zip(sheet.Build()))
            content.Resource(path, sprite);

        void Add(string path, string text, Class of)
        {
            paths.Add(path);
            sheet.Add(path, Width, Height, canvas => Draw(canvas, text, _colors[of]));
        }
    }

    private static void Draw(SKCanvas canvas, string text, Color color)
    {
        using SKPath shield = SKPath.ParseSvgPathData(Shield);
        canvas.DrawPath(shield, Picture.Fill(color));
        canvas.DrawPath(shield, Picture.Stroke(Color.White, 5f));
        Lettering.Write(canvas, text, Width * 0.5f, Height * 0.48f, 32f, Color.White);
    }
}
