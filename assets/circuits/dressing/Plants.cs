namespace Zorvik.Assets.Circuits;

/// <summary>Trees and bushes of a few flat-sided forms.</summary>
internal static class Plants
{
    private static readonly Color _bark = Color.FromHex(0x7A5A44), _fir = Color.FromHex(0x3F7F55);

    public static void AddTree(MeshBuilder mesh, Vector3 foot, Random random)
    {
        float size = 0.8f + random.NextSingle() * 0.7f;
        Matrix4x4 place = Matrix4x4.Compose(foot, Quaternion.Euler(0f, random.Next(360), 0f), new Vector3(size,
            size * (0.9f + random.NextSingle() * 0.3f), size));
        mesh.Color = _bark;
        if (random.NextSingle() < 0.42f)
        {
            mesh.Add(Shapes.Cylinder(0.24f, 1.6f, 5, 0.2f, smooth: false), place * Matrix4x4.Translate(new Vector3(0f, 0.6f, 0f)));
            Color leaf = Color.Lerp(_fir, Palette.Leaf, random.NextSingle() * 0.5f);
            for (int i = 0; i < 3; i++)
            {
                mesh.Color = Color.Lerp(leaf, Color.White, i * 0.05f);
                mesh.Add(Shapes.Cylinder(2.1f - i * 0.5f, 2.9f, 7, 0.05f, smooth: false), place * Matrix4x4.Translate(new Vector3(0f, 2.6f
                    + i * 1.65f, 0f)));
            }
            return;
        }
        mesh.Add(Shapes.Cylinder(0.22f, 2.6f, 5, 0.16f, smooth: false), place * Matrix4x4.Translate(new Vector3(0f, 1.1f, 0f)));
        Color crown = Color.Lerp(Palette.Leaf, random.NextSingle() < 0.15f ? Palette.Sun : Palette.Grass, random.NextSingle() * 0.55f);
        for (int i = 0; i < 3; i++)
        {
            mesh.Color = Color.Lerp(crown, Color.White, i * 0.04f);
            Vector3 at = new((i - 1) * 0.85f, 3.3f + i * 0.75f, (random.NextSingle() - 0.5f) * 1.4f);
            mesh.Add(Shapes.Sphere(1.75f - i * 0.25f, 7, 4), place * Matrix4x4.Compose(at, Quaternion.Euler(random.Next(40),
                random.Next(360), 0f), Vector3.One));
        }
    }

    public static void AddBush(MeshBuilder mesh, Vector3 foot, Random random)
    {
        mesh.Color = Color.Lerp(Palette.Leaf, Palette.Grass, random.NextSingle());
        float size = 0.6f + random.NextSingle() * 0.9f;
        mesh.Add(Shapes.Sphere(size, 6, 3), Matrix4x4.Compose(foot + Vector3.Up * (size * 0.35f), Quaternion.Euler(0f, random.Next(360),
            0f), new Vector3(1.2f, 0.8f, 1f)));
    }
}
