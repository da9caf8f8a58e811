using Zorvik.Common.Player;
using Zorvik.Network;

namespace Network;

/// <summary>
/// Base class for sending the career's requests to the online services. The callback of each request is called once, even if it fails.
/// </summary>
public abstract class QuorDomainService : HttpRequestManager
{
    private protected bool IsDebugging => NetworkManager is { NetworkDebugMode: true };
    private protected bool IsOfflineAllowed => NetworkManager is { AllowOfflineMode: true };

    /// <summary>Whether the career is signed in to the services.</summary>
    private protected bool HasSession => !string.IsNullOrEmpty(HttpClient?.AuthToken);

    /// <summary>Returns whether the player is signed in.</summary>
    /// <param name="complaint">Logged if the player is neither signed in nor allowed to play offline.</param>
    /// <param name="answer">Called immediately if the player isn't signed in. Receives whether the player may play offline.</param>
    /// <param name="isError">Whether the complaint is logged as an error instead of a warning.</param>
    private protected bool EnsureCanSend(IPlayerProfile? player, string complaint, Action<bool> answer, bool isError = false)
    {
        if (player?.IsSigned() == true && HasSession)
            return true;
        bool isOffline = player is not null && IsOfflineAllowed;
        if (!isOffline)
            LogProblem(complaint, isError);
        answer(isOffline);
        return false;
    }

    /// <summary>Creates a request that is destroyed after its response was passed on.</summary>
    /// <param name="complaint">Logged when the request fails.</param>
    private protected T Create<T>(
        Action<T, bool> answer,
        string complaint = "",
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null,
        bool isError = false
    )
        where T : QuorServiceRestRequest, new()
    {
        var request = CreateRequest<T>(delay);
        request.RequestEmitter = requestEmitter;
        request.ResponseEvent = OnAnswer;
        return request;

        void OnAnswer(bool isSuccess)
        {
            if (!isSuccess && complaint.Length > 0 && request.Response.ErrorCode != (uint)HttpStatus.Aborted)
                LogProblem(complaint, isError);
            // The services have restarted. Mark the career as signed out, so that CareerConnection signs it in again.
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
        }
    }

    /// <inheritdoc cref="Create{T}(Action{T, bool}, string, TimeSpan?, IHttpRequestEmitter?, bool)"/>
    private protected T Create<T>(
        Action<bool>? callback,
        string complaint = "",
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    )
        where T : QuorServiceRestRequest, new()
    {
        return Create<T>((_, isSuccess) => callback.Alive?.Invoke(isSuccess), complaint, delay, requestEmitter);
    }

    /// <summary>Returns whether a link leads to the services themselves. Links to other servers aren't followed.</summary>
    private protected bool IsChildOfServices(string link) =>
        Uri.TryCreate(HttpClient?.BaseEndPoint, UriKind.Absolute, out Uri? services)
        && Uri.TryCreate(link, UriKind.Absolute, out Uri? target)
        && services.IsBaseOf(target)
        && target.UserInfo.Length == 0;

    private void LogProblem(string line, bool isError)
    {
        if (isError)
            Logger.LogError(GetType().Name, line);
        else
            Logger.LogWarning(GetType().Name, line);
    }

    private protected void LogDebug(string line)
    {
        if (IsDebugging)
            Logger.Log(GetType().Name, line);
    }
}
