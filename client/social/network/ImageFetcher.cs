/*
 * Downloads one picture in the background and hands it over as a texture. Execute starts the
 * coroutine Fetch, which checks the address, transfers the bytes within a size and time limit,
 * decodes them and passes the result to InvokeCallback. Each path has to reach InvokeCallback
 * exactly once, because MultiImagesFetcher delivers its results only when it has as many answers
 * as users.
 */
using System.Collections;
using Zorvik.DownloadableData;
using Zorvik.Network;

namespace Social;

/// <summary>Downloads one user's picture. The callback is called once, with null if there is no picture.</summary>
public class ImageFetcher(string userId, string pictureUrl, ImageCallback? callback, object? customData)
{
    protected readonly string _userId = userId;
    protected readonly string _pictureUrl = pictureUrl;
    protected readonly ImageCallback? _callback = callback;
    protected readonly object? _customData = customData;

    protected static bool IsDebugging => SocialManager.TryGetInstance is { DebugMode: true };

    public virtual void Execute()
    {
        if (IsDebugging)
            Logger.Log(GetType().Name, $"Try get user image of {_userId} at {_pictureUrl}");
        // A blank ID is answered with null before Execute returns, so the caller must be ready for
        // the callback by then.
        if (string.IsNullOrWhiteSpace(_userId))
            InvokeCallback(null);
        else
            new IAsyncOperation(Fetch(), "[FriendImageFetcher] Fetch user image.").Execute();
    }

    protected void InvokeCallback(Texture? image) => _callback.Alive?.Invoke(image, _userId, _customData);

    /// <summary>Downloads the picture, but only from the game's own services, because the link could lead anywhere.</summary>
    private IEnumerator Fetch()
    {
        if (!ServiceAddress.IsKnown(_pictureUrl))
        {
            Logger.LogWarning(GetType().Name, "A user's picture isn't on an address from which the game downloads");
            InvokeCallback(null);
            yield break;
        }
        WebTransfer transfer = WebTransfer.Get(_pictureUrl, mostBytes: FriendsImageManager.MaxBytes);
        yield return TransferTimeout.WaitWithTimeout(transfer);
        if (transfer.Error.Length > 0)
        {
            Logger.LogWarning(GetType().Name, $"Error when getting user image : {transfer.Error}({_pictureUrl})");
            InvokeCallback(null);
            yield break;
        }
        // The side length is limited in addition to the bytes, since a small compressed file can
        // unpack to a huge image. Unreadable data gives null, which reaches the callback like the
        // other failures.
        Texture? image = Texture.TryRead(transfer.Bytes, FriendsImageManager.MaxSideLength);
        if (image == null)
            Logger.LogWarning(GetType().Name, "Failed to load image fetched from user profile url.");
        else if (IsDebugging)
            Logger.Log(GetType().Name, "Succeed to load image fetched from user profile url.");
        InvokeCallback(image);
    }
}
