using Vehicle;
using Zorvik.Kivo.Race;

/// <summary>Writes over the cars of a race who drives them, as long as there are not too many.</summary>
public class RaceARManager : Singleton<RaceARManager>
{
    public const string HOTSPOT_NAME = "H_Cam_Rear";

    [Authored] internal NicknameAR _nicknameTemplate = null!;
    [Authored] internal int _nicknameMaxLetters = 10, _maxNicknames = 4;

    private readonly Comparison<NicknameAR> _nearestAheadFirst, _nearestBehindFirst;
    private IRaceMode? _raceMode;
    private Sequencer? _sequencer;

    public RaceARManager()
    {
        _nearestAheadFirst = static (a, b) => b.RaceRank.CompareTo(a.RaceRank);
        _nearestBehindFirst = static (a, b) => a.RaceRank.CompareTo(b.RaceRank);
    }

    public int NicknameMaxLetters => _nicknameMaxLetters;
    public int MaxNicknames => _maxNicknames;
    public IRaceMode? RaceMode => _raceMode == null ? null : _raceMode;

    /// <summary>Whose full-screen view the labels serve.</summary>
    public Racer? FullScreenRacer { get; private set; }
    public List<IFollowerAR> Followers { get; } = [];
    protected List<NicknameAR> Nicknames { get; } = [];
    protected List<NicknameAR> DisplayedNicknames { get; } = [];
    protected bool AreNicknamesActive { get; private set; }

    /// <summary>The player's choice, also for later races.</summary>
    public void ToggleNicknamesActivation(bool enable)
    {
        AreNicknamesActive = enable;
        if (GameManager.TryGetInstance?.PlayerProfile is { } player) player.SettingsProfile.ShowGhostNames = enable;
        if (enable) ActivateNicknames();
        else DeactivateNicknames();
    }

    public void ActivateNicknames() => Nicknames.ForEach(static label => label.Activate());
    public void DeactivateNicknames() => Nicknames.ForEach(static label => label.Deactivate());
    public bool IsLocalMultiplayer() => RaceMode?.IsLocalMultiplayer == true;
    public bool IsRearViewActive() => FullScreenRacer?.View?.CameraType == RaceModeCameraType.Rear;

    protected virtual void UpdateNickNames()
    {
        if (!AreNicknamesActive) return;
        ChooseNicknames();
        foreach (NicknameAR label in Nicknames)
        {
            bool isShown = DisplayedNicknames.Contains(label);
            if (isShown && label.FadeState == IOpponentAR.State.Disabled) label.FadeIn(-1f);
            else if (!isShown && label.FadeState == IOpponentAR.State.Enabled) label.FadeOut(-1f);
        }
    }

    /// <summary>Whoever may be named at all.</summary>
    protected virtual bool CanBeShown(NicknameAR label) => label.IsInDisplayZone();

    protected virtual NicknameAR InstantiateNicknameTemplate(Racer racer) => Clone(_nicknameTemplate);

    protected virtual void InstantiateFollowers()
    {
    }

    protected void InstantiateNicknames()
    {
        DestroyNicknames();
        foreach (Racer racer in RaceMode?.Racers ?? [])
        {
            if (racer == FullScreenRacer || racer.Actor is not { } car || car.Transform.FindChildRecursively(HOTSPOT_NAME, false) is not { } place) continue;
            NicknameAR label = InstantiateNicknameTemplate(racer);
            label.Transform.SetParent(place, keepWorldPlace: false);
            label.SceneObject.SetActive(true);
            label.Init(null, car, racer.Pilot);
            label.Deactivate();
            Nicknames.Add(label);
        }
    }

    protected void DestroyNicknames()
    {
        foreach (NicknameAR label in Nicknames)
            if (label != null) Destroy(label.SceneObject);
        Nicknames.Clear();
        DisplayedNicknames.Clear();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (GameManager.TryGetInstance is not { } game) return;
        game.GameModeStarted += OnGameModeStarted;
        game.GameModeStopped += OnGameModeStopped;
        if (game.CurrentGameMode is IRaceMode { CurrentState: IGameMode.State.Active } race) OnGameModeStarted(race);
    }

