using Zorvik.Kivo.Circuits;
using Zorvik.TrackCommon;

namespace Zorvik.Assets.Circuits;

/// <summary>Adds woods to the hills as billboards: single trees nearby, and groves further away.</summary>
internal sealed partial class Scenery
{
    // In metres behind the barriers.
    private const float FirstWood = 55f;
    private const float FirstGrove = 190f;
    private const float LastWood = 1150f;

    // The distances between trees, and between groves.
    private const float TreeSpacing = 9f;
    private const float GroveSpacing = 21f;

    private static readonly Plant[] _tall =
    [
        Plant.Fir,
        Plant.Leafy,
        Plant.Cypress,
        Plant.Palm,
        Plant.Pine,
        Plant.Acacia,
        Plant.Birch,
        Plant.Poplar,
    ];

    private void AddWoods()
    {
        Plant[] kinds = _design.Landscape.WoodPlants ?? [.. _design.Landscape.Plants.Where(_tall.Contains)];
        if (kinds.Length == 0)
            return;
        var pictures = new TreePictures(_design.Landscape, kinds, _root);
        var random = new Random(19);
        AssignToBlocks(
            _track,
            [
                .. WoodsBetween(FirstWood, FirstGrove, pictures.Single, TreeSpacing, sunk: 0.2f, random),
                .. WoodsBetween(FirstGrove, LastWood, pictures.Grove, GroveSpacing, sunk: 0.8f, random),
            ]
        );

        BillboardsStats stats = _root.GetOrAdd<Zorvik.Graphics.Billboard.BillboardTrackManager>().BillboardStats;
        for (int i = 0; i < _track.KivoBlocks.Count; i++)
        {
            int count = _track.KivoBlocks[i].Billboards.Count;
            if (count > 0)
                stats.Add(i, count, count * 4, count * 6);
        }
    }

    /// <summary>
    /// Assigns each tree to the nearest block with room. All blocks take as much memory as the fullest block, so they get similar numbers of trees.
    /// </summary>
    private static void AssignToBlocks(KivoTrack track, List<(int Block, KivoBillboard Tree)> woods)
    {
        const float unevenness = 1.3f;
        List<KivoBlock> blocks = track.KivoBlocks;
        int most = (int)(woods.Count * unevenness / blocks.Count) + 1;
        foreach ((int nearest, KivoBillboard tree) in woods)
        {
            int away = 0;
            while (At(away).Billboards.Count >= most)
                away = away > 0 ? -away : 1 - away;
            At(away).Billboards.Add(tree);

            KivoBlock At(int steps) => blocks[(nearest + steps + blocks.Count) % blocks.Count];
        }
    }

    private IEnumerable<(int Block, KivoBillboard Tree)> WoodsBetween(
        float from,
        float to,
        BillboardMeshContainer[] pictures,
        float spacing,
        float sunk,
        Random random
    )
    {
        Bounds around = new(_road[0].Position, Vector3.Zero);
        for (int i = 0; i < _road.Count; i++)
            around.Encapsulate(_road[i].Position);
        for (float left = around.Min.X - to; left < around.Max.X + to; left += spacing)
        {
            for (float near = around.Min.Z - to; near < around.Max.Z + to; near += spacing)
            {
                float x = left + random.NextSingle() * spacing;
                float z = near + random.NextSingle() * spacing;
                float chance = random.NextSingle();
                if (_design.Landscape.WoodAt(x, z) <= chance)
                    continue;
                float outside = _land.Outside(x, z, out int nearest, out _);
                if (outside < from || outside >= to || !_land.IsFree(x, z, from, out _) || IsOccupied(x, z, room: 15f))
                    continue;
                float size = 0.8f + random.NextSingle() * 0.5f;
                Matrix4x4 place = Matrix4x4.Compose(
                    new Vector3(x, _land.HeightAt(x, z) - sunk, z),
                    Quaternion.Identity,
                    Vector3.One * size
                );
                yield return (
                    nearest / TrunkPoints,
                    new KivoBillboard { Container = pictures[random.Next(pictures.Length)], LocalToWorld = place }
                );
            }
        }
    }
}
