using Zorvik.Assets.Effects;
using Zorvik.Assets.Screens;
using Zorvik.Graphics;
using Zorvik.Inputs;
using Zorvik.Racing.Rendering;

namespace Zorvik.Assets.Race;

/// <summary>The cameras of races. Each car contains the positions of the cameras that are fixed to it.</summary>
internal static class RaceCameras
{
    // In metres.
    private const float FarPlane = 3600f;
    private const float ShadowDistance = 95f;

    private const int ShadowResolution = 2048;

    /// <summary>
    /// In metres. No part of the car is closer to the cockpit cameras. A smaller value would make depth less precise, so that boards beside the track
    /// would flicker.
    /// </summary>
    private const float CockpitNearPlane = 0.15f;

    /// <summary>Creates the camera templates. They are inactive, because a camera would otherwise start without a car.</summary>
    public static RacerViewSettings MakeViews(SceneObject holder, RaceModeType type)
    {
        SceneObject templates = holder.Child("Cameras").Deactivate();
        return new RacerViewSettings
        {
            _racingCameraTemplate = MakeChaseCamera(templates, "Follow", RaceModeCameraType.Follow),
            _racingCameraFarTemplate = MakeChaseCamera(templates, "FollowFar", RaceModeCameraType.FollowFar),
            _bumperCameraTemplate = MakeFixedCamera(templates, "Bumper", RaceModeCameraType.Bumper, "H_Cam_Bumper", 56f, 0.5f),
            // Cameras with "Hood" or "Internal" in their names hide the driver's helmet. "Internal" also hides the speedometer.
            _internalCameraTemplate = MakeFixedCamera(templates, "Over the Hood", RaceModeCameraType.Internal, "H_Cam_Interior", 56f, 2f),
            _cockpitCameraTemplate = MakeFixedCamera(
                templates,
                "Internal, in the Cockpit",
                RaceModeCameraType.Cockpit,
                "H_Cam_Cockpit",
                62f,
                5f
            ),
            _raceUITemplate = RaceDisplay.Make(templates, type),
            _noRacerUITemplate = type == RaceModeType.Derby ? RaceDisplay.MakeFreePart(templates) : null,
            _rearCameraTemplate = MakeFixedCamera(templates, "Rear", RaceModeCameraType.Rear, "H_Cam_Rear", 60f, 0f),
        };
    }

    public static RaceCamActionSetBindings Controls(ContentOutput content) =>
        content.Data<RaceCamActionSetBindings>("RaceCameras", static sheet =>
        {
            sheet._changeCamControls = [ControlBindings.GetDefaultControl(InputActionType.ChangeCam)];
            sheet._rearViewControls = [ControlBindings.GetDefaultControl(InputActionType.RearCam)];
        });

    /// <summary>Creates a camera object with all components that races need.</summary>
    public static SceneObject MakeCameraObject(SceneObject parent, string name, float nearPlane)
    {
        SceneObject eye = parent.Child(name);
        Camera camera = eye.GetOrAdd<Camera>();
        camera._near = nearPlane;
        camera._far = FarPlane;
        camera._cullingMask = ~(1 << SceneLayers.Minimap);
        return eye.With<SunShadows>(static shadows =>
            {
                shadows._distance = ShadowDistance;
                shadows._resolution = ShadowResolution;
            })
            .With<ZorvikCamera>()
            .With<SoundListener>()
            .With<ActorWindSpeedController>()
            .With<ActorParticleAccelerationController>()
            .With<ActorCameraExposureController>()
            .With<CameraCullingLayer>();
    }

    public static CameraRacing MakeChaseCamera(SceneObject parent, string name, RaceModeCameraType type)
    {
        SceneObject eye = MakeCameraObject(parent, name, 0.3f).Deactivate();
        var chase = eye.GetOrAdd<CameraRacing>();
        chase._cameraType = type;
        // The camera reacts smoothly to acceleration and braking.
        chase._accelFeedbackTransitionTime = AnimationCurve.Linear((0f, 0.3f), (5f, 0.2f));
        chase._pendulumDampingDuration = 0.6f;
        AddSpeedEffects(eye);
        eye.With<CameraShakeCollision>(SetImpacts).With<CameraShakeHighSpeed>(static shake => shake._amplitude = 0.25f);
        return chase;
    }

    /// <summary>Adds blur at high speed. Cameras inside the car don't use it, because the car itself would be blurred.</summary>
    private static void AddSpeedEffects(SceneObject eye)
    {
        eye.GetComponent<ZorvikCamera>()!._postProcessEffects = [PictureEffects.Speed()];
        eye.With<ActorRadialBlurController>(static blur =>
        {
            blur._minSpeedInKmph = 110f;
            blur._maxSpeedInKmph = 320f;
            blur._maxRadialBlurLength = 0.12f;
        });
    }

    private static void SetImpacts(CameraShakeCollision shake)
    {
        shake._distance = AnimationCurve.Linear((0f, 0.4f), (1f, 0.5f));
        shake._duration = AnimationCurve.Linear((0f, 0.2f), (1f, 0.6f));
        shake._elasticity = AnimationCurve.Linear((0f, 0.4f), (1f, 0.8f));
        shake._rotationRoll = AnimationCurve.Linear((0f, 0.5f), (1f, 5f));
        shake._rotationDuration = AnimationCurve.Linear((0f, 0.25f), (1f, 0.7f));
        shake._rotationElasticity = AnimationCurve.Linear((0f, 0.4f), (1f, 0.8f));
    }

    private static HotspotCameraRacing MakeFixedCamera(
        SceneObject parent,
        string name,
        RaceModeCameraType type,
        string place,
        float fieldOfView,
        float pitch
    )
    {
        SceneObject eye = MakeCameraObject(parent, name, CockpitNearPlane).Deactivate();
        eye.GetComponent<Camera>()!._fieldOfView = fieldOfView;
        var view = eye.GetOrAdd<HotspotCameraRacing>();
        view._cameraType = type;
        view._cameraHotspotName = place;
        view._fixedFov = true;
        view._pitch = pitch;
        if (type is RaceModeCameraType.Bumper)
            AddSpeedEffects(eye);
        return view;
    }
}
