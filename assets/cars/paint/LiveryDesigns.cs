/*
 * Paints the patterns of liveries through a LiveryBrush, using slot numbers 0 to 2 instead of real
 * colours. Each design first covers the whole view with one slot and then draws over it, so later
 * shapes hide earlier ones and the order of calls matters. Where the view from above needs
 * something different, the design checks IsFromAbove and draws a smaller motif near the nose or
 * uses other ranges. Random designs create their generator with a constant seed on each call; an
 * additional draw changes everything that is drawn after it.
 */
namespace Zorvik.Assets.Cars.Paint;

/// <summary>
/// The designs of liveries. Each method is called once for the top and once for each side of the car. It uses the same random numbers every time, so
/// that both sides match.
/// </summary>
internal static class LiveryDesigns
{
    // In metres: the positions of the tail and the nose, and the height of the side views.
    private const float Tail = -2.85f;
    /// <summary>
    /// The origin is not quite in the middle: the car reaches 2.9 m forwards but 2.85 m back.
    /// </summary>
    private const float Nose = 2.9f;
    private const float Height = LiverySheet.Height;

    public static void Horizon(LiveryBrush brush)
    {
        brush.Cover(0);
        if (brush.IsFromAbove)
        {
            brush.Area(1, (1f, -0.05f), (3f, -0.03f), (3f, 0.03f), (1f, 0.05f));
            return;
        }
        // The outline runs back along the upper edge and returns along the lower one. The lower
        // edge has the same points as the top of the next area, so change both together, or the
        // base colour shows between them.
        brush.Area(2, (Nose, 0.26f), (0.5f, 0.4f), (Tail, 0.66f), (Tail, 0.6f), (0.5f, 0.36f), (Nose, 0.24f));
        brush.Area(1, (Nose, 0.24f), (0.5f, 0.36f), (Tail, 0.6f), (Tail, 0f), (Nose, 0f));
    }

    public static void Pinstripe(LiveryBrush brush)
    {
        brush.Cover(0);
        if (brush.IsFromAbove)
        {
            foreach (float y in new[] { -0.05f, 0.05f })
                brush.Line(1, 0.016f, (1f, y), (3f, y));
            return;
        }
        for (int i = 0; i < 4; i++)
        {
            // The lines fan out towards the tail. Neighbours are 0.055 * 0.55, or about 0.03 m,
            // apart at the nose, and 0.055 + 0.05 = 0.105 m at the tail.
            float low = 0.19f + i * 0.055f;
            brush.Line(
                i == 1 ? 2 : 1,
                i == 1 ? 0.03f : 0.014f,
                (Nose, low * 0.55f + 0.12f),
                (0.4f, low + 0.09f),
                (-0.9f, low + 0.27f + i * 0.03f),
                (Tail, low + 0.5f + i * 0.05f)
            );
        }
    }

    public static void Chevron(LiveryBrush brush)
    {
        brush.Cover(0);
        if (brush.IsFromAbove)
        {
            for (int i = 0; i < 3; i++)
                Arrow(i == 1 ? 2 : 1, 2.15f + i * 0.16f, 0f, 0.2f, 0.07f);
            return;
        }
        // Arrows get narrower towards the front, from 0.37 m for the first to 0.1 m for the last.
        // The second and fifth use slot 2.
        for (int i = 0; i < 7; i++)
            Arrow(i % 3 == 1 ? 2 : 1, -2.2f + i * 0.62f, 0.5f, 0.62f, 0.1f + 0.045f * (6 - i));

        // The tip at (x, y) points to the nose. The arms go back as far as they go up and down, so
        // they slant by 45 degrees. The width is measured along the car.
        void Arrow(int slot, float x, float y, float half, float width) =>
            brush.Area(
                slot,
                (x, y),
                (x - half, y + half),
                (x - half - width, y + half),
                (x - width, y),
                (x - half - width, y - half),
                (x - half, y - half)
            );
    }

