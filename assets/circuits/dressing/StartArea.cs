/*
 * Builds the scenery around the start line and the hidden start lights for the countdown.
 * Distances along the road count from the line, so the grid lies at negative ones; sideways,
 * negative is left. Paint returns its own mesh, while the gantry and pits go into builders from
 * the caller, whose Color applies to the shapes added after it. AddGantry and AddLights both rely
 * on LampPlace, Facing and the lamp sizes, which is how the shining discs come to cover the unlit
 * ones.
 */
using Zorvik.Graphics;
using Zorvik.Race;

namespace Zorvik.Assets.Circuits;

/// <summary>The start area: the line under its gantry, the grid before it, and the pits on the right.</summary>
internal sealed class StartArea(Road road, Roadside sides, Signs signs)
{
    public const int GridPlaces = 20;

    private const float GridSpacing = 8f;
    private const float GridSide = 3.1f;
    private const float GridFront = 4f;
    private const float Garage = 7.5f;
    private const float LaneDepth = 13f;
    private const float BuildingDepth = 11f;

    private const int Lamps = 5;
    private const float LampRadius = 0.32f;

    /// <summary>Heights of the two lamps in a box, relative to its middle. Both shine at the same time.</summary>
    private static readonly float[] _lampHeights = [-0.42f, 0.42f];

    private static readonly Color _red = Color.FromHex(0xFF3B2E);
    private static readonly Color _glass = Color.FromHex(0x3F5A78);
    private static readonly Color _white = Color.FromHex(0xF1F0EC);
    private static readonly Color _lane = Color.FromHex(0x6B7078);

    /// <summary>Returns the position of a car's nose on the grid, and a rotation along the road. The first place is 0.</summary>
    public static (Vector3 Position, Quaternion Rotation) GridPlace(Road road, int place)
    {
        // The nose stops 0.3 m before the place's painted front stroke, which Paint derives from
        // the same constants. Place 0 is at -4.3 m on the left, place 3 at -28.3 m on the right.
        RoadPoint point = road.At(-GridFront - 0.3f - place * GridSpacing);
        return (point.Beside(place % 2 == 0 ? -GridSide : GridSide), Quaternion.LookRotation(point.Forward, point.Up));
    }

    /// <summary>Builds the chequered start line and the marks of the grid, slightly above the road.</summary>
    public Mesh Paint()
    {
        var paint = new MeshBuilder();
        const float square = 0.75f;
        float half = road[0].HalfWidth;
        for (int row = 0; row < 2; row++)
        {
            // The 0.01 keeps rounding errors in x from adding a sliver as an extra column. If the
            // width isn't a multiple of the square, Min cuts the last one off at the road's edge.
            for (float x = -half; x < half - 0.01f; x += square)
            {
                // x is a running sum, so the column number is rounded rather than truncated:
                // 2.9999 must count as 3. Adding the row shifts the second row by one square.
                paint.Color = ((int)MathF.Round((x + half) / square) + row) % 2 == 0 ? Palette.Paper : Palette.Night;
                Patch(paint, 0, x, MathF.Min(x + square, half), row * square, (row + 1) * square);
            }
        }
        paint.Color = Palette.Paper;
        for (int place = 0; place < GridPlaces; place++)
        {
            // The three strokes of a place hang on one road point, so they stay together: the
            // front one lies just ahead of it, the side ones reach 1.4 m back.
            int number = road.IndexAt(-GridFront - place * GridSpacing);
            float middle = place % 2 == 0 ? -GridSide : GridSide;
            Patch(paint, number, middle - 1.3f, middle + 1.3f, 0f, 0.15f);
            Patch(paint, number, middle - 1.3f, middle - 1.15f, -1.4f, 0f);
            Patch(paint, number, middle + 1.15f, middle + 1.3f, -1.4f, 0f);
        }
        return paint.Build("Grid");
    }

