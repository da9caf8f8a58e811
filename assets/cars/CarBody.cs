namespace Zorvik.Assets.Cars;

/// <summary>Builds the body of a single-seater. The first submesh shows the livery, the second is bare carbon.</summary>
internal static class CarBody
{
    public const int Painted = 0;
    public const int Bare = 1;

    /// <summary>The z coordinate at which the nose is attached.</summary>
    public const float Bulkhead = 1.98f;

    /// <summary>The hinge of the engine cover.</summary>
    public static readonly Vector3 CoverHinge = new(0f, 0.96f, -0.34f);

    private static readonly Color _carbon = Color.FromHex(0x24272E);
    private static readonly Color _dark = Color.FromHex(0x0E1014);
    private static readonly Color _metal = Color.FromHex(0x8D939C);
    private static readonly Color _heated = Color.FromHex(0x9A7148);

    /// <param name="detail">0 for close views, 1 for medium distances, 2 for far away.</param>
    public static Mesh Build(CarShape shape, LiveryPattern pattern, int detail)
    {
        int steps = detail switch
        {
            0 => 4,
            1 => 2,
            _ => 1,
        };
        var car = new MeshBuilder();
        AddCell(car, steps);
        if (detail == 0)
        {
            AddRim(car);
            AddEngine(car);
        }
        foreach (float side in new[] { -1f, 1f })
        {
            AddSidepod(car, shape, side, steps);
            if (detail < 2)
            {
                AddGills(car, shape, side);
                AddSuspension(car, side);
            }
            if (detail == 0)
                AddMirror(car, side);
        }
        AddFloor(car, detail);
        return LiverySheet.MapTexture(car.Build("Body"), Painted, pattern);
    }

    /// <summary>Adds the driver's cell from the bulkhead to the gearbox, with an opening above the seat.</summary>
    private static void AddCell(MeshBuilder car, int steps)
    {
        const float half = 0.215f;
        car.Part = Painted;
        car.Color = Color.White;
        car.AddHull(
            steps,
            [
                new(Bulkhead, 0.2f, 0.455f, 0.13f, 0.15f, 0.06f) { HoleHalf = 0.06f },
                new(1.5f, 0.165f, 0.545f, 0.17f, 0.19f, 0.07f) { HoleHalf = 0.09f },
                new(0.95f, 0.12f, 0.63f, 0.22f, 0.255f, 0.085f) { HoleHalf = 0.13f },
                new(0.62f, 0.09f, 0.665f, 0.25f, 0.3f, 0.08f) { HoleHalf = 0.17f },
                new(0.619f, 0.09f, 0.665f, 0.25f, 0.3f, 0.08f) { Hole = 0.22f, HoleHalf = 0.17f },
                new(0.4f, 0.09f, 0.675f, 0.26f, 0.32f, 0.07f) { Hole = 0.36f, HoleHalf = half },
                new(0.02f, 0.09f, 0.72f, 0.27f, 0.335f, 0.075f) { Hole = 0.42f, HoleHalf = half },
                new(-0.3f, 0.09f, 0.78f, 0.27f, 0.325f, 0.09f) { Hole = 0.46f, HoleHalf = half - 0.03f },
                new(-0.301f, 0.09f, 0.78f, 0.27f, 0.325f, 0.09f) { HoleHalf = half - 0.03f },
                new(-0.8f, 0.09f, 0.7f, 0.27f, 0.27f, 0.12f) { HoleHalf = 0.1f },
                new(-1.45f, 0.11f, 0.54f, 0.19f, 0.17f, 0.09f) { HoleHalf = 0.05f },
                new(-2.05f, 0.19f, 0.4f, 0.1f, 0.09f, 0.05f) { HoleHalf = 0.03f },
            ],
            hasOpening: true
        );
        car.Part = Bare;
        car.Color = _dark;
        AddLining(car, half);
        // The seat's padding on both sides of the head.
        foreach (float side in new[] { -1f, 1f })
        {
            car.AddHull(
                1,
                [
                    new(0.16f, 0.6f, 0.705f, 0.03f, 0.03f, 0.02f) { X = side * 0.2f },
                    new(-0.3f, 0.58f, 0.8f, 0.04f, 0.035f, 0.02f) { X = side * 0.19f },
                ]
            );
        }
        car.AddHull(1, [new(-0.2f, 0.5f, 0.8f, 0.15f, 0.13f, 0.04f), new(-0.31f, 0.5f, 0.82f, 0.15f, 0.13f, 0.04f)]);
        car.Color = _carbon;
        car.AddHull(1, [new(-2f, 0.22f, 0.38f, 0.08f, 0.075f, 0.03f), new(-2.5f, 0.28f, 0.38f, 0.05f, 0.05f, 0.02f)]);
        car.Color = Palette.Signal;
        car.AddHull(1, [new(-2.49f, 0.29f, 0.37f, 0.035f, 0.035f, 0.01f), new(-2.53f, 0.29f, 0.37f, 0.035f, 0.035f, 0.01f)]);
    }

