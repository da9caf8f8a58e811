/*
 * Builds an oval track with three cars that circle it, two of them followed by a chase camera and
 * a mirror camera. A further camera above the track renders into a texture that both video walls
 * show. The depths of the cameras order their work: the texture first, then the chase views, then
 * the mirrors on top. Driver moves each car, and the cameras follow because they are children of
 * the cars. Mirror flips its camera's image just for the time that camera renders.
 */
namespace Zorvik.Visual.World;

/// <summary>Two drivers on a split screen, each with a rear-view mirror, and video walls beside the track.</summary>
public sealed class SplitScreen : VisualScene
{
    /// <summary>
    /// Must not exceed the number of paints in Car, which are indexed by the car's number.
    /// </summary>
    private const int Cars = 3;

    public override string Shows =>
        "a split screen with rear-view mirrors, and a video wall beside the track that shows the race from above";
    public override float ScreenshotTime => 2.6f;

    public override void Build()
    {
        Daylight.Create(38f, 60f);
        // Lies slightly below the road, as surfaces at the same height would flicker through each
        // other.
        Add("Meadow", Shapes.Plane(800f, 800f), Paint(Palette.Grass, shine: 0f), new Vector3(0f, -0.02f, 0f));
        Track();
        for (int i = 0; i < Cars; i++)
            Car(i);
        BigScreen();
    }

    private static void Track()
    {
        var road = new MeshBuilder { Color = Palette.Asphalt };
        var kerbs = new MeshBuilder();
        const int parts = 96;
        // The last pass uses part 96, a full turn, which meets part 0 and closes the ring.
        for (int i = 0; i < parts; i++)
        {
            road.Quad(On(i, 26f, 0f), On(i, 36f, 0f), On(i + 1, 36f, 0f), On(i + 1, 26f, 0f), reverse: true);
            kerbs.Color = i % 2 == 0 ? Palette.Signal : Palette.Paper;
            // The inner kerb rises towards the road's edge at 26, and the outer one falls away
            // from the edge at 36.
            kerbs.Quad(On(i, 25.2f, 0.02f), On(i, 26f, 0.06f), On(i + 1, 26f, 0.06f), On(i + 1, 25.2f, 0.02f), reverse: true);
            kerbs.Quad(On(i, 36f, 0.06f), On(i, 36.8f, 0.02f), On(i + 1, 36.8f, 0.02f), On(i + 1, 36f, 0.06f), reverse: true);
        }
        Add("Road", road.Build("Road"), Paint(Color.White, 0.2f, 0.08f), default);
        Add("Kerbs", kerbs.Build("Kerbs"), Paint(Color.White, 0.4f, 0.2f), default);
        Mesh cone = Shapes.Cylinder(1.6f, 5f, 7, 0f, smooth: false);
        for (int i = 0; i < 30; i++)
        {
            // Steps of 3.2 spread 30 trees evenly over the 96 parts. One in three stands inside
            // the track at radius 18, the others outside it at 44 to 56.
            Add(
                "Fir",
                cone,
                Paint(Color.Lerp(Palette.Leaf, Palette.Night, i % 4 * 0.12f), shine: 0f),
                On(i * 3.2f, i % 3 == 0 ? 18f : 44f + i % 5 * 3f, 2.5f)
            );
        }

        // Turns a position along the ring, which may be a fraction, into a point on an ellipse:
        // radius 36 reaches 54 along x but 36 along z. Driver uses the same stretch of 1.5, so
        // both must change together or the cars leave the road.
        static Vector3 On(float part, float radius, float height)
        {
            (float sin, float cos) = MathF.SinCos(part / parts * MathF.Tau);
            return new Vector3(cos * radius * 1.5f, height, sin * radius);
        }
    }

