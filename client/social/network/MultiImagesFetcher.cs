namespace Social;

public sealed record ImageFetchResult(Texture? Image, string UserId);

public sealed record ImageUrlFetchResult(string? ImageUrl, string UserId);

/// <summary>
/// Downloads the pictures of several users. The callback gets all pictures at once, in the order of their arrival, or null if there are no users.
/// </summary>
/// <param name="picturesUrl">One for each user.</param>
public class MultiImagesFetcher(
    IReadOnlyList<string> users,
    IReadOnlyList<string> picturesUrl,
    Action<ImageFetchResult[]?, object?>? callback,
    object? customData
)
{
    public void Execute() => Fetchers.Run(users, Fetch, callback, customData);

    protected virtual void Fetch(int user, Action<ImageFetchResult> answer) =>
        new ImageFetcher(users[user], picturesUrl[user], (image, userId, _) => answer(new ImageFetchResult(image, userId)), null).Execute();
}

/// <summary>Requests the addresses of several users' pictures, and downloads the pictures.</summary>
public sealed class FacebookMultiImagesFetcher(
    ISocialNetwork network,
    IReadOnlyList<string> users,
    Action<ImageFetchResult[]?, object?>? callback,
    object? customData
) : MultiImagesFetcher(users, [], callback, customData)
{
    private readonly IReadOnlyList<string> _users = users;

    protected override void Fetch(int user, Action<ImageFetchResult> answer) =>
        new FacebookImageFetcher(network, _users[user], (image, userId, _) => answer(new ImageFetchResult(image, userId)), null).Execute();
}

/// <summary>Requests only the addresses of several users' pictures.</summary>
public sealed class FacebookMultiImagesUrlFetcher(
    ISocialNetwork network,
    IReadOnlyList<string> users,
    Action<ImageUrlFetchResult[]?, object?>? callback,
    object? customData,
    int width = -1,
    int height = -1
)
{
    public void Execute() => Fetchers.Run(users, Fetch, callback, customData);

    private void Fetch(int user, Action<ImageUrlFetchResult> answer) =>
        new FacebookImageUrlFetcher(
            network,
            users[user],
            (url, userId, _) => answer(new ImageUrlFetchResult(url, userId)),
            null,
            width,
            height
        ).Execute();
}

internal static class Fetchers
{
    /// <summary>Fetches something for each user. The callback is called once with all results, or with null if there are no users.</summary>
    public static void Run<T>(
        IReadOnlyList<string> users,
        Action<int, Action<T>> fetch,
        Action<T[]?, object?>? callback,
        object? customData
    )
    {
        if (users.Count == 0)
        {
            Logger.LogWarning(typeof(T).Name, "No user set to get image.");
            callback.Alive?.Invoke(null, customData);
            return;
        }
        var results = new List<T>();
        for (int i = 0; i < users.Count; i++)
        {
            fetch(i, result =>
            {
                results.Add(result);
                if (results.Count == users.Count)
                    callback.Alive?.Invoke([.. results], customData);
            });
        }
    }
}
