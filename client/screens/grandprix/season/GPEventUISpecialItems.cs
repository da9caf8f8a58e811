using System.Globalization;
using Zorvik.Kivo.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>A special reward in the season's calendar, for completing enough grands prix.</summary>
public abstract class GPEventUISpecialCalendarItem : IGPEventUISeasonCalendarItem
{
    [Authored]
    internal Label _title = null!;

    [Authored]
    internal Label _prize = null!;

    /// <summary>Contains "%%done%%" and "%%all%%".</summary>
    [Authored]
    internal LocalizedRichText _progress = null!;

    public abstract void OnRewardsButtonClick();

    public override void Initialize(IEventUISubPanel parentSubPanel, IKivoEventDescription? eventDescription)
    {
        base.Initialize(parentSubPanel, eventDescription);
        if (eventDescription is not GPEventSpecialDescription special)
            return;
        _title.Text = special.LocalizedName;
        List<int> events = special._gpEventDescriptionToFinishUIDs;
        _progress.AddReplacementString(
            "%%done%%",
            $"{events.Count(static uid => GPEventManager.TryGetInstance?.GetCurrentGPEventProfile(uid) is { WasCompleted: true })}"
        );
        _progress.AddReplacementString("%%all%%", $"{events.Count}");
        _prize.Text = special.GPEventRewardsWithCondition is [var tier, ..]
            ? string.Create(
                CultureInfo.InvariantCulture,
                $"{tier.Reward.KivoCredits} {FormatHelper.GetConsumableIcon(Consumable.KivoTicket)}   {tier.Reward.ResourcePoints} {FormatHelper.GetConsumableIcon(Consumable.ResourcePoint)}"
            )
            : "";
    }

    /// <summary>Shows the date on which the results phase starts. The grands prix can be completed until then.</summary>
    public override void InitializeDate(IKivoEventDescription eventDescription)
    {
        base.InitializeDate(eventDescription);
        if (_date != null)
            _date.Text = EventEndDate == DateTime.MaxValue ? "" : ComputeUTCDateToLocalText(EventEndDate);
    }
}

public sealed class GPEventUIMidSeasonCalendarItem : GPEventUISpecialCalendarItem
{
    // Bound to the button.
    public override void OnRewardsButtonClick() => CalendarTab?.OpenRewardsTab();
}

public sealed class GPEventUIEndSeasonCalendarItem : GPEventUISpecialCalendarItem
{
    // Bound to the button.
    public override void OnRewardsButtonClick()
    {
        if (CalendarTab is not { CurSeasonDescription: { } season, SeasonSubPanel.GPEventMainMenuPanel: { } page })
            Logger.LogWarning(GetType().Name, "seasonDescription is null");
        else
            page.OpenSeasonRewardsSubPanel(season.UniqueID, GPEventHelper.GetLeaguePool(season));
    }
}
