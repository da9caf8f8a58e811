/*
 * Moves the speedometer's canvas into the world and attaches it to the car's steering wheel, while
 * the base class still fills in the values.
 */
namespace Zorvik.Kivo.Race.UI;

/// <summary>The display on the steering wheel, visible in the cockpit view. It turns with the wheel.</summary>
public sealed class UIKivoSpeedometer3D : UIKivoSpeedometer
{
    [Authored]
    internal string _steeringWheelAnchor = "H_SteeringWheel";

    [Authored]
    internal Canvas _canvas = null!;

    [Authored]
    internal SceneObject _screen = null!;

    /// <summary>
    /// Stays false if the wheel isn't found, so a later Init tries again. Once true, the canvas
    /// isn't attached a second time.
    /// </summary>
    private bool _anchored;

    public override void Init(RacerView racerView)
    {
        base.Init(racerView);
        if (_anchored || racerView.Racer?.Actor is not { } car)
            return;
        if (car.Transform.FindChildRecursively(_steeringWheelAnchor, false) is not { } wheel)
        {
            Logger.LogWarning(nameof(UIKivoSpeedometer3D), $"Unable to locate steeringWheel Root: {_steeringWheelAnchor}");
            return;
        }
        _canvas.Mode = CanvasMode.World;
        _canvas.Transform.SetParent(wheel, keepWorldPlace: false);
        _anchored = true;
    }

    /// <summary>
    /// Switches only the screen, where the base class switches the component's own object.
    /// </summary>
    public override void Show() => _screen.SetActive(true);

    public override void Hide() => _screen.SetActive(false);
}