    public static void Finish(LiveryBrush brush)
    {
        const float side = 0.11f;
        brush.Cover(0);
        if (brush.IsFromAbove)
        {
            // A share of 1 draws every square, because the random numbers stay below 1.
            Check(2.42f, 2.75f, -0.22f, 0.22f, static _ => 1f);
            return;
        }
        brush.Slash(1, -1.08f, 0.05f);
        // Fewer and fewer squares are drawn towards the front.
        Check(Tail, -0.5f, 0f, Height, static x => Maths.Clamp01((-0.5f - x) / 0.9f));
        // Ends at 1.8 on the road, so 0.04 m of the base colour remain as a gap before the wide
        // band that starts at 1.84.
        brush.Slash(1, 1.72f, 0.08f);
        brush.Slash(2, 1.84f, 1.4f);

        // Share gives the probability of a square by its x. On the sides it is 1 up to x = -1.4,
        // 0.5 at -0.95 and 0 at -0.5.
        void Check(float from, float to, float low, float high, Func<float, float> share)
        {
            var chance = new Random(7);
            for (float x = from; x < to; x += side)
            {
                for (float y = low; y < high; y += side)
                {
                    // Repeated addition of side isn't exact, so the indices are rounded. Merely
                    // cutting off the decimals could turn 2.9999 into 2 and break the chequered
                    // pattern.
                    bool isLight = ((int)MathF.Round((x - from) / side) + (int)MathF.Round((y - low) / side)) % 2 == 0;
                    // Takes one number for each square, drawn or not, so a different share doesn't
                    // shift the numbers of other squares.
                    if (chance.NextSingle() < share(x))
                        brush.Area(isLight ? 1 : 2, (x, y), (x + side, y), (x + side, y + side), (x, y + side));
                }
            }
        }
    }

    public static void Thunder(LiveryBrush brush)
    {
        brush.Cover(0);
        if (brush.IsFromAbove)
        {
            brush.Area(1, (2.7f, 0.01f), (2.3f, 0.075f), (2.36f, 0.01f), (1.9f, 0.05f), (1.9f, 0f), (2.33f, -0.075f), (2.27f, -0.01f));
            return;
        }
        // The larger bolt must come first. The one on top leaves a rim of it visible, 0.05 m above
        // and 0.03 m below, which closes at the tail, where both share the upper corner.
        Bolt(2, 0.05f, -0.03f);
        Bolt(1, 0f, 0f);

        void Bolt(int slot, float wider, float lower) =>
            brush.Area(
                slot,
                (2.5f + wider, 0.3f + lower),
                (1.1f, 0.52f + wider),
                (1.2f, 0.4f + wider),
                (-0.1f, 0.62f + wider),
                (0.02f, 0.48f + wider),
                (-1.3f, 0.86f + wider),
                (-1.15f, 0.7f + wider),
                (Tail, 1.1f),
                (Tail, 0.78f + lower),
                (-1.35f, 0.48f + lower),
                (-1.25f, 0.62f + lower),
                (-0.25f, 0.3f + lower),
                (-0.15f, 0.42f + lower),
                (0.95f, 0.24f + lower),
                (1.02f, 0.34f + lower)
            );
    }

    public static void Pixels(LiveryBrush brush)
    {
        const float side = 0.07f;
        brush.Cover(0);
        var chance = new Random(11);
        (float from, float to) = brush.IsFromAbove ? (1.9f, 2.8f) : (Tail, 1.4f);
        for (float x = from; x < to; x += side)
        {
            for (float y = brush.IsFromAbove ? -0.21f : 0f; y < Height; y += side)
            {
                // Runs from 0 to 1 towards the nose from above, but from 1 to 0 on the sides,
                // where the pixels are densest at the tail.
                float share = brush.IsFromAbove ? (x - from) / (to - from) : 1f - (x - from) / (to - from);
                // Squaring thins out the sparse end faster: a share of 0.5 gives a chance of
                // 0.425, and above about 0.77 every pixel is drawn. The number for the slot is
                // only taken for drawn pixels, so changing this chance also changes the whole
                // pattern after it.
                if (chance.NextSingle() < share * share * 1.7f)
                    brush.Area(chance.NextSingle() < 0.3f ? 2 : 1, (x, y), (x + side, y), (x + side, y + side), (x, y + side));
            }
        }
    }