    /// <summary>Adds the unpainted inside of the cell.</summary>
    private static void AddLining(MeshBuilder car, float half)
    {
        const float gap = 0.003f;
        ReadOnlySpan<(float Z, float Half, float High, float Low)> cuts =
        [
            (0.616f, 0.167f, 0.66f, 0.44f),
            (0.4f, half - gap, 0.67f, 0.32f),
            (0.02f, half - gap, 0.715f, 0.3f),
            (-0.3f, half - 0.03f - gap, 0.775f, 0.32f),
        ];
        for (int i = 0; i + 1 < cuts.Length; i++)
        {
            (float z, float x, float high, float low) = cuts[i];
            (float nextZ, float nextX, float nextHigh, float nextLow) = cuts[i + 1];
            foreach (float side in new[] { 1f, -1f })
            {
                var lower = new Vector3(side * x, low, z);
                var upper = new Vector3(side * x, high, z);
                var nextLower = new Vector3(side * nextX, nextLow, nextZ);
                var nextUpper = new Vector3(side * nextX, nextHigh, nextZ);
                car.Quad(lower, nextLower, nextUpper, upper, reverse: side > 0f);
            }
            float floor = low + gap;
            float nextFloor = nextLow + gap;
            car.Quad(new(-x, floor, z), new(x, floor, z), new(nextX, nextFloor, nextZ), new(-nextX, nextFloor, nextZ));
        }
        (float front, float wide, float top, float foot) = cuts[0];
        car.Quad(new(-wide, foot, front), new(-wide, top, front), new(wide, top, front), new(wide, foot, front));
    }

    /// <summary>Adds the padding around the opening.</summary>
    private static void AddRim(MeshBuilder car)
    {
        car.Part = Bare;
        car.Color = _dark;
        const float width = 0.016f;
        const float height = 0.012f;
        car.AddRod(new(-0.18f, 0.666f, 0.612f), new(0.18f, 0.666f, 0.612f), width, height);
        foreach (float side in new[] { -1f, 1f })
        {
            car.AddTube(
                width,
                height,
                6,
                3,
                new(side * 0.172f, 0.666f, 0.612f),
                new(side * 0.218f, 0.677f, 0.4f),
                new(side * 0.218f, 0.722f, 0.02f),
                new(side * 0.188f, 0.781f, -0.3f)
            );
        }
    }

    /// <summary>Builds the engine cover. Its mesh is relative to its hinge.</summary>
    public static Mesh BuildCover(CarShape shape, LiveryPattern pattern, int detail)
    {
        int steps = detail switch
        {
            0 => 4,
            1 => 2,
            _ => 1,
        };
        var car = new MeshBuilder { Part = Painted };
        ReadOnlySpan<Cut> skin =
        [
            new(-0.3f, 0.72f, 1.01f, 0.1f, 0.135f, 0.085f),
            new(-0.42f, 0.66f, 1.02f, 0.17f, 0.145f, 0.1f),
            new(-0.85f, 0.55f, 0.96f, 0.2f, 0.12f, 0.1f),
            new(-1.45f, 0.4f, 0.76f, 0.13f, 0.07f, 0.06f),
            new(-2.1f, 0.3f, 0.52f, 0.07f, 0.035f, 0.03f),
        ];
        if (detail > 0)
            car.AddHull(steps, skin);
        else
            car.AddShell(steps, 0f, 0.004f, skin);
        if (detail < 2)
        {
            car.AddPlate(
                0f,
                0.022f,
                new(-0.75f, 0.93f),
                new(-1.1f, shape.FinHeight + 0.02f),
                new(-2.12f, shape.FinHeight - 0.12f),
                new(-2.22f, 0.5f),
                new(-1.9f, 0.5f)
            );
        }
        car.Part = Bare;
        car.Color = _dark;
        car.AddHull(steps, [new(-0.292f, 0.745f, 0.985f, 0.075f, 0.108f, 0.07f), new(-0.32f, 0.745f, 0.985f, 0.075f, 0.108f, 0.07f)]);
        if (detail == 0)
        {
            // The inside of the engine cover isn't painted.
            car.Color = _carbon;
            car.AddShell(steps, 0.0045f, 0.008f, skin);
            // The edge of the air box, and the camera above it.
            car.AddHull(1, [new(-0.28f, 0.855f, 0.87f, 0.1f, 0.1f, 0.005f), new(-0.31f, 0.855f, 0.87f, 0.1f, 0.1f, 0.005f)]);
            car.AddHull(1, [new(-0.4f, 1.02f, 1.065f, 0.11f, 0.1f, 0.015f), new(-0.52f, 1.02f, 1.06f, 0.1f, 0.09f, 0.015f)]);
        }
        Mesh cover = LiverySheet.MapTexture(car.Build("Engine cover"), Painted, pattern);
        cover.Vertices = [.. cover.Vertices.Select(static vertex => vertex - CoverHinge)];
        cover.RecalculateBounds();
        return cover;
    }

