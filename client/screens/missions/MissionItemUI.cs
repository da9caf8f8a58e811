/*
 * Fills a mission card from an IMission and reports the player's actions through two events. Init
 * chooses between an empty card, a plain refresh and a flip; the flip starts a routine that calls
 * RefreshMissionUI halfway through the clip. _refresh keeps that routine so that it can be stopped
 * when the card is flipped again, enabled or destroyed. Collecting runs from
 * OnCollectRewardClicked through the manager to OnRewardReceived, which raises
 * RewardReceivedEvent; the subscriber's next Init call makes the card ready to collect again.
 * MissionsUISettings supplies the background tints.
 */
using System.Collections;
using Purchase;
using Store;
using Zorvik.Common.MainMenu;
using Zorvik.Kivo.Player;
using Zorvik.Localization;
using Zorvik.Missions;
using Zorvik.UI;

namespace Zorvik.Kivo.Missions.UI;

/// <summary>Colours of the cards, one for each tinted image.</summary>
public sealed class MissionsUISettings : DataAsset
{
    /// <summary>
    /// Colour i tints background image i of a card while its mission is unfinished.
    /// </summary>
    [Authored]
    internal List<Color> _backgroundDefaultColors = [];

    [Authored]
    internal List<Color> _backgroundCompletedColors = [];

    public IReadOnlyList<Color> BackgroundDefaultColors => _backgroundDefaultColors;
    public IReadOnlyList<Color> BackgroundCompletedColors => _backgroundCompletedColors;
}

/// <summary>A card that shows a mission with its objective, progress and reward. The card flips when it changes to another mission.</summary>
public partial class MissionItemUI : Component
{
    [Authored]
    internal SceneObject _noCurrentMission = null!;

    [Authored]
    internal SceneObject _missionContainer = null!;

    [Authored]
    internal LocalizedRichText _title = null!;

    [Authored]
    internal LocalizedRichText _description = null!;

    /// <summary>Contains the time left to complete a daily mission.</summary>
    [Authored]
    internal SceneObject? _skippableMissionContainer;

    [Authored]
    internal SceneObject? _skipButton;

    [Authored]
    internal Label? _cooldownText;

    [Authored]
    internal MissionSkipItemPack? _skipItemPack;

    [Authored]
    internal List<Image> _backgrounds = [];

    [Authored]
    internal Image _progressSlider = null!;

    [Authored]
    internal Label _currentProgressText = null!;

    [Authored]
    internal Label _maxProgressText = null!;

    [Authored]
    internal Label _rewardsText = null!;

    [Authored]
    internal Label _rewardTypeIconText = null!;

    [Authored]
    internal Label _rewardXPText = null!;

    [Authored]
    internal Label? _rewardXPIconText;

    [Authored]
    internal Button _collectRewardsButton = null!;

    [Authored]
    internal ClipPlayer _animation = null!;

    [Authored]
    internal string _flipAnimationName = "missionFlip";

    [Authored]
    internal string _flipResetAnimationName = "missionFlipReset";

    [Authored]
    internal CanvasGroup _canvasGroup = null!;

    [Authored]
    internal MissionsUISettings _settings = null!;

    /// <summary>
    /// Set by RefreshMissionUI. While it is null, UpdateCooldown leaves the label alone.
    /// </summary>
    private KivoMissionsProgression.KivoCooldown? _cooldown;
    /// <summary>
    /// True from the click on the collect button until the request fails or Init runs. It blocks a
    /// second request and makes Init flip the card even if the same mission comes back.
    /// </summary>
    private bool _isCollecting;
    private RoutineEx? _refresh;
    private Listeners<Action<MissionItemUI, IMission?>> _rewardReceivedEvent;
    private Listeners<Action<MissionItemUI>> _missionSkipIntentEvent;

    /// <summary>Raised when the reward has been received, with the next mission if there is one.</summary>
    public event Action<MissionItemUI, IMission?> RewardReceivedEvent
    {
        add => _rewardReceivedEvent.Add(value);
        remove => _rewardReceivedEvent.Remove(value);
    }

    public event Action<MissionItemUI> MissionSkipIntentEvent
    {
        add => _missionSkipIntentEvent.Add(value);
        remove => _missionSkipIntentEvent.Remove(value);
    }

    /// <summary>
    /// Null on an empty card and after destruction. Init sets it before it refreshes or flips,
    /// because the flip and the cooldown read the mission from here.
    /// </summary>
    public IMission? Mission { get; private set; }
    public MissionSkipItemPack? SkipItemPack => _skipItemPack;

