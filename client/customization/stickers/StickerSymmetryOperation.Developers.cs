namespace Zorvik.Rendering.Sticker;

// For developers: places the sticker where the camera is pointing.
public sealed partial class StickerSymmetryOperation
{
    // In metres.
    private const float SizeStep = 0.1f;
    private const float Near = 0.1f;
    private const float Far = 100f;
    private const float OrthographicView = 2f;
    private const float OrthographicFar = 10000f;

    /// <summary>Size of the image in orthographic projection.</summary>
    private float _size = 1f;

    /// <param name="anchor">Position from the upper right corner of the screen. Moved to the next row.</param>
    public void DrawUI(SceneObject screen, ref Vector2 anchor)
    {
        DeveloperOverlay.AddText(screen, "Pending", Vector2.One, anchor);
        anchor.Y -= DeveloperOverlay.RowHeight;
        var blending = new DebugComboBox("", ["Cover", "Hole"])
        {
            SelectedItemIndex = _operationLeft.Operator.Equals(StickerOperator.Hole) ? 1 : 0,
        };
        blending.Selection += box =>
            _operationLeft.Operator = box.SelectedItemIndex == 1 ? StickerOperator.Hole : StickerOperator.AlphaBlend;
        DeveloperOverlay.AddChoice(screen, blending, ref anchor);
        _operationLeft.Resource.DrawUI(screen, ref anchor);
        DrawPositionUI(screen, ref anchor);
    }

    /// <summary>Places the first image where the camera is pointing, and mirrors it on the other side of the car.</summary>
    public void Follow(Camera camera, Transform car)
    {
        if (!_operationRight.Operator.Equals(_operationLeft.Operator))
            _operationRight.Operator = _operationLeft.Operator.Clone();
        if (!_operationRight.Resource.Equals(_operationLeft.Resource))
            _operationRight.Resource = _operationLeft.Resource.Clone();
        Transform eye = camera.Transform;
        Vector3 position = car.InverseTransformPoint(eye.Position);
        Vector3 forward = car.InverseTransformDirection(eye.Forward);
        Vector3 up = car.InverseTransformDirection(eye.Up);
        if (camera.IsOrthographic)
            SetOrthoPosition(position, forward, up, _size * 0.5f, Near, Far);
        else
            SetPerspectivePosition(position, forward, up, camera.FieldOfView, camera.Aspect, Near, Far);
    }

    private void DrawPositionUI(SceneObject screen, ref Vector2 anchor)
    {
        if (Camera.Main is not { } camera)
            return;
        float farPlane = camera.FarPlane;
        var view = new DebugComboBox("", ["Perspective", "Orthographic"]) { SelectedItemIndex = camera.IsOrthographic ? 1 : 0 };
        view.Selection += box =>
        {
            camera.IsOrthographic = box.SelectedItemIndex == 1;
            camera.OrthographicSize = OrthographicView;
            camera.FarPlane = camera.IsOrthographic ? OrthographicFar : farPlane;
        };
        DeveloperOverlay.AddChoice(screen, view, ref anchor);
        // The size only matters in orthographic projection.
        AddStep("Size +", SizeStep, ref anchor);
        AddStep("Size -", -SizeStep, ref anchor);

        void AddStep(string text, float step, ref Vector2 place)
        {
            DeveloperOverlay.AddButton(screen, text, Vector2.One, place, () => _size = MathF.Max(_size + step, 0f));
            place.Y -= DeveloperOverlay.RowHeight;
        }
    }
}