    /// <summary>Adds the parts below the cover, and the exhaust behind it.</summary>
    private static void AddEngine(MeshBuilder car)
    {
        car.Part = Bare;
        car.Color = _dark;
        car.AddHull(
            1,
            [
                new(-0.325f, 0.7f, 0.79f, 0.09f, 0.085f, 0.01f),
                new(-0.42f, 0.66f, 0.778f, 0.15f, 0.145f, 0.01f),
                new(-0.85f, 0.58f, 0.7f, 0.165f, 0.155f, 0.01f),
                new(-1.45f, 0.45f, 0.552f, 0.09f, 0.085f, 0.01f),
                new(-2f, 0.34f, 0.425f, 0.05f, 0.045f, 0.01f),
            ]
        );
        car.Color = _metal;
        car.AddHull(1, [new(-0.6f, 0.7f, 0.8f, 0.12f, 0.1f, 0.02f), new(-1.25f, 0.56f, 0.665f, 0.085f, 0.07f, 0.02f)]);
        car.Color = _carbon;
        car.AddHull(
            3,
            [
                new(-0.34f, 0.85f, 0.97f, 0.055f, 0.07f, 0.04f),
                new(-0.55f, 0.81f, 0.93f, 0.055f, 0.055f, 0.04f),
                new(-0.95f, 0.75f, 0.88f, 0.075f, 0.07f, 0.05f),
                new(-1.2f, 0.66f, 0.77f, 0.05f, 0.045f, 0.03f),
            ]
        );
        foreach (float side in new[] { -1f, 1f })
        {
            car.Color = Palette.Signal;
            car.AddHull(
                1,
                [
                    new(-0.62f, 0.76f, 0.815f, 0.03f, 0.025f, 0.01f) { X = side * 0.108f },
                    new(-1.2f, 0.625f, 0.675f, 0.025f, 0.02f, 0.01f) { X = side * 0.08f },
                ]
            );
            car.Color = _heated;
            for (int pipe = 0; pipe < 3; pipe++)
            {
                float back = pipe * 0.17f;
                float x = 0.112f - pipe * 0.012f;
                float y = 0.745f - back * 0.24f;
                car.AddTube(
                    0.024f,
                    0.024f,
                    6,
                    2,
                    new(side * (x - 0.02f), y + 0.015f, -0.72f - back),
                    new(side * x, y, -0.75f - back),
                    new(side * x, y - 0.045f, -0.83f - back)
                );
            }
            car.AddTube(
                0.034f,
                0.034f,
                8,
                2,
                new(side * 0.112f, 0.7f, -0.8f),
                new(side * 0.088f, 0.6f, -1.25f),
                new(side * 0.045f, 0.53f, -1.6f),
                new(0f, 0.46f, -2f)
            );
        }
        car.Color = _metal;
        car.AddRod(new(0f, 0.44f, -2.1f), new(0f, 0.47f, -2.33f), 0.11f, corners: 12);
        car.Color = _dark;
        car.AddRod(new(0f, 0.471f, -2.32f), new(0f, 0.473f, -2.335f), 0.09f, corners: 12);
    }