    /// <param name="mission">null for an empty card.</param>
    public virtual void Init(IMission? mission)
    {
        _noCurrentMission.SetActive(mission is null);
        _missionContainer.SetActive(mission is not null);
        if (mission is null)
        {
            // A flip that is still waiting needs no stop: RefreshLater finds no mission and writes
            // nothing.
            Mission = null;
            _isCollecting = false;
            return;
        }
        // Must be worked out before Mission is overwritten. A card that shows A is refreshed in
        // place by Init(A) and flips for Init(B); after a collected reward it flips for Init(A)
        // too. An empty card takes its first mission without a flip.
        bool turns = Mission is not null && (Mission != mission || _isCollecting);
        Mission = mission;
        if (turns)
            PlayMissionChangeAnimation();
        else
            RefreshMissionUI(mission);
        _isCollecting = false;
    }

    /// <summary>Flips the card to the new mission. Without animation if the card is hidden.</summary>
    public void PlayMissionChangeAnimation()
    {
        if (!SceneObject.ActiveInHierarchy)
        {
            if (Mission is { } mission)
                RefreshMissionUI(mission);
            return;
        }
        // Otherwise the routine of an earlier flip would go on, and its handle would be lost
        // below.
        StopRefresh();
        _animation.Stop();
        _animation.Play(_flipAnimationName);
        // The content changes at the middle of the clip: a clip of 0.6 seconds gives a refresh
        // after 0.3. A missing clip counts as length 0, so the refresh doesn't wait.
        _refresh = RoutineManager.Start(RefreshLater((_animation[_flipAnimationName]?.Clip.Length ?? 0f) / 2f));
    }

    /// <summary>
    /// Writes the given mission to the card but doesn't store it. UpdateCooldown works with the
    /// Mission property, so callers pass the mission that the card holds.
    /// </summary>
    public virtual void RefreshMissionUI(IMission mission)
    {
        SetTextOr(_title, mission.LocalizedTitle, "Missing Title");
        // The mission fills in the description only if its own text was found; the generated
        // default stays as written.
        if (SetTextOr(_description, mission.Description, mission.GenerateMissionDetailsString()))
            mission.SetLocalizedDescription(_description);
        KivoMissionsManager? missions = KivoMissionsManager.Instance;
        bool isFinished = mission.IsFinished();
        // Without a manager the comparison with true fails, so the card offers no skip. A finished
        // mission can't be skipped either, only collected.
        bool isSkippable = missions?.IsMissionSkippable(mission) == true && !isFinished;
        if (_skippableMissionContainer != null)
            _skippableMissionContainer.SetActive(missions?.IsTimedMission(mission) == true && !isFinished);
        if (_skipButton != null)
            _skipButton.SetActive(isSkippable);
        if (isSkippable && _skipItemPack != null && GetSkipMissionStoreItem() is { } item)
            _skipItemPack.Init(item, this);
        // The cooldown has to be stored first, because UpdateCooldown reads it. Calling it here
        // shows the right time at once instead of at the panel's next update.
        _cooldown = GetMissionCooldown(mission);
        UpdateCooldown();
        _progressSlider.FillAmount = mission.GetProgress();
        _currentProgressText.Text = mission.GetFormattedCompletedSteps();
        _maxProgressText.Text = $"{mission.StepCount}";
        // OnSkipMissionClicked hides this button, and a refresh brings it back.
        _collectRewardsButton.SceneObject.SetActive(true);
        _collectRewardsButton.Interactable = isFinished;
        IReadOnlyList<Color> colors = isFinished ? _settings.BackgroundCompletedColors : _settings.BackgroundDefaultColors;
        // Stops at the shorter list: with three images and two colours, the third image keeps its
        // tint.
        for (int i = 0; i < _backgrounds.Count && i < colors.Count; i++)
            _backgrounds[i].Color = colors[i];
        if (mission.GetRewards() is { } rewards)
            UpdateMissionRewardsUI(rewards);
        else
            Logger.Log(GetType().Name, $"Could not find rewards for mission {mission.UniqueID}");
    }

    public void UpdateCooldown()
    {
        if (_cooldown is null || _cooldownText == null || Mission is not { } mission)
            return;
        // Once the time has run out, the label stays at zero instead of showing a negative time.
        TimeSpan left = _cooldown.GetRemainingTimeFromHours(mission.MaxDuration);
        _cooldownText.SetText(
            LocalizationTools.WriteDDHHMMSS(left > TimeSpan.Zero ? left : TimeSpan.Zero, LocalizationTools.TimeSeparator.Space)
        );
    }

    /// <summary>
    /// Gives null if the manager, the item id, the catalogue or the item is missing.
    /// RefreshMissionUI then doesn't initialise the skip pack.
    /// </summary>
    public static QuorInGameStoreItem? GetSkipMissionStoreItem() =>
        KivoMissionsManager.Instance?.DailyMissionSkipItemId is { Length: > 0 } id
        && DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description?.GetConsumable(id) is { } item
            ? new QuorInGameStoreItem(item, item)
            : null;

    // Bound to the card's buttons.

