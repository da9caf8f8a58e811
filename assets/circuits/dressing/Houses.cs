namespace Zorvik.Assets.Circuits;

/// <summary>Builds houses. Their fronts face the negative z axis and have a door, and in streets a shop.</summary>
internal sealed class Houses(Landscape landscape, Signs signs)
{
    public const float FloorHeight = 3f;

    // In metres: how far a house reaches into the ground, and the mean distance between windows.
    private const float Cellar = 4f;
    private const float WindowSpacing = 2.5f;

    private static readonly Color _glass = Color.FromHex(0x3F5A78);
    private static readonly Color _frame = Palette.Paper;
    private static readonly Color _iron = Color.FromHex(0x3A4150);
    private static readonly Color[] _shutters =
    [
        Color.FromHex(0x3F7F78),
        Color.FromHex(0x4E76A6),
        Color.FromHex(0xA8503A),
        Color.FromHex(0x5F8A4D),
        Palette.Paper,
    ];
    private static readonly Color[] _doors =
    [
        Color.FromHex(0x7A4630),
        Color.FromHex(0x2F5D6E),
        Color.FromHex(0x93372B),
        Color.FromHex(0x3D6B45),
    ];
    private static readonly Color[] _awnings = [Palette.Signal, Palette.Sea, Color.FromHex(0x3E8A5A), Palette.Sun, Palette.Plum];
    private static readonly Color[] _flowers =
    [
        Color.FromHex(0xE8476A),
        Color.FromHex(0xF06A3C),
        Color.FromHex(0xF4F0F6),
        Color.FromHex(0xB65AC8),
    ];

    // The meshes of the house under construction, relative to its middle, and its colours.
    private Model _solid = null!;
    private Model _lit = null!;

    private Color _wall;
    private Color _shutter;
    private Color _roof;
    private Random _random = null!;

    public void Add(
        MeshBuilder solid,
        MeshBuilder lit,
        MeshBuilder written,
        in Matrix4x4 place,
        float width,
        float depth,
        int floors,
        bool isInStreet,
        Random random
    )
    {
        _solid = new Model(solid, place);
        _lit = new Model(lit, place);
        _random = random;
        _wall = Pick(landscape.Walls);
        _shutter = Color.Lerp(Pick(_shutters), _wall, 0.15f);
        _roof =
            landscape.Roofs.Length == 0
                ? Color.Lerp(_wall, Palette.Stone, 0.25f)
                : Color.Lerp(Pick(landscape.Roofs), Palette.Night, random.NextSingle() * 0.16f);
        float height = floors * FloorHeight;
        _solid.Color = _wall;
        _solid.Box(0f, -Cellar, 0f, width, height + Cellar, depth);
        _solid.Color = Color.Lerp(_wall, Palette.Stone, 0.65f);
        _solid.Box(0f, -Cellar, 0f, width + 0.14f, Cellar + 0.45f, depth + 0.14f);

        bool hasShop = isInStreet && random.NextSingle() < 0.6f;
        AddFront(width, depth * 0.5f, floors, hasShop);
        if (hasShop)
            AddShop(written, place, width, depth * 0.5f);
        for (int turn = 90; turn < 360; turn += 90)
        {
            AddWindows(
                _solid.Place(0f, 0f, 0f, turn),
                _lit.Place(0f, 0f, 0f, turn),
                turn == 180 ? width : depth,
                (turn == 180 ? depth : width) * 0.5f,
                floors
            );
        }

        if (landscape.Roofs.Length == 0)
            AddTerrace(width, depth, height);
        else
            AddRoof(width, depth, height, isInStreet);
    }

    private T Pick<T>(T[] choices) => choices[_random.Next(choices.Length)];

