using Vehicle;
using Zorvik.Assets.Cars;
using Zorvik.Graphics;
using Zorvik.Rendering;
using Zorvik.Rendering.Sticker;
using static Zorvik.Graphics.IGraphicsQualityProfile;
using static Zorvik.Rendering.GraphicsQualityProfile;

namespace Zorvik.Assets.Startup;

/// <summary>Graphics settings for different machines.</summary>
internal static class QualityProfiles
{
    private const int MaxRivals = 19;

    /// <summary>Post-processing effects. Each level includes the previous ones.</summary>
    private enum Effects
    {
        None,

        /// <summary>For example bloom and drops on the screen.</summary>
        Glow,

        /// <summary>Blur at the edges of the screen.</summary>
        Speed,

        /// <summary>For example light shafts, lens flares and depth of field.</summary>
        All,
    }

    private sealed record Row(
        GraphicsQualityMode Mode,
        int Megabytes,
        int Cores,
        AntialisingMode Samples,
        ShaderQualityMode Shaders,
        Effects Effects,
        ReflectionManagerUpdateMode Reflections,
        int ReflectionSize
    )
    {
        /// <summary>
        /// Whether hot air is visible behind cars. `with` doesn't change this value, so split screens keep the effect. It only covers a few pixels.
        /// </summary>
        public bool HasHaze { get; } = Effects >= Effects.All;
    }

    private static readonly Row[] _rows =
    [
        new(
            GraphicsQualityMode.Low,
            Megabytes: 1000,
            Cores: 1,
            AntialisingMode.Disable,
            ShaderQualityMode.Low,
            Effects.None,
            ReflectionManagerUpdateMode.StaticBaked,
            ReflectionSize: 64
        ),
        new(
            GraphicsQualityMode.Medium,
            Megabytes: 2000,
            Cores: 2,
            AntialisingMode.TwoSamples,
            ShaderQualityMode.Medium,
            Effects.Glow,
            ReflectionManagerUpdateMode.Static,
            ReflectionSize: 64
        ),
        new(
            GraphicsQualityMode.High,
            Megabytes: 3500,
            Cores: 4,
            AntialisingMode.FourSamples,
            ShaderQualityMode.High,
            Effects.Speed,
            ReflectionManagerUpdateMode.Dynamic,
            ReflectionSize: 128
        ),
        new(
            GraphicsQualityMode.VeryHigh,
            Megabytes: 5000,
            Cores: 6,
            AntialisingMode.FourSamples,
            ShaderQualityMode.High,
            Effects.All,
            ReflectionManagerUpdateMode.Dynamic,
            ReflectionSize: 256
        ),
        new(
            GraphicsQualityMode.Q6,
            Megabytes: 7000,
            Cores: 8,
            AntialisingMode.FourSamples,
            ShaderQualityMode.High,
            Effects.All,
            ReflectionManagerUpdateMode.Dynamic,
            ReflectionSize: 256
        ),
    ];

    /// <summary>Makers of graphics cards. The tag is a word in the names of their cards. The last matching model determines the quality.</summary>
    private static readonly (string Name, string Tag, (string Words, GraphicsQualityMode Mode)[] Models)[] _cards =
    [
        ("No card", "llvmpipe", [("", GraphicsQualityMode.Low)]),
        ("No card", "softpipe", [("", GraphicsQualityMode.Low)]),
        ("No card", "SwiftShader", [("", GraphicsQualityMode.Low)]),
        ("No card", "Basic Render", [("", GraphicsQualityMode.Low)]),
        ("Nvidia", "NVIDIA", [("", GraphicsQualityMode.VeryHigh), ("RTX", GraphicsQualityMode.Q6)]),
        // The open-source driver's names for the same cards.
        ("Nvidia", "NV1", [("", GraphicsQualityMode.High)]),
        ("AMD", "Radeon", [("", GraphicsQualityMode.High), ("RX", GraphicsQualityMode.VeryHigh)]),
        ("AMD", "AMD", [("", GraphicsQualityMode.High)]),
        ("Intel", "Intel", [("", GraphicsQualityMode.Medium), ("Iris", GraphicsQualityMode.High), ("Arc", GraphicsQualityMode.VeryHigh)]),
        ("Apple", "Apple", [("", GraphicsQualityMode.VeryHigh)]),
        ("Adreno", "Adreno", [("", GraphicsQualityMode.Medium)]),
        ("ARM", "Mali", [("", GraphicsQualityMode.Low)]),
        ("ImgTec", "PowerVR", [("", GraphicsQualityMode.Low)]),
        ("Vivante", "Vivante", [("", GraphicsQualityMode.Low)]),
    ];

