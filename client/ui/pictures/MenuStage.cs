namespace Zorvik.UI;

/// <summary>
/// A part of the 3D world that belongs to a screen and has a camera of its own. The part is moved out of the screen's canvas, which would scale it
/// with the window. It is destroyed with its screen.
/// </summary>
public sealed class MenuStage : Component
{
    /// <summary>Inactive while the screen is hidden.</summary>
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
