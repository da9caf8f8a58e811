/*
 * Connects the profile's research slots to their widgets, updates the slots in each frame, passes
 * collected parts to a reveal screen and manages a reminder for waiting blueprints. OnFirstFrame
 * takes the current profile and calls InitSlots, which runs again when the profile is updated or
 * the VIP status changes. Collected parts arrive in OpenLootBoxResearchedMenu; with or without
 * something to reveal, the path ends in OnResearchFinished, which raises ResearchFinishedEvent.
 * Pausing or quitting schedules the reminder, and starting or resuming cancels it.
 */
using Purchase;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tools;
using Zorvik.Kivo.Tutorial;
using Zorvik.Kivo.UI;
using Zorvik.Notifications;

namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>Shows the player's blueprints side by side: waiting, being researched, or finished.</summary>
public sealed class ResearchManagerUI : Singleton<ResearchManagerUI>
{
    private const string BLUEPRINT_RESEARCH_WAITING = "BLUEPRINT_RESEARCH_WAITING";
    /// <summary>
    /// Key and value together identify the reminder: CleanResearchNotifs cancels with the same pair
    /// that PushResearchAvailable passed, so both methods have to keep using these constants.
    /// </summary>
    private const string PUSH_HASH_KEY = "BlueprintResearchWaiting";
    private const string PUSH_HASH_VALUE = "ResearchWaiting";
    /// <summary>
    /// Two hours.
    /// </summary>
    private const int SECONDS_LEFT_BEFORE_PUSH = 7200;

    /// <summary>One for each slot. The last one is for VIPs.</summary>
    [Authored]
    internal List<ResearchSlotUI> _slotUIs = [];

    [Authored]
    internal BlueprintResearchedMenu _researchFinishedMenu = null!;

    /// <summary>Parent of the slots. Its height depends on its width.</summary>
    [Authored]
    internal UiRect _slotRow = null!;

    /// <summary>
    /// Height of the row divided by its width when only the common slots are shown.
    /// </summary>
    [Authored]
    internal float _ratioFor3Slots = 0.24f;

    [Authored]
    internal float _ratioFor4Slots = 0.21f;

    private IReadOnlyList<ResearchSlot> _slots = [];
    /// <summary>
    /// The instance whose event was subscribed to. OnDestroy unsubscribes from it, even if
    /// KivoPlayerProfile.Current is another one by then.
    /// </summary>
    private KivoPlayerProfile? _player;
    /// <summary>
    /// VIP status at the last InitSlots, which OnFrame compares with the current one.
    /// </summary>
    private bool _wasVIP;
    private Listeners<Action> _researchFinishedEvent;

    /// <summary>Raised when the player has seen the new parts.</summary>
    public event Action ResearchFinishedEvent
    {
        add => _researchFinishedEvent.Add(value);
        remove => _researchFinishedEvent.Remove(value);
    }

    public IReadOnlyList<ResearchSlot> Slots => _slots;

    /// <summary>The first blueprint in any slot, or null.</summary>
    internal ResearchSlot? FirstBlueprint => _slots.FirstOrDefault(static slot => !slot.IsAvailable());

    /// <summary>Number of blueprints that can be researched at the same time.</summary>
    public static int NbResearchMax => IsVIP ? KivoConstants.NB_MAX_RESEARCH_VIP : KivoConstants.NB_MAX_RESEARCH_COMMON;

    internal static bool IsVIP => KivoPlayerProfile.Current is { IsVIP: true };

    /// <summary>
    /// False as long as the database, the catalog or the settings are missing; InitSlots then
    /// leaves out the VIP slots.
    /// </summary>
    private static bool IsVIPEnabled =>
        DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description?.KivoVIPSettings is { IsVIPEnabled: true };

    public void InitSlots(IRnDProfile profile)
    {
        _slots = profile.ResearchSlots;
        foreach (ResearchSlot slot in _slots)
            slot.ResearchCompletedEvent += OpenLootBoxResearchedMenu;
        _wasVIP = IsVIP;
        // Limited by both lists, so that an index below count is valid in _slots and in _slotUIs.
        // Widgets from count on are hidden and not initialized.
        int count = Math.Min(
            KivoConstants.RESEARCH_SLOTS_COUNT + (IsVIPEnabled ? KivoConstants.VIP_RESEARCH_SLOTS_COUNT : 0),
            Math.Min(_slots.Count, _slotUIs.Count)
        );
        for (int i = 0; i < _slotUIs.Count; i++)
        {
            _slotUIs[i].SceneObject.SetActive(i < count);
            if (i < count)
                _slotUIs[i].Init(_slots[i], i);
        }
        // Each slot beyond the common ones adds the difference between the two ratios. With the
        // default ratios and a width of 1000, the common slots give a height of 240, and one slot
        // more gives 210.
        float ratio = _ratioFor3Slots + (count - KivoConstants.RESEARCH_SLOTS_COUNT) * (_ratioFor4Slots - _ratioFor3Slots);
        _slotRow.SizeDelta = new Vector2(_slotRow.SizeDelta.X, _slotRow.SizeDelta.X * ratio);
        RefreshNewParts();
    }

    public int GetNbParallelResearch() => _slots.Count(static slot => slot.IsResearchStarted());

    /// <summary>
    /// Stays false if VIP status ends while more blueprints are running than the common limit
    /// allows, until enough of them have ended.
    /// </summary>
    public bool IsResearchAvailable() => GetNbParallelResearch() < NbResearchMax;

