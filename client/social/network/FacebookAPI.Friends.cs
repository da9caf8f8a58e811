/*
 * Loads the player's profile, picture and friends. Both friend requests have two layers: an outer
 * overload hands the inner one to WithPermission, which runs it only when the permission is held.
 * The inner routine sends the request, reads the answer, and then keeps the operation running
 * until the missing pictures or their links have arrived. The profile should be loaded before the
 * friends, because each Friend is created with the player's UserId.
 */
using System.Collections;

namespace Social;

// The player's identity and friends on the network.
public sealed partial class FacebookAPI
{
    /// <summary>Longer lists of friends are cut off.</summary>
    private const int MaxFriends = 5000;

    private IEnumerator TryGetUserInformations(WaitingOperation operation)
    {
        DebugLog("Try Get User Informations.");
        ConnectionState = State.Busy;
        yield return Get(
            operation,
            "/me?fields=id,name,age_range,birthday,first_name,gender,last_name",
            OnGetUserInformations,
            "Error on get user information "
        );
        // Returns to Connected only if the state is still Busy. A change made during the request,
        // such as a sign-out to Initialized, is kept.
        if (ConnectionState == State.Busy)
            ConnectionState = State.Connected;
    }

    private bool OnGetUserInformations(NetworkResponse answer)
    {
        FacebookProfile.Parse(answer.Data);
        UserId = FacebookProfile.UserId;
        DebugLog($"User Informations received : {FacebookProfile}");
        return true;
    }

    private IEnumerator TryGetUserImage(ImageCallback? callback, int width, int height)
    {
        DebugLog("Try get user image.");
        // The fetcher passes its result straight to the callback. The routine ends without waiting
        // for the picture, and no operation is involved.
        new FacebookImageFetcher(Network, "me", callback, null, width, height).Execute();
        yield break;
    }

    private IEnumerator TryGetFriends(WaitingOperation operation, bool askForPermission)
    {
        DebugLog("Try Get Friends.");
        // WithPermission expects a function that takes only the operation, so the name
        // TryGetFriends refers to the overload with one parameter here.
        yield return WithPermission(operation, FriendsPermission, askForPermission, TryGetFriends);
        DebugLog($"Finish getting friends, succeed : {operation.State == OperationState.Success}");
    }

    private IEnumerator TryGetFriends(WaitingOperation operation)
    {
        if (!CanExecuteAPI())
        {
            operation.State = OperationState.Success;
            yield break;
        }
        // OnGetFriends fills this while the request below is running, so it must be read only
        // after that yield.
        string[] faceless = [];
        yield return Get(operation, $"me/friends?limit={MaxFriends}", OnGetFriends, "Error on get friends ");
        // If no friend lacks a picture, the success of the request stands as the result.
        if (operation.State != OperationState.Success || faceless.Length == 0)
            yield break;
        // The finished request has left Success behind, with which the loop below would end at
        // once. Set before Execute, so that a result delivered during that call isn't overwritten.
        operation.State = OperationState.Running;
        new FacebookMultiImagesUrlFetcher(
            Network,
            faceless,
            OnFriendImageReceived,
            null,
            FriendsImageManager.ImageWidth,
            FriendsImageManager.ImageHeight
        ).Execute();
        while (operation.IsRunning)
            yield return null;

        bool OnGetFriends(NetworkResponse answer)
        {
            faceless = ParseFriends(answer);
            if (_socialManager.DebugMode)
                DebugLog($"Friends received : [{string.Concat(_friends.Select(static friend => $"{{{friend.UserId} - {friend.Name}}}"))}]");
            return true;
        }

        void OnFriendImageReceived(ImageUrlFetchResult[]? results, object? customData)
        {
            // A lookup accepts several results for one user and gives an empty sequence for an
            // unknown ID, where a dictionary would throw in both cases.
            ILookup<string, string> links = (results ?? []).ToLookup(
                static result => result.UserId,
                static result => result.ImageUrl ?? ""
            );
            // A friend without a result keeps the old link. With several results the last one
            // counts, and a result without a link sets an empty text.
            foreach (Friend friend in _friends)
                friend.ImageUrl = links[friend.UserId].LastOrDefault() ?? friend.ImageUrl;
            // Ends the waiting loop. Only null counts as a failure; an empty array of results is a
            // success.
            operation.State = results is null ? OperationState.Failed : OperationState.Success;
        }
    }

