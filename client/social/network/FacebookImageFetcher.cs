namespace Social;

/// <param name="url">Empty if the user has no picture, null if the request has failed.</param>
public delegate void ImageUrlCallback(string? url, string userId, object? customData);

/// <summary>Requests the address of a user's picture. Sizes are in pixels, -1 for any.</summary>
public sealed class FacebookImageUrlFetcher(
    ISocialNetwork network,
    string user,
    ImageUrlCallback? callback,
    object? customData,
    int width = -1,
    int height = -1
)
{
    public void Execute()
    {
        DebugLog("Try get user image.");
        if (string.IsNullOrWhiteSpace(user))
            callback.Alive?.Invoke("", user, customData);
        else
            network.SendRequest("GET", MakePath(user, width, height), OnResponse);
    }

    /// <param name="user">"me" for the current player.</param>
    internal static string MakePath(string user, int width, int height)
    {
        string size = (width, height) switch
        {
            (-1, -1) => "type=square",
            (-1, _) => $"height={height}",
            (_, -1) => $"width={width}",
            _ => $"width={width}&height={height}",
        };
        return $"{user}/picture?{size}&redirect=false";
    }

    private static void DebugLog(string message)
    {
        if (SocialManager.TryGetInstance is { DebugMode: true })
            Logger.Log(nameof(FacebookImageUrlFetcher), message);
    }

    private void OnResponse(NetworkResponse answer)
    {
        if (answer.Error.Length > 0)
        {
            Logger.LogWarning(nameof(FacebookImageUrlFetcher), $"Error on GetImage : {answer.Error}");
            callback.Alive?.Invoke(null, user, customData);
            return;
        }
        JSONNode? data = answer.Data?["data"];
        string url = data?["url"].AsText ?? "";
        DebugLog($"Image Url received : {url}");
        callback.Alive?.Invoke(data?["is_silhouette"].AsText == "true" ? "" : url, user, customData);
    }
}

/// <summary>Requests the address of a user's picture, and downloads it.</summary>
public sealed class FacebookImageFetcher(
    ISocialNetwork network,
    string user,
    ImageCallback? callback,
    object? customData,
    int width = -1,
    int height = -1
) : ImageFetcher(user, "", callback, customData)
{
    public override void Execute()
    {
        if (IsDebugging)
            Logger.Log(nameof(FacebookImageFetcher), "Try get user image.");
        if (string.IsNullOrWhiteSpace(_userId))
            InvokeCallback(null);
        else
            new FacebookImageUrlFetcher(network, _userId, OnUrl, null, width, height).Execute();
    }

    private void OnUrl(string? url, string userId, object? data)
    {
        if (string.IsNullOrWhiteSpace(url))
            InvokeCallback(null);
        else
            new ImageFetcher(userId, url, _callback, _customData).Execute();
    }
}
