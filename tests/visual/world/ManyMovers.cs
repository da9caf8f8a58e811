/*
 * Builds a field of 32 by 32 blocks that share one mesh and five materials. Build places the
 * blocks once and gives each its own Wave, which from then on sets the block's height every frame
 * from its distance to the middle and the game time.
 */
namespace Zorvik.Visual.World;

/// <summary>A field of blocks that rise and sink in waves.</summary>
public sealed class ManyMovers : VisualScene
{
    private const int Side = 32;

    public override string Shows => "a thousand moving objects";

    public override void Build()
    {
        Daylight daylight = Daylight.Create(34f, 130f);
        daylight.FogEnd = 260f;
        daylight.Apply();
        AddCamera(new Vector3(-25f, 19f, -27f), new Vector3(0f, -1f, 0f));
        Add("Ground", Shapes.Plane(600f, 600f), Paint(Palette.Paper, shine: 0f), new Vector3(0f, -2f, 0f));
        Mesh block = Shapes.Box(1f, 3f, 1f, 0.08f);
        Color[] colors = [Palette.Signal, Palette.Sun, Palette.Sea, Palette.Night, Palette.Paper];
        Material[] paints = [.. colors.Select(color => Paint(color, 0.5f, 0.3f))];
        for (int x = 0; x < Side; x++)
        {
            for (int z = 0; z < Side; z++)
            {
                // 15.5 is the middle of 0 to 31. A corner block is 21.9 away, which gives ring 6,
                // and 6 % 5 picks the second paint again.
                int ring = (int)(Vector2.Distance(new Vector2(x, z), new Vector2(15.5f, 15.5f)) / 3.2f);
                Add("Block", block, paints[ring % paints.Length], new Vector3(x - 15.5f, 0f, z - 15.5f) * 1.15f).AddComponent<Wave>();
            }
        }
    }

    private sealed class Wave : Component
    {
        protected override void OnFrame()
        {
            Vector3 at = Transform.LocalPosition;
            // Only X and Z count, so the height written below never feeds back into the phase.
            float away = MathF.Sqrt(at.X * at.X + at.Z * at.Z);
            at.Y = MathF.Sin(away * 0.42f - Clock.GameTime * 2.4f) * 1.5f;
            Transform.LocalPosition = at;
        }
    }
}