    /// <summary>Adds a steel bridge over the start line, with unlit lamps.</summary>
    public void AddGantry(MeshBuilder solid, MeshBuilder written)
    {
        Matrix4x4 place = sides.Place(1, 1, 0f);
        // The origin is the road's right edge, with x leading away from the road. With a half
        // width of 6 and barriers at 5 m on the left and 4 m on the right, the posts stand at
        // -18.2 and 5.2.
        float left = -road[1].HalfWidth * 2f - sides.Barrier(1, -1) - 1.2f;
        float right = sides.Barrier(1, 1) + 1.2f;
        float width = right - left;
        float middle = (left + right) * 0.5f;
        solid.Color = Palette.Night;
        foreach (float x in new[] { left, right })
            solid.Add(Shapes.Box(0.7f, 9f, 0.9f, 0.08f), place * Matrix4x4.Translate(new Vector3(x, 3.5f, 0f)));
        solid.Add(Shapes.Box(width + 0.7f, 1.7f, 0.9f, 0.08f), place * Matrix4x4.Translate(new Vector3(middle, 7.3f, 0f)));
        solid.Color = Palette.Signal;
        solid.Add(Shapes.Box(width + 0.8f, 0.14f, 1f), place * Matrix4x4.Translate(new Vector3(middle, 8.2f, 0f)));
        // The road's middle, which differs from the gantry's when the barriers are unequally far
        // away.
        Vector3 road0 = new(-road[1].HalfWidth, 0f, 0f);
        for (int i = 0; i < Lamps; i++)
        {
            Matrix4x4 lamp = LampPlace(i);
            solid.Color = Color.FromHex(0x14161B);
            solid.Add(Shapes.Box(0.96f, 1.8f, 0.3f, 0.06f), lamp);
            solid.Color = Color.FromHex(0x3B1B1C);
            foreach (float y in _lampHeights)
                solid.Add(Shapes.Cylinder(LampRadius, 0.06f, 16), lamp * Facing(y, 0.17f));
        }
        // The beam is 0.9 deep, so its faces are at -0.45 and 0.45. These signs sit a gap before
        // the face towards the grid; the circuit's name is turned round for the other face.
        foreach (float x in new[] { -8.2f, 8.2f })
            signs.Add(written, "KIVO RACING", place * Matrix4x4.Translate(road0 + new Vector3(x, 7.3f, -0.45f - Signs.Gap)), 1.15f);
        signs.Add(
            written,
            signs.CircuitName,
            place * Matrix4x4.Compose(road0 + new Vector3(0f, 7.3f, 0.45f + Signs.Gap), Quaternion.Euler(0f, 180f, 0f), Vector3.One),
            1.3f
        );
    }

    /// <summary>Adds the lights that shine during a start's countdown.</summary>
    public void AddLights(SceneObject parent)
    {
        var red = new Material(BuiltInShaders.Unlit) { Name = "Start lights" };
        var air = new Material(BuiltInShaders.UnlitTransparent) { Name = "Glow of start lights" };
        SceneObject lights = parent.Child("Start lights");
        // The array runs from the left lamp to the right one. The meshes are already in the
        // circuit's coordinates, so the objects aren't moved.
        lights.GetOrAdd<StartLights>()._lamps = Enumerable
            .Range(0, Lamps)
            .Select(i =>
            {
                var lamp = new MeshBuilder { Color = _red };
                var glow = new MeshBuilder();
                foreach (float y in _lampHeights)
                {
                    // Wider and further forward than the gantry's unlit disc, which it must hide:
                    // that one ends 0.20 m before the box's middle, this one 0.22 m.
                    lamp.Add(Shapes.Cylinder(LampRadius + 0.02f, 0.08f, 16), LampPlace(i) * Facing(y, 0.18f));
                    AddGlow(glow, LampPlace(i) * Facing(y, 0.22f + Signs.Gap));
                }
                // One object holds both lamps of a box and their glow, so a single activation
                // shows them together.
                SceneObject shining = lights.Child($"Lamp {i + 1}").Deactivate();
                shining.Child("Glass").WithMesh(lamp.Build("Glass"), red);
                shining.Child("Glow").WithMesh(glow.Build("Glow"), air).Layer = SceneLayers.IgnoreReflection;
                return shining;
            })
            .ToArray();

        // Adds a fan of triangles that is strongest in the middle and has alpha 0 on the ring, so
        // blending between the corners makes the fade.
        static void AddGlow(MeshBuilder mesh, in Matrix4x4 at)
        {
            const int around = 16;
            mesh.Color = _red.WithAlpha(0.55f);
            int middle = mesh.Add(at.MultiplyPoint3x4(Vector3.Zero), Vector3.Up, default);
            // Relies on Add returning consecutive numbers. The start isn't always 0, as a mesh
            // holds two discs: the second has its middle at 17.
            int first = middle + 1;
            mesh.Color = _red.WithAlpha(0f);
            for (int i = 0; i < around; i++)
            {
                (float sin, float cos) = MathF.SinCos(MathF.Tau * i / around);
                mesh.Add(at.MultiplyPoint3x4(new Vector3(sin, 0f, cos) * (LampRadius * 2.6f)), Vector3.Up, default);
            }
            for (int i = 0; i < around; i++)
                mesh.Face(middle, first + i, first + (i + 1) % around);
        }
    }

    /// <summary>Returns the transform of a lamp's box. The boxes are numbered from the left, as seen from the grid.</summary>
    private Matrix4x4 LampPlace(int number) =>
        sides.Place(1, 1, 0f) * Matrix4x4.Translate(new Vector3((number - (Lamps - 1) * 0.5f) * 1.2f - road[1].HalfWidth, 5.5f, -0.35f));

