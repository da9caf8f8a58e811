namespace Zorvik.Assets.Circuits;

/// <summary>Tall buildings and rocks that drivers see from afar.</summary>
internal sealed partial class Scenery
{
    private const string Moving = "Moving";

    private void AddLandmark(Landmark landmark)
    {
        (float width, float depth, bool isInWater, float size) = GetRoom(landmark.Kind);
        (Vector3, Quaternion)? place =
            landmark.Kind is LandmarkKind.CableBridge
                ? PlaceAcross(landmark)
                : FindLandmarkPlace(landmark, width * size, depth * size, isInWater);
        if (place is not var (at, turn))
            return;
        Landscape landscape = _design.Landscape;
        MeshBuilder standing = new();
        MeshBuilder moving = new();
        MeshBuilder water = new();
        Model solid = new(standing, Matrix4x4.Identity);
        Model part = new(moving, Matrix4x4.Identity);
        Model lit = new(GetLitWindows(at), Matrix4x4.Compose(at, turn, Vector3.One * size));
        var pivot = Vector3.Zero;
        AnimationClip? clip = null;
        switch (landmark.Kind)
        {
            case LandmarkKind.BigWheel:
                BigWheel.Add(solid, part, lit);
                pivot = Vector3.Up * BigWheel.Hub;
                clip = MakeTurning(BigWheel.Seconds);
                break;
            case LandmarkKind.Turbine:
                Turbine.Add(solid, part);
                pivot = Vector3.Up * Turbine.Hub;
                clip = MakeTurning(Turbine.Seconds);
                break;
            case LandmarkKind.Windmill:
                Windmill.Add(solid, part, lit, landscape);
                pivot = Vector3.Up * Windmill.Hub;
                clip = MakeTurning(Windmill.Seconds);
                break;
            case LandmarkKind.Waterfall:
                Waterfall.Add(solid, new Model(water, Matrix4x4.Identity), moving, landscape);
                clip = Waterfall.MakeClip(Moving);
                break;
            case LandmarkKind.Viaduct:
                Viaduct.Add(solid, landscape);
                Viaduct.AddTrain(part);
                clip = Viaduct.MakeClip(Moving);
                break;
            case LandmarkKind.Castle:
                Castle.Add(solid, lit, landscape);
                break;
            case LandmarkKind.Watchtower:
                Castle.AddWatchtower(solid, lit, landscape);
                break;
            case LandmarkKind.Farm:
                Farm.Add(solid, lit);
                break;
            case LandmarkKind.Lighthouse:
                Lighthouse.Add(solid, lit);
                break;
            case LandmarkKind.RockNeedle:
                solid.Needle(8f, 34f, landscape.Rock, landscape.Gravel, seed: (int)at.X);
                break;
            case LandmarkKind.RadioDish:
                RadioDish.Add(solid, lit);
                break;
            case LandmarkKind.Harbour:
                Harbour.Add(solid, lit);
                break;
            // The jumpers land towards the road.
            case LandmarkKind.SkiJump:
                SkiJump.Add(solid.Place(0f, 0f, 0f, turn: -90f), lit.Place(0f, 0f, 0f, turn: -90f), landscape);
                break;
            case LandmarkKind.CableBridge:
                CableBridge.Add(solid, lit);
                break;
            default:
                Church.Add(solid, lit, landscape);
                break;
        }
        SceneObject building = _root.Child($"{landmark.Kind}", at);
        building.Transform.LocalRotation = turn;
        building.Transform.LocalScale = Vector3.One * size;
        building.WithMesh(standing.Build($"{landmark.Kind}"), _materials.Matt);
        if (clip is null)
            return;
        if (water.VertexCount > 0)
            building.Child("Water").WithMesh(water.Build("Water"), _materials.FallingWater);
        building.Child(Moving, pivot).WithMesh(moving.Build(Moving), water.VertexCount > 0 ? _materials.FallingWater : _materials.Matt);
        building.With<Engine.ClipPlayer>(player => player._clip = clip);
    }

    /// <summary>Adds a building behind the end of each straight, where drivers look.</summary>
    private void AddSights()
    {
        const float shortest = 100f;
        const float behind = 50f;
        const float sharpest = 0.002f;
        if (_decor.Sights.Length == 0)
            return;
        bool hasSightAtStart = _design.Landscape.Summit is not null || _decor.Landmarks.Any(static landmark => landmark.Ahead > 0f);
        int built = 0;
        for (int i = 0; i < _road.Count; i++)
        {
            int from = i;
            while (i < _road.Count && MathF.Abs(_road[i].Curvature) < sharpest)
                i++;
            float length = (i - from) * _road.Step;
            bool hasOther = i == _road.Count || (from == 0 && hasSightAtStart);
            if (length < shortest || hasOther)
                continue;
            AddLandmark(new Landmark(_decor.Sights[built++ % _decor.Sights.Length], from * _road.Step, length + behind, 0f));
        }
    }

