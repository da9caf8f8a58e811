namespace Zorvik.UI;

/// <summary>Holds icons over their places in the world, as the main camera sees them.</summary>
[FrameOrder(400)]
public class UIDaridIconMenu : BaseUIHandler
{
    private readonly List<UIDaridIcon> _currentIcons = [];

    public IReadOnlyList<UIDaridIcon> CurrentIcons => _currentIcons;
    public UiRect Area => (UiRect)Transform;

    public void AddIcon(UIDaridIcon icon, Transform place)
    {
        (icon.Place, icon.Menu, icon.Selectable.DaridIcon) = (place, this, icon);
        icon.RootRectTransform.SetParent(Transform, keepWorldPlace: false);
        _currentIcons.Add(icon);
    }

    public bool IsOnScreen(UIDaridIcon icon)
    {
        Bounds bounds = UITools.CalculateRelativeRectTransformBounds(Transform, icon.ButtonNormal.Transform);
        return Area.Rect.Overlaps(Rect.FromMinMax(bounds.Min.X, bounds.Min.Y, bounds.Max.X, bounds.Max.Y));
    }

    protected override void OnLateFrame()
    {
        if (CameraManager.MainFrameCurrentCamera is not { } camera) return;
        Vector2 size = Area.Size;
        foreach (UIDaridIcon icon in _currentIcons)
        {
            if (icon == null || icon.Place == null) continue;
            Vector3 seen = camera.WorldToViewportPoint(icon.Place!.Position);
            // What lies behind the camera is put out of the picture.
            icon.RootRectTransform.AnchoredPosition = seen.Z > 0f ? new Vector2(seen.X - 0.5f, seen.Y - 0.5f) * size : size * 2f;
        }
    }
}
