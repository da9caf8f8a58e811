using Zorvik.Race;
using Zorvik.Vehicle;

namespace Zorvik.Inputs;

// Collects the events of the car and the race since the last frame. The car reuses its event objects, so the values are copied.
public sealed partial class CarVibrationController
{
    private readonly record struct Contact(PositionType Side, bool IsOpponent, float Speed, string Material);

    private Contact? _impact;
    private Contact? _scrape;
    private GearBoxState? _shift;
    private bool _scrapeEnded;
    private bool _hasStepped;
    private bool _hasRolled;
    private float _landing;
    private float _rollingSpeed;

    protected override void OnEnable()
    {
        if (GameManager.TryGetInstance is not { } game)
            return;
        game.GamePausedEvent += OnGamePaused;
        game.GameModeStarted += OnGameModeStarted;
        game.GameModeStopped += OnGameModeStopped;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        if (GameManager.TryGetInstance is not { } game)
            return;
        game.GamePausedEvent -= OnGamePaused;
        game.GameModeStarted -= OnGameModeStarted;
        game.GameModeStopped -= OnGameModeStopped;
    }

    protected override void OnPhysicsStep() => _hasStepped = true;

    private void OnGameModeStarted(IGameMode gameMode)
    {
        if (Rewind.TryGetInstance is { } rewind)
            rewind.RewindStartEndEvent += RewindStartEndEvent;
        if (gameMode is not IRaceMode { Sequencer: { } sequencer })
            return;
        if (_introSequence is null && sequencer.PeekSequence is IIntroSequence intro)
            Follow(intro);
        sequencer.SequenceChanged += OnSequenceChanged;
    }

    private void OnGameModeStopped(IGameMode gameMode)
    {
        _introSequence = null;
        if (Rewind.TryGetInstance is { } rewind)
            rewind.RewindStartEndEvent -= RewindStartEndEvent;
        if (gameMode is IRaceMode { Sequencer: { } sequencer })
            sequencer.SequenceChanged -= OnSequenceChanged;
    }

    private void OnSequenceChanged(ISequence sequence, Sequencer.SequenceEventType eventType)
    {
        if (eventType == Sequencer.SequenceEventType.Started)
        {
            _introSequence = null;
            if (sequence is IIntroSequence { IsInReplay: false } intro)
                Follow(intro);
            else if (sequence is IFinishSequence or IResetSequence)
                KillAllVibrations();
        }
        else if (eventType == Sequencer.SequenceEventType.Stopped && sequence is IRunSequence)
            KillAllVibrations();
    }

    private void Follow(IIntroSequence intro)
    {
        _introSequence = intro;
        _introCountDown = (int)intro.CurrentCountDownValue;
    }

    private void RewindStartEndEvent(bool rewindStart, int rewindsLeft, bool rewindConsumed)
    {
        if (rewindStart)
            KillAllVibrations();
    }

    private void OnEffect(object? sender, BaseEventArgs effect)
    {
        switch (effect)
        {
            case CollisionEventArgs collision:
                RecordCollision(collision);
                break;
            case GearBoxEventArgs { HasStateChanged: true } gearBox:
                _shift = gearBox.State;
                break;
            case AxleEventArgs axle:
                _hasRolled = true;
                _rollingSpeed = MathF.Abs(axle.LongitudinalVelocityInKmph) + MathF.Abs(axle.LateralVelocityInKmph);
                if (axle is { HasLandingStateChanged: true, LandingState: true })
                    _landing = MathF.Max(_landing, axle.LandingVelocityInKmph);
                break;
        }
    }

    private void RecordCollision(CollisionEventArgs collision)
    {
        PositionType side = collision.LocalPosition.X > 0f ? PositionType.Right : PositionType.Left;
        if (collision.CollisionType == CollisionType.Exit)
            _scrapeEnded = true;
        else if (collision.CollisionType == CollisionType.Friction)
        {
            _scrape = new Contact(
                side,
                collision.IsCollidingOpponent,
                MathF.Abs(collision.TangentialVelocityInKmph),
                collision.MaterialName
            );
            _scrapeEnded = false;
        }
        else if (collision.CollisionType == CollisionType.Impact && collision.NormalVelocityInKmph >= (_impact?.Speed ?? 0f))
            _impact = new Contact(side, collision.IsCollidingOpponent, collision.NormalVelocityInKmph, collision.MaterialName);
    }

    /// <summary>Clears the collected events, except for a gear change, whose vibration may still start later.</summary>
    private void ClearEffects()
    {
        _impact = null;
        _scrape = null;
        _scrapeEnded = false;
        _hasStepped = false;
        _hasRolled = false;
        _landing = 0f;
    }
}
