/*
 * Signs the player in and out, and keeps the connection state and the lists of granted and
 * declined permissions. Each routine that takes a WaitingOperation leaves its outcome in the
 * operation's state, so callers yield to one routine and check that state before the next.
 * Initialization comes first, because it records the time that sign-in waits on. A sign-in then
 * loads the permissions, the profile, the friends and the launch request in turn. WithPermission
 * guards the friend requests, and asks for a missing permission if it may.
 */
using System.Collections;

namespace Social;

// Signing in and out, and the player's permissions.
public sealed partial class FacebookAPI
{
    private IEnumerator TryInitialization(WaitingOperation operation, Action<ResultState>? callback)
    {
        DebugLog("Try initialization.");
        if (CanExecuteAPI())
        {
            // Set before Start, so that an answer given during that call isn't overwritten. The
            // loop below then waits until the answer replaces it.
            operation.State = OperationState.Running;
            // An empty error text is what counts as success.
            Network.Start(answer => operation.State = answer.Error.Length == 0 ? OperationState.Success : OperationState.Failed);
            while (operation.IsRunning)
                yield return null;
        }
        else
            operation.State = OperationState.Success;
        if (operation.State == OperationState.Success)
        {
            ConnectionState = State.Initialized;
            // Both MoveInternalManager and TryConnection measure their waiting time from here.
            _initializeTime = Clock.RealTimeExact;
            if (CanExecuteAPI() && Network.ObjectName.Length > 0)
                RoutineManager.Start(MoveInternalManager());
        }
        callback.Alive?.Invoke(operation.Result);
    }

    /// <summary>Makes the object that the network has created in the scene a child of the manager, so that both exist equally long.</summary>
    private IEnumerator MoveInternalManager()
    {
        // Gives the network ObjectDelay to create its object, counted from initialization.
        while (Clock.RealTimeExact - _initializeTime < ObjectDelay)
            yield return null;
        // Checked after the wait, because the manager may have been destroyed in the meantime. If
        // either object is missing, nothing is moved.
        if (_socialManager == null || Scenes.FindObject(Network.ObjectName) is not { } own)
            yield break;
        own.HideFlags |= HideFlags.HideInHierarchy | HideFlags.HideInInspector;
        own.Transform.SetParent(_socialManager.Transform, keepWorldPlace: true);
    }

    private IEnumerator TryConnection(WaitingOperation operation, Action<ResultState>? callback)
    {
        PrintPermissions($"[{nameof(FacebookAPI)}] : Try login with read permission : ", _defaultConnectionPermissions);
        // Time that has already passed counts. A sign-in long after initialization starts at once,
        // and one right after it waits for the rest of MinInitializationTime.
        while (Clock.RealTimeExact - _initializeTime < MinInitializationTime)
            yield return null;
        if (!CanExecuteAPI())
        {
            DebugLog("Successfully Fake logged in to Facebook.");
            operation.State = OperationState.Success;
        }
        else if (!Network.IsSignedIn)
        {
            // Busy lasts as long as the sign-in request. Failure turns it back into Initialized,
            // success into Connected.
            ConnectionState = State.Busy;
            yield return RunRequest(operation, answer => Network.SignIn(_defaultConnectionPermissions, answer));
            bool isSignedIn = operation.State == OperationState.Success;
            // Written only after a real sign-in request. A simulated login or an existing session
            // leaves the stored value alone.
            StoredPrefsHelper.SetString(FBLastConnectionResult, isSignedIn ? "true" : "false");
            if (!isSignedIn)
            {
                ConnectionState = State.Initialized;
                callback.Alive?.Invoke(ResultState.Failed);
                yield break;
            }
        }
        // Reached by a simulated login, an existing session or a new sign-in. With an existing
        // session the operation has no outcome yet, and the first request of LoadPlayer provides
        // it.
        ConnectionState = State.Connected;
        // If the player's data can't be loaded, the callback gets a failure even though the sign-in succeeded.
        if (CanExecuteAPI())
            yield return LoadPlayer(operation);
        callback.Alive?.Invoke(operation.Result);
    }

    /// <summary>
    /// Stops at the first failure, which stays in the operation and becomes the result of the
    /// sign-in. If CanGetFriends returns false, the friends are left out without a failure, and the
    /// launch request still follows.
    /// </summary>
    private IEnumerator LoadPlayer(WaitingOperation operation)
    {
        yield return TryGetPermissions(operation);
        if (operation.State == OperationState.Success)
            yield return TryGetUserInformations(operation);
        if (operation.State == OperationState.Success && CanGetFriends())
            yield return TryGetFriends(operation);
        if (operation.State == OperationState.Success)
            yield return TryGetAppLaunchRequest(operation);
    }

