namespace Zorvik.UI;

/// <summary>Keeps a text next to a point in the world. The text's alignment determines on which side.</summary>
public sealed class UITextAnchor3D : Component
{
    [Authored]
    internal Transform _anchor = null!;

    /// <summary>In pixels.</summary>
    [Authored]
    internal Vector2 _offset;

    private Label? _text;
    private Camera? _cam;

    protected override void OnFirstFrame()
    {
        _cam = IOpponentAR.CurrentCamera;
        _text = GetComponent<Label>();
        Place();
    }

    protected override void OnFrame() => Place();

    private void Place()
    {
        if (_text == null || _anchor == null || _cam == null)
            return;
        Vector3 point = _cam.WorldToScreenPoint(_anchor.Position);
        Vector2 size = _text.UiRect.Rect.Size;
        int column = (int)_text.Alignment % 3;
        int row = (int)_text.Alignment / 3;
        var beside = new Vector2(size.X * 0.5f * (1 - column), size.Y * 0.5f * (1 - row));
        _text.Transform.Position = new Vector3(point.X + _offset.X + beside.X, point.Y + _offset.Y + beside.Y, 0f);
    }
}
