/*
 * Draws a gold outline around the event system's selected element, on a screen of its own above
 * the others. Add creates it once, and the component then follows the selection every frame.
 */
using Zorvik.Assets.Ui;

namespace Zorvik.Visual;

/// <summary>Shows what keyboard or gamepad would press.</summary>
internal sealed class FocusFrame : Component
{
    private readonly Vector3[] _corners = new Vector3[4];
    private Image _frame = null!;

    public static void Add()
    {
        Image frame = UiKit.Shape(UiKit.Screen("Focus", order: 32000), UiShapes.Outline, UiStyle.Gold, "Frame");
        frame.SceneObject.AddComponent<FocusFrame>()._frame = frame;
    }

    /// <summary>
    /// Runs late in the frame, so the outline uses positions that other components have already
    /// updated.
    /// </summary>
    protected override void OnLateFrame()
    {
        SceneObject? selected = EventSystem.Current?.Selected;
        // Only the image is switched off, not its object, so this method keeps running and can
        // show the outline again.
        _frame.Enabled = selected != null && selected!.ActiveInHierarchy && selected.Transform is UiRect;
        if (!_frame.Enabled) return;
        ((UiRect)selected!.Transform).GetWorldCorners(_corners);
        var parent = (UiRect)_frame.UiRect.Parent!;
        // Two opposite corners, converted to the outline's parent so that differently scaled
        // screens still match.
        Vector3 low = parent.InverseTransformPoint(_corners[0]), high = parent.InverseTransformPoint(_corners[2]);
        // Adds 8 on each side: 200 by 80 becomes 216 by 96.
        _frame.UiRect.SizeDelta = (Vector2)(high - low) + new Vector2(16f, 16f);
        _frame.UiRect.LocalPosition = (low + high) * 0.5f;
        _frame.Slant = selected.GetComponent<Image>() is { } face ? face.Slant : 0f;
    }
}
