namespace Engine;

public enum ImageKind
{
    /// <summary>Stretches the whole sprite over the rectangle.</summary>
    Simple = 0,

    /// <summary>Keeps the size of the sprite's borders and stretches the rest.</summary>
    Sliced = 1,

    /// <summary>Shows only a part of the sprite, like a gauge.</summary>
    Filled = 2,
}

public enum FillMethod
{
    Horizontal = 0,
    Vertical = 1,

    /// <summary>Fills clockwise from the top.</summary>
    Around = 2,
}

/// <summary>Displays a sprite, or a plain rectangle if there is none.</summary>
public partial class Image : Graphic, ILayoutMeasured
{
    [Authored]
    internal Sprite? _sprite;

    [Authored]
    internal ImageKind _kind;

    [Authored]
    internal bool _keepsAspectRatio;

    [Authored]
    internal bool _covers;

    [Authored]
    internal float _borderScale = 1f;

    [Authored]
    internal float _slant;

    [Authored]
    internal FillMethod _fillMethod;

    [Authored]
    internal int _fillOrigin;

    [Authored]
    internal float _fillAmount = 1f;

    private Sprite? _overrideSprite;

    public Sprite? Sprite
    {
        get => _sprite;
        set => SetSprite(ref _sprite, value);
    }

    /// <summary>The displayed sprite. Set it to override <see cref="Sprite"/>, and to null to end the override.</summary>
    public Sprite? OverrideSprite
    {
        get => _overrideSprite.Alive ?? _sprite;
        set => SetSprite(ref _overrideSprite, value);
    }

    public ImageKind Kind
    {
        get => _kind;
        set => SetVertices(ref _kind, value);
    }

    /// <summary>Whether the sprite keeps its aspect ratio within the rectangle.</summary>
    public bool KeepsAspectRatio
    {
        get => _keepsAspectRatio;
        set => SetVertices(ref _keepsAspectRatio, value);
    }

    /// <summary>Whether the sprite is cropped to fill the whole rectangle without distortion.</summary>
    public bool Covers
    {
        get => _covers;
        set => SetVertices(ref _covers, value);
    }

    /// <summary>Scale of a sliced sprite's borders; 1 draws one pixel of the sprite per unit.</summary>
    public float BorderScale
    {
        get => _borderScale;
        set => SetVertices(ref _borderScale, value);
    }

    /// <summary>Angle in degrees by which the whole image is slanted to the right.</summary>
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

    /// <summary>The side where filling starts: 0 is left or bottom, 1 right or top.</summary>
    public int FillOrigin
    {
        get => _fillOrigin;
        set => SetVertices(ref _fillOrigin, value);
    }

    /// <summary>The visible fraction of a filled image, from 0 to 1.</summary>
    public float FillAmount
    {
        get => _fillAmount;
        set => SetVertices(ref _fillAmount, Maths.Clamp01(value));
    }

    protected internal override Texture? MainTexture => OverrideSprite is { } sprite ? sprite.Texture : null;

    internal override bool KeepsMesh => true;

    int ILayoutMeasured.LayoutPriority => 0;

    void ILayoutMeasured.Measure(UiAxis axis) { }

    float ILayoutMeasured.GetMinSize(UiAxis axis) => 0f;

    float ILayoutMeasured.GetPreferredSize(UiAxis axis)
    {
        if (OverrideSprite is not { } sprite)
            return 0f;
        if (_kind != ImageKind.Sliced)
            return sprite.Rect.Size[(int)axis];
        Vector4 border = sprite.Border * _borderScale;
        return axis == UiAxis.Horizontal ? border.X + border.Z : border.Y + border.W;
    }

    float ILayoutMeasured.GetFlexibleSize(UiAxis axis) => -1f;

    private void SetSprite(ref Sprite? field, Sprite? value)
    {
        if (ReferenceEquals(field, value))
            return;
        Sprite? before = OverrideSprite;
        field = value;
        if (ReferenceEquals(before, OverrideSprite))
            return;
        if (before is null || OverrideSprite is not { } after || before.Rect.Size != after.Rect.Size || before.Border != after.Border)
            MarkLayoutDirty();
        MarkVerticesDirty();
    }

    private void SetVertices<T>(ref T field, T value)
        where T : struct
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        MarkVerticesDirty();
    }
}
