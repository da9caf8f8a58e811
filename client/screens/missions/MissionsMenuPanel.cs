/*
 * Creates the mission cards, gives each its mission and carries out what the cards report.
 * InitMissionItems fills the empty places of _missionItems, subscribes to the new cards and
 * assigns the missions; Prepare calls it, and InitializePanel and Show do so while
 * _mustRefreshCards is set. Events from the manager reach their card through FindCard. Skipping a
 * daily mission takes two steps: _skipCaller remembers the card and the mission, then an advert or
 * a purchase leads to OnSkipConfirmed. E-sports skips cost tickets and go directly to the manager.
 * RefreshNotification counts the waiting rewards.
 */
using System.Collections;
using Purchase;
using Vehicle;
using Zorvik.Achievements;
using Zorvik.GameManagement;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.MainMenu;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Player.Ads;
using Zorvik.Kivo.Race;
using Zorvik.Missions;
using Zorvik.Network;
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Zorvik.Kivo.Missions.UI;

/// <summary>The page with the cards of the player's missions.</summary>
public sealed class MissionsMenuPanel : MainMenuPanel
{
    private const int RegularCards = KivoMissionsManager.MAX_ACTIVE_REGULAR_MISSIONS_COUNT;

    /// <summary>Minimum seconds between two attempts to skip an e-sports mission.</summary>
    private const float SkipInterval = 1f;

    [Authored]
    internal MissionItemUI _missionItemTemplate = null!;

    [Authored]
    internal EsportMissionItemUI _esportMissionItemTemplate = null!;

    [Authored]
    internal UiRect _missionItemsParent = null!;

    /// <summary>The first four cards show regular missions, the others e-sports missions. Null entries are replaced by new cards.</summary>
    [Authored(isOptional: true)]
    internal List<MissionItemUI?> _missionItems = [];

    /// <summary>The achievement menu, which opens from this page.</summary>
    [Authored]
    internal UIAchievementMenu? _achievements;

    /// <summary>Makes the button of the achievement menu flash.</summary>
    [Authored]
    internal UIFlashingButton? _achievementsFlash;

    /// <summary>
    /// Set by Prepare and Hide, cleared by InitMissionItems. It makes the page pick up missions
    /// that changed while it was hidden, and saves a second pass when Show follows InitializePanel.
    /// </summary>
    private bool _mustRefreshCards = true;
    private float _nextCooldownUpdate;
    /// <summary>
    /// The minimum value lets the first attempt pass the interval check at any time.
    /// </summary>
    private float _lastSkipTry = float.MinValue;

    /// <summary>The mission that the player wants to skip. Its card may show another mission by now.</summary>
    private (MissionItemUI Card, IMission Mission)? _skipCaller;
    private KivoAdData? _skipAd;

    private static KivoMissionsManager? Missions => KivoMissionsManager.Instance;

    /// <summary>
    /// Subscribes for the whole life of the menu and not just while the page is open, because the
    /// number on the page's button must be right while the page is hidden. OnMenuDestroyed has to
    /// undo each subscription.
    /// </summary>
    public override void OnMenuStart()
    {
        if (Missions is { } missions)
        {
            missions.MissionFinishedEvent += OnMissionFinished;
            missions.DailyMissionChangedEvent += OnDailyMissionChanged;
            missions.MissionsInitializedEvent += RefreshNotification;
        }
        if (AchievementManager.TryGetInstance is { } achievements)
        {
            achievements.AchievementComplete += OnAchievementComplete;
            achievements.AchievementConsumed += OnAchievementConsumed;
        }
        RefreshNotification();
    }

    /// <summary>
    /// OnDestroy calls this as well, so each step must bear being run twice.
    /// </summary>
    public override void OnMenuDestroyed()
    {
        if (Missions is { } missions)
        {
            missions.MissionFinishedEvent -= OnMissionFinished;
            missions.DailyMissionChangedEvent -= OnDailyMissionChanged;
            missions.MissionsInitializedEvent -= RefreshNotification;
        }
        if (AchievementManager.TryGetInstance is { } achievements)
        {
            achievements.AchievementComplete -= OnAchievementComplete;
            achievements.AchievementConsumed -= OnAchievementConsumed;
        }
        SetAdListener(false);
    }

