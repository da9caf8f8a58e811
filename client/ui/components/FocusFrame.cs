using Transitions;
using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>Frames what keys or a gamepad would press. Whoever points with the mouse doesn't need it.</summary>
[FrameOrder(100)]
public sealed class FocusFrame : Component
{
    /// <summary>Canvas units around the framed control.</summary>
    private const float Distance = 8f;

    [Authored] internal Image _frame = null!;

    private readonly Vector3[] _corners = new Vector3[4];

    protected override void OnLateFrame()
    {
        if (EventSystem.Current is not { } events) return;
        SceneObject? selected = events.Selected;
        bool isCovered = TransitionManager.TryGetInstance is { IsInTransition: true };
        _frame.Enabled = !InputManager.IsPointing && !isCovered && selected != null && selected!.ActiveInHierarchy && selected.Transform is UiRect;
        if (!_frame.Enabled) return;
        ((UiRect)selected!.Transform).GetWorldCorners(_corners);
        var parent = (UiRect)_frame.UiRect.Parent!;
        Vector3 low = parent.InverseTransformPoint(_corners[0]), high = parent.InverseTransformPoint(_corners[2]);
        _frame.UiRect.SizeDelta = (Vector2)(high - low) + new Vector2(2f * Distance, 2f * Distance);
        _frame.UiRect.LocalPosition = (low + high) * 0.5f;
        _frame.Slant = selected.GetComponent<Image>() is { } face ? face.Slant : 0f;
    }
}
