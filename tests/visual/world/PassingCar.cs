/*
 * Lets a car with a looping engine sound circle a listener at the origin, so that pan and pitch
 * can be heard and seen. RoundTrip moves the car and sets the pitch from its speed. Each Tower
 * reads the mixer's level for one ear and grows with it. The engine sound is computed by Engine,
 * and the road and kerb are meshes made by Ring.
 */
namespace Zorvik.Visual.World;

/// <summary>A car circles the listener while its engine revs up and down. Two towers show the volume in each ear.</summary>
public sealed class PassingCar : VisualScene
{
    public override string Shows => "a sound that plays with pan and pitch";
    public override float ScreenshotTime => 4.4f;

    public override void Build()
    {
        Daylight.Create();
        AddCamera(new Vector3(3.8f, 5.4f, -10.8f), new Vector3(0f, 0.6f, 0.5f));
        Add("Meadow", Shapes.Plane(900f, 900f), Paint(Palette.Grass, shine: 0f), new Vector3(0f, -0.02f, 0f));
        Add("Track", Ring(5.2f, 8.2f), Paint(Palette.Asphalt, 0.1f, 0.08f), default);
        Add("Kerb", Ring(8.2f, 8.6f), Paint(Palette.Paper, shine: 0.05f), new Vector3(0f, 0.01f, 0f));

        // A colour applies to the shapes added after it, so one mesh holds several colours and its
        // material stays white.
        var listener = new MeshBuilder { Color = Palette.Plum };
        listener.Add(Shapes.Cylinder(0.45f, 1.2f, topRadius: 0.25f), Matrix4x4.Translate(new Vector3(0f, 0.6f, 0f)));
        listener.Color = Palette.Sand;
        listener.Add(Shapes.Sphere(0.42f), Matrix4x4.Translate(new Vector3(0f, 1.55f, 0f)));
        listener.Color = Palette.Night;
        for (int ear = -1; ear <= 1; ear += 2)
            listener.Add(Shapes.Cylinder(0.2f, 0.14f), Sideways(ear * 0.45f, 1.55f, 0f));
        Add("Listener", listener.Build("Listener"), Paint(Color.White, 0.5f, 0.2f), default).AddComponent<SoundListener>();

        var shape = new MeshBuilder { Color = Palette.Signal };
        shape.Add(Shapes.Box(1.3f, 0.4f, 2.7f, 0.1f), Matrix4x4.Translate(new Vector3(0f, 0.5f, 0f)));
        shape.Add(Shapes.Box(1.05f, 0.35f, 1.3f, 0.12f), Matrix4x4.Translate(new Vector3(0f, 0.82f, -0.15f)));
        shape.Color = Palette.Night;
        shape.Add(Shapes.Box(1.08f, 0.2f, 1.1f, 0.04f), Matrix4x4.Translate(new Vector3(0f, 0.83f, -0.15f)));
        // The remainder picks the side and the whole-number division the axle: wheel 3 lands at x
        // 0.6 and z 0.85.
        for (int wheel = 0; wheel < 4; wheel++)
            shape.Add(Shapes.Cylinder(0.28f, 0.22f, 14), Sideways(wheel % 2 * 1.2f - 0.6f, 0.28f, wheel / 2 * 1.7f - 0.85f));
        SceneObject car = Add("Car", shape.Build("Car"), Paint(Color.White, 0.75f, 0.5f), default);
        SoundSource engine = car.AddComponent<SoundSource>();
        engine.Clip = Engine();
        engine.Loops = true;
        engine.Space = 1f;
        engine.NearDistance = 6f;
        engine.LowPass = 2500f;
        engine.Play();
        car.AddComponent<RoundTrip>();

        for (int ear = 0; ear < 2; ear++)
        {
            Material paint = Paint(ear == 0 ? Palette.Sun : Palette.Sea, 0.5f, 0.3f);
            SceneObject tower = Add("Tower", Shapes.Box(0.8f, 1f, 0.8f, 0.05f), paint, new Vector3(ear * 4f - 2f, 0f, 0f));
            tower.AddComponent<Tower>().Ear = ear;
        }
    }

