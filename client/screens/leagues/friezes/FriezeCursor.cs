namespace Zorvik.Kivo.Leaderboards;

/// <summary>Marks a value on a frieze, which is a bar with rewards along it.</summary>
public abstract class FriezeCursor : Component
{
    [Authored]
    internal Image? _cursorBackGround;

    [Authored]
    internal Image? _cursorPinImage;

    /// <param name="progression">Position on the frieze, from 0 to 1.</param>
    public virtual void SetProgression(float progression)
    {
        UiRect place = (UiRect)Transform;
        float x = Maths.Clamp01(progression);
        place.AnchorMin = new Vector2(x, place.AnchorMax.Y);
        place.AnchorMax = new Vector2(x, place.AnchorMax.Y);
    }

    public abstract void SetValueText(int value);

    public virtual void SetColor(Color color)
    {
        if (_cursorBackGround != null)
            _cursorBackGround.Color = color;
        if (_cursorPinImage != null)
            _cursorPinImage.Color = color;
    }
}
