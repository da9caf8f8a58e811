using Zorvik.Assets;

namespace Zorvik.Tests.Assets;

/// <summary>
/// Everything that the game ships, made and brought to life once. Made content stays beside the tests, so that only stale pieces cost time.
/// </summary>
public sealed class ShippedContentTests : EngineTest
{
    private static readonly string _folder = Path.Combine(AppContext.BaseDirectory, "shipped");

    private readonly BuildReport _report;

    public ShippedContentTests()
    {
        _report = AssetsBuilder.Build(_folder);
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = _folder });
    }

    [Fact]
    public void NothingFailsOrLacksAReference()
    {
        Assert.Empty(_report.Failed);
        Assert.Empty(_report.EmptyReferences);
    }

    [Fact]
    public void EveryTemplateCanBeCopied()
    {
        string bundles = Path.Combine(_folder, ContentPaths.Bundles);
        ContentManifest manifest = ContentBundle.Open(Path.Combine(bundles, ContentPaths.ManifestName))!.LoadAll<ContentManifest>()[0];
        string[] files = [.. manifest.BundleNames.Select(name => Path.Combine(bundles, name)).Where(File.Exists),
            .. ContentFolder.Bundles(ContentFolder.ResourcesFolder)];
        // All first: one may need another.
        ContentBundle[] open = [.. files.Select(static file => ContentBundle.Open(file)!)];
        foreach (SceneObject template in open.Where(static bundle => !bundle.HoldsScenes)
            .SelectMany(static bundle => bundle.LoadAll<SceneObject>()))
        {
            SceneObject copy = EngineObject.Clone(template);
            GameLoop.Step();
            EngineObject.DestroyNow(copy);
            Assert.True(Errors.Count == 0, $"{template.Name}: {string.Join(" | ", Errors)}");
        }
    }

    [Fact]
    public void EverySceneRuns()
    {
        foreach (string file in ContentFolder.Bundles(ContentFolder.ScenesFolder))
        {
            Assert.NotNull(Scenes.Load(Path.GetFileNameWithoutExtension(file)));
            StepFrames(3);
            Assert.True(Errors.Count == 0, $"{file}: {string.Join(" | ", Errors)}");
        }
    }
}