    /// <summary>Adds the side with the door, shutters, flowers and sometimes balconies.</summary>
    private void AddFront(float width, float front, int floors, bool hasShop)
    {
        int columns = Math.Max(2, (int)(width / WindowSpacing));
        int door = _random.Next(columns);
        int balcony = floors > 1 && _random.NextSingle() < 0.55f ? _random.Next(columns) : -1;
        float spacing = width / columns;
        bool hasFlowers = _random.NextSingle() < 0.5f;
        bool hasShutters = _random.NextSingle() < 0.8f;
        Color flowers = Pick(_flowers);
        for (int column = 0; column < columns; column++)
        {
            float x = (column + 0.5f) * spacing - width * 0.5f;
            if (column == door)
                AddDoor(x, front);
            else if (!hasShop)
                AddWindow(_solid, _lit, x, 0.95f, front, 1f, 1.3f, hasShutters);
            for (int floor = 1; floor < floors; floor++)
            {
                float y = floor * FloorHeight;
                if (column == balcony)
                {
                    AddWindow(_solid, _lit, x, y + 0.1f, front, 1.25f, 2.15f, hasShutters: false);
                    AddBalcony(x, y, front, spacing * 0.92f);
                    continue;
                }
                AddWindow(_solid, _lit, x, y + 0.85f, front, 1f, 1.4f, hasShutters);
                if (!hasFlowers || (column + floor) % 2 != 0)
                    continue;
                _solid.Color = Color.FromHex(0x8A5A3C);
                AddPanel(_solid, x, y + 0.6f, front + 0.3f, 1.2f, 0.2f);
                _solid.Color = flowers;
                AddPanel(_solid, x, y + 0.78f, front + 0.32f, 1.24f, 0.16f);
                _solid.Color = Palette.Leaf;
                AddSlope(_solid, x, y + 0.94f, front + 0.32f, y + 1.12f, front + 0.13f, 1.24f);
            }
        }
    }

    private void AddDoor(float x, float front)
    {
        _solid.Color = _frame;
        AddPanel(_solid, x, 0f, front + 0.1f, 1.5f, 2.4f);
        _solid.Color = Pick(_doors);
        AddPanel(_solid, x, 0f, front + 0.14f, 1.15f, 2.2f);
        _solid.Color = Palette.Stone;
        _solid.Box(x, -1f, -front - 0.35f, 1.7f, 1.16f, 0.7f);
        _lit.Color = Color.FromHex(0xFFD58A);
        AddPanel(_lit, x, 1.75f, front + 0.18f, 0.8f, 0.35f);
    }

    private void AddBalcony(float x, float y, float front, float width)
    {
        const float depth = 0.95f;
        const float rail = 1f;
        _solid.Color = Color.Lerp(_wall, Palette.Stone, 0.5f);
        _solid.Box(x, y - 0.12f, -front - depth * 0.5f, width, 0.16f, depth);
        _solid.Color = _iron;
        _solid.Box(x, y + rail, -front - depth + 0.04f, width, 0.08f, 0.08f);
        foreach (float end in new[] { x - width * 0.5f, x + width * 0.5f })
        {
            _solid.Quad(
                new(end, y + rail - 0.06f, -front),
                new(end, y + rail + 0.08f, -front),
                new(end, y + rail + 0.08f, -front - depth),
                new(end, y + rail - 0.06f, -front - depth),
                isTwoSided: true
            );
        }
        for (float along = -0.5f; along <= 0.51f; along += 0.125f)
            AddPanel(_solid, x + along * (width - 0.08f), y, front + depth - 0.03f, 0.07f, rail);
    }

    /// <summary>Adds shop windows on the ground floor, and a sign above a striped awning.</summary>
    private void AddShop(MeshBuilder written, in Matrix4x4 place, float width, float front)
    {
        const float stripe = 0.85f;
        const float low = 2.35f;
        const float high = 2.95f;
        const float out0 = 0.06f;
        const float out1 = 1.05f;
        _solid.Color = Color.Lerp(_wall, Palette.Night, 0.35f);
        AddPanel(_solid, 0f, 0.3f, front + 0.04f, width - 0.5f, 2.4f);
        int windows = Math.Max(2, (int)(width / 2.9f));
        for (int i = 0; i < windows; i++)
        {
            float wide = (width - 1f) / windows;
            float x = (i + 0.5f) * wide - (width - 1f) * 0.5f;
            _solid.Color = _glass;
            AddPanel(_solid, x, 0.6f, front + 0.08f, wide - 0.3f, 1.9f);
            // The goods in the window are darker than the lamps above them.
            Color light = Color.Lerp(Color.FromHex(0xFFB65C), Color.FromHex(0xFFDFA6), _random.NextSingle());
            _lit.Color = light;
            AddPanel(_lit, x, 1.35f, front + 0.12f, wide - 0.4f, 1.1f);
            _lit.Color = light * new Color(0.62f, 0.5f, 0.42f);
            AddPanel(_lit, x, 0.65f, front + 0.12f, wide - 0.4f, 0.7f);
        }
        Color awning = Pick(_awnings);
        int stripes = (int)((width - 0.8f) / stripe);
        for (int i = 0; i < stripes; i++)
        {
            float x = (i + 0.5f - stripes * 0.5f) * stripe;
            _solid.Color = i % 2 == 0 ? awning : Palette.Paper;
            AddSlope(_solid, x, low, front + out1, high, front + out0, stripe);
            AddPanel(_solid, x, low - 0.28f, front + out1, stripe, 0.28f);
        }
        string text = signs.Shop(_random.Next(100));
        float size = MathF.Min(0.62f, (width - 1f) / signs.LengthOf(text));
        signs.Add(written, text, place * Matrix4x4.Translate(new Vector3(0f, high + 0.38f, -front - Signs.Gap * 1.6f)), size);
    }

