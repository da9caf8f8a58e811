using Zorvik.Kivo.Race;
using Zorvik.Race;
using Zorvik.UI;

namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>Lets the player choose a deck while a race loads. The deck that was last used on the track is preselected.</summary>
public sealed class RnDTransitionDeckSelector : RnDDeckSelector
{
    /// <summary>Texts for the deck categories, in their order.</summary>
    private static readonly string[] _deckTypeLocKeys =
    [
        "COMMON_TRACK_TYPE_BALANCED",
        "COMMON_TRACK_TYPE_SPEED",
        "COMMON_TRACK_TYPE_DOWNFORCE",
    ];

    /// <summary>Shows the remaining time.</summary>
    [Authored]
    internal Image _progressBar = null!;

    /// <summary>Receives keyboard input while it is shown.</summary>
    [Authored]
    internal BaseUIHandler _root = null!;

    [Authored]
    internal RnDSpiderGraph _spiderGraph = null!;

    [Authored]
    internal StatCounter _piIndicator = null!;

    [Authored]
    internal LocalizedRichText? _deckTypeText;

    private IKivoRaceMode? _raceMode;
    private bool _isShown;

    private static RnDProfile? Profile => RnDHelpers.GetRnDProfile();

    public override void OnDeckChanged(List<PerformanceSlot> slots)
    {
        if (!_isShown)
            return;
        int before = _piIndicator.BaseValue;
        UpdateDeck();
        if (_piIndicator.BaseValue != before)
            UISoundManager.TryGetInstance?.PlayUIAction(UISoundManager.UISoundAction.ChangePerfStats);
        NotifyRaceMode();
    }

    public void Show() => Try("Show", ShowDecks);

    public void Hide() => Try("Hide", HideDecks);

    // Bound to the button that confirms the choice.
    public void OnConfirmed()
    {
        if (_raceMode != null)
            _raceMode.DeckSelectionOperation?.Finish();
    }

    protected override void OnFirstFrame() => Try("Start", Begin);

    /// <summary>Runs an action and logs its exceptions. An error in this menu must not prevent the race.</summary>
    private static void Try(string name, Action step)
    {
        try
        {
            step();
        }
        catch (Exception error)
        {
            Logger.Log(nameof(RnDTransitionDeckSelector), $"Unable to {name} Deck selector:\n{error.Message}");
        }
    }

    private void ShowDecks()
    {
        _isShown = true;
        _root.SceneObject.SetActive(true);
        for (int i = 0; i < _buttons.Count; i++)
            _buttons[i].Init(i);
        InitDeckTypeIcons();
        MarkSelected(Profile?.GetSelectedDeckIndex() ?? 0);
        _spiderGraph.Init();
        _piIndicator.Init();
        UpdateDeck();
        NotifyRaceMode();
        MenuContext.MenuContextManager.PushContext(
            new MenuContext(_root, null, MenuContext.ContextFlags.Modal | MenuContext.ContextFlags.GameDriven)
        );
    }

    private void HideDecks()
    {
        _isShown = false;
        _root.MenuContext?.Leave();
        _root.SceneObject.SetActive(false);
    }

    private void Begin()
    {
        base.OnFirstFrame();
        Hide();
        GameManager.Instance.GameModePreStartOperationsQueued += OnPrestartQueued;
    }

    protected override void OnFrame()
    {
        if (_raceMode == null)
        {
            if (_isShown)
                Hide();
            return;
        }
        DeckSelectionAsyncOperation? choice = _raceMode.DeckSelectionOperation;
        if (choice is { IsRunning: true, Duration: > 0f })
        {
            if (!_isShown)
                Show();
            _progressBar.FillAmount = Maths.Clamp01(choice.RemainingTime / choice.Duration);
        }
        else if (_isShown)
        {
            NotifyRaceMode();
            Hide();
        }
    }

    protected override void OnDestroy()
    {
        _raceMode = null;
        if (GameManager.TryGetInstance is { } game)
            game.GameModePreStartOperationsQueued -= OnPrestartQueued;
        base.OnDestroy();
    }

    /// <summary>
    /// Selects the deck that was last used on the track, and subscribes to changes of the deck. The event stores the handler only once, although this
    /// method is called before each race.
    /// </summary>
    internal void OnPrestartQueued(IGameMode gameMode, QueuedAsyncOperations operations)
    {
        _raceMode = gameMode as IKivoRaceMode;
        if (_raceMode is not { } race || Profile is not { } profile)
            return;
        profile.DeckChangedEvent += OnDeckChanged;
        if (race.Track is { } track && profile.HasDeckForTrack(track.UniqueID))
            profile.SelectDeck(profile.GetDeckForTrack(track.UniqueID));
    }

    private void NotifyRaceMode()
    {
        if (_raceMode != null && Profile is { } profile)
            _raceMode.OnDeckSelected(profile.GetSelectedDeckIndex());
    }

    /// <summary>Shows the car's stats with the selected deck. In a grand prix, the stats are limited.</summary>
    private void UpdateDeck()
    {
        if (Profile is not { } profile)
            return;
        RuntimePerformanceStats stats = RnDHelpers.ComputeCarStats(profile);
        if (_raceMode is { RaceType: RaceModeType.GrandPrix })
        {
            if (GPEventManager.TryGetInstance?.GetCurSeasonDescription() is null)
                Logger.LogError(nameof(RnDTransitionDeckSelector), "Unable to apply capped PI as season description is null");
            else
                stats = RnDHelpers.ApplyPiLimit(stats, GrandPrixRaceMode.CappedPi);
        }
        _spiderGraph.ApplyBaseStats(stats, duration: 0f);
        _piIndicator.ApplyBaseStats(stats, duration: 0f);
        if (_deckTypeText != null)
            _deckTypeText.SetUniqueId(_deckTypeLocKeys[profile.GetDeckCategoryIndex(profile.GetSelectedDeckIndex())]);
    }
}

/// <summary>The button of a deck on the loading screen.</summary>
public sealed class RnDTransitionDeckSelectorButton : IRnDDeckSelectorButton;
