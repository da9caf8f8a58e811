/*
 * Runs the life of one research slot: a blueprint is attached, research is started through
 * RnDHelpers, the time runs out and the parts are collected. Update compares the clock with
 * StartTime and ResearchDuration and switches between Researching and Finished. Replies to the
 * start and completion requests arrive in OnResearchStarted and OnResearchCompleted, which raise
 * events but don't set State themselves. The duration depends on the rarity and the catalog, so it
 * is computed after the rarity is set, or later if the catalog has no description yet. State
 * changes are announced through static events that pass the slot, while the parts go to the slot's
 * own ResearchCompletedEvent.
 */
using Purchase;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tutorial;
using Zorvik.Network;
using Zorvik.Notifications;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>
/// The numbers are written to JSON and cast back on loading, so renumbering a state would change
/// the meaning of existing saves.
/// </summary>
public enum ResearchSlotState
{
    Empty = 0,

    /// <summary>The slot contains a blueprint whose research hasn't started.</summary>
    Waiting = 1,
    Researching = 2,

    /// <summary>The parts can be collected.</summary>
    Finished = 3,
}

public enum ResearchSlotEventType
{
    LootBoxAttached = 0,
    ResearchStarted = 1,
    ResearchFinished = 2,
    /// <summary>
    /// Raised both when RemovePart empties the slot and when the parts have been collected.
    /// </summary>
    LootBoxDetached = 3,
}

/// <summary>A slot in which research turns a blueprint into parts.</summary>
public sealed partial class ResearchSlot : IUnique
{
    public const int NO_PART = 0;
    public const string PUSH_HASH_KEY = "BlueprintResearchFinished";

    internal const string FastTrackProduct = "FastTrack";

    private const string FinishedPush = "BLUEPRINT_RESEARCH_FINISHED";
    /// <summary>
    /// A tier of 0 is a real league, the best one, so "no league" needs a value outside the range
    /// of tiers.
    /// </summary>
    private const int NoLeague = int.MinValue;

    /// <summary>
    /// Lies so far in the past that ComputeTimeLeft gives a large negative time for a slot that
    /// isn't empty.
    /// </summary>
    public static readonly DateTime RESEARCH_UNSTARTED = DateTime.MinValue;

    private static Listeners<Action<ResearchSlotEventType, ResearchSlot>> _researchChangedEvent;
    private static Listeners<Action<bool, ResearchSlot>> _fastTrackFinishedEvent;

    private Listeners<Action<PerformancePart?[]>> _researchCompletedEvent;

    /// <summary>Whether the parts have been requested. Further requests are ignored until the response has arrived.</summary>
    private bool _isCompleting;

    /// <summary>
    /// Static events outlive a game session, so their listeners are dropped when the game loop
    /// ends; otherwise they would be called again in the next one.
    /// </summary>
    static ResearchSlot() =>
        GameLoop.Ended += static () =>
        {
            _researchChangedEvent = default;
            _fastTrackFinishedEvent = default;
        };

    public static event Action<ResearchSlotEventType, ResearchSlot> ResearchChangedEvent
    {
        add => _researchChangedEvent.Add(value);
        remove => _researchChangedEvent.Remove(value);
    }

    /// <summary>Raised with true when research was finished early. Raised with false when the parts can't be collected.</summary>
    public static event Action<bool, ResearchSlot> FastTrackFinishedEvent
    {
        add => _fastTrackFinishedEvent.Add(value);
        remove => _fastTrackFinishedEvent.Remove(value);
    }

    /// <summary>Raised with the parts that the blueprint contained.</summary>
    public event Action<PerformancePart?[]> ResearchCompletedEvent
    {
        add => _researchCompletedEvent.Add(value);
        remove => _researchCompletedEvent.Remove(value);
    }

    public int UniqueID { get; private set; }

    /// <summary>Rarity of the blueprint.</summary>
    public PartRarity Rarity { get; private set; } = PartRarity.None;
    public ResearchSlotState State { get; private set; }

    /// <summary>In UTC.</summary>
    public DateTime StartTime { get; private set; } = RESEARCH_UNSTARTED;

    /// <summary>The league in which the blueprint was found. It determines the parts.</summary>
    public int LeagueTier { get; private set; } = NoLeague;
    /// <summary>
    /// Not saved, but derived from the rarity. It stays zero until the catalog's description is
    /// available.
    /// </summary>
    public TimeSpan ResearchDuration { get; private set; }

