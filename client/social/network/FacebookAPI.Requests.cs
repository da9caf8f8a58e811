using System.Collections;

namespace Social;

// Invitations, requests between players, and the pages that the player likes.
public sealed partial class FacebookAPI
{
    private const int MaxRequestsByPage = 50;

    private const int MaxRecipients = 500;

    /// <summary>Reading ends after this number of requests, even if the network names another page.</summary>
    private const int MaxRequests = 5000;

    private const string RequestsPath = "apprequests?";
    private const string AllAppRequestUrl = $"me/{RequestsPath}fields=id,application,to,from,data,message,action_type,object,created_time&";

    /// <summary>Each reading gets a new list, so that late responses to an earlier reading aren't added.</summary>
    private List<Request> _readRequests = [];

    /// <summary>The request that led the player into the game, if there was one.</summary>
    public Request? AppLaunchRequest { get; private set; }

    private IEnumerator TrySendRequest(WaitingOperation operation, RequestParameters parameters, Action<Request> onSent)
    {
        DebugLog($"Try Invite Friends : {parameters}");
        var sent = new Request(Request.RequestRole.Sender);
        if (CanExecuteAPI())
        {
            yield return RunRequest(operation, answer => SendAppRequest(parameters, answer), OnRequestSent, "Error on request ");
        }
        else
            operation.State = OperationState.Success;
        if (operation.State == OperationState.Success)
            onSent(sent);

        bool OnRequestSent(NetworkResponse answer)
        {
            if (answer.Data?["request"] is not { } id)
            {
                Logger.LogWarning(nameof(FacebookAPI), $"Missing information in request result : {answer}");
                return false;
            }
            DebugLog("On Request Sent : ", answer);
            sent.Id = id.AsText;
            foreach ((string key, JSONNode? value) in (JSONClass)answer.Data)
            {
                if (!key.Contains("to"))
                    continue;
                foreach (JSONNode? receiver in value as JSONArray ?? new JSONArray([value]))
                    sent._AddReceiver(receiver.AsText);
            }
            _readRequests.Add(sent);
            DebugLog($"Request successfully sent : {sent}");
            return true;
        }
    }

    /// <summary>
    /// Sends a request to friends. Only the first <see cref="MaxRecipients"/> friends get an invitation or the notice that it is their turn.
    /// </summary>
    private void SendAppRequest(RequestParameters parameters, Action<NetworkResponse> answer)
    {
        if (parameters is { Action: Request.ActionType.Invite or Request.ActionType.Turn, Friends: { Length: > MaxRecipients } friends })
            parameters = parameters with { Friends = friends[..MaxRecipients] };
        Network.ShowRequestDialog(parameters, answer);
    }

    private IEnumerator TryReadAllRequests(WaitingOperation operation, Action<Request[]> onRead)
    {
        DebugLog("Try read pending requests.");
        operation.State = OperationState.Success;
        List<Request> read = [];
        _readRequests = read;
        string next = CanExecuteAPI() ? $"limit={MaxRequestsByPage}" : "";
        while (next.Length > 0 && operation.State == OperationState.Success && read.Count < MaxRequests)
            yield return Get(operation, AllAppRequestUrl + next, OnAllRequestsReceived, "Fail to read pending requests : ");
        if (operation.State != OperationState.Success)
            yield break;
        _requests.AddRange(read);
        onRead([.. read]);
        read.Clear();

        // Reads one page of requests, with the link to the next one.
        bool OnAllRequestsReceived(NetworkResponse answer)
        {
            DebugLog("Success to read pending requests : ", answer);
            foreach (JSONNode? entry in answer.Data?["data"].AsArray ?? [])
                Read(entry, read);
            string link = answer.Data?["paging"]?["next"].AsText ?? "";
            int start = link.IndexOf(RequestsPath, StringComparison.Ordinal);
            next = start < 0 ? "" : WithoutToken(link[(start + RequestsPath.Length)..].Trim());
            return true;
        }
    }

    /// <summary>Removes the access token, because addresses must not contain secrets.</summary>
    private static string WithoutToken(string query) =>
        string.Join('&', query.Split('&').Where(static field => !field.StartsWith("access_token=", StringComparison.Ordinal)));

    private IEnumerator TryReadRequest(WaitingOperation operation, string requestId, Action<Request?> onRead)
    {
        DebugLog($"Try read request : {requestId}");
        var read = new List<Request>();
        yield return Get(operation, Uri.EscapeDataString(requestId), OnRequestReceived, "Fail to read request : ");
        onRead(read.FirstOrDefault());

        bool OnRequestReceived(NetworkResponse answer)
        {
            DebugLog("Success to read request : ", answer);
            Read(answer.Data, read);
            return true;
        }
    }

    /// <summary>Reads a request and adds it to the list, unless it is invalid.</summary>
    private static void Read(JSONNode? json, List<Request> read)
    {
        var request = new Request(Request.RequestRole.Receiver);
        try
        {
            request.ParseFromJson(json);
            read.Add(request);
        }
        catch (FormatException error)
        {
            Logger.LogWarning(nameof(FacebookAPI), $"A request has an invalid format: {error.Message}", error);
        }
    }

