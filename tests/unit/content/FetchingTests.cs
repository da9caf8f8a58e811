using System.Net;
using System.Net.Http;
using Zorvik.Assets;
using Zorvik.DownloadableData;
using Zorvik.Network;

namespace Zorvik.Tests.Content;

public sealed class FetchingTests : DownloadTest
{
    private string ListFile =>
        Path.Combine(DataFolder, "DownloadableData", DownloadableDataVersioning.DOWNLOADABLE_DATA_TAG_HASH_128_FILE_NAME);

    private static void Load(string path, bool silent = false) => Run(Manager.LoadDownloadableData(TagOf(path), silent, canCancel: true));

    [Fact]
    public void MissingLevelIsDownloadedWhenItIsLoaded()
    {
        LearnVersion();
        Assert.False(Manager.IsCached(TagOf(Hills)));
        LevelManager.Instance.LoadLevelAsync("hills", null);
        Await(static () => LevelManager.Instance.IsLevelLoaded("hills"));
        Assert.True(Manager.IsCached(TagOf(Hills)) && Manager.IsDownloading(TagOf(Hills)));
        // The address of a bundle contains a double slash. The address of the version file doesn't.
        string system = PlatformFolders.NameOf(Device.Platform);
        Assert.Contains(Requests, request =>
            request.StartsWith($"GET /content/Release//DownloadableData/{system}/", StringComparison.Ordinal)
            && request.EndsWith(Hills, StringComparison.Ordinal)
        );
        Assert.Contains($"GET /content/Release/DownloadableData/{system}/version.json", Requests);

        LevelManager.Instance.UnloadLevelAsync("hills", null);
        Await(static () => !Manager.IsDownloading(TagOf(Hills)));
        Requests.Clear();
        LevelManager.Instance.LoadLevelAsync("hills", null);
        Await(static () => LevelManager.Instance.IsLevelLoaded("hills"));
        Assert.Empty(Requests);
    }

    [Fact]
    public void LevelLoadedFromATemplateHasItsRoads()
    {
        LearnVersion();
        LevelManager.Instance.LoadLevelAsync("lakes", null);
        Await(static () => LevelManager.Instance.IsLevelLoaded("lakes"));
        Assert.Single(
            LevelManager.Instance.GetLevel("lakes")!.RootSceneObject!.GetComponent<Zorvik.TrackNetwork.RoadComponent>()!.Instance!.Nodes
        );
    }

    /// <summary>A transfer times out if it receives fewer than 100 bytes in 10 seconds.</summary>
    [Theory]
    [InlineData(0.3f, true)]
    [InlineData(50f, false)]
    public void TransferTimesOutIfItReceivesTooFewBytes(float bytesPerSecond, bool isSilent)
    {
        var watch = new TransferTimeout();
        bool wasSilent = false;
        double begin = Clock.RealTimeExact;
        while (Clock.RealTimeExact - begin < 25.0)
        {
            StepFrames(1);
            wasSilent |= watch.HasTimedOut((long)((Clock.RealTimeExact - begin) * bytesPerSecond));
        }
        Assert.Equal(isSilent, wasSilent);
    }

    [Fact]
    public void DownloadedCircuitsStayCachedWithoutAServer()
    {
        LearnVersion();
        Load(Hills);
        Fault = static _ => throw new HttpRequestException("The network is cut");
        Start();
        Manager.LaunchDownloadVersionningInfo();
        Await(() => Errors.Count > 0);
        ExpectError("No version files found");
        Assert.True(Manager.IsCached(TagOf(Hills)));
        Assert.False(Manager.IsCached(TagOf(Lakes)));

        // The stored list is damaged, for example by a crash during writing.
        File.WriteAllBytes(ListFile, [200, 200, 1]);
        Start();
        Manager.LaunchDownloadVersionningInfo();
        Assert.False(Manager.IsCached(TagOf(Hills)));
        Await(() => Errors.Count > 0);
        ExpectError("No version files found");
        Fault = null;
        // The manager repeats the request by itself.
        Await(Manager.DownloadableDataVersioningDone);
        Assert.True(Manager.IsCached(TagOf(Hills)));
    }

