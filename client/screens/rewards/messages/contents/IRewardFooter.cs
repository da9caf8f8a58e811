using GameSettings;
using SocialGameplay;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Localization;
using Zorvik.UI;

namespace Rewards;

/// <summary>What can be done below one kind of rewards.</summary>
public abstract class IRewardFooter : Component
{
    protected RewardMessageUI _rewardUI = null!;

    public RewardMessageUI RewardUI => _rewardUI;

    public virtual void Init(Message message, RewardMessageUI screen) => _rewardUI = screen;

    /// <summary>Empty for an event that the map doesn't have. One of the day is known by its track.</summary>
    public static string GetChampionshipName(RewardListEvent list) => MapElementCatalog.Current is not { } map || !map.ContainsEvent(list.Event) ? ""
        : map.FindMapElementEvent(list.Event) is DailyEvent today ? map.GetTrackName(today.Race) : $"{map.FindMapElementEvent(list.Event)!.Name} Championship";
}

/// <summary>Names the championship and the player's place in it, and lets him tell others of it.</summary>
public sealed class CompleteRewardFooter : IRewardFooter
{
    [Authored] internal Label _championshipName = null!;
    [Authored(Optional = true)] internal Button? _shareButton;

    public override void Init(Message message, RewardMessageUI screen)
    {
        base.Init(message, screen);
        if (message.RewardLists[0] is not RewardListEvent list)
        {
            Logger.LogError(nameof(CompleteRewardFooter), "Cannot cast reward list as an event reward list");
            return;
        }
        string name = _championshipName.Text = GetChampionshipName(list);
        if (list is { DeliveryType: RewardDeliveryType.Final, HasRank: true })
        {
            string place = LocalizationTools.GetText("REWARD_RANK").Replace("%%currentChampionshipRank%%", LocalizationTools.FormatOrdinal(list.Rank));
            _championshipName.Text = name.Length > 0 ? $"{name} · {place}" : place;
        }
        // Friends would read that he has won a championship.
        if (!FlashEventTools.IsDailyPrize(list)) IncentivizationManager.TryGetInstance?.SetupIncentiveButton(_shareButton, IncentiveContext.PerfectChampionship, name, null);
    }

    protected override void OnDestroy() => IncentivizationManager.TryGetInstance?.ReleaseIncentiveButton(_shareButton);
}

/// <summary>Leads to the single events of the day and back. Only the sum can be closed.</summary>
public sealed class DailyRewardFooter : IRewardFooter
{
    [Authored] internal Button _detailsButton = null!, _backButton = null!;

    private DailyRewardContent? _content;

    private UIFocusableHighlighterDisabler? NextHighlight => _rewardUI != null && _rewardUI.ButtonNext != null ? _rewardUI.ButtonNext.GetComponent<UIFocusableHighlighterDisabler>() : null;

    public override void Init(Message message, RewardMessageUI screen)
    {
        base.Init(message, screen);
        _content = screen.CurrentContent as DailyRewardContent;
        if (_content is null) return;
        InitButtons();
        ShowButton(_content.DisplayMode);
    }

    /// <summary>While the details can be chosen, the button that leads on is marked like one of several.</summary>
    public void InitButtons()
    {
        if (NextHighlight is { } highlight && !highlight.RelatedSelectables.Contains(_detailsButton)) highlight.RelatedSelectables.Add(_detailsButton);
    }

    /// <summary>Bound to both buttons.</summary>
    public void SwitchMode()
    {
        if (_content is not { } content) return;
        content.SelectMode(content.DisplayMode == DailyRewardContent.Mode.Detail ? DailyRewardContent.Mode.Summary : DailyRewardContent.Mode.Detail);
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

/// <summary>Names the track on which the challenge was driven.</summary>
public sealed class ChallengeRewardFooter : IRewardFooter
{
    [Authored] internal Label _raceName = null!;

    public override void Init(Message message, RewardMessageUI screen)
    {
        base.Init(message, screen);
        if (message.RewardLists[0] is RewardListChallenge challenge) UpdateRaceName(challenge);
    }

    public void UpdateRaceName(RewardListChallenge challenge)
    {
        if (challenge.Races is not [var race, ..] || MapElementCatalog.Current is not { } map || !map.ContainsRace(race)) return;
        if (map.FindTrack(map.FindMapElementRace(race)!.TrackUID) is { } track) _raceName.Text = track.Name;
    }
}
