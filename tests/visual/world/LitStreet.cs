/*
 * Builds a street along Z from simple shapes: the ground and hills first, then both sides with
 * houses, trees and lamps, and last nine cars. Parts of one object are collected in a MeshBuilder,
 * whose colour applies to the shapes added after it is set, and share one mostly white material.
 * One seeded random generator is passed through the houses and trees, so the street is the same in
 * each run, but an extra draw changes all that follows it. After the build, the Traffic component
 * on each car moves it and wraps it round at the ends of its range.
 */
namespace Zorvik.Visual.World;

/// <summary>A street between houses, with traffic under the afternoon sun.</summary>
public sealed class LitStreet : VisualScene
{
    /// <summary>
    /// Half the road's width. Kerbs, pavements, lamps, trees and houses are all placed outwards
    /// from it, so they move along when it changes.
    /// </summary>
    private const float StreetHalf = 5f;
    private const float Length = 260f;

    public override string Shows => "a lit street of boxes with moving shadows and fog";
    public override float ScreenshotTime => 2.2f;

    public override void Build()
    {
        Daylight.Create();
        AddCamera(new Vector3(-1.2f, 2.1f, -13f), new Vector3(0.6f, 2.2f, 12f)).FieldOfView = 55f;
        Ground();
        Hills();
        var random = new Random(7);
        for (int side = -1; side <= 1; side += 2)
        {
            float houseStart = -20f;
            while (houseStart < Length)
            {
                float width = 8f + random.NextSingle() * 7f;
                // The pavement is 4 wide and a house is 10 deep, so its centre lies at 5 + 4 + 5 =
                // 14 and its front at 9, where the pavement ends.
                House(random, new Vector3(side * (StreetHalf + 4f + 5f), 0f, houseStart + width * 0.5f), width, side);
                // One gap in four, on average, is a wide one of 6. The narrow gap of 0.6 still
                // leaves 0.3 between two roofs, which each reach 0.15 past their walls.
                houseStart += width + (random.Next(4) == 0 ? 6f : 0.6f);
            }
            // Trees and lamps stand at a height of 0.15, the top of the pavement box, which is 0.3
            // high and centred on 0.
            for (float z = -12f; z < Length; z += 14f)
                Tree(random, new Vector3(side * (StreetHalf + 2.1f), 0.15f, z + random.NextSingle() * 3f));
            for (float z = -6f; z < Length; z += 28f)
                Lamp(new Vector3(side * (StreetHalf + 0.9f), 0.15f, z), side);
        }
        Color[] paints = [Palette.Signal, Palette.Sun, Palette.Sea, Palette.Paper, Palette.Plum, Palette.Leaf];
        // Even cars take the right lane and odd ones the left. They start 23 apart, from 4 to 188,
        // and the six paints begin again at the seventh car.
        for (int i = 0; i < 9; i++)
            Car(paints[i % paints.Length], i % 2 == 0 ? 2.4f : -2.4f, i * 23f + 4f);
    }

    private static void Ground()
    {
        // Lies 0.05 below the road, so that the two planes don't flicker through each other. The
        // lane lines are raised by 0.015 for the same reason.
        Add("Meadow", Shapes.Plane(900f, 900f), Paint(Palette.Grass, shine: 0f), new Vector3(0f, -0.05f, 200f));
        Add(
            "Road",
            Shapes.Plane(StreetHalf * 2f, Length + 60f),
            Paint(Palette.Asphalt, 0.1f, 0.08f),
            new Vector3(0f, 0f, Length * 0.5f - 10f)
        );
        Material kerb = Paint(new Color(0.82f, 0.8f, 0.76f), shine: 0.05f);
        var kerbs = new MeshBuilder();
        for (int side = -1; side <= 1; side += 2)
        {
            for (int i = 0; i < 200; i++)
            {
                kerbs.Color = i % 2 == 0 ? Palette.Signal : Palette.Paper;
                // 200 stones of 1.5 in length follow each other without gaps, with centres from
                // -38 to 260.5.
                kerbs.Add(
                    Shapes.Box(0.5f, 0.16f, 1.5f, 0.04f),
                    Matrix4x4.Translate(new Vector3(side * (StreetHalf - 0.2f), 0.02f, i * 1.5f - 38f))
                );
            }
        }
        Add("Kerbs", kerbs.Build("Kerbs"), Paint(Color.White, 0.4f, 0.2f), default);
        for (int side = -1; side <= 1; side += 2)
        {
            Add(
                "Pavement",
                Shapes.Box(4f, 0.3f, Length + 60f, 0.04f),
                kerb,
                new Vector3(side * (StreetHalf + 2f), 0f, Length * 0.5f - 10f)
            );
        }
        var lines = new MeshBuilder { Color = Palette.Paper };
        for (float z = -36f; z < Length; z += 6f)
            lines.Add(Shapes.Plane(0.18f, 2.6f), Matrix4x4.Translate(new Vector3(0f, 0.015f, z)));
        Add("Lines", lines.Build("Lines"), Paint(Color.White, shine: 0.05f), default);
    }

