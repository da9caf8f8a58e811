using Zorvik.Common;

namespace Zorvik.Kivo.Rendering;

/// <summary>Hides the halo around the driver's head in the internal and bumper views.</summary>
public sealed class KivoHaloHider : Component
{
    private const string Halo = "H_Roof";

    private Transform? _haloTransform;
    private Sequencer? _sequencer;
    private RaceModeCameraType _lastCameraChange = RaceModeCameraType.Count;

    public void SetHaloVisibility(bool visible)
    {
        // The car's parts are created after the car.
        if (_haloTransform == null)
            _haloTransform = Transform.FindChildRecursively(Halo, allowIncompleteName: false);
        if (_haloTransform != null)
            _haloTransform.LocalScale = visible ? Vector3.One : Vector3.Zero;
    }

    /// <summary>Shows or hides the halo for the new camera. During the opening cinematic, waits until the cinematic has ended.</summary>
    /// <param name="cameraType">Camera of any local player. Ignored if this car has a view of its own.</param>
    public void OnCameraChanged(RaceModeCameraType cameraType)
    {
        var race = GameManager.TryGetInstance?.CurrentGameMode as IRaceMode;
        if (_sequencer == null)
            _sequencer = race?.Sequencer;
        if (_sequencer == null)
            return;
        foreach (Racer racer in race?.Racers ?? [])
            if (racer is { Actor: { } car, View: { } view } && car.SceneObject == SceneObject)
                cameraType = view.CameraType;
        _lastCameraChange = cameraType;
        if (_sequencer.CurrentSequence is { } current and not ICinematicIntroSequence)
        {
            Show(cameraType);
            return;
        }
        _sequencer.SequenceChanged -= OnSequenceChanged;
        _sequencer.SequenceChanged += OnSequenceChanged;
    }

    protected override void OnEnable() => RacerView.CameraChangedEvent += OnCameraChanged;

    protected override void OnDisable()
    {
        RacerView.CameraChangedEvent -= OnCameraChanged;
        _haloTransform = null;
    }

    protected override void OnDestroy()
    {
        if (_sequencer != null)
            _sequencer.SequenceChanged -= OnSequenceChanged;
        _haloTransform = null;
        _sequencer = null;
    }

    private void OnSequenceChanged(ISequence sequence, Sequencer.SequenceEventType eventType)
    {
        if (eventType != Sequencer.SequenceEventType.Stopped || sequence is IIntroSequence)
            return;
        Show(_lastCameraChange);
        _sequencer!.SequenceChanged -= OnSequenceChanged;
    }

    private void Show(RaceModeCameraType camera) =>
        SetHaloVisibility(camera is not (RaceModeCameraType.Internal or RaceModeCameraType.Bumper));
}
