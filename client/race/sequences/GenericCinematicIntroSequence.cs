/*
 * Runs the intro cinematic from camera setup to the hand-over to the first-time sequence.
 * Initialize has to come before StartSequence: it creates the camera, locks the cars and blocks
 * the racers' input. The cinematic ends through Finish, which is reached from the end of the
 * camera animation, from the fade of a skip, or directly if there is no camera. The state decides
 * whether Finish also starts the next sequence or leaves that to Skip, while a flag makes sure
 * that a cinematic finishes once. StopSequence cleans up even if the cinematic was still playing.
 */
using System.Collections;
using Vehicle;
using Zorvik.Racing.Rendering;

/// <summary>Plays a cinematic that shows the starting grid before the race. The player may skip it.</summary>
public class GenericCinematicIntroSequence<TMode, TSettings> : GenericRaceModeSequence<TMode, TSettings>, ICinematicIntroSequence
    where TMode : IRaceMode
    where TSettings : IRaceModeSettings
{
    public enum State
    {
        /// <summary>
        /// No skip has been requested; the next sequence follows as soon as the cinematic ends.
        /// </summary>
        Running = 0,
        /// <summary>
        /// The cinematic fades out, but the next sequence is held back until Skip is called.
        /// </summary>
        PreSkipped = 1,
        /// <summary>
        /// Nothing holds the next sequence back any more. StopSequence also sets this state, so
        /// that a late button routine gives up.
        /// </summary>
        Skipped = 2,
    }

    /// <summary>Seconds of the fade when the cinematic is skipped.</summary>
    private const float SkipFade = 1f;

    [Authored]
    internal CinematicSkipButton? _skipButtonTemplate;

    /// <summary>Seconds.</summary>
    [Authored]
    internal float _buttonShowDelay = 2f;

    private CinematicSkipButton? _skipButton;
    /// <summary>
    /// The ghost distances from before the cinematic; null means that there is nothing to restore.
    /// </summary>
    private (float Near, float Far)? _ghostDistances;
    private State _state = State.Running;
    private bool _skipButtonEnable = true;
    /// <summary>
    /// True outside a cinematic, which makes Finish do nothing until Initialize has cleared it.
    /// </summary>
    private bool _isCinematicOver = true;
    private Listeners<Action<CinematicSkipButton?>> _buttonCreatedEvent;

    public event Action<CinematicSkipButton?> ButtonCreated
    {
        add => _buttonCreatedEvent.Add(value);
        remove => _buttonCreatedEvent.Remove(value);
    }

    public override RaceModeSequence SequenceType => RaceModeSequence.CinematicIntro;
    public CinematicSkipButton? SkipButton => _skipButton.Alive;

    /// <summary>The camera of the cinematic; null once it has ended.</summary>
    public IntroCamera? IntroCamera { get; private set; }

    public bool SkipButtonEnable
    {
        get => _skipButtonEnable;
        set
        {
            // Before the button exists the value is only stored. CreateButtonRoutine reads it
            // once, when the delay is over, and creates no button if it is false.
            _skipButtonEnable = value;
            if (SkipButton is not { } button)
                return;
            if (value)
                ShowSkipButton();
            else
                button.Hide();
        }
    }

    public virtual void Initialize(IntroCamera? introCameraTemplate, Actor? playerVehicle, bool playMusic)
    {
        _state = State.Running;
        _isCinematicOver = false;
        if (playMusic)
            RaceMode!.PlayStartLineMusic();
        if (introCameraTemplate != null)
        {
            // The camera moves with the player's car unless its template is placed relative to the
            // level or there is no car; then it hangs from the race mode.
            Transform parent =
                introCameraTemplate.RelativePosition == IntroCamera.CameraRelativePosition.Level || playerVehicle is null
                    ? RaceMode!.Transform
                    : playerVehicle.Transform;
            IntroCamera = Clone(introCameraTemplate, parent);
            IntroCamera.SceneObject.SetActive(true);
            CameraManager.TryGetInstance?.PushCamera(
                IntroCamera.GetComponentInChildren<Camera>(includeInactive: true),
                CameraTransition.Cut
            );
            IntroCamera.OnAnimationFinished += Finish;
        }
        VehicleManager.Instance.TryLockMotion(true);
        // Distances are saved only if none are held. Otherwise a second Initialize would save the
        // cinematic's own 1 and 2 as the values to restore.
        if (_ghostDistances is null && GhostRenderManager.TryGetInstance is { } ghosts)
        {
            // Show even the ghosts near the player's car during the cinematic.
            _ghostDistances = (ghosts.NearInvisibleDistance, ghosts.FarOpaqueDistance);
            ShowGhosts(1f, 2f);
        }
        foreach (Racer racer in RaceMode!.Racers)
            BlockInput(racer);
    }

    public override void StartSequence()
    {
        base.StartSequence();
        // PreSkip or Skip may have been called since Initialize, and then no button is needed.
        if (_state == State.Running)
            StartRoutine(CreateButtonRoutine(_buttonShowDelay));
        VehicleManager.Instance.OnStartIntroSequence();
        RaceMode!.IsInCinematic = true;
        // Without a camera there is nothing to wait for.
        if (IntroCamera is null)
            Finish();
    }

    public override void StopSequence()
    {
        if (_ghostDistances is { } distances)
            ShowGhosts(distances.Near, distances.Far);
        _ghostDistances = null;
        if (RaceMode is { } mode)
            mode.IsInCinematic = false;
        VehicleManager.Instance.OnStopIntroSequence();
        RaceMode?.PlayOwnMusic();
        // The player may leave the race during the cinematic.
        EndCinematic();
        _state = State.Skipped;
        base.StopSequence();
    }

    /// <summary>Ends the cinematic. The next sequence waits for <see cref="Skip"/>.</summary>
    public virtual void PreSkip()
    {
        // Only the first request counts, so a repeated call can't start a second fade.
        if (_state != State.Running)
            return;
        _state = State.PreSkipped;
        FadeCinematic();
    }

    public virtual void Skip()
    {
        // While running, Skip starts the fade and Finish moves on at its end. After PreSkip, it
        // moves on at once if the cinematic is over. A second call finds Skipped and does nothing,
        // so a double click starts the next sequence only once.
        State before = _state;
        _state = State.Skipped;
        if (before == State.Running)
            FadeCinematic();
        // If the fade is still running, the next sequence starts at its end.
        else if (before == State.PreSkipped && _isCinematicOver)
            StartNextSequence();
    }

    public virtual void HideSkipButton() => SkipButton?.Hide();

    public virtual void ShowSkipButton() => SkipButton?.Show();

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _buttonCreatedEvent = default;
        IntroCamera = null;
        _skipButton = null;
    }

    private IEnumerator CreateButtonRoutine(float delay)
    {
        for (float time = 0f; time < delay; time += Clock.FrameTime)
            yield return null;
        // The cinematic may have been skipped or stopped during the delay. In that case neither
        // the button nor its event follows.
        if (_state != State.Running)
            yield break;
        if (_skipButtonEnable && _skipButtonTemplate != null)
        {
            _skipButton = Clone(_skipButtonTemplate, Transform);
            ShowSkipButton();
            _skipButton.Button.Clicked.AddListener(Skip);
        }
        // Listeners are called with null if the button is disabled or has no template.
        _buttonCreatedEvent.Alive?.Invoke(SkipButton);
    }

    private void DestroySkipButton()
    {
        if (SkipButton is not { } button)
            return;
        button.Hide();
        button.Button.Clicked.RemoveListener(Skip);
        Destroy(button.SceneObject);
        _skipButton = null;
    }

    private void FadeCinematic() => FadeManager.TryCrossFade(Color.Black, SkipFade, 0f, _ => Finish(), null);

    private void Finish()
    {
        // During the fade, the cinematic may have ended or the player may have left the race.
        if (_isCinematicOver || RaceMode is not { IsActiveAndEnabled: true })
            return;
        EndCinematic();
        // The blocks are released before the next sequence starts. After PreSkip this happens too,
        // although the sequence itself still waits for Skip.
        foreach (Racer racer in RaceMode.Racers)
            UnblockInput(racer);
        RaceMode.EnableUIRace(true);
        if (_state != State.PreSkipped)
            StartNextSequence();
    }

    /// <summary>
    /// May run twice for one cinematic, from Finish and again from StopSequence. The second run
    /// finds neither button nor camera, so the camera isn't popped twice.
    /// </summary>
    private void EndCinematic()
    {
        _isCinematicOver = true;
        DestroySkipButton();
        if (IntroCamera is { } film && film != null)
        {
            // Unsubscribed before the camera is destroyed, so its animation can't call Finish any
            // more.
            film.OnAnimationFinished -= Finish;
            // When the game exits, the camera manager may already be inactive.
            if (CameraManager.TryGetInstance is { TopCamera: not null } cameras)
                cameras.PopCamera(CameraTransition.Cut);
            Destroy(film.SceneObject);
        }
        IntroCamera = null;
    }

    private void StartNextSequence()
    {
        // This sequence removes itself first, so that the first-time sequence doesn't start on top
        // of it.
        SelfPopSequence();
        RaceMode!.StartFirstTimeSequence();
    }

    private static void ShowGhosts(float near, float far)
    {
        if (GhostRenderManager.TryGetInstance is not { } ghosts)
            return;
        // Both distances are set before the ghosts restart, so that they reappear with the new
        // values.
        ghosts.NearInvisibleDistance = near;
        ghosts.FarOpaqueDistance = far;
        ghosts.RestartAndShowGhosts();
    }

    private void BlockInput(Racer racer)
    {
        // The engine is blocked only for touch controllers without manual acceleration. Racers who
        // control the throttle themselves, or have no touch controller, may rev during the
        // cinematic.
        if (racer.TouchController is { HasManualAcceleration: false })
            racer.AddPreventerInputEngine(this);
        racer.AddPreventerInputBrake(this);
        racer.AddPreventerInputGearBox(this);
        racer.AddPreventerInputSteering(this);
        racer.AddPreventerInputCamera(this);
        if (racer.View?.RaceHud is not { } display)
            return;
        display.Hide();
        display.SpecializedHud?.Hide();
    }

    private void UnblockInput(Racer racer)
    {
        if (racer.Actor is { } car)
            car.ForceInactive = false;
        racer.RemovePreventerInputEngine(this);
        racer.RemovePreventerInputBrake(this);
        racer.RemovePreventerInputGearBox(this);
        racer.RemovePreventerInputSteering(this);
        racer.RemovePreventerInputCamera(this);
        if (racer.View is not { } view)
            return;
        view.RaceHud?.Show();
        view.RaceHud?.SpecializedHud?.Show();
        view.RacingCamera?.ResetCamera(false);
        view.RacingCamera?.ForceUpdate();
    }
}
