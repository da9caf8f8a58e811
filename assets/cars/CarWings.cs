/*
 * Builds the front wing halves, the nose, the rear wing and the head guard as separate meshes in
 * the car's space, so they fit together without being moved. The builder's current part and colour
 * go to the shapes added next, so painted and bare pieces depend on the order of the calls. The
 * wings and the nose end with LiverySheet.MapTexture, which gets the painted part and the pattern,
 * while the head guard stays plain carbon. Detail 0 is the finest level; higher numbers use fewer
 * stations, corners and extras.
 */
namespace Zorvik.Assets.Cars;

/// <summary>Both wings, the nose and the head protection. The front wing can break into three pieces, so each piece has its own mesh.</summary>
internal static class CarWings
{
    private const int Painted = CarBody.Painted;
    private const int Bare = CarBody.Bare;

    private static readonly Color _carbon = Color.FromHex(0x24272E);

    /// <summary>Builds one half of the front wing; side 1 is the right one.</summary>
    public static Mesh FrontHalf(CarShape shape, LiveryPattern pattern, float side, int detail)
    {
        var wing = new MeshBuilder();
        float rise = shape.FrontWingRise;
        // Nose computes the same leading edge for the centre piece. Change both together, or the
        // wing gets a step where the pieces meet.
        float lead = shape.NoseEnd + 0.14f;
        int flaps = detail == 0 ? shape.FrontFlaps : 1;
        for (int i = 0; i <= flaps; i++)
        {
            bool isMain = i == 0;
            // The main element and the last flap show the livery.
            bool isPainted = i == flaps || isMain;
            wing.Part = isPainted ? Painted : Bare;
            wing.Color = isPainted ? Color.White : _carbon;
            // The spacing depends on the shape's flap count and not on the number built here, so
            // the single flap of lower details stays where the first flap of the full wing is.
            // With 3 flaps, the elements are 0.155 apart in z and 0.05 in height, at angles of 3,
            // 11, 19 and 27 degrees.
            float z = lead - i * 0.62f / (shape.FrontFlaps + 1);
            float y = 0.085f + i * 0.2f / (shape.FrontFlaps + 1);
            float angle = 3f + i * 8f;
            float chord = isMain ? 0.26f : 0.2f;
            // The main element starts at 0.1, where the centre piece of the nose ends. The flaps
            // start further out, so that they stay clear of the nose.
            float inner = isMain ? 0.1f : 0.18f;
            (Vector3, float, float)[] stations =
            [
                (new(side * inner, y + (isMain ? 0f : -0.03f), z), chord * 0.9f, angle * 0.4f),
                (new(side * 0.42f, y + rise * 0.6f, z - 0.015f), chord, angle),
                (new(side * 0.72f, y + rise, z - 0.05f), chord, angle),
                (new(side * 0.975f, y + rise * 0.4f, z - 0.11f), chord * 0.8f, angle * 0.7f),
            ];
            // The innermost and outermost stations remain, so the wing still meets the nose and
            // the end plate but loses its curve.
            if (detail == 2)
                stations = [stations[0], stations[3]];
            wing.AddWing(0.022f, stations);
        }
        wing.Part = Painted;
        wing.Color = Color.White;
        float front = lead - 0.08f;
        // The plate's inner face is at 0.974 and the elements end at 0.975, so they reach 1 mm
        // into it and leave no gap.
        wing.AddPlate(
            side * 0.982f,
            0.016f,
            new(front, 0.055f),
            new(front - 0.02f, 0.12f),
            new(front - 0.34f, 0.27f),
            new(front - 0.6f, 0.285f),
            new(front - 0.62f, 0.2f),
            new(front - 0.46f, 0.055f)
        );
        return LiverySheet.MapTexture(wing.Build("Front wing"), Painted, pattern);
    }

    /// <summary>Builds the nose with the centre of the front wing.</summary>
    public static Mesh Nose(CarShape shape, LiveryPattern pattern, int detail)
    {
        int steps = detail switch
        {
            0 => 4,
            1 => 2,
            _ => 1,
        };
        float end = shape.NoseEnd;
        float high = shape.NoseHeight;
        float half = shape.NoseHalfWidth;
        var nose = new MeshBuilder { Part = Painted };
        // The second section blends the bulkhead with the tip, so it follows changes of the shape:
        // with a nose height of 0.23 it reaches from 0.185 to 0.362. Sections must stay in order
        // from rear to front, so NoseEnd has to be greater than 2.4 to keep the third one ahead of
        // z 2.3.
        nose.AddHull(
            steps,
            [
                new(CarBody.Bulkhead, 0.2f, 0.455f, 0.13f, 0.15f, 0.06f),
                new(
                    2.3f,
                    Maths.Lerp(0.2f, high - 0.06f, 0.5f),
                    Maths.Lerp(0.455f, high + 0.07f, 0.6f),
                    Maths.Lerp(0.13f, half, 0.6f),
                    Maths.Lerp(0.15f, half, 0.6f),
                    0.055f
                ),
                new(end - 0.1f, high - 0.055f, high + 0.055f, half, half, 0.05f),
                new(end, high - 0.035f, high + 0.02f, half * 0.75f, half * 0.75f, 0.027f),
            ]
        );
        float lead = shape.NoseEnd + 0.14f;
        // Matches the inner end of the main element in FrontHalf: same height and leading edge,
        // and a chord of 0.235 next to 0.26 * 0.9 = 0.234.
        nose.AddWing(0.022f, (new(-0.1f, 0.085f, lead), 0.235f, 1f), (new(0.1f, 0.085f, lead), 0.235f, 1f));
        if (detail < 2)
        {
            nose.Part = Bare;
            nose.Color = _carbon;
            foreach (float side in new[] { -1f, 1f })
            {
                // The struts end at the nose's middle height, so their upper edges are hidden
                // inside the hull.
                nose.AddPlate(
                    side * half * 0.72f,
                    0.016f,
                    new(lead - 0.06f, 0.09f),
                    new(end - 0.06f, high),
                    new(end - 0.3f, high),
                    new(lead - 0.22f, 0.09f)
                );
            }
        }
        return LiverySheet.MapTexture(nose.Build("Nose"), Painted, pattern);
    }