    /// <summary>Returns whether one research is running and another can be started.</summary>
    public bool IsVIPResearchAvailable() => GetNbParallelResearch() >= 1 && IsResearchAvailable();

    /// <summary>Returns the running research with the lowest rarity.</summary>
    public ResearchSlot? GetCurrentResearchSlot() =>
        _slots.Where(static slot => slot.IsResearchStarted()).MinBy(static slot => slot.Rarity);

    public void OpenLootBoxResearchedMenu(PerformancePart?[] parts)
    {
        for (int i = 0; i < parts.Length; i++)
            if (parts[i]?.Description is null)
                Logger.LogWarning(nameof(ResearchManagerUI), $"Received part or part description was null at index {i}");
        // Null entries and parts without a description are dropped, since the analytics and the
        // reveal need the description. Of three entries with one null, two are shown.
        List<PerformancePart> found = [.. parts.OfType<PerformancePart>().Where(static part => part.Description is not null)];
        ResearchAnalytics.ReportBlueprintCollected([.. found.Select(static part => part.Description!)]);
        bool isLearning = TutorialManager.HasInstance && TutorialManager.IsPlayerInTutorialLeague();
        // With nothing to show, no screen will close later, so the end is reported directly.
        // Otherwise listeners of ResearchFinishedEvent would keep waiting.
        if (found.Count == 0)
            OnResearchFinished();
        else if (KivoRewardFeedbackManager.TryGetInstance is { } reveal)
            reveal.DisplayPartsFeedback(found.ConvertAll(static part => part.Description!), OnResearchFinished, haveNext: !isLearning);
        else
            OpenBlueprintResearchedMenu(found);
        RefreshNewParts();
    }

    public void OpenBlueprintResearchedMenu(List<PerformancePart> parts)
    {
        // Subscribed before Init, because Init closes the menu at once if the list is empty.
        // OnResearchFinished removes the handler again, so each opening is reported once.
        _researchFinishedMenu.MenuClosedEvent += OnResearchFinished;
        _researchFinishedMenu.Init(parts);
    }

    /// <summary>Starts the research of the tutorial's blueprint, which isn't always in the first slot.</summary>
    public void TutorialFastTrackResearch()
    {
        if (FirstBlueprint is { } blueprint)
            blueprint.StartResearch();
        else
            Logger.LogWarning(nameof(ResearchManagerUI), "No blueprint in first slot");
    }

    public void RefreshNewParts() => RnDHelpers.RefreshMainMenuPartNotifications();

    /// <summary>Schedules a reminder if a blueprint waits and no research is running or finished.</summary>
    public void PushResearchAvailable()
    {
        if (_slots.Count == 0)
        {
            Logger.LogWarning(nameof(ResearchManagerUI), "No Slots to PushResearchAvailable");
            return;
        }
        if (
            !_slots.Any(static slot => slot.IsWaiting()) || _slots.Any(static slot => slot.IsResearchStarted() || slot.IsResearchFinished())
        )
            return;
        if (PushManager.TryGetInstance is { IsTokenGenerated: true } reminders)
            reminders.Push(BLUEPRINT_RESEARCH_WAITING, SECONDS_LEFT_BEFORE_PUSH, PUSH_HASH_KEY, PUSH_HASH_VALUE);
    }

    public void CleanResearchNotifs() => PushManager.TryGetInstance?.CancelPush(PUSH_HASH_KEY, PUSH_HASH_VALUE);

    protected override void OnFirstFrame()
    {
        _player = KivoPlayerProfile.Current;
        // Without a profile, _slots stays empty and the loops over it do nothing.
        if (_player is not { } player)
            return;
        player.PlayerProfileUpdatedEvent += OnProfileUpdated;
        InitSlots(player.RndProfile);
        // Cancels a reminder that was scheduled when the app was last paused or quit.
        CleanResearchNotifs();
    }

    protected override void OnFrame()
    {
        // Runs over the slots and not their widgets, so that a slot without a visible widget is
        // updated too.
        for (int i = 0; i < _slots.Count; i++)
            _slots[i].Update();
        // InitSlots stores the new status, so a change causes one new setup and not one per frame.
        if (_wasVIP != IsVIP && _player is { } player)
            InitSlots(player.RndProfile);
    }

    protected override void OnAppPause(bool paused)
    {
        Logger.Log(nameof(ResearchManagerUI), $"Game set to pause: {paused}");
        if (paused)
            PushResearchAvailable();
        else
            CleanResearchNotifs();
    }

    protected override void OnAppQuit()
    {
        // Avoids the warning that PushResearchAvailable logs when there are no slots.
        if (_slots.Count > 0)
            PushResearchAvailable();
    }

    protected override void OnDestroy()
    {
        if (_player is { } player)
            player.PlayerProfileUpdatedEvent -= OnProfileUpdated;
        foreach (ResearchSlot slot in _slots)
            slot.ResearchCompletedEvent -= OpenLootBoxResearchedMenu;
        _player = null;
        base.OnDestroy();
    }

    private void OnProfileUpdated(KivoPlayerProfile player) => InitSlots(player.RndProfile);

    private void OnResearchFinished()
    {
        // Removed before the event is raised: if a listener opens the menu again, its new
        // subscription is kept.
        _researchFinishedMenu.MenuClosedEvent -= OnResearchFinished;
        _researchFinishedEvent.Alive?.Invoke();
        RefreshNewParts();
    }
}
