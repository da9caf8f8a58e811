namespace Zorvik.UI;

/// <summary>Darkens the screen but for a hole over what is being explained.</summary>
public sealed class HighlightHoleMask : Component
{
    [Authored] internal VerticalLayout _verticalLayout = null!;

    /// <summary>The band above the hole, the band left of it, its row, and the hole.</summary>
    [Authored] internal LayoutElement _north = null!, _west = null!, _center = null!, _centerImage = null!;

    private float _posX, _posY, _width, _height;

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

    /// <param name="x">The hole's middle from the left, in the canvas's units.</param>
    /// <param name="y">From the top.</param>
    public void Highlight(float x, float y, float width, float height)
    {
        SetWidth(width);
        SetHeight(height);
        SetPositionX(x);
        SetPositionY(y);
    }

    public void ForceUpdate() => Highlight(_posX, _posY, _width, _height);
}
