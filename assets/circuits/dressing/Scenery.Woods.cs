using Zorvik.Kivo.Circuits;
using Zorvik.TrackCommon;

namespace Zorvik.Assets.Circuits;

/// <summary>Woods on the hills: flat pictures, single trees where one sees them well and groves further away.</summary>
internal sealed partial class Scenery
{
    // Metres from the road's own ground.
    private const float FirstWood = 55f, FirstGrove = 190f, LastWood = 1150f;

    /// <summary>How far apart trees stand, and groves.</summary>
    private const float TreeSpacing = 9f, GroveSpacing = 21f;

    private static readonly Plant[] _tall = [Plant.Fir, Plant.Leafy, Plant.Cypress, Plant.Palm, Plant.Pine, Plant.Acacia];

    private void AddWoods()
    {
        Plant[] kinds = _design.Landscape.WoodPlants ?? [.. _design.Landscape.Plants.Where(_tall.Contains)];
        if (kinds.Length == 0) return;
        KivoTrack track = _root.GetComponent<KivoTrackComponent>()!.Instance!;
        track.KivoBlocks.AddRange(track.Blocks.Select(static _ => new KivoBlock()));
        var pictures = new TreePictures(_design.Landscape, kinds, _root);
        var random = new Random(19);
        AddWoods(track, pictures.Single, FirstWood, FirstGrove, TreeSpacing, sunk: 0.2f, random);
        AddWoods(track, pictures.Grove, FirstGrove, LastWood, GroveSpacing, sunk: 0.8f, random);

        BillboardsStats stats = _root.Has<Zorvik.Graphics.Billboard.BillboardTrackManager>().BillboardStats;
        for (int i = 0; i < track.KivoBlocks.Count; i++)
        {
            int count = track.KivoBlocks[i].Billboards.Count;
            if (count > 0) stats.Add(i, count, count * 4, count * 6);
        }
    }

    private void AddWoods(KivoTrack track, BillboardMeshContainer[] pictures, float from, float to, float spacing, float sunk, Random random)
    {
        Bounds around = new(_road[0].Position, Vector3.Zero);
        for (int i = 0; i < _road.Count; i++) around.Encapsulate(_road[i].Position);
        for (float left = around.Min.X - to; left < around.Max.X + to; left += spacing)
            for (float near = around.Min.Z - to; near < around.Max.Z + to; near += spacing)
            {
                float x = left + random.NextSingle() * spacing, z = near + random.NextSingle() * spacing, chance = random.NextSingle();
                if (_design.Landscape.WoodAt(x, z) <= chance) continue;
                float outside = _land.Outside(x, z, out int nearest, out _);
                if (outside < from || outside >= to || !_land.IsFree(x, z, from, out _) || IsTaken(x, z, room: 15f)) continue;
                float size = 0.8f + random.NextSingle() * 0.5f;
                Matrix4x4 place = Matrix4x4.Compose(new Vector3(x, _land.HeightAt(x, z) - sunk, z), Quaternion.Identity, Vector3.One * size);
                track.KivoBlocks[nearest / TrunkPoints].Billboards.Add(
                    new KivoBillboard { Container = pictures[random.Next(pictures.Length)], LocalToWorld = place });
            }
    }
}
