namespace Zorvik.UI;

/// <summary>Darkens the screen except for a hole over the element that is being explained.</summary>
public sealed class HighlightHoleMask : Component
{
    [Authored]
    internal VerticalLayout _verticalLayout = null!;

    // The areas above and to the left of the hole, the row of the hole, and the hole itself.
    [Authored]
    internal LayoutElement _north = null!;

    [Authored]
    internal LayoutElement _west = null!;

    [Authored]
    internal LayoutElement _center = null!;

    [Authored]
    internal LayoutElement _centerImage = null!;

    private float _posX;
    private float _posY;
    private float _width;
    private float _height;

    public void SetWidth(float width)
    {
        _width = width;
        int aside = (int)(width * -0.5f);
        Padding padding = _verticalLayout.Padding;
        _verticalLayout.Padding = new Padding(aside, aside, padding.Top, padding.Bottom);
        _centerImage.PreferredSize = _centerImage.PreferredSize with { X = width };
    }

    public void SetHeight(float height)
    {
        _height = height;
        int above = (int)(height * -0.5f);
        Padding padding = _verticalLayout.Padding;
        _verticalLayout.Padding = new Padding(padding.Left, padding.Right, above, above);
        _center.PreferredSize = _center.PreferredSize with { Y = height };
    }

    public void SetPositionX(float posX)
    {
        _posX = posX;
        _west.MinSize = _west.MinSize with { X = posX };
    }

    public void SetPositionY(float posY)
    {
        _posY = posY;
        _north.MinSize = _north.MinSize with { Y = posY };
    }

    /// <summary>Places the hole.</summary>
    /// <param name="x">Centre of the hole from the left, in canvas units.</param>
    /// <param name="y">Centre of the hole from the top.</param>
    public void Highlight(float x, float y, float width, float height)
    {
        SetWidth(width);
        SetHeight(height);
        SetPositionX(x);
        SetPositionY(y);
    }

    public void ForceUpdate() => Highlight(_posX, _posY, _width, _height);
}