    private IEnumerator TryGetInvitableFriends(WaitingOperation operation, bool askForPermission, List<FacebookInvitableFriend> found)
    {
        DebugLog("Try Get Friends.");
        // The lambda adds the list to be filled, because WithPermission passes on nothing but the
        // operation.
        yield return WithPermission(operation, FriendsPermission, askForPermission, operation => TryGetInvitableFriends(operation, found));
        DebugLog($"Finish getting invitable friends, succeed : {operation.State == OperationState.Success}");
    }

    private IEnumerator TryGetInvitableFriends(WaitingOperation operation, List<FacebookInvitableFriend> found)
    {
        if (!CanExecuteAPI())
        {
            operation.State = OperationState.Success;
            yield break;
        }
        yield return Get(operation, "me/invitable_friends", OnGetInvitableFriends, "Error on get friends ");
        // Friends without a link are left out of the download, but stay in the caller's list
        // without an image.
        FacebookInvitableFriend[] shown = [.. found.Where(static friend => !string.IsNullOrWhiteSpace(friend.ImageUrl))];
        if (operation.State != OperationState.Success || shown.Length == 0)
            yield break;
        operation.State = OperationState.Running;
        // Both arrays are built from the same sequence, so equal positions belong to the same
        // friend.
        new MultiImagesFetcher(
            [.. shown.Select(static friend => friend.UserId)],
            [.. shown.Select(static friend => friend.ImageUrl)],
            OnInvitableFriendImageReceived,
            null
        ).Execute();
        while (operation.IsRunning)
            yield return null;

        bool OnGetInvitableFriends(NetworkResponse answer)
        {
            // Adds to the caller's list without clearing it, so entries from before the call
            // remain.
            found.AddRange(ParseInvitableFriends(answer));
            if (_socialManager.DebugMode)
                DebugLog($"Invitable Friends received : \n{string.Concat(found)}");
            return true;
        }

        void OnInvitableFriendImageReceived(ImageFetchResult[]? results, object? customData)
        {
            foreach (ImageFetchResult result in results ?? [])
            {
                foreach (FacebookInvitableFriend friend in shown)
                    if (friend.UserId == result.UserId)
                        friend.Image = result.Image;
            }
            operation.State = results is null ? OperationState.Failed : OperationState.Success;
        }
    }

    /// <summary>Reads the player's friends. Returns the IDs of friends without a picture in memory.</summary>
    private string[] ParseFriends(NetworkResponse answer)
    {
        // Each answer replaces the whole list, so a repeated request doesn't create duplicates.
        _friends.Clear();
        _friends.AddRange(
            ReadUsers(answer).Select(friend => new Friend(SocialType.Facebook, UserId, friend["id"].AsText, friend["name"].AsText))
        );
        // The IDs are collected before PostGetFriends runs, so they reflect which pictures were in
        // memory when the answer arrived.
        string[] faceless = [.. _friends.Select(static friend => friend.UserId).Where(id => !HasImage(id))];
        PostGetFriends();
        return faceless;
    }

    private static IEnumerable<FacebookInvitableFriend> ParseInvitableFriends(NetworkResponse answer) =>
        ReadUsers(answer).Select(static friend => new FacebookInvitableFriend(friend));

    private static IEnumerable<JSONNode> ReadUsers(NetworkResponse answer)
    {
        // An answer without a list is treated like an empty list.
        JSONArray users = answer.Data?["data"].AsArray ?? [];
        if (users.Count > MaxFriends)
            Logger.LogWarning(nameof(FacebookAPI), $"Of {users.Count} friends only {MaxFriends} are read");
        // Entries that aren't objects are dropped before the limit applies. Of 5003 entries with 2
        // unusable ones, 5001 remain and the first 5000 are returned.
        return users.OfType<JSONClass>().Take(MaxFriends);
    }
}