    /// <summary>Creates the cards and prepares the achievement menu. The cards' missions are updated when the page opens.</summary>
    public override IEnumerator Prepare()
    {
        InitMissionItems();
        // InitMissionItems has just cleared the flag. It is set again because the missions can
        // change before the page opens. The yields below spread the preparation over several
        // frames.
        _mustRefreshCards = true;
        yield return null;
        ActivateBriefly(SceneObject);
        if (_achievements == null)
            yield break;
        yield return null;
        _achievements.GridLayout.Prepare();
        yield return null;
        ActivateBriefly(_achievements.SceneObject, _achievements.Prepare);
    }

    public override void InitializePanel(UIMainMenu parentMenu)
    {
        base.InitializePanel(parentMenu);
        SetAdListener(true);
        if (_mustRefreshCards)
            InitMissionItems();
    }

    public override void Show()
    {
        base.Show();
        if (_mustRefreshCards)
            InitMissionItems();
        // Time 0 has already passed, so the next frame updates the cooldowns at once instead of up
        // to a second later.
        _nextCooldownUpdate = 0f;
    }

    public override void Hide()
    {
        base.Hide();
        _mustRefreshCards = true;
    }

    public override bool CoversCar => true;

    /// <summary>
    /// The first card with a visible, usable collect button, which means a finished mission. Null
    /// if there is none; GetFirstSelectable then falls back to the base class.
    /// </summary>
    public override Selectable? PreferredSelection =>
        _missionItems
            .Find(static item => item?._collectRewardsButton is { Interactable: true, SceneObject.ActiveInHierarchy: true })
            ?._collectRewardsButton;

    public override SceneObject? GetFirstSelectable() => PreferredSelection?.SceneObject ?? base.GetFirstSelectable();

    /// <summary>Starts the mission's race. Returns false if there is no such race.</summary>
    public bool TryLaunchMission(IMission mission)
    {
        if (mission is not KivoFinishSingleESportRaceMission raceMission)
            return false;
        KivoRacesCatalog? catalog = DatabaseManager.TryGetInstance?.GetCatalog<KivoRacesCatalog>();
        if (
            catalog?.RaceEvents.Values.FirstOrDefault(static each => each.GameMode == GameManager.DunvikGameModes.Single) is not { } singles
        )
        {
            Logger.LogError(nameof(MissionsMenuPanel), "Single race event not found");
            return false;
        }
        if (catalog.GetEventRaceList(singles).Find(race => race.TrackUID == raceMission.TrackUID) is not { } found)
        {
            Logger.LogError(nameof(MissionsMenuPanel), $"Race not found from track : {raceMission.TrackUID}");
            return false;
        }
        // Reached only after all the checks, so a failed launch doesn't change the page on which
        // the menu opens.
        UIMainMenu.SetInitialPanelToDisplay(InitialPanelType.Missions);
        // If the mission names no real segment, the segment of the race that was found applies;
        // otherwise the mission's own segment wins.
        SegmentType segment = raceMission._segment is SegmentType.Count or SegmentType.NoSegment ? found.Segment : raceMission._segment;
        MainMenuRaceSelector.Instance.StartESportMission(
            found.UniqueID,
            segment,
            raceMission.LapsCount,
            GameDifficulty.Hard,
            raceMission.MaxPiAllowed
        );
        return true;
    }

    protected override void OnFrame()
    {
        float now = ZorvikTime.RealtimeSinceStartup;
        if (now < _nextCooldownUpdate)
            return;
        // Limits the work to about once per second of real time: an update at 10.2 allows the next
        // one at 11.2. Cards without a cooldown return at once.
        _nextCooldownUpdate = now + 1f;
        for (int i = _missionItems.Count - 1; i >= 0; i--)
            _missionItems[i]?.UpdateCooldown();
    }

    protected override void OnDestroy()
    {
        OnMenuDestroyed();
        base.OnDestroy();
    }

    private static T Make<T>(T template, UiRect parent)
        where T : MissionItemUI
    {
        T card = Clone(template, parent);
        // An inactive template would otherwise give an invisible card.
        card.SceneObject.SetActive(true);
        return card;
    }

