/*
 * Builds the car as one mesh from lofted hulls and simple solids, with Z towards the nose, Y up
 * from the ground and X across. Body does the whole job on one MeshBuilder, which it passes to
 * Loft, Box, Rod, Wheel and Wings. The builder's Color is shared state: a part takes the colour
 * set last, and Wheel and Wings change it without restoring it, so set it again after calling
 * them. Parts overlap instead of being joined, so moving one can open a gap.
 */
namespace Zorvik.Assets;

/// <summary>The outline of a single-seater: long nose, open wheels, wings. One mesh, 5.2 m long, facing forward.</summary>
internal static class SingleSeater
{
    /// <summary>
    /// Must equal the number of entries in _corners, since Loft wraps its index with it.
    /// </summary>
    private const int Corners = 8;

    /// <summary>Four sides with their edges taken off.</summary>
    private static readonly (float Side, float Up)[] _corners =
    [
        (0.55f, 1f), (1f, 0.45f), (1f, -0.6f), (0.7f, -1f), (-0.7f, -1f), (-1f, -0.6f), (-1f, 0.45f), (-0.55f, 1f),
    ];

    /// <summary>A cut across the body.</summary>
    private readonly record struct Cut(float Z, float Y, float HalfWidth, float HalfHeight);

    public static MeshBuilder Body(Color paint, Color trim)
    {
        var car = new MeshBuilder { Color = paint };
        Loft(car, 0f, new(2.5f, 0.26f, 0.12f, 0.06f), new(1.6f, 0.38f, 0.2f, 0.13f), new(0.7f, 0.46f, 0.33f, 0.22f),
            new(-0.1f, 0.46f, 0.38f, 0.26f), new(-0.75f, 0.52f, 0.4f, 0.34f),
            new(-1.6f, 0.48f, 0.28f, 0.28f), new(-2.4f, 0.42f, 0.14f, 0.14f));
        // The lower edge stays inside the hull, so no gap shows: at the front it is at 0.86 - 0.2
        // = 0.66, below the hull's top of about 0.82.
        Loft(car, 0f, new(-0.55f, 0.86f, 0.16f, 0.2f), new(-0.9f, 0.84f, 0.15f, 0.2f), new(-2.1f, 0.6f, 0.05f, 0.1f));
        foreach (float side in (ReadOnlySpan<float>)[-1f, 1f])
            Loft(car, side * 0.55f, new(0.25f, 0.38f, 0.16f, 0.16f), new(-0.1f, 0.4f, 0.27f, 0.2f),
                new(-1f, 0.36f, 0.26f, 0.18f), new(-1.9f, 0.28f, 0.1f, 0.1f));

        car.Color = Palette.Night;
        Box(car, 1.5f, 0.05f, 3.4f, new(0f, 0.12f, -0.4f));
        Loft(car, 0f, new(0.28f, 0.68f, 0.2f, 0.05f), new(-0.5f, 0.76f, 0.24f, 0.05f));
        foreach (float side in (ReadOnlySpan<float>)[-1f, 1f])
        {
            Rod(car, new(side * 0.3f, 0.76f, -0.5f), new(side * 0.2f, 1.0f, -0.1f), 0.035f);
            Rod(car, new(side * 0.2f, 1.0f, -0.1f), new(0f, 0.98f, 0.3f), 0.035f);
            foreach (float y in (ReadOnlySpan<float>)[0.28f, 0.46f])
            {
                // The outer ends lie inside the tyres: 0.75 is beyond the front wheel's inner face
                // at 0.82 - 0.16 = 0.66. Move them together with the wheels below.
                Rod(car, new(side * 0.2f, y, 1.3f), new(side * 0.75f, y, 1.65f), 0.02f);
                Rod(car, new(side * 0.2f, y, -1.5f), new(side * 0.7f, y, -1.72f), 0.02f);
            }
        }
        Rod(car, new(0f, 0.98f, 0.3f), new(0f, 0.66f, 0.5f), 0.03f);

        Wheel(car, 0.82f, 1.65f, 0.32f, trim);
        Wheel(car, 0.8f, -1.72f, 0.4f, trim);
        Wings(car, paint, trim);

        car.Color = trim;
        car.Add(Shapes.Sphere(0.15f, 12, 8), Matrix4x4.Translate(new Vector3(0f, 0.84f, -0.22f)));
        // The pitch follows the nose, whose top falls from 0.68 to 0.32 over 1.8 m, about 11.3
        // degrees.
        Box(car, 0.09f, 0.012f, 1.5f, new(0f, 0.655f, 1.05f), pitch: 11.5f);
        return car;
    }

