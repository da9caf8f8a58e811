namespace Zorvik.Assets.Circuits;

/// <summary>Builds low-poly trees, bushes and rocks.</summary>
internal sealed class Plants(Landscape landscape)
{
    /// <summary>In metres from the road. Beyond this, some trees have simpler crowns.</summary>
    public const float Far = 45f;

    private static readonly Color _bark = Color.FromHex(0x7A5A44);
    private static readonly Color _fir = Color.FromHex(0x3F7F55);
    private static readonly Color _dark = Color.FromHex(0x2F6B47);

    public void Add(MeshBuilder mesh, Plant plant, Vector3 foot, Random random, bool isFar = false)
    {
        float size = SizeOf(plant, random);
        AddShape(
            mesh,
            plant,
            Matrix4x4.Compose(
                foot,
                Quaternion.Euler(0f, random.Next(360), 0f),
                new Vector3(size, size * (0.9f + random.NextSingle() * 0.3f), size)
            ),
            random,
            isFar
        );
    }

    /// <summary>Returns a random scale. Most trees are of medium height, with some young and some very tall ones between them.</summary>
    public static float SizeOf(Plant plant, Random random)
    {
        float size = random.NextSingle();
        return plant switch
        {
            _ when IsLow(plant) => 1.2f + size * 0.8f,
            Plant.Bush or Plant.Boulder => 1f + size * 0.8f,
            Plant.Crag or Plant.Palm or Plant.Cactus => 1.1f + size * 0.9f,
            _ => size < 0.2f ? 0.75f + size * 2f : 1.05f + size * size * 1.6f,
        };
    }

    /// <summary>Whether it is a kind of undergrowth.</summary>
    public static bool IsLow(Plant plant) => plant >= Plant.Shrub;

    /// <summary>Returns the radius of a plant's shade, in metres.</summary>
    public static float GetShadeRadius(Plant plant) =>
        plant switch
        {
            Plant.Cypress or Plant.Poplar or Plant.Cactus => 1.9f,
            Plant.Bush => 1.8f,
            Plant.Boulder => 2.2f,
            Plant.Birch => 2.6f,
            Plant.Pine => 4.2f,
            Plant.Acacia => 4.8f,
            Plant.Crag => 4.5f,
            _ when IsLow(plant) => 1.2f,
            _ => 3.5f,
        };

    public void AddShape(MeshBuilder mesh, Plant plant, in Matrix4x4 place, Random random, bool isFar)
    {
        mesh.Color = _bark;
        switch (plant)
        {
            case Plant.Fir:
                AddFir(mesh, place, random);
                break;
            case Plant.Leafy:
                AddLeafy(mesh, place, random, isFar);
                break;
            case Plant.Birch:
                AddBirch(mesh, place, random, isFar);
                break;
            case Plant.Poplar:
                AddPoplar(mesh, place, random);
                break;
            case Plant.Cypress:
                AddCypress(mesh, place, random);
                break;
            case Plant.Palm:
                AddPalm(mesh, place, random);
                break;
            case Plant.Pine:
                AddUmbrella(mesh, place, random, Color.Lerp(_dark, landscape.Leaf, 0.45f), high: 5.6f, wide: 2.3f, isFar);
                break;
            case Plant.Acacia:
                AddUmbrella(mesh, place, random, AnyCrown(random), high: 4.4f, wide: 2.9f, isFar);
                break;
            case Plant.Cactus:
                AddCactus(mesh, place, random);
                break;
            case Plant.Boulder:
                AddBoulder(mesh, place, random);
                break;
            case Plant.Crag:
                AddCrag(mesh, place, random);
                break;
            case Plant.Shrub:
                AddShrub(mesh, place, random);
                break;
            case Plant.Flowers:
                AddFlowers(mesh, place, random);
                break;
            case Plant.Reeds:
                AddBlades(mesh, place, random, 13, 0.75f, 1.5f, 0.07f, Color.Lerp(landscape.Leaf, Palette.Sun, 0.35f));
                break;
            case Plant.Fern:
                AddBlades(mesh, place, random, 11, 1f, 0.95f, 0.2f, Color.Lerp(landscape.Leaf, Palette.Leaf, 0.5f));
                break;
            case Plant.Agave:
                AddBlades(mesh, place, random, 12, 0.9f, 0.95f, 0.16f, Color.FromHex(0x6F9C84));
                break;
            default:
                AddBush(mesh, place, random);
                break;
        }
    }

