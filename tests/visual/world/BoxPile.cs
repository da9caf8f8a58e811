/*
 * Builds a scene in which 130 rigid bodies drop into a square yard closed by four kerbs. Build
 * sets up light, camera, ground and kerbs, then picks a shape for each index. Crate, Ball and
 * Barrel each pair a mesh with a collider of the same size, and Build gives the object they return
 * its rotation and rigid body. All random values come from one seeded generator, so adding,
 * removing or reordering a draw changes every later body.
 */
namespace Zorvik.Visual.World;

/// <summary>Boxes, balls and barrels that fall into a yard. After a few seconds all of them are at rest.</summary>
public sealed class BoxPile : VisualScene
{
    /// <summary>
    /// Distance from the centre to the middle of a kerb. Kerbs are 0.6 thick, so the free space
    /// inside ends at 3.7.
    /// </summary>
    private const float YardHalf = 4f;

    private static readonly Color[] _paints = [Palette.Signal, Palette.Sun, Palette.Sea, Palette.Paper, Palette.Leaf, Palette.Clay];

    public override string Shows => "a pile of boxes that falls and comes to rest";
    public override float ScreenshotTime => 5f;

    public override void Build()
    {
        Daylight.Create(38f, -50f);
        AddCamera(new Vector3(6.5f, 5.6f, -9.5f), new Vector3(0f, 0.7f, 0f));
        SceneObject ground = Add("Ground", Shapes.Plane(900f, 900f), Paint(Palette.Asphalt, shine: 0.05f), default);
        ground.AddComponent<MeshCollider>().Mesh = ground.GetComponent<MeshFilter>()!.SharedMesh;
        Material kerb = Paint(Palette.Sand, shine: 0.05f);
        for (int side = 0; side < 4; side++)
        {
            // Turning the offset with the kerb puts the four at +Z, +X, -Z and -X.
            var turn = Quaternion.Euler(0f, side * 90f, 0f);
            SceneObject wall = Add(
                "Kerb",
                Shapes.Box(YardHalf * 2f + 0.6f, 0.8f, 0.6f, 0.06f),
                kerb,
                turn * new Vector3(0f, 0.4f, YardHalf)
            );
            wall.Transform.Rotation = turn;
            // Repeats the measurements of the kerb's mesh, so change both together. The extra 0.6
            // closes the corners.
            wall.AddComponent<BoxCollider>().Size = new Vector3(YardHalf * 2f + 0.6f, 0.8f, 0.6f);
        }

        var random = new Random(11);
        for (int i = 0; i < 130; i++)
        {
            Material paint = Paint(_paints[random.Next(_paints.Length)], 0.4f, 0.25f);
            // Bodies start in a column, not inside the yard at rest: heights run from 1.5 for the
            // first to 37.62 for the last.
            var place = new Vector3(random.NextSingle() * 4f - 2f, 1.5f + i * 0.28f, random.NextSingle() * 4f - 2f);
            // Of each six indices one is a ball, one a barrel and four are crates, which gives 22,
            // 22 and 86.
            SceneObject thing = (i % 6) switch
            {
                0 => Ball(0.3f + random.NextSingle() * 0.15f, paint, place),
                1 => Barrel(paint, place),
                _ => Crate(
                    new Vector3(0.6f + random.NextSingle() * 0.7f, 0.5f + random.NextSingle() * 0.4f, 0.6f + random.NextSingle() * 0.5f),
                    paint,
                    place
                ),
            };
            thing.Transform.EulerAngles = new Vector3(random.Next(360), random.Next(360), random.Next(360));
            RigidBody body = thing.AddComponent<RigidBody>();
            body.Mass = 20f;
            body.AngularDamping = 1.2f;
            body.Interpolation = BodyInterpolation.Interpolate;
        }
    }

    private static SceneObject Crate(Vector3 size, Material paint, Vector3 place)
    {
        SceneObject crate = Add("Crate", Shapes.Box(size.X, size.Y, size.Z, 0.04f), paint, place);
        crate.AddComponent<BoxCollider>().Size = size;
        return crate;
    }

    private static SceneObject Ball(float radius, Material paint, Vector3 place)
    {
        SceneObject ball = Add("Ball", Shapes.Sphere(radius), paint, place);
        ball.AddComponent<SphereCollider>().Radius = radius;
        return ball;
    }

    private static SceneObject Barrel(Material paint, Vector3 place)
    {
        // Two spheres at the ends of a 0.6 high cylinder make a capsule: 0.6 + 2 * 0.3 = 1.2, the
        // collider's height.
        var shape = new MeshBuilder();
        shape.Add(Shapes.Cylinder(0.3f, 0.6f), Matrix4x4.Identity);
        shape.Add(Shapes.Sphere(0.3f), Matrix4x4.Translate(new Vector3(0f, 0.3f, 0f)));
        shape.Add(Shapes.Sphere(0.3f), Matrix4x4.Translate(new Vector3(0f, -0.3f, 0f)));
        SceneObject barrel = Add("Barrel", shape.Build("Barrel"), paint, place);
        CapsuleCollider capsule = barrel.AddComponent<CapsuleCollider>();
        capsule.Radius = 0.3f;
        capsule.Height = 1.2f;
        return barrel;
    }
}