    /// <summary>
    /// Lays an upright cylinder along the x axis, as the ears and wheels need.
    /// </summary>
    private static Matrix4x4 Sideways(float x, float y, float z) =>
        Matrix4x4.Compose(new Vector3(x, y, z), Quaternion.Euler(0f, 0f, 90f), Vector3.One);

    /// <summary>Returns a simple engine sound that can loop, with 60 beats per second.</summary>
    private static SoundClip Engine()
    {
        const int rate = 48000;
        const int beat = rate / 60;
        // A beat is 800 samples, so 20 beats make 16000 samples, a third of a second.
        float[] samples = new float[beat * 20];
        for (int i = 0; i < samples.Length; i++)
        {
            float turn = (float)i / beat;
            float sample = 0f;
            // Tone 1 makes half a turn per beat, which is 30 Hz, and tone 12 reaches 360 Hz. Over
            // 20 beats each tone completes whole turns, so the end joins the start without a
            // click. An odd number of beats would cut the odd tones off halfway.
            for (int tone = 1; tone <= 12; tone++)
                sample += MathF.Sin(MathF.Tau * turn * tone * 0.5f) / tone * (tone % 2 == 0 ? 1f : 0.45f);
            // The strengths of the twelve tones add up to about 2.07 at most, so the factor keeps
            // the samples below 0.73 and nothing is clipped.
            samples[i] = sample * 0.35f;
        }
        return new SoundClip("engine", samples, rate: rate);
    }

    /// <summary>
    /// Makes a flat ring from pairs of corners, the inner one at an even index and the outer one
    /// right after it.
    /// </summary>
    private static Mesh Ring(float inner, float outer)
    {
        const int parts = 64;
        var corners = new Vector3[parts * 2];
        int[] triangles = new int[parts * 6];
        for (int i = 0; i < parts; i++)
        {
            (float sine, float cosine) = MathF.SinCos(MathF.Tau * i / parts);
            corners[i * 2] = new Vector3(inner * sine, 0f, inner * cosine);
            corners[i * 2 + 1] = new Vector3(outer * sine, 0f, outer * cosine);
            int a = i * 2;
            int b = a + 1;
            // The remainder closes the ring: the last part has a = 126, and its c and d wrap to
            // corners 0 and 1.
            int c = (a + 2) % corners.Length;
            int d = (a + 3) % corners.Length;
            new[] { a, b, c, c, b, d }.CopyTo(triangles, i * 6);
        }
        var mesh = new Mesh("Ring") { Vertices = corners, Triangles = triangles };
        mesh.RecalculateNormals();
        return mesh;
    }

    private sealed class RoundTrip : Component
    {
        private float _angle;

        protected override void OnFrame()
        {
            // Swings between 0.5 and 1.9 radians per second, twice per lap. The same number serves
            // as the pitch below, so the engine sounds higher when the car is faster.
            float speed = 1.2f + 0.7f * MathF.Sin(_angle * 2f);
            _angle += speed * Clock.FrameTime;
            (float sine, float cosine) = MathF.SinCos(_angle);
            // The radius of 6.7 is the middle of the road, which reaches from 5.2 to 8.2.
            Transform.Position = new Vector3(6.7f * sine, 0f, 6.7f * cosine);
            // At angle 0 the car is at z 6.7 and moves towards positive x, so its heading is a
            // quarter turn ahead of its angle.
            Transform.EulerAngles = new Vector3(0f, _angle * Maths.ToDegrees + 90f, 0f);
            GetComponent<SoundSource>()!.Pitch = speed;
        }
    }

    private sealed class Tower : Component
    {
        public int Ear;

        protected override void OnFrame()
        {
            // Silence or a missing mixer leaves a stump of 0.1, and a level of 0.5 aims for 3.6.
            float height = 0.1f + (Ear == 0 ? Sounds.Mixer?.Level.Left ?? 0f : Sounds.Mixer?.Level.Right ?? 0f) * 7f;
            // Goes 30 percent of the way on each frame, which smooths the movement: from 1 towards
            // 3.6 the first step gives 1.78.
            height = Maths.Lerp(Transform.LocalScale.Y, height, 0.3f);
            Transform.LocalScale = new Vector3(1f, height, 1f);
            // The box grows from its centre, so it is raised by half its height to keep its foot
            // on the ground.
            Transform.Position = new Vector3(Transform.Position.X, height * 0.5f, 0f);
        }
    }
}
