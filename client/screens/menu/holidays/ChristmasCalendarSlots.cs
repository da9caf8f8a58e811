using System.Globalization;
using global::Network;
using Purchase;
using SeasonalContent;
using Zorvik.Kivo.Customization;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.Rewards;
using Zorvik.Kivo.UI;
using Zorvik.Network;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>A door of the calendar. Opening it gives a small free reward. The main reward requires the pass.</summary>
public sealed class ChristmasCalendarSlots : Component
{
    private const string POPUP_REWARD_CLAIM_BUTTON = "COMMON_RETRIEVE";
    private const string POPUP_REWARD_SEE_OFFER_BUTTON = "COMMON_SEE_OFFER";
    private const string DayForm = "yyyy-MM-dd";
    private const float SPECIAL_DAYS_DATE_SCALE = 1.5f;

    [Authored]
    internal ChristmasCalendar ChristmasCalendarRef = null!;

    [Authored]
    internal SceneObject _lockedImage = null!;

    [Authored]
    internal SceneObject _borderGradient = null!;

    [Authored]
    internal SceneObject _specialDayGrayImage = null!;

    [Authored]
    internal Label _dateText = null!;

    [Authored]
    internal Label _rewardNumberText = null!;

    [Authored]
    internal Color _normalDayColor = Color.Magenta;

    [Authored]
    internal Color _specialDayColor = Color.Magenta;

    [Authored]
    internal Color _lockedDateColor = Color.White;

    [Authored]
    internal Color _openDateColor = Color.White;

    /// <summary>Shown while the door can be opened.</summary>
    [Authored]
    internal SceneObject _availableContainer = null!;

    [Authored]
    internal Image _openGradient = null!;

    [Authored]
    internal Image _rewardImage = null!;

    [Authored]
    internal Image _freeRewardAnimation = null!;

    [Authored]
    internal SceneObject _openContainer = null!;

    [Authored]
    internal SceneObject _grayRewardImage = null!;

    [Authored]
    internal Button _button = null!;

    // While a main reward is waiting, players with the pass see the first object. Players without the pass see the second.
    [Authored]
    internal SceneObject _claimContainer = null!;

    [Authored]
    internal SceneObject _passContainer = null!;

    private KivoChristmasPassDayState _day;
    private int _slotIndexInList = -1;
    private int _numberOfReward;
    private string _rewardTitle = "";

    /// <summary>
    /// Whether a request is pending. The door then ignores presses, because the calendar only blocks the pointer, not the keyboard or a gamepad.
    /// </summary>
    private bool _isClaiming;

    private string DayKey => _day.Date.ToString(DayForm, CultureInfo.InvariantCulture);

    /// <summary>Whether there is something to open or collect.</summary>
    internal bool IsWaiting => SceneObject.ActiveSelf && _button.Interactable && (_day.State == DayState.Hidden || CanClaim);

    private bool CanClaim => _day.State == DayState.Available && Pass?.IsChristmasPassOwned() == true;

    private static KivoChristmasPassProfile? Pass => KivoPlayerProfile.Current?.ChristmasPassProfile;

    public void SetProperties(KivoChristmasPassDayState day, int index, Sprite? reward, int quantity, string title, Sprite? freeReward)
    {
        _day = day;
        _slotIndexInList = index;
        _numberOfReward = quantity;
        _rewardTitle = title;
        _rewardNumberText.SceneObject.SetActive(quantity > 0);
        _rewardNumberText.Text = $"x{quantity}";
        _rewardImage.Sprite = reward;
        _freeRewardAnimation.Sprite = freeReward;
        _freeRewardAnimation.SceneObject.SetActive(false);
    }

    public void RefreshSlotUI()
    {
        bool isSpecial = _day.Data.IsSpecialDay;
        bool hasCome = _day.Date <= SeasonalManager.GetSeasonalUTCNow();
        _dateText.Text = _day.Date.ToString("dd", CultureInfo.InvariantCulture);
        _dateText.Transform.LocalScale = isSpecial
            ? new Vector3(SPECIAL_DAYS_DATE_SCALE, SPECIAL_DAYS_DATE_SCALE, SPECIAL_DAYS_DATE_SCALE)
            : Vector3.One;
        _dateText.Color = hasCome ? _openDateColor : _lockedDateColor;
        _borderGradient.SetActive(hasCome);
        _lockedImage.SetActive(!hasCome && !isSpecial);
        _specialDayGrayImage.SetActive(!hasCome && isSpecial);
        _availableContainer.SetActive(hasCome && _day.State == DayState.Hidden);
        _openContainer.SetActive(hasCome && _day.State != DayState.Hidden);
        _grayRewardImage.SetActive(_day.State == DayState.Collected);
        _claimContainer.SetActive(CanClaim);
        _passContainer.SetActive(_day.State == DayState.Available && !CanClaim);
        _openGradient.Color = isSpecial ? _specialDayColor : _normalDayColor;
        _button.Interactable = hasCome && _day.State != DayState.Collected;
    }

