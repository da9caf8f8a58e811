using System.Globalization;
using SeasonalContent;
using Zorvik.Kivo.Player;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>The calendar of the holidays: a door for each day, and a large one for the last.</summary>
public sealed class ChristmasCalendar : PopupWidget, IBackButtonUser
{
    /// <summary>Leads to the pass, which opens what lies behind the doors.</summary>
    [Authored] internal SceneObject _seeOfferButton = null!;

    /// <summary>Covers the doors while a gift is being taken.</summary>
    [Authored] internal SceneObject _rayCastBlocker = null!;

    /// <summary>Slots by day.</summary>
    [Authored] internal ChristmasCalendarSlots[] _calendarSlotArray = [];
    [Authored] internal ChristmasCalendarSlots _bigRewardSlot = null!;

    /// <summary>What lies in front of the gifts: tickets or points.</summary>
    [Authored] internal string _creditSpritePath = "", _ressourcePointSpritePath = "";

    /// <summary>Says until when doors can be opened.</summary>
    [Authored] internal LocalizedRichText _endText = null!;

    private static KivoChristmasPassProfile? Pass => KivoPlayerProfile.Current?.ChristmasPassProfile;

    private static bool IsOver => Pass?.IsChristmasPassOnGoing(SeasonalManager.GetSeasonalUTCNow()) == false;

    public override void Show()
    {
        // They may have ended while another popup covered it.
        if (IsOver)
        {
            Hide();
            return;
        }
        if (!InitCalendarSlot())
        {
            Logger.LogError(GetType().Name, "Unable to initialize the calendar properly");
            return;
        }
        base.Show();
        DateTime end = DateTime.SpecifyKind(Pass!.End, DateTimeKind.Utc).ToLocalTime();
        _endText.AddReplacementString("%%date%%", string.Create(CultureInfo.InvariantCulture, $"{LocalizationTools.FormatddMMMM(end)}, {end:HH:mm}"));
        _seeOfferButton.SetActive(Pass?.IsChristmasPassOwned() != true);
        BlockRaycastOnSlots(false);
        BackButton.TryGetInstance?.UnregisterUser(this);
        BackButton.TryGetInstance?.RegisterUser(this);
    }

    public override void Hide()
    {
        BackButton.TryGetInstance?.UnregisterUser(this);
        base.Hide();
    }

    public void OnBackButtonClicked() => Hide();

    /// <summary>Where something waits for the player.</summary>
    public override SceneObject? GetFirstSelectable() =>
        (Array.Find(_calendarSlotArray, static door => door.IsWaiting) ?? (_bigRewardSlot.IsWaiting ? _bigRewardSlot : null))?._button.SceneObject ?? base.GetFirstSelectable();

    /// <summary>False when there are no days, or none that is special.</summary>
    public bool InitCalendarSlot()
    {
        if (Pass is not { Days: { Count: > 0 } days } pass)
        {
            Logger.LogError(GetType().Name, "KivoPlayerProfile.ChristmasPassProfile profile has no Days");
            return false;
        }
        int special = days.FindLastIndex(static day => day.Data.IsSpecialDay);
        if (special < 0)
        {
            Logger.LogWarning(GetType().Name, "can not find big reward in _playerProfile.ChristmasPassProfile.Days");
            return false;
        }
        Bind(_bigRewardSlot, special);
        for (int day = 0; day < _calendarSlotArray.Length; day++)
        {
            bool isThere = day < days.Count && day != special;
            _calendarSlotArray[day].SceneObject.SetActive(isThere);
            if (isThere) Bind(_calendarSlotArray[day], day);
        }
        return true;

        void Bind(ChristmasCalendarSlots slot, int day)
        {
            slot.SetProperties(days[day], day, pass.GetDaySprite(day), pass.GetDayQuantity(day), pass.GetDayTitleText(day),
                Resources.Load<Sprite>(pass.IsDaySmallRewardCredits(day) ? _creditSpritePath : _ressourcePointSpritePath));
            slot.RefreshSlotUI();
        }
    }

    /// <summary>A door waits to be opened, or with the pass a gift to be taken.</summary>
    public bool IsRewardToCollect()
    {
        DateTime now = SeasonalManager.GetSeasonalUTCNow();
        if (Pass is not { } pass || !pass.IsChristmasPassOnGoing(now)) return false;
        bool isOwned = pass.IsChristmasPassOwned();
        List<KivoChristmasPassDayState> days = pass.Days;
        // Looks at the days that one can see and that have come.
        for (int i = 0; i < days.Count && i < _calendarSlotArray.Length && days[i].Date <= now; i++)
            if (days[i].State == DayState.Hidden || (isOwned && days[i].State == DayState.Available)) return true;
        return false;
    }

    public void BlockRaycastOnSlots(bool block) => _rayCastBlocker.SetActive(block);

    // Bound to the button.
    public void ShowSeeOfferPopUp()
    {
        // The question that leads here may have stood there for long.
        if (!IsOver) Pass?.ShowChristmasPassPurchasePopup(OnChirtsmasPassPurchased);
    }

    public void OnChirtsmasPassPurchased()
    {
        if (_seeOfferButton != null) _seeOfferButton.SetActive(false);
        if (this != null && IsOpen) InitCalendarSlot();
    }

    /// <summary>The menu behind it, which knows when the holidays end, rests meanwhile.</summary>
    protected override void OnFrame()
    {
        base.OnFrame();
        if (_modalPanel.ActiveInHierarchy && IsOver) Hide();
    }
}
