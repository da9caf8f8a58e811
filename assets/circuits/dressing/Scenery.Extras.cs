using Zorvik.Kivo.Circuits;

namespace Zorvik.Assets.Circuits;

/// <summary>Objects along the road: stands, boards, bridges, trees, balloons.</summary>
internal sealed partial class Scenery
{
    /// <summary>The faces of the distance boards, which are lit at night.</summary>
    private readonly MeshBuilder _litBoards = new();

    private Extras ExtrasAt(int number) => _extras[_road.Wrap(number) / TrunkPoints];

    private bool NeedsFence(int number, int side)
    {
        foreach (Site site in _sites)
            if (site.ShareAt(_road, _road.Wrap(number), side, 0f) > 0.6f)
                return true;
        return false;
    }

    private void AddExtras()
    {
        _start.AddGantry(ExtrasAt(1).Solid, ExtrasAt(1).Written);
        AddPassingSound(1, 0f, 6f);
        _start.AddPits(ExtrasAt(0).Solid, ExtrasAt(0).Written, _decor.Pits.From, _decor.Pits.To);
        var random = new Random(41);
        foreach (StandPlan stand in _decor.Stands)
        {
            int number = _road.IndexAt(stand.Distance);
            Extras extras = ExtrasAt(number);
            Stand.Add(extras.Solid, extras.Crowd, PlaceStand(stand), stand.Length, stand.Rows, stand.HasRoof, random);
            for (float along = -0.5f; along <= 0.5f; along += 0.25f)
                AddPassingSoundBehindBarrier(number + _sides.Steps(along * stand.Length), stand.Side, behind: 4f);
        }
        foreach (float bridge in _decor.Bridges)
            AddBridge(_road.IndexAt(bridge));
        foreach (Corner corner in _sides.Corners)
        {
            AddDistanceBoards(corner);
            AddHoardings(corner);
        }
        AddAdverts();
        AddGallery();
        if (_decor.IsStreet)
            _lamps.PlaceLamps((number, side) => !NeedsFence(number, side), number => ExtrasAt(number).Solid);
        foreach ((int number, int side) in _lamps.All)
            AddPassingSoundBehindBarrier(number, side, StreetLamps.BehindBarrier);
        foreach (Landmark landmark in _decor.Landmarks)
            AddLandmark(landmark);
        AddSights();
        foreach (HouseRow row in _decor.HouseRows)
            AddHouseRow(row, random);
        foreach (Village village in _decor.Villages)
            AddVillage(village, random);
        foreach (Avenue avenue in _decor.Avenues)
            AddAvenue(avenue, random);
        foreach (float arch in _decor.Arches)
            AddRockArch(_road.IndexAt(arch));
        AddBanners();
        AddPennants();
        AddSpectators(random);
        AddTrackside(random);
        AddPaint();
        AddPlants();
        AddUndergrowth();
    }

    /// <summary>Returns the transform of a stand's front edge. It is parallel to the barrier, and behind it along its whole length.</summary>
    private Matrix4x4 PlaceStand(StandPlan stand)
    {
        // In metres along the road. On the inside of a bend, the barrier is shorter than the road.
        const float behind = 4f;
        const float margin = 8f;
        int number = _road.IndexAt(stand.Distance);
        int reach = _sides.Steps(stand.Length * 0.5f + margin);
        Vector3[] barrier = Enumerable
            .Range(number - reach, 2 * reach + 1)
            .Select(i => _sides.Ground(i, stand.Side, _sides.Barrier(i, stand.Side)))
            .ToArray();
        var turn = Quaternion.LookRotation((barrier[^1] - barrier[0]) with { Y = 0f });
        Vector3 outward = turn * Vector3.Right * stand.Side;
        Vector3 middle = (barrier[0] + barrier[^1]) * 0.5f;
        float farthest = barrier.Max(at => Vector3.Dot(at - middle, outward));
        return Matrix4x4.Compose(
            middle with { Y = barrier[reach].Y } + outward * (farthest + behind),
            turn,
            new Vector3(stand.Side, 1f, 1f)
        );
    }