    /// <summary>Adds plain windows to a side or the back.</summary>
    private void AddWindows(Model wall, Model lit, float width, float away, int floors)
    {
        int columns = Math.Max(1, (int)(width / (WindowSpacing * 1.4f)));
        for (int floor = 0; floor < floors; floor++)
        {
            for (int column = 0; column < columns; column++)
            {
                AddWindow(
                    wall,
                    lit,
                    ((column + 0.5f) / columns - 0.5f) * width,
                    floor * FloorHeight + 0.9f,
                    away,
                    1f,
                    1.3f,
                    hasShutters: false
                );
            }
        }
    }

    private void AddWindow(Model wall, Model lit, float x, float y, float away, float width, float height, bool hasShutters)
    {
        if (hasShutters)
        {
            wall.Color = _shutter;
            AddPanel(wall, x, y - 0.04f, away + 0.05f, width * 2f, height + 0.08f);
        }
        wall.Color = _frame;
        AddPanel(wall, x, y - 0.1f, away + 0.08f, width + 0.2f, height + 0.2f);
        wall.Color = _glass;
        AddPanel(wall, x, y, away + 0.12f, width, height);

        // Light in about half of the windows.
        Vector3 at = wall.At(x, y, away);
        float chance = Maths.Repeat(at.X * 7.31f + at.Y * 3.17f + at.Z * 5.53f, 1f);
        if (chance > 0.5f)
            return;
        lit.Color = Color.Lerp(Color.FromHex(0xFFB257), Color.FromHex(0xFFE2A6), chance * 2f);
        AddPanel(lit, x, y + 0.03f, away + 0.16f, width - 0.06f, height - 0.06f);
    }

    private void AddRoof(float width, float depth, float height, bool isInStreet)
    {
        float rise = depth * (0.36f + _random.NextSingle() * 0.12f);
        float ridge = height + rise;
        switch (_random.Next(isInStreet ? 4 : 3))
        {
            case 0:
                // The gable faces the road.
                rise = MathF.Min(width, 9f) * 0.42f;
                ridge = height + rise;
                AddGables(_solid.Place(0f, 0f, 0f, 90f), depth, width, height, rise);
                AddWindow(_solid, _lit, 0f, height + rise * 0.18f, depth * 0.5f, 0.9f, 1f, hasShutters: false);
                break;
            case 1:
                AddHips(width, depth, height, rise);
                AddDormers(width, depth, height, rise);
                break;
            default:
                AddGables(_solid, width, depth, height, rise);
                if (_random.Next(2) == 0)
                    AddDormers(width, depth, height, rise);
                break;
        }
        float chimney = (_random.Next(2) - 0.5f) * width * 0.5f;
        _solid.Color = Color.Lerp(_wall, Palette.Clay, 0.5f);
        _solid.Box(chimney, height, depth * 0.12f, 0.7f, ridge - height + 0.9f, 0.7f);
        _solid.Color = _iron;
        _solid.Box(chimney, ridge + 0.9f, depth * 0.12f, 0.9f, 0.14f, 0.9f);
    }

