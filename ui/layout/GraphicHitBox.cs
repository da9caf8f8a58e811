using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>An invisible area that receives presses.</summary>
public class GraphicHitBox : Graphic
{
    protected override void OnWake()
    {
        base.OnWake();
        BlocksPointers = true;
    }

    protected override void FillMesh(UiMesh mesh) { }
}

/// <summary>Enlarges the touch area of a small button to the size of a finger.</summary>
public sealed class HitboxExtender : GraphicHitBox
{
    /// <summary>In centimetres.</summary>
    private const float FINGER_REF_SIZE = 1.2f;

    private Button? _button;

    /// <summary>Returns the size of a button's touch area. All sizes are in pixels.</summary>
    public static Vector2 ComputeBoxSize(Vector2 buttonSize) =>
        Screen.Dpi == 0f ? buttonSize : Vector2.Max(buttonSize, Vector2.One * ScreenUtils.CmsToPixels(FINGER_REF_SIZE));

    protected override void OnEnable()
    {
        base.OnEnable();
        _button = GetComponentInParent<Button>(includeInactive: true);
        if (_button == null)
        {
            Logger.LogError(GetType().FullName, "There is no button to extend.");
            return;
        }
        float pixels = Canvas != null ? Canvas.Root.ScaleFactor : 1f;
        UiRect.SetSize(ComputeBoxSize(_button.UiRect.Size * pixels) / pixels);
    }

    protected override bool IsHit(Vector2 localPoint) => InputManager.IsTouchActive && base.IsHit(localPoint);
}
