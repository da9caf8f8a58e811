/*
 * Checks how GraphicsQualityManager chooses a quality mode for a machine and how a level puts the
 * chosen profile into effect. Place builds a manager with one profile for each step of _ladder and
 * a table of graphics cards, and lets the test adjust it before it wakes. The mode is decided on
 * waking, so the properties of the machine are set before Place is called. Those properties are
 * global, which is why Dispose restores them after each test.
 */
using Zorvik.Assets.Startup;
using Zorvik.Graphics;
using Zorvik.Rendering;
using static Zorvik.Graphics.GraphicsQualityMode;

namespace Zorvik.Tests.Render;

/// <summary>Which quality each machine gets.</summary>
public sealed class QualityChoiceTests : GameTest
{
    /// <summary>
    /// Ordered from weakest to strongest, because Place derives the requirements from the index.
    /// Q10 and Q20 are left out on purpose of the checks: requesting them shows what happens to a
    /// mode without a profile.
    /// </summary>
    private static readonly GraphicsQualityMode[] _ladder = [Low, Medium, High, VeryHigh, Q6];

    /// <summary>
    /// Read when the test object is constructed, before a test changes any of it.
    /// </summary>
    private readonly (global::Engine.Platform Platform, int Memory, int Cores, int Speed) _machine = (
        Device.Platform,
        Device.MemoryMegabytes,
        Device.ProcessorCount,
        Device.ProcessorMegahertz
    );

    public override void Dispose()
    {
        (Device.Platform, Device.MemoryMegabytes, Device.ProcessorCount, Device.ProcessorMegahertz) = _machine;
        GraphicsCard.Name = "";
        base.Dispose();
    }

    /// <summary>The lowest mode requires 1 GB and one core. Each higher mode requires 1 GB and one core more.</summary>
    [Theory]
    [InlineData("Card strong", 9000, 8, Q10, Q6, "the next lower mode that has a profile")]
    [InlineData("Card strong", 2500, 8, Medium, Medium, "memory is weaker than the card")]
    [InlineData("Card strong", 500, 8, Low, Low, "too little memory alone refuses nobody")]
    [InlineData("Card weak", 9000, 8, Low, Low, "the card is weaker than memory")]
    [InlineData("Card old", 9000, 8, Obsolete, Obsolete, "the card is refused")]
    [InlineData("Card old", 3500, 8, High, High, "memory ranks below a refused card")]
    [InlineData("Card unheard of", 9000, 3, High, High, "the processor decides when card and memory can't tell")]
    [InlineData("Thing", 9000, 8, Q6, Q6, "no brand knows it")]
    public void QualityModeIsLimitedByTheWeakestComponent(
        string card,
        int memory,
        int cores,
        GraphicsQualityMode requested,
        GraphicsQualityMode given,
        string why
    )
    {
        // The table of cards built by Place belongs to Android. As an example, 2500 MB covers
        // Medium (2000) but not High (3000), so a card rated Q10 ends at Medium. With 9000 MB it
        // is the missing Q10 profile that leads to Q6. Three cores reach High, which requires
        // three.
        Device.Platform = global::Engine.Platform.Android;
        Device.MemoryMegabytes = memory;
        Device.ProcessorCount = cores;
        GraphicsCard.Name = card;
        GraphicsQualityManager manager = Place(static _ => { });
        Assert.True(given == manager.CurrentGraphicsQualityMode, $"{why}: {manager.CurrentGraphicsQualityMode}");
        Assert.Equal(given == Obsolete, GraphicsQualityManager.IsObsolete);
        // An error is expected when the requested mode had to be replaced. A refused machine gets
        // the mode it requested, so errors logged on the way are discarded instead of compared.
        if (given != requested)
            ExpectError($"Mode {requested} is not supported");
        else if (given == Obsolete)
            ClearErrors();
    }

    [Fact]
    public void ForcedQualityModeIsCappedOnlyByTheDeviceModel()
    {
        // 100 MB is below the 1000 MB of even the lowest mode, which shows that memory doesn't
        // limit a forced mode.
        Device.MemoryMegabytes = 100;
        GraphicsQualityManager manager = Place(static manager =>
        {
            manager._graphicsQualityMode = Q20;
            manager._deviceQualityMapping = DataAsset.Create<DeviceGraphicsQualityMapping>();
            // The model is written in lower case to show that letter case doesn't matter. Its
            // entry lowers Q20 to High.
            manager._deviceQualityMapping._deviceBrands.Add(new DeviceBrand(Device.Model.ToLowerInvariant(), High));
        });
        Assert.Equal(High, manager.CurrentGraphicsQualityMode);
        // The device's entry doesn't raise a refused machine to High.
        Assert.Equal(Obsolete, manager.GetModeFromDeviceBrand(Obsolete));
    }

    [Fact]
    public void MachineIsObsoleteIfTheLowestProfileIsDisabled()
    {
        GraphicsQualityManager manager = Place(static manager =>
        {
            manager._graphicsQualityMode = Low;
            // There is no mode below Low to fall back to, so the machine becomes obsolete. The
            // manager still reports that it is ready.
            manager._graphicsQualityProfiles[Low].Enabled = false;
        });
        Assert.True(manager.CurrentGraphicsQualityMode == Obsolete && GraphicsQualityManager.IsReady);
        ExpectError("Mode Low is not supported");
    }