    private void InitMissionItems()
    {
        for (int i = 0; i < _missionItems.Count; i++)
        {
            // Cards from an earlier call stay, so their events aren't subscribed a second time.
            if (_missionItems[i] is not null)
                continue;
            MissionItemUI card =
                i < RegularCards ? Make(_missionItemTemplate, _missionItemsParent) : Make(_esportMissionItemTemplate, _missionItemsParent);
            card.RewardReceivedEvent += OnMissionRewardCollected;
            card.MissionSkipIntentEvent += OnMissionSkipIntent;
            if (card.SkipItemPack is { } pack)
                pack.PurchaseCompleteEvent += OnSkipPurchased;
            _missionItems[i] = card;
        }
        // The services may have sent the e-sports missions only after the login.
        Missions?.InitEsportMissionsFromProfile();
        // The order decides the places: current missions come first, then daily ones. With two
        // current missions and one daily mission, places 0 to 2 are filled and place 3 gets null,
        // which empties its card.
        IMission[] regular = [.. Missions?.CurrentMissions.OfType<IMission>() ?? [], .. Missions?.DailyMissions ?? []];
        // E-sports missions are counted from the first place after the regular ones. With four
        // regular places out of six, place 4 shows e-sports mission 0 and place 5 shows mission 1.
        int regularPlaces = Math.Min(_missionItems.Count, RegularCards);
        for (int i = 0; i < _missionItems.Count; i++)
        {
            // The loop above has filled each place, so no entry is null here. Init flips only
            // cards whose mission has changed or whose reward is being collected.
            _missionItems[i]!.Init(
                i < regularPlaces ? regular.ElementAtOrDefault(i) : Missions?.EsportMissions.ElementAtOrDefault(i - regularPlaces)
            );
        }
        _mustRefreshCards = false;
    }

    private void OnMissionFinished(IMission mission)
    {
        RefreshNotification();
        // A mission without a card on the page changes only the notification.
        FindCard(mission)?.RefreshMissionUI(mission);
    }

    private void OnMissionRewardCollected(MissionItemUI card, IMission? newMission)
    {
        RefreshNotification();
        // The card still counts as collecting at this point, so Init flips it even for the same
        // mission and then allows the next collection. Null leaves the card empty.
        card.Init(newMission);
    }

    /// <summary>Shows the next daily mission. Called when the previous one has expired.</summary>
    private void OnDailyMissionChanged(IMission former, IMission? newMission) => FindCard(former)?.Init(newMission);

    private void OnMissionSkipIntent(MissionItemUI card)
    {
        if (card.Mission is not { } mission)
            return;
        // An e-sports skip is requested right away. For other missions the wish is only
        // remembered, because the advert or the purchase that confirms it ends later.
        if (mission.MissionType == MissionType.ESport)
            OnEsportMissionSkipIntent(mission);
        else
            _skipCaller = (card, mission);
    }

    private void OnSkipPurchased(MissionItemUI card, bool success)
    {
        // The mission comes from the pack and not from the card, which may have changed during the
        // purchase. The pack clears SkippedMission right after this event, so it has to be read
        // now.
        if (!success || card.SkipItemPack?.SkippedMission is not { } mission)
            return;
        _skipCaller = (card, mission);
        OnSkipConfirmed();
    }

    /// <summary>
    /// Skips the mission after an advert or a purchase. Does nothing if the mission has been completed or replaced in the meantime.
    /// </summary>
    private void OnSkipConfirmed()
    {
        if (_skipCaller is not { } caller)
            return;
        // Cleared before anything else, so that a second confirmation for the same wish finds
        // nothing to skip.
        _skipCaller = null;
        if (Missions is not { } missions || !missions.IsCurrentDailyMission(caller.Mission) || caller.Mission.IsFinished())
        {
            // Redraws what the card shows now, which also brings back the collect button that the
            // click on skip has hidden.
            if (caller.Card.Mission is { } shown)
                caller.Card.RefreshMissionUI(shown);
            return;
        }
        // If the mission has moved to another card, that card gets the next one. If no card shows
        // it any more, the card where the skip began is used.
        IMission? next = missions.SkipMission(caller.Mission);
        (FindCard(caller.Mission) ?? caller.Card).Init(next);
    }

