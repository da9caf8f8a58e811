namespace Zorvik.Assets.Circuits;

/// <summary>Man-made objects behind the barriers: marshals' posts, camera towers, fences, bales, lorries, jetties.</summary>
internal sealed partial class Scenery
{
    /// <summary>Places of small objects. Trees may stand close to them.</summary>
    private readonly List<Vector3> _narrow = [];

    private void AddTrackside(Random random)
    {
        AddPosts(random);
        AddFloodlights();
        AddJetties(random);
        if (_decor.IsStreet)
            return;
        int every = _sides.Steps(46f);
        int placed = 0;
        for (int i = every; i < _road.Count; i += every)
        {
            for (int side = -1; side <= 1; side += 2)
            {
                TracksideKind kind = _decor.Trackside[placed % _decor.Trackside.Length];
                if (TryAddTrackside(kind, i + random.Next(every / 2), side, random))
                    placed++;
            }
        }
    }

    private bool TryAddTrackside(TracksideKind kind, int number, int side, Random random)
    {
        (float behind, float length, float height) = kind switch
        {
            TracksideKind.Lorry => (5.5f, 14f, 4f),
            TracksideKind.CameraTower => (4f, 3f, 9f),
            TracksideKind.Bales => (3.6f, 6f, 3f),
            TracksideKind.Flags => (2.4f, 16f, 8f),
            _ => (4.6f, 48f, 1.2f),
        };
        if (kind is TracksideKind.Fence)
            return TryAddFence(number, side, behind, length);
        Matrix4x4 place = PlaceBehind(number, side, behind);
        if (!IsClear(place, length, height))
            return false;
        Extras extras = ExtrasAt(number);
        var solid = new Model(extras.Solid, place);
        switch (kind)
        {
            case TracksideKind.Lorry:
                string team = random.Next(2) == 0 ? "ZORVIK" : "KIVO";
                TracksideModels.AddLorry(solid, _cloths[random.Next(_cloths.Length)]);
                _signs.Add(extras.Written, team, place * Matrix4x4.Translate(new Vector3(1.6f, 2.7f, -1.3f - Signs.Gap)), 1.3f);
                break;
            case TracksideKind.CameraTower:
                TracksideModels.AddCameraTower(solid, _cloths[random.Next(_cloths.Length)]);
                extras.Crowd.Color = Palette.Sea;
                Stand.AddStanding(
                    extras.Crowd,
                    TurnToRoad(place * Matrix4x4.Translate(new Vector3(0.4f, TracksideModels.CameraPlatform, 0f))),
                    random
                );
                break;
            case TracksideKind.Flags:
                int first = random.Next(_cloths.Length);
                for (int i = 0; i < 4; i++)
                {
                    TracksideModels.AddFlag(
                        solid.Place(i * 4f - 6f, 0f, 0f),
                        _cloths[(first + i) % _cloths.Length],
                        _cloths[(first + i + 3) % _cloths.Length]
                    );
                }
                break;
            default:
                TracksideModels.AddBales(solid, random);
                break;
        }
        for (float along = -length * 0.5f; along <= length * 0.5f; along += 3f)
            _narrow.Add(place.MultiplyPoint3x4(new Vector3(along, 0f, 0f)));
        return true;
    }

    private bool TryAddFence(int number, int side, float behind, float length)
    {
        const float part = 3f;
        Vector3[] feet = Enumerable
            .Range(0, (int)(length / part))
            .Select(i => PlaceBehind(number + _sides.Steps(i * part), side, behind).Position)
            .ToArray();
        if (!feet.All(foot => IsClear(foot, 1.5f, 1.2f)) || NeedsFence(number, side) || NeedsFence(number + _sides.Steps(length), side))
            return false;
        Color color = Color.Lerp(Palette.Paper, Color.FromHex(0x8A6244), number % 3 * 0.5f);
        for (int i = 0; i + 1 < feet.Length; i++)
            TracksideModels.AddFence(ExtrasAt(number).Solid, feet[i], feet[i + 1], color);
        _narrow.AddRange(feet);
        return true;
    }

    /// <summary>Returns a place on the ground behind the barrier. Its x axis runs along the road, and its z axis away from it.</summary>
    private Matrix4x4 PlaceBehind(int number, int side, float behind)
    {
        Vector3 foot = _sides.Ground(number, side, _sides.Barrier(number, side) + behind);
        Vector3 forward = _road[number].Forward;
        return Matrix4x4.Compose(
            foot with
            {
                Y = HeightAt(foot.X, foot.Z),
            },
            Quaternion.LookRotation(forward with { Y = 0f }) * Quaternion.Euler(0f, 90f * side, 0f),
            Vector3.One
        );
    }

    /// <summary>Turns a place's x axis away from the road, as the models of spectators need it.</summary>
    private static Matrix4x4 TurnToRoad(in Matrix4x4 place) => place * Matrix4x4.Rotate(Quaternion.Euler(0f, -90f, 0f));

    /// <summary>Returns whether there is enough level ground for an object along the road, and whether it leaves the view through corners free.</summary>
    private bool IsClear(in Matrix4x4 place, float length, float height)
    {
        const float steepest = 0.06f;
        float middle = place.Position.Y;
        for (float along = -0.5f; along <= 0.5f; along += 0.25f)
        {
            Vector3 at = place.MultiplyPoint3x4(new Vector3(along * length, 0f, 0f));
            if (!IsClear(at, 2f, height) || MathF.Abs(HeightAt(at.X, at.Z) - middle) > 0.15f + length * steepest * 0.5f)
                return false;
        }
        return true;
    }

