using Zorvik.Catalogs;
using Zorvik.DownloadableData;
using Zorvik.GameManagement;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.MainMenu;
using Zorvik.Kivo.Race;
using Zorvik.Network;

// Starting sessions, and returning from them.
public abstract partial class KivoEventManager<T>
{
    private static bool _isGainShownLater;

    private Action? _sessionNotStarted;

    static KivoEventManager() => GameLoop.Ended += static () => _isGainShownLater = false;

    /// <summary>Downloads the data for a session if necessary, and starts it.</summary>
    /// <param name="notStarted">Called when the player stays on the current screen.</param>
    public void StartSession(GPEventDescription description, int serieID, int sessionIndex, Action? notStarted = null)
    {
        _sessionNotStarted = notStarted;
        if (
            description.GetSerieById(serieID) is not { } serie
            || serie.GetGPEventSessionDescriptionByIndex(sessionIndex) is not { } session
            || DatabaseManager.TryGetInstance?.GetCatalog<KivoRacesCatalog>()?.Races.GetValueOrDefault(session.RaceUID) is not { } race
        )
            InvokeSessionNotStarted();
        else
        {
            DownloadableDataProgressionManager.DownloadDataTagsFromIRaceHelper(race, "", null!, (cancelDownload, _, _, _) =>
                DownloadDataFinishedGPEvent(cancelDownload, description, serie, session)
            );
        }
    }

    /// <summary>Returns the part of the race that a session covers. A race has two sessions: the first laps and the last laps.</summary>
    public static SegmentType ComputeSegmentType(GPEventSerie serie, GPEventSessionDescription session)
    {
        switch (serie.SerieType)
        {
            case GPEventSerieType.Qualification:
                return SegmentType.Qualifying;
            case GPEventSerieType.Race:
                int index = serie.GetGPEventSessionDescriptionIndex(session.UniqueID);
                if (index is 0 or 1)
                    return index == 0 ? SegmentType.RaceStart : SegmentType.RaceFinish;
                LogError($"unmanaged session index :{index}");
                return SegmentType.Qualifying;
            default:
                LogError($"unmanaged serie type :{serie.SerieType}");
                return SegmentType.NoSegment;
        }
    }

    public virtual void DownloadDataFinishedGPEvent(
        bool cancelDownload,
        GPEventDescription description,
        GPEventSerie serie,
        GPEventSessionDescription session
    )
    {
        if (!cancelDownload)
            KivoEventContainer.SetGPEventInfos(description, serie, session);
        if (cancelDownload || !IsAllSetForLaunchRace())
        {
            InvokeSessionNotStarted();
        }
        else
        {
            MainMenuRaceSelector.Instance.StartGrandPrixPlayerMode(
                session.RaceUID,
                ComputeSegmentType(serie, session),
                lapCount: 1,
                OnRaceLeft
            );
        }

        void OnRaceLeft(bool isRacing)
        {
            // The displayed balances don't change until the rewards are shown after the race.
            if (isRacing)
            {
                SetBalancesHeld(true);
                // The page to which the callback belongs is closed by now.
                _sessionNotStarted = null;
            }
            else
            {
                IKivoRaceMode.ReturnLentCar();
                InvokeSessionNotStarted();
            }
        }
    }

    /// <summary>Prepares the car for the event. Shows an error and returns false if there is no suitable car.</summary>
    public virtual bool IsAllSetForLaunchRace()
    {
        if (OverridePlayerCarSuccess())
            return true;
        if (GameManager.TryGetInstance is { } game)
            game.GetGameContext<IErrorGameContext>()?.RaiseError(NetworkError.NetworkErrorType.ProgressionUpdateError, replaceIfAny: false);
        else
            LogWarning("Game Manager has no instance");
        return false;
    }

    /// <summary>
    /// Prepares the car for the event: the player's own car, or a lent car. Returns false if there is no suitable car. The base method only checks
    /// that the required managers exist.
    /// </summary>
    public virtual bool OverridePlayerCarSuccess()
    {
        if (TryGetInstance is null)
            return Abort("GP Manager has no instance");
        if (GameManager.TryGetInstance is null)
            return Abort("Game Manager has no instance");
        return DatabaseManager.TryGetInstance is not null || Abort("Database Manager has no instance");
    }

    protected static bool Abort(string reason)
    {
        LogWarning($"Override Player Car For GP Event Series aborted because {reason}");
        return false;
    }

    /// <summary>
    /// Freezes the displayed balances while a screen shows the rewards of a race. The screen must call <see cref="ShowBalances"/> afterwards.
    /// </summary>
    public static void DelayBalanceUpdates()
    {
        _isGainShownLater = true;
        SetBalancesHeld(true);
    }

    /// <summary>Lets the menu show the current balances.</summary>
    public static void ShowBalances()
    {
        _isGainShownLater = false;
        SetBalancesHeld(false);
        GameManager.TryGetInstance?.PlayerProfile?.WalletProfile.RestoreLatestCurrenciesServerValues(triggerWalletChangedEvent: true);
    }

    private void InvokeSessionNotStarted()
    {
        Action? callbacks = _sessionNotStarted;
        _sessionNotStarted = null;
        callbacks.Alive?.Invoke();
    }

    private static void SetBalancesHeld(bool hold)
    {
        WalletProfile.EnableSetResourcePointsFromServer(!hold);
        WalletProfile.EnableSetKivoTicketsFromServer(!hold);
    }

    private void OnGameModeStarted(IGameMode mode)
    {
        if (mode is Zorvik.Common.MainMenu.MainMenu && !_isGainShownLater)
            ShowBalances();
    }
}
