/*
 * Checks how player pictures are kept in memory and on disk, and which go first when space runs
 * out. A substitute server takes the static RequestHelper.Implementation, counts downloads and
 * answers before the call returns. Restart destroys the manager, and the next use of Manager
 * creates another, which has only the files to go by.
 */
using Network;
using Zorvik.Common.Player;
using Zorvik.Network;

namespace Zorvik.Tests.Net;

public sealed class PlayerImageTests : GameTest
{
    private readonly ImageServer _server = new();

    public PlayerImageTests() => RequestHelper.Implementation = _server;

    private static PlayerImageManager Manager =>
        PlayerImageManager.TryGetInstance ?? new SceneObject("Images").AddComponent<PlayerImageManager>();

    private static string Folder => Path.Combine(Device.PersistentFolder, "Configs", "PlayerImage");

    /// <summary>
    /// Works only because the callback runs before GetImageAsync returns. With a later answer the
    /// result would be null.
    /// </summary>
    private static Texture? LoadImage(string login)
    {
        Texture? image = null;
        Manager.GetImageAsync(null!, login, (_, found) => image = found);
        return image;
    }

    /// <summary>
    /// The frame lets the destruction take effect, so that Manager doesn't return the old instance.
    /// </summary>
    private static void Restart()
    {
        EngineObject.Destroy(Manager.SceneObject);
        StepFrames(1);
    }

    [Fact]
    public void PlayerImageIsCachedForSomeDays()
    {
        // The login looks like a path that leads out of the folder. Both files must still end up
        // inside it.
        Assert.Null(LoadImage("../../someone"));
        _server.Image = new Texture(8, 4);
        Assert.Equal(8, LoadImage("../../someone")!.Width);
        Assert.Equal(2, Directory.GetFiles(Folder).Length);
        Restart();
        _server.Image = null;
        Assert.Equal(4, LoadImage("../../someone")!.Height);
        // One request found nothing and one got the picture. The load after the restart adds none,
        // so it came from disk.
        Assert.Equal(2, _server.RequestCount);

        // Without its file the picture is requested again.
        Manager.UnloadAllImages();
        // The copy in memory was dropped first, or the missing file wouldn't be noticed.
        File.Delete(Directory.GetFiles(Folder, "Image_*").Single());
        Assert.Null(LoadImage("../../someone"));
        Assert.Equal(3, _server.RequestCount);
    }

    [Fact]
    public void LeastRecentlyUsedImagesAreDeletedFirst()
    {
        _server.Image = new Texture(8, 8);
        foreach (string login in new[] { "a", "b", "c" })
        {
            LoadImage(login);
            // The pause gives each picture its own time of use, so their order is clear.
            Thread.Sleep(2);
        }
        // Using "a" again leaves "b" as the one unused for longest.
        LoadImage("a");
        long size = Directory.GetFiles(Folder, "Image_*").Sum(static file => new FileInfo(file).Length);
        // The limit is one byte below the present total, so deleting a single picture is enough.
        Manager.MaxSizeInMo = (size - 1) / 1024f / 1024f;
        Restart();
        // Without a picture on the server, what is found now can only come from disk.
        _server.Image = null;
        Assert.NotNull(LoadImage("a"));
        Assert.Null(LoadImage("b"));
        Assert.NotNull(LoadImage("c"));
    }

    /// <summary>
    /// Naming IRequestHelper again lets this class replace the base's download method for calls
    /// through the interface. There is no helper behind it to forward other calls to.
    /// </summary>
    private sealed class ImageServer() : ForwardingRequestHelper(null!), IRequestHelper
    {
        public Texture? Image { get; set; }
        public int RequestCount { get; private set; }

        void IRequestHelper.PerformDownloadPlayerImage(
            string targetPlayerId,
            IPlayerProfile profile,
            Action<bool, Texture?>? callback,
            TimeSpan? delay,
            IHttpRequestEmitter? requestEmitter
        )
        {
            RequestCount++;
            callback?.Invoke(Image is not null, Image);
        }
    }
}