    private static AnimationClip MakeTurning(float seconds)
    {
        var clip = new AnimationClip(Moving) { WrapMode = WrapMode.Loop };
        clip.SetCurve(Moving, typeof(Transform), "localEulerAngles.z", AnimationCurve.Linear((0f, 0f), (seconds, 360f)));
        return clip;
    }

    /// <summary>Returns the ground that a landmark needs, before it is scaled to its size.</summary>
    private static (float Width, float Depth, bool IsInWater, float Size) GetRoom(LandmarkKind kind) =>
        kind switch
        {
            LandmarkKind.Castle => (110f, 110f, false, 2f),
            LandmarkKind.Waterfall => (90f, 90f, false, 2.2f),
            LandmarkKind.SkiJump => (50f, 180f, false, 2.2f),
            LandmarkKind.Viaduct => (380f, 60f, false, 1.4f),
            LandmarkKind.Harbour => (190f, 90f, true, 1.3f),
            LandmarkKind.CableBridge => (200f, 40f, true, 1.3f),
            LandmarkKind.BigWheel => (48f, 20f, false, 2.2f),
            LandmarkKind.Windmill => (16f, 16f, false, 1.6f),
            LandmarkKind.Lighthouse => (10f, 10f, false, 1.5f),
            LandmarkKind.Watchtower => (30f, 30f, false, 1.5f),
            LandmarkKind.Farm => (34f, 30f, false, 1.6f),
            LandmarkKind.RadioDish => (30f, 30f, false, 1.5f),
            LandmarkKind.RockNeedle => (26f, 26f, false, 1.6f),
            _ => (26f, 40f, false, 1.2f),
        };

    /// <summary>Returns the place of a bridge across the road. Its pylons are far behind the barriers.</summary>
    private (Vector3 At, Quaternion Turn)? PlaceAcross(Landmark landmark)
    {
        RoadPoint under = _road.At(landmark.Distance);
        foreach (float aside in new[] { -1f, 1f })
        {
            for (float more = -20f; more <= 20f; more += 10f)
                _occupied.Add(under.GetPlace(0f, aside * (CableBridge.Pylon * GetRoom(LandmarkKind.CableBridge).Size + more)));
        }
        return (under.Position, Quaternion.LookRotation(under.Forward with { Y = 0f }));
    }

    /// <summary>
    /// Returns the nearest free place for a landmark. The road, buildings, water and steep slopes push it further away. It faces the point of the road
    /// from which its place is measured.
    /// </summary>
    private (Vector3 At, Quaternion Turn)? FindLandmarkPlace(Landmark landmark, float width, float depth, bool isInWater)
    {
        const float farther = 12f;
        const float farthest = 420f;
        const float room = 14f;
        const float apart = 13f;
        const float widestView = 90f;
        RoadPoint seenFrom = _road.At(landmark.Distance);
        Vector3 way = seenFrom.GetPlace(landmark.Ahead, landmark.Aside) - seenFrom.Position;
        Vector3 forward = way.Normalized;
        Vector3 right = Vector3.Cross(Vector3.Up, forward);
        for (float more = 0f; more < farthest; more += farther)
        {
            Vector3 at = seenFrom.Position + way + forward * more;
            Vector3[] ground = Enumerable
                .Range(0, 35)
                .Select(i => at + right * ((i % 7 / 6f - 0.5f) * width) + forward * ((i / 7 / 4f - 0.5f) * depth))
                .ToArray();
            if (!ground.All(IsFree) || !_sight.IsFree(at, width * 0.5f, 30f))
                continue;
            for (float x = -width * 0.5f; x <= width * 0.5f; x += apart)
            {
                for (float z = -depth * 0.5f; z <= depth * 0.5f; z += apart)
                    _occupied.Add(at + right * x + forward * z);
            }
            // Trees mustn't hide the landmark from cars on this part of the road.
            float distance = (at - seenFrom.Position).Length;
            float aside = MathF.Min(width * 0.35f, widestView) / distance;
            for (float z = 0f; z < distance; z += apart)
            {
                for (float x = -aside * z; x <= aside * z; x += apart)
                    _occupied.Add(seenFrom.Position + forward * z + right * x);
            }
            return (
                at with
                {
                    Y = isInWater ? _design.Landscape.WaterLevel : _land.HeightAt(at.X, at.Z),
                },
                Quaternion.LookRotation(forward)
            );
        }
        return null;

        bool IsFree(Vector3 at) =>
            isInWater
                ? _land.WaterAt(at.X, at.Z) > 1f && _land.Outside(at.X, at.Z, out _, out _) > room
                : _land.IsFree(at.X, at.Z, room, out _, steepest: 1.4f) && !IsOccupied(at.X, at.Z, room);
    }

