using System.Collections;
using Zorvik.Common;
using Zorvik.Graphics;
using Zorvik.Inputs;
using Zorvik.Rendering;
using Zorvik.UI;
using Zorvik.Vehicle;

namespace Zorvik.Race;

// Moves through the recorded race, from opening the panel until the race resumes.
public sealed partial class Rewind
{
    private const int SpeedSamples = 10;

    /// <summary>Seconds until the race is back at full speed.</summary>
    private const float ResumeSeconds = 0.1f;

    private readonly ValueLowPassFilter _rewindCoefficientVelocityFilter = new(SpeedSamples, 1f);
    private float _previousRewindCoefficient;
    private bool _isCancellingRewind;

    /// <summary>Whether the keys must be released before they move the rewind again. They were held while they had no effect.</summary>
    private bool _mustReleaseKeys;

    private Routine? _rewindRoutine;
    private UIResumeLogic? _resumeLogic;

    /// <summary>Speed and direction of everything that is animated: 1, except during a rewind.</summary>
    public float AnimationSpeed
    {
        get;
        private set
        {
            field = value;
            if (GraphicsManager.TryGetInstance is QuorGraphicsManager graphics)
                graphics.AnimationSpeedCoefficient = value;
        }
    } = 1f;

    private static VehicleManager Cars => VehicleManager.Instance;
    private bool IsMovingFast => _rewindRoutine is { IsDone: false };

    public void StartRewind()
    {
        if (IsActive || !CanRewind)
            return;
        IsActive = true;
        Cars.OnRewindStarted();
        StartRoutine(Open());
    }

    /// <summary>Resumes the race from the chosen moment, once the rewind is paid for.</summary>
    public void EndRewind()
    {
        if (!IsUnlocked || !IsRewinding || _isCancellingRewind)
            return;
        TrySpendRewind(() =>
        {
            _rewindConsumed = true;
            ResumeGame(hasCountdown: true);
        });
    }

    /// <summary>
    /// Returns to the moment at which the rewind began. Does nothing during a payment, because the player would lose the paid rewind.
    /// </summary>
    public void CancelRewind()
    {
        if (!IsRewinding || _isCancellingRewind || _isPaying)
            return;
        _isCancellingRewind = true;
        StopMovingFast();
        StartRoutine(Cancel());
    }

    public void FastRewind()
    {
        if (Cars.IsRewinding && Cars.RewindCoefficient > 0f)
            MoveFast(-_fastRewindIncrement);
    }

    public void FastForward()
    {
        if (Cars.IsRewinding && Cars.RewindCoefficient < 1f)
            MoveFast(_fastRewindIncrement);
    }

    public void GoTo(float value)
    {
        if (!Cars.IsRewinding)
            return;
        StopMovingFast();
        Cars.RewindCoefficient = value;
    }

    protected override void OnFrame()
    {
        if (Cars.IsRewinding)
        {
            if (!DisableInput)
                UpdateFromKeys();
            if (!IsMovingFast)
                UpdateLock();
            CountRewinds();
            MeasureSpeed();
        }
        else if (AnimationSpeed != 1f)
        {
            _rewindCoefficientVelocityFilter.Clear(1f);
            AnimationSpeed = 1f;
        }
    }

    private IEnumerator Open()
    {
        IsUnlocked = false;
        if (!_rewindUIContainer!.ContainedMenuEnabled)
            _rewindUIContainer.LoadMenu();
        while (_rewindUIContainer is { ContainedMenu: null, ContainedMenuEnabled: true })
            yield return null;
        if (_rewindUIContainer?.ContainedMenu is null || _isRaceFinished)
        {
            if (_rewindUIContainer?.ContainedMenuEnabled == true)
                _rewindUIContainer.UnloadMenu(fade: false);
            Cars.OnRewindEnding();
            Cars.OnRewindEnded();
            IsActive = false;
            yield break;
        }
        IsRewinding = true;
        _previousRewindCoefficient = Cars.RewindCoefficient;
        _rewindConsumed = false;
        _rewindStartEndEvent.Alive?.Invoke(true, RewindsLeft, _rewindConsumed);
    }

    private static void OnRewindMenuInstantiated(UIRewind panel) =>
        MenuContextContainer.Instance.MenuContextManager.PushContext(new RewindUIMenuContext(panel, null));

    private void UpdateFromKeys()
    {
        if (ZorvikStandaloneInputModule.Module()?.ActionSet is not { } actions)
            return;
        float pressed = actions.rewindBackward.Value > 0f ? -actions.rewindBackward.Value : actions.rewindForward.Value;
        // The player pays for the moment that was chosen.
        if (_isPaying || _rewindUIContainer?.ContainedMenu is { IsCovered: true })
            _mustReleaseKeys = true;
        else if (pressed == 0f)
            _mustReleaseKeys = false;
        else if (!_mustReleaseKeys)
            Cars.RewindCoefficient = Math.Clamp(Cars.RewindCoefficient + _maxRewindSpeed * pressed * Clock.FrameTime, 0f, 1f);
    }

