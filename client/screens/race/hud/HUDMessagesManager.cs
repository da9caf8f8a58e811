using static Sequencer;

namespace Zorvik.Kivo.Race.UI;

/// <summary>Shows messages during a race, for example about penalties and DRS.</summary>
public sealed class HUDMessagesManager : Component
{
    private const string LogTag = nameof(HUDMessagesManager);

    /// <summary>Seconds of pushing against a barrier after which a hint is shown.</summary>
    private const float StuckTime = 3f;

    [Authored]
    internal HUDMessagesData _messageData = null!;

    [Authored]
    internal HUDMessageItem _messageItemModel = null!;

    [Authored]
    internal VerticalLayout _messageItemRoot = null!;

    /// <summary>In seconds.</summary>
    [Authored]
    internal float _baseMessageDisplayDuration = 3f;

    private readonly Dictionary<HUDMessageType, HUDMessageConfig> _configs = [];
    private readonly Dictionary<HUDMessageType, HUDMessageItem> _messages = [];
    private IKivoRaceMode? _raceMode;
    private Sequencer? _sequencer;
    private SafetyRating? _rating;
    private UIKivoSpecialCommand? _command;
    private TouchController? _controls;
    private DuelRaceMode? _duel;
    private HUDMessageType? _lastRivalMessage;
    private float _stuckFor;

    /// <summary>Shows a message. If a message of this type is already shown, extends its time and returns null.</summary>
    public HUDMessageItem? ShowMessage(HUDMessageType type)
    {
        if (_messages.TryGetValue(type, out HUDMessageItem? shown))
        {
            shown.SetTimeToLive(_baseMessageDisplayDuration);
            return null;
        }
        if (!_configs.TryGetValue(type, out HUDMessageConfig? config))
            return null;
        HUDMessageItem item = Clone(_messageItemModel, _messageItemRoot.Transform);
        item.Transform.SiblingIndex = 0;
        item.SetMessage(config, _baseMessageDisplayDuration);
        item.SceneObject.SetActive(true);
        item.DestroyEventHandler += OnMessageDestroyed;
        _messages[type] = item;
        return item;
    }

    public void HideMessage(HUDMessageType type) => _messages.GetValueOrDefault(type)?.SlideOut();

    public void DisplayCornerCutPenaltyMessage() => ShowMessage(HUDMessageType.CornerCut);

    public void DisplayWrongWayPenaltyMessage() => ShowMessage(HUDMessageType.WrongWay);

    public void DisplayCollisionPenaltyMessage() => ShowMessage(HUDMessageType.Contact);

    public void DisplayDRSEnabledMessage() => ShowMessage(HUDMessageType.DRSEnabled);

    public void DisplaySpeedTrapMessage() => ShowMessage(HUDMessageType.SpeedTrap);

    public void HandleRacePenaltyEvent(SafetyRating sender, RacePenaltyType type, float racePenalty, float totalRacePenalty)
    {
        switch (type)
        {
            case RacePenaltyType.OpponentLightCollision
            or RacePenaltyType.OpponentHardCollision
            or RacePenaltyType.RivalHardCollision
            or RacePenaltyType.WallLightCollision
            or RacePenaltyType.WallHardCollision:
                if (racePenalty != 0f)
                    DisplayCollisionPenaltyMessage();
                break;
            case RacePenaltyType.WrongWayInitialPenalty or RacePenaltyType.WrongWayPenaltyPer100m:
                DisplayWrongWayPenaltyMessage();
                break;
            case RacePenaltyType.HardShortcut:
                DisplayCornerCutPenaltyMessage();
                break;
        }
    }

    protected override void OnWake()
    {
        foreach (HUDMessageConfig config in _messageData.MessagesConfigs)
            if (!_configs.TryAdd(config.Type, config))
                Logger.LogWarning(LogTag, $"Config dictionnary already contains key {config.Type}");
        _messageItemModel.SceneObject.SetActive(false);
        if (GameManager.TryGetInstance is not { } game)
            return;
        game.GameModeStarted += OnGameModeStarted;
        game.GameModeStopped += OnGameModeStopped;
        if (game.CurrentGameMode is IKivoRaceMode { CurrentState: IGameMode.State.Active } race)
            OnGameModeStarted(race);
    }

    /// <summary>Detects whether the car is stuck. Only needed in duels, because other races put the car back on the track automatically.</summary>
    protected override void OnFrame()
    {
        if (_duel is null or { IsOnboardingRace: true })
            return;
        bool isStuck =
            _duel.MainRacer?.Actor is { HasDynamics: true, Dynamics: { HasBrokenPart: false, BackOnTrackContext.IsPushing: true } };
        // Decrease the time instead of resetting it, because the car may bounce off for a moment.
        _stuckFor = Math.Clamp(_stuckFor + (isStuck ? Clock.FrameTime : -Clock.FrameTime), 0f, StuckTime);
        if (_stuckFor == StuckTime)
            ShowMessage(HUDMessageType.Stuck);
    }