    private void OnEsportMissionSkipIntent(IMission mission)
    {
        float now = ZorvikTime.RealtimeSinceStartup;
        // After an attempt at 5.0 seconds, a click at 5.8 is ignored and one at 6.1 passes.
        // Ignored clicks don't extend the wait, because the time is stored only after this check.
        if (Missions is not { } missions || now - _lastSkipTry <= SkipInterval)
            return;
        _lastSkipTry = now;
        int cost = DatabaseManager
            .TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()
            ?.Description?.KivoESportDescription.MissionSkipCreditsCost
            ?? 0;
        // Without a player the left side is null and the comparison is false, so the skip isn't
        // requested.
        if (KivoPlayerProfile.Current?.WalletProfile.KivoTickets >= cost)
        {
            // Opened before the request and closed in the callback whether or not the skip
            // succeeded, so the dialog can't stay open after an answer.
            PurchaseProgressDialog wait = PurchaseProgressDialog.Begin();
            missions.SkipEsportMission(mission, (success, skipped, next) =>
            {
                wait.End();
                OnEsportMissionSkipConfirmed(success, skipped, next);
            });
        }
        else
        {
            KivoShopService
                .Get()
                ?.NotEnoughCurrency(
                    IPlayerProfileGameContext.GetAnalyticsPlayerData(),
                    new PurchaseData("ESportMissionSkip", CurrencyType.KivoCredits, cost)
                );
            PurchaseHelper.GoToCashShop(Consumable.KivoTicket, null);
            FindCard(mission)?.RefreshMissionUI(mission);
        }
    }

    private void OnEsportMissionSkipConfirmed(bool success, IMission? skipped, IMission? next)
    {
        if (skipped is null)
            return;
        // The card is looked up again because the answer comes through a callback, and the cards
        // may have changed by then. After a refusal the skipped mission stays and is drawn again.
        if (FindCard(skipped) is not { } card)
            Logger.LogError(nameof(MissionsMenuPanel), "Could not find the esport mission item");
        else if (success)
            card.Init(next);
        else
            card.RefreshMissionUI(skipped);
    }

    /// <summary>
    /// Null entries and empty cards don't match, because the mission that is sought is not null.
    /// </summary>
    private MissionItemUI? FindCard(IMission mission) => _missionItems.FindLast(card => card?.Mission == mission);

    private void OnAchievementComplete(Achievement achievement, QuorAchievementProfile record) => RefreshNotification();

    private void OnAchievementConsumed(bool success, Achievement achievement, QuorAchievementProfile? record, RewardList? rewards) =>
        RefreshNotification();

    /// <summary>Shows the number of available rewards on the page's button.</summary>
    private void RefreshNotification()
    {
        int achieved = AchievementManager.TryGetInstance?.CountWaitingRewards() ?? 0;
        if (_achievementsFlash != null)
            _achievementsFlash.Enabled = achieved > 0;
        // The flashing button is set before this return, because it needs neither the missions nor
        // the navigation bar.
        if (Missions is not { } missions || MainMenuNavigator.TryGetInstance is not { } bar || !bar.HasPage(MainMenuPage.Challenges))
            return;
        // With one achievement, two finished regular missions, no daily one and one e-sports
        // mission, the button shows 4, or 3 while e-sports missions are closed.
        int count =
            achieved
            + missions.GetFinishedMissionsCount()
            + missions.GetFinishedDailyMissionsCount()
            + (EsportMissionItemUI.IsOpen ? missions.GetFinishedEsportMissionsCount() : 0);
        if (count > 0)
            bar.GetButton(MainMenuPage.Challenges).ShowNumberedNotification(count);
        else
            bar.GetButton(MainMenuPage.Challenges).HideNumberedNotification();
    }

    /// <summary>Subscribes to the current ad data. An update of the player's profile may have replaced the previous data.</summary>
    private void SetAdListener(bool isOn)
    {
        // Unsubscribes from the stored object, since the profile may hold another one by now. This
        // also keeps repeated calls with true from subscribing twice.
        if (_skipAd is { } former)
            former.AdCompleted -= OnSkipConfirmed;
        _skipAd = isOn ? KivoPlayerProfile.Current?.AdsProfile.SkipChallengeAd : null;
        if (_skipAd is { } film)
            film.AdCompleted += OnSkipConfirmed;
    }
}
