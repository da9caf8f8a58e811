using Map;
using Zorvik.Assets.Catalogs;
using Zorvik.Graphics;

namespace Zorvik.Assets.WorldMap;

/// <summary>A bank of clouds over each part of the map, and two beyond its edge.</summary>
internal static class MapSky
{
    private const float Height = 7.5f;

    /// <summary>A cloud has one dome for this many square metres. The domes overlap.</summary>
    private const float PuffRoom = 84f;

    private const float Cell = 1.8f;
    private const float Spread = 1.2f;

    public static MapClouds Add(SceneObject level, MapParameters parameters)
    {
        SceneObject sky = level.Child("Clouds");
        MapClouds clouds = sky.GetOrAdd<MapClouds>();
        clouds._mapParameters = parameters;
        foreach (MapRecords.Region region in MapRecords.Regions)
            clouds._clouds.Add(MakeBank(sky, $"Cloud {region.ZoneId}", region.Middle, region.Wide, region.Deep, region.ZoneId));
        clouds._borderCloudLimit = MakeBank(sky, "Edge", new Vector3(-176f, 0f, 122f), 40f, 26f, seed: 40);
        clouds._borderCloudMask = MakeBank(sky, "Far edge", new Vector3(176f, 0f, 126f), 40f, 26f, seed: 41);
        return clouds;
    }

    /// <summary>Creates a sheet of soft domes, which is opaque except for its rim.</summary>
    private static SceneObject MakeBank(SceneObject sky, string name, Vector3 place, float wide, float deep, int seed)
    {
        var luck = new Random(seed);
        int puffs = (int)(MathF.PI * wide * deep / PuffRoom);
        (float X, float Z, float Reach)[] domes =
        [
            .. Enumerable
                .Range(0, puffs)
                .Select(i =>
                {
                    // Evenly distributed over the whole bank.
                    float out_ = MathF.Sqrt((i + 0.5f) / puffs);
                    float angle = i * 2.39996f;
                    return (
                        MathF.Sin(angle) * wide * out_ + luck.NextSingle() * 6f - 3f,
                        MathF.Cos(angle) * deep * out_ + luck.NextSingle() * 6f - 3f,
                        7f + luck.NextSingle() * 6f
                    );
                }),
        ];
        var bank = new MeshBuilder();
        int columns = (int)(wide * 2f * Spread / Cell) + 1;
        int rows = (int)(deep * 2f * Spread / Cell) + 1;
        var alphas = new float[columns, rows];
        for (int i = 0; i < columns; i++)
        {
            for (int j = 0; j < rows; j++)
            {
                float x = (i - columns * 0.5f) * Cell;
                float z = (j - rows * 0.5f) * Cell;
                float height = HeightAt(x, z);
                float ragged = Noise.Cloudy((x + place.X) / 13f + 80f, (z + place.Z) / 13f + 80f, 3, seed) - 0.5f;
                alphas[i, j] = Maths.SmoothStep(0f, 1f, (1.04f - new Vector2(x / wide, z / deep).Length + ragged * 0.34f) * 6f);
                // Darker between two domes.
                bank.Color = (Color.White * Maths.Lerp(0.8f, 1f, Maths.Clamp01(height / 6f))).WithAlpha(alphas[i, j]);
                bank.Add(
                    new Vector3(x, height, z),
                    new Vector3(HeightAt(x - 1f, z) - HeightAt(x + 1f, z), 2f, HeightAt(x, z - 1f) - HeightAt(x, z + 1f)).Normalized,
                    default
                );
            }
        }
        for (int i = 0; i + 1 < columns; i++)
        {
            for (int j = 0; j + 1 < rows; j++)
            {
                float thickest = MathF.Max(MathF.Max(alphas[i, j], alphas[i + 1, j]), MathF.Max(alphas[i, j + 1], alphas[i + 1, j + 1]));
                float thinnest = MathF.Min(MathF.Min(alphas[i, j], alphas[i + 1, j]), MathF.Min(alphas[i, j + 1], alphas[i + 1, j + 1]));
                if (thickest <= 0f)
                    continue;
                bank.Part = thinnest < 1f ? 1 : 0;
                int a = i * rows + j;
                int d = a + rows;
                bank.Face(a, a + 1, d + 1).Face(a, d + 1, d);
            }
        }
        return sky.Child(name, place with { Y = Height })
            .WithMesh(
                bank.Build(name),
                new Material(Shader.Find(GameShaders.CloudOpaque)!) { Name = "Cloud" },
                new Material(Shader.Find(GameShaders.CloudAlpha)!) { Name = "Rim of a cloud" }
            )
            .Deactivate();

        float HeightAt(float x, float z)
        {
            float sum = 0f;
            foreach ((float middleX, float middleZ, float reach) in domes)
            {
                float round = 1f - ((x - middleX) * (x - middleX) + (z - middleZ) * (z - middleZ)) / (reach * reach);
                if (round <= 0f)
                    continue;
                float dome = MathF.Sqrt(round) * reach * 0.75f;
                sum += dome * dome * dome * dome;
            }
            return MathF.Sqrt(MathF.Sqrt(sum));
        }
    }
}