    private bool IsClear(Vector3 foot, float room, float height)
    {
        float outside = _land.Outside(foot.X, foot.Z, out int nearest, out float free);
        int side = Vector3.Dot(foot - _road[nearest].Position, _road[nearest].Right) < 0f ? -1 : 1;
        return outside > MathF.Min(room, 1.5f)
            && free < 0.02f
            && !NeedsFence(nearest, side)
            && _land.WaterAt(foot.X, foot.Z) <= 0f
            && !IsOccupied(foot.X, foot.Z, room + 3f)
            && _sight.IsFree(foot, room * 0.5f, height);
    }

    /// <summary>Adds marshals' posts all around the lap.</summary>
    private void AddPosts(Random random)
    {
        int every = _sides.Steps(230f);
        for (int i = every / 2; i < _road.Count; i += every)
        {
            int side = _road[i].Curvature >= 0f ? -1 : 1;
            float distance = _road[i].Distance;
            Matrix4x4 place = PlaceBehind(i, side, 2.2f);
            if (
                _decor.HouseRows.Any(row => row.Side == side && distance > row.From - 3f && distance < row.To + 3f)
                || !IsClear(place, 3.6f, 3f)
            )
                continue;
            AddPassingSoundBehindBarrier(i, side);
            Extras extras = ExtrasAt(i);
            TracksideModels.AddMarshalPost(new Model(extras.Solid, place));
            extras.Crowd.Color = TracksideModels.MarshalOrange;
            foreach (float along in new[] { -0.9f, -2.6f })
            {
                Stand.AddStanding(
                    extras.Crowd,
                    TurnToRoad(place * Matrix4x4.Translate(new Vector3(along, along > -2f ? 0.5f : 0f, -0.6f))),
                    random
                );
            }
            _narrow.Add(place.Position);
        }
    }

    /// <summary>Adds masts with lamps behind the ends of the stands at the start.</summary>
    private void AddFloodlights()
    {
        foreach (StandPlan stand in _decor.Stands.Where(stand => stand.HasRoof && stand.Distance < _decor.Pits.To))
        {
            Matrix4x4 place =
                PlaceStand(stand) * Matrix4x4.Translate(new Vector3(Stand.DepthOf(stand.Rows) + 1f, 0f, stand.Length * 0.5f + 2f));
            int number = _road.IndexAt(stand.Distance);
            Matrix4x4 mast = Matrix4x4.Compose(
                place.Position,
                Quaternion.LookRotation(_road[number].Right with { Y = 0f } * stand.Side),
                Vector3.One
            );
            TracksideModels.AddFloodlight(new Model(ExtrasAt(number).Solid, mast), new Model(GetLitWindows(place.Position), mast));
        }
    }

    /// <summary>Adds jetties with a boathouse where the road runs near the water.</summary>
    private void AddJetties(Random random)
    {
        const float apart = 280f;
        const float nearest = 9f;
        const float farthest = 95f;
        const float step = 20f;
        const float room = 15f;
        const float deep = 1f;
        if (_design.Landscape.Lakes.Length == 0)
            return;
        float next = 0f;
        for (float distance = 0f; distance < _road.Length; distance += step)
        {
            for (int side = -1; side <= 1 && distance >= next; side += 2)
            {
                int number = _road.IndexAt(distance);
                Vector3 outward = (_road[number].Right with { Y = 0f }).Normalized * side;
                for (float behind = nearest; behind < farthest; behind += 2f)
                {
                    Vector3 shore = _road[number].Beside(side * (_road[number].HalfWidth + _sides.Barrier(number, side) + behind));
                    Vector3 end = shore + outward * 20f;
                    if (_land.WaterAt(shore.X, shore.Z) <= 0f)
                        continue;
                    if (
                        _land.WaterAt(end.X, end.Z) < deep
                        || _land.Outside(end.X, end.Z, out _, out _) < room
                        || IsOccupied(shore.X, shore.Z, room)
                    )
                        break;
                    Matrix4x4 place = Matrix4x4.Compose(
                        shore with
                        {
                            Y = _design.Landscape.WaterLevel,
                        },
                        Quaternion.LookRotation(outward),
                        Vector3.One
                    );
                    MeshBuilder solid = ExtrasAt(number).Solid;
                    TracksideModels.AddJetty(new Model(solid, place));
                    AddHouse(
                        number,
                        place * Matrix4x4.Translate(new Vector3(4.8f, 1.1f, 3f)),
                        width: 6.5f,
                        depth: 6f,
                        floors: 1,
                        isInStreet: false,
                        random
                    );
                    for (int i = 0; i < 3; i++)
                    {
                        AddBoat(
                            solid,
                            place
                                * Matrix4x4.Compose(
                                    new Vector3(i == 1 ? 3.2f : -3.2f, 0f, 5f + i * 5.5f),
                                    Quaternion.Euler(0f, random.Next(2) * 180 + random.Next(-5, 6), 0f),
                                    Vector3.One * 0.8f
                                ),
                            i
                        );
                    }
                    next = distance + apart;
                    break;
                }
            }
        }
    }
}