    /// <summary>Adds distance boards before a slow corner that cars reach at speed. The boards are behind the barrier, above any fence.</summary>
    private void AddDistanceBoards(Corner corner)
    {
        const float size = 1.2f;
        const float border = 0.08f;
        if (!corner.IsSlow || _sides.Corners.Any(other => _road.Wrap(corner.Start - other.End) * _road.Step < 105f))
            return;
        foreach (int metres in new[] { 50, 100, 150 })
        {
            int number = corner.Start - _sides.Steps(metres);
            int side = -corner.Side;
            if (_sides.Corners.Any(other => _road.Wrap(number - other.Start) < _road.Wrap(other.End - other.Start)))
                continue;
            Extras extras = ExtrasAt(number);
            string text = $"{metres}";
            float behind = _signs.LengthOf(text) * size * 0.5f + border + 0.1f;
            bool isFenced = Enumerable.Range(-3, 7).Any(i => NeedsFence(number + i, side));
            float height = isFenced ? Barriers.FenceHeight + size * 0.5f + 0.4f : 2.3f;
            Vector3 foot = _sides.Ground(number, side, _sides.Barrier(number, side) + behind);
            Vector3 forward = _road[number].Forward;
            _occupied.Add(foot);
            Quaternion along = Quaternion.LookRotation(new Vector3(forward.X, 0f, forward.Z));
            extras.Solid.Color = Palette.Night;
            extras.Solid.Add(
                Shapes.Box(0.12f, height + 1.1f, 0.12f),
                Matrix4x4.Compose(foot + Vector3.Up * ((height + 0.1f) * 0.5f), along, Vector3.One)
            );
            var place = Matrix4x4.Compose(foot + Vector3.Up * height - along * Vector3.Forward * 0.18f, along, Vector3.One);
            _signs.AddBoxed(extras.Solid, extras.Written, text, place, size, border);
            _signs.Add(_litBoards, text, place * Matrix4x4.Translate(Vector3.Back * Signs.Gap), size);
        }
    }

    /// <summary>Adds large adverts on the outside of slow corners, facing drivers who brake there.</summary>
    private void AddHoardings(Corner corner)
    {
        // Undergrowth must not hide the text.
        const float height = 2.6f;
        const float spacing = 19f;
        const float middle = 3.8f;
        if (!corner.IsSlow || corner.Angle < 40f)
            return;
        Vector3 eye = _road[corner.Start - _sides.Steps(90f)].Position;
        int side = -corner.Side;
        for (int i = 0; i < 3; i++)
        {
            int number = corner.Start + _sides.Steps(4f + i * spacing);
            if (number > corner.End + _sides.Steps(10f) || NeedsFence(number, side))
                continue;
            Extras extras = ExtrasAt(number);
            string text = _signs.Advert(corner.Start + i);
            float length = _signs.LengthOf(text) * height;
            if (FindHoardingPlace(number, side, eye, length) is not var (foot, turn))
                continue;
            // Keeps trees from hiding the advert from approaching cars.
            for (float before = 0f; before < 50f; before += 8f)
                _occupied.Add(foot - (foot - eye).Normalized * before);
            float rise = RiseAlong(foot, turn * Vector3.Right * (length * 0.5f + 1f));
            var place = Matrix4x4.Compose(foot + Vector3.Up * (middle + rise) - turn * Vector3.Forward * 0.1f, turn, Vector3.One);
            extras.Solid.Color = Palette.Night;
            _signs.AddBoxed(extras.Solid, extras.Written, text, place, height, border: 0.15f);
            AddBack(extras.Solid, place, length, height, legs: middle + 2.5f + rise);
        }
    }

