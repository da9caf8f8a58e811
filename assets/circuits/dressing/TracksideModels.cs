/*
 * Adds simple models to a builder from the caller, mostly around a local origin; the fence instead
 * takes its two feet as positions. No state is kept between calls, but the builder's Color is set
 * before the shapes it applies to, so the order of the lines matters. Model.Box takes the middle
 * in x and z but the bottom in y. Many parts begin below zero, so that they reach into uneven
 * ground or water.
 */
namespace Zorvik.Assets.Circuits;

/// <summary>Small man-made objects along a circuit. The negative z axis leads to the road, the x axis runs along it.</summary>
internal static class TracksideModels
{
    public static readonly Color MarshalOrange = Color.FromHex(0xFF7A1F);
    private static readonly Color _wood = Color.FromHex(0x9A6F48);
    private static readonly Color _straw = Color.FromHex(0xE2BC55);
    private static readonly Color _steel = Color.FromHex(0x8A929C);

    /// <summary>Adds a hut on a platform, with a board for light signals.</summary>
    public static void AddMarshalPost(Model solid)
    {
        solid.Color = Palette.Stone;
        solid.Box(0f, -1.5f, 0f, 3.6f, 2f, 2.2f);
        solid.Color = MarshalOrange;
        solid.Box(0.7f, 0.5f, 0.2f, 2f, 2.2f, 1.6f);
        solid.Color = Palette.Night;
        // The window band is 0.06 deeper than the hut, so it stands out by 0.03 at the front and
        // back instead of sharing a surface with the wall.
        solid.Box(0.7f, 1.5f, 0.2f, 1.6f, 0.8f, 1.66f);
        solid.Color = Palette.Paper;
        solid.Box(0.7f, 2.7f, 0.1f, 2.5f, 0.16f, 2.1f);
        solid.Color = Palette.Night;
        solid.Box(-1.55f, 0.5f, -0.9f, 0.1f, 2f, 0.1f);
        solid.Box(-1.55f, 2.3f, -0.9f, 0.95f, 0.95f, 0.14f);
        solid.Color = Palette.Leaf;
        // The board's front is at z = -0.97, so the panel at -1.02 lies just before it.
        AddPanel(solid, -1.55f, 2.42f, 1.02f, 0.7f, 0.7f);
    }

    /// <summary>Adds a scaffold with a television camera. The operator stands on the platform.</summary>
    public static void AddCameraTower(Model solid, Color sunshade)
    {
        const float half = 1.1f;
        solid.Color = _steel;
        foreach (float x in new[] { -half, half })
        {
            // The legs end 1 m above the platform and so form the corners of its railing.
            foreach (float z in new[] { -half, half })
                solid.Box(x, -1f, z, 0.11f, CameraPlatform + 2f, 0.11f);
        }
        // Braces start at 0.2, 2.0 and 3.8, and the last ends at 5.6, the platform's height.
        // Changing that height may leave the braces short of it or above it.
        for (float y = 0.2f; y < CameraPlatform - 1f; y += 1.8f)
        {
            solid.Beam(new(-half, y, -half), new(half, y + 1.8f, -half), 0.08f);
            solid.Beam(new(-half, y + 1.8f, half), new(-half, y, -half), 0.08f);
        }
        solid.Color = _wood;
        solid.Box(0f, CameraPlatform - 0.15f, 0f, 2.6f, 0.15f, 2.6f);
        solid.Color = sunshade;
        AddPanel(solid, 0f, CameraPlatform, half + 0.08f, 2.4f, 0.8f);
        solid.Column(0f, CameraPlatform + 2.4f, 0.2f, 1.8f, 0.6f, 0.05f, sides: 8);
        solid.Color = Palette.Night;
        solid.Box(0.5f, CameraPlatform + 1.1f, -0.9f, 0.4f, 0.45f, 1f);
        solid.Box(0.5f, CameraPlatform, -0.8f, 0.1f, 1.2f, 0.1f);
        solid.Box(0f, CameraPlatform, 0.2f, 0.08f, 2.6f, 0.08f);
    }