    [Theory]
    [InlineData("<html>Welcome to the Grand Hotel. Please sign in</html>", null)]
    [InlineData("...", null)]
    [InlineData("{\"versionAssetBundle\":\"../../elsewhere\"}", null)]
    [InlineData(" 2026.12-b_4\n", "2026.12-b_4")]
    [InlineData(
        "{\"versionAssetBundle\":\"7a\",\"assetBundleNameCRCs\":[{\"AssetBundleName\":\"a\",\"CRC\":1},{\"AssetBundleName\":\"a\",\"CRC\":\"4294967295\"}]}",
        "7a"
    )]
    public void VersionFileWithAnUnsafeVersionIsRejected(string answer, string? version)
    {
        var file = new DownloadableDataVersionFile();
        Assert.Equal(version is not null, file.SetFromFile(answer));
        Assert.Equal(version ?? "", file.VersionAssetBundle);
        if (version == "7a")
            Assert.Equal((uint.MaxValue, 0u), (file.GetCRC("a"), file.GetCRC("b")));
        var copy = new DownloadableDataVersionFile();
        Assert.Equal(version is not null, copy.SetFromFile(file.ToString()));
    }

    [Fact]
    public void DownloadWithAWrongChecksumIsRejectedAndCanBeRetried()
    {
        LearnVersion();
        byte[] lakes = File.ReadAllBytes(Path.Combine(ContentFolderPath, ContentPaths.Downloads, Lakes));
        string? downloaded = null;
        Manager.EventDataTagDownloaded += tag => downloaded = tag.Path;

        // The server announces the right checksum, but sends another circuit.
        Fault = request =>
            request.Method == HttpMethod.Get && request.RequestUri!.AbsolutePath.EndsWith(Hills, StringComparison.Ordinal)
                ? new HttpResponseMessage(HttpStatusCode.OK) { Content = new ByteArrayContent(lakes) }
                : null;
        Load(Hills);
        Assert.True(Manager.HasDownloadableDataOperationError());
        Assert.Equal("ERRORS_GENERIC_NETWORK_ERROR", Manager.LastError);
        Assert.False(Manager.IsCached(TagOf(Hills)));
        Assert.False(Manager.IsDownloading(TagOf(Hills)));
        Assert.Null(downloaded);
        Assert.Empty(
            Directory.EnumerateFiles(DataFolder, "*", SearchOption.AllDirectories).Where(static file => file.Contains("bundles/hills"))
        );
        ClearErrors();

        Fault = static _ => new HttpResponseMessage(HttpStatusCode.ServiceUnavailable);
        Manager.RetryErrorRequests();
        Await(Manager.HasDownloadableDataOperationError);
        Assert.Equal("ERRORS_CONNECTION_NETWORK_ERROR", Manager.LastError);
        ClearErrors();

        Fault = null;
        Manager.RetryErrorRequests();
        Await(() => downloaded is not null);
        Assert.Equal((Hills, false), (downloaded, Manager.HasDownloadableDataOperationError()));
    }

    [Fact]
    public void LevelLoadFailsIfItsDownloadFailsForHalfAMinute()
    {
        LearnVersion();
        Fault = static _ => new HttpResponseMessage(HttpStatusCode.InternalServerError);
        double start = Clock.RealTimeExact;
        LevelManager.Instance.LoadLevelAsync("hills", null);
        Await(static () => LevelManager.Instance.GetLevel("hills") is { Status: LevelStatus.LoadingFailed });
        Assert.InRange(Clock.RealTimeExact - start, 29.0, 31.0);
        // The pauses between the requests grow, so there are only about six requests.
        Assert.InRange(
            Requests.Count(static request =>
                request.StartsWith("GET", StringComparison.Ordinal) && request.EndsWith(Hills, StringComparison.Ordinal)
            ),
            4,
            7
        );
        Assert.False(Manager.IsDownloading(TagOf(Hills)));
        ClearErrors();

        Fault = null;
        // Wait until the failed bundle is evicted.
        StepFrames(20);
        LevelManager.Instance.LoadLevelAsync("hills", null);
        Await(static () => LevelManager.Instance.IsLevelLoaded("hills"));
    }

