using DeduzazovudIrad;
using Vehicle;
using VehicleDealerInternal;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Sounds;
using Zorvik.Assets.Startup;
using Zorvik.Assets.Ui;
using Zorvik.Graphics;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The hall of a car dealer, with five cars on stands.</summary>
internal sealed class CarDealerScene : ContentPiece
{
    private const float HallRadius = 21f;
    private const float StandRadius = 2.6f;
    private const float CinematicSeconds = 6f;
    private const float IntroSeconds = 7f;

    /// <summary>The stands from left to right. Positions are in metres, turns in degrees.</summary>
    private static readonly (float X, float Z, float Turn)[] _stands =
    [
        (-9.7f, -2.4f, 140f),
        (-5.3f, 1f, 158f),
        (0f, 2.4f, 180f),
        (5.3f, 1f, 202f),
        (9.7f, -2.4f, 220f),
    ];

    public override void Build(ContentOutput content)
    {
        SceneObject level = LevelRoot
            .Make<VehicleDealer>(SceneNames.CarDealer)
            .With<Sequencer>()
            .With<FreeRoamVehicleDealerSequence>()
            .With<BuildingSelectedVehicleDealerSequence>()
            .With<BuyCarCinematicVehicleDealerSequence>();
        var dealer = level.GetComponent<VehicleDealer>()!;
        dealer._gameModeMusics = [content.From<GameMusic, SoundClip>(GameMusic.Menu)];
        QualityProfiles.Apply(level, GraphicsLevelType.Dealer);
        SceneObject hall = level.Child("Hall");
        Showroom.AddLight(hall, fogEnd: 70f);
        Showroom.AddWalls(hall, HallRadius);
        SceneObject floor = Showroom.AddFloor(hall, HallRadius, [(0f, 0.75f), (8f, 0.62f), (14f, 0.4f), (HallRadius + 1f, 0.12f)]);
        foreach ((float x, float z, float turn) in _stands)
        {
            SceneObject stand = hall.Child($"Stand {dealer._stands.Count + 1}", new Vector3(x, 0f, z), new Vector3(0f, turn, 0f));
            Showroom.AddStand(stand, StandRadius, mirrors: false);
            dealer._stands.Add(stand.Child("Car", new Vector3(0f, Showroom.StandHeight, 0f)).Transform);
        }
        AddCameras(hall, floor, dealer);
        dealer._vehicleTemplate = content.From<VehicleTemplates, SceneObject>(VehicleTemplates.Dealer).GetComponent<Actor>()!;
        CarDealerScreen.Add(level, dealer, content);
        level.GetComponent<BuyCarCinematicVehicleDealerSequence>()!._cameraLibrary = content.Data<VehicleDealerCameraLibrary>(
            "Films of new cars",
            library => library._defaultPurchaseCamera = MakeCinematic(content)
        );
        content.Scene(SceneNames.CarDealer, level);
        AddIntro(content);
    }

    /// <summary>Adds the camera flight past the cars on the first visit. Levels find it by the name of its bundle.</summary>
    private static void AddIntro(ContentOutput content)
    {
        string name = LoadCameraIntroOperation.GetCameraName(MapRecords.Dealer, "");
        SceneObject film = new SceneObject(name).Deactivate();
        SceneObject eye = Showroom.MakeCameraObject(film.Child("Eye"), nearPlane: 0.1f).With<SoundListener>().With<AnimationEventCatcher>();
        AnimationClip flight = CameraFlight.Make(
            "Past the cars",
            IntroSeconds,
            static part => Vector3.Lerp(new(-11f, 1.1f, -11f), new(9f, 3f, -11f), Maths.SmoothStep(0f, 1f, part)),
            static part => Vector3.Lerp(new(-9f, 0.4f, -3f), new(3f, 0.6f, 2f), Maths.SmoothStep(0f, 1f, part))
        );
        flight.AddEvent(new ClipEvent(IntroSeconds, nameof(AnimationEventCatcher.SendEvent), 0));
        eye.GetOrAdd<ClipPlayer>().Clip = flight;
        content.Bundle($"OnBoarding/Prefabs/Cameras/VehicleDealer/{name}_Bundle", film);

        Canvas screen = UiKit.Screen("Over films");
        screen.SceneObject.AddComponent<BaseUIHandler>();
        var over = screen.SceneObject.AddComponent<UICameraIntroCommon>();
        UiRect box = UiKit.Box(screen).Fill();
        over._mainCanvasGroup = box.SceneObject.AddComponent<CanvasGroup>();
        over._skipButton = UiKit
            .Button(box, "")
            .At(UiAnchor.BottomRight, -UiStyle.Margin, UiStyle.Margin, UiStyle.ButtonWidth, UiStyle.ButtonHeight)
            .WithText("RACE_SKIP_FILM");
        content.Bundle("OnBoarding/Prefabs/Cameras/CameraIntroCommonBundle", screen.SceneObject);
    }

