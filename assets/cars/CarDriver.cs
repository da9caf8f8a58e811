using Zorvik.Assets.Series;
using Zorvik.Kivo.Race;

namespace Zorvik.Assets.Cars;

/// <summary>
/// The driver model of all cars. Its only animation moves the arms from full left lock to full right lock. The game shows the frame that matches the
/// steering wheel.
/// </summary>
internal sealed class CarDriver : ContentPiece
{
    /// <summary>
    /// The steering wheel's centre in the car's space. The wheel is tilted towards the driver by <see cref="WheelLean"/>, in degrees.
    /// </summary>
    public static readonly Vector3 SteeringWheel = new(0f, 0.64f, 0.36f);
    public const float WheelLean = 20f;

    /// <summary>Position of the driver's model in a car.</summary>
    public static readonly Vector3 Seat = new(0f, 0.231f, 0.475f);

    private const float Grip = 0.135f;
    private const float UpperArm = 0.29f;
    private const float ForeArm = 0.29f;
    private const int Keys = 37;

    private static readonly Color _glove = Color.FromHex(0x2B3140);

    /// <summary>Centre of the helmet, in the car's space.</summary>
    public static readonly Vector3 Head = new(0f, 0.81f, -0.02f);

    // Heights on the screen, as fractions of the screen's height. A driver below the first height has no arms. A driver below the second height is
    // hidden.
    private const float ArmsHeight = 0.03f;
    private const float MinHeight = 0.006f;

    public override void Build(ContentOutput content)
    {
        var driver = new SceneObject("pilot_anim");
        Material suit = VehicleMaterials.Make("suit", 0.1f, 0.03f);
        SceneObject torso = driver.Child("Torso", -Seat).WithMesh(Torso(), suit);
        SceneObject helmet = driver
            .Child("helmet_pilote", Head - Seat)
            .WithMesh(Helmets.MakeShape(), Helmets.MakeMaterial(HelmetPlan.Plain));
        var turn = new AnimationClip("wheelRotation");
        foreach (float side in new[] { -1f, 1f })
            AddArm(driver, suit, turn, side);
        Animator animator = driver.GetOrAdd<Animator>();
        animator.Controller = new AnimatorBuilder("Driver").State("wheelRotation", turn);
        animator.Speed = 0f;
        Renderer[] trunk = [torso.GetComponent<Renderer>()!, helmet.GetComponent<Renderer>()!];
        RacerModelControler model = driver.GetOrAdd<RacerModelControler>();
        model._pilotAnimator = animator;
        model._helmet = trunk[1];
        LodGroup details = driver.GetOrAdd<LodGroup>();
        details.SetLods(new Lod(ArmsHeight, driver.GetComponentsInChildren<Renderer>(includeInactive: true)), new Lod(MinHeight, trunk));
        details.RecalculateBounds();
        content.Resource("pilot_anim", driver);
    }

    private static Mesh Torso()
    {
        var torso = new MeshBuilder { Color = Palette.Night };
        torso.AddHull(
            3,
            [
                new(0.14f, 0.3f, 0.5f, 0.15f, 0.14f, 0.07f),
                new(0.02f, 0.3f, 0.6f, 0.17f, 0.19f, 0.08f),
                new(-0.16f, 0.3f, 0.66f, 0.18f, 0.19f, 0.08f),
            ]
        );
        torso.Color = Palette.Paper;
        torso.AddHull(2, [new(0.09f, 0.62f, 0.69f, 0.12f, 0.1f, 0.03f), new(-0.14f, 0.62f, 0.73f, 0.14f, 0.1f, 0.03f)]);
        return torso.Build("Torso");
    }

