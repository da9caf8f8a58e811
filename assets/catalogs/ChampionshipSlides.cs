/*
 * Draws the layers of the slides and lists their names in a table, so that a slide can be put
 * together from a land, a sign and a car. Build makes one land for each SeasonLook, two versions
 * of each sign and one picture of each car, and its local Add bundles them under a common folder.
 * Tables forms the names of lands and cars separately from Build, so a new naming scheme has to be
 * applied in both.
 */
using SkiaSharp;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Ui;

namespace Zorvik.Assets.Catalogs;

/// <summary>Slides of contests, in three layers: a land for each time of the year, the sign of the contest, and a car.</summary>
internal sealed class ChampionshipSlides : ContentPiece, IStartTables
{
    /// <summary>Places in the list of signs.</summary>
    public const int Clock = 0, Cup = 1;

    private const string Folder = "GUI/SpritesBundles/Menus/Map/ChampionshipDiapo/";
    private const int Width = 768, Height = 432, CarWidth = 520, CarHeight = 260, SignSize = 160;

    /// <summary>
    /// Both lists are in the order of Clock and Cup, and Build runs through them with one index.
    /// They must therefore stay equally long.
    /// </summary>
    private static readonly string[] _signs = ["clock", "cup"], _challengeSigns = ["clock-duel", "cup-duel"];

    public static DataAsset[] Tables { get; } =
    [
        new ChampionshipDiapoNames
        {
            Name = nameof(ChampionshipDiapoNames), Backgrounds = [.. Enum.GetNames<SeasonLook>().Select(static look => look.ToLowerInvariant())],
            Blazons = [.. _signs], BlazonsChallenge = [.. _challengeSigns], Cars = [.. VehicleModels.Cars.Select(static car => $"car-{car.Name.ToLowerInvariant()}")],
        },
    ];

    public override void Build(ContentOutput content)
    {
        foreach (SeasonLook look in Enum.GetValues<SeasonLook>())
            Add(look.ToString().ToLowerInvariant(), Picture.Draw($"{look}", Width, Height, canvas => SeasonPictures.DrawLand(canvas, look, Width)));
        for (int sign = 0; sign < _signs.Length; sign++)
        {
            // A lambda captures the loop variable itself, which ends at 2. The copy gives each
            // drawing its own index, whenever it is carried out.
            int shown = sign;
            Add(_signs[sign], Picture.Draw(_signs[sign], SignSize, SignSize, canvas => DrawSign(canvas, shown, UiStyle.Accent)));
            Add(_challengeSigns[sign], Picture.Draw(_challengeSigns[sign], SignSize, SignSize, canvas => DrawSign(canvas, shown, UiStyle.Sky)));
        }
        foreach (CarPlan car in VehicleModels.Cars)
        {
            var picture = new MeshPicture(CarWidth, CarHeight, new Vector3(8.4f, 2.6f, 7.6f), new Vector3(0f, 0.36f, 0f), 13.6f).CutOut(isLit: true);
            picture.Add(CarModel.Build(car, content), Matrix4x4.Identity, throwsShadow: false);
            Add($"car-{car.Name.ToLowerInvariant()}", picture.Finish(car.Name));
        }

        // The sprite covers the whole texture and has its pivot in the middle, so layers of
        // different sizes can be centred on each other.
        void Add(string name, Texture texture) =>
            content.Bundle(Folder + name, new Sprite(texture, new Rect(0f, 0f, texture.Width, texture.Height), new Vector2(0.5f, 0.5f)) { Name = name }, texture);
    }

    /// <summary>On a shield.</summary>
    private static void DrawSign(SKCanvas canvas, int sign, Color ground)
    {
        using SKPaint shield = Picture.Fill(ground), edge = Picture.Stroke(Color.White, 7f), pen = Picture.Stroke(Color.White, 9f);
        using SKPath shape = SKPath.ParseSvgPathData("M80 8 L146 28 V82 C146 118 118 142 80 154 C42 142 14 118 14 82 V28 Z");
        // The fill comes first, because half of the edge's width lies inside the shape and would
        // otherwise be covered.
        canvas.DrawPath(shape, shield);
        canvas.DrawPath(shape, edge);
        using SKPath lines = SKPath.ParseSvgPathData(sign == Clock
            ? "M46 78 A34 34 0 1 0 114 78 A34 34 0 1 0 46 78 M80 58 V80 L96 90 M70 34 H90" : "M54 44 H106 V66 C106 88 94 98 80 98 C66 98 54 88 54 66 Z M80 98 V118 M60 120 H100");
        // Each index other than Clock is drawn as the cup, so a further sign would need a path of
        // its own.
        canvas.DrawPath(lines, pen);
    }
}
