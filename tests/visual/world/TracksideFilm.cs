/*
 * Builds the cameras and triggers of a replay from the racing line, then updates the replay editor
 * in each frame. Start puts a sequencer on an inactive holder and walks along the line, placing a
 * trigger and a roadside camera at intervals. It then adds two cameras on the car, one of them as
 * the default, and activates the holder last, when everything is connected.
 */
using Zorvik.TrackNetwork;
using static ReplayCameraPositioningOnVehicle;

namespace Zorvik.Visual.World;

/// <summary>Films a running race like a replay, with cameras beside the track and on the car.</summary>
internal sealed class TracksideFilm : Engine.Component
{
    // In metres: the distance between two cameras, their distance from the barrier, and their height.
    private const float Gap = 220f;
    private const float Aside = 1.5f;
    private const float Height = 2.5f;

    public static void Start()
    {
        new SceneObject("Editor").AddComponent<ReplaySmartEditor>();
        var holder = new SceneObject("Film");
        holder.SetActive(false);
        var film = holder.AddComponent<ReplayCameraSequencer>();
        RacingLineItem[] places = [.. Scenes.FindComponent<RacingLineComponent>()!.RacingLine!.Items];
        for (int i = 0, next = 0; i < places.Length; i++)
        {
            // Items closer than the gap are skipped. If the first item is at 0, the next camera
            // needs a distance of at least 220; if that item is at 223, the following one needs
            // 443.
            if (places[i].Distance < next)
                continue;
            next = (int)(places[i].Distance + Gap);
            // The camera stands ten items ahead of its trigger, so the car drives towards it; near
            // the end, the last item is used. The side follows from the updated distance: 220 /
            // 220 = 1 is odd and gives the right, 443 / 220 = 2 is even and gives the left.
            AddTrigger(film, places[i], AddBesideRoad(places[Math.Min(i + 10, places.Length - 1)], isLeft: next / (int)Gap % 2 == 0));
        }
        AddTrigger(film, places[0], AddOnCar(VehicleTransformType.Rear, new Vector3(0f, 0.4f, 0.6f)));
        film._defaultCamera = AddOnCar(VehicleTransformType.WheelFrontLeft, new Vector3(-1f, 0.5f, -1.6f));
        holder.AddComponent<TracksideFilm>();
        holder.SetActive(true);
    }

    protected override void OnFrame() => ReplaySmartEditor.Instance.UpdateCamera(Clock.FrameTime);

    private static void AddTrigger(ReplayCameraSequencer film, RacingLineItem place, SceneObject camera)
    {
        var trigger = new SceneObject("Trigger").AddComponent<ReplayCameraTrigger>();
        trigger.Transform.SetParent(film.Transform);
        trigger.Transform.SetPositionAndRotation(place.Position, Quaternion.LookRotation(place.Forward));
        trigger._cameraSceneObject = camera;
        // The trigger is turned along the racing line, so the box reaches 40 m across the road but
        // only 6 m along it.
        trigger.SceneObject.AddComponent<ReplayCameraTriggerVolume>().Size = new Vector3(40f, 10f, 6f);
    }

    private static SceneObject AddBesideRoad(RacingLineItem place, bool isLeft)
    {
        SceneObject camera = AddCamera();
        // Both sides move from the road's outer limit back towards the track, so the sign of the
        // offset differs.
        camera.Transform.Position =
            (isLeft ? place.ExtremeLeftPosition + place.Right * Aside : place.ExtremeRightPosition - place.Right * Aside)
            + Vector3.Up * Height;
        // The angle narrows with distance to keep the car large: the view spans about 12 m at a
        // distance of 12 m and 21 m at 110 m, where 55 degrees would span 115 m.
        var zoom = camera.AddComponent<ReplayCameraFOV>();
        zoom._minDistance = 12f;
        zoom._maxDistance = 110f;
        zoom._FOVAtMinDistance = 55f;
        zoom._FOVAtMaxDistance = 11f;
        camera.AddComponent<ReplayCameraTargetingOnSpline>()._offset = new Vector3(0f, 0.5f, 0f);
        camera.AddComponent<ReplayCameraDerive>()._smoothTime = 0.5f;
        return camera;
    }

    private static SceneObject AddOnCar(VehicleTransformType place, Vector3 offset)
    {
        SceneObject camera = AddCamera();
        var mount = camera.AddComponent<ReplayCameraPositioningOnVehicle>();
        mount._vehicleTransformType = place;
        mount._offset = offset;
        return camera;
    }

    /// <summary>
    /// The camera is returned inactive, so callers can add and set up more components. This class
    /// never activates it, but hands it to a trigger or to the sequencer.
    /// </summary>
    private static SceneObject AddCamera()
    {
        var camera = new SceneObject("Camera");
        camera.SetActive(false);
        camera.AddComponent<Camera>();
        camera.AddComponent<ReplayCamera>();
        return camera;
    }
}
