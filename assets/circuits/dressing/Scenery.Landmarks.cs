namespace Zorvik.Assets.Circuits;

/// <summary>Tall buildings and rocks that drivers see from afar.</summary>
internal sealed partial class Scenery
{
    private const string Turning = "Turning";
    private const float WheelRadius = 24f, WheelHub = 28f;

    private void AddLandmark(Landmark landmark)
    {
        const float room = 27f, farther = 5f, farthest = 150f;
        int number = _road.IndexAt(landmark.Distance);
        Vector3 at, forward = _road[number].Forward;
        // Other parts of the road, water and steep slopes push the landmark away from this one.
        float away = landmark.Away;
        do
        {
            at = _road[number].Beside(landmark.Side * away);
            away += farther;
        }
        while (away < landmark.Away + farthest && !_land.IsFree(at.X, at.Z, room, out _, steepest: 0.9f));
        if (_land.Outside(at.X, at.Z, out _, out _) < room) return;
        at.Y = _land.HeightAt(at.X, at.Z);
        // Landmarks face the cars that approach them.
        var turn = Quaternion.LookRotation(new Vector3(forward.X, 0f, forward.Z));
        for (int i = -3; i < 6; i++) _occupied.Add(at - turn * Vector3.Forward * (i * 8f));
        if (landmark.Kind is LandmarkKind.BigWheel) AddBulbs(GetLitWindows(at), Matrix4x4.Compose(at, turn, Vector3.One));
        switch (landmark.Kind)
        {
            case LandmarkKind.BigWheel: AddBigWheel(at, turn); break;
            case LandmarkKind.Turbine: AddTurbine(at, turn); break;
            default: AddChurch(ExtrasAt(number).Solid, Matrix4x4.Compose(at, turn, Vector3.One)); break;
        }
    }