    private Color AnyCrown(Random random)
    {
        Color[] crowns = landscape.Crowns;
        return crowns.Length == 0
            ? Color.Lerp(landscape.Leaf, landscape.Grass, random.NextSingle() * 0.6f)
            : crowns[random.Next(crowns.Length)];
    }

    /// <summary>Adds an uneven ball of leaves, which is dark below and bright above.</summary>
    private static void AddCrown(
        MeshBuilder mesh,
        in Matrix4x4 place,
        Vector3 at,
        Vector3 size,
        Color color,
        Random random,
        int around = 7,
        int up = 4
    )
    {
        Color low = color * new Color(0.62f, 0.7f, 0.8f);
        Color high = Color.Lerp(color, Color.FromHex(0xFFF3B0), 0.2f);
        float[] bumps = [.. Enumerable.Range(0, around * up).Select(_ => 0.9f + random.NextSingle() * 0.2f)];
        Matrix4x4 ball = place * Matrix4x4.Compose(at, Quaternion.Euler(0f, random.Next(360), 0f), size);
        int first = mesh.VertexCount;
        for (int row = 0; row <= up; row++)
        {
            for (int i = 0; i <= around; i++)
            {
                (float sinRow, float cosRow) = MathF.SinCos(MathF.PI * row / up);
                (float sin, float cos) = MathF.SinCos(MathF.Tau * i / around);
                var way = new Vector3(sinRow * cos, -cosRow, sinRow * sin);
                float bump = row == 0 || row == up ? 0.95f : bumps[row * around + i % around];
                mesh.Color = Color.Lerp(low, high, Maths.SmoothStep(0f, 1f, 0.5f - cosRow * 0.6f));
                mesh.Add(ball.MultiplyPoint3x4(way * bump), ball.MultiplyVector(way).Normalized, default);
                if (row == up || i == around)
                    continue;
                int here = first + row * (around + 1) + i;
                int above = here + around + 1;
                if (row + 1 < up)
                    mesh.Face(here, above, above + 1);
                if (row > 0)
                    mesh.Face(here, above + 1, here + 1);
            }
        }
    }

    private void AddFir(MeshBuilder mesh, in Matrix4x4 place, Random random)
    {
        mesh.Add(Shapes.Cylinder(0.24f, 1.6f, 5, 0.2f, smooth: false), place * At(0f, 0.6f, 0f));
        Color leaf = Color.Lerp(_fir, landscape.Leaf, random.NextSingle() * 0.5f);
        int tiers = random.Next(3, 5);
        float wide = 1.6f + random.NextSingle() * 0.6f;
        float rise = 4.6f / tiers;
        for (int i = 0; i < tiers; i++)
        {
            mesh.Color = Color.Lerp(leaf * new Color(0.82f, 0.88f, 0.95f), Color.Lerp(leaf, Color.White, 0.12f), i / (tiers - 1f));
            mesh.Add(
                Shapes.Cylinder(wide * (1f - i * 0.72f / tiers), rise * 1.85f, 7, 0.04f, smooth: false),
                place
                    * Matrix4x4.Compose(
                        new Vector3(0f, 1.2f + rise * (i + 0.9f), 0f),
                        Quaternion.Euler(random.Next(-4, 5), random.Next(360), random.Next(-4, 5)),
                        Vector3.One
                    )
            );
        }
    }

    /// <summary>Adds a broad tree whose crown has several parts.</summary>
    private void AddLeafy(MeshBuilder mesh, in Matrix4x4 place, Random random, bool isFar)
    {
        float stem = 2.1f + random.NextSingle() * 1.2f;
        float wide = 1.6f + random.NextSingle() * 0.5f;
        mesh.Add(Shapes.Cylinder(0.24f, stem + 0.8f, 5, 0.15f, smooth: false), place * At(0f, stem * 0.5f, 0f));
        Color crown = AnyCrown(random);
        int parts = isFar ? 3 : 6;
        for (int i = 0; i < parts; i++)
        {
            // The last part is on top, the others are around it.
            bool isTop = i == parts - 1;
            (float sin, float cos) = MathF.SinCos(i * 2.4f + random.NextSingle() * 0.6f);
            float share =
                isFar ? 0.85f
                : isTop ? 0.74f
                : 0.58f + random.NextSingle() * 0.18f;
            float size = wide * share;
            float away = isTop ? 0f : wide * 0.62f;
            var at = new Vector3(cos * away, stem + wide * (isTop ? 1.25f : 0.35f + 0.55f * random.NextSingle()), sin * away);
            AddCrown(
                mesh,
                place,
                at,
                new Vector3(size, size * 0.88f, size),
                Color.Lerp(crown, AnyCrown(random), 0.12f),
                random,
                isFar ? 5 : 7,
                isFar ? 3 : 4
            );
        }
    }

