namespace Zorvik.UI;

/// <summary>Arranges tiles in parallel lanes, so that overlapping ones are in different lanes.</summary>
public sealed class TileGrid : Component
{
    [Authored]
    internal UiRect _gridTransform = null!;

    /// <summary>Size of a tile with length 1.</summary>
    [Authored]
    internal float _defaultTileAxisSize = 1f;

    [Authored]
    internal UiAxis _gridAxis;

    private List<TileGroup> _tileGroups = [];
    private float _gridStart = float.MaxValue;
    private float _gridEnd = float.MinValue;

    public UiRect GridTransform => _gridTransform;
    public float DefaultTileAxisSize
    {
        get => _defaultTileAxisSize;
        set => _defaultTileAxisSize = value;
    }

    public UiAxis GridAxis => _gridAxis;
    public List<TileGroup> TileGroups => _tileGroups;
    public float GridStart
    {
        get => _gridStart;
        internal set => _gridStart = value;
    }

    public float GridEnd => _gridEnd;

    /// <summary>Adds a tile to a lane with enough space.</summary>
    /// <param name="knownStart">Whether the tile has a start value. If false, the tile is added at the end of the shortest lane.</param>
    public void AddTile(Tile newTile, bool knownStart)
    {
        int lane;
        if (knownStart)
            lane = FindTileSpace(newTile.TileLength, newTile.TileStart);
        else
        {
            FindTileSpace(newTile.TileLength, out float start, out lane);
            newTile.TileStart = start;
        }
        AddTile(newTile, lane);
    }

    public void AddTile(Tile newTile, int tileGroupIndex)
    {
        _gridStart = MathF.Min(_gridStart, newTile.TileStart);
        _gridEnd = MathF.Max(_gridEnd, newTile.TileEnd);
        ResizeGrid();
        UiRect tile = newTile.RectTransform;
        tile.SetParent(_tileGroups[tileGroupIndex].GroupTransform, keepWorldPlace: false);
        float size = _defaultTileAxisSize * newTile.TileLength;
        newTile.SetTileSize(_gridAxis, size);
        Vector2 place = tile.AnchoredPosition;
        place[(int)_gridAxis] = (newTile.TileStart - _gridStart) * _defaultTileAxisSize + tile.Pivot[(int)_gridAxis] * size;
        tile.AnchoredPosition = place;
        _tileGroups[tileGroupIndex].Tiles.Add(newTile);
    }

    /// <summary>Returns the first lane that is free from the given start, or a new one.</summary>
    public int FindTileSpace(float tileSize, float tileStart)
    {
        int lane = _tileGroups.FindIndex(group =>
            group.Tiles.Count == 0 || group.Tiles[^1].TileEnd <= tileStart || Maths.Approximately(group.Tiles[^1].TileEnd, tileStart)
        );
        return lane >= 0 ? lane : AddGroup();
    }

    /// <summary>Finds the shortest lane and its end.</summary>
    public void FindTileSpace(float tileSize, out float tileStart, out int tileGroupIndex)
    {
        if (_tileGroups.Count == 0)
            AddGroup();
        tileStart = float.MaxValue;
        tileGroupIndex = 0;
        for (int i = 0; i < _tileGroups.Count; i++)
        {
            float end = _tileGroups[i].Tiles.Count == 0 ? 0f : _tileGroups[i].Tiles[^1].TileEnd;
            if (end < tileStart)
            {
                tileStart = end;
                tileGroupIndex = i;
            }
        }
    }

    public void ResizeGrid() => _gridTransform.SetSize(_gridAxis, (_gridEnd - _gridStart) * _defaultTileAxisSize);

    public void ResetGrid()
    {
        DestroyGrid();
        _tileGroups = [];
    }

    public void DestroyGrid()
    {
        foreach (TileGroup group in _tileGroups)
            group.DestroyTiles();
        _tileGroups.Clear();
    }

    private int AddGroup()
    {
        _tileGroups.Add(new TileGroup(_gridTransform, _tileGroups.Count));
        return _tileGroups.Count - 1;
    }

    /// <summary>A lane.</summary>
    public sealed class TileGroup
    {
        public TileGroup(Transform parent, int groupIndex)
        {
            var holder = new SceneObject($"TileGroup{groupIndex:00}", typeof(UiRect), typeof(LayoutElement));
            GroupTransform = (UiRect)holder.Transform;
            GroupTransform.SetParent(parent, keepWorldPlace: false);
        }

        public UiRect GroupTransform { get; }
        public List<Tile> Tiles { get; } = [];

        public void ResetTiles() => DestroyTiles();

        public void DestroyTiles()
        {
            foreach (Tile tile in Tiles)
                if (tile != null)
                    EngineObject.Destroy(tile.SceneObject);
            Tiles.Clear();
        }
    }
}
