using System.Collections;

namespace Social;

// Who the player is on the network, and whom he knows there.
public sealed partial class FacebookAPI
{
    /// <summary>Nobody has more, and a list that says so is cut off.</summary>
    private const int MostFriends = 5000;

    private IEnumerator TryGetUserInformations(WaitingOperation operation)
    {
        ConnectionState = State.Busy;
        yield return Get(operation, "/me?fields=id,name,age_range,birthday,first_name,gender,last_name", answer =>
        {
            FacebookProfile.Parse(answer.Data);
            UserId = FacebookProfile.UserId;
            DebugLog($"User Informations received : {FacebookProfile}");
            return true;
        }, "Error on get user information ");
        if (ConnectionState == State.Busy) ConnectionState = State.Connected;
    }

    private IEnumerator TryGetUserImage(ImageCallback? callback, int width, int height)
    {
        new FacebookImageFetcher(Network, "me", callback, null, width, height).Execute();
        yield break;
    }

    private IEnumerator TryGetFriends(WaitingOperation operation)
    {
        if (!CanExecuteAPI())
        {
            operation.State = OperationState.Success;
            yield break;
        }
        string[] faceless = [];
        yield return Get(operation, $"me/friends?limit={MostFriends}", answer =>
        {
            faceless = ParseFriends(answer);
            if (Manager.DebugMode) DebugLog($"Friends received : [{string.Concat(_friends.Select(static friend => $"{{{friend.UserId} - {friend.Name}}}"))}]");
            return true;
        }, "Error on get friends ");
        if (operation.State != OperationState.Success || faceless.Length == 0) yield break;
        operation.State = OperationState.Running;
        new FacebookMultiImagesUrlFetcher(Network, faceless, (results, _) =>
        {
            ILookup<string, string> links = (results ?? []).ToLookup(static result => result.UserId, static result => result.ImageUrl ?? "");
            foreach (Friend friend in _friends) friend.ImageUrl = links[friend.UserId].LastOrDefault() ?? friend.ImageUrl;
            operation.State = results is null ? OperationState.Failed : OperationState.Success;
        }, null, FriendsImageManager.ImageWidth, FriendsImageManager.ImageHeight).Execute();
        while (operation.IsRunning) yield return null;
    }

    private IEnumerator TryGetInvitableFriends(WaitingOperation operation, List<FacebookInvitableFriend> found)
    {
        if (!CanExecuteAPI())
        {
            operation.State = OperationState.Success;
            yield break;
        }
        yield return Get(operation, "me/invitable_friends", answer =>
        {
            found.AddRange(ReadUsers(answer).Select(static friend => new FacebookInvitableFriend(friend)));
            if (Manager.DebugMode) DebugLog($"Invitable Friends received : \n{string.Concat(found)}");
            return true;
        }, "Error on get friends ");
        FacebookInvitableFriend[] shown = [.. found.Where(static friend => !string.IsNullOrWhiteSpace(friend.ImageUrl))];
        if (operation.State != OperationState.Success || shown.Length == 0) yield break;
        operation.State = OperationState.Running;
        new MultiImagesFetcher([.. shown.Select(static friend => friend.UserId)], [.. shown.Select(static friend => friend.ImageUrl)], (results, _) =>
        {
            foreach (ImageFetchResult result in results ?? [])
                foreach (FacebookInvitableFriend friend in shown)
                    if (friend.UserId == result.UserId) friend.Image = result.Image;
            operation.State = results is null ? OperationState.Failed : OperationState.Success;
        }, null).Execute();
        while (operation.IsRunning) yield return null;
    }

    /// <summary>Answers who of them has no picture in memory.</summary>
    private string[] ParseFriends(NetworkAnswer answer)
    {
        _friends.Clear();
        _friends.AddRange(ReadUsers(answer).Select(friend => new Friend(SocialType.Facebook, UserId, friend["id"].AsText, friend["name"].AsText)));
        string[] faceless = [.. _friends.Select(static friend => friend.UserId).Where(id => !HasImage(id))];
        PostGetFriends();
        return faceless;
    }

    private static IEnumerable<JSONNode> ReadUsers(NetworkAnswer answer)
    {
        JSONArray users = answer.Data?["data"].AsArray ?? [];
        if (users.Count > MostFriends) Logger.LogWarning(nameof(FacebookAPI), $"Of {users.Count} friends only {MostFriends} are read");
        return users.OfType<JSONClass>().Take(MostFriends);
    }
}