    public void OnCollectRewardClicked()
    {
        if (Mission is not { } mission || !mission.IsFinished() || _isCollecting || KivoMissionsManager.Instance is not { } missions)
            return;
        // Set before the request: if the answer came at once and was a failure, setting it
        // afterwards would leave the button blocked.
        _isCollecting = true;
        missions.RequestReward(mission, OnRewardReceived);
    }

    public void OnSkipMissionClicked()
    {
        _missionSkipIntentEvent.Alive?.Invoke(this);
        _collectRewardsButton.SceneObject.SetActive(false);
    }

    /// <summary>Shows the mission's rewards: experience, another currency or both.</summary>
    protected virtual void UpdateMissionRewardsUI(IReadOnlyList<Reward> rewards)
    {
        // The card is reused, so a mission that gives only experience would otherwise keep the
        // currency of the mission before it.
        _rewardXPText.Text = "";
        _rewardTypeIconText.Text = "";
        _rewardsText.Text = "";
        if (_rewardXPIconText != null)
            _rewardXPIconText.Text = "";
        // There is one place for experience and one for everything else, so of two rewards for the
        // same place the later one is shown.
        foreach (Reward reward in rewards)
        {
            (Label value, Label? icon) =
                reward.Type == Consumable.XP ? (_rewardXPText, _rewardXPIconText) : (_rewardsText, _rewardTypeIconText);
            value.Text = $"+{reward.Value}";
            if (icon != null)
                icon.Text = FormatHelper.GetConsumableIcon(reward.Type);
        }
    }

    protected virtual KivoMissionsProgression.KivoCooldown? GetMissionCooldown(IMission mission) =>
        mission.MissionType == MissionType.Daily ? KivoMissionsManager.Instance?.GetMissionCooldown(mission) : null;

    protected override void OnEnable()
    {
        // If the card was hidden during its flip, show the new mission without the rest of the animation.
        if (_refresh is not null && Mission is { } mission)
            RefreshMissionUI(mission);
        // A refresh that was due has been done above, so the waiting routine can go before the
        // card returns to its resting pose.
        StopRefresh();
        RevertAnimation();
    }

    protected override void OnDestroy()
    {
        // The routine was started through RoutineManager and not by the card, so it is stopped
        // here by hand.
        StopRefresh();
        Mission = null;
        _cooldown = null;
        _rewardReceivedEvent = default;
        _missionSkipIntentEvent = default;
        base.OnDestroy();
    }

    /// <summary>
    /// Shows the mission's own text, or the default text if the mission has none. Returns whether the mission's own text was found.
    /// </summary>
    private static bool SetTextOr(LocalizedRichText place, LocalizedString text, string otherwise)
    {
        // An empty identifier means that the mission has no text of its own. The localised
        // component is then disabled, and the default goes straight to its label.
        place.Enabled = text.Identifier.Length > 0;
        if (place.Enabled)
            return place.SetUniqueId(text.Identifier);
        if (place.Label is { } label)
            label.Text = otherwise;
        return false;
    }

    /// <summary>Applies the rewards even if the card has been destroyed or shows another mission.</summary>
    private void OnRewardReceived(bool success, List<RewardList>? rewards, IMission? newMission)
    {
        // The request can outlive the card, and this comparison tells whether the card has been
        // destroyed.
        bool isGone = this == null;
        // Comes before both early returns, so the player gets the rewards without a card too.
        // Lists marked as consumed are skipped, so they aren't granted twice.
        if (KivoPlayerProfile.Current is { } player)
            foreach (RewardList list in rewards ?? [])
                if (!list.AlreadyConsumed)
                    list.ApplyRewardsToProfile(player, silent: isGone);
        if (isGone)
            return;
        if (!success)
        {
            // Lets the player try again. After a success the flag stays set until Init, which
            // needs it to decide on the flip.
            _isCollecting = false;
            return;
        }
        Common.MainMenu.MainMenu.Current?.UIMainMenu?.Header?.UpdateHeader();
        _rewardReceivedEvent.Alive?.Invoke(this, newMission);
    }

    private IEnumerator RefreshLater(float seconds)
    {
        float end = ZorvikTime.RealtimeSinceStartup + seconds;
        while (ZorvikTime.RealtimeSinceStartup < end)
            yield return null;
        // Cleared before the refresh, so that OnEnable doesn't take it for one that is still due.
        // The mission is read only now, because Init may have changed it during the wait.
        _refresh = null;
        if (Mission is { } mission)
            RefreshMissionUI(mission);
    }

    private void StopRefresh()
    {
        if (_refresh is not null)
            RoutineManager.Stop(_refresh);
        _refresh = null;
    }

    private void RevertAnimation()
    {
        _animation.Stop();
        _animation.Play(_flipResetAnimationName);
        // Makes the card fully visible, whatever alpha an interrupted flip has left.
        _canvasGroup.Alpha = 1f;
    }
}
