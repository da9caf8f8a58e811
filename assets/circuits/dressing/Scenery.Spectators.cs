namespace Zorvik.Assets.Circuits;

/// <summary>Spectators on the grass behind the barriers, with their tents and cars, and banners at the corners.</summary>
internal sealed partial class Scenery
{
    private static readonly Color[] _cloths = [Palette.Signal, Palette.Sun, Palette.Sea, Palette.Paper, Palette.Plum, Palette.Leaf];

    /// <summary>The positions of banners. Spectators may stand there, but no trees.</summary>
    private readonly List<Vector3> _banners = [];

    /// <summary>Adds tall banners before slow corners and along the start. Each corner has its own colour.</summary>
    private void AddBanners()
    {
        if (_decor.IsStreet)
            return;
        int corners = 0;
        foreach (Corner corner in _sides.Corners)
        {
            if (!corner.IsSlow)
                continue;
            Color color = _cloths[corners++ % _cloths.Length];
            int from = corner.End + _sides.Steps(14f);
            int side = -corner.Side;
            if (corners % 3 == 0)
                AddBunting(from, side);
            else
                for (int i = 0; i < 6; i++)
                    AddBanner(from + _sides.Steps(i * 9f), side, i % 2 == 0 ? color : Palette.Paper, isFlag: corners % 3 == 1);
        }
        for (int i = 0; i < 14; i++)
            AddBanner(_sides.Steps(290f + i * 14f), i % 2 * 2 - 1, _cloths[i / 2 % _cloths.Length], isFlag: i / 2 % 2 == 0);
    }

    /// <summary>Hangs pennants on poles along the barrier.</summary>
    private void AddBunting(int from, int side)
    {
        const float apart = 11f;
        const float high = 3.4f;
        Vector3? before = null;
        for (int i = 0; i < 6; i++)
        {
            int number = from + _sides.Steps(i * apart);
            Vector3 foot = PlaceBehind(number, side, 1.5f).Position;
            Vector3 top = foot + Vector3.Up * high;
            if (NeedsFence(number, side) || IsOccupied(foot.X, foot.Z, room: 4f))
                return;
            MeshBuilder solid = ExtrasAt(from).Solid;
            solid.Color = Palette.Paper;
            solid.Add(Shapes.Cylinder(0.06f, high + 1f, 5), Matrix4x4.Translate(foot + Vector3.Up * (high * 0.5f - 0.5f)));
            if (before is { } last)
                AddPennants(solid, null, last, top, pennants: 11, sag: 0.4f, length: 0.6f);
            before = top;
        }
    }

    private void AddBanner(int number, int side, Color color, bool isFlag)
    {
        const float height = 6.2f;
        const float pole = 0.09f;
        if (NeedsFence(number, side))
            return;
        Matrix4x4 place = _sides.Place(number, side, _sides.Barrier(number, side) + 1.6f);
        if (IsOccupied(place.Position.X, place.Position.Z, room: 7f))
            return;
        _banners.Add(place.Position);
        MeshBuilder solid = ExtrasAt(number).Solid;
        if (isFlag)
        {
            TracksideModels.AddFlag(
                new Model(solid, PlaceBehind(number, side, 1.6f)),
                color,
                color == Palette.Paper ? Palette.Signal : Palette.Paper
            );
            return;
        }
        solid.Color = Palette.Night;
        solid.Add(Shapes.Cylinder(pole, height + 1f, 5, pole * 0.6f), place * Matrix4x4.Translate(Vector3.Up * (height * 0.5f - 0.5f)));
        solid.Color = color;
        // The cloth is widest in the upper half, and bent by the wind.
        Vector2[] edge = [new(0.95f, 1.5f), new(1.15f, 3f), new(1.2f, 4.6f), new(0.9f, 5.7f), new(0.05f, 6.2f)];
        for (int i = 0; i + 1 < edge.Length; i++)
        {
            Vector3 a = At(0f, edge[i].Y, 0f);
            Vector3 b = At(0f, edge[i + 1].Y, 0f);
            Vector3 c = At(edge[i + 1].X, edge[i + 1].Y, 0.3f);
            Vector3 d = At(edge[i].X, edge[i].Y, 0.3f);
            solid.Quad(a, b, c, d).Quad(a, b, c, d, reverse: true);
        }

        Vector3 At(float x, float y, float z) => place.MultiplyPoint3x4(new Vector3(x, y, z));
    }

