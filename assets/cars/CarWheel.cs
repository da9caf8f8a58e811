/*
 * Builds the meshes of a wheel around the origin, with the axle along x. The rotor is made of
 * profiles that are turned around the y axis and then tilted onto the axle, with spokes, a blur
 * and a nut on its outer side. The stator is a drum and a duct on the inner side, kept apart so
 * that they don't spin. A side of 1 puts the outer face towards positive x, and -1 towards
 * negative x. Detail 0 is the finest level, and higher numbers leave out parts and corners.
 */
namespace Zorvik.Assets.Cars;

/// <summary>A wheel in two pieces: the spinning part, and the brake housing, which only steers. Both are centred on the hub.</summary>
internal static class CarWheel
{
    private static readonly Color _rubber = Color.FromHex(0x1B1D21);
    private static readonly Color _cover = Color.FromHex(0x2C3038);
    private static readonly Color _nut = Color.FromHex(0xC9CED6);

    /// <summary>Returns the number of corners. Multiples of 4 make the bounding box as high as the wheel.</summary>
    private static int GetCornerCount(int detail) =>
        detail switch
        {
            0 => 36,
            1 => 20,
            _ => 12,
        };

    public static Mesh Rotor(float width, Color accent, float side, int detail)
    {
        const float radius = CarShape.TyreRadius;
        const float rim = 0.245f;
        float half = width * 0.5f;
        var wheel = new MeshBuilder { Color = _rubber };
        int around = GetCornerCount(detail);
        // Tilts y onto the axle: with side 1 the turn is -90 degrees and local y becomes positive
        // x, so positive heights in the profiles are always on the outer side. It's a rotation and
        // not a mirror, so surfaces keep the side from which they are visible.
        Matrix4x4 turned = Matrix4x4.Rotate(Quaternion.Euler(0f, 0f, -90f * side));

        // The tyre's profile, from the wheel's inner side to its outer side. x is the distance from the axle.
        Vector2[] tread =
        [
            new(rim, -half * 0.86f),
            new(rim + 0.03f, -half),
            new(radius - 0.05f, -half),
            new(radius - 0.012f, -half * 0.84f),
            new(radius, -half * 0.6f),
            new(radius, half * 0.6f),
            new(radius - 0.012f, half * 0.84f),
            new(radius - 0.05f, half),
            new(rim + 0.03f, half),
            new(rim, half * 0.86f),
        ];
        if (detail == 2)
            tread = [new(rim, -half), new(radius, -half), new(radius, half), new(rim, half)];
        Lathe(tread);
        if (detail < 2)
        {
            // A thin ring in the accent colour on the tyre's side.
            wheel.Color = accent;
            // The ring covers radii from 0.275 to 0.292, within the flat sidewall that ends at
            // 0.31. It's raised by 1.5 mm because surfaces at the same depth would flicker.
            Lathe(new Vector2(radius - 0.068f, half + 0.0015f), new Vector2(radius - 0.085f, half + 0.0015f));
        }
        wheel.Color = _cover;
        Lathe(
            new Vector2(rim + 0.002f, half * 0.87f),
            new Vector2(0.2f, half * 0.93f),
            new Vector2(0.07f, half * 0.8f),
            new Vector2(0f, half * 0.8f)
        );
        // This disc closes the inner side. Its points run from the axle outwards, opposite to the
        // cover above, because it has to be visible from the other direction. Both overlap the rim
        // by 2 mm.
        Lathe(new Vector2(0f, -half * 0.5f), new Vector2(rim + 0.002f, -half * 0.86f));
        if (detail < 2)
            AddSpokes(wheel, turned, half, accent);
        if (detail < 2)
            Blur();
        if (detail == 0)
        {
            // The blur leaves a colour with an alpha of 0 behind, so the colour must be set again
            // before the nut is added.
            wheel.Color = _nut;
            wheel.Add(
                Shapes.Cylinder(0.035f, 0.03f, 6, smooth: false),
                turned * Matrix4x4.Translate(new Vector3(0f, half * 0.8f + 0.012f, 0f))
            );
        }
        return wheel.Build("Wheel");

        // The blurred look of fast spokes. It is transparent until the wheel's shader shows it.
        void Blur()
        {
            ReadOnlySpan<(float Radius, float Accent)> rings =
            [
                (0.2f, 0.42f),
                (0.178f, 0.24f),
                (0.14f, 0.3f),
                (0.105f, 0.2f),
                (0.075f, 0f),
            ];
            for (int i = 1; i < rings.Length; i++)
            {
                // Five radii give four bands, and a band takes the accent share of its outer
                // radius: 42 % between 0.2 and 0.178.
                wheel.Color = Color.Lerp(_cover, accent, rings[i - 1].Accent) with { A = 0f };
                Lathe(At(rings[i - 1].Radius), At(rings[i].Radius));
            }

            // Follows the slope of the spokes, which rise from 0.81 to 0.93 of the half width
            // between radii 0.085 and 0.196, but lies 4 mm above them.
            Vector2 At(float radius) => new(radius, half * Maths.Lerp(0.81f, 0.93f, (radius - 0.085f) / 0.111f) + 0.007f);
        }

        // Turns a profile around the axle. The order of the points decides from which side the surface is visible.
        void Lathe(params Vector2[] profile)
        {
            var part = new MeshBuilder();
            Vector3[][] rings = profile
                .Select(point =>
                    Enumerable
                        .Range(0, around)
                        .Select(i =>
                        {
                            (float sin, float cos) = MathF.SinCos(-MathF.Tau * i / around);
                            // One ring per point of the profile. The last corner isn't a copy of
                            // the first, because the loft closes the ring itself.
                            return new Vector3(cos * point.X, point.Y, sin * point.X);
                        })
                        .ToArray()
                )
                .ToArray();
            new LoftSkin(rings, closed: true, soft: 40f, Vector2.One).AddTo(part);
            wheel.Add(part.Build(), turned);
        }
    }