    [Fact]
    public void LevelAppliesItsQualityProfileAndRevertsOtherChanges()
    {
        GraphicsQualityManager manager = Place(static manager => manager._graphicsQualityMode = High);
        var shared = DataAsset.Create<MultiPlayerGraphicsQualityProfile>();
        IGraphicsQualityProfile single = manager._graphicsQualityProfiles[High];
        IGraphicsQualityProfile pair = DataAsset.Create<IGraphicsQualityProfile>();
        // These values differ from the defaults that the second profile keeps, 1 and 0, so the
        // last assertion can tell which profile is applied.
        single._lodBias = 2f;
        single._antialiasing = IGraphicsQualityProfile.AntialisingMode.FourSamples;
        shared._profiles.Add((int)MultiPlayerMode.SinglePlayer, single);
        shared._profiles.Add((int)MultiPlayerMode.TwoPlayers, pair);
        // The replacement is made before the level exists, so the level starts with the profile
        // that depends on the number of players.
        manager._graphicsQualityProfiles[High] = shared;

        new SceneObject("Level").AddComponent<GraphicsQualityLevel>();
        Assert.Equal((2f, 4), (QualitySettings.LodBias, QualitySettings.AntiAliasing));
        // A change from elsewhere lasts until the next frame, when the level sets the profile's
        // value again.
        QualitySettings.LodBias = 0.5f;
        GameLoop.Step();
        Assert.Equal(2f, QualitySettings.LodBias);

        // Four players have no profile of their own and get the one for a single player.
        manager.SetMultiplayerMode(MultiPlayerMode.FourPlayers);
        Assert.Same(single, GraphicsQualityManager.QualityProfile);
        manager.SetMultiplayerMode(MultiPlayerMode.TwoPlayers);
        Assert.Same(pair, GraphicsQualityManager.QualityProfile);
        // QualityProfile changes at once, but QualitySettings follow in the next frame.
        GameLoop.Step();
        Assert.Equal((1f, 0), (QualitySettings.LodBias, QualitySettings.AntiAliasing));
    }

    /// <summary>Dynamic reflections would only show the surroundings of one player, so they are off while players share the screen.</summary>
    [Fact]
    public void DynamicReflectionsAreOffOnASharedScreen()
    {
        QualityProfiles.AddManager(new SceneObject("Quality"), VeryHigh);
        QualityProfiles.Apply(new SceneObject("Level"));
        for (MultiPlayerMode players = MultiPlayerMode.SinglePlayer; players < MultiPlayerMode.Count; players++)
        {
            GraphicsQualityManager.Instance.SetMultiplayerMode(players);
            bool isAlone = players == MultiPlayerMode.SinglePlayer;
            GraphicsQualityProfile profile = GraphicsQualityProfile.CurrentProfile!;
            // Heat haze stays on for any number of players, so sharing the screen doesn't simply
            // disable all effects.
            Assert.True(profile.VehicleHeatHaze);
            Assert.Equal(isAlone, profile.ReflectionManagerMode == GraphicsQualityProfile.ReflectionManagerUpdateMode.Dynamic);
        }
    }

    [Fact]
    public void LegacyComponentsMatchOnlyTheLegacyParadigm()
    {
        GraphicsQualityManager manager = Place(static manager => manager._graphicsQualityMode = High);
        Assert.True(new SceneObject("Legacy").AddComponent<Probe>().MatchParadigm());
        manager._graphicsQualityProfiles[High].GraphicParadigm = GraphicParadigm.Physical;
        // A new component is asked, so the answer can't come from one that was set up under the
        // previous paradigm.
        Assert.False(new SceneObject("Legacy").AddComponent<Probe>().MatchParadigm());
    }

    /// <summary>
    /// Keeps the manager inactive while it is filled and changed, because it chooses its mode on
    /// activation. Each step of the ladder requires 1000 MB and one core more than the one before,
    /// for example 3000 MB and 3 cores for High.
    /// </summary>
    private static GraphicsQualityManager Place(Action<GraphicsQualityManager> change)
    {
        var holder = new SceneObject("Quality");
        holder.SetActive(false);
        var manager = holder.AddComponent<GraphicsQualityManager>();
        for (int i = 0; i < _ladder.Length; i++)
        {
            var profile = DataAsset.Create<IGraphicsQualityProfile>();
            profile._graphicQualityMode = _ladder[i];
            profile._memoryRequired = 1000 * (i + 1);
            profile._cpuProcessorCountRequired = i + 1;
            manager._graphicsQualityProfiles.Add(_ladder[i], profile);
        }
        manager._androidQualityMapping = DataAsset.Create<AndroidGraphicsQualityMapping>();
        manager._androidQualityMapping._gpuBrands =
        [
            new AndroidGPUBrand("Card", "CARD")
            {
                // "Card strong" matches several tags but must give Q10. That rules out taking the
                // first match, and shows that the longer tag beats "strong" and that letter case
                // is ignored. The entry for 99 processors must not apply to a machine with 8.
                _gpuDeviceModelsToMode =
                [
                    new() { Tag = "strong", Mode = Low },
                    new() { Tag = "card strong", Mode = Q10 },
                    new()
                    {
                        Tag = "strong",
                        Mode = Low,
                        CpuProcessorCount = 99,
                    },
                    new() { Tag = "weak", Mode = Low },
                    new() { Tag = "old", Mode = Obsolete },
                ],
            },
        ];
        change(manager);
        holder.SetActive(true);
        return manager;
    }

    /// <summary>
    /// Adds nothing, so MatchParadigm is tested as inherited.
    /// </summary>
    private sealed class Probe : LegacyGraphicsComponent;
}