    /// <summary>Hangs strings of pennants over streets, from house to house. At night, there are lamps on them.</summary>
    private void AddPennants()
    {
        const float spacing = 30f;
        const float aside = 8f;
        const float highest = 9.5f;
        const float lowest = 7.7f;
        float next = 0f;
        IEnumerable<(float Distance, int Side, Vector3 Eaves)> fronts = _fronts.Where(static front => front.Side > 0);
        foreach ((float distance, _, Vector3 right) in fronts.OrderBy(static front => front.Distance))
        {
            (float Distance, int Side, Vector3 Eaves)[] opposite = _fronts
                .Where(front => front.Side < 0 && MathF.Abs(front.Distance - distance) < aside)
                .ToArray();
            if (distance < next || opposite.Length == 0)
                continue;
            float road = _road.At(distance).Position.Y;
            Vector3 from = Lower(opposite.MaxBy(static front => front.Eaves.Y).Eaves);
            Vector3 to = Lower(right);
            // Low strings would hide the road.
            if ((from.Y + to.Y) * 0.5f - road < lowest)
                continue;
            next = distance + spacing;
            AddPennants(ExtrasAt(_road.IndexAt(distance)).Solid, GetLitWindows(from), from, to);

            Vector3 Lower(Vector3 eaves) => eaves with { Y = MathF.Min(eaves.Y, road + highest) };
        }
    }

    /// <param name="lit">The lamps on the string, if there are any.</param>
    private static void AddPennants(
        MeshBuilder solid,
        MeshBuilder? lit,
        Vector3 from,
        Vector3 to,
        int pennants = 26,
        float sag = 1.4f,
        float length = 0.85f
    )
    {
        for (int i = 0; i < pennants; i++)
        {
            Vector3 a = At(i);
            Vector3 b = At(i + 1);
            solid.Color = Palette.Night;
            solid
                .Quad(a, a + Vector3.Up * 0.05f, b + Vector3.Up * 0.05f, b)
                .Quad(a, a + Vector3.Up * 0.05f, b + Vector3.Up * 0.05f, b, reverse: true);
            solid.Color = _cloths[i % _cloths.Length];
            Vector3 tip = (a + b) * 0.5f + Vector3.Down * length;
            Vector3 left = Vector3.Lerp(a, b, 0.12f);
            Vector3 right = Vector3.Lerp(a, b, 0.88f);
            solid.Triangle(left, right, tip).Triangle(right, left, tip);
            if (lit is null || i % 2 != 0)
                continue;
            lit.Color = Color.FromHex(0xFFD58A);
            lit.Add(Shapes.Box(0.2f, 0.24f, 0.2f), Matrix4x4.Translate(a));
        }

        Vector3 At(int i)
        {
            float share = i / (float)pennants;
            return Vector3.Lerp(from, to, share) + Vector3.Down * (sag * 4f * share * (1f - share));
        }
    }

    /// <summary>Adds groups of spectators at the barriers, with tents, vans and sunshades behind them.</summary>
    private void AddSpectators(Random random)
    {
        if (_decor.IsStreet)
            return;
        int every = _sides.Steps(95f);
        for (int i = every; i < _road.Count; i += every)
        {
            int number = i + random.Next(every / 2);
            int side =
                _road[number].Curvature > 0.002f ? -1
                : _road[number].Curvature < -0.002f ? 1
                : random.Next(2) * 2 - 1;
            AddGroup(_road.Wrap(number), side, random);
        }
    }

