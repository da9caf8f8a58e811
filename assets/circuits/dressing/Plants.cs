namespace Zorvik.Assets.Circuits;

/// <summary>Builds low-poly trees, bushes and rocks.</summary>
internal sealed class Plants(Landscape landscape)
{
    /// <summary>In metres from the road. Beyond this, some trees have simpler crowns.</summary>
    public const float Far = 45f;

    private static readonly Color _bark = Color.FromHex(0x7A5A44), _fir = Color.FromHex(0x3F7F55), _dark = Color.FromHex(0x2F6B47);

    public void Add(MeshBuilder mesh, Plant plant, Vector3 foot, Random random, bool isFar = false)
    {
        float size = SizeOf(plant, random);
        AddShape(mesh, plant, Matrix4x4.Compose(foot, Quaternion.Euler(0f, random.Next(360), 0f),
            new Vector3(size, size * (0.9f + random.NextSingle() * 0.3f), size)), random, isFar);
    }

    /// <summary>Returns a random scale, so that plants of one kind differ in size.</summary>
    public static float SizeOf(Plant plant, Random random) => (0.8f + random.NextSingle() * 0.7f) * plant switch
    {
        Plant.Bush or Plant.Boulder => 1.2f,
        Plant.Crag or Plant.Palm => 1.35f,
        _ => 1.7f,
    };

    /// <summary>Returns the radius of a plant's shade, in metres.</summary>
    public static float GetShadeRadius(Plant plant) => plant switch
    {
        Plant.Cypress => 1.9f,
        Plant.Bush => 1.8f,
        Plant.Boulder => 2.2f,
        Plant.Pine => 4.2f,
        Plant.Acacia => 4.8f,
        Plant.Crag => 4.5f,
        _ => 3.5f,
    };

    public void AddShape(MeshBuilder mesh, Plant plant, in Matrix4x4 place, Random random, bool isFar)
    {
        mesh.Color = _bark;
        switch (plant)
        {
            case Plant.Fir: AddFir(mesh, place, random); break;
            case Plant.Leafy: AddLeafy(mesh, place, random, isFar); break;
            case Plant.Cypress: AddCypress(mesh, place, random); break;
            case Plant.Palm: AddPalm(mesh, place, random); break;
            case Plant.Pine:
                AddUmbrella(mesh, place, random, Color.Lerp(_dark, landscape.Leaf, 0.45f), high: 5.6f, wide: 2.5f, isFar ? 1 : 3);
                break;
            case Plant.Acacia: AddUmbrella(mesh, place, random, landscape.Leaf, high: 4.6f, wide: 3.4f, isFar ? 1 : 2); break;
            case Plant.Boulder: AddBoulder(mesh, place, random); break;
            case Plant.Crag: AddCrag(mesh, place, random); break;
            default: AddBush(mesh, place, random); break;
        }
    }

    private void AddFir(MeshBuilder mesh, in Matrix4x4 place, Random random)
    {
        mesh.Add(Shapes.Cylinder(0.24f, 1.6f, 5, 0.2f, smooth: false), place * At(0f, 0.6f, 0f));
        Color leaf = Color.Lerp(_fir, landscape.Leaf, random.NextSingle() * 0.5f);
        for (int i = 0; i < 3; i++)
        {
            mesh.Color = Color.Lerp(leaf, Color.White, i * 0.05f);
            mesh.Add(Shapes.Cylinder(2.1f - i * 0.5f, 2.9f, 7, 0.05f, smooth: false), place * At(0f, 2.6f + i * 1.65f, 0f));
        }
    }

    private void AddLeafy(MeshBuilder mesh, in Matrix4x4 place, Random random, bool isFar)
    {
        mesh.Add(Shapes.Cylinder(0.22f, 2.6f, 5, 0.16f, smooth: false), place * At(0f, 1.1f, 0f));
        Color crown = Color.Lerp(landscape.Leaf, random.NextSingle() < 0.15f ? Palette.Sun : landscape.Grass, random.NextSingle() * 0.55f);
        for (int i = 0; i < 3; i++)
        {
            mesh.Color = Color.Lerp(crown, Color.White, i * 0.04f);
            Vector3 at = new((i - 1) * 0.85f, 3.3f + i * 0.75f, (random.NextSingle() - 0.5f) * 1.4f);
            mesh.Add(Shapes.Sphere(1.75f - i * 0.25f, isFar ? 5 : 7, isFar ? 3 : 4), place * Matrix4x4.Compose(at,
                Quaternion.Euler(random.Next(40), random.Next(360), 0f), Vector3.One));
        }
    }

    private void AddBush(MeshBuilder mesh, in Matrix4x4 place, Random random)
    {
        mesh.Color = Color.Lerp(landscape.Leaf, landscape.Grass, random.NextSingle());
        mesh.Add(Shapes.Sphere(1f, 6, 3), place * Matrix4x4.Compose(Vector3.Up * 0.35f, Quaternion.Identity, new Vector3(1.2f, 0.8f, 1f)));
    }