    /// <summary>Deletes a request. Removes it from the game's list even if the network keeps it.</summary>
    private IEnumerator TryDeletePendingRequests(WaitingOperation operation, Request request)
    {
        DebugLog($"Try delete pending request : {request.Id}");
        operation.State = OperationState.Success;
        if (!CanExecuteAPI())
            yield break;
        _requests.Remove(request);
        if (request.Role == Request.RequestRole.Receiver)
        {
            yield return RunRequest(
                operation,
                answer => Network.SendRequest("DELETE", $"{Uri.EscapeDataString(request.Id)}_{UserId}", answer),
                OnDeleteRequest,
                "Fail to delete pending request : "
            );
        }
    }

    private bool OnDeleteRequest(NetworkResponse answer) => LogResponse("Success to delete pending request : ", answer);

    /// <summary>Deletes all requests that were read.</summary>
    private IEnumerator TryDeleteAllPendingRequests(WaitingOperation operation)
    {
        DebugLog("Try delete pending requests.");
        operation.State = OperationState.Success;
        if (!CanExecuteAPI())
            yield break;
        foreach (Request request in _requests.AsEnumerable().Reverse())
            ExecuteOperation(deletion => TryDeletePendingRequests(deletion, request), TimeOutType.NormalTimeOut);
    }

    private IEnumerator TryGetAppLaunchRequest(WaitingOperation operation)
    {
        DebugLog("Try get app launch request.");
        string id = "";
        yield return RunRequest(operation, Network.FindLaunchLink, OnDeepLinkReceived, "Fail to get deep link : ");
        if (string.IsNullOrWhiteSpace(id) || operation.State != OperationState.Success)
            yield break;
        DebugLog($"Find request in url : {id}");
        yield return TryReadRequest(operation, Uri.UnescapeDataString(id), OnLaunchRequestRead);

        bool OnDeepLinkReceived(NetworkResponse answer)
        {
            DebugLog("Try parse the app launch url : ", answer);
            string link = answer.Data?["url"].AsText ?? "";
            if (link.Contains("request_ids") && link.Contains("notif"))
            {
                id = link.Split('&')
                    .Where(static piece => piece.Contains("request_ids"))
                    .Select(static piece => piece.Split('=').ElementAtOrDefault(1) ?? "")
                    .Last();
            }
            return true;
        }
    }

    private void OnLaunchRequestRead(Request? request)
    {
        AppLaunchRequest = request;
        DebugLog(request is null ? "Fail to get App launch request." : $"App launch request received : {request}");
    }

    private IEnumerator TryGetPageLike(WaitingOperation operation, string targetPageId, bool askForPermission)
    {
        DebugLog($"Try get Is Page Liked  : {targetPageId}");
        return WithPermission(operation, UserLikesPermission, askForPermission, operation => TryGetPageLike(operation, targetPageId));
    }

    private IEnumerator TryGetPageLike(WaitingOperation operation, string targetPageId)
    {
        DebugLog("Try to Get Page Like.");
        operation.State = OperationState.Success;
        if (!CanExecuteAPI())
            yield break;
        yield return Get(
            operation,
            $"me/likes?limit=500&target_id={Uri.EscapeDataString(targetPageId)}",
            OnPageLikeReceived,
            "Fail to get pages liked. "
        );
    }

    private bool OnPageLikeReceived(NetworkResponse answer)
    {
        DebugLog("Page like received : ", answer);
        FacebookProfile.PageLikes.Clear();
        foreach (JSONNode? page in answer.Data?["data"].AsArray ?? [])
        {
            string id = page?["id"].AsText ?? "";
            string name = page?["name"].AsText ?? "";
            if (string.IsNullOrWhiteSpace(id) || string.IsNullOrWhiteSpace(name))
            {
                Logger.LogError(nameof(FacebookAPI), $"Cannot parse page like : {answer}");
                return false;
            }
            FacebookProfile.PageLikes[id] = name;
        }
        if (_socialManager.DebugMode)
        {
            DebugLog(
                $"Pages liked by the user : {string.Concat(FacebookProfile.PageLikes.Select(static page => $"[{page.Key}:{page.Value}]"))}"
            );
        }
        return true;
    }

    /// <summary>Sends an invitation. The player doesn't have to be connected.</summary>
    private IEnumerator TrySendInvite(WaitingOperation operation, FacebookAppInvite invite)
    {
        DebugLog($"Try send invite : {invite}");
        operation.State = OperationState.Success;
        if (!CanExecuteAPI())
            yield break;
        operation.State = OperationState.Running;
        Network.ShowInviteDialog(invite, OnAnswer);
        while (operation.IsRunning)
            yield return null;

        void OnAnswer(NetworkResponse answer)
        {
            if (answer.Error.Length > 0)
                operation.State = OperationState.Failed;
            else
                operation.State = answer.IsCancelled ? OperationState.Cancelled : OperationState.Success;
        }
    }
}