    public bool IsAvailable() => State == ResearchSlotState.Empty;

    public bool IsWaiting() => State == ResearchSlotState.Waiting;

    public bool IsResearchStarted() => State == ResearchSlotState.Researching;

    public bool IsResearchFinished() => State == ResearchSlotState.Finished;

    /// <summary>Adds a blueprint.</summary>
    public void SetRarity(PartRarity rarity)
    {
        Rarity = rarity;
        // The duration follows from the rarity just set, and is computed before the event so that
        // listeners can already read it.
        UpdateResearchDuration();
        State = ResearchSlotState.Waiting;
        RaiseChanged(ResearchSlotEventType.LootBoxAttached);
    }

    /// <param name="dontSendAnalytics">Whether <see cref="ResearchChangedEvent"/> isn't raised.</param>
    public void RemovePart(bool dontSendAnalytics)
    {
        // All fields are reset before the event is raised, so listeners see an empty slot.
        // UniqueID stays, because the slot itself lives on.
        Rarity = PartRarity.None;
        StartTime = RESEARCH_UNSTARTED;
        ResearchDuration = TimeSpan.Zero;
        State = ResearchSlotState.Empty;
        LeagueTier = NoLeague;
        if (!dontSendAnalytics)
            RaiseChanged(ResearchSlotEventType.LootBoxDetached);
    }

    public void StartResearch()
    {
        // Without a current player profile, nothing is requested.
        if ((State is ResearchSlotState.Waiting or ResearchSlotState.Finished) && KivoPlayerProfile.Current is { } player)
            RnDHelpers.StartResearch(player, UniqueID, OnResearchStarted);
    }

    /// <summary>Collects the parts. Finishing early costs tickets, except for beginners.</summary>
    public void CompleteResearch(bool isFastTrack)
    {
        // Collecting needs a running or finished research, and no request that is still open.
        if (
            _isCompleting
            || State is not (ResearchSlotState.Researching or ResearchSlotState.Finished)
            || KivoPlayerProfile.Current is not { } player
        )
            return;
        // A finished research has a price of -1, so any balance of 0 or more passes the check
        // below and collecting is free. With 5 tickets and a price of 8, a player outside the
        // tutorial league is sent to the shop instead. The price depends on the state, not on
        // isFastTrack, which only decides whether success is announced as a fast track.
        int price = RnDHelpers.ComputeFastTrackCost(this);
        if (player.WalletProfile.KivoTickets >= price || TutorialManager.IsPlayerInTutorialLeague())
        {
            _isCompleting = true;
            RnDHelpers.CompleteResearch(player, UniqueID, (success, profile, _, parts) =>
                OnResearchCompleted(success, profile, parts, isFastTrack)
            );
            return;
        }
        ResearchAnalytics.ReportMissingCurrency(FastTrackProduct, CurrencyType.KivoCredits, price);
        PurchaseHelper.GoToCashShop(Consumable.KivoTicket, null);
        _fastTrackFinishedEvent.Alive?.Invoke(false, this);
    }

    /// <summary>Returns the remaining time. It is negative if the research is over or hasn't started.</summary>
    public TimeSpan ComputeTimeLeft() =>
        State == ResearchSlotState.Empty ? TimeSpan.MinValue : ResearchDuration - (ZorvikTime.UtcNow - StartTime);

    public double ComputeTimeLeftMS() => ComputeTimeLeft().TotalMilliseconds;

    /// <summary>Updates the state each frame. If the clock was set back, a finished research continues.</summary>
    public void Update()
    {
        // Without a valid clock the time left means nothing, so the state is left as it is.
        if (State is ResearchSlotState.Empty or ResearchSlotState.Waiting || ZorvikTime.TryGetInstance is not { IsTimeValid: true })
            return;
        // Exactly zero counts as over. With a start at 10:00 and a duration of 60 minutes, the
        // research is finished at 11:00; if the clock is then corrected to 10:50, ten minutes are
        // left and it runs again. Listeners can therefore get ResearchStarted more than once for
        // the same research.
        bool isOver = ComputeTimeLeft() <= TimeSpan.Zero;
        if (isOver && State == ResearchSlotState.Researching)
        {
            State = ResearchSlotState.Finished;
            CancelPush();
            RaiseChanged(ResearchSlotEventType.ResearchFinished);
        }
        else if (!isOver && State == ResearchSlotState.Finished)
        {
            State = ResearchSlotState.Researching;
            AddPush();
            RaiseChanged(ResearchSlotEventType.ResearchStarted);
        }
    }