    private static void AddArm(SceneObject driver, Material suit, AnimationClip turn, float side)
    {
        string name = side < 0f ? "Left" : "Right";
        SceneObject upper = driver.Child($"UpperArm{name}");
        SceneObject fore = driver.Child($"ForeArm{name}");
        var shape = new MeshBuilder { Color = Palette.Night };
        shape.AddRod(default, Vector3.Forward * UpperArm, 0.1f, corners: 8);
        upper.WithMesh(shape.Build("Upper arm"), suit);
        shape = new MeshBuilder { Color = Palette.Night };
        shape.AddHull(2, [new(0f, -0.042f, 0.042f, 0.042f, 0.042f, 0.02f), new(ForeArm - 0.09f, -0.034f, 0.034f, 0.033f, 0.033f, 0.016f)]);
        AddGlove(shape, side);
        fore.WithMesh(shape.Build("Forearm"), suit);

        var shoulder = new Vector3(side * 0.17f, 0.59f, -0.06f);
        var angles = new (Vector3 Upper, Vector3 Fore, Vector3 Elbow)[Keys];
        for (int i = 0; i < Keys; i++)
        {
            float angle = (i / (Keys - 1f) * 2f - 1f) * 180f;
            Vector3 hand =
                SteeringWheel
                + Quaternion.Euler(WheelLean, 0f, 0f) * (Quaternion.Euler(0f, 0f, -angle) * new Vector3(side * Grip, 0f, -0.02f));
            Vector3 elbow = ElbowBetween(shoulder, hand, new Vector3(side * 0.5f, -1f, 0f));
            angles[i] = (Quaternion.LookRotation(elbow - shoulder).EulerAngles, Quaternion.LookRotation(hand - elbow).EulerAngles, elbow);
        }
        upper.Transform.LocalPosition = shoulder - Seat;
        AddCurves(turn, upper, "localEulerAngles", i => angles[i].Upper, isAngle: true);
        AddCurves(turn, fore, "localEulerAngles", i => angles[i].Fore, isAngle: true);
        AddCurves(turn, fore, "localPosition", i => angles[i].Elbow - Seat, isAngle: false);
        upper.Transform.LocalEulerAngles = angles[Keys / 2].Upper;
        fore.Transform.LocalEulerAngles = angles[Keys / 2].Fore;
        fore.Transform.LocalPosition = angles[Keys / 2].Elbow - Seat;
    }

    /// <summary>Adds a glove that holds a vertical grip at the arm's end: palm outside, fingers around the front, thumb behind.</summary>
    private static void AddGlove(MeshBuilder arm, float side)
    {
        arm.Color = Palette.Signal;
        arm.AddHull(
            2,
            [new(ForeArm - 0.105f, -0.037f, 0.037f, 0.036f, 0.036f, 0.017f), new(ForeArm - 0.085f, -0.037f, 0.037f, 0.036f, 0.036f, 0.017f)]
        );
        arm.Color = Palette.Paper;
        arm.AddHull(
            2,
            [
                new(ForeArm - 0.09f, -0.032f, 0.032f, 0.026f, 0.026f, 0.014f) { X = side * 0.004f },
                new(ForeArm - 0.05f, -0.04f, 0.041f, 0.018f, 0.018f, 0.012f) { X = side * 0.022f },
                // From here on, the palm is beside the grip.
                new(ForeArm - 0.02f, -0.04f, 0.041f, 0.012f, 0.012f, 0.009f) { X = side * 0.032f },
                new(ForeArm + 0.006f, -0.04f, 0.041f, 0.01f, 0.01f, 0.008f) { X = side * 0.032f },
            ]
        );
        arm.Color = _glove;
        for (int finger = 0; finger < 4; finger++)
        {
            float y = -0.03f + finger * 0.0205f;
            arm.AddTube(0.019f, 0.019f, 6, 2, At(0.032f, y, 0.003f), At(0.026f, y, 0.022f), At(-0.004f, y, 0.03f), At(-0.025f, y, 0.012f));
        }
        arm.AddTube(0.022f, 0.022f, 6, 2, At(0.012f, 0.032f, -0.05f), At(-0.008f, 0.034f, -0.03f), At(-0.02f, 0.022f, -0.016f));

        Vector3 At(float outwards, float up, float beyondGrip) => new(side * outwards, up, ForeArm + beyondGrip);
    }

    private static void AddCurves(AnimationClip clip, SceneObject target, string property, Func<int, Vector3> valueAt, bool isAngle)
    {
        for (int axis = 0; axis < 3; axis++)
        {
            var points = new (float, float)[Keys];
            float last = 0f;
            for (int i = 0; i < Keys; i++)
            {
                float value = valueAt(i)[axis];
                // Uses the shorter rotation from key to key, even past a full turn.
                if (isAngle && i > 0)
                    value = last + Maths.DeltaAngle(last, value);
                points[i] = (i / (Keys - 1f), last = value);
            }
            clip.SetCurve(target.Name, typeof(Transform), $"{property}.{"xyz"[axis]}", AnimationCurve.Linear(points));
        }
    }

    /// <summary>Returns the position of the elbow, which bends towards the given side.</summary>
    private static Vector3 ElbowBetween(Vector3 shoulder, Vector3 hand, Vector3 side)
    {
        Vector3 way = hand - shoulder;
        float distance = Maths.Clamp(way.Length, 0.05f, UpperArm + ForeArm - 0.005f);
        float along = (UpperArm * UpperArm - ForeArm * ForeArm + distance * distance) / (2f * distance);
        Vector3 direction = way.Normalized;
        Vector3 outward = (side - direction * Vector3.Dot(side, direction)).Normalized;
        return shoulder + direction * along + outward * MathF.Sqrt(MathF.Max(0f, UpperArm * UpperArm - along * along));
    }
}
