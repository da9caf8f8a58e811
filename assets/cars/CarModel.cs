using Zorvik.Driving;

namespace Zorvik.Assets.Cars;

/// <summary>
/// Puts a car's template together. The game finds what it needs by the names of the nodes, so a missing one fails here, and each mesh ends
/// in its level of detail.
/// </summary>
internal sealed class CarModel(string name, CarShape shape, Livery livery, ContentOutput content)
{
    private const int Levels = 3;

    /// <summary>How high the car stands in the picture, at least, for each level.</summary>
    private static readonly float[] _heights = [0.2f, 0.07f, 0.004f];

    private static readonly string[] _needed =
    [
        "Bundle", "Bundle/Frame", "Bundle/Frame/SteeringWheel/H_SteeringWheel", "Bundle/H_Roof", "Bundle/H_Pilot",
        "Bundle/H_FrontBumperLeft/FrontBumperLeft", "Bundle/H_FrontBumperMiddle/FrontBumperMiddle",
        "Bundle/H_FrontBumperRight/FrontBumperRight",
        "Bundle/H_Cam_Race", "Bundle/H_Cam_Bumper", "Bundle/H_Cam_Interior", "Bundle/H_Cam_Cockpit", "Bundle/H_Cam_Rear",
        .. Wheel("FL"), .. Wheel("FR"), .. Wheel("RL"), .. Wheel("RR"),
    ];

    private readonly List<Renderer>[] _levels = [[], [], []];
    private readonly Material _bare = content.From<VehicleMaterials, Material>(VehicleMaterials.Bodywork);
    private readonly Material _wheel = content.From<VehicleMaterials, Material>(VehicleMaterials.Wheel);
    private readonly Material _paint = PaintOf(livery);

    public SceneObject Build()
    {
        var car = new SceneObject(name);
        SceneObject bundle = car.Child("Bundle"), frame = bundle.Child("Frame");
        Show(frame, "Body", level => CarBody.Build(shape, livery.Pattern, level), _paint, _bare);
        Show(frame, "SpoilerFrame", level => CarWings.Rear(shape, livery.Pattern, level), _paint, _bare);
        SceneObject steering = frame.Child("SteeringWheel", CarDriver.SteeringWheel, new Vector3(CarDriver.WheelLean, 0f, 0f));
        steering.Shows(SteeringWheel(), content.From<VehicleMaterials, Material>(VehicleMaterials.SteeringWheel));
        _levels[0].Add(steering.GetComponent<Renderer>()!);
        steering.Child("H_SteeringWheel", new Vector3(0f, 0.02f, -0.0215f));

        Show(bundle.Child("H_Roof"), "Roof", CarWings.HeadGuard, _bare);
        Show(bundle.Child("H_FrontBumperLeft").Child("FrontBumperLeft"), "Bumper", level => CarWings.FrontHalf(shape, livery.Pattern, -1f,
            level), _paint, _bare);
        Show(bundle.Child("H_FrontBumperRight").Child("FrontBumperRight"), "Bumper", level => CarWings.FrontHalf(shape, livery.Pattern, 1f,
            level), _paint, _bare);
        // Counts as body, so that the car ends where its nose does.
        Show(bundle.Child("H_FrontBumperMiddle").Child("FrontBumperMiddle"), "NoseBody", level => CarWings.Nose(shape, livery.Pattern,
            level), _paint, _bare);

        AddWheel(bundle, "FL", -CarShape.FrontHalfTrack, CarShape.FrontAxle, CarShape.FrontTyreWidth);
        AddWheel(bundle, "FR", CarShape.FrontHalfTrack, CarShape.FrontAxle, CarShape.FrontTyreWidth);
        AddWheel(bundle, "RL", -CarShape.RearHalfTrack, CarShape.RearAxle, CarShape.RearTyreWidth);
        AddWheel(bundle, "RR", CarShape.RearHalfTrack, CarShape.RearAxle, CarShape.RearTyreWidth);

        bundle.Child("H_Pilot", CarDriver.Seat);
        bundle.Child("H_Cam_Race", new Vector3(0f, 0.1f, -1.5f));
        bundle.Child("H_Cam_Bumper", new Vector3(0f, 0.62f, 1.95f));
        bundle.Child("H_Cam_Interior", new Vector3(0f, 1.13f, -0.5f));
        bundle.Child("H_Cam_Cockpit", new Vector3(0f, 0.815f, 0.07f));
        bundle.Child("H_Cam_Rear", new Vector3(0f, 1.05f, -2.7f), new Vector3(0f, 180f, 0f));
        foreach (string node in _needed) car.Need(node);

        LodGroup group = car.Has<LodGroup>();
        group.SetLods([.. _levels.Select(static (renderers, level) => new Lod(_heights[level], [.. renderers]))]);
        group.RecalculateBounds();
        return car;
    }

