using static Sequencer;

namespace Zorvik.Kivo.Race.UI;

/// <summary>Shows large digits before a rolling start. In qualifying, they depend on the distance to the line.</summary>
public sealed class RaceCountdownWidget : Component
{
    private const float DigitTime = 2f;
    private const float MetresPerDigit = 50f;
    private const float LastMetres = 100f;

    /// <summary>The labels for the countdown's values, starting with 0.</summary>
    [Authored]
    internal List<Label> _digitSequence = [];

    /// <summary>Scale of a digit by the seconds since it appeared.</summary>
    [Authored]
    internal AnimationCurve _digitFade = new();

    private IRaceMode? _raceMode;
    private Sequencer? _sequencer;
    private IIntroSequence? _introSequence;
    private int _lastDigit;
    private float[] _digitTimes = [];
    private bool _isCounting;

    protected override void OnFirstFrame()
    {
        _digitTimes = new float[_digitSequence.Count];
        Stop();
        if (GameManager.TryGetInstance is not { } game)
            return;
        game.GameModeStarted += OnGameModeStarted;
        game.GameModeStopped += OnGameModeStopped;
        if (game.CurrentGameMode is IRaceMode { CurrentState: IGameMode.State.Active } mode)
            OnGameModeStarted(mode);
    }

    protected override void OnFrame()
    {
        if (GameManager.TryGetInstance?.IsPaused() != false)
            return;
        if (_isCounting)
            Count();
        for (int i = 0; i < _digitTimes.Length; i++)
            if (_digitTimes[i] < DigitTime)
                ScaleDigit(i);
    }

    protected override void OnDestroy()
    {
        if (_sequencer != null)
            _sequencer.SequenceChanged -= OnSequenceChanged;
        _raceMode = null;
        _sequencer = null;
        _introSequence = null;
        if (GameManager.TryGetInstance is not { } game)
            return;
        game.GameModeStarted -= OnGameModeStarted;
        game.GameModeStopped -= OnGameModeStopped;
    }

    /// <summary>Subscribes to the sequences of the race. They don't exist before the game mode has started.</summary>
    private void OnGameModeStarted(IGameMode mode)
    {
        if (mode is not IRaceMode race)
            return;
        _raceMode = race;
        _sequencer = race.Sequencer;
        if (_sequencer is null)
            return;
        _sequencer.SequenceChanged += OnSequenceChanged;
        if (_sequencer.PeekSequence is IIntroSequence intro)
            Begin(intro);
    }

    private void OnGameModeStopped(IGameMode mode)
    {
        if (mode is IRaceMode && _sequencer != null)
            _sequencer.SequenceChanged -= OnSequenceChanged;
        _isCounting = false;
    }

    private void OnSequenceChanged(ISequence sequence, SequenceEventType type)
    {
        if (type != SequenceEventType.Started)
            return;
        if (sequence is IIntroSequence { IsInReplay: false } intro)
            Begin(intro);
        // A menu hides and pauses the digits. If the race starts meanwhile, remove them, or they would appear again when the menu closes.
        else if (sequence is IResetSequence || !IsActiveAndEnabled)
            Stop();
    }

    private void Begin(IIntroSequence intro)
    {
        _introSequence = intro;
        _isCounting = _raceMode!.RollingStartEnabled;
        _lastDigit = intro.CountDown;
    }

    private void Stop()
    {
        _isCounting = false;
        Array.Fill(_digitTimes, DigitTime);
        foreach (Label digit in _digitSequence)
            digit.SceneObject.SetActive(false);
    }

    private void Count()
    {
        int digit = (int)MathF.Ceiling(FindValue());
        if (digit >= _lastDigit)
            return;
        _lastDigit = digit;
        if (digit >= 0 && digit < _digitTimes.Length)
            _digitTimes[digit] = 0f;
        _isCounting = digit >= 1;
    }

    private float FindValue()
    {
        if (_raceMode!.RaceModeData?.SegmentType != SegmentType.Qualifying)
            return _introSequence!.CurrentCountDownValue;
        if (_raceMode.MainRacer?.Actor is not { } car || _raceMode.RaceModeSettings?.VehicleSpawnPoint is not { } line)
            return float.MaxValue;
        // The car is driving away from the line, so it's too early for digits.
        return Vector3.Dot(car.Transform.Forward, line.Forward) < 0f
            ? int.MaxValue
            : (Vector3.Distance(car.Transform.Position, line.Position) - LastMetres) / MetresPerDigit;
    }

    private void ScaleDigit(int index)
    {
        Label digit = _digitSequence[index];
        float size = _digitFade.Evaluate(_digitTimes[index]);
        _digitTimes[index] += Clock.FrameTime;
        digit.SceneObject.SetActive(_digitTimes[index] < DigitTime);
        digit.Transform.LocalScale = new Vector3(size, size, 1f);
        digit.Color = Color.White with { A = size <= 1f ? size : 2f - size };
    }
}
