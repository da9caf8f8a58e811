using System.Net;
using System.Net.Http;
using Zorvik.Assets;
using Zorvik.DownloadableData;
using Zorvik.Network;
using Zorvik.Servers;
using Zorvik.TrackNetwork;

namespace Zorvik.Tests.Content;

/// <summary>Two small circuits that don't ship, and the services that provide them.</summary>
public abstract class DownloadTest : EngineTest
{
    protected const string Hills = "circuits/hills";
    protected const string Lakes = "circuits/lakes";

    private readonly GameServices _services;

    protected DownloadTest()
    {
        GameLoop.Stop();
        Assert.Empty(AssetsBuilder.Build(ContentFolderPath, [typeof(CoreSettings), typeof(Circuits)]).Failed);
        _services = new GameServices(
            GameServices.CreateHost(Path.Combine(DataFolder, "servers"), new GameRules { ContentFolder = ContentFolderPath }),
            WebTransfer.CreateNetwork()
        );
        Start();
    }

    /// <summary>Returns a test's own response to a request, or null to let the server respond.</summary>
    protected Func<HttpRequestMessage, HttpResponseMessage?>? Fault { get; set; }

    protected List<string> Requests { get; } = [];

    protected string ContentFolderPath => Path.Combine(DataFolder, "content");

    protected static DownloadableDataManager Manager => DownloadableDataManager.Instance!;

    protected static DownloadableDataTag TagOf(string path) => Manager.FindDownloadableDataTagByAssetBundleFilePath(path);

    protected static HttpResponseMessage MakeReply(string text) => new(HttpStatusCode.OK) { Content = new StringContent(text) };

    /// <summary>Starts the game with the files that are stored on the device.</summary>
    protected void Start()
    {
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = ContentFolderPath });
        StaticConstructorAttribute.Initialize();
        WebTransfer.DefaultHandler = new Line(this) { InnerHandler = _services.Handler };
        Run(IAsyncResourceManager.Instance.LoadManifest());
    }

    protected static void LearnVersion()
    {
        Manager.LaunchDownloadVersionningInfo();
        Await(Manager.DownloadableDataVersioningDone);
    }

    protected static void Run(System.Collections.IEnumerator work)
    {
        RoutineEx routine = RoutineManager.Start(work);
        Await(() => routine.IsDone);
    }

    public override void Dispose()
    {
        GameLoop.Stop();
        WebTransfer.DefaultHandler = WebTransfer.CreateNetwork();
        _services.Dispose();
        base.Dispose();
    }

    private sealed class Line(DownloadTest test) : DelegatingHandler
    {
        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken abort)
        {
            lock (test.Requests)
                test.Requests.Add($"{request.Method} {request.RequestUri!.AbsolutePath}");
            return test.Fault?.Invoke(request) ?? await base.SendAsync(request, abort);
        }
    }

    internal sealed class Circuits : ContentPiece
    {
        public override void Build(ContentOutput content)
        {
            content
                .Bundle(Hills, DownloadableDataDownloadType.Prefetch)
                .AddScene("Circuits/hills", new SceneObject("road", typeof(LevelBehaviour)));

            // Store the other circuit as a template. Its roads are only read when the template is copied.
            var lakes = new SceneObject("road", typeof(LevelBehaviour));
            RoadComponent roads = lakes.AddComponent<RoadComponent>();
            roads.Instance!.AddNode(new RoadNode());
            roads.DtdInstance!.DisableReadCallBacks = true;
            content.Bundle(Lakes, DownloadableDataDownloadType.Normal).Add("lakes", lakes);
            LevelList levels = content.Data<LevelList>("Levels", static list =>
                list._levelsTaggedAssetBundle = [MakeLevel(Hills), MakeLevel(Lakes)]
            );
            content.Resource(LevelList.LevelListFileName, levels);
        }

        private static LevelList.Level MakeLevel(string path) =>
            new()
            {
                Name = Path.GetFileName(path),
                Path = path,
                Enabled = true,
            };
    }
}