    public static void Flames(LiveryBrush brush)
    {
        brush.Cover(0);
        if (brush.IsFromAbove)
        {
            Tongues(2.75f, 0f, 0.16f, [0.75f, 0.5f, 0.85f, 0.55f, 0.75f], 1, 1f);
            Tongues(2.75f, 0f, 0.1f, [0.4f, 0.6f, 0.4f], 2, 1f);
            return;
        }
        // Flames from the nose, and again from the front of the sidepods.
        Tongues(Nose, 0.3f, 0.32f, [1.5f, 2f, 1.4f, 1.9f, 1.3f], 1, 1f);
        // Shorter flames in slot 2 lie on the longer ones, as a core with a border around it.
        Tongues(Nose, 0.3f, 0.2f, [1f, 1.5f, 1.1f], 2, 1f);
        Tongues(0.5f, 0.5f, 0.52f, [1.3f, 2.1f, 1.5f, 2.5f, 1.7f, 2.2f], 1, 1f);
        Tongues(0.5f, 0.48f, 0.36f, [0.9f, 1.4f, 1f, 1.7f, 1.1f], 2, 1f);

        // Divides the height from middle - half to middle + half into equal strips, with one
        // tongue for each length. Half of 0.32 and five lengths give strips of 0.128 m.
        void Tongues(float from, float middle, float half, float[] lengths, int slot, float rise)
        {
            float step = 2f * half / lengths.Length;
            for (int i = 0; i < lengths.Length; i++)
            {
                float low = middle - half + i * step;
                float length = lengths[i];
                // Each tongue gets wider first, and then curves up to its tip.
                var outline = new List<(float, float)> { (from, low) };
                for (int at = 0; at <= 10; at++)
                    outline.Add((from - length * at / 10f, low - Swell(at / 10f) + Bend(at / 10f)));
                // Returns from the tip along the upper edge. The strip's height shrinks to 0 on
                // the way to the tip, so both edges meet there in one point.
                for (int at = 10; at >= 0; at--)
                    outline.Add((from - length * at / 10f, low + step + Swell(at / 10f) * 0.6f - step * at / 10f + Bend(at / 10f)));
                brush.Area(slot, [.. outline]);

                // Is 0 at the base and at the tip. The last factor moves the widest place to about
                // a third of the length.
                float Swell(float way) => step * 0.35f * MathF.Sin(way * MathF.PI) * (1f - way);
                // Grows with the square, so the tongue starts straight and its tip ends 0.9 strips
                // higher when rise is 1.
                float Bend(float way) => rise * step * 0.9f * way * way;
            }
        }
    }

    public static void Camouflage(LiveryBrush brush)
    {
        brush.Cover(0);
        var chance = new Random(5);
        // Keeps the blots within 0.3 m of the centre line from above, as the nose is narrow.
        float low = brush.IsFromAbove ? -0.3f : 0f;
        float high = brush.IsFromAbove ? 0.3f : Height;
        for (int i = 0; i < 64; i++)
        {
            float x = Maths.Lerp(Tail, Nose, chance.NextSingle());
            float y = Maths.Lerp(low, high, chance.NextSingle());
            // Blots of several discs, longer than they are high.
            for (int disc = 0; disc < 6; disc++)
            {
                // Discs lie up to 0.18 m along the car and 0.065 m in height from the blot's
                // centre, with radii of 0.035 to 0.085 m. The arguments take their random numbers
                // from left to right, so reordering them changes the pattern.
                brush.Disc(
                    1 + i % 2,
                    x + (chance.NextSingle() - 0.5f) * 0.36f,
                    y + (chance.NextSingle() - 0.5f) * 0.13f,
                    0.035f + 0.05f * chance.NextSingle()
                );
            }
        }
    }

    public static void Sunrise(LiveryBrush brush)
    {
        const int rays = 30;
        brush.Cover(0);
        (float x, float y) = brush.IsFromAbove ? (1.9f, 0f) : (-1.5f, 0.1f);
        for (int i = 0; i < rays; i++)
        {
            float from = MathF.Tau * i / rays;
            float to = MathF.Tau * (i + 0.5f) / rays;
            // Each ray fills half of its 12 degrees. A length of 6 m reaches past both ends of the
            // car from either centre.
            brush.Area(1, (x, y), (x + 6f * MathF.Cos(from), y + 6f * MathF.Sin(from)), (x + 6f * MathF.Cos(to), y + 6f * MathF.Sin(to)));
        }
        // Must follow the rays, as it covers the point where they meet.
        if (!brush.IsFromAbove)
            brush.Disc(2, x, y, 0.5f);
    }

