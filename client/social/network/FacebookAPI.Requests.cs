using System.Collections;

namespace Social;

// Requests of players to each other, pages and invitations.
public sealed partial class FacebookAPI
{
    private const int MaxRequestsByPage = 50;

    /// <summary>A network that always names another page would never come to an end.</summary>
    private const int MostRequests = 5000;

    private const string RequestsPath = "apprequests?";
    private const string AllAppRequestUrl = $"me/{RequestsPath}fields=id,application,to,from,data,message,action_type,object,created_time&";

    /// <summary>The request that led the player into the game, if one did.</summary>
    public Request? AppLaunchRequest { get; private set; }

    private IEnumerator TrySendRequest(WaitingOperation operation, RequestParameters parameters, Action<Request> onSent)
    {
        var sent = new Request(Request.RequestRole.Sender);
        if (CanExecuteAPI())
        {
            yield return Ask(operation, answer => Network.ShowRequestDialog(parameters, answer), answer =>
            {
                if (answer.Data?["request"] is not { } id)
                {
                    Logger.LogWarning(nameof(FacebookAPI), $"Missing information in request result : {answer}");
                    return false;
                }
                sent.Id = id.AsText;
                foreach ((string key, JSONNode? value) in (JSONClass)answer.Data)
                {
                    if (!key.Contains("to")) continue;
                    foreach (JSONNode? receiver in value as JSONArray ?? new JSONArray([value])) sent._AddReceiver(receiver.AsText);
                }
                DebugLog($"Request successfully sent : {sent}");
                return true;
            });
        }
        else operation.State = OperationState.Success;
        if (operation.State == OperationState.Success) onSent(sent);
    }

    private IEnumerator TryReadAllRequests(WaitingOperation operation, Action<Request[]> onRead)
    {
        operation.State = OperationState.Success;
        var read = new List<Request>();
        string next = CanExecuteAPI() ? $"limit={MaxRequestsByPage}" : "";
        while (next.Length > 0 && operation.State == OperationState.Success && read.Count < MostRequests)
        {
            yield return Get(operation, AllAppRequestUrl + next, answer =>
            {
                foreach (JSONNode? told in answer.Data?["data"].AsArray ?? []) Read(told, read);
                string link = answer.Data?["paging"]?["next"].AsText ?? "";
                next = link.IndexOf(RequestsPath, StringComparison.Ordinal) is >= 0 and var start ? link[(start + RequestsPath.Length)..].Trim() : "";
                return true;
            });
        }
        if (operation.State != OperationState.Success)
        {
            Logger.LogWarning(nameof(FacebookAPI), "Fail to read pending requests");
            yield break;
        }
        _requests.AddRange(read);
        onRead([.. read]);
    }

    /// <summary>One that makes no sense is left out.</summary>
    private static void Read(JSONNode? told, List<Request> read)
    {
        var request = new Request(Request.RequestRole.Receiver);
        try
        {
            request.ParseFromJson(told);
            read.Add(request);
        }
        catch (FormatException error)
        {
            Logger.LogWarning(nameof(FacebookAPI), $"A request makes no sense: {error.Message}");
        }
    }

    /// <summary>It is forgotten here even when the network keeps it.</summary>
    private IEnumerator TryDeletePendingRequests(WaitingOperation operation, Request request)
    {
        operation.State = OperationState.Success;
        if (!CanExecuteAPI()) yield break;
        _requests.Remove(request);
        if (request.Role == Request.RequestRole.Receiver)
            yield return Ask(operation, answer => Network.Ask("DELETE", $"{Uri.EscapeDataString(request.Id)}_{UserId}", answer));
        if (operation.State != OperationState.Success) Logger.LogWarning(nameof(FacebookAPI), "Fail to delete pending request");
    }

    private IEnumerator TryGetAppLaunchRequest(WaitingOperation operation)
    {
        string id = "";
        yield return Ask(operation, Network.FindLaunchLink, answer =>
        {
            string link = answer.Data?["url"].AsText ?? "";
            if (link.Contains("request_ids") && link.Contains("notif"))
                id = link.Split('&').Where(static piece => piece.Contains("request_ids")).Select(static piece => piece.Split('=').ElementAtOrDefault(1) ?? "").Last();
            return true;
        });
        if (string.IsNullOrWhiteSpace(id) || operation.State != OperationState.Success) yield break;
        DebugLog($"Find request in url : {id}");
        var read = new List<Request>();
        yield return Get(operation, id, answer =>
        {
            Read(answer.Data, read);
            return true;
        });
        AppLaunchRequest = read.FirstOrDefault();
    }

    private IEnumerator TryGetPageLike(WaitingOperation operation, string targetPageId)
    {
        operation.State = OperationState.Success;
        if (!CanExecuteAPI()) yield break;
        yield return Get(operation, $"me/likes?limit=500&target_id={Uri.EscapeDataString(targetPageId)}", answer =>
        {
            FacebookProfile.PageLikes.Clear();
            foreach (JSONNode? page in answer.Data?["data"].AsArray ?? [])
            {
                (string id, string name) = (page?["id"].AsText ?? "", page?["name"].AsText ?? "");
                if (string.IsNullOrWhiteSpace(id) || string.IsNullOrWhiteSpace(name))
                {
                    Logger.LogError(nameof(FacebookAPI), $"Cannot parse page like : {answer}");
                    return false;
                }
                FacebookProfile.PageLikes[id] = name;
            }
            return true;
        });
    }

    /// <summary>Who isn't a member yet may invite too. Only here the player's own "no" is told as such.</summary>
    private IEnumerator TrySendInvite(WaitingOperation operation, FacebookAppInvite invite)
    {
        operation.State = OperationState.Success;
        if (!CanExecuteAPI()) yield break;
        operation.State = OperationState.Running;
        Network.ShowInviteDialog(invite, answer => operation.State = answer.Error.Length > 0 ? OperationState.Failed
            : answer.IsCancelled ? OperationState.Cancelled : OperationState.Success);
        while (operation.IsRunning) yield return null;
    }
}