    /// <summary>Adds an arch of layered rock over the road. Both feet are behind the barriers.</summary>
    private void AddRockArch(int number)
    {
        MeshBuilder solid = ExtrasAt(number).Solid;
        var random = new Random(number);
        AddPassingSound(number, 0f, 8f);
        float half = _road[number].HalfWidth;
        float left = -half - _sides.Barrier(number, -1) - 11f;
        float right = half + _sides.Barrier(number, 1) + 11f;
        Matrix4x4 place = _sides.Place(number, 1, -half);
        // Each ring has an inner and an outer edge in the arch's plane, and is widest in the middle.
        const int rings = 17;
        const int around = 8;
        var points = new Vector3[rings, around];
        for (int i = 0; i < rings; i++)
        {
            // Rounding would make the last sine negative.
            float sin = MathF.Max(0f, MathF.Sin(MathF.PI * i / (rings - 1)));
            float cos = MathF.Cos(MathF.PI * i / (rings - 1));
            float middle = (left + right) * 0.5f;
            float reach = (right - left) * 0.5f;
            float foot = MathF.Pow(MathF.Abs(cos), 3f);
            // The tops of rocks in this country are flat.
            Vector2 inner = new(middle - cos * (reach - 4.5f), MathF.Pow(sin, 0.7f) * 12f - 3f);
            Vector2 outer = new(
                middle - MathF.Sign(cos) * MathF.Pow(MathF.Abs(cos), 0.55f) * (reach + 5f + foot * 4f),
                MathF.Min(1f, MathF.Pow(sin, 0.45f) * 1.08f) * 20f - 3f
            );
            for (int j = 0; j < around; j++)
            {
                (float across, float along) = MathF.SinCos(MathF.Tau * (j + 0.5f) / around);
                float rough = 0.85f + random.NextSingle() * 0.3f;
                Vector2 at = Vector2.Lerp(inner, outer, 0.5f + Maths.Clamp(along * 0.65f, -0.5f, 0.5f) * rough);
                points[i, j] = place.MultiplyPoint3x4(new Vector3(at.X, at.Y, across * (4.2f + foot * 3f) * rough));
            }
        }
        for (int i = 0; i + 1 < rings; i++)
        {
            for (int j = 0; j < around; j++)
            {
                Vector3 a = points[i, j];
                Vector3 b = points[i + 1, j];
                Vector3 c = points[i + 1, (j + 1) % around];
                Vector3 d = points[i, (j + 1) % around];
                float layer = Noise.Cloudy(((a.Y + c.Y) * 0.5f - place.Position.Y) / 2.6f + 20f, 3f, 1, seed: 5);
                solid.Color = Color.Lerp(Color.Lerp(_design.Landscape.Rock, Palette.Night, 0.18f), _design.Landscape.Gravel, layer * 0.75f);
                solid.Triangle(a, c, b).Triangle(a, d, c);
            }
        }
        // Fallen stones around the feet.
        for (int i = 0; i < 14; i++)
        {
            int side = i % 2 * 2 - 1;
            float size = 1f + random.NextSingle() * 2.4f;
            float x = (side < 0 ? left : right) + side * random.NextSingle() * 12f;
            float z = (random.NextSingle() - 0.5f) * 34f;
            Vector3 at = place.MultiplyPoint3x4(new Vector3(x, 0f, z));
            if (_land.Outside(at.X, at.Z, out _, out _) < size + 1f)
                continue;
            solid.Color = Color.Lerp(_design.Landscape.Rock, Palette.Night, random.NextSingle() * 0.2f);
            solid.Add(
                Shapes.Cylinder(size, size * 1.5f, 6, size * 0.6f, smooth: false),
                Matrix4x4.Compose(
                    at with
                    {
                        Y = HeightAt(at.X, at.Z),
                    },
                    Quaternion.Euler(random.Next(25), random.Next(360), random.Next(25)),
                    Vector3.One
                )
            );
        }
        for (int side = -1; side <= 1; side += 2)
        {
            for (int i = -2; i <= 2; i++)
                _occupied.Add(place.MultiplyPoint3x4(new Vector3(side < 0 ? left : right, 0f, i * 7f)));
        }
    }
}