    /// <summary>
    /// Height of the platform's upper surface. The legs, camera and sunshade are measured from it,
    /// and an operator's feet belong here.
    /// </summary>
    public const float CameraPlatform = 5.6f;

    public static void AddBales(Model solid, Random random)
    {
        const float radius = 0.75f;
        const float length = 1.3f;
        // Two to four bales at the bottom and one fewer above, so 3, 5 or 7 in all. Each bale
        // draws another number for its colour, so the count also decides how far the random
        // sequence advances.
        int bottom = 2 + random.Next(3);
        for (int row = 0; row < 2; row++)
        {
            for (int i = 0; i < bottom - row; i++)
            {
                solid.Color = Color.Lerp(_straw, _wood, random.NextSingle() * 0.3f);
                // Centring each row by its own count puts the upper bales above the hollows: with
                // 4 at the bottom they lie at -2.25 to 2.25, the upper 3 at -1.5, 0 and 1.5. The
                // factor 1.7 is slightly below the 1.73 of touching circles, so the rows press
                // together.
                solid.Roll((i - (bottom - row - 1) * 0.5f) * radius * 2f, radius + row * radius * 1.7f, 0f, radius, length, sides: 9);
            }
        }
    }

    /// <summary>Adds one part of a wooden fence, from the first foot to the second.</summary>
    public static void AddFence(MeshBuilder solid, Vector3 from, Vector3 to, Color color)
    {
        const float high = 1.15f;
        const float thick = 0.07f;
        // Without its height, the direction gives a level offset for the boards' thickness. The
        // boards still follow a slope, as each end starts from its own foot.
        Vector3 way = (to - from) with { Y = 0f };
        Vector3 aside = Vector3.Cross(Vector3.Up, way).Normalized * thick;
        solid.Color = color;
        // Only the first foot gets a post, so adjoining parts don't double it; the end of a row
        // has none. The post reaches from 0.7 below the foot to 1.35 above.
        solid.Add(Shapes.Box(0.13f, high + 0.9f, 0.13f), Matrix4x4.Translate(from + Vector3.Up * ((high + 0.1f) * 0.5f - 0.3f)));
        foreach (float y in new[] { 0.45f, 0.9f })
        {
            Vector3 low = Vector3.Up * y;
            Vector3 top = Vector3.Up * (y + 0.14f);
            // Both sides list their corners in the same order, so one must be reversed to face
            // outwards.
            solid.Quad(from + low + aside, from + top + aside, to + top + aside, to + low + aside, reverse: true);
            solid.Quad(from + low - aside, from + top - aside, to + top - aside, to + low - aside);
            solid.Quad(from + top - aside, from + top + aside, to + top + aside, to + top - aside);
        }
    }

    /// <summary>Adds a team's lorry, which is parked along the road.</summary>
    public static void AddLorry(Model solid, Color paint)
    {
        const float front = 1.3f;
        solid.Color = Color.FromHex(0x2B303B);
        solid.Box(0.3f, 0.45f, 0f, 12.4f, 0.5f, 2f);
        // Height and radius are both 0.5, so the wheels stand on y = 0.
        foreach (float x in new[] { -4.9f, 2.8f, 4.1f, 5.4f })
            solid.Roll(x, 0.5f, 0f, 0.5f, 2.5f, sides: 9);
        solid.Color = paint;
        // The body begins at x = -3.4 and the cab ends at -3.95, which leaves a gap between them.
        solid.Box(1.6f, 0.95f, 0f, 10f, 2.9f, 2f * front);
        solid.Box(-5.1f, 0.7f, 0f, 2.3f, 2.5f, 2.4f);
        solid.Color = Palette.Paper;
        AddPanel(solid, 1.6f, 0.95f, front + 0.05f, 10f, 0.7f);
        solid.Color = Palette.Night;
        // Larger than the cab at the front and sides, so the dark glass shows there without a
        // separate cut-out.
        solid.Box(-5.6f, 1.8f, 0f, 1.5f, 0.9f, 2.5f);
    }

