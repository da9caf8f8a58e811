using Zorvik.Inputs;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tools;

namespace Zorvik.Kivo.Tutorial;

/// <summary>Asks for the type of touch controls. Skipped if the player uses another device or has already chosen.</summary>
public sealed class Tuto_ChooseControls : QueuedTutorialPanel
{
    [Authored]
    internal Button _tiltAScheme = null!;

    [Authored]
    internal Button _tiltBScheme = null!;

    [Authored]
    internal Button _buttonsScheme = null!;

    [Authored]
    internal Button _steeringWheelScheme = null!;

    public override void Show()
    {
        // Tilting needs a motion sensor.
        ReadOnlySpan<Button> tiltButtons = [_tiltAScheme, _tiltBScheme];
        foreach (Button tilt in tiltButtons)
            tilt.SceneObject.SetActive(Motion.HasReading);
        if (InputManager.IsTouchActive && !StoredPrefsHelper.HasKey(KivoConstants.CONTROLLER_MODE_KEY))
            base.Show();
        else
            ValidateAction();
    }

    protected override void OnFirstFrame()
    {
        (Button Scheme, ControllerMode Mode)[] schemes =
        [
            (_tiltAScheme, ControllerMode.TiltA),
            (_tiltBScheme, ControllerMode.TiltB),
            (_buttonsScheme, ControllerMode.Buttons),
            (_steeringWheelScheme, ControllerMode.VirtualSteeringWheelAutoR),
        ];
        foreach ((Button scheme, ControllerMode mode) in schemes)
            scheme.Clicked.AddListener(() => Choose(mode));
    }

    private void Choose(ControllerMode mode)
    {
        if (KivoPlayerProfile.Current?.SettingsProfile is { } settings)
            settings.ControllerMode = mode;
        StoredPrefsHelper.SetInt(KivoConstants.CONTROLLER_MODE_KEY, (int)mode);
        ValidateAction();
    }
}
