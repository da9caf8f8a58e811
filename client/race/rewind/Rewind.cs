using Purchase;
using Zorvik.Common;
using Zorvik.UI;

namespace Zorvik.Race;

public delegate void RewindStartEndDelegate(bool started, int rewindsLeft, bool rewindConsumed);

/// <summary>
/// Lets the player rewind the race and resume it from an earlier moment, for a price. Moments range from 0 (the oldest) to 1 (now).
/// </summary>
public sealed partial class Rewind : Singleton<Rewind>
{
    /// <summary>The race can be resumed from moments before this one.</summary>
    public static readonly float UNLOCK_THRESHOLD = 0.99f;

    [Authored]
    internal float _fastRewindIncrement = 0.2f;

    /// <summary>Seconds.</summary>
    [Authored]
    internal float _fastRewindDuration = 0.5f;

    /// <summary>The speed while the key is held down, as a fraction of the recorded time per second.</summary>
    [Authored]
    internal float _maxRewindSpeed = 0.4f;

    [Authored]
    internal UIResumeLogic? _resumeLogicTemplate;

    [Authored(isOptional: false)]
    internal BadDrivingDetector? _badDrivingDetector;

    [Authored]
    internal string _rewindUIBundlePath = BundlePaths.RewindMenu;

    private BundledMenuContainer<UIRewind>? _rewindUIContainer;
    private IRaceMode? _raceMode;
    private bool _isRaceFinished;
    private bool _rewindConsumed;
    private bool _isPaying;
    private Listeners<RewindStartEndDelegate> _rewindStartEndEvent;
    private Listeners<Action<int, bool>> _rewindCountChangedEvent;
    private Listeners<Action<bool>> _rewindUnlockedEvent;
    private Listeners<Action<bool>> _enableSoundEvent;
    private Listeners<Action> _rewindBuyNeededEvent;

    /// <summary>Raised with true when the panel has opened, with false when it closes.</summary>
    public event RewindStartEndDelegate RewindStartEndEvent
    {
        add => _rewindStartEndEvent.Add(value);
        remove => _rewindStartEndEvent.Remove(value);
    }

    /// <summary>Raised with the number of remaining rewinds, and whether they are unlimited.</summary>
    public event Action<int, bool> RewindCountChangedEvent
    {
        add => _rewindCountChangedEvent.Add(value);
        remove => _rewindCountChangedEvent.Remove(value);
    }

    public event Action<bool> RewindUnlockedEvent
    {
        add => _rewindUnlockedEvent.Add(value);
        remove => _rewindUnlockedEvent.Remove(value);
    }

    public event Action RewindBuyNeededEvent
    {
        add => _rewindBuyNeededEvent.Add(value);
        remove => _rewindBuyNeededEvent.Remove(value);
    }

    public event Action<bool> EnableSoundEvent
    {
        add => _enableSoundEvent.Add(value);
        remove => _enableSoundEvent.Remove(value);
    }

    public static bool InfiniteRewinds => false;

    public int RewindsLeft { get; private set; }
    public int RewindsConsumedDuringRace { get; private set; }

    /// <summary>Whether the race can be resumed from the selected moment.</summary>
    public bool IsUnlocked { get; private set; }

    /// <summary>Whether the player is choosing the moment from which the race resumes.</summary>
    public bool IsRewinding { get; internal set; }

    /// <summary>Whether a rewind is in progress, from the first press until the race runs again.</summary>
    public bool IsActive { get; private set; }
    public bool CanRewind => _raceMode?.CanRewind != false;
    public BadDrivingDetector? BadDrivingDetector => _badDrivingDetector;
    public bool DisableInput { get; set; } = true;
    public BundledMenuContainer<UIRewind>? RewindUI => _rewindUIContainer;

    private static WalletProfile? Wallet => GameManager.TryGetInstance?.PlayerProfile?.WalletProfile;

    public void ShowShop() => CashShopManager.TryGetInstance?.DisplayCashShop();

    protected override void Initialize()
    {
        _rewindUIContainer = new BundledMenuContainer<UIRewind>(Transform.Parent, _rewindUIBundlePath, OnRewindMenuInstantiated);
        base.Initialize();
    }

    protected override void OnEnable()
    {
        BeginRace();
        if (GameManager.TryGetInstance is not { } game)
            return;
        if (game.CurrentGameMode is IRaceMode running)
            Register(running);
        else
            game.GameModeStarted += Register;
        game.GameModeStopped += Unregister;
    }

    protected override void OnDisable()
    {
        if (GameManager.TryGetInstance is { } game)
        {
            game.GameModeStarted -= Register;
            game.GameModeStopped -= Unregister;
        }
        Unregister(null);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        UIResumeLogic.ResumeLogicStartedEvent -= OnResumeLogicStarted;
        // The player may leave during a rewind. Other scenes need the normal speed.
        if (AnimationSpeed != 1f)
            AnimationSpeed = 1f;
        _rewindUIContainer?.Delete();
        _rewindUIContainer = null;
        _rewindStartEndEvent = default;
        _rewindCountChangedEvent = default;
        _rewindUnlockedEvent = default;
        _enableSoundEvent = default;
        _rewindBuyNeededEvent = default;
    }

    private void Register(IGameMode mode)
    {
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStarted -= Register;
        if (mode is not IRaceMode race)
            return;
        _raceMode = race;
        race.RaceStartedEvent += BeginRace;
        race.RestartRaceEvent += BeginRace;
        race.RaceFinishedEvent += OnRaceFinished;
        race.EndMarkerCrossedEvent += OnEndMarkerCrossed;
    }

    private void Unregister(IGameMode? mode)
    {
        if (_raceMode is not { } race)
            return;
        race.RaceStartedEvent -= BeginRace;
        race.RestartRaceEvent -= BeginRace;
        race.RaceFinishedEvent -= OnRaceFinished;
        race.EndMarkerCrossedEvent -= OnEndMarkerCrossed;
        _raceMode = null;
    }

    private void BeginRace()
    {
        _isRaceFinished = false;
        _rewindConsumed = false;
        RewindsConsumedDuringRace = 0;
        CountRewinds();
    }

    private void OnRaceFinished(FinishState state) => EndRace();

    private void OnEndMarkerCrossed(IRaceMarker marker) => EndRace();

    private void EndRace()
    {
        _isRaceFinished = true;
        if (IsRewinding)
            ResumeGame(hasCountdown: false);
    }

    /// <summary>Updates the number of rewinds, which may change while the panel is open.</summary>
    private void CountRewinds()
    {
        int rewinds = (int)(Wallet?.Rewinds ?? 0f);
        if (rewinds == RewindsLeft)
            return;
        RewindsLeft = rewinds;
        _rewindCountChangedEvent.Alive?.Invoke(rewinds, InfiniteRewinds);
    }

    private void TrySpendRewind(Action spent)
    {
        // Ignore a second press, so that nothing is paid twice.
        if (_isPaying)
            return;
        CountRewinds();
        if (RewindsLeft < 1 || PurchaseHelper.RewindUnit is not { } unit)
        {
            _rewindBuyNeededEvent.Alive?.Invoke();
            return;
        }
        _isPaying = true;
        PurchaseHelper.SafePurchase(
            new QuorPurchaseContext(unit),
            result =>
            {
                _isPaying = false;
                // After a connection error, the race stays stopped behind the error message, which leads to the menu.
                if (result != PurchaseResult.Success || !IsRewinding || _raceMode is { IsSimulationPaused: true })
                    return;
                RewindsConsumedDuringRace++;
                CountRewinds();
                spent();
            },
            noPremiumConfirmation: true
        );
    }
}