    /// <param name="forced">Used regardless of the machine.</param>
    public static void AddManager(SceneObject holder, GraphicsQualityMode forced = GraphicsQualityMode.AutomaticOrDefault)
    {
        bool wasActive = holder.ActiveSelf;
        holder.SetActive(false);
        var manager = holder.AddComponent<GraphicsQualityManager>();
        manager._graphicsQualityMode = forced;
        manager._deviceQualityMapping = Data<DeviceGraphicsQualityMapping>("Machines");
        manager._androidQualityMapping = Data<AndroidGraphicsQualityMapping>("Graphics cards", static cards =>
            cards._gpuBrands = [.. _cards.Select(static card => MakeBrand(card.Name, card.Tag, card.Models))]
        );
        manager._qualityMapping = Data<GraphicsQualityMapping>("Resolutions");
        var cars = new CarQuality();
        foreach (Row row in _rows)
            manager._graphicsQualityProfiles.Add(row.Mode, ForAll(row, cars));
        holder.AddComponent<QuorGraphicsManager>();
        holder.AddComponent<StickerResourceManager>();
        holder.SetActive(wasActive);
    }

    private static AndroidGPUBrand MakeBrand(string name, string tag, (string Words, GraphicsQualityMode Mode)[] models) =>
        new(name, tag)
        {
            _gpuDeviceModelsToMode = [.. models.Select(static model => new AndroidGPUModel { _tag = model.Words, _mode = model.Mode })],
        };

    /// <summary>Applies the graphics settings to a level with a 3D scene.</summary>
    public static void Apply(SceneObject level, GraphicsLevelType type = GraphicsLevelType.Track) =>
        level.AddComponent<GraphicsQualityLevel>()._levelType = type;

    /// <summary>
    /// Creates the profiles for one to four players. Shared screens have fewer effects, because they draw the world once for each player. They have
    /// no dynamic reflections, which would only show the surroundings of one player.
    /// </summary>
    private static MultiPlayerGraphicsQualityProfile ForAll(Row row, CarQuality cars) =>
        Data<MultiPlayerGraphicsQualityProfile>($"Quality {row.Mode}", all =>
        {
            all._graphicQualityMode = row.Mode;
            all._shaderQuality = row.Shaders;
            all._memoryRequired = row.Megabytes;
            all._cpuProcessorCountRequired = row.Cores;
            Row shared = row with
            {
                Effects = row.Effects < Effects.Glow ? row.Effects : Effects.Glow,
                Reflections = row.Reflections == ReflectionManagerUpdateMode.Dynamic ? ReflectionManagerUpdateMode.Static : row.Reflections,
            };
            GraphicsQualityProfile quarters = Profile(shared, cars, "four views", ofHeight: 0.5f);
            all._profiles.Add((int)MultiPlayerMode.SinglePlayer, Profile(row, cars, "one view", ofHeight: 1f));
            all._profiles.Add((int)MultiPlayerMode.TwoPlayers, Profile(shared, cars, "two views", ofHeight: 1f));
            all._profiles.Add((int)MultiPlayerMode.ThreePlayers, quarters);
            all._profiles.Add((int)MultiPlayerMode.FourPlayers, quarters);
        });