    /// <summary>Adds a tall mast with lamps, which shine towards the road.</summary>
    public static void AddFloodlight(Model solid, Model lit)
    {
        const float height = 25f;
        solid.Color = _steel;
        solid.Column(0f, -2f, 0f, 0.4f, height + 2f, 0.24f, sides: 7);
        solid.Color = Palette.Night;
        solid.Box(0f, height, -0.3f, 5f, 2.8f, 0.4f);
        for (int i = 0; i < 8; i++)
        {
            // Four columns in two rows: x runs from -1.8 to 1.8, and i / 4 drops its fraction,
            // which gives y = 25.25 and 26.5.
            float x = (i % 4 - 1.5f) * 1.2f;
            float y = height + 0.25f + i / 4 * 1.25f;
            solid.Color = Palette.Paper;
            AddPanel(solid, x, y, 0.62f, 0.95f, 1f);
            lit.Color = Color.FromHex(0xFFF3D2);
            // The bright face goes into its own model, 0.08 before the pale one, which it covers
            // when shown.
            AddPanel(lit, x, y, 0.7f, 0.95f, 1f);
        }
    }

    /// <summary>Adds a jetty, which begins at the shore and runs along the z axis. The height counts from the water.</summary>
    public static void AddJetty(Model solid)
    {
        const float length = 24f;
        const float deck = 1.25f;
        solid.Color = _wood;
        // The deck reaches from z = -5 to 19: 5 m lie on the shore, 19 m over the water.
        solid.Box(0f, deck - 0.2f, length * 0.5f - 5f, 2.6f, 0.2f, length);
        solid.Color = Color.Lerp(_wood, Palette.Night, 0.35f);
        // Gives five pairs of posts, from -1 to 15.8. They run from 5 below the water to 2 above
        // it, so they stand out 0.75 over the deck.
        for (float z = -1f; z < length - 5f; z += 4.2f)
        {
            foreach (float x in new[] { -1.3f, 1.3f })
                solid.Box(x, -5f, z, 0.26f, 7f, 0.26f);
        }
        solid.Color = Palette.Signal;
        solid.Column(0.9f, deck, length - 6f, 0.4f, 0.2f, sides: 8);
    }

    /// <summary>Adds a flag that is split in two colours.</summary>
    public static void AddFlag(Model solid, Color upper, Color lower)
    {
        const float height = 7.5f;
        const float length = 2.4f;
        const float half = 0.75f;
        solid.Color = Palette.Paper;
        solid.Column(0f, -1f, 0f, 0.08f, height + 1f, 0.05f, sides: 5);
        for (int i = 0; i < 3; i++)
        {
            foreach ((Color color, float top) in new[] { (upper, height), (lower, height - half) })
            {
                // Each third ends with the values the next one starts with, in x, in the wave and
                // in the droop of 0.08 per step, so the cloth has no gaps. A change to one end
                // must be made to the other.
                float x0 = length * i / 3f;
                float x1 = length * (i + 1) / 3f;
                float z0 = MathF.Sin(i * 1.7f) * 0.22f;
                float z1 = MathF.Sin((i + 1) * 1.7f) * 0.22f;
                solid.Color = color;
                solid.Quad(
                    new(x0, top - half - i * 0.08f, z0),
                    new(x0, top - i * 0.08f, z0),
                    new(x1, top - (i + 1) * 0.08f, z1),
                    new(x1, top - half - (i + 1) * 0.08f, z1),
                    isTwoSided: true
                );
            }
        }
    }

    /// <summary>
    /// Adds an upright rectangle facing the road at z = -away. x is its middle and y its lower
    /// edge; away must exceed the depth of the surface behind it, or the panel is hidden.
    /// </summary>
    private static void AddPanel(Model solid, float x, float y, float away, float width, float height) =>
        solid.Quad(
            new(x - width * 0.5f, y, -away),
            new(x - width * 0.5f, y + height, -away),
            new(x + width * 0.5f, y + height, -away),
            new(x + width * 0.5f, y, -away)
        );
}
