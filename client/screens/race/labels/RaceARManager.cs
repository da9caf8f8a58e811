/*
 * Decides which labels exist during a race and which of them are visible. OnEnable listens for
 * game modes; a race brings its events and its sequencer, and the start of an intro sequence makes
 * MakeLabels build the labels for one racer, FullScreenRacer. Nicknames, followers and debug
 * labels wait deactivated for OnRaceStarted. OnFrame passes nicknames and debug labels to
 * SelectLabels, which picks by rank and distance and starts the fades. When another racer's view
 * becomes full-screen, the labels are rebuilt for that racer. Unregister ends all this when the
 * race stops or the component is disabled.
 */
using Vehicle;
using Zorvik.Kivo.Race;
using Zorvik.UI.RaceHUD;

/// <summary>Manages the labels in a race: the names of cars ahead, the driver behind the player, and the next checkpoint.</summary>
public class RaceARManager : Singleton<RaceARManager>
{
    /// <summary>
    /// Name of the child transform of a car that carries its label. LabelCar and UINickNameDisplay
    /// both look it up, and a car without it gets no name.
    /// </summary>
    public const string HOTSPOT_NAME = "H_Cam_Rear";

    private const int MaxDebugLabels = 10;

    [Authored]
    internal NicknameAR _nicknameTemplate = null!;

    [Authored]
    internal FollowerAR? _followerTemplate;

    [Authored]
    internal DebugAR? _debugTemplate;

    [Authored]
    internal ARCheckpoint? _checkpointTemplate;

    [Authored]
    internal int _nicknameMaxLetters = 10;

    [Authored]
    internal int _maxNicknames = 4;

    private readonly Comparison<NicknameAR> _nearestAheadFirst;
    private readonly Comparison<NicknameAR> _nearestBehindFirst;
    private readonly List<NicknameAR> _debugs = [];
    private readonly List<NicknameAR> _displayedDebugs = [];
    private readonly List<ARCheckpoint> _checkpoints = [];
    /// <summary>
    /// Set while this component is attached to a race: OnGameModeStarted assigns it and Unregister
    /// clears it.
    /// </summary>
    private IRaceMode? _raceMode;
    private Sequencer? _sequencer;

    public RaceARManager()
    {
        // Rank 1 leads, so the nearest car ahead has the highest rank below the player's. Ranks 2,
        // 4 and 3 are sorted to 4, 3, 2.
        _nearestAheadFirst = static (a, b) => b.RaceRank.CompareTo(a.RaceRank);
        _nearestBehindFirst = static (a, b) => a.RaceRank.CompareTo(b.RaceRank);
    }

    public int NicknameMaxLetters => _nicknameMaxLetters;
    public int MaxNicknames => _maxNicknames;
    public IRaceMode? RaceMode => _raceMode.Alive;

    /// <summary>The racer whose full-screen view the labels are for.</summary>
    public Racer? FullScreenRacer { get; private set; }
    public List<IFollowerAR> Followers { get; } = [];
    protected List<NicknameAR> Nicknames { get; } = [];
    protected List<NicknameAR> DisplayedNicknames { get; } = [];
    protected bool AreNicknamesActive { get; private set; }

    /// <summary>Shows or hides the names, and stores the player's choice for later races.</summary>
    public void ToggleNicknamesActivation(bool enable)
    {
        // While this is false, UpdateNickNames skips the selection, so OnFrame doesn't fade the
        // hidden names back in.
        AreNicknamesActive = enable;
        if (GameManager.TryGetInstance?.PlayerProfile is { } player)
            player.SettingsProfile.ShowGhostNames = enable;
        if (enable)
            ActivateNicknames();
        else
            DeactivateNicknames();
    }

    public void ActivateNicknames() => Nicknames.ForEach(static label => label.Activate());

    public void DeactivateNicknames() => Nicknames.ForEach(static label => label.Deactivate());

    public void ActivateDebugs() => _debugs.ForEach(static label => label.Activate());

    public void DeactivateDebugs() => _debugs.ForEach(static label => label.Deactivate());

    public bool IsLocalMultiplayer() => RaceMode?.IsLocalMultiplayer == true;

    public bool IsRearViewActive() => FullScreenRacer?.View?.CameraType == RaceModeCameraType.Rear;

    protected virtual void UpdateNickNames()
    {
        if (AreNicknamesActive)
            SelectLabels(Nicknames, DisplayedNicknames, _maxNicknames);
    }

    protected virtual bool CanBeShown(NicknameAR label) => label.IsInDisplayZone();

    protected virtual NicknameAR InstantiateNicknameTemplate(Racer racer) => Clone(_nicknameTemplate);

