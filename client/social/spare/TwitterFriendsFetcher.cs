using System.Collections;

namespace Social;

/// <summary>A placeholder for fetching friends from the microblog service. The callback always gets an empty list.</summary>
public sealed class TwitterFriendsFetcher(
    SocialManager socialManager,
    TwitterAPI twitterAPI,
    string userId,
    List<string> friendsId,
    Action<List<Friend>>? callback
)
{
    private const int MaxFriends = 100;

    private readonly SocialManager _socialManager = socialManager;
    private readonly List<Friend> _friendsReceived = [];
    private readonly List<string> _friendsId = friendsId;
    private bool _infoReceived;

    public TwitterAPI TwitterAPI { get; set; } = twitterAPI;
    public string UserId => userId;

    public void Execute()
    {
        if (_socialManager.DebugMode)
            Logger.Log(nameof(TwitterFriendsFetcher), "Try get user friends.");
        if (TwitterAPI.CanExecuteAPI() && _friendsId.Count > 0)
            new IAsyncOperation(Fetch(), "[TwitterFriendsFetcher] Fetch friends.").Execute();
        else
            callback?.Invoke([]);
    }

    public void LoadFriend(string friendId) => _infoReceived = false;

    private IEnumerator Fetch()
    {
        if (_friendsId.Count > MaxFriends)
        {
            _friendsId.RemoveRange(MaxFriends, _friendsId.Count - MaxFriends);
            Logger.LogWarning(
                nameof(TwitterFriendsFetcher),
                $"Unable to load more than {MaxFriends} friends. Taking only the {MaxFriends} first friends."
            );
        }
        if (!string.IsNullOrWhiteSpace(string.Join(',', _friendsId)))
        {
            _infoReceived = false;
            double end = Clock.RealTimeExact + SocialAPI.MaxOperationDuration;
            while (!_infoReceived && Clock.RealTimeExact < end)
                yield return null;
        }
        callback?.Invoke(_friendsReceived);
    }
}