    /// <summary>Adds hills in the haze, which give the street its depth.</summary>
    private static void Hills()
    {
        // A generator of its own keeps the hills in place when the houses or trees draw more or
        // fewer numbers.
        var random = new Random(3);
        for (int i = 0; i < 26; i++)
        {
            // Spreads the 26 hills over an arc from -1.3 to 1.3 radians around the Z axis. Their
            // distances cycle through 260, 315 and 370, so they overlap in depth.
            float angle = (i / 25f - 0.5f) * 2.6f;
            float away = 260f + i % 3 * 55f;
            SceneObject hill = Add(
                "Hill",
                Shapes.Sphere(1f, 9, 6),
                Paint(Color.Lerp(Palette.Leaf, Palette.Sea, 0.25f + random.NextSingle() * 0.2f), shine: 0f),
                new Vector3(MathF.Sin(angle) * away, -6f, MathF.Cos(angle) * away)
            );
            hill.Transform.LocalScale = new Vector3(60f + random.Next(40), 26f + random.Next(34), 50f);
            hill.Transform.Rotation = Quaternion.Euler(0f, random.Next(360), 0f);
        }
    }

    private static void House(Random random, Vector3 place, float width, int side)
    {
        Color[] walls = [Palette.Paper, Palette.Sand, Palette.Clay, new(0.93f, 0.78f, 0.72f), new(0.75f, 0.84f, 0.86f)];
        // Gives 6, 8.8, 11.6 or 14.4. The step equals the distance between window rows, so each
        // step adds one row, from two rows at 6.
        float height = 6f + random.Next(4) * 2.8f;
        Color wall = walls[random.Next(walls.Length)];
        var body = new MeshBuilder { Color = wall };
        body.Add(Shapes.Box(10f, height, width, 0.12f), Matrix4x4.Translate(new Vector3(0f, height * 0.5f, 0f)));
        body.Color = Color.Lerp(wall, Palette.Night, 0.55f);
        body.Add(Shapes.Box(10.5f, 0.5f, width + 0.3f, 0.1f), Matrix4x4.Translate(new Vector3(0f, height + 0.2f, 0f)));
        // The glass has its own mesh because it needs a shinier material than the walls.
        var glass = new MeshBuilder();
        for (float y = 2f; y < height - 1f; y += 2.8f)
        {
            for (float z = -width * 0.5f + 1.6f; z < width * 0.5f - 1f; z += 2.3f)
            {
                // The minus sign puts the windows on the wall that faces the street. At 5.02 they
                // stand out slightly from the wall at 5.
                glass.Add(Shapes.Box(0.2f, 1.5f, 1.1f, 0.03f), Matrix4x4.Translate(new Vector3(-side * 5.02f, y, z)));
                body.Color = Palette.Paper;
                body.Add(Shapes.Box(0.4f, 0.12f, 1.4f), Matrix4x4.Translate(new Vector3(-side * 5.1f, y - 0.84f, z)));
            }
        }
        Add("House", body.Build("House"), Paint(Color.White, shine: 0.06f), place);
        Add("Windows", glass.Build("Windows"), Paint(new Color(0.3f, 0.43f, 0.55f), 0.8f, 0.9f), place);
    }

    private static void Tree(Random random, Vector3 place)
    {
        Add(
            "Trunk",
            Shapes.Cylinder(0.14f, 2.2f, 6, 0.09f, smooth: false),
            Paint(Color.FromHex(0x7A5A44), shine: 0f),
            place + Vector3.Up * 1.1f
        );
        Color leaf = Color.Lerp(Palette.Leaf, Palette.Sun, random.NextSingle() * 0.35f);
        for (int i = 0; i < 3; i++)
        {
            SceneObject crown = Add(
                "Crown",
                Shapes.Sphere(1.15f - i * 0.2f, 7, 5),
                Paint(leaf, shine: 0f),
                place + new Vector3((i - 1) * 0.45f, 2.7f + i * 0.55f, (random.NextSingle() - 0.5f) * 0.9f)
            );
            // A random turn shows other facets of the coarse spheres, so the crowns don't look
            // alike.
            crown.Transform.Rotate(new Vector3(random.Next(360), random.Next(360), 0f));
        }
    }