    /// <summary>Adds a roof with its ridge along the x axis.</summary>
    private void AddGables(Model house, float width, float depth, float height, float rise)
    {
        const float over = 0.55f;
        const float lift = 0.1f;
        const float board = 0.24f;
        float x = width * 0.5f;
        float z = depth * 0.5f;
        float ridge = height + rise;
        float x0 = x + 0.35f;
        float z0 = z + over;
        float eaves = height - over * rise / z;
        house.Color = _wall;
        house.Quad(new(-x, height, z), new(-x, ridge, 0f), new(-x, ridge, 0f), new(-x, height, -z));
        house.Quad(new(x, height, -z), new(x, ridge, 0f), new(x, ridge, 0f), new(x, height, z));
        house.Color = _roof;
        foreach (float side in new[] { -1f, 1f })
        {
            float left = side * x0;
            house.Quad(
                new(left, eaves + lift, side * z0),
                new(left, ridge + lift, 0f),
                new(-left, ridge + lift, 0f),
                new(-left, eaves + lift, side * z0),
                isTwoSided: true
            );
        }
        house.Color = Color.Lerp(_roof, _frame, 0.75f);
        foreach (float side in new[] { -1f, 1f })
        {
            float left = side * x0;
            house.Quad(
                new(left, eaves + lift - board, side * z0),
                new(left, eaves + lift, side * z0),
                new(-left, eaves + lift, side * z0),
                new(-left, eaves + lift - board, side * z0)
            );
        }
    }

    /// <summary>Adds a roof that slopes to all four sides.</summary>
    private void AddHips(float width, float depth, float height, float rise)
    {
        float x = width * 0.5f + 0.5f;
        float z = depth * 0.5f + 0.5f;
        float inner = MathF.Max(0.4f, width * 0.5f - depth * 0.45f);
        float eaves = height - 0.15f;
        float ridge = height + rise;
        _solid.Color = _roof;
        Vector3 a = new(-x, eaves, -z);
        Vector3 b = new(-x, eaves, z);
        Vector3 c = new(x, eaves, z);
        Vector3 d = new(x, eaves, -z);
        Vector3 left = new(-inner, ridge, 0f);
        Vector3 right = new(inner, ridge, 0f);
        _solid.Quad(a, left, right, d);
        _solid.Quad(c, right, left, b);
        _solid.Quad(b, left, left, a);
        _solid.Quad(d, right, right, c);
        _solid.Color = Color.Lerp(_roof, _frame, 0.6f);
        _solid.Quad(a, d, c, b);
    }

    private void AddDormers(float width, float depth, float height, float rise)
    {
        int count = width > 9f ? 2 : 1;
        for (int i = 0; i < count; i++)
        {
            float x = ((i + 0.5f) / count - 0.5f) * width * 0.7f;
            float front = depth * 0.3f;
            float y = height + rise * 0.25f;
            _solid.Color = _wall;
            _solid.Box(x, y, -front + 0.9f, 1.5f, 1.35f, 1.8f);
            _solid.Color = _roof;
            _solid.Box(x, y + 1.35f, -front + 0.8f, 1.9f, 0.16f, 2.2f);
            AddWindow(_solid, _lit, x, y + 0.25f, front, 0.85f, 0.85f, hasShutters: false);
        }
    }

    /// <summary>Adds a flat roof with a parapet and a small upper room.</summary>
    private void AddTerrace(float width, float depth, float height)
    {
        _solid.Color = _roof;
        _solid.Box(0f, height - 0.1f, 0f, width + 0.4f, 0.6f, depth + 0.4f);
        if (_random.Next(2) == 0)
            return;
        _solid.Color = _wall;
        _solid.Box((_random.Next(2) - 0.5f) * width * 0.4f, height, depth * 0.15f, width * 0.4f, 2.8f, depth * 0.5f);
    }

    /// <summary>Adds an upright face towards the negative z axis, so far from the house's middle.</summary>
    private static void AddPanel(Model wall, float x, float y, float away, float width, float height)
    {
        float half = width * 0.5f;
        wall.Quad(new(x - half, y, -away), new(x - half, y + height, -away), new(x + half, y + height, -away), new(x + half, y, -away));
    }

    private static void AddSlope(Model wall, float x, float low, float awayLow, float high, float awayHigh, float width)
    {
        float half = width * 0.5f;
        wall.Quad(
            new(x - half, low, -awayLow),
            new(x - half, high, -awayHigh),
            new(x + half, high, -awayHigh),
            new(x + half, low, -awayLow)
        );
    }
}