    private static void AddSidepod(MeshBuilder car, CarShape shape, float side, int steps)
    {
        float high = shape.PodHeight;
        float cut = shape.PodUndercut;
        car.Part = Painted;
        car.Color = Color.White;
        car.AddHull(steps, GetSidepod(shape, side));
        car.Part = Bare;
        car.Color = _dark;
        float mouthLow = high - 0.23f;
        float mouthHigh = high - 0.045f;
        car.AddHull(
            steps,
            [
                new(0.447f, mouthLow, mouthHigh, 0.17f - cut * 0.2f, 0.18f, 0.035f) { X = side * 0.5f },
                new(0.43f, mouthLow, mouthHigh, 0.17f - cut * 0.2f, 0.18f, 0.035f) { X = side * 0.5f },
            ]
        );
    }

    private static Cut[] GetSidepod(CarShape shape, float side)
    {
        float high = shape.PodHeight;
        float cut = shape.PodUndercut;
        float fall = shape.PodDrop;
        return
        [
            new(0.44f, high - 0.25f, high - 0.02f, 0.21f - cut * 0.2f, 0.215f, 0.05f) { X = side * 0.49f },
            new(0.2f, high - 0.38f, high, 0.235f - cut * 0.6f, 0.235f, 0.08f) { X = side * 0.49f },
            new(-0.25f, 0.07f, high - 0.02f * fall, 0.24f - cut, 0.25f, 0.09f) { X = side * 0.465f },
            new(-0.9f, 0.07f, high - 0.2f * fall, 0.24f - cut * 0.6f, 0.24f, 0.09f) { X = side * 0.42f },
            new(-1.45f, 0.07f, high - 0.5f * fall, 0.2f, 0.19f, 0.06f) { X = side * 0.3f },
            new(-1.95f, 0.09f, MathF.Max(0.2f, high - 0.78f * fall), 0.12f, 0.1f, 0.03f) { X = side * 0.16f },
        ];
    }

    /// <summary>Adds a row of raised vents on top of a sidepod. They open to the rear.</summary>
    private static void AddGills(MeshBuilder car, CarShape shape, float side)
    {
        const float length = 0.08f;
        const float rise = 0.018f;
        Cut[] pod = GetSidepod(shape, side);
        for (int gill = 0; gill < 5; gill++)
        {
            float front = -0.42f - gill * 0.17f;
            float half = 0.125f - gill * 0.009f;
            Vector3 start = OnTop(front);
            Vector3 end = OnTop(front - length);
            Vector3 across = Vector3.Right * half;
            Vector3 high = end + Vector3.Up * rise;
            car.Part = Painted;
            car.Color = Color.White;
            car.Quad(start - across, start + across, high + across, high - across);
            car.Triangle(start + across, end + across, high + across).Triangle(start - across, high - across, end - across);
            car.Part = Bare;
            car.Color = _dark;
            car.Quad(end - across, high - across, high + across, end + across);
        }

        // Returns the middle of the sidepod's upper side.
        Vector3 OnTop(float z)
        {
            int next = Array.FindIndex(pod, cut => cut.Z < z);
            Cut from = pod[next - 1];
            Cut to = pod[next];
            float part = (from.Z - z) / (from.Z - to.Z);
            return new Vector3(Maths.Lerp(from.X, to.X, part), Maths.Lerp(from.High, to.High, part), z);
        }
    }