    // Bound to the door.
    public void Claim()
    {
        if (_isClaiming || KivoPlayerProfile.Current is not { } player)
            return;
        if (_day.State == DayState.Hidden)
        {
            _isClaiming = true;
            GSManager.Instance.AddRequest(new GSOpenChristmasPassDayRequest(DayKey, player, OpenSlotCallBack));
        }
        else if (_day.State == DayState.Available)
        {
            bool isOwned = player.ChristmasPassProfile.IsChristmasPassOwned();
            if (isOwned)
                ChristmasCalendarRef.BlockRaycastOnSlots(true);
            KivoRewardFeedbackManager.Instance.ShowSpecialReward(
                SpecialRewardType.Custom,
                _rewardImage.Sprite,
                _rewardTitle,
                _numberOfReward,
                isOwned ? POPUP_REWARD_CLAIM_BUTTON : POPUP_REWARD_SEE_OFFER_BUTTON,
                isOwned ? ClaimReward : ChristmasCalendarRef.ShowSeeOfferPopUp
            );
        }
    }

    private void OpenSlotCallBack(bool success)
    {
        if (this == null)
            return;
        _isClaiming = false;
        if (!success)
        {
            Logger.LogError(GetType().Name, "unable to update OpenSlotCallBack");
            return;
        }
        _freeRewardAnimation.SceneObject.SetActive(true);
        UpdateStateAndData();
        RefreshSlotUI();
    }

    private void ClaimReward()
    {
        if (KivoPlayerProfile.Current is not { } player)
            return;
        _isClaiming = true;
        GSManager.Instance.AddRequest(new GSClaimChristmasPassGiftRequest(DayKey, player, ClaimSlotCallBack));
    }

    private void ClaimSlotCallBack(bool success, ConsumablesDictionary? consumables, List<RewardList>? rewardLists)
    {
        if (this == null)
            return;
        _isClaiming = false;
        if (!success)
        {
            Logger.LogError(GetType().Name, "unable to update ClaimSlotCallBack");
            ChristmasCalendarRef.BlockRaycastOnSlots(false);
            return;
        }
        List<PerformancePartDescription> parts = [];
        foreach (string id in (rewardLists ?? []).SelectMany(static list => list.Items))
            if (RewardsHelper.GetItemDescription(id) is { } gift)
                ReceiveGift(gift, parts);
        KivoRewardFeedbackManager.Instance.SetPartsFeedback(parts);
        RnDHelpers.RefreshMainMenuPartNotifications();
        KivoRewardFeedbackManager.Instance.DisplayAllRewards(DisplayedPartCallBack, displayEquipButton: false);
        UpdateStateAndData();
        RefreshSlotUI();
    }

    /// <summary>
    /// Handles an item of the main reward. Parts are added to the list. For a sticker, helmet, car or livery, requests the player's profile again.
    /// </summary>
    private static void ReceiveGift(ItemDescription item, List<PerformancePartDescription> parts)
    {
        if (item.Type == PurchaseType.PerformancePart)
        {
            if (int.TryParse(item.UniqueID, CultureInfo.InvariantCulture, out int uid) && RnDHelpers.FindPartDesc(uid) is { } part)
                parts.Add(part);
            else
                Logger.LogError(nameof(ChristmasCalendarSlots), $"Unknown part UID {item.UniqueID}");
            return;
        }
        if (
            item.Type is not (PurchaseType.KivoSticker or PurchaseType.OfficialHelmet or PurchaseType.Vehicle or PurchaseType.Livery)
            || KivoPlayerProfile.Current is not { } player
        )
            return;
        RequestHelper.Instance.PerformUpdatePlayerProfile(player, null);
        if (item.Type == PurchaseType.Livery)
            KivoCustomizationHelpers.OnLiveryPurchasedFromStore();
    }

    private void DisplayedPartCallBack()
    {
        if (this != null)
            ChristmasCalendarRef.BlockRaycastOnSlots(false);
    }

    /// <summary>Updates the day from the profile after a response.</summary>
    private void UpdateStateAndData()
    {
        if (Pass?.Days.ElementAtOrDefault(_slotIndexInList) is { Data: not null } day && day.Date == _day.Date)
            _day = day;
        else
            Logger.LogWarning(GetType().Name, "calendarSlor date is not the same as the one in Days list");
    }
}
