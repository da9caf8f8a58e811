/*
 * Builds a car from plain boxes and cylinders whose two doors and bonnet can be opened, and frames
 * it with a camera. Build first makes light, ground, touch input and the car, then the camera with
 * its close-up and two limit shapes, and last passes the close-up to the car's openers. MakeCar
 * puts the car together while it is inactive, with AddPart for the moving parts and AddSounds for
 * their sounds. Objects and openers are tied together by name, so both sides must use the same
 * strings.
 */
using DeduzazovudIrad;
using Zorvik.Assets;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Sounds;
using Zorvik.Vehicle;
using static Zorvik.Vehicle.PartOpener;

namespace Zorvik.Visual.World;

/// <summary>A car with doors. The game's own racing cars only have an engine cover that opens.</summary>
public sealed class OpeningDoors : VisualScene
{
    public override string Shows =>
        "a car with doors and a bonnet that open: click or drag a handle. Drag beside the car to look around it";
    public override float ScreenshotTime => 2.5f;

    public override void Build()
    {
        Daylight.Create();
        Add("Ground", Shapes.Plane(400f, 400f), Paint(Palette.Asphalt, shine: 0.05f), default);
        new SceneObject("Fingers").AddComponent<TouchDeviceInputManager>();
        SceneObject car = MakeCar();
        car.Transform.EulerAngles = new Vector3(0f, 130f, 0f);
        Camera eye = AddCamera(new Vector3(0f, 2.4f, -6f), new Vector3(0f, 0.7f, 0f));
        // Removes the camera's Orbit at once, so that it does not move the same camera as the
        // TubeCamTest added below.
        EngineObject.DestroyNow(eye.GetComponent<Orbit>());
        new SceneObject("Cameras").AddComponent<CameraManager>().PushCamera(eye, CameraTransition.Cut);
        var closeUp = eye.SceneObject.AddComponent<CameraCloseUp>();
        var framing = eye.SceneObject.AddComponent<TubeCamTest>();
        framing._target = car.Transform;
        framing._cam = closeUp;
        // The camera starts 6 behind the car, which lies between the inner limit of 2.6 and the
        // outer limit of 6.5.
        framing._camLimitsExtern = AddShape<OrbitalCamLimitsExtern>(6.5f);
        framing._camLimitsIntern = AddShape<OrbitalCamLimitsIntern>(2.6f);
        foreach (PartOpener opener in car.GetComponentsInChildren<PartOpener>(includeInactive: true))
        {
            // Each opener gets the close-up before it is told to move. The left door is skipped
            // and stays shut for a person to try, while the right door and the bonnet are given 2,
            // less than the ScreenshotTime of 2.5, so the picture can show them open.
            opener.StartCloseUp(closeUp);
            if (opener.Part != OpenablePart.LeftDoor)
                opener.OpenOverTime(2f);
        }
    }

    /// <summary>Makes a camera limit in the shape of a square with round corners.</summary>
    private static T AddShape<T>(float half)
        where T : OrbitalCamLimits, new()
    {
        // The corners follow the edge of a square around the origin, clockwise from above. A half
        // of 6.5 gives a square of 13 by 13.
        var shape = new SceneObject("Shape").AddComponent<T>();
        foreach (Vector3 corner in new Vector3[] { new(-half, 0f, half), new(half, 0f, half), new(half, 0f, -half), new(-half, 0f, -half) })
            shape._vertexList.Add(new OrbitalCamLimitsVertex { Pos = corner });
        // The curve is worked out from the corners, so all four must be in the vertex list before
        // this call.
        shape.ComputeBezierList(shape.BezierList);
        return shape;
    }