    private static void AddCypress(MeshBuilder mesh, in Matrix4x4 place, Random random)
    {
        mesh.Add(Shapes.Cylinder(0.16f, 1.2f, 5, smooth: false), place * At(0f, 0.4f, 0f));
        mesh.Color = Color.Lerp(_dark, _fir, random.NextSingle());
        mesh.Add(Shapes.Cylinder(0.75f, 1.6f, 7, 1f, smooth: false), place * At(0f, 1.6f, 0f));
        mesh.Add(Shapes.Cylinder(1f, 6.4f, 7, 0.05f, smooth: false), place * At(0f, 5.6f, 0f));
    }

    private static void AddPalm(MeshBuilder mesh, in Matrix4x4 place, Random random)
    {
        const int leaves = 8;
        float lean = (random.NextSingle() - 0.5f) * 9f;
        Matrix4x4 stem = place * Matrix4x4.Compose(Vector3.Zero, Quaternion.Euler(lean, 0f, 0f), Vector3.One);
        mesh.Color = Color.FromHex(0x9A7B58);
        mesh.Add(Shapes.Cylinder(0.3f, 7f, 6, 0.17f, smooth: false), stem * At(0f, 3.2f, 0f));
        for (int i = 0; i < leaves; i++)
        {
            mesh.Color = Color.Lerp(Color.FromHex(0x4E8F3D), Color.FromHex(0x7FB04E), i % 3 * 0.4f);
            Matrix4x4 leaf = stem * Matrix4x4.Compose(new Vector3(0f, 6.7f, 0f), Quaternion.Euler(0f, i * 360f / leaves + 9f, 0f),
                Vector3.One);
            // The leaf rises a little and then hangs down, folded along its rib.
            Vector3[] rib = [new(0f, 0f, 0.1f), new(0f, 0.55f, 1.4f), new(0f, 0.1f, 2.7f), new(0f, -1.1f, 3.6f)];
            float[] half = [0.12f, 0.5f, 0.42f, 0.03f];
            for (int part = 0; part + 1 < rib.Length; part++)
                for (int side = -1; side <= 1; side += 2)
                {
                    Vector3 near = rib[part] + new Vector3(side * half[part], -0.18f, 0f);
                    Vector3 far = rib[part + 1] + new Vector3(side * half[part + 1], -0.18f, 0f);
                    Vector3 a = leaf.MultiplyPoint3x4(rib[part]), b = leaf.MultiplyPoint3x4(rib[part + 1]);
                    (near, far) = (leaf.MultiplyPoint3x4(near), leaf.MultiplyPoint3x4(far));
                    mesh.Quad(a, b, far, near, reverse: side < 0).Quad(a, b, far, near, reverse: side > 0);
                }
        }
    }

    /// <summary>Adds a bare stem under a flat crown.</summary>
    private static void AddUmbrella(MeshBuilder mesh, in Matrix4x4 place, Random random, Color leaf, float high, float wide, int crowns)
    {
        mesh.Add(Shapes.Cylinder(0.26f, high, 5, 0.16f, smooth: false),
            place * Matrix4x4.Compose(new Vector3(0f, high * 0.5f - 0.3f, 0f), Quaternion.Euler(4f, 0f, 3f), Vector3.One));
        for (int i = 0; i < crowns; i++)
        {
            mesh.Color = Color.Lerp(leaf, Color.White, random.NextSingle() * 0.1f);
            Vector3 at = new((i - (crowns - 1) * 0.5f) * wide * 0.55f, high + i % 2 * 0.45f, (random.NextSingle() - 0.5f) * wide * 0.5f);
            mesh.Add(Shapes.Sphere(wide, 8, 4), place * Matrix4x4.Compose(at, Quaternion.Identity, new Vector3(1f, 0.32f, 1f)));
        }
    }

    private void AddBoulder(MeshBuilder mesh, in Matrix4x4 place, Random random)
    {
        mesh.Color = Color.Lerp(landscape.Rock, Palette.Stone, random.NextSingle() * 0.6f);
        mesh.Add(Shapes.Cylinder(1.5f, 1.3f, 6, 0.9f, smooth: false),
            place * Matrix4x4.Compose(Vector3.Up * 0.3f, Quaternion.Euler(random.Next(30), 0f, random.Next(20)),
                new Vector3(1f, 1f, 0.7f)));
    }

    /// <summary>Adds a few tall stones that lean against each other.</summary>
    private void AddCrag(MeshBuilder mesh, in Matrix4x4 place, Random random)
    {
        for (int i = 0; i < 4; i++)
        {
            mesh.Color = Color.Lerp(landscape.Rock, i % 2 == 0 ? Palette.Night : Palette.Stone, random.NextSingle() * 0.3f);
            float high = 3f + random.NextSingle() * 5f, wide = 1.1f + random.NextSingle() * 0.9f;
            var at = new Vector3((i - 1.5f) * 1.5f, high * 0.38f - 0.4f, (random.NextSingle() - 0.5f) * 2f);
            mesh.Add(Shapes.Cylinder(wide, high, 5, wide * 0.35f, smooth: false), place * Matrix4x4.Compose(at,
                Quaternion.Euler(random.Next(-14, 15), random.Next(360), (1.5f - i) * 9f), Vector3.One));
        }
    }

    private static Matrix4x4 At(float x, float y, float z) => Matrix4x4.Translate(new Vector3(x, y, z));
}