    [Fact]
    public void VisibleDownloadReusesTheSilentDownloadOfTheSameFile()
    {
        LearnVersion();
        RoutineEx silent = RoutineManager.Start(Manager.LoadDownloadableData(TagOf(Hills), silent: true, canCancel: true));
        Assert.False(Manager.ParallelOperations.HasOneOperationVisible());
        Assert.True(Manager.ParallelOperations.HasOneOperationSilent());
        // A visible download may run beside the silent one. Another silent one has to wait.
        Assert.False(Manager.CanAddActiveOperation(silent: true));
        Assert.True(Manager.CanAddActiveOperation(silent: false));
        RoutineEx seen = RoutineManager.Start(Manager.LoadDownloadableData(TagOf(Hills), silent: false, canCancel: true));
        Assert.True(Manager.ParallelOperations.HasOneOperationVisible());
        Await(() => silent.IsDone && seen.IsDone);
        Assert.Single(Requests, static request =>
            request.StartsWith("GET", StringComparison.Ordinal) && request.EndsWith(Hills, StringComparison.Ordinal)
        );

        // A cancelled download doesn't count as downloaded.
        string? downloaded = null;
        Manager.EventDataTagDownloaded += tag => downloaded = tag.Path;
        RoutineEx cancelled = RoutineManager.Start(Manager.LoadDownloadableData(TagOf(Lakes), silent: false, canCancel: true));
        Manager.CancelRequests([TagOf(Lakes)]);
        Await(() => cancelled.IsDone);
        Assert.Equal((null, false), (downloaded, Manager.IsCached(TagOf(Lakes))));
    }

    /// <summary>A background download gets another 30 seconds when the player begins to wait for it.</summary>
    [Fact]
    public void SilentDownloadGetsMoreTimeOnceThePlayerWaitsForIt()
    {
        LearnVersion();
        using var answers = new ManualResetEventSlim();
        Fault = request =>
        {
            if (request.Method == HttpMethod.Head)
                return null;
            answers.Wait();
            return new HttpResponseMessage(HttpStatusCode.ServiceUnavailable);
        };
        RoutineManager.Start(Manager.LoadDownloadableData(TagOf(Hills), silent: true, canCancel: true));
        StepFrames(8 * Clock.StepsPerSecond);
        double start = Clock.RealTimeExact;
        RoutineEx awaited = RoutineManager.Start(Manager.LoadDownloadableData(TagOf(Hills), silent: false, canCancel: false));
        answers.Set();
        Await(() => awaited.IsDone);
        Assert.InRange(Clock.RealTimeExact - start, 29.0, 31.0);
        ClearErrors();
    }

    [Theory]
    [InlineData("Release/DownloadableData/Windows/version.json", 200)]
    [InlineData("Release//DownloadableData/Windows/VERSION/circuits/hills.manifest", 200)]
    [InlineData("Release//DownloadableData/Windows/older/circuits/hills", 404)]
    [InlineData("Test//DownloadableData/Windows/VERSION/circuits/hills", 404)]
    [InlineData("Release//DownloadableData/Windows/VERSION/..%2f..%2fbuild.json", 404)]
    [InlineData("Release//DownloadableData/Windows/VERSION/circuits", 404)]
    public void ServicesReturnOnlyDownloadsOfTheCurrentVersion(string path, int status)
    {
        string version = Manager.GetVersionInfo(Device.Platform, "")!.VersionAssetBundle;
        WebTransfer answer = WebTransfer.Head($"{ServiceAddress.Root}{ServiceAddress.Downloads}/{path.Replace("VERSION", version)}");
        Await(() => answer.IsDone);
        Assert.Equal(status, answer.Status);
        if (status == 200)
            Assert.NotEqual("0", answer.ReplyHeaders["CONTENT-LENGTH"]);
    }
}
