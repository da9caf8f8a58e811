namespace Zorvik.UI;

// Positions the frame around the selected control. In a menu, the frame is a child of the control, so that both fade and scroll together.
public sealed partial class SelectableUIHighlighterManager
{
    private readonly Vector3[] _corners = new Vector3[4];

    private Transform? DefaultParent => _maskTransform.Alive ?? _highlighterCanvas.Alive?.Transform;

    private void _CreateHighlighter()
    {
        if (HighlighterInstance is not null)
            return;
        if (DefaultParent is not { } parent)
        {
            Logger.LogError(nameof(SelectableUIHighlighterManager), "Can't create highlighter: no child canvas found!", this);
            return;
        }
        _highlighterInstance = Clone(_highlighterTemplate, parent);
        _highlighterInstance.SceneObject.SetActive(true);
        _highlighterInstance.Activate(false);
    }

    private void UpdateMenu()
    {
        BaseUIHandler? menu = _currentHighlightable!.GetComponentInParent<BaseUIHandler>();
        if (ReferenceEquals(menu, _highlightableMenu))
            return;
        ClearMenu();
        if (menu is null)
            return;
        _highlightableMenu = menu;
        menu.MenuPendingDestroyEvent += LeaveMenu;
    }

    private void ClearMenu()
    {
        if (_highlightableMenu is { } menu && menu != null)
            menu.MenuPendingDestroyEvent -= LeaveMenu;
        _highlightableMenu = null;
    }

    /// <summary>Moves the frame out of the menu, so that it isn't destroyed with the menu.</summary>
    private void LeaveMenu()
    {
        ClearMenu();
        if (HighlighterInstance is { } frame && DefaultParent is { } parent)
            frame.Transform.SetParent(parent, keepWorldPlace: false);
    }

    private void _SuitHighlighterToRectTransform(UiRect? place)
    {
        if (place == null || HighlighterInstance is not { } frame)
            return;
        if (_highlightableMenu != null)
            SetHighlighterOnSelectable(frame, place);
        else
            SetHighlighterToDefaultCanvas(frame, place);
        frame.Image.Slant = place.GetComponent<Image>()?.Slant ?? 0f;
    }

    private void SetHighlighterOnSelectable(UIFocusableHighlighter highlighter, UiRect place)
    {
        UiRect frame = highlighter.RectTransform;
        if (!ReferenceEquals(frame.Parent, place))
        {
            frame.SetParent(place, keepWorldPlace: false);
            Reset(frame);
        }
        frame.GetCornersInLocalSpace(place, _corners);
        // Convert from the frame's coordinates to its parent's.
        Vector2 moved = frame.LocalPosition;
        Vector2 low = (Vector2)_corners[0] + moved;
        Vector2 high = (Vector2)_corners[2] + moved;
        low -= _highlighterCurrentPadding;
        high += _highlighterCurrentPadding;
        // The mask would cut off the edges of a larger frame.
        if (place.Parent?.GetComponentInParent<RectMask>() is { } mask)
        {
            frame.GetCornersInLocalSpace(mask.UiRect, _corners);
            low = Vector2.Max(low, (Vector2)_corners[0] + moved);
            high = Vector2.Min(high, (Vector2)_corners[2] + moved);
        }
        Vector2 size = Vector2.Max(high - low, Vector2.Zero);
        if (frame.SizeDelta != size)
            frame.SizeDelta = size;
        Vector3 centre = (low + high) * 0.5f;
        if (frame.LocalPosition != centre)
            frame.LocalPosition = centre;
        if (CurrentSelectableObject is { } focus)
            highlighter.UpdateSprite(focus);
    }

    private void SetHighlighterToDefaultCanvas(UIFocusableHighlighter highlighter, UiRect place)
    {
        if (_highlightableCanvas == null)
            _highlightableCanvas = place.GetComponentInParent<Canvas>();
        UiRect frame = highlighter.RectTransform;
        if (_highlightableCanvas is not { } canvas || DefaultParent is not { } parent)
            return;
        if (!ReferenceEquals(frame.Parent, parent))
            frame.SetParent(parent, keepWorldPlace: false);
        frame.LocalScale = Vector3.One;
        frame.Pivot = new Vector2(0.5f, 0.5f);
        frame.AnchoredPosition = Vector2.Zero;
        CopyTransformPositionAndSize(place, frame, CameraOf(canvas), _currentCamera, _highlighterCurrentPadding);
        _UpdateCameraDepthOffset(canvas);
        if (CurrentSelectableObject is { } focus)
            highlighter.UpdateSprite(focus);
    }

    private void UpdateMask()
    {
        if (_maskTransform is not { } mask || mask == null)
            return;
        Reset(mask);
        if (
            _currentHighlightable is { } place
            && _highlightableCanvas is { } canvas
            && place.GetComponentInParent<RectMask>() is { } window
        )
            CopyTransformPositionAndSize(window.UiRect, mask, CameraOf(canvas), _currentCamera, Vector2.Zero);
        else if (_highlighterCanvas != null)
            mask.SizeDelta = ((UiRect)_highlighterCanvas.Transform).Size;
    }

    private void CopyTransformPositionAndSize(UiRect from, UiRect to, Camera? fromCamera, Camera? toCamera, Vector2 padding)
    {
        from.GetWorldCorners(_corners);
        Matrix4x4 toLocal = to.WorldToLocal;
        for (int i = 0; i < _corners.Length; i++)
        {
            // Coordinates of a canvas without a camera are screen pixels.
            if (fromCamera != null)
                _corners[i] = fromCamera.WorldToScreenPoint(_corners[i]);
            if (toCamera != null)
                _corners[i] = toCamera.ScreenToWorldPoint(_corners[i]);
            else
                _corners[i].Z = 0f;
            _corners[i] = toLocal.MultiplyPoint3x4(_corners[i]);
        }
        Vector2 low = _corners[0];
        Vector2 high = _corners[2];
        to.AnchoredPosition = (low + high) * 0.5f;
        to.SizeDelta = new Vector2(MathF.Abs(high.X - low.X), MathF.Abs(high.Y - low.Y)) + 2f * padding;
    }

    private void _UpdateCameraDepthOffset(Canvas canvas)
    {
        if (_currentCamera != null)
        {
            _currentCamera.Depth =
                _camOverlayDepthOffset + (canvas.Mode == CanvasMode.Overlay ? 2147483648f : CameraOf(canvas)?.Depth ?? 0f);
        }
    }

    private static Camera? CameraOf(Canvas canvas) =>
        canvas.Mode switch
        {
            CanvasMode.Overlay => null,
            CanvasMode.World => Camera.Main,
            _ => canvas.Camera,
        };

    private static void Reset(UiRect rect)
    {
        rect.LocalScale = Vector3.One;
        rect.LocalEulerAngles = Vector3.Zero;
        rect.Pivot = new Vector2(0.5f, 0.5f);
        rect.Set(new Vector2(0.5f, 0.5f), new Vector2(0.5f, 0.5f), Vector2.Zero, Vector2.Zero);
        rect.LocalPosition = Vector3.Zero;
    }
}
