namespace Engine;

public enum ImageKind
{
    /// <summary>The whole sprite over the whole rectangle.</summary>
    Simple = 0,

    /// <summary>The sprite's borders keep their size; only what is between them stretches.</summary>
    Sliced = 1,

    /// <summary>Only a part of the sprite is shown, as a gauge does.</summary>
    Filled = 2,
}

public enum FillMethod
{
    Horizontal = 0,
    Vertical = 1,

    /// <summary>The image fills like the hand of a clock moves, from the top.</summary>
    Around = 2,
}

/// <summary>A sprite, or a plain rectangle when it has none.</summary>
public partial class Image : Graphic, ILayoutMeasured
{
    [Authored(Optional = true)] internal Sprite? _sprite;
    [Authored] internal ImageKind _kind;
    [Authored] internal bool _keepsShape;
    [Authored] internal bool _covers;
    [Authored] internal float _borderScale = 1f;
    [Authored] internal float _slant;
    [Authored] internal FillMethod _fillMethod;
    [Authored] internal int _fillOrigin;
    [Authored] internal float _fillAmount = 1f;

    private Sprite? _overrideSprite;

    public Sprite? Sprite
    {
        get => _sprite;
        set => SetSprite(ref _sprite, value);
    }

    /// <summary>A sprite that is shown in place of the own one while it is set.</summary>
    public Sprite? OverrideSprite
    {
        get => _overrideSprite != null ? _overrideSprite : _sprite;
        set => SetSprite(ref _overrideSprite, value);
    }

    public ImageKind Kind
    {
        get => _kind;
        set => SetVertices(ref _kind, value);
    }

    /// <summary>Stays as wide and high in proportion as the sprite is, within the rectangle.</summary>
    public bool KeepsShape
    {
        get => _keepsShape;
        set => SetVertices(ref _keepsShape, value);
    }

    /// <summary>Fills the rectangle and keeps the sprite's proportions: what would stick out is cut off on both sides.</summary>
    public bool Covers
    {
        get => _covers;
        set => SetVertices(ref _covers, value);
    }

    /// <summary>How large the borders of a sliced sprite appear, 1 being a unit for a pixel.</summary>
    public float BorderScale
    {
        get => _borderScale;
        set => SetVertices(ref _borderScale, value);
    }

    /// <summary>Leans the picture to the right by this many degrees; its corners and borders lean along.</summary>
    public float Slant
    {
        get => _slant;
        set => SetVertices(ref _slant, value);
    }

    public FillMethod FillMethod
    {
        get => _fillMethod;
        set => SetVertices(ref _fillMethod, value);
    }

    /// <summary>Where a filled image begins: 0 left or bottom, 1 right or top.</summary>
    public int FillOrigin
    {
        get => _fillOrigin;
        set => SetVertices(ref _fillOrigin, value);
    }

    /// <summary>The part that a filled image shows, from 0 to 1.</summary>
    public float FillAmount
    {
        get => _fillAmount;
        set => SetVertices(ref _fillAmount, Maths.Clamp01(value));
    }

    protected internal override Texture? MainTexture => OverrideSprite is { } sprite ? sprite.Texture : null;

    internal override bool KeepsMesh => true;

    int ILayoutMeasured.LayoutPriority => 0;

    void ILayoutMeasured.Measure(UiAxis axis)
    {
    }

    float ILayoutMeasured.GetMinSize(UiAxis axis) => 0f;

    float ILayoutMeasured.GetPreferredSize(UiAxis axis)
    {
        if (OverrideSprite is not { } sprite) return 0f;
        if (_kind != ImageKind.Sliced) return sprite.Rect.Size[(int)axis];
        Vector4 border = sprite.Border * _borderScale;
        return axis == UiAxis.Horizontal ? border.X + border.Z : border.Y + border.W;
    }

    float ILayoutMeasured.GetFlexibleSize(UiAxis axis) => -1f;

    private void SetSprite(ref Sprite? field, Sprite? value)
    {
        if (ReferenceEquals(field, value)) return;
        Sprite? before = OverrideSprite;
        field = value;
        if (ReferenceEquals(before, OverrideSprite)) return;
        if (before is null || OverrideSprite is not { } after || before.Rect.Size != after.Rect.Size || before.Border != after.Border)
            MarkLayoutDirty();
        MarkVerticesDirty();
    }

    private void SetVertices<T>(ref T field, T value) where T : struct
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        MarkVerticesDirty();
    }
}
