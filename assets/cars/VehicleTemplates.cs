using Vehicle;
using Zorvik.Assets.Cars.Paint;
using Zorvik.Graphics;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Customization;
using Zorvik.Kivo.Rendering;
using Zorvik.Kivo.Rendering.Sticker;
using Zorvik.Racing.Rendering;
using Zorvik.Racing.Rendering.VehiclePartsMerger;
using Zorvik.TrackNetwork;
using Zorvik.UI.RaceHUD;
using Zorvik.Vehicle;

namespace Zorvik.Assets.Cars;

/// <summary>Templates of cars for the different places in the game.</summary>
internal sealed class VehicleTemplates : ContentPiece
{
    public const string Player = "Vehicles/Templates/Player";
    public const string Rival = "Vehicles/Templates/Rival";
    public const string Ghost = "Vehicles/Templates/Ghost";
    public const string Menu = "Vehicles/Templates/Menu";
    public const string Unnumbered = "Vehicles/Templates/Unnumbered";
    public const string Photographed = "Vehicles/Templates/Photographed";
    public const string Dealer = "Vehicles/Templates/Dealer";
    public const string MenuRival = "Vehicles/Templates/MenuRival";

    private static readonly Texture _ownColors = Picture.Draw("Own colours", 4, 4, static canvas => canvas.Clear(SkiaSharp.SKColors.Red));

    public override void Build(ContentOutput content)
    {
        var shade = new Material(Shader.Find(GameShaders.VehicleShadow)!) { Name = "Shade of cars", MainTexture = CarShade.Draw() };
        KivoCustomizer.FontStickerData[] fonts = Enum.GetValues<StickerFont>()
            .Select(font => new KivoCustomizer.FontStickerData(
                font,
                content.From<StickerLetters, StickerFontAsset>(StickerLetters.PathOf(font))
            ))
            .ToArray();
        content.Resource(Player, MakeRaceCar(ActorType.RacePlayer, shade, fonts));
        content.Resource(Rival, MakeRaceCar(ActorType.RaceAI, shade, fonts));
        content.Resource(Ghost, MakeRaceCar(ActorType.RaceGhost, shade, fonts));
        content.Resource(Menu, MakeDisplayCar(ActorType.PlayerGarage, fonts));
        // For player cards and podiums. These cars don't show the driver's number.
        content.Resource(Unnumbered, MakeDisplayCar(ActorType.Map, fonts));
        content.Resource(MenuRival, MakeDisplayCar(ActorType.RivalGarage, fonts));
        content.Resource(Dealer, MakeCarForSale(fonts));
        content.Resource(Photographed, MakePhotographedCar());
    }

    private static void AddShadow(SceneObject car, Material shade, ShadowActorType type)
    {
        FourWheelsShadowDynamicBlob shadow = car.GetOrAdd<FourWheelsShadowDynamicBlob>();
        // Only the shadow of the player's car is updated every frame; the others take turns.
        shadow._updateTimeSliced = type != ShadowActorType.Player;
        // Near the camera, a car has its own detailed shadow. Beyond the end distance, the sun's shadow map takes over. Fade over 5 m to hide the
        // change.
        shadow._startFadeDistanceInMeters = shadow._endFadeDistanceInMeters - 5f;
        shadow._shadowMaterial = shade;
        shadow._shadowActorType = type;
        shadow._baseScale = CarShade.Scale;
        shadow._minOcclusionPower = 1f;
        shadow._minLightAngle = Climates.SunElevations[0];
        shadow._casterFilterRegExp = "^(?!.*[Ll]amps).*_RES";
    }