    private static void Car(int number)
    {
        Color[] paints = [Palette.Signal, Palette.Sun, Palette.Sea];
        var body = new MeshBuilder { Color = paints[number] };
        body.Add(
            Shapes.Cylinder(0.5f, 3.6f, 8, 0.18f, smooth: false),
            Matrix4x4.Compose(new Vector3(0f, 0.5f, 0.5f), Quaternion.Euler(90f, 0f, 0f), new Vector3(1f, 1f, 0.8f))
        );
        body.Add(Shapes.Box(1.9f, 0.08f, 0.5f, 0.02f), Matrix4x4.Translate(new Vector3(0f, 0.24f, 2.2f)));
        body.Add(Shapes.Box(1.7f, 0.5f, 0.08f, 0.02f), Matrix4x4.Translate(new Vector3(0f, 1f, -1.7f)));
        body.Color = Palette.Night;
        foreach (float x in new[] { -0.85f, 0.85f })
        {
            foreach (float z in new[] { -1.2f, 1.5f })
            {
                // The turn lays the wheel's axle along x, and a centre at the height of the
                // radius, 0.36, lets the wheel touch the ground.
                body.Add(
                    Shapes.Cylinder(0.36f, 0.36f, 14),
                    Matrix4x4.Compose(new Vector3(x, 0.36f, z), Quaternion.Euler(0f, 0f, 90f), Vector3.One)
                );
            }
        }
        SceneObject car = Add($"Car {number}", body.Build("Car"), Paint(Color.White, 0.75f, 0.5f), default);
        var driver = car.AddComponent<Driver>();
        // Gives radii of 28.5, 30.9 and 33.3, all between the road's edges at 26 and 36.
        driver.Radius = 28.5f + number * 2.4f;
        driver.Angle = number * 0.2f + 0.4f;
        // The screen has two halves, so the third car drives without cameras.
        if (number > 1)
            return;

        float left = number * 0.5f;
        // The views span 0.001 to 0.499 and 0.501 to 0.999 of the width, which leaves a thin gap
        // between them.
        Camera chase = View(car, new Vector3(0f, 2.2f, -6f), Quaternion.Euler(10f, 0f, 0f), new Rect(left + 0.001f, 0f, 0.498f, 1f), 0f);
        chase.SceneObject.AddComponent<SunShadows>();
        // Looks backwards and sits in the middle of its half: 0.15 plus half of 0.2 is 0.25. Its
        // higher depth draws it over the chase view.
        Camera mirror = View(
            car,
            new Vector3(0f, 1.3f, -1.9f),
            Quaternion.Euler(4f, 180f, 0f),
            new Rect(left + 0.15f, 0.84f, 0.2f, 0.12f),
            1f
        );
        mirror.FieldOfView = 35f;
        mirror.SceneObject.AddComponent<Mirror>();
    }

    private static Camera View(SceneObject car, Vector3 place, Quaternion turn, Rect rect, float depth)
    {
        var camera = new SceneObject("View").AddComponent<Camera>();
        // The parent comes first, so that the place and turn set next are relative to the car.
        camera.Transform.SetParent(car.Transform, keepWorldPlace: false);
        camera.Transform.LocalPosition = place;
        camera.Transform.LocalRotation = turn;
        camera.Rect = rect;
        camera.Depth = depth;
        return camera;
    }

    private static void BigScreen()
    {
        var picture = new RenderTexture(512, 288, 24) { Name = "Helicopter" };
        var above = new SceneObject("Helicopter").AddComponent<Camera>();
        // Renders before the other cameras, so that the walls show the picture of the same frame.
        above.Depth = -1f;
        above.TargetTexture = picture;
        above.FieldOfView = 50f;
        above.Transform.Position = new Vector3(0f, 62f, -46f);
        above.Transform.LookAt(default);
        for (int side = 0; side < 2; side++)
        {
            SceneObject frame = Add(
                "Frame",
                Shapes.Box(16.8f, 9.8f, 0.6f, 0.1f),
                Paint(Palette.Night),
                new Vector3(side == 0 ? -68f : 68f, 6f, side == 0 ? 18f : -18f)
            );
            // The two walls stand opposite each other and their turns differ by 180 degrees, so
            // both screens face the middle of the track.
            frame.Transform.Rotation = Quaternion.Euler(0f, side == 0 ? -75f : 105f, 0f);
            // The offset centres the 16 by 9 picture on the frame, with a border of 0.4. The
            // frame's face is at -0.3, so -0.31 keeps the picture just in front of it.
            SceneObject screen = Add(
                "Screen",
                Drawing.Quad,
                new Material(BuiltInShaders.Unlit) { MainTexture = picture },
                new Vector3(-8f, -4.5f, -0.31f),
                frame.Transform
            );
            screen.Transform.LocalScale = new Vector3(16f, 9f, 1f);
        }
    }

    private sealed class Driver : Component
    {
        public float Radius;
        public float Angle;

        protected override void OnFrame()
        {
            // Dividing by the radius gives cars on wider lines the same pace. The stretch along x
            // makes the speed vary between 14 and 21 on each lap.
            Angle += Clock.FrameTime * 14f / Radius;
            (float sin, float cos) = MathF.SinCos(Angle);
            Transform.Position = new Vector3(cos * Radius * 1.5f, 0f, sin * Radius);
            // The direction is the derivative of the position by the angle. The radius is left
            // out, as it does not change the heading.
            Transform.Rotation = Quaternion.LookRotation(new Vector3(-sin * 1.5f, 0f, cos));
        }
    }

    /// <summary>Mirrors the image horizontally. This reverses the winding of faces, so culling is inverted.</summary>
    private sealed class Mirror : Component, ICameraHooks
    {
        public void BeforeRender(Camera camera)
        {
            // The flip below multiplies the current projection, so without this reset each frame
            // would undo the flip of the one before.
            camera.ResetProjection();
            camera.Projection = Matrix4x4.Scale(new Vector3(-1f, 1f, 1f)) * camera.Projection;
            Drawing.InvertCulling = true;
        }

        /// <summary>
        /// The switch is shared by all drawing, so leaving it on would turn the faces inside out
        /// for the cameras that follow.
        /// </summary>
        public void AfterRender(Camera camera) => Drawing.InvertCulling = false;
    }
}
