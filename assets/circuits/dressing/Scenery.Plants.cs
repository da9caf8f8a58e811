using Zorvik.Kivo.Circuits;

namespace Zorvik.Assets.Circuits;

/// <summary>Adds the plants near the road: woods with single trees between them, and undergrowth along the barriers.</summary>
internal sealed partial class Scenery
{
    private readonly CornerSight _sight;

    private void AddPlants()
    {
        _occupied.AddRange(_banners);
        var random = new Random(8);
        int planted = 0;
        for (int tries = 0; planted < _design.Landscape.Trees && tries < _design.Landscape.Trees * 20; tries++)
        {
            (float x, float z, float away) = tries % 2 == 0 ? PlaceAtEdge(random) : PlaceAround(random);
            float wood = Noise.Cloudy(x / 70f + 9f, z / 70f + 9f, 3, seed: 21);
            if (random.NextSingle() > Maths.SmoothStep(0f, 1f, (wood - 0.4f) * 4.5f) + 0.04f)
                continue;
            Plant plant = ChoosePlant(_design.Landscape.Plants, x, z, random);
            if (!_land.IsFree(x, z, away: 1.5f + Plants.GetShadeRadius(plant), out int nearest) || IsOccupied(x, z, room: 9f))
                continue;
            if (AddPlant(nearest, plant, new Vector3(x, HeightAt(x, z) - 0.15f, z), random, away > Plants.Far))
                planted++;
        }
    }

    /// <summary>Chooses a kind of plant. Neighbours are often of the same kind, so that they form groups.</summary>
    private static Plant ChoosePlant(Plant[] kinds, float x, float z, Random random)
    {
        const float mixed = 0.35f;
        int group = (int)(Noise.Cloudy(x / 60f + 13f, z / 60f + 13f, 2, seed: 33) * 29f);
        return kinds[(random.NextSingle() < mixed ? random.Next(kinds.Length) : group) % kinds.Length];
    }

    /// <summary>Adds low plants behind the barriers: a dense row at their foot, and a loose one further up.</summary>
    private void AddUndergrowth()
    {
        const float spacing = 1.2f;
        const float gaps = 0.26f;
        const float nearest = 2.5f;
        Plant[] kinds = _design.Landscape.Undergrowth;
        if (kinds.Length == 0)
            return;
        var random = new Random(51);
        for (int side = -1; side <= 1; side += 2)
        {
            for (float distance = 0f; distance < _road.Length; distance += spacing)
            {
                int number = _road.IndexAt(distance);
                bool isNear = random.NextSingle() < 0.6f;
                float behind = isNear ? nearest + random.NextSingle() * 0.6f : 3.4f + random.NextSingle() * 4.5f;
                Vector3 foot = _sides.Ground(number, side, _sides.Barrier(number, side) + behind);
                if (Noise.Cloudy(foot.X / 19f + 7f, foot.Z / 19f + 7f, 2, seed: 52) < gaps || NeedsFence(number, side))
                    continue;
                Plant plant = ChoosePlant(kinds, foot.X * 3f, foot.Z * 3f, random);
                foot.Y = HeightAt(foot.X, foot.Z) - 0.08f;
                if (
                    _land.Outside(foot.X, foot.Z, out int beside, out float free) < nearest - 0.1f
                    || free > 0.02f
                    || _land.WaterAt(foot.X, foot.Z) > 0f
                    || IsOccupied(foot.X, foot.Z, room: 5f)
                    || _decor.HouseRows.Any(row => row.Side == side && distance > row.From - 2f && distance < row.To + 2f)
                )
                    continue;
                AddPlant(beside, plant, foot, random, isFar: false);
            }
        }
    }

    /// <summary>Returns a place close behind the barriers, so that the road runs along a wood.</summary>
    private (float X, float Z, float Away) PlaceAtEdge(Random random)
    {
        int number = random.Next(_road.Count);
        int side = random.Next(2) * 2 - 1;
        float away = 3.5f + random.NextSingle() * random.NextSingle() * 34f;
        Vector3 place = _sides.Ground(number, side, _sides.Barrier(number, side) + away);
        return (place.X, place.Z, away);
    }

    private (float X, float Z, float Away) PlaceAround(Random random)
    {
        RoadPoint near = _road[random.Next(_road.Count)];
        float away = 16f + MathF.Pow(random.NextSingle(), 2f) * 270f;
        (float sin, float cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
        return (near.Position.X + sin * away, near.Position.Z + cos * away, away);
    }

    /// <summary>
    /// Adds a plant with soft shade around its foot. This shade is visible from further away than the sun's shadows. Returns false if the plant would
    /// hide the exit of a corner or reach through the barrier.
    /// </summary>
    private bool AddPlant(int number, Plant kind, Vector3 foot, Random random, bool isFar)
    {
        const float lift = 0.1f;
        KivoInstance plant = _plants.Place(kind, foot, random, isFar);
        float reach = Plants.GetShadeRadius(kind) * plant.Scale.X;
        Bounds shape = plant.Renderer!.GetComponent<MeshFilter>()!.SharedMesh!.Bounds;
        if (!_sight.IsFree(foot, reach, shape.Max.Y * plant.Scale.Y))
            return false;
        if ((kind is Plant.Boulder or Plant.Crag) && !TryEmbedRock(plant, shape))
            return false;
        _track.KivoBlocks[_road.Wrap(number) / TrunkPoints].Instances.Add(plant);
        if (Plants.IsLow(kind))
            return true;
        if (IsBeside(number, foot, out int side))
            AddPassingSoundBehindBarrier(number, side, behind: 4f);
        ExtrasAt(number).Shade.Quad(Corner(-reach, -reach), Corner(-reach, reach), Corner(reach, reach), Corner(reach, -reach));
        return true;

        Vector3 Corner(float x, float z) => new(foot.X + x, HeightAt(foot.X + x, foot.Z + z) + lift, foot.Z + z);
    }

    /// <summary>Lowers a rock on a slope, so that its foot doesn't hang in the air. Returns false if it would reach through the barrier.</summary>
    private bool TryEmbedRock(KivoInstance rock, in Bounds shape)
    {
        // Rocks reach about this far below their origin.
        const float buried = 0.7f;
        Vector3 at = rock.Position;
        Vector3 reach = Vector3.Max(shape.Max, -shape.Min) * rock.Scale.X;
        float radius = MathF.Max(reach.X, reach.Z);
        float foot = radius * 0.7f;
        float height = at.Y;
        if (_land.Outside(at.X, at.Z, out _, out _) < radius)
            return false;
        foreach ((float x, float z) in new[] { (-foot, 0f), (foot, 0f), (0f, -foot), (0f, foot) })
            height = MathF.Min(height, HeightAt(at.X + x, at.Z + z) + buried);
        rock.Position.Y = MathF.Round(height, 2);
        return true;
    }
}