    /// <summary>
    /// The work takes no time, but the yield break is needed to make this a routine that can be run
    /// like the others.
    /// </summary>
    private IEnumerator Disconnection()
    {
        DebugLog("Try disconnection.");
        Network.SignOut();
        ConnectionState = State.Initialized;
        yield break;
    }

    private IEnumerator TryGetPermissions(WaitingOperation operation)
    {
        DebugLog("Try get permissions.");
        if (!CanExecuteAPI())
        {
            operation.State = OperationState.Success;
            yield break;
        }
        yield return Get(operation, "me/permissions", answer =>
        {
            // Without a list in the answer, both arrays keep their former values.
            if (answer.Data?["data"] is not JSONArray entries)
                return false;
            _grantedPermissions = Find("granted");
            _declinedPermissions = Find("declined");
            PrintPermissions($"[{nameof(FacebookAPI)}] Granted permissions : ", _grantedPermissions);
            PrintPermissions($"[{nameof(FacebookAPI)}] Declined permissions : ", _declinedPermissions);
            return true;

            // An entry with the permission "email" and the status "granted" puts "email" into the
            // granted list. An entry with a status other than the two searched for lands in
            // neither list.
            string[] Find(string status) =>
                [.. entries.Where(entry => entry?["status"].AsText == status).Select(static entry => entry?["permission"].AsText ?? "")];
        });
    }

    /// <summary>Signs the player in again, with more permissions for the game.</summary>
    private IEnumerator TryReauthorizeWithPermissions(WaitingOperation operation, string[] permissions)
    {
        PrintPermissions("Try Reauthorize With Permissions : ", permissions);
        if (CanExecuteAPI())
        {
            // The old session ends before the new request. If that request fails, the player is no
            // longer signed in, which is why the state falls back to Initialized.
            Network.SignOut();
            yield return RunRequest(operation, answer => Network.SignIn(permissions, answer));
            if (operation.State != OperationState.Success)
            {
                ConnectionState = State.Initialized;
                yield break;
            }
            // A successful sign-in doesn't mean that the player agreed to everything. If a and b
            // were asked for and the token holds only a, then b is logged, the operation fails and
            // nothing is added to the granted list.
            string[] missing = [.. permissions.Except(Network.Permissions)];
            foreach (string permission in missing)
                Logger.LogError(nameof(FacebookAPI), $"OnReauthorizePermission : Permission asked ({permission}) is not present in token.");
            if (missing.Length > 0)
            {
                operation.State = OperationState.Failed;
                yield break;
            }
        }
        // Also reached when the network can't be used, in which case the permissions count as
        // granted without a request.
        operation.State = OperationState.Success;
        AppendToCurrentPermission(permissions);
    }

    /// <summary>
    /// Builds a new array and keeps duplicates: [a] and [a, b] give [a, a, b]. The next successful
    /// TryGetPermissions replaces the list with the network's own.
    /// </summary>
    private void AppendToCurrentPermission(string[] permissions) => _grantedPermissions = [.. _grantedPermissions, .. permissions];

    private void PrintPermissions(string name, string[] permissions)
    {
        // The list is joined only in debug mode, so normal runs don't build the text.
        if (_socialManager.DebugMode)
            DebugLog($"{name} : [{string.Concat(permissions.Select(static permission => $"{permission},"))}]");
    }

    /// <summary>Runs an action that requires a permission. If the permission is missing, asks the player for it or fails.</summary>
    private IEnumerator WithPermission(
        WaitingOperation operation,
        string permission,
        bool askForPermission,
        Func<WaitingOperation, IEnumerator> action
    )
    {
        string name = permission == FriendsPermission ? "friends" : permission;
        // Asks the network anew, because the player can withdraw a permission outside the game.
        yield return TryGetPermissions(operation);
        if (operation.State != OperationState.Success)
        {
            DebugLog("Fail to get actual permission.");
            yield break;
        }
        if (!HasLocalPermission(permission))
        {
            if (!askForPermission)
            {
                DebugLog($"User do not have {name} permission.");
                operation.State = OperationState.Failed;
                yield break;
            }
            yield return TryReauthorizeWithPermissions(operation, [permission]);
            if (operation.State != OperationState.Success)
            {
                DebugLog($"Fail to reauthorize with {name} permission.");
                yield break;
            }
        }
        // Runs only with the permission in place. Whatever outcome the action leaves in the
        // operation is the outcome of the whole routine.
        yield return action(operation);
    }
}