    public void UpdateResearchDuration()
    {
        // This method is also the handler that TryUpdateResearchDuration adds to LoadedEvent, so
        // it removes itself to run once per subscription.
        if (DatabaseManager.TryGetInstance is { } database)
            database.LoadedEvent -= UpdateResearchDuration;
        // The setting is taken in whole minutes: 90 gives an hour and a half. Without a
        // description, the previous duration is kept.
        if (RnDHelpers.Catalog?.Description is { } description)
            ResearchDuration = TimeSpan.FromMinutes((int)description.GeneralSettings.GetResearchDuration(Rarity));
    }

    public void TryUpdateResearchDuration()
    {
        // An empty slot has no duration to look up, so it doesn't wait for the database either.
        if (Rarity == PartRarity.None)
            return;
        if (RnDHelpers.Catalog?.HasDescription() == true)
            UpdateResearchDuration();
        else if (DatabaseManager.TryGetInstance is { } database)
            database.LoadedEvent += UpdateResearchDuration;
    }

    /// <summary>Schedules a notification for the end of the research.</summary>
    public void AddPush()
    {
        // The slot's ID is passed along with the shared key, so that CancelPush can name this
        // slot's notification.
        if (PushManager.TryGetInstance is { IsTokenGenerated: true } reminders)
            reminders.Push(FinishedPush, (int)ResearchDuration.TotalSeconds, PUSH_HASH_KEY, $"{UniqueID}");
    }

    public void CancelPush() => PushManager.TryGetInstance?.CancelPush(PUSH_HASH_KEY, $"{UniqueID}");

    public bool SetFromJSON(JSONNode? json)
    {
        // The required keys are checked before anything is assigned, so a return value of false
        // leaves the slot unchanged.
        if (
            json?[Keys.UID.Value] is not { } id
            || json[Keys.RnD.Rarity.Value] is not { } rarity
            || !json.HasKey(Keys.RnD.ResearchStartTime.Value)
            || json[Keys.RnD.ResearchState.Value] is not { } state
        )
            return false;
        UniqueID = id.AsInt;
        Rarity = RnDHelpers.ReadRarity(rarity.AsInt);
        State = (ResearchSlotState)state.AsInt;
        StartTime = GSExtensions.GetDate(json, Keys.RnD.ResearchStartTime.Value);
        LeagueTier = json[Keys.Ranking.LeagueTier.Value].AsInt;
        // Has to follow the assignment of Rarity, which decides whether and how the duration is
        // computed.
        TryUpdateResearchDuration();
        return true;
    }

    private void RaiseChanged(ResearchSlotEventType change) => _researchChangedEvent.Alive?.Invoke(change, this);

    private void OnResearchStarted(bool success, RnDProfile? profile)
    {
        if (!success)
            return;
        AddPush();
        RaiseChanged(ResearchSlotEventType.ResearchStarted);
        if (!TutorialManager.HasInstance || !TutorialManager.IsPlayerInTutorialLeague())
            return;
        Logger.Log(nameof(ResearchSlot), "Player is in tutorial league, Auto call complete!");
        // Beginners don't wait or pay. The call has an effect only if State is already Researching
        // or Finished by now.
        CompleteResearch(isFastTrack: true);
    }

    private void OnResearchCompleted(bool success, RnDProfile? profile, int[]? partsDescsUIDs, bool isFastTrack)
    {
        // Cleared on failure too, and before any event, so that the player or a listener can try
        // again.
        _isCompleting = false;
        if (!success)
        {
            _fastTrackFinishedEvent.Alive?.Invoke(false, this);
            return;
        }
        RaiseChanged(ResearchSlotEventType.LootBoxDetached);
        CancelPush();
        if (isFastTrack)
            Utils.InvokeEach(_fastTrackFinishedEvent.Alive, handler => handler(true, this));
        // Listeners get an empty array rather than null if there is no profile or no parts are
        // found.
        _researchCompletedEvent.Alive?.Invoke(profile?.FindPartsByDescs(partsDescsUIDs) ?? []);
    }
}