    /// <summary>
    /// Returns the nearest place behind the barrier for the whole length of a board that faces the eye. Returns null if there are houses, or if the
    /// ground is too low for the board's posts.
    /// </summary>
    private (Vector3 Foot, Quaternion Turn)? FindHoardingPlace(int number, int side, Vector3 eye, float length)
    {
        const float nearest = 4.5f;
        const float farthest = 20f;
        const float room = 1.5f;
        const float lowest = 3.5f;
        for (float behind = nearest; behind < farthest; behind += 0.5f)
        {
            Vector3 foot = _sides.Ground(number, side, _sides.Barrier(number, side) + behind);
            Vector3 look = foot - eye;
            var turn = Quaternion.LookRotation(new Vector3(look.X, 0f, look.Z));
            Vector3 half = turn * Vector3.Right * (length * 0.5f);
            if (IsFree(foot - half) && IsFree(foot) && IsFree(foot + half))
                return (foot, turn);
        }
        return null;

        bool IsFree(Vector3 at) =>
            _land.Outside(at.X, at.Z, out int beside, out _) > room
            && HeightAt(at.X, at.Z) > at.Y - lowest
            && !_decor.HouseRows.Any(row =>
                row.Side == side && beside * _road.Step > row.From - room && beside * _road.Step < row.To + room
            );
    }

    /// <summary>Adds the back of a large board: planks and three rails on two posts.</summary>
    /// <param name="legs">The length of the posts below the board.</param>
    private static void AddBack(MeshBuilder solid, Matrix4x4 place, float length, float height, float legs)
    {
        solid.Color = Color.FromHex(0xB08A5E);
        AddBox(new Vector3(length, height, 0.04f), new Vector3(0f, 0f, 0.2f));
        solid.Color = Palette.Stone;
        for (int row = -1; row <= 1; row++)
            AddBox(new Vector3(length, 0.12f, 0.1f), new Vector3(0f, row * height * 0.36f, 0.26f));
        foreach (float x in new[] { -0.4f, 0.4f })
            AddBox(new Vector3(0.25f, height + legs, 0.25f), new Vector3(x * length, -legs * 0.5f, 0.4f));

        void AddBox(Vector3 size, Vector3 centre) => solid.Add(Shapes.Box(size.X, size.Y, size.Z), place * Matrix4x4.Translate(centre));
    }

    /// <summary>Returns how much a board must be raised so that the ground doesn't hide it.</summary>
    private float RiseAlong(Vector3 foot, Vector3 half)
    {
        float rise = 0f;
        for (float share = -1f; share <= 1f; share += 0.25f)
            rise = MathF.Max(rise, HeightAt(foot.X + half.X * share, foot.Z + half.Z * share) - foot.Y - 1f);
        return rise;
    }

    /// <summary>Adds adverts to the barriers of straights.</summary>
    private void AddAdverts()
    {
        int shown = 0;
        int every = _sides.Steps(27f);
        int reach = _sides.Steps(5f);
        for (int i = every; i < _road.Count; i += every)
        {
            for (int side = -1; side <= 1; side += 2)
            {
                if (
                    MathF.Abs(_road[i].Curvature) > 0.003f
                    || ReferenceEquals(_barriers.KindAt(i, side), TrackSurface.Tyres)
                    || (i / every + side) % 3 == 0
                )
                    continue;
                // Where the barrier isn't parallel to the road, it would hide one end of the advert.
                if (MathF.Abs(_sides.Barrier(i + reach, side) - _sides.Barrier(i - reach, side)) > 0.3f)
                    continue;
                string text = _signs.Advert(shown++);
                Vector3 foot = _sides.Ground(i, side, _sides.Barrier(i, side) - Signs.Gap);
                Vector3 right = _road[i].Right;
                var turn = Quaternion.LookRotation(new Vector3(right.X, 0f, right.Z) * side);
                _signs.Add(ExtrasAt(i).Written, text, Matrix4x4.Compose(foot + Vector3.Up * 0.55f, turn, Vector3.One), 0.95f);
            }
        }
    }

