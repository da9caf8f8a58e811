using System.Collections;
using Analytics;
using Social;

namespace SocialGameplay;

// Starts the social networks after each sign-in to the game's services. Then signs the player in to networks that allow this automatically.
public sealed partial class SocialGameplayManager
{
    /// <summary>Seconds of real time to wait for networks that connect automatically.</summary>
    private const float AutoConnectionTimeout = 5f;

    private readonly HashSet<SocialType> _autoConnecting = [.. _networks];
    private readonly List<Action> _autoConnectListeners = [];
    private RoutineEx? _socialNetworksAutoConnectRoutine;

    /// <summary>Whether networks are still connecting automatically. Without any network there is nothing to wait for.</summary>
    private bool DuringAutoConnect => _autoConnecting.Any(IsSocialNetworkInUse);

    /// <summary>Calls the listener once, when the automatic connections have ended or take too long. This can be immediately.</summary>
    public void AddAutoConnectListener(Action listener)
    {
        _autoConnectListeners.Remove(listener);
        if (!DuringAutoConnect)
        {
            listener();
            return;
        }
        _autoConnectListeners.Add(listener);
        RoutineManager.Start(GiveUp());

        IEnumerator GiveUp()
        {
            yield return AutoConnectionTimeout;
            if (_autoConnectListeners.Remove(listener))
                listener.Alive?.Invoke();
        }
    }

    public void RemoveAutoConnectListener(Action listener) => _autoConnectListeners.Remove(listener);

    /// <summary>Restarts the initialization, even if it is running.</summary>
    internal void InitializeManager()
    {
        RoutineManager.Stop(_initializationRoutine);
        RoutineManager.Stop(_socialNetworksAutoConnectRoutine);
        _isInitialized = false;
        _autoConnecting.UnionWith(_networks);
        _initializationRoutine = RoutineManager.Start(Initialization());
    }

    private IEnumerator Initialization()
    {
        DebugLog("Initialization starts");
        FriendsImageManager.ImageHeight = _pictureHeight;
        FriendsImageManager.ImageWidth = _pictureWidth;
        int waiting = 0;
        bool hasFailed = false;
        foreach (SocialType network in _networks.Where(IsSocialNetworkInUse))
        {
            if (GetSocialAPI(network) is not { } way || way.GetState() != SocialAPI.State.Created)
                continue;
            waiting++;
            way.Initialize(result =>
            {
                waiting--;
                hasFailed |= result != SocialAPI.ResultState.Success;
            });
        }
        while (waiting > 0)
            yield return null;
        _isInitialized = !hasFailed;
        if (hasFailed)
        {
            Logger.Log(nameof(SocialGameplayManager), "API errors happened during initialization.");
            Logger.LogError(nameof(SocialGameplayManager), "OnManagerInitialized false");
            EndAutoConnection();
        }
        else
            _socialNetworksAutoConnectRoutine = RoutineManager.Start(SocialNetworksAutoConnect());
    }

    private IEnumerator SocialNetworksAutoConnect()
    {
        ReadOnlySpan<SocialType> networks = [SocialType.Facebook, SocialType.GameCenter, SocialType.GooglePlay];
        foreach (SocialType network in networks)
            TryAutoConnectToSocialNetwork(network);
        while (DuringAutoConnect)
            yield return null;
        EndAutoConnection();
    }

    private void TryAutoConnectToSocialNetwork(SocialType socialType)
    {
        DebugLog($"TryAutoConnectToSocialNetwork type : {socialType}");
        try
        {
            if (IsConnected(socialType))
                FetchFriends(socialType, TerminateAutoConnectOperation);
            else if (CanAutoConnect(socialType))
                Connect(socialType, OnSocialNetworkConnected, forceAutoConnectProtection: true);
            else
                TerminateAutoConnectOperation(socialType, Result.Success);
        }
        catch (Exception error)
        {
            Logger.LogError(
                nameof(SocialGameplayManager),
                $"TryAutoConnectToSocialNetwork ( {socialType} ) error : {error.Message}",
                error
            );
            TerminateAutoConnectOperation(socialType, Result.Failed);
        }
    }

    private void OnSocialNetworkConnected(SocialType socialType, Result result)
    {
        DebugLog($"OnSocialNetworkConnected type : {socialType}, result : {result}");
        if (result == Result.DuringSaveTransfer)
        {
            DebugLog("We don't want to send callback 'till the user have chosen their save");
            return;
        }
        if (result != Result.Success)
        {
            TerminateAutoConnectOperation(socialType, result);
            return;
        }
        if (IsFirstConnection(socialType))
            SendConnectionAnalytics(socialType, SocialConnectionContext.AutoConnect);
        FetchFriends(socialType, TerminateAutoConnectOperation);
    }

    private void TerminateAutoConnectOperation(SocialType socialType, Result result)
    {
        DebugLog($"TerminateAutoConnectOperation type : {socialType}");
        _autoConnecting.Remove(socialType);
    }

    private void EndAutoConnection()
    {
        RoutineManager.Stop(_socialNetworksAutoConnectRoutine);
        _autoConnecting.Clear();
        Action[] listeners = [.. _autoConnectListeners];
        _autoConnectListeners.Clear();
        foreach (Action listener in listeners)
            listener.Alive?.Invoke();
    }
}