    public static Mesh Rear(CarShape shape, LiveryPattern pattern, int detail)
    {
        var wing = new MeshBuilder { Part = Painted };
        float dip = shape.RearWingDip;
        // The main element's trailing edge is near z -2.2 - 0.32 * cos 14° = -2.51 at a height of
        // about 0.86. The flap starts at -2.47 and 0.87, so it overlaps the edge slightly from
        // above. Move them together to keep this slot.
        Element(0.78f, -2.2f, 0.32f, 14f);
        Element(0.87f, -2.47f, 0.15f, 36f);
        foreach (float side in new[] { -1f, 1f })
        {
            wing.AddPlate(
                side * 0.492f,
                0.016f,
                new(-2.13f, 0.8f),
                new(-2.2f, 0.95f),
                new(-2.62f, 0.985f),
                new(-2.62f, 0.72f),
                new(-2.5f, 0.62f),
                new(-2.42f, 0.36f),
                new(-2.28f, 0.36f),
                new(-2.22f, 0.66f)
            );
        }
        wing.Part = Bare;
        wing.Color = _carbon;
        if (detail < 2)
        {
            wing.AddWing(
                0.018f,
                (new(-0.48f, 0.43f, -2.22f), 0.2f, 12f),
                (new(0f, 0.47f, -2.2f), 0.2f, 12f),
                (new(0.48f, 0.43f, -2.22f), 0.2f, 12f)
            );
            foreach (float side in new[] { -1f, 1f })
            {
                wing.AddPlate(
                    side * 0.07f,
                    0.014f,
                    new(-2.12f, 0.36f),
                    new(-2.02f, 0.78f),
                    new(-2.14f, 0.9f),
                    new(-2.28f, 0.85f),
                    new(-2.16f, 0.82f),
                    new(-2.11f, 0.76f),
                    new(-2.24f, 0.36f)
                );
            }
        }
        return LiverySheet.MapTexture(wing.Build("Rear wing"), Painted, pattern);

        // Adds one element across the whole width. In the finer version the middle sags by the
        // full dip, the stations at 0.33 by 45 % of it, and the ends not at all, so they always
        // meet the end plates. The lowest detail ignores the dip.
        void Element(float y, float z, float chord, float angle)
        {
            if (detail == 2)
                wing.AddWing(0.03f, (new(-0.49f, y, z), chord, angle), (new(0.49f, y, z), chord, angle));
            else
            {
                wing.AddWing(
                    0.026f,
                    (new(-0.49f, y, z), chord, angle * 0.6f),
                    (new(-0.33f, y - dip * 0.45f, z), chord, angle),
                    (new(-0.12f, y - dip, z), chord, angle),
                    (new(0.12f, y - dip, z), chord, angle),
                    (new(0.33f, y - dip * 0.45f, z), chord, angle),
                    (new(0.49f, y, z), chord, angle * 0.6f)
                );
            }
        }
    }

    /// <summary>Builds the head protection: a hoop on three supports.</summary>
    public static Mesh HeadGuard(int detail)
    {
        var guard = new MeshBuilder { Color = _carbon };
        int corners = detail == 0 ? 10 : 6;
        int steps = detail switch
        {
            0 => 5,
            1 => 2,
            _ => 1,
        };
        // The path runs from the right rear foot around the front to the left rear foot. Its 9
        // points have 8 spans between them, which makes 41 rings at detail 0 and 9 at detail 2.
        guard.AddTube(
            0.052f,
            0.04f,
            corners,
            steps,
            new(0.3f, 0.74f, -0.34f),
            new(0.305f, 0.86f, -0.16f),
            new(0.27f, 0.925f, 0.12f),
            new(0.15f, 0.935f, 0.4f),
            new(0f, 0.93f, 0.49f),
            new(-0.15f, 0.935f, 0.4f),
            new(-0.27f, 0.925f, 0.12f),
            new(-0.305f, 0.86f, -0.16f),
            new(-0.3f, 0.74f, -0.34f)
        );
        // The front support starts at the hoop's middle point. The hoop's curve passes through its
        // points, so the two stay joined at all details.
        guard.AddTube(0.03f, 0.055f, corners, steps, new(0f, 0.93f, 0.49f), new(0f, 0.84f, 0.62f), new(0f, 0.64f, 0.76f));
        return guard.Build("Head guard");
    }
}
