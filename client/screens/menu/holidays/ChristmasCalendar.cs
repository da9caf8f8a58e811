using System.Globalization;
using SeasonalContent;
using Zorvik.Kivo.Player;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>The holiday calendar. The last special day has a large door, the other days have small doors.</summary>
public sealed class ChristmasCalendar : PopupWidget, IBackButtonUser
{
    /// <summary>Opens the offer for the pass, which unlocks the rewards behind the doors.</summary>
    [Authored]
    internal SceneObject _seeOfferButton = null!;

    /// <summary>Blocks the doors while a reward is being collected.</summary>
    [Authored]
    internal SceneObject _rayCastBlocker = null!;

    /// <summary>Indexed by day.</summary>
    [Authored]
    internal ChristmasCalendarSlots[] _calendarSlotArray = [];

    [Authored]
    internal ChristmasCalendarSlots _bigRewardSlot = null!;

    // Paths of the icons for the small free rewards: tickets and points.
    [Authored]
    internal string _creditSpritePath = "";

    [Authored]
    internal string _ressourcePointSpritePath = "";

    /// <summary>Shows until when doors can be opened.</summary>
    [Authored]
    internal LocalizedRichText _endText = null!;

    /// <summary>The date for which the doors were filled, in UTC.</summary>
    private DateTime _shownDate;

    private static KivoChristmasPassProfile? Pass => KivoPlayerProfile.Current?.ChristmasPassProfile;

    private static bool IsOver => Pass?.IsChristmasPassOnGoing(SeasonalManager.GetSeasonalUTCNow()) == false;

    public override void Show()
    {
        // The calendar may have ended while another popup covered it.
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
        _endText.AddReplacementString(
            "%%date%%",
            string.Create(CultureInfo.InvariantCulture, $"{LocalizationTools.FormatddMMMM(end)}, {end:HH:mm}")
        );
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

    /// <summary>
    /// Returns the first door that can be opened or has a reward to collect. If there is none, returns the popup's usual first control.
    /// </summary>
    public override SceneObject? GetFirstSelectable()
    {
        if (Array.Find(_calendarSlotArray, static door => door.IsWaiting) is { } waiting)
            return waiting._button.SceneObject;
        return _bigRewardSlot.IsWaiting ? _bigRewardSlot._button.SceneObject : base.GetFirstSelectable();
    }

    /// <summary>Fills the doors of the calendar. Returns false if there is no special day.</summary>
    public bool InitCalendarSlot()
    {
        _shownDate = SeasonalManager.GetSeasonalUTCNow().Date;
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
            if (isThere)
                Bind(_calendarSlotArray[day], day);
        }
        return true;

        void Bind(ChristmasCalendarSlots slot, int day)
        {
            slot.SetProperties(
                days[day],
                day,
                pass.GetDaySprite(day),
                pass.GetDayQuantity(day),
                pass.GetDayTitleText(day),
                Resources.Load<Sprite>(pass.IsDaySmallRewardCredits(day) ? _creditSpritePath : _ressourcePointSpritePath)
            );
            slot.RefreshSlotUI();
        }
    }

    /// <summary>Returns whether a door can be opened or, with the pass, a reward collected.</summary>
    public bool IsRewardToCollect()
    {
        DateTime now = SeasonalManager.GetSeasonalUTCNow();
        if (Pass is not { } pass || !pass.IsChristmasPassOnGoing(now))
            return false;
        bool isOwned = pass.IsChristmasPassOwned();
        List<KivoChristmasPassDayState> days = pass.Days;
        // Check the days that are visible and have begun.
        for (int i = 0; i < days.Count && i < _calendarSlotArray.Length && days[i].Date <= now; i++)
            if (days[i].State == DayState.Hidden || (isOwned && days[i].State == DayState.Available))
                return true;
        return false;
    }

    public void BlockRaycastOnSlots(bool block) => _rayCastBlocker.SetActive(block);

    // Bound to the button.
    public void ShowSeeOfferPopUp()
    {
        // The calendar may have ended while the dialog that opens this offer was visible.
        if (!IsOver)
            Pass?.ShowChristmasPassPurchasePopup(OnChirtsmasPassPurchased);
    }

    public void OnChirtsmasPassPurchased()
    {
        if (_seeOfferButton != null)
            _seeOfferButton.SetActive(false);
        if (this != null && IsOpen)
            InitCalendarSlot();
    }

    /// <summary>
    /// Updates the doors at midnight, and closes this popup when the calendar has ended. The menu normally closes it, but is inactive behind the popup.
    /// </summary>
    protected override void OnFrame()
    {
        base.OnFrame();
        if (!_modalPanel.ActiveInHierarchy)
            return;
        if (IsOver)
            Hide();
        else if (_shownDate != SeasonalManager.GetSeasonalUTCNow().Date)
            InitCalendarSlot();
    }
}
