namespace Zorvik.UI;

/// <summary>
/// A 3D scene that belongs to a screen and has its own camera. The canvas would scale the scene with the window, so the scene is moved out of the
/// canvas.
/// </summary>
public sealed class MenuStage : Component
{
    /// <summary>Inactive while the screen is hidden.</summary>
    [Authored]
    internal SceneObject _stage = null!;

    protected override void OnWake() => _stage.Transform.SetParent(null, keepWorldPlace: false);

    protected override void OnEnable()
    {
        if (_stage != null)
            _stage.SetActive(true);
    }

    protected override void OnDisable()
    {
        if (_stage != null)
            _stage.SetActive(false);
    }

    protected override void OnDestroy()
    {
        if (_stage != null)
            Destroy(_stage);
    }
}