    /// <summary>Creates the labels that show the driver behind each player.</summary>
    protected virtual void InstantiateFollowers()
    {
        if (_followerTemplate == null)
            return;
        foreach (Racer racer in RaceMode?.Racers ?? [])
        {
            if (racer.View is not { } view)
                continue;
            // A label hangs below a camera's transform and moves with it, so each camera needs its
            // own. A racer with five cameras gets five labels.
            ReadOnlySpan<Component?> cameras =
            [
                view.RacingCamera,
                view.BumperCamera,
                view.HoodCamera,
                view.InternalCamera,
                view.CockpitCamera,
            ];
            foreach (Component? camera in cameras)
            {
                if (camera == null)
                    continue;
                FollowerAR label = Add(_followerTemplate, camera.Transform);
                label.Init(view);
                label.Deactivate();
                Followers.Add(label);
            }
        }
    }

    protected void InstantiateNicknames()
    {
        DestroyNicknames();
        foreach (Racer racer in RaceMode?.Racers ?? [])
            if (racer != FullScreenRacer)
                LabelCar(racer, Nicknames, () => InstantiateNicknameTemplate(racer));
    }

    protected void DestroyNicknames()
    {
        DestroyAll(Nicknames);
        DisplayedNicknames.Clear();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (GameManager.TryGetInstance is not { } game)
            return;
        game.GameModeStarted += OnGameModeStarted;
        game.GameModeStopped += OnGameModeStopped;
        // A race can already be active when this component is enabled. Its start event has passed,
        // so the handler is called directly.
        if (game.CurrentGameMode is IRaceMode { CurrentState: IGameMode.State.Active } race)
            OnGameModeStarted(race);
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

    protected override void OnFrame()
    {
        UpdateNickNames();
        // Debug labels are made in MakeLabels. Turning the setting off destroys them here, and
        // turning it on again shows none until the next MakeLabels.
        if (_debugs.Count == 0)
            return;
        if (DunvikDebugManager.Instance.DebugSettings.DebugAREnabled)
            SelectLabels(_debugs, _displayedDebugs, MaxDebugLabels);
        else
            DestroyAll(_debugs);
    }

    protected virtual void OnGameModeStarted(IGameMode mode)
    {
        // A second start while attached is ignored; otherwise the race's handlers would be added
        // twice, but Unregister removes them once.
        if (mode is not IRaceMode race || _raceMode != null)
            return;
        _raceMode = race;
        race.RaceStartedEvent += OnRaceStarted;
        race.RaceFinishedEvent += OnRaceFinished;
        _sequencer = race.Sequencer;
        if (_sequencer is null)
            return;
        _sequencer.SequenceChanged += OnSequenceChanged;
        // The intro may be running already, and then its Started event has passed before the
        // handler was added.
        if (_sequencer.PeekSequence is IIntroSequence)
            MakeLabels(race.MainRacer);
    }

    protected virtual void OnGameModeStopped(IGameMode mode)
    {
        if (mode is IRaceMode)
            Unregister();
    }

    protected virtual void OnSequenceChanged(ISequence sequence, Sequencer.SequenceEventType type)
    {
        if (type == Sequencer.SequenceEventType.Started && sequence is IIntroSequence)
            MakeLabels(RaceMode?.MainRacer);
    }

    private void MakeLabels(Racer? racer)
    {
        // DestroyLabels sets FullScreenRacer to null, so it has to run before the assignment. The
        // assignment in turn comes before InstantiateNicknames, which leaves that racer's own car
        // without a name.
        DestroyLabels();
        FullScreenRacer = racer;
        RacerView.ViewTypeModified += OnViewTypeModified;
        InstantiateNicknames();
        InstantiateDebugs();
        InstantiateFollowers();
        InstantiateCheckpoints();
    }

    private static T Add<T>(T template, Transform parent)
        where T : Component
    {
        T label = Clone(template, parent);
        label.SceneObject.SetActive(true);
        return label;
    }

    private static void DestroyAll<T>(List<T> labels)
        where T : Component
    {
        foreach (T label in labels)
            if (label != null)
                Destroy(label.SceneObject);
        labels.Clear();
    }

    /// <summary>Adds a label above the rear of the car, if the car has an anchor for it.</summary>
    private static void LabelCar(Racer racer, List<NicknameAR> labels, Func<NicknameAR> make)
    {
        // Checked before make is called, so a racer without an actor or anchor leaves no stray
        // clone behind.
        if (racer.Actor is not { } car || car.Transform.FindChildRecursively(HOTSPOT_NAME, false) is not { } place)
            return;
        NicknameAR label = make();
        label.Transform.SetParent(place, keepWorldPlace: false);
        label.SceneObject.SetActive(true);
        // Init checks the orientation against the camera, so the label must already hang on the
        // car. Deactivate then hides it until the race starts.
        label.Init(null, car, racer.Pilot);
        label.Deactivate();
        labels.Add(label);
    }

    private void InstantiateDebugs()
    {
        if (_debugTemplate == null || !DunvikDebugManager.Instance.DebugSettings.DebugAREnabled)
            return;
        foreach (Racer racer in RaceMode?.Racers ?? [])
            if (racer != RaceMode!.MainRacer)
                LabelCar(racer, _debugs, () => Clone(_debugTemplate));
    }

    private void InstantiateCheckpoints()
    {
        if (_checkpointTemplate == null)
            return;
        foreach (Racer racer in RaceMode?.Racers ?? [])
        {
            if (racer.View is not { } view)
                continue;
            ARCheckpoint sign = Add(_checkpointTemplate, racer.Transform);
            sign.Init(view, hideTimes: IsLocalMultiplayer());
            _checkpoints.Add(sign);
        }
    }

    private void OnViewTypeModified(RacerView view, RacerViewType type)
    {
        // The two tests work in order. If racer A has the labels and B's view becomes full-screen,
        // the first test destroys A's labels and sets FullScreenRacer to null, and the second then
        // makes labels for B. The same event for A itself passes neither test, so its labels stay.
        if (FullScreenRacer is not null && (type != RacerViewType.FullScreen || view.Racer != FullScreenRacer))
            DestroyLabels();
        if (type == RacerViewType.FullScreen && view.Racer is { } racer && racer != FullScreenRacer)
            MakeLabels(racer);
    }

    private void OnRaceStarted()
    {
        // Without a player profile the value is null, which differs from false, so names are
        // shown. UINickNameDisplay compares with true and shows none in that case.
        AreNicknamesActive = GameManager.TryGetInstance?.PlayerProfile?.SettingsProfile.ShowGhostNames != false;
        if (AreNicknamesActive)
            ActivateNicknames();
        ActivateDebugs();
        Followers.ForEach(static follower => follower.Activate());
    }

    private void OnRaceFinished(FinishState state)
    {
        AreNicknamesActive = false;
        DeactivateNicknames();
        DeactivateDebugs();
        DisplayedNicknames.Clear();
        DestroyFollowers();
    }

    private void Unregister()
    {
        DestroyLabels();
        RacerView.ViewTypeModified -= OnViewTypeModified;
        // The handlers are removed through _sequencer and _raceMode, so both fields are cleared
        // last. With _raceMode null, OnGameModeStarted accepts the next race.
        if (_sequencer != null)
            _sequencer.SequenceChanged -= OnSequenceChanged;
        if (_raceMode != null)
        {
            _raceMode.RaceStartedEvent -= OnRaceStarted;
            _raceMode.RaceFinishedEvent -= OnRaceFinished;
        }
        _raceMode = null;
        _sequencer = null;
    }

    private void DestroyLabels()
    {
        DestroyAll(_checkpoints);
        DestroyFollowers();
        DestroyNicknames();
        DestroyAll(_debugs);
        _displayedDebugs.Clear();
        FullScreenRacer = null;
    }

    private void DestroyFollowers()
    {
        foreach (IFollowerAR follower in Followers)
            if (follower is Component { } part && part != null)
                Destroy(part.SceneObject);
        Followers.Clear();
    }

    /// <summary>Shows the labels of the next cars ahead in the ranking, or behind while the player looks back. Hides the other labels.</summary>
    private void SelectLabels(List<NicknameAR> labels, List<NicknameAR> shown, int most)
    {
        // Without a full-screen racer the selection stays empty, and the last loop fades out the
        // labels that are enabled.
        shown.Clear();
        if (FullScreenRacer?.Actor is { } player)
        {
            bool isRear = IsRearViewActive();
            foreach (NicknameAR label in labels)
            {
                // Example with cars that are all in range: a player in place 6 looking forward has
                // cars 1 to 5 as candidates. The sort gives 5, 4, 3, 2, 1, and a limit of 4 cuts
                // off car 1. Looking back, the candidates start at place 7.
                bool isCandidate = isRear ? label.RaceRank > player.RaceRanking : label.RaceRank < player.RaceRanking;
                if (isCandidate && (label is DebugAR ? label.IsInDisplayZone() : CanBeShown(label)))
                    shown.Add(label);
            }
            shown.Sort(isRear ? _nearestBehindFirst : _nearestAheadFirst);
            if (shown.Count > most)
                shown.RemoveRange(most, shown.Count - most);
        }
        foreach (NicknameAR label in labels)
        {
            bool isShown = shown.Contains(label);
            // A fade starts from a settled state. A label that is still fading is left to finish,
            // and a later frame compares it with the selection again.
            if (isShown && label.FadeState == IOpponentAR.State.Disabled)
                label.FadeIn(-1f);
            else if (!isShown && label.FadeState == IOpponentAR.State.Enabled)
                label.FadeOut(-1f);
        }
    }
}
