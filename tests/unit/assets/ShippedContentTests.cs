using Zorvik.Assets;
using Zorvik.Tests.Game;

namespace Zorvik.Tests.Assets;

/// <summary>Everything that the game ships, made and brought to life once, in the running game that it is made for.</summary>
public sealed class ShippedContentTests : ShippedGameTest
{
    [Fact]
    public void NothingFailsOrLacksAReference()
    {
        Assert.Empty(Content.Failed);
        Assert.Empty(Content.EmptyReferences);
    }

    [Fact]
    public void EveryTemplateCanBeCopied()
    {
        Launch();
        AwaitMode(GameManager.DunvikGameModes.EULA);
        string bundles = Path.Combine(ShippedFolder, ContentPaths.Bundles);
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
        Launch();
        AwaitMode(GameManager.DunvikGameModes.EULA);
        foreach (string file in ContentFolder.Bundles(ContentFolder.ScenesFolder))
        {
            string name = Path.GetFileNameWithoutExtension(file);
            if (name is "PreStart" or "StartLevel") continue;
            Assert.NotNull(Scenes.Load(name, additive: true));
            StepFrames(3);
            Assert.True(Errors.Count == 0, $"{file}: {string.Join(" | ", Errors)}");
        }
    }
}
