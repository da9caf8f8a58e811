using Zorvik.Kivo.Leaderboards;

namespace Social;

/// <summary>What the game shows of people from social services.</summary>
public static class SocialHelper
{
    /// <summary>Friends are called as one knows them.</summary>
    public static string GetCorrectSocialNickname(RankField? rankField) => rankField is null ? ""
        : rankField.SocialID.Length > 0 && SocialManager.Instance.FriendsManager.Friends
            .Find(friend => friend.ApiType == rankField.SocialType && friend.UserId == rankField.SocialID) is { } known ? known.Name : rankField.Nickname;
}