    /// <summary>Returns the transform of a disc in front of the box, facing the grid.</summary>
    private static Matrix4x4 Facing(float height, float before) =>
        Matrix4x4.Compose(new Vector3(0f, height, -before), Quaternion.Euler(-90f, 0f, 0f), Vector3.One);

    /// <summary>Adds the pit lane, garages with a terrace above, and a tower at the end.</summary>
    public void AddPits(MeshBuilder solid, MeshBuilder written, float from, float to)
    {
        solid.Color = _lane;
        solid.AddRibbon((int)(from / road.Step), (int)(to / road.Step), LaneRow);

        // Keeps 30 m free at each end and drops a partial garage: 0 to 300 gives 240 / 7.5 = 32. A
        // stretch below 67.5 m gets none.
        int garages = (int)((to - from - 60f) / Garage);
        Color[] doors = [Palette.Signal, Palette.Sea, Palette.Plum, Palette.Sun, Palette.Leaf, Palette.Night];
        for (int i = 0; i < garages; i++)
        {
            int number = road.IndexAt(from + 30f + i * Garage);
            // The origin is a front corner of the garage: x leads away from the road, z along it.
            // Boxes are placed by their middle, hence the halves below.
            Matrix4x4 place = sides.Place(number, 1, sides.Barrier(number, 1) + LaneDepth);
            float z = Garage * 0.5f;
            float x = BuildingDepth * 0.5f;
            solid.Color = _white;
            Box(BuildingDepth, 4.6f, Garage, x, 1.8f, z);
            Box(1.6f, 0.3f, Garage, -0.3f, 4.3f, z);
            solid.Color = _glass;
            Box(BuildingDepth - 2.4f, 2.6f, Garage, x + 1f, 5.6f, z);
            solid.Color = _white;
            Box(BuildingDepth, 0.35f, Garage, x, 7f, z);
            // Neighbours share a colour in pairs, and the list repeats after six pairs: garages 0
            // and 1 get the first colour, as do 12 and 13.
            solid.Color = doors[i / 2 % doors.Length];
            Box(0.2f, 3.1f, Garage - 1f, -0.02f, 1.5f, z);
            if (i % 2 == 0)
            {
                // One sign per pair, at the seam with the next garage. The canopy's edge is at
                // -0.3 - 0.8 = -1.1, and the sign hangs a gap before it.
                signs.Add(
                    written,
                    i % 4 == 0 ? "KIVO" : "ZORVIK",
                    place * Matrix4x4.Compose(new Vector3(-1.1f - Signs.Gap, 4.3f, Garage), Quaternion.Euler(0f, 90f, 0f), Vector3.One),
                    0.75f
                );
            }

            void Box(float width, float height, float depth, float atX, float atY, float atZ) =>
                solid.Add(Shapes.Box(width, height, depth), place * Matrix4x4.Translate(new Vector3(atX, atY, atZ)));
        }
        // The garages end at least 30 m before the end of the pits, so the tower at 22 m, with a
        // roof 9.6 m wide, stands clear of them.
        int end = road.IndexAt(to - 22f);
        Matrix4x4 tower = sides.Place(end, 1, sides.Barrier(end, 1) + LaneDepth + 6f);
        solid.Color = _white;
        solid.Add(Shapes.Box(7f, 17f, 7f, 0.15f), tower * Matrix4x4.Translate(new Vector3(0f, 7.5f, 0f)));
        solid.Color = _glass;
        solid.Add(Shapes.Box(9f, 3f, 9f, 0.2f), tower * Matrix4x4.Translate(new Vector3(0f, 17f, 0f)));
        solid.Color = Palette.Signal;
        solid.Add(Shapes.Box(9.6f, 0.5f, 9.6f, 0.1f), tower * Matrix4x4.Translate(new Vector3(0f, 18.8f, 0f)));

        Spot[] LaneRow(int i)
        {
            var row = new Spot[3];
            for (int column = 0; column < row.Length; column++)
            {
                // The points lie 0.4, 7.9 and 15.4 m behind the barrier. The garages begin at 13
                // m, so the lane runs on beneath them and leaves no gap at the doors.
                float aside = sides.Barrier(i, 1) + 0.4f + column * 0.5f * (LaneDepth + 2f);
                row[column] = new Spot(sides.Ground(i, 1, aside) + Vector3.Up * 0.05f, _lane);
            }
            return row;
        }
    }

    /// <summary>
    /// Left and right count from the road's middle, near and far along its direction from the given
    /// point. The patch is flat and doesn't bend with the road, so it suits short marks.
    /// </summary>
    private void Patch(MeshBuilder paint, int number, float left, float right, float near, float far)
    {
        const float above = 0.012f;
        RoadPoint point = road[number];
        Vector3 At(float x, float z) => point.Beside(x) + point.Forward * z + point.Up * above;
        paint.Quad(At(left, near), At(left, far), At(right, far), At(right, near));
    }
}
