/*
 * Builds the steering wheel as one mesh around its own centre: the plate first, then a grip and
 * two buttons for each side, and the display last. The builder's current colour goes to the shapes
 * added after it, so a colour has to be set before its shape. The driver looks at the side with
 * negative z.
 */
namespace Zorvik.Assets.Cars;

/// <summary>The steering wheel: two grips on a plate with a small display that faces the driver.</summary>
internal static class CarSteeringWheel
{
    public static Mesh Build()
    {
        var wheel = new MeshBuilder { Color = Color.FromHex(0x1A1D23) };
        wheel.Add(Shapes.Box(0.2f, 0.12f, 0.03f, 0.008f), Matrix4x4.Identity);
        foreach (float side in new[] { -1f, 1f })
        {
            wheel.Color = Color.FromHex(0x101216);
            wheel.AddTube(
                0.034f,
                0.034f,
                8,
                2,
                new(side * 0.09f, 0.062f, 0f),
                new(side * 0.132f, 0.04f, -0.008f),
                new(side * 0.138f, -0.02f, -0.01f),
                new(side * 0.105f, -0.07f, 0f)
            );
            wheel.Color = side < 0f ? Palette.Signal : Palette.Leaf;
            wheel.Add(
                Shapes.Cylinder(0.011f, 0.012f, 10),
                Matrix4x4.Compose(new Vector3(side * 0.075f, 0.03f, -0.018f), Quaternion.Euler(90f, 0f, 0f), Vector3.One)
            );
            wheel.Color = side < 0f ? Palette.Sun : Palette.Sea;
            wheel.Add(
                Shapes.Cylinder(0.011f, 0.012f, 10),
                Matrix4x4.Compose(new Vector3(side * 0.07f, -0.03f, -0.018f), Quaternion.Euler(90f, 0f, 0f), Vector3.One)
            );
        }
        wheel.Color = Color.FromHex(0x05070B);
        // The plate's face is at z -0.015 and the display reaches from -0.02 to -0.014, so its
        // back is sunk by 1 mm and leaves no gap.
        wheel.Add(Shapes.Box(0.1f, 0.055f, 0.006f, 0.002f), Matrix4x4.Translate(new Vector3(0f, 0.02f, -0.017f)));
        return wheel.Build("Steering wheel");
    }
}
