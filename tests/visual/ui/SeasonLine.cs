/*
 * Builds a timeline that can be dragged sideways, with events as tiles in stacked lanes and a mark
 * for today. Show prepares the scrolling area and gives it the template from Lanes before it adds
 * the tiles from Event, since the tiles are placed in copies of that template. Times are counted
 * in days from the start of the season. DayWidth converts them to units both in the template and
 * in AddToday, so the mark fits the tiles only while both use it.
 */
using Zorvik.Assets.Ui;
using Zorvik.GameManagement;
using Zorvik.UI;

namespace Zorvik.Visual;

/// <summary>The timeline for seasons of leagues and events.</summary>
internal sealed class SeasonLine : GameScreen
{
    private const float DayWidth = 34f;
    private const float Height = 360f;

    /// <summary>First day and length of each event, in days. Events that overlap are stacked.</summary>
    private static readonly (float Start, float Length)[] _events =
    [
        (0f, 14f),
        (3f, 5f),
        (9f, 4f),
        (14f, 10f),
        (17f, 7f),
        (18f, 3f),
        (24f, 14f),
        (26f, 6f),
        (33f, 5f),
    ];

    /// <summary>
    /// Splits the events evenly: the first three have ended by day 19, the next three are running,
    /// and the last three begin on day 24 or later.
    /// </summary>
    private const int Today = 19;

    public override string Shows => "a season's timeline with past, current and future events, and a mark for today. Drag it";

    protected override void Show()
    {
        var page = new PageFrame(Place, "GP_PAGE");
        UiRect window = UiKit.Box(page.Main, "Season").Sized(height: Height);
        var season = window.SceneObject.AddComponent<ScrollRectTiles>();
        UiRect view = UiKit.Box(window, "Window").Fill();
        view.SceneObject.AddComponent<RectMask>();
        // Covers the whole window and takes pointer input, so that a drag can also begin between
        // the tiles.
        UiKit.Shape(view, null, UiStyle.Ink.WithAlpha(0.6f), "Ground").Fill().BlocksPointers = true;
        UiRect days = UiKit.Box(view, "Days");
        // Fixed to the left edge and stretched over the full height, so the content grows to the
        // right from day 0.
        days.Pivot = new Vector2(0f, 0.5f);
        days.Set(Vector2.Zero, new Vector2(0f, 1f), Vector2.Zero, Vector2.Zero);
        season.Viewport = view;
        season.Content = days;
        season.Vertical = false;
        season._tileGridTemplate = Lanes(view);
        season._tileLengthParametersList = [new() { _minTileLength = 60 }, new() { _tileSizeCoefficient = 1f }];
        // Counts back from now, so the events keep their states whenever the scene runs. The event
        // that starts on day 17 began two days ago and ends in five.
        DateTime first = ZorvikTime.UtcNow.AddDays(-Today);
        // The events are in order of their starts. The fourth begins on day 14, just as the first
        // ends, and the seventh on day 24 in the same way, which gives three groups of three.
        season.AddTiles([.. _events.Select(each => Event(view, first, each.Start, each.Length))], knownStarts: true);
        AddToday(window, days);
    }

    /// <summary>Makes the template of stacked lanes, which is copied for each group of overlapping events.</summary>
    private static TileGrid Lanes(UiRect view)
    {
        VerticalLayout column = UiKit.Column(view, 10f);
        column.ExpandsWidth = true;
        column.ExpandsHeight = true;
        column.Padding = new Padding(0, 0, 40, 10);
        column.UiRect.Set(Vector2.Zero, new Vector2(0f, 1f), Vector2.Zero, Vector2.Zero);
        var grid = column.SceneObject.AddComponent<TileGrid>();
        grid._gridTransform = column.UiRect;
        grid._defaultTileAxisSize = DayWidth;
        // Comes last, because the copies take over what has been set on the grid until now.
        return grid.AsTemplate();
    }

    private static Tile Event(UiRect holder, DateTime first, float start, float length)
    {
        Image face = UiKit.Panel(holder, UiStyle.Raised, UiStyle.Slant, name: "Event");
        face.UiRect.Pivot = new Vector2(0f, 0.5f);
        face.UiRect.Set(Vector2.Zero, new Vector2(0f, 1f), Vector2.Zero, Vector2.Zero);
        var tile = face.SceneObject.AddComponent<TimedTile>();
        var colors = face.SceneObject.AddComponent<ImageColorMultiSwitcher>();
        colors._image = face;
        colors._colors = [UiStyle.Accent, UiStyle.Line, UiStyle.Raised];
        tile._switchers = [colors];
        // The entries match the colors above by index: the state that announces the end has the
        // accent color, the one without text has the line color, and the one that announces the
        // start has the raised color.
        tile._timedStateTexts = [Words("GP_ENDS"), null, Words("GP_STARTS")];
        // Called after the colors and texts are assigned, since it sets the tile's times. The
        // place is given in days and the same period again as dates.
        tile.Init(start, length, first.AddDays(start), first.AddDays(start + length));
        return tile;

        LocalizedRichText Words(string text) =>
            UiKit.Fit(UiKit.Text(face, UiStyle.Small, "", alignment: UiAnchor.MiddleCenter)).Fill(14f, 0f, 14f).WithText(text).Localized();
    }

    /// <summary>Marks the current day. The mark follows its day when the timeline is dragged.</summary>
    private static void AddToday(UiRect window, UiRect days)
    {
        // An empty point at 19 * 34 = 646 units. As a child of the content, it moves along when
        // the timeline is dragged.
        UiRect day = UiKit.Box(days, "Today").At(UiAnchor.TopLeft, Today * DayWidth, 0f, 0f, 0f);
        // The visible mark lies outside the scrolled content. The follower adjusts the spacer in
        // front of it so that the mark lines up with the point for today.
        HorizontalLayout row = UiKit.Row(window, 0f).Fill();
        UiRect spacer = UiKit.Box(row, "Before").Sized(0f, Height);
        UiKit.Shape(row, null, UiStyle.Gold, "Mark").Sized(5f, Height);
        var follower = row.SceneObject.AddComponent<LayoutGroupTransformFollower>();
        follower._layoutGroup = row;
        follower._firstLayoutElement = spacer.GetComponent<LayoutElement>();
        follower._targetTransform = day;
        follower._updatePosition = true;
    }
}
