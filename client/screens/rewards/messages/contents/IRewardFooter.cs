using GameSettings;
using SocialGameplay;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Localization;
using Zorvik.UI;

namespace Rewards;

/// <summary>The footer of a reward window for one type of rewards.</summary>
public abstract class IRewardFooter : Component
{
    protected RewardMessageUI _rewardUI = null!;

    public RewardMessageUI RewardUI => _rewardUI;

    public virtual void Init(Message message, RewardMessageUI screen) => _rewardUI = screen;

    /// <summary>Returns the name of the championship or, for a daily event, the name of the track.</summary>
    public static string GetChampionshipName(RewardListEvent list)
    {
        if (MapElementCatalog.Current is not { } map || !map.ContainsEvent(list.Event))
            return "";
        if (map.FindMapElementEvent(list.Event) is DailyEvent today)
            return map.GetTrackName(today.Race);
        return $"{map.FindMapElementEvent(list.Event)!.Name} Championship";
    }
}

/// <summary>Shows the championship's name and the player's position, and has a share button.</summary>
public sealed class CompleteRewardFooter : IRewardFooter
{
    [Authored]
    internal Label _championshipName = null!;

    [Authored]
    internal Button? _shareButton;

    public override void Init(Message message, RewardMessageUI screen)
    {
        base.Init(message, screen);
        if (message.RewardLists[0] is not RewardListEvent list)
        {
            Logger.LogError(nameof(CompleteRewardFooter), "Cannot cast reward list as an event reward list");
            return;
        }
        string name = GetChampionshipName(list);
        _championshipName.Text = name;
        if (list is { DeliveryType: RewardDeliveryType.Final, HasRank: true })
        {
            string place = LocalizationTools
                .GetText("REWARD_RANK")
                .Replace("%%currentChampionshipRank%%", LocalizationTools.FormatOrdinal(list.Rank));
            _championshipName.Text = name.Length > 0 ? $"{name} · {place}" : place;
        }
        // The shared text says that the player has won a championship, which isn't true for daily events.
        if (!FlashEventTools.IsDailyPrize(list))
            IncentivizationManager.TryGetInstance?.SetupIncentiveButton(_shareButton, IncentiveContext.PerfectChampionship, name, null);
    }

    protected override void OnDestroy() => IncentivizationManager.TryGetInstance?.ReleaseIncentiveButton(_shareButton);
}

/// <summary>Switches between the day's total and its events. The window can only be closed while the total is shown.</summary>
public sealed class DailyRewardFooter : IRewardFooter
{
    [Authored]
    internal Button _detailsButton = null!;

    [Authored]
    internal Button _backButton = null!;

    private DailyRewardContent? _content;

    private UIFocusableHighlighterDisabler? NextHighlight =>
        _rewardUI != null && _rewardUI.ButtonNext != null ? _rewardUI.ButtonNext.GetComponent<UIFocusableHighlighterDisabler>() : null;

    public override void Init(Message message, RewardMessageUI screen)
    {
        base.Init(message, screen);
        _content = screen.CurrentContent as DailyRewardContent;
        if (_content is null)
            return;
        InitButtons();
        ShowButton(_content.DisplayMode);
    }

    /// <summary>
    /// Adds the details button to the related buttons of the "next" button. Handheld consoles only show the frame around "next" while a related
    /// button can be selected.
    /// </summary>
    public void InitButtons()
    {
        if (NextHighlight is { } highlight && !highlight.RelatedSelectables.Contains(_detailsButton))
            highlight.RelatedSelectables.Add(_detailsButton);
    }

    /// <summary>Bound to both buttons.</summary>
    public void SwitchMode()
    {
        if (_content is not { } content)
            return;
        content.SelectMode(
            content.DisplayMode == DailyRewardContent.Mode.Detail ? DailyRewardContent.Mode.Summary : DailyRewardContent.Mode.Detail
        );
        ShowButton(content.DisplayMode);
    }

    public void ShowButton(DailyRewardContent.Mode mode)
    {
        bool hasDetails = mode == DailyRewardContent.Mode.Detail;
        _detailsButton.SceneObject.SetActive(!hasDetails);
        _rewardUI.ButtonNext.SceneObject.SetActive(!hasDetails);
        _backButton.SceneObject.SetActive(hasDetails);
        _rewardUI.SetCurrentSelectable((hasDetails ? _backButton : _rewardUI.ButtonNext).SceneObject);
    }

    protected override void OnDestroy() => NextHighlight?.RelatedSelectables.Remove(_detailsButton);
}

/// <summary>Shows the track of the challenge.</summary>
public sealed class ChallengeRewardFooter : IRewardFooter
{
    [Authored]
    internal Label _raceName = null!;

    public override void Init(Message message, RewardMessageUI screen)
    {
        base.Init(message, screen);
        if (message.RewardLists[0] is RewardListChallenge challenge)
            UpdateRaceName(challenge);
    }

    public void UpdateRaceName(RewardListChallenge challenge)
    {
        if (challenge.Races is not [var race, ..] || MapElementCatalog.Current is not { } map || !map.ContainsRace(race))
            return;
        if (map.FindTrack(map.FindMapElementRace(race)!.TrackUID) is { } track)
            _raceName.Text = track.Name;
    }
}