    public static Mesh Stator(float width, float side, int detail)
    {
        float half = width * 0.5f;
        var drum = new MeshBuilder { Color = Color.FromHex(0x16181C) };
        // The drum sits towards the car, at three quarters of the half width. Its radius of 0.2
        // fits inside the rim of 0.245.
        Matrix4x4 inside = Matrix4x4.Compose(new Vector3(-side * half * 0.75f, 0f, 0f), Quaternion.Euler(0f, 0f, 90f), Vector3.One);
        drum.Add(Shapes.Cylinder(0.2f, half * 0.7f, detail == 0 ? 20 : 10), inside);
        if (detail == 0)
        {
            // The duct lies beside the tyre's inner side and comes 15 mm closer to the wheel
            // towards its rear end.
            drum.AddHull(
                1,
                [
                    new(0.2f, -0.02f, 0.16f, 0.035f, 0.035f, 0.01f) { X = -side * (half + 0.03f) },
                    new(-0.08f, -0.04f, 0.18f, 0.03f, 0.03f, 0.01f) { X = -side * (half + 0.015f) },
                ]
            );
        }
        return drum.Build("Brake");
    }

    private static void AddSpokes(MeshBuilder wheel, Matrix4x4 turned, float half, Color accent)
    {
        wheel.Color = accent;
        for (int i = 0; i < 5; i++)
        {
            Matrix4x4 place = turned * Matrix4x4.Rotate(Quaternion.Euler(0f, i * 72f, 0f));
            float low = half * 0.81f + 0.003f;
            float high = half * 0.93f + 0.003f;
            Vector3 a = place.MultiplyPoint3x4(new(0.085f, low, -0.012f));
            Vector3 b = place.MultiplyPoint3x4(new(0.085f, low, 0.012f));
            Vector3 c = place.MultiplyPoint3x4(new(0.196f, high, 0.03f));
            Vector3 d = place.MultiplyPoint3x4(new(0.196f, high, -0.03f));
            // The order of the corners may face either way after the turn. The cross product of
            // the diagonals gives the quad's normal, and if it points against the wheel's outer
            // direction, the quad is reversed.
            wheel.Quad(a, b, c, d, reverse: Vector3.Dot(Vector3.Cross(c - a, d - b), place.MultiplyVector(Vector3.Up)) < 0f);
        }
    }
}
