/*
 * Draws the shields and backgrounds of the leagues into one atlas and fills the game's league data
 * with them. The static constructor does this before the first access to a member such as Database
 * or Styles. It relies on positions: the index of a colour is also the league's number, and the
 * sprites are picked by the order in which they were added. The style names link Database to the
 * colours in Styles.
 */
using SkiaSharp;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Assets.Ui;

/// <summary>A shield for each league of the career. The first four leagues have a white edge, the others a golden edge.</summary>
public static class LeagueEmblems
{
    private const string Shield = "M48 6 L86 18 V48 C86 70 68 84 48 91 C28 84 10 70 10 48 V18 Z";
    private const int MaxStripes = 4;

    /// <summary>
    /// Indexed by the numeric value of LeagueLevel, from 0. The length also decides how many
    /// leagues are made and where the backgrounds begin in the atlas.
    /// </summary>
    private static readonly Color[] _colors =
    [
        UiStyle.Line,
        UiStyle.Good,
        UiStyle.Sky,
        Color.FromHex(0x7A5CE0),
        Color.FromHex(0x2D8C6A),
        Color.FromHex(0x1F6FB2),
        UiStyle.Accent,
        UiStyle.Ink,
    ];

    /// <summary>Text styles of the names, by league.</summary>
    public static readonly TextStyles Styles = new() { Name = nameof(TextStyles) };

    public static readonly LeagueUIDatabase Database = new() { Name = nameof(LeagueUIDatabase) };

    static LeagueEmblems()
    {
        var sheet = new SpriteAtlas("LeagueEmblems", 512);
        for (int i = 0; i < _colors.Length; i++)
        {
            // A copy for the lambda. All rounds share the variable i, so a drawing that is called
            // later would see its final value.
            int level = i;
            sheet.Add($"{(LeagueLevel)i}", 96, 96, canvas => Draw(canvas, level));
        }
        sheet.Add("None", 96, 96, static canvas => DrawPath(canvas, Shield, Picture.Stroke(UiStyle.Muted, 6f)));
        for (int i = 0; i < _colors.Length; i++)
        {
            Color color = _colors[i];
            sheet.Add($"{(LeagueLevel)i} ground", 96, 96, canvas => DrawBackground(canvas, color));
        }
        Sprite[] emblems = sheet.Add("No ground", 96, 96, static canvas => DrawBackground(canvas, UiStyle.Raised)).Build();
        // With eight colours, emblems 0 to 7 belong to the leagues, 8 is the empty shield, 9 to 16
        // are the backgrounds and 17 is the one without a league. This range starts at 9, so its
        // last item is for the inactive state.
        Sprite[] grounds = emblems[(_colors.Length + 1)..];
        for (int i = 0; i < _colors.Length; i++)
        {
            string style = $"{(LeagueLevel)i}";
            Database._leaguesData[i] = Make(emblems[i], grounds[i], style, TextOf((LeagueLevel)i), ShortTextOf((LeagueLevel)i));
            // The name must equal the style given to Make. The two colours repeat UiStyle.Text and
            // UiStyle.Gold, which Draw uses for the edge.
            Styles._styles.Add(new TextStyle(style, $"<color=#{(i < MaxStripes ? "F7F8FC" : "FFC23D")}>"));
        }
        Database._inactiveData = Make(emblems[_colors.Length], grounds[^1], "", "", "");
    }

    /// <summary>Returns the ID of a league's name.</summary>
    public static string TextOf(LeagueLevel level) => $"LEAGUE_LEVEL_{level}".ToUpperInvariant();

    /// <summary>Returns the ID of the text with the league's number, such as "League II".</summary>
    public static string ShortTextOf(LeagueLevel level) => $"LEAGUE_SHORT_{level}".ToUpperInvariant();

    private static LeagueUIData Make(Sprite emblem, Sprite ground, string style, string name, string shortName) =>
        new()
        {
            LeagueShortLocalizedString = new LocalizedString(shortName),
            LeagueBackgroundImage = ground,
            LeagueLocalizedString = new LocalizedString(name),
            LeagueSpriteBig = emblem,
            LeagueSpriteSmall = emblem,
            LeagueButtonSprite = emblem,
            LeagueButtonPressedSprite = emblem,
            LeagueTextStyle = style,
        };

    /// <summary>Draws a background that fades into the panels' colour.</summary>
    private static void DrawBackground(SKCanvas canvas, Color color)
    {
        const int size = 96;
        // Paints row by row. The panel colour's share grows from 0.35 at the top to about 0.99 in
        // the last row. That colour is translucent, so the alpha is set to 1 after mixing.
        for (int y = 0; y < size; y++)
        {
            using SKPaint paint = Picture.Fill(Color.Lerp(color, UiStyle.Panel, 0.35f + 0.65f * y / size).WithAlpha(1f));
            canvas.DrawRect(0f, y, size, 1f, paint);
        }
    }

    private static void Draw(SKCanvas canvas, int level)
    {
        DrawPath(canvas, Shield, Picture.Fill(_colors[level]));
        DrawPath(canvas, Shield, Picture.Stroke(level < MaxStripes ? UiStyle.Text : UiStyle.Gold, 6f));
        // The count starts again after four leagues, when the edge turns golden: level 1 and level
        // 5 both have two stripes.
        int stripes = level % MaxStripes + 1;
        for (int i = 0; i < stripes; i++)
        {
            // Centres the group on y = 46 with steps of 14: two stripes are at 39 and 53, four at
            // 25, 39, 53 and 67.
            float y = 46f + (i - (stripes - 1) * 0.5f) * 14f;
            // Path data needs the invariant culture, since a decimal comma would be read as a
            // separator.
            DrawPath(canvas, FormattableString.Invariant($"M30 {y + 8f} L48 {y - 4f} L66 {y + 8f}"), Picture.Stroke(UiStyle.Text, 7f));
        }
    }

    /// <summary>
    /// Disposes the paint, so callers must pass a new one each time and not use it afterwards.
    /// </summary>
    private static void DrawPath(SKCanvas canvas, string path, SKPaint paint)
    {
        using (paint)
        {
            using SKPath shape = SKPath.ParseSvgPathData(path);
            canvas.DrawPath(shape, paint);
        }
    }
}