    protected override void OnDisable()
    {
        Unregister();
        if (GameManager.TryGetInstance is { } game)
        {
            game.GameModeStarted -= OnGameModeStarted;
            game.GameModeStopped -= OnGameModeStopped;
        }
        base.OnDisable();
    }

    protected override void OnFrame() => UpdateNickNames();

    protected virtual void OnGameModeStarted(IGameMode mode)
    {
        if (mode is not IRaceMode race || _raceMode != null) return;
        _raceMode = race;
        race.RaceStartedEvent += OnRaceStarted;
        race.RaceFinishedEvent += OnRaceFinished;
        _sequencer = race.Sequencer;
        if (_sequencer is null) return;
        _sequencer.SequenceChanged += OnSequenceChanged;
        if (_sequencer.PeekSequence is IIntroSequence) MakeLabels(race.MainRacer);
    }

    protected virtual void OnGameModeStopped(IGameMode mode)
    {
        if (mode is IRaceMode) Unregister();
    }

    protected virtual void OnSequenceChanged(ISequence sequence, Sequencer.SequenceEventType type)
    {
        if (type == Sequencer.SequenceEventType.Started && sequence is IIntroSequence) MakeLabels(RaceMode?.MainRacer);
    }

    private void MakeLabels(Racer? racer)
    {
        DestroyLabels();
        FullScreenRacer = racer;
        RacerView.ViewTypeModified += OnViewTypeModified;
        InstantiateNicknames();
        InstantiateFollowers();
    }

    private void OnViewTypeModified(RacerView view, RacerViewType type)
    {
        if (FullScreenRacer is not null && (type != RacerViewType.FullScreen || view.Racer != FullScreenRacer)) DestroyLabels();
        if (type == RacerViewType.FullScreen && view.Racer is { } racer && racer != FullScreenRacer) MakeLabels(racer);
    }

    private void OnRaceStarted()
    {
        AreNicknamesActive = GameManager.TryGetInstance?.PlayerProfile?.SettingsProfile.ShowGhostNames != false;
        if (AreNicknamesActive) ActivateNicknames();
        Followers.ForEach(static follower => follower.Activate());
    }

    private void OnRaceFinished(FinishState state)
    {
        AreNicknamesActive = false;
        DeactivateNicknames();
        DisplayedNicknames.Clear();
        DestroyFollowers();
    }

    private void Unregister()
    {
        DestroyLabels();
        RacerView.ViewTypeModified -= OnViewTypeModified;
        if (_sequencer != null) _sequencer!.SequenceChanged -= OnSequenceChanged;
        if (_raceMode != null)
        {
            _raceMode!.RaceStartedEvent -= OnRaceStarted;
            _raceMode.RaceFinishedEvent -= OnRaceFinished;
        }
        (_raceMode, _sequencer) = (null, null);
    }

    private void DestroyLabels()
    {
        DestroyFollowers();
        DestroyNicknames();
        FullScreenRacer = null;
    }

    private void DestroyFollowers()
    {
        foreach (IFollowerAR follower in Followers)
            if (follower is Component { } part && part != null) Destroy(part.SceneObject);
        Followers.Clear();
    }

    /// <summary>Cars ahead, or behind while the player looks back; the nearest in the order first.</summary>
    private void ChooseNicknames()
    {
        DisplayedNicknames.Clear();
        if (FullScreenRacer?.Actor is not { } player) return;
        bool isRear = IsRearViewActive();
        foreach (NicknameAR label in Nicknames)
        {
            bool isCandidate = isRear ? label.RaceRank > player.RaceRanking : label.RaceRank < player.RaceRanking;
            if (isCandidate && CanBeShown(label)) DisplayedNicknames.Add(label);
        }
        DisplayedNicknames.Sort(isRear ? _nearestBehindFirst : _nearestAheadFirst);
        if (DisplayedNicknames.Count > _maxNicknames) DisplayedNicknames.RemoveRange(_maxNicknames, DisplayedNicknames.Count - _maxNicknames);
    }
}
