namespace Zorvik.UI;

/// <summary>A UI element with a start and a length on a scale, such as days in a calendar.</summary>
public class Tile : UiBehaviour
{
    [Authored]
    internal float _tileLength = 1f;

    [Authored]
    internal float _tileStart;

    public float TileLength => _tileLength;
    public float TileStart
    {
        get => _tileStart;
        internal set => _tileStart = value;
    }

    public float TileEnd => _tileStart + _tileLength;
    public UiRect RectTransform => UiRect;

    /// <summary>Compares the starts, then the lengths.</summary>
    public virtual int CompareTo(Tile compareTile)
    {
        int order = _tileStart.CompareTo(compareTile._tileStart);
        return order != 0 ? order : _tileLength.CompareTo(compareTile._tileLength);
    }

    public virtual void Init(TileParameters tileParameters)
    {
        _tileStart = tileParameters.TileStart;
        _tileLength = tileParameters.TileLength;
    }

    public virtual void Init(float tileStart, float tileLength)
    {
        _tileStart = tileStart;
        _tileLength = tileLength;
    }

    /// <summary>Sets the tile's size on one axis.</summary>
    /// <param name="size">In canvas units.</param>
    public virtual void SetTileSize(UiAxis axis, float size) => UiRect.SetSize(axis, size);

    public class TileParameters(float tileStart, float tileLength = 1f)
    {
        public float TileStart { get; set; } = tileStart;
        public float TileLength { get; set; } = tileLength;

        public virtual void Destroy() { }
    }
}