    private static void Wings(MeshBuilder car, Color paint, Color trim)
    {
        car.Color = trim;
        Box(car, 1.8f, 0.03f, 0.3f, new(0f, 0.14f, 2.62f), pitch: -4f);
        Box(car, 0.95f, 0.025f, 0.34f, new(0f, 0.92f, -2.45f), pitch: -14f);
        car.Color = paint;
        Box(car, 1.8f, 0.025f, 0.2f, new(0f, 0.2f, 2.42f), pitch: -16f);
        Box(car, 0.95f, 0.025f, 0.18f, new(0f, 1.02f, -2.62f), pitch: -34f);
        foreach (float side in (ReadOnlySpan<float>)[-1f, 1f])
        {
            Box(car, 0.03f, 0.22f, 0.55f, new(side * 0.9f, 0.2f, 2.5f));
            Box(car, 0.03f, 0.5f, 0.55f, new(side * 0.48f, 0.84f, -2.5f));
        }
        car.Color = Palette.Night;
        Box(car, 0.05f, 0.5f, 0.2f, new(0f, 0.66f, -2.38f));
    }

    private static void Wheel(MeshBuilder car, float x, float z, float width, Color rim)
    {
        const float radius = 0.36f;
        foreach (float side in (ReadOnlySpan<float>)[-1f, 1f])
        {
            // A height equal to the radius puts the tyre on the ground at Y = 0. The turn lays the
            // upright cylinder's axis across the car.
            var place = Matrix4x4.Compose(new Vector3(side * x, radius, z), Quaternion.Euler(0f, 0f, 90f), Vector3.One);
            car.Color = Color.FromHex(0x1C1E22);
            car.Add(Shapes.Cylinder(radius, width, 24), place);
            car.Color = rim;
            // Each smaller disc is slightly wider than the one around it, so it stands out by 5 mm
            // a side instead of being hidden inside.
            car.Add(Shapes.Cylinder(radius * 0.62f, width + 0.01f, 18), place);
            car.Color = Palette.Night;
            car.Add(Shapes.Cylinder(radius * 0.54f, width + 0.02f, 18), place);
        }
    }

    private static void Box(MeshBuilder car, float width, float height, float depth, Vector3 place, float pitch = 0f) =>
        car.Add(Shapes.Box(width, height, depth), Matrix4x4.Compose(place, Quaternion.Euler(pitch, 0f, 0f), Vector3.One));

    /// <summary>
    /// The right-hand rotation applies first and tips the cylinder from Y to Z, then LookRotation
    /// points Z along the rod. The two ends must differ, or there is no direction.
    /// </summary>
    private static void Rod(MeshBuilder car, Vector3 from, Vector3 to, float radius) => car.Add(
        Shapes.Cylinder(radius, (to - from).Length, 8),
        Matrix4x4.Compose((from + to) * 0.5f, Quaternion.LookRotation(to - from) * Quaternion.Euler(90f, 0f, 0f), Vector3.One));

    /// <summary>Skins the cuts, front to back, and closes both ends.</summary>
    private static void Loft(MeshBuilder car, float x, params ReadOnlySpan<Cut> cuts)
    {
        // Seven cuts give 6 * 8 = 48 quads. At the last corner, corner + 1 is 8, which At wraps to
        // 0 to close the ring.
        for (int i = 0; i + 1 < cuts.Length; i++)
            for (int corner = 0; corner < Corners; corner++)
                car.Quad(At(cuts[i], corner), At(cuts[i], corner + 1), At(cuts[i + 1], corner + 1), At(cuts[i + 1], corner));
        // Fans out from corner 0, which works because the outline is convex. The two ends take
        // opposite corner orders so that both face outwards.
        for (int corner = 1; corner + 1 < Corners; corner++)
        {
            car.Triangle(At(cuts[0], 0), At(cuts[0], corner + 1), At(cuts[0], corner));
            car.Triangle(At(cuts[^1], 0), At(cuts[^1], corner), At(cuts[^1], corner + 1));
        }

        // Scales the outline to the cut: corner 1 of the hull's cut at Z = -0.75 lies 0.4 to the
        // side and 0.52 + 0.45 * 0.34 = 0.673 up.
        Vector3 At(Cut cut, int corner)
        {
            (float side, float up) = _corners[corner % Corners];
            return new Vector3(x + side * cut.HalfWidth, cut.Y + up * cut.HalfHeight, cut.Z);
        }
    }
}
