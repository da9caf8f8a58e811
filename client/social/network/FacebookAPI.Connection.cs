using System.Collections;

namespace Social;

// Signing in and out, and what the player allows.
public sealed partial class FacebookAPI
{
    private IEnumerator TryInitialization(WaitingOperation operation, Action<ResultState>? callback)
    {
        if (CanExecuteAPI())
        {
            operation.State = OperationState.Running;
            Network.Start(answer => operation.State = answer.Error.Length == 0 ? OperationState.Success : OperationState.Failed);
            while (operation.IsRunning) yield return null;
        }
        else operation.State = OperationState.Success;
        if (operation.State == OperationState.Success) (ConnectionState, _initializeTime) = (State.Initialized, Clock.RealTimeExact);
        callback.Alive?.Invoke(operation.Result);
    }

    private IEnumerator TryConnection(WaitingOperation operation, Action<ResultState>? callback)
    {
        DebugLog($"Try login with read permission : [{DefaultConnectionPermissionsString}]");
        while (Clock.RealTimeExact - _initializeTime < MinInitializationTime) yield return null;
        if (!CanExecuteAPI()) operation.State = OperationState.Success;
        else if (!Network.IsSignedIn)
        {
            ConnectionState = State.Busy;
            yield return Ask(operation, answer => Network.SignIn(_defaultConnectionPermissions, answer));
            bool isSignedIn = operation.State == OperationState.Success;
            StoredPrefsHelper.SetString(FBLastConnectionResult, isSignedIn ? "true" : "false");
            if (!isSignedIn)
            {
                ConnectionState = State.Initialized;
                callback.Alive?.Invoke(ResultState.Failed);
                yield break;
            }
        }
        ConnectionState = State.Connected;
        // The player stays signed in when one of these fails.
        if (CanExecuteAPI()) yield return LearnAboutPlayer(operation);
        callback.Alive?.Invoke(operation.Result);
    }

    private IEnumerator LearnAboutPlayer(WaitingOperation operation)
    {
        yield return TryGetPermissions(operation);
        if (operation.State == OperationState.Success) yield return TryGetUserInformations(operation);
        if (operation.State == OperationState.Success && CanGetFriends()) yield return TryGetFriends(operation);
        if (operation.State == OperationState.Success) yield return TryGetAppLaunchRequest(operation);
    }

    private IEnumerator Disconnection()
    {
        Network.SignOut();
        ConnectionState = State.Initialized;
        yield break;
    }

    private IEnumerator TryGetPermissions(WaitingOperation operation)
    {
        if (!CanExecuteAPI())
        {
            operation.State = OperationState.Success;
            yield break;
        }
        yield return Get(operation, "me/permissions", answer =>
        {
            if (answer.Data?["data"] is not JSONArray told) return false;
            (_grantedPermissions, _declinedPermissions) = (Find("granted"), Find("declined"));
            DebugLog($"Granted permissions : [{string.Join(',', _grantedPermissions)}], declined : [{string.Join(',', _declinedPermissions)}]");
            return true;

            string[] Find(string status) =>
                [.. told.Where(entry => entry?["status"].AsText == status).Select(static entry => entry?["permission"].AsText ?? "")];
        });
    }

    /// <summary>Signs the player in anew, with more rights for the game.</summary>
    private IEnumerator TryReauthorizeWithPermissions(WaitingOperation operation, string[] permissions)
    {
        DebugLog($"Try Reauthorize With Permissions : [{string.Join(',', permissions)}]");
        if (CanExecuteAPI())
        {
            Network.SignOut();
            yield return Ask(operation, answer => Network.SignIn(permissions, answer));
            if (operation.State != OperationState.Success)
            {
                ConnectionState = State.Initialized;
                yield break;
            }
            string[] missing = [.. permissions.Except(Network.Permissions)];
            foreach (string permission in missing)
                Logger.LogError(nameof(FacebookAPI), $"OnReauthorizePermission : Permission asked ({permission}) is not present in token.");
            if (missing.Length > 0)
            {
                operation.State = OperationState.Failed;
                yield break;
            }
        }
        operation.State = OperationState.Success;
        _grantedPermissions = [.. _grantedPermissions, .. permissions];
    }

    /// <summary>Does something that the player must have allowed, and asks him for it if that is wanted.</summary>
    private IEnumerator WithPermission(WaitingOperation operation, string permission, bool askForPermission, Func<WaitingOperation, IEnumerator> action)
    {
        yield return TryGetPermissions(operation);
        if (operation.State != OperationState.Success) yield break;
        if (!HasLocalPermission(permission) && CanExecuteAPI())
        {
            if (!askForPermission)
            {
                DebugLog($"User do not have {permission} permission.");
                operation.State = OperationState.Failed;
                yield break;
            }
            yield return TryReauthorizeWithPermissions(operation, [permission]);
            if (operation.State != OperationState.Success) yield break;
        }
        yield return action(operation);
    }
}