    /// <param name="ofHeight">Height of a view as a fraction of the screen's height. Smaller views need less detail.</param>
    private static GraphicsQualityProfile Profile(Row row, CarQuality cars, string views, float ofHeight) =>
        Data<GraphicsQualityProfile>($"Quality {row.Mode}, {views}", profile =>
        {
            profile._graphicQualityMode = row.Mode;
            profile._memoryRequired = row.Megabytes;
            profile._cpuProcessorCountRequired = row.Cores;
            profile._antialiasing = row.Samples;
            profile._anisotropicFiltering = AnisotropicFiltering.PerTexture;
            profile._shaderQuality = row.Shaders;
            profile._blendWeights = 4;
            profile._lodBias = ofHeight * (row.Shaders == ShaderQualityMode.Low ? 0.5f : 1f);
            profile._enableSkidsFx = true;
            profile._trackWetRoad = true;
            profile._reflectionManagerMode = row.Reflections;
            profile._cubeMapResolution = row.ReflectionSize;
            profile._opponentsInReflection = row.Effects >= Effects.All;
            // For the floor in menus. At low resolutions, thin lights would look like beads.
            profile._planarReflectionResolution = row.Shaders switch
            {
                ShaderQualityMode.Low => 256,
                ShaderQualityMode.Medium => 512,
                _ => 1024,
            };
            // At high quality, each car has its own shadow map. The scene's shadow map would blur the shadows of cars.
            profile._playerVehicleShadow = profile._opponentVehicleShadow =
                row.Shaders >= ShaderQualityMode.High
                    ? GraphicsQualityProfile.ActorShadowMode.Realtime
                    : GraphicsQualityProfile.ActorShadowMode.Blob;
            profile._vehicleShadowResolution = 1024;
            profile._useShadowProbes = true;
            if (row.Shaders < ShaderQualityMode.High)
                profile._tracklayerToDistance.Add(SceneLayers.DetailsName, ofHeight * (row.Shaders == ShaderQualityMode.Low ? 150f : 400f));
            profile._vehicleProjectorLocalLight = row.Effects >= Effects.Glow;
            profile._vehicleHeatHaze = row.HasHaze;
            profile._mapLeagueUnlockingParticleName =
                row.Effects >= Effects.Glow ? WorldMap.LeagueLandmark.HeavyConfetti : WorldMap.LeagueLandmark.LightConfetti;
            profile._maxGhostCount = MaxRivals;
            profile._maxAiOpponentCount = MaxRivals;
            profile._maxTransparentGhost = 4;
            profile._trackFrontBlockVisibility = 12;
            profile._trackBackBlockVisibility = 8;
            // The engine itself synchronises frames with the display, except while a level loads.
            profile._vSyncCount = VSyncMode.NoSync;
            profile._postEffectsProfile._defaultProfile = Data<PostEffectsGraphicsProfile>($"Effects {row.Mode}, {views}", effects =>
            {
                foreach (PostEffectsGraphicsSettings settings in effects._postEffectsSettings.Values)
                {
                    settings._enablePostEffects =
                        settings._allowRainDroplets =
                        settings._allowVignetting =
                        settings._allowColorGrading =
                            row.Effects >= Effects.Glow;
                    settings._allowRadialBlur = row.Effects >= Effects.Speed;
                    settings._allowLightShaft =
                        settings._allowDepthOfField =
                        settings._allowCameraExposureAdaptation =
                            row.Effects >= Effects.All;
                    settings._lensFlareMaxCount = row.Effects >= Effects.All ? 5 : 0;
                    settings._FXAAQuality = row.Effects switch
                    {
                        Effects.None => PostEffectsGraphicsSettings.FXAAQualitySetting.None,
                        Effects.Glow => PostEffectsGraphicsSettings.FXAAQualitySetting.Low,
                        _ => PostEffectsGraphicsSettings.FXAAQualitySetting.High,
                    };
                }
            });
            for (int type = 0; type < profile._actorProfiles.Length; type++)
                profile._actorProfiles[type] = cars.Of((ActorType)type);
        });

    private static T Data<T>(string name, Action<T>? fill = null)
        where T : DataAsset, new()
    {
        var asset = new T { Name = name };
        fill?.Invoke(asset);
        return asset;
    }
}
