/*
 * Downloads a small bundle through BundleCache, with a file on disk as the address, and checks
 * what stays cached. The constructor writes that file, and Fetch starts a download and steps the
 * game loop until it is done. One test deletes the source to show that later answers come from the
 * cache; the other asks for a wrong check sum and for a missing file.
 */
namespace Zorvik.Tests.Bundles;

public sealed class BundleCacheTests : EngineTest
{
    private readonly string _source;
    private readonly uint _checkSum;

    public BundleCacheTests()
    {
        // A local file stands in for the server's.
        _source = Path.Combine(DataFolder, "server", "thornwick");
        var writer = new BundleWriter("tracks/thornwick");
        writer.Add("notes", new TextAsset("notes", [65]));
        SafeFile.Write(_source, writer.Write());
        _checkSum = writer.CheckSum;
    }

    private static BundleDownload Fetch(string address, uint version, uint checkSum = 0)
    {
        BundleDownload download = BundleCache.Download(address, new ContentHash(version), checkSum);
        // The limit of 300 frames turns a download that hangs into a failed test.
        for (int i = 0; i < 300 && !download.IsDone; i++)
            GameLoop.Step();
        Assert.True(download.IsDone);
        return download;
    }

    [Fact]
    public void DownloadedBundleStaysCachedUntilItsVersionIsCleared()
    {
        // The slash inside the query must not count as the last one of the path, or the name would
        // be 2.
        Assert.Equal("thornwick", BundleCache.NameOf("https://content/tracks/thornwick?date=1/2"));
        Assert.False(BundleCache.Has(_source, new ContentHash(1)));
        Assert.Equal("A", Fetch(_source, 1, _checkSum).Open()!.Load<TextAsset>("notes")!.Text);
        Fetch(_source, 2);
        File.Delete(_source);

        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder });
        // The last part of the address and the version decide, so another folder finds the same
        // entry.
        Assert.True(BundleCache.Has("elsewhere/thornwick", new ContentHash(1)));
        // No frame runs here: a cached version is done at once.
        Assert.True(BundleCache.Download(_source, new ContentHash(1)).IsDone);
        BundleCache.ClearOthers(_source, new ContentHash(2));
        Assert.False(BundleCache.Has(_source, new ContentHash(1)));
        Assert.True(BundleCache.Has(_source, new ContentHash(2)));
        Assert.NotNull(Fetch(_source, 2).Open());
    }

    [Fact]
    public void DamagedOrMissingBundleIsNotCached()
    {
        BundleDownload damaged = Fetch(_source, 1, _checkSum + 1);
        BundleDownload missing = Fetch(_source + "-wet", 1);
        Assert.Equal("The bundle's check sum is wrong", damaged.Error);
        Assert.True(damaged.IsNetworkError);
        Assert.Equal((404, false), (missing.Status, missing.IsNetworkError));
        Assert.Null(damaged.Open());
        Assert.False(BundleCache.Has(_source, new ContentHash(1)));
    }
}
