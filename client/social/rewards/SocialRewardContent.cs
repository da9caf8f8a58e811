using Purchase;
using Social;
using SocialGameplay;
using Zorvik.UI;

namespace Rewards;

/// <summary>Shows the reward for an action on a social network.</summary>
public sealed class SocialRewardContent : IChampionshipRewardContent
{
    protected override void DisplayRewards() => _DisplayRewards(_rewardMessage.RewardLists[0].Rewards);
}

/// <summary>Names the rewarded action.</summary>
public sealed class SocialRewardFooter : IRewardFooter
{
    /// <summary>IDs of texts for players, by the rewarded action.</summary>
    internal static readonly Dictionary<SocialActionType, string> Texts = new()
    {
        [SocialActionType.Connection] = SocialRewardsManager.FacebookConnectionLocalizedId,
        [SocialActionType.PublicationLevelUp] = SocialRewardsManager.FacebookPublicationLocalizedId,
        [SocialActionType.PublicationRace] = SocialRewardsManager.FacebookPublicationLocalizedId,
        [SocialActionType.MediumImportantShare] = SocialRewardsManager.FacebookPublicationLocalizedId,
        [SocialActionType.GodfatherLevelUp] = GodFathersManager.GodfatherLevelUpLocalizedId,
        [SocialActionType.GodfatherFirstConnection] = GodFathersManager.GodfatherFirstConnectionLocalizedId,
        [SocialActionType.SocialNetworkLike] = SocialRewardsManager.FacebookPageLikedLocalizedId,
    };

    [Authored]
    internal LocalizedRichText _socialAction = null!;

    public override void Init(Message message, RewardMessageUI screen)
    {
        base.Init(message, screen);
        if (message.RewardLists[0] is RewardListPurchase bought)
            ShowAction(bought.ItemId);
        else
            Logger.LogError(nameof(SocialRewardFooter), "Cannot cast reward list as a Purchase reward list");
    }

    private void ShowAction(string item)
    {
        foreach ((SocialActionType action, string text) in Texts)
        {
            if (SocialRewardsManager.FindAction(action)?.GetItemId() != item)
                continue;
            _socialAction.SetUniqueId(text);
            return;
        }
    }
}