    private void UpdateLock()
    {
        bool isUnlocked = Cars.RewindCoefficient < UNLOCK_THRESHOLD;
        if (isUnlocked != IsUnlocked && Cars.RewindCoefficient != UNLOCK_THRESHOLD)
            SetUnlocked(isUnlocked);
    }

    private void SetUnlocked(bool isUnlocked)
    {
        IsUnlocked = isUnlocked;
        Utils.InvokeEach(_rewindUnlockedEvent.Alive, handler => handler(isUnlocked));
    }

    private void MeasureSpeed()
    {
        float coefficient = Cars.RewindCoefficient;
        if (Clock.FrameTime > 0f)
            _rewindCoefficientVelocityFilter.AddValue((coefficient - _previousRewindCoefficient) / Clock.FrameTime);
        float min = _rewindCoefficientVelocityFilter.MinValue;
        float max = _rewindCoefficientVelocityFilter.MaxValue;
        AnimationSpeed = MathF.Abs(min) > MathF.Abs(max) ? min : max;
        _previousRewindCoefficient = coefficient;
    }

    private void MoveFast(float shift)
    {
        StopMovingFast();
        SetUnlocked(false);
        _rewindRoutine = StartRoutine(Move());

        IEnumerator Move()
        {
            Utils.InvokeEach(_enableSoundEvent.Alive, static handler => handler(true));
            float start = Cars.RewindCoefficient;
            float end = Math.Clamp(start + shift, 0f, 1f);
            yield return Interpolate(start, end, (end - start) / shift * _fastRewindDuration);
            Utils.InvokeEach(_enableSoundEvent.Alive, static handler => handler(false));
            SetUnlocked(true);
        }
    }

    private void StopMovingFast()
    {
        _rewindRoutine?.Stop();
        _rewindRoutine = null;
    }

    private IEnumerator Cancel()
    {
        float start = Cars.RewindCoefficient;
        if (start <= UNLOCK_THRESHOLD)
            yield return Interpolate(start, 1f, _fastRewindDuration);
        ResumeGame(hasCountdown: true);
    }

    private static IEnumerator Interpolate(float start, float end, float duration)
    {
        float elapsed = 0f;
        while (elapsed < duration)
        {
            yield return null;
            elapsed += Clock.FrameTime;
            Cars.RewindCoefficient = start + (end - start) * Math.Clamp(elapsed / duration, 0f, 1f);
        }
    }

    private void ResumeGame(bool hasCountdown)
    {
        if (!IsRewinding)
            return;
        StopAllRoutines();
        IsRewinding = false;
        _isCancellingRewind = false;
        _rewindRoutine = null;
        DisableInput = true;
        Utils.InvokeEach(_enableSoundEvent.Alive, static handler => handler(false));
        Utils.InvokeEach(_rewindStartEndEvent.Alive, handler => handler(false, RewindsLeft, _rewindConsumed));
        // Don't fade out: the panel would keep the focus, and the rewind key wouldn't work.
        if (_rewindUIContainer?.ContainedMenuEnabled == true)
            _rewindUIContainer.UnloadMenu(fade: false);
        if (_resumeLogic == null && _resumeLogicTemplate != null)
            _resumeLogic = Clone(_resumeLogicTemplate, Transform.Parent);
        UIResumeLogic.ResumeLogicStartedEvent += OnResumeLogicStarted;
        if (_resumeLogic == null)
        {
            UIResumeLogic.SkipCountdown();
            return;
        }
        _resumeLogic.SetInputState(FindInputState());
        if (hasCountdown)
            _resumeLogic.StartCountdown(showSteeringHelper: false);
        else
            _resumeLogic.SkipCountdown(showSteeringHelper: false);
    }

    /// <summary>Returns the touch controls that the player held at this point of the race. The countdown shows them.</summary>
    private UIResumeLogic.InputState FindInputState()
    {
        if (
            _raceMode?.MainRacer
            is not { TouchController: { HasDeviceId: false } controller, Actor: { HasDynamics: true, Dynamics: { } car } }
        )
            return new UIResumeLogic.InputState(false, false, false, 0f);
        bool isManual = controller.HasManualAcceleration;
        return new UIResumeLogic.InputState(
            isManual,
            (car as CarDynamics)?.BrakingControl.PedalPosition > 0f,
            isManual && car.Engine.PedalPosition > 0f,
            TouchDeviceInputManager.GetDeviceRoll()
        );
    }

    private void OnResumeLogicStarted(bool started)
    {
        if (started)
        {
            if (_resumeLogic != null && _raceMode is { IsMultiplayer: false, MainRacer.View.RaceHud: { } hud })
                MenuContextContainer.Instance.MenuContextManager.PushContext(new ResumeUIMenuContext(_resumeLogic, hud.MenuContext));
            return;
        }
        UIResumeLogic.ResumeLogicStartedEvent -= OnResumeLogicStarted;
        if (_resumeLogic != null)
            Destroy(_resumeLogic.SceneObject);
        _resumeLogic = null;
        GameManager.TryGetInstance?.ScaleTime(ResumeSeconds, 0f, 1f);
        IsActive = false;
    }
}
