using Zorvik.UI;

// Handles rewinds during the race.
public abstract partial class IRaceMode
{
    private void OnRewindStarted(bool started, int rewindsLeft, bool rewindConsumed)
    {
        if (!started)
            return;
        EnableUIRace(false);
        if (_cameraRewind != null && MainRacer?.Actor is { } car)
        {
            _cameraRewind.Transform.SetParent(car.Transform, keepWorldPlace: false);
            CameraManager.TryGetInstance?.PushCamera(_cameraRewind, CameraTransition.Cut);
        }
        UIResumeLogic.ResumeLogicStartedEvent += OnResumeLogicStarted;
    }

    private void OnResumeLogicStarted(bool started)
    {
        if (started)
        {
            VehicleManager.Instance.OnRewindEnding();
            return;
        }
        UIResumeLogic.ResumeLogicStartedEvent -= OnResumeLogicStarted;
        if (_cameraRewind != null)
            CameraManager.TryGetInstance?.PopCamera(CameraTransition.Interpolation_UpdateBoth, _rewindTransitionDuration);
        VehicleManager.Instance.OnRewindEnded();
        EnableUIRace(true);
    }
}