    /// <summary>Adds the lights of the big wheel at night. They don't turn, but nobody can tell.</summary>
    private static void AddBulbs(MeshBuilder lit, Matrix4x4 place)
    {
        const int bulbs = 54;
        Color[] colors = [Color.FromHex(0xFFD58A), Color.FromHex(0xFF7A5C), Color.FromHex(0x7FE0FF)];
        for (int i = 0; i < bulbs; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / bulbs);
            lit.Color = colors[i % 3];
            lit.Add(Shapes.Box(0.7f, 0.7f, 4.4f), place * Matrix4x4.Translate(new Vector3(sin * WheelRadius, WheelHub + cos * WheelRadius, 0f)));
            if (i % 3 == 0)
                for (float share = 0.25f; share < 0.9f; share += 0.2f)
                    lit.Add(Shapes.Box(0.4f, 0.4f, 4f), place * Matrix4x4.Translate(new Vector3(sin * WheelRadius * share, WheelHub + cos * WheelRadius * share, 0f)));
        }
    }

    private void AddBigWheel(Vector3 at, Quaternion turn)
    {
        const float radius = WheelRadius, hub = WheelHub;
        const int cabins = 18;
        Color[] colors = [Palette.Signal, Palette.Sun, Palette.Sea, Palette.Plum, Palette.Paper, Palette.Leaf];
        (var stand, var wheel) = (new MeshBuilder { Color = Palette.Paper }, new MeshBuilder());
        foreach (float z in (ReadOnlySpan<float>)[-3.2f, 3.2f])
            foreach (float x in (ReadOnlySpan<float>)[-1f, 1f])
                AddBeam(stand, new Vector3(x * 11f, -3f, z * 1.8f), new Vector3(0f, hub, z), 0.9f);
        stand.Color = Palette.Signal;
        stand.Add(Shapes.Cylinder(1.6f, 8f, 12), Matrix4x4.Compose(Vector3.Up * hub, Quaternion.Euler(90f, 0f, 0f), Vector3.One));
        stand.Color = Palette.Night;
        stand.Add(Shapes.Box(16f, 5f, 9f, 0.2f), Matrix4x4.Identity);
        for (int i = 0; i < cabins; i++)
        {
            Vector3 rim = Rim(i, radius), next = Rim(i + 1, radius);
            foreach (float z in (ReadOnlySpan<float>)[-1.7f, 1.7f])
            {
                wheel.Color = Palette.Paper;
                AddBeam(wheel, rim + Vector3.Forward * z, next + Vector3.Forward * z, 0.5f);
                AddBeam(wheel, Vector3.Forward * z, rim + Vector3.Forward * z, 0.22f);
            }
            wheel.Color = colors[i % colors.Length];
            wheel.Add(Shapes.Sphere(1.9f, 8, 6), Matrix4x4.Translate(rim));
        }
        AddTurning("Big wheel", stand, wheel, at, turn, hub, seconds: 60f);

        static Vector3 Rim(int i, float radius)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / cabins);
            return new Vector3(sin * radius, cos * radius, 0f);
        }
    }

    private void AddTurbine(Vector3 at, Quaternion turn)
    {
        const float hub = 52f, blade = 25f;
        (var stand, var rotor) = (new MeshBuilder { Color = Palette.Paper }, new MeshBuilder { Color = Palette.Paper });
        stand.Add(Shapes.Cylinder(1.7f, hub + 4f, 10, 0.9f), Matrix4x4.Translate(Vector3.Up * (hub * 0.5f - 2f)));
        stand.Add(Shapes.Box(2f, 2.2f, 6f, 0.4f), Matrix4x4.Translate(new Vector3(0f, hub, 1.2f)));
        for (int i = 0; i < 3; i++)
            rotor.Add(Shapes.Box(1.5f, blade, 0.35f, 0.15f), Matrix4x4.Compose(Vector3.Zero, Quaternion.Euler(0f, 0f, i * 120f), Vector3.One)
                * Matrix4x4.Translate(new Vector3(0.3f, blade * 0.5f, -2.4f)));
        rotor.Color = Palette.Signal;
        rotor.Add(Shapes.Sphere(1.2f, 10, 6), Matrix4x4.Translate(Vector3.Back * 2.4f));
        AddTurning("Turbine", stand, rotor, at, turn, hub, seconds: 7f);
    }

    /// <summary>Adds a building with a part that turns for ever.</summary>
    private void AddTurning(string name, MeshBuilder still, MeshBuilder turning, Vector3 at, Quaternion turn, float hub, float seconds)
    {
        var clip = new AnimationClip(Turning) { WrapMode = WrapMode.Loop };
        clip.SetCurve(Turning, typeof(Transform), "localEulerAngles.z", AnimationCurve.Linear((0f, 0f), (seconds, 360f)));
        SceneObject building = _root.Child(name, at);
        building.Transform.LocalRotation = turn;
        building.WithMesh(still.Build(name), _materials.Matt);
        building.Child(Turning, Vector3.Up * hub).WithMesh(turning.Build(Turning), _materials.Matt);
        building.With<Engine.ClipPlayer>(player => player._clip = clip);
    }

    private void AddChurch(MeshBuilder solid, Matrix4x4 place)
    {
        Color wall = Color.Lerp(_design.Landscape.Walls[0], Palette.Paper, 0.7f), roof = _design.Landscape.Roofs is [var first, ..] ? first : Palette.Clay;
        solid.Color = wall;
        Box(7f, 30f, 7f, 0f, 11f, 0f);
        Box(11f, 15f, 20f, 0f, 3.5f, 13f);
        solid.Color = _window;
        foreach (float y in (ReadOnlySpan<float>)[12f, 22f])
        {
            Box(1.6f, 3.4f, 7.2f, 0f, y, 0f);
            Box(7.2f, 3.4f, 1.6f, 0f, y, 0f);
        }
        for (float z = 6f; z < 22f; z += 4.5f) Box(11.2f, 5f, 1.3f, 0f, 6f, z);
        solid.Color = roof;
        solid.Add(Shapes.Cylinder(5.6f, 11f, 4, 0.05f, smooth: false), place * Matrix4x4.Compose(Vector3.Up * 31.5f, Quaternion.Euler(0f, 45f, 0f), Vector3.One));
        Vector3 a = At(-6f, 10.8f, 3f), b = At(0f, 17f, 3f), c = At(6f, 10.8f, 3f), d = At(-6f, 10.8f, 23.6f), e = At(0f, 17f, 23.6f), f = At(6f, 10.8f, 23.6f);
        solid.Quad(a, d, e, b).Quad(b, e, f, c).Triangle(a, b, c).Triangle(f, e, d);
        solid.Color = Palette.Sun;
        solid.Add(Shapes.Sphere(0.5f, 8, 5), place * Matrix4x4.Translate(Vector3.Up * 37.2f));

        Vector3 At(float x, float y, float z) => place.MultiplyPoint3x4(new Vector3(x, y, z));
        void Box(float width, float height, float depth, float x, float y, float z) =>
            solid.Add(Shapes.Box(width, height, depth), place * Matrix4x4.Translate(new Vector3(x, y, z)));
    }

    /// <summary>Adds an arch of layered rock over the road. Both feet are behind the barriers.</summary>
    private void AddRockArch(int number)
    {
        MeshBuilder solid = ExtrasAt(number).Solid;
        var random = new Random(number);
        AddPassingSound(number, 0f, 8f);
        float half = _road[number].HalfWidth, left = -half - _sides.Barrier(number, -1) - 11f, right = half + _sides.Barrier(number, 1) + 11f;
        Matrix4x4 place = _sides.Place(number, 1, -half);
        // Each ring has an inner and an outer edge in the arch's plane, and is widest in the middle.
        const int rings = 17, around = 8;
        var points = new Vector3[rings, around];
        for (int i = 0; i < rings; i++)
        {
            // Rounding would make the last sine negative.
            float sin = MathF.Max(0f, MathF.Sin(MathF.PI * i / (rings - 1))), cos = MathF.Cos(MathF.PI * i / (rings - 1));
            float middle = (left + right) * 0.5f, reach = (right - left) * 0.5f, foot = MathF.Pow(MathF.Abs(cos), 3f);
            // The tops of rocks in this country are flat.
            Vector2 inner = new(middle - cos * (reach - 4.5f), MathF.Pow(sin, 0.7f) * 12f - 3f),
                outer = new(middle - MathF.Sign(cos) * MathF.Pow(MathF.Abs(cos), 0.55f) * (reach + 5f + foot * 4f), MathF.Min(1f, MathF.Pow(sin, 0.45f) * 1.08f) * 20f - 3f);
            for (int j = 0; j < around; j++)
            {
                (float across, float along) = MathF.SinCos(MathF.Tau * (j + 0.5f) / around);
                float rough = 0.85f + random.NextSingle() * 0.3f;
                Vector2 at = Vector2.Lerp(inner, outer, 0.5f + Maths.Clamp(along * 0.65f, -0.5f, 0.5f) * rough);
                points[i, j] = place.MultiplyPoint3x4(new Vector3(at.X, at.Y, across * (4.2f + foot * 3f) * rough));
            }
        }
        for (int i = 0; i + 1 < rings; i++)
            for (int j = 0; j < around; j++)
            {
                Vector3 a = points[i, j], b = points[i + 1, j], c = points[i + 1, (j + 1) % around], d = points[i, (j + 1) % around];
                float layer = Noise.Cloudy(((a.Y + c.Y) * 0.5f - place.Position.Y) / 2.6f + 20f, 3f, 1, seed: 5);
                solid.Color = Color.Lerp(Color.Lerp(_design.Landscape.Rock, Palette.Night, 0.18f), _design.Landscape.Gravel, layer * 0.75f);
                solid.Triangle(a, c, b).Triangle(a, d, c);
            }
        // Fallen stones around the feet.
        for (int i = 0; i < 14; i++)
        {
            int side = i % 2 * 2 - 1;
            float size = 1f + random.NextSingle() * 2.4f, x = (side < 0 ? left : right) + side * random.NextSingle() * 12f, z = (random.NextSingle() - 0.5f) * 34f;
            Vector3 at = place.MultiplyPoint3x4(new Vector3(x, 0f, z));
            if (_land.Outside(at.X, at.Z, out _, out _) < size + 1f) continue;
            solid.Color = Color.Lerp(_design.Landscape.Rock, Palette.Night, random.NextSingle() * 0.2f);
            solid.Add(Shapes.Cylinder(size, size * 1.5f, 6, size * 0.6f, smooth: false),
                Matrix4x4.Compose(at with { Y = HeightAt(at.X, at.Z) }, Quaternion.Euler(random.Next(25), random.Next(360), random.Next(25)), Vector3.One));
        }
        for (int side = -1; side <= 1; side += 2)
            for (int i = -2; i <= 2; i++) _occupied.Add(place.MultiplyPoint3x4(new Vector3(side < 0 ? left : right, 0f, i * 7f)));
    }

    private static void AddBeam(MeshBuilder mesh, Vector3 from, Vector3 to, float thick)
    {
        Vector3 way = to - from;
        Vector3 up = MathF.Abs(way.Normalized.Y) > 0.99f ? Vector3.Forward : Vector3.Up;
        mesh.Add(Shapes.Box(thick, thick, way.Length), Matrix4x4.Compose((from + to) * 0.5f, Quaternion.LookRotation(way, up), Vector3.One));
    }
}