    private void AddBirch(MeshBuilder mesh, in Matrix4x4 place, Random random, bool isFar)
    {
        mesh.Color = Color.FromHex(0xE9E6DC);
        mesh.Add(
            Shapes.Cylinder(0.14f, 4.6f, 5, 0.08f, smooth: false),
            place * Matrix4x4.Compose(new Vector3(0f, 2f, 0f), Quaternion.Euler(random.Next(-4, 5), 0f, 0f), Vector3.One)
        );
        Color crown = Color.Lerp(AnyCrown(random), Color.FromHex(0xB7D058), 0.45f);
        AddCrown(mesh, place, new Vector3(0f, 4.3f, 0f), new Vector3(1.15f, 1.9f, 1.15f), crown, random, isFar ? 5 : 7, isFar ? 3 : 5);
        if (isFar)
            return;
        AddCrown(mesh, place, new Vector3(0.65f, 3.3f, 0.3f), new Vector3(0.85f, 1f, 0.85f), crown, random, 6, 3);
        AddCrown(mesh, place, new Vector3(-0.5f, 3.7f, -0.5f), new Vector3(0.8f, 1.1f, 0.8f), crown, random, 6, 3);
    }

    private void AddPoplar(MeshBuilder mesh, in Matrix4x4 place, Random random)
    {
        mesh.Add(Shapes.Cylinder(0.18f, 2f, 5, 0.14f, smooth: false), place * At(0f, 0.7f, 0f));
        Color crown = AnyCrown(random);
        AddCrown(mesh, place, new Vector3(0f, 3.5f, 0f), new Vector3(1.05f, 2.5f, 1.05f), crown, random, 7, 5);
        AddCrown(mesh, place, new Vector3(0.05f, 5f, 0f), new Vector3(0.86f, 3f, 0.86f), crown, random, 7, 5);
    }

    private void AddBush(MeshBuilder mesh, in Matrix4x4 place, Random random)
    {
        Color leaf = AnyCrown(random);
        AddCrown(mesh, place, new Vector3(0f, 0.4f, 0f), new Vector3(1.2f, 0.85f, 1f), leaf, random, 6, 3);
        AddCrown(mesh, place, new Vector3(0.8f, 0.2f, 0.3f), new Vector3(0.7f, 0.55f, 0.7f), leaf, random, 5, 3);
    }

    private void AddShrub(MeshBuilder mesh, in Matrix4x4 place, Random random)
    {
        Color leaf = Color.Lerp(AnyCrown(random), landscape.Leaf, 0.4f);
        for (int i = 0; i < 3; i++)
        {
            float size = 0.45f + random.NextSingle() * 0.25f;
            AddCrown(
                mesh,
                place,
                new Vector3((i - 1) * 0.5f, size * 0.85f, random.NextSingle() * 0.5f - 0.25f),
                new Vector3(size, size * 0.95f, size),
                leaf,
                random,
                5,
                3
            );
        }
    }