    private static void Lamp(Vector3 place, int side)
    {
        var post = new MeshBuilder { Color = Palette.Night };
        post.Add(Shapes.Cylinder(0.07f, 5f, 8), Matrix4x4.Translate(new Vector3(0f, 2.5f, 0f)));
        // The arm points to the street and ends 1.3 from the post, which is 0.4 past the road's
        // edge.
        post.Add(Shapes.Box(1.4f, 0.1f, 0.14f), Matrix4x4.Translate(new Vector3(-side * 0.6f, 5f, 0f)));
        Add("Lamp", post.Build("Lamp"), Paint(Color.White, 0.5f, 0.3f), place);
    }

    private static void Car(Color paint, float x, float z)
    {
        SceneObject car = Add("Car", CarMesh(paint), Paint(Color.White, 0.75f, 0.55f), new Vector3(x, 0f, z));
        car.AddComponent<Traffic>().Speed = x > 0f ? 9f : -11f;
    }

    /// <summary>
    /// The car's front points to +Z and its wheels touch Y = 0. Traffic relies on both.
    /// </summary>
    internal static Mesh CarMesh(Color paint)
    {
        var body = new MeshBuilder { Color = paint };
        body.Add(Shapes.Box(1.8f, 0.55f, 4.1f, 0.12f), Matrix4x4.Translate(new Vector3(0f, 0.62f, 0f)));
        body.Add(Shapes.Box(1.5f, 0.5f, 2f, 0.16f), Matrix4x4.Translate(new Vector3(0f, 1.08f, -0.25f)));
        body.Color = Palette.Night;
        // This box is 0.02 wider than the cabin on each side but shorter, so it shows as side
        // windows. The next one is longer but narrower and shows as the front and rear windows.
        body.Add(Shapes.Box(1.54f, 0.3f, 1.5f, 0.05f), Matrix4x4.Translate(new Vector3(0f, 1.1f, -0.25f)));
        body.Add(Shapes.Box(1.26f, 0.3f, 2.04f, 0.05f), Matrix4x4.Translate(new Vector3(0f, 1.1f, -0.25f)));
        body.Add(Shapes.Box(1.84f, 0.14f, 3.6f, 0.04f), Matrix4x4.Translate(new Vector3(0f, 0.4f, 0f)));
        body.Color = Palette.Signal;
        body.Add(Shapes.Box(1.5f, 0.12f, 0.1f), Matrix4x4.Translate(new Vector3(0f, 0.74f, -2.03f)));
        body.Color = Palette.Night;
        foreach (float wheelX in new[] { -0.82f, 0.82f })
        {
            foreach (float wheelZ in new[] { -1.25f, 1.25f })
            {
                // The turn by 90 degrees lays the cylinder's axis along X. The centre's height
                // equals the radius of 0.36, so the wheel stands on the road.
                body.Add(
                    Shapes.Cylinder(0.36f, 0.26f, 14),
                    Matrix4x4.Compose(new Vector3(wheelX, 0.36f, wheelZ), Quaternion.Euler(0f, 0f, 90f), Vector3.One)
                );
            }
        }
        return body.Build("Car");
    }

    private sealed class Traffic : Component
    {
        /// <summary>
        /// Distance per second along Z. The sign gives the direction, and OnFrame also turns the
        /// car by it.
        /// </summary>
        public float Speed;

        protected override void OnFrame()
        {
            Vector3 at = Transform.Position;
            // Keeps Z from -20 up to 240. The shift by 20 makes the range start at 0 for Repeat
            // and is taken off afterwards: 240.08 becomes 260.08, then 0.08, then -19.92.
            at.Z = Maths.Repeat(at.Z + Speed * Clock.FrameTime + 20f, Length) - 20f;
            Transform.Position = at;
            Transform.Rotation = Quaternion.Euler(0f, Speed > 0f ? 0f : 180f, 0f);
        }
    }
}
