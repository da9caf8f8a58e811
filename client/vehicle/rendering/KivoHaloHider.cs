using Zorvik.Common;

namespace Zorvik.Kivo.Rendering;

/// <summary>Takes the bar around the driver's head away where it would hide the road from the player: seen from right behind it, or before it.</summary>
public sealed class KivoHaloHider : Component
{
    private const string Halo = "H_Roof";

    private Transform? _haloTransform;
    private Sequencer? _sequencer;
    private RaceModeCameraType _lastCameraChange = RaceModeCameraType.Count;

    public void SetHaloVisibility(bool visible)
    {
        // Parts of a car come after the car itself.
        if (_haloTransform == null) _haloTransform = Transform.FindChildRecursively(Halo, allowIncompleteName: false);
        if (_haloTransform != null) _haloTransform.LocalScale = visible ? Vector3.One : Vector3.Zero;
    }

    /// <summary>A film shows the whole car, whatever the player has chosen for afterwards.</summary>
    /// <param name="cameraType">The camera of any player at this screen. What counts is the view of who drives this car.</param>
    public void OnCameraChanged(RaceModeCameraType cameraType)
    {
        var race = GameManager.TryGetInstance?.CurrentGameMode as IRaceMode;
        if (_sequencer == null) _sequencer = race?.Sequencer;
        if (_sequencer == null) return;
        foreach (Racer racer in race?.Racers ?? [])
            if (racer is { Actor: { } car, View: { } view } && car.SceneObject == SceneObject) cameraType = view.CameraType;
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
        if (_sequencer != null) _sequencer.SequenceChanged -= OnSequenceChanged;
        (_haloTransform, _sequencer) = (null, null);
    }

    private void OnSequenceChanged(ISequence sequence, Sequencer.SequenceEventType eventType)
    {
        if (eventType != Sequencer.SequenceEventType.Stopped || sequence is IIntroSequence) return;
        Show(_lastCameraChange);
        _sequencer!.SequenceChanged -= OnSequenceChanged;
    }

    private void Show(RaceModeCameraType camera) => SetHaloVisibility(camera is not (RaceModeCameraType.Internal or RaceModeCameraType.Bumper));
}
