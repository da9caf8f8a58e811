/*
 * Shows a day's rewards in two panels: the total per currency, and a row for each event. `Init`
 * lets the base class fill the total through `DisplayRewards`, then selects the summary and clones
 * a `DailyRewardDetail` for each reward list. Later, `DailyRewardFooter` calls `SelectMode` to
 * switch panels and reads `DisplayMode` to choose its buttons. Both panels are filled by then, so
 * switching only toggles their visibility.
 */
using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Localization;
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Rewards;

/// <summary>The rewards of a day, as a total or by event.</summary>
public sealed class DailyRewardContent : IChampionshipRewardContent
{
    public enum Mode
    {
        Summary = 0,
        Detail = 1,
    }

    [Authored]
    internal SceneObject _normalModePanel = null!;

    [Authored]
    internal SceneObject _detailsModePanel = null!;

    [Authored]
    internal DailyRewardDetail _rewardDetailTemplate = null!;

    /// <summary>Contains a row for each event.</summary>
    [Authored]
    internal Transform _scrollableList = null!;

    private Mode _displayMode;

    /// <summary>
    /// The setter only stores the mode. Use `SelectMode` to switch the panels as well.
    /// </summary>
    public Mode DisplayMode
    {
        get => _displayMode;
        set => _displayMode = value;
    }

    public override void Init(Message message, RewardMessageUI screen)
    {
        base.Init(message, screen);
        SelectMode(Mode.Summary);
        InstantiateDetails(message.RewardLists);
    }

    public void SelectMode(Mode mode)
    {
        _displayMode = mode;
        DisplayModePanel(mode);
    }

    public void DisplayModePanel(Mode mode)
    {
        _normalModePanel.SetActive(mode == Mode.Summary);
        _detailsModePanel.SetActive(mode == Mode.Detail);
    }

    /// <summary>Returns one reward per currency, in the order of their first appearance.</summary>
    public static List<Reward> AgregateRewards(IEnumerable<RewardList> lists)
    {
        // Groups keep the order in which their currencies first appear. For example, lists with A
        // 5, B 2 and A 3 become A 8, B 2.
        IEnumerable<IGrouping<Consumable, Reward>> rewardsByType = lists
            .SelectMany(static list => list.Rewards)
            .GroupBy(static reward => reward.Type);
        return [.. rewardsByType.Select(static same => new Reward(same.Key, same.Sum(static reward => reward.Value)))];
    }

    protected override void DisplayRewards() => _DisplayRewards(AgregateRewards(_rewardMessage.RewardLists));

    private void InstantiateDetails(RewardList[] lists)
    {
        foreach (RewardList list in lists)
        {
            DailyRewardDetail row = Clone(_rewardDetailTemplate, _scrollableList);
            row.SceneObject.SetActive(true);
            row.Init(list);
        }
    }
}

/// <summary>One event of the day: its name, the player's position and the rewards.</summary>
public sealed class DailyRewardDetail : Component
{
    [Authored]
    internal Image? _eventImage;

    [Authored]
    internal Label? _eventName;

    /// <summary>Text with the placeholder "%%currentChampionshipRank%%".</summary>
    [Authored]
    internal LocalizedRichText _rank = null!;

    /// <summary>Filled in this order with the rewards, which are sorted by currency.</summary>
    [Authored]
    internal TextCounter[] _textList = [];

    public void Init(RewardList list)
    {
        if (list is not RewardListEvent day)
        {
            Logger.LogError(nameof(DailyRewardDetail), "Cannot cast reward list as an event reward list");
            return;
        }
        // Without a picture, the image keeps the state it has in the template.
        if (_eventImage != null && FindPicture(day.Event) is { } picture)
        {
            _eventImage!.Sprite = picture;
            _eventImage.Enabled = true;
        }
        // The name is empty if the map isn't available or doesn't contain the event, so a general
        // word replaces it.
        if (_eventName != null)
            _eventName!.Text = IRewardFooter.GetChampionshipName(day) is { Length: > 0 } name ? name : "Championship";
        _rank.AddReplacementString("%%currentChampionshipRank%%", LocalizationTools.FormatOrdinal(day.Rank));
        // Sorting by currency gives the same order in each row, whatever the order in the list.
        // Rewards of 0 or less would only take up a counter.
        Reward[] rewards = [.. list.Rewards.Where(static reward => reward.Value > 0).OrderBy(static reward => reward.Type)];
        // Rewards beyond the last counter are left out of the row, but they still count in the
        // day's total.
        if (rewards.Length > _textList.Length)
            Logger.LogWarning(nameof(DailyRewardDetail), $"Cannot handle more than {_textList.Length} rewards");
        for (int i = 0; i < _textList.Length; i++)
        {
            // Counters without a reward are hidden. With 2 rewards and 3 counters, the third one
            // disappears.
            _textList[i].SceneObject.SetActive(i < rewards.Length);
            if (i < rewards.Length)
            {
                _textList[i].CounterUnit = rewards[i].Type;
                _textList[i].Value = rewards[i].Value;
            }
        }
    }

    /// <summary>Returns the event's image from the map, or the image of its car class.</summary>
    private static Sprite? FindPicture(int eventId)
    {
        if (
            MapElementCatalog.Current is not { } map
            || !map.ContainsEvent(eventId)
            || UIMapHelper.TryGetInstance?.DaridIconParameters is not { } icons
        )
            return null;
        // Can't be null here, as `ContainsEvent` was checked above.
        Event shown = map.FindMapElementEvent(eventId)!;
        if (icons.GetChampSoloInfos(shown) is { } own)
            return own.SpriteNormal;
        // Without an image of its own, the event gets the one for the class of its first car. An
        // event without cars has none.
        return shown.VehicleDescriptions is [var car, ..]
            ? icons.GetChampSoloInfos(VehicleHelpers.GetVehicleSubClass(car))?.SpriteNormal
            : null;
    }
}
