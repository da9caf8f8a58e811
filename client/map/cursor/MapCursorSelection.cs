using Zorvik.UI;

namespace Map;

/// <summary>Frames the icon that the map's cursor has chosen. Each icon has its own.</summary>
public sealed class MapCursorSelection : Component
{
    [Authored] internal UiRect _rootTransform = null!;
    [Authored] internal CanvasGroupFader _selectionFader = null!;
    [Authored] internal MapCursorAnimation _selectionAnimations = null!;

    private UIMapDaridIcon? _daridIcon;

    public UiRect RootTransform => _rootTransform;

    public void SetDaridIcon(UIMapDaridIcon icon) => _daridIcon = icon;

    public void Select()
    {
        if (_daridIcon == null || _daridIcon!.SelectionBoundingBox is not { } box) return;
        _rootTransform.SceneObject.SetActive(true);
        _rootTransform.SetParent(box, keepWorldPlace: false);
        _rootTransform.SetSize(box.Size);
        _rootTransform.LocalPosition = Vector3.Zero;
        _selectionAnimations.AnimationIn();
        _selectionFader.ForceFadeOut();
        _selectionFader.FadeIn();
    }

    public void Unselect()
    {
        _selectionAnimations.AnimationOut();
        _selectionFader.FadeOut();
    }

    public void FadeIn() => _selectionFader.FadeIn();
    public void ForceHide() => _selectionFader.ForceFadeOut();

    public bool IsInactiveOrFadingOut() =>
        !SceneObject.ActiveInHierarchy || _selectionFader.IsFadingOut() || _selectionFader.IsFadedOut();
}
