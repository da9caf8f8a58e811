/*
 * Switches the orbit camera to a separate configuration during a long press and restores the
 * previous one after a timeout. Init has to supply the panel through which the camera is found,
 * and Enable has to be called before presses count. The first OnLongPress starts a routine that
 * compares the clock with the end of the last touch, and OnLongPressEnd sets that time. The
 * session ends either when this routine times out, which restores the configuration, or through
 * Disable, which doesn't.
 */
using System.Collections;
using Zorvik.Common.Camera;

namespace Zorvik.Kivo.Customization.UI;

/// <summary>Lets the player rotate the camera around the car by dragging. Some time after the drag ends, the camera moves back.</summary>
public sealed class CustoFreeCameraManager : Component
{
    /// <summary>End time of a touch that hasn't ended yet.</summary>
    private const float NoTime = float.MaxValue;

    [Authored]
    internal OrbitCameraConfig _longPressCameraConfig = null!;

    /// <summary>Time from the end of a touch until the camera returns, in seconds.</summary>
    [Authored]
    internal float _freeCameraTimeout = 2f;

    /// <summary>
    /// Not null only while a timeout is pending. Disable uses this to decide whether it has to
    /// raise FreeCameraEnded.
    /// </summary>
    private Routine? _freeCameraCheckRoutine;
    private CustoPanelPreviewer? _parentPanel;
    private OrbitCameraConfig? _previousCameraConfig;
    private bool _freeCameraDetectionEnabled;
    private bool _isInFreeCamera;
    private float _lastTouchEndTime = NoTime;
    private Listeners<Action> _freeCameraStarted;
    private Listeners<Action> _freeCameraEnded;

    public event Action FreeCameraStarted
    {
        add => _freeCameraStarted.Add(value);
        remove => _freeCameraStarted.Remove(value);
    }

    public event Action FreeCameraEnded
    {
        add => _freeCameraEnded.Add(value);
        remove => _freeCameraEnded.Remove(value);
    }

    public void Init(CustoPanelPreviewer custoPanel) => _parentPanel = custoPanel;

    public void Enable() => _freeCameraDetectionEnabled = true;

    /// <summary>Ends the free camera. Doesn't move the camera back, because the next panel has its own camera position.</summary>
    public void Disable()
    {
        if (_parentPanel == null)
            return;
        _freeCameraDetectionEnabled = false;
        _isInFreeCamera = false;
        if (_freeCameraCheckRoutine is null)
            return;
        _freeCameraCheckRoutine.Stop();
        _freeCameraCheckRoutine = null;
        _freeCameraEnded.Alive?.Invoke();
    }

    public void OnLongPress()
    {
        if (!_freeCameraDetectionEnabled)
            return;
        // Suspends the timeout while the player is touching, including when a new press begins
        // before the camera has returned.
        _lastTouchEndTime = NoTime;
        if (_isInFreeCamera)
        {
            // Later calls mustn't reach StartFreeCamera, which would save the long-press
            // configuration as the previous one and start a second routine.
            UpdateOrbitCameraControls();
            return;
        }
        _isInFreeCamera = true;
        StartFreeCamera();
        _freeCameraStarted.Alive?.Invoke();
    }

    public void OnLongPressEnd() => _lastTouchEndTime = Clock.GameTime;

    protected override void OnDestroy()
    {
        _parentPanel = null;
        _previousCameraConfig = null;
        base.OnDestroy();
    }

    private void StartFreeCamera()
    {
        if (GetOrbitCamera() is not { } camera)
            return;
        // Has to be read before ApplyConfig replaces it, since EndFreeCamera loads it again.
        _previousCameraConfig = camera.CameraConfig;
        camera.ApplyConfig(_longPressCameraConfig);
        UpdateOrbitCameraControls();
        _freeCameraCheckRoutine = StartRoutine(WaitForTimeout());
    }

    private IEnumerator WaitForTimeout()
    {
        // During a touch, the difference from NoTime is hugely negative, so the loop continues.
        // After a release at 10 s with a timeout of 2 s, it ends once the clock reaches 12 s.
        while (Clock.GameTime - _lastTouchEndTime < _freeCameraTimeout)
            yield return null;
        EndFreeCamera();
        // Cleared before the event, so that a handler calling Disable doesn't raise the event
        // again.
        _freeCameraCheckRoutine = null;
        _freeCameraEnded.Alive?.Invoke();
    }

    private void EndFreeCamera()
    {
        if (_previousCameraConfig is { } before)
            GetOrbitCamera()?.LoadConfig(before);
        _isInFreeCamera = false;
    }

    private void UpdateOrbitCameraControls()
    {
        GetOrbitCamera()?.EnableControl();
        GetOrbitCamera()?.Unlock();
    }

    private OrbitCamera? GetOrbitCamera() => _parentPanel.Alive?.ParentMenu?.CarCamera;
}