    internal static SceneObject MakeCar()
    {
        var car = new SceneObject("Car");
        // Keeps components from starting before AddPart and AddSounds have set their fields. The
        // car is switched on as the last step.
        car.SetActive(false);
        Material paint = Paint(Palette.Signal, 0.6f, 0.4f);
        Material dark = Paint(Palette.Night, 0.7f, 0.5f);
        Add("Floor", Shapes.Box(1.7f, 0.25f, 4.2f, 0.1f), dark, new Vector3(0f, 0.4f, 0f), car.Transform);
        Add("Tail", Shapes.Box(1.8f, 0.6f, 1.1f, 0.12f), paint, new Vector3(0f, 0.75f, -1.55f), car.Transform);
        Add("Nose", Shapes.Box(1.8f, 0.4f, 1.3f, 0.1f), dark, new Vector3(0f, 0.65f, 1.45f), car.Transform);
        Add("Roof", Shapes.Box(1.5f, 0.08f, 1.3f, 0.04f), paint, new Vector3(0f, 1.45f, -0.4f), car.Transform);
        Add("Seat", Shapes.Box(1.2f, 0.5f, 0.4f, 0.1f), Paint(Palette.Sun), new Vector3(0f, 0.75f, -0.5f), car.Transform);
        foreach (float side in new[] { -1f, 1f })
        {
            Add("Pillar", Shapes.Box(0.08f, 0.5f, 0.08f), paint, new Vector3(0.7f * side, 1.2f, -1f), car.Transform);
            Add("Pillar", Shapes.Box(0.08f, 0.5f, 0.08f), paint, new Vector3(0.7f * side, 1.2f, 0.2f), car.Transform);
            foreach (float axle in new[] { -1.3f, 1.4f })
            {
                // A cylinder stands upright, so a quarter turn about z lays its axis across the
                // car. The centre is as high as the radius, 0.36, which makes the wheel touch the
                // ground.
                Add(
                    "Wheel",
                    Shapes.Cylinder(0.36f, 0.3f, 28),
                    dark,
                    new Vector3(0.85f * side, 0.36f, axle),
                    car.Transform
                ).Transform.EulerAngles = new Vector3(0f, 0f, 90f);
            }
        }
        // The hinge is at the front edge: the middle lies 0.75 behind it and the door is 1.5 long,
        // so the panel reaches from z 0.75 back to -0.75. The handle ends up near the rear edge,
        // at z -0.55.
        AddPart(
            car,
            OpenablePart.LeftDoor,
            new Vector3(-0.88f, 0.75f, 0.75f),
            new Vector3(0.06f, 0.6f, 1.5f),
            new Vector3(0f, 0f, -0.75f),
            new Vector3(-0.06f, 0.1f, -1.3f),
            Vector3.Up,
            Vector3.Left,
            paint
        );
        // Mirrors the left door. The axis is Down instead of Up because the maximum angle is
        // positive for both doors, and the same turn would swing this one into the car.
        AddPart(
            car,
            OpenablePart.RightDoor,
            new Vector3(0.88f, 0.75f, 0.75f),
            new Vector3(0.06f, 0.6f, 1.5f),
            new Vector3(0f, 0f, -0.75f),
            new Vector3(0.06f, 0.1f, -1.3f),
            Vector3.Down,
            Vector3.Right,
            paint
        );
        // The hinge is at the rear edge of the bonnet and the handle 1.15 ahead of it, so a turn
        // about Left lifts the front.
        AddPart(
            car,
            OpenablePart.EngineHood,
            new Vector3(0f, 0.9f, 0.85f),
            new Vector3(1.7f, 0.06f, 1.25f),
            new Vector3(0f, 0f, 0.62f),
            new Vector3(0f, 0.05f, 1.15f),
            Vector3.Left,
            Vector3.Up,
            paint
        );
        EngineCover.AddMarkers(car);
        AddSounds(car);
        car.SetActive(true);
        return car;
    }

    /// <summary>Adds the same sounds to all parts. A part that is closed faster sounds louder.</summary>
    private static void AddSounds(SceneObject car)
    {
        // The three parts share one pack, so a change to it is heard on all of them.
        var sounds = car.AddComponent<PartOpenerSounds>();
        var pack = DataAsset.Create<PartSoundPack>();
        pack._open = Make(0.4f);
        pack._closeLow = Make(0.5f);
        pack._closeMedium = Make(0.8f);
        pack._closeHigh = Make(1f);
        sounds._leftDoorSoundPack = pack;
        sounds._rightDoorSoundPack = pack;
        sounds._hoodSoundPack = pack;
        sounds._soundSettings = DataAsset.Create<PartOpenerSoundSettings>();

        SoundSource Make(float volume)
        {
            var sound = new SceneObject("Sound").AddComponent<SoundSource>();
            sound.Clip = MenuSounds.Press;
            sound.Volume = volume;
            return sound;
        }
    }

    /// <summary>
    /// Hangs a moving object at the hinge, given in the car's space. Panel, collider and handle are
    /// its children, placed relative to the hinge, so turning that one object swings them all
    /// together.
    /// </summary>
    private static void AddPart(
        SceneObject car,
        OpenablePart part,
        Vector3 hinge,
        Vector3 size,
        Vector3 middle,
        Vector3 handle,
        Vector3 axis,
        Vector3 pull,
        Material paint
    )
    {
        var moving = new SceneObject($"{part}");
        moving.Transform.SetParent(car.Transform, keepWorldPlace: false);
        moving.Transform.LocalPosition = hinge;
        Add("Panel", Shapes.Box(size.X, size.Y, size.Z, 0.02f), paint, middle, moving.Transform);
        // The collider needs an object of its own name, so it sits on a box of 0.01 hidden inside
        // the panel, and only its size is set to that of the panel.
        Add($"{part}_Collider", Shapes.Box(0.01f, 0.01f, 0.01f), paint, middle, moving.Transform).AddComponent<BoxCollider>()._size = size;
        // The collider is larger than the visible handle, 0.2 against 0.05 across, which makes it
        // easier to hit with a finger.
        Add($"{part}_Handle", Shapes.Box(0.05f, 0.05f, 0.16f, 0.01f), Paint(Palette.Paper, 0.6f, 0.5f), handle, moving.Transform)
            .AddComponent<BoxCollider>()
            ._size = new Vector3(0.2f, 0.2f, 0.25f);
        var opener = car.AddComponent<PartOpener>();
        opener.Enabled = false;
        opener._part = part;
        // These names must equal those of the objects made above, such as LeftDoor,
        // LeftDoor_Handle and LeftDoor_Collider. A rename has to be made in both places.
        opener._partTransformName = $"{part}";
        opener._handleTransformName = $"{part}_Handle";
        opener._partColliderName = $"{part}_Collider";
        opener._rotationAxis = axis;
        opener._handlePullDirection = pull;
        opener._maxAngle = part == OpenablePart.EngineHood ? 50f : 68f;
    }
}
