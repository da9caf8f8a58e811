using Map;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Graphics;

namespace Zorvik.Assets.WorldMap;

/// <summary>A bank of clouds over each part of the map, and two beyond its edge.</summary>
internal static class MapSky
{
    private const int Puffs = 46;
    private const float Height = 7.5f, Reach = 46f;

    public static MapClouds Add(SceneObject level, IReadOnlyList<Zone> zones, MapParameters parameters)
    {
        SceneObject sky = level.Child("Clouds");
        MapClouds clouds = sky.Has<MapClouds>();
        clouds._mapParameters = parameters;
        foreach (Zone zone in zones)
            clouds._clouds.Add(MakeBank(sky, $"Cloud {zone.ZoneId}", zone.Position, Reach, zone.ZoneId));
        clouds._borderCloudLimit = MakeBank(sky, "Edge", new Vector3(-120f, 0f, 95f), 34f, seed: 40);
        clouds._borderCloudMask = MakeBank(sky, "Far edge", new Vector3(118f, 0f, 100f), 34f, seed: 41);
        return clouds;
    }

    /// <summary>Solid in its middle, and thin at its rim.</summary>
    private static SceneObject MakeBank(SceneObject sky, string name, Vector3 place, float reach, int seed)
    {
        var luck = new Random(seed);
        var bank = new MeshBuilder();
        Mesh puff = Shapes.Sphere(1f, 12, 7);
        for (int i = 0; i < Puffs; i++)
        {
            // Even over the disc, and lower towards its rim.
            float out_ = MathF.Sqrt((i + 0.5f) / Puffs), angle = i * 2.39996f, size = Maths.Lerp(11f, 6.5f, out_) * (0.85f + luck.NextSingle() * 0.35f);
            bank.Part = out_ > 0.86f ? 1 : 0;
            bank.Color = Color.Lerp(Color.White, Color.FromHex(0xD5DEEE), out_ * 0.6f).WithAlpha(out_ > 0.86f ? 0.86f : 1f);
            bank.Add(puff, Matrix4x4.Compose(new Vector3(MathF.Sin(angle) * reach * out_, luck.NextSingle() * 2f, MathF.Cos(angle) * reach * out_), Quaternion.Identity,
                new Vector3(size, size * 0.42f, size)));
        }
        return sky.Child(name, place with { Y = Height }).Shows(bank.Build(name),
            new Material(Shader.Find(GameShaders.CloudOpaque)!) { Name = "Cloud" }, new Material(Shader.Find(GameShaders.CloudAlpha)!) { Name = "Rim of a cloud" }).Off();
    }
}