    public static void Waves(LiveryBrush brush)
    {
        brush.Cover(0);
        if (brush.IsFromAbove)
        {
            // Closes the outline at y = -1, so slot 2 fills the car's left half up to a wavy edge
            // near the centre line.
            brush.Area(2, [.. Crest(0f, 0.03f, 0.45f, 0.4f), (Tail, -1f), (Nose, -1f)]);
            return;
        }
        brush.Area(1, [.. Crest(0.52f, 0.09f, 1.7f, 0.3f), (Tail, 0f), (Nose, 0f)]);
        // Paints the base colour over the lower part of slot 1, which leaves only a ribbon of it.
        // The last wave then covers most of this area.
        brush.Area(0, [.. Crest(0.42f, 0.08f, 1.5f, 1.4f), (Tail, 0f), (Nose, 0f)]);
        brush.Area(2, [.. Crest(0.37f, 0.08f, 1.5f, 1.5f), (Tail, 0f), (Nose, 0f)]);

        // Returns the points from nose to tail, so callers must add the tail's corner before the
        // nose's, or the outline would cross itself. Length is the distance between two crests.
        // Behind x = 0, the wave climbs by 0.1 m per metre.
        static IEnumerable<(float, float)> Crest(float height, float swell, float length, float start)
        {
            for (float x = Nose; x > Tail; x -= 0.05f)
                yield return (x, height + MathF.Max(0f, -x) * 0.1f + swell * MathF.Sin((x + start) * MathF.Tau / length));
        }
    }

    public static void Twilight(LiveryBrush brush)
    {
        // Stays visible only in front of x = 2.2, where the second gradient ends in the same
        // colour.
        brush.Cover(2);
        brush.Fade(0, 1, Tail, -0.2f);
        // Starts 0.01 m before the first gradient ends, so that slot 2 can't show through a seam.
        brush.Fade(1, 2, -0.21f, 2.2f);
    }

    public static void Honeycomb(LiveryBrush brush)
    {
        const float size = 0.085f;
        // The width of a hexagon standing on its point is its radius times the square root of 3.
        // Rows are 1.5 radii apart, so they interlock.
        const float across = size * 1.732f;
        brush.Cover(0);
        var chance = new Random(3);
        for (int row = brush.IsFromAbove ? -2 : 0; row < 9; row++)
        {
            for (int column = 0; column < 40; column++)
            {
                // Odd rows move by half a cell. In row -1 the remainder is -1, which moves it the
                // other way but hits the same grid.
                float x = Tail + (column + row % 2 * 0.5f) * across;
                float y = row * size * 1.5f;
                float share = brush.IsFromAbove ? 0.6f : Maths.Clamp01(0.95f - MathF.Abs(x + 1.3f) * 0.42f);
                float draw = chance.NextSingle();
                // One number decides both whether a cell appears and its slot. Numbers below 0.1
                // give slot 2, so a falling share removes cells of slot 1 first. On the sides,
                // only slot 2 is left from about x = 0.72, and nothing from about 0.96.
                if (draw < share)
                    Cell(draw < 0.1f ? 2 : 1, x, y, size * 0.9f);
            }
        }

        void Cell(int slot, float x, float y, float radius)
        {
            Span<(float, float)> corners = stackalloc (float, float)[6];
            for (int i = 0; i < 6; i++)
                corners[i] = (x + radius * MathF.Sin(i * MathF.Tau / 6f), y + radius * MathF.Cos(i * MathF.Tau / 6f));
            brush.Area(slot, corners);
        }
    }

    /// <summary>Draws snowflakes everywhere, and fallen snow at the bottom of the sides.</summary>
    public static void Snowfall(LiveryBrush brush)
    {
        brush.Cover(0);
        var chance = new Random(12);
        float bottom = brush.IsFromAbove ? -0.3f : 0f;
        float top = brush.IsFromAbove ? 0.3f : Height;
        for (int i = 0; i < 190; i++)
        {
            float x = Tail + chance.NextSingle() * (3.2f - Tail);
            float y = bottom + chance.NextSingle() * (top - bottom);
            brush.Disc(i % 4 == 0 ? 2 : 1, x, y, 0.012f + 0.024f * chance.NextSingle());
        }
        if (brush.IsFromAbove)
            return;
        // The radii of at least 0.15 m make neighbouring heaps overlap at steps of 0.22 m. The
        // strip below fills the notches between them at the road.
        for (float x = Tail; x < Nose; x += 0.22f)
            brush.Disc(1, x, 0.04f, 0.15f + 0.07f * chance.NextSingle());
        brush.Area(1, (Tail, 0f), (Nose, 0f), (Nose, 0.1f), (Tail, 0.1f));
    }

