using Social;

namespace Zorvik.UI;

/// <summary>A list of the player's friends.</summary>
public abstract class IFriendNavigator<TCard> : IPlayerCardNavigator<Friend, TCard>
    where TCard : IPlayerCardItem
{
    public override void Init()
    {
        if (SocialManager.FriendsManager.Friends is { Count: > 0 } friends)
            SetPlayersInfo([.. friends]);
        else
            HandleDisconnectedPlayer();
        base.Init();
    }

    /// <summary>Called if there are no friends to list. Override it to show the reason.</summary>
    public virtual void HandleDisconnectedPlayer() { }
}
