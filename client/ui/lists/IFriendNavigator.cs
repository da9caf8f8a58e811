using Social;

namespace Zorvik.UI;

/// <summary>Lists the player's friends.</summary>
public abstract class IFriendNavigator<TCard> : IPlayerCardNavigator<Friend, TCard> where TCard : IPlayerCardItem
{
    public override void Init()
    {
        if (SocialManager.FriendsManager.Friends is { Count: > 0 } friends) SetPlayersInfo([.. friends]);
        else HandleDisconnectedPlayer();
        base.Init();
    }

    /// <summary>Nobody is known: the place to say why.</summary>
    public virtual void HandleDisconnectedPlayer()
    {
    }
}