    private void AddBridge(int number)
    {
        Extras extras = ExtrasAt(number);
        RoadPoint point = _road[number];
        AddPassingSound(number, 0f, 6f);
        Matrix4x4 place = _sides.Place(number, 1, -point.HalfWidth);
        float left = -point.HalfWidth - _sides.Barrier(number, -1) - 2.5f;
        float right = point.HalfWidth + _sides.Barrier(number, 1) + 2.5f;
        float middle = (left + right) * 0.5f;
        extras.Solid.Color = Palette.Signal;
        Box(right - left + 6f, 1.5f, 3.4f, middle, 7f);
        extras.Solid.Color = Palette.Paper;
        Box(right - left + 6.4f, 0.2f, 3.8f, middle, 7.9f);
        var random = new Random(number);
        for (int i = 0; i < 12; i++)
        {
            extras.Crowd.Color = _cloths[random.Next(_cloths.Length)];
            Stand.AddStanding(
                extras.Crowd,
                place
                    * Matrix4x4.Compose(new Vector3(middle + (i - 5.5f) * 1.5f, 7.6f, -0.9f), Quaternion.Euler(0f, -90f, 0f), Vector3.One),
                random
            );
        }
        foreach (float x in new[] { left, right })
        {
            Box(1.1f, 11f, 2.4f, x, 1.2f);
            Box(1.1f, 11f, 2.4f, x + MathF.Sign(x) * 2.6f, 1.2f);
        }
        for (int face = -1; face <= 1; face += 2)
        {
            var turn = Quaternion.Euler(0f, face < 0 ? 0f : 180f, 0f);
            _signs.Add(
                extras.Written,
                _signs.CircuitName,
                place * Matrix4x4.Compose(new Vector3(0f, 7f, face * (1.7f + Signs.Gap)), turn, Vector3.One),
                1.3f
            );
        }

        void Box(float width, float height, float depth, float x, float y) =>
            extras.Solid.Add(Shapes.Box(width, height, depth, 0.06f), place * Matrix4x4.Translate(new Vector3(x, y, 0f)));
    }

    private bool IsOccupied(float x, float z, float room)
    {
        const float narrow = 3.2f;
        foreach (Vector3 place in _occupied)
            if ((place.X - x) * (place.X - x) + (place.Z - z) * (place.Z - z) < room * room)
                return true;
        room = MathF.Min(room, narrow);
        foreach (Vector3 place in _narrow)
            if ((place.X - x) * (place.X - x) + (place.Z - z) * (place.Z - z) < room * room)
                return true;
        return false;
    }

    /// <summary>Returns the height of the roadside near the barriers, and of the land beyond.</summary>
    private float HeightAt(float x, float z)
    {
        float outside = _land.Outside(x, z, out int nearest, out _);
        if (outside >= Roadside.BehindBarrier)
            return _land.HeightAt(x, z);
        RoadPoint point = _road[nearest];
        int side = (x - point.Position.X) * point.Right.X + (z - point.Position.Z) * point.Right.Z >= 0f ? 1 : -1;
        return _ground.HeightBehind(nearest, side, _sides.Barrier(nearest, side) + outside);
    }

    private Mesh Balloons()
    {
        var mesh = new MeshBuilder();
        Color[] cloths = [Palette.Signal, Palette.Paper, Palette.Sun, Palette.Paper, Palette.Sea, Palette.Paper];
        Vector2[] profile =
        [
            new(0.9f, 0f),
            new(2.6f, 2.2f),
            new(5.4f, 6.5f),
            new(6.6f, 10.5f),
            new(6.1f, 14f),
            new(4.2f, 16.8f),
            new(0.02f, 18.2f),
        ];
        for (int i = 0; i < _decor.Balloons; i++)
        {
            RoadPoint over = _road.At(_road.Length * (0.12f + i * 0.29f));
            Vector3 at = over.Beside((i % 2 == 0 ? 1f : -1f) * (170f + i * 40f)) + Vector3.Up * (75f + i * 28f);
            const int around = 12;
            for (int part = 0; part < around; part++)
            {
                mesh.Color = cloths[(part / 2 % 2 + i * 2) % cloths.Length];
                for (int j = 0; j + 1 < profile.Length; j++)
                    mesh.Quad(At(part, profile[j]), At(part, profile[j + 1]), At(part + 1, profile[j + 1]), At(part + 1, profile[j]));
            }
            mesh.Color = Color.FromHex(0x8A5A36);
            mesh.Add(Shapes.Box(1.6f, 1.3f, 1.6f, 0.1f), Matrix4x4.Translate(at + Vector3.Down * 3.2f));

            Vector3 At(int part, Vector2 point)
            {
                (float sin, float cos) = MathF.SinCos(MathF.Tau * part / around);
                return at + new Vector3(cos * point.X, point.Y, sin * point.X);
            }
        }
        return mesh.Build("Balloons");
    }
}