    private static SceneObject MakeRaceCar(ActorType type, Material shade, KivoCustomizer.FontStickerData[] fonts)
    {
        var car = new SceneObject($"{type}");
        car.GetOrAdd<RigidBody>();
        car.GetOrAdd<CarDynamics>();
        car.GetOrAdd<LodGroup>();
        Actor actor = car.GetOrAdd<Actor>();
        actor._actorType = type;
        actor._hasCollision = type != ActorType.RaceGhost;
        actor._isAutomatic = type == ActorType.RaceAI;
        if (type == ActorType.RacePlayer)
        {
            car.GetOrAdd<VehicleFx>();
            car.GetOrAdd<KivoHaloHider>();
        }
        if (type != ActorType.RaceGhost)
        {
            car.GetOrAdd<VehicleLighter>()._lightsOnTunnel = true;
            car.With<VehicleHeatHaze>(static haze =>
            {
                haze._material = new Material(Shader.Find(GameShaders.HeatHaze)!) { Name = "Hot air" };
                haze._size = new Vector2(1.5f, 0.9f);
                haze._positionOffset = new Vector3(0f, 0.55f, 0.1f);
                haze._accelerationInterpolationTime = 0.5f;
                haze._distanceFade = 30f;
            });
        }
        // The cars of rivals and ghosts have no sound.
        actor._hasBundledSound = type == ActorType.RacePlayer;
        actor._hasBundledShadow = false;
        car.GetOrAdd<KivoWheelBlurrer>();
        car.GetOrAdd<VehicleSticker>();
        if (type != ActorType.RaceGhost)
            AddCustomizer(car, fonts);
        MergeParts(car, actor);
        if (type == ActorType.RaceGhost)
        {
            // A ghost casts no shadow, but shows its player's name.
            car.GetOrAdd<UINickNameDisplay>();
            return car;
        }
        AddShadow(car, shade, type == ActorType.RacePlayer ? ShadowActorType.Player : ShadowActorType.Opponent);
        // Beyond the range of the sun's shadow map, the track's shadow probes darken the car instead. A factor below 1 would darken it even in full
        // sunlight.
        car.GetOrAdd<ShadowProbesReceiver>().shadowFactor = 1f;
        return car;
    }

    /// <summary>Merges the meshes of a race car. Its moving parts can still move.</summary>
    private static void MergeParts(SceneObject car, Actor actor)
    {
        actor._mergeDomain = ActorMergeDomain.External;
        var merger = car.GetOrAdd<VehiclePartsMerger>();
        merger._shaders = [GameShaders.CarOpaque, GameShaders.CarBody, GameShaders.CarWheel];
        // Keep the bounds as large as the car, because they determine the size of its shadow. The default bounds are larger.
        merger._meshBoundsCoefficient = Vector3.One;
        merger._mergeSettings = new ActorMergeSettings
        {
            Name = "Moving parts",
            _orderedMergeChunks = CarHierarchy
                .Moving.Select(static part => new ActorMergeSettings.ActorMergeChunk { _chunkName = part, _rootTransformName = part })
                .ToList(),
        };
    }

    /// <summary>Creates a car that is only displayed. Its meshes are merged, and it can be touched.</summary>
    private static SceneObject MakeDisplayCar(ActorType type, KivoCustomizer.FontStickerData[] fonts)
    {
        var car = new SceneObject("Car");
        car.GetOrAdd<LodGroup>();
        car.GetOrAdd<CapsuleCollider>()._axis = 2;
        Actor actor = car.GetOrAdd<Actor>();
        actor._actorType = type;
        actor._mergeDomain = ActorMergeDomain.Everything;
        actor._hasBundledSound = false;
        car.GetOrAdd<VehicleSticker>();
        AddCustomizer(car, fonts);
        EngineCover.AddMarkers(car);
        car.Child("Picture").GetOrAdd<VehicleSnapshotUpdater>()._actor = actor;
        return car;
    }

    private static void AddCustomizer(SceneObject car, KivoCustomizer.FontStickerData[] fonts)
    {
        var customizer = car.GetOrAdd<KivoCustomizer>();
        customizer._officialCarsStickersMask = _ownColors;
        customizer._fontMask = _ownColors;
        customizer._fontStickersData = fonts;
    }

    /// <summary>Creates a car with limits that keep the camera outside.</summary>
    private static SceneObject MakeCarForSale(KivoCustomizer.FontStickerData[] fonts)
    {
        SceneObject car = MakeDisplayCar(ActorType.CarDealer, fonts);
        car.Child("Limits")
            .With<OrbitalCamLimitsIntern>(static limits =>
            {
                limits._nearMinHeight = 1.6f;
                Screens.Showroom.Enclose(limits, 1.5f, 3.1f);
            });
        return car;
    }

    /// <summary>Creates a car for a single photograph. Merging its meshes isn't worthwhile.</summary>
    private static SceneObject MakePhotographedCar()
    {
        var car = new SceneObject("Photographed car");
        car.GetOrAdd<LodGroup>();
        Actor actor = car.GetOrAdd<Actor>();
        actor._actorType = ActorType.Snapshot;
        actor._mergeDomain = ActorMergeDomain.Nothing;
        actor._hasBundledSound = false;
        actor._hasBundledShadow = false;
        return car;
    }
}
