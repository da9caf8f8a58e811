namespace Zorvik.Tests.Engine;

public class PictureSizeTests : EngineTest
{
    private readonly string _card = GraphicsCard.Name;

    public PictureSizeTests()
    {
        GraphicsCard.Name = "llvmpipe";
        QualitySettings.Tier = 1;
    }

    public override void Dispose()
    {
        GraphicsCard.Name = _card;
        base.Dispose();
    }

    /// <param name="frame">Duration of each frame in milliseconds.</param>
    /// <param name="waiting">Milliseconds of each frame that are spent waiting for the image.</param>
    [Theory]
    [InlineData("llvmpipe", 1, 40, 25, 0.7f)]
    [InlineData("llvmpipe", 1, 40, 4, 1f)]
    [InlineData("llvmpipe", 1, 20, 18, 1f)]
    [InlineData("llvmpipe", 2, 40, 25, 1f)]
    [InlineData("Radeon", 1, 40, 25, 1f)]
    public void ResolutionDropsOnlyIfSoftwareRenderingIsTooSlow(string card, int tier, double frame, double waiting, float share)
    {
        GraphicsCard.Name = card;
        QualitySettings.Tier = tier;
        Run(200, frame, waiting);
        Assert.Equal(share, DynamicResolution.Scale, 0.001f);
    }

    /// <summary>The image grows again when the game is fast enough. After a failed attempt, the game waits longer before it tries again.</summary>
    [Fact]
    public void ResolutionRecoversAndWaitsLongerAfterAFailedAttempt()
    {
        Run(200, 40, 25);
        Run(400, 25, 5);
        Assert.Equal(0.7f, DynamicResolution.Scale, 0.001f);
        Run(120, 25, 2);
        Assert.Equal(0.8f, DynamicResolution.Scale, 0.001f);
        Run(20, 40, 25);
        Run(120, 25, 2);
        Assert.Equal(0.7f, DynamicResolution.Scale, 0.001f);
        Run(1000, 25, 2);
        Assert.Equal(1f, DynamicResolution.Scale, 0.001f);
    }

    /// <summary>The image grows again when frames are short, even if drawing takes most of each frame.</summary>
    [Fact]
    public void ReducedResolutionRecoversWhenFramesAreShort()
    {
        Run(200, 40, 25);
        Run(1000, 16, 9);
        Assert.Equal(0.7f, DynamicResolution.Scale, 0.001f);
        Run(1000, 9, 6);
        Assert.Equal(1f, DynamicResolution.Scale, 0.001f);
    }

    [Fact]
    public void UiKeepsTheFullResolution()
    {
        Put("car", BuiltInShaders.Surface, 6f);
        Put("smoke", BuiltInShaders.Particles, 4f);
        Put("name", BuiltInShaders.Ui, 5f);
        new SceneObject("Eye").AddComponent<Camera>();
        Run(200, 40, 25);
        StepFrames(1);
        var draws = ((RecordingDevice)GraphicsDevice.Current).Draws;
        Assert.Equal(["car", "smoke", "Engine/Copy", "name"], draws.Select(static draw => draw.Material.Name));
        Assert.Equal([false, false, true, true], draws.Select(static draw => draw.Target.IsScreen));
        Assert.Equal((int)MathF.Round(Screen.Width * 0.7f), draws[0].Target.Width);
    }

    private static void Run(int frames, double frame, double waiting)
    {
        for (int i = 0; i < frames; i++)
            DynamicResolution.AddFrame(frame / 1000, waiting / 1000);
    }

    private static void Put(string name, Shader shader, float away)
    {
        var thing = new SceneObject(name, typeof(MeshFilter), typeof(MeshRenderer));
        thing.Transform.Position = Vector3.Forward * away;
        thing.GetComponent<MeshFilter>()!.SharedMesh = Shapes.Box();
        thing.GetComponent<MeshRenderer>()!.SharedMaterial = new Material(shader) { Name = name };
    }
}
