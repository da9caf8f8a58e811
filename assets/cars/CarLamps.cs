namespace Zorvik.Assets.Cars;

/// <summary>
/// The lamps of a car. The vertex colour's red channel is the brightness while braking, the green one at night, and the blue one in reverse gear. An
/// alpha of 1 makes the glass red.
/// </summary>
internal static class CarLamps
{
    private const int Glass = 0;
    private const int Glow = 1;

    private static readonly Color _head = new(0f, 1f, 0f, 0f);
    private static readonly Color _tail = new(1f, 0.35f, 0f, 1f);
    private static readonly Color _back = new(0f, 0f, 1f, 0f);

    public static Mesh Build(CarShape shape, int detail)
    {
        var lamps = new MeshBuilder();
        float high = shape.PodHeight - 0.022f;
        foreach (float side in new[] { -1f, 1f })
        {
            AddLamp(lamps, _head, new Vector3(side * 0.58f, high, 0.452f), 0.16f, 0.028f, glow: 0.5f);
            AddLamp(lamps, _tail, new Vector3(side * 0.492f, 0.85f, -2.623f), 0.022f, 0.2f, glow: 0.3f, isRear: true);
        }
        AddLamp(lamps, _tail, new Vector3(0f, 0.34f, -2.535f), 0.085f, 0.06f, glow: 0.38f, isRear: true);
        if (detail < 2)
            AddLamp(lamps, _back, new Vector3(0f, 0.295f, -2.535f), 0.085f, 0.022f, glow: 0.3f, isRear: true);
        return lamps.Build("Lamps");
    }

    /// <summary>Adds a flat pane and a round glow slightly in front of it.</summary>
    private static void AddLamp(MeshBuilder lamps, Color when, Vector3 middle, float width, float height, float glow, bool isRear = false)
    {
        Vector3 ahead = isRear ? Vector3.Back : Vector3.Forward;
        lamps.Color = when;
        lamps.Part = Glass;
        Pane(middle, width * 0.5f, height * 0.5f);
        lamps.Part = Glow;
        Pane(middle + ahead * 0.006f, glow * 0.5f, glow * 0.5f);

        void Pane(Vector3 at, float x, float y) =>
            lamps.Quad(
                at + new Vector3(-x, -y, 0f),
                at + new Vector3(-x, y, 0f),
                at + new Vector3(x, y, 0f),
                at + new Vector3(x, -y, 0f),
                reverse: !isRear
            );
    }
}
