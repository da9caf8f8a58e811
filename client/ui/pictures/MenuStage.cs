namespace Zorvik.UI;

/// <summary>
/// A part of the 3D world that belongs to a screen and is rendered by a camera for it. The part is moved out of the screen's canvas, because canvases
/// are as large as the window. It is destroyed with its screen.
/// </summary>
public sealed class MenuStage : Component
{
    /// <summary>Inactive until the screen is shown.</summary>
    [Authored] internal SceneObject _stage = null!;

    protected override void OnWake() => _stage.Transform.SetParent(null, keepWorldPlace: false);

    protected override void OnEnable()
    {
        if (_stage != null) _stage.SetActive(true);
    }

    protected override void OnDisable()
    {
        if (_stage != null) _stage.SetActive(false);
    }

    protected override void OnDestroy()
    {
        if (_stage != null) Destroy(_stage);
    }
}