    private static void AddCameras(SceneObject hall, SceneObject floor, VehicleDealer dealer)
    {
        SceneObject above = Showroom
            .MakeCameraObject(hall.Child("Free camera", new Vector3(0f, 5f, -14f), new Vector3(20f, 0f, 0f)), nearPlane: 0.2f)
            .With<SoundListener>()
            .Deactivate();
        CameraFreeRoam free = dealer._cameraFreeRoam = above.GetOrAdd<CameraFreeRoam>();
        free._aimCollider = floor.GetOrAdd<MeshCollider>();
        free._aimCollider.Mesh = floor.GetComponent<MeshFilter>()!.SharedMesh;
        free._minDistance = 7f;
        free._maxDistance = 17f;
        free._startingDistanceRatio = 0.85f;
        free._pitchAtMinDistance = 10f;
        free._pitchAtMaxDistance = 15f;
        free._fovAtMinDistance = 46f;
        free._fovAtMaxDistance = 50f;
        free._startingAimPositionRatio = new Vector3(0.5f, 0f, 0.5f);
        free._stickAppliedVelocity = 12f;

        SceneObject near = Showroom.MakeCameraObject(hall.Child("Close-up"), nearPlane: 0.05f).With<SoundListener>().Deactivate();
        near.GetComponent<Camera>()!._fieldOfView = 46f;
        CameraCloseUp close = dealer._cameraCloseUp = near.GetOrAdd<CameraCloseUp>();
        close._minPitch = 2f;
        close._maxPitch = 60f;
        close._startingPitchRatio = 0.2f;
        close._YOffset = 0.5f;
        close._worldMinAltitude = 0.25f;
        close._maxDistanceToCollider = 7.2f;
        close._enableCollisionTest = false;
        close._inertiaDuration = 0.45f;
    }

    /// <summary>Creates the camera flight for a new car. The camera moves from the back of the car to its front.</summary>
    private static VehicleDealerCamera MakeCinematic(ContentOutput content)
    {
        SceneObject eye = Showroom
            .MakeCameraObject(new SceneObject("Film of a new car"), nearPlane: 0.05f)
            .With<SoundListener>()
            .Deactivate();
        eye.GetComponent<Camera>()!._fieldOfView = 56f;
        var film = eye.GetOrAdd<VehicleDealerCamera>();
        AnimationClip clip = CameraFlight.Make(
            "Around the car",
            CinematicSeconds,
            static part =>
            {
                (float sin, float cos) = MathF.SinCos(Maths.Lerp(150f, 28f, Maths.SmoothStep(0f, 1f, part)) * Maths.ToRadians);
                // Keeps clear of the next car.
                return new Vector3(sin * 3.1f, Maths.Lerp(2f, 0.9f, part), cos * Maths.Lerp(6f, 5f, part));
            },
            static part => new Vector3(0f, 0.1f, 0f)
        );
        clip.AddEvent(new ClipEvent(CinematicSeconds, nameof(VehicleDealerCamera.NotifyAnimationFinished)));
        eye.GetOrAdd<ClipPlayer>().Clip = clip;
        content.Resource("Vehicles/Film of a new car", eye);
        return film;
    }
}
