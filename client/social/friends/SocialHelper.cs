using Zorvik.Kivo.Leaderboards;

namespace Social;

/// <summary>Decides which share buttons and which names of friends the game shows.</summary>
public static class SocialHelper
{
    public static bool CanShowRaceShareButton() => true;

    public static bool CanShowLevelUpShareButton() => true;

    /// <summary>Returns the name to show for a player in a ranking. Friends appear with their name on the social service.</summary>
    public static string GetCorrectSocialNickname(RankField? rankField)
    {
        if (rankField is null)
            return "";
        if (rankField.SocialID.Length == 0)
            return rankField.Nickname;
        Friend? friend = SocialManager.TryGetInstance?.Friends.GetFriendByTypeAndID(rankField.SocialType, rankField.SocialID);
        return friend is null ? rankField.Nickname : friend.Name;
    }
}
