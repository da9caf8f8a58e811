using SkiaSharp;
using Vehicle;
using Zorvik.Assets.Ui;
using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.Assets.Screens;

/// <summary>The world map's icons for race modes and car classes.</summary>
internal sealed class RaceModePictures : ContentPiece
{
    private const int Size = 96;

    private static readonly (string Name, string Lines)[] _modes =
    [
        ("TimeAttack", "M48 24 A30 30 0 1 1 47.9 24 Z M48 24 V12 M38 12 H58 M48 54 L60 40 M74 28 L80 22"),
        ("Duel", "M16 70 L40 26 H52 L28 70 Z M46 70 L70 26 H82 L58 70 Z"),
        ("Checkpoint", "M20 84 V18 M76 84 V18 M20 22 H76 V46 H20 M34 22 V46 M48 22 V46 M62 22 V46"),
        ("Radar", "M48 76 V52 M20 46 A36 36 0 0 1 76 46 M32 56 A20 20 0 0 1 64 56"),
        ("Derby", "M22 14 L74 82 M74 14 L22 82 M22 14 L44 20 L32 34 M74 14 L52 20 L64 34"),
    ];

    public override void Build(ContentOutput content)
    {
        foreach ((string name, string lines) in _modes)
            Add(MapElementHelpers.GAMEMODE_SPRITES_PATH + "IconRaceMode_" + name, canvas => Draw(canvas, lines));
        foreach (Class cars in Enum.GetValues<Class>())
            AddBlazon($"{cars}");
        foreach (SubClass cars in Enum.GetValues<SubClass>())
            AddBlazon($"{cars}");

        void AddBlazon(string cars) => Add(ActorHelper.VehicleBlasonRscPath + cars, canvas => DrawBlazon(canvas, cars));

        void Add(string path, Action<SKCanvas> draw)
        {
            string name = Path.GetFileName(path);
            Texture texture = Picture.Draw(name, Size, Size, draw);
            content.Resource(path, texture, new Sprite(texture, new Rect(0f, 0f, Size, Size), new Vector2(0.5f, 0.5f)) { Name = name });
        }
    }

    private static void Draw(SKCanvas canvas, string lines)
    {
        using SKPath path = SKPath.ParseSvgPathData(lines);
        using SKPaint pen = Picture.Stroke(Color.White, 7f);
        canvas.DrawPath(path, pen);
    }

    /// <summary>Draws a shield with the letter of the class. For a sub-class, its number is added.</summary>
    private static void DrawBlazon(SKCanvas canvas, string cars)
    {
        using SKPath shield = SKPath.ParseSvgPathData("M12 8 H84 V50 C84 72 62 84 48 90 C34 84 12 72 12 50 Z");
        using SKPaint ground = Picture.Fill(UiStyle.Accent);
        canvas.DrawPath(shield, ground);
        Lettering.Write(canvas, cars.Replace("lassics", ""), 47f, 46f, 34f, Color.White);
    }
}
