namespace Zorvik.UI;

/// <summary>A calendar. Overlapping tiles are placed in different rows.</summary>
public sealed class ScrollRectTiles : ScrollView
{
    [Authored]
    internal TileGrid _tileGridTemplate = null!;

    /// <summary>Parent of the grids; null for the content.</summary>
    [Authored]
    internal UiRect? _gridParent;

    /// <summary>Whether all tiles are in one grid. Otherwise, a tile that begins after all earlier ones have ended starts a new grid.</summary>
    [Authored]
    internal bool _fixedGrid;

    [Authored]
    internal List<TileLengthParameters> _tileLengthParametersList = [];

    private readonly List<TileGrid> _tileGrids = [];

    public TileGrid TileGridTemplate => _tileGridTemplate;
    public List<TileGrid> TileGrids => _tileGrids;

    private UiAxis Axis => this.GetPrincipalScrollAxis();

    /// <summary>Replaces all tiles.</summary>
    /// <param name="knownStarts">Whether the tiles have start values. Otherwise they are placed one after the other.</param>
    public void AddTiles(List<Tile> tiles, bool knownStarts)
    {
        ResetContent();
        if (tiles.Count == 0)
            return;
        TileLengthParameters? parameters = GetTileLengthParameters(
            tiles.Max(static tile => tile.TileEnd) - tiles.Min(static tile => tile.TileStart)
        );
        tiles.Sort(static (first, second) => first.CompareTo(second));
        float end = float.MinValue;
        TileGrid? grid = null;
        foreach (Tile tile in tiles)
        {
            if (grid is null || (end <= tile.TileStart && !_fixedGrid))
            {
                Append(grid);
                grid = Clone(_tileGridTemplate, _gridParent.Alive ?? Content);
                grid.SceneObject.SetActive(true);
                grid.GridStart = tile.TileStart;
                grid.DefaultTileAxisSize *= parameters?.TileSizeCoefficient ?? 1f;
            }
            grid.AddTile(tile, knownStarts);
            end = MathF.Max(end, tile.TileEnd);
        }
        Append(grid);
    }

    public void ResetContent()
    {
        foreach (TileGrid grid in _tileGrids)
        {
            if (grid == null)
                continue;
            grid.ResetGrid();
            DestroyNow(grid.SceneObject);
        }
        _tileGrids.Clear();
        if (Content != null)
            Content.SetSize(Axis, 0f);
    }

    public List<Tile> GetAllTiles() => [.. _tileGrids.SelectMany(static grid => grid.TileGroups).SelectMany(static group => group.Tiles)];

    /// <summary>Returns the settings for a calendar of this length, or null if the calendar is too short.</summary>
    public TileLengthParameters? GetTileLengthParameters(float globalTileLength) =>
        _tileLengthParametersList.Where(entry => entry.MinLength <= globalTileLength).MaxBy(static entry => entry.MinLength);

    protected override void OnDestroy()
    {
        base.OnDestroy();
        foreach (TileGrid grid in _tileGrids)
        {
            if (grid == null)
                continue;
            grid.DestroyGrid();
            Destroy(grid.SceneObject);
        }
        _tileGrids.Clear();
    }

    private void Append(TileGrid? grid)
    {
        if (grid is null)
            return;
        _tileGrids.Add(grid);
        this.AddContent(grid.GridTransform, Axis, _gridParent);
    }

    /// <summary>The scale of the tiles for calendars with at least a given length.</summary>
    [Storable]
    public sealed class TileLengthParameters
    {
        [Authored]
        internal int _minTileLength;

        [Authored]
        internal float _tileSizeCoefficient = 1f;

        public int MinLength => _minTileLength;
        public float TileSizeCoefficient => _tileSizeCoefficient;
    }
}
