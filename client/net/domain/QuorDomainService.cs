using Zorvik.Common.Player;
using Zorvik.Network;

namespace Network;

/// <summary>A service of the career on the world map. Whoever asks it is answered once, whatever happens.</summary>
public abstract class QuorDomainService : HttpRequestManager
{
    private protected bool IsDebugging => NetworkManager is { NetworkDebugMode: true };
    private protected bool IsOfflineAllowed => NetworkManager is { AllowOfflineMode: true };

    /// <summary>The career is signed in: without that nobody would answer.</summary>
    private protected bool HasSession => !string.IsNullOrEmpty(HttpClient?.AuthToken);

    /// <summary>Where developers allow to play without services, a player who isn't signed in is told that all went well.</summary>
    /// <param name="complaint">For the log, where they don't.</param>
    /// <param name="isError">Somebody should have known it.</param>
    private protected bool CanSendRequest(IPlayerProfile? player, string complaint, Action<bool> answer, bool isError = false)
    {
        if (player?.IsSigned() == true && HasSession) return true;
        bool isOffline = player is not null && IsOfflineAllowed;
        if (!isOffline) LogProblem(complaint, isError);
        answer(isOffline);
        return false;
    }

    /// <summary>A request that goes when its answer has been handed on.</summary>
    /// <param name="complaint">For the log, when it fails.</param>
    private protected T Create<T>(Action<T, bool> answer, string complaint = "", TimeSpan? delay = null, IHttpRequestEmitter? requestEmitter = null, bool isError = false)
        where T : QuorServiceRestRequest, new()
    {
        var request = CreateRequest<T>(delay);
        request.RequestEmitter = requestEmitter;
        request.ResponseEvent = isSuccess =>
        {
            if (!isSuccess && complaint.Length > 0 && request.Response.ErrorCode != (uint)HttpStatus.Aborted) LogProblem(complaint, isError);
            // The services have begun anew. Who next needs them signs in first.
            if (request.Response.ErrorCode == (uint)HttpStatus.Unauthorized && QuorPlayerProgressionHelper.FindProfile() is { } career)
                career._MultiplayerState = IPlayerProfile.MultiplayerSigningState.NotSigned;
            try
            {
                answer(request, isSuccess);
            }
            finally
            {
                DestroyRequest(request);
            }
        };
        return request;
    }

    /// <inheritdoc cref="Create{T}(Action{T, bool}, string, TimeSpan?, IHttpRequestEmitter?, bool)"/>
    private protected T Create<T>(Action<bool>? callback, string complaint = "", TimeSpan? delay = null, IHttpRequestEmitter? requestEmitter = null)
        where T : QuorServiceRestRequest, new() =>
        Create<T>((_, isSuccess) => callback.Alive?.Invoke(isSuccess), complaint, delay, requestEmitter);

    /// <summary>Whoever runs the services may send this machine to them, and nowhere else.</summary>
    private protected bool IsChildOfServices(string link) => Uri.TryCreate(HttpClient?.BaseEndPoint, UriKind.Absolute, out Uri? services)
        && Uri.TryCreate(link, UriKind.Absolute, out Uri? target) && services.IsBaseOf(target) && target.UserInfo.Length == 0;

    private void LogProblem(string line, bool isError)
    {
        if (isError) Logger.LogError(GetType().Name, line);
        else Logger.LogWarning(GetType().Name, line);
    }

    private protected void LogDebug(string line)
    {
        if (IsDebugging) Logger.Log(GetType().Name, line);
    }
}