    private static void AddFloor(MeshBuilder car, int detail)
    {
        car.Part = Bare;
        car.Color = _carbon;
        car.AddBoard(
            0.05f,
            0.078f,
            new(0.2f, 1.08f),
            new(0.52f, 0.98f),
            new(0.79f, 0.5f),
            new(0.8f, -0.2f),
            new(0.8f, -1.25f),
            new(0.58f, -1.4f),
            new(0.52f, -1.75f)
        );
        // The diffuser rises behind the floor.
        car.Color = _dark;
        car.Loft([
            [new(-0.52f, 0.05f, -1.7f), new(0.52f, 0.05f, -1.7f), new(0.52f, 0.078f, -1.7f), new(-0.52f, 0.078f, -1.7f)],
            [new(-0.53f, 0.25f, -2.28f), new(0.53f, 0.25f, -2.28f), new(0.53f, 0.275f, -2.28f), new(-0.53f, 0.275f, -2.28f)],
        ]);
        if (detail == 2)
            return;
        car.Part = Painted;
        car.Color = Color.White;
        foreach (float side in new[] { -1f, 1f })
        {
            car.AddHull(
                1,
                [
                    new(-2.25f, 0.262f, 0.282f, 0.2f, 0.2f, 0.004f) { X = side * 0.33f },
                    new(-2.295f, 0.262f, 0.3f, 0.2f, 0.2f, 0.004f) { X = side * 0.33f },
                ]
            );
        }
        car.Part = Bare;
        car.Color = _dark;
        foreach (float side in new[] { -1f, 1f })
        {
            foreach (float x in new[] { 0.17f, 0.35f, 0.525f })
                car.AddPlate(side * x, 0.012f, new(-1.72f, 0.06f), new(-2.28f, 0.265f), new(-2.28f, 0.07f), new(-1.9f, 0.05f));
            if (detail > 0)
                continue;
            car.Color = _carbon;
            for (int fence = 0; fence < 3; fence++)
            {
                car.AddPlate(
                    side * (0.34f + fence * 0.14f),
                    0.012f,
                    new(1.06f - fence * 0.1f, 0.06f),
                    new(1.02f - fence * 0.1f, 0.2f),
                    new(0.72f - fence * 0.12f, 0.19f),
                    new(0.55f - fence * 0.12f, 0.06f)
                );
            }
            car.AddPlate(side * 0.8f, 0.014f, new(0.42f, 0.05f), new(0.3f, 0.115f), new(-1.1f, 0.115f), new(-1.2f, 0.05f));
        }
    }

    private static void AddSuspension(MeshBuilder car, float side)
    {
        car.Part = Bare;
        car.Color = _carbon;
        const float front = CarShape.FrontAxle;
        const float rear = CarShape.RearAxle;
        Arm(new(0.15f, 0.42f, front + 0.17f), new(0.72f, 0.47f, front + 0.03f));
        Arm(new(0.2f, 0.47f, front - 0.34f), new(0.72f, 0.47f, front - 0.03f));
        Arm(new(0.15f, 0.24f, front + 0.13f), new(0.73f, 0.24f, front + 0.03f));
        Arm(new(0.18f, 0.22f, front - 0.36f), new(0.73f, 0.24f, front - 0.03f));
        Arm(new(0.18f, 0.5f, front - 0.1f), new(0.7f, 0.26f, front), 0.028f);
        Arm(new(0.16f, 0.35f, front + 0.2f), new(0.72f, 0.36f, front + 0.1f), 0.026f);
        Arm(new(0.13f, 0.4f, rear + 0.42f), new(0.64f, 0.46f, rear + 0.03f));
        Arm(new(0.09f, 0.37f, rear - 0.12f), new(0.64f, 0.46f, rear - 0.03f));
        Arm(new(0.15f, 0.2f, rear + 0.4f), new(0.65f, 0.24f, rear + 0.03f));
        Arm(new(0.09f, 0.23f, rear - 0.16f), new(0.65f, 0.24f, rear - 0.03f));
        Arm(new(0.09f, 0.31f, rear), new(0.64f, CarShape.TyreRadius, rear), 0.045f);

        // Arms are flat, unless they have a thickness.
        void Arm(Vector3 from, Vector3 to, float thick = 0f)
        {
            float width = thick > 0f ? thick : 0.06f;
            float height = thick > 0f ? thick : 0.02f;
            car.AddRod(new(side * from.X, from.Y, from.Z), new(side * to.X, to.Y, to.Z), width, height);
        }
    }

    private static void AddMirror(MeshBuilder car, float side)
    {
        car.Part = Bare;
        car.Color = _carbon;
        car.AddRod(new(side * 0.3f, 0.64f, 0.5f), new(side * 0.5f, 0.72f, 0.5f), 0.035f, 0.012f);
        car.Part = Painted;
        car.Color = Color.White;
        car.AddHull(
            2,
            [
                new(0.56f, 0.69f, 0.745f, 0.06f, 0.06f, 0.025f) { X = side * 0.57f },
                new(0.46f, 0.675f, 0.76f, 0.09f, 0.09f, 0.03f) { X = side * 0.57f },
            ]
        );
        car.Part = Bare;
        car.Color = Color.FromHex(0xB9CCE0);
        car.AddHull(
            2,
            [
                new(0.462f, 0.685f, 0.75f, 0.08f, 0.08f, 0.025f) { X = side * 0.57f },
                new(0.456f, 0.685f, 0.75f, 0.08f, 0.08f, 0.025f) { X = side * 0.57f },
            ]
        );
    }
}