    private void AddGroup(int number, int side, Random random)
    {
        const float length = 26f;
        int reach = _sides.Steps(length * 0.5f);
        for (int i = -reach; i <= reach; i += 2)
        {
            Vector3 foot = _sides.Ground(number + i, side, _sides.Barrier(number + i, side) + 5f);
            if (NeedsFence(number + i, side) || IsOccupied(foot.X, foot.Z, room: 5f) || !_land.IsFree(foot.X, foot.Z, 3f, out _))
                return;
        }
        Extras extras = ExtrasAt(number);
        for (int i = -reach; i <= reach; i++)
            _narrow.Add(PlaceBehind(number + i, 2f).Position);
        for (int i = -reach; i <= reach; i++)
        {
            for (int row = 0; row < 2; row++)
            {
                if (random.NextSingle() < 0.25f + row * 0.3f)
                    continue;
                Matrix4x4 place = PlaceBehind(number + i, 1.4f + row * 1.1f + random.NextSingle() * 0.5f);
                extras.Crowd.Color = _cloths[random.Next(_cloths.Length)];
                Stand.AddStanding(extras.Crowd, place, random);
            }
        }
        for (float along = -length * 0.4f; along <= length * 0.4f; along += 6.5f)
        {
            Matrix4x4 place = PlaceBehind(number + _sides.Steps(along), 6.2f + random.NextSingle() * 1.5f);
            _occupied.Add(place.Position);
            Color color = _cloths[random.Next(_cloths.Length)];
            switch (random.Next(4))
            {
                case 0:
                    AddVan(extras.Solid, place, color);
                    break;
                case 1:
                    AddSunshade(extras.Solid, place, color);
                    break;
                default:
                    AddTent(extras.Solid, place, color);
                    break;
            }
        }

        Matrix4x4 PlaceBehind(int at, float behind)
        {
            Matrix4x4 place = _sides.Place(at, side, _sides.Barrier(at, side) + behind);
            Vector3 foot = place.Position;
            return Matrix4x4.Translate(Vector3.Up * (HeightAt(foot.X, foot.Z) - foot.Y)) * place;
        }
    }

    private static void AddVan(MeshBuilder solid, in Matrix4x4 place, Color color)
    {
        solid.Color = Palette.Paper;
        solid.Add(Shapes.Box(2.1f, 1.1f, 4.8f, 0.15f), place * Matrix4x4.Translate(Vector3.Up * 1.75f));
        solid.Color = color;
        solid.Add(Shapes.Box(2.14f, 0.9f, 4.9f, 0.12f), place * Matrix4x4.Translate(Vector3.Up * 0.85f));
        solid.Color = Palette.Night;
        solid.Add(Shapes.Box(2.16f, 0.55f, 3.6f), place * Matrix4x4.Translate(new Vector3(0f, 1.75f, 0.2f)));
        foreach (float z in new[] { -1.5f, 1.5f })
        {
            solid.Add(
                Shapes.Cylinder(0.38f, 2.2f, 10),
                place * Matrix4x4.Compose(new Vector3(0f, 0.35f, z), Quaternion.Euler(0f, 0f, 90f), Vector3.One)
            );
        }
    }

    private static void AddTent(MeshBuilder solid, Matrix4x4 place, Color color)
    {
        const float half = 1.7f;
        const float deep = 1.9f;
        const float eaves = 1.9f;
        const float top = 3.1f;
        solid.Color = Palette.Stone;
        foreach (float x in new[] { -half, half })
        {
            foreach (float z in new[] { -deep, deep })
                solid.Add(Shapes.Box(0.08f, eaves + 0.6f, 0.08f), place * Matrix4x4.Translate(new Vector3(x, eaves * 0.5f - 0.3f, z)));
        }
        Vector3 a = At(-half, eaves, -deep);
        Vector3 b = At(-half, eaves, deep);
        Vector3 c = At(half, eaves, deep);
        Vector3 d = At(half, eaves, -deep);
        Vector3 peak = At(0f, top, 0f);
        Vector3[] corners = [a, b, c, d];
        for (int i = 0; i < 4; i++)
        {
            solid.Color = i % 2 == 0 ? color : Color.Lerp(color, Palette.Paper, 0.25f);
            solid.Triangle(corners[i], corners[(i + 1) % 4], peak).Triangle(corners[(i + 1) % 4], corners[i], peak);
        }

        Vector3 At(float x, float y, float z) => place.MultiplyPoint3x4(new Vector3(x, y, z));
    }

    private static void AddSunshade(MeshBuilder solid, in Matrix4x4 place, Color color)
    {
        solid.Color = Palette.Paper;
        solid.Add(Shapes.Cylinder(0.05f, 2.6f, 5), place * Matrix4x4.Translate(Vector3.Up * 1f));
        solid.Color = color;
        solid.Add(Shapes.Cylinder(1.7f, 0.6f, 8, 0.05f, smooth: false), place * Matrix4x4.Translate(Vector3.Up * 2.4f));
    }
}