    protected override void OnDestroy()
    {
        CleanQueue();
        UnsubscribeFromRace();
        if (_sequencer != null)
            _sequencer.SequenceChanged -= OnSequenceChanged;
        if (GameManager.TryGetInstance is { } game)
        {
            game.GameModeStarted -= OnGameModeStarted;
            game.GameModeStopped -= OnGameModeStopped;
        }
        _raceMode = null;
        _sequencer = null;
    }

    private void OnGameModeStarted(IGameMode mode)
    {
        if (mode is not IKivoRaceMode race)
            return;
        _raceMode = race;
        _sequencer = race.Sequencer;
        if (_sequencer is not null)
            _sequencer.SequenceChanged += OnSequenceChanged;
    }

    private void OnGameModeStopped(IGameMode mode)
    {
        if (mode is not IRaceMode)
            return;
        if (_sequencer != null)
            _sequencer.SequenceChanged -= OnSequenceChanged;
        _raceMode = null;
        _sequencer = null;
    }

    private void OnSequenceChanged(ISequence sequence, SequenceEventType type)
    {
        if (sequence is IIntroSequence)
        {
            ListenToDisplay();
            if (type == SequenceEventType.Started)
                ListenToControls();
        }
        else if (sequence is IRunSequence)
            ListenToRating();
        else if (sequence is IResetSequence)
            DestroyMessages();
        else if (sequence is IFinishSequence)
            UnsubscribeFromRace();
    }

    private void ListenToDisplay()
    {
        if (_raceMode is null)
            Logger.LogError(LogTag, "Not in race");
        else if (_raceMode.IsFinished)
            return;
        else if (_raceMode.MainRacer?.View?.RaceHud?.SpecializedHud is UIKivoHUD { SpecialCommand: { } command })
        {
            _command = command;
            command.DRSReadyEvent += DisplayDRSEnabledMessage;
        }
        else
            Logger.LogError(LogTag, "HUD not found");
    }

    /// <summary>Shows a message if the player shifts gears manually, and whenever this changes.</summary>
    private void ListenToControls()
    {
        _controls = _raceMode?.MainRacer?.TouchController;
        if (_controls == null)
            return;
        _controls.GearBoxModeChanged += ShowGears;
        if (_controls.IsShiftedManually)
            ShowGears();
    }

    private void ShowGears()
    {
        HUDMessageType now = HUDMessageType.ManualGears;
        HUDMessageType before = HUDMessageType.AutomaticGears;
        if (!_controls!.IsShiftedManually)
            (now, before) = (before, now);
        HideMessage(before);
        ShowMessage(now);
    }

    private void ListenToRating()
    {
        _rating = _raceMode?.MainRacer?.GetBehaviourAnalyzer<SafetyRating>();
        if (_rating is not null)
            _rating.RacePenaltyEventHandler += HandleRacePenaltyEvent;
        _duel = _raceMode as DuelRaceMode;
        if (_duel is null)
            return;
        _duel.DuelResultsUpdated += ShowRivalMessage;
        ShowRivalMessage();
    }

    /// <summary>Shows a message when the rival has left, is out or has lost the connection. Their car may keep driving.</summary>
    private void ShowRivalMessage()
    {
        HUDMessageType? news = _duel switch
        {
            { IsRivalOut: true } => HUDMessageType.RivalOut,
            { IsRivalDisconnected: true } => HUDMessageType.RivalDisconnected,
            { CannotLose: true } => HUDMessageType.RivalLeft,
            _ => null,
        };
        if (news is not { } type || type == _lastRivalMessage)
            return;
        _lastRivalMessage = type;
        ShowMessage(type);
    }

    private void UnsubscribeFromRace()
    {
        if (_rating is not null)
            _rating.RacePenaltyEventHandler -= HandleRacePenaltyEvent;
        if (_command != null)
            _command.DRSReadyEvent -= DisplayDRSEnabledMessage;
        if (_controls != null)
            _controls.GearBoxModeChanged -= ShowGears;
        if (_duel is not null)
            _duel.DuelResultsUpdated -= ShowRivalMessage;
        _rating = null;
        _command = null;
        _controls = null;
        _duel = null;
        _lastRivalMessage = null;
    }

    private void OnMessageDestroyed(HUDMessageItem item)
    {
        item.DestroyEventHandler -= OnMessageDestroyed;
        _messages.Remove(item.MessageType);
    }

    private void DestroyMessages()
    {
        CleanQueue();
        Transform root = _messageItemRoot.Transform;
        for (int i = root.ChildCount - 1; i >= 0; i--)
            if (root.GetChild(i) != _messageItemModel.Transform)
                Destroy(root.GetChild(i).SceneObject);
    }

    private void CleanQueue()
    {
        foreach (HUDMessageItem item in _messages.Values)
            item.DestroyEventHandler -= OnMessageDestroyed;
        _messages.Clear();
    }
}