    public static void Splash(LiveryBrush brush)
    {
        brush.Cover(0);
        var chance = new Random(21);
        (float X, float Y, int Slot, float Size)[] blots = brush.IsFromAbove
            ? [(2.35f, 0.05f, 1, 0.09f)]
            : [(-1.4f, 0.72f, 1, 0.3f), (-0.5f, 0.35f, 2, 0.28f), (0.7f, 0.45f, 1, 0.2f), (1.7f, 0.32f, 2, 0.16f), (-2.4f, 0.8f, 2, 0.2f)];
        foreach ((float x, float y, int slot, float size) in blots)
        {
            brush.Disc(slot, x, y, size * 0.75f);
            for (int i = 0; i < 26; i++)
            {
                float angle = chance.NextSingle() * MathF.Tau;
                // The product of two random numbers is mostly small, so most drops land near the
                // blot and a few reach 2.2 times its size.
                float away = size * (0.7f + chance.NextSingle() * chance.NextSingle() * 1.5f);
                // Drops get smaller with distance, from about 0.39 of the blot's size at the
                // nearest to 0.08 at the farthest. The value is the width of the line but the
                // radius of the disc, so the end is twice as thick as its line.
                float drop = size * 0.2f * (1.6f * size / away - 0.35f);
                float toX = x + away * MathF.Cos(angle);
                float toY = y + away * MathF.Sin(angle);
                if (drop > 0f)
                    brush.Line(slot, drop, (x, y), (toX, toY));
                brush.Disc(slot, toX, toY, MathF.Max(drop, size * 0.05f));
            }
        }
    }

    public static void Champion(LiveryBrush brush)
    {
        brush.Cover(0);
        if (brush.IsFromAbove)
        {
            Star(2.28f, 0f, 0.1f);
            return;
        }
        brush.Area(
            1,
            (Nose, 0.17f),
            (0.4f, 0.27f),
            (-1.1f, 0.42f),
            (Tail, 1.06f),
            (Tail, 0.98f),
            (-1.1f, 0.37f),
            (0.4f, 0.23f),
            (Nose, 0.14f)
        );
        // Towards the tail, the stars rise from 0.46 to 0.76 m and grow from 0.07 to 0.134 m.
        for (int i = 0; i < 5; i++)
            Star(0.15f - i * 0.3f, 0.46f + i * 0.075f, 0.07f + i * 0.016f);

        void Star(float x, float y, float size)
        {
            Span<(float, float)> corners = stackalloc (float, float)[10];
            for (int i = 0; i < 10; i++)
            {
                float radius = i % 2 == 0 ? size : size * 0.42f;
                float angle = i * MathF.Tau / 10f;
                // Swapping sine and cosine turns the first point: to the nose from above, and
                // upwards on the sides.
                corners[i] = brush.IsFromAbove
                    ? (x + radius * MathF.Cos(angle), y + radius * MathF.Sin(angle))
                    : (x + radius * MathF.Sin(angle), y + radius * MathF.Cos(angle));
            }
            brush.Area(2, corners);
        }
    }

    public static void Facets(LiveryBrush brush)
    {
        const float side = 0.3f;
        brush.Cover(0);
        var chance = new Random(2);
        // 20 columns of 0.3 m make 6 m, enough for the car's 5.75 m.
        for (int column = 0; column < 20; column++)
        {
            for (int row = brush.IsFromAbove ? -1 : 0; row < 4; row++)
            {
                float x = Tail + column * side;
                float y = row * side;
                ReadOnlySpan<(float, float)> lower = [(x, y), (x + side, y), (x + side, y + side)];
                ReadOnlySpan<(float, float)> upper = [(x, y), (x + side, y + side), (x, y + side)];
                if (chance.NextSingle() < 0.13f)
                    brush.Area(1, lower);
                // Must come after the fill, because it darkens what is already there. Both
                // triangles of a square get their own brightness from 0.6 to 1, which makes the
                // diagonal visible even without a second colour.
                brush.Shade(0.6f + 0.4f * chance.NextSingle(), lower);
                brush.Shade(0.6f + 0.4f * chance.NextSingle(), upper);
            }
        }
    }
}
