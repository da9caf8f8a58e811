/*
 * Shows buttons for the sticker locations and passes the id of a clicked one to static listeners.
 * Display loads the normal camera and shows the buttons after a delay. A long press hides them and
 * lets the player move the camera, until the press ends or the timeout after the last touch has
 * passed. EndFreeCamera then restores the normal camera and schedules the buttons again. The delay
 * and the timeout each have a routine field, which Stop clears before a new routine is stored
 * there.
 */
using System.Collections;
using Zorvik.Common.Camera;

namespace Zorvik.Kivo.Customization.UI;

/// <summary>Shows only the sticker locations, with a camera that the player can move. Not used in the customization menu.</summary>
public sealed class CustoLocationsPanel : ICustomizationSubPanel
{
    private static Listeners<Action<int>> _custoLocationClickedEvent;

    [Authored]
    internal Button[] _stickerLocationsButtons = [];

    [Authored]
    internal OrbitCameraConfig? _cameraConfig;

    [Authored]
    internal OrbitCameraConfig? _longPressCameraConfig;

    // Seconds until the buttons are shown, and seconds from the end of a touch until the camera returns.
    [Authored]
    internal float _buttonsDisplayDelay = 1f;

    [Authored]
    internal float _freeCameraTimeout = 2f;

    private Routine? _buttonsDisplayRoutine;
    private Routine? _freeCameraCheckRoutine;

    /// <summary>
    /// The listeners are static and outlive a panel, so they are dropped when the game loop ends.
    /// </summary>
    static CustoLocationsPanel() => GameLoop.Ended += static () => _custoLocationClickedEvent = default;

    /// <inheritdoc cref="CustoLocationsManager.CustoLocationClickedEvent"/>
    public static event Action<int> CustoLocationClickedEvent
    {
        add => _custoLocationClickedEvent.Add(value);
        remove => _custoLocationClickedEvent.Remove(value);
    }

    /// <summary>
    /// Null while no button is active, for example during the delay after Display.
    /// </summary>
    public override SceneObject? FirstSelectable =>
        Array.Find(_stickerLocationsButtons, static button => button.IsActiveAndEnabled)?.SceneObject;

    private OrbitCamera? Camera => ParentPanel?.ParentMenu?.CarCamera;

    public override CustomizationPanelType GetPanelType() =>
        throw new NotSupportedException($"{nameof(CustoLocationsPanel)} isn't part of the customization menu");

    public override void Init(CustoPanelPreviewer parentPanel)
    {
        base.Init(parentPanel);
        Hide();
    }

    public override void Display()
    {
        base.Display();
        SceneObject.SetActive(true);
        if (_cameraConfig == null || Camera is not { } camera)
            return;
        camera.LoadConfig(_cameraConfig);
        DisplayButtonsDelayed();
    }

    public override void Hide()
    {
        base.Hide();
        Stop(ref _buttonsDisplayRoutine);
        DisplayButtons(false);
        // A timeout that is still running means that the camera hasn't been restored yet.
        if (Stop(ref _freeCameraCheckRoutine))
            EndFreeCamera();
        // Needed a second time: EndFreeCamera may just have scheduled the buttons again, because
        // the object is only deactivated below.
        Stop(ref _buttonsDisplayRoutine);
        SceneObject.SetActive(false);
    }

    public void DisplayButtons(bool display)
    {
        foreach (Button button in _stickerLocationsButtons)
            button.SceneObject.SetActive(display);
    }

    // Bound to the screen and to the buttons.
    public void OnLongPress() => StartFreeCamera();

    public void OnLongPressEnded() => EndFreeCamera();

    public void OnCustoLocationClicked(int custoLocationId) => _custoLocationClickedEvent.Alive?.Invoke(custoLocationId);

    protected override void Teardown()
    {
        Stop(ref _buttonsDisplayRoutine);
        Stop(ref _freeCameraCheckRoutine);
        base.Teardown();
    }

    /// <summary>
    /// Stops and clears a routine. Returns true only if it hadn't finished, so Hide can tell an
    /// interrupted free camera from one that has already timed out.
    /// </summary>
    private static bool Stop(ref Routine? routine)
    {
        bool wasRunning = routine is { IsDone: false };
        routine?.Stop();
        routine = null;
        return wasRunning;
    }

    private void StartFreeCamera()
    {
        if (_longPressCameraConfig == null || Camera is not { } camera)
            return;
        camera.LoadConfig(_longPressCameraConfig);
        camera.EnableControl();
        camera.Unlock();
        Stop(ref _buttonsDisplayRoutine);
        DisplayButtons(false);
        Stop(ref _freeCameraCheckRoutine);
        _freeCameraCheckRoutine = StartRoutine(WaitForTimeout(camera));
    }

    private IEnumerator WaitForTimeout(OrbitCamera camera)
    {
        // With a timeout of 2 and a touch that ended at 10 s, the loop ends in the first frame at
        // 12 s or later. A newer touch moves that limit.
        while (Clock.GameTime - camera.LastTouchEndTime < _freeCameraTimeout)
            yield return null;
        EndFreeCamera();
    }

    private void EndFreeCamera()
    {
        if (_cameraConfig == null || Camera is not { } camera)
            return;
        camera.LoadConfig(_cameraConfig);
        camera.DisableControl();
        // On an inactive panel only the camera is restored, and no delay is started.
        if (IsActiveAndEnabled)
            DisplayButtonsDelayed();
    }

    private void DisplayButtonsDelayed()
    {
        // Restarts the delay, so repeated calls don't leave several routines that show the
        // buttons.
        Stop(ref _buttonsDisplayRoutine);
        _buttonsDisplayRoutine = StartRoutine(Wait());

        IEnumerator Wait()
        {
            yield return new WaitSeconds(_buttonsDisplayDelay);
            DisplayButtons(true);
        }
    }
}