    private static IEnumerable<string> Wheel(string place)
    {
        string wheel = $"Bundle/H_Wheel{place}/Wheel{place}";
        return [$"{wheel}/Stator{place}/Rotor{place}", $"{wheel}/Stator{place}/H_Fx_RotorCenter", $"{wheel}/H_Fx_TireTouch"];
    }

    public static Material PaintOf(Livery livery, float fineness = 1f)
    {
        Material paint = VehicleMaterials.Make($"{TeamColors.Paint}{livery.Team}", 0.8f, 0.32f);
        paint.MainTexture = LiverySheet.Paint(livery, fineness);
        return paint;
    }

    private void Show(SceneObject at, string part, Func<int, Mesh> build, params Material[] materials)
    {
        for (int level = 0; level < Levels; level++)
        {
            Mesh mesh = build(level);
            SceneObject shown = at.Child($"{part}_RES{level}").Shows(mesh, materials[..mesh.SubMeshCount]);
            _levels[level].Add(shown.GetComponent<Renderer>()!);
        }
    }

    private void AddWheel(SceneObject bundle, string place, float x, float z, float width)
    {
        float side = MathF.Sign(x);
        SceneObject wheel = bundle.Child($"H_Wheel{place}", new Vector3(x, CarShape.TyreRadius, z)).Child($"Wheel{place}");
        SceneObject stator = wheel.Child($"Stator{place}");
        Show(stator, "Brake", level => CarWheel.Stator(width, side, level), _wheel);
        Show(stator.Child($"Rotor{place}"), "Rotor", level => CarWheel.Rotor(width, livery.Rim, side, level), _wheel);
        stator.Child("H_Fx_RotorCenter");
        wheel.Child("H_Fx_TireTouch", new Vector3(0f, -CarShape.TyreRadius, 0f));
    }

    /// <summary>Two grips around a plate with a small display, facing the driver.</summary>
    private static Mesh SteeringWheel()
    {
        var wheel = new MeshBuilder { Color = Color.FromHex(0x1A1D23) };
        wheel.Add(Shapes.Box(0.2f, 0.12f, 0.03f, 0.008f), Matrix4x4.Identity);
        foreach (float side in (ReadOnlySpan<float>)[-1f, 1f])
        {
            wheel.Color = Color.FromHex(0x101216);
            wheel.Tube(0.034f, 0.034f, 8, 2, new(side * 0.09f, 0.062f, 0f), new(side * 0.132f, 0.04f, -0.008f), new(side * 0.138f, -0.02f,
                -0.01f), new(side * 0.105f, -0.07f, 0f));
            wheel.Color = side < 0f ? Palette.Signal : Palette.Leaf;
            wheel.Add(Shapes.Cylinder(0.011f, 0.012f, 10), Matrix4x4.Compose(new Vector3(side * 0.075f, 0.03f, -0.018f),
                Quaternion.Euler(90f, 0f, 0f), Vector3.One));
            wheel.Color = side < 0f ? Palette.Sun : Palette.Sea;
            wheel.Add(Shapes.Cylinder(0.011f, 0.012f, 10), Matrix4x4.Compose(new Vector3(side * 0.07f, -0.03f, -0.018f),
                Quaternion.Euler(90f, 0f, 0f), Vector3.One));
        }
        wheel.Color = Color.FromHex(0x05070B);
        wheel.Add(Shapes.Box(0.1f, 0.055f, 0.006f, 0.002f), Matrix4x4.Translate(new Vector3(0f, 0.02f, -0.017f)));
        return wheel.Build("Steering wheel");
    }
}
