using Transitions;
using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>Frames what keys or a gamepad would press. Whoever points with the mouse doesn't need it.</summary>
[FrameOrder(100)]
public sealed class FocusFrame : Component
{
    /// <summary>Canvas units around the framed control.</summary>
    private const float Distance = 8f;

    [Authored] internal UIFocusableHighlighter _frame = null!;

    private readonly Vector3[] _corners = new Vector3[4];
    private SceneObject? _framed;
    private UiRect? _place;

    protected override void OnLateFrame()
    {
        SceneObject? selected = EventSystem.Current?.Selected;
        bool isCovered = TransitionManager.TryGetInstance is { IsInTransition: true };
        bool isShown = !InputManager.IsPointing && !isCovered
            && selected != null && selected!.ActiveInHierarchy && selected.Transform is UiRect;
        _frame.Activate(isShown);
        if (!isShown) return;
        if (!ReferenceEquals(_framed, selected) || _place == null) Choose(selected!);
        _place!.GetWorldCorners(_corners);
        UiRect frame = _frame.RectTransform;
        Vector3 low = frame.Parent!.InverseTransformPoint(_corners[0]), high = frame.Parent.InverseTransformPoint(_corners[2]);
        frame.SizeDelta = (Vector2)(high - low) + new Vector2(2f * Distance, 2f * Distance);
        frame.LocalPosition = (low + high) * 0.5f;
    }

    private void Choose(SceneObject selected)
    {
        _framed = selected;
        _place = selected.GetComponentInChildren<UIFocusableHighlighterOptions>(includeInactive: true)?.CustomBoundingBox
            ?? (UiRect)selected.Transform;
        _frame.UpdateSprite(selected);
        _frame.Image.Slant = _place.GetComponent<Image>() is { } face ? face.Slant : 0f;
    }
}