    /// <summary>Adds a low bush with blossoms on it.</summary>
    private void AddFlowers(MeshBuilder mesh, in Matrix4x4 place, Random random)
    {
        const int blossoms = 15;
        AddCrown(
            mesh,
            place,
            new Vector3(0f, 0.25f, 0f),
            new Vector3(1f, 0.7f, 0.8f),
            Color.Lerp(landscape.Leaf, landscape.Grass, random.NextSingle()),
            random,
            6,
            3
        );
        mesh.Color = landscape.Flowers[random.Next(landscape.Flowers.Length)];
        for (int i = 0; i < blossoms; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * 2.4f);
            float away = MathF.Sqrt((i + 0.5f) / blossoms);
            float size = 0.08f + random.NextSingle() * 0.04f;
            Vector3 top = new(cos * away * 0.95f, 1.08f - away * away * 0.6f, sin * away * 0.75f);
            Vector3 a = place.MultiplyPoint3x4(top + new Vector3(-size, 0f, -size));
            Vector3 b = place.MultiplyPoint3x4(top + new Vector3(-size, 0f, size));
            Vector3 c = place.MultiplyPoint3x4(top + new Vector3(size, 0f, 0f));
            Vector3 tip = place.MultiplyPoint3x4(top + Vector3.Up * (size * 1.3f));
            mesh.Triangle(a, tip, c).Triangle(b, tip, a).Triangle(c, tip, b);
        }
    }

    /// <summary>Adds blades that grow outwards from one root: grass, reeds or a fern.</summary>
    /// <param name="spread">How far the tips lean outwards, in metres.</param>
    private static void AddBlades(
        MeshBuilder mesh,
        in Matrix4x4 place,
        Random random,
        int count,
        float spread,
        float high,
        float half,
        Color leaf
    )
    {
        for (int i = 0; i < count; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * 2.4f + random.NextSingle() * 0.4f);
            float lean = spread * (0.3f + 0.7f * (i % 4) / 3f);
            float top = high * (1.1f - 0.45f * lean / spread) * (0.85f + random.NextSingle() * 0.3f);
            Vector3 way = new(cos, 0f, sin);
            Vector3 aside = new Vector3(-sin, 0f, cos) * half;
            Vector3 root = way * 0.12f;
            Vector3 bend = way * (lean * 0.4f) + Vector3.Up * (top * 0.7f);
            Vector3 a = place.MultiplyPoint3x4(root - aside);
            Vector3 b = place.MultiplyPoint3x4(root + aside);
            Vector3 c = place.MultiplyPoint3x4(bend + aside);
            Vector3 d = place.MultiplyPoint3x4(bend - aside);
            Vector3 tip = place.MultiplyPoint3x4(way * lean + Vector3.Up * top);
            mesh.Color = Color.Lerp(leaf * new Color(0.7f, 0.76f, 0.8f), leaf, random.NextSingle());
            mesh.Quad(a, d, c, b).Quad(a, d, c, b, reverse: true);
            mesh.Color = Color.Lerp(mesh.Color, Color.White, 0.14f);
            mesh.Triangle(d, tip, c).Triangle(c, tip, d);
        }
    }

    private static void AddCactus(MeshBuilder mesh, in Matrix4x4 place, Random random)
    {
        mesh.Color = Color.Lerp(Color.FromHex(0x4F8A55), Color.FromHex(0x6D9C4E), random.NextSingle());
        AddStem(mesh, place, 0f, 1.6f, 0.34f, 4.2f);
        for (int side = -1; side <= 1; side += 2)
        {
            float low = 1.2f + random.NextSingle();
            mesh.Add(
                Shapes.Cylinder(0.2f, 0.9f, 6, smooth: false),
                place * Matrix4x4.Compose(new Vector3(side * 0.55f, low, 0f), Quaternion.Euler(0f, 0f, 90f), Vector3.One)
            );
            AddStem(mesh, place, side * 0.95f, low + 0.65f, 0.22f, 1.5f);
        }
    }

    private static void AddStem(MeshBuilder mesh, in Matrix4x4 place, float x, float middle, float radius, float high)
    {
        mesh.Add(Shapes.Cylinder(radius, high, 7, radius * 0.92f, smooth: false), place * At(x, middle, 0f));
        mesh.Add(
            Shapes.Cylinder(radius * 0.92f, radius, 7, radius * 0.3f, smooth: false),
            place * At(x, middle + (high + radius) * 0.5f, 0f)
        );
    }

    private static void AddCypress(MeshBuilder mesh, in Matrix4x4 place, Random random)
    {
        mesh.Add(Shapes.Cylinder(0.16f, 1.2f, 5, smooth: false), place * At(0f, 0.4f, 0f));
        AddCrown(
            mesh,
            place,
            new Vector3(0f, 4.6f, 0f),
            new Vector3(0.95f, 4.1f, 0.95f),
            Color.Lerp(_dark, _fir, random.NextSingle()),
            random,
            7,
            5
        );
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
            Matrix4x4 leaf =
                stem * Matrix4x4.Compose(new Vector3(0f, 6.7f, 0f), Quaternion.Euler(0f, i * 360f / leaves + 9f, 0f), Vector3.One);
            // The leaf rises a little and then hangs down, folded along its rib.
            Vector3[] rib = [new(0f, 0f, 0.1f), new(0f, 0.55f, 1.4f), new(0f, 0.1f, 2.7f), new(0f, -1.1f, 3.6f)];
            float[] half = [0.12f, 0.5f, 0.42f, 0.03f];
            for (int part = 0; part + 1 < rib.Length; part++)
            {
                for (int side = -1; side <= 1; side += 2)
                {
                    Vector3 near = rib[part] + new Vector3(side * half[part], -0.18f, 0f);
                    Vector3 far = rib[part + 1] + new Vector3(side * half[part + 1], -0.18f, 0f);
                    Vector3 a = leaf.MultiplyPoint3x4(rib[part]);
                    Vector3 b = leaf.MultiplyPoint3x4(rib[part + 1]);
                    near = leaf.MultiplyPoint3x4(near);
                    far = leaf.MultiplyPoint3x4(far);
                    mesh.Quad(a, b, far, near, reverse: side < 0).Quad(a, b, far, near, reverse: side > 0);
                }
            }
        }
    }

    /// <summary>Adds a forked stem with a flat crown of several parts.</summary>
    private static void AddUmbrella(MeshBuilder mesh, in Matrix4x4 place, Random random, Color leaf, float high, float wide, bool isFar)
    {
        int branches = isFar ? 2 : 4;
        float fork = high * 0.45f;
        float turn = random.NextSingle() * MathF.Tau;
        mesh.Add(Shapes.Cylinder(0.3f, fork + 0.6f, 5, 0.22f, smooth: false), place * At(0f, fork * 0.5f, 0f));
        for (int i = 0; i < branches; i++)
        {
            (float sin, float cos) = MathF.SinCos(turn + i * MathF.Tau / branches);
            float away = wide * (0.4f + random.NextSingle() * 0.25f);
            float size = wide * (0.5f + random.NextSingle() * 0.2f);
            var top = new Vector3(cos * away, high + random.NextSingle() * 0.7f, sin * away);
            Vector3 branch = top - Vector3.Up * fork;
            mesh.Color = _bark;
            mesh.Add(
                Shapes.Cylinder(0.16f, branch.Length, 4, 0.08f, smooth: false),
                place * Matrix4x4.Compose(Vector3.Up * fork + branch * 0.5f, Quaternion.FromToRotation(Vector3.Up, branch), Vector3.One)
            );
            AddCrown(mesh, place, top, new Vector3(size, size * 0.36f, size), leaf, random, isFar ? 6 : 8, isFar ? 3 : 4);
        }
        AddCrown(
            mesh,
            place,
            Vector3.Up * (high + 0.75f),
            new Vector3(wide * 0.7f, wide * 0.24f, wide * 0.7f),
            leaf,
            random,
            isFar ? 6 : 8,
            isFar ? 3 : 4
        );
    }

    private void AddBoulder(MeshBuilder mesh, in Matrix4x4 place, Random random)
    {
        mesh.Color = Color.Lerp(landscape.Rock, Palette.Stone, random.NextSingle() * 0.6f);
        mesh.Add(
            Shapes.Cylinder(1.5f, 1.3f, 6, 0.9f, smooth: false),
            place * Matrix4x4.Compose(Vector3.Up * 0.3f, Quaternion.Euler(random.Next(30), 0f, random.Next(20)), new Vector3(1f, 1f, 0.7f))
        );
    }

    /// <summary>Adds a few tall stones that lean against each other.</summary>
    private void AddCrag(MeshBuilder mesh, in Matrix4x4 place, Random random)
    {
        for (int i = 0; i < 4; i++)
        {
            mesh.Color = Color.Lerp(landscape.Rock, i % 2 == 0 ? Palette.Night : Palette.Stone, random.NextSingle() * 0.3f);
            float high = 3f + random.NextSingle() * 5f;
            float wide = 1.1f + random.NextSingle() * 0.9f;
            var at = new Vector3((i - 1.5f) * 1.5f, high * 0.38f - 0.4f, (random.NextSingle() - 0.5f) * 2f);
            mesh.Add(
                Shapes.Cylinder(wide, high, 5, wide * 0.35f, smooth: false),
                place * Matrix4x4.Compose(at, Quaternion.Euler(random.Next(-14, 15), random.Next(360), (1.5f - i) * 9f), Vector3.One)
            );
        }
    }

    private static Matrix4x4 At(float x, float y, float z) => Matrix4x4.Translate(new Vector3(x, y, z));
}
