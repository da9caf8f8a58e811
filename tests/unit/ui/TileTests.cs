using Zorvik.UI;

namespace Zorvik.Tests.Ui;

/// <summary>Calendars with tiles on a scale of days.</summary>
public sealed class TileTests : UiTest
{
    private readonly ScrollRectTiles _calendar;

    public TileTests()
    {
        UiRect view = Child(Canvas.Transform, 600f, 200f);
        _calendar = view.SceneObject.AddComponent<ScrollRectTiles>();
        _calendar.Horizontal = true;
        _calendar.Vertical = false;
        _calendar.Content = Child(view, 600f, 200f);
        var template = Child(view, 10f, 200f).SceneObject.AddComponent<TileGrid>();
        template._gridTransform = (UiRect)template.Transform;
        template._defaultTileAxisSize = 50f;
        template.SceneObject.SetActive(false);
        _calendar._tileGridTemplate = template;
        _calendar._tileLengthParametersList =
        [
            new() { _minTileLength = 30 },
            new() { _tileSizeCoefficient = 3f, _minTileLength = 5 },
            new() { _minTileLength = 10, _tileSizeCoefficient = 2f },
        ];
    }

    /// <summary>Tiles are written as start+length. In the expected text, "|" separates grids and "," separates the lanes of a grid.</summary>
    [Theory]
    [InlineData("5+1 0+3 1+2", true, false, "0+3,1+2|5+1")]
    [InlineData("5+1 0+3 1+2", true, true, "0+3 5+1,1+2")]
    [InlineData("0+3 3+2", true, false, "0+3|3+2")]
    [InlineData("-9+3 -8+1 -8+9", true, false, "-9+3,-8+1,-8+9")]
    [InlineData("0+3 0+2", false, true, "0+2 2+3")]
    [InlineData("", true, false, "")]
    public void OverlappingCalendarTilesGetSeparateLanes(string tiles, bool knownStarts, bool isOneGrid, string expected)
    {
        _calendar._fixedGrid = isOneGrid;
        // The second filling replaces the first one.
        for (int i = 0; i < 2; i++)
            _calendar.AddTiles(Make(tiles), knownStarts);
        Assert.Equal(expected, string.Join('|', _calendar.TileGrids.Select(DescribeGrid)));
        Assert.Equal(_calendar.TileGrids.Sum(static grid => grid.GridTransform.Size.X), _calendar.Content!.Size.X, 0.01f);

        static string DescribeGrid(TileGrid grid) => string.Join(',', grid.TileGroups.Select(DescribeLane));

        static string DescribeLane(TileGrid.TileGroup lane) =>
            string.Join(' ', lane.Tiles.Select(static tile => $"{tile.TileStart}+{tile.TileLength}"));
    }

    [Theory]
    [InlineData(4f, null)]
    [InlineData(5f, 3f)]
    [InlineData(12f, 2f)]
    [InlineData(30f, 1f)]
    public void ShortCalendarsHaveLargerTiles(float length, float? expected) =>
        Assert.Equal(expected, _calendar.GetTileLengthParameters(length)?.TileSizeCoefficient);

    [Fact]
    public void DayDeterminesThePositionOfACalendarTile()
    {
        _calendar._tileLengthParametersList = [];
        _calendar.AddTiles(Make("2+7 4+2"), knownStarts: true);
        Assert.Equal(350f, _calendar.TileGrids[0].GridTransform.Size.X);
        UiRect tile = _calendar.GetAllTiles()[1].RectTransform;
        Assert.Equal((100f, 150f), (tile.Size.X, tile.AnchoredPosition.X));
    }

    [Theory]
    [InlineData(-2, 2, TimedTile.TimeState.Active)]
    [InlineData(1, 2, TimedTile.TimeState.NotBegun)]
    [InlineData(-2, -1, TimedTile.TimeState.Finished)]
    public void TimedTileShowsWhetherItIsActive(int begins, int ends, TimedTile.TimeState expected)
    {
        var tile = Child(Canvas.Transform, 10f, 10f).SceneObject.AddComponent<TimedTile>();
        var look = tile.SceneObject.AddComponent<CanvasGroupAlphaMultiSwitcher>();
        look._alphaValues = [1f, 1f, 1f];
        tile._switchers = [look];
        tile.Init(0f, 1f, DateTime.UtcNow.AddHours(begins), DateTime.UtcNow.AddHours(ends));
        Assert.Equal((expected, (int)expected), (tile.CurrentTimeState, look.CurrentIndex));
    }

    private List<Tile> Make(string tiles) =>
        [
            .. tiles
                .Split(' ', StringSplitOptions.RemoveEmptyEntries)
                .Select(text =>
                {
                    string[] parts = text.Split('+');
                    var tile = Child(Canvas.Transform, 10f, 10f).SceneObject.AddComponent<Tile>();
                    tile.Init(new Tile.TileParameters(float.Parse(parts[0]), float.Parse(parts[1])));
                    return tile;
                }),
        ];
}
