using Zorvik.Assets.Circuits;
using Zorvik.Racing.Rendering;

namespace Zorvik.Assets.Cars;

/// <summary>Dirt on wheels that have left the road. The wheel shows through the transparent areas.</summary>
internal sealed class WheelDirt : ContentPiece
{
    private const string Earth = "Vehicles/Wheels/Earth";
    private const string Dust = "Vehicles/Wheels/Dust";

    public override void Build(ContentOutput content)
    {
        content.Resource(Earth, Draw("Earth", Color.FromHex(0x5B4A2E), Color.FromHex(0x5E7A35), cover: 0.62f));
        content.Resource(Dust, Draw("Dust", Color.FromHex(0xB8A27C), Color.FromHex(0x8F7B5B), cover: 0.8f));
    }

    public static List<MaterialTexturePair> All(ContentOutput content) =>
        [
            new() { _material = TrackSurface.Grass.Name, _texture = content.From<WheelDirt, Texture>(Earth) },
            new() { _material = TrackSurface.Gravel.Name, _texture = content.From<WheelDirt, Texture>(Dust) },
        ];

    /// <summary>Draws the dirt on a tyre. x runs around the tyre, y from its inner to its outer side.</summary>
    private static Texture Draw(string name, Color main, Color second, float cover) =>
        CircuitMaterials.Smooth(Picture.Compute(name, 256, 64, (around, across) =>
            {
                float clumps = CircuitMaterials.Tiled(around, across, 14f, 3);
                float mix = CircuitMaterials.Tiled(around, across, 30f, 8);
                return Color.Lerp(main, second, Maths.Clamp01((mix - 0.45f) * 5f)) with
                {
                    A = Maths.Clamp01((clumps - 0.72f + cover * 0.5f) * 6f) * 0.9f,
                };
            }));
}
